/*
 * Reads animation clips from text and answers what a track's value is at a given time. A set is
 * loaded when first asked for and then kept; "like" lines pull in further sets through the same
 * lookup. The file of casts is read once, before the first question about a cast, and links a
 * picture to a set's name and to clips of its own. Parsing complains about a bad line and goes on
 * with the rest.
 */
#include "engine/world/clips.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/core/text_tree.h"

namespace engine {
namespace {

constexpr const char *CastFile = "figures";

struct Property {
	std::string_view name;
	// An entry with one value leaves the second pointer null, and ReadTrack skips it.
	std::array<float PartPose::*, 2> values; // "scale" sets two
	bool isMirrored;						 // runs the other way on the right side
};
constexpr Property properties[] = {
	{"turn", {&PartPose::turn}, true},
	{"x", {&PartPose::x}, true},
	{"y", {&PartPose::y}, false},
	{"scale", {&PartPose::scaleX, &PartPose::scaleY}, false},
	{"scale-x", {&PartPose::scaleX}, false},
	{"scale-y", {&PartPose::scaleY}, false},
	{"alpha", {&PartPose::alpha}, false},
	{"soot", {&PartPose::soot}, false},
};

void ReadTrack(const TextLine &line, Clip &clip) {
	const auto property = std::find_if(std::begin(properties), std::end(properties),
									   [&](const Property &candidate) { return candidate.name == line.Word(1); });
	if (property == std::end(properties)) {
		line.Complain("parts have no " + line.Word(1));
		return;
	}
	const TweenGroup curve = TweenGroup::Read(line, 2, EaseType::SineInOut);
	if (curve.IsEmpty())
		return;
	// Lateness isn't counted here: a curve of 0.5 s with late=0.05 still gives 0.5.
	clip.length = std::max(clip.length, curve.Duration());
	const auto add = [&](std::string part, float factor) {
		for (const auto value : property->values)
			if (value)
				clip.tracks.push_back({part, value, curve, line.Number("late"), factor});
	};
	std::string part = line.Word(0);
	if (!part.ends_with('*')) {
		add(std::move(part), 1);
		return;
	}
	// The star gives way to a side: "arm-*" becomes "arm-l" and "arm-r". With turn or x the right
	// one gets the factor -1, so 60 degrees become -60.
	part.back() = 'l';
	add(part, 1);
	part.back() = 'r';
	add(part, property->isMirrored ? -1.0f : 1.0f);
}

void ReadMoment(const TextLine &line, Clip &clip) {
	const auto time = ParseNumber(line.Word(1));
	if (!time || line.Word(2).empty())
		line.Complain("expected a moment and a name, such as \"at 0.2 throw\"");
	else
		clip.moments.push_back({*time, line.Word(2), line.Kind() == "effect", line.Number("height")});
}

Clip ReadClip(const TextLine &line) {
	Clip clip;
	clip.name = line.Word(1);
	clip.isLooping = line.Flag("loop");
	clip.isKept = line.Flag("kept");
	clip.blend = line.Number("blend", clip.blend);
	for (const TextLine &child : line.children)
		child.Kind() == "at" || child.Kind() == "effect" ? ReadMoment(child, clip) : ReadTrack(child, clip);
	// Moments may be written in any order. A stable sort leaves those of the same time as they
	// stand in the text.
	std::stable_sort(clip.moments.begin(), clip.moments.end(),
					 [](const Clip::Moment &a, const Clip::Moment &b) { return a.time < b.time; });
	// Has to come after the tracks, whose longest curve is the default; a written length wins,
	// even a shorter one.
	clip.length = line.Number("length", clip.length);
	return clip;
}

bool IsSameName(std::string_view a, std::string_view b) {
	// Taken as unsigned char because std::tolower is undefined for negative values, which plain
	// char may hold.
	return std::equal(a.begin(), a.end(), b.begin(), b.end(),
					  [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

}

PartPose Mix(const PartPose &from, const PartPose &to, float part) {
	const auto mix = [part](float a, float b) { return a + (b - a) * part; };
	// The values are given by position, so they must follow the order of the fields in PartPose.
	// The part isn't clamped: 0.25 between turns 0 and 40 gives 10.
	return {mix(from.turn, to.turn),	 mix(from.x, to.x),			mix(from.y, to.y),		mix(from.scaleX, to.scaleX),
			mix(from.scaleY, to.scaleY), mix(from.alpha, to.alpha), mix(from.soot, to.soot)};
}

// Late tracks of a loop go on with its last round; others wait at their first key.
float Clip::ValueAt(const Track &track, float time) const {
	time -= track.lateness;
	if (time < 0 && isLooping)
		time += length;
	return track.curve.GetValueAtTime(time) * track.factor;
}

const Clip *ClipSet::Find(std::string_view name) const {
	const auto found =
		std::find_if(clips.begin(), clips.end(), [&](const Clip &clip) { return IsSameName(clip.name, name); });
	return found == clips.end() ? nullptr : &*found;
}

ClipSet Clips::ReadClips(const TextLine &parent) {
	ClipSet set;
	for (const TextLine &line : parent.children)
		if (line.Kind() == "clip")
			set.clips.push_back(ReadClip(line));
		else if (line.Kind() != "like")
			line.Complain("expected a clip");
	return set;
}

const ClipSet *Clips::FindSet(std::string_view name) {
	// The null entry goes in before the file is read. So a missing set is logged once, and sets
	// that are "like" each other in a circle end at the null instead of calling on forever.
	const auto [entry, isNew] = _sets.try_emplace(std::string(name));
	if (!isNew)
		return entry->second.get();
	const auto text = ReadFile(_folder / (entry->first + ".txt"));
	if (!text) {
		LogError("There is no animation set {}", name);
		return nullptr;
	}
	const TextLine file = ParseTextTree(*text, "animations/" + entry->first + ".txt");
	// Its own clips come first, and a borrowed one is added only if its name is still free. Among
	// several "like" lines the earlier one therefore wins.
	ClipSet set = ReadClips(file);
	for (const TextLine &line : file.children)
		if (line.Kind() == "like" && line.Word(1) != name)
			if (const ClipSet *other = FindSet(line.Word(1)))
				for (const Clip &clip : other->clips)
					if (!set.Find(clip.name))
						set.clips.push_back(clip);
	// Looked up again, since the nested calls may have grown the map and made the iterator
	// invalid. The sets themselves lie behind pointers and don't move.
	return (_sets[std::string(name)] = std::make_unique<ClipSet>(std::move(set))).get();
}

const Clips::Cast &Clips::CastOf(std::string_view picture) {
	if (!_hasReadCasts)
		ReadCasts();
	// An unknown picture gets an empty cast here, which is why CastNames leaves out those without
	// a set.
	return _casts[std::string(picture)];
}

std::vector<std::string> Clips::CastNames() {
	if (!_hasReadCasts)
		ReadCasts();
	std::vector<std::string> names;
	for (const auto &[name, cast] : _casts)
		if (!cast.set.empty())
			names.push_back(name);
	std::sort(names.begin(), names.end());
	return names;
}

void Clips::ReadCasts() {
	// Set before reading, so that a missing file isn't looked for at each call.
	_hasReadCasts = true;
	const auto text = ReadFile(_folder / (std::string(CastFile) + ".txt"));
	if (!text)
		return;
	for (const TextLine &line : ParseTextTree(*text, std::string("animations/") + CastFile + ".txt").children)
		_casts[line.Word(0)] = {line.Word(1), ReadClips(line)};
}

float Clips::NextPhase() {
	constexpr float goldenRatio = 0.618034f;
	_phase += goldenRatio;
	// Keeps only the fraction: from 0 the phases run 0.618, 0.236, 0.854, 0.472.
	_phase -= std::floor(_phase);
	return _phase;
}

}
