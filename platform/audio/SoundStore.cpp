#include "audio/SoundStore.h"

#include "cocos2d/base/CCLog.h"

namespace CocosDenshion {

SoundStore::~SoundStore() {
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        _stopping = true;
    }
    _changed.notify_one();
    if (_decoder.joinable()) _decoder.join();
}

std::shared_ptr<const Sound> SoundStore::Entry::decode() {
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
    if (!_decoder.joinable()) _decoder = std::thread(&SoundStore::_decodeAhead, this);
    const std::lock_guard<std::mutex> lock(_mutex);
    _wanted.push_back(_entries[path]);
    _changed.notify_one();
}

std::shared_ptr<const Sound> SoundStore::removeUser(const std::string& path) {
    const auto found = _entries.find(path);
    if (found == _entries.end() || --found->second->users > 0) return nullptr;
    const std::shared_ptr<Entry> entry = found->second;
    _entries.erase(found);
    return entry->given;
}

std::shared_ptr<const Sound> SoundStore::get(const std::string& path) {
    Entry& entry = _entryOf(path);
    return entry.given = entry.decode();
}

void SoundStore::_decodeAhead() {
    cocos2d::ccSetThreadName("sounds");
    std::unique_lock<std::mutex> lock(_mutex);
    while (true) {
        _changed.wait(lock, [this] { return _stopping || !_wanted.empty(); });
        if (_stopping) return;
        const std::shared_ptr<Entry> entry = _wanted.front().lock();
        _wanted.pop_front();
        lock.unlock();
        if (entry) entry->decode();
        lock.lock();
    }
}

}  // namespace CocosDenshion
