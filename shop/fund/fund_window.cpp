#include "shop/fund/fund_window.h"

#include "data/tables/shop_rows.h"
#include "engine/ui/list.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/show_reward.h"
#include "services/analytics/change_reasons.h"
#include "shop/fund/fund_tools.h"
#include "ui/common/res_bar.h"
#include "ui/common/tip_hud_window.h"

#include <algorithm>

using namespace JXLite;
using enum Main::SystemDefine::FundLevel;

namespace Main {
namespace {

constexpr SystemDefine::FundLevel Tracks[] = {FundFree, FundBase, FundPremium};

const std::vector<int> &RewardOf(const ActivityFundCfg &row, SystemDefine::FundLevel level) {
	return level == FundFree ? row.Free : level == FundBase ? row.Base : row.Advanced;
}

// How much of a row's piece of the line is lit: it begins and ends halfway to its neighbours.
float LitPart(const std::vector<const ActivityFundCfg *> &rows, size_t index) {
	const int passed = FundTools::GetCurPassLv(), level = rows[index]->ID;
	const bool isLast = index + 1 == rows.size();
	if (passed >= level && isLast)
		return 1;
	const int neighbour = passed >= level ? rows[index + 1]->ID : index > 0 ? rows[index - 1]->ID : level - 1;
	return std::clamp(0.5f + static_cast<float>(passed - level) / static_cast<float>(std::abs(neighbour - level)), 0.f,
					  1.f);
}

}

void FundPresenter::OnCreated() {
	CloseOn({"btn_return"});
	ResourcesBar::Host(*this).SetShopCallback([this] { Close(); });
	ShowStars();
	OnClick("btn_second", [this] { Buy(FundBase); });
	OnClick("btn_third", [this] { Buy(FundPremium); });
}

void FundPresenter::OnOpened(const Args &) {
	SwitchType(PlayerManager::Ins().GetOpenFundViewType());
}

// What the player does

void FundPresenter::SwitchType(int type) {
	_curType = type;
	_rows = FundTools::GetFundConfig(type);
	SetText("text_title", Tr(fmt::format("fund_details_title{}", type)));
	SetText("text_des", Tr(fmt::format("fund_details_des{}", type)));
	SetIcon("bg", fmt::format("fund_bg{}", type));
	SetTitle("btn_second", PayTool::PriceText(FundTools::GetFundPriceId(type, FundBase)));
	SetTitle("btn_third", PayTool::PriceText(FundTools::GetFundPriceId(type, FundPremium)));
	RefreshView();
	Child<engine::ui::List>("list").ScrollToRow(RowToShow());
	Transition("turn").Play();
}

void FundPresenter::Buy(FundLevel level) {
	_buyLightType = level;
	const int priceId = FundTools::GetFundPriceId(_curType, level);
	PayTool::Pay({priceId, std::to_string(priceId)}, *this);
}

void FundPresenter::OnPaySuccess(const OrderExtData &) {
	RefreshView();
	const Pane track = Inside(_buyLightType == FundBase ? "floorBg02" : "floorBg03");
	track.SetVisible("flash", true);
	track.Transition("light").Play([track] { track.SetVisible("flash", false); });
}

void FundPresenter::OnRewardClick(const ActivityFundCfg &row, FundLevel level, engine::Vec2 from) {
	const FundState state = FundTools::GetState(row, level);
	if (state == FundState::Lock)
		SimTools::ShowStringTipHud(FundTools::IsFuncLock(row.Type, level) ? "fund_tag2" : "fund_tag3");
	if (state != FundState::CanReceive)
		return;
	const std::vector<int> &reward = RewardOf(row, level);
	PlayerManager::Ins().ReceiveFundReward(row.Type, row.ID, level);
	SimTools::ShowReward({.Type = SystemDefine::ShowRewardType::FlyAnim,
						  .RewardDic = {{reward.at(0), reward.at(1)}},
						  .PosList = {from},
						  .IsFly = true,
						  .IsUpSpring = true,
						  .IsAddRwd = true},
						 TAEvents::NewResChangeReason::FundReceive);
	RefreshView();
}

// What is shown

void FundPresenter::RefreshView() {
	SetPage("base", !FundTools::IsFuncLock(_curType, FundBase));
	SetPage("premium", !FundTools::IsFuncLock(_curType, FundPremium));
	FillList("list", _rows.size(), [this](int i, Pane item) { RefreshItem(static_cast<size_t>(i), item); });
	RefreshTabs();
}

void FundPresenter::RefreshItem(size_t index, Pane item) {
	const ActivityFundCfg &row = *_rows[index];
	const int passed = FundTools::GetCurPassLv();
	item.SetPage("state", row.ID > passed);
	item.SetText("text_level", std::to_string(row.ID));
	item.Child("line_bar").scale.y = LitPart(_rows, index);
	item.SetVisible("line_cur", row.ID <= passed && (index + 1 == _rows.size() || passed < _rows[index + 1]->ID));
	for (const FundLevel level : Tracks)
		RefreshReward(row, level, item.Inside(fmt::format("btn_{}", static_cast<int>(level))));
}

void FundPresenter::RefreshReward(const ActivityFundCfg &row, FundLevel level, Pane cell) {
	const FundState state = FundTools::GetState(row, level);
	RewardShow reward = RewardTools::GetRewardShowById(RewardOf(row, level).at(0), RewardOf(row, level).at(1));
	reward.Selected = reward.ShowMask = state == FundState::Received;
	reward.ShowLight = state == FundState::CanReceive;
	RewardTools::SetRewardLabel(cell, reward, false);
	cell.SetPage("state", FundTools::IsFuncLock(row.Type, level) ? "unbought"
						  : state == FundState::Lock			 ? "ahead"
						  : state == FundState::Received		 ? "received"
																 : "due");
	engine::ui::Component &button = cell.Content();
	button.onClick.Set([this, &row, level, &button] { OnRewardClick(row, level, button.RootArea().Center()); });
}

void FundPresenter::RefreshTabs() {
	const std::vector<int> types = FundTools::GetUnlockConfigType();
	FillList("btn_list", types.size(), [this, types](int i, Pane tab) {
		const int type = types[static_cast<size_t>(i)];
		tab.SetText("title", Tr(fmt::format("fund_details_title{}", type)));
		tab.SetIcon("icon", fmt::format("FundIcon{}", type));
		tab.SetPage("reddot", PlayerManager::Ins().CheckReceiveReward(type));
		static_cast<engine::ui::Button &>(tab.Content()).SetSelected(type == _curType);
		tab.Content().onClick.Set([this, type] {
			if (type != _curType)
				SwitchType(type);
		});
	});
}

// The first with something to claim, else the last that is reached.
int FundPresenter::RowToShow() const {
	int reached = 0;
	for (const ActivityFundCfg *row : _rows) {
		const auto isDue = [row](FundLevel level) { return FundTools::GetState(*row, level) == FundState::CanReceive; };
		if (std::ranges::any_of(Tracks, isDue))
			return reached;
		reached += row->ID <= FundTools::GetCurPassLv();
	}
	return std::max(reached - 1, 0);
}

}
