/*
 * Starts a GameServer on temporary folders and speaks to it over HTTP with signed batches of
 * calls. The fixture's call wraps one action, post signs and sends it, and the answer comes back
 * as JSON. Accounts come from a player's first calls or are written beforehand with
 * Accounts::addPlayers. The server takes the time from the fixture's now, so a test moves the days
 * by changing it. Some tests leave the network out and use Accounts, dailySpin or stickerPacks
 * directly.
 */
#include "gameserver/GameServer.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/wait.h>
#include <unistd.h>
#include <algorithm>

#include <nlohmann/json.hpp>
#include <set>
#include <thread>

#include "Util/crypto.h"
#include "Util/utilsBits.h"
#include "gameserver/Accounts.h"
#include "gameserver/StickerPacks.h"
#include "gameserver/calendar.h"
#include "gameserver/dailySpin.h"
#include "support/TemporaryFolders.h"
#include "support/killAfterFiles.h"

using nlohmann::json;

namespace {

// The order of the members matters: server needs folders and now, access and address come from the
// server, and key and client are cut from those. Members die in reverse, so the client is gone
// before the server, and the folders outlast both.
class GameServerTest : public testing::Test {
protected:
    // What the server answers to one signed call, or its refusal.
    json call(const std::string& action, const json& params) {
        const json request = {{"batch", {{{"id", 1}, {"action", action}, {"params", params}}}}, {"nonce", "x"}};
        const json reply = post(request.dump());
        // A refused call has no response, so its whole entry in the batch is returned. A refused
        // request has no batch and is handed on as it is, be it an object with an error or a bare
        // status number.
        return reply.contains("batch") ? reply["batch"][0].value("response", reply["batch"][0]) : reply;
    }

    json post(const std::string& request, const std::string& signature = "") {
        const std::string form = "query=" + vorlane::crypto::signPayload(request, signature.empty() ? key : signature);
        const auto reply = client.Post("/bridge.php", headers, form, "application/x-www-form-urlencoded");
        // A status other than 200 becomes a JSON number, and 0 means that no reply came at all. A
        // body that isn't JSON gives a discarded value instead of an exception.
        return reply && reply->status == 200 ? json::parse(reply->body, nullptr, false) : json(reply ? reply->status : 0);
    }

