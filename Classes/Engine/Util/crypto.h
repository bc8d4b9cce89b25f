#pragma once

#include <cstddef>
#include <string>

// Signs what goes to the game server, and encrypts the player's stores and the content. An encrypted file is opened by three
// things from its key file: a password, a salt and an initialisation vector. They travel as base64 texts.
// Everything but the functions that take a path is free of the game, so that the packer encrypts with the same code.
namespace vorlane::crypto {

// --- digests, as 40 lower-case hexadecimal digits
std::string sha1Hex(const void* bytes, std::size_t length);
std::string sha1HexOfString(const std::string& text);
std::string sha1HexOfCString(const char* text);
std::string sha1HexOfFile(const std::string& path);  // an unreadable file counts as an empty one

// --- signature + "." + payload, the form in which the game server takes a JSON text
std::string signPayload(const std::string& json, const std::string& key);

// --- AES-256-CBC; the result is appended. The password is used as its bytes, so one that travelled as base64 is decoded first.
// An empty password, salt or vector is drawn at random and returned as base64.
bool encrypt(const std::string& plain, std::string& cipher, std::string& password, std::string& salt, std::string& iv);
bool decrypt(const std::string& cipher, std::string& plain, const std::string& password, const std::string& salt, const std::string& iv);

// --- whole encrypted files: base64 of the cipher text. Here the password is base64 too, as it comes from the key file.
bool encryptText(const std::string& text, std::string& file, const std::string& password, const std::string& salt, const std::string& iv);
bool decryptText(const std::string& file, std::string& text, const std::string& password, const std::string& salt, const std::string& iv);

// --- key files: a small picture that carries the record at a fixed place
constexpr std::size_t kContentKeyPosition = 96;  // "fuzd.hul", shipped with the content
constexpr std::size_t kStoresKeyPosition = 72;   // "vackp.gfu", beside the player's stores

// The maker fills what is empty with fresh random material; the reader keeps a password that is given.
bool makeKeyFile(std::string& file, std::size_t position, std::string& password, std::string& salt, std::string& iv);
bool parseKeyFile(const std::string& file, std::size_t position, std::string& password, std::string& salt, std::string& iv);

bool createKeyMaterial(const std::string& path, std::string& password, std::string& salt, std::string& iv);  // for the stores
// Reads the key of the stores, or makes it when there is none. It has a copy beside it, and either replaces the other one when that is
// damaged or gone. Damaged alone, it is set aside first; one that can't be read is left alone, since it may open next time.
bool readOrCreateKeyMaterial(const std::string& path, std::string& password, std::string& salt, std::string& iv);
bool readKeyMaterial(const std::string& path, std::size_t position, std::string& password, std::string& salt, std::string& iv);
bool readKeyMaterialA(const std::string& path, std::string& password, std::string& salt, std::string& iv);  // of the content
bool readKeyMaterialB(const std::string& path, std::string& password, std::string& salt, std::string& iv);  // of the stores

}  // namespace vorlane::crypto
