#pragma once

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/ui/component.h"
#include "tests/journeys/runner/player.h"

namespace weeks {

using engine::ui::Component;
using engine::ui::Element;

// A player's eyes and finger. They reach only what nothing covers, scroll to it if need be, and take a player's time.
class Hands {
public:
	Hands(journeys::Player &player, std::filesystem::path album) : _player(player), _album(std::move(album)) {}

	bool takesPictures = false; // of every window and step of the guide that is met for the first time

	Element *Shown(const std::string &path) const;
	std::vector<Component *> Windows() const; // the topmost first, without those that only float above the others
	std::string Front() const;
	bool CanReach(Element &element) const; // as it stands, or after scrolling
	std::vector<Element *> InReach(const std::function<bool(const Component &)> &isMeant) const;
	static std::string PathOf(const Element &element);
	static std::string PageOf(const Element *element, std::string_view controller); // empty without it

	// False when it isn't there, or covered.
	bool Tap(const std::string &path);
	bool Tap(Element &element);
	void Tap(engine::Vec2 point);
	void Drag(engine::Vec2 from, engine::Vec2 to);
	void Wait(double seconds) { _player.Wait(seconds); }

	void Notice(const std::string &sight); // takes its picture, the first time
	void TakePicture(const std::string &name);

private:
	bool IsUncovered(Element &element) const;
	Component *ScrollerAround(const Element &element) const;

	journeys::Player &_player;
	std::filesystem::path _album; // where the pictures go
	std::set<std::string> _sights;
};

}
