#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/tween/tween_group.h"

namespace engine {

struct TextLine;

// How far a part has moved from where it was drawn.
struct PartPose {
	float turn = 0;		// degrees against the clock, about its joint
	float x = 0, y = 0; // in heights of the figure; y points up
	float scaleX = 1, scaleY = 1;
	float alpha = 1;
	float soot = 0; // of the whole figure: how black it has turned
};

PartPose Mix(const PartPose &from, const PartPose &to, float part);

// One movement that a figure can make.
struct Clip {
	static constexpr const char *WholeFigure = "root";

	struct Track {
		std::string part;
		float PartPose::*value;
		TweenGroup curve;
		float lateness; // seconds behind the others: what hangs loosely follows
		float factor;	// -1 on the mirrored side
	};
	struct Moment {
		float time;
		std::string name;
		bool isEffect;	  // particles of this name; else something for the game to hear
		float height = 0; // of the particles, in heights of the figure above its feet
	};

	std::string name;
	float length = 0;
	bool isLooping = false;
	bool isKept = false; // holds its last pose, as the dead do
	float blend = 0.12f; // seconds in which it takes over from the one before
	std::vector<Track> tracks;
	std::vector<Moment> moments; // in the order of time

	float ValueAt(const Track &track, float time) const;
};

// The movements that figures of one build have in common.
struct ClipSet {
	std::vector<Clip> clips;

	const Clip *Find(std::string_view name) const; // "Attack" finds "attack"
};

// Reads how things move from `animations/*.txt`:
//
//	clip attack length=0.5
//		body turn 0:0 0.15:8 0.22:-12 in-quad 0.5:0
//		arm-* turn 0:0 0.2:60 late=0.05      # both arms, the right one mirrored
//		at 0.2 bite                          # an event for the game
//		effect 0.2 dust height=0.5           # particles, half as high as the figure
//
// "like legged" at the top takes over all clips of another set that this one doesn't write itself. In
// `animations/figures.txt` stands which set moves which drawing, with clips of its own below.
class Clips {
public:
	explicit Clips(std::filesystem::path folder) : _folder(std::move(folder)) {}

	const ClipSet *FindSet(std::string_view name);

	struct Cast {
		std::string set;
		ClipSet own; // come before those of the set
	};
	const Cast &CastOf(std::string_view picture);
	std::vector<std::string> CastNames(); // of all pictures that have one

	// Another one for each figure, and as far as can be from the last few: neighbours never move in step.
	float NextPhase();

private:
	ClipSet ReadClips(const TextLine &parent);
	void ReadCasts();

	std::filesystem::path _folder;
	std::unordered_map<std::string, std::unique_ptr<ClipSet>> _sets; // null: not there
	std::unordered_map<std::string, Cast> _casts;
	bool _hasReadCasts = false;
	float _phase = 0;
};

}
