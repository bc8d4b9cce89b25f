#include "support/play/Play.h"

#include <SDL.h>
#include <unistd.h>

#include <algorithm>
#include <climits>
#include <cmath>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <iomanip>
#include <map>
#include <set>
#include <sstream>
#include <thread>

#include "App/AppController.h"
#include "Content/CaseDownloadManager.h"
#include "Json/CCJSONConverter.h"
#include "Network/HTTPManager.h"
#include "Player/Player.h"
#include "Util/Endpoints.h"
#include "Util/FileUtils.h"
#include "Util/crypto.h"
#include "Util/utilsData.h"
#include "Util/utilsMath.h"
#include "cocos2d/cocos2d.h"
#include "gameserver/Accounts.h"
#include "gameserver/GameServer.h"
#include "support/installDownload.h"
#include "support/killAfterFiles.h"
#include "support/play/Sight.h"
#include "support/play/TestScenes.h"
#include "system/Application.h"
#include "system/Device.h"
#include "system/Folders.h"
#include "system/TextField.h"
#include "system/Threads.h"

using namespace cocos2d;

namespace {

using Phase = CCTouchDispatcher::Phase;

constexpr const char* kNoServer = "http://127.0.0.1:1/";
constexpr int kDrawnFrames = 6;  // one of so many, where nobody looks
constexpr auto kLongestWork = std::chrono::seconds(60);

const std::map<std::string, void (Play::*)(Step&)> kSteps = {
    {"window", &Play::window},
    {"date", &Play::date},
    {"player", &Play::player},
    {"others", &Play::others},
    {"older", &Play::older},
    {"server", &Play::server},
    {"start", &Play::start},
    {"scene", &Play::scene},
    {"wait", &Play::wait},
    {"tap", &Play::tap},
    {"hold", &Play::hold},
    {"drag", &Play::drag},
    {"pinch", &Play::pinch},
    {"search", &Play::search},
    {"sweep", &Play::sweep},
    {"comb", &Play::comb},
    {"skip", &Play::skip},
    {"wheel", &Play::wheel},
    {"type", &Play::type},
    {"press", &Play::press},
    {"run", &Play::run},
    {"expect", &Play::expect},
    {"shot", &Play::shot},
    {"background", &Play::background},
    {"foreground", &Play::foreground},
    {"computer", &Play::computer},
    {"restart", &Play::restart},
    {"kill", &Play::kill},
    {"clock", &Play::clock},
};

const std::set<std::string> kStepsBeforeTheStart = {"window", "date", "player", "others", "older", "server", "start", "scene"};

const std::map<std::string, os::TextField::Key> kKeys = {
    {"backspace", os::TextField::Key::Backspace}, {"return", os::TextField::Key::Return}, {"escape", os::TextField::Key::Escape}};

// Shows a test scene in place of the game.
class SceneApplication : public os::ApplicationDelegate {
public:
    explicit SceneApplication(const std::string& name) : _name(name) {}
    bool applicationDidFinishLaunchingWithOptions(const os::LaunchOptions&) override {
        CCEGLView* view = CCEGLView::sharedOpenGLView();
        view->setDesignResolutionSize(2048, 1536, kResolutionFixedHeight);
        CCDirector::sharedDirector()->setOpenGLView(view);
        CCDirector::sharedDirector()->runWithScene(TestScene::create(_name));
        return true;
    }

private:
    std::string _name;
};

CCPoint readPoint(Step& step) {
    const float x = step.number();
    return {x, step.number()};
}

template <class Value>
Value lookUp(const std::map<std::string, Value>& table, const std::string& name) {
    const auto found = table.find(name);
    if (found == table.end()) throw PlayFailed("\"" + name + "\" is unknown here");
    return found->second;
}

// By its path in the player's stores: "coins", "inventory.food_0". "" when there is none.
std::string getPlayerValue(const std::string& path) {
    const vorlane::Player* player = vorlane::Player::getInstance();
    for (CCDictionary* store : {player->getSettings(), player->getGameState()}) {
        CCObject* value = vorlane::utils::getObjectForPath(store, path);
        if (const auto* text = dynamic_cast<CCString*>(value)) return text->getString();
        if (!value) continue;
        CCArray* list = CCArray::create();
        list->addObject(value);
        const std::string json = vorlane::CCJSONConverter::sharedConverter()->stringFromArray(list);
        return json.substr(1, json.size() - 2);
    }
    return "";
}

// What `wait` and `expect` ask: screen NAME, popup NAME, text "...", node NAME, player KEY VALUE, each also with `no` in front; `no popup`
// alone is any.
std::function<bool()> readCondition(Step& step) {
    const bool wanted = !step.accept("no");
    const std::string kind = step.word();
    if (kind == "player") {
        const std::string key = step.word(), value = step.word();
        return [=] { return (getPlayerValue(key) == value) == wanted; };
    }
    const std::string name = kind == "popup" && !step.hasMore() ? "" : step.word();
    const auto isNamed = [name](const auto& thing) { return name.empty() || thing == name; };
    const auto isText = [name](const sight::Thing& text) { return text.name == name; };
    const std::map<std::string, std::function<bool()>> kinds = {
        {"screen", [=] { return sight::getScreen() == name; }},
        {"popup",
         [=] {
             const auto popups = sight::getPopups();
             return std::any_of(popups.begin(), popups.end(), isNamed);
         }},
        {"text",
         [=] {
             const auto texts = sight::getTexts();
             return std::any_of(texts.begin(), texts.end(), isText);
         }},
        {"node", [=] { return !sight::findNodes(name).empty(); }},
    };
    return [=, holds = lookUp(kinds, kind)] { return holds() == wanted; };
}

// The things of a name are counted from #1 in the order of drawing.
sight::Thing pick(const std::vector<sight::Thing>& things, Step& step, std::size_t usual) {
    const std::size_t number = step.hasMore() ? step.ordinal() : usual;
    if (number < 1 || number > things.size()) throw PlayFailed("there are " + std::to_string(things.size()) + " of them");
    return things[number - 1];
}

sight::Thing readThing(Step& step) {
    if (step.accept("node")) return pick(sight::findNodes(step.word()), step, 1);
    if (!step.accept("text")) return {"", readPoint(step)};
    const std::string wanted = step.word();
    std::vector<sight::Thing> texts = sight::getTexts();
    texts.erase(std::remove_if(texts.begin(), texts.end(), [&](const auto& text) { return text.name != wanted; }), texts.end());
    return pick(texts, step, texts.size());  // the top one
}

CCPoint readPlace(Step& step) { return readThing(step).middle; }

void waitForWork() {
    const auto start = std::chrono::steady_clock::now();
    while (os::BackgroundWork::isRunning()) {
        if (std::chrono::steady_clock::now() - start > kLongestWork) throw PlayFailed("a thread has worked for a minute");
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

// Waits within a frame, too, before the game hears what its threads have done: it hears the same in each run.
class Patience : public CCObject {
public:
    void update(float) override { waitForWork(); }
};

}  // namespace

// Other computers have their folders beside that of the first one.
Play::Play(Progress& progress, const std::string& shotFolder) : _progress(progress), _shotFolder(shotFolder) {
    const std::filesystem::path library = os::getLibraryPath();
    if (_progress.computer > 1) os::setLibraryPath(library.parent_path().string() + "-" + std::to_string(_progress.computer));
    ccSetLogListener([this](std::string_view line) { _hear(line); });
}
Play::~Play() {
    ccSetLogListener(nullptr);
    if (_canvas) SDL_DestroyWindow(_canvas);
}

void Play::perform(Step step) {
    const std::string name = step.word();
    const auto action = lookUp(kSteps, name);
    if (!isLaunched() && kStepsBeforeTheStart.count(name) == 0) throw PlayFailed("nothing runs yet: `start` comes first");
    const bool endsWithIt = _isToBeKilled;
    (this->*action)(step);
    step.end();
    _checkLog();
    if (endsWithIt) _kill();
}

// --- before the start

void Play::window(Step& step) {
    const float width = step.number(), height = step.number();
    _width = static_cast<int>(width);
    _height = static_cast<int>(height);
    if (!isLaunched()) return;
    _changeCanvas();
    CCEGLView::sharedOpenGLView()->setFrameSize({width, height});
}

// An off-screen window keeps the pixels that it was opened with, so the program goes on drawing in another one.
void Play::_changeCanvas() {
    SDL_Window* before = _canvas;
    _canvas = SDL_CreateWindow("", 0, 0, _width, _height, SDL_WINDOW_OPENGL);
    if (!_canvas || SDL_GL_MakeCurrent(_canvas, SDL_GL_GetCurrentContext()) != 0) throw PlayFailed(SDL_GetError());
    if (before) SDL_DestroyWindow(before);
    SDL_FlushEvent(SDL_WINDOWEVENT);  // the program would hear of them as its own
}

// The morning of another day, as in 2026-02-14.
void Play::date(Step& step) {
    std::tm day = {};
    std::istringstream text(step.word());
    if (!(text >> std::get_time(&day, "%Y-%m-%d"))) throw PlayFailed(text.str() + " is no date");
    day.tm_hour = 10;
    _startTime = timegm(&day);
}

// The file holds the player's stores by their names: {"game_state": {...}, "user_settings": {...}}.
void Play::player(Step& step) {
    using namespace vorlane;
    const std::string path = std::filesystem::absolute(step.word());
    const CCJSONConverter* converter = CCJSONConverter::sharedConverter();
    CCDictionary* stores = converter->dictionaryFromString(FileUtils::readFile(path));
    if (stores->count() == 0) throw PlayFailed("there is no player in " + path);
    _settleDailyWheel(stores);
    _settleExclusiveCases(stores);
    for (auto* name : stores->allKeys()->as<CCString>()) {
        const std::string file = FileUtils::getLibraryPath() + name->getString() + ".json";
        const bool isElsewhere = _progress.computer > 1 && name->getString() != "social";  // where nobody has played yet
        if (FileUtils::fileExists(file) || isElsewhere) continue;                          // the program starts again
        CCObject* store = stores->objectForKey(name->getString());
        auto* list = dynamic_cast<CCArray*>(store);
        const std::string text = list ? converter->stringFromArray(list) : converter->stringFromDictionary(dynamic_cast<CCDictionary*>(store));
        const std::string key = name->getString() == "social" ? "" : FileUtils::getSaveKeyPath();  // the social network's file is plain
        if (!FileUtils::writeProtectedFile(text, file, true, key)) throw PlayFailed("can't write " + file);
        if (name->getString() == "data/dl_cache") _installDownloads(dynamic_cast<CCDictionary*>(store));
    }
}

// The files of what the player has installed.
void Play::_installDownloads(CCDictionary* cache) {
    using namespace vorlane;
    const auto install = [&](const char* section, const auto& getFolder) {
        CCDictionary* installed = utils::getDictionaryForKey(cache, section, true);
        for (auto* key : installed->allKeys()->as<CCString>()) installDownload(getFolder(key->getString()));
    };
    install("installed_cases", [](const std::string& id) { return CaseDownloadManager::getCaseFolder(std::atoi(id.c_str())); });
    install("installed_cities", [](const std::string& id) { return "city_" + id + "/common/"; });
    install("installed_features", [](const std::string& name) { return "features/" + name + "/"; });
}

// The case that the player has installed is of a version that told it in another order: the file holds its graph.
void Play::older(Step& step) {
    using namespace vorlane;
    const int caseId = static_cast<int>(step.number());
    const std::string graph = step.word(), content = FileUtils::getContentUpdatePath();
    if (_progress.launch >= 0) return;  // the program starts again
    const std::string folder = content + CaseDownloadManager::getCaseFolder(caseId), file = folder + "C" + std::to_string(caseId) + ".json";
    const CCJSONConverter* converter = CCJSONConverter::sharedConverter();
    CCDictionary* story = converter->dictionaryFromString(FileUtils::readContentFile(file));
    story->setObject(converter->dictionaryFromString(FileUtils::readFile(std::filesystem::absolute(graph))), "graph");
    std::string key, password, salt, vector, text;
    crypto::makeKeyFile(key, crypto::kContentKeyPosition, password, salt, vector);
    crypto::encryptText(converter->stringFromDictionary(story), text, password, salt, vector);
    std::ofstream(content + "fuzd.hul") << key;
    std::ofstream(file) << text;
    std::filesystem::remove(folder + "version");
}

void Play::server(Step& step) {
    if (step.accept("late")) return vorlane::HTTPManager::setLateness(step.number());
    vorlane::HTTPManager::setLateness(0);
    _hasServer = !step.accept("off");
    Faults faults;
    if (_hasServer && step.accept("cut")) faults.cutAfter = static_cast<std::size_t>(step.number()) << 20;  // a file ends after so many MB
    else if (_hasServer) step.accept("on");
    if (isLaunched()) _startOrStopServer();
    if (_server) _server->setFaults(faults);
}

// The map opens the daily wheel by itself, in the way of most plays. A player who is to turn it has a "dailybonus_claim_time" of 0.
void Play::_settleDailyWheel(CCDictionary* stores) {
    using namespace vorlane;
    const int now = static_cast<int>(_startTime), today = now / 86400;
    CCDictionary* settings = utils::getDictionaryForKey(stores, "user_settings", true);
    if (!settings->objectForKey("dailybonus_claim_time")) settings->setObject(CCInteger::create(now), "dailybonus_claim_time");
    const std::string id = utils::getStringForKey(utils::getDictionaryForKey(utils::getDictionaryForKey(stores, "social"), "me"), "id");
    const Accounts accounts(_getServerFolder() + "/players");
    if (!id.empty() && accounts.read(id).empty()) accounts.write(id, {{"daily_bonus", {{"date", today}, {"day", 1}, {"collected", 1}}}});
}

// The same holds for the news of a special case, which a player with a "premium_last_case_released" of 0 hears.
void Play::_settleExclusiveCases(CCDictionary* stores) {
    using namespace vorlane;
    constexpr int kLaterCase = 9999;
    CCDictionary* settings = utils::getDictionaryForKey(stores, "user_settings", true);
    if (!settings->objectForKey("premium_last_case_released")) settings->setObject(CCInteger::create(kLaterCase), "premium_last_case_released");
}

// Its players lie beside the game's own files and last as long.
std::string Play::_getServerFolder() {
    const std::filesystem::path library = os::getLibraryPath();
    return library.parent_path().parent_path() / "server";
}

// Other players of the server, by their ids: {"1235": {"game_state": {...}}}.
void Play::others(Step& step) {
    const std::string path = step.word();
    if (_progress.launch >= 0) return;  // the program starts again, and they have gone on
    const nlohmann::json players = nlohmann::json::parse(vorlane::FileUtils::readFile(std::filesystem::absolute(path)), nullptr, false);
    if (!players.is_object()) throw PlayFailed("there are no players in " + path);
    Accounts(_getServerFolder() + "/players").addPlayers(players);
}

void Play::_startOrStopServer() {
    _server.reset();
    if (_hasServer) {
        const std::string files = vorlane::FileUtils::getBundlePath() + "../server";  // as packed for play
        _server = std::make_unique<GameServer>(_getServerFolder() + "/players", files, 0, [] { return os::getTimeMillis() / 1000; });
    }
    vorlane::useServer(_server ? _server->getAccess() : kNoServer);
}

// With the link that the player has opened, if any; not when it starts again.
void Play::start(Step& step) {
    const std::string link = step.hasMore() ? step.word() : "";
    if (_progress.launch < 0) _link = link;
    _open(std::make_unique<vorlane::AppController>());
}

void Play::scene(Step& step) { _open(std::make_unique<SceneApplication>(step.word())); }

void Play::_open(std::unique_ptr<os::ApplicationDelegate> application) {
    if (isLaunched()) throw PlayFailed("the program runs already");
    vorlane::utils::seedRandom(1);
    CCDirector::sharedDirector()->setClock([this] { return _progress.seconds.load(); });
    os::setTime([this] { return (_startTime + _progress.clockError) * 1000 + static_cast<int64_t>(_progress.seconds * 1000); });
    _startOrStopServer();
    os::WindowOptions options;
    options.width = _width;
    options.height = _height;
    options.offscreen = true;
    _application = std::move(application);
    if (!os::open(options, {_link, ""}, *_application)) throw PlayFailed("the program does not start");
    if (!_frameWatch) CCDirector::sharedDirector()->getScheduler()->scheduleUpdateForTarget(autoreleased(new Patience), INT_MAX, false);
}

// --- frames

void Play::_frame(bool looked) {
    waitForWork();
    _progress.seconds = _progress.seconds + _frameLength;
    // Few of the frames that nobody looks at are drawn, and those for one pixel only.
    CCDirector::sharedDirector()->setDrawing(looked || _frameWatch || ++_frames % kDrawnFrames == 0);
    looked ? glDisable(GL_SCISSOR_TEST) : glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 1, 1);
    bool goesOn = false;
    _runGame([&] { goesOn = os::frame(); });
    if (_frameWatch) _frameWatch(std::exchange(_frameTime, {}));
    if (!goesOn) throw PlayFailed("the program has ended");
}

void Play::_runGame(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    _isGameRunning = true;
    work();
    _isGameRunning = false;
    _frameTime += std::chrono::steady_clock::now() - start;
}

// --- what the game says of itself

// Only its own words count: the driver looks for pictures by names that may not be there yet.
void Play::_hear(std::string_view line) {
    if (!_isGameRunning) return;
    for (const char* complaint : {"no sprite frame is named", "no text is named", "Assert failed", "unknown_action"}) {
        if (line.find(complaint) == std::string_view::npos) continue;
        const std::lock_guard<std::mutex> lock(_complaintsMutex);
        _complaints += "\n  " + std::string(line);
    }
}

void Play::_checkLog() {
    const std::lock_guard<std::mutex> lock(_complaintsMutex);
    if (!_complaints.empty()) throw PlayFailed("the game complains:" + std::exchange(_complaints, ""));
}

// --- time

void Play::_runUntil(const std::function<bool()>& condition, float seconds) {
    const double end = _progress.seconds + seconds;
    while (!condition()) {
        if (_progress.seconds >= end) throw PlayFailed("it did not come");
        _frame();
    }
}

void Play::_run(float seconds) {
    const double end = _progress.seconds + seconds;
    while (_progress.seconds < end) _frame();
}

void Play::run(Step& step) { _run(step.number()); }

// The computer's clock is set, by so many seconds; the player's time goes on.
void Play::clock(Step& step) { _progress.clockError += static_cast<int64_t>(step.number()); }

void Play::wait(Step& step) {
    const auto condition = readCondition(step);
    _runUntil(condition, step.number());
}

void Play::expect(Step& step) {
    if (!readCondition(step)()) throw PlayFailed("it is not so");
}

// --- what a user does

void Play::_touch(CCTouchDispatcher::Phase phase, const CCPoint& point) {
    if (phase == Phase::Began) _lastTap = point;
    CCAutoreleasePool pool;
    const CCDirector* director = CCDirector::sharedDirector();
    _runGame([&] { director->getTouchDispatcher()->handleFingers(phase, {{0, director->convertToUI(point)}}); });
    _frame();
}

// A text or node that is on its way is waited for: until it is there, lies still and hears touches. Not so with "now" in front.
CCPoint Play::_awaitPlace(Step& step) {
    constexpr double kLongest = 20;
    const long stillFrames = std::max(2L, std::lround(0.1 / _frameLength));
    const auto stillWay = static_cast<float>(60 * _frameLength);  // a frame
    const double end = _progress.seconds + kLongest;
    CCPoint before;
    for (long still = 0; _progress.seconds < end; _frame()) {
        Step attempt = step;
        sight::Thing thing;
        try {
            thing = readThing(attempt);
        } catch (const PlayFailed&) {
            still = 0;
            continue;
        }
        still = thing.hearsTouches && thing.middle.getDistance(before) < stillWay ? still + 1 : 0;
        before = thing.middle;
        if (still < stillFrames) continue;
        step = attempt;
        return thing.middle;
    }
    readThing(step);  // tells what is missing
    throw PlayFailed("it moves, or hears no touches");
}

void Play::tap(Step& step) {
    const bool waits = step.isNext("text") || step.isNext("node");
    step.accept("now");
    const CCPoint point = waits ? _awaitPlace(step) : readPlace(step);
    constexpr float kDoubleClickTime = 0.5f, kDoubleClickWay = 30;
    if (waits && point.getDistance(_lastTap) <= kDoubleClickWay) _run(kDoubleClickTime);
    _touch(Phase::Began, point);
    _touch(Phase::Ended, point);
}

// The finger stays down: `background` takes it away, as a window that loses the focus does.
void Play::hold(Step& step) { _touch(Phase::Began, readPlace(step)); }

void Play::_moveFinger(const CCPoint& from, const CCPoint& to, float seconds) {
    const int moves = std::max(1, static_cast<int>(seconds / _frameLength));
    for (int i = 1; i <= moves; ++i) _touch(Phase::Moved, from + (to - from) * (static_cast<float>(i) / moves));
}

void Play::_drag(const CCPoint& from, const CCPoint& to, float seconds) {
    _touch(Phase::Began, from);
    _moveFinger(from, to, seconds);
    _touch(Phase::Ended, to);
}

void Play::drag(Step& step) {
    const float fromX = step.number(), fromY = step.number(), toX = step.number(), toY = step.number();
    _drag({fromX, fromY}, {toX, toY}, step.number());
}

// Two fingers beside a place: so far from it at first and at last. They come and go one after the other, as fingers do.
void Play::pinch(Step& step) {
    const CCPoint middle = readPoint(step);
    const float from = step.number(), to = step.number(), seconds = step.number();
    const CCDirector* director = CCDirector::sharedDirector();
    const auto touch = [&](Phase phase, std::initializer_list<int> fingers, float distance) {
        std::vector<CCTouchDispatcher::Finger> places;
        for (const int finger : fingers) {
            places.push_back({finger, director->convertToUI(middle + CCPoint(finger == 0 ? -distance : distance, 0))});
        }
        CCAutoreleasePool pool;
        _runGame([&] { director->getTouchDispatcher()->handleFingers(phase, places); });
        _frame();
    };
    for (const int finger : {0, 1}) touch(Phase::Began, {finger}, from);
    const int moves = std::max(1, static_cast<int>(seconds / _frameLength));
    for (int i = 1; i <= moves; ++i) touch(Phase::Moved, {0, 1}, from + (to - from) * static_cast<float>(i) / static_cast<float>(moves));
    for (const int finger : {0, 1}) touch(Phase::Ended, {finger}, to);
}

// One finger takes hold at a place, and goes to and fro over a rectangle: its corners, the number of rows, and the time for each.
void Play::sweep(Step& step) {
    const CCPoint hold = readPoint(step), from = readPoint(step), to = readPoint(step);
    const int rows = static_cast<int>(step.number());
    const float seconds = step.number();
    CCPoint finger = hold;
    _touch(Phase::Began, finger);
    for (int row = 0; row < rows; ++row) {
        const float y = from.y + (to.y - from.y) * static_cast<float>(row) / static_cast<float>(std::max(1, rows - 1));
        for (const float x : {row % 2 == 0 ? from.x : to.x, row % 2 == 0 ? to.x : from.x}) {
            _moveFinger(finger, {x, y}, seconds);
            finger = {x, y};
        }
    }
    _touch(Phase::Ended, finger);
}

// Taps the places of a grid one after another, until a popup comes: its corners, columns and rows, and the pause after each. With
// "to" and a place, what lies there is dragged to it.
void Play::comb(Step& step) {
    constexpr float kDragTime = 0.2f;
    const CCPoint from = readPoint(step), to = readPoint(step);
    const int columns = static_cast<int>(step.number()), rows = static_cast<int>(step.number());
    const float pause = step.number();
    const bool drags = step.accept("to");
    const CCPoint end = drags ? readPoint(step) : CCPoint();
    for (int i = 0; i < columns * rows && sight::getPopups().empty(); ++i) {
        const float right = static_cast<float>(i % columns) / static_cast<float>(std::max(1, columns - 1));
        const float down = static_cast<float>(i / columns) / static_cast<float>(std::max(1, rows - 1));
        const CCPoint place(from.x + (to.x - from.x) * right, from.y + (to.y - from.y) * down);
        _drag(place, drags ? end : place, drags ? kDragTime : 0);
        _run(pause);
    }
}

// Taps through talks, popups and results until a screen is there and nothing covers it: "skip to SCREEN SECONDS".
void Play::skip(Step& step) {
    static const std::set<std::string> kWords{"Skip", "CONTINUE", "Continue"};
    step.accept("to");
    const std::string screen = step.word();
    const double end = _progress.seconds + step.number();
    const int most = step.accept("past") ? static_cast<int>(step.number()) : INT_MAX;
    std::set<std::string> told;
    while (sight::getScreen() != screen || !sight::getPopups().empty()) {
        if (_progress.seconds >= end) throw PlayFailed("it did not come");
        const std::vector<std::string> popups = sight::getPopups();
        told.insert(popups.begin(), popups.end());
        if (static_cast<int>(told.size()) > most) throw PlayFailed("more popups than that come in a row");
        if (!popups.empty() && popups.back() == "AlertView") os::TextField::press(os::TextField::Key::Escape);
        const std::vector<sight::Thing> texts = sight::getTexts();
        const auto found = std::find_if(texts.rbegin(), texts.rend(), [](const sight::Thing& text) { return kWords.count(text.name) > 0; });
        if (found != texts.rend()) _drag(found->middle, found->middle, 0);
        _run(1);
    }
}

// Finds so many of the things that the scene asks for, or all of them, about one a second, and reads what is said of clues. Where the picture
// is so large that the next one isn't seen, it gets smaller first.
void Play::search(Step& step) {
    constexpr float kPause = 1, kDragTime = 0.3f, kSmallest = -8;
    const bool all = step.accept("all");
    for (int left = all ? 1 : static_cast<int>(step.number()); left > 0; left -= !all) {
        std::vector<CCPoint> places = sight::getNextFind();
        if (!places.empty() && !sight::isInScene(places.front())) {
            const CCSize window = CCDirector::sharedDirector()->getWinSize();
            _turnWheel({window.width / 2, window.height / 2}, {0, kSmallest});
            _run(kPause);
            places = sight::getNextFind();
        }
        if (places.empty() && all) return;
        if (places.empty()) throw PlayFailed("nothing is left to find");
        _drag(places.front(), places.back(), places.size() > 1 ? kDragTime : 0);
        _run(kPause);
        if (!sight::isScenePaused()) continue;
        _runUntil([] { return !sight::getPopups().empty(); }, 5);
        _run(kPause);
        Step button(step.getLine(), "text CONTINUE");
        const CCPoint place = readPlace(button);
        _drag(place, place, 0);
        _run(kPause);
    }
}

void Play::wheel(Step& step) {
    const CCPoint place = readPoint(step);
    const float notches = step.number();
    _turnWheel(place, step.accept("sideways") ? CCPoint(notches, 0) : CCPoint(0, notches));
}

// By one notch after another, ten a second.
void Play::_turnWheel(const CCPoint& place, const CCPoint& notches) {
    const CCDirector* director = CCDirector::sharedDirector();
    const float turns = std::ceil(notches.getLength());
    for (float i = 0; i < turns; ++i) {
        CCAutoreleasePool pool;
        director->getTouchDispatcher()->handleWheel(director->convertToUI(place), notches / turns);
        _run(0.1f);
    }
}

void Play::type(Step& step) {
    CCAutoreleasePool pool;
    os::TextField::type(step.word());
    _frame();
}

void Play::press(Step& step) {
    CCAutoreleasePool pool;
    os::TextField::press(lookUp(kKeys, step.word()));
    _frame();
}

// --- pictures

void Play::shot(Step& step) { shoot(step.word()); }

void Play::shoot(const std::string& name) {
    CCTextureCache::sharedTextureCache()->finishLoading();
    _frame(true);
    const CCSize size = CCEGLView::sharedOpenGLView()->getFrameSize();
    const int width = static_cast<int>(size.width), height = static_cast<int>(size.height), row = width * 4;
    std::vector<unsigned char> pixels(static_cast<std::size_t>(row * height));
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    for (int y = 0; y < height / 2; ++y) {
        std::swap_ranges(pixels.begin() + y * row, pixels.begin() + (y + 1) * row, pixels.begin() + (height - 1 - y) * row);
    }
    CCImage image;
    image.initWithImageData(pixels.data(), static_cast<int>(pixels.size()), CCImage::kFmtRawData, width, height);
    const std::string path = _shotFolder + "/" + name + ".png";
    if (!image.saveToFile(path, true)) throw PlayFailed("can't write " + path);
}

// --- the life of the program

void Play::background(Step&) {
    CCAutoreleasePool pool;
    os::setInBackground(true);
}

void Play::foreground(Step&) {
    CCAutoreleasePool pool;
    os::setInBackground(false);
}

// Where the player can log in, but has not played yet.
void Play::computer(Step& step) {
    _progress.computer = static_cast<int>(step.number());
    _progress.restarts = true;
}

void Play::restart(Step&) { _progress.restarts = true; }

// With a number: during the next step, after so many files, or at its end.
void Play::kill(Step& step) {
    if (!step.hasMore()) _kill();
    _isToBeKilled = true;
    killAfterFiles(static_cast<int>(step.number()), [this] { _progress.restarts = true; });
}

void Play::_kill() {
    _progress.restarts = true;
    _exit(0);
}
