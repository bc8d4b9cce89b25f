/*
 * Parses a ".strings" stream into a map from key to value, strictly: the first malformed line ends
 * it with a ParseException that names the line. readLine cuts the stream into lines and Reader
 * handles them one by one, remembering between lines the key that a continuation extends and
 * whether a comment still waits for its entry.
 */
#include "Text/NativeStrings.h"

#include "Util/platform.h"

namespace vorlane::NativeStrings {

namespace {

constexpr char kBlanks[] = " \r\n\t\f\xA0";
constexpr std::size_t kLongestKey = 100;

// Ends a line at "\n", "\r\n" or a lone "\r".
bool readLine(std::istream& stream, std::string& line) {
    line.clear();
    if (!stream || stream.peek() == std::istream::traits_type::eof()) return false;
    // A last line without a line end still counts, while a line end at the very end of the stream
    // adds no empty line after it.
    for (int c; (c = stream.get()) != std::istream::traits_type::eof() && c != '\n';) {
        if (c == '\r') {
            if (stream.peek() == '\n') stream.get();
            break;
        }
        line += static_cast<char>(c);
    }
    return true;
}

class Reader {
public:
    Map read(std::istream& stream) {
        std::string line;
        for (_line = 1; readLine(stream, line); ++_line) _readLine(line);
        // A comment must be followed by an entry, so one that ends the stream fails too.
        if (_afterComment) throw ParseException(_line, kEmptyAfterComment);
        // The map is moved out, so a Reader serves for one read.
        return std::move(_map);
    }

private:
    static constexpr char kEmptyAfterComment[] = "unexpected empty line after a comment, #comment-continuation or key:value expected";

    void _readLine(const std::string& line) {
        // Only the first colon divides: "a:b:c" is the key "a" with the value "b:c".
        const std::size_t colon = line.find(':');
        // Tested before the colon, so "#a:b" is a comment. Clearing the key means that a
        // continuation can't reach back over a comment.
        if (!line.empty() && line.front() == '#') {
            _current.clear();
            _afterComment = true;
        } else if (colon == std::string::npos) {
            if (line.find_first_not_of(kBlanks) != std::string::npos) _fail("invalid format, expected key:value or :value_continuation line");
            if (_afterComment) _fail(kEmptyAfterComment);
            // A blank line ends the entry; a ":more" after it has no key and fails.
            _current.clear();
        } else {
            _readEntry(line.substr(0, colon), line.substr(colon + 1));
            _afterComment = false;
        }
    }

    void _readEntry(const std::string& key, const std::string& value) {
        if (!isValidUtf8(key)) _fail("malformed key UTF-8 string");
        if (key.empty() && _current.empty()) _fail("invalid format, expected key:value line");
        if (!key.empty()) _checkKey(key);
        if (!isValidUtf8(value)) _fail("malformed value UTF-8 string");
        if (key.empty()) {
            // "k:one" followed by ":two" gives "one\ntwo".
            _map[_current] += "\n" + value;
            return;
        }
        _map[key] = value;
        _current = key;
    }

    // Needs a key that isn't empty, since it reads the first and last byte. Length is counted in
    // bytes: 100 pass, 101 fail.
    void _checkKey(const std::string& key) const {
        const std::string blanks = kBlanks;
        const bool isBlankAtEnds = blanks.find(key.front()) != std::string::npos || blanks.find(key.back()) != std::string::npos;
        if (key.size() > kLongestKey || isBlankAtEnds) _fail("invalid key format");
        if (_map.count(key)) _fail("duplicate key [" + key + "]");
    }

    [[noreturn]] void _fail(const std::string& detail) const { throw ParseException(_line, detail); }

    Map _map;
    std::string _current;  // the key that a continuation belongs to
    bool _afterComment = false;
    int _line = 1;
};

}  // namespace

Map parse(std::istream& stream) { return Reader().read(stream); }

std::string getValue(const Map& map, const std::string& key) {
    const auto found = map.find(key);
    return found == map.end() ? "" : found->second;
}

}  // namespace vorlane::NativeStrings
