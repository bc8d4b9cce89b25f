/*
 * Opens, queues and closes popups in a running scene and compares what happened with an expected
 * log. A Note writes "+name" when its opening animation is over and "-name" when its closing one
 * is, and an Opener adds a line when it's told of a close. Time stands still except in run(),
 * which moves the director's clock and draws frame after frame, so a test has to run long enough
 * for an animation before it looks at the log. The last test is about native messages and needs no
 * scene.
 */
#include "Popup/Popup.h"

#include "Popup/NativeMessagePopup.h"
#include "Popup/PopupManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"
#include "support/Canvas.h"
#include "support/Finger.h"
#include "support/OverlayTap.h"
#include "system/Threads.h"

using namespace vorlane;

namespace {

class Note : public Popup {
public:
    Note(const std::string& name, std::vector<std::string>& log) : Popup(kBlue, 400, 400, kCloseButton | kTapOutside), _name(name), _log(log) {}
    std::string getName() const override { return _name; }
    using Popup::getCloseButton;

protected:
    void onOpenAnimationDone() override {
        _log.push_back("+" + _name);
        Popup::onOpenAnimationDone();
    }
    // The entry is written before the base class goes on, so "-a" stands ahead of "told of a" from
    // the delegate.
    void onCloseAnimationDone() override {
        _log.push_back("-" + _name);
        Popup::onCloseAnimationDone();
    }

private:
    const std::string _name;
    std::vector<std::string>& _log;
};

class Opener : public CCNode, public PopupDelegate {
public:
    explicit Opener(std::vector<std::string>& log) : _log(log) {}
    void popupDidClose(Popup* popup) override { _log.push_back("told of " + popup->getName()); }

private:
    std::vector<std::string>& _log;
};

class PopupTest : public Canvas {
protected:
    PopupTest() {
        CCScene* scene = CCScene::create();
        _layer = SimpleLayer::create("popups", true);
        _layer->setTouchEnabled(true);
        _layer->setVisible(false);
        scene->addChild(_layer);
        PopupManager::getInstance()->setRoot(_layer);
        CCDirector::sharedDirector()->runWithScene(scene);
        // The director reads the fixture's own time, which makes animations independent of how
        // fast the test runs.
        CCDirector::sharedDirector()->setClock([this] { return _time; });
    }
    ~PopupTest() override {
        PopupManager::getInstance()->closeAll();
        CCDirector::sharedDirector()->runWithScene(CCScene::create());
        // The clock refers to this fixture and must be gone before the fixture is.
        CCDirector::sharedDirector()->setClock(nullptr);
    }

    // The note is autoreleased, so tests hold it in a RefPtr to keep it through the frames of
    // run() and after it has closed.
    Note* makeNote(const std::string& name) { return autoreleased(new Note(name, _log)); }
    void run(float seconds) {
        for (float t = 0; t < seconds; t += 1 / 60.0f) {
            // Time moves before the frame is drawn, so each frame sees a new time. run(0.6f) makes
            // about 36 frames.
            _time += 1 / 60.0;
            CCDirector::sharedDirector()->mainLoop();
        }
    }

    double _time = 0;
    SimpleLayer* _layer;
    std::vector<std::string> _log;
};

using Log = std::vector<std::string>;

}  // namespace

TEST_F(PopupTest, OpensWaitingOnesInTheirOrder) {
    const RefPtr<Note> a = makeNote("a"), b = makeNote("b"), c = makeNote("c"), next = makeNote("next");
    for (const auto& note : {a, b, c}) note->enqueue(Popup::kLast);
    // "next" comes last but opens ahead of b and c. It can't overtake a, which was opened as soon
    // as it was queued.
    next->enqueue(Popup::kNext);
    run(0.6f);
    EXPECT_EQ(_log, Log{"+a"});
    for (const auto& note : {a, next, b, c}) {
        note->close();
        run(1);
    }
    EXPECT_EQ(_log, (Log{"+a", "-a", "+next", "-next", "+b", "-b", "+c", "-c"}));
    EXPECT_TRUE(PopupManager::getInstance()->getStack().empty());
    EXPECT_FALSE(_layer->isVisible());
}

