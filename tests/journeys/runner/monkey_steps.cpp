/*
 * Plays the game at random to find errors, dead ends and negative item counts. The "monkey" step
 * takes a seed and a number of touches; before each touch it may let something happen to the
 * player or strike with a kill, a restart or midnight, as its flags allow. Happenings are small
 * journeys run through the same steps that a file uses. When the touches are spent, it must still
 * find its way back to the city by touch alone.
 */
#include "tests/journeys/runner/battle_steps.h"
#include "tests/journeys/runner/numbers.h"

#include <ranges>

#include <fmt/ranges.h>

#include "battle/game_manager.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/core/random.h"
#include "engine/ui/text_input.h"
#include "framework/scene/scene_manager.h"
#include "player/items/sim_data_manager.h"
#include "ui/ui_manager.h"

namespace journeys {
namespace {

using engine::Vec2;
using JXLite::VadoZavu;

// What befalls a player without their asking, as steps of a journey.
constexpr const char *InHub[] = {"reward 100001 500 100002 10",
								 "reward 108011 3 100201 2 512001 1 21001 1 108101 1",
								 "reward 100004 60",
								 "give 100004 90",
								 "give 100003 -5",
								 "fly 100001 500 540 1400",
								 "fly 100004 70 300 900",
								 "fly 100201 3 800 1200",
								 "need 100002 99999999",
								 "advert 100001 500 \"Once more?\"",
								 "show ChangeName",
								 "show ChapterInterlude",
								 "ask Sure \"Quite sure?\"",
								 "screen 270 480",
								 "screen 270 630",
								 "minimise\nrestore",
								 "gm level 12",
								 "fly 100002 30 540 1400\nreward 100004 90\nreward 100001 1\nwait 0.3\ngm level 3",
								 "gm level 30\nreward 100001 1\nfly 100002 30 540 1400"};
// The braces take any ball or prop, any monster, and a column.
constexpr const char *InBattle[] = {"gm battle-item {0}",
									"gm battle-item {0}-3",
									"gm battle-item {0}-3",
									"gm experience",
									"gm silver",
									"spawn {1} {2} 8",
									"spawn {1} {2} 4",
									"spawn 2018 {2} 5\nattr 2018 HP=1",
									"wait 3",
									"wait 8",
									"screen 270 480",
									"screen 270 630",
									"minimise\nrestore"};
// An entry that stands twice is twice as likely: "kill" is two of the seven.
constexpr const char *Upheavals[] = {"kill",
									 "kill",
									 "restart",
									 "midnight\nrestart",
									 "minimise\nmidnight\nrestore",
									 "midnight\nkill",
									 "midnight 8\nrestart"};
// Typed as they stand, so "{0}" reaches the field with its braces. The long number doesn't fit
// into 32 bits.
constexpr const char *Typings[] = {"3", "100001-7", "-1", "99999999999", "[color=#f00]<b>{0}", "灯火 ", "%s\\"};
// The first three are chances of one in so many at each touch, not fixed intervals; the last is a
// hard limit.
constexpr int TouchesPerHappening = 8, TouchesPerUpheaval = 120, TouchesPerPicture = 50, MostTouchesHome = 3000;

// Touches whatever is on the screen, mostly buttons, and often sooner than a player could. After every touch the log
// must be free of new errors, and no item's count below 0.
class Monkey {
public:
	// Errors logged before the monkey came are counted here, so that Check blames it only for
	// later ones.
	Monkey(Player &player, const Steps &steps, int seed)
		: _player(player), _steps(steps), _random(static_cast<uint64_t>(seed)), _errorsBefore(player.Errors().size()) {}

	void Touch() {
		const int percent = _random.Int(0, 100);
		const bool aims = !_isHeadingHome && IsFighting() && !OneIn(60); // or it would give up every battle at once
		// One roll from 0 to 99 decides both ends. Outside a battle 60 taps a button, 80 taps any
		// point and 95 drags between two points. While aiming, 60 taps any point instead.
		const Vec2 from = percent < 70 && !aims ? AnyButton() : AnyPoint();
		const Vec2 to = percent < 88 ? from : AnyPoint();
		Stroke(from, to, to == from ? 1 : _random.Int(2, 20));
		// Three waits in four are below a tenth of a second, so touches often land while windows
		// are still opening or closing.
		_player.Wait(OneIn(4) ? _random.Real(0.2f, 1) : _random.Real(0.01f, 0.1f));
		if (!_player.IsRunning()) // some buttons end the game
			Play("restart");
		if (_player.Engine().ui.Focus())
			_player.Engine().input.Feed({.kind = engine::InputEvent::Kind::Text, .text = Any(Typings)});
		if (OneIn(TouchesPerPicture))
			_player.Engine().Draw();
		// Counted before the check, so that the number in a failure includes this touch.
		++_touches;
		Check();
	}

