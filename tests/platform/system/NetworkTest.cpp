/*
 * Tests background posts, reachability, the proxy setting and the opening of pages without leaving
 * this machine. Small socket servers play the other end of a post, and a shell script plays the
 * program that opens pages. Results of posts and failures to open come back through
 * os::makeLaterCalls(), so a test has to call it before it looks at them.
 */
#include "system/Network.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "support/TemporaryFolders.h"
#include "system/Threads.h"

namespace {

// Takes connections on a free port of this machine, and says nothing.
class MuteServer {
public:
    MuteServer() : _listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        bind(_listener, reinterpret_cast<sockaddr*>(&address), length);
        // The port was left at zero, so bind() picked a free one; this reads it back for the
        // address.
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &length);
        // Nothing here accepts, but the system completes connections in the backlog, so a client
        // connects and then waits in vain.
        listen(_listener, 1);
        _url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    }
    ~MuteServer() { close(_listener); }

    const std::string& getUrl() const { return _url; }

protected:
    const int _listener;

private:
    std::string _url;
};

// Answers one request.
class OneRequestServer : public MuteServer {
public:
    std::string getRequest() {
        // Joining makes _request safe to read. It has to happen exactly once: a thread can't be
        // joined twice, and destroying one that is still joinable ends the program.
        _thread.join();
        return _request;
    }

private:
    void _answer() {
        const int connection = accept(_listener, nullptr, nullptr);
        char part[4096];
        // A request may arrive in several pieces, so this reads on until the body has come or the
        // connection ends.
        while (_request.find("the body") == std::string::npos) {
            const ssize_t size = read(connection, part, sizeof part);
            if (size <= 0) break;
            _request.append(part, static_cast<std::size_t>(size));
        }
        const std::string reply = "HTTP/1.1 201 Created\r\nContent-Length: 2\r\n\r\nOK";
        EXPECT_EQ(static_cast<ssize_t>(reply.size()), write(connection, reply.data(), reply.size()));
        close(connection);
    }

    std::string _request;
    // Declared after _request, since the thread starts at once and writes to it.
    std::thread _thread{[this] { _answer(); }};
};

}  // namespace

TEST(PostInBackground, ArrivesBeforeTheProgramEnds) {
    OneRequestServer server;
    int status = -1;
    os::postInBackground(server.getUrl() + "bridge", "the body", "Accept-Encoding: gzip", 20, [&](int answer) { status = answer; });
    os::waitForPosts(60);
    const std::string request = server.getRequest();
    EXPECT_EQ(0u, request.find("POST /bridge "));
    EXPECT_NE(std::string::npos, request.find("Accept-Encoding: gzip\r\n"));
    // The post is over, but its callback still waits for the next round of later calls.
    EXPECT_EQ(-1, status);
    os::makeLaterCalls();
    EXPECT_EQ(201, status);
}

TEST(PostInBackground, TellsOfAServerThatIsNotThere) {
    int status = -1;
    os::postInBackground("http://127.0.0.1:1/", "", "", 20, [&](int answer) { status = answer; });
    os::waitForPosts(60);
    os::makeLaterCalls();
    // Zero stands for no answer at all, as no HTTP status is zero.
    EXPECT_EQ(0, status);
}

TEST(PostInBackground, DoesntKeepTheProgramThatEnds) {
    const MuteServer server;
    int status = -1;
    os::postInBackground(server.getUrl(), "", "", 3600, [&](int answer) { status = answer; });
    // Waits one second at most, although the post itself may take an hour; the callback still
    // hears zero.
    os::waitForPosts(1);
    os::makeLaterCalls();
    EXPECT_EQ(0, status);
}

TEST(Reachability, IsWhatWasSetOrGivenWithALocalServer) {
    os::setServerAddress("http://localhost:8080/bridge.php");
    EXPECT_EQ(1, os::getReachability());
    // Takes any change noted earlier, so that the next one is due to setReachability() alone.
    os::takeReachabilityChange();
    os::setReachability(0);
    EXPECT_EQ(0, os::getReachability());
    EXPECT_TRUE(os::takeReachabilityChange());
    // Taking a change clears it.
    EXPECT_FALSE(os::takeReachabilityChange());
    // A negative value withdraws the one that was set, and the local server counts again.
    os::setReachability(-1);
    EXPECT_EQ(1, os::getReachability());
    os::setServerAddress("");
}

TEST(Proxy, ComesFromTheEnvironment) {
    const struct {
        const char *value, *host;
        int port;
    } cases[] = {
        {"", "", -1}, {"http://proxy.test:3128/", "proxy.test", 3128}, {"proxy.test:80", "proxy.test", 80}, {"http://proxy.test", "proxy.test", -1}};
    for (const auto& c : cases) {
        setenv("https_proxy", c.value, 1);
        EXPECT_EQ(c.host, os::getProxyHost());
        EXPECT_EQ(c.port, os::getProxyPort());
    }
    unsetenv("https_proxy");
}

// A program of the test's stands in for the one that opens pages.
TEST(OpenUrl, HandsOnlyPagesAndMailToTheUsersPrograms) {
    const TemporaryFolders folders;
    const std::string opened = folders.library + "opened", path = std::getenv("PATH");
    // Writes the number of arguments and the first of them. The rename at the end makes the file
    // appear whole, so the loop below can't read half of it.
    folders.ship("xdg-open", "#!/bin/sh\necho \"$#$1\" > " + opened + ".part; mv " + opened + ".part " + opened + "\n");
    std::filesystem::permissions(folders.shipped + "xdg-open", std::filesystem::perms::owner_all);
    // Put in front, the shipped folder wins over a real xdg-open.
    setenv("PATH", (folders.shipped + ":" + path).c_str(), 1);
    for (const char* refused : {"", "file:///etc/passwd", "store://app/1", "--help", "javascript:alert(1)"})
        EXPECT_FALSE(os::openUrl(refused, nullptr));
    // Full of characters that a shell would act on. Reading back "1" and the same text shows that
    // it came as one untouched argument.
    const std::string page = "https://example.test/?a=1&b=$(id);`id`";
    EXPECT_TRUE(os::openUrl(page, [] { ADD_FAILURE(); }));
    while (!std::filesystem::exists(opened)) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    std::string line;
    std::getline(std::ifstream(opened), line);
    EXPECT_EQ("1" + page, line);

    folders.ship("xdg-open", "#!/bin/sh\nexit 3\n");  // as without a web browser
    bool hasFailed = false;
    // Starting the program succeeds, so this is true; its exit code of 3 reaches the callback
    // later.
    EXPECT_TRUE(os::openUrl(page, [&] { hasFailed = true; }));
    while (!hasFailed) os::makeLaterCalls();
    // No xdg-open lies in this folder, so the call fails at once instead of later.
    setenv("PATH", folders.library.c_str(), 1);
    EXPECT_FALSE(os::openUrl(page, nullptr));
    setenv("PATH", path.c_str(), 1);
}
