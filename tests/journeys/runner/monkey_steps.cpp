#include "tests/journeys/runner/numbers.h"
#include "tests/journeys/runner/player.h"

#include <ranges>

#include "battle/game_manager.h"
#include "engine/core/random.h"
#include "engine/ui/text_input.h"
#include "ui/ui_manager.h"

namespace journeys {
namespace {

using engine::Vec2;

// What befalls a player without their asking, as steps of a journey.
constexpr const char *Happenings[] = {"reward 100001 500 100002 10",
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
									  "screen 540 960",
									  "screen 540 1260",
									  "minimise\nrestore",
									  "gm level 12",
									  "fly 100002 30 540 1400\nreward 100004 90\nreward 100001 1\nwait 0.3\ngm level 3",
									  "gm level 30\nreward 100001 1\nfly 100002 30 540 1400"};
constexpr const char *Typings[] = {"3", "100001-7", "-1", "99999999999", "[color=#f00]<b>{0}", "灯火 ", "%s\\"};
constexpr int TouchesPerHappening = 8, TouchesPerPicture = 50, MostTouchesHome = 3000;

// Touches whatever is on the screen, mostly buttons, and often sooner than a player could.
class Monkey {
public:
	Monkey(Player &player, const Steps &steps, int seed)
		: _player(player), _steps(steps), _random(static_cast<uint64_t>(seed)) {}

	void Touch() {
		const int percent = _random.Int(0, 100);
		const Vec2 from = percent < 70 ? AnyButton() : AnyPoint();
		const Vec2 to = percent < 88 ? from : AnyPoint();
		Stroke(from, to, to == from ? 1 : _random.Int(2, 20));
		_player.Wait(OneIn(4) ? _random.Real(0.2f, 1) : _random.Real(0.01f, 0.1f));
		if (!_player.IsRunning()) // some buttons end the game
			Play("restart");
		if (_player.Engine().ui.Focus())
			_player.Engine().input.Feed({.kind = engine::InputEvent::Kind::Text, .text = Any(Typings)});
		if (OneIn(TouchesPerPicture))
			_player.Engine().Draw();
	}

	void LetSomethingHappen() {
		if (OneIn(TouchesPerHappening) && _player.HasScene() && !DOvid::GameManager::Ins()) // these befall the hub
			Play(Any(Happenings));
	}

	// Whatever it has opened must have a way out.
	void FindHome() {
		for (int touch = 0; !IsHome(); ++touch) {
			if (touch == MostTouchesHome)
				throw Surprise("no way leads back to the city; open are" + OpenWindows());
			Touch();
		}
	}

private:
	bool OneIn(int chances) { return _random.Int(0, chances) == 0; }
	template <class Choices> std::ranges::range_value_t<Choices> Any(const Choices &choices) {
		return choices[static_cast<size_t>(_random.Int(0, static_cast<int>(std::size(choices))))];
	}

	Vec2 AnyPoint() {
		const Vec2 size = _player.Engine().screen.RootSize();
		return {_random.Real(0, size.x), _random.Real(0, size.y)};
	}

	Vec2 AnyButton() {
		std::vector<Vec2> middles;
		FindButtons(_player.Engine().ui.Top(), middles);
		return middles.empty() ? AnyPoint() : Any(middles);
	}

	// Those that nothing covers; text fields count.
	void FindButtons(engine::ui::Element &element, std::vector<Vec2> &middles) {
		if (!element.IsVisible())
			return;
		if (dynamic_cast<engine::ui::Button *>(&element) || dynamic_cast<engine::ui::TextInput *>(&element)) {
			const Vec2 middle = element.RootArea().Center();
			engine::ui::Element &top = _player.Engine().ui.Top();
			const engine::ui::Element *hit = top.RootArea().Contains(middle) ? top.Hit(middle) : nullptr;
			if (hit && hit->IsWithin(element))
				middles.push_back(middle);
		}
		if (auto *component = dynamic_cast<engine::ui::Component *>(&element))
			for (const auto &child : component->Children())
				FindButtons(*child, middles);
	}

	void Stroke(Vec2 from, Vec2 to, int frames) {
		_player.Press(from);
		for (int frame = 1; frame <= frames; ++frame) {
			_player.Frame();
			if (!_player.IsRunning())
				return;
			_player.Move(from + (to - from) * (static_cast<float>(frame) / static_cast<float>(frames)));
		}
		_player.Release(to);
	}

	void Play(const std::string &text) {
		for (const engine::TextLine &line : engine::ParseTextTree(text, "monkey").children) {
			_steps.at(line.Kind())(_player, line);
			if (!_player.IsRunning())
				return Play("restart");
		}
	}

	bool IsHome() {
		return _player.HasScene() && JXLite::VadoZavu::UIMgr().GetWindowWithName("City") &&
			   JXLite::VadoZavu::UIMgr().IsOnlyCityView();
	}

	std::string OpenWindows() {
		std::string names;
		if (_player.HasManagers())
			for (const JXLite::BasePersenter *window : JXLite::VadoZavu::UIMgr().OpenWindows())
				names += " " + window->Name();
		return names;
	}

	Player &_player;
	const Steps &_steps;
	engine::Random _random;
};

}

void AddMonkeySteps(Steps &steps) {
	steps["monkey"] = [others = steps](Player &player, const engine::TextLine &line) {
		Monkey monkey(player, others, NumberAt(line, 1));
		const size_t errorsBefore = player.Errors().size();
		for (int touch = 1; touch <= NumberAt(line, 2); ++touch) {
			if (line.Flag("eventful"))
				monkey.LetSomethingHappen();
			monkey.Touch();
			if (player.Errors().size() > errorsBefore)
				throw Surprise(fmt::format("touch {} led to the error: {}", touch, player.Errors()[errorsBefore]));
		}
		monkey.FindHome();
	};
}

}
