// How avatars and their items are drawn, and the files that keep what was drawn.

#include <algorithm>
#include <cctype>
#include <set>

#include "Content/HashManager.h"
#include "Effect/RTSprite.h"
#include "Json/CCJSONConverter.h"
#include "Managers/Avatar/AvatarData.h"
#include "Managers/Avatar/AvatarItem.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Sizes in pixels are derived from it: a picture of 512 is drawn at a scale of 512 / 400 = 1.28.
constexpr float kCanvas = 400;  // on which all art is drawn
constexpr int kAvatarSize = 512, kShopItemSize = 256;
// Counts entries of the cache file; _trimAvatarsCache removes a picture's file together with its
// entry.
constexpr int kMaxCachedAvatars = 500;
constexpr char kFigures[] = "/2";  // counts up when what wears the shop's items changes, so that their pictures are drawn again

// --- files

std::string getAvatarsFolder() { return FileUtils::getLibraryPath() + "data/avatars/"; }
std::string getItemsFolder() { return getAvatarsFolder() + "shop/"; }
std::string getAvatarsCachePath() { return getAvatarsFolder() + "avatars_cache.json"; }
std::string getItemsCachePath() { return getItemsFolder() + "items_cache.json"; }
std::string getAvatarPath(const std::string& key) { return getAvatarsFolder() + key + ".png"; }
std::string getItemFileName(int id) { return "item_" + std::to_string(id) + ".png"; }

// Ids come from outside and become names of files.
std::string getCacheKey(User* user) {
    if (Player::isMe(user)) return "player";
    std::string key = user->getId();
    // "a/b.c" becomes "a_b_c", so an id can't add a folder or an ending to the path. The letter is
    // taken as unsigned because isalnum is undefined for negative values.
    std::replace_if(
        key.begin(), key.end(), [](unsigned char letter) { return !std::isalnum(letter) && letter != '-'; }, '_');
    return key;
}

CCDictionary* readCache(const std::string& path) {
    // A first start has no file yet; the empty dictionary lets callers go on as with a cache that
    // holds nothing.
    if (!FileUtils::fileExists(path)) return CCDictionary::create();
    return CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readFile(path));
}

void saveCache(CCDictionary* cache, const std::string& path) {
    FileUtils::writeProtectedFile(CCJSONConverter::sharedConverter()->stringFromDictionary(cache), path, false, "");
}

bool isLoaded(const std::string& path) { return CCTextureCache::sharedTextureCache()->textureForKey(path) != nullptr; }

void smoothen(CCSprite* picture) {
    if (!picture || !picture->getTexture()) return;
    // The smaller levels have to exist before the filter asks for them, or the texture would be
    // incomplete and not be shown properly. Mipmaps also want sides that are powers of two, as 512
    // and 256 are.
    picture->getTexture()->generateMipmap();
    picture->getTexture()->setTexParameters(GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE);
}

// --- layers

// From back to front.
int getLayer(const std::string& name) {
    static const char* const kLayers[] = {
        "hair_back",       "face",     "tattoo", "scar",       "facial_hair", "clothes", "piercing", "mask", "decoration_right",
        "decoration_left", "necklace", "scarf",  "hair_front", "glasses",     "hat"};
    // The position in the list is the z-order: "face" gives 1, "clothes" 5, "hat" 14. A type that
    // isn't listed gets 0 and lies at the very back, level with the back hair.
    const auto* found = std::find(std::begin(kLayers), std::end(kLayers), name);
    return found == std::end(kLayers) ? 0 : static_cast<int>(found - kLayers);
}

// Items laid over each other. Their sheets are loaded while it lives.
class Drawing {
public:
    using Sheets = std::unordered_map<std::string, std::string>;

    // Keeps a reference to the map, not a copy, so the manager's table must neither go away nor be
    // rebuilt while a Drawing lives.
    explicit Drawing(const Sheets& sheetsByFrame) : _sheetsByFrame(sheetsByFrame), _node(CCNode::create()) {}
    // Gives back each sheet once, to match the one load in _findFrame. Rendering has to be
    // finished by then.
    ~Drawing() {
        for (const std::string& sheet : _sheets) utils::unloadSpriteSheet(sheet);
    }
    // A copy would unload the same sheets a second time.
    Drawing(const Drawing&) = delete;
    Drawing& operator=(const Drawing&) = delete;

