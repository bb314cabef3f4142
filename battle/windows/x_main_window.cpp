#include "battle/windows/x_main_window.h"

#include <cmath>

#include "battle/game_manager.h"
#include "battle/windows/item_cells.h"
#include "battle/windows/x_pause_window.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "player/sound/sound_manager.h"
#include "player/time/time_manager.h"
#include "player/time/time_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {

void XMainPresenter::OnCreated() {
	OnClick("btn_pause", [] { VadoZavu::UIMgr().ShowWindow<XPausePresenter>(); });
}

// The HUD is shown before there is a battle, and opens a frame later: unless the battle has failed to come.
void XMainPresenter::OnOpened(const Args &) {
	if (!GameManager::Ins())
		return;
	SetPage("type", static_cast<int>(GameManager::Ins()->GetCombatType()));
	if (const FightLvCfg *first = VadoZavu::TableMgr().GetTable<FightLvCfg>().Find(1); first && _shownLevel == 0)
		SetExpBar(0, first->Exp, 1);
	RefreshEquipList();
}

void XMainPresenter::OnUpdate(float seconds) {
	if (_totalTime < 1)
		return;
	_offsetTime += seconds;
	if (_offsetTime < 1)
		return;
	_offsetTime = std::fmod(_offsetTime, 1.f); // without the rest it would fall seconds behind the waves
	SetCDTime(_totalTime - 1);
}

void XMainPresenter::SetCoin(int num) {
	SetTitle("lab_coin", std::to_string(num));
	Transition("lab_coin/gain").Play();
}

void XMainPresenter::SetExpBar(int curExp, int needExp, int curLv) {
	SetBar("bar_exp", curExp, needExp);
	if (std::exchange(_shownLevel, curLv) == curLv)
		return;
	SetText("exp_lv", std::to_string(curLv));
	Transition("bar_exp/gain").Play();
}

void XMainPresenter::SetCDTime(int totalTime) {
	_totalTime = std::max(totalTime, 0);
	SetText("WaveText", TimeManager::FormatTime(_totalTime));
}

void XMainPresenter::SetTime(float time) {
	const int second = static_cast<int>(time);
	if (second < 0 || std::exchange(_shownSecond, second) == second)
		return;
	SetTimeCommEnable(true);
	SetText("TimeText", CommonTools::GetFormatTime(second));
}

void XMainPresenter::RefreshEquipList() {
	ItemCells::FillCarried(*this, "icon");
	ItemCells::ShowLanding(*this, std::exchange(_shownItems, ItemCells::CarriedLevels()));
}

void XMainPresenter::ShowBossComing() {
	SetVisible("boss_coming", true);
	engine::ui::Transition &warning = Transition("boss_coming/BossComing");
	if (warning.IsPlaying())
		return;
	warning.Play([this] { SetVisible("boss_coming", false); });
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::BossWarning);
}

void XMainPresenter::SetPlayerBeAttacked() {
	SetVisible("PlayerBeAttacked", true);
	if (engine::ui::Transition &flash = Transition("PlayerBeAttacked/flash"); !flash.IsPlaying())
		flash.Play();
}

engine::Vec2 XMainPresenter::GetCoinPos() const {
	return Child("lab_coin/icon").RootArea().Center();
}

}
