/*
 * Lists a parcel's options as they are rolled on opening. The button hands on only the item's id,
 * so PropSelectPresenter rolls its own list.
 */
#include "heroes/bag/prop_select_info_window.h"

#include "heroes/bag/prop_options.h"
#include "heroes/bag/prop_select_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {

void PropSelectInfoPresenter::OnOpened(const Args &args) {
	const int itemId = args.Get<int>(0);
	const std::vector<Prop> props = PropOptions::Roll(itemId);
	PropOptions::SetMainItem(*this, itemId);
	// The row callback keeps its own copy of the local list.
	FillList("list_item", props.size(), [props](int i, Pane row) { PropOptions::SetOption(row, props[i]); });
	SetVisible("btn_submit", args.Get<bool>(1));
	OnClick("btn_submit", [this, itemId] {
		Close();
		VadoZavu::UIMgr().ShowWindow<PropSelectPresenter>(Args(itemId));
	});
}

}
