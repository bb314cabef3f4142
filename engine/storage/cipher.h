#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

// Ciphers, digests and codings over byte strings.
namespace engine {

// Bytes that are not what they should be: a wrong key, a damaged file, text that isn't Base64.
class CodingError : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

// AES-256 with PKCS#7 padding. The key has 32 bytes, the initial vector 16.
std::string EncryptAesEcb(std::string_view plain, std::string_view key);
std::string DecryptAesEcb(std::string_view secret, std::string_view key);
std::string EncryptAesCbc(std::string_view plain, std::string_view key, std::string_view iv);
std::string DecryptAesCbc(std::string_view secret, std::string_view key, std::string_view iv);

std::string Md5Hex(std::string_view bytes); // lower-case digits
std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);

std::string GZip(std::string_view bytes);
std::string GUnzip(std::string_view bytes, size_t most = std::string::npos); // throws rather than unpack more bytes

}
