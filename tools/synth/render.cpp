#include "tools/synth/render.h"

#include "tools/synth/master.h"
#include "tools/synth/pitch.h"
#include "tools/synth/sources.h"
#include "tools/synth/voice.h"

#include <algorithm>
#include <cmath>
#include <future>

namespace synth {

namespace {

constexpr int MostEchoes = 3;

size_t Samples(double seconds) {
	return static_cast<size_t>(std::llround(std::max(0., seconds) * SampleRate));
}

// The note and its echoes, which wander from side to side.
std::vector<Stroke> Strokes(const Sound &sound, const Note &note, float detune, uint64_t seed) {
	const Track &track = sound.tracks[note.track];
	std::vector<Stroke> strokes;
	float pan = track.pan;
	for (int echo = 0; echo <= (track.echoAfter > 0 ? MostEchoes : 0); echo++) {
		Stroke stroke{Samples(note.start + echo * track.echoAfter), note.seconds, note.pitch + detune};
		stroke.loudness = note.loudness + track.level + static_cast<float>(echo) * track.echoLevel;
		stroke.pan = pan;
		stroke.seed = seed;
		strokes.push_back(stroke);
		pan = echo % 2 ? track.pan : (track.pan > 0 ? -.5f : .5f);
	}
	return strokes;
}

size_t MixLength(const Sound &sound) {
	if (sound.loops)
		return Samples(sound.seconds);
	float last = 0;
	for (const Note &note : sound.notes) {
		for (const Stroke &stroke : Strokes(sound, note, 0, 0)) {
			const float heard = SecondsHeard(*sound.tracks[note.track].instrument, stroke);
			last = std::max(last, static_cast<float>(stroke.start) / SampleRate + heard);
		}
	}
	return Samples(last + sound.room.seconds) + 1;
}

void Add(Stereo &mix, const Stereo &more, float gain) {
	for (size_t i = 0; i < mix.Size(); i++) {
		mix.left[i] += more.left[i] * gain;
		mix.right[i] += more.right[i] * gain;
	}
}

Stereo PlayTrack(const Sound &sound, size_t track, int variant) {
	Stereo mix(MixLength(sound), sound.loops);
	const float place = sound.variants > 1 ? static_cast<float>(variant) / static_cast<float>(sound.variants - 1) : .5f;
	const float detune = (place - .5f) * sound.variantSpread;
	uint64_t seed = static_cast<uint64_t>(variant) * 1000003 + track * 7919;
	for (const Note &note : sound.notes) {
		seed++;
		if (note.track != track)
			continue;
		for (const Stroke &stroke : Strokes(sound, note, detune, seed))
			Play(*sound.tracks[track].instrument, stroke, mix);
	}
	return mix;
}

}

Stereo Render(const Sound &sound, int variant) {
	Stereo mix(MixLength(sound), sound.loops);
	Stereo toRoom = mix;
	std::vector<std::future<Stereo>> tracks;
	for (size_t track = 0; track < sound.tracks.size(); track++) {
		const auto policy = sound.loops ? std::launch::async : std::launch::deferred;
		tracks.push_back(std::async(policy, PlayTrack, std::cref(sound), track, variant));
	}
	for (size_t track = 0; track < sound.tracks.size(); track++) {
		const Stereo played = tracks[track].get();
		Add(mix, played, 1);
		Add(toRoom, played, Amplitude(sound.tracks[track].distance));
	}
	Add(mix, Reverberate(toRoom, sound.room), Amplitude(sound.roomLevel));
	Master(mix, sound.loudness);
	return mix;
}

Stereo RenderTrack(const Sound &sound, size_t track) {
	return PlayTrack(sound, track, 0);
}

}
