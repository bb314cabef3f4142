/*
 * Reads particle effects from a folder of text files at the first question, then answers by name
 * from a map. Each file is parsed into effects, each effect into emitters, and an effect may start
 * as a copy of one read earlier. That makes the order of reading matter. In the map a null entry
 * stands for a name that was asked for but doesn't exist. The rest works out an emitter's colour
 * at an age and how long an effect lasts.
 */
#include "engine/world/effects.h"

#include <algorithm>

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/core/palette.h"
#include "engine/core/text_tree.h"
#include "engine/graphics/pictures.h"

namespace engine {
namespace {

constexpr const char *SoftSpot = "effect-light"; // for emitters that name no picture

std::vector<Color> ReadColors(const TextLine &line, const std::string &names, const Palette &palette) {
	std::vector<Color> colors;
	for (const std::string_view name : Split(names, ','))
		if (const auto color = palette.Find(name))
			colors.push_back(*color);
		else
			line.Complain("there is no colour " + std::string(name));
	return colors;
}

std::vector<std::pair<float, Color>> ReadTints(const TextLine &line, const Palette &palette) {
	std::vector<std::pair<float, Color>> tints;
	for (size_t i = 1; i < line.words.size(); ++i) {
		const std::string_view word = line.words[i];
		// Without a colon the whole word is tried as a time and the colour stays empty, so the
		// word is reported and left out.
		const size_t colon = word.find(':');
		const auto time = ParseNumber(word.substr(0, colon));
		const auto color = colon == word.npos ? std::nullopt : palette.Find(word.substr(colon + 1));
		if (time && color)
			tints.emplace_back(*time, *color);
		else
			line.Complain(line.words[i] + " is no key such as 0.5:amber");
	}
	return tints;
}

}

Color Emitter::TintAt(float age) const {
	if (tints.empty())
		return {};
	// Stops at the first key later than the age. The key before it is then not later than the age,
	// so the divisor below is above zero. With keys at 0, 0.5 and 1, an age of 0.25 mixes the
	// first two by half.
	for (size_t i = 0; i < tints.size(); ++i)
		if (age < tints[i].first) {
			if (i == 0)
				break;
			const auto &[from, before] = tints[i - 1];
			return Mix(before, tints[i].second, (age - from) / (tints[i].first - from));
		}
	// Outside the keys the nearest end holds its colour.
	return age < tints.front().first ? tints.front().second : tints.back().second;
}

float Effect::OneRound() const {
	// Emitters run side by side, so the one that ends last decides; without emitters it is 0.
	float end = 0;
	for (const Emitter &emitter : emitters)
		end = std::max(end, emitter.End());
	return end;
}

float Effect::Duration() const {
	// Endless is -1, so callers have to tell it apart before they reckon with the result as
	// seconds.
	return isLooping ? Endless : OneRound();
}

const Effect *Effects::Find(std::string_view name) {
	if (!_hasRead)
		ReadAll();
	// An unknown name leaves a null entry behind, so that it is logged only the first time.
	const auto [entry, isNew] = _effects.try_emplace(std::string(name));
	if (isNew)
		LogError("There is no effect {}", name);
	return entry->second.get();
}

bool Effects::Has(std::string_view name) {
	if (!_hasRead)
		ReadAll();
	// Unlike Find, this neither logs nor adds an entry, and it counts a null one as absent.
	const auto known = _effects.find(std::string(name));
	return known != _effects.end() && known->second;
}

std::vector<std::string> Effects::Names() {
	if (!_hasRead)
		ReadAll();
	std::vector<std::string> names;
	for (const auto &[name, effect] : _effects)
		if (effect)
			names.push_back(name);
	std::sort(names.begin(), names.end());
	return names;
}

void Effects::ReadAll() {
	_hasRead = true;
	std::error_code error;
	std::vector<std::filesystem::path> files;
	// With the error code, a folder that can't be opened gives an empty loop instead of an
	// exception.
	for (const auto &entry : std::filesystem::directory_iterator(_folder, error))
		if (entry.path().extension() == ".txt")
			files.push_back(entry.path());
	// Directories are listed in no certain order. Sorting makes it fixed which effects a "like"
	// can find, and which of two with the same name stays: the later one.
	std::sort(files.begin(), files.end());
	for (const auto &file : files)
		if (const auto text = ReadFile(file))
			for (const TextLine &line : ParseTextTree(*text, "effects/" + file.filename().string()).children)
				ReadEffect(line);
}

void Effects::ReadEffect(const TextLine &line) {
	if (line.Kind() != "effect" || line.Word(1).empty()) {
		line.Complain("expected an effect and its name");
		return;
	}
	auto effect = std::make_unique<Effect>();
	if (const std::string *other = line.Find("like")) {
		// Only effects already read can be copied, from this file or an earlier one. None of the
		// entries is null yet, as Find adds those only after all reading is done.
		if (const auto known = _effects.find(*other); known != _effects.end())
			*effect = *known->second;
		else
			line.Complain("no effect " + *other + " stands above");
	}
	effect->name = line.Word(1);
	// A copied flag can be switched on here, but not off.
	effect->isLooping = effect->isLooping || line.Flag("loop");
	effect->isWarm = effect->isWarm || line.Flag("warm");
	size_t count = 0;
	for (const TextLine &child : line.children) {
		if (child.Kind() != "emitter") {
			child.Complain("expected an emitter");
			continue;
		}
		// The lines go by position: after copying two emitters, the first two lines change those
		// and a third adds a new one. Copied emitters without a line stay as they were.
		if (count == effect->emitters.size())
			effect->emitters.emplace_back();
		ReadEmitter(child, effect->emitters[count++]);
	}
	_effects[effect->name] = std::move(effect);
}

void Effects::ReadEmitter(const TextLine &line, Emitter &emitter) {
	// The soft spot is used only when nothing was copied; otherwise a line without a picture would
	// wipe out the copied one.
	if (line.Find("picture") || !emitter.picture)
		emitter.picture = &_pictures.Get(line.Text("picture", SoftSpot), line);
	if (line.Flag("light"))
		emitter.blend = Blend::Add;
	emitter.isLocal = emitter.isLocal || line.Flag("local");
	emitter.turnsAlong = emitter.turnsAlong || line.Flag("along");
	// The present value serves as the default, so a key that isn't written keeps what was copied
	// or the emitter's own default.
	const auto pair = [&](const char *key, Vec2 &value) { value = line.Pair(key, value); };
	const auto number = [&](const char *key, float &value) { value = line.Number(key, value); };
	pair("count", emitter.count);
	pair("life", emitter.life);
	pair("speed", emitter.speed);
	pair("area", emitter.area);
	pair("angle", emitter.angle);
	pair("spin", emitter.spin);
	pair("size", emitter.size);
	number("rate", emitter.rate);
	number("every", emitter.every);
	number("delay", emitter.delay);
	number("seconds", emitter.seconds);
	number("direction", emitter.direction);
	number("spread", emitter.spread);
	number("radius", emitter.radius);
	number("drag", emitter.drag);
	number("sway", emitter.sway);
	number("beat", emitter.beat);
	// "gravity=3" becomes (0, -3), while "gravity=1,2" is taken as written, with its signs.
	if (line.Find("gravity")) // a single number pulls down
		emitter.gravity = line.Text("gravity").find(',') == std::string::npos ? Vec2(0, -line.Number("gravity"))
																			  : line.Pair("gravity");
	if (const std::string *names = line.Find("colors"))
		emitter.colors = ReadColors(line, *names, _palette);
	// A curve written here replaces the copied one as a whole; keys aren't merged.
	for (const TextLine &child : line.children)
		if (child.Kind() == "size")
			emitter.sizes = TweenGroup::Read(child, 1, EaseType::Linear);
		else if (child.Kind() == "stretch")
			emitter.stretch = TweenGroup::Read(child, 1, EaseType::Linear);
		else if (child.Kind() == "alpha")
			emitter.alpha = TweenGroup::Read(child, 1, EaseType::Linear);
		else if (child.Kind() == "color")
			emitter.tints = ReadTints(child, _palette);
		else
			child.Complain("particles have no " + child.Kind());
}

}
