/*
 * Works out paths for the current city and case, and builds sheets, sprites and effects. setCity
 * stores both numbers and the path and style functions read them at each call, so it has to run
 * first, or they answer for city 1, case 1. Textures come from a shared cache, so a filter or wrap
 * setting made for one sprite shows in every other that uses the same texture.
 */
#include "Util/utilsAssets.h"

#include "Effect/RTSprite.h"
#include "Util/FileUtils.h"
#include "Util/utilsData.h"
#include "Widget/AssetManager.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/nodes/CCParticleSystem.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/textures/CCSpriteFrameCache.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane::utils {

namespace {

// Cities from 4 on can have downloaded copies of common files, but only city 4 has its own frames
// and text style.
constexpr int kFirstCityWithCopies = 4;

struct {
    int id = 1;
    int caseId = 1;
} city;

std::string cityFolder() { return "city_" + std::to_string(city.id); }

}  // namespace

void setCity(int cityId, int caseId) {
    city.id = cityId;
    city.caseId = caseId;
}

int getCityId() { return city.id; }

bool hasOwnInterface() { return city.id == 4; }

// --- paths

std::string cutAtFirstDot(const std::string& name) { return name.substr(0, name.find('.')); }

// In city 2, case 7, with the extension ".png", "map.jpg" gives "city_2/case_7/map.png" and
// "common:map" gives "city_2/common/map.png". What follows the first dot of the name is dropped.
std::string resolveResourcePath(const std::string& name, const std::string& extension) {
    const std::size_t colon = name.find(':');
    const std::string folder = colon == std::string::npos ? "case_" + std::to_string(city.caseId) : name.substr(0, colon);
    return cityFolder() + "/" + folder + "/" + cutAtFirstDot(name.substr(colon == std::string::npos ? 0 : colon + 1)) + extension;
}

// Here the extension is kept. In city 2, "click.mp3" gives "sound/click.mp3", "case_3:door.mp3"
// gives "city_2/case_3/sound/door.mp3", and "feature:zoo:roar.mp3" gives "features/zoo/roar.mp3"
// under the content update path.
std::string resolveSoundPath(const std::string& name) {
    const std::size_t colon = name.find(':');
    if (colon == std::string::npos) return "sound/" + name;
    const std::string folder = name.substr(0, colon), rest = name.substr(colon + 1);
    if (folder != "feature") return cityFolder() + "/" + folder + "/sound/" + rest;
    const std::size_t end = rest.find(':');
    return FileUtils::getContentUpdatePath() + "features/" + rest.substr(0, end) + "/" + (end == std::string::npos ? "" : rest.substr(end + 1));
}

// --- city copies

std::string getCityResourcePath(const std::string& path) {
    if (path.empty() || city.id < kFirstCityWithCopies) return path;
    const std::string copy = FileUtils::getContentUpdatePath() + cityFolder() + "/common/" + path;
    return FileUtils::fileExists(copy) ? copy : path;
}

std::string getCityFrameName(const std::string& frameName) {
    const std::string own = "city4_" + frameName;
    // The city's frame has to be in the cache already; until its sheet is loaded, the general name
    // is returned.
    return hasOwnInterface() && CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(own) ? own : frameName;
}

int getCityTextStyle(int styleId, bool cityThemed) {
    constexpr int kOwnStyle = 40;
    if (!cityThemed || !hasOwnInterface()) return styleId;
    // In city 4 these five styles all become 40; others pass unchanged.
    for (const int replaced : {0, 7, 16, 24, 28}) {
        if (styleId == replaced) return kOwnStyle;
    }
    return styleId;
}

std::string getPvrPath(const std::string& name) { return name + getPvrExtension(); }
std::string getPvrExtension() { return ".pvr.ccz"; }

// --- sheets

namespace {

// The texture of a downloaded sheet may be downloaded or shipped: each is found by itself.
std::string findSheetTexture(const std::string& plistPath) {
    const std::string root = FileUtils::getContentUpdatePath();
    if (plistPath.find(root) == std::string::npos) return "";
    // With "/d/" as root, "/d/city_4/ui/a.plist" gives the folder "city_4/ui/", to which the
    // texture's name from the sheet is added.
    const std::string folder = plistPath.substr(root.size(), plistPath.rfind('/') + 1 - root.size());
    PathValue name;
    getValueForPath(CCDictionary::createWithContentsOfFile(plistPath), "metadata.textureFileName", ValueKind::String, name);
    return FileUtils::resolveContentPath(folder + name.text);
}

}  // namespace

void loadSpriteSheet(const std::string& plistPath) {
    if (plistPath.empty()) return;
    CCSpriteFrameCache* frames = CCSpriteFrameCache::sharedSpriteFrameCache();
    const std::string texturePath = findSheetTexture(plistPath);
    // An empty path leaves the texture to the frame cache. If one was found but can't be loaded,
    // no frames are added.
    if (texturePath.empty()) frames->addSpriteFramesWithFile(plistPath);
    else if (CCTexture2D* texture = CCTextureCache::sharedTextureCache()->addImage(texturePath)) frames->addSpriteFramesWithFile(plistPath, texture);
}

void unloadSpriteSheet(const std::string& plistPath) {
    if (!plistPath.empty()) CCSpriteFrameCache::sharedSpriteFrameCache()->removeSpriteFramesFromFile(plistPath);
}

bool isSpriteSheetDamaged(const std::string& plistPath) {
    const CCTexture2D* texture = CCSpriteFrameCache::sharedSpriteFrameCache()->getTexture(plistPath);
    // A sheet without a texture in the cache counts as damaged; an empty path does not.
    return !plistPath.empty() && (!texture || texture->isDamaged());
}

// --- sprites and films

