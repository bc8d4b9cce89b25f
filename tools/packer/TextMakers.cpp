/*
 * Copies texts into the pack unchanged, after an optional check that throws a Fault with the line
 * of the mistake. The JSON check lets yajl walk the text and adds a test for keys that stand
 * twice. The check for key:text lines goes from line to line and remembers in two flags what may
 * come next.
 */
#include "TextMakers.h"

#include <yajl/yajl_parse.h>

#include <algorithm>
#include <set>
#include <sstream>

#include "Script.h"

namespace packer {

namespace {

// Remembers the keys of the objects that are open, to find those that stand twice.
struct OpenObjects {
    // A set for each open object, the innermost last, so {"a":{"a":1}} passes and {"a":1,"a":2}
    // does not.
    std::vector<std::set<std::string>> keys;
    std::string twice;
};

yajl_callbacks keyCallbacks() {
    yajl_callbacks callbacks = {};
    callbacks.yajl_start_map = [](void* self) {
        static_cast<OpenObjects*>(self)->keys.emplace_back();
        return 1;
    };
    callbacks.yajl_end_map = [](void* self) {
        static_cast<OpenObjects*>(self)->keys.pop_back();
        return 1;
    };
    // Returning 0 makes yajl stop with yajl_status_client_canceled, by which checkJson tells a
    // repeated key from bad syntax.
    callbacks.yajl_map_key = [](void* self, const unsigned char* text, size_t length) {
        auto* objects = static_cast<OpenObjects*>(self);
        const std::string key(reinterpret_cast<const char*>(text), length);
        if (objects->keys.back().insert(key).second) return 1;
        objects->twice = key;
        return 0;
    };
    return callbacks;
}

std::string firstLine(const std::string& text) { return text.substr(0, text.find('\n')); }

}  // namespace

void TextMaker::make(const Source& source, Pack& pack) const {
    if (_check) _check(source);
    pack.write(source.name, source.text);
}

void checkJson(const Source& source) {
    static const yajl_callbacks callbacks = keyCallbacks();
    OpenObjects objects;
    yajl_handle parser = yajl_alloc(&callbacks, nullptr, &objects);
    const auto* text = reinterpret_cast<const unsigned char*>(source.text.data());
    yajl_status status = yajl_parse(parser, text, source.text.size());
    // Taken before yajl_complete_parse, which counts anew.
    const size_t reached = std::min(yajl_get_bytes_consumed(parser), source.text.size());
    // yajl_parse accepts a text that breaks off, as more could follow; only completing it makes
    // {"a":1 an error.
    if (status == yajl_status_ok) status = yajl_complete_parse(parser);
    std::string message;
    if (status == yajl_status_client_canceled) {
        message = "the key \"" + objects.twice + "\" stands twice";
    } else if (status != yajl_status_ok) {
        // The error text is freed through the parser, so this comes before yajl_free; message
        // keeps its own copy.
        unsigned char* error = yajl_get_error(parser, 0, text, source.text.size());
        message = firstLine(reinterpret_cast<char*>(error));
        yajl_free_error(parser, error);
    }
    yajl_free(parser);
    if (message.empty()) return;
    const auto lines = std::count(source.text.begin(), source.text.begin() + static_cast<std::ptrdiff_t>(reached), '\n');
    throw Fault(source.path, static_cast<int>(lines) + 1, message);
}

void checkStrings(const Source& source) {
    std::set<std::string> keys;
    // afterComment: the line above is a comment that still needs its entry. inEntry: a key stands
    // above with no blank line or comment since, so ":more text" may go on with it.
    bool afterComment = false, inEntry = false;
    int number = 0;
    for (const std::string& line : linesOf(source.text)) {
        ++number;
        const auto refuse = [&](const std::string& what) { throw Fault(source.path, number, what); };
        if (line.find_first_not_of(" \t") == std::string::npos) {
            if (afterComment) refuse("a comment is followed by another one or by key:text");
            inEntry = false;
            continue;
        }
        if (line[0] == '#') {
            afterComment = true;
            inEntry = false;
            continue;
        }
        const size_t colon = line.find(':');
        if (colon == std::string::npos) refuse("key:text or :more text expected");
        const std::string key = line.substr(0, colon);
        if (key.empty() && !inEntry) refuse("more text without a key before it");
        if (!key.empty()) {
            if (key.size() > 100 || key.front() == ' ' || key.back() == ' ') refuse("\"" + key + "\" cannot be a key");
            if (!keys.insert(key).second) refuse("the key " + key + " stands twice");
        }
        inEntry = true;
        afterComment = false;
    }
    // A comment is judged by the line after it, so one that has no line after it is caught here.
    if (afterComment) throw Fault(source.path, number, "the file ends with a comment");
}

}  // namespace packer
