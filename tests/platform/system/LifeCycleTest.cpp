/*
 * Feeds window reports to os::LifeCycle in many orders and compares what its delegate hears. Diary
 * appends a word for each call, so one string shows both the calls and their order. Repeated or
 * contradictory reports must still give a proper sequence.
 */
#include "system/LifeCycle.h"

#include <gtest/gtest.h>

#include <map>
#include <string>
#include <vector>

namespace {

// Writes down what it is told.
struct Diary : os::ApplicationDelegate {
    std::string text;
    bool wantsUrl = true;

    // The comma operator appends first and then returns wantsUrl, which decides whether the launch
    // address is opened afterwards.
    bool applicationDidFinishLaunchingWithOptions(const os::LaunchOptions&) override { return text += "launched ", wantsUrl; }
    bool applicationOpenURL(const std::string& url) override { return text += url + " ", true; }
    void applicationWillResignActive() override { text += "resign "; }
    void applicationDidBecomeActive() override { text += "active "; }
    void applicationDidEnterBackground() override { text += "background "; }
    void applicationWillEnterForeground() override { text += "foreground "; }
    void applicationWillTerminate() override { text += "terminate "; }
};

// Names for the reports, so that a case can be a list of words and a failure can print it.
const std::map<std::string, void (*)(os::LifeCycle&)> kReports = {
    {"blur", [](os::LifeCycle& life) { life.setActive(false); }},
    {"focus", [](os::LifeCycle& life) { life.setActive(true); }},
    {"hide", [](os::LifeCycle& life) { life.setInBackground(true); }},
    {"show", [](os::LifeCycle& life) { life.setInBackground(false); }},
    {"close", [](os::LifeCycle& life) { life.end(); }},
};

}  // namespace

TEST(LifeCycle, TellsInTheSameOrderWhateverTheWindowReports) {
    // For blur, hide, focus, show, focus: blur gives "resign", hide gives "background", the focus
    // while hidden gives nothing, show gives "foreground active", and the last focus changes
    // nothing. Closing goes through whichever of resign and background has not been told yet, then
    // terminates.
    const struct {
        std::vector<std::string> reports;
        std::string told;
    } cases[] = {
        {{"focus", "show"}, ""},
        {{"blur", "blur", "focus"}, "resign active "},
        {{"hide", "show"}, "resign background foreground active "},
        {{"blur", "hide", "focus", "show", "focus"}, "resign background foreground active "},
        {{"hide", "blur", "show"}, "resign background foreground active "},
        {{"close"}, "resign background terminate "},
        {{"blur", "close"}, "resign background terminate "},
        {{"hide", "close"}, "resign background terminate "},
    };
    for (const auto& c : cases) {
        Diary diary;
        os::LifeCycle life(diary);
        life.start({});
        EXPECT_EQ("launched active ", diary.text);
        // Forgets the start, so that just the effect of the reports is compared.
        diary.text.clear();
        for (const std::string& report : c.reports) kReports.at(report)(life);
        EXPECT_EQ(c.told, diary.text) << testing::PrintToString(c.reports);
    }
}

TEST(LifeCycle, OpensTheLaunchsAddressUnlessTheLaunchDealtWithIt) {
    for (const bool wantsUrl : {true, false}) {
        Diary diary;
        diary.wantsUrl = wantsUrl;
        os::LifeCycle(diary).start({"game://gift", ""});
        EXPECT_EQ(wantsUrl ? "launched game://gift active " : "launched active ", diary.text);
    }
}
