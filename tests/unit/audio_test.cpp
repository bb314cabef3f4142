/*
 * Tests engine::Audio by what it puts out and by what it says is playing. For the first, Record
 * lets SDL's disk driver write the sound card's input to a file, and the tests measure the length
 * and smoothness of what is in it. For the second, the engine runs without a device and its frames
 * alone move the time on.
 */
#include "tests/support/world_test.h"
#include "tools/synth/audio_file.h"

#include <thread>

using namespace engine;

namespace {

constexpr int FramesPerSecond = 44100;

struct AudioTest : WorldTest {
	// It never passes through silence, so that its frames can be counted in what the mixer puts out.
	void WriteHum(const std::string &file, double seconds, bool loops = false) {
		synth::Stereo hum(static_cast<size_t>(seconds * FramesPerSecond), loops);
		// A quarter of full scale is about 8192 in 16-bit samples. The limits of 1000, 7900 and
		// 8000 in the tests are chosen around this level.
		std::ranges::fill(hum.left, 0.25f);
		hum.right = hum.left;
		Write("Sound/" + file, file.ends_with(".ogg") ? synth::ToOgg(hum) : synth::ToWav(hum));
	}

	// What the sound card gets in the second that follows, both sides in turn. It is a file.
	std::vector<int16_t> Record(const std::function<void(Audio &)> &play) {
		const std::filesystem::path card = folder.Path() / "card.raw";
		// With this priority the choice also wins over a driver named in the environment.
		SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "disk", SDL_HINT_OVERRIDE);
		SDL_setenv("SDL_DISKAUDIOFILE", card.c_str(), 1);
		// A millisecond between writes, so the second is recorded faster than it would play.
		SDL_setenv("SDL_DISKAUDIODELAY", "1", 1);
		size_t end = 0;
		{
			Audio audio(folder.Path(), true);
			if (!audio.HasDevice()) {
				ADD_FAILURE() << "the file doesn't open";
				return {};
			}
			play(audio);
			// A frame is two samples of 16 bits, so a second takes 44100 * 4 = 176400 bytes. They
			// are counted from the size after play has returned; what was written earlier stays in
			// the result.
			for (end = file_size(card) + FramesPerSecond * 4; file_size(card) < end;)
				std::this_thread::sleep_for(std::chrono::milliseconds(5));
		}
		// Takes the driver back, so that the tests that follow don't inherit it.
		SDL_ClearHints();
		const std::string bytes = ReadFile(card).value().substr(0, end); // the music stops before the card does
		const std::span samples(reinterpret_cast<const int16_t *>(bytes.data()), bytes.size() / 2);
		return {samples.begin(), samples.end()};
	}
	// Seconds of it that aren't silent
	double Heard(const std::function<void(Audio &)> &play) {
		const std::vector<int16_t> samples = Record(play);
		// Both sides are counted, hence the division by 2: 35280 loud samples are 0.4 seconds.
		return std::ranges::count_if(samples, [](int sample) { return std::abs(sample) > 1000; }) / 2.0 /
			   FramesPerSecond;
	}
};

}

TEST_F(AudioTest, TheSoundCardGetsWhatPlaysAtItsPitchAndNothingThatIsMutedOrHeld) {
	WriteHum("hum.wav", 0.4);
	WriteHum("tune.ogg", 0.3);
	const auto playBoth = [](Audio &audio) {
		audio.Play(AudioLayer::Sound, "Sound/hum");
		audio.Play(AudioLayer::Music, "Sound/tune");
	};
	EXPECT_NEAR(Heard([](Audio &audio) { audio.Play(AudioLayer::Sound, "Sound/hum"); }), 0.4, 0.01);
	EXPECT_GT(Heard([](Audio &audio) { audio.Play(AudioLayer::Music, "Sound/tune", true); }), 0.9);
	EXPECT_NEAR(Heard([&](Audio &audio) {
					audio.SetMuted(AudioLayer::Music, true);
					// At double pitch the 0.4 seconds of the hum shrink to 0.2. The muted tune
					// would otherwise make it 0.3.
					audio.SetPitch(AudioLayer::Sound, 2);
					playBoth(audio);
				}),
				0.2, 0.01);
	EXPECT_NEAR(Heard([&](Audio &audio) { audio.SetMuted(AudioLayer::Sound, true), playBoth(audio); }), 0.3, 0.01);
	EXPECT_EQ(Heard([&](Audio &audio) { audio.SetHeld(true), playBoth(audio); }), 0);
	EXPECT_LT(Heard([&](Audio &audio) {
				  audio.SetHeld(true);
				  playBoth(audio);
				  // Stopped while held, the sounds must not start once the hold ends.
				  audio.Stop(AudioLayer::Sound);
				  audio.Stop(AudioLayer::Music);
				  audio.SetHeld(false);
			  }),
			  0.01);
}