    void add(const AvatarItem* item) {
        // Hair is two pieces, so that face and clothes can lie between them. Anything else is one
        // frame on the layer of its type.
        if (!item->isHair()) return _add(item->getSymbol(), getLayer(item->getType()));
        _add(item->getBackFrame(), getLayer("hair_back"));
        _add(item->getFrontFrame(), getLayer("hair_front"));
    }

    // A part of the figure that wears the items.
    CCSprite* addBody(const std::string& name) {
        CCSprite* body = CCSprite::create("data/app/ui/popup/avatarshop/avatar_" + name + ".png");
        // Layer 1 is in front of the back hair and behind all that is worn from the tattoo's layer
        // on. The z-order decides, so the body may be added before or after the items.
        if (body) _node->addChild(body, 1);
        return body;
    }

    // An item alone, as large as it can be shown, around its visible middle.
    void addCentred(const AvatarItem* item) {
        constexpr float kRoom = 320, kMaxScale = 4;
        CCSpriteFrame* frame = _findFrame(item->getFrontFrame());
        if (!frame) return;
        const CCSize visible = frame->getRect().size;
        // A frame of the sheet carries an offset that puts the item in its place on the canvas.
        // This one has no offset, and the visible part as its full size, so the sprite's middle is
        // the middle of what can be seen.
        frame = CCSpriteFrame::create(frame->getTexture(), frame->getRect(), frame->isRotated(), CCPointZero, visible);
        CCSprite* sprite = CCSprite::createWithSpriteFrame(frame);
        // Something 100 by 50 fits the room at a scale of 3.2. Something 40 by 40 would need 8 and
        // is held at 4, so that small items don't get too coarse.
        sprite->setScale(utils::getFitScaleCapped(CCSize(kRoom, kRoom), visible.width, visible.height, kMaxScale));
        _node->addChild(sprite);
    }

    // Draws the node into a square texture of the given size, saves it if there is a path, and
    // returns a sprite of it. "lowered" is the height on the canvas that should end up in the
    // middle. At size 256, lowered 53 and zoom 1.4 the scale is 0.64 * 1.4 = 0.896 and the node
    // moves by 53 * 0.896, about 47.5 pixels, which the turned-over y axis makes a move downwards
    // in the picture.
    CCSprite* render(int size, const std::string& savePath, float lowered = 0, float zoom = 1) {
        const float scale = static_cast<float>(size) / kCanvas * zoom, middle = static_cast<float>(size) / 2;
        CCRenderTexture* canvas = CCRenderTexture::create(size, size);
        if (!canvas) return nullptr;
        _node->setScale(scale);
        _node->setScaleY(-scale);  // the rows of the texture lie bottom up
        _node->setPosition(middle, middle + lowered * scale);
        // What is visited between begin and end goes to the texture instead of the screen.
        canvas->begin();
        _node->visit();
        canvas->end();
        if (!savePath.empty()) {
            // The texture cache goes by path. Without this, a sprite made from the file later
            // would still show the picture that was there before.
            CCTextureCache::sharedTextureCache()->removeTextureForKey(savePath);
            utils::saveRenderTexture(canvas, savePath, CCImage::kFmtPng, false);
        }
        CCTexture2D* texture = canvas->getSprite()->getTexture();
        texture->setAntiAliasTexParameters();
        return RTSprite::create(texture);
    }

private:
    // Finds the sheet that holds the frame and loads it on first need. Null when no sheet has the
    // frame or the sheet's file can't be found.
    CCSpriteFrame* _findFrame(const std::string& name) {
        const auto found = _sheetsByFrame.find(name);
        const std::string sheet = found == _sheetsByFrame.end() ? "" : FileUtils::resolveContentPath("avatar/" + found->second);
        if (sheet.empty()) return nullptr;
        // insert tells whether the sheet is new here, so several items from one sheet load it
        // once, and the destructor unloads it once.
        if (_sheets.insert(sheet).second) utils::loadSpriteSheet(sheet);
        return CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(name);
    }

    void _add(const std::string& frameName, int layer) {
        CCSpriteFrame* frame = _findFrame(frameName);
        // A frame that can't be found is passed over and the rest is still drawn.
        if (CCSprite* sprite = frame ? CCSprite::createWithSpriteFrame(frame) : nullptr) _node->addChild(sprite, layer);
    }

    const Sheets& _sheetsByFrame;
    RefPtr<CCNode> _node;
    std::set<std::string> _sheets;
};

}  // namespace

