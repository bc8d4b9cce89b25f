/*
 * Finds the city files that a game has to fetch anew. The files in a city's common folder are
 * hashed, the hashes are folded into one fingerprint, and that is compared with the one the game
 * sent; where they differ, all files of the city go into the result.
 */
#include "gameserver/Cities.h"

#include <algorithm>
#include <vector>

#include "Util/crypto.h"
#include "gameserver/calls.h"
#include "gameserver/readFile.h"

namespace fs = std::filesystem;
using Files = std::map<std::string, std::string>;

namespace {

Files listFiles(const fs::path& folder, const fs::path& root) {
    Files files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) files[entry.path().lexically_relative(root)] = vorlane::crypto::sha1HexOfString(readFile(entry.path()));
    }
    return files;
}

// Over the files', whatever their names.
std::string getFingerprint(const Files& files) {
    std::vector<std::string> hashes;
    for (const auto& [name, hash] : files) hashes.push_back(hash);
    // The map is ordered by name, so the hashes need an order of their own: a renamed file then
    // leaves the fingerprint as it was.
    std::sort(hashes.begin(), hashes.end());
    std::string all;
    for (const std::string& hash : hashes) all += hash;
    return vorlane::crypto::sha1HexOfString(all);
}

}  // namespace

Files Cities::listChanged(const nlohmann::json& fingerprints) const {
    Files changed;
    std::error_code isMissing;
    // With the error code a missing folder gives an empty walk, and so an empty result, instead of
    // an exception.
    for (const fs::directory_entry& city : fs::directory_iterator(_folder, isMissing)) {
        const std::string key = city.path().filename().string() + "/common", known = valueOf(fingerprints, key, std::string());
        // A city for which the game sent no fingerprint is left out.
        if (known.empty() || !fs::is_directory(_folder / key)) continue;
        Files files = listFiles(_folder / key, _folder);
        // The names start with the city's folder, so those of two cities never clash here.
        if (getFingerprint(files) != known) changed.merge(files);
    }
    return changed;
}
