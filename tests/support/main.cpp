#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <memory>

#include "cocos2d/base/CCObject.h"
#include "system/Network.h"

namespace {

// Each test is a frame of its own: what it creates and does not keep ends with it.
class PoolForEachTest : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { _pool = std::make_unique<cocos2d::CCAutoreleasePool>(); }
    void OnTestEnd(const testing::TestInfo&) override { _pool.reset(); }

    std::unique_ptr<cocos2d::CCAutoreleasePool> _pool;
};

}  // namespace

int main(int argc, char** argv) {
    std::string home = std::filesystem::temp_directory_path() / "thistlegrove-home-XXXXXX";  // no test touches the player's own files
    setenv("XDG_DATA_HOME", mkdtemp(home.data()), 1);
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new PoolForEachTest);
    const int result = RUN_ALL_TESTS();
    os::waitForPosts(60);  // before the libraries that they use are taken down
    std::filesystem::remove_all(home);
    return result;
}
