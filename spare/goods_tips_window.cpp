/*
 * Lets the player choose how many of an item to sell and pays gold for them. Opening looks up the
 * item's row and proposes half of the stock; each change of the count goes through OnCountChanged,
 * which keeps it in range and redraws the price and the buttons. Sell takes the items before it
 * pays, then tells the opener and closes.
 */
#include "spare/goods_tips_window.h"

#include <algorithm>

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/root.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/number_tools.h"
#include "services/analytics/change_reasons.h"

using namespace JXLite;

namespace Main {
namespace {

const engine::Vec2 FromPointer{-200, 50}, FromEdge{32, 32};

}

void GoodsTipsPresenter::OnCreated() {
	CloseOn({"btn_mask"});
	OnClick("btn_submit", [this] { Sell(); });
	OnClick("btn_can_add", [this] { OnCountChanged(+1); });
	OnClick("btn_minus", [this] { OnCountChanged(-1); });
}

void GoodsTipsPresenter::OnOpened(const Args &args) {
	_callback = args.Get<std::function<void()>>(0);
	_items = args.Get<ItemsStruct>(1);
	_items.Config = VadoZavu::TableMgr().GetTableData<ItemsCfg>(_items.Id);
	// Everything below, and the price as well, reads the row, so the window closes at once without
	// one.
	if (!_items.Config)
		return Close();
	SetText("title_top", Tr(_items.Config->NameKey));
	SetText("title_desc", Tr(_items.Config->TipsKey));
	SetIcon("icon", _items.Config->Icon);
	// Half of 7 is 3. Half of 1 is 0, which the call below raises to 1.
	_curCount = _items.Num / 2;
	OnCountChanged(0);
	PlaceBesidePointer();
}

int GoodsTipsPresenter::SalePrice(const ItemsCfg &item, int count) {
	return SaturateToInt(std::ceil(item.SalePrice * static_cast<float>(count)));
}

void GoodsTipsPresenter::PlaceBesidePointer() {
	engine::ui::Element &panel = Child("item_desc");
	const engine::Vec2 wanted = Content().GetRoot().Pointer() + FromPointer;
	// Keeps the panel 32 units inside every edge: 300 wide in a content of 1000, its x stays
	// between 32 and 668. The panel has to fit between the margins, or the limits would cross.
	panel.SetPosition(glm::clamp(wanted, FromEdge, Content().Size() - panel.Size() - FromEdge));
}

void GoodsTipsPresenter::OnCountChanged(int delta) {
	// The lower limit is applied last, so the count is at least 1 whatever the stock. Of 5 held, 5
	// + 1 falls back to 5, and 1 - 1 rises to 1.
	_curCount = std::max(std::min(_curCount + delta, _items.Num), 1);
	SetText("title_quantity", std::to_string(_curCount));
	SetText("btn_submit/title", std::to_string(SalePrice(*_items.Config, _curCount)));
	SetPage("canAdd", _curCount < _items.Num ? "yes" : "no");
	SetPage("canMinus", _curCount > 1 ? "yes" : "no");
}

void GoodsTipsPresenter::Sell() {
	using TAEvents::NewResChangeReason::ResourcesSell;
	SimDataManager &items = SimDataManager::Ins();
	if (!items.ConsumeResItemList({{_items.Id, _curCount}}, ResourcesSell)) {
		_items.Num = items.GetResItemNum(_items.Id); // some have gone since the pop-up opened
		// With some left, the count is cut to the new stock and the player may confirm again at
		// the new price.
		return _items.Num > 0 ? OnCountChanged(0) : Close();
	}
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ResourcesForSale);
	items.ChangeResItemNum(GameConfig::Gold, SalePrice(*_items.Config, _curCount), ResourcesSell,
						   {.isFly = true, .uiPos = Content().GetRoot().Pointer()});
	if (_callback)
		_callback();
	Close();
}

}
