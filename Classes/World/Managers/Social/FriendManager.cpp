/*
 * Keeps friends and teammates in dictionaries by id, writes both to files in the library folder,
 * and chooses who comes along. Each teammate exists twice: as the server's record, which is what
 * gets saved, and as the object made from it; the two are filled and emptied together. Friends
 * should be there before teammates, because _add looks for the friend at the moment it adds a
 * record.
 */
#include "Managers/Social/FriendManager.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Json/CCJSONConverter.h"
#include "Network/ImageCacheManager.h"
#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

std::string getFriendsFile() { return FileUtils::getLibraryPath() + "friends.json"; }
std::string getTeammatesFile() { return FileUtils::getLibraryPath() + "teammates.json"; }

}  // namespace

FriendManager* FriendManager::getInstance() {
    static auto* manager = new FriendManager;
    return manager;
}

FriendManager::FriendManager() : _friends(CCDictionary::create()), _records(CCDictionary::create()), _teammates(CCDictionary::create()) {}

void FriendManager::clear() {
    // Going through _takeFriends with an empty list also empties the list that Player holds.
    _takeFriends(CCArray::create());
    forgetTeammates();
    for (const std::string& file : {getFriendsFile(), getTeammatesFile()}) FileUtils::removeFile(file);
    ImageCacheManager::getInstance()->cancelAll();
    ImageCacheManager::getInstance()->clearCache();
}

// --- friends

void FriendManager::loadFriends() {
    const std::string path = getFriendsFile();
    // A missing file is read as an empty list, which leaves no friends.
    _takeFriends(CCJSONConverter::sharedConverter()->arrayFromString(FileUtils::fileExists(path) ? FileUtils::readFile(path) : "[]"));
}

// The server is asked for those among them who play.
void FriendManager::_takeFriends(CCArray* profiles) {
    // The new list replaces the old one. Entries that are no dictionaries or have no id are left
    // out, and of two with the same id the later one stays. Player gets the list as it came.
    _friends = CCDictionary::create();
    for (auto* profile : profiles->only<CCDictionary>()) {
        Friend* person = Friend::create(profile);
        if (!person->getId().empty()) _friends->setObject(person, person->getId());
    }
    Player::getInstance()->setTeammates(profiles);
}

void FriendManager::setFriends(CCArray* profiles) {
    _takeFriends(profiles);
    FileUtils::writeProtectedFile(CCJSONConverter::sharedConverter()->stringFromArray(profiles), getFriendsFile(), true, "");
}

Friend* FriendManager::getFriend(const std::string& id) const { return static_cast<Friend*>(_friends->objectForKey(id)); }

// --- teammates

void FriendManager::loadTeammates() {
    // Comes before the check, so that without a file nobody is left over from before.
    forgetTeammates();
    if (!FileUtils::fileExists(getTeammatesFile())) return;
    CCDictionary* saved = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readProtectedFile(getTeammatesFile()).c_str());
    for (auto* id : saved->allKeys()->as<CCString>()) _add(utils::getDictionaryForKey(saved, id->getString(), false, true));
}

void FriendManager::forgetTeammates() {
    _records = CCDictionary::create();
    _teammates = CCDictionary::create();
    // The chosen one may be among those forgotten; getCurrentTeammate falls back to the partner.
    _current = nullptr;
}

// The server knows how far they are, the network who they are.
void FriendManager::_add(CCDictionary* record) {
    const std::string id = utils::getStringForKey(record, "id");
    // The id is the key in both dictionaries, so a record without one can't be kept. A known id
    // replaces the earlier record and teammate.
    if (id.empty()) return;
    Teammate* teammate = Teammate::create(record);
    if (const Friend* known = getFriend(id)) teammate->setPerson(*known);
    _records->setObject(record, id);
    _teammates->setObject(teammate, id);
}

