/*
 * Encrypts, digests, encodes and compresses byte strings with libcrypto and zlib. The AES
 * functions differ only in mode and direction and share RunAes; GZip and GUnzip share Pump, which
 * drives a zlib stream until it ends or fails. Input and output are held whole in memory, and
 * nothing is kept between calls. What the libraries refuse is thrown as a CodingError.
 */
#include "engine/storage/cipher.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <array>
#include <climits>
#include <memory>

namespace engine {
namespace {

constexpr size_t AesKeyBytes = 32;
constexpr size_t AesBlockBytes = 16;

const unsigned char *Bytes(std::string_view text) {
	return reinterpret_cast<const unsigned char *>(text.data());
}

unsigned char *Bytes(std::string &text) {
	return reinterpret_cast<unsigned char *>(text.data());
}

// The numbers are those that EVP_CipherInit_ex expects.
enum class Direction { Decrypt = 0, Encrypt = 1 };

std::string RunAes(const EVP_CIPHER *cipher, Direction direction, std::string_view input, std::string_view key,
				   std::string_view iv) {
	if (key.size() != AesKeyBytes)
		throw CodingError("an AES key must have 32 bytes");
	// The length depends on the mode: ECB takes no initial vector, so it is 0 there, and 16 for
	// CBC.
	if (iv.size() != static_cast<size_t>(EVP_CIPHER_get_iv_length(cipher)))
		throw CodingError("an AES initial vector must have 16 bytes");
	// The library counts bytes in int, and the output may be a block longer than the input.
	if (input.size() > INT_MAX - AesBlockBytes)
		throw CodingError("too many bytes for one AES run");

	const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
																				  EVP_CIPHER_CTX_free);
	// Padding adds 1 to 16 bytes: 20 bytes become 32, and 32 become 48. One block more than the
	// input is always room enough.
	std::string output(input.size() + AesBlockBytes, '\0');
	int body = 0;
	int tail = 0;
	// The steps run in this order and stop at the first that fails. Update writes the whole blocks
	// it can and Final the last one behind them, so Final starts at body: 20 bytes to encrypt give
	// a body of 16 and a tail of 16. When decrypting, Final is also where the padding is checked.
	const bool good =
		context &&
		EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(key), Bytes(iv), static_cast<int>(direction)) &&
		EVP_CipherUpdate(context.get(), Bytes(output), &body, Bytes(input), static_cast<int>(input.size())) &&
		EVP_CipherFinal_ex(context.get(), Bytes(output) + body, &tail);
	if (!good)
		throw CodingError(direction == Direction::Encrypt ? "AES encryption failed"
														  : "AES decryption failed: a wrong key or damaged bytes");
	output.resize(static_cast<size_t>(body) + static_cast<size_t>(tail));
	return output;
}

// Adding 16 to the window size makes zlib write and expect the gzip header.
constexpr int GzipWindowBits = MAX_WBITS + 16;

// Feeds all bytes to a zlib stream and gathers what comes out; returns zlib's last answer.
template <class Step>
int Pump(z_stream &stream, std::string_view bytes, std::string &output, Step step, size_t most = std::string::npos) {
	std::array<unsigned char, 32 * 1024> buffer;
	int result = Z_OK;
	while (result == Z_OK) {
		// zlib counts its input in unsigned, so longer input is handed over in portions, the next
		// one only when the last is used up.
		if (stream.avail_in == 0 && !bytes.empty()) {
			const std::string_view portion = bytes.substr(0, UINT_MAX);
			// zlib doesn't write to its input; only the type of next_in asks for the cast.
			stream.next_in = const_cast<unsigned char *>(Bytes(portion));
			stream.avail_in = static_cast<unsigned>(portion.size());
			bytes.remove_prefix(portion.size());
		}
		stream.next_out = buffer.data();
		stream.avail_out = static_cast<unsigned>(buffer.size());
		// Once the last portion is handed over, bytes is empty and stays so. From then on every
		// call says Z_FINISH, as zlib demands after the first.
		result = step(&stream, bytes.empty() ? Z_FINISH : Z_NO_FLUSH);
		const size_t produced = buffer.size() - stream.avail_out;
		// Written as a subtraction because a sum could overflow when most is npos. The output
		// never grows beyond most, so the difference can't wrap.
		if (produced > most - output.size())
			throw CodingError("it unpacks to more than it may");
		output.append(reinterpret_cast<const char *>(buffer.data()), produced);
		// A full buffer makes zlib report an error that only means "more room, please".
		if (result == Z_BUF_ERROR && produced > 0)
			result = Z_OK;
	}
	// Only Z_STREAM_END means success. Input that breaks off ends the loop with Z_BUF_ERROR and
	// nothing produced, which the callers turn into an exception.
	return result;
}

}

