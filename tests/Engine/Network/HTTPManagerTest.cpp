/*
 * Runs HTTPManager against local servers and checks how transfers end: with a status and body,
 * with -300 when the transfer fails, or with -200 when it is cancelled. The fixture is the
 * delegate of most workers and records their ends by address, while runUntil drives the main
 * thread until the awaited end arrives. Slow, cut or wrong answers are set as faults on the server
 * before the workers are added. Two tests bring delegates of their own to watch progress
 * callbacks, which may come from another thread.
 */
#include "Network/HTTPManager.h"

#include <httplib.h>
#include <openssl/ec.h>
#include <openssl/x509.h>

#include <map>
#include <vector>

#include "Engine/Network/NetworkTest.h"
#include "Network/HTTPWorker.h"
#include "Util/FileUtils.h"

using namespace vorlane;

namespace {

struct End {
    bool error;
    int64_t code;
    std::string response;

    bool operator==(const End& other) const { return error == other.error && code == other.code && response == other.response; }
};

// Lets a failed EXPECT_EQ print the two ends in readable form.
std::ostream& operator<<(std::ostream& out, const End& end) { return out << end.error << " " << end.code << " " << end.response; }

class HTTPManagerTest : public NetworkTest, public HTTPWorkerDelegate {
protected:
    // The tests never delete a worker. After its end they use the pointer only as a key in ends or
    // as an argument to cancel.
    HTTPWorker* makeWorker(const std::string& name) {
        auto* worker = new HTTPWorker(server->getAddress() + name);
        worker->delegate = this;
        return worker;
    }

    HTTPWorker* makeDownload(const std::string& name, int64_t resumeFrom) {
        HTTPWorker* worker = makeWorker(name);
        worker->output = HTTPWorker::Output::File;
        worker->outputFolder = folders.library + "downloads/";
        worker->outputFileName = "file";
        worker->resumeFrom = resumeFrom;
        return worker;
    }

    End runToEnd(HTTPWorker* worker) {
        ends.erase(worker);  // of an earlier one at this address
        manager->addWorker(worker);
        EXPECT_TRUE(runUntil([&] { return ends.count(worker) > 0; }));
        return ends[worker];
    }

    void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override {
        // The response is recorded only for a transfer without error, so failed ends compare equal
        // whatever had arrived by then.
        ends[worker] = {error, code, error ? "" : worker->response};
        // Counts calls, not workers, so a worker that ended twice shows up here though the map
        // would hide it.
        ++endCount;
    }

