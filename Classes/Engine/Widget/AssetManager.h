#pragma once

#include <string>

#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

// Makes the pictures of the interface from the loaded sheets, each in the colour that "asset_colors.json" gives its name, so that a
// city can recolour the shared interface.
class AssetManager {
public:
    static AssetManager* getInstance();

    // Null when the frame is not loaded. A leading "#" doesn't count.
    CCSprite* createSprite(const std::string& name);
    CCScale9Sprite* createScale9(const std::string& name);
    CCScale9Sprite* createScale9WithInsets(const std::string& name, const CCRect& capInsets);
    int getColor(const std::string& name);  // 0xBBGGRR; white for a name that is not listed

private:
    void _loadColors();

    RefPtr<CCDictionary> _colors;
};

}  // namespace vorlane