std::string EncryptAesEcb(std::string_view plain, std::string_view key) {
	return RunAes(EVP_aes_256_ecb(), Direction::Encrypt, plain, key, {});
}

std::string DecryptAesEcb(std::string_view secret, std::string_view key) {
	return RunAes(EVP_aes_256_ecb(), Direction::Decrypt, secret, key, {});
}

std::string EncryptAesCbc(std::string_view plain, std::string_view key, std::string_view iv) {
	return RunAes(EVP_aes_256_cbc(), Direction::Encrypt, plain, key, iv);
}

std::string DecryptAesCbc(std::string_view secret, std::string_view key, std::string_view iv) {
	return RunAes(EVP_aes_256_cbc(), Direction::Decrypt, secret, key, iv);
}

std::string Md5Hex(std::string_view bytes) {
	std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
	unsigned size = 0;
	if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), &size, EVP_md5(), nullptr))
		throw CodingError("MD5 is not available");
	std::string text;
	for (unsigned i = 0; i < size; ++i) {
		// The upper half of the byte comes first: 0xA7 becomes "a7". The 16 bytes of an MD5 digest
		// give 32 digits.
		text += "0123456789abcdef"[digest[i] >> 4];
		text += "0123456789abcdef"[digest[i] & 15];
	}
	return text;
}

std::string ToBase64(std::string_view bytes) {
	// Every three bytes begun give four digits: 4 bytes need (4 + 2) / 3 * 4 = 8, and one more for
	// the null. EVP_EncodeBlock doesn't count the null, so the resize cuts it off.
	std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // libcrypto ends it with a null
	text.resize(static_cast<size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
	return text;
}

std::string FromBase64(std::string_view text) {
	std::string digits(text);
	// Other programs break long texts into lines.
	std::erase_if(digits, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
	// libcrypto takes a padding for digits wherever it stands, and drops what it doesn't know at the end.
	const size_t padding = digits.size() - std::min(digits.find('='), digits.size());
	// Padding is all that follows the first equals sign, that sign included. "QQ==" has 2 and
	// passes; "QQ=Q" has 2 as well but doesn't end with "==".
	if (digits.size() % 4 != 0 || padding > 2 || !std::string_view(digits).ends_with(std::string(padding, '=')))
		throw CodingError("not a Base64 text: its end is wrong");
	std::string bytes(digits.size() / 4 * 3, '\0');
	const int decoded = EVP_DecodeBlock(Bytes(bytes), Bytes(std::string_view(digits)), static_cast<int>(digits.size()));
	// An unknown character inside gives -1, and characters dropped at the end give too few bytes.
	if (decoded != static_cast<int>(bytes.size()))
		throw CodingError("not a Base64 text");
	// libcrypto decodes padding as zero bytes and counts them: "QQ==" gives three bytes, of which
	// only the "A" is kept.
	bytes.resize(bytes.size() - padding);
	return bytes;
}

std::string GZip(std::string_view bytes) {
	z_stream stream{};
	if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindowBits, 8, Z_DEFAULT_STRATEGY) != Z_OK)
		throw CodingError("compression can't start");
	// Frees zlib's state on every way out, also when Pump throws. It is made only after the start
	// has succeeded.
	const std::unique_ptr<z_stream, decltype(&deflateEnd)> closer(&stream, deflateEnd);
	std::string output;
	if (Pump(stream, bytes, output, deflate) != Z_STREAM_END)
		throw CodingError("compression failed");
	return output;
}

std::string GUnzip(std::string_view bytes, size_t most) {
	z_stream stream{};
	if (inflateInit2(&stream, GzipWindowBits) != Z_OK)
		throw CodingError("decompression can't start");
	const std::unique_ptr<z_stream, decltype(&inflateEnd)> closer(&stream, inflateEnd);
	std::string output;
	if (Pump(stream, bytes, output, inflate, most) != Z_STREAM_END)
		throw CodingError("not a whole gzip stream");
	return output;
}

}
