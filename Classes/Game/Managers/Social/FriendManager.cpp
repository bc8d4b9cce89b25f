/*
 * Keeps each teammate twice under one id: the record, which is written to disk, and the Teammate
 * made from it, which lookups return. _add fills both and forgetTeammates empties both, so they
 * stay in step. It also chooses who comes along and builds clipped avatars of characters.
 */
#include "Managers/Social/FriendManager.h"

#include "Case/CurrentCity.h"
#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

std::string getFile() { return FileUtils::getLibraryPath() + "teammates.json"; }

}  // namespace

FriendManager* FriendManager::getInstance() {
    static auto* manager = new FriendManager;
    return manager;
}

FriendManager::FriendManager() : _records(CCDictionary::create()), _teammates(CCDictionary::create()) {}

// --- teammates

void FriendManager::loadTeammates() {
    // Comes before the check for the file, so that without one nobody from earlier remains.
    forgetTeammates();
    if (!FileUtils::fileExists(getFile())) return;
    CCDictionary* saved = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readProtectedFile(getFile()).c_str());
    for (auto* id : saved->allKeys()->as<CCString>()) _add(utils::getDictionaryForKey(saved, id->getString(), false, true));
}

void FriendManager::forgetTeammates() {
    _records = CCDictionary::create();
    _teammates = CCDictionary::create();
    _current = nullptr;
}

void FriendManager::_add(CCDictionary* record) {
    const std::string id = utils::getStringForKey(record, "id");
    // Without an id a record couldn't be found again, so it is skipped.
    if (id.empty()) return;
    _records->setObject(record, id);
    _teammates->setObject(Teammate::create(record), id);
}

void FriendManager::setTeammates(CCArray* teammates, bool save) {
    // Adds to those already there and replaces the ones with the same id. What is saved below is
    // therefore the whole set, not just this array.
    for (CCObject* record : *teammates) _add(dynamic_cast<CCDictionary*>(record));
    if (!save) return;
    const std::string text = CCJSONConverter::sharedConverter()->stringFromDictionary(_records);
    FileUtils::writeProtectedFile(text, getFile(), true, FileUtils::getSaveKeyPath());
}

// The cast holds because _add puts nothing but Teammate objects in here.
Teammate* FriendManager::getTeammate(const std::string& id) const { return static_cast<Teammate*>(_teammates->objectForKey(id)); }

// --- who comes along

// Where a city names none, the game still needs somebody.
Teammate* FriendManager::getPartner() {
    Npc* partner = CurrentCity::getInstance()->getNpcByName("partner");
    return Teammate::createNpc(partner ? partner : Npc::create(0, CCDictionary::create()));
}

bool FriendManager::_isCurrentHere() const {
    // Another player fits into any city. A character does only if the current city holds the very
    // same object under its id; an equal id alone isn't enough.
    return _current && (!_current->isNpc() || CurrentCity::getInstance()->getNpc(_current->getNpc()->getId()) == _current->getNpc());
}

Teammate* FriendManager::getCurrentTeammate() {
    // Checked at each call, since the city may have changed after the last choice.
    if (!_isCurrentHere()) _current = getPartner();
    return _current;
}

// --- pictures

CCNode* FriendManager::createNpcAvatar(Npc* character, const CCSize& size, const std::string& backgroundFrame) {
    // Two sprites of one frame are needed: the first only serves as the stencil and isn't drawn,
    // the second is the visible background.
    CCSprite* mask = AssetManager::getInstance()->createSprite(backgroundFrame);
    CCSprite* background = AssetManager::getInstance()->createSprite(backgroundFrame);
    if (!mask) return nullptr;
    utils::scaleToSize(mask, size.width, size.height);
    utils::scaleToSize(background, size.width, size.height);
    CCClippingNode* clip = CCClippingNode::create(mask);
    clip->addChild(background);
    CCNode* picture = Teammate::createNpc(character)->createAvatar(true);
    // Scaled by height alone to keep the proportions: a picture 200 high gets 0.25 for a height of
    // 50. The stencil cuts off what sticks out at the sides.
    picture->setScale(size.height / picture->getContentSize().height);
    clip->addChild(picture);
    return clip;
}

}  // namespace vorlane
