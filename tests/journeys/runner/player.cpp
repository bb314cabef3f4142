/*
 * Runs the game for a journey, frame by frame, and reaches into its windows and input. Start
 * builds an engine and launches the game on it, Frame moves both on and lets the server and the
 * disk catch up, and Stop takes them down, while the data folder, the server and the chosen time
 * stay for the next start. Since a frame can end the game, callers have to ask whether it still
 * runs before they touch the engine again.
 */
#include "tests/journeys/runner/player.h"

#include <algorithm>
#include <charconv>
#include <thread>

#include "data/records/local_data_manager.h"
#include "engine/ui/list.h"
#include "framework/scene/scene_manager.h"
#include "hub/greetings/func_push_manager.h"
#include "hub/story/story_window.h"
#include "player/profile/player_manager.h"
#include "shell/game_module_manager.h"
#include "shell/launcher.h"
#include "tasks/announcement/announcement_window.h"
#include "tests/support/folders.h"
#include "tests/support/game_server.h"
#include "ui/ui_manager.h"

namespace journeys {

namespace {

// By its place, from 0, or by words that stand in it, with "_" for each blank.
engine::ui::Element *FindRow(const engine::ui::List &list, std::string_view name) {
	int place = 0;
	// Only a name that is a number to its end is a place: "3" is row 3, but "3_stars" looks for
	// the words "3 stars".
	const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), place);
	if (error == std::errc() && end == name.data() + name.size())
		return list.FindRow(place);
	std::string words(name);
	std::ranges::replace(words, '_', ' ');
	const auto row = std::ranges::find_if(list.Children(), [&](auto &child) { return Says(*child, words); });
	return row == list.Children().end() ? nullptr : row->get();
}

}

// An element that isn't shown rules out its children too, even if their text would fit.
bool Says(const engine::ui::Element &element, const std::string &words) {
	if (!element.IsShown())
		return false;
	const auto *component = dynamic_cast<const engine::ui::Component *>(&element);
	return element.ShownText().find(words) != std::string::npos ||
		   (component && std::ranges::any_of(component->Children(), [&](auto &child) { return Says(*child, words); }));
}

Player::Player(std::filesystem::path dataFolder) : _data(std::move(dataFolder)), _assets(folders::Assets()) {}

Player::~Player() {
	Stop();
	// The shared assets must stay for other players; only a copy of one's own is removed, and
	// after the game has stopped using it.
	if (_assets != folders::Assets())
		std::filesystem::remove_all(_assets);
}

void Player::TakeAway(const std::string &asset) {
	// Nothing removed means that there was no such asset, most likely a slip in the journey. The
	// word "assets" stands for the whole copy.
	if (std::filesystem::remove_all(OwnCopyOf(asset == "assets" ? "" : asset)) == 0)
		throw Surprise("the game has no " + asset);
}

std::filesystem::path Player::OwnCopyOf(const std::string &asset) {
	// Copied on the first call only, so later changes add up in the same copy.
	if (_assets == folders::Assets()) {
		_assets = _data.string() + "-assets";
		std::filesystem::copy(folders::Assets(), _assets, std::filesystem::copy_options::recursive);
	}
	return _assets / asset;
}

void Player::Start(const nlohmann::json &settings) {
	Stop();
	// Later layers win: the server's settings, then the runner's own, then those that the journey
	// gives.
	_settings = _server ? _server->BootSettings() : nlohmann::json::object();
	_settings["IsShowLog"] = true;
	if (!isGuided)
		_settings["IsOpenGuide"] = false;
	if (settings.is_object())
		_settings.update(settings);
	// Ids kept from the last engine could make LetRequestsFinish overlook a request of the new
	// one.
	_unanswered.clear();
	// SDL reads the hint when it makes a renderer, so it has to be set before the engine is built.
	SDL_SetHint(SDL_HINT_RENDER_DRIVER, renderer.c_str());
	engine::EngineSettings engineSettings;
	engineSettings.assets = _assets;
	engineSettings.data = _data;
	engineSettings.screen.isVisible = hasWindow;
	engineSettings.hasSound = _liveChance.has_value();
	engineSettings.seed = seed;
	_engine = std::make_unique<engine::Engine>(engineSettings);
	_engine->desktop.locale = locale;
	_engine->clock.SetWallTime(_wallTime.value_or(_engine->clock.WallNow())); // from here on it moves with the frames
	// The preference says "skip", the opposite of isGreeted: without greetings it must be 1. It is
	// written only if it differs.
	if (const char *skip = Main::FuncPushManager::SkipPreference; _engine->preferences.GetInt(skip) != !isGreeted)
		_engine->preferences.SetInt(skip, !isGreeted);
	_game = Main::Launcher::Launch(*_engine, {_settings});
	constexpr int startUpFrames = 30; // ample for a start-up in which everybody answers at once
	// IsRunning is asked before HasScene, since a frame may have ended the game and HasScene would
	// throw then.
	for (int frame = 0; frame < startUpFrames && IsRunning() && !HasScene(); ++frame)
		Frame();
}

