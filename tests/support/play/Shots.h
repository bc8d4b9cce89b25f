#pragma once

#include <filesystem>
#include <string>
#include <vector>

// The pictures of plays, beside those of their last good run: whoever changes a part of many screens looks at the few that have changed.
// Nothing fails because of them. What it keeps for that lies in a folder of its own, "compared".
class Shots {
public:
    using Time = std::filesystem::file_time_type;
    explicit Shots(const std::filesystem::path& folder);

    // After a good run that began then: names what looks different, shows old and new in changed.html, and keeps the new ones for the next time.
    void keep(Time start) const;

private:
    std::vector<std::string> _findNew(Time start) const;
    void _writePage(const std::vector<std::string>& changed) const;

    const std::filesystem::path _folder, _last, _before, _page;
};