TEST_F(PopupTest, OpensTheNextOnesBeforeThoseBelowAreReachedAgain) {
    const RefPtr<Note> shop = makeNote("shop"), question = makeNote("question"), first = makeNote("first"), second = makeNote("second"),
                       last = makeNote("last");
    shop->open();
    question->open();
    last->enqueue(Popup::kLast);
    second->enqueue(Popup::kNext);
    // Of two popups queued with kNext the later one goes first, so "first" is queued after
    // "second". Both open while shop is still waiting below, whereas "last" has to wait until shop
    // is closed too.
    first->enqueue(Popup::kNext);
    run(0.6f);
    // Drops what was written while the two opened. Shop gets no second "+" when it's on top again.
    _log.clear();
    for (const auto& note : {question, first, second, shop, last}) {
        EXPECT_EQ(PopupManager::getInstance()->getTopPopup(), note.get());
        note->close();
        run(1);
    }
    EXPECT_EQ(_log, (Log{"-question", "+first", "-first", "+second", "-second", "-shop", "+last", "-last"}));
}

TEST_F(PopupTest, OnlyTheTopOneHearsTouches) {
    const RefPtr<Note> below = makeNote("below"), top = makeNote("top");
    const auto touches = [](Note* note) {
        Finger finger(note->getCloseButton());
        return finger.press(note->convertToWorldSpace(note->getCloseButton()->getPosition()));
    };
    below->open();
    run(0.6f);
    // The opening animation is over at 0.6 seconds, as other tests show, but touches count a
    // little later, at 0.8 at the latest.
    EXPECT_FALSE(touches(below)) << "nobody has seen it yet";
    run(0.2f);
    EXPECT_TRUE(touches(below));
    top->open();
    run(0.8f);
    EXPECT_FALSE(touches(below));
    EXPECT_TRUE(touches(top));
    top->disableButtons();
    EXPECT_FALSE(touches(top));
    // With its buttons disabled the top popup still takes the way out for itself, and true is
    // returned, but it stays open. Once they are enabled the same call closes it, and it's deaf to
    // touches from that moment.
    EXPECT_TRUE(PopupManager::getInstance()->pressWayOut());
    EXPECT_EQ(top->getState(), Popup::kOpen);
    top->enableButtons();
    PopupManager::getInstance()->pressWayOut();
    EXPECT_FALSE(touches(top));
    run(0.5f);
    EXPECT_TRUE(touches(below));
    below->close();
    // A quarter of a second is too short for the closing to end, so the layer is still shown.
    run(0.25f);
    EXPECT_TRUE(_layer->isVisible());
    EXPECT_FALSE(Finger(_layer).press({5, 5})) << "only the shade is still there";
}

// A player presses a button, and a popup comes by itself before he lets go.
TEST_F(PopupTest, TakesTheFingerFromWhatItCovers) {
    const RefPtr<Note> below = makeNote("below"), top = makeNote("top");
    const auto touch = [&](CCTouchDispatcher::Phase phase) {
        const CCDirector* director = CCDirector::sharedDirector();
        const CCPoint place = below->convertToWorldSpace(below->getCloseButton()->getPosition());
        director->getTouchDispatcher()->handleFingers(phase, {{0, director->convertToUI(place)}});
    };
    below->open();
    run(0.8f);
    touch(CCTouchDispatcher::Phase::Began);
    top->open();
    run(0.1f);
    // The finger went down on the close button of "below" and comes up there while "top" is
    // opening. That must not count as a click, or "below" would close.
    touch(CCTouchDispatcher::Phase::Ended);
    EXPECT_EQ(below->getState(), Popup::kOpen);
}

