# The libraries that the floors call, grouped by what they are for.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

function(add_dependency_group name)
  pkg_check_modules(${name}_group REQUIRED IMPORTED_TARGET ${ARGN})
  add_library(${name} INTERFACE)
  target_link_libraries(${name} INTERFACE PkgConfig::${name}_group)
endfunction()

add_dependency_group(sdl sdl2)
add_dependency_group(gles glesv2)
add_dependency_group(pictures libjpeg libpng libtiff-4 libwebp)
add_dependency_group(fonts freetype2)
add_dependency_group(sounds sndfile)
add_dependency_group(data tinyxml2 yajl zlib)
add_dependency_group(curl libcurl openssl)
add_dependency_group(archive libarchive)
add_dependency_group(drawing librsvg-2.0 cairo libdeflate)
add_dependency_group(server libmicrohttpd)
add_dependency_group(http cpp-httplib)  # of tests
