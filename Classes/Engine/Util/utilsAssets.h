#pragma once

#include <string>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/base/CCSelector.h"
#include "vorlane.h"

// Where the art and the sounds of the present city and case lie, and how they are loaded. An asset is named plainly ("body.png", in
// the folder of the case) or with a folder of the city before a colon ("common:ui/map.plist"). Its ending is cut off; the caller
// names the one that it wants.
namespace vorlane::utils {

// Told by the game at each change of city or case.
void setCity(int cityId, int caseId);
int getCityId();
bool hasOwnInterface();  // the present city, drawn at half its size (city 4, which has no content yet)

// --- paths below the content folder
std::string resolveResourcePath(const std::string& name, const std::string& extension);
std::string resolveSoundPath(const std::string& name);  // "ho/ho_find", "common:amb", "feature:stickers:sound/pack"
std::string cutAtFirstDot(const std::string& name);

// --- city copies: later cities may bring their own version of shared art
std::string getCityResourcePath(const std::string& path);
std::string getCityFrameName(const std::string& frameName);
int getCityTextStyle(int styleId, bool cityThemed);
std::string getPvrPath(const std::string& name);
std::string getPvrExtension();

// --- sheets; each owner drops a sheet exactly as often as it loaded it
void loadSpriteSheet(const std::string& plistPath);
void unloadSpriteSheet(const std::string& plistPath);
bool isSpriteSheetDamaged(const std::string& plistPath);  // a loaded one; "" isn't

// --- sprites and films
CCSprite* createRepeatedSprite(const std::string& name, float width, float height, bool cityOverride = false);
void repeatSprite(CCSprite* sprite, float width, float height);  // its whole texture, so often that this is filled
void useMipmaps(CCTexture2D* texture);                           // for pictures that are shown much smaller
CCSprite* createMipmappedSprite(CCTexture2D* texture, bool useRenderSprite = false);
CCSprite* createMipmappedSpriteFromFile(const std::string& path);
// Fills a strip with copies of an asset. Each begins "inset" before the end of the last one; a height of -1 keeps the asset's own.
void createAssetSpriteAt(CCNode* parent, const CCPoint& origin, float width, const std::string& assetName, float inset, const CCPoint& anchor,
                         float height);
CCNode* createWaitSpinner();
CCNode* createParticleEffect(const std::string& plistPath);
CCNode* createParticleEffectAt(const std::string& plistPath, float duration);
// A decoration that plays once. The end is reported even when the file is missing.
CCNode* loadCCBI(const std::string& rootPath, const std::string& fileName, const std::string& timeline, CCObject* target = nullptr,
                 CCSelector callback = nullptr);

}  // namespace vorlane::utils
