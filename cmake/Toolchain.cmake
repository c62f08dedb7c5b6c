# Compiler flags, and the faster tools where the machine has them.
# Warnings fail the builds that are tested. The optimiser of GCC 12 raises false ones, which must not keep anybody from
# playing.
add_compile_options(-Wall -Wextra $<$<CONFIG:Debug>:-Werror> -ffp-contract=off -fdiagnostics-color=auto)
# GCC 12 sees overlapping copies in plain text concatenation.
add_compile_options(-Wno-restrict)
# Records tell where their fields lie (types/record.h); for the classes at hand every compiler in use can.
add_compile_options(-Wno-invalid-offsetof)
# With this optimisation GCC 12 loses virtual calls of file-local classes: the HUD no longer heard of gained items.
add_compile_options($<$<NOT:$<CONFIG:Debug>>:-fno-devirtualize>)
if(SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  # The sloppiness lets it cache what uses a precompiled header. With the rest, all checkouts share one cache, as long
  # as no source is told where its checkout lies.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# What nearly every source of the game and its tests includes. No header of the project: a change to it would compile
# them all again.
set(COMMON_HEADERS <algorithm> <filesystem> <functional> <map> <memory> <optional> <span> <string> <unordered_map>
                   <variant> <vector> <fmt/format.h>)
