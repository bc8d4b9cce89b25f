/*
 * Reads sheets from property lists, counts their owners and hands out frames by name. Adding a
 * sheet parses its file if no pictures are known yet, fetches the texture and puts the sheet on
 * the list of loaded ones, which the lookup by name searches. The last removal takes it off that
 * list and lets go of texture and frames, but keeps the parsed records, so adding it again costs
 * no reading. That list points into the map of sheets, so a sheet must leave it before its entry
 * is erased.
 */
#include "cocos2d/textures/CCSpriteFrameCache.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCValues.h"
#include "cocos2d/files/CCPropertyList.h"
#include "cocos2d/textures/CCTextureCache.h"

namespace cocos2d {

namespace {

constexpr float kLargestSide = 1 << 16;  // far beyond any texture, and exact in floats

template <class T>
T* valueFor(CCDictionary* dictionary, const char* key) {
    // Null for a missing key as well as for a value of another type, so callers treat both alike.
    return dynamic_cast<T*>(dictionary->objectForKey(key));
}

// Reads "{1,2}" and "{{1,2},{3,4}}": as many numbers as asked for, separated by nothing but braces, commas and spaces.
template <std::size_t count>
bool readNumbers(const CCString* text, float (&numbers)[count]) {
    if (!text) return false;
    const char* at = text->getCString();
    const char* end = at + text->length();
    const auto skipMarks = [&] {
        while (at != end && std::string_view("{}, ").find(*at) != std::string_view::npos) ++at;
    };
    for (float& number : numbers) {
        skipMarks();
        const auto result = std::from_chars(at, end, number);
        // Written as a negation so that NaN, which from_chars accepts, fails too.
        if (result.ec != std::errc() || !(std::abs(number) <= kLargestSide)) return false;
        at = result.ptr;
    }
    skipMarks();
    // Anything left over is an error: "{1,2,3}" fails where two numbers are wanted.
    return at == end;
}

}  // namespace

CCSpriteFrameCache* CCSpriteFrameCache::sharedSpriteFrameCache() {
    static CCSpriteFrameCache* const cache = new CCSpriteFrameCache;
    return cache;
}

void CCSpriteFrameCache::addSpriteFramesWithFile(const std::string& propertyList) { addSpriteFramesWithFile(propertyList, nullptr); }

// An addition counts also when it fails, since its owner drops the sheet all the same.
void CCSpriteFrameCache::addSpriteFramesWithFile(const std::string& propertyList, CCTexture2D* texture) {
    const std::string path = ccCanonicalPath(propertyList);
    // Creates the entry on first use. Entries of an unordered_map stay where they are when it
    // grows, so the pointers in _loaded remain valid.
    Sheet& sheet = _sheets[path];
    ++sheet.owners;
    // While the sheet is loaded, a texture passed in is ignored.
    if (sheet.texture) return;
    if (sheet.pictures.empty() && !_read(path, sheet)) return;
    sheet.texture = texture ? texture : CCTextureCache::sharedTextureCache()->addImage(sheet.textureFile);
    if (sheet.texture) _loaded.push_back(&sheet);
}

void CCSpriteFrameCache::removeSpriteFramesFromFile(const std::string& propertyList) {
    const auto found = _sheets.find(ccCanonicalPath(propertyList));
    // Removals beyond the number of additions do nothing, so the count can't fall below 0.
    if (found == _sheets.end() || found->second.owners == 0) return;
    if (--found->second.owners > 0) return;
    _unload(found->second);
    if (found->second.isOutdated) _sheets.erase(found);
}

CCSpriteFrame* CCSpriteFrameCache::spriteFrameByName(const std::string& name) const {
    for (Sheet* sheet : _loaded) {
        const auto found = sheet->pictures.find(name);
        if (found == sheet->pictures.end()) continue;
        Picture& picture = found->second;
        // Made on first request and then shared, so repeated requests get the same frame until the
        // sheet is unloaded.
        if (!picture.frame) {
            picture.frame = CCSpriteFrame::create(sheet->texture, picture.rect, picture.rotated, picture.offset, picture.originalSize);
        }
        return picture.frame;
    }
    CCLog("Cocos2d: no sprite frame is named %s", name.c_str());
    return nullptr;
}

bool CCSpriteFrameCache::hasSpriteFrame(const std::string& name) const {
    return std::any_of(_loaded.begin(), _loaded.end(), [&](const Sheet* sheet) { return sheet->pictures.count(name) > 0; });
}

CCTexture2D* CCSpriteFrameCache::getTexture(const std::string& propertyList) const {
    const auto found = _sheets.find(ccCanonicalPath(propertyList));
    return found == _sheets.end() ? nullptr : found->second.texture.get();
}

void CCSpriteFrameCache::removeUnusedSheets() {
    for (auto entry = _sheets.begin(); entry != _sheets.end();) {
        entry->second.isOutdated = true;
        // Sheets without owners are no longer in _loaded and can go at once. Others are just
        // marked, and removeSpriteFramesFromFile erases them with their last owner.
        entry = entry->second.owners == 0 ? _sheets.erase(entry) : std::next(entry);
    }
}

void CCSpriteFrameCache::removeAllSpriteFrames() {
    // The owner counts go as well, so later removals of these sheets find nothing.
    _loaded.clear();
    _sheets.clear();
}

bool CCSpriteFrameCache::_read(const std::string& path, Sheet& sheet) {
    // Releases the autoreleased objects of the reading on return. The sheet therefore keeps
    // strings and numbers, no objects of the list.
    const CCAutoreleasePool pool;
    auto* root = dynamic_cast<CCDictionary*>(ccReadPropertyList(path));
    if (!root) return false;
    auto* metadata = valueFor<CCDictionary>(root, "metadata");
    const auto* textureFile = metadata ? valueFor<CCString>(metadata, "textureFileName") : nullptr;
    auto* frames = valueFor<CCDictionary>(root, "frames");
    if (!textureFile || !frames) {
        CCLog("Cocos2d: %s is no sheet", path.c_str());
        return false;
    }
    // The texture's name is relative to the sheet: "ui/menu.plist" with "menu.png" gives
    // "ui/menu.png". Without a slash, npos + 1 wraps to 0 and the prefix is empty.
    sheet.textureFile = path.substr(0, path.rfind('/') + 1) + textureFile->getString();
    std::string broken;
    for (CCString* name : frames->allKeys()->as<CCString>()) {
        Picture picture;
        if (_readPicture(dynamic_cast<CCDictionary*>(frames->objectForKey(name->getString())), picture)) {
            sheet.pictures.emplace(name->getString(), picture);
        } else {
            // A broken frame is left out and named in the log; the rest of the sheet stays usable.
            broken += " " + name->getString();
        }
    }
    if (!broken.empty()) CCLog("Cocos2d: %s has broken frames:%s", path.c_str(), broken.c_str());
    return true;
}

bool CCSpriteFrameCache::_readPicture(CCDictionary* record, Picture& picture) {
    float rect[4], offset[2] = {}, size[2] = {};
    if (!record || !readNumbers(valueFor<CCString>(record, "frame"), rect)) return false;
    picture.rect = {rect[0], rect[1], rect[2], rect[3]};
    const auto* rotated = valueFor<CCBool>(record, "rotated");
    picture.rotated = rotated && rotated->getValue();

    // Offset and source size may be missing, but one that is there and unreadable spoils the
    // frame.
    if (record->objectForKey("offset") && !readNumbers(valueFor<CCString>(record, "offset"), offset)) return false;
    picture.offset = {offset[0], offset[1]};
    const bool isTrimmed = record->objectForKey("sourceSize") != nullptr;
    if (isTrimmed && !readNumbers(valueFor<CCString>(record, "sourceSize"), size)) return false;
    picture.originalSize = isTrimmed ? CCSize(size[0], size[1]) : picture.rect.size;
    // Negative places and sizes are refused, while an offset may be negative. Without a source
    // size, the zeros in size pass.
    return *std::min_element(rect, rect + 4) >= 0 && std::min(size[0], size[1]) >= 0;
}

void CCSpriteFrameCache::_unload(Sheet& sheet) {
    // The next loading may bring another texture, so frames are made anew then. Those still held
    // elsewhere live on with the old one.
    for (auto& [name, picture] : sheet.pictures) picture.frame.reset();
    sheet.texture.reset();
    // Finds nothing for a sheet whose loading had failed, and then changes nothing.
    _loaded.erase(std::remove(_loaded.begin(), _loaded.end(), &sheet), _loaded.end());
}

}  // namespace cocos2d
