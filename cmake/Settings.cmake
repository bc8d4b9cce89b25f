# What a build of the game is called, and where it finds its servers and its pages: cache variables, handed to the code in buildSettings.h.
set(APP_NAME "Thistlegrove" CACHE STRING "Name of the game, as its window shows it")
set(APP_ID "org.thistlegrove.game" CACHE STRING "Reverse-domain name of the game; its products begin with it")
set(APP_BUILD_NUMBER 1 CACHE STRING "Whole number that grows with every release")

# Addresses end with "/".
set(GAME_SERVER "http://127.0.0.1:8600/" CACHE STRING "Game server")
set(CONTENT_SERVER "http://127.0.0.1:8600/" CACHE STRING "Server of updates, cases, cities and stickers")
set(GAME_SERVER_KEY "local play for fun" CACHE STRING "Signs the calls to the game server, which knows it too")

# Left empty, these are pages of the game server.
set(HELP_PAGE "" CACHE STRING "Web pages that the help button opens; the language and .html are appended")
set(PRIVACY_PAGE "" CACHE STRING "Web page of the privacy policy")
set(TERMS_PAGE "" CACHE STRING "Web page of the terms of service")
set(WEBSITE "" CACHE STRING "Web page of the makers")
set(NEW_GAME_PAGE "" CACHE STRING "Store page of the makers' newer game")
set(STORE_LINK "" CACHE STRING "Opens the game in the program of its store")
set(DELETE_ACCOUNT_FORM "" CACHE STRING "Web form that asks for an account's deletion; the player's id is appended")

# Left empty, a link opens nothing.
set(SOCIAL_PAGE "" CACHE STRING "The game's page on the social network")
set(STORE_PAGE "" CACHE STRING "Web page of the game in its store")
set(ADS_KEY "" CACHE STRING "Key of the ads' provider")

configure_file(cmake/buildSettings.h.in generated/buildSettings.h @ONLY)
include_directories(${CMAKE_BINARY_DIR}/generated)