// Nobody keeps the sheets, but their textures stay for the next one who asks.
void AvatarManager::loadArtAhead() const {
    // Many frames share a sheet; the set makes sure that each sheet is loaded once.
    std::set<std::string> sheets;
    for (const auto& [frame, sheet] : _sheetsByFrame) sheets.insert(sheet);
    for (const std::string& sheet : sheets) {
        const std::string path = FileUtils::resolveContentPath("avatar/" + sheet);
        utils::loadSpriteSheet(path);
        utils::unloadSpriteSheet(path);
    }
}

// Has to run before avatars are asked for: until then hasTeammateAvatar says false and
// createTeammateAvatar returns null.
void AvatarManager::loadCaches() {
    // The items' folder lies inside that of the avatars, so one call provides for both.
    FileUtils::createDirectory(getItemsFolder(), true);
    _avatarsCache = readCache(getAvatarsCachePath());
    // Later code uses both parts without a check. If either is missing, the cache starts afresh,
    // and avatars are drawn again when they are next asked for.
    if (!utils::getArrayForKey(_avatarsCache, "order") || !utils::getDictionaryForKey(_avatarsCache, "teammates")) {
        _avatarsCache = CCDictionary::create();
        _avatarsCache->setObject(CCArray::create(), "order");
        _avatarsCache->setObject(CCDictionary::create(), "teammates");
        saveCache(_avatarsCache, getAvatarsCachePath());
    }
    _itemsCache = readCache(getItemsCachePath());
    if (!FileUtils::fileExists(getItemsCachePath())) saveCache(_itemsCache, getItemsCachePath());
}

// --- avatars

// What stands in for an essential item without art is the first one of its kind. Null: nothing does.
AvatarItem* AvatarManager::_getDrawnItem(AvatarItem* worn, int gender) const {
    if (hasItemArt(worn->getId())) return worn;
    const char* kinds[] = {"face", "hair", "clothes"};
    for (int i = 0; i < 3; ++i) {
        // getFirstItems lists face, hair and clothes in the same order as kinds, so one index
        // serves both. renderAvatar relies on that order too.
        if (worn->getType() == kinds[i]) return getItem(AvatarData::getFirstItems(gender)[static_cast<std::size_t>(i)]);
    }
    // Hats, glasses and the like are simply left out.
    return nullptr;
}

// Lays what is worn on a Drawing, fills in the essentials that nothing worn provides, and renders
// the whole. The order of the ids doesn't decide what covers what, except within one layer.
CCSprite* AvatarManager::renderAvatar(const AvatarData& avatar, const std::string& savePath, bool* complete) const {
    const int gender = avatar.getGender();
    Drawing drawing(_sheetsByFrame);
    std::set<std::string> drawn;
    const auto add = [&](const AvatarItem* item) {
        if (!item) return;
        drawing.add(item);
        drawn.insert(item->getType());
    };
    if (complete) *complete = true;
    for (const int id : avatar.getEquipped()) {
        AvatarItem* worn = getItem(id);
        if (!worn) continue;
        if (complete && !hasItemArt(id)) *complete = false;
        add(_getDrawnItem(worn, gender));
    }
    // Someone who wears only a hat gets underwear, the first face and the first hair. Without a
    // gender there is no first set to take them from, and an avatar that wears nothing stays
    // empty.
    if (gender != 0 && !avatar.getEquipped().empty()) {
        const std::vector<int>& first = AvatarData::getFirstItems(gender);
        if (!drawn.count("clothes")) add(AvatarItem::createUnderwear(gender));
        if (!drawn.count("face")) add(getItem(first[0]));
        if (!drawn.count("hair")) add(getItem(first[1]));
    }
    return drawing.render(kAvatarSize, savePath);
}

// An avatar that was drawn without some of its art is drawn again once all of it is there.
bool AvatarManager::_isAvatarValid(CCDictionary* entry, const AvatarData& avatar) const {
    CCArray* drawn = utils::getArrayForKey(entry, "e");
    const std::vector<int>& worn = avatar.getEquipped();
    // Equal counts, and below each drawn id still worn, mean the same outfit in whatever order, as
    // long as no id is there twice. Other _artSizes mean that the art has changed since.
    if (!drawn || drawn->count() != static_cast<int>(worn.size()) || utils::getStringForKey(entry, "art") != _artSizes) return false;
    for (int i = 0; i < drawn->count(); ++i) {
        if (!avatar.isEquipped(utils::getIntAtIndex(drawn, i))) return false;
    }
    // Only the presence of "c" counts, not its value. If item 12 had no art when this was drawn,
    // the entry holds while that is so; otherwise each request would draw the same gaps again.
    return !entry->objectForKey("c") || std::any_of(worn.begin(), worn.end(), [this](int id) { return !hasItemArt(id); });
}