bool Player::HasScene() {
	const JXLite::BaseScene *scene = HasManagers() ? JXLite::VadoZavu::SceneMgr().CurScene() : nullptr;
	return scene && scene->IsLoadedFinished();
}

bool Player::HasManagers() {
	return Engine().world.Root().GetBelow<Main::GameModuleManager>() != nullptr;
}

void Player::Stop() {
	// Only a time that was set is carried over: the next start goes on from where this run got to.
	// Otherwise it takes the machine's own.
	if (_engine && _wallTime)
		_wallTime = _engine->clock.WallNow();
	// The game was launched on the engine, so it has to go first.
	_game.reset();
	_engine.reset();
}

void Player::Kill() {
	if (_game)
		_game->Kill();
	Stop();
}

engine::Engine &Player::Engine() {
	if (!_engine)
		throw Surprise("the game has not been started");
	return *_engine;
}

JXLite::Game &Player::Game() {
	// Called for its throw when nothing has been started.
	Engine();
	return *_game;
}

void Player::SetLive(std::optional<uint64_t> chanceSeed) {
	// Reset even if a seed follows, so that the same seed gives the same frames again.
	_liveChance.reset();
	if (!chanceSeed)
		return;
	_liveChance.emplace(*chanceSeed);
	// The last argument keeps a value that the environment already has.
	SDL_setenv("SDL_AUDIODRIVER", "dummy", false); // heard by all of the game, and by nobody in the room
	SDL_setenv("LP_NUM_THREADS", "0", false); // the software driver's threads hoard memory, and tests run side by side
	// A running engine gets its sound now; later starts are told by hasSound.
	if (_engine)
		_engine->audio.OpenDevice();
}

double Player::NextFrameSeconds() {
	if (!_liveChance)
		return frameSeconds;
	constexpr double lengths[] = {1.0 / 240, 1.0 / 144, 1.0 / 60, 1.0 / 60, 1.0 / 45, 1.0 / 30, 0.08, 0.0001};
	// Frames of 1/60 are twice as likely, as they stand there twice. The factor then spreads each
	// length: 0.08 becomes 0.056 to 0.104 seconds.
	return lengths[_liveChance->Int(0, std::size(lengths))] * _liveChance->Real(0.7f, 1.3f);
}

double Player::Frame() {
	if (_server) {
		LetRequestsFinish(); // those of a step between two frames
		// The server's clock is set anew for each frame, at the same distance from the game's: at
		// 1000 with a lead of 300 it shows 1300.
		_server->SetTime(WallNow() + _serverLead);
	}
	const double seconds = NextFrameSeconds();
	Engine().Step(seconds);
	if (_liveChance)
		_engine->Draw();
	if (_server)
		LetRequestsFinish();
	// Live frames don't wait for the disk, so there writing overlaps with play as it does for a
	// player.
	if (!_liveChance)
		LetDiskFinish();
	// The step may have ended the game, and after Stop there is no engine. What follows therefore
	// asks again whether it runs.
	if (!_engine->IsRunning())
		Stop();
	else if (skipsAnnouncement)
		SkipAnnouncement();
	if (!isGreeted && IsRunning())
		SkipDialogue();
	if (afterFrame && IsRunning())
		afterFrame();
	_watchdog.Pat();
	return seconds;
}

