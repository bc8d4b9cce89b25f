#pragma once

#include "App/VorlaneGame.h"
#include "Popup/PopupManager.h"
#include "World/Case/CaseTest.h"

// A case with the popups that its screens open.
class CasePopupsTest : public CaseTest {
protected:
    CasePopupsTest() {
        vorlane::VorlaneGame::getInstance();  // takes popups and cases when it is made, and starts without a language
        vorlane::TextManager::setLanguage(vorlane::getLanguage());
        popups->setRoot(add(vorlane::SimpleLayer::create("popups", true)));
        log.listen();
    }
    ~CasePopupsTest() override { popups->closeAll(); }

    void closePopups() {
        while (vorlane::Popup* popup = popups->getTopPopup()) {
            popup->close();
            run(1);
        }
    }

    vorlane::PopupManager* popups = vorlane::PopupManager::getInstance();
};
