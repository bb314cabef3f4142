/*
 * Reads key frames from text and finds the value between two of them, relying on Read to let no
 * key come earlier than the one before.
 */
#include "engine/tween/tween_group.h"

#include "engine/core/text_tree.h"
#include "engine/tween/ease_manager.h"

namespace engine {

TweenGroup TweenGroup::Read(const TextLine &line, size_t first, EaseType otherwise) {
	TweenGroup curve;
	for (size_t i = first; i < line.words.size(); ++i) {
		// An ease belongs to the key before it; ahead of the first key it falls through and is
		// refused below.
		if (const auto ease = ParseEase(line.words[i]); ease && !curve.IsEmpty()) {
			curve._keys.back().ease = *ease;
			continue;
		}
		const auto parts = Split(line.words[i], ':');
		const auto time = ParseNumber(parts[0]), value = ParseNumber(parts.back());
		if (parts.size() != 2 || !time || !value || *time < curve.Duration()) {
			line.Complain(line.words[i] + " is no later key such as 0.3:1, nor an ease");
			return {};
		}
		curve._keys.push_back({*time, *value, otherwise});
	}
	return curve;
}

float TweenGroup::GetValueAtTime(float time) const {
	if (_keys.empty())
		return 0;
	if (time <= _keys.front().time)
		return _keys.front().value;
	// Two keys at one moment make a jump: no time lies between them, so Evaluate gets a duration
	// above 0.
	for (size_t i = 1; i < _keys.size(); ++i) {
		const Key &from = _keys[i - 1], &to = _keys[i];
		if (time < to.time)
			return from.value +
				   (to.value - from.value) * EaseManager::Evaluate(to.ease, time - from.time, to.time - from.time);
	}
	return _keys.back().value;
}

}
