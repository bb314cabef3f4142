// Renders the game's sounds from their scores.
//
//   synth SCORES SOUNDS        writes what has changed since the last time, and removes what has no score any more
//   synth --measure SCORES     tells how loud and how bright every sound is
//   synth --tracks SCORES NAME tells the same of a sound's tracks, as they stand in the mix, and which tones clash

#include "tools/synth/audio_file.h"
#include "tools/synth/clashes.h"
#include "tools/synth/measure.h"
#include "tools/synth/render.h"

#include "engine/core/files.h"

#include <algorithm>
#include <atomic>
#include <functional>
#include <map>
#include <sstream>
#include <thread>

#include <fmt/format.h>

namespace {

using namespace synth;
namespace fs = std::filesystem;

// Tells of each written file what it was made from; lies beside them.
constexpr std::string_view ListName = ".rendered";
using Fingerprints = std::map<std::string, size_t>;

struct Job {
	const Sound *sound;
	int variant;
	std::string file;
	size_t fingerprint;
};

// Variants are told apart by a number, the first has none: "BallHit.wav", "BallHit.2.wav".
std::string FileName(const Sound &sound, int variant) {
	const std::string number = variant > 0 ? fmt::format(".{}", variant + 1) : "";
	return sound.name + number + (sound.loops ? ".ogg" : ".wav");
}

std::vector<Job> AllJobs(const SoundBook &book, const fs::path &program) {
	// A newer program may render the same score differently.
	const size_t programPrint = std::hash<std::string>()(engine::ReadFile(program).value_or(""));
	std::vector<Job> jobs;
	for (const Sound &sound : book.sounds) {
		for (int variant = 0; variant < sound.variants; variant++)
			jobs.push_back({&sound, variant, FileName(sound, variant), sound.fingerprint ^ programPrint});
	}
	return jobs;
}

Fingerprints ReadList(const fs::path &folder) {
	Fingerprints fingerprints;
	std::istringstream text(engine::ReadFile(folder / ListName).value_or(""));
	size_t fingerprint = 0;
	for (std::string file; text >> fingerprint >> file;)
		fingerprints[file] = fingerprint;
	return fingerprints;
}

void ForEachAtOnce(size_t count, const std::function<void(size_t)> &work) {
	std::atomic<size_t> next = 0;
	std::vector<std::jthread> workers;
	for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++) {
		workers.emplace_back([&] {
			for (size_t index = next++; index < count; index = next++)
				work(index);
		});
	}
}

int WriteSounds(const fs::path &scores, const fs::path &folder, const fs::path &program) {
	const SoundBook book = ReadSounds(scores);
	const Fingerprints before = ReadList(folder);
	std::vector<Job> due;
	std::string list;
	Fingerprints now;
	for (const Job &job : AllJobs(book, program)) {
		now[job.file] = job.fingerprint;
		list += fmt::format("{} {}\n", job.fingerprint, job.file);
		const auto known = before.find(job.file);
		if (known == before.end() || known->second != job.fingerprint || !fs::exists(folder / job.file))
			due.push_back(job);
	}
	// Long pieces first, so that none is left over for the end.
	std::stable_sort(due.begin(), due.end(),
					 [](const Job &a, const Job &b) { return a.sound->notes.size() > b.sound->notes.size(); });
	std::atomic<bool> good = true;
	ForEachAtOnce(due.size(), [&](size_t index) {
		const Job &job = due[index];
		const Stereo samples = Render(*job.sound, job.variant);
		if (!engine::WriteFileAtomically(folder / job.file, job.sound->loops ? ToOgg(samples) : ToWav(samples)))
			good = false;
	});
	for (const auto &[file, fingerprint] : before) {
		if (!now.contains(file))
			fs::remove(folder / file);
	}
	if (!good || !engine::WriteFileAtomically(folder / ListName, list)) {
		fmt::print(stderr, "can't write to {}\n", folder.string());
		return 1;
	}
	for (const auto &[file, fingerprint] : now) // also what was rendered before and hasn't changed
		engine::ShareAsUsual(folder / file);
	engine::ShareAsUsual(folder / ListName); // or others couldn't copy the folder
	return 0;
}

void PrintMeasures(const std::string &name, const Stereo &samples) {
	const Measures m = Measure(samples);
	fmt::print("{:28} {:6.2f} s  peak {:6.1f}  loudest {:6.1f}  overall {:6.1f}  centre {:5.0f} Hz  offset {:.4f}  "
			   "ends {:.4f} {:.4f}  seam {:.4f}\n",
			   name, static_cast<double>(samples.Size()) / 44100, m.peak, m.loudest, m.overall, m.centre, m.offset,
			   m.firstStep, m.lastStep, m.seam);
}

int PrintSounds(const fs::path &scores) {
	for (const Sound &sound : ReadSounds(scores).sounds)
		PrintMeasures(sound.name, Render(sound));
	return 0;
}

int PrintTracks(const fs::path &scores, const std::string &name) {
	const SoundBook book = ReadSounds(scores);
	for (const Sound &sound : book.sounds) {
		for (size_t track = 0; sound.name == name && track < sound.tracks.size(); track++)
			PrintMeasures(sound.tracks[track].name, RenderTrack(sound, track));
		for (const std::string &clash : sound.name == name ? FindClashes(sound) : std::vector<std::string>())
			fmt::print("{}\n", clash);
	}
	return 0;
}

int Run(const std::vector<std::string> &arguments) {
	if (arguments.size() == 3 && arguments[1] == "--measure")
		return PrintSounds(arguments[2]);
	if (arguments.size() == 4 && arguments[1] == "--tracks")
		return PrintTracks(arguments[2], arguments[3]);
	if (arguments.size() == 3)
		return WriteSounds(arguments[1], arguments[2], arguments[0]);
	fmt::print(stderr, "usage: synth SCORES SOUNDS | synth --measure SCORES | synth --tracks SCORES NAME\n");
	return 2;
}

}

int main(int count, char **arguments) {
	try {
		return Run({arguments, arguments + count});
	} catch (const std::exception &error) {
		fmt::print(stderr, "{}\n", error.what());
		return 1;
	}
}
