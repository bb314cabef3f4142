#include "shop/store/shop_pop_window.h"

#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/rank_tool.h"
#include "player/rewards/reward_display.h"
#include "shop/store/shop_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr const char *Questions[] = {"com_firm", "com_box_pop"};

// Shows a panel with a mask, a "btn_close" and a "btn_confirm". None of them acts while it is still springing up.
void Ask(Pane panel, const ItemsStruct &price, std::function<void()> callback) {
	const auto canPay = [price] { return SimDataManager::Ins().CanAfford({price}); };
	const auto isOpen = [panel] { return !panel.Transition("open").IsPlaying(); };
	panel.SetTitle("btn_confirm", PopUpTools::PriceMarkup(price.Num, canPay()));
	panel.SetIcon("btn_confirm", RewardTools::IconOf(price.Id));
	for (const char *wayOut : {"btn_mask", "btn_close"})
		panel.OnClick(wayOut, [=] { panel.Content().SetVisible(!isOpen()); });
	panel.OnClick("btn_confirm", [=] {
		if (!isOpen())
			return;
		if (!canPay())
			return SimTools::ShowStringTipHud("Tips_item_error_1");
		VadoZavu::UIMgr().HidePanel(panel.Content());
		callback();
	});
	panel.Content().SetVisible(true);
	panel.Transition("open").Play();
}

// The first row of the chest's bag for a rank names what that rank finds in it.
const RankBoxCfg *ContentOf(const ShopResourceCfg &chest, int rank) {
	const ItemsCfg *item = VadoZavu::TableMgr().GetTableData<ItemsCfg>(chest.ResourceNum.at(0));
	if (!item || item->TypePar.empty())
		return nullptr;
	for (const DropCfg &row : VadoZavu::TableMgr().GetTable<DropCfg>())
		if (row.DropBagId == item->TypePar.front() && row.Rank == rank)
			return VadoZavu::TableMgr().GetTableData<RankBoxCfg>(row.ContentId);
	return nullptr;
}

void ShowContent(Pane panel, const RankBoxCfg &content) {
	panel.SetText("text_coin", std::to_string(content.NormalReward));
	panel.SetText("text_chip", std::to_string(content.Num));
	std::vector<int> qualities; // from 1
	for (int slot = 0; slot < std::ssize(content.BoxDes); ++slot)
		if (content.BoxDes[slot] != 0)
			qualities.push_back(slot + 1);
	panel.SetVisible("title_contain", !qualities.empty());
	panel.FillList("chip_list", qualities.size(), [qualities, counts = content.BoxDes](int i, Pane chip) {
		chip.SetPage("type", qualities[i]);
		chip.SetText("text_num", fmt::format("x{}", counts[qualities[i] - 1]));
		chip.SetText("text_tag", Tr(fmt::format("Q3_HeroQuality_Tip{}", qualities[i])));
	});
}

ShopPopItem PlainCard(const RewardShow &reward, ShopPopPresenter::BoxType type) {
	return {.Num = reward.Number, .RewardId = reward.Id, .IsFruit = type == ShopPopPresenter::BoxType::ATK};
}

}

ShopPopPresenter::ShopPopPresenter() : Window("ShopPopWin", UILayer::PopWin) {
	Offer("GetSuperBoxExitGuide", FindHook(*this, "com_OpenOnce"));
	Offer("SuperBoxExitClickGuide", [this](const Args &) { return _once->Hide(), std::any(); });
}

void ShopPopPresenter::OnCreated() {
	_once.emplace(Inside("com_OpenOnce"));
	_tenth.emplace(Inside("com_OpenTenth"));
}

void ShopPopPresenter::OnClosed() {
	_once->Hide();
	_tenth->Hide();
	for (const char *question : Questions)
		SetVisible(question, false);
}

void ShopPopPresenter::PurchaseConfirm(const DailyShopShow &goods, std::function<void()> callback) {
	const Pane panel = Inside("com_firm");
	RewardShow uncounted = goods.RewardShow;
	uncounted.Number = 0;
	RewardTools::SetRewardLabel(panel.Inside("reward"), uncounted, false);
	panel.SetText("text_title", goods.RewardShow.Name);
	panel.SetText("text_amount", fmt::format("X{}", goods.RewardShow.Number));
	const HeroCfg *hero = VadoZavu::TableMgr().GetTable<HeroCfg>().Find(goods.RewardShow.Id);
	panel.SetText("text_des", hero ? Tr(hero->HeroDes) : goods.RewardShow.Desc);
	Ask(panel, goods.Cost(), std::move(callback));
}

void ShopPopPresenter::ChestClick(const ShopResourceCfg &chest, std::function<void()> callback) {
	const Pane panel = Inside("com_box_pop");
	const int rank = RankTool::GetRankPre();
	const RankBoxCfg *content = ContentOf(chest, rank);
	if (!content)
		return SimTools::ShowStringTipHud("SHOP_GOODS_GONE");
	panel.SetIcon("box_loader", chest.ResourceIcon);
	panel.SetText("text_chest_name", Tr(chest.ResourceName));
	panel.SetText("text_rank_level", Tr(fmt::format("Q3RankBoxRank{}", rank)));
	ShowContent(panel, *content);
	Ask(panel, {chest.Price.at(0), chest.Price.at(1)}, std::move(callback));
}

void ShopPopPresenter::ShowOpenOnce(const RewardShow &reward, BoxType type) {
	RevealOne(PlainCard(reward, type), type, {.showcasesAll = true});
}

void ShopPopPresenter::ShowOpenTenth(const ItemsStruct &fixed, const std::vector<RewardShow> &rewards, BoxType type) {
	std::vector<ShopPopItem> cards;
	for (const RewardShow &reward : rewards)
		cards.push_back(PlainCard(reward, type));
	RevealTen(fixed, cards, type, {.showcasesAll = true});
}

void ShopPopPresenter::RevealOne(const ShopPopItem &card, BoxType type, BoxReveal::Manner manner) {
	const ShopBoxCfg &box = *ShopManager::GetCfgByBoxType(type);
	const int keysLeft = SimDataManager::Ins().GetResItemNum(box.OpenProp);
	_once->SetIcon("btn_again/icon", RewardTools::IconOf(box.OpenProp));
	_once->SetText("btn_again/text_num", fmt::format("{}/1", keysLeft));
	_once->OnClick("btn_again", [this, type] { OnAgainClick(type); });
	manner.drops = std::exchange(_showDown, true);
	// Whoever has tapped it may go on with that, though the last box comes in between.
	_once->Child("btn_again").hearsQuickTaps = !manner.drops;
	manner.offersAgain = ShopManager::Ins().GetKeyOpenings(box) > 0;
	_once->ShowOne(card, type, manner);
}

void ShopPopPresenter::OnAgainClick(BoxType type) {
	_showDown = false;
	if (auto *shop = VadoZavu::UIMgr().GetWindow<ShopPresenter>())
		shop->OpenTreasureBox(type, 1);
}

void ShopPopPresenter::RevealTen(const ItemsStruct &fixed, const std::vector<ShopPopItem> &cards, BoxType type,
								 BoxReveal::Manner manner) {
	_tenth->SetText("text_title", Tr("SHOP_BOX_BUY_SUCCESS", fixed.Num));
	_tenth->ShowTen(cards, type, manner);
}

}