bool AvatarManager::hasTeammateAvatar(User* user, bool mustBeLoaded) const {
    if (!user || !_avatarsCache) return false;
    const std::string key = getCacheKey(user), path = getAvatarPath(key);
    CCDictionary* entry = utils::getDictionaryForKey(utils::getDictionaryForKey(_avatarsCache, "teammates"), key);
    // The entry, the file and the outfit all have to agree. mustBeLoaded also asks for the texture
    // in memory, so that showing it needs no reading from disk.
    return entry && FileUtils::fileExists(path) && _isAvatarValid(entry, *user->getAvatarData()) && (!mustBeLoaded || isLoaded(path));
}

CCNode* AvatarManager::createTeammateAvatar(User* user, bool mipmap) {
    if (!user || !_avatarsCache) return nullptr;
    const AvatarData& avatar = *user->getAvatarData();
    // Nothing to draw or to keep, but the empty sprite has the usual size, so layouts built around
    // it don't shift.
    if (avatar.getEquipped().empty()) {
        CCSprite* nobody = CCSprite::create();
        nobody->setContentSize(CCSize(kAvatarSize, kAvatarSize));
        return nobody;
    }
    const std::string key = getCacheKey(user);
    CCSprite* picture = hasTeammateAvatar(user, false) ? CCSprite::create(getAvatarPath(key)) : nullptr;
    // Reached without a valid entry, and also when the file is there but no sprite could be made
    // from it.
    if (!picture) picture = _drawForCache(key, avatar);
    if (mipmap) smoothen(picture);
    return picture;
}

// Draws the avatar into its file and records what _isAvatarValid will compare: the worn ids as
// "e", the mark "c" if art was missing, and the sizes of the art.
CCSprite* AvatarManager::_drawForCache(const std::string& key, const AvatarData& avatar) {
    bool complete = true;
    CCSprite* picture = renderAvatar(avatar, getAvatarPath(key), &complete);
    CCDictionary* entry = CCDictionary::create();
    for (const int id : avatar.getEquipped()) utils::getArrayForKey(entry, "e", true)->addObject(CCInteger::create(id));
    if (!complete) entry->setObject(CCInteger::create(0), "c");
    entry->setObject(CCString::create(_artSizes), "art");

    CCDictionary* entries = utils::getDictionaryForKey(_avatarsCache, "teammates");
    // A key enters the order once. Drawing an avatar again replaces its entry but keeps its place,
    // so the order is that of first drawing, not of last use.
    if (!entries->objectForKey(key)) utils::getArrayForKey(_avatarsCache, "order")->addObject(CCString::create(key));
    entries->setObject(entry, key);
    // Trimmed before saving, so that the file doesn't list pictures that have just been removed.
    _trimAvatarsCache();
    saveCache(_avatarsCache, getAvatarsCachePath());
    return picture;
}

void AvatarManager::_trimAvatarsCache() {
    CCArray* order = utils::getArrayForKey(_avatarsCache, "order");
    // With 501 entries the first one goes. The newest was put at the end, so it isn't the one to
    // be dropped.
    while (order->count() > kMaxCachedAvatars) {
        const std::string oldest = utils::getStringAtIndex(order, 0);
        order->removeObjectAtIndex(0);
        utils::getDictionaryForKey(_avatarsCache, "teammates")->removeObjectForKey(oldest);
        // This key was perhaps read back from the cache file and becomes part of a path, so a file
        // is removed only if the name stays inside the folder.
        if (FileUtils::staysInFolder(oldest)) FileUtils::removeFile(getAvatarPath(oldest));
    }
}

// --- items

