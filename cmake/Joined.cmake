# Compiles the sources of one folder as one file, or as one for eight of them: the headers that they
# share are then read once, not once each. It hides missing includes, so build without TESSEL_JOIN now
# and then.
#
# The joined file names its parts from the root on, so that `ccache` knows it in every checkout.
option(TESSEL_JOIN "Compile the sources of a folder together" OFF)

# join_folders(SOURCES): replaces the sources in the list of that name.
function(join_folders list)
  set(joined "")
  foreach(source IN LISTS ${list})
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    cmake_path(GET source PARENT_PATH folder)
    string(REPLACE "/" "_" name ${folder})
    list(LENGTH files_${name} before)
    math(EXPR part "${before} / 8 + 1")
    list(APPEND files_${name} ${source})
    list(APPEND joined ${CMAKE_BINARY_DIR}/joined/${name}-${part}.cpp)
    string(APPEND text_${name}-${part} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES joined)
  foreach(file IN LISTS joined)
    cmake_path(GET file STEM LAST_ONLY name)
    file(CONFIGURE OUTPUT ${file} CONTENT "${text_${name}}")
  endforeach()
  set(${list} ${joined} PARENT_SCOPE)
endfunction()
