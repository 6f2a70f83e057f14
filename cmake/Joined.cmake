# Compiles the sources of one folder as one file: the headers that they share are then read once, not
# once each. It hides missing includes, so build without TESSEL_JOIN now and then.
#
# The joined file names its parts from the root on, so that `ccache` knows it in every checkout.
option(TESSEL_JOIN "Compile the sources of a folder together" OFF)

# Large folders are compiled as so many files. Which one a source belongs to follows from its name
# alone, so a new source leaves all others where they are. Another number moves them: it stays until
# a folder has grown to twice its size.
set(files_backend 3)
set(files_backend_answers 4)
set(files_src_account 3)
set(files_src_engine_draw 3)
set(files_src_engine_services 3)
set(files_src_foundation 5)
set(files_src_game_kit 4)
set(files_src_net 2)
set(files_src_share 3)
set(files_src_ui 7)
set(files_tests_backend 2)
set(files_tests_foundation 2)
set(files_tests_game 3)
set(files_tests_ui 2)
set(files_tools_pack 2)

# join_folders(SOURCES): replaces the sources in the list of that name.
function(join_folders list)
  set(joined "")
  foreach(source IN LISTS ${list})
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    cmake_path(GET source PARENT_PATH folder)
    string(REPLACE "/" "_" name ${folder})
    set(part 1)
    if(DEFINED files_${name})
      cmake_path(GET source STEM stem)
      string(MD5 digest ${stem})
      string(SUBSTRING ${digest} 0 7 digest)
      math(EXPR part "0x${digest} % ${files_${name}} + 1")
    endif()
    string(APPEND name -${part})
    list(APPEND joined ${CMAKE_BINARY_DIR}/joined/${name}.cpp)
    string(APPEND text_${name} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES joined)
  foreach(file IN LISTS joined)
    cmake_path(GET file STEM LAST_ONLY name)
    file(CONFIGURE OUTPUT ${file} CONTENT "${text_${name}}")
  endforeach()
  set(${list} ${joined} PARENT_SCOPE)
endfunction()
