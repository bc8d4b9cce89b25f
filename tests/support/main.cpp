#include <gtest/gtest.h>

#include <memory>

#include "cocos2d/base/CCObject.h"

namespace {

// Each test is a frame of its own: what it creates and does not keep ends with it.
class PoolForEachTest : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { _pool = std::make_unique<cocos2d::CCAutoreleasePool>(); }
    void OnTestEnd(const testing::TestInfo&) override { _pool.reset(); }

    std::unique_ptr<cocos2d::CCAutoreleasePool> _pool;
};

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new PoolForEachTest);
    return RUN_ALL_TESTS();
}
