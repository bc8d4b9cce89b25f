#include "FontMaker.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cstdint>
#include <fstream>
#include <iterator>
#include <memory>

#include "Script.h"

namespace packer {

namespace {

struct Close {
    void operator()(FT_Library library) const { FT_Done_FreeType(library); }
    void operator()(FT_Face face) const { FT_Done_Face(face); }
};
using Library = std::unique_ptr<std::remove_pointer_t<FT_Library>, Close>;
using Face = std::unique_ptr<std::remove_pointer_t<FT_Face>, Close>;

std::string readFont(const Line& line) {
    std::ifstream file(line.words[1], std::ios::binary);
    if (!file) line.fault("the font " + line.words[1] + " is not installed");
    return {std::istreambuf_iterator<char>(file), {}};
}

Face openFace(const Library& library, const std::string& bytes, int index, const Line& line) {
    FT_Face face = nullptr;
    if (FT_New_Memory_Face(library.get(), reinterpret_cast<const FT_Byte*>(bytes.data()), static_cast<FT_Long>(bytes.size()), index, &face) != 0) {
        line.fault(line.words[1] + " is no font that can be read");
    }
    return Face(face);
}

int findFace(const Library& library, const std::string& bytes, const std::string& family, const Line& line) {
    const FT_Long count = openFace(library, bytes, 0, line)->num_faces;
    for (int index = 0; index < count; ++index) {
        if (family == openFace(library, bytes, index, line)->family_name) return index;
    }
    line.fault("the collection has no face " + family);
}

// The big-endian numbers of font files.
uint32_t numberAt(const std::string& bytes, size_t place) {
    uint32_t number = 0;
    for (int i = 0; i < 4; ++i) number = number << 8 | static_cast<unsigned char>(bytes.at(place + i));
    return number;
}

void setNumber(std::string& bytes, size_t place, uint32_t number) {
    for (int i = 3; i >= 0; --i, number >>= 8) bytes.at(place + i) = static_cast<char>(number & 255);
}

// One face of a collection as a font file of its own: its directory, and behind that copies of the tables that it names.
std::string extractFace(const std::string& collection, int index) {
    constexpr size_t kHeader = 12, kEntry = 16;
    const size_t directory = numberAt(collection, kHeader + 4 * static_cast<size_t>(index));
    const size_t tables = numberAt(collection, directory + 4) >> 16;
    std::string font = collection.substr(directory, kHeader + kEntry * tables);
    for (size_t entry = kHeader; entry < kHeader + kEntry * tables; entry += kEntry) {
        const uint32_t place = numberAt(font, entry + 8), size = numberAt(font, entry + 12);
        setNumber(font, entry + 8, static_cast<uint32_t>(font.size()));
        font += collection.substr(place, size);
        font.resize((font.size() + 3) / 4 * 4, '\0');
    }
    return font;
}

std::vector<std::string> lettersOf(const std::string& text) {
    std::vector<std::string> letters;
    for (const char byte : text) {
        const bool continues = (byte & 0xC0) == 0x80;
        if (continues && !letters.empty()) letters.back() += byte;
        else letters.emplace_back(1, byte);
    }
    return letters;
}

FT_ULong codeOf(const std::string& letter) {
    const auto first = static_cast<unsigned char>(letter[0]);
    FT_ULong code = letter.size() == 1 ? first : first & (0x7F >> letter.size());
    for (size_t i = 1; i < letter.size(); ++i) code = code << 6 | (letter[i] & 0x3F);
    return code;
}

std::string missingLetters(const Face& face, const std::string& text) {
    std::string missing;
    for (const std::string& letter : lettersOf(text)) {
        if (FT_Get_Char_Index(face.get(), codeOf(letter)) == 0) missing += letter;
    }
    return missing;
}

}  // namespace

std::vector<std::string> FontMaker::reads(const Source& source) const {
    std::vector<std::string> files;
    for (const Line& line : readLines(source.path, source.text)) {
        if (line.words.size() > 1 && line.words[0] != "letters") files.push_back(line.words[1]);
    }
    return files;
}

void FontMaker::make(const Source& source, Pack& pack) const {
    FT_Library started = nullptr;
    if (FT_Init_FreeType(&started) != 0) throw std::runtime_error("FreeType does not start");
    const Library library(started);
    const std::string folder = source.name.substr(0, source.name.rfind('/') + 1);
    Names letters;
    for (const Line& line : readLines(source.path, source.text)) {
        if (line.words.size() < 3) line.fault("a line needs a name, a font file and its letters");
        if (line.words[0] == "letters") {
            letters[line.words[1]] = line.words[2];
            continue;
        }
        std::string font = readFont(line);
        if (line.has("face")) font = extractFace(font, findFace(library, font, line.options.at("face"), line));
        const std::string missing = missingLetters(openFace(library, font, 0, line), fillIn(line.words[2], letters, line));
        if (!missing.empty()) line.fault(line.words[1] + " lacks " + missing);
        pack.write(folder + line.words[0], font);
    }
}

}  // namespace packer