    static constexpr int kDay = 86400;
    const TemporaryFolders folders;
    // One hour after a midnight in UTC, so now / kDay is 20000 and adding kDay moves on by exactly
    // one day.
    int64_t now = 20000 * kDay + 3600;
    // The clock captures this and reads now whenever it is asked, so a test may change the time
    // while the server runs.
    GameServer server{folders.library + "players", folders.shipped, 0, [this] { return now; }};
    const std::string access = server.getAccess(), address = server.getAddress();
    // access begins with the address and one more character; the rest is the key.
    const std::string key = access.substr(address.size() + 1);
    // The last character of the address is dropped, because each path brings its own slash.
    httplib::Client client{address.substr(0, address.size() - 1)};
    httplib::Headers headers;
};

// nest(2) is [[1]]. json::array adds a level for sure, where bare braces around one value could be
// taken for a copy.
json nest(int levels) {
    json value = 1;
    for (int i = 0; i < levels; ++i) value = json::array({value});
    return value;
}

TEST_F(GameServerTest, HearsOnlyTheGameThatWasStartedWithIt) {
    const std::string request = R"({"batch":[]})";
    EXPECT_TRUE(post(request).contains("batch"));
    EXPECT_EQ(post(request, "another key")["error"]["code"], "signature");
    // The signature is right each time, so the 403 comes from the header alone.
    for (const auto& [name, value] : {std::pair("Host", "thistlegrove.example"), {"Origin", "http://thistlegrove.example"}, {"Origin", "null"}}) {
        headers = {{name, value}};
        EXPECT_EQ(post(request), 403) << value;
    }
}

// The game may end before it has saved the first answer.
TEST_F(GameServerTest, ATicketBringsTheSameGiftAgain) {
    call("syncGameState", {{"fb_id", "1"}, {"game_state", json::object()}});
    call("syncGameState", {{"fb_id", "2"}, {"game_state", json::object()}});
    call("sendMessages", {{"fb_id", "2"}, {"kind", 0}, {"recipients", {"1"}}});
    // Counts the gifts in the answer. Only one message was sent, so a second call with ticket a
    // must repeat the first answer, while b asks anew and finds nothing left.
    const auto accept = [this](const std::string& ticket) {
        return call("acceptMessages", {{"fb_id", "1"}, {"messages", {1}}, {"ticket", ticket}})["messages"].size();
    };
    EXPECT_EQ(accept("a"), 1u);
    EXPECT_EQ(accept("a"), 1u);
    EXPECT_EQ(accept("b"), 0u);
}

// A gift that leaves one account for another is neither lost nor doubled.
TEST(Accounts, AreWrittenTogetherOrNotAtAll) {
    const TemporaryFolders folders;
    const std::string folder = folders.library + "players";
    // One pass for each point at which the server may die. Both accounts must have the new round
    // even after the first file, so that file has to be enough to complete the rest.
    for (int files = 1; files <= 4; ++files) {
        SCOPED_TRACE("killed after " + std::to_string(files) + " files");
        const pid_t server = fork();
        if (server == 0) {
            const Accounts accounts(folder);
            killAfterFiles(files);
            accounts.writeTogether([&] {
                for (const char* id : {"1", "2"}) accounts.write(id, {{"round", files}});
            });
            // Reached only if fewer files were written than counted; the status is then 1 and the
            // parent's check fails. _exit keeps the child from going on with the test.
            _exit(1);
        }
        int result = 0;
        waitpid(server, &result, 0);
        ASSERT_EQ(result, 0);
        const Accounts accounts(folder);
        EXPECT_EQ(accounts.read("1")["round"], files);
        EXPECT_EQ(accounts.read("2")["round"], files);
    }
    const Accounts accounts(folder);
    // Nothing hinders the file of account 1, yet the failure at account 2 must hold for both:
    // account 1 keeps round 4 from the last pass and doesn't become the empty object.
    std::filesystem::create_directory(folder + "/" + vorlane::crypto::sha1HexOfString("2") + ".json.new");  // in the way, like a full disk
    EXPECT_ANY_THROW(accounts.writeTogether([&] {
        for (const char* id : {"1", "2"}) accounts.write(id, json::object());
    }));
    EXPECT_EQ(accounts.read("1")["round"], 4);
}

TEST_F(GameServerTest, OutlivesStrangeCalls) {
    // Numbers at and far beyond the edge of int, from which the other player's list of teammates
    // still has to be made.
    const json game = {{"tutorial_mode", 0}, {"rank", 2147483647}, {"level", 1e300}};
    call("syncGameState", {{"fb_id", "1"}, {"game_state", game}});
    EXPECT_TRUE(call("getTeammates", {{"fb_id", "2"}}).is_array());
    // The smallest int, as text; its positive counterpart doesn't fit into an int.
    call("reclaimDailySpin", {{"fb_id", "1"}, {"refresh_wheel", 1}, {"spin_count", "-2147483648"}});
    // Fifty levels are still taken and 200 refuse the whole request, so the limit lies in between.
    EXPECT_TRUE(call("syncGameState", {{"fb_id", "1"}, {"game_state", {{"x", nest(50)}}}}).contains("level_max"));
    EXPECT_EQ(call("syncGameState", {{"fb_id", "1"}, {"game_state", {{"x", nest(200)}}}})["error"]["code"], "signature");
    // Never closed and very deep: a parser that calls itself for each bracket could run out of
    // stack.
    const std::string deep(200000, '[');
    EXPECT_EQ(post(R"({"batch":)" + deep)["error"]["code"], "signature");
    EXPECT_EQ(client.Get("/parameters/" + std::string(30000, 'a'))->status, 414);
}

TEST_F(GameServerTest, AnAccountKeepsItsGameAndWhatWasSentLast) {
    constexpr int kAda = 1000, kBrother = 2000;  // when their games were created
    // missing is the experience up to the next level, so less of it means further. afterMax
    // decides where level and missing are equal, as at the last level.
    const auto game = [](int creation, int number, const char* ticket, int level, int missing, int afterMax, int coins) {
        return json{{"creation_time_ios", creation}, {"state_number", number},         {"state_ticket", ticket}, {"level", level},
                    {"xp_for_level_up", missing},    {"xp_after_level_max", afterMax}, {"coins", coins}};
    };
    // These have the same number and ticket and are told apart by state_count: the stored one has
    // 2, so 1 is late and 3 is newer. The coins show which state an answer carries.
    json first = game(kAda, 0, "a", 30, 5, 20, 300), earlier = game(kAda, 0, "a", 30, 5, 20, 900), later = game(kAda, 0, "a", 30, 5, 20, 100);
    first["state_count"] = 2;
    earlier["state_count"] = 1;
    later["state_count"] = 3;
    // opened has another ticket than first but no progress, and paid adds a delivered purchase,
    // which lets it replace a state although it is no further. begun is the stored game for the
    // last case, still in the tutorial.
    json begun = first, opened = game(kAda, 0, "b", 30, 5, 20, 300), paid = game(kAda, 0, "b", 30, 5, 20, 900);
    begun["tutorial_mode"] = 1;
    opened["replay_cases"] = json::object();
    paid["delivered_purchases"] = {{"17", true}};
    // A taken state raises the number from 1 to 2. The same state keeps the number and brings no
    // game back; a refused one keeps it and brings the stored game.
    enum Outcome { kTaken, kSame, kRefused };
    const struct {
        const char* what;
        // The server numbers the stored state 1. A sent 1 follows it, 3 is ahead of a server that
        // has lost some, and 0 comes from a copy that hasn't seen the answer. With 0 the ticket
        // tells a repeated sending, a, from another copy, b.
        json stored, sent;
        Outcome outcome;
    } cases[] = {
        {"the next state, after a purchase", first, game(kAda, 1, "b", 30, 5, 20, 100), kTaken},
        {"the next state, after an answer that was lost", first, later, kTaken},
        {"an earlier state, which was late", first, earlier, kRefused},
        {"the next state, after the server has lost some", first, game(kAda, 3, "b", 30, 5, 20, 100), kTaken},
        {"a copy without the latest state, as far", first, game(kAda, 0, "b", 30, 5, 20, 900), kRefused},
        {"such a copy, behind by a level", first, game(kAda, 0, "b", 29, 1, 90, 900), kRefused},
        {"such a copy, further by a level", first, game(kAda, 0, "b", 31, 300, 0, 900), kTaken},
        {"such a copy, further by experience", first, game(kAda, 0, "b", 30, 4, 0, 900), kTaken},
        {"such a copy, further at the last level", first, game(kAda, 0, "b", 30, 5, 21, 900), kTaken},
        {"such a copy, as far, with a purchase", first, paid, kTaken},
        {"such a copy, but nothing has changed", first, opened, kSame},
        {"another game, further", first, game(kBrother, 1, "a", 60, 5, 0, 900), kRefused},
        {"another game, while the account's is in the tutorial", begun, game(kBrother, 0, "b", 2, 5, 0, 900), kTaken},
    };
    int id = 0;
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // A new player for each case, or the number would go on from the case before.
        const std::string player = std::to_string(++id);
        EXPECT_EQ(call("syncGameState", {{"fb_id", player}, {"game_state", each.stored}})["state_number"], 1);
        const json reply = call("syncGameState", {{"fb_id", player}, {"game_state", each.sent}});
        EXPECT_EQ(reply["state_number"], each.outcome == kTaken ? 2 : 1);
        // A refusal must bring the stored 300 coins. Without a game_state in the reply both
        // fallbacks apply and give 0, as the other two outcomes expect.
        EXPECT_EQ(reply.value("game_state", json::object()).value("coins", 0), each.outcome == kRefused ? 300 : 0);
    }
}

