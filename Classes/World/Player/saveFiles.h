#pragma once

#include <map>
#include <string>

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

// The player's files in the library folder, each the encrypted text of one dictionary. Those that are written together count all or none,
// whatever ends the program meanwhile, and each has its former version beside it.
namespace vorlane::saveFiles {

using Texts = std::map<std::string, std::string>;  // by the name of the file

bool write(const Texts& texts);
bool finishWriting();  // what was cut off; before anything is read

bool exists(const std::string& name);
CCDictionary* read(const std::string& name);        // null when it can't be read
CCDictionary* readFormer(const std::string& name);  // likewise; it takes the place of the damaged one

bool remove(const std::string& name);    // with its former version
bool setAside(const std::string& name);  // under another name, where nothing is written over it
bool moveTo(const std::string& name, const std::string& folder, const std::string& newName);
bool moveFrom(const std::string& path, const std::string& name);  // false when it can't be read there

}  // namespace vorlane::saveFiles
