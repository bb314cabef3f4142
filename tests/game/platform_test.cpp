/*
 * Checks how the game deals with the services around it: payments, adverts, accounts, analytics
 * and the network. A test either tells the player helper how its kits shall answer, or installs a
 * Slow kit that stores the listeners, so that it can answer late, twice or from another thread.
 * Callbacks write what they receive into one list of lines, and what goes out to analytics is read
 * from the player's reports. Since answers are handed over on a frame, a test lets frames pass
 * before it reads the list, and reading empties it.
 */
#include "tests/support/game_test.h"

#include <fstream>
#include <thread>

#include "account/settings/settings_window.h"
#include "data/event_ids.h"
#include "data/records/local_data_manager.h"
#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "framework/scene/scene_manager.h"
#include "hub/main_scene.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "services/adverts/is_sdk.h"
#include "services/analytics/account_events.h"
#include "services/analytics/ta_sdk.h"
#include "services/analytics/ta_utils.h"
#include "services/analytics/telemetry.h"
#include "services/payments/order_ext_data.h"
#include "services/platform/platform.h"
#include "services/platform/sdk_handler.h"
#include "services/server/hot_fix_manager.h"
#include "shell/launcher.h"
#include "tests/support/folders.h"
#include "ui/common/loading/loading_bar.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Lines = std::vector<std::string>;

namespace {

constexpr const char *Product = "caromhold.lantern_card_30_days"; // goods 3, $7.99

class PlatformTest : public GameTest {
protected:
	Lines heard;

	// A result that is no success is read through its Error, which must therefore be present. The
	// callback writes into the fixture, so it must not run after the fixture is gone.
	void Pay(const std::string &orderId) {
		JXGSDK::Pay(orderId, Product, "ext", [this](const PayCallbackParams &result) {
			heard.push_back(result.SDKStatusCode == SDKStatusCode::Success
								? fmt::format("{} paid {} {}", result.CPOrderId, result.Price, result.ExtData)
								: fmt::format("{} {}", result.CPOrderId,
											  result.Error->Code == SDKError::Pending ? "pending" : "failed"));
		});
	}
	void ListenToOldOrders() {
		JXGSDK::SetReplenishmentOrderCallback(
			[this](const PaidOrder &order) { heard.push_back(order.CPOrderId + " again " + order.ExtData); });
	}
	// Takes the lines and leaves an empty list, so each check covers just what came since the last
	// one.
	Lines Heard() { return std::exchange(heard, {}); }

	// Unlike Heard, this removes nothing from the player's reports: a later count includes the
	// earlier lines of the same run.
	Lines Reports(std::string_view beginning) const {
		Lines lines = player.Reports();
		std::erase_if(lines, [&](const std::string &line) { return !line.starts_with(beginning); });
		return lines;
	}

	// Goes through real input at the middle of the element, so whatever covers it would take the
	// press. The frame in between lets the game see press and release apart, and the waits leave
	// time for windows to open and close.
	void Tap(const std::string &path) {
		player.Wait(0.5);
		const engine::Vec2 middle = player.Find(path).RootArea().Center();
		player.Press(middle);
		player.Frame();
		player.Release(middle);
		player.Wait(0.5);
	}

	// Starts anew, and is back after the log-in but before the hub, which comes some seconds later.
	void StartSlowly() {
		// Silence about the device holds up the start for about three seconds. Tests use this gap
		// to install a kit or set the state of the account before the hub reads it.
		player.Answer("device", "silent");
		player.Start({});
	}
	// A window that was never opened and one that is hidden both count as not shown.
	bool IsShown(const std::string &path) {
		const engine::ui::Element *element = player.TryFind(path);
		return element && element->IsShown();
	}
};

// Keeps its listeners, so that a test can answer when and where it likes.
struct SlowStore : JXGKit {
	// Holds the orders that reached the kit, in the order of the calls; one that the game holds
	// back does not appear here.
	std::vector<PayListener> payments;
	ReplenishmentOrderCallback replenish;
	AccountCenterListener account;
	int askedForOldOrders = 0;

