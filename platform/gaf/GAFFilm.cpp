/*
 * Reads a film from its JSON text, finds its pictures, and works out how a part stands at any
 * frame. read() checks ranges and order once, so that at() and the nodes can count on them later.
 * loadPictures() comes after it, as it needs the sheet and the names of the parts. When either
 * fails, the film may be half filled and is to be dropped.
 */
#include "gaf/GAFFilm.h"

#include <algorithm>

#include "cocos2d/textures/CCSpriteFrameCache.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "json/CCJSONObject.h"
#include "json/CCJSONParser.h"

namespace cocos2d {

namespace {

using Film = GAFAsset::Film;

constexpr int kMaxFrames = 1000000;
constexpr float kMaxRate = 1000, kMaxSide = 8192;

bool readPair(const CCJSONArray* pair, float& first, float& second) {
    if (!pair || pair->count() != 2) return false;
    first = pair->getFloat(0);
    second = pair->getFloat(1);
    return true;
}

// A key is a plain array of exactly seven values in the order of the fields below. Opacity is
// clamped because the sprites take it as a byte.
bool readKey(const CCJSONArray* values, Film::Key& key) {
    float* const fields[] = {&key.frame, &key.x, &key.y, &key.scaleX, &key.scaleY, &key.turn, &key.opacity};
    if (!values || values->count() != static_cast<int>(std::size(fields))) return false;
    for (int i = 0; i < values->count(); ++i) *fields[i] = values->getFloat(i);
    key.opacity = std::clamp(key.opacity, 0.f, 255.f);
    return true;
}

bool readKeys(const CCJSONArray* list, std::vector<Film::Key>& keys) {
    for (int i = 0; list && i < list->count(); ++i) {
        Film::Key key;
        // Frames must rise strictly: two keys on one frame would make at() divide by 0.
        if (!readKey(list->getArray(i), key) || (i > 0 && key.frame <= keys.back().frame)) return false;
        keys.push_back(key);
    }
    return !keys.empty();
}

bool readPart(const CCJSONObject* part, std::vector<Film::Part>& parts) {
    Film::Part& read = parts.emplace_back();
    if (part) read.picture = part->getString("picture");
    return part && readKeys(part->getArray("keys"), read.keys);
}

bool readSequences(const CCJSONObject* names, Film& film) {
    for (const std::string& name : names->keys()) {
        const CCJSONArray* range = names->getArray(name);
        // A missing range becomes 0 to 0, which the check below refuses.
        const int first = range ? range->getInt(0) : 0, last = range ? range->getInt(1) : 0;
        if (first < 1 || last < first || last > film.frames) return false;
        film.sequences.push_back({name, first, last});
    }
    return true;
}

bool readLabels(const CCJSONObject* names, Film& film) {
    for (const std::string& name : names->keys()) {
        film.labels.push_back({name, names->getInt(name)});
        if (film.labels.back().frame < 1 || film.labels.back().frame > film.frames) return false;
    }
    return true;
}

}  // namespace

Film::Key Film::Part::at(float frame) const {
    // Finds the first key after the frame. With keys on 1 and 11, frame 6 lies between them with a
    // share of 5 / 10 = 0.5. The list must not be empty, as front() and back() need a key.
    const auto next = std::upper_bound(keys.begin(), keys.end(), frame, [](float f, const Key& key) { return f < key.frame; });
    if (next == keys.begin()) return keys.front();
    if (next == keys.end()) return keys.back();
    const Key &a = *(next - 1), &b = *next;
    return between(a, b, (frame - a.frame) / (b.frame - a.frame));
}

Film::Key Film::between(const Key& a, const Key& b, float share) {
    const auto mix = [share](float from, float to) { return from + (to - from) * share; };
    // The turn is mixed as a plain number: from 350 to 10 degrees it goes back through 180, not
    // the short way over 360.
    return {a.frame, mix(a.x, b.x), mix(a.y, b.y), mix(a.scaleX, b.scaleX), mix(a.scaleY, b.scaleY), mix(a.turn, b.turn), mix(a.opacity, b.opacity)};
}

bool Film::read(const std::string& text) {
    // Frees the parsed objects on return, so the film keeps copies and no pointers into them.
    const CCAutoreleasePool pool;
    const CCJSONObject* root = CCJSONObject::create(dynamic_cast<CCDictionary*>(ccParseJSON(text)));
    if (!root) return false;
    rate = root->getFloat("rate", rate);
    frames = root->getInt("frames", frames);
    sheet = root->getString("sheet");
    // Written as a negated condition so that a rate that is not a number fails, too. The frame
    // count has to be settled here, as sequences and labels are checked against it.
    if (!(rate > 0 && rate <= kMaxRate) || frames < 1 || frames > kMaxFrames) return false;
    if (!readPair(root->getArray("size"), size.width, size.height) || !readPair(root->getArray("origin"), origin.x, origin.y)) return false;
    // Sides above 0 matter to the node, which divides by them for its anchor.
    if (!(std::min(size.width, size.height) > 0 && std::max(size.width, size.height) <= kMaxSide)) return false;

    const CCJSONObject *sequenceNames = root->getObject("sequences"), *labelNames = root->getObject("labels");
    if ((sequenceNames && !readSequences(sequenceNames, *this)) || (labelNames && !readLabels(labelNames, *this))) return false;
    // A pose may be left out, but one that is there must have valid keys.
    if (const CCJSONArray* keys = root->getArray("pose"); keys && !readKeys(keys, pose.keys)) return false;
    const CCJSONArray* list = root->getArray("parts");
    for (int i = 0; list && i < list->count(); ++i) {
        if (!readPart(list->getObject(i), parts)) return false;
    }
    // The list of parts must exist, though it may be empty.
    return list != nullptr;
}

bool Film::loadPictures(const std::string& folder) {
    // A cache of its own, so equal picture names in two films don't meet. It goes at the end of
    // this call; the parts hold their frames themselves.
    const auto frames = RefPtr<CCSpriteFrameCache>::adopt(new CCSpriteFrameCache);
    if (!sheet.empty()) frames->addSpriteFramesWithFile(folder + sheet);
    for (Part& part : parts) {
        // Without a sheet, each picture is an image file in the folder and its whole texture
        // becomes the frame.
        if (sheet.empty()) {
            CCTexture2D* texture = CCTextureCache::sharedTextureCache()->addImage(folder + part.picture);
            if (texture) part.frame = CCSpriteFrame::createWithTexture(texture, CCRect(CCPointZero, texture->getContentSize()));
        } else {
            part.frame = frames->spriteFrameByName(part.picture);
        }
        if (!part.frame) return false;
    }
    return true;
}

}  // namespace cocos2d
