/*
 * Makes and drops the one Player of the program: the constructor gives it empty stores, and
 * _init() then fills them from the files. Since loading may ask for the instance, the pointer is
 * set in between, and such callers meet a player that is only partly loaded.
 */
#include "Player/Player.h"

#include "Managers/Pets/PetData.h"
#include "Managers/Stickers/StickerCollection.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

namespace {

Player* instance = nullptr;

}  // namespace

Player* Player::getInstance() {
    if (!instance) {
        instance = new Player;
        instance->_init();  // reads the files, in which others ask for this object already
    }
    return instance;
}

void Player::forgetInstance() {
    if (!instance) return;
    SoundManager::getInstance()->setSettings(nullptr);
    TextManager::setPlayer(nullptr);
    instance->stopEnergyRefillTimer();
    // Gives up only this reference; the next getInstance() builds a new object.
    instance->release();
    instance = nullptr;
}

Player::Player()
    : _gameState(CCDictionary::create()),
      _settings(CCDictionary::create()),
      _availableStars(CCDictionary::create()),
      _eliteAvailableStars(CCDictionary::create()),
      _teammateIds(CCArray::create()) {}

Player::~Player() = default;

void Player::_init() {
    TextManager::setPlayer(this);
    _loadAll();
    _settings->removeObjectForKey("seen_coming_soon");  // of an earlier version
}

}  // namespace vorlane
