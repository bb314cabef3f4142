// What developers can do to a running game, as two tables: commands that are a button, and commands that take numbers.
// The developer's window is drawn from them, and journeys call them by name. A new command is a function and a row.
#pragma once

#include <optional>
#include <span>
#include <string_view>

namespace Main {

enum class GMScope { Anywhere, Hub, Battle }; // elsewhere a command does nothing

struct GMCommand {
	enum class Group { Player = 0, Battle = 1, Platform = 2, Danger = 3 }; // the colour of its button

	static std::span<const GMCommand> All();
	bool Run() const; // false when it did nothing

	std::string_view name, label;
	Group group = Group::Player;
	GMScope scope = GMScope::Anywhere;
	bool closesPanel = false;
	void (*action)() = nullptr;
	std::string_view (*position)() = nullptr; // of a switch: how it stands
};

struct GMInputCommand {
	// "100001" or "100001-7"
	struct Numbers {
		int first = 0;
		std::optional<int> count; // 1 or more
	};

	static std::span<const GMInputCommand> All();
	bool Run(std::string_view text) const; // false when it did nothing, as for a text that isn't its numbers

	std::string_view name, input, button; // the last two are children of the window
	GMScope scope = GMScope::Anywhere;
	bool closesPanel = false;
	bool (*action)(Numbers) = nullptr;
};

}