void FriendManager::setTeammates(CCArray* teammates, bool save) {
    // With 1 and 2 known, a list of 2 and 3 leaves 1, 2 and 3, with 2 renewed. The file then gets
    // all three, not just the list.
    for (auto* record : teammates->only<CCDictionary>()) _add(record);
    Player::getInstance()->scoresMissing = true;
    _fetchPictures();
    if (!save) return;
    const std::string text = CCJSONConverter::sharedConverter()->stringFromDictionary(_records);
    FileUtils::writeProtectedFile(text, getTeammatesFile(), true, FileUtils::getSaveKeyPath());
}

// Those of people who are no teammates any more go.
void FriendManager::_fetchPictures() const {
    // The list has to be complete before the cache is cleared, since whatever isn't in it goes.
    std::vector<std::string> pictures;
    for (auto* id : _teammates->allKeys()->as<CCString>()) {
        const Teammate* teammate = getTeammate(id->getString());
        if (!teammate->isSilhouette() && !teammate->getPicture().empty()) pictures.push_back(teammate->getPicture());
    }
    ImageCacheManager::getInstance()->clearCacheExcept(pictures);
    for (const std::string& picture : pictures) ImageCacheManager::getInstance()->fetch(picture);
}

Teammate* FriendManager::getTeammate(const std::string& id) const { return static_cast<Teammate*>(_teammates->objectForKey(id)); }

std::vector<std::string> FriendManager::listTeam() const {
    std::vector<std::string> team;
    for (auto* id : _friends->allKeys()->as<CCString>()) {
        if (_teammates->objectForKey(id->getString())) team.push_back(id->getString());
    }
    // The order no longer depends on the dictionary. Ids are compared as text, so "10" comes
    // before "9". With friends 1, 2, 3 and teammates 2, 3, 5 the team is 2, 3, and isTeamComplete
    // says no, as 2 is not 3.
    std::sort(team.begin(), team.end());
    return team;
}

// --- who comes along

// Where neither the case nor the city names one, the game still needs somebody.
Teammate* FriendManager::getPartner() {
    const CurrentCity* city = CurrentCity::getInstance();
    const Case* current = city->getCurrentCase();
    // First the partner of the case, then the city's character named "partner", and last an empty
    // character with id 0, so that the result can always be shown as somebody.
    Npc* partner = current ? city->getNpc(current->getPartnerId()) : nullptr;
    if (!partner) partner = city->getNpcByName("partner");
    return Teammate::createNpc(partner ? partner : Npc::create(0, CCDictionary::create()));
}

bool FriendManager::_isCurrentHere() const {
    // Other players are at home in every city. A character counts only if this city gives the very
    // same object for its id; one from another city may share the number.
    return _current && (!_current->isNpc() || CurrentCity::getInstance()->getNpc(_current->getNpc()->getId()) == _current->getNpc());
}

Teammate* FriendManager::getCurrentTeammate() {
    // Checked at each call, so a character left behind in another city is replaced when somebody
    // next asks.
    if (!_isCurrentHere()) _current = getPartner();
    return _current;
}

// --- pictures

CCNode* FriendManager::createNpcAvatar(Npc* character, const CCSize& size, const std::string& backgroundFrame) {
    return createFramedAvatar(Teammate::createNpc(character), size, backgroundFrame);
}

CCNode* FriendManager::createFramedAvatar(User* user, const CCSize& size, const std::string& backgroundFrame) {
    CCNode* picture = user->createAvatar(true);
    // The same frame serves twice: as the mask that cuts the picture to its shape, and as the
    // background behind it.
    CCSprite* mask = AssetManager::getInstance()->createSprite(backgroundFrame);
    CCSprite* background = AssetManager::getInstance()->createSprite(backgroundFrame);
    if (!picture || !mask) return nullptr;
    utils::scaleToSize(mask, size.width, size.height);
    utils::scaleToSize(background, size.width, size.height);
    CCClippingNode* clip = CCClippingNode::create(mask);
    clip->addChild(background);
    // Scaled by height alone to keep the proportions: a picture 200 high in a size of 100 gets
    // 0.5, and the mask cuts off what is too wide.
    picture->setScale(size.height / picture->getContentSize().height);
    clip->addChild(picture);
    return clip;
}

}  // namespace vorlane