    const RefPtr<HTTPManager> manager = RefPtr<HTTPManager>::adopt(new HTTPManager("test"));
    const std::string download = folders.library + "downloads/file";
    std::map<HTTPWorker*, End> ends;
    int endCount = 0;
};

TEST_F(HTTPManagerTest, EndsWithTheStatusAndTheBody) {
    folders.ship("greeting", "hello");
    EXPECT_EQ(runToEnd(makeWorker("greeting")), (End{false, 200, "hello"}));
    EXPECT_EQ(runToEnd(makeWorker("nothing")).code, 404);
}

TEST_F(HTTPManagerTest, FailsWhenTheServerIsGone) {
    // Made before the server stops, because makeWorker asks the server for its address.
    HTTPWorker* worker = makeWorker("greeting");
    server.stop();
    EXPECT_EQ(runToEnd(worker), (End{true, -300, ""}));
}

TEST_F(HTTPManagerTest, RunsTenTransfersAtOnce) {
    folders.ship("greeting", "hello");
    Faults slow;
    slow.delay = std::chrono::milliseconds(100);
    server->setFaults(slow);
    // With ten at a time, 25 workers need at least three rounds, and the delay keeps the transfers
    // of a round overlapping so that a higher limit would be noticed.
    for (int i = 0; i < 25; ++i) manager->addWorker(makeWorker("greeting"));
    ASSERT_TRUE(runUntil([&] { return endCount == 25; }));
    EXPECT_LE(server->getMostAtOnce(), 10);
}

TEST_F(HTTPManagerTest, CancelsInEveryState) {
    folders.ship("greeting", "hello");
    Faults slow;
    slow.delay = std::chrono::seconds(1);
    server->setFaults(slow);
    std::vector<HTTPWorker*> workers;
    for (int i = 0; i < 12; ++i) {
        workers.push_back(makeWorker("greeting"));
        manager->addWorker(workers.back());
    }
    while (server->getRequestCount() < 10) std::this_thread::yield();
    for (HTTPWorker* worker : workers) {  // ten run, two wait
        manager->cancel(worker);
        // No frame runs between cancel and this check, so cancel must call the delegate before it
        // returns, for running and waiting workers alike.
        EXPECT_EQ(ends[worker], (End{true, -200, ""}));
    }

    server->setFaults({});
    HTTPWorker* ended = makeWorker("greeting");
    manager->addWorker(ended);
    while (os::BackgroundWork::isRunning()) std::this_thread::yield();
    // The loop above waits without running a frame, so the finished transfer has not been reported
    // yet. Cancelling now delivers its real result, 200 with the body, and not -200.
    manager->cancel(ended);  // its end was on the way to the main thread
    EXPECT_EQ(ends[ended], (End{false, 200, "hello"}));

    // Gives late reports a chance to arrive. The count must stay at 12 cancelled workers plus the
    // one that finished, and cancelling again adds nothing.
    for (int i = 0; i < 100; ++i) runFrame();
    EXPECT_EQ(endCount, 13);
    manager->cancel(ended);
    manager->cancelAll();
    EXPECT_EQ(endCount, 13);
}

TEST_F(HTTPManagerTest, EndsWhatRunsWhenItGoes) {
    folders.ship("greeting", "hello");
    Faults slow;
    slow.delay = std::chrono::milliseconds(300);
    server->setFaults(slow);
    auto* other = new HTTPManager("other");
    for (int i = 0; i < 12; ++i) other->addWorker(makeWorker("greeting"));
    while (server->getRequestCount() == 0) std::this_thread::yield();
    // Checked without running a frame in between: dropping the manager must itself end the running
    // and the waiting workers, 12 in all.
    other->release();
    EXPECT_EQ(endCount, 12);
}

TEST_F(HTTPManagerTest, ResumesACutDownload) {
    std::string data;
    // The digits of 0 to 99999 make 488890 bytes, well above the cut at 100000. As the numbers
    // keep changing, a part joined at the wrong offset would not match.
    for (int i = 0; i < 100000; ++i) data += std::to_string(i);
    folders.ship("archive", data);
    Faults cut;
    cut.cutAfter = 100000;
    server->setFaults(cut);
    EXPECT_EQ(runToEnd(makeDownload("archive", 0)).code, -300);
    const int64_t size = FileUtils::getFileSize(download);
    ASSERT_GT(size, 0);
    ASSERT_LT(size, static_cast<int64_t>(data.size()));

    server->setFaults({});
    // 206 shows that the server sent only the requested range, which was added to the part on
    // disk.
    EXPECT_EQ(runToEnd(makeDownload("archive", size)).code, 206);
    EXPECT_TRUE(FileUtils::readFile(download) == data);
}

TEST_F(HTTPManagerTest, KeepsErrorPagesOutOfDownloads) {
    folders.ship("archive", "0123456789");
    const std::string part = "01234";
    ASSERT_TRUE(FileUtils::createDirectory(folders.library + "downloads", true));
    ASSERT_TRUE(FileUtils::writeFileAtomically(part.data(), part.size(), download, false));
    Faults broken;
    broken.status = 500;
    server->setFaults(broken);
    // The body of an error answer must not be appended, so the five bytes stay as they were and
    // can still be resumed.
    EXPECT_EQ(runToEnd(makeDownload("archive", 5)).code, 500);
    EXPECT_EQ(FileUtils::readFile(download), part);
    broken.status = 200;  // all of it, though only the rest was asked for
    server->setFaults(broken);
    // A 200 carries the file from its beginning. Appending it after "01234" would spoil the file,
    // so the part is removed, though the code is still reported as 200.
    EXPECT_EQ(runToEnd(makeDownload("archive", 5)).code, 200);
    EXPECT_FALSE(FileUtils::fileExists(download));
}

TEST_F(HTTPManagerTest, EndsADownloadWithoutEnd) {
    httplib::Server endless;
    endless.Get("/file", [](const httplib::Request&, httplib::Response& response) {
        response.set_chunked_content_provider("application/x-7z-compressed", [](std::size_t, httplib::DataSink& sink) {
            const std::string data(1 << 16, 'x');
            return sink.write(data.data(), data.size());
        });
    });
    const int port = endless.bind_to_any_port("127.0.0.1");
    std::thread serving([&] { endless.listen_after_bind(); });
    HTTPWorker* worker = makeDownload("", 0);
    worker->url = "http://127.0.0.1:" + std::to_string(port) + "/file";
    // The limit is 1048576 bytes and the server sends pieces of 65536, so the seventeenth piece
    // goes over it. The transfer then fails and its file is removed.
    worker->largestFile = 1 << 20;
    EXPECT_EQ(runToEnd(worker).code, -300);
    EXPECT_FALSE(FileUtils::fileExists(download));
    // Must come before join, because listen_after_bind returns only once the server is stopped.
    endless.stop();
    serving.join();
}

// A server whose certificate nobody vouches for.
class StrangeServer {
public:
    StrangeServer() {
        X509_gmtime_adj(X509_getm_notBefore(_certificate.get()), 0);
        X509_gmtime_adj(X509_getm_notAfter(_certificate.get()), 3600);
        X509_set_pubkey(_certificate.get(), _key.get());
        // Signed with its own key, so no authority stands behind it. Signing comes last because
        // the signature covers the dates and the public key set above.
        X509_sign(_certificate.get(), _key.get(), EVP_sha256());
        _server = std::make_unique<httplib::SSLServer>(_certificate.get(), _key.get());
        _server->Get("/", [](const httplib::Request&, httplib::Response& response) { response.set_content("hello", "text/plain"); });
        port = _server->bind_to_any_port("127.0.0.1");
        _thread = std::thread([this] { _server->listen_after_bind(); });
        while (!_server->is_running()) std::this_thread::yield();
    }
    ~StrangeServer() {
        // Stopping first lets the listening thread return; otherwise join would wait forever.
        _server->stop();
        _thread.join();
    }

