#include "battle/windows/x_upgrade_select_window.h"

#include "battle/choices/item_offer.h"
#include "battle/choices/x_ball_tools.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/systems/selected_system.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/item_cells.h"
#include "battle/windows/x_main_window.h"
#include "battle/windows/x_taken_card_window.h"
#include "data/game_config.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/shared_rows.h"
#include "data/ui_paths.h"
#include "engine/ui/list.h"
#include "engine/ui/root.h"
#include "hub/guide/guide_manager.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "services/analytics/ta_sdk.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using namespace GameConfig::GlobalConfig;

namespace DOvid {
namespace {

constexpr int OfferedSilver = 100;
constexpr float DealSeconds = 0.06f; // from one card to the next

void FillSilver(Pane cell) {
	cell.SetPage("type", "coins");
	cell.SetPage("state", "plain");
	cell.SetIcon("icon_bg", std::string(CommonDefine::PathDF::XCommon) + "ball_bg_0");
	cell.SetIcon("loader_icon", std::string(CommonDefine::PathDF::Common) + "icon_deepblue_spar");
	cell.SetText("text_title", std::to_string(OfferedSilver) + Tr("upgrade_view_5"));
	cell.SetText("text_skilldec", Tr("upgrade_view_6"));
	cell.SetText("text_type", Tr("upgrade_view_12"));
}

// The card that the tutorial wants taken.
engine::ui::Component &GuideCell(const Pane &window) {
	const std::vector<int> first = GlobalInts(Q7GuideChoseBallList);
	const auto wanted = std::ranges::find(first, GlobalInt(Q7GuideChoseBall));
	const auto place = wanted == first.end() ? 0 : wanted - first.begin();
	if (auto *cell = window.Child<engine::ui::List>("list_select_item").FindRow(static_cast<int>(place)))
		return *cell;
	throw std::runtime_error("the offer lacks the tutorial's card");
}

}

LevelUp LevelUp::From(const Args &args) {
	const int picks = args.Get<int>(0);
	return {picks, args.Get(1, std::function<void()>()), args.Get(2, BattleWindow::Player().ExpLv - picks)};
}

XUpgradeSelectPresenter::XUpgradeSelectPresenter() : Window("X_UpgradeSelectWin", UILayer::PopWin, CacheTime::Max) {
	Offer("GetGuideSelectList", [this](const Args &) { return std::any(&GuideCell(*this).Child("loader_bg")); });
	Offer("OnGuideSelectList", [this](const Args &) {
		Content().GetRoot().FireClick(GuideCell(*this));
		return std::any();
	});
}

void XUpgradeSelectPresenter::OnCreated() {
	OnClick("Button_Refresh", [this] { OnRefreshBtnClick(); });
	if (GuideManager::IsStepOpen(GameConfig::Guide::Guide104))
		FollowGuide();
}

void XUpgradeSelectPresenter::FollowGuide() {
	for (size_t offer = 0; offer < DataManager::GlobalCfgs().at(Q7GuideChoseBallList)->Num.size(); ++offer)
		_scriptedOffers.push_back(GlobalInts(Q7GuideChoseBallList, offer));
	SetVisible("Button_Refresh", false);
}

void XUpgradeSelectPresenter::OnOpened(const Args &args) {
	BattleWindow::BeginChoice(*this);
	_left = LevelUp::From(args);
	ShowPick();
}

void XUpgradeSelectPresenter::ShowPick() {
	SetText("text_level", Tr("battle_level", _left.startLevel + 1));
	LevelData &campaign = SimDataManager::Ins().LevelDB();
	SetPage("hint", campaign.IsShowGuidePop == 0 && !BattleWindow::Carried().SelectedBalls.empty());
	ItemCells::FillCarried(*this, "icon_ball", [this, &campaign] {
		if (Child("guide_pop").IsVisible())
			campaign.IsShowGuidePop = 1;
		SetPage("hint", "off");
	});
	RefreshSelectItemView();
	RefreshResView();
}

void XUpgradeSelectPresenter::RefreshSelectItemView() {
	std::vector<int> scripted;
	if (!_scriptedOffers.empty()) {
		scripted = std::move(_scriptedOffers.front());
		_scriptedOffers.pop_front();
	}
	_offer = ItemOffer(BattleWindow::Carried()).Draw(_left.startLevel, scripted);
	ShowOffer();
	if (_offer == scripted)
		GuideManager::Ins().CheckAndDoGuide(GameConfig::Guide::Guide104);
}

void XUpgradeSelectPresenter::ShowOffer() {
	FillList("list_select_item", _offer.size(), [this](int index, Pane cell) {
		const int id = _offer[static_cast<size_t>(index)];
		FillCard(cell, id);
		cell.Content().onClick.Set([this, cell, id] { Pick(cell, id); });
		cell.Transition("deal").Play(nullptr, 1, static_cast<float>(index) * DealSeconds);
	});
	Transition("read").Play();
	Child("list_select_item").KeepFromHaste(); // whoever aims by tapping goes on with that for a moment
}

void XUpgradeSelectPresenter::FillCard(Pane cell, int id) {
	if (id == GameConfig::CombatCoin)
		return FillSilver(cell);
	const ItemOffer rules(BattleWindow::Carried());
	const bool isProp = XBallTools::KindOf(id) == EBattleItemType::PassiveProp;
	const int level = rules.CheckHasEquipContainLv(id);
	const std::vector<int> partners = rules.GetBallCarryList(id);
	cell.SetPage("type", isProp ? "prop" : "ball");
	cell.SetPage("state", level > 0 ? "higher" : partners.empty() ? "new" : "partnered");
	cell.SetText("text_type", Tr(isProp ? "upgrade_view_11" : "upgrade_view_10"));
	cell.SetIcon("loader_icon", XBallTools::IconOf(id));
	cell.SetIcon("icon_bg", ItemCells::FrameOf(id));
	cell.SetText("text_title", Tr(XBallTools::Row(id).Name));
	cell.SetText("text_skilldec", BattleWindow::Describe(id, level + 1, level > 0));
	cell.SetText("text_cur", BattleWindow::LevelText(level));
	cell.SetText("text_up", std::to_string(level + 1));
	cell.FillList("list_carry", partners.size(), [partners](int index, Pane partner) {
		partner.SetIcon("loader_icon", XBallTools::IconOf(partners[static_cast<size_t>(index)]));
	});
}

int XUpgradeSelectPresenter::GetRefreshNeedPrice() const {
	const auto row = DataManager::GlobalCfgs().find(Q3UpRefreshPrice);
	if (row == DataManager::GlobalCfgs().end() || row->second->Num.empty() || row->second->Num[0].empty())
		return 0;
	return GlobalInt(Q3UpRefreshPrice, 0, std::min(_refreshPriceTimes, row->second->Num[0].size() - 1));
}

void XUpgradeSelectPresenter::RefreshResView() const {
	const int silver = BattleWindow::Player().SilverCoin, price = GetRefreshNeedPrice();
	const bool hasOthers = ItemOffer(BattleWindow::Carried()).HasOthers(_offer);
	const char *state = !hasOthers ? "spent" : price == 0 ? "free" : silver >= price ? "affordable" : "dear";
	SetPage("Button_Refresh/state", state);
	SetText("Button_Refresh/text_num", std::to_string(price));
	SetTitle("lab_hasRes", std::to_string(silver));
}

void XUpgradeSelectPresenter::OnRefreshBtnClick() {
	const ItemOffer rules(BattleWindow::Carried());
	if (!rules.HasOthers(_offer))
		return SimTools::ShowStringTipHud("upgrade_view_15");
	const int price = GetRefreshNeedPrice();
	if (!BattleWindow::Player().CheckSliverIsEnough(price))
		return SimTools::ShowStringTipHud("upgrade_view_7");
	BattleWindow::Player().AddSilverCoin(-price);
	++_refreshPriceTimes;
	RefreshResView();
	_offer = rules.DrawAnother(_left.startLevel, _offer);
	ShowOffer();
}

void XUpgradeSelectPresenter::Pick(Pane cell, int id) {
	if (_left.picks <= 0)
		return;
	const ItemCells::Levels before = ItemCells::CarriedLevels();
	XTakenCardPresenter &taken = XTakenCardPresenter::Ins();
	FillCard(taken.LieOver(cell.Content()), id);
	if (id == GameConfig::CombatCoin) {
		BattleWindow::FlySilver(cell.Content());
		BattleWindow::Player().AddSilverCoin(OfferedSilver);
		Report(id);
	} else {
		Report(id);
		BattleWindow::Carried().AddBattleItemCfg(XBallTools::Row(id));
	}
	++_left.startLevel;
	Pane shelf = *this;
	if (--_left.picks > 0) {
		ShowPick();
		ItemCells::ShowLanding(shelf, before);
	} else {
		Close();
		if (const auto *hud = VadoZavu::UIMgr().GetWindow<XMainPresenter>())
			shelf = *hud;
	}
	const auto *slot = id == GameConfig::CombatCoin ? nullptr : ItemCells::SlotOf(shelf, id);
	slot ? taken.FlyTo(*slot) : taken.Fade();
}

void XUpgradeSelectPresenter::Report(int chosen) const {
	auto report = BattleWindow::BeginReport<TAParams::ChallengeLevelupChoose>();
	report.refresh_result = _offer;
	report.choose_result = chosen;
	TASDK::Track(TAEvents::ChallengeLevelupChoose, report, true);
}

void XUpgradeSelectPresenter::OnClosed() {
	BattleWindow::EndChoice(*this);
	if (const LevelUp ended = std::exchange(_left, {}); ended.then && ended.picks == 0)
		ended.then();
}

}
