/*
 * Takes a purchase from the request to the store's answer. The order is written down before the
 * store is asked, and the answer goes to one of three paths: paid, pending or failed. Paid goods
 * are delivered first, and only then does the buyer hear of it. Pending goods that can be had only
 * once are remembered, so that asking for them again shows the notice instead of a new charge.
 */
#include "shop/purchases/pay_tool.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/game_config.h"
#include "data/records/local_data_manager.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/singleton.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "services/analytics/ta_utils.h"
#include "services/platform/jxg_sdk.h"
#include "shop/purchases/order_manager.h"
#include "shop/purchases/replenishment_handler.h"
#include "ui/common/confirm_dialog.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

#include <map>

using namespace JXLite;

namespace Main::PayTool {
namespace {

const MoneyTemplateCfg *FindMoney(int id) {
	return VadoZavu::TableMgr().GetTableData<MoneyTemplateCfg>(id);
}

// Goods that are had once only and whose payment is under way, by price and text, with the store's notice. They aren't
// sold again before the game ends: the store may yet charge for them.
struct PendingGoods : Singleton<PendingGoods> {
	std::map<std::pair<int, std::string>, std::string> notices;
};

// The row must exist, as it is used unchecked; Pay has found it before any answer can arrive.
bool IsHadOnceOnly(int goodsId) {
	using enum GameConfig::Purchase::Type;
	const auto kind = static_cast<GameConfig::Purchase::Type>(FindMoney(goodsId)->ForPart);
	return kind == FirstRecharge || kind == Fund || kind == ActiveSeasonPass ||
		   goodsId == GameConfig::Purchase::ArenaSeasonPassBaseId;
}

// The text is taken by value because the coroutine goes on after its caller has returned, when a
// reference might be dangling.
engine::Task<> TellPending(std::string description) {
	ConfirmQuestion notice{.title = Tr("NETWORK_PROMPT_INFO"), .text = std::move(description), .onlyConfirm = true};
	co_await ShowConfirmDialog(std::move(notice));
}

// The payment is tracked even if the delivery fails, but the listener only hears of success once
// the goods are there.
void OnPaid(const PaidOrder &order, const OrderExtData &good, IPayListener *listener) {
	TAUtils::TrackRecharge(order, good.FuncId);
	if (ReplenishmentHandler::Invoke(order) && listener)
		listener->OnPaySuccess(good);
}

void OnPending(const std::string &orderId, const OrderExtData &good, const SDKError &error, IPayListener *listener) {
	if (IsHadOnceOnly(good.FuncId))
		PendingGoods::Ins().notices[{good.FuncId, good.Ext}] = error.Error;
	OrderManager::Ins().OnOrderPending(orderId);
	TAUtils::TrackRechargePending(orderId, good.FuncId);
	if (listener)
		listener->OnPayPending(error.Error);
	TellPending(error.Error);
}

void OnFailed(const std::string &orderId, int goodsId, const SDKError &error, IPayListener *listener) {
	OrderManager::Ins().OnOrderFailure(orderId);
	TAUtils::TrackRechargeFail(orderId, goodsId, error.Code, error.Error);
	if (listener)
		listener->OnPayFailure(error.Code, error.Error);
}

void OnAnswer(const OrderExtData &good, const engine::Ref<engine::Living> &buyer, const PayCallbackParams &answer) {
	VadoZavu::UIMgr().HideWindow<WaittingPresenter>(); // first, so that it goes whatever fails below
	// Null if the buyer is gone or doesn't listen, so each path checks it before a call.
	auto *listener = dynamic_cast<IPayListener *>(buyer.Get());
	if (answer.SDKStatusCode == SDKStatusCode::Success)
		OnPaid(answer, good, listener);
	else if (answer.Error && answer.Error->Code == SDKError::Pending)
		OnPending(answer.CPOrderId, good, *answer.Error, listener);
	else if (answer.Error)
		OnFailed(answer.CPOrderId, good.FuncId, *answer.Error, listener);
}

}

void Pay(const OrderExtData &good, engine::Ref<engine::Living> buyer) {
	const MoneyTemplateCfg *money = FindMoney(good.FuncId);
	// Checked before an order is made, so that refused goods leave no trace in the bill.
	if (!money || !ReplenishmentHandler::CanDeliver(good.FuncId))
		return JXLiteLog::LogError("Goods ", good.FuncId, " aren't sold: nobody would deliver them");
	const auto &pending = PendingGoods::Ins().notices;
	if (const auto notice = pending.find({good.FuncId, good.Ext}); notice != pending.end()) {
		TellPending(notice->second);
		return;
	}
	const std::string orderId = OrderManager::Ins().CreateOrder(good).OrderId;
	// Saved before the store takes over: if the game ends during the payment, the order can still
	// tell what was bought.
	VadoZavu::DBMgr().CheckSave();
	VadoZavu::UIMgr().ShowWindow<WaittingPresenter>();
	TAUtils::TrackRechargeGetCpOrderId(orderId, good.FuncId);
	// The callback holds its own copies of the goods and the reference, because it may run after
	// Pay has returned.
	JXGSDK::Pay(orderId, money->GoogleID, good.ToText(), std::bind_front(OnAnswer, good, buyer));
}

void BroadcastPayAmount(int moneyTemplateId) {
	const MoneyTemplateCfg *money = FindMoney(moneyTemplateId);
	if (!money)
		return;
	Struct::OnRecharge message;
	// The amount is in hundredths, and the cast cuts off the rest: 498.99 becomes 499, while 500
	// stays 500.
	message.Amount = static_cast<int>(money->Price * 100 + 0.9f); // 4.99 is a little less than that as a float
	VadoZavu::EventMgr().SendMessage(EventConfig::OnRecharge, message);
	PlayerManager::Ins().UpdateDailyRechage(message.Amount);
}

std::string PriceText(int moneyTemplateId, std::string_view sign) {
	const MoneyTemplateCfg *money = FindMoney(moneyTemplateId);
	return money ? fmt::format("{}{:.2f}", sign, money->Price) : "";
}

}
