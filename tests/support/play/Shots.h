#pragma once

#include <filesystem>
#include <string>
#include <vector>

// The pictures of a play, beside those of its last good run: whoever changes a part of many screens looks at the few that have changed.
// Nothing fails because of them.
class Shots {
public:
    explicit Shots(const std::filesystem::path& folder);

    // After a good run: names what looks different, writes changed.html, which shows old and new, and keeps the new ones for the next time.
    void keep() const;

private:
    std::vector<std::string> _findNew() const;
    void _writePage(const std::vector<std::string>& changed) const;

    const std::filesystem::path _folder, _last, _before, _page;
    const std::filesystem::file_time_type _start = std::filesystem::file_time_type::clock::now();
};
