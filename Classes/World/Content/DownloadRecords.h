#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "vorlane.h"

namespace vorlane {

// What the download cache remembers of one kind of archives: which are installed, under way or failed, and how large they are. Every
// change is saved at once.
class DownloadRecords {
public:
    enum Mark { Installed, Started, Failed };

    // The kind is the beginning of its sections: "", "city_" or "feature_".
    DownloadRecords(const std::string& kind, const std::string& installedSection);

    void failInterrupted();  // what was under way when the game ended

    bool has(Mark mark, const std::string& key) const;
    void set(Mark mark, const std::string& key, bool on = true);  // off: removes it
    std::vector<std::string> getInstalled() const;

    int64_t getSize(const std::string& key) const;  // bytes; 0 when unknown
    void setSize(const std::string& key, int64_t size);
    void removeSize(const std::string& key);

private:
    CCDictionary* _getSection(Mark mark) const;
    CCDictionary* _getSizes() const;

    const std::string _sections[3], _sizes;
};

}  // namespace vorlane
