/*
 * Stands between the game and the kit for accounts and payments. Calls that expect an answer give
 * the kit listeners that only post to an inbox, and OnUpdate takes the answers out and runs the
 * game's callbacks. Payments are matched to their callbacks by order id; replenishments and
 * account centre events go to the one callback set last. Init has to come before the calls that go
 * through InitialisedKit.
 */
#include "services/platform/jxg_sdk.h"

#include <map>

#include "framework/jxlite_log.h"
#include "services/platform/inbox.h"
#include "services/platform/platform.h"

namespace JXLite::JXGSDK {
namespace {

constexpr const char *NotInitialisedText = "JXSDK未初始化";

struct AccountCenterCallbackParams {
	JXLite::SDKStatusCode SDKStatusCode;
	std::string EventStr;
	std::optional<SDKError> Error;
};

// Only the inboxes may be used from the kit's threads. The callbacks and the flag have no lock and
// belong to the main thread.
struct Bridge : Singleton<Bridge> {
	bool isInitialised = false;
	Inbox<std::function<void()>> startUpAnswers;

	std::map<std::string, PayCallback> payCallbacks; // by the game's order id
	Inbox<PayCallbackParams> payResults;

	ReplenishmentCallback replenishmentCallback;
	Inbox<ReplenishmentCallbackParams> replenishments;

	AccountCenterCallback accountCenterCallback;
	Inbox<AccountCenterCallbackParams> accountCenterEvents;
};

JXGKit *InitialisedKit() {
	if (Bridge::Ins().isInitialised)
		return Platform::Ins().game.get();
	JXLiteLog::LogError(NotInitialisedText);
	return nullptr;
}

PayCallbackParams FailedPayment(const std::string &orderId, int code, const std::string &error) {
	PayCallbackParams result;
	result.CPOrderId = orderId;
	result.Error = SDKError{code, error};
	return result;
}

PayListener ListenToPayment(const std::string &orderId) {
	const Inbox results = Bridge::Ins().payResults;
	const auto succeed = [=](const PaidOrder &order) {
		PayCallbackParams result{order, SDKStatusCode::Success};
		// The result is matched by this id, so the id asked with takes the place of whatever the
		// kit put in the order.
		result.CPOrderId = orderId;
		results.Post(result);
	};
	const auto fail = [=](int code, const std::string &error) { results.Post(FailedPayment(orderId, code, error)); };
	// A pending payment is passed on as a failure with the code Pending and uses up the callback,
	// so a later success for the same order doesn't reach it.
	return {.onResponse = succeed,
			.onPending = [=](const std::string &description) { fail(SDKError::Pending, description); },
			.onError = fail};
}

// Whatever the kit says of an order after its first answer finds nobody waiting.
void HandOverPayment(const PayCallbackParams &result) {
	// Taken out of the map before it runs, so the callback may start a new payment for the same
	// order id.
	const auto waiting = Bridge::Ins().payCallbacks.extract(result.CPOrderId);
	if (waiting && waiting.mapped())
		waiting.mapped()(result);
}

}

void Init(const std::string &language, InitCallback callback) {
	Bridge &bridge = Bridge::Ins();
	const auto answer = [callback, answers = bridge.startUpAnswers](SDKStatusCode status,
																	std::optional<SDKError> error) {
		answers.Post(std::bind(callback, status, error));
	};
	// Says that the kit was asked to start, not that it did: it stays true after a failure answer.
	bridge.isInitialised = true;
	Platform::Ins().game->InitSDK(language, {.onResponse = [=] { answer(SDKStatusCode::Success, std::nullopt); },
											 .onError =
												 [=](int code, const std::string &error) {
													 answer(SDKStatusCode::Failure, SDKError{code, error});
												 }});
}

void SetLanguage(const std::string &language) {
	Platform::Ins().game->SetLanguage(language);
}

void Login(LoginCallback callback) {
	JXGKit *kit = InitialisedKit();
	// Without Init the callback is never called, and only the log tells of it; Pay, by contrast,
	// posts a failure.
	if (!kit)
		return;
	const Inbox answers = Bridge::Ins().startUpAnswers;
	const auto succeed = [=](const std::string &uid, const std::string &token, bool isNew) {
		answers.Post(std::bind(callback, SDKStatusCode::Success, uid, token, isNew, std::nullopt));
	};
	const auto fail = [=](int code, const std::string &error) {
		answers.Post(std::bind(callback, SDKStatusCode::Failure, "", "", false, SDKError{code, error}));
	};
	kit->Login({succeed, fail});
}

void Pay(const std::string &orderId, const std::string &productId, const std::string &ext, PayCallback callback) {
	Bridge &bridge = Bridge::Ins();
	// With order "A7" waiting, a second Pay for "A7" ends here, before the kit is asked to charge
	// again, and its callback is dropped.
	if (!bridge.payCallbacks.try_emplace(orderId, std::move(callback)).second)
		return;
	if (JXGKit *kit = InitialisedKit())
		kit->Pay(orderId, productId, ext, ListenToPayment(orderId));
	else // the buyer waits behind an overlay until there is an answer
		bridge.payResults.Post(FailedPayment(orderId, SDKError::NotInitialised, NotInitialisedText));
}

void ReplenishmentOrder() {
	if (JXGKit *kit = InitialisedKit())
		kit->ReplenishmentOrder();
}

void SetReplenishmentOrderCallback(ReplenishmentCallback callback) {
	Debugger::Log(LogKey::DEV3, "设置补单回调");
	Bridge &bridge = Bridge::Ins();
	bridge.replenishmentCallback = std::move(callback);
	// Before Init the callback is kept but the kit gets no listener, so this has to be called
	// after Init for orders to arrive.
	if (JXGKit *kit = InitialisedKit())
		kit->SetReplenishmentOrderCallback(
			[orders = bridge.replenishments](const PaidOrder &order) { orders.Post(order); });
}

void ConfirmOrder(const std::string &orderId) {
	if (JXGKit *kit = InitialisedKit())
		kit->ConfirmOrder(orderId);
}

void ShowAccountCenter(AccountCenterCallback callback) {
	Bridge &bridge = Bridge::Ins();
	bridge.accountCenterCallback = std::move(callback);
	JXGKit *kit = InitialisedKit();
	if (!kit)
		return;
	const Inbox events = bridge.accountCenterEvents;
	const auto tell = [=](const std::string &event) { events.Post({SDKStatusCode::Success, event}); };
	const auto fail = [=](int code, const std::string &error) {
		events.Post({SDKStatusCode::Failure, "", SDKError{code, error}});
	};
	kit->ShowAccountCenter({tell, fail, [=] { events.Post({SDKStatusCode::Close}); }});
}

// The callbacks are copied before they run, since they may set their successors.
void OnUpdate() {
	Bridge &bridge = Bridge::Ins();
	bridge.payResults.ReadAll(HandOverPayment);
	if (const auto order = bridge.replenishments.Take()) {
		Debugger::Log(LogKey::DEV3, "接收补单回调");
		if (const ReplenishmentCallback callback = bridge.replenishmentCallback)
			callback(*order);
	}
	if (const auto event = bridge.accountCenterEvents.Take()) {
		engine::LogInfo("接收回调{}", event->EventStr);
		if (const AccountCenterCallback callback = bridge.accountCenterCallback)
			callback(event->SDKStatusCode, event->EventStr, event->Error);
	}
	// Init and Login share this inbox, so their answers run in the order they were posted. What is
	// posted while they run waits for the next update.
	bridge.startUpAnswers.ReadAll([](const std::function<void()> &answer) { answer(); });
}

}
