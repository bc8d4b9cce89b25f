#pragma once

#include <cstdint>
#include <string>

// Bytes as text. The standard form is padded with "="; the variant, for signatures in form fields, ends its alphabet with
// "-" and "~" and has no padding. Only the standard form can be decoded.
namespace vorlane {

void base64Encode(const void* bytes, uint32_t length, std::string& out);
void base64EncodeString(const std::string& bytes, std::string& out);
bool base64Decode(const std::string& text, std::string& out);
bool base64DecodeData(const char* characters, uint32_t length, std::string& out);
void base64EncodeVariantData(const void* bytes, uint32_t length, std::string& out);
void base64EncodeVariant(const std::string& bytes, std::string& out);

}  // namespace vorlane
