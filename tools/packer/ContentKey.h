#pragma once

#include <string>

// Part of the content is encrypted. The key is the same for every pack, since players keep what they have downloaded, and ships with the
// game.
namespace packer {

class ContentKey {
public:
    ContentKey();

    const std::string& file() const { return _file; }  // as the game reads it
    std::string encrypt(const std::string& text) const;

private:
    std::string _file, _password = "VGhlIGJ1dGxlciBkaWRuJ3Q=", _salt = "b3JjaGFyZHM=", _vector = "RGlzdGFudCBiZWxscyA0Ng==";
};

// Whether the game reads a file of the pack encrypted. It would take a plain one for an empty text.
bool isEncrypted(const std::string& name);

}  // namespace packer
