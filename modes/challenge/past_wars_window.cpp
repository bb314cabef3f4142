/*
 * Lists the open wars with their levels, opens the details of a level that is next and pays for
 * one that has been won. The wars are fetched anew on each opening, and the list, the scroll
 * position and the tutorial hooks all work from that copy of the pointers. What a tap does depends
 * on the level's state in PastWarsManager at that moment. A payout is recorded there before the
 * challenge page and the city view are told to look at their red dots again.
 */
#include "modes/challenge/past_wars_window.h"

#include "data/event_ids.h"
#include "data/tables/battle_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/list.h"
#include "engine/ui/root.h"
#include "modes/challenge/challenge_tag_window.h"
#include "modes/challenge/past_wars_manager.h"
#include "modes/mode_parts.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/res_bar.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

using engine::ui::List;

// A row that promises more levels than it describes has those that it describes.
size_t LevelCount(const FightPastChallengeCfg &war) {
	// A negative LevelDiff is raised to 0 before the cast, which would otherwise turn it into a
	// huge count. FillLevel and ShowLevel index these lists unchecked and rely on this minimum.
	return std::min({static_cast<size_t>(std::max(war.LevelDiff, 0)), war.LevelName.size(), war.LevelBg.size(),
					 war.LevelIcon.size(), war.LevelBuff.size(), war.Reward.size(), war.BossShow.size()});
}

// The chapter to win for the next war; none when all are open.
std::optional<int> NextLockLv() {
	// The exact opposite of the test in OpenWars. In chapter 4, with wars locked at 2, 4 and 6,
	// the first is open and the answer is 4.
	std::optional<int> lowest;
	for (const FightPastChallengeCfg &war : VadoZavu::TableMgr().GetTable<FightPastChallengeCfg>())
		if (war.LockLv >= PastWarsManager::GetCombatChapterLv())
			lowest = std::min(war.LockLv, lowest.value_or(war.LockLv));
	return lowest;
}

bool HasLevel(const FightPastChallengeCfg &war, PastWarDefine state) {
	// In a war won to the end, the next index equals LevelDiff and lies outside the loop, so such
	// a war has no Cur level.
	for (int level = 0; level < war.LevelDiff; ++level)
		if (PastWarsManager::Ins().GetLevelState(war.ID, level) == state)
			return true;
	return false;
}

}

PastWarsPresenter::PastWarsPresenter() : Window("PastWarsWin", UILayer::PopWin, CacheTime::Max) {
	// Looked up when the tutorial asks, because the cells exist only after the list has been
	// filled.
	Offer("GetLevelBtnGuide",
		  [this](const Args &) { return std::any(FirstLevel() ? FirstLevel()->FindChild("icon") : nullptr); });
	Offer("OnLevelBtnClickGuide", [this](const Args &) {
		if (engine::ui::Component *cell = FirstLevel())
			Content().GetRoot().FireClick(*cell);
		return std::any();
	});
	Offer("GetSkillGuide", FindHook(*this, "com_sure/n13"));
	Offer("GetRewardGuide", FindHook(*this, "com_sure/n22"));
	for (const char *tap : {"OnSkillClickGuide", "OnRewardClickGuide"})
		Offer(tap, [](const Args &) { return std::any(); }); // the tutorial only points at these
}

void PastWarsPresenter::OnCreated() {
	ResourcesBar::Host(*this).SetShopCallback([this] { Close(); }); // the shop would lie beneath
	CloseOn({"btn_return"});
	for (const char *button : {"com_submit/btn_mask", "com_submit/btn_close"})
		OnClick(button, [this] { SetVisible("com_submit", false); });
	OnClick("btn_done", [this] { SetVisible("com_submit", ModeParts::CheckLineup()); });
}

void PastWarsPresenter::OnOpened(const Args &args) {
	SetVisible("com_submit", false);
	// Must be set before the list is filled, as both the row filler and RowToShow read it.
	_wars = PastWarsManager::OpenWars();
	const std::optional<int> lockLv = NextLockLv();
	// One row more than the open wars if another is still locked: with 3 open, row 3 is the
	// closing one that names the chapter. That row exists only when lockLv has a value, so reading
	// it there is valid.
	FillList("list", _wars.size() + lockLv.has_value(), [this, lockLv](int i, Pane row) {
		row.SetPage("isEnd", i == std::ssize(_wars));
		if (i == std::ssize(_wars))
			return row.SetText("n5", Tr("FightPastChallenge_04", *lockLv));
		const FightPastChallengeCfg &war = *_wars[i];
		row.SetText("title", fmt::format("{}. {}", war.ID, Tr(war.Name)));
		// The reference is to a table row, not to a local, so the cells can go on using it after
		// this method has returned.
		row.FillList("levels", LevelCount(war), [this, &war](int level, Pane cell) { FillLevel(cell, war, level); });
	});
	Child<List>("list").ScrollIntoView(RowToShow(args.Count() > 0));
}

