#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <type_traits>

// What the answers to the game's calls share.

// A call that is answered with an error.
struct Refused {
    std::string error;
    nlohmann::json details = nlohmann::json::object();
};

// Of a key whose value fits; numbers are whole, and lists and objects are of the kind of the other one.
template <class Value>
Value valueOf(const nlohmann::json& object, const char* key, const Value& otherwise) {
    const auto found = object.find(key);
    if (found == object.end()) return otherwise;
    if constexpr (std::is_same_v<Value, nlohmann::json>) return found->type() == otherwise.type() ? *found : otherwise;
    const bool fits = std::is_same<Value, std::string>::value ? found->is_string() : found->is_number_integer();
    return fits ? found->get<Value>() : otherwise;
}

inline bool isInTutorial(const nlohmann::json& gameState) { return valueOf(gameState, "tutorial_mode", 0) == 1; }
