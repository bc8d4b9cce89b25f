/*
 * Turns sound recipes into Ogg Vorbis bytes: one file for each expanded effect line, one for a
 * whole piece of music.
 */
#include "SoundMakers.h"

#include "sound/Encode.h"
#include "sound/Mix.h"

namespace packer {

void EffectsMaker::make(const Source& source, Pack& pack) const {
    for (const Line& line : readLines(source.path, source.text)) {
        // The first word names the file: hit{1,2} gives hit1.caf and hit2.caf.
        for (const Line& effect : expandBraces(line)) {
            pack.write(source.stem(ending()) + "/" + effect.words[0] + ".caf", sound::encode(sound::mix(sound::readEffect(effect))));
        }
    }
}

void MusicMaker::make(const Source& source, Pack& pack) const {
    const std::vector<Line> lines = readLines(source.path, source.text);
    pack.write(source.stem(ending()) + ".mp3", sound::encode(sound::mix(sound::readMusic(lines))));
}

}  // namespace packer
