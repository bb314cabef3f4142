#include "heroes/upgrade_tools.h"

#include <algorithm>

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"

namespace Main::UpgradeTools {

bool IsHeld(const ItemsStruct &cost) {
	return SimDataManager::Ins().GetResItemNum(cost.Id) >= cost.Num;
}

void TellWhatLacks(const std::vector<ItemsStruct> &costs) {
	SimTools::ShowStringTipHud("Tips_piece_error_1");
	const auto lacking = std::ranges::find_if_not(costs, IsHeld);
	if (lacking == costs.end())
		return;
	PopUpTools::CheckResLackPop(lacking->Id, lacking->Num);
	Struct::ResourceNotEnoughEventMessage message;
	message.ItemsId = lacking->Id;
	JXLite::VadoZavu::EventMgr().SendMessage(EventConfig::OnResourceNotEnough, message);
}

}
