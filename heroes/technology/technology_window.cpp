#include "heroes/technology/technology_window.h"

#include <algorithm>

#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "engine/ui/root.h"
#include "heroes/technology/technology_pop_window.h"
#include "hub/city/city_presenter.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/res_bar.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::ui::Element;
using engine::ui::Graph;
using engine::ui::List;

namespace Main {
namespace {

int GenesHeld() {
	return SimDataManager::Ins().GetResItemNum(GameConfig::Gene);
}

}

TechnologyPresenter::TechnologyPresenter() : Window("TechnologyWin", UILayer::BaseWin, CacheTime::Max) {
	OfferGuide("GetGuideLeftFirstBtn", "GuideOnClickLeftFirstBtn", 1, "btn_small3");
	OfferGuide("GetGuideRightBtn", "GuideOnClickRightBtn", 3, "btn_big");
}

void TechnologyPresenter::OnCreated() {
	ResourcesBar::Host(*this);
	CloseOn({"btn_close"});
	OnClick("btn_gene", [] { PopUpTools::ShowPopUp(GameConfig::Gene, GenesHeld()); });
	Child<List>("list").Scrolling().onScroll.Add(*this, [this] { PlaceMask(); });
	CommonTools::CreatEffect(Child<Graph>("learnt"), "level-gained");
	CommonTools::CreatEffect(Child<Graph>("embers"), "tree-embers");
}

void TechnologyPresenter::OnOpened(const Args &) {
	VadoZavu::DBMgr().Load<TechnologyData>().UpdateAttr();
	SetVisible("learnt", false);
	RefreshView();
	Child<List>("list").ScrollToRow(RowToShow());
	PlaceMask();
}

// A talent that can be learnt may wait far from where the line ends.
int TechnologyPresenter::RowToShow() const {
	const std::vector<TechSet> &rows = _tree.Rows();
	const auto waits = [](const TechSet &row) {
		return std::ranges::any_of(row.TechItems, [](auto *tech) { return TechTree::IsReddot(*tech); }) ||
			   (row.Special && TechTree::IsReddot(*row.Special));
	};
	if (const auto waiting = std::ranges::find_if(rows, waits); waiting != rows.end())
		return static_cast<int>(waiting - rows.begin());
	return static_cast<int>(rows.size()) - 1 - std::max(_tree.LastUnlockedLink(), 0) / TechTree::RowLength;
}

void TechnologyPresenter::OnClosed() {
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::Power);
}

// The tree

void TechnologyPresenter::RefreshView() {
	SetTitle("btn_gene", std::to_string(GenesHeld()));
	if (const ItemsCfg *gene = VadoZavu::TableMgr().GetTableData<ItemsCfg>(GameConfig::Gene))
		SetIcon("btn_gene", gene->Icon);
	SetTitle("own_level", Tr("Talent_OwnLevel", PlayerManager::Ins().GetLv()));
	FillList("list", _tree.Rows().size(), [this](int i, Pane row) { FillRow(i, row); });
}

// Every other row runs from right to left.
void TechnologyPresenter::FillRow(int index, Pane row) {
	const TechSet &set = _tree.Rows()[index];
	const bool runsRight = index % 2 == 0;
	row.SetText("title_layer", std::to_string(set.Lv));
	row.SetPage("progress_pos", runsRight);
	row.SetPage("status", set.Special ? "special" : "plain");
	for (int place = 0; place < TechTree::RowLength; ++place)
		FillButton(row.Inside(fmt::format("btn_small{}", runsRight ? place + 1 : TechTree::RowLength - place)),
				   place < std::ssize(set.TechItems) ? set.TechItems[place] : nullptr);
	FillButton(row.Inside("btn_big"), set.Special);
	FillLines(static_cast<int>(_tree.Rows().size()) - 1 - index, set, row);
}

void TechnologyPresenter::FillLines(int fromBottom, const TechSet &set, Pane row) const {
	int link = fromBottom * TechTree::RowLength; // a piece of the line is lit when the talent it leads to is learnt
	for (const char *piece : {"normal_bottom", "normal_h1", "normal_h2", "normal_top"})
		row.SetPage(piece, link++ <= _tree.LastUnlockedLink());
	const int special = _tree.LastUnlockedSpecialRow();
	row.SetPage("special_top", fromBottom < special);
	row.SetPage("special_bottom", fromBottom < special || (fromBottom == special && set.Special));
}

void TechnologyPresenter::FillButton(Pane button, const TechnologyCfg *tech) {
	button.Content().SetVisible(tech != nullptr);
	if (!tech)
		return;
	button.SetIcon("icon", tech->Icon);
	button.SetPage("status", TechTree::IsUnlocked(*tech));
	button.SetPage("reddot", TechTree::IsReddot(*tech));
	button.Content().onClick.Set([this, tech, button] { OnTechClick(*tech, button.Content().RootArea().Center()); });
}

void TechnologyPresenter::PlaceMask() {
	auto &list = Child<List>("list");
	const auto rowsAbove = static_cast<float>(list.Count() - _tree.RowsReached());
	const float boundary = rowsAbove * list.RowSize().y - list.Scrolling().Position().y;
	SetVisible("mask", boundary > 0 && rowsAbove > 0);
	SetVisible("line", boundary < list.Height());
	Child("mask").SetHeight(std::clamp(boundary, 0.f, list.Height()));
}

// Learning

void TechnologyPresenter::OnTechClick(const TechnologyCfg &tech, engine::Vec2 position) {
	VadoZavu::UIMgr().ShowWindow<TechnologyPopPresenter>(Args(
		TechOffer{&tech, _tree.Previous(tech), position, [this, &tech, position] { UnlockTech(tech, position); }}));
}

void TechnologyPresenter::UnlockTech(const TechnologyCfg &tech, engine::Vec2 position) {
	TechTree::Unlock(tech);
	RefreshView();
	VadoZavu::EventMgr().SendMessage(EventConfig::OnPowerUpgrade);

	auto &burst = Child<Graph>("learnt");
	burst.SetPosition(position);
	CommonTools::ReplayEffect(burst);
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::BattleSynthesis);
}

// The tutorial means the rows in view, counted from the lowest.
void TechnologyPresenter::OfferGuide(std::string find, std::string click, size_t rowFromEnd, std::string button) {
	const auto target = [this, rowFromEnd, button]() -> Element * {
		const auto &rows = Child<List>("list").Children();
		if (rows.size() < rowFromEnd)
			return nullptr;
		return static_cast<engine::ui::Component &>(*rows[rows.size() - rowFromEnd]).FindChild(button);
	};
	Offer(std::move(find), [target](const Args &) { return std::any(target()); });
	Offer(std::move(click), [target](const Args &) {
		if (Element *element = target())
			element->GetRoot().FireClick(*element);
		return std::any();
	});
}

}
