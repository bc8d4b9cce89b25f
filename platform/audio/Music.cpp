/*
 * Decodes a piece on its own thread into a queue from which the mixer takes frames. The position
 * counts what was taken or skipped, not what was decoded. A seek empties the queue and leaves a
 * target for the decoder, which alone uses the file once it runs; so the mutex needn't be held
 * while the file is read.
 */
#include "audio/Music.h"

#include <algorithm>

#include "cocos2d/base/CCLog.h"

namespace CocosDenshion {

namespace {

// Blocks are added whole, so the queue may grow past this, from 22049 to 26145 frames.
constexpr std::size_t kAhead = kFramesPerSecond / 2;

}  // namespace

Music::Music(std::unique_ptr<SoundFile> file, bool loop) : _file(std::move(file)), _length(_file->getLength()), _loop(loop) {}

Music::~Music() {
    {
        const std::lock_guard<std::mutex> lock(_mutex);
        _stopping = true;
    }
    _changed.notify_one();
    if (_decoder.joinable()) _decoder.join();
}

void Music::startDecoding() {
    const std::lock_guard<std::mutex> lock(_mutex);  // the mixer may play it already
    if (_decoder.joinable()) return;
    // The decoder begins where skip has brought the time.
    _seekTarget = _position;
    _decoder = std::thread(&Music::_decode, this);
}

void Music::_decode() {
    cocos2d::ccSetThreadName("music");
    Frame block[4096];
    std::unique_lock<std::mutex> lock(_mutex);
    while (true) {
        _changed.wait(lock, [this] { return _stopping || _seekTarget >= 0 || (!_fileEnded && _ahead.size() < kAhead); });
        if (_stopping) return;
        const int64_t target = _seekTarget;
        // Cleared before the lock is released, so that a seek during the read shows as a new
        // target.
        _seekTarget = -1;

        lock.unlock();  // files are slow, and the mixer must not wait
        if (target >= 0) _file->seek(target);
        const std::size_t count = _file->read(block, std::size(block));
        lock.lock();

        if (_seekTarget >= 0) continue;  // what was read is not wanted any more
        _fileEnded = count == 0;
        _ahead.insert(_ahead.end(), block, block + count);
    }
}

std::size_t Music::read(Frame* frames, std::size_t count) {
    const std::lock_guard<std::mutex> lock(_mutex);
    count = std::min(count, _ahead.size());
    const auto end = _ahead.begin() + static_cast<std::ptrdiff_t>(count);
    std::copy(_ahead.begin(), end, frames);
    _ahead.erase(_ahead.begin(), end);
    _advance(count);
    _changed.notify_one();
    return count;
}

void Music::skip(std::size_t count) {
    const std::lock_guard<std::mutex> lock(_mutex);
    _advance(count);
    // Without a decoder no read can come back empty, so the claimed length tells the end.
    _fileEnded = !_loop && _position >= _length;
}

void Music::_advance(std::size_t count) {
    _position += static_cast<int64_t>(count);
    if (_loop && _length > 0) _position %= _length;
}

void Music::seek(unsigned seconds) {
    const std::lock_guard<std::mutex> lock(_mutex);
    // Widened before it is multiplied: 100000 s are 4410000000 frames, too many for 32 bits.
    _position = std::min(static_cast<int64_t>(seconds) * kFramesPerSecond, _length);
    _seekTarget = _position;
    _fileEnded = false;
    _ahead.clear();
    _changed.notify_one();
}

double Music::getSeconds() {
    const std::lock_guard<std::mutex> lock(_mutex);
    return static_cast<double>(_position) / kFramesPerSecond;
}

bool Music::hasEnded() {
    const std::lock_guard<std::mutex> lock(_mutex);
    // Decoded frames may still wait to be heard after the file has ended.
    return _fileEnded && _ahead.empty();
}

}  // namespace CocosDenshion