// They have a clock in place of a number, and some no time of creation.
TEST_F(GameServerTest, TakesOverAccountsOfEarlierVersions) {
    const json stored = {{"last_save", 9}, {"level", 3}, {"coins", 5}}, newer = {{"creation_time_ios", 0}, {"level", 3}, {"coins", 2}};
    Accounts(folders.library + "players").addPlayers({{"1", {{"game_state", stored}}}});
    // A creation time of 0 has to match an account that has none. So behind is the same game and
    // refused for its lower level, while other, with 7, is a different game and refused in spite
    // of its higher one.
    const json other = {{"creation_time_ios", 7}, {"level", 4}}, behind = {{"creation_time_ios", 0}, {"level", 2}};
    for (const json& sent : {other, behind}) {
        EXPECT_EQ(call("syncGameState", {{"fb_id", "1"}, {"game_state", sent}})["game_state"]["coins"], 5);
    }
    // As far as the stored game, so it is taken and gets the first number; the refusals before it
    // must not have used one up.
    EXPECT_EQ(call("syncGameState", {{"fb_id", "1"}, {"game_state", newer}})["state_number"], 1);
}

TEST_F(GameServerTest, AStrangeProfileLeavesTheOthersTheirTeammates) {
    // A list where an object belongs. Player 1 still has to appear as a teammate, but is left out
    // of the people that others see.
    call("getPeople", {{"fb_id", "1"}, {"profile", json::array({"Ann"})}});
    call("syncGameState", {{"fb_id", "1"}, {"game_state", {{"level", 3}}}});
    EXPECT_EQ(call("getTeammates", {{"fb_id", "2"}}).size(), 1u);
    EXPECT_EQ(call("getPeople", {{"fb_id", "2"}, {"profile", json::object()}})["people"], json::array());
}

