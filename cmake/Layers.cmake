# add_layer(NAME USES layer… LIBRARIES library…) makes a library of the sources in this folder.
#
# Its headers are included as "NAME/header.h". Each layer has an include root of its own, a folder that holds nothing
# but a link to the layer, so that a header of a layer that is not used cannot be found.
function(add_layer name)
  cmake_parse_arguments(LAYER "" "" "USES;LIBRARIES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
  set(root ${CMAKE_BINARY_DIR}/include/${name})
  file(MAKE_DIRECTORY ${root})
  file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR} ${root}/${name} SYMBOLIC)
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${root})
  target_link_libraries(${name} PUBLIC ${LAYER_USES} ${LAYER_LIBRARIES})
  batch_by_folder(${name})
endfunction()
