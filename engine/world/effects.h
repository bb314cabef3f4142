#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/graphics/painter.h"
#include "engine/tween/tween_group.h"

namespace engine {

class Palette;
class Pictures;
class Random;
struct Picture;
struct TextLine;

// Where one kind of particle of an effect comes from and how it lives. Pairs are the least and the most; each particle
// takes something in between. Lengths are the world's units, times seconds, angles degrees against the clock.
struct Emitter {
	const Picture *picture = nullptr;
	Blend blend = Blend::Normal;
	bool isLocal = false;	 // moves along with its node
	bool turnsAlong = false; // points where it flies

	Vec2 count{0, 0}; // at once, when it begins
	float rate = 0;	  // a second, from then on
	float every = 0;  // or one each time its node has come so far
	float delay = 0, seconds = 1;

	Vec2 life{1, 1};
	Vec2 speed{0, 0};
	float direction = 90, spread = 360;
	Vec2 area{0, 0};  // they start anywhere in a box of this size
	float radius = 0; // or this far from the middle, on their way out
	Vec2 gravity{0, 0};
	float drag = 0; // the share of speed lost in a second
	Vec2 angle{0, 0}, spin{0, 0};
	float sway = 0, beat = 1; // swings sideways so far, so many times a second

	Vec2 size{0.3f, 0.3f};
	std::vector<Color> colors; // each particle has one of them
	// Over its life, from 0 to 1
	TweenGroup sizes{1}, stretch{1}, alpha{1};
	std::vector<std::pair<float, Color>> tints;

	Color TintAt(float age) const;
	float End() const { return delay + (rate > 0 || every > 0 ? seconds : 0) + life.y; }
};

// A named effect: everything that its emitters throw.
struct Effect {
	std::string name;
	std::vector<Emitter> emitters;
	bool isLooping = false;
	bool isWarm = false; // has been running for a while when it is first seen

	static constexpr float Endless = -1;
	float Duration() const; // until the last particle is gone
	float OneRound() const; // the same, of one round of a loop
};

// Reads all effects from `effects/*.txt`:
//
//	effect hit-fire
//		emitter picture=effect-glint light count=8,12 life=0.2,0.4 speed=2,5 drag=4 size=0.2,0.4 colors=flame,amber
//			size 0:1 1:0
//			alpha 0:1 0.7:1 1:0
//			color 0:amber-light 0.5:flame 1:brick
//
// "like hit-fire" below an effect's name takes over that effect's emitters; its own lines then change them in turn.
class Effects {
public:
	Effects(std::filesystem::path folder, const Palette &palette, Pictures &pictures)
		: _folder(std::move(folder)), _palette(palette), _pictures(pictures) {}

	const Effect *Find(std::string_view name); // nothing and one line in the log when there is none
	bool Has(std::string_view name);
	std::vector<std::string> Names();

private:
	void ReadAll();
	void ReadEffect(const TextLine &line);
	void ReadEmitter(const TextLine &line, Emitter &emitter);

	std::filesystem::path _folder;
	const Palette &_palette;
	Pictures &_pictures;
	std::unordered_map<std::string, std::unique_ptr<Effect>> _effects;
	bool _hasRead = false;
};

}