// In the middle of a wave it would begin with a click.
TEST_F(AudioTest, ALoopSwellsOutOfSilenceAndGoesRoundWithoutADip) {
	WriteHum("tune.ogg", 0.3, true);
	const std::vector<int16_t> heard = Record([](Audio &audio) { audio.Play(AudioLayer::Music, "Sound/tune", true); });
	int before = 0, largestStep = 0;
	// Looks at the left side only, as every second sample belongs to it, and compares each with
	// the one before, starting from silence.
	for (size_t i = 0; i < heard.size(); i += 2)
		largestStep = std::max(largestStep, std::abs(heard[i] - std::exchange(before, heard[i])));
	// Beginning at full level would be a single step of about 8192. Below 500 a step, the swell
	// needs at least 17 frames.
	EXPECT_LT(largestStep, 500);
	const auto begin = std::ranges::find_if(heard, [](int sample) { return sample != 0; });
	const auto full = std::find_if(begin, heard.end(), [](int sample) { return sample > 8000; });
	// Both sides count here, so full level must come within half a second.
	ASSERT_LT(full - begin, FramesPerSecond);
	// From then on the tune of 0.3 seconds goes round more than once, and no seam may fall below
	// the level.
	EXPECT_GT(std::ranges::min(std::span(full, heard.end())), 7900);
}

TEST_F(AudioTest, MusicIsHeardAgainWhenADeviceComes) {
	WriteHum("tune.ogg", 0.3);
	// Puts the event into SDL's queue that a real device would cause by coming or going.
	const auto tell = [](Uint32 event, Uint32 device) {
		SDL_Event news{.adevice = {.type = event, .which = device}};
		SDL_PushEvent(&news);
	};
	EXPECT_GT(Heard([&](Audio &audio) {
				  audio.Play(AudioLayer::Music, "Sound/tune", true);
				  // A path that can't be opened, so that no device can take the place of the
				  // removed one.
				  SDL_setenv("SDL_DISKAUDIOFILE", "/no/such/device", 1);
				  tell(SDL_AUDIODEVICEREMOVED, 2);
				  // No time passes in this call; it only lets the audio react to the event.
				  audio.Update(0);
				  EXPECT_FALSE(audio.HasDevice());
				  SDL_setenv("SDL_DISKAUDIOFILE", (folder.Path() / "card.raw").c_str(), 1);
				  tell(SDL_AUDIODEVICEADDED, 0);
				  audio.Update(0);
				  EXPECT_TRUE(audio.HasDevice());
			  }),
			  0.9);
}

TEST_F(AudioTest, WithoutASoundCardItStillKnowsWhatPlays) {
	WriteHum("hum.wav", 0.5);
	Write("templates/wheel.txt", "node wheel\n\tspeaker Sound/hum loop");
	Engine &engine = Start();
	Audio &audio = engine.audio;
	EXPECT_NEAR(audio.Length("Sound/hum"), 0.5, 1e-4);
	const Audio::PlayId music = audio.Play(AudioLayer::Music, "Sound/hum"),
						sound = audio.Play(AudioLayer::Sound, "Sound/hum");
	Node &wheel = engine.templates.Instantiate("wheel");
	engine.sight.SetLost(true);
	// A second goes by, twice the length of the hum, but while sight is lost the sounds don't move
	// on.
	Frames(50);
	EXPECT_TRUE(audio.IsPlaying(sound));
	engine.sight.SetLost(false);
	audio.Pause(AudioLayer::Music);
	// Now the second counts for the sound, which ends, and not for the paused music.
	Frames(50);
	EXPECT_FALSE(audio.IsPlaying(sound));
	EXPECT_TRUE(audio.IsPlaying(music));
	for (int i = 0; i < 100; ++i) // more than there are channels
		audio.Play(AudioLayer::Sound, "Sound/hum");
	audio.Resume(AudioLayer::Music);
	// 26 frames are 0.52 seconds, just enough for the whole hum, even though a hundred sounds have
	// been started since.
	Frames(26);
	EXPECT_FALSE(audio.IsPlaying(music));
	// The wheel's speaker loops, so it is still there after all this and ends only with its node.
	EXPECT_EQ(audio.Playing(AudioLayer::Skill), Lines{"Sound/hum"});
	wheel.Destroy();
	EXPECT_EQ(audio.Playing(AudioLayer::Skill), Lines());
}

TEST_F(AudioTest, ABrokenOrMissingSoundIsToldOfOnce) {
	Write("Sound/cracked.wav", "RIFF and nothing more");
	Write("Sound/scratched.ogg", "");
	Audio &audio = Start().audio;
	// Five attempts on three locations: each returns 0, but the repeated ones add no further line
	// to the log.
	for (const char *location : {"Sound/cracked", "Sound/scratched", "Sound/lost", "Sound/cracked", "Sound/lost"})
		EXPECT_EQ(audio.Play(AudioLayer::Sound, location), 0);
	EXPECT_EQ(errors, (Lines{"Sound/cracked.wav: the sound is broken and stays silent",
							 "Sound/scratched.ogg: the sound is broken and stays silent",
							 "Sound/lost: there is no such sound"}));
}