TEST_F(GameServerTest, ResidentsAnswerAtOnceAndOnceADay) {
    const json cora = {{"profile", {{"name", "Cora"}}}, {"answers", true}};
    Accounts(folders.library + "players")
        .addPlayers({{"cora", cora}, {"tobias", {{"profile", {{"name", "Tobias"}}}, {"answers", true}, {"celebrates", "rank_up"}}}});
    call("getPeople", {{"fb_id", "1"}, {"profile", {{"name", "Me"}}}});
    const auto send = [&](int kind) { return call("sendMessages", {{"fb_id", "1"}, {"kind", kind}, {"recipients", {"cora", "tobias"}}}); };
    // Reads the waiting messages and accepts them, so the next call shows only what has come
    // since. Each is given as sender and kind, such as "cora 0".
    const auto takePost = [&] {
        json ids = json::array(), post = json::array();
        const json reply = call("getMessages", {{"fb_id", "1"}});
        for (const json& message : reply["messages"]) {
            ids.push_back(message["id"]);
            post.push_back(message["from"].get<std::string>() + " " + message["kind"].dump());
        }
        call("acceptMessages", {{"fb_id", "1"}, {"messages", ids}});
        return post;
    };
    const json both = {"cora", "tobias"};
    EXPECT_EQ(send(1), json({{"arrived", 2}, {"served", both}}));  // asks for energy
    EXPECT_EQ(takePost(), json({"cora 0", "tobias 0"}));
    // The second request of the day brings nothing, yet both still count as served.
    EXPECT_EQ(send(1), json({{"arrived", 0}, {"served", both}}));
    EXPECT_EQ(takePost(), json::array());
    send(2);
    EXPECT_EQ(call("getReports", {{"fb_id", "1"}})["reports"], both);

    // One resident answers each piece of news: cora the first, tobias the second, and the third on
    // the same day finds nobody left.
    EXPECT_EQ(send(5)["served"], json({"cora"}));  // good news
    EXPECT_EQ(takePost(), json({"cora 5"}));
    send(5);
    EXPECT_EQ(takePost(), json({"tobias 7"}));  // he likes chips
    send(6);
    EXPECT_EQ(takePost(), json::array());
    now += kDay;
    send(6);
    EXPECT_EQ(takePost(), json({"cora 6"}));

    // The clock has moved by one day, so the key ends in 20001.
    const std::string today = std::to_string(now / kDay);
    const json link = {{"fb_id", "1"}, {"friend_id", "cora"}, {"reward_key", "cora-" + today}};
    const json gift = call("consumeReward", link);
    EXPECT_EQ(gift["type"], 0);
    EXPECT_EQ(call("consumeReward", link)["error"], "ALREADY_CONSUMED");
    const json thanks = {{"fb_id", "1"}, {"kind", 3}, {"reward_key", gift["compensation_key"]}, {"recipients", {"cora"}}};
    // The clock moves on after the first thanks, so the silence in the second round comes from the
    // used key and not from a limit for the day.
    for (const json& answer : {json({"cora 3"}), json::array()}) {  // once for each gift
        call("sendMessages", thanks);
        EXPECT_EQ(takePost(), answer);
        now += kDay;
    }
}

