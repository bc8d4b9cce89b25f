#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "audio/Frame.h"

namespace CocosDenshion {

// A sound file of any format, found out from its content, as frames of the mixer.
class SoundFile {
public:
    static std::unique_ptr<SoundFile> open(const std::string& path, bool loop);  // null when it can't be read
    ~SoundFile();

    std::size_t read(Frame* frames, std::size_t count);  // fewer only at the end; a loop has none
    void seek(int64_t frame);
    int64_t getLength() const;  // as the file claims

private:
    struct Reader;
    explicit SoundFile(std::unique_ptr<Reader> reader);
    bool _shift();

    std::unique_ptr<Reader> _reader;
};

// A short sound, decoded whole; one that is longer than a minute is cut. Null when there is nothing to hear.
using Sound = std::vector<Frame>;
std::shared_ptr<const Sound> loadSound(const std::string& path);

}  // namespace CocosDenshion
