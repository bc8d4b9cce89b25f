#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "audio/SoundFile.h"

namespace CocosDenshion {

// A piece of music, decoded ahead by a thread of its own, so that the mixer never waits for a file.
class Music {
public:
    Music(std::unique_ptr<SoundFile> file, bool loop);
    ~Music();

    void startDecoding();                                // once there is a sound device; before, the time alone passes, by skip
    std::size_t read(Frame* frames, std::size_t count);  // fewer at the end, and when the decoder is late
    void skip(std::size_t count);

    void seek(unsigned seconds);
    double getSeconds();
    bool hasEnded();

private:
    void _decode();
    void _advance(std::size_t count);

    const std::unique_ptr<SoundFile> _file;  // of the thread once that runs
    const int64_t _length;
    const bool _loop;

    std::mutex _mutex;  // over everything below
    std::condition_variable _changed;
    std::deque<Frame> _ahead;
    int64_t _position = 0;
    int64_t _seekTarget = -1;
    bool _fileEnded = false;
    bool _stopping = false;
    std::thread _decoder;
};

}  // namespace CocosDenshion
