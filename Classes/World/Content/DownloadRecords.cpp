/*
 * Reads and writes the flags and sizes of archives in named sections of the download cache, which
 * FlashVars holds, loads and saves. The kind goes before the section names, so "city_" gives
 * "city_dl_started", while the installed section is named in full. Nothing is kept here but those
 * names: each access looks its section up again.
 */
#include "Content/DownloadRecords.h"

#include "Content/FlashVars.h"
#include "Player/storedValues.h"
#include "Util/utils.h"
#include "cocos2d/base/CCArray.h"

namespace vorlane {

namespace {

CCDictionary* findSection(const std::string& name) {
    if (!FlashVars::getDownloadCache()) FlashVars::loadDownloadCache();
    return utils::getDictionaryForKey(FlashVars::getDownloadCache(), name, true, true);
}

}  // namespace

DownloadRecords::DownloadRecords(const std::string& kind, const std::string& installedSection)
    : _sections{installedSection, kind + "dl_started", kind + "dl_failed"}, _sizes(kind + "dl_sizes") {}

CCDictionary* DownloadRecords::_getSection(Mark mark) const { return findSection(_sections[mark]); }
CCDictionary* DownloadRecords::_getSizes() const { return findSection(_sizes); }

// With nothing under way it returns before the save, so such a start writes no file. Otherwise the
// keys are marked as failed before the started ones are cleared, and one save covers both.
void DownloadRecords::failInterrupted() {
    CCDictionary* started = _getSection(Started);
    if (started->count() == 0) return;
    for (auto* key : started->allKeys()->as<CCString>()) putInt(_getSection(Failed), key->getString(), 1);
    started->removeAllObjects();
    FlashVars::saveDownloadCache();
}

bool DownloadRecords::has(Mark mark, const std::string& key) const {
    // Only an integer 1 counts as set; a missing key or a value of another type reads as false.
    const auto* flag = dynamic_cast<CCInteger*>(_getSection(mark)->objectForKey(key));
    return flag && flag->getValue() == 1;
}

void DownloadRecords::set(Mark mark, const std::string& key, bool on) {
    if (on) putInt(_getSection(mark), key, 1);
    else _getSection(mark)->removeObjectForKey(key);
    FlashVars::saveDownloadCache();
}

std::vector<std::string> DownloadRecords::getInstalled() const {
    std::vector<std::string> keys;
    for (auto* key : _getSection(Installed)->allKeys()->as<CCString>()) {
        if (has(Installed, key->getString())) keys.push_back(key->getString());
    }
    return keys;
}

int64_t DownloadRecords::getSize(const std::string& key) const {
    // Sizes are kept as decimal text because a CCInteger holds an int: 3221225472 bytes would not
    // fit.
    const auto* text = dynamic_cast<CCString*>(_getSizes()->objectForKey(key));
    return text ? std::strtoll(text->getCString(), nullptr, 10) : 0;
}

void DownloadRecords::setSize(const std::string& key, int64_t size) {
    putText(_getSizes(), key, std::to_string(size));
    FlashVars::saveDownloadCache();
}

void DownloadRecords::removeSize(const std::string& key) {
    _getSizes()->removeObjectForKey(key);
    FlashVars::saveDownloadCache();
}

}  // namespace vorlane
