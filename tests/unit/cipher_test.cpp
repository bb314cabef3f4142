/*
 * Checks the AES, MD5, Base64 and gzip functions in two ways: against fixed texts, and by undoing
 * what was just done and comparing it with the start. Input that is damaged, cut short or of a
 * wrong size has to end in a CodingError rather than in a wrong result.
 */
#include "engine/storage/cipher.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// AES takes 32 bytes here as its key and 16 as its start block, so "short" is refused for both
// further down.
const std::string Key = "01234567890123456789012345678901";
const std::string Iv = "abcdefghijklmnop";

}

// The expected texts come from the openssl command line tool.
TEST(Cipher, AesMatchesOtherPrograms) {
	EXPECT_EQ(ToBase64(EncryptAesEcb("soot and lantern light", Key)), "unQrUcTE41eSjNlyxgYDdPWmNV3N4KO+GbnYdDBuQb0=");
	EXPECT_EQ(ToBase64(EncryptAesCbc("soot and lantern light", Key, Iv)),
			  "HASmFv90aJqydcPrdr4Ps8ZM2BSvM9jwP0p9zThgGFc=");
}

TEST(Cipher, AesReturnsEveryLengthOfText) {
	for (const size_t length : {0, 1, 15, 16, 17, 100000}) {
		// The lengths lie on both sides of a 16-byte block. Bytes of value 7 look like padding
		// themselves, so only what encryption added may be taken off.
		const std::string plain(length, '\x07');
		EXPECT_EQ(DecryptAesEcb(EncryptAesEcb(plain, Key), Key), plain) << length;
		EXPECT_EQ(DecryptAesCbc(EncryptAesCbc(plain, Key, Iv), Key, Iv), plain) << length;
	}
}

TEST(Cipher, AesRefusesWhatItCannotRead) {
	const std::string secret = EncryptAesEcb("soot", Key);
	EXPECT_THROW(DecryptAesEcb(secret, std::string(32, 'x')), CodingError);
	EXPECT_THROW(DecryptAesEcb(secret.substr(1), Key), CodingError);
	EXPECT_THROW(DecryptAesEcb("", Key), CodingError);
	EXPECT_THROW(EncryptAesEcb("soot", "short"), CodingError);
	EXPECT_THROW(EncryptAesCbc("soot", Key, "short"), CodingError);
}

TEST(Cipher, Md5) {
	EXPECT_EQ(Md5Hex(""), "d41d8cd98f00b204e9800998ecf8427e");
	EXPECT_EQ(Md5Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(Cipher, Base64) {
	// The length 3 is given because the zero byte would otherwise end the text after one.
	const std::pair<std::string, std::string> cases[] = {
		{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {{"\xff\x00\xfe", 3}, "/wD+"}};
	for (const auto &[bytes, text] : cases) {
		EXPECT_EQ(ToBase64(bytes), text);
		EXPECT_EQ(FromBase64(text), bytes);
	}
	EXPECT_EQ(FromBase64("Zm9v\r\nYg==\n"), "foob");
	for (const char *wrong : {"Zg", "Zg=", "Z===", "====", "Zg==Zg==", "Zm9*", "Zm9\xc3"})
		EXPECT_THROW(FromBase64(wrong), CodingError) << wrong;
}

TEST(Cipher, GZip) {
	std::string noise;
	// Unsigned arithmetic wraps, so the same bytes come out on each run; they hardly shrink,
	// unlike the million equal ones.
	for (unsigned i = 0, state = 1; i < 300000; ++i)
		noise += static_cast<char>((state = state * 1664525 + 1013904223) >> 24);
	for (const std::string &bytes : {std::string(), std::string("soot"), std::string(1000000, 'a'), noise})
		EXPECT_EQ(GUnzip(GZip(bytes)), bytes) << bytes.size();

	const std::string packed = GZip("soot and lantern light");
	std::string damaged = packed;
	damaged[damaged.size() - 6] ^= 1; // inside the checksum
	EXPECT_THROW(GUnzip(damaged), CodingError);
	EXPECT_THROW(GUnzip(packed.substr(0, packed.size() - 1)), CodingError);
	EXPECT_THROW(GUnzip(""), CodingError);
	EXPECT_THROW(GUnzip("plain text"), CodingError);
}