	void InitSDK(const std::string &, SimpleListener) override {}
	void SetLanguage(const std::string &) override {}
	void Login(LoginListener) override {}
	void Pay(const std::string &, const std::string &, const std::string &, PayListener listener) override {
		payments.push_back(listener);
	}
	void ReplenishmentOrder() override { ++askedForOldOrders; }
	void SetReplenishmentOrderCallback(ReplenishmentOrderCallback callback) override { replenish = callback; }
	void ShowAccountCenter(AccountCenterListener listener) override { account = listener; }
};

// Accepts each advert and then says nothing until the test calls a stored listener. The index in
// the list tells which advert is answered.
struct SlowAdverts : ISKit {
	std::vector<IRewardedVideoListener> shown;

	void InitSDK(const std::string &) override {}
	bool ShowRewardedVideo(const std::string &, IRewardedVideoListener listener) override {
		shown.push_back(listener);
		return true;
	}
	bool IsRewardedVideoAvailable() override { return true; }
	bool IsRewardFree() override { return false; }
	void LaunchTestSuite() override {}
};

// Gathers the echo callbacks, so a ping that is never answered is simply one left alone.
struct SlowNetwork : NetworkKit {
	std::vector<std::function<void(int)>> pings;

	void Resolve(const std::string &, TextListener, TextListener) override {}
	void Ping(const std::string &, std::function<void(int)> onEcho) override { pings.push_back(onEcho); }
};

// Replaces and destroys the kit in the slot, so it has to come before the calls a test wants to
// catch. The reference holds only as long as the slot keeps this kit; the cast is right because
// the object was made one step earlier.
template <class Kit, class Slot> Kit &Install(Slot &slot) {
	slot = std::make_unique<Kit>();
	return static_cast<Kit &>(*slot);
}

// Being Living, it can be destroyed while an advert is still open, and answers that come later no
// longer reach it.
struct Viewer : engine::Living, IIsRewardedVideo {
	explicit Viewer(Lines &lines) : heard(lines) {}
	void OnRewardedVideoAdOpened() override { heard.push_back("opened"); }
	void OnRewardedVideoAdClosed() override { heard.push_back("closed"); }
	void OnRewardedVideoAdShowFailed(int, const std::string &) override { heard.push_back("failed"); }
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int amount, bool isVip) override {
		// Tells a reward given without an advert from one that was watched, as the flag is the
		// only difference between them.
		heard.push_back(fmt::format("{} {}", isVip ? "granted" : "rewarded", amount));
	}
	Lines &heard;
};

int WatchedAdverts() {
	return Main::PlayerManager::Ins().PlayerData.WatchAdvertisementTimes;
}

}

TEST_F(PlatformTest, AnswersFromAnotherThreadComeFrameByFrameInTheirOrder) {
	SlowStore &store = Install<SlowStore>(Platform::Ins().game);
	ListenToOldOrders();
	JXGSDK::ShowAccountCenter([&](SDKStatusCode status, const std::string &event, const std::optional<SDKError> &) {
		heard.push_back(status == SDKStatusCode::Close ? "closed" : event);
	});
	for (const char *order : {"a", "a", "b"})
		Pay(order);
	// The second "a" has the id of an order that is still open, so it does not reach the kit.
	ASSERT_EQ(store.payments.size(), 2u);

	// The thread is joined before the first frame, so all answers are waiting by then and the
	// outcome doesn't depend on timing.
	std::thread([&] {
		store.account.onEvent("bound");
		store.account.onClose();
		for (const char *order : {"x", "y", "z"})
			store.replenish({.CPOrderId = order, .ExtData = "old"});
		store.payments[0].onResponse({.Price = 1.5, .ExtData = "ext"});
		store.payments[0].onError(7, "a second word on the same order");
		store.payments[1].onPending("later");
	}).join();
	EXPECT_EQ(Heard(), Lines{});
	// Payment results come together in the first frame, while old orders and account events come
	// one of each per frame. The second word on order "a" is dropped, so no "a failed" appears.
	for (const Lines &expected : {Lines{"a paid 1.5 ext", "b pending", "x again old", "bound"},
								  Lines{"y again old", "closed"}, Lines{"z again old"}, Lines{}}) {
		player.Frame();
		EXPECT_EQ(Heard(), expected);
	}

	// A copy, so that the listener can still be called whatever becomes of the kit when the game
	// stops. The call must do no harm.
	const PayListener late = store.payments[1];
	player.Stop();
	late.onError(7, "the game is gone");
}

