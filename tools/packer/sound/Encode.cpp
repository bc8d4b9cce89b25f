/*
 * Encodes stereo samples as Ogg Vorbis in memory: libsndfile gets file calls that work on a
 * string, and the sound is handed over in interleaved blocks. The string is complete only after
 * sf_close, which writes what the encoder still holds.
 */
#include "sound/Encode.h"

#include <sndfile.h>

#include <algorithm>
#include <stdexcept>

namespace packer::sound {

namespace {

struct Memory {
    std::string bytes;
    // The file position. A seek can put it beyond the end, which read and write both allow for.
    size_t place = 0;
};

SF_VIRTUAL_IO memoryCalls() {
    SF_VIRTUAL_IO calls = {};
    calls.get_filelen = [](void* self) { return static_cast<sf_count_t>(static_cast<Memory*>(self)->bytes.size()); };
    calls.tell = [](void* self) { return static_cast<sf_count_t>(static_cast<Memory*>(self)->place); };
    calls.seek = [](sf_count_t offset, int whence, void* self) {
        auto* memory = static_cast<Memory*>(self);
        const sf_count_t base = whence == SEEK_SET ? 0 : static_cast<sf_count_t>(whence == SEEK_CUR ? memory->place : memory->bytes.size());
        memory->place = static_cast<size_t>(base + offset);
        return base + offset;
    };
    calls.read = [](void* bytes, sf_count_t count, void* self) {
        auto* memory = static_cast<Memory*>(self);
        // copy throws for a start beyond the end; held to the size, it gives 0 bytes, which means
        // the end of the file.
        const size_t size = memory->bytes.copy(static_cast<char*>(bytes), static_cast<size_t>(count), std::min(memory->place, memory->bytes.size()));
        memory->place += size;
        return static_cast<sf_count_t>(size);
    };
    calls.write = [](const void* bytes, sf_count_t count, void* self) {
        auto* memory = static_cast<Memory*>(self);
        const auto size = static_cast<size_t>(count);
        // The string grows but never shrinks: with 10 bytes, writing 4 at place 8 makes 12, while
        // at place 2 the length stays 10.
        memory->bytes.resize(std::max(memory->bytes.size(), memory->place + size));
        memory->bytes.replace(memory->place, size, static_cast<const char*>(bytes), size);
        memory->place += size;
        return count;
    };
    return calls;
}

}  // namespace

std::string encode(const Stereo& sound) {
    static SF_VIRTUAL_IO calls = memoryCalls();
    Memory memory;
    SF_INFO info = {};
    info.samplerate = kRate;
    info.channels = 2;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* file = sf_open_virtual(&calls, SFM_WRITE, &info, &memory);
    if (!file) throw std::runtime_error(std::string("the sound is not encoded: ") + sf_strerror(nullptr));
    double quality = 0.5;
    // Quality goes from 0 to 1 and must be set before the first samples are written.
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    std::vector<float> block;
    // The left side sets the length, so the right must be as long. 10000 samples go out in blocks
    // of 4096, 4096 and 1808.
    for (size_t begin = 0; begin < sound.left.size(); begin += 4096) {  // the encoder keeps a block on its stack
        block.clear();
        for (size_t i = begin; i < std::min(begin + 4096, sound.left.size()); ++i) block.insert(block.end(), {sound.left[i], sound.right[i]});
        // writef counts frames, each a left and a right sample, hence the half.
        sf_writef_float(file, block.data(), static_cast<sf_count_t>(block.size() / 2));
    }
    sf_close(file);
    return memory.bytes;
}

}  // namespace packer::sound
