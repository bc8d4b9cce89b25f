#pragma once

#include <gtest/gtest.h>

#include "support/LocalServer.h"
#include "support/TemporaryFolders.h"

// A server of its own for each test; the shipped folder is what it serves.
class NetworkTest : public testing::Test {
protected:
    const TemporaryFolders folders;
    LocalServer server{folders.library + "players", folders.shipped};
};
