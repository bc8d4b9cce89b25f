#include "audio/SoundFile.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>

#include "cocos2d/base/CCLog.h"

namespace CocosDenshion {

namespace {

constexpr std::size_t kBlock = 4096;  // frames read at once
constexpr std::size_t kLongestSound = 60 * kFramesPerSecond;

// Files come from outside: what is no number must not reach the mix. Music that is played softly has peaks above 1.
float clean(float sample) { return std::isfinite(sample) ? std::clamp(sample, -4.0f, 4.0f) : 0.0f; }

}  // namespace

struct SoundFile::Reader {
    SF_INFO info = {};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> file{nullptr, sf_close};
    bool loop = false;
    std::vector<float> block;
    std::size_t blockPlace = 0, blockEnd = 0;

    // Four neighbours in the file; the next frame of the mix lies "phase" frames behind the second.
    Frame window[4];
    double phase = 3;
    int framesBehindEnd = 0;

    bool readBlock() {
        blockPlace = 0;
        blockEnd = static_cast<std::size_t>(std::max<sf_count_t>(0, sf_readf_float(file.get(), block.data(), kBlock)) * info.channels);
        return blockEnd > 0;
    }
};

std::unique_ptr<SoundFile> SoundFile::open(const std::string& path, bool loop) {
    auto reader = std::make_unique<Reader>();
    SF_INFO& info = reader->info;
    reader->file.reset(sf_open(path.c_str(), SFM_READ, &info));
    if (!reader->file || info.channels < 1 || info.channels > 8 || info.samplerate < 4000 || info.samplerate > 192000) {
        cocos2d::CCLog("Cocos2d: can't read the sound \"%s\"", path.c_str());
        return nullptr;
    }
    reader->loop = loop;
    reader->block.resize(kBlock * static_cast<std::size_t>(info.channels));
    return std::unique_ptr<SoundFile>(new SoundFile(std::move(reader)));
}

SoundFile::SoundFile(std::unique_ptr<Reader> reader) : _reader(std::move(reader)) {}

SoundFile::~SoundFile() = default;

std::size_t SoundFile::read(Frame* frames, std::size_t count) {
    Reader& r = *_reader;
    for (std::size_t i = 0; i < count; ++i) {
        for (; r.phase >= 1; r.phase -= 1) {
            if (!_shift()) return i;
        }
        frames[i] = interpolate(r.window[0], r.window[1], r.window[2], r.window[3], static_cast<float>(r.phase));
        r.phase += static_cast<double>(r.info.samplerate) / kFramesPerSecond;
    }
    return count;
}

// Takes the next frame of the file into the window; false once the second one is behind the end.
bool SoundFile::_shift() {
    Reader& r = *_reader;
    std::copy(r.window + 1, r.window + 4, r.window);
    if (r.blockPlace == r.blockEnd && !r.readBlock() && !(r.loop && sf_seek(r.file.get(), 0, SEEK_SET) == 0 && r.readBlock())) {
        r.window[3] = {};
        return ++r.framesBehindEnd < 3;
    }
    const float* place = &r.block[r.blockPlace];
    r.window[3] = {clean(place[0]), clean(place[r.info.channels > 1 ? 1 : 0])};
    r.blockPlace += static_cast<std::size_t>(r.info.channels);
    return true;
}

void SoundFile::seek(int64_t frame) {
    Reader& r = *_reader;
    sf_seek(r.file.get(), frame * r.info.samplerate / kFramesPerSecond, SEEK_SET);
    r.blockPlace = r.blockEnd = 0;
    r.window[3] = {};
    r.phase = 3;
    r.framesBehindEnd = 0;
}

int64_t SoundFile::getLength() const {
    constexpr double longest = 1e15;  // what a file without a length claims
    return static_cast<int64_t>(std::min(longest, static_cast<double>(_reader->info.frames) * kFramesPerSecond / _reader->info.samplerate));
}

std::shared_ptr<const Sound> loadSound(const std::string& path) {
    const std::unique_ptr<SoundFile> file = SoundFile::open(path, false);
    if (!file) return nullptr;
    auto sound = std::make_shared<Sound>();
    Frame block[1024];
    while (sound->size() < kLongestSound) {  // never by the length that the file claims
        const std::size_t count = file->read(block, std::size(block));
        if (count == 0) break;
        sound->insert(sound->end(), block, block + count);
    }
    if (sound->empty()) return nullptr;
    sound->shrink_to_fit();
    return sound;
}

}  // namespace CocosDenshion
