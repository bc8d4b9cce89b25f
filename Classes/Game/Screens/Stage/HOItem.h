#pragma once

#include <string>
#include <vector>

#include "Shader/ShaderNodes.h"
#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

// One thing in a hidden-object scene. Most are pictures of the scene's sheet; those with an effect, and those without a picture, are
// animations, which turn into a still picture when they are found.
class HOItem : public CCObject {
public:
    // Pictures, animations and places of a scene are measured in units of this many points.
    static constexpr float kSceneScale = 1.7964f;

    struct Record {
        std::string name;    // also the key of its text
        CCPoint place;       // upper left corner in the scene's units, y down
        std::string effect;  // "" or the animation's name, "fx_..."
        int itemClass = 0;   // 1 to 3, the last hard to see; 0: decoration
        int nodeId = -1;     // of the case: what the player learns from it
    };
    static std::vector<Record> readRecords(const std::string& sceneFile);  // what lies in a scene, from back to front

    // Of those in the scene the one below a finger, else the nearest within its reach, or null. Points are those of the picture.
    static HOItem* findAt(const std::vector<HOItem*>& items, const CCPoint& place, float reach);

    static HOItem* create(const Record& record, const std::string& sceneName);
    HOItem* createCopy() const;  // another one of the same looks, not yet in the scene

    const std::string& getName() const { return _record.name; }
    std::string getText() const;  // its name in the player's language
    int getItemClass() const { return _record.itemClass; }
    int getNodeId() const { return _record.nodeId; }

    // --- in the scene: a node of the item's size, turned and scaled around its middle. The layer is as large as the picture.
    void addTo(CCNode* layer, int z, const std::string& animationFolder);
    CCNodeRGBA* getNode() const { return _node; }  // null before
    CCSprite* createPicture() const;               // a new sprite of it, as large as in the scene; null when it has no picture
    void setBrightness(float factor);              // 1: as it is; of a picture
    int getCurrentFrame() const;                   // of the animation, else 0
    void setFrame(int frame);
    void stopAnimation();
    void showStill();  // in place of the animation

    // --- in the play
    bool isFound() const { return _found; }
    void setFound(bool found) { _found = found; }
    bool isHinted() const { return _hinted; }
    void setHinted(bool hinted) { _hinted = hinted; }

private:
    HOItem(const Record& record, const std::string& sceneName);
    void _addFilm(const std::string& path);
    void _addPart(CCNode* part);

    const Record _record;
    const std::string _sceneName;
    const std::string _frameName;
    bool _animated;
    bool _found = false, _hinted = false;

    RefPtr<CCNodeRGBA> _node;
    // children of the node; only one is seen
    ShaderBrightSatCont<CCSprite>* _picture = nullptr;
    GAFAnimatedObject* _film = nullptr;
};

}  // namespace vorlane
