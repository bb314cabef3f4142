#include "shop/month_card/month_card_tool.h"

#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "engine/core/format_text.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"

using namespace JXLite;
using Main::SystemDefine::MonthCardType;

namespace Main::MonthCardTool {

bool IsMonthCardValid(MonthCardType kind) {
	if (!SingletonStore::Current().Find(typeid(PlayerManager))) // nobody has logged in yet
		return false;
	const PlayerDB &player = PlayerManager::Ins().PlayerData;
	const int64_t deadline =
		kind == MonthCardType::Diamond ? player.DiamondMonthCardDeadline : player.AdMonthCardDeadline;
	return deadline != 0 && deadline >= CommonTools::GetUtcTimeStamp();
}

std::string GetPriceText(int offerId) {
	const MonthlyCardCfg *offer = VadoZavu::TableMgr().GetTableData<MonthlyCardCfg>(offerId);
	if (!offer || offer->PriceId.size() < 2)
		return {};
	const MoneyTemplateCfg *money = VadoZavu::TableMgr().GetTableData<MoneyTemplateCfg>(offer->PriceId[1]);
	return money ? engine::FormatText("${0:F2}", money->Price) : "";
}

}
