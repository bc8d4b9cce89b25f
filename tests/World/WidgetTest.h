/*
 * Gives widget tests a running node tree with real fonts, texts and pictures, and the means to
 * move time and look inside. Nodes added to the root become active at once, since the root is
 * entered when the fixture is built. Time passes only in run(), which steps the actions, touches
 * and scheduler by hand.
 */
#pragma once

#include "Font/FontManager.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "World/GameTest.h"
#include "cocos2d/actions/CCActionList.h"
#include "cocos2d/textures/CCTextureCache.h"
#include "support/Canvas.h"
#include "system/Folders.h"

// A new player with the game's own art, fonts and texts, for nodes that show the player's values.
class WidgetTest : public GameTest {
protected:
    WidgetTest() {
        os::setResourcePath(_shippedContent);
        Canvas::open();
        vorlane::initDeviceLanguage();
        vorlane::TextManager::init();
        vorlane::TextManager::setLanguage(vorlane::getLanguage());
        vorlane::FontManager* fonts = vorlane::FontManager::getInstance();
        for (const int id : {0, 1}) {
            // The font manager is shared by all tests of the process, so a font loaded by an
            // earlier one is kept.
            if (!fonts->getFont(id)) fonts->loadFont(id, vorlane::FontManager::kLatinCharacters, {});
        }
        // No scene holds this root, so it is entered by hand. The destructor pairs this with
        // onExit.
        root->onEnter();
    }
    ~WidgetTest() override { root->onExit(); }

    static void run(float seconds) {
        // The half rounds to the nearest step, so a product just below a whole number loses none:
        // 0.5 seconds make 30 steps.
        for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5f); ++i) {
            // Waits for pictures still loading before each step, so results don't depend on the
            // speed of the disk.
            cocos2d::CCTextureCache::sharedTextureCache()->finishLoading();
            cocos2d::CCActionList::stepAll(1 / 60.0f);
            cocos2d::CCDirector::sharedDirector()->getTouchDispatcher()->update(1 / 60.0f);
            cocos2d::CCDirector::sharedDirector()->getScheduler()->update(1 / 60.0f);
        }
    }

    template <class Node>
    Node* add(Node* node) {
        root->addChild(node);
        return node;
    }

    // All texts below a node, each followed by a blank.
    static std::string getTexts(cocos2d::CCNode* node) {
        // A node's own text comes before those of its children, which follow in child order.
        const auto* field = dynamic_cast<vorlane::Textfield*>(node);
        std::string texts = field ? field->getString() + " " : "";
        for (cocos2d::CCNode* child : node->getChildren()->as<cocos2d::CCNode>()) texts += getTexts(child);
        return texts;
    }
    // The stretched picture that shows a frame.
    static cocos2d::CCScale9Sprite* findPart(cocos2d::CCNode* node, const std::string& frame) {
        using namespace cocos2d;
        auto* part = dynamic_cast<CCScale9Sprite*>(node);
        // Frames are compared by identity, so the picture must use the very object that the shared
        // cache holds under this name.
        if (part && part->getSpriteFrame() == CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(frame)) return part;
        for (CCNode* child : node->getChildren()->as<CCNode>()) {
            if (CCScale9Sprite* found = findPart(child, frame)) return found;
        }
        return nullptr;
    }

    const cocos2d::RefPtr<cocos2d::CCNode> root = cocos2d::CCNode::create();

private:
    // Read before any test sets folders of its own.
    static inline const std::string _shippedContent = os::getResourcePath();
};
