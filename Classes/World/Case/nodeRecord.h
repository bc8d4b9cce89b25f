#pragma once

#include <string>
#include <vector>

#include "vorlane.h"

// Reads of a node's record in the case file, besides those of utils.
namespace vorlane {

std::vector<int> readInts(CCDictionary* record, const std::string& key);           // a list, or one number
std::vector<std::string> readTexts(CCDictionary* record, const std::string& key);  // a list, or one text
std::string readPicture(CCDictionary* record, const std::string& key);             // written as ".jpg", shipped as ".webp"
int readInt(CCDictionary* record, const std::string& key, int missing);
float readFloat(CCDictionary* record, const std::string& key, float missing);

}  // namespace vorlane