// The same news may come twice, as after a restart or from another computer; and a link opens the same gift as the letter.
TEST_F(GameServerTest, AGiftIsOpenedOnceByEachPlayer) {
    const json resident = {{"profile", {{"name", "Cora"}}}, {"answers", true}};
    Accounts(folders.library + "players").addPlayers({{"a", resident}, {"b", resident}});
    for (const char* id : {"1", "2", "3"}) call("syncGameState", {{"fb_id", id}, {"game_state", json::object()}});
    const auto ask = [&](const std::string& type, bool hasRankUp) {
        return call("getRewardKeys", {{"fb_id", "1"}, {"type", type}, {"level", "5"}, {"hasRankUp", hasRankUp}});
    };
    // A new level that is also a new rank has two keys. They must stay the same when asked for
    // again, or repeated news would carry a new gift; progress gets a new key each time.
    const json keys = ask("level_up", true);
    EXPECT_EQ(keys.size(), 2u);
    EXPECT_EQ(ask("level_up", true), keys);
    EXPECT_NE(ask("progress", false), ask("progress", false));

    // Moves the clock first, so a resident who stays silent does so because of the key and not
    // because of the day.
    const auto tell = [&](const json& key) {
        now += kDay;
        return call("sendMessages", {{"fb_id", "1"}, {"kind", 6}, {"reward_key", key}, {"recipients", {"2", "3", "a", "b"}}})["served"];
    };
    // Gives the error, or "opened" if there was none.
    const auto open = [&](const std::string& player) {
        const json reply = call("consumeReward", {{"fb_id", player}, {"friend_id", "1"}, {"reward_key", keys["level_up"]}});
        return reply.value("error", "opened");
    };
    // Names more messages than are waiting; numbers that are unknown or used up must not be
    // counted.
    const auto acceptAll = [&](const std::string& player) {
        return call("acceptMessages", {{"fb_id", player}, {"messages", {1, 2, 3}}})["messages"].size();
    };
    // One resident answers this news. The same key again moves none of them, while 2 and 3 are
    // reported as served but get no second letter.
    EXPECT_EQ(tell(keys["level_up"]), json({"2", "3", "a"}));
    EXPECT_EQ(tell(keys["level_up"]), json({"2", "3"}));
    EXPECT_EQ(acceptAll("1"), 1u);  // the answer
    EXPECT_EQ(acceptAll("2"), 1u);
    // The accepted letter has used up the link with the same key. Player 3 goes the other way
    // round below: the link is opened first, and the letter disappears.
    EXPECT_EQ(open("2"), "ALREADY_CONSUMED");
    json link = {{"fb_id", "2"}, {"friend_id", "1"}, {"reward_key", ask("progress", false)["progress"]}};
    EXPECT_EQ(call("consumeReward", link)["claimed_today"], 1);  // letters don't count
    // One zero byte more makes it a different key. A comparison that stops at the zero would take
    // it for the one just used and answer ALREADY_CONSUMED.
    link["reward_key"] = link["reward_key"].get<std::string>() + '\0';
    EXPECT_EQ(call("consumeReward", link)["error"], "EXPIRED");
    EXPECT_EQ(open("3"), "opened");
    EXPECT_EQ(call("getMessages", {{"fb_id", "3"}})["messages"], json::array());
    EXPECT_EQ(acceptAll("3"), 0u);

    // A key that getRewardKeys hasn't given out is treated as fresh news: one resident answers,
    // and player 2 gets one letter.
    EXPECT_EQ(tell("invented"), json({"2", "3", "a"}));
    EXPECT_EQ(acceptAll("2"), 1u);
}

// Two of them are there at first. Whoever played before that was so keeps all.
TEST_F(GameServerTest, ResidentsJoinOneAfterTheOther) {
    const json resident = {{"profile", {{"name", "Ann"}}}, {"answers", true}};
    Accounts(folders.library + "players")
        .addPlayers({{"a", resident}, {"b", resident}, {"c", resident}, {"d", resident}, {"1", {{"profile", {{"name", "Old"}}}}}});
    // getPeople names at least the four residents from the start; only the teammates grow. Its
    // first call also makes the account, so player 2 doesn't exist yet when player 1 is counted
    // first: 4 then, and 5 at the end.
    const auto countTeam = [&](const std::string& player) {
        EXPECT_GE(call("getPeople", {{"fb_id", player}, {"profile", {{"name", "Me"}}}})["people"].size(), 4u);
        return call("getTeammates", {{"fb_id", player}}).size();
    };
    const auto invite = [&] { return call("inviteTeammate", {{"fb_id", "2"}})["joined"]; };
    EXPECT_EQ(countTeam("1"), 4u);
    EXPECT_EQ(countTeam("2"), 2u + 1);  // and the other player
    // a and b are there at first, so c is next in order, and after d nobody is left to invite.
    EXPECT_EQ(invite()[0]["id"], "c");
    EXPECT_EQ(countTeam("2"), 3u + 1);
    EXPECT_EQ(invite()[0]["id"], "d");
    EXPECT_EQ(invite(), json::array());
    EXPECT_EQ(countTeam("2"), 4u + 1);
    EXPECT_EQ(countTeam("1"), 5u);
}

