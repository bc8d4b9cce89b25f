#pragma once

#include <map>
#include <set>
#include <vector>

#include "Managers/Stickers/StickerCollection.h"
#include "Network/RPCResponse.h"
#include "Popup/Popup.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ControlButton;
class RPCRequest;
class ShineParticleEmitter;
class StickerSprite;
class StickersPackOpeningFX;
class Textfield;

// The desk on which the player opens his packs, one after the other. The game server says which stickers are in a pack; they are the
// player's as soon as he opens it. The next pack is asked for while the cards of the last one lie there.
class StickersPackOpeningScreen : public Layer, public RPCRequestDelegate, public PopupDelegate {
public:
    static StickersPackOpeningScreen* create(int cityId);  // whose album comes afterwards; -1: any
    ~StickersPackOpeningScreen() override;

    int getCityId() const { return _cityId; }
    void flyTradedPack(CCNode* source);  // from the recycling popup: it comes onto the table
    void leave();                        // to the album

    std::vector<std::string> getSoundEffects() override;
    void build() override;
    void update(float dt) override;
    bool goBack() override;  // by the button that is there
    void ccTouchesBegan(CCSet* touches, CCEvent* event) override;
    void ccTouchesEnded(CCSet* touches, CCEvent* event) override;
    void ccTouchesCancelled(CCSet* touches, CCEvent* event) override { _forgetTouches(touches); }

    void onRPCResponses(const std::vector<RPCResponse>& responses) override;
    void popupDidClose(Popup* popup) override;

private:
    enum class State { Built, PackShown, Opening, Dealing, CardsDown, Summary, CardsLeaving, Trading, Shop, Done };
    enum class Answer { None, Stickers, Failed, Synced, NoMorePacks };
    // What a pack's stickers changed.
    struct Result {
        std::map<int, int> trophiesBefore;  // their counts
        int dustPerSticker = 1, dustPerTrade = 100;
        bool areAlbumsFull = false;
        bool hasTraded = false;  // the dust was enough for a pack
    };

    explicit StickersPackOpeningScreen(int cityId);

    // --- building
    void _buildDesk();
    void _buildCounters();
    CCNode* _addCounter(const char* icon, float x, Textfield*& label);
    void _refreshPackCount();
    void _refreshDust();

    // --- the server (StickersPackRequest.cpp)
    void _requestNextPack(bool withPopup);
    void _readAnswer(const RPCResponse& response);
    void _takeStickers();
    void _bookStickers(CCDictionary* content);
    void _countForTrophy(int trophy, int value);
    void _showStatus();
    void _closeRetryPopup();

    // --- a pack
    void _showPack(bool fromTrade);
    void _playAppearSound();
    void _addShine(float wait);
    void _addHint();
    void _openPack();
    void _burst();
    void _addWayOut();
    void _dealCards();
    void _layCards();
    void _onDealt();

    // --- its cards
    void _reveal(StickerSprite* card, bool playSound);
    void _onRevealAll();
    void _hover();
    static bool _isMeant(const StickerSprite* card, CCTouch* touch);
    void _showSummary();
    CCNode* _addSummaryPart(const char* icon, const std::string& count, const std::string& explanationKey, float x);
    void _stickOnSleeper();
    void _markAlbum();
    void _onContinue();
    void _sendAway(StickerSprite* card, CCNode* target, float delay, float duration, CCSelector arrival);
    void _onCardAtAlbum();
    void _onCardRecycled();
    void _goOn();

    // --- what comes afterwards
    void _offerTrade();
    void _onTradedPackArrived();
    void _offerPacks();
    void _finish();
    void _onDone(CCObject* sender, unsigned event) { leave(); }
    void _removeButton();
    ControlButton* _addButton(const std::string& textKey, int color, CCControlSelector selector);
    void _forgetTouches(CCSet* touches);

    const LoadedSheet _sheet, _packsSheet;
    const int _cityId;
    State _state = State::Built;

    StickerPackId _currentPack, _shownPack;  // the one that was asked for last, and that on the table
    int _packsLeft = 0, _dustShown = 0;
    Result _pendingResult, _tableResult;
    std::vector<RefPtr<StickerSprite>> _pendingCards, _tableCards;

    RefPtr<RPCRequest> _request;
    RefPtr<CCArray> _sentPurchases;  // with it
    int _actionId = 0;
    Answer _answer = Answer::None;
    RefPtr<CCDictionary> _content;                         // of the pack that was asked for last, until it is opened
    WeakPtr<Popup> _retryPopup, _statusPopup, _shopPopup;  // while they are open
    bool _isUncovered = false;                             // the curtain has gone

    std::set<CCTouch*> _touches;
    CCSprite* _sleeper = nullptr;   // beside the packs
    CCNodeRGBA* _center = nullptr;  // what lies on the desk
    CCNode* _flights = nullptr;     // above it
    CCNode *_albumIcon = nullptr, *_recycleIcon = nullptr, *_packIcon = nullptr;
    Textfield *_packLabel = nullptr, *_dustLabel = nullptr;
    bool _isAlbumMarked = false;

    // children of the center, until it is cleared
    CCNodeRGBA *_packHolder = nullptr, *_pack = nullptr;
    CCNode* _shine = nullptr;
    ShineParticleEmitter* _sparkles = nullptr;
    StickersPackOpeningFX* _effect = nullptr;
    Textfield* _hint = nullptr;
    ControlButton* _button = nullptr;
};

}  // namespace vorlane
