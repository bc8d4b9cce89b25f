#pragma once

#include "Maker.h"

namespace packer {

constexpr int kMixVersion = 6;  // raised when the same recipe sounds different

// NAME.sounds: effects, each played by a few instruments; they go into the folder NAME.
class EffectsMaker : public Maker {
public:
    std::string ending() const override { return ".sounds"; }
    int version() const override { return kMixVersion; }
    void make(const Source& source, Pack& pack) const override;
};

// NAME.music: a piece of music that can be repeated without end.
class MusicMaker : public Maker {
public:
    std::string ending() const override { return ".music"; }
    int version() const override { return kMixVersion; }
    void make(const Source& source, Pack& pack) const override;
};

}  // namespace packer