// People double-click, and click on at the same place.
TEST_F(PopupTest, KeepsClicksFromWhatHasComeSinceTheFirstOne) {
    const RefPtr<Note> shop = makeNote("shop"), question = makeNote("question"), news = makeNote("news");
    const auto click = [&](const CCPoint& place) {
        const CCDirector* director = CCDirector::sharedDirector();
        for (const auto phase : {CCTouchDispatcher::Phase::Began, CCTouchDispatcher::Phase::Ended}) {
            director->getTouchDispatcher()->handleFingers(phase, {{0, director->convertToUI(place)}});
        }
        run(0.4f);
    };
    shop->open();
    run(1);
    const CCPoint button = shop->convertToWorldSpace(shop->getCloseButton()->getPosition()), beside(5, 5);
    question->open();
    news->enqueue(Popup::kNext);
    run(1);
    // Four clicks, 0.4 seconds apart, close question but not news, which has come up under the
    // finger meanwhile.
    for (int i = 0; i < 4; ++i) click(button);
    EXPECT_EQ(_log, (Log{"+shop", "+question", "-question", "+news"}));
    click(beside);
    EXPECT_EQ(_log.back(), "-news") << "another place needs no pause";
    // The click before closed news and brought shop back to the top. Three clicks at the same
    // place, up to 1.2 seconds after it, are ignored, and the fourth, at 1.6, gets through.
    for (int i = 0; i < 3; ++i) click(beside);
    EXPECT_EQ(_log.back(), "-news");
    click(beside);
    EXPECT_EQ(_log.back(), "-shop") << "who clicks on gets on";
}

TEST_F(PopupTest, OutlivesWhoOpenedIt) {
    auto present = RefPtr<Opener>::adopt(new Opener(_log)), gone = RefPtr<Opener>::adopt(new Opener(_log));
    const RefPtr<Note> a = makeNote("a"), b = makeNote("b");
    a->setDelegate(present);
    b->setDelegate(gone);
    for (const auto& note : {a, b}) note->open();
    // The popup doesn't keep its delegate alive. There's no "told of b" in the log, and closing b
    // must not reach the object that has gone.
    gone = nullptr;
    for (const auto& note : {b, a}) {
        // b is closed before a frame was drawn, so it has no "+b". a was covered by b and finishes
        // opening after b has left.
        note->close();
        run(1);
    }
    EXPECT_EQ(_log, (Log{"-b", "+a", "-a", "told of a"}));
}

TEST_F(PopupTest, CanCloseWhileItOpens) {
    const RefPtr<Note> note = makeNote("a");
    note->enqueue(Popup::kLast);
    run(0.1f);
    note->close();
    run(1);
    // A popup closed 0.1 seconds into its opening never reports that it has opened.
    EXPECT_EQ(_log, Log{"-a"});
    EXPECT_EQ(note->getState(), Popup::kClosed);
}

TEST_F(PopupTest, DarkensEverythingBelowTheTopOne) {
    const RefPtr<Note> waiting = makeNote("waiting"), below = makeNote("below"), top = makeNote("top");
    below->open();
    run(0.6f);
    waiting->enqueue(Popup::kLast);
    top->open();
    run(0.6f);
    std::vector<CCNode*> order;
    for (CCNode* child : _layer->getChildren()->as<CCNode>()) order.push_back(child);
    // The three are below, the shade and top. A popup that waits in the queue isn't a child of the
    // layer yet.
    ASSERT_EQ(order.size(), 3u);
    EXPECT_EQ(order[0], below.get());
    EXPECT_NE(dynamic_cast<CCLayerColor*>(order[1]), nullptr);
    EXPECT_EQ(order[2], top.get());
}

TEST(NativeMessagePopup, AnswersWhoAskedThoughAnotherMessageCame) {
    struct Asking : NativeMessagePopupDelegate {
        void onCancelButton() override { ++answers; }
        int answers = 0;
    };
    Canvas::open();
    // "gone" is in fact still alive, so a call that reached it after forget() would be counted.
    Asking here, gone;
    NativeMessagePopup* alerts = NativeMessagePopup::getInstance();
    for (Asking* each : {&here, &gone}) alerts->show(each, "", "Is there room now?", "OK", "", false);
    alerts->show(nullptr, "", "The game can't be saved.", "OK", "", false);
    alerts->forget(&gone);
    // Forgetting a delegate doesn't take its message away, so there are three to tap. The answers
    // arrive with makeLaterCalls().
    for (int i = 0; i < 3; ++i) overlay::tap("OK");
    os::makeLaterCalls();
    EXPECT_EQ(here.answers, 1);
    EXPECT_EQ(gone.answers, 0);
}
