# The message schema as C++: `wire` is the generated code, `wire_headers` what includes it needs.
find_program(PROTOC protoc REQUIRED)
file(GLOB_RECURSE protos CONFIGURE_DEPENDS src/net/protocol/*.proto)
set(generated ${CMAKE_BINARY_DIR}/generated)
set(wire_sources "")
set(wire_outputs "")
foreach(proto IN LISTS protos)
  cmake_path(RELATIVE_PATH proto BASE_DIRECTORY ${CMAKE_SOURCE_DIR}/src OUTPUT_VARIABLE name)
  cmake_path(REMOVE_EXTENSION name)
  cmake_path(GET name PARENT_PATH folder)
  file(STRINGS ${proto} imports REGEX "^import \"net/")
  list(TRANSFORM imports REPLACE "^import \"(.*)\";" "${CMAKE_SOURCE_DIR}/src/\\1")
  # What a changed import leaves as it was isn't compiled again.
  add_custom_command(
    OUTPUT ${generated}/${name}.pb.cc ${generated}/${name}.pb.h
    COMMAND ${PROTOC} -I ${CMAKE_SOURCE_DIR}/src --cpp_out=${generated}/new ${proto}
    COMMAND ${CMAKE_COMMAND} -E copy_if_different ${generated}/new/${name}.pb.cc
            ${generated}/new/${name}.pb.h ${generated}/${folder}
    DEPENDS ${proto} ${imports}
    COMMENT "Generating ${name}")
  file(MAKE_DIRECTORY ${generated}/new ${generated}/${folder})
  list(APPEND wire_sources ${generated}/${name}.pb.cc)
  list(APPEND wire_outputs ${generated}/${name}.pb.cc ${generated}/${name}.pb.h)
endforeach()
add_custom_target(wire_generated DEPENDS ${wire_outputs})

add_library(wire_headers INTERFACE)
target_include_directories(wire_headers SYSTEM INTERFACE ${generated})
target_link_libraries(wire_headers INTERFACE common)
add_dependencies(wire_headers wire_generated)

set(wire_options -w -g0 -fno-sanitize=all)
add_prelude(wire_prelude ${CMAKE_SOURCE_DIR}/cmake/wire.h ${wire_options})
add_library(wire OBJECT ${wire_sources})
target_link_libraries(wire PUBLIC wire_headers PRIVATE wire_prelude)
target_compile_options(wire PRIVATE ${wire_options})
