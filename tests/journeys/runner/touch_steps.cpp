#include "tests/journeys/runner/player.h"

#include <algorithm>

#include "engine/ui/element.h"

namespace journeys {
namespace {

float Number(const engine::TextLine &line, size_t word, float otherwise = 0) {
	return engine::ParseNumber(line.Word(word)).value_or(otherwise);
}

engine::Vec2 MiddleOf(Player &player, const std::string &path) {
	const engine::ui::Element &element = player.Find(path);
	if (!element.IsShown())
		throw Surprise(path + " is hidden");
	const engine::Vec2 middle = element.RootArea().Center(), size = player.Engine().screen.RootSize();
	if (middle.x < 0 || middle.y < 0 || middle.x > size.x || middle.y > size.y)
		throw Surprise(fmt::format("{} lies outside the screen, at {:.0f}, {:.0f}", path, middle.x, middle.y));
	return middle;
}

void Tap(Player &player, engine::Vec2 point, double seconds = 0.08) {
	player.Press(point);
	player.Wait(seconds);
	player.Release(point);
	player.Frame();
}

void Drag(Player &player, engine::Vec2 from, engine::Vec2 to, float seconds) {
	player.Press(from);
	player.Frame();
	const int frames = std::max(1, static_cast<int>(seconds / player.frameSeconds));
	for (int i = 1; i <= frames; ++i) {
		player.Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
		player.Frame();
	}
	player.Release(to);
	player.Frame();
}

// Two fingers, one on either side of a point, whose distance changes.
void Pinch(Player &player, engine::Vec2 middle, float from, float to, float seconds) {
	using Kind = engine::InputEvent::Kind;
	const auto feed = [&](Kind kind, float distance) {
		for (const int finger : {0, 1})
			player.Engine().input.Feed({.kind = kind,
										.position = middle + engine::Vec2(finger ? distance / 2 : -distance / 2, 0),
										.pointer = finger,
										.isFinger = true});
		player.Frame();
	};
	feed(Kind::Press, from);
	const int frames = std::max(1, static_cast<int>(seconds / player.frameSeconds));
	for (int i = 1; i <= frames; ++i)
		feed(Kind::Move, from + (to - from) * static_cast<float>(i) / static_cast<float>(frames));
	feed(Kind::Release, to);
}

}

void AddTouchSteps(Steps &steps) {
	steps["tap"] = [](Player &player, const engine::TextLine &line) {
		const bool isPoint = line.words.size() == 3;
		Tap(player, isPoint ? engine::Vec2(Number(line, 1), Number(line, 2)) : MiddleOf(player, line.Word(1)));
	};
	steps["hold"] = [](Player &player, const engine::TextLine &line) {
		const bool isPoint = line.words.size() == 4;
		const engine::Vec2 point =
			isPoint ? engine::Vec2(Number(line, 1), Number(line, 2)) : MiddleOf(player, line.Word(1));
		Tap(player, point, Number(line, isPoint ? 3 : 2, 1));
	};
	steps["drag"] = [](Player &player, const engine::TextLine &line) {
		Drag(player, {Number(line, 1), Number(line, 2)}, {Number(line, 3), Number(line, 4)}, Number(line, 5, 0.3f));
	};
	steps["pinch"] = [](Player &player, const engine::TextLine &line) {
		Pinch(player, {Number(line, 1), Number(line, 2)}, Number(line, 3), Number(line, 4), Number(line, 5, 0.3f));
	};
	steps["wheel"] = [](Player &player, const engine::TextLine &line) { // notches, away from the player
		player.Engine().input.Feed({engine::InputEvent::Kind::Wheel,
									{Number(line, 2, 540), Number(line, 3, 1000)},
									0,
									Number(line, 1) * 0.1f});
		player.Frame();
	};
	steps["type"] = [](Player &player, const engine::TextLine &line) {
		Tap(player, MiddleOf(player, line.Word(1)));
		player.Engine().input.Feed({engine::InputEvent::Kind::Text, {}, 0, 0, line.text.value_or("")});
		player.Frame();
	};
	steps["key"] = [](Player &player, const engine::TextLine &line) {
		const SDL_Keycode key = SDL_GetKeyFromName(line.Word(1).c_str());
		if (key == SDLK_UNKNOWN)
			throw Surprise("there is no key " + line.Word(1));
		player.Engine().input.Feed({engine::InputEvent::Kind::Key, {}, 0, 0, {}, key});
		player.Frame();
	};
}

}
