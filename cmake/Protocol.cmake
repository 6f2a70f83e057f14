# The message schema as C++: `wire` is the generated code, `wire_headers` what includes it needs.
find_program(PROTOC protoc REQUIRED)
file(GLOB protos CONFIGURE_DEPENDS src/net/protocol/*.proto)
set(generated ${CMAKE_BINARY_DIR}/generated)
set(wire_sources "")
set(wire_outputs "")
foreach(proto IN LISTS protos)
  cmake_path(GET proto STEM name)
  list(APPEND wire_sources ${generated}/net/protocol/${name}.pb.cc)
  list(APPEND wire_outputs ${generated}/net/protocol/${name}.pb.cc
                           ${generated}/net/protocol/${name}.pb.h)
endforeach()
file(MAKE_DIRECTORY ${generated})
add_custom_command(
  OUTPUT ${wire_outputs}
  COMMAND ${PROTOC} -I ${CMAKE_SOURCE_DIR}/src --cpp_out=${generated} ${protos}
  DEPENDS ${protos}
  COMMENT "Generating the messages")
add_custom_target(wire_generated DEPENDS ${wire_outputs})

add_library(wire_headers INTERFACE)
target_include_directories(wire_headers SYSTEM INTERFACE ${generated})
target_link_libraries(wire_headers INTERFACE common)
add_dependencies(wire_headers wire_generated)

add_library(wire OBJECT ${wire_sources})
target_link_libraries(wire PUBLIC wire_headers)
target_compile_options(wire PRIVATE -w -g0 -fno-sanitize=all)
