#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "cocos2d/textures/CCSpriteFrame.h"

namespace cocos2d {

class CCDictionary;

// The frames of all loaded sheets by name. Sheets are counted: their frames vanish with the last of as many removals as there
// were additions. A name that stands in two sheets answers with the one loaded first.
class CCSpriteFrameCache : public CCObject {
public:
    static CCSpriteFrameCache* sharedSpriteFrameCache();
    CCSpriteFrameCache() = default;  // for who keeps frames to himself, as films do

    void addSpriteFramesWithFile(const std::string& propertyList);
    void addSpriteFramesWithFile(const std::string& propertyList, CCTexture2D* texture);
    void removeSpriteFramesFromFile(const std::string& propertyList);
    CCSpriteFrame* spriteFrameByName(const std::string& name) const;  // null when missing, with a log line
    bool hasSpriteFrame(const std::string& name) const;
    CCTexture2D* getTexture(const std::string& propertyList) const;  // null when the sheet isn't loaded, or can't be
    void removeUnusedSheets();     // reads sheets anew when they are added again after their last drop: their files may have changed
    void removeAllSpriteFrames();  // when the window closes

private:
    // What the file says of a frame; the frame itself once somebody asked for it.
    struct Picture {
        CCRect rect;
        bool rotated = false;
        CCPoint offset;
        CCSize originalSize;
        RefPtr<CCSpriteFrame> frame;
    };
    // Stays in memory after the last owner has dropped it: widgets drop and add theirs all the time.
    struct Sheet {
        std::string textureFile;
        std::unordered_map<std::string, Picture> pictures;
        int owners = 0;
        bool isOutdated = false;      // it goes with its last owner
        RefPtr<CCTexture2D> texture;  // while it is loaded
    };

    static bool _read(const std::string& path, Sheet& sheet);
    static bool _readPicture(CCDictionary* record, Picture& picture);
    void _unload(Sheet& sheet);

    std::unordered_map<std::string, Sheet> _sheets;  // by full path
    std::vector<Sheet*> _loaded;                     // the oldest first
};

}  // namespace cocos2d