void Player::SkipAnnouncement() {
	if (HasManagers() && Main::PlayerManager::Ins().PlayerData.ShowAnnouncement == 1)
		JXLite::VadoZavu::UIMgr().HideWindow<Main::AnnouncementPresenter>();
}

void Player::SkipDialogue() {
	auto *dialogue = HasManagers() ? JXLite::VadoZavu::UIMgr().GetWindow<Main::StoryPresenter>() : nullptr;
	// A dialogue that is still loading is left alone and tried again after the next frame.
	if (!dialogue || !dialogue->GetIsLoadDone())
		return;
	dialogue->Close();
	dialogue->SkipClick();
}

void Player::Wait(double seconds) {
	// The small slack absorbs rounding: sixty frames of 1/60 may add up to just under 1, which
	// would cost a frame too many. Uneven frames can overshoot.
	for (double passed = 0; passed < seconds - 1e-6 && IsRunning();)
		passed += Frame();
}

void Player::SetWallTime(double seconds) {
	_wallTime = seconds;
	_serverLead = 0;
	if (_engine)
		_engine->clock.SetWallTime(seconds);
}

double Player::WallNow() const {
	return _engine ? _engine->clock.WallNow() : _wallTime.value_or(engine::Clock().WallNow());
}

GameServer &Player::Server() {
	// Made with the version that the assets name at this moment. A game already running doesn't
	// know of the server until the next Start.
	if (!_server)
		_server = std::make_unique<GameServer>(JXLite::GameSettings::Read(_assets / "gameSettings").AppVer);
	return *_server;
}

void Player::SetServerTime(double seconds) {
	Server().SetTime(seconds);
	// Kept as a distance and not as a time, so that Frame can move both clocks together.
	_serverLead = seconds - WallNow();
}

// The network runs on real time and the game on frames, so the game stands still for it.
void Player::LetRequestsFinish() {
	engine::Http &http = Engine().http;
	while (true) {
		http.Update();
		std::vector<int> awaited = http.UnderWay();
		std::erase_if(awaited, [this](int id) { return _unanswered.contains(id); });
		// Done when no more requests are open than the server has newly silenced. With three open
		// and one silenced it waits for two answers; the one left over is remembered, so that
		// later frames don't wait for it.
		if (const size_t silenced = _server->SilencedCount(); awaited.size() <= silenced - _silencedCount) {
			_unanswered.insert(awaited.begin(), awaited.end());
			_silencedCount = silenced;
			return;
		}
		std::this_thread::sleep_for(std::chrono::microseconds(200));
	}
}

// So does the disk.
void Player::LetDiskFinish() {
	Engine().preferences.Save();
	// Early in a start the module may not be there yet, and then there is nothing to wait for.
	if (auto *saves = Game().modules.Find<JXLite::LocalDataManager>())
		saves->AwaitWrite();
}

engine::ui::Element *Player::TryFind(const std::string &path) {
	engine::ui::Element *element = &Engine().ui.Top();
	for (const std::string_view step : engine::Split(path, '/')) {
		auto *component = dynamic_cast<engine::ui::Component *>(element);
		if (!component)
			return nullptr;
		element = component->FindChild(step);
		// A child's own name goes first; only when none fits is the step read as a row's place or
		// words.
		if (const auto *list = dynamic_cast<engine::ui::List *>(component); list && !element)
			element = FindRow(*list, step);
		if (!element)
			return nullptr;
	}
	return element;
}

engine::ui::Element &Player::Find(const std::string &path) {
	if (engine::ui::Element *element = TryFind(path))
		return *element;
	// The windows are named in the message because a wrong path often means that another window is
	// open.
	std::string windows;
	for (const auto &window : Engine().ui.Top().Children())
		if (window->IsVisible())
			windows += " " + window->name;
	throw Surprise(path + " isn't there; windows on the screen:" + (windows.empty() ? " none" : windows));
}

void Player::Press(engine::Vec2 point) {
	Engine().input.Feed({engine::InputEvent::Kind::Press, point});
}
void Player::Move(engine::Vec2 point) {
	Engine().input.Feed({engine::InputEvent::Kind::Move, point});
}
void Player::Release(engine::Vec2 point) {
	Engine().input.Feed({engine::InputEvent::Kind::Release, point});
}

}
