/*
 * Lets the player assign held parcels to options, then exchanges them in one go. The state is in
 * _props, whose SelectNum counts Assign changes; RefreshView redraws everything after each change.
 * Each opening rolls the options afresh, which also drops earlier assignments.
 */
#include "heroes/bag/prop_select_window.h"

#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_display.h"
#include "player/tools/number_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/rewards/reward_pop_window.h"

using namespace JXLite;

namespace Main {

void PropSelectPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	OnClick("btn_submit", [this] { OnSubmitBtnClick(); });
}

void PropSelectPresenter::OnOpened(const Args &args) {
	_itemId = args.Get<int>(0);
	_props = PropOptions::Roll(_itemId);
	RefreshView();
}

int PropSelectPresenter::CalcNeedNum() const {
	int sum = 0;
	for (const Prop &prop : _props)
		sum += prop.SelectNum;
	return sum;
}

int PropSelectPresenter::Held() const {
	return SimDataManager::Ins().GetResItemNum(_itemId);
}

void PropSelectPresenter::RefreshView() {
	PropOptions::SetMainItem(*this, _itemId);
	SetText("text_num", fmt::format("{}/{}", CalcNeedNum(), Held()));
	SetGrey("btn_submit", CalcNeedNum() == 0);
	FillList("list_item", _props.size(), [this](int i, Pane row) {
		PropOptions::SetOption(row, _props[i]);
		row.SetText("num", std::to_string(_props[i].SelectNum));
		row.SetGrey("minus", _props[i].SelectNum == 0);
		row.SetGrey("plus", CalcNeedNum() >= Held());
		row.OnClick("minus", [this, i] { Assign(i, -1); });
		row.OnClick("plus", [this, i] { Assign(i, +1); });
	});
}

void PropSelectPresenter::Assign(int option, int change) {
	// Adding needs a parcel that is still free, removing needs one on this option. With 3 held and
	// 2 + 1 assigned, another plus changes nothing.
	if (change > 0 ? CalcNeedNum() < Held() : _props[option].SelectNum > 0)
		_props[option].SelectNum += change;
	RefreshView();
}

void PropSelectPresenter::OnSubmitBtnClick() {
	using namespace TAEvents::NewResChangeReason;
	if (CalcNeedNum() < 1)
		return;
	// Payment comes first: if it is refused, nothing is granted and the window shows the current
	// holding.
	if (!SimDataManager::Ins().ConsumeResItemList({{_itemId, CalcNeedNum()}}, PropExchangeConsume))
		return RefreshView();
	std::vector<RewardShow> gained;
	for (Prop &prop : _props) {
		// Reading SelectNum also resets it, so the same assignment can't be granted twice. The
		// product is formed in 64 bits to avoid int overflow: 10 for one parcel times 3 parcels
		// asks for 30.
		const int count = SaturateToInt(int64_t{prop.Num} * std::exchange(prop.SelectNum, 0));
		if (count == 0)
			continue;
		// Computed once, so the rewards shown are the very ones received.
		const RewardMap rewards = RewardTools::CalRandomItems({{prop.Id, count}});
		std::ranges::copy(RewardTools::CommonItemDict2RewardShowList(rewards), std::back_inserter(gained));
		RewardTools::ReceiveCommonItemDict(rewards, PropExchangeReceive);
	}
	RewardPopPresenter::Show(std::move(gained));
	Close();
}

}
