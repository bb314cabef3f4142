/*
 * Turns a Stereo sound into the bytes of a sound file. ToWav mixes both channels into one and
 * writes 16-bit samples behind a fixed header. ToOgg feeds the sound through a VorbisEncoder,
 * which gathers finished pages in _bytes; a looping sound first gets a lead-in and two tags. Tags
 * have to be added before Encode, because the header that holds them is written first.
 */
#include "tools/synth/audio_file.h"

#include "tools/synth/sources.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>

#include <vorbis/vorbisenc.h>

namespace synth {

namespace {

// Lowest byte first, as WAV wants it; bytes beyond count are dropped. 0x0102 with a count of 2
// gives 02 01.
void AppendNumber(std::string &bytes, uint32_t number, int count) {
	for (int i = 0; i < count; i++)
		bytes.push_back(static_cast<char>(number >> (8 * i)));
}

// The parts of the encoder, which has to be taken down in the opposite order.
class VorbisEncoder {
public:
	VorbisEncoder() {
		constexpr float Quality = .5f; // about 150 kbit/s
		vorbis_info_init(&_info);
		if (vorbis_encode_init_vbr(&_info, 2, SampleRate, Quality) != 0) {
			// The destructor doesn't run when the constructor throws, so this part is cleared
			// here.
			vorbis_info_clear(&_info);
			throw std::runtime_error("the Vorbis encoder doesn't take the sound's format");
		}
		vorbis_comment_init(&_comment);
		vorbis_analysis_init(&_state, &_info);
		vorbis_block_init(&_state, &_block);
		ogg_stream_init(&_stream, 1);
	}
	~VorbisEncoder() {
		ogg_stream_clear(&_stream);
		vorbis_block_clear(&_block);
		vorbis_dsp_clear(&_state);
		vorbis_comment_clear(&_comment);
		vorbis_info_clear(&_info);
	}
	VorbisEncoder(const VorbisEncoder &) = delete;
	VorbisEncoder &operator=(const VorbisEncoder &) = delete;

	void AddTag(const char *name, size_t value) {
		vorbis_comment_add_tag(&_comment, name, std::to_string(value).c_str());
	}

	// Good for one call per encoder: it ends the stream and moves the bytes out. 10000 samples go
	// in as chunks of 4096, 4096 and 1808.
	std::string Encode(const Stereo &sound) {
		WriteHeader();
		constexpr size_t Chunk = 4096;
		for (size_t start = 0; start < sound.Size(); start += Chunk) {
			const size_t count = std::min(Chunk, sound.Size() - start);
			float **channels = vorbis_analysis_buffer(&_state, static_cast<int>(count));
			std::copy_n(sound.left.begin() + static_cast<std::ptrdiff_t>(start), count, channels[0]);
			std::copy_n(sound.right.begin() + static_cast<std::ptrdiff_t>(start), count, channels[1]);
			vorbis_analysis_wrote(&_state, static_cast<int>(count));
			WriteBlocks();
		}
		// A count of 0 tells the library that the sound is over. It then releases the blocks it
		// still holds and marks the last packet as the end of the stream.
		vorbis_analysis_wrote(&_state, 0);
		WriteBlocks();
		return std::move(_bytes);
	}

private:
	void WriteHeader() {
		ogg_packet packets[3];
		vorbis_analysis_headerout(&_state, &_comment, &packets[0], &packets[1], &packets[2]);
		for (ogg_packet &packet : packets)
			ogg_stream_packetin(&_stream, &packet);
		ogg_page page;
		// Flushing forces out pages that aren't full, since Vorbis wants the sound to begin on a
		// page of its own.
		while (ogg_stream_flush(&_stream, &page) != 0)
			WritePage(page);
	}

	void WriteBlocks() {
		while (vorbis_analysis_blockout(&_state, &_block) == 1) {
			vorbis_analysis(&_block, nullptr);
			vorbis_bitrate_addblock(&_block);
			ogg_packet packet;
			// One block can yield no packet or several, and a page comes out only when it is full
			// or the stream ends, so both are asked until they have nothing left.
			while (vorbis_bitrate_flushpacket(&_state, &packet) != 0) {
				ogg_stream_packetin(&_stream, &packet);
				ogg_page page;
				while (ogg_stream_pageout(&_stream, &page) != 0)
					WritePage(page);
			}
		}
	}

	void WritePage(const ogg_page &page) {
		_bytes.append(reinterpret_cast<const char *>(page.header), static_cast<size_t>(page.header_len));
		_bytes.append(reinterpret_cast<const char *>(page.body), static_cast<size_t>(page.body_len));
	}

	vorbis_info _info{};
	vorbis_comment _comment{};
	vorbis_dsp_state _state{};
	vorbis_block _block{};
	ogg_stream_state _stream{};
	std::string _bytes;
};

// A loop's first sample is seldom near 0: out of silence, it would click. So the loop's last moment leads into it once,
// swelling, and the file's tags say that each further round begins behind that.
constexpr size_t LeadInSamples = SampleRate / 50;

// The loop must be at least as long as the lead-in, or the unsigned subtraction wraps. With a
// lead-in of 10 and a loop of 100, samples 0 to 9 come from 90 to 99 at levels 0 to 0.9; sample 10
// is the loop's sample 0 at full level.
Stereo WithLeadIn(const Stereo &loop) {
	Stereo piece(LeadInSamples + loop.Size(), false);
	for (size_t i = 0; i < piece.Size(); i++) {
		const size_t from = (i + loop.Size() - LeadInSamples) % loop.Size();
		const float level = std::min(1.f, static_cast<float>(i) / LeadInSamples);
		piece.left[i] = loop.left[from] * level;
		piece.right[i] = loop.right[from] * level;
	}
	return piece;
}

}

std::string ToWav(const Stereo &sound) {
	constexpr uint32_t BytesPerSample = 2;
	const auto dataSize = static_cast<uint32_t>(sound.Size()) * BytesPerSample;
	std::string bytes = "RIFF";
	// The size of all that follows this field: 4 bytes for "WAVE", 24 for the format part, 8 for
	// the data part's head, then the samples.
	AppendNumber(bytes, 36 + dataSize, 4);
	bytes += "WAVEfmt ";
	AppendNumber(bytes, 16, 4);
	AppendNumber(bytes, 1, 2); // plain samples
	AppendNumber(bytes, 1, 2); // channels
	AppendNumber(bytes, SampleRate, 4);
	AppendNumber(bytes, SampleRate * BytesPerSample, 4);
	AppendNumber(bytes, BytesPerSample, 2);
	AppendNumber(bytes, 8 * BytesPerSample, 2);
	bytes += "data";
	AppendNumber(bytes, dataSize, 4);
	for (size_t i = 0; i < sound.Size(); i++) {
		// Clamped so that the sample fits 16 bits: a mean of 1.5 becomes 32767. A negative one
		// keeps its two's complement in the low two bytes, so -32767 is written as 01 80.
		const float height = std::clamp((sound.left[i] + sound.right[i]) / 2, -1.f, 1.f);
		AppendNumber(bytes, static_cast<uint32_t>(std::lround(height * 32767)), BytesPerSample);
	}
	return bytes;
}

std::string ToOgg(const Stereo &sound) {
	VorbisEncoder encoder;
	if (!sound.loops)
		return encoder.Encode(sound);
	encoder.AddTag("LOOPSTART", LeadInSamples);
	// The length of the loop itself, without the lead-in, so that start plus length is the end of
	// the file.
	encoder.AddTag("LOOPLENGTH", sound.Size());
	return encoder.Encode(WithLeadIn(sound));
}

}
