# add_entity_code(TARGET FOLDER) writes the code of the entity components that are declared below FOLDER and adds it to
# the target. Its headers are included as "folder/generated/header.h".
#
# It is written while CMake configures, which a build repeats by itself when a declaration changed.
find_package(Python3 REQUIRED COMPONENTS Interpreter)

function(add_entity_code target folder)
  set(output ${CMAKE_CURRENT_BINARY_DIR}/entity_code)
  file(GLOB_RECURSE declarations CONFIGURE_DEPENDS ${folder}/*.components)
  file(GLOB generator ${CMAKE_SOURCE_DIR}/tools/entity_code/*.py)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${declarations} ${generator})
  execute_process(COMMAND ${Python3_EXECUTABLE} -B ${CMAKE_SOURCE_DIR}/tools/entity_code ${folder} ${output}
                  RESULT_VARIABLE failed ERROR_VARIABLE reason)
  if(failed)
    # The space keeps CMake from breaking the line.
    message(FATAL_ERROR " ${reason}")
  endif()
  file(GLOB_RECURSE sources ${output}/*.cpp)
  target_sources(${target} PRIVATE ${sources})
  target_include_directories(${target} PUBLIC ${output})
endfunction()
