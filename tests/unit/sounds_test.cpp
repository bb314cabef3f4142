/*
 * Checks the game's sounds by rendering them and measuring the samples, and checks the score
 * reader and the renderer with small scores written on the spot. The game's own book is read once
 * and shared by the tests. A test's own score goes through a temporary folder and the same reader.
 * Results are held against limits, not against stored recordings.
 */
#include "data/system_define.h"
#include "data/tables/all_tables.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_reader.h"
#include "tests/support/temporary_folder.h"
#include "tools/synth/audio_file.h"
#include "tools/synth/clashes.h"
#include "tools/synth/measure.h"
#include "tools/synth/render.h"

#include "engine/core/files.h"
#include "tests/support/folders.h"

#include <algorithm>
#include <cstring>
#include <set>

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <gtest/gtest.h>

using namespace synth;
using Main::SystemDefine::SoundNameDefine;

namespace {

const SoundBook &GameSounds() {
	static const SoundBook book = ReadSounds(folders::Content() / "sounds");
	return book;
}

// The name of the file becomes the name of the sound, so a clash in such a score is reported for
// "test".
SoundBook Write(std::string_view score) {
	const TemporaryFolder folder;
	EXPECT_TRUE(engine::WriteFileAtomically(folder.Path() / "test.score", score));
	return ReadSounds(folder.Path());
}

}

TEST(Sounds, EachThatTheGameCallsByNameIsThere) {
	const auto types = Main::AllTables();
	const auto type = std::ranges::find(types, "SoundTable", &JXLite::TableType::name);
	const std::string text = engine::ReadFile(folders::Content() / "tables/SoundTable.txt").value();
	const JXLite::TableContent content = JXLite::ParseCSV(*type, text);
	const auto &rows = static_cast<const JXLite::Table<Main::SoundTableCfg> &>(*content.table);

	std::set<std::string> sounds;
	for (const Sound &sound : GameSounds().sounds)
		sounds.insert(sound.name);
	boost::mp11::mp_for_each<boost::describe::describe_enumerators<SoundNameDefine>>([&](auto name) {
		// The enumerator's name is the key of the row, and the row's Name is the sound to look
		// for. ASSERT_TRUE leaves only this lambda, so the names after a missing one are still
		// checked.
		const Main::SoundTableCfg *row = rows.Find(name.name);
		ASSERT_TRUE(row) << name.name;
		EXPECT_TRUE(sounds.contains(row->Name)) << name.name << " wants " << row->Name;
	});
}

TEST(Sounds, ShortOnesAreHeardWithoutClicksOrDistortion) {
	for (const Sound &sound : GameSounds().sounds) {
		if (sound.loops)
			continue;
		const Measures measures = Measure(Render(sound, sound.variants - 1));
		EXPECT_NEAR(measures.loudest, sound.loudness, 1) << sound.name;
		EXPECT_LE(measures.peak, -2.9f) << sound.name;
		EXPECT_LT(std::max(measures.firstStep, measures.lastStep), .001f) << sound.name;
		EXPECT_LT(measures.offset, .005f) << sound.name;
	}
}

TEST(Sounds, NoTonesClashAsABarBegins) {
	const SoundBook wrong = Write("bar 4\ninstrument Pipe\n\tsine\n\t\trelease .1\n"
								  "Pipe | C4 - - - | E4 - - - |\nPipe | E4 - - - | F5 - - - |\n");
	// In bar 1 C4 and E4 lie four semitones apart and pass. In bar 2 E4 and F5 lie an octave and a
	// semitone apart, and only that is reported.
	EXPECT_EQ(FindClashes(wrong.sounds[0]), std::vector<std::string>{"test, bar 2: Pipe E4 against Pipe F5"});
	for (const Sound &sound : GameSounds().sounds)
		EXPECT_EQ(FindClashes(sound), std::vector<std::string>()) << sound.name;
}

TEST(Sounds, ALoopGoesOnIntoItsBeginning) {
	const SoundBook book =
		Write("loop\nstep .5\nroom 1 -10 .5\ninstrument Pipe\n\tsine\n\t\trelease .4\nPipe . . C4 -\n");
	const Stereo samples = Render(book.sounds[0]);
	// Four steps of .5 s make 2 s, which is 88200 samples: the release of the last note must not
	// lengthen the loop.
	EXPECT_EQ(samples.Size(), 2 * 44100u);
	EXPECT_LT(Measure(samples).seam, .002f);
	// The score begins with a rest, so whatever sounds in the first tenth of a second has run over
	// from the end.
	EXPECT_GT(std::abs(*std::ranges::max_element(std::span(samples.left).first(4410))), .05f) << "its last note is cut";

	// The last page of the file tells how many samples it holds; with one too many or too few, the loop would click.
	const std::string ogg = ToOgg(samples);
	const auto tag = [&](const std::string &name) { return std::stoul(ogg.substr(ogg.find(name) + name.size())); };
	uint64_t samplesInFile = 0;
	// An Ogg page keeps its position as 64 little-endian bits, 6 bytes after the start of "OggS".
	// Copying them straight into a number needs a little-endian machine.
	std::memcpy(&samplesInFile, ogg.data() + ogg.rfind("OggS") + 6, sizeof samplesInFile);
	EXPECT_EQ(tag("LOOPLENGTH="), samples.Size());
	EXPECT_EQ(samplesInFile, tag("LOOPSTART=") + samples.Size());
}
