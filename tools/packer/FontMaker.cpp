/*
 * Turns a list of fonts into font files of the game, and stops at a font that lacks a letter it is
 * meant to show. reads() names the font files in advance, so that a change in one of them makes
 * the source anew. make() goes line by line: it builds the font through FontChoice, looks up each
 * letter, and writes the file only when none is missing.
 */
#include "FontMaker.h"

#include <stdexcept>

#include "Face.h"
#include "FontFile.h"
#include "Script.h"

namespace packer {

namespace {

std::vector<std::string> lettersOf(const std::string& text) {
    std::vector<std::string> letters;
    for (const char byte : text) {
        // Bytes of the form 10xxxxxx continue a UTF-8 letter. One at the very start has nothing to
        // continue and becomes a letter of its own.
        const bool continues = (byte & 0xC0) == 0x80;
        if (continues && !letters.empty()) letters.back() += byte;
        else letters.emplace_back(1, byte);
    }
    return letters;
}

FT_ULong codeOf(const std::string& letter) {
    const auto first = static_cast<unsigned char>(letter[0]);
    // Drops the bits of the first byte that tell the length. For C3 A9 the mask is 0x7F >> 2 =
    // 0x1F, which leaves 3, and 3 << 6 | 0x29 is E9.
    FT_ULong code = letter.size() == 1 ? first : first & (0x7F >> letter.size());
    for (size_t i = 1; i < letter.size(); ++i) code = code << 6 | (letter[i] & 0x3F);
    return code;
}

std::string missingLetters(const Face& face, const std::string& text) {
    std::string missing;
    for (const std::string& letter : lettersOf(text)) {
        // FreeType answers 0 when the font has no glyph for a code.
        if (FT_Get_Char_Index(face, codeOf(letter)) == 0) missing += letter;
    }
    return missing;
}

}  // namespace

std::vector<std::string> FontMaker::reads(const Source& source) const {
    std::vector<std::string> files;
    for (const Line& line : readLines(source.path, source.text)) {
        // Lines that are too short are passed over here, as make() reports them.
        if (line.words.size() < 2 || line.words[0] == "letters") continue;
        for (const std::string& file : FontChoice(line.words[1], line).files()) files.push_back(file);
    }
    return files;
}

void FontMaker::make(const Source& source, Pack& pack) const {
    const std::string folder = source.name.substr(0, source.name.rfind('/') + 1);
    Names letters;
    for (const Line& line : readLines(source.path, source.text)) {
        if (line.words.size() < 3) line.fault("a line needs a name, a font file and its letters");
        if (line.words[0] == "letters") {
            // Holds for the lines below it only, so a set of letters must stand above its first
            // use.
            letters[line.words[1]] = line.words[2];
            continue;
        }
        try {
            const std::string font = FontChoice(line.words[1], line).load();
            const std::string missing = missingLetters(Face(font), fillIn(line.words[2], letters, line));
            if (!missing.empty()) line.fault(line.words[1] + " lacks " + missing);
            pack.write(folder + line.words[0], font);
        } catch (const Fault&) {
            throw;
        } catch (const std::exception& error) {
            line.fault(error.what());
        }
    }
}

}  // namespace packer