CCSprite* createRepeatedSprite(const std::string& name, float width, float height, bool cityOverride) {
    const std::string path = getPvrPath(name);
    CCTexture2D* texture = CCTextureCache::sharedTextureCache()->addImage(cityOverride ? getCityResourcePath(path) : path);
    if (!texture) return nullptr;
    CCSprite* sprite = CCSprite::createWithTexture(texture);
    repeatSprite(sprite, width, height);
    return sprite;
}

void repeatSprite(CCSprite* sprite, float width, float height) {
    if (!sprite->getTexture()) return;
    // The rectangle may be larger than the texture, and GL_REPEAT fills it with copies. OpenGL ES
    // 2 repeats only textures whose sides are powers of two.
    sprite->getTexture()->setTexParameters(GL_LINEAR, GL_LINEAR, GL_REPEAT, GL_REPEAT);
    sprite->setTextureRect(CCRect(0, 0, width, height));
}

void useMipmaps(CCTexture2D* texture) {
    // The filter set next reads the smaller levels; without them the texture would be incomplete
    // and draw black. The clamping also undoes a repeat set on the same texture.
    texture->generateMipmap();
    texture->setTexParameters(GL_LINEAR_MIPMAP_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE);
}

CCSprite* createMipmappedSprite(CCTexture2D* texture, bool useRenderSprite) {
    if (!texture) return nullptr;
    useMipmaps(texture);
    if (useRenderSprite) return RTSprite::create(texture);
    return CCSprite::createWithTexture(texture);
}

CCSprite* createMipmappedSpriteFromFile(const std::string& path) {
    return path.empty() ? nullptr : createMipmappedSprite(CCTextureCache::sharedTextureCache()->addImage(path));
}

// Lays copies of one picture side by side over the given width. Each starts inset to the left of
// x, so neighbours overlap by that much. From 0 over a width of 100, with a picture 40 wide and no
// inset, they stand at 0, 40 and 80.
void createAssetSpriteAt(CCNode* parent, const CCPoint& origin, float width, const std::string& assetName, float inset, const CCPoint& anchor,
                         float height) {
    const int end = static_cast<int>(origin.x) + static_cast<int>(width);
    float stripHeight = 0;
    for (int x = static_cast<int>(origin.x); x < end;) {
        CCSprite* sprite = AssetManager::getInstance()->createSprite(assetName);
        if (!sprite) break;
        const CCSize size = sprite->getContentSize();
        sprite->setAnchorPoint(anchor);
        // A height of -1 keeps the picture's own.
        if (height != -1) sprite->setScaleY(height / size.height);
        // The last copy is squeezed to reach two points past the end: at x = 80 with end 100 and
        // no inset it gets 22 / 40 = 0.55 of its width.
        if (x + static_cast<int>(size.width) > end) sprite->setScaleX((inset + static_cast<float>(end + 2 - x)) / size.width);
        sprite->setPosition(static_cast<float>(x) - inset, origin.y);
        parent->addChild(sprite);
        stripHeight = std::floor(size.height);
        const int next = static_cast<int>(size.width - inset) + x;
        // With an inset as wide as the picture, x would not move on and the loop would not end.
        if (next <= x) break;
        x = next;
    }
    parent->setContentSize(CCSize(width, stripHeight));
}

CCNode* createWaitSpinner() {
    CCNode* spinner = CCNode::create();
    spinner->setContentSize(CCSize(98.975f, 98.975f));
    GAFAsset* asset = GAFAsset::create("data/app/anim/wait_spinner.gaf");
    // Without the film the caller still gets a node of the same size, so a layout around it holds.
    if (!asset) return spinner;
    GAFAnimatedObject* film = asset->createObjectAndRun(true);
    film->setSpeed(0.25f);
    spinner->addChild(film);
    return spinner;
}

namespace {

// Sparkles that rise and fade, in the picture that bears the effect's name.
CCNode* createSparkles(const std::string& plistPath, float duration) {
    CCSprite* picture = AssetManager::getInstance()->createSprite(cutAtFirstDot(FileUtils::getFileNameOrPath(plistPath)));
    if (!picture) return nullptr;
    CCParticleSystemQuad* particles = CCParticleSystemQuad::create(plistPath);
    if (!particles) return nullptr;
    // From here on these values replace those the particle file gave.
    particles->setTexture(picture->getTexture());
    particles->setTotalParticles(100);
    // At 60 a second and a life of 0.4 to 1.2 seconds, about 72 are alive at most, below the 100
    // allowed.
    particles->setEmissionRate(60);
    particles->setLife(0.8f);
    particles->setLifeVar(0.4f);
    particles->setStartSize(48);
    particles->setStartSizeVar(24);
    particles->setEndSize(4);
    particles->setStartColor({1, 0.95f, 0.7f, 1});
    particles->setEndColor({1, 0.8f, 0.3f, 0});
    particles->setBlendAdditive(true);
    particles->setDuration(duration);
    // A batch node draws its children with a single texture, so it has to be the one the particles
    // use.
    CCParticleBatchNode* batch = CCParticleBatchNode::createWithTexture(picture->getTexture(), 500);
    batch->addChild(particles);
    return batch;
}

}  // namespace

CCNode* createParticleEffect(const std::string& plistPath) { return createSparkles(plistPath, 0.5f); }
CCNode* createParticleEffectAt(const std::string& plistPath, float duration) { return createSparkles(plistPath, duration); }

CCNode* loadCCBI(const std::string& rootPath, const std::string& fileName, const std::string& timeline, CCObject* target, CCSelector callback) {
    // Without a folder or a file name nothing is read, and callback is not passed on.
    if (rootPath.empty() || fileName.empty()) return nullptr;
    return ccReadLayoutFile(rootPath, fileName, timeline, target, callback);
}

}  // namespace vorlane::utils
