# batch_by_folder(TARGET) sees to it that a batch holds sources of one folder alone. A new source then shifts those of
# its folder, and leaves the rest of the target as it was compiled.
function(batch_by_folder target)
  get_target_property(sources ${target} SOURCES)
  set_target_properties(${target} PROPERTIES UNITY_BUILD_MODE GROUP)
  foreach(source ${sources})
    # Generated code stands in a folder of its own, by the names of those that it belongs to.
    string(REPLACE ${CMAKE_CURRENT_SOURCE_DIR}/ "" path ${source})
    string(REPLACE ${CMAKE_CURRENT_BINARY_DIR}/entity_code/ "" path ${path})
    string(REGEX MATCH "^[^/]+/" folder ${path})
    string(MAKE_C_IDENTIFIER "in_${folder}" folder)
    math(EXPR batch "0${${folder}} / 8")
    math(EXPR ${folder} "0${${folder}} + 1")
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${folder}${batch})
  endforeach()
endfunction()
