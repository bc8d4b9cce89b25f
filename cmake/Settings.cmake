# What a build of the game is called and where it finds its servers: cache variables, handed to the code in buildSettings.h.
set(APP_NAME "Thistlegrove" CACHE STRING "Name of the game, as its window shows it")
set(APP_BUILD_NUMBER 1 CACHE STRING "Whole number that grows with every release")

configure_file(cmake/buildSettings.h.in generated/buildSettings.h @ONLY)
include_directories(${CMAKE_BINARY_DIR}/generated)