    int port = 0;

private:
    // The key and certificate are declared before the server, so they are created before it and
    // destroyed after it.
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> _key{EVP_EC_gen("P-256"), EVP_PKEY_free};
    const std::unique_ptr<X509, decltype(&X509_free)> _certificate{X509_new(), X509_free};
    std::unique_ptr<httplib::SSLServer> _server;
    std::thread _thread;
};

TEST_F(HTTPManagerTest, RefusesAStrangersCertificate) {
    const StrangeServer stranger;
    httplib::SSLClient careless("127.0.0.1", stranger.port);
    careless.enable_server_certificate_verification(false);
    // A client that skips verification does get an answer, so the failure below is due to the
    // certificate and not to a server that is down.
    ASSERT_TRUE(careless.Get("/"));
    auto* worker = new HTTPWorker("https://127.0.0.1:" + std::to_string(stranger.port) + "/");
    worker->delegate = this;
    EXPECT_EQ(runToEnd(worker), (End{true, -300, ""}));
}

TEST_F(HTTPManagerTest, ReportsProgressBeforeTheEnd) {
    folders.ship("archive", std::string(1 << 20, 'x'));
    struct Progress : HTTPWorkerDelegate {
        void onRequestProgress(HTTPWorker*, int64_t total, int64_t now, int64_t, int64_t) override {
            // No progress may be reported once the end has been.
            EXPECT_FALSE(isOver);
            EXPECT_GE(now, last);
            last = now;
            // The total may be 0 while the size is not known yet.
            EXPECT_TRUE(total == 0 || total == 1 << 20);
        }
        void onRequestFinished(bool error, int64_t code, HTTPWorker*) override { isOver = true; }
        int64_t last = 0;
        // Atomic because the callbacks can run off the main thread. last is a plain number, but it
        // is written before isOver is set and read after isOver is seen.
        std::atomic<bool> isOver{false};
    };
    for (const bool onMainThread : {true, false}) {
        Progress progress;
        auto* worker = new HTTPWorker(server->getAddress() + "archive");
        worker->delegate = &progress;
        worker->reportProgress = true;
        worker->deliverOnMainThread = onMainThread;
        manager->addWorker(worker);
        ASSERT_TRUE(runUntil([&] { return progress.isOver.load(); }));
        EXPECT_EQ(progress.last, 1 << 20);
    }
}

TEST_F(HTTPManagerTest, LetsTheDelegateGoOnceItHasCancelled) {
    folders.ship("archive", std::string(1 << 20, 'x'));
    struct Slow : HTTPWorkerDelegate {
        void onRequestProgress(HTTPWorker*, int64_t, int64_t, int64_t, int64_t) override {
            isListening = true;
            while (!isCancelling) std::this_thread::yield();
            // Keeps the callback busy while the main thread enters cancel, so cancel has to wait
            // for it. If it did not, the delegate could be destroyed at the end of the test with a
            // callback still inside.
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            isListening = false;
        }
        void onRequestFinished(bool, int64_t, HTTPWorker*) override { EXPECT_FALSE(isListening); }
        std::atomic<bool> isListening{false}, isCancelling{false};
    } slow;
    HTTPWorker* worker = makeWorker("archive");
    worker->delegate = &slow;
    worker->reportProgress = true;
    worker->deliverOnMainThread = false;
    manager->addWorker(worker);
    while (!slow.isListening) std::this_thread::yield();
    // Must be set before cancel: the callback waits for this flag while cancel waits for the
    // callback, so the other order would hang.
    slow.isCancelling = true;
    manager->cancel(worker);
}

}  // namespace
