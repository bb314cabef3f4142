/*
 * Plays the account and the store on the desktop, with outcomes taken from Answers or chosen on
 * the trial sheet. LogIn has to succeed before Pay works, since the account names the order book.
 * A charge enters the order in that book and then tells the listener; the order stays until
 * ConfirmOrder strikes it, and ReplenishmentOrder hands out whatever is left.
 */
#include "services/platform/desktop/desktop_kits.h"

#include <cmath>

#include "data/records/local_data_manager.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "engine/async/scheduler.h"
#include "framework/va_dozavu.h"
#include "player/language/language_manager.h"
#include "services/platform/desktop/account_file.h"
#include "services/platform/desktop/answers.h"
#include "services/platform/desktop/folder.h"
#include "services/platform/desktop/order_book.h"
#include "services/platform/desktop/trial_sheet.h"

namespace JXLite::Desktop {
namespace {

// Counted from 1 to 5, clear of the negative codes in SDKError, so a declined payment can't be
// read as a pending one.
enum ErrorCode { Refused = 1, NoAccount, UnknownProduct, Declined, NotKept };

constexpr int TrialEnvironment = 1;

// The store's shelf is the game's own list of prices.
const Main::MoneyTemplateCfg *FindProduct(const std::string &productId) {
	for (const Main::MoneyTemplateCfg &product : VadoZavu::TableMgr().GetTable<Main::MoneyTemplateCfg>())
		if (product.GoogleID == productId)
			return &product;
	return nullptr;
}

class Account final : public JXGKit, public engine::Living {
public:
	void InitSDK(const std::string &, SimpleListener listener) override {
		if (Answers::Read(Folder()).init == "refuse")
			listener.onError(Refused, "the platform refuses to start");
		else
			listener.onResponse();
	}

	void SetLanguage(const std::string &) override {} // the sheets are the game's own windows, and speak as it does

	void Login(LoginListener listener) override { LogIn(std::move(listener)).BoundTo(*this); }

	void Pay(const std::string &orderId, const std::string &productId, const std::string &ext,
			 PayListener listener) override {
		if (_account.empty())
			return listener.onError(NoAccount, "nobody is logged in");
		const Main::MoneyTemplateCfg *product = FindProduct(productId);
		if (!product)
			return listener.onError(UnknownProduct, "the store has no " + productId);
		// Rounds to whole cents, so a price held as 4.98999977 becomes 499 and then 4.99.
		const PaidOrder order{.Price = std::round(product->Price * 100.0) / 100,
							  .Currency = "USD",
							  .SDKOrderId = "trial-" + orderId,
							  .CPOrderId = orderId,
							  .GOrderId = "desktop-" + orderId,
							  .Environment = TrialEnvironment,
							  .ExtData = ext};
		Charge(order, Main::Tr(fmt::format("Goods_{}", product->ID)), std::move(listener)).BoundTo(*this);
	}

	void ReplenishmentOrder() override {
		// Orders gives a list of its own, so the callback may confirm an order, and so rewrite the
		// book, while the loop goes on.
		if (_replenish && !_account.empty())
			std::ranges::for_each(OrderBook(_account).Orders(), _replenish);
	}

	void ConfirmOrder(const std::string &orderId) override {
		// With "unconfirmed" the order stays in the book, and the next ReplenishmentOrder hands it
		// out again.
		if (Answers::Read(Folder()).payment != "unconfirmed")
			OrderBook(_account).Strike(orderId);
	}

	void SetReplenishmentOrderCallback(ReplenishmentOrderCallback callback) override {
		_replenish = std::move(callback);
	}

	void ShowAccountCenter(AccountCenterListener listener) override {
		VisitAccount(std::move(listener)).BoundTo(*this);
	}

private:
	engine::Task<> LogIn(LoginListener listener) {
		const Answers answers = Answers::Read(Folder());
		if (answers.login == "refuse")
			co_return listener.onError(Refused, "the log-in was refused");
		KeptId account{answers.account, VadoZavu::DBMgr().AreMissing(answers.account)};
		if (account.id.empty())
			account = co_await FindOwnAccount();
		// The id becomes part of the order book's file name, so a slash or a dot in it must stop
		// here. After a failure _account keeps its former value.
		if (!IsPlainId(account.id))
			co_return listener.onError(NoAccount, "there is no usable account id");
		_account = account.id;
		listener.onResponse(_account, "", account.isNew); // no token: nobody vouches for a desktop account
	}

	// A pending payment counts as charged by the time the game next asks for its undelivered orders.
	engine::Task<> Charge(PaidOrder order, std::string goods, PayListener listener) {
		std::string choice = Answers::Read(Folder()).payment;
		const TrialQuestion question{"payment", goods, fmt::format("${:.2f}", order.Price), "fail"};
		if (choice == "ask")
			choice = co_await AskOnTrialSheet(question);
		// A declined payment leaves no trace in the book. Otherwise the order is kept before the
		// listener hears of it, so goods that were paid for can still be delivered if the game
		// ends in between. With "lost" the order is kept and the listener hears nothing.
		if (choice == "fail")
			listener.onError(Declined, "the payment was declined");
		else if (!OrderBook(_account).Enter(order))
			listener.onError(NotKept, "the order can't be kept");
		else if (choice == "pending")
			listener.onPending(Main::Tr("Trial_Pending_Notice"));
		else if (choice != "lost")
			listener.onResponse(order);
	}

	engine::Task<> VisitAccount(AccountCenterListener listener) {
		const TrialQuestion question{"account", _account};
		co_await AskOnTrialSheet(question);
		listener.onClose();
	}

	std::string _account;
	ReplenishmentOrderCallback _replenish;
};

}

std::unique_ptr<JXGKit> MakeJXGKit() {
	return std::make_unique<Account>();
}

}