TEST_F(PlatformTest, ACallbackThatThrowsLosesNoOtherPayment) {
	player.Answer("payment", "pay");
	// Both results arrive in the same pass. The exception must end up as one logged error and not
	// keep "b" from its answer.
	JXGSDK::Pay("a", Product, "", [](const PayCallbackParams &) { throw std::runtime_error("no such goods"); });
	Pay("b");
	player.Wait(0.1);
	EXPECT_EQ(Heard(), Lines{"b paid 7.99 ext"});
	EXPECT_EQ(player.Errors().size(), 1u);
}

TEST_F(PlatformTest, BeforeTheKitsHaveStartedNothingIsSentAndNobodyIsLeftWaiting) {
	player.Stop();
	engine::EngineSettings settings{.assets = folders::Assets(), .data = folder.Path(), .hasSound = false};
	settings.screen.isVisible = false;
	engine::Engine engine(settings);
	// The game is launched but no frame is run, so the kits have not started. The result is kept
	// because it holds the game alive for the rest of the test.
	const auto unstarted = Main::Launcher::Launch(engine);

	Pay("early");
	Viewer viewer(heard);
	EXPECT_FALSE(ISSDK::ShowRewardedVideo("place", viewer));
	TASDK::Track(TAEvents::AccLogin, false);
	// The payment is not refused within the call: its failure waits for the next update, as any
	// other answer would.
	EXPECT_EQ(Heard(), Lines{});
	JXGSDK::OnUpdate();
	EXPECT_EQ(Heard(), Lines{"early failed"});
	EXPECT_EQ(player.Events(), Lines{});
	// One error for each of the three calls, in their order, saying that the kit is not
	// initialised.
	EXPECT_EQ(player.Errors(), (Lines{"JXSDK未初始化", "ISSDK未初始化", "TASDK未初始化"}));
}

TEST_F(PlatformTest, TheTrialSheetEndsAPaymentAsATesterChooses) {
	player.Start({{"IsOpenGM", true}});
	// Closing the sheet without a choice counts as a failure, so that the payer always gets an
	// answer.
	for (const auto &[button, outcome] : {std::pair{"btn_pay", "o paid 7.99 ext"},
										  {"btn_fail", "o failed"},
										  {"btn_pending", "o pending"},
										  {"btn_close", "o failed"}}) {
		Pay("o");
		Tap(std::string("TrialSheetWin/") + button);
		EXPECT_EQ(Heard(), Lines{outcome}) << button;
	}

	// Two payments at once get one sheet after the other, so the tap settles only the first.
	Pay("first");
	Pay("second");
	Tap("TrialSheetWin/btn_pay");
	VadoZavu::UIMgr().CleanAll(); // the second sheet goes with its scene
	player.Wait(0.1);
	EXPECT_EQ(Heard(), (Lines{"first paid 7.99 ext", "second failed"}));
}

TEST_F(PlatformTest, UndeliveredOrdersSurviveACrashAndComeToTheirOwnerUntilConfirmed) {
	// Each order is named after the answer it gets, which makes the later lists easy to read.
	for (const char *answer : {"pay", "lost", "fail", "pending"}) {
		player.Answer("payment", answer);
		Pay(answer);
	}
	JXGSDK::ConfirmOrder("pay");
	const auto comeAgain = [&](const char *account) {
		// A kill instead of a stop: only what was already written down can come back. No frame has
		// passed since the payments, so their own callbacks are never heard.
		player.Kill();
		player.Answer("account", account);
		player.Start({});
		player.Wait(0.1);
		ListenToOldOrders();
		JXGSDK::ReplenishmentOrder();
		player.Wait(0.1);
		return Heard();
	};
	// The orders are kept per account, so a visitor on the same device gets none of them.
	EXPECT_EQ(comeAgain("visitor"), Lines{});
	// "pay" was confirmed and "fail" was never paid. The other two may have cost money, so they
	// come back until they are confirmed; being told again does not remove them.
	EXPECT_EQ(comeAgain(""), (Lines{"lost again ext", "pending again ext"}));
	JXGSDK::ConfirmOrder("lost");
	EXPECT_EQ(comeAgain(""), Lines{"pending again ext"});
}