// The free turn of a day comes once, wherever the player is logged in, and the days in a row stay his.
TEST_F(GameServerTest, AnAccountHasOneFreeTurnADay) {
    const json account = {{"fb_id", "1"}};
    // The reward is in the answer only while the turn is free.
    const auto isFree = [&] { return call("claimDailyBonus", account).contains("spin_reward"); };
    // Sends what the device believes and returns what the account says.
    const auto logIn = [&](int day, int collected) {
        const json bonus = call("syncDailyBonus", {{"fb_id", "1"}, {"day", day}, {"collected", collected}});
        return std::pair(bonus["day"].get<int>(), bonus["collected"].get<int>());
    };
    EXPECT_EQ(logIn(2, 0), std::pair(2, 0));  // as he has played without the account
    // Five days in a row, with the clock moved in the head of the loop. At each login the device
    // claims day 1 with nothing collected, and the account has to keep its own count.
    for (int day = 2; day <= 6; ++day, now += kDay) {
        EXPECT_EQ(call("getDailyBonus", account)["day"], day);
        EXPECT_TRUE(isFree());
        EXPECT_FALSE(isFree());
        EXPECT_EQ(logIn(1, 0), std::pair(day, 1));
    }
    // The last turn was taken the day before, so it now lies 29 days ahead. It counts as today's
    // until the next day begins on the corrected clock, and the row then goes on with day 7.
    now -= 30 * kDay;  // the clock was ahead
    EXPECT_EQ(call("getDailyBonus", account)["collected"], 1);
    now += kDay;
    EXPECT_EQ(logIn(1, 0), std::pair(7, 0));
    // A paid turn leaves the free one of the day untouched, as the next line shows.
    EXPECT_EQ(call("reclaimDailySpin", account)["can_respin"], 1);  // paid yesterday
    EXPECT_TRUE(isFree());
    // One day passes without a turn, so the row starts again at 1.
    now += 2 * kDay;
    EXPECT_EQ(logIn(1, 0), std::pair(1, 0));
}

TEST_F(GameServerTest, TheDailyWheelGetsBetterUpToTheFifthDay) {
    std::vector<int> sums, jackpots;
    // A fixed seed, so the number of jackpots doesn't change from run to run.
    std::mt19937 chance(1);
    for (int day = 1; day <= 6; ++day) {
        // Without an fb_id the day comes from the device and not from an account.
        const json guest = {{"spin_count", "1"}, {"device_day", std::to_string(day)}};
        const json reply = call("claimDailyBonus", guest);
        int sum = 0, jackpot = 0;
        for (const json& part : reply["spin_parts"]) sum += part[1].get<int>();
        // Reward 0 is the jackpot. Of 300 turns, 3 are about 1% on the first day and 28 about 9%
        // on the fifth, far enough apart to compare.
        for (int i = 0; i < 300; ++i) jackpot += dailySpin::turn(1, day, chance)["spin_reward"] == 0;
        sums.push_back(sum);
        jackpots.push_back(jackpot);
    }
    // The sums may never fall from one day to the next; they still grow from the fourth to the
    // fifth and stay there on the sixth.
    EXPECT_TRUE(std::is_sorted(sums.begin(), sums.end()));
    EXPECT_LT(sums[3], sums[4]);
    EXPECT_EQ(sums[4], sums[5]);
    EXPECT_LT(jackpots[0], jackpots[4]);  // about 3 and 28
}

