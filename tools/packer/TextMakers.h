#pragma once

#include <functional>

#include "Maker.h"

// Texts that the game reads as they stand: they are copied when they are sound.
namespace packer {

class TextMaker : public Maker {
public:
    using Check = std::function<void(const Source&)>;  // throws Fault
    using Reads = std::function<std::vector<std::string>(const Source&)>;

    explicit TextMaker(const std::string& ending, Check check = nullptr, Reads checkReads = nullptr)
        : _ending(ending), _check(std::move(check)), _checkReads(std::move(checkReads)) {}

    std::string ending() const override { return _ending; }
    int version() const override { return 2; }
    std::vector<std::string> reads(const Source& source) const override { return _checkReads ? _checkReads(source) : Maker::reads(source); }
    void make(const Source& source, Pack& pack) const override;

private:
    std::string _ending;
    Check _check;
    Reads _checkReads;
};

void checkJson(const Source& source);     // also that no object has a key twice
void checkStrings(const Source& source);  // "key:text" lines

}  // namespace packer
