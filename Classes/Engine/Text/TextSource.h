#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Text/NativeStrings.h"
#include "vorlane.h"

namespace vorlane {

namespace NativeLang {
class Interpreter;
}

// One file of texts in the game language. The text manager asks several of them in turn.
class TextSource {
public:
    // Looks for base name + "_" + language, first in the game language, then in English, as ".strings", then as ".json". A file that
    // can't be read is logged and the next one taken; without any the source is empty. "lines": the texts of a ".json" file lie
    // under that key.
    static std::unique_ptr<TextSource> create(const std::string& baseName, bool linesFormat, NativeLang::Interpreter& interpreter);

    virtual ~TextSource() = default;
    virtual std::string getText(const std::string& key, const std::vector<std::string>& arguments) const = 0;  // "" when absent
    virtual bool hasKey(const std::string& key) const = 0;
    virtual bool isNative() const = 0;  // texts with expressions
};

// A ".json" file: key to text.
class TextSourceLegacy : public TextSource {
public:
    TextSourceLegacy() = default;
    TextSourceLegacy(const std::string& json, bool linesFormat);  // empty when it does not parse

    std::string getText(const std::string& key, const std::vector<std::string>& arguments) const override;
    bool hasKey(const std::string& key) const override { return _texts.count(key) > 0; }
    bool isNative() const override { return false; }

private:
    std::map<std::string, std::string> _texts;
};

// A ".strings" file, whose texts may hold expressions.
class TextSourceNative : public TextSource {
public:
    TextSourceNative(const std::string& text, NativeLang::Interpreter& interpreter);  // throws NativeStrings::ParseException

    std::string getText(const std::string& key, const std::vector<std::string>& arguments) const override;
    bool hasKey(const std::string& key) const override { return !NativeStrings::getValue(_texts, key).empty(); }
    bool isNative() const override { return true; }

private:
    const NativeStrings::Map _texts;
    NativeLang::Interpreter& _interpreter;
};

}  // namespace vorlane