TEST_F(GameServerTest, TheParametersNameTheSeason) {
    std::string key, password, salt, vector, file;
    // Ships a key file and the parameters encrypted with its values, which the test keeps in order
    // to read the answer.
    ASSERT_TRUE(vorlane::crypto::makeKeyFile(key, vorlane::crypto::kContentKeyPosition, password, salt, vector));
    ASSERT_TRUE(vorlane::crypto::encryptText(R"({"b":1,"seasonal_event":"","a":0.5})", file, password, salt, vector));
    folders.ship("parameters/fuzd.hul", key);
    folders.ship("parameters/flashvars.json", file);
    // Asks for the list, loads the file from the address given there and decrypts it. The
    // announced hash must be that of the file as it is sent, with the season already in it. A
    // failed decryption gives an empty text and so fails the comparison.
    const auto fetch = [&] {
        const json asset = call("checkContentUpdate", json::object())["assets_list"]["flashvars.json"];
        const std::string body = client.Get(asset[1].get<std::string>().substr(address.size() - 1))->body;
        EXPECT_EQ(asset[0], vorlane::crypto::sha1HexOfString(body));
        std::string text;
        return vorlane::crypto::decryptText(body, text, password, salt, vector) ? text : "";
    };
    now = 1772712000;
    EXPECT_EQ(fetch(), R"({"b":1,"seasonal_event":"","a":0.5})");
    now = 1770854400;  // 12 February 2026
    const std::string end = std::to_string(calendar::findSeason(now).end);
    // The season fills the existing entry, and its end comes after the last one. b stays before a,
    // which reading the text into a plain json object and writing it again would change, as that
    // sorts its keys.
    EXPECT_EQ(fetch(), R"({"b":1,"seasonal_event":"valentine","a":0.5,"seasonal_event_end":)" + end + "}");
}

TEST_F(GameServerTest, WhoHasAnOlderCityHearsOfItsFiles) {
    using vorlane::crypto::sha1HexOfString;
    folders.ship("content/city_2/common/map.json", "b");
    folders.ship("content/city_2/common/ui/map.webp", "a");
    const std::string a = sha1HexOfString("a"), b = sha1HexOfString("b");
    // Tells how many files are listed for a device whose copy of the city has this hash.
    const auto count = [&](const char* city, const std::string& hash) {
        return call("checkContentUpdate", {{"hashes", {{city, hash}}}})["assets_list"].size();
    };
    // The hash of a city is made from the hashes of its files, sorted and joined. If it matches,
    // or the city is unknown, nothing is listed. The hash of a alone doesn't match, and then both
    // files come, even the one that is already there.
    EXPECT_EQ(count("city_2/common", sha1HexOfString(std::min(a, b) + std::max(a, b))), 0u);
    EXPECT_EQ(count("city_90/common", a), 0u);
    ASSERT_EQ(count("city_2/common", a), 2u);
    const json file = call("checkContentUpdate", {{"hashes", {{"city_2/common", a}}}})["assets_list"]["city_2/common/ui/map.webp"];
    EXPECT_EQ(file[0], a);
    EXPECT_EQ(client.Get(file[1].get<std::string>().substr(address.size() - 1))->body, "a");
}

TEST_F(GameServerTest, PacksHoldStickersOfAllOpenPages) {
    const json game = json::parse(R"({"stickers_pack": {"buy": {"2": 1}}, "medals": {"1": 1, "2": 3, "3": 2, "4": 1, "201": 3}})");
    std::set<std::string> cases;
    // One pack need not show each case, so the stickers of twenty packs are gathered.
    for (unsigned seed = 0; seed < 20; ++seed) {
        std::mt19937 chance(seed);
        const json pack = stickerPacks::open(game, chance);
        for (const json& sticker : pack["stickers"]) cases.insert(sticker.get<std::string>().substr(0, 3));
    }
    // Case 1 is open with one medal but case 4 is not, and 201 adds nothing: its stickers would
    // show up as C20.
    EXPECT_EQ(cases, (std::set<std::string>{"C1_", "C2_", "C3_"}));
}

