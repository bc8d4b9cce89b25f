/*
 * Looks for one font file that can show a whole text. findFace turns the text into UTF-16, lists
 * the game's fonts and then the system's, and opens them in turn with FreeType until one has a
 * glyph for each letter. Nothing is kept between calls, so each one reads the folder and the fonts
 * anew.
 */
#include "system/Faces.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <filesystem>
#include <memory>
#include <vector>

#include "cocos2d/files/CCUnicode.h"
#include "system/Folders.h"

namespace fs = std::filesystem;

namespace os {

namespace {

// Tried in this order; a file that is not installed fails to open and is passed over.
constexpr const char* kSystemFaces[] = {
    "/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf",
    "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf",
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc",
    "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc",
};

// In the order of their names.
std::vector<std::string> facesOfGame() {
    std::vector<std::string> faces;
    std::error_code error;
    // With the error code, a missing folder gives an empty list instead of an exception.
    for (const auto& entry : fs::directory_iterator(getResourcePath() + "data/app/font/", error)) {
        const std::string extension = entry.path().extension();
        if (extension == ".ttf" || extension == ".otf") faces.push_back(entry.path());
    }
    std::sort(faces.begin(), faces.end());
    return faces;
}

bool hasLetters(FT_Library library, const std::string& file, const std::u16string& text) {
    FT_Face face = nullptr;
    // Index 0: of a collection (.ttc) only the first face is looked at.
    if (FT_New_Face(library, file.c_str(), 0, &face) != 0) return false;
    const std::unique_ptr<FT_FaceRec, decltype(&FT_Done_Face)> owner(face, FT_Done_Face);
    // Spaces need no glyph. Halves of surrogate pairs (0xD800 to 0xDFFF) are passed over as well,
    // so letters beyond 0xFFFF do not affect the choice. An empty text is content with the first
    // face that opens.
    return std::all_of(text.begin(), text.end(),
                       [face](char16_t unit) { return cocos2d::ccIsSpace(unit) || (unit & 0xF800) == 0xD800 || FT_Get_Char_Index(face, unit) != 0; });
}

}  // namespace

std::string findFace(const std::string& text) {
    std::u16string letters;
    cocos2d::ccUtf8ToUtf16(text, letters);
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library) != 0) return "";
    const std::unique_ptr<FT_LibraryRec_, decltype(&FT_Done_FreeType)> owner(library, FT_Done_FreeType);

    std::vector<std::string> faces = facesOfGame();
    faces.insert(faces.end(), std::begin(kSystemFaces), std::end(kSystemFaces));
    const auto face = std::find_if(faces.begin(), faces.end(), [&](const std::string& file) { return hasLetters(library, file, letters); });
    return face == faces.end() ? "" : *face;
}

}  // namespace os
