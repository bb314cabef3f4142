/*
 * Reads an instrument from its lines of text and works out how long its layers can be heard.
 * ReadInstrument passes each line that doesn't set the home pitch to ReadLayer, which finds the
 * source by the first word and gives the lines below it to ReadSetting. What can't be understood
 * is thrown as a TextError with its line. Layer::Seconds then goes by the values that were read.
 */
#include "tools/synth/instrument.h"

#include "tools/synth/pitch.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include <fmt/format.h>

namespace synth {

namespace {

const std::map<std::string, SourceKind, std::less<>> SourceKinds = {
	{"sine", SourceKind::Sine},		{"triangle", SourceKind::Triangle}, {"saw", SourceKind::Saw},
	{"square", SourceKind::Square}, {"noise", SourceKind::Noise},		{"dust", SourceKind::Dust},
	{"modes", SourceKind::Modes},	{"pluck", SourceKind::Pluck},
};

using Words = std::span<const std::string>;

Filter ReadFilter(const Line &line, Filter::Kind kind) {
	Filter filter{kind, Curve(), false, .7f};
	std::vector<std::string> points;
	for (size_t i = 1; i < line.words.size(); i++) {
		if (line.words[i] == "q") {
			filter.resonance = NumberAt(line, ++i);
			continue;
		}
		std::string point = line.words[i];
		// One 'x' makes the whole curve a multiple of the note's pitch, not just this point. It is
		// taken out before the curve is read: "4x@.1" becomes "4@.1".
		if (const size_t times = point.find('x'); times != std::string::npos) {
			filter.followsPitch = true;
			point.erase(times, 1);
		}
		points.push_back(point);
	}
	filter.cutoff = Curve(line, points, Bend::Frequency);
	return filter;
}

void ReadModeRow(const Line &line, std::vector<Mode> &modes, float Mode::*member) {
	// The modes must exist before their rows are read; ReadLayer makes them from the layer's own
	// line first. Each row then needs one number for every mode.
	if (line.words.size() != modes.size() + 1)
		throw TextError(line, fmt::format("there are {} modes", modes.size()));
	for (size_t i = 0; i < modes.size(); i++)
		modes[i].*member = NumberAt(line, i + 1);
}

void ReadSetting(const Line &line, Layer &layer) {
	const Words values = Words(line.words).subspan(1);
	// The table is built for each setting because its functions refer to this line and layer. Only
	// the one that is found runs, so the numbers are read only in the way its name asks for.
	// Filters add up in the order they are written, while other settings replace the earlier
	// value.
	const std::map<std::string, std::function<void()>, std::less<>> settings = {
		{"gain", [&] { layer.gain = Amplitude(NumberAt(line, 1)); }},
		{"level", [&] { layer.level = Curve(line, values, Bend::Loudness); }},
		{"pitch", [&] { layer.pitch = Curve(line, values, Bend::Straight); }},
		{"lowpass", [&] { layer.filters.push_back(ReadFilter(line, Filter::Kind::Lowpass)); }},
		{"highpass", [&] { layer.filters.push_back(ReadFilter(line, Filter::Kind::Highpass)); }},
		{"bandpass", [&] { layer.filters.push_back(ReadFilter(line, Filter::Kind::Bandpass)); }},
		{"vibrato", [&] { layer.vibrato = {NumberAt(line, 1), NumberAt(line, 2), NumberAt(line, 3)}; }},
		{"voices",
		 [&] {
			 layer.voices = static_cast<int>(NumberAt(line, 1));
			 layer.spread = NumberAt(line, 2);
			 layer.width = NumberAt(line, 3);
		 }},
		{"release", [&] { layer.release = NumberAt(line, 1); }},
		{"levels", [&] { ReadModeRow(line, layer.modes, &Mode::level); }},
		{"rings", [&] { ReadModeRow(line, layer.modes, &Mode::ring); }},
		{"modulation",
		 [&] {
			 layer.modulatorRatio = NumberAt(line, 1);
			 layer.modulation = Curve(line, values.subspan(1), Bend::Straight);
		 }},
		{"density", [&] { layer.density = NumberAt(line, 1); }},
		{"ring", [&] { layer.ring = NumberAt(line, 1); }},
		{"bright", [&] { layer.brightness = NumberAt(line, 1); }},
		{"at", [&] { layer.pluckedAt = NumberAt(line, 1); }},
	};
	const auto setting = settings.find(line.words[0]);
	if (setting == settings.end())
		throw TextError(line, fmt::format("unknown setting '{}'", line.words[0]));
	setting->second();
}

Layer ReadLayer(const Line &line) {
	const auto kind = SourceKinds.find(line.words[0]);
	if (kind == SourceKinds.end())
		throw TextError(line, fmt::format("unknown source of sound '{}'", line.words[0]));
	Layer layer;
	layer.kind = kind->second;
	if (layer.kind == SourceKind::Modes) {
		for (size_t i = 1; i < line.words.size(); i++)
			layer.modes.push_back({NumberAt(line, i)});
	}
	for (const Line &setting : line.below)
		ReadSetting(setting, layer);
	// Struck and plucked sounds die away through their ring times; the others need an end from the
	// text.
	const bool fadesItself = layer.kind == SourceKind::Modes || layer.kind == SourceKind::Pluck;
	if (!fadesItself && !layer.release && !layer.level.EndsSilent())
		throw TextError(line, "this would sound for ever: it needs a release, or a level that ends at 0");
	return layer;
}

}

float RingFactor(float hz) {
	// The factor is 1 at this pitch, a half two octaves above it and 2 two octaves below.
	constexpr float MiddleHz = 523.25f;
	return std::sqrt(MiddleHz / hz);
}

float Layer::Seconds(float noteSeconds, float hz) const {
	// The shortest limit wins, and none lasts longer than a minute. A note of 1 s with a release
	// of .5 s gives 1.5 s, but if its level ends silent at .8 s, it gives .8 s.
	float seconds = 60;
	if (level.EndsSilent())
		seconds = std::min(seconds, level.End());
	if (release)
		seconds = std::min(seconds, noteSeconds + *release);
	if (kind == SourceKind::Pluck)
		seconds = std::min(seconds, ring * RingFactor(hz));
	if (kind == SourceKind::Modes) {
		// The mode that rings longest decides, as the others have faded by then.
		float longest = 0;
		for (const Mode &mode : modes)
			longest = std::max(longest, mode.ring * RingFactor(hz));
		seconds = std::min(seconds, longest);
	}
	return seconds;
}

Instrument ReadInstrument(const Line &line) {
	if (line.words.size() < 2)
		throw TextError(line, "an instrument needs a name");
	Instrument instrument{line.words[1], 60, {}};
	for (const Line &part : line.below) {
		// A "home" without exactly one value falls through to ReadLayer and ends as an unknown
		// source of sound.
		if (part.words[0] == "home" && part.words.size() == 2)
			instrument.home = static_cast<float>(ReadPitch(part, part.words[1]));
		else
			instrument.layers.push_back(ReadLayer(part));
	}
	return instrument;
}

}
