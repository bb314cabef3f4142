#include "hub/greetings/func_unlock_window.h"

#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "data/ui_paths.h"
#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "framework/jxlite_log.h"
#include "hub/city/city_presenter.h"
#include "hub/tabs/main_tag_window.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::Vec2;

namespace Main {
namespace {

constexpr double FlightSeconds = 1;
constexpr float LandingScale = 0.5f;

}

void FuncUnlockPresenter::OnCreated() {
	OnClickOnceOpen("mask", [this] { OnMaskClick(); });
}

void FuncUnlockPresenter::OnOpened(const Args &args) {
	_row = nullptr;
	for (const SystemUnlockCfg &row : VadoZavu::TableMgr().GetTable<SystemUnlockCfg>())
		if (row.SystemUnlock == args.Get<std::string>(0))
			_row = &row;
	if (!_row) {
		JXLiteLog::LogError(args.Count() == 0 ? "检查传参" : "该功能未配置在SystemUnlock表中");
		return Close();
	}
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::RewardItem);
	SetText("text_func", Tr(_row->SystemName));
	for (const char *loader : {"icon", "icon_copy"})
		SetIcon(loader, std::string(CommonDefine::PathDF::City) + _row->Icon);
	SetPage("state", "shown");
}

void FuncUnlockPresenter::OnMaskClick() {
	const std::optional<Vec2> goal = FindGoal();
	goal ? Fly(*goal) : Leave();
}

// The middle of the button: "0;name" is a child of the city, "1;name" stands in its lists, "2;name" is a tab.
std::optional<Vec2> FuncUnlockPresenter::FindGoal() const {
	const auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>();
	const auto *tabs = VadoZavu::UIMgr().GetWindow<MainTagPresenter>();
	const auto way = engine::Split(_row->FlyToCityBtn, ';');
	if (!city || way.size() < 2)
		return std::nullopt;
	if (way[0] == "1")
		return city->GetBtnFlyPos(way[1]);
	const engine::ui::Element *button = way[0] == "0"			? city->Content().FindChild(way[1])
										: way[0] == "2" && tabs ? tabs->GetObjectWithName(way[1])
																: nullptr;
	if (button)
		return button->RootArea().Center();
	JXLiteLog::LogError("检查systemunlock表 ", _row->SystemUnlock, " FlyToCityBtn 未找到");
	return std::nullopt;
}

void FuncUnlockPresenter::Fly(Vec2 goal) {
	engine::ui::Element &copy = Child("icon_copy");
	const engine::ui::Element &icon = Child("icon");
	const Vec2 from = icon.RootArea().Center();
	SetPage("state", "flying");
	const auto move = [&copy, from, goal](float part) {
		copy.SetPosition(from + (goal - from) * part - copy.Size() / 2.f);
		copy.SetScale(1 + (LandingScale - 1) * part);
	};
	move(0);
	engine::Tweens &tweens = Content().GetRoot().GetEngine().tweens;
	tweens.Change(*this, 0.f, 1.f, FlightSeconds, move, {.ease = engine::EaseType::CubicInOut}).OnDone([this] {
		Leave();
	});
}

void FuncUnlockPresenter::Leave() {
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->RefreshAllBtn();
	Close();
}

}
