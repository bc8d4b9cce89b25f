/*
 * Keeps one entry for each path and decodes it once, on the worker or the main thread, whichever
 * comes first; the map and the counts belong to the main thread.
 */
#include "audio/SoundStore.h"

namespace CocosDenshion {

std::shared_ptr<const Sound> SoundStore::Entry::decode() {
    // A failure is kept too, so the file isn't tried again while the entry lives.
    std::call_once(_decoded, [this] { _sound = loadSound(path); });
    return _sound;
}

SoundStore::Entry& SoundStore::_entryOf(const std::string& path) {
    std::shared_ptr<Entry>& entry = _entries[path];
    if (!entry) entry = std::make_shared<Entry>(path);
    return *entry;
}

void SoundStore::addUser(const std::string& path) {
    if (_entryOf(path).users++ > 0) return;
    _decoder.add([wanted = std::weak_ptr<Entry>(_entries[path])] {
        if (const std::shared_ptr<Entry> entry = wanted.lock()) entry->decode();  // a dropped one isn't needed any more
    });
}

std::shared_ptr<const Sound> SoundStore::removeUser(const std::string& path) {
    const auto found = _entries.find(path);
    // An entry that only get has made falls to -1 and goes as well.
    if (found == _entries.end() || --found->second->users > 0) return nullptr;
    const std::shared_ptr<Entry> entry = found->second;
    _entries.erase(found);
    return entry->given;
}

std::shared_ptr<const Sound> SoundStore::get(const std::string& path) {
    Entry& entry = _entryOf(path);
    return entry.given = entry.decode();
}

}  // namespace CocosDenshion