TEST_F(PlatformTest, ADamagedOrderBookIsKeptBesideTheNewOne) {
	const std::string book = folder.Path() / "platform" / ("orders-" + VadoZavu::UID() + ".json");
	const std::string cut = R"([{"Price":7.99,"CPOrderId":"old")";
	// The temporary stream closes at the end of this statement, so the broken text is on disk
	// before the payment opens the book.
	std::ofstream(book) << cut;
	player.Answer("payment", "lost");
	Pay("new");
	ListenToOldOrders();
	JXGSDK::ReplenishmentOrder();
	player.Wait(0.1);
	EXPECT_EQ(Heard(), Lines{"new again ext"});
	// The unreadable book is moved aside with its content unchanged, and the new order goes into a
	// fresh one.
	EXPECT_EQ(engine::ReadFile(book + ".damaged"), cut);
}

TEST_F(PlatformTest, AnOrderNestedWithoutMeasureIsRefused) {
	// 200,000 levels would exhaust the stack of a parser that calls itself for each bracket. The
	// text has to be refused without a crash.
	const std::string deep = std::string(200'000, '[') + std::string(200'000, ']');
	EXPECT_FALSE(Main::OrderExtData::FromText(R"({"Ext":)" + deep + R"(,"FuncId":3})"));
}

TEST_F(PlatformTest, OnlyAnAdvertWatchedToItsEndRewardsAndCounts) {
	Viewer viewer(heard);
	VadoZavu::EventMgr().AddListener(Main::EventConfig::OnWatchAdvertisement, viewer, [&] { heard.push_back("told"); });
	// The listeners of the event hear of the advert after the reward but before the closing.
	const Lines watched{"opened", "rewarded 1", "told", "closed"}, left{"opened", "closed"};
	for (const auto &[answer, expected] : {std::pair{"ask", watched}, {"skip", left}, {"fail", {"failed"}}}) {
		player.Answer("advert", answer);
		EXPECT_TRUE(ISSDK::ShowRewardedVideo("place", viewer));
		player.Wait(0.1);
		EXPECT_EQ(Heard(), expected) << answer;
	}
	player.Answer("advert", "unavailable");
	EXPECT_FALSE(ISSDK::ShowRewardedVideo("place", viewer));
	player.Wait(0.1);
	EXPECT_EQ(Heard(), Lines{});
	EXPECT_EQ(WatchedAdverts(), 1);
	// The skipped advert was opened too, yet only the watched one is reported as an impression.
	EXPECT_EQ(Reports("campaign_event Ad"), Lines{"campaign_event AdImpression"});

	ISSDK::AdSuccess("place", viewer, "card");
	// This way no advert is shown and no frame is needed: all calls come at once, and the event is
	// sent last, after the closing.
	EXPECT_EQ(Heard(), (Lines{"opened", "granted 100", "closed", "told"}));
	EXPECT_EQ(WatchedAdverts(), 2);
}

TEST_F(PlatformTest, AnAdvertRewardsOnceAndOnlyWhoAskedForIt) {
	SlowAdverts &adverts = Install<SlowAdverts>(Platform::Ins().adverts);
	auto viewer = std::make_unique<Viewer>(heard);
	ISSDK::ShowRewardedVideo("first", *viewer);
	adverts.shown[0].onClosed();
	// The second request takes the place of the first before any frame has run, so the closing of
	// the first is never told.
	ISSDK::ShowRewardedVideo("second", *viewer);
	std::thread([&] {
		adverts.shown[1].onRewarded("second", "gold", 2);
		adverts.shown[1].onRewarded("second", "gold", 3);
		adverts.shown[0].onRewarded("first", "gold", 9);
	}).join();
	player.Frame();
	// Of the two rewards for the second advert the later amount, 3, is given, once. The 9 comes
	// from the replaced advert and is ignored.
	EXPECT_EQ(Heard(), Lines{"rewarded 3"});
	EXPECT_EQ(WatchedAdverts(), 1);

	// The viewer is gone while its advert is still open. It hears nothing more, but the reward and
	// the click are still reported to analytics.
	viewer.reset();
	adverts.shown[1].onClosed();
	adverts.shown[1].onAvailabilityChanged(true);
	adverts.shown[1].onClicked("second", "gold", 3);
	player.Frame();
	EXPECT_EQ(Heard(), Lines{});
	EXPECT_EQ(Reports("track ad_get"), Lines{R"(track ad_get {"ad_get_result":true})"});
	EXPECT_EQ(Reports("campaign_event AdClick").size(), 1u);
}

TEST_F(PlatformTest, TheAccountAndTheDeviceOutlastAWipeAndASilentKit) {
	const std::string uid = VadoZavu::UID(), device = VadoZavu::DevID();
	ASSERT_FALSE(device.empty());
	EXPECT_EQ(TASDK::Uid(), uid);
	VadoZavu::DBMgr().CleanLocalData();
	// The account id is kept outside the saves, so wiping them does not turn the player into a new
	// one.
	EXPECT_TRUE(std::filesystem::exists(folder.Path() / "platform/account"));

	player.Answer("device", "silent");
	player.Start({});
	EXPECT_FALSE(player.HasManagers());
	// The kit never answers, so the start goes on by itself after about three seconds, with the id
	// kept from the earlier run.
	player.Wait(3.2);
	EXPECT_TRUE(player.HasManagers());
	EXPECT_EQ(VadoZavu::UID(), uid);
	EXPECT_EQ(VadoZavu::DevID(), device);

	player.Answer("device", "answer");
	std::ofstream(folder.Path() / "platform/device") << "?!";
	player.Start({});
	EXPECT_TRUE(player.HasManagers()) << "a damaged id is made up anew, without waiting for the kit";
	EXPECT_EQ(player.Errors(), Lines{});

	std::ofstream(folder.Path() / "platform/account") << "../elsewhere"; // an id names the folder of the saves
	player.Start({});
	player.Wait(0.5);
	EXPECT_EQ(VadoZavu::UID(), "");
	// An id with a path in it would lead out of the folder of the saves, so it is refused: the id
	// stays empty and the player sees a notice.
	EXPECT_TRUE(player.TryFind("SavesNoticeWin"));
}

TEST_F(PlatformTest, OnlyAChangeOfAccountInTheAccountCentreEndsTheGame) {
	VadoZavu::UIMgr().ShowWindow<Main::SettingsPresenter>();
	engine::ui::Element &button = player.Find("SettingsWin/btn_account"); // hidden from players
	// Sent directly, since a hidden button cannot be tapped.
	button.onClick.Send();
	Tap("TrialSheetWin/btn_ok");
	EXPECT_EQ(Reports("track account_operation"), Lines{R"(track account_operation {"operation_type":""})"});

	SlowStore &store = Install<SlowStore>(Platform::Ins().game);
	button.onClick.Send();
	store.account.onError(7, "no connection");
	store.account.onEvent("EVENT_BIND_EMAIL");
	player.Wait(0.5);
	// The first visit gave one report and the binding gives the second; the error adds none.
	EXPECT_EQ(Reports("track account_operation").size(), 2u);
	EXPECT_FALSE(IsShown("ConfirmDialogWin"));
	store.account.onEvent("EVENT_SWITCH_EMAIL");
	player.Wait(0.5);
	EXPECT_TRUE(IsShown("ConfirmDialogWin"));
}

TEST_F(PlatformTest, EventsCarryTheirPayloadAndFreshCommonProperties) {
	player.SetWallTime(1'800'000'000);
	// The handler is called directly, as no real pause or resume happens here. The clock is set
	// first because OnResume starts the time that is measured.
	SDKHandler &handler = *player.Engine().world.Find(SDKHandler::NAME)->Get<SDKHandler>();
	handler.OnResume();
	const int before = player.Engine().preferences.GetInt("online_time");
	Main::SimDataManager &items = Main::SimDataManager::Ins();
	const int gold = items.ChangeResItemNum(Main::GameConfig::Gold, 77, "test");

	player.SetWallTime(1'800'000'120.5);
	handler.OnPause();
	// In whole seconds the first pause comes after 120 and the second after 121; only the second
	// is long enough to count as a log-out.
	EXPECT_EQ(Reports("track acc_logout").size(), 0u);
	player.SetWallTime(1'800'000'121.5);
	handler.OnPause();
	EXPECT_EQ(Reports("track acc_logout").size(), 1u);
	// The short pause used up nothing: the time runs from the resume, so 121 seconds are added and
	// not 1.
	EXPECT_EQ(Reports(R"(super {"online_time")").back(), fmt::format(R"(super {{"online_time" :{}}})", before + 121));
	EXPECT_EQ(Reports(R"(super {"gold")").back(), fmt::format(R"(super {{"gold" :{}}})", gold));

	// The three ids differ, so a mix-up between the kit's, the game's and the store's would show
	// in the line below.
	TAUtils::TrackRecharge({7.99, "USD", "kit", "game", "store", 1}, 3);
	EXPECT_EQ(player.Reports().back(),
			  R"(track recharge {"transaction_id":"kit","cp_order_id":"game","receipt":"store","goods_id":"3",)"
			  R"("price":7.99,"currency":"USD","paychannel":"google","goods_type":"caromhold.lantern_card_30_days",)"
			  R"("goods_name":"Lantern card 30 days","environment":1})");
	EXPECT_EQ(TASDK::OneJson("frid", "a\"b"), R"({"frid" :"a\"b"})");
}

TEST_F(PlatformTest, EveryRunReportsTheEndOfLoadingAndOnlyTheFirstARegistration) {
	// The second run finds what the first one saved, so no registration is reported again. The
	// reports begin anew with each start, or the loading end would be counted twice.
	for (const size_t registrations : {1, 0}) {
		Main::LoadingWinTool::Ins().SetProgress(100);
		player.Wait(4);
		EXPECT_EQ(Reports("track start_game_loading_end").size(), 1u);
		EXPECT_EQ(Reports("campaign_event fb_mobile_complete_registration").size(), registrations);
		player.Start({});
	}
}

TEST_F(PlatformTest, OnlyTheGamesOwnLinksNameAnAdvert) {
	const auto tagged = [](const char *tag, const char *link) {
		return fmt::format(R"(track set_ad_tag {{"ad_tag":"{}","ad_tag_base64":"{}"}})", tag, engine::ToBase64(link));
	};
	// The first three are ignored. Scheme and host match in any case and are reported in small
	// letters, while the path keeps its capitals. The part after the question mark stays out of
	// the tag, and a link without a path still counts, with an empty tag.
	for (const char *link : {"", "nonsense", "https://jxvr/tag", "JXVR://Open/Spring/2?from=a/b", "jxvr://open"})
		TAUtils::TrackAdTag(link);
	EXPECT_EQ(Reports("track set_ad_tag"),
			  (Lines{tagged("Spring/2", "jxvr://open/Spring/2?from=a/b"), tagged("", "jxvr://open/")}));
}

TEST_F(PlatformTest, TheLatencyProbeOutlivesAPingWithoutAnEcho) {
	SlowNetwork &network = Install<SlowNetwork>(Platform::Ins().network);
	const auto pass = [&](int seconds) {
		// Steps of one second take the place of real waiting.
		for (int second = 0; second < seconds; ++second)
			player.Engine().Step(1);
	};
	PSSDK::UpdateNTL("192.0.2.1", 60);
	pass(71);
	// The first ping got no echo, yet a second one went out within 71 seconds.
	ASSERT_EQ(network.pings.size(), 2u);
	network.pings[0](9000); // too late to count
	network.pings[1](35);
	pass(59);
	EXPECT_EQ(Reports("latency"), Lines{"latency 35 192.0.2.1"});
	// After an echo the next ping keeps its distance: none goes out in the next 59 seconds, one
	// does by the 62nd.
	EXPECT_EQ(network.pings.size(), 2u);
	pass(3);
	EXPECT_EQ(network.pings.size(), 3u);
}

TEST_F(PlatformTest, TheDesktopLooksAnAddressUpBesideTheGame) {
	// The list is a parameter and not a capture, because the lambda object is gone once this
	// statement ends, while the coroutine may still be waiting.
	[](Lines &found) -> engine::Task<> {
		const std::optional<std::string> address = co_await PSSDK::GetIp("127.0.0.1");
		found.push_back(address.value_or("none"));
	}(heard);
	// The lookup runs in real time beside the frames, so the loop really sleeps, for at most 2000
	// times 5 ms, or ten seconds.
	for (int tries = 0; tries < 2000 && heard.empty(); ++tries) {
		std::this_thread::sleep_for(std::chrono::milliseconds(5));
		player.Frame();
	}
	EXPECT_EQ(Heard(), Lines{"127.0.0.1"});
}

TEST_F(PlatformTest, NotEvenADevelopersLogHoldsTheAccountOrTheDevice) {
	player.Start({{"IsOpenGM", true}});
	// With an empty log the loop below would pass without checking a line. An empty id could not
	// slip through, as it is found at the start of any line.
	ASSERT_FALSE(player.Log().empty());
	for (const std::string &line : player.Log())
		for (const std::string &id : {VadoZavu::UID(), VadoZavu::DevID()})
			EXPECT_EQ(line.find(id), line.npos) << line;
}

TEST_F(PlatformTest, TheHubTellsWhatIsHeldAgainstAnAccountAndOpensOnlyForALimitedOne) {
	const std::tuple<int, const char *, bool> cases[] = {
		{1, "Abnormal_Account_02", false}, {3, "Abnormal_Account_04", false}, {4, "Abnormal_Account_04", true}};
	for (const auto &[status, text, opens] : cases) {
		SCOPED_TRACE(status);
		StartSlowly();
		// Has to be set in the gap before the hub is entered, which is where the status is read.
		HotFixManager::Ins().SetSysInitConfig({.user_data_status = status});
		player.Wait(4);
		EXPECT_EQ(player.Find("ConfirmDialogWin/title_content").ShownText(), Main::Tr(text));
		EXPECT_FALSE(IsShown("CityWin"));
		Tap("ConfirmDialogWin/btn_confirm");
		player.Wait(2);
		EXPECT_TRUE(player.HasScene());
		EXPECT_EQ(IsShown("CityWin"), opens);
		// A refused account stays on the loading window without music, but the scene goes on
		// running.
		EXPECT_EQ(IsShown("LoadingNewWin"), !opens);
		EXPECT_EQ(player.Engine().audio.Playing(engine::AudioLayer::Music).empty(), !opens);
	}
	EXPECT_EQ(player.Errors(), Lines{"限制联网"}) << "only the mailbox is refused";
}

TEST_F(PlatformTest, TheHubIsEnteredAgainBehindTheCurtainAndAsksForOldOrdersOnce) {
	StartSlowly();
	// Installed before the hub is reached, so that the first request for old orders is counted.
	SlowStore &store = Install<SlowStore>(Platform::Ins().game);
	for (int frame = 0; frame < 400; ++frame) {
		player.Frame();
		ASSERT_FALSE(IsShown("SwitchSceneWin")) << "the loading window covers the first entry";
	}
	EXPECT_EQ(store.askedForOldOrders, 1);

	auto &reopen = player.Game().config.OpenSimState;
	// A request for the next entry to the hub. It is used up there, so a later entry would not
	// open the same place again.
	reopen = Main::SystemDefine::OpenSimState::Relic;
	VadoZavu::SceneMgr().LoadScene<Main::MainScene>();
	// Caught in the middle of the change: the curtain is closed and the old hub is gone, but the
	// new one is not yet shown.
	player.Wait(0.15);
	EXPECT_TRUE(IsShown("SwitchSceneWin"));
	EXPECT_FALSE(IsShown("CityWin"));
	player.Wait(1);
	EXPECT_FALSE(IsShown("SwitchSceneWin"));
	EXPECT_TRUE(IsShown("CityWin") && IsShown("MainLevelWin") && IsShown("MainTagWin"));
	EXPECT_EQ(reopen, Main::SystemDefine::OpenSimState::Default);
	// The second entry does not ask again, or an order still being delivered could be handed out
	// twice.
	EXPECT_EQ(store.askedForOldOrders, 1);
	EXPECT_EQ(player.Errors(), Lines{});
}