	void LetSomethingHappen() {
		// While a scene loads or is switched nothing happens, as the happenings need managers and
		// a settled scene. HasScene has to come before the scene manager is asked.
		if (!OneIn(TouchesPerHappening) || !_player.HasScene() || VadoZavu::SceneMgr().IsSwitchScene())
			return;
		// Without a game manager the player is in the hub. A battle with another window over it is
		// neither case, and nothing happens.
		if (!DOvid::GameManager::Ins())
			Play(Any(InHub));
		else if (IsFighting())
			Play(AnyBattleHappening());
	}

	void RiskUpheaval() {
		// Unlike the happenings, this doesn't ask what the game is doing, so it can strike in the
		// middle of loading.
		if (OneIn(TouchesPerUpheaval))
			Play(Any(Upheavals));
	}

	// Whatever it has opened must have a way out.
	void FindHome() {
		// From here on Touch no longer aims in battles but goes for buttons there too, which lets
		// it leave one.
		_isHeadingHome = true;
		for (int touch = 0; !IsHome(); ++touch) {
			if (touch == MostTouchesHome)
				Fail("no way leads back to the city");
			Touch();
		}
	}

	void Report() const { fmt::print("  {} touches, in {}\n", _touches, fmt::join(_visited, " ")); }

private:
	void Check() {
		// Names new to the set move over from the temporary one; those already known stay behind
		// and vanish with it.
		_visited.merge(OpenWindows());
		// Only the first new error is told, the one at the index that was the count at the start.
		if (_player.Errors().size() > _errorsBefore)
			Fail("the log has the error: " + _player.Errors()[_errorsBefore]);
		if (_player.HasScene())
			for (const Main::ItemsStruct &item : Main::SimDataManager::Ins().GetAllItems())
				if (item.Num < 0)
					Fail(fmt::format("the player has {} of item {}", item.Num, item.Id));
	}

	[[noreturn]] void Fail(const std::string &what) {
		throw Surprise(fmt::format("after touch {}, {}; open are {}", _touches, what, fmt::join(OpenWindows(), " ")));
	}

	// The upper end of Int is left out, so four chances draw 0 to 3 and one of them is a hit. Any
	// relies on the same when it draws an index.
	bool OneIn(int chances) { return _random.Int(0, chances) == 0; }
	template <class Choices> std::ranges::range_value_t<Choices> Any(const Choices &choices) {
		return choices[static_cast<size_t>(_random.Int(0, static_cast<int>(std::size(choices))))];
	}

	Vec2 AnyPoint() {
		const Vec2 size = _player.Engine().screen.RootSize();
		return {_random.Real(0, size.x), _random.Real(0, size.y)};
	}

	std::string AnyBattleHappening() {
		std::vector<int> items, monsters;
		for (const Main::BattleItemsCfg &row : VadoZavu::TableMgr().GetTable<Main::BattleItemsCfg>())
			if (row.Type != 0) // sparks and gifts are never picked
				items.push_back(row.ID);
		for (const Main::XMonsterCfg &row : VadoZavu::TableMgr().GetTable<Main::XMonsterCfg>())
			monsters.push_back(row.ID);
		// The column is 0 to 3.
		const int item = Any(items), monster = Any(monsters), column = _random.Int(0, 4);
		// The pattern is only known at run time, hence fmt::runtime, and arguments that it doesn't
		// name are ignored. With monster 2018 and column 3, "spawn {1} {2} 8" becomes "spawn 2018
		// 3 8".
		return fmt::format(fmt::runtime(Any(InBattle)), item, monster, column);
	}

	// Of two it takes the one that it knows less, and so gets to the far corners.
	Vec2 AnyButton() {
		std::vector<engine::ui::Element *> buttons;
		FindButtons(_player.Engine().ui.Top(), buttons);
		if (buttons.empty())
			return AnyPoint();
		// The two draws may hit the same button, and on a tie the first one stays.
		engine::ui::Element *one = Any(buttons), *other = Any(buttons);
		if (TapsOn(*other) < TapsOn(*one))
			one = other;
		++TapsOn(*one);
		return one->RootArea().Center();
	}

