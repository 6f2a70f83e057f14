# What nearly every file of the app includes, compiled once for all: it saves a quarter of the time of
# a source file and half of that of a test. Only the engine's headers and those of libraries may stand
# in a prelude, since every room may use them: so a forbidden include still shows.
#
# `ccache` takes the digest beside the compiled file for the file itself, which differs from checkout
# to checkout. It is made of the contents of all headers in it.
#
# add_prelude(NAME HEADER FLAGS...): whoever links with NAME has it.
function(add_prelude name header)
  set(compiled ${CMAKE_CURRENT_BINARY_DIR}/${name}.pch)
  string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
  get_directory_property(options COMPILE_OPTIONS)
  # Named once more, the system's own folders would come before those of the C++ library.
  set(folders ${LIBS_INCLUDE_DIRS})
  list(REMOVE_ITEM folders ${CMAKE_CXX_IMPLICIT_INCLUDE_DIRECTORIES})
  list(TRANSFORM folders PREPEND -isystem)
  add_custom_command(
    OUTPUT ${compiled}
    COMMAND ${CMAKE_CXX_COMPILER} ${flags} ${options} -std=c++20 ${LIBS_CFLAGS_OTHER} ${ARGN}
            -I${CMAKE_SOURCE_DIR}/src -I${CMAKE_SOURCE_DIR} ${folders}
            -x c++-header -fpch-instantiate-templates -Xclang -fno-pch-timestamp
            ${header} -o ${compiled} -MD -MF ${compiled}.d
    COMMAND sh -c "sed -e 's/^.*[.]pch: *//' -e 's/\\\\$//' \"$0.d\" | xargs cat | sha256sum > \"$0.sum\""
            ${compiled}
    DEPENDS ${header}
    DEPFILE ${compiled}.d
    COMMENT "Compiling the headers that all use: ${name}"
    VERBATIM)
  add_custom_target(${name}_compiled DEPENDS ${compiled})
  add_library(${name} INTERFACE)
  add_dependencies(${name} ${name}_compiled)
  target_compile_options(${name} INTERFACE "SHELL:-include-pch \"${compiled}\"")
endfunction()
