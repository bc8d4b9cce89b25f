/*
 * Gives a test its own game: the constructor sets the clock, puts empty rules and parameters among
 * the downloaded content and loads the shop items, and the destructor resets the singletons that
 * the tests share. Tests change the rules through setRules() and setParameters(), which encrypt
 * the JSON, write it as a file and load it. They move time by changing now, and restart() shows
 * what has been saved.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/FlashVars.h"
#include "Json/CCJSONConverter.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Managers/Social/FriendManager.h"
#include "Managers/SyncManager.h"
#include "Player/Player.h"
#include "Util/FileUtils.h"
#include "Util/crypto.h"
#include "cocos2d/cocos2d.h"
#include "support/TemporaryFolders.h"
#include "system/Device.h"

// A game of its own for each test: empty folders, a new player on first use, rules as the test gives them, and a clock that it sets.
class GameTest : public testing::Test {
protected:
    GameTest() {
        // Reads now at each call, so a test that adds to it moves the clock at once. The function
        // holds this, so the destructor has to take it back before the object is gone.
        os::setTime([this] { return now * 1000; });
        setRules("{}");
        setParameters("{}");
        vorlane::AvatarManager::getInstance()->loadShopItems();
    }

    ~GameTest() override {
        vorlane::CurrentCity* city = vorlane::CurrentCity::getInstance();
        if (vorlane::Case* left = city->getCurrentCase()) left->close(true);
        city->setCurrentCase(1);
        vorlane::FriendManager::getInstance()->forgetTeammates();
        vorlane::SyncManager::getInstance()->clearPending();
        vorlane::SyncManager::getInstance()->expireGameState();
        vorlane::Player::forgetInstance();
        os::setTime(nullptr);
    }

    static vorlane::Player& player() { return *vorlane::Player::getInstance(); }
    // Drops only the player in memory. The files stay, so the new one shows what was saved.
    static vorlane::Player& restart() {
        vorlane::Player::forgetInstance();
        return player();
    }
    // As on a machine where nobody has played yet.
    void removePlayersFiles() const {
        for (const char* file : {"user_settings.json", "game_state.json"}) {
            for (const char* version : {"", ".former"}) vorlane::FileUtils::removeFile(folders.library + file + version);
        }
    }

    static void setRules(const std::string& json) {
        download("rules.json", json);
        vorlane::FlashVars::loadRules();
    }
    static void setParameters(const std::string& json) {
        download("flashvars.json", json);
        vorlane::FlashVars::loadFlashVars();
    }

    // Puts an encrypted file among the downloaded content.
    static void download(const std::string& name, const std::string& text) {
        using namespace vorlane;
        // Made once for the whole program, while the folders are new for each test, so the key
        // file is written with each download.
        static const Key key;
        std::string file;
        // A failed assertion leaves only this function; setRules() would still go on to load.
        ASSERT_TRUE(crypto::encryptText(text, file, key.password, key.salt, key.vector));
        write(FileUtils::getContentUpdatePath() + "fuzd.hul", key.file);
        write(FileUtils::getContentUpdatePath() + name, file);
    }

    static void write(const std::string& path, const std::string& text) {
        ASSERT_TRUE(vorlane::FileUtils::writeFileAtomically(text.data(), text.size(), path, true));
    }

    static cocos2d::CCDictionary* parse(const std::string& json) { return vorlane::CCJSONConverter::sharedConverter()->dictionaryFromString(json); }
    static std::string toText(cocos2d::CCDictionary* dictionary) {
        return vorlane::CCJSONConverter::sharedConverter()->stringFromDictionary(dictionary);
    }

    const TemporaryFolders folders;
    // 64 bits, since the clock multiplies by 1000. The next UTC midnight is 6400 seconds away.
    int64_t now = 1700000000;  // seconds; 22:13:20 UTC

private:
    struct Key {
        std::string file, password, salt, vector;
        Key() { vorlane::crypto::makeKeyFile(file, vorlane::crypto::kContentKeyPosition, password, salt, vector); }
    };
};
