/*
 * Compares the pictures of a run with those kept from the last one and reports what looks
 * different. The constructor clears the old report but leaves the kept pictures. After that, keep
 * looks for new files, moves a changed predecessor aside, puts the new picture in its place and
 * appends both to the page.
 */
#include "support/play/Shots.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fstream>

#include "cocos2d/textures/CCImage.h"

using namespace cocos2d;
namespace fs = std::filesystem;

namespace {

constexpr int kPlain = 40;       // of 255: a difference that an eye sees
constexpr double kFew = 0.0005;  // share of the pixels; sparks and clouds may be elsewhere on a busy computer

bool looksDifferent(const fs::path& one, const fs::path& other) {
    const auto first = RefPtr<CCImage>::adopt(new CCImage), second = RefPtr<CCImage>::adopt(new CCImage);
    // A picture that can't be read, or data of another length, counts as different; the loop below
    // relies on equal lengths.
    if (!first->initWithImageFile(one) || !second->initWithImageFile(other) || first->getDataLen() != second->getDataLen()) return true;
    const unsigned char *a = first->getData(), *b = second->getData();
    long different = 0;
    for (int i = 0; i < first->getDataLen(); i += 3) {
        different += std::abs(a[i] - b[i]) + std::abs(a[i + 1] - b[i + 1]) + std::abs(a[i + 2] - b[i + 2]) > kPlain;
    }
    // At 1024 by 768 the limit is 393.2, so 394 differing pixels are needed.
    return static_cast<double>(different) > kFew * first->getWidth() * first->getHeight();
}

}  // namespace

Shots::Shots(const fs::path& folder)
    : _folder(fs::absolute(folder)),
      _last(_folder / "compared/last"),
      _before(_folder / "compared/before"),
      _page(_folder / "compared/changed.html") {
    fs::remove_all(_before);
    fs::remove(_page);
}

std::vector<std::string> Shots::_findNew(Time start) const {
    std::vector<std::string> names;
    // The iterator doesn't enter subfolders, so the pictures under "compared" aren't taken for new
    // ones.
    for (const auto& file : fs::directory_iterator(_folder)) {
        if (file.path().extension() == ".png" && file.last_write_time() >= start) names.push_back(file.path().filename());
    }
    std::sort(names.begin(), names.end());
    return names;
}

void Shots::keep(Time start) const {
    std::vector<std::string> changed;
    // This also creates the folder above it, without which the listing in _findNew would throw.
    fs::create_directories(_last);
    for (const std::string& name : _findNew(start)) {
        if (fs::exists(_last / name) && looksDifferent(_last / name, _folder / name)) {
            fs::create_directories(_before);
            // The old picture has to move before the copy below overwrites it.
            fs::rename(_last / name, _before / name);
            changed.push_back(name);
        }
        // A picture without a predecessor, or with too small a difference, is kept as well, so the
        // next run is compared with this one.
        fs::copy_file(_folder / name, _last / name, fs::copy_options::overwrite_existing);
    }
    if (!changed.empty()) _writePage(changed);
}

void Shots::_writePage(const std::vector<std::string>& changed) const {
    std::ofstream page(_page, std::ios::app);
    std::printf("These pictures differ from the last good run; %s shows both:\n", _page.c_str());
    for (const std::string& name : changed) {
        std::printf("  %s\n", (_folder / name).c_str());
        page << "<h2>" << _folder.filename().string() << ": " << name << "</h2>\n";
        for (const fs::path& folder : {_before, _folder}) page << "<img width=\"49%\" src=\"file://" << (folder / name).string() << "\">\n";
    }
}
