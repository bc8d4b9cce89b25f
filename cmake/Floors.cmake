# Compiler settings and the helper that declares a floor.

# What every target of ours is compiled with. Warnings are errors in CI alone: elsewhere the compiler may be newer, and have new ones.
add_library(warnings INTERFACE)
target_compile_options(warnings INTERFACE -Wall -Wextra -Wno-unused-parameter $<$<BOOL:$ENV{CI}>:-Werror>)

# What the game and its tests are compiled with on top; tools of the build stay fast and plain.
add_library(checks INTERFACE)
if(CHECKED)
  target_compile_options(checks INTERFACE -fsanitize=${SANITIZERS} -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  target_link_options(checks INTERFACE -fsanitize=${SANITIZERS})
  set(program $<STREQUAL:$<TARGET_PROPERTY:TYPE>,EXECUTABLE>)
  target_sources(checks INTERFACE $<${program}:${CMAKE_CURRENT_LIST_DIR}/sanitizers.cpp>)
endif()

# add_floor(name FOLDERS folder... HEADERS precompiled... LINK below...)
# An object library, so that objects that register themselves before main() are never dropped.
function(add_floor name)
  cmake_parse_arguments(FLOOR "" "" "FOLDERS;HEADERS;LINK" ${ARGN})
  set(sources "")
  foreach(folder ${FLOOR_FOLDERS})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
    list(APPEND sources ${found})
  endforeach()
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  add_library(${name} OBJECT ${sources})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
  target_include_directories(${name} PUBLIC ${FLOOR_FOLDERS})
  target_link_libraries(${name} PUBLIC ${FLOOR_LINK} Threads::Threads PRIVATE warnings PUBLIC checks)
  target_precompile_headers(${name} PRIVATE ${FLOOR_HEADERS})
endfunction()