// Doubles make new packs, five for one. So no sticker is lost, and nobody has to open packs without end.
TEST_F(GameServerTest, AnAlbumIsFullWithAsManyStickersAsItHas) {
    const std::map<int, std::size_t> counts = {{1, 44}, {2, 59}, {3, 59}};
    // 162 / 5 + 2 = 34. With five stickers to a pack, 34 won packs hold 170. Five doubles at a
    // time come back as five new stickers, and at most four stay untraded, so at least 166 would
    // be new: more than 162. With 33 packs it could be 161.
    const int packsWon = (44 + 59 + 59) / 5 + 2;  // up to four doubles are left over
    for (unsigned seed = 0; seed < 20; ++seed) {
        std::mt19937 chance(seed);
        std::map<int, std::vector<bool>> owned;
        json game = {{"medals", {{"1", 1}, {"2", 2}, {"3", 2}}}};
        int points = 0, missing = 44 + 59 + 59;
        for (int won = 0; won < packsWon && missing > 0; ++won) {
            game["stickers_pack"] = {{"win", {{"3", 1}}}};
            // Opens the won pack and then each pack that doubles have paid for; more than seven in
            // a row would fail.
            for (int inARow = 1, packs = 1; packs > 0; ++inARow) {
                ASSERT_LE(inARow, 7);
                const json pack = stickerPacks::open(game, chance);
                for (const std::string sticker : pack["stickers"]) {
                    const int caseId = sticker[1] - '0';
                    std::vector<bool>& has = owned[caseId];
                    has.resize(counts.at(caseId));
                    // C1_12 is place 12 of case 1, so index 11. The one digit after the C is the
                    // whole number of the case, which holds for the three cases here.
                    const auto place = has.begin() + std::stoi(sticker.substr(3)) - 1;
                    if (*place) points += pack["dust_per_sticker"].get<int>();
                    else --missing;
                    *place = true;
                    // Written back after each sticker, so the next pack is opened with the album
                    // as it stands.
                    game["stickers_case"][std::to_string(caseId)] = vorlane::utils::bitsToString(has);
                }
                // One trade at a time. Points that are left over are kept, also for the packs won
                // later.
                packs = missing > 0 && points >= pack["dust_per_trade"] ? 1 : 0;
                points -= packs * pack["dust_per_trade"].get<int>();
                game["stickers_pack"] = {{"trade", {{"3", 1}}}};
            }
        }
        EXPECT_EQ(missing, 0) << "seed " << seed;
    }
}

// Each of them never pauses for long, and would go on without end.
TEST_F(GameServerTest, SlowRequestsStopNobodyAndAreCutOff) {
    // One byte every 200 ms makes 600 bytes last two minutes, so a request can end early only if
    // the server cuts it off.
    constexpr std::size_t kEnd = 600;
    std::atomic<int> finished{0};
    std::vector<std::thread> slow;
    for (int i = 0; i < 30; ++i) {
        slow.emplace_back([&] {
            httplib::Client other(address.substr(0, address.size() - 1));
            // offset counts the bytes already sent, so finished grows only for a request that was
            // allowed to reach its end. Returning false stops the sending.
            const auto trickle = [&](std::size_t offset, httplib::DataSink& sink) {
                std::this_thread::sleep_for(std::chrono::milliseconds(200));
                if (offset == kEnd) ++finished;
                return offset < kEnd && sink.write("x", 1);
            };
            other.Post("/bridge.php", trickle, "text/plain");
        });
    }
    // Gives the slow requests time to begin, so the call below meets a busy server.
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    EXPECT_TRUE(post(R"({"batch":[]})").contains("batch"));
    for (std::thread& thread : slow) thread.join();
    EXPECT_EQ(finished, 0);
}

TEST_F(GameServerTest, SendsFilesOfItsFolderWholeOrInOnePart) {
    folders.ship("archive", "0123456789");
    // The file is really there, so a 404 comes from where it lies and not from its absence.
    const std::string outside = folders.library + "players/lock";
    std::ofstream(outside) << "secret";
    // The last of the ten bytes is number 9: a range up to 99 is cut there, and one from 10 holds
    // nothing and gets 416. Several ranges at once are answered with the whole file and 200.
    const struct {
        std::string path, range;
        int status;
        std::string body;
    } cases[] = {
        {"/archive", "", 200, "0123456789"},
        {"/archive", "bytes=4-", 206, "456789"},
        {"/archive", "bytes=4-5", 206, "45"},
        {"/archive", "bytes=4-99", 206, "456789"},
        {"/archive", "bytes=10-", 416, ""},
        {"/archive", "bytes=0-,0-,0-", 200, "0123456789"},  // together they could be as large as one likes
        {"/../library/players/lock", "", 404, ""},
        {"/%2e%2e/library/players/lock", "", 404, ""},
        {"/" + outside, "", 404, ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.path + " " + each.range);
        const auto reply = client.Get(each.path, each.range.empty() ? headers : httplib::Headers{{"Range", each.range}});
        ASSERT_TRUE(reply);
        EXPECT_EQ(reply->status, each.status);
        EXPECT_EQ(reply->body, each.body);
    }
}

}  // namespace
