#include <gtest/gtest.h>
#include <yajl/yajl_tree.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <memory>
#include <regex>
#include <set>
#include <string>

// Each step of a case is something that the game can do, and names only steps that are there. Runs in the folder of the sources.
namespace {

using Tree = std::unique_ptr<yajl_val_s, decltype(&yajl_tree_free)>;

std::string getText(yajl_val object, const char* key) {
    const char* path[] = {key, nullptr};
    const char* text = YAJL_GET_STRING(yajl_tree_get(object, path, yajl_t_string));
    return text ? text : "";
}

// The ids in a list, or the one number.
std::set<std::string> getIds(yajl_val object, const char* key) {
    const char* path[] = {key, nullptr};
    std::set<std::string> ids;
    yajl_val value = yajl_tree_get(object, path, yajl_t_any);
    if (YAJL_IS_NUMBER(value)) ids.insert(YAJL_GET_NUMBER(value));
    for (std::size_t i = 0; YAJL_IS_ARRAY(value) && i < YAJL_GET_ARRAY(value)->len; ++i) {
        if (YAJL_IS_NUMBER(YAJL_GET_ARRAY(value)->values[i])) ids.insert(YAJL_GET_NUMBER(YAJL_GET_ARRAY(value)->values[i]));
    }
    return ids;
}

void checkCase(const std::string& text, const std::string& name) {
    const Tree tree(yajl_tree_parse(text.c_str(), nullptr, 0), &yajl_tree_free);
    const char *nodesPath[] = {"nodes", nullptr}, *graphPath[] = {"graph", nullptr};
    yajl_val nodes = yajl_tree_get(tree.get(), nodesPath, yajl_t_object), graph = yajl_tree_get(tree.get(), graphPath, yajl_t_object);
    ASSERT_TRUE(nodes && graph) << name;
    const auto& all = *YAJL_GET_OBJECT(nodes);
    const std::set<std::string> known(all.keys, all.keys + all.len);
    for (std::size_t i = 0; i < all.len; ++i) {
        EXPECT_NE(getText(all.values[i], "type"), "") << name << ": " << all.keys[i];
        for (const char* key : {"start_cinematic", "end_cinematic", "show_popup", "key_items", "examine_result", "stage", "attributes",
                                "matching_evidence", "killer", "victim", "weapon", "evidence", "suspect_id"}) {
            for (const std::string& id : getIds(all.values[i], key)) EXPECT_TRUE(known.count(id)) << name << ": " << all.keys[i] << ": " << id;
        }
    }
    const auto& steps = *YAJL_GET_OBJECT(graph);
    for (std::size_t i = 0; i < steps.len; ++i) {
        EXPECT_TRUE(known.count(steps.keys[i])) << name << ": " << steps.keys[i];
        for (const std::string& id : getIds(steps.values[i], "triggered_by")) EXPECT_TRUE(known.count(id)) << name << ": " << id;
    }
}

}  // namespace

TEST(Cases, HoldTogether) {
    const std::regex isCase("C[0-9]+\\.json");
    int cases = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("content/data/content")) {
        const std::string name = entry.path().filename().string();
        if (!std::regex_match(name, isCase)) continue;
        std::ifstream file(entry.path());
        checkCase(std::string(std::istreambuf_iterator<char>(file), {}), name);
        ++cases;
    }
    EXPECT_GE(cases, 5);
}
