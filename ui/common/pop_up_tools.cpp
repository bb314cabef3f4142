/*
 * Answers a tap on a reward with a window or toast, and leads a player who lacks an item to the
 * shop. PayOrTell tries to pay and falls back on CheckResLackPop, whose window lists the item's
 * ways through SetObtainList. A button in that list runs OnSkipType, which clears the screen with
 * BackToMainView and then opens the shop at a section. SectionOf maps a way's number to that
 * section for both the list and the skip, and IsInBattle blocks the way out of a battle.
 */
#include "ui/common/pop_up_tools.h"

#include "data/game_config.h"
#include "data/player_system_unlock.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "heroes/bag/prop_select_info_window.h"
#include "heroes/roster/hero_info_window.h"
#include "hub/tabs/main_tag_window.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/tools/world_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/chests/treasure_chest_manager.h"
#include "shop/store/shop_window.h"
#include "ui/common/res_lack_pop_window.h"
#include "ui/common/rewards/res_pop_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

#include <algorithm>
#include <optional>

using namespace JXLite;
using Main::SystemDefine::EShopModule;
using Main::SystemDefine::RewardType;

namespace Main::PopUpTools {
namespace {

constexpr int ClearingMilliseconds = 20; // the windows have gone before the shop comes

// The numbers are those of the item table's column Obtain.
std::optional<EShopModule> SectionOf(int obtainType) {
	// Numbers other than 1 to 3 have no section: their row shows page 0, and OnSkipType does
	// nothing for them.
	switch (obtainType) {
		case 1: return EShopModule::Diamond;
		case 2: return EShopModule::Gold;
		case 3: return EShopModule::Key;
		default: return std::nullopt;
	}
}

// No way leads from there to the shop: clearing the screen would take the settlement, its only way out.
bool IsInBattle() {
	return CommonTools::GetCurScene() == CommonDefine::ESceneType::Battle;
}

// An item without a table row is no choice, and ShowPopUp explains it with the ordinary reward
// window.
bool IsChoice(const RewardShow &reward) {
	const ItemsCfg *item =
		reward.Type == RewardType::Item ? VadoZavu::TableMgr().GetTableData<ItemsCfg>(reward.Id) : nullptr;
	return item && static_cast<GameConfig::ResourceType>(item->Type) == GameConfig::ResourceType::SelectDrop;
}

}

void ShowPopUp(int fromId, int num) {
	const RewardShow reward = RewardTools::GetRewardShowById(fromId, num);
	switch (reward.Type) {
		case RewardType::Item:
		case RewardType::Equip:
			if (IsChoice(reward))
				VadoZavu::UIMgr().ShowWindow<PropSelectInfoPresenter>(Args(fromId, false));
			else
				ResPopPresenter::Show(reward);
			break;
		case RewardType::Hero: VadoZavu::UIMgr().ShowWindow<HeroInfoPresenter>(Args(EHeroInfoType::Cid, fromId)); break;
		case RewardType::TreasureChest:
			SimTools::ShowStringTipHud(TreasureChestManager::Ins().IsTreasureChestFull() ? "Q3RankBoxTip6"
																						 : "Q3RankBoxTip12");
			break;
		case RewardType::UnDefined: JXLiteLog::LogError("没有该类型的弹窗"); break;
	}
}

bool CheckResLackPop(int itemId, int needNum) {
	const int owned = SimDataManager::Ins().GetResItemNum(itemId);
	if (owned >= needNum)
		return false;
	const ItemsCfg *item = VadoZavu::TableMgr().GetTableData<ItemsCfg>(itemId);
	if (!item || item->Obtain.empty())
		return false;
	// With 30 owned and 50 needed, the window is told 20.
	VadoZavu::UIMgr().ShowWindow<ResLackPopPresenter>(Args(itemId, needNum - owned));
	return true;
}

bool CheckResLackPop(const engine::OrderedMap<int, int> &needs) {
	// Stops at the first pop-up, so that one price opens at most one window. A lacking item
	// without ways is passed over, and the next one gets its chance.
	for (const auto &[itemId, needNum] : needs)
		if (CheckResLackPop(itemId, needNum))
			return true;
	return false;
}

bool PayOrTell(const ItemsStruct &price, std::string_view reason, std::string_view toastKey) {
	if (SimDataManager::Ins().ConsumeResItemList({price}, reason))
		return true;
	if (!toastKey.empty())
		SimTools::ShowStringTipHud(toastKey);
	// The result doesn't matter here: the payment has failed whether or not a pop-up opens. For an
	// item without ways the toast is the only answer.
	CheckResLackPop(price.Id, price.Num);
	return false;
}

std::string PriceMarkup(int number, bool isEnough) {
	return isEnough ? std::to_string(number) : fmt::format("[color=#FF4F8B]{}[/color]", number);
}

bool IsResPopOpen() {
	return VadoZavu::UIMgr().GetWindow<ResLackPopPresenter>() != nullptr;
}

void SetObtainList(Pane pane, std::string_view list, const std::vector<int> &obtain) {
	// The row filler owns a copy of `obtain`, so it doesn't depend on how long the caller's vector
	// lives.
	pane.FillList(list, obtain.size(), [obtain](int index, Pane row) {
		const int type = obtain[static_cast<size_t>(index)];
		row.SetPage("way", SectionOf(type) ? type : 0);
		row.SetText("title_from", Tr(fmt::format("lack_text_{}", type)));
		if (IsInBattle())
			row.SetVisible("btn_go", false);
		// Captures the number alone, not the pane or the row, because following the way can close
		// the window that holds them.
		row.OnClick("btn_go", [type] { OnSkipType(type); });
	});
}

engine::Task<> OnSkipType(int type) {
	const std::optional<EShopModule> section = SectionOf(type);
	// All checks come before the screen is cleared, so a refusal leaves the windows as they were.
	// The unlock check is last because it speaks to the player, and it stays silent for a way
	// without a section or in battle.
	if (!section || IsInBattle() ||
		!SystemUnlockManager::Ins().CheckOrTellWhyNot(SystemDefine::PlayerSystemUnlock::Shop))
		co_return;
	BackToMainView();
	co_await engine::Milliseconds(ClearingMilliseconds);
	ShopPresenter::OpenAt(*section);
}

void BackToMainView() {
	UIManager &windows = VadoZavu::UIMgr();
	if (auto *tabs = windows.GetWindow<MainTagPresenter>())
		tabs->BottomTagChange(SystemDefine::EMainBtnTag::Combat, true);
	// Whoever hears of one window's closing may close others.
	const std::vector<engine::Ref<BasePersenter>> open(windows.OpenWindows().rbegin(), windows.OpenWindows().rend());
	// The snapshot holds references that turn empty when their window goes, so one closed by an
	// earlier step is skipped. It runs backwards through OpenWindows.
	for (const engine::Ref<BasePersenter> &window : open)
		if (window && window->IsGuestOf(WindowRole::PartOfHub))
			windows.HideWindow(*window);
}

}
