#pragma once

#include <string>

// Where files lie. Each folder ends with "/" and exists.
namespace os {

std::string getResourcePath();   // shipped files, read-only
std::string getLibraryPath();    // saves, caches, downloads
std::string getTemporaryPath();  // in the library, private to the user

// Two programs would undo each other's work. Each has the library until it ends, and tells when that is about to happen.
enum class Library { Ours, Closing, InUse };
Library lockLibrary();
void announceEnd();

// For tests and several players; the temporary folder moves along.
void setLibraryPath(const std::string& path);
void setResourcePath(const std::string& path);

}  // namespace os
