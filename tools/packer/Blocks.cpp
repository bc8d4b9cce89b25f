/*
 * Gathers the colours, fonts and blocks that a drawing may use and answers questions about them.
 * pathsFor lists the files, the constructor reads them in that order, and _take moves their
 * definitions into the three maps; whatever else they hold is added to the source's own lines. A
 * later definition replaces an earlier one of the same name, and the source's own come last, so
 * they win. The lookups work on the filled maps.
 */
#include "Blocks.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <set>
#include <sstream>

namespace packer {

namespace {

// content/drawing/ as seen from a source.
std::string blocksFolder(const Source& source) { return source.path.substr(0, source.path.size() - source.name.size()) + "drawing/"; }

std::string read(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

// The paths of what "use" lines name, and of what those use in turn.
void follow(const std::vector<Line>& lines, const std::string& folder, std::vector<std::string>& paths) {
    for (const Line& line : lines) {
        if (line.words.empty() || line.words[0] != "use") continue;
        if (line.words.size() != 2) line.fault("use takes the name of one file");
        const std::string path = folder + line.words[1] + ".blocks";
        if (std::find(paths.begin(), paths.end(), path) != paths.end()) continue;
        if (!std::ifstream(path)) line.fault("there is no " + path);
        // Listed before its own "use" lines are followed: two files that use each other would
        // otherwise call follow without end.
        paths.push_back(path);
        follow(readLines(path, read(path)), folder, paths);
    }
}

std::vector<std::string> pathsFor(const Source& source, const std::vector<Line>& lines) {
    std::vector<std::string> paths;
    // First in the list, so that files named by "use" can replace its definitions; a line "use
    // style" then finds it listed and doesn't read it again.
    const std::string style = blocksFolder(source) + "style.blocks";
    if (std::ifstream(style)) paths.push_back(style);
    follow(lines, blocksFolder(source), paths);
    return paths;
}

Colour readHex(const std::string& digits, const Line& line) {
    const bool valid = digits.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
    if (!valid || (digits.size() != 3 && digits.size() != 6)) line.fault("#" + digits + " is no colour");
    const int width = digits.size() == 3 ? 1 : 2;
    const auto channel = [&](int index) {
        const long value = std::strtol(digits.substr(index * width, width).c_str(), nullptr, 16);
        // One digit counts as if written twice, since 17 is 0x11: "f80" gives 255, 136, 0, the
        // same as "ff8800".
        return static_cast<double>(width == 1 ? value * 17 : value) / 255;
    };
    return {channel(0), channel(1), channel(2), 1};
}

}  // namespace

bool isEffect(const std::string& option) {
    static const std::set<std::string> effects = {"blur",    "hue",    "sat",  "bright", "dye",      "tint",    "edge",
                                                  "outline", "shadow", "cast", "stand",  "lengthen", "opacity", "blend"};
    return effects.count(option) > 0;
}

bool isPlacing(const std::string& option) { return option == "in" || option == "turn" || option == "flip" || option == "zoom"; }

Blocks::Blocks(const Source& source, std::vector<Line>& lines) {
    for (const std::string& path : pathsFor(source, lines)) {
        std::vector<Line> shared = readLines(path, read(path));
        _take(shared);
        lines.insert(lines.end(), shared.begin(), shared.end());
    }
    // The frames of shared files are among these lines by now, but their definitions were taken
    // out before, so only the source's own are added here.
    _take(lines);
}

// Goes the same way as the constructor, so the files listed are those that it would read.
std::vector<std::string> Blocks::filesOf(const Source& source) { return pathsFor(source, readLines(source.name, source.text)); }

void Blocks::_take(std::vector<Line>& lines) {
    const auto isShared = [this](const Line& line) {
        const std::string kind = line.words.empty() ? "" : line.words[0];
        // Only removed: pathsFor has followed these lines before _take runs.
        if (kind == "use") return true;
        if (kind == "block") {
            _addBlock(line);
            return true;
        }
        // With lines of its own below it, such a line is no definition and stays where it is.
        if ((kind != "colour" && kind != "font") || !line.lines.empty()) return false;
        if (line.words.size() != 3) line.fault(kind + " takes a name and a value");
        if (kind == "colour") _colours[line.words[1]] = line.words[2];
        else _fonts[line.words[1]] = FontChoice(line.words[2], line);
        return true;
    };
    lines.erase(std::remove_if(lines.begin(), lines.end(), isShared), lines.end());
}

void Blocks::_addBlock(const Line& line) {
    if (line.words.size() < 2) line.fault("a block needs a name");
    Block block;
    // Word 0 is "block" and word 1 the name. "w" becomes a parameter that must be given, "h:10"
    // one with the default "10"; only the first colon divides, so a default may hold others.
    for (size_t i = 2; i < line.words.size(); ++i) {
        const size_t colon = line.words[i].find(':');
        const bool optional = colon != std::string::npos;
        const std::string name = line.words[i].substr(0, colon);
        if (isEffect(name) || isPlacing(name)) line.fault(name + " means something for every layer; give the parameter another name");
        block.parameters.push_back({name, optional ? line.words[i].substr(colon + 1) : ""});
    }
    block.lines = line.lines;
    _blocks[line.words[1]] = block;
}

const Block* Blocks::find(const std::string& name) const {
    // The pointer leads into the map and holds as long as this object keeps the block; an unknown
    // name gives null.
    const auto found = _blocks.find(name);
    return found == _blocks.end() ? nullptr : &found->second;
}

const FontChoice& Blocks::font(const std::string& name, const Line& line) const {
    const auto found = _fonts.find(name);
    if (found == _fonts.end()) line.fault("there is no font " + name);
    return found->second;
}

std::vector<Colour> Blocks::colours(const std::string& list, const Line& line) const {
    std::vector<Colour> colours;
    for (const std::string& part : split(list)) {
        const size_t at = part.find('@');
        const std::string name = part.substr(0, at);
        std::vector<Colour> named;
        const auto found = _colours.find(name);
        // A name may stand for a list that holds further names, hence the recursion. The local
        // variable hides the method, so this-> is needed.
        if (found != _colours.end()) named = this->colours(found->second, line);
        else if (!name.empty() && name[0] == '#') named = {readHex(name.substr(1), line)};
        else line.fault("there is no colour " + name);
        const double strength = at == std::string::npos ? 1 : std::atof(part.c_str() + at + 1) / 100;
        // Strengths multiply: if "glow" is "#fff@50", then "glow@40" has an alpha of 0.5 * 0.4 =
        // 0.2.
        for (Colour& colour : named) colour.alpha *= strength;
        colours.insert(colours.end(), named.begin(), named.end());
    }
    return colours;
}

// A name that stands for several colours gives its first.
Colour Blocks::colour(const std::string& text, const Line& line) const { return colours(text, line).front(); }

}  // namespace packer
