#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "framework/game.h"
#include "tests/journeys/runner/watchdog.h"

class GameServer;

namespace journeys {

// What a step throws when the game doesn't do what the journey says. The text tells what was seen instead.
class Surprise : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

bool Says(const engine::ui::Element &element, const std::string &words); // it, or something in it that is shown

// Plays the real game in this process, without a display and as fast as the machine can, on a data folder of its own.
class Player {
public:
	explicit Player(std::filesystem::path dataFolder);
	~Player();

	void TakeAway(const std::string &asset); // the packaged file or folder is missing from the next start on
	std::filesystem::path OwnCopyOf(const std::string &asset); // which the game reads from the next start on
	const std::filesystem::path &DataFolder() const { return _data; }
	void Start(const nlohmann::json &settings); // and plays on until the managers run, unless something holds it up
	bool HasScene();							// one that has finished loading
	bool HasManagers();
	void Stop(); // as a player closes the window
	void Kill(); // as a crash would: no quit notice, nothing more is written
	bool IsRunning() const { return _game != nullptr; }

	engine::Engine &Engine();
	JXLite::Game &Game();

	double Frame(); // the seconds that have passed in the game
	void Wait(double seconds);
	// From now on, through all restarts, frames come as players have them: uneven, by chance with this seed, each
	// drawn, and with sound. Without a seed they are even again and neither seen nor heard.
	void SetLive(std::optional<uint64_t> chanceSeed);
	double frameSeconds = 1.0 / 60; // of an even frame
	void SetWallTime(double seconds);
	engine::Desktop::Locale locale{"en", "US"}; // of the machine, from the next start on
	std::string renderer;						// likewise, by SDL's name; the best one if empty
	uint64_t seed = 1;							// likewise
	bool hasWindow = false;						// likewise: a real one, on the display
	bool skipsAnnouncement = false;				// the one at the end of loading is closed as it appears
	// What a game that is left alone begins by itself. Without them a test starts in a quiet hub.
	bool isGuided = false;	// the boot settings decide on the guide; else it is off unless Start says otherwise
	bool isGreeted = false; // the hub's greetings are shown, and dialogues; else they only count as seen
	std::function<void()> afterFrame; // one who plays along; what it touches is felt in the next frame

	// Runs from its first use on, and later starts name it in their boot settings. No frame passes while it owes an
	// answer, so each comes in the frame after its request. Its clock goes with the machine's.
	GameServer &Server();
	void SetServerTime(double seconds); // until the machine's is set again

	// "MainLevelWin/btn_box", "ShopWin/list/0/title": the window by its package, then children by name; a number is a
	// list's row.
	engine::ui::Element &Find(const std::string &path);
	engine::ui::Element *TryFind(const std::string &path);

	void Press(engine::Vec2 point);
	void Move(engine::Vec2 point);
	void Release(engine::Vec2 point);

	void SetTask(std::string task) { _watchdog.SetTask(std::move(task)); } // to be told should the game hang

	const std::vector<std::string> &Log() const { return _log; }
	const std::vector<std::string> &Errors() const { return _errors; }

	// The platform: how it answers from now on, and what it was told since the last start.
	void Answer(const std::string &question, const std::string &answer);
	std::vector<std::string> Reports() const;
	std::vector<std::string> Events() const; // the names of the analytics events among them

private:
	double WallNow() const;
	double NextFrameSeconds();
	void LetRequestsFinish();
	void LetDiskFinish();
	void SkipAnnouncement();
	void SkipDialogue();

	std::filesystem::path _data, _assets;
	std::unique_ptr<engine::Engine> _engine;
	std::unique_ptr<JXLite::Game> _game;
	nlohmann::json _settings;
	std::optional<double> _wallTime;
	std::optional<engine::Random> _liveChance;
	std::unique_ptr<GameServer> _server;
	double _serverLead = 0;	   // seconds before the machine's clock
	std::set<int> _unanswered; // this run's requests on which the server keeps silent
	size_t _silencedCount = 0; // those of all runs
	Watchdog _watchdog;
	std::vector<std::string> _log, _errors;
	engine::LogListener _listener{[this](engine::LogLevel level, std::string_view text) {
		_log.emplace_back(text);
		if (level == engine::LogLevel::Error)
			_errors.emplace_back(text);
	}};
};

// The words that a journey's lines may begin with. Features bring steps of their own: write a function, add it in
// AllSteps, and describe it in the journeys' README.
using Step = std::function<void(Player &, const engine::TextLine &)>;
using Steps = std::map<std::string, Step>;

void AddGameSteps(Steps &steps);	  // start, restart, stop, kill, clock, live, wait and the like
void AddItemSteps(Steps &steps);	  // give, reward, need, advert, card, fly
void AddDeveloperSteps(Steps &steps); // gm, tick
void AddCampaignSteps(Steps &steps);  // reach, claimed
void AddHeroSteps(Steps &steps);	  // own, line-up, sell, unpack
void AddBattleSteps(Steps &steps);	  // seed, battle, and what plays or sets up a battle
void AddBallSteps(Steps &steps);	  // aim, collect
void AddChoiceSteps(Steps &steps);	  // pick, autoplay, win
void AddSleeperSteps(Steps &steps);	  // wake
void AddServerSteps(Steps &steps);	  // server, redeem
void AddStateSteps(Steps &steps);	  // record, table
void AddDiskSteps(Steps &steps);	  // damage, disk
void AddTouchSteps(Steps &steps);	  // tap, hold, drag, pinch, wheel, type, key
void AddGestureSteps(Steps &steps);	  // watch
void AddPlatformSteps(Steps &steps);  // platform
void AddWindowSteps(Steps &steps);	  // screen, show, hide, toast, ask, throw
void AddExpectSteps(Steps &steps);	  // expect, until, screenshot
void AddMonkeySteps(Steps &steps);	  // monkey; it plays the steps that were added before it

double ReadTime(const std::string &text); // "2026-01-05T23:59:50Z"

std::optional<std::string> ItemDiffers(Player &player, const engine::TextLine &line, const std::string &id);

// What "expect" and "until" may ask about, given the line and its word after the question. Nothing when it holds,
// otherwise what was seen instead.
using Question = std::function<std::optional<std::string>(Player &, const engine::TextLine &, const std::string &word)>;
using Questions = std::map<std::string, Question>;

void AddDesktopQuestions(Questions &questions); // music, sound, muted, heard, opened, clipboard
void AddBattleQuestions(Questions &questions);	// battle, hero, monster, balls, holds, drops
void AddDiskQuestions(Questions &questions);	// aside
void AddServerQuestions(Questions &questions);	// received, time

std::optional<std::string> Differs(Player &player, const engine::TextLine &line);
std::optional<std::string> EventsDiffer(Player &player, const engine::TextLine &line, const std::string &path);
std::optional<std::string> ReportDiffers(Player &player, const engine::TextLine &line, const std::string &path);

}
