#pragma once

#include <cstdint>
#include <cstdlib>
#include <nlohmann/json.hpp>
#include <string>
#include <type_traits>

// What the answers to the game's calls share.

// A call that is answered with an error.
struct Refused {
    std::string error;
    nlohmann::json details = nlohmann::json::object();
};

// Games can hold any number. Small ones leave room to count on.
constexpr int kLargestNumber = 1'000'000'000;
inline bool isSmall(int64_t number) { return number >= -kLargestNumber && number <= kLargestNumber; }

// Of a key whose value fits; numbers are whole, those for an int small, and lists and objects are of the kind of the other one.
template <class Value>
Value valueOf(const nlohmann::json& object, const std::string& key, const Value& otherwise) {
    const auto found = object.find(key);
    if (found == object.end()) return otherwise;
    if constexpr (std::is_same_v<Value, nlohmann::json>) return found->type() == otherwise.type() ? *found : otherwise;
    if constexpr (std::is_same_v<Value, std::string>) return found->is_string() ? found->get<Value>() : otherwise;
    const bool isLarge = sizeof(Value) <= sizeof(int) && found->is_number_integer() && !isSmall(found->get<int64_t>());
    return found->is_number_integer() && !isLarge ? found->get<Value>() : otherwise;
}

// Some numbers are sent as texts.
inline int numberOf(const nlohmann::json& object, const char* key, int otherwise) {
    const std::string text = valueOf(object, key, std::string());
    const int64_t number = std::strtoll(text.c_str(), nullptr, 10);
    return text.empty() || !isSmall(number) ? otherwise : static_cast<int>(number);
}

inline bool isInTutorial(const nlohmann::json& gameState) { return valueOf(gameState, "tutorial_mode", 0) == 1; }
