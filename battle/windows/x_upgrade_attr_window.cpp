#include "battle/windows/x_upgrade_attr_window.h"

#include "battle/effects/effect_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/systems/main_battle.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/item_cells.h"
#include "battle/windows/x_upgrade_select_window.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "hub/guide/guide_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/sound/sound_manager.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

constexpr int LevelUpEffect = 128;

// Drawn from the boosts that the campaign and the wave have opened.
std::optional<KFValue> GetRandomUpgradeAttr() {
	const int level = SimDataManager::Ins().LevelDB().CurrentLevel, wave = BattleWindow::Battle().GetCurrTurnNum();
	std::vector<KFValue> boosts;
	std::vector<int> weights;
	for (const PlayerAttSkillCfg &row : VadoZavu::TableMgr().GetTable<PlayerAttSkillCfg>()) {
		if (level < row.Unlock || wave < row.RandomWave || row.Skill.size() < 3)
			continue;
		boosts.push_back(KFValue::From(row.Skill[0], row.Skill[1], row.Skill[2]));
		weights.push_back(row.Probability);
	}
	if (boosts.empty())
		return std::nullopt;
	return boosts[static_cast<size_t>(CommonTools::WeightRandom(weights))];
}

}

XUpgradeAttrPresenter::XUpgradeAttrPresenter() : Window("X_UpgradeAttrWin", UILayer::PopWin, CacheTime::Max) {
	Offer("GetGuideSubject", FindHook(*this, "Action"));
	Offer("GetGuideNextBtn", FindHook(*this, "btn_next"));
	Offer("OnGuideNextBtnClick", ClickHook(*this, "btn_next"));
}

void XUpgradeAttrPresenter::OnCreated() {
	OnClick("btn_next", [this] { Next(); });
	OnClick("sheet", [this] { Content().GetRoot().FireClick(Child("btn_next")); });
	Child("Action").hearsQuickTaps = true; // nothing is chosen here
}

void XUpgradeAttrPresenter::OnOpened(const Args &args) {
	BattleWindow::HoldTime(*this);
	_offerArgs = args;
	RefreshAttrView();
	const LevelUp levelUp = LevelUp::From(args);
	SetText("text_old_lv", BattleWindow::LevelText(levelUp.startLevel));
	SetText("text_cur_lv", BattleWindow::LevelText(levelUp.startLevel + levelUp.picks));
	SetText("text_star", std::to_string(levelUp.startLevel + levelUp.picks));

	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::LevelUp);
	BattleWindow::Battle().Effects().ShowEffect(LevelUpEffect, BattleWindow::Hero().Position());
	GuideManager::Ins().CheckAndDoGuide(GameConfig::Guide::Guide103);
}

// A boost of an attribute that isn't shown is lost.
void XUpgradeAttrPresenter::RefreshAttrView() {
	HeroEntity &hero = BattleWindow::Hero();
	const std::optional<KFValue> boost = GetRandomUpgradeAttr();
	std::vector<AttrShowItem> shown = ItemCells::ShownAttributes(hero);
	for (AttrShowItem &item : shown) {
		if (!boost || boost->key != item.Id)
			continue;
		hero.AttrComponent.AddValue(*boost);
		item.AddValue = static_cast<float>(hero.AttrComponent.GetValue(item.Id)) - item.CurValue;
	}
	FillList("list_attr", shown.size(), [shown](int index, Pane row) {
		const AttrShowItem &item = shown[static_cast<size_t>(index)];
		ItemCells::FillAttribute(row, item);
		row.SetPage("raised", item.AddValue > 0);
		row.SetText("text_value_add", item.AddValue > 0 ? "+" + ItemCells::ValueText(item.Id, item.AddValue) : "");
		row.Transition("gain").Play();
	});
}

void XUpgradeAttrPresenter::Next() {
	Close();
	VadoZavu::UIMgr().ShowWindow<XUpgradeSelectPresenter>(_offerArgs);
}

void XUpgradeAttrPresenter::OnClosed() {
	BattleWindow::ReleaseTime(*this);
}

}