	// Counts go by the names from the button up to the root and not by its address, so they
	// outlast a window that is closed and built again. Buttons with equal paths, such as rows of
	// the same name, share one count. The reference lets the caller raise it in place.
	int &TapsOn(const engine::ui::Element &button) {
		std::string path;
		for (const engine::ui::Element *part = &button; part; part = part->Parent())
			path += part->name + "/";
		return _taps[path];
	}

	// Those that nothing covers; text fields count.
	void FindButtons(engine::ui::Element &element, std::vector<engine::ui::Element *> &buttons) {
		// A hidden element hides what is in it, so the search doesn't go deeper.
		if (!element.IsVisible())
			return;
		if (dynamic_cast<engine::ui::Button *>(&element) || dynamic_cast<engine::ui::TextInput *>(&element)) {
			const Vec2 middle = element.RootArea().Center();
			engine::ui::Element &top = _player.Engine().ui.Top();
			const engine::ui::Element *hit = top.RootArea().Contains(middle) ? top.Hit(middle) : nullptr;
			// A touch may land on a part of the button, such as its label, so anything within it
			// counts as the button.
			if (hit && hit->IsWithin(element))
				buttons.push_back(&element);
		}
		if (auto *component = dynamic_cast<engine::ui::Component *>(&element))
			for (const auto &child : component->Children())
				FindButtons(*child, buttons);
	}

	void Stroke(Vec2 from, Vec2 to, int frames) {
		_player.Press(from);
		// The frame comes before the move, so the press is seen by itself first. From 0 to 100 in
		// 4 frames the finger is moved to 25, 50, 75 and 100, and is released where the last move
		// put it.
		for (int frame = 1; frame <= frames; ++frame) {
			_player.Frame();
			// The press may have ended the game, and feeding more input would then throw.
			if (!_player.IsRunning())
				return;
			_player.Move(from + (to - from) * (static_cast<float>(frame) / static_cast<float>(frames)));
		}
		_player.Release(to);
	}

	void Play(const std::string &text) {
		for (const engine::TextLine &line : engine::ParseTextTree(text, "monkey").children) {
			_steps.at(line.Kind())(_player, line);
			// A line that ends the game drops the lines after it. That is how "kill" comes back to
			// life at once.
			if (!_player.IsRunning())
				return Play("restart");
		}
	}

	bool IsFighting() {
		// HasScene comes first because the rest asks managers that exist only once the game has
		// loaded.
		return _player.HasScene() && DOvid::GameManager::Ins() && BattleOf(_player).InBattle() &&
			   VadoZavu::UIMgr().IsOnlyXMainView();
	}

	bool IsHome() {
		return _player.HasScene() && VadoZavu::UIMgr().GetWindowWithName("City") && VadoZavu::UIMgr().IsOnlyCityView();
	}

	std::set<std::string> OpenWindows() {
		std::set<std::string> names;
		// Early in a start there is no window manager yet, and the set stays empty.
		if (_player.HasManagers())
			for (const JXLite::BasePersenter *window : VadoZavu::UIMgr().OpenWindows())
				names.insert(window->Name());
		return names;
	}

	Player &_player;
	const Steps &_steps;
	engine::Random _random;
	size_t _errorsBefore;
	int _touches = 0;
	bool _isHeadingHome = false;
	std::map<std::string, int> _taps; // by the button's path
	std::set<std::string> _visited;	  // windows
};

}

void AddMonkeySteps(Steps &steps) {
	// The right side is evaluated before the entry is made, so the copy holds the steps so far but
	// no monkey.
	steps["monkey"] = [others = steps](Player &player, const engine::TextLine &line) {
		Monkey monkey(player, others, NumberAt(line, 1));
		// Happenings come before the touch, so that its check also catches the errors they cause.
		for (int touch = 1; touch <= NumberAt(line, 2); ++touch) {
			if (line.Flag("eventful"))
				monkey.LetSomethingHappen();
			if (line.Flag("mortal"))
				monkey.RiskUpheaval();
			monkey.Touch();
		}
		monkey.FindHome();
		monkey.Report();
	};
}

}
