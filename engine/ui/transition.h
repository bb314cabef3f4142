#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/async/scheduler.h"
#include "engine/core/living.h"
#include "engine/tween/ease.h"

namespace engine {
struct TextLine;
}

namespace engine::ui {

class Component;
class Element;

// A named little film of a layout: elements move, grow, turn and fade by key frames, on unscaled time. In a layout:
//
//	transition open
//		panel scale 0:0.6 0.25:1 out-back
//		panel alpha 0:0 0.1:1
//		. y 0:200 0.3:0          # "." is the component itself
class Transition {
public:
	static constexpr int ForEver = 0;

	Transition(Component &owner, const TextLine &line);

	// "transition open Open" answers to both names.
	bool IsCalled(std::string_view name) const;

	// Starts from the beginning. The completion runs at the end, not when the film is stopped or played anew.
	void Play(std::function<void()> onDone = nullptr, int times = 1, float delay = 0);
	// `co_await panel.GetTransition("open")->Show();` ends also when the film is stopped.
	Completion<> Show();
	void Stop(bool atEnd = true, bool runCompletion = false);
	void SkipFadeIn(); // in this showing, what is large and fades in from its beginning stands at once
	void Rewind();	   // all stands as it did when it was made
	void SetPaused(bool paused) { _isPaused = paused; }
	bool IsPlaying() const { return _isPlaying; }
	float Duration() const { return _duration; } // seconds of one showing

	void Update(float seconds);

private:
	enum class Property { X, Y, Scale, ScaleX, ScaleY, Alpha, Turn };
	struct Key {
		float time, value;
		EaseType ease; // on the way to this key
	};
	struct Track {
		Ref<Element> target;
		Property property;
		std::vector<Key> keys;

		bool FadesInWhole() const;
	};

	void ReadTrack(Component &owner, const TextLine &line);
	void Apply(float now);
	void End();

	std::vector<std::string> _names;
	std::vector<Track> _tracks;
	std::function<void()> _onDone;
	Completion<> _ended;
	float _duration = 0, _time = 0;
	int _timesLeft = 0;
	bool _playsAlways = false; // from the moment it is made, round and round
	bool _isEndless = false, _isPlaying = false, _isPaused = false, _skipsFadeIn = false;
};

}