CCSprite* AvatarManager::renderItemPreview(int id, int mode, int size, const std::string& savePath) const {
    constexpr float kHeadHeight = 53, kHeadZoom = 1.4f;  // above the middle of the canvas, and how much larger heads alone are shown
    constexpr int kMale = 1, kFemale = 2;
    // Also makes sure that the item exists, so getItem's result needs no check below.
    if (!hasItemArt(id)) return nullptr;
    const AvatarItem* item = getItem(id);
    Drawing drawing(_sheetsByFrame);
    if (item->isWornOnFace()) {  // alone, nobody would know what it is
        drawing.addBody("model_head");
        drawing.add(item);
        return drawing.render(size, savePath, kHeadHeight, kHeadZoom);
    }
    // These are shown alone and enlarged, whatever the mode.
    if (item->getCategory() == "accessories" || item->getType() == "face") {
        drawing.addCentred(item);
        return drawing.render(size, savePath);
    }
    drawing.add(item);
    if (mode == kOnFigure) {
        // Anything that isn't for men goes on figure 2, items for no particular gender included.
        drawing.addBody("dummy_" + std::to_string(item->getGender() == kMale ? kMale : kFemale));
    } else if (item->getType() == "clothes") {
        CCSprite* chest = drawing.addBody("model_chest");
        if (chest && item->getGender() == kFemale) chest->setScaleX(0.96f);
    } else if (item->isHair()) {
        drawing.addBody("model_head");
        return drawing.render(size, savePath, kHeadHeight, kHeadZoom);
    }
    return drawing.render(size, savePath);
}

std::string AvatarManager::_getSheetHash(int id) const {
    const AvatarItem* item = getItem(id);
    const auto sheet = item ? _sheetsByFrame.find(item->getFrontFrame()) : _sheetsByFrame.end();
    if (sheet == _sheetsByFrame.end()) return "";
    // Joins all that a shop picture depends on: the texture's hash, the version of the figures and
    // the sizes of the art. A hash "ab" with sizes "/1000/250" gives "ab/2/1000/250", and a change
    // in any part has the picture drawn again.
    return HashManager::getInstance()->getHash("avatar/" + _getTextureName(sheet->second)) + kFigures + _artSizes;
}

// "avatar_hair_0.plist" becomes "avatar_hair_0.pvr.ccz": the texture lies beside its list under
// the same name.
std::string AvatarManager::_getTextureName(const std::string& sheet) { return sheet.substr(0, sheet.rfind('.')) + ".pvr.ccz"; }

// Draws at most one picture a call, so a caller can spread the work by repeating it until it
// returns false. Items for the other gender and those without art are passed over, or they would
// count as missing for ever.
bool AvatarManager::drawShopItemAhead() {
    const int gender = Player::getInstance()->getGender();
    const auto isMissing = [&](int id) { return getItem(id)->isForGender(gender) && hasItemArt(id) && !isShopItemPictureCached(id); };
    const std::vector<int> ids = getItemIds();
    const auto missing = std::find_if(ids.begin(), ids.end(), isMissing);
    return missing != ids.end() && getShopItemPicture(*missing, false);
}

bool AvatarManager::isShopItemPictureCached(int id) const {
    const std::string name = getItemFileName(id), path = getItemsFolder() + name;
    const std::string drawnFrom = utils::getStringForKey(_itemsCache, name);
    // An item without art has an empty hash, and one never drawn has an empty record. The first
    // test keeps these two from passing as a match.
    return !drawnFrom.empty() && FileUtils::fileExists(path) && drawnFrom == _getSheetHash(id);
}

CCSprite* AvatarManager::getShopItemPicture(int id, bool mipmap) {
    const std::string name = getItemFileName(id), path = getItemsFolder() + name;
    CCSprite* picture = isShopItemPictureCached(id) ? CCSprite::create(path) : nullptr;
    if (!picture) {
        picture = renderItemPreview(id, kOnFigure, kShopItemSize, path);
        // A failed drawing isn't recorded, so it is tried again next time. Before loadCaches the
        // picture is still returned, only without a record.
        if (picture && _itemsCache) {
            _itemsCache->setObject(CCString::create(_getSheetHash(id)), name);
            saveCache(_itemsCache, getItemsCachePath());
        }
    }
    if (mipmap) smoothen(picture);
    return picture;
}

CCSprite* AvatarManager::createOutfitPicture(const std::vector<int>& ids, int gender) const {
    if (ids.empty()) return nullptr;
    Drawing drawing(_sheetsByFrame);
    drawing.addBody("dummy_" + std::to_string(gender));
    for (const int id : ids) {
        const AvatarItem* item = getItem(id);
        // Faces are left out because the dummy stands in for the person; ids that are unknown or
        // have no art are skipped.
        if (item && item->getCategory() != "face" && hasItemArt(id)) drawing.add(item);
    }
    return drawing.render(kAvatarSize, "");
}

}  // namespace vorlane
