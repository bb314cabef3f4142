/*
 * Reads tracks of timed keys from a text tree and plays them by writing into the motion of their
 * target elements. Play sets the clock and applies the first moment at once, Update moves the
 * clock on and starts each repeat, and End, reached from Update or Stop, runs the callback and
 * completes what Show returned. Targets that are gone are skipped.
 */
#include "engine/ui/transition.h"

#include <algorithm>
#include <array>

#include "engine/core/text_tree.h"
#include "engine/ui/root.h"

namespace engine::ui {

Transition::Transition(Component &owner, const TextLine &line) : _names(line.words.begin() + 1, line.words.end()) {
	for (const TextLine &track : line.children)
		ReadTrack(owner, track);
	// The number can only lengthen the transition; it lasts at least until its latest key.
	_duration = std::max(_duration, line.Number("seconds"));
	_playsAlways = std::erase(_names, "always") > 0;
	if (_playsAlways)
		Play(nullptr, ForEver);
}

bool Transition::IsCalled(std::string_view name) const {
	return std::ranges::find(_names, name) != _names.end();
}

void Transition::ReadTrack(Component &owner, const TextLine &line) {
	// The order must match Property, because the index found here is cast to it.
	static constexpr std::array<std::string_view, 7> names = {"x", "y", "scale", "scale-x", "scale-y", "alpha", "turn"};
	Layouts &layouts = owner.GetRoot().GetLayouts();
	Track track;
	Element *target = line.Word(0) == "." ? &owner : owner.FindChild(line.Word(0));
	const auto property = std::find(names.begin(), names.end(), line.Word(1));
	if (!target || property == names.end()) {
		layouts.Complain(line,
						 target ? "transitions can't change " + line.Word(1) : "there is no element " + line.Word(0));
		return;
	}
	track.target = Ref<Element>(target);
	track.property = static_cast<Property>(property - names.begin());
	for (size_t i = 2; i < line.words.size(); ++i) {
		if (const auto ease = ParseEase(line.words[i])) {
			// An ease stands behind its key and shapes the way into that key, not out of it.
			// Behind the first key it has no effect.
			if (!track.keys.empty())
				track.keys.back().ease = *ease;
			continue;
		}
		const auto parts = Split(line.words[i], ':');
		const auto time = ParseNumber(parts[0]), value = ParseNumber(parts.back());
		if (parts.size() != 2 || !time || !value) {
			layouts.Complain(line, line.words[i] + " is no key such as 0.3:1, nor an ease");
			return;
		}
		track.keys.push_back({*time, *value, EaseType::QuadOut});
		_duration = std::max(_duration, *time);
	}
	// Apply reads the last key unasked, so a track without keys must not be kept.
	if (!track.keys.empty())
		_tracks.push_back(std::move(track));
}

void Transition::Play(std::function<void()> onDone, int times, float delay) {
	// A play that is replaced loses its onDone unrun, but its completion is still completed, and
	// only after the new play is fully set up.
	Completion<> before = std::exchange(_ended, {});
	const bool wasPlaying = _isPlaying;
	_onDone = std::move(onDone);
	// The delay is time below 0, during which the values of moment 0 hold.
	_time = -delay;
	_timesLeft = times;
	_isEndless = times == ForEver;
	_isPaused = _skipsFadeIn = false;
	_isPlaying = true;
	Apply(0);
	if (wasPlaying)
		before.Complete();
}

Completion<> Transition::Show() {
	Play();
	return _ended;
}

void Transition::Stop(bool atEnd, bool runCompletion) {
	if (!_isPlaying)
		return;
	if (atEnd)
		Apply(_duration);
	// Drops the callback only; whoever waits on Show is still told by End.
	if (!runCompletion)
		_onDone = nullptr;
	End();
}

void Transition::SkipFadeIn() {
	if (!_isPlaying)
		return;
	_skipsFadeIn = true;
	Apply(std::max(0.0f, _time));
}

void Transition::Rewind() {
	Stop(false);
	for (const Track &track : _tracks)
		if (track.target)
			track.target->motion = {};
	if (_playsAlways)
		Play(nullptr, ForEver);
}

void Transition::Update(float seconds) {
	if (!_isPlaying || _isPaused)
		return;
	_time += seconds;
	// What is left over goes into the next round: with a duration of 0.5, a time of 0.6 goes on at
	// 0.1.
	while (_time >= _duration) {
		if (!_isEndless && --_timesLeft <= 0) {
			Apply(_duration);
			End();
			return;
		}
		// The least amount makes the time fall even with a duration of 0, or an endless transition
		// would never leave this loop.
		_time -= std::max(_duration, 0.001f);
	}
	Apply(std::max(0.0f, _time));
}

void Transition::End() {
	_isPlaying = false;
	// The callback may call Play, which replaces both members, so from there on only these local
	// copies are used.
	const auto onDone = std::exchange(_onDone, nullptr);
	const Completion<> ended = _ended;
	if (onDone)
		onDone();
	Completion<>(ended).Complete();
}

bool Transition::Track::FadesInWhole() const {
	return property == Property::Alpha && keys.size() > 1 && keys[0].value < keys[1].value && target->IsLarge();
}

void Transition::Apply(float now) {
	for (Track &track : _tracks) {
		Element *target = track.target.Get();
		if (!target)
			continue;
		// Holds a skipped fade at its second key or later: with keys 0:0 and 0.3:1, the moment 0.1
		// is read as 0.3 and alpha is 1.
		const float time = _skipsFadeIn && track.FadesInWhole() ? std::max(now, track.keys[1].time) : now;
		// Keys stay in the order written, so they must be written by rising time. Before the first
		// key its value holds, after the last key the last value.
		const auto next =
			std::find_if(track.keys.begin(), track.keys.end(), [&](const Key &key) { return key.time > time; });
		float value = track.keys.back().value;
		if (next == track.keys.begin()) {
			value = next->value;
		} else if (next != track.keys.end()) {
			const Key &before = *(next - 1);
			const float part = (time - before.time) / (next->time - before.time);
			value = before.value + (next->value - before.value) * engine::Apply(next->ease, part);
		}
		Motion &motion = target->motion;
		switch (track.property) {
			case Property::X: motion.offset.x = value; break;
			case Property::Y: motion.offset.y = value; break;
			case Property::Scale: motion.scale = {value, value}; break;
			case Property::ScaleX: motion.scale.x = value; break;
			case Property::ScaleY: motion.scale.y = value; break;
			case Property::Alpha: motion.alpha = value; break;
			case Property::Turn: motion.rotation = value; break;
		}
	}
}

}
