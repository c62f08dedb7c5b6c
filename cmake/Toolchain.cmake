# Compiler flags, and the faster tools where the machine has them.
add_compile_options(-Wall -Wextra -ffp-contract=off -fdiagnostics-color=auto)
# Records tell where their fields lie (types/record.h); for the classes at hand every compiler in use can.
add_compile_options(-Wno-invalid-offsetof)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  # GCC 12 sees overlapping and endless copies in plain text concatenation.
  add_compile_options(-Wno-restrict -Wno-stringop-overflow)
  # It takes what stands in the second source of a batch for a header's.
  add_compile_options(-Wno-subobject-linkage)
  # It drops a virtual call as unreachable when it inlines its caller into a file-local abstract class that has a
  # virtual base. Our systems are such classes.
  add_compile_options($<$<NOT:$<CONFIG:Debug>>:-fno-devirtualize>)
else()
  # To clang, the standard library of GCC 12 uses what it has itself deprecated.
  add_compile_options(-Wno-deprecated-declarations)
endif()
if(SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
  # The standard library checks what the sanitizers cannot see: an empty optional, an index within the capacity.
  add_compile_definitions(_GLIBCXX_ASSERTIONS)
  # At a fixed address, a program is spared a hundred megabytes of relocations for the sanitizers' tables.
  add_link_options(-fsanitize=address,undefined -no-pie)
endif()

# Libraries only name their object files: copying the game's took as long as compiling a source.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <LINK_FLAGS> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <LINK_FLAGS> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_FINISH "")

# A batch of tests needs up to 1.3 GB: on a machine with little memory, fewer compile and link side by side.
cmake_host_system_information(RESULT memory QUERY TOTAL_PHYSICAL_MEMORY)
math(EXPR compilers "${memory} / 1500")
if(compilers LESS 1)
  set(compilers 1)
endif()
set_property(GLOBAL PROPERTY JOB_POOLS compilers=${compilers})
set(CMAKE_JOB_POOL_COMPILE compilers)
set(CMAKE_JOB_POOL_LINK compilers)
set(CMAKE_JOB_POOL_PRECOMPILE_HEADER compilers)

find_program(CCACHE ccache)
# Where it cannot write, as without a home, it fails instead of compiling.
execute_process(COMMAND ${CCACHE} ${CMAKE_CXX_COMPILER} -fsyntax-only -x c++ /dev/null
                RESULT_VARIABLE cannot_cache ERROR_QUIET)
if(NOT cannot_cache)
  # The sloppiness lets it cache what uses a precompiled header. With the rest, all checkouts share one cache, as long
  # as no source is told where its checkout lies. Where the compiler escapes that folder in its lists of headers, the
  # cache overlooks it, and others would watch the headers of this checkout instead of their own.
  if(NOT CMAKE_SOURCE_DIR MATCHES "[ #$]")
    set(shared_folder ${CMAKE_SOURCE_DIR})
  endif()
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_BASEDIR=${shared_folder} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# What nearly every source of the game and its tests includes. No header of the project: a change to it would compile
# them all again.
set(COMMON_HEADERS <algorithm> <filesystem> <functional> <map> <memory> <optional> <span> <string> <unordered_map>
                   <variant> <vector> <fmt/format.h>)
