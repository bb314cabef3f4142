#pragma once

#include <string>
#include <vector>

#include "engine/tween/ease.h"

namespace engine {

struct TextLine;

// A value that changes by key frames. In content files "0:1 0.2:1.3 out-back 0.5:1": moment, value, and how it comes
// there. A place or a colour has one for each of its parts.
class TweenGroup {
public:
	struct Key {
		float time, value;
		EaseType ease; // on the way to this key
	};

	TweenGroup() = default;
	explicit TweenGroup(float value) : _keys{{0, value, EaseType::Linear}} {}

	// Reads the line's words from `first` on; complains about the first that is neither a key nor an ease.
	static TweenGroup Read(const TextLine &line, size_t first, EaseType otherwise);

	float GetValueAtTime(float time) const; // before the first key and after the last it stands still
	float Duration() const { return _keys.empty() ? 0 : _keys.back().time; }
	bool IsEmpty() const { return _keys.empty(); }

private:
	std::vector<Key> _keys;
};

}