// A reward in the first row is in view anyway, and doesn't count.
int PastWarsPresenter::RowToShow(bool returnsToLast) const {
	// Gives the first row that meets the condition, or -1 for none.
	const auto rowWhere = [this](auto condition) {
		const auto war = std::ranges::find_if(_wars, condition);
		return war == _wars.end() ? -1 : static_cast<int>(war - _wars.begin());
	};
	// CurId starts at 0 and is not saved, so after a restart there may be no match and the choice
	// falls through to the rules below.
	const int last = rowWhere([](auto *war) { return war->ID == PastWarsManager::Ins().CurId; });
	if (returnsToLast && last >= 0)
		return last;
	const int paying = rowWhere([](auto *war) { return HasLevel(*war, PastWarDefine::UnReceive); });
	// If row 0 is the first that pays, or none does, the list goes to the first war with a level
	// to play. With no such war, -1 is raised to 0 and the list shows its top.
	return paying >= 1 ? paying : std::max(rowWhere([](auto *war) { return HasLevel(*war, PastWarDefine::Cur); }), 0);
}

void PastWarsPresenter::FillLevel(Pane cell, const FightPastChallengeCfg &war, int level) {
	const auto *boss = VadoZavu::TableMgr().GetTableData<XMonsterCfg>(war.BossShow[level]);
	// The values of PastWarDefine serve as page numbers here, so their order must match the cell's
	// pages.
	cell.SetPage("state", static_cast<int>(PastWarsManager::Ins().GetLevelState(war.ID, level)));
	cell.SetIcon("icon", war.LevelBg[level]);
	cell.SetIcon("icon_tag", war.LevelIcon[level]);
	cell.SetIcon("icon_boss", boss ? boss->HeadIcon : "");
	cell.Content().onClick.Set([this, cell, &war, level] { OnLevelClick(cell, war, level); });
}

void PastWarsPresenter::OnLevelClick(Pane cell, const FightPastChallengeCfg &war, int level) {
	// The state is read at the tap, not when the cell was filled. After a payout the same cell
	// finds Received and returns, so a second tap can't pay twice.
	switch (PastWarsManager::Ins().GetLevelState(war.ID, level)) {
		case PastWarDefine::Received: return;
		case PastWarDefine::Lock: return SimTools::ShowStringTipHud("FightPastChallenge_03");
		case PastWarDefine::Cur: return ShowLevel(war, level);
		case PastWarDefine::UnReceive:
			ReceiveReward(war, level);
			// The payout changes just this level's state, so turning the page of its cell is
			// enough and the list keeps its position.
			return cell.SetPage("state", static_cast<int>(PastWarDefine::Received));
	}
}

void PastWarsPresenter::ShowLevel(const FightPastChallengeCfg &war, int level) {
	// Noting the choice here is what later lets RowToShow return to this war.
	PastWarsManager::Ins().StartCombat(war.ID, level);
	const Pane panel = Inside("com_sure");
	const std::vector<int> &buffs = war.LevelBuff[level];
	panel.SetText("title_top", Tr(war.LevelName[level]));
	panel.FillList("list_skill", buffs.size(), [&buffs](int i, Pane row) {
		const auto *buff = VadoZavu::TableMgr().GetTableData<BattleItemsCfg>(buffs[i]);
		row.SetIcon("icon", buff ? buff->Icon : "");
		row.SetText("title", buff ? Tr(buff->Name) : "");
		row.SetText("des", buff ? ModeParts::WeatherText(*buff) : "");
		row.SetVisible("bg", i % 2 == 1);
	});
	// This roll is for display; nothing is granted until the level has been won and is tapped
	// again.
	RewardTools::SetRewardList(panel, "list_reward", RewardTools::RollOnce(war.Reward[level]));
	SetVisible("com_submit", true);
	Transition("com_submit/Open").Play();
}

void PastWarsPresenter::ReceiveReward(const FightPastChallengeCfg &war, int level) {
	// One roll feeds both the pop-up and the grant, so the player gets exactly what is shown.
	const std::vector<RewardShow> rewards = RewardTools::RollOnce(war.Reward[level]);
	RewardPopPresenter::Show(rewards);
	RewardTools::ReceiveCommonItemDict(RewardTools::RewardShowList2CommonItemDict(rewards),
									   TAEvents::NewResChangeReason::PastWarRewardReceive);
	PastWarsManager::Ins().ReceiveReward(war.ID, level);
	// This comes after ReceiveReward because the red dot depends on whether a level is still
	// UnReceive. The challenge page may not exist, hence the test.
	if (auto *tab = VadoZavu::UIMgr().GetWindow<ChallengeTagPresenter>())
		tab->RefreshTagBtnState();
	VadoZavu::EventMgr().SendMessage(EventConfig::CityViewRedPoint);
}

engine::ui::Component *PastWarsPresenter::FirstLevel() const {
	// Either lookup can come back empty, so callers must expect null.
	engine::ui::Component *war = _wars.empty() ? nullptr : Child<List>("list").FindRow(0);
	return war ? war->Child<List>("levels").FindRow(0) : nullptr;
}

}
