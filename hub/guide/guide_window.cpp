#include "hub/guide/guide_window.h"

#include "battle/windows/x_main_window.h"
#include "data/event_ids.h"
#include "data/game_config.h"
#include "data/tables/task_rows.h"
#include "engine/app/engine.h"
#include "engine/core/exceptions.h"
#include "engine/core/text_tree.h"
#include "engine/ui/shade.h"
#include "framework/game.h"
#include "hub/guide/guide_manager.h"
#include "hub/guide/guide_map_actions.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/window_tools.h"
#include "player/tools/world_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::TimeKind;
using engine::Vec2;

namespace Main {
namespace {

constexpr double DeafSeconds = 0.2, SettleMilliseconds = 100;
constexpr double PatienceSeconds = 3, AbsenceSeconds = 0.5; // with a window that opens, with one that isn't there
constexpr size_t Outside = 0, StaysOpen = 1;				// places in ClickMaskType
constexpr int SpeechBelow = 1;								// as ArrowDir

// Root units
constexpr float HoleMargin = 12, HandRoom = 114, PointerRoom = 196;
constexpr float SpeechDistance = 350, HighestSpeech = 380, SpeechMargin = 64;

double Now() {
	return Game::Current().engine.clock.Now(TimeKind::Unscaled);
}

// "GetGuideItem;3" calls the window's operation with the text "3".
engine::ui::Element *AskForTarget(const GuideConfigCfg &step) {
	const auto words = engine::Split(step.GetGuideObjFun, ';');
	if (words.empty())
		return nullptr;
	Args args;
	for (size_t i = 1; i < words.size(); ++i)
		args.Add(std::string(words[i]));
	const std::any answer = CommonTools::CallClassFunc(step.GuideWin, std::string(words[0]), args);
	const auto *target = std::any_cast<engine::ui::Element *>(&answer);
	return target ? *target : nullptr;
}

// What a window wants kept in sight besides the target, if anything.
engine::ui::Element *AskForSubject(const GuideConfigCfg &step) {
	const std::string hook = "GetGuideSubject";
	if (!VadoZavu::UIMgr().GetWindowWithName(step.GuideWin)->GetView().Offers(hook))
		return nullptr;
	return std::any_cast<engine::ui::Element *>(CommonTools::CallClassFunc(step.GuideWin, hook));
}

// Takes in what sticks out of the target, like a card's badge.
engine::Rect HoleAround(const engine::ui::Element &target) {
	engine::Rect area = target.RootArea();
	if (const auto *whole = dynamic_cast<const engine::ui::Component *>(&target))
		for (const auto &part : whole->Children())
			if (part->IsVisible())
				area = area.JoinedWith(part->RootArea());
	return {area.x - HoleMargin, area.y - HoleMargin, area.w + 2 * HoleMargin, area.h + 2 * HoleMargin};
}

}

void GuidePresenter::Show(const GuideConfigCfg &step, std::function<void()> done) {
	if (auto *busy = VadoZavu::UIMgr().GetWindow<GuidePresenter>())
		busy->OnCloseView();
	const Args args(&step, std::move(done));
	if (auto &window = VadoZavu::UIMgr().ShowWindow<GuidePresenter>(args); window.GetIsLoadDone())
		window.Begin(args);
}

void GuidePresenter::OnCreated() {
	OnClick("btn_mask", [this] { OnMaskBtnClick(); });
	OnClick("action_btn", [this] { OnActionBtnClick(); });
}

void GuidePresenter::OnOpened(const Args &args) {
	Listen(EventConfig::Guide::CompleteGuide, [this] { OnCloseView(); });
	Begin(args);
}

void GuidePresenter::Begin(const Args &args) {
	Reset();
	VadoZavu::UIMgr().HideWindow<GuideBgPresenter>();
	_openTime = Now();
	_config = args.Get<const GuideConfigCfg *>(0);
	_doneCallback = args.Get<std::function<void()>>(1);
	if (!_config || !_doneCallback) {
		engine::LogError("{}", args.Count() < 2 ? "检查传参" : !_config ? "_config为空" : "_doneCallback为空");
		return Close();
	}
	if (static_cast<GuideType>(_config->Type) == GuideType::Map)
		ShowOnField();
	else
		StartWhileOpen(ShowUIMask().With(_waits.Token()));
}

// The darkness alone stays for a step that expects it.
void GuidePresenter::OnClosed() {
	Reset();
	Child<engine::ui::Shade>("bg").SetHole({}, 0);
	if (!VadoZavu::UIMgr().ExpectsAnother())
		SetVisible("bg", false);
}

void GuidePresenter::Reset() {
	_waits.Cancel();
	_slide.Kill();
	_doneCallback = ClickMapCallback = ClickMapMaskCallback = nullptr;
	SetVisible("btn_mask", true);
	SetVisible("step", false);
	SetVisible("hand", false);
}

// The target

void GuidePresenter::ShowOnField() {
	ShowMapMask() ? Reveal() : OnCloseView();
}

bool GuidePresenter::ShowMapMask() {
	if (const std::vector<float> &place = _config->GuidePos; place.size() >= 2)
		OnRefreshMapGuidePos({place[0], place[1]});
	return GuideMapAction::DoAction(_config->ID, *this);
}

void GuidePresenter::RefreshScreen() {
	if (_doneCallback && static_cast<GuideType>(_config->Type) == GuideType::Map)
		StartWhileOpen(FollowField().With(_waits.Token()));
}

// Its camera takes until the end of the frame to fit the new screen.
engine::Task<> GuidePresenter::FollowField() {
	co_await engine::NextFrame();
	ShowMapMask();
}

engine::Task<> GuidePresenter::ShowUIMask() {
	const auto isSettled = [this] {
		const BasePersenter *window = VadoZavu::UIMgr().GetWindowWithName(_config->GuideWin);
		if (!window)
			return SecondsOpen() > AbsenceSeconds;
		const engine::ui::Transition *opening = window->Content().FindTransition("Open");
		return (window->GetIsLoadDone() && !(opening && opening->IsPlaying())) || SecondsOpen() > PatienceSeconds;
	};
	co_await engine::Until(isSettled);
	co_await engine::Milliseconds(SettleMilliseconds, TimeKind::Unscaled);
	if (!VadoZavu::UIMgr().GetWindowWithName(_config->GuideWin)) // the player has taken another way
		co_return GiveUp();
	engine::Ref<engine::ui::Element> target, subject;
	engine::Guarded("the guide's target", [&] {
		if ((target = AskForTarget(*_config)))
			subject = AskForSubject(*_config);
	});
	if (!target) {
		engine::LogError("获取{}的{}为空", _config->GuideWin, _config->GetGuideObjFun);
		co_return GiveUp();
	}
	if (target->IsGrey()) // nothing to pay with, say: the way goes on without it
		co_return OnCloseView();
	// It may move, or leave with its window, which lets taps through as soon as it begins to close.
	const UIManager &windows = VadoZavu::UIMgr();
	while (target && target->IsShown()) {
		const BasePersenter *window = windows.GetWindowWithName(_config->GuideWin);
		if (!window)
			break;
		if (windows.IsAnyBetween(*window, *this))
			StandAside();
		else if (!Child("step").IsVisible())
			Reveal();
		const engine::Rect hole = HoleAround(*target).CutTo(Content().RootArea());
		SetMask(hole);
		PlaceSpeech(hole, subject ? subject->RootArea() : hole);
		co_await engine::NextFrame();
	}
	Child("step").IsVisible() ? OnCloseView() : GiveUp();
}

// What nobody has seen isn't learnt: the chain ends here, and begins anew at its next occasion.
void GuidePresenter::GiveUp() {
	_doneCallback = nullptr;
	GuideManager::Ins().CurGuideId = 0;
	OnCloseView();
}

void GuidePresenter::OnRefreshMapGuidePos(Vec2 worldPos) {
	OnRefreshMapGuideUIPos(CommonTools::WorldPosToUIScreenPos(worldPos));
}

void GuidePresenter::OnRefreshMapGuideUIPos(Vec2 middle) {
	const Vec2 size(_config->GuideWidth, _config->GuideHeight);
	const Vec2 corner = middle - size / 2.f;
	const engine::Rect hole{corner.x, corner.y, size.x, size.y};
	SetMask(hole);
	PlaceSpeech(hole, hole);
}

void GuidePresenter::SetMask(const engine::Rect &hole) {
	engine::ui::Element &frame = Child("action_group");
	frame.SetVisible(hole.w > 0 && hole.h > 0);
	frame.SetSize({hole.w, hole.h});
	frame.SetPosition({hole.x, hole.y});
	Child<engine::ui::Shade>("bg").SetHole(hole, static_cast<float>(_config->GuideAngle));
	const bool isAtFoot = hole.Bottom() > Content().Height() - HandRoom;
	const bool isAtRight = hole.x + hole.w > Content().Width() - HandRoom && hole.x > Content().Width() / 2;
	SetPage("handSide", isAtFoot ? "beside" : isAtRight ? "left" : "right");
}

// On the arrow's side of the hole. Where it would hide the hole, its pointers or the subject, on the other side, or
// else beyond them all.
void GuidePresenter::PlaceSpeech(const engine::Rect &hole, const engine::Rect &subject) {
	engine::ui::Element &speech = Child("speak_group");
	const float half = speech.Height() / 2, lowest = Content().Height() - speech.Height();
	const float top = std::min(hole.y - PointerRoom, subject.y);
	const float bottom = std::max(hole.Bottom() + PointerRoom, subject.Bottom());
	std::array middles{std::max(hole.y - SpeechDistance, HighestSpeech),
					   std::clamp(hole.Bottom() + SpeechDistance, HighestSpeech, lowest),
					   std::max(top - SpeechMargin - half, SpeechMargin + half),
					   std::min(bottom + SpeechMargin + half, lowest)};
	if (_config->ArrowDir == SpeechBelow)
		std::swap(middles[0], middles[1]);
	const auto hidden = [&](float y) { return std::max(std::min(y + half, bottom) - std::max(y - half, top), 0.f); };
	speech.SetY(*std::ranges::min_element(middles, {}, hidden) - half);
}

void GuidePresenter::Reveal() {
	const auto say = [this](std::string_view element, const std::string &key) {
		SetText(element, key.empty() ? "" : LanguageManager::Ins().GetGuideString(key));
	};
	say("text_speak", _config->SpeakLanguage);
	say("tagText", _config->TagLanguage);
	SetVisible("tag", !_config->TagLanguage.empty());
	SetVisible("speak_group", !_config->SpeakLanguage.empty());
	const auto outside = static_cast<OutsideTap>(TapRule(Outside));
	SetVisible("btn_mask", outside != OutsideTap::GoesThrough);
	SetVisible("tag_tips", outside == OutsideTap::AsksAction);
	SetVisible("pointer", _config->IsHideHand == 0);
	const bool wasDark = Child("bg").IsVisible();
	SetVisible("bg", _config->IsMask == 1);
	SetPage("arrowState", _config->ArrowDir);
	Child("ring").SetAttribute("round", std::to_string(_config->GuideAngle));
	SetVisible("step", true);
	Transition("reveal").Play();
	if (wasDark)
		Transition("reveal").SkipFadeIn();
}

// For what has come to lie above the step's window. Its last tap isn't meant for the step.
void GuidePresenter::StandAside() {
	SetVisible("bg", false);
	SetVisible("step", false);
	SetVisible("hand", false);
	SetVisible("btn_mask", false);
	_openTime = Now();
}

void GuidePresenter::SetHandShow(Vec2 start, Vec2 end) {
	engine::ui::Element &hand = Child("hand");
	hand.SetVisible(true);
	hand.SetPosition(start);
	_slide.Kill();
	_slide = Game::Current().engine.tweens.Change(
		hand, start, end, 1, [&hand](Vec2 place) { hand.SetPosition(place); },
		{.ease = engine::EaseType::Linear, .time = TimeKind::Unscaled, .repeats = 0, .turnsBack = true});
}

// Taps

// The step that teaches aiming lets the press through to the field, so no button hears of it. It may also open the
// pause sheet.
void GuidePresenter::OnUpdate(float) {
	if (!_doneCallback || static_cast<GuideType>(_config->Type) != GuideType::Map)
		return;
	const UIManager &windows = VadoZavu::UIMgr();
	if (const auto *field = windows.GetWindow<DOvid::XMainPresenter>(); field && windows.IsAnyBetween(*field, *this))
		return StandAside();
	if (!Child("step").IsVisible())
		return ShowOnField();
	const bool teachesAim = static_cast<OutsideTap>(TapRule(Outside)) == OutsideTap::GoesThrough;
	const engine::Input &input = Game::Current().engine.input;
	if (teachesAim && SecondsOpen() >= GameConfig::Guide::Delay && (input.WentDown() || input.IsDown()))
		OnCloseView();
}

void GuidePresenter::OnMaskBtnClick() {
	if (SecondsOpen() < GameConfig::Guide::Delay)
		return;
	const auto rule = static_cast<OutsideTap>(TapRule(Outside));
	if (rule == OutsideTap::Refused) {
		SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ClickOnOpenSpace);
		Transition("insist").Play();
	} else if (rule == OutsideTap::Finishes || rule == OutsideTap::FinishesToo) {
		DoneGuide();
	} else if (rule == OutsideTap::AsksAction && ClickMapMaskCallback) {
		ClickMapMaskCallback();
	}
}

// The step is finished first: its tap may well leave the scene.
void GuidePresenter::OnActionBtnClick() {
	if (SecondsOpen() < DeafSeconds)
		return;
	DoneGuide();
	if (ClickMapCallback)
		ClickMapCallback();
	else if (!_config->GuideCallback.empty())
		CommonTools::CallClassFunc(_config->GuideWin, _config->GuideCallback);
}

void GuidePresenter::DoneGuide() {
	if (TapRule(StaysOpen) == 0)
		OnCloseView();
}

void GuidePresenter::OnCloseView() {
	_waits.Cancel();
	Close();
	if (const std::function<void()> done = std::exchange(_doneCallback, nullptr))
		done();
}

int GuidePresenter::TapRule(size_t place) const {
	if (_config->ClickMaskType.size() > StaysOpen)
		return _config->ClickMaskType[place];
	engine::LogError("检查guideconfig id:{0}的ClickMaskType", _config->ID);
	return 0;
}

double GuidePresenter::SecondsOpen() const {
	return Now() - _openTime;
}

}
