/*
 * Encrypts and decrypts with AES-256-CBC, signs texts for the server, and builds or reads key
 * files in memory. The four cipher functions all end in runCipher, which takes raw bytes, so they
 * decode their base64 texts first. Salt and vector are handed in as base64 everywhere, but encrypt
 * and decrypt take a given password as raw bytes, while the text functions and the key files carry
 * it as base64.
 */
#include "Util/crypto.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <openssl/sha.h>

#include <algorithm>
#include <climits>
#include <cstdint>
#include <cstring>
#include <memory>

#include "Util/base64.h"

namespace vorlane::crypto {

namespace {

constexpr std::size_t kPasswordSize = 512;  // at most
constexpr std::size_t kSaltSize = 8;
constexpr std::size_t kVectorSize = 16;
constexpr std::size_t kKeySize = 32;
constexpr int kKeyRounds = 1000;

// One grey pixel as PNG.
constexpr unsigned char kPicture[] = {
    0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A, 0x00, 0x00, 0x00, 0x0D, 0x49, 0x48, 0x44, 0x52, 0x00, 0x00, 0x00, 0x01, 0x00, 0x00, 0x00,
    0x01, 0x08, 0x00, 0x00, 0x00, 0x00, 0x3A, 0x7E, 0x9B, 0x55, 0x00, 0x00, 0x00, 0x0A, 0x49, 0x44, 0x41, 0x54, 0x78, 0xDA, 0x63, 0x68, 0x00,
    0x00, 0x00, 0x82, 0x00, 0x81, 0xDA, 0x45, 0x08, 0x3B, 0x00, 0x00, 0x00, 0x00, 0x49, 0x45, 0x4E, 0x44, 0xAE, 0x42, 0x60, 0x82,
};
// makeKeyFile resizes the picture to the record's position, which would cut it off if the position
// were smaller.
static_assert(sizeof kPicture <= kStoresKeyPosition && sizeof kPicture <= kContentKeyPosition, "the record stands behind the picture");

const unsigned char* bytesOf(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }

bool drawRandom(std::string& bytes, std::size_t size) {
    bytes.resize(size);
    return RAND_bytes(reinterpret_cast<unsigned char*>(&bytes[0]), static_cast<int>(size)) == 1;
}

// The bytes of a base64 text; an empty one is first filled with random bytes.
bool decodeOrDraw(std::string& text, std::size_t size, std::string& bytes) {
    // A given text is decoded without a look at its size; runCipher and makeKeyFile check sizes
    // later.
    if (!text.empty()) return base64Decode(text, bytes);
    if (!drawRandom(bytes, size)) return false;
    base64EncodeString(bytes, text);
    return true;
}

// One run of the cipher over a whole text. Nothing is appended when it fails.
bool runCipher(bool encrypting, const std::string& in, std::string& out, const std::string& password, const std::string& salt,
               const std::string& vector) {
    // The cipher calls take lengths as int, and the result can be a block longer than the input,
    // hence the limit.
    if (salt.size() != kSaltSize || vector.size() != kVectorSize || in.size() > INT_MAX - kVectorSize) return false;
    unsigned char key[kKeySize];
    // Only the first 512 bytes of a longer password count, in both directions.
    const int passwordSize = static_cast<int>(std::min(password.size(), kPasswordSize));
    if (PKCS5_PBKDF2_HMAC(password.data(), passwordSize, bytesOf(salt), kSaltSize, kKeyRounds, EVP_sha256(), kKeySize, key) != 1) return false;

    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Even a full last block gets padding: 16 bytes become 32, and 20 become 32 as well.
    std::string result(in.size() + kVectorSize, '\0');  // the padding adds one block at most
    unsigned char* place = reinterpret_cast<unsigned char*>(&result[0]);
    int length = 0, rest = 0;
    // When decrypting, a wrong password usually shows only in the last call, as bad padding. The
    // result is still held apart by then, so out stays untouched.
    if (!context || EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key, bytesOf(vector), encrypting) != 1 ||
        EVP_CipherUpdate(context.get(), place, &length, bytesOf(in), static_cast<int>(in.size())) != 1 ||
        EVP_CipherFinal_ex(context.get(), place + length, &rest) != 1) {
        return false;
    }
    out.append(result, 0, static_cast<std::size_t>(length + rest));
    return true;
}

}  // namespace

