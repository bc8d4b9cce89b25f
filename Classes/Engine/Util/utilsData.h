#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "vorlane.h"

// Typed reads of containers, which hold all data of the game. A null container or a missing key gives 0, false, "" or null.
// "insert" stores that default under the key; "check" lets a value of another type count as missing.
namespace vorlane::utils {

bool getBoolForKey(CCDictionary* dictionary, const std::string& key, bool insert = false, bool check = false);
int getIntForKey(CCDictionary* dictionary, const std::string& key, bool insert = false, bool check = false);
float getFloatForKey(CCDictionary* dictionary, const std::string& key, bool insert = false);  // an integer serves too
std::string getStringForKey(CCDictionary* dictionary, const std::string& key, bool insert = false, bool check = false);
CCArray* getArrayForKey(CCDictionary* dictionary, const std::string& key, bool insert = false, bool check = false);
CCDictionary* getDictionaryForKey(CCDictionary* dictionary, const std::string& key, bool insert = false, bool check = false);
int64_t parseLongForKey(CCDictionary* dictionary, const std::string& key);  // likewise; for times
int parseIntForKey(CCDictionary* dictionary, const std::string& key);       // a number, or its digits as text

// Dotted paths through nested dictionaries: "a.b.c".
CCObject* getObjectForPath(CCDictionary* dictionary, const std::string& path);
enum class ValueKind { Int, Float, String, Array, Dictionary };
// Where a value goes; the field of the kind is set.
struct PathValue {
    int number = 0;
    float decimal = 0;
    std::string text;
    CCObject* object = nullptr;
};
// True also when only the last key is missing.
bool getValueForPath(CCDictionary* dictionary, const std::string& path, ValueKind kind, PathValue& out);

// What a dictionary holds under numbers ("12" as well as 12), in its order; getRecords leaves out what is of another type.
std::vector<std::pair<int, CCObject*>> getObjectsById(CCDictionary* dictionary);
std::vector<int> readIds(CCDictionary* dictionary);  // the numbers alone
template <class T = CCDictionary>
std::vector<std::pair<int, T*>> getRecords(CCDictionary* dictionary) {
    std::vector<std::pair<int, T*>> records;
    for (const auto& [id, object] : getObjectsById(dictionary)) {
        if (auto* record = dynamic_cast<T*>(object)) records.emplace_back(id, record);
    }
    return records;
}

int getIntAtIndex(CCArray* array, int index);
std::vector<int> readInts(CCArray* array);  // all of them
std::string getStringAtIndex(CCArray* array, int index);
CCObject* getObjectAtIndex(CCArray* array, int index);
CCArray* subArray(CCArray* array, int start, int count);
void shuffleArray(CCArray* array);

template <class Each, class Value>
bool contains(const std::vector<Each>& values, const Value& value) {
    return std::find(values.begin(), values.end(), value) != values.end();
}

}  // namespace vorlane::utils
