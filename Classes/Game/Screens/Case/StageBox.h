#pragma once

#include <string>

#include "Screens/Case/ShownRank.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class CaseScreenLocations;
class ComicBubble;
class ControlButton;
class QBDrawNode;
class ScrollingTextfieldH;
class StageNode;
class StarGauge;

// One scene of the case, pinned to the board: a photograph with its stars and the player's rank and, once it is selected, the way into it;
// or a note that says what it takes to open it.
class StageBox : public CCNode {
public:
    static constexpr float kWidth = 480, kHeight = 346;
    static constexpr int kThreadZ = 1, kRaisedZ = 2;  // on the board: the threads hang over the scenes, but not over a raised one

    // The tab may be missing where scenes are only shown. What isn't built yet shows a plain picture.
    static StageBox* create(float scale, StageNode* node, CaseScreenLocations* tab, bool buildNow);
    void build();
    void removeControls();  // picture, name and stars remain

    void hang(float degrees);  // a little askew, as somebody has pinned it
    StageNode* getNode() const { return _node; }
    bool isLocked() const { return _locked; }
    CCPoint getPinPlace() const;  // in its parent

    // --- by the finger: the first touch selects it, the next one presses its play button
    void select();
    void deselect();
    void unblockPlayButton();

    // --- from the notebook and the case
    void highlight();  // once it stands there unlocked
    void unhighlight();
    bool isHighlighted() const { return _highlight || _highlightPending; }
    void refreshEnergyCost();
    void playUnlock();                     // when it is new
    bool isIdle() const { return _idle; }  // no lock is opening
    void refreshRankFlag();
    void clearRankFlag();

    void update(float dt) override;

private:
    StageBox(float scale, StageNode* node, CaseScreenLocations* tab);

    // --- building
    void _buildPicture();
    void _buildNote();
    void _fillNote(CCNode* note, CCScale9Sprite* paper);
    void _buildCaption();
    void _addMissingStars(const CCPoint& place);
    void _buildPlayButton();
    void _buildGlow();
    void _buildPlayLabel();
    void _showEnergyCost();
    void _buildStars();
    void _buildNextStarBubble(int stars);
    void _buildNotice();
    void _coverWithNote();

    void _shade();
    CCPoint _getFlagPlace() const;
    void _pulseNotice();
    void _playUnlockSound();
    void _onUnlocked();

    void _onPlayTouch(CCObject* sender, unsigned event);
    void _onPlay();
    void _spendEnergy(int cost);
    void _showSpentEnergy(int cost);
    void _start();

    StageNode* _node;
    CaseScreenLocations* _tab;
    float _baseScale, _slope = 0;
    bool _locked;
    bool _built = false, _selected = false, _busy = false;
    bool _idle = true;
    bool _highlightPending = false, _unblockPending = false;
    bool _foodShopShown = false;
    float _light = 0;  // of the picture: 0 in the shade, 1 selected
    ShownRank _rank{1};

    // children; null where the scene has none
    CCNode* _picture = nullptr;  // clipped to the frame
    CCNode* _placeholder = nullptr;
    QBDrawNode *_shadeBelow = nullptr, *_lightBelow = nullptr;
    CCScale9Sprite* _frame = nullptr;
    CCNodeRGBA* _caption = nullptr;        // the name on the white edge
    ControlButton* _playButton = nullptr;  // as large as the box
    CCNodeRGBA* _glow = nullptr;
    CCNodeRGBA* _energyBadge = nullptr;
    ControlButton* _playLabel = nullptr;
    ScrollingTextfieldH* _name = nullptr;
    StarGauge* _stars = nullptr;
    ComicBubble* _nextStar = nullptr;
    CCNodeRGBA* _flag = nullptr;
    CCNodeRGBA* _notice = nullptr;
    CCNodeRGBA *_highlight = nullptr, *_clickText = nullptr;
    // of a new scene, until its lock has opened
    CCNode* _note = nullptr;  // of a scene that opens
    GAFAnimatedObject* _unlockFilm = nullptr;
};

}  // namespace vorlane
