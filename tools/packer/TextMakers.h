#pragma once

#include <functional>

#include "Maker.h"

// Texts that the game reads as they stand: they are copied when they are sound.
namespace packer {

class TextMaker : public Maker {
public:
    using Check = std::function<void(const Source&)>;  // throws Fault

    explicit TextMaker(const std::string& ending, Check check = nullptr) : _ending(ending), _check(std::move(check)) {}

    std::string ending() const override { return _ending; }
    int version() const override { return 2; }
    void make(const Source& source, Pack& pack) const override;

private:
    std::string _ending;
    Check _check;
};

void checkJson(const Source& source);     // also that no object has a key twice
void checkStrings(const Source& source);  // "key:text" lines

}  // namespace packer
