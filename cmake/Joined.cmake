# Compiles the sources of one folder as one file: the headers that they share are then read once, not
# once each. It hides missing includes, so build without TESSEL_JOIN now and then.
#
# The joined file names its parts from the root on, so that `ccache` knows it in every checkout.
option(TESSEL_JOIN "Compile each folder of games, pages and tests as one file" OFF)

# join_folders(SOURCES): replaces the sources in the list of that name.
function(join_folders list)
  set(joined "")
  foreach(source IN LISTS ${list})
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    cmake_path(GET source PARENT_PATH folder)
    string(REPLACE "/" "_" name ${folder})
    list(APPEND joined ${CMAKE_BINARY_DIR}/joined/${name}.cpp)
    string(APPEND text_${name} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES joined)
  foreach(file IN LISTS joined)
    cmake_path(GET file STEM name)
    file(CONFIGURE OUTPUT ${file} CONTENT "${text_${name}}")
  endforeach()
  set(${list} ${joined} PARENT_SCOPE)
endfunction()
