#pragma once

#include <string>

// Part of the content is encrypted, with a key that each pack has for itself.
namespace packer {

class ContentKey {
public:
    ContentKey();                                  // a new one
    explicit ContentKey(const std::string& file);  // from its file; throws when that is damaged

    const std::string& file() const { return _file; }
    std::string encrypt(const std::string& text) const;

private:
    std::string _file, _password, _salt, _vector;
};

// Whether the game reads a file of the pack encrypted. It would take a plain one for an empty text.
bool isEncrypted(const std::string& name);

}  // namespace packer
