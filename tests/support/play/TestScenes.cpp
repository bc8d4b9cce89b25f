/*
 * Keeps a table of functions that create scenes, filled by the constructor and searched by name.
 */
#include "support/play/TestScenes.h"

#include <map>

#include "support/play/Script.h"

namespace {

std::map<std::string, TestScene::Create>& scenes() {
    // Built at first use, because static objects in other files may register before this file's
    // own statics are ready.
    static std::map<std::string, TestScene::Create> table;
    return table;
}

}  // namespace

// A name registered twice keeps the later function.
TestScene::TestScene(const std::string& name, Create create) { scenes()[name] = create; }

cocos2d::CCScene* TestScene::create(const std::string& name) {
    const auto found = scenes().find(name);
    if (found == scenes().end()) throw PlayFailed("there is no test scene \"" + name + "\"");
    return found->second();
}