std::string sha1Hex(const void* bytes, std::size_t length) {
    unsigned char digest[SHA_DIGEST_LENGTH];
    SHA1(static_cast<const unsigned char*>(bytes), length, digest);
    std::string text;
    for (const unsigned char byte : digest) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string sha1HexOfString(const std::string& text) { return sha1Hex(text.data(), text.size()); }

std::string sha1HexOfCString(const char* text) { return sha1Hex(text, std::strlen(text)); }

std::string signPayload(const std::string& json, const std::string& key) {
    std::string payload, signature;
    base64EncodeVariant(json, payload);
    unsigned char digest[SHA256_DIGEST_LENGTH];
    // The signature covers the encoded payload, not the JSON itself, so it can be checked on the
    // text as it was sent. The 32 bytes of the digest become 43 characters, and since the alphabet
    // has no dot, the one between the parts is unmistakable.
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), bytesOf(payload), payload.size(), digest, nullptr);
    base64EncodeVariantData(digest, sizeof digest, signature);
    return signature + "." + payload;
}

bool encrypt(const std::string& plain, std::string& cipher, std::string& password, std::string& salt, std::string& iv) {
    // A given password is used as it stands. A drawn one is used as its 512 raw bytes but handed
    // back as base64, so it has to be decoded before it goes to decrypt. Drawn texts stay filled
    // in even if the cipher fails afterwards.
    std::string key = password, saltBytes, vector;
    if (password.empty() && !decodeOrDraw(password, kPasswordSize, key)) return false;
    return decodeOrDraw(salt, kSaltSize, saltBytes) && decodeOrDraw(iv, kVectorSize, vector) &&
           runCipher(true, plain, cipher, key, saltBytes, vector);
}

bool decrypt(const std::string& cipher, std::string& plain, const std::string& password, const std::string& salt, const std::string& iv) {
    std::string saltBytes, vector;
    // Nothing is drawn here: an empty salt or vector decodes to nothing and fails the size check
    // in runCipher.
    return !password.empty() && base64Decode(salt, saltBytes) && base64Decode(iv, vector) &&
           runCipher(false, cipher, plain, password, saltBytes, vector);
}

bool encryptText(const std::string& text, std::string& file, const std::string& password, const std::string& salt, const std::string& iv) {
    std::string key, saltBytes, vector, cipher;
    if (!base64Decode(password, key) || key.empty() || !base64Decode(salt, saltBytes) || !base64Decode(iv, vector) ||
        !runCipher(true, text, cipher, key, saltBytes, vector)) {
        return false;
    }
    // Replaces what file held, unlike encrypt, which appends.
    base64EncodeString(cipher, file);
    return true;
}

bool decryptText(const std::string& file, std::string& text, const std::string& password, const std::string& salt, const std::string& iv) {
    std::string key, cipher;
    return base64Decode(password, key) && base64Decode(file, cipher) && decrypt(cipher, text, key, salt, iv);
}

// The record: salt, vector, length of the password (32 bits, little-endian), password.
bool makeKeyFile(std::string& file, std::size_t position, std::string& password, std::string& salt, std::string& iv) {
    std::string key, saltBytes, vector;
    if (!decodeOrDraw(password, kPasswordSize, key) || !decodeOrDraw(salt, kSaltSize, saltBytes) || !decodeOrDraw(iv, kVectorSize, vector)) {
        return false;
    }
    // Given texts can decode to other sizes, but the reader finds each part of the record by the
    // fixed sizes of salt and vector.
    if (key.empty() || key.size() > kPasswordSize || saltBytes.size() != kSaltSize || vector.size() != kVectorSize) return false;
    file.assign(reinterpret_cast<const char*>(kPicture), sizeof kPicture);
    file.resize(position, '\0');
    file += saltBytes + vector;
    // A length of 512 is 0x200 and is written as the bytes 00 02 00 00.
    for (int shift = 0; shift < 32; shift += 8) file += static_cast<char>(key.size() >> shift & 255);
    file += key;
    return true;
}

bool parseKeyFile(const std::string& file, std::size_t position, std::string& password, std::string& salt, std::string& iv) {
    // For the stores the record begins at 72, so the length stands at 96 and the password at 100;
    // with a password of 512 bytes it ends at 612.
    const std::size_t lengthPosition = position + kSaltSize + kVectorSize, passwordPosition = lengthPosition + 4;
    if (file.size() < passwordPosition) return false;
    std::size_t length = 0;
    for (int i = 3; i >= 0; --i) length = length << 8 | static_cast<unsigned char>(file[lengthPosition + static_cast<std::size_t>(i)]);
    // The subtraction can't wrap, since the size was checked above. Bytes behind the password are
    // ignored, which leaves room for a digest.
    if (length == 0 || length > kPasswordSize || length > file.size() - passwordPosition) return false;
    base64EncodeString(file.substr(position, kSaltSize), salt);
    base64EncodeString(file.substr(position + kSaltSize, kVectorSize), iv);
    if (password.empty()) base64EncodeString(file.substr(passwordPosition, length), password);
    return true;
}

}  // namespace vorlane::crypto
