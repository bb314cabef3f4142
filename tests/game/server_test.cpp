#include <chrono>
#include <regex>

#include <fmt/ranges.h>

#include "data/build_keys.h"
#include "data/records/local_data_manager.h"
#include "data/records/server_data_manager.h"
#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "engine/storage/database.h"
#include "player/version/version_manager.h"
#include "services/server/chess_service.h"
#include "services/server/combat_match_service.h"
#include "services/server/feedback_service.h"
#include "services/server/gift_code_service.h"
#include "services/server/mail_service.h"
#include "services/server/read_answer.h"
#include "services/server/service_manager.h"
#include "services/server/version_update_service.h"
#include "spare/crusade_service.h"
#include "tests/support/game_server.h"
#include "tests/support/game_test.h"
#include "tests/support/zip_writer.h"

using namespace JXLite;
using namespace Main;
using Answer = GameServer::Answer;
using engine::Task;
namespace fs = std::filesystem;

namespace {

const std::string GiftPath = "/api/giftCode/verify", SavePath = "/api/data/saveData", TimePath = "/api/data/time";

class Purse : public DataBlock {
public:
	Purse() : DataBlock("Purse") {}
	Property<int> Coins{*this, "Coins"};
};

template <class T> T &Client() {
	return *VadoZavu::ServiceMgr().GetService<T>();
}

class ServerTest : public GameTest {
protected:
	GameServer &server = player.Server();

	void SetUp() override { Start(); }
	void Start(const nlohmann::json &settings = {}) {
		player.Start(settings);
		player.Wait(1);
	}

	// Plays on until the flow has ended; gives its result or throws its failure.
	template <class T> T Finish(const Task<T> &task) {
		const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
		while (!task.IsDone()) {
			if (std::chrono::steady_clock::now() > end)
				throw journeys::Surprise("the flow doesn't end");
			player.Frame();
		}
		return task.operator co_await().await_resume();
	}
	template <class T> double SecondsFor(const Task<T> &task) {
		const double start = player.Engine().clock.Now(engine::TimeKind::Unscaled);
		Finish(task);
		return player.Engine().clock.Now(engine::TimeKind::Unscaled) - start;
	}

	// The latest request, with "#" for its signature and "ME" for who asks.
	std::string Sent(const std::string &path) {
		const auto requests = server.Received("/api" + path);
		if (requests.empty())
			return "nothing";
		std::string text = std::regex_replace(requests.back().text, std::regex("sign=[0-9a-f]{32}"), "#");
		const std::string me = "uid=u1&dev=d1&v=" + VadoZavu::Settings().AppVer;
		if (const size_t at = text.find(me); at != text.npos)
			text.replace(at, me.size(), "ME");
		return requests.back().method + " " + text;
	}
	long Logged(const std::string &words) const {
		return std::ranges::count_if(player.Log(), [&](const std::string &line) { return line.starts_with(words); });
	}
	bool IsTipShown() {
		player.Wait(0.3);
		return !Differs(player, {.words = {"expect", "says"}, .text = "No server within reach"});
	}
};

class ClientsTest : public ServerTest {
protected:
	CrusadeService crusade;

	void SetUp() override {
		Start();
		VadoZavu::SetUID("u1");
		VadoZavu::SetDevID("d1");
	}
};

class UploadTest : public ServerTest {
protected:
	static ServerDataManager &Upload() { return VadoZavu::ServerDBMgr(); }

	// The release environment, whose data key isn't the one that the game begins with.
	void SetUp() override {
		Start({{"APIEnvironment", 1}});
		player.Wait(2);
		Upload().SetEnabled(true);
		Upload().DisableSaveServerFlag();
		player.Wait(5.1); // what start-up has saved is dropped
	}
	void Save(int coins) {
		VadoZavu::DBMgr().Load<Purse>().Coins = coins;
		VadoZavu::DBMgr().CheckSave();
	}
	void SendNow(int coins) {
		Upload().SetSaveEnabled(true);
		Save(coins);
		Upload().SaveImmediately();
		player.Wait(0.1);
	}
	std::vector<int> UploadedCoins() const {
		std::vector<int> coins;
		for (const Json &batch : server.Batches())
			if (batch.at("data").contains("Purse"))
				coins.push_back(Json::parse(batch["data"]["Purse"].get<std::string>()).at("Coins"));
		return coins;
	}
};

}

// Signed requests

TEST_F(ClientsTest, EachRequestHasItsWordsAndItsResult) {
	MailService &mail = Client<MailService>();
	const Mail letter = Finish(mail.GetMails("zh-Hant")).value().at(0);
	EXPECT_EQ(Sent("/mail/get"), "GET #&language=zh-Hant&ME");
	EXPECT_EQ(letter.unique_id, "7-1");
	EXPECT_EQ(letter.items.at(0).item_num, 500);
	EXPECT_EQ(Finish(mail.AwardMail({"a", "b"})).value().at(1).unique_id, "b");
	EXPECT_EQ(Sent("/mail/award"), "POST unique_id_list=a%2Cb&ME&#");
	EXPECT_TRUE(Finish(mail.DelMail({})).value().empty());
	EXPECT_EQ(Sent("/mail/del"), "POST unique_id_list=&ME&#");
	EXPECT_TRUE(Finish(mail.SendLocalMail("f", {1, 2, "c", "t", {{3, 4}}, true})));
	EXPECT_EQ(Sent("/mail/send_local_mail"), "POST aim_frid=f&ts=1&validTS=2&cap=c&txt=t&items=" +
												 engine::UrlEncode(R"([{"item_id":3,"item_num":4}])") +
												 "&canDel=True&ME&#");

	EXPECT_EQ(Finish(Client<CombatMatchService>().Matching("m", 1, 2, 3, 4, 0.7f, 1.3f)).cp, 1200);
	EXPECT_EQ(Sent("/battle/matching"), "GET #&match_uid=m&rank=1&cp=2&wave=3&fail_number=4&lower=0.7&upper=1.3&ME");
	Finish(Client<CombatMatchService>().UploadWaveResult("m", 1, 2, {3, "n", 4, 5, 6, 7, "a"}));
	EXPECT_EQ(Sent("/battle/wave_result"),
			  "POST match_uid=m&wave=7&win=1&fail_number=2&icon=3&uname=n&frame=4&rank=5&cp=6&attrs=a&ME&#");

	ChessService &chess = Client<ChessService>();
	EXPECT_EQ(Finish(chess.GetArea()), 3);
	EXPECT_EQ(Sent("/auto_chess/get_area"), "GET #&ME");
	Finish(chess.SetArea(-1));
	EXPECT_EQ(Sent("/auto_chess/set_area"), "POST area=-1&ME&#");
	EXPECT_EQ(Finish(chess.UpdGroup(5000000000, 2, 3)).rank_value, 900);
	EXPECT_EQ(Sent("/auto_chess/upd"), "POST tag=5000000000&rank_value=2&check_time=3&ME&#");
	const ChessRanking ranking = Finish(chess.GetRankList(1));
	EXPECT_EQ(Sent("/auto_chess/list"), "GET #&tag=1&ME");
	EXPECT_EQ(ranking.rank_list.at(0).rank_value, 5000000000);
	EXPECT_EQ(ranking.area_rank_list.at(0).area, 3);

	Finish(Client<FeedbackService>().Report("a&b=灯 #", ""));
	EXPECT_EQ(Sent("/Feedback/report"), "POST connect_us=a%26b%3D%E7%81%AF%20%23&connect_email=&ME&#");

	EXPECT_EQ(Finish(crusade.GetGroup(1, 2)).value().group, "g1");
	EXPECT_EQ(Sent("/dkRank/init_group"), "GET #&tag=1&lv=2&ME");
	EXPECT_EQ(Finish(crusade.UpdGroup("g", 1, "n", 2, 3, 4, 5)).rank, 2);
	EXPECT_EQ(Sent("/dkRank/upd"), "POST group=g&tag=1&uname=n&icon=2&frame=3&rank_value=4&check_time=5&ME&#");
	EXPECT_EQ(Finish(crusade.GetRankList("g", 1)).value().rank_list.at(0).name, "Moth");
	EXPECT_EQ(Sent("/dkRank/list"), "GET #&group=g&tag=1&ME");
	Finish(crusade.ClearUserData());
	EXPECT_EQ(Sent("/dkRank/gm_clear_user_data"), "POST ME&#");
	EXPECT_EQ(player.Errors(), std::vector<std::string>());
}

TEST_F(ClientsTest, ARequestIsSignedForItsEnvironmentAndSaysOnlyWhatIsKnown) {
	EXPECT_THROW(Finish(crusade.Get("/giftCode/verify", {{"uid", "another"}})), std::invalid_argument);
	EXPECT_EQ(Sent("/giftCode/verify"), "nothing");

	Start({{"APIEnvironment", 1}, {"IsCheckVersion", false}, {"AppVer", "9.0"}});
	VadoZavu::SetUID("");
	VadoZavu::SetDevID("");
	EXPECT_EQ(Finish(Client<GiftCodeService>().Verify("A")).size(), 1u);
	EXPECT_EQ(Sent("/giftCode/verify"), "GET #&code=A&v=9.0");

	Start({{"APIEnvironment", 1}, {"API_HOST_RELEASE", server.Url("")}});
	EXPECT_THROW(Finish(Client<GiftCodeService>().Verify("A")), ServerException) << "the QA server has another salt";
}

TEST_F(ClientsTest, AnAnswerIsDataOrAFailureOfItsKind) {
	const std::pair<std::string, std::string> cases[] = {
		{R"({"status": "success", "data": {"area": 3}})", R"({"area":3})"},
		{R"({"status": "success", "data": null})", "null"},
		{R"({"status": "fail", "data": {"error_code": 70001, "error": "x"}})", "refused 70001"},
		{R"({"status": "ok", "data": 1})", "[ServerError]: "},
		{R"({"status": "fail", "data": {"error": "x"}})", "[NetworkError]: "},
		{R"({"status": "success"})", "[NetworkError]: "},
		{R"({"status": 1, "data": 1})", "[NetworkError]: "},
		{"<html>", "[NetworkError]: "},
		{R"({"status": "success", "data": )" + std::string(200000, '[') + std::string(200000, ']') + "}",
		 "[NetworkError]: "},
	};
	for (const auto &[body, expected] : cases) {
		server.SetAnswer(GiftPath, {.body = body});
		std::string outcome;
		try {
			outcome = Finish(crusade.Get("/giftCode/verify")).dump();
		} catch (const ServerException &refusal) {
			outcome = fmt::format("refused {}", refusal.ErrorCode);
		} catch (const std::exception &failure) {
			outcome = failure.what();
		}
		EXPECT_TRUE(outcome.starts_with(expected)) << body << " gives " << outcome;
	}
	EXPECT_EQ(server.Received(GiftPath).size(), std::size(cases)) << "an answer is never asked for again";
}

TEST_F(ClientsTest, TestersReadWhatIsSaidWithoutItsSecretsAndPlayersNothing) {
	const std::string uid = "player-8817-moth", device = "device-5521-lamp";
	const Json said = {{"uid", uid}, {"token", "open-sesame"}, {"friends", {{{"frid", 7340021}}}}, {"area", 3}};
	const auto readWhileTalking = [&](int environment) {
		Start({{"APIEnvironment", environment}, {"IsCheckVersion", false}});
		VadoZavu::SetUID(uid);
		VadoZavu::SetDevID(device);
		const size_t before = player.Log().size();
		server.SetAnswer("/api/auto_chess/get_area", Answer::Success(said));
		EXPECT_EQ(Finish(Client<ChessService>().GetArea()), 3);
		Finish(Client<CombatMatchService>().Matching("match-6609-fire", 1, 2, 3, 4, 0.7f, 1.3f));
		server.SetAnswer("/patch.zip", {.body = "open-sesame"});
		Finish(crusade.Download(server.Url("/patch.zip?key=open-sesame"), folder.Path() / "patch.zip"));
		server.SetAnswer("/api/auto_chess/set_area", {.body = "<p>" + uid + " has no area</p>"});
		EXPECT_THROW(Finish(Client<ChessService>().SetArea(17)), HttpRequestException);
		return fmt::format("{}", fmt::join(player.Log().begin() + before, player.Log().end(), "\n"));
	};
	const std::string log = readWhileTalking(0);
	const auto isRead = [&](std::string_view words) { return log.find(words) != log.npos; };
	for (const char *open : {"GET /qa/api/auto_chess/get_area", R"("area":3)", "wave=3", R"("cp":1200)",
							 "GET /qa/patch.zip", "POST /qa/api/auto_chess/set_area area=17"})
		EXPECT_TRUE(isRead(open)) << open << " isn't in\n" << log;
	const std::string sign = server.Received("/api/battle/matching").back().text.substr(5, 32);
	for (const std::string_view secret : std::initializer_list<std::string_view>{
			 uid, device, sign, "open-sesame", "7340021", "match-6609-fire", GetBuildKeys().qaApp})
		EXPECT_FALSE(isRead(secret)) << secret << " is in\n" << log;
	EXPECT_EQ(readWhileTalking(1), "");
}

// Failures are told in players' logs too, which are shown around.
TEST_F(ClientsTest, NoFailureQuotesAnAnswer) {
	const size_t before = player.Log().size();
	for (const char *body : {R"({"status": "open-sesame", "data": 1})",
							 R"({"status": "fail", "data": {"error_code": 7, "error": "open-sesame is barred"}})",
							 R"({"status": "success", "data": {"token": "open-sesame)",
							 R"({"status": "success", "data": {"friend": 7340021e999}})"}) {
		server.SetAnswer("/api/mail/get", {.body = body});
		EXPECT_FALSE(Finish(Client<MailService>().GetMails("en"))) << body;
	}
	server.SetAnswer("/api/data/loadData", {.body = R"({"code": 7, "data": "open-sesame"})"});
	EXPECT_FALSE(Finish(VadoZavu::ServerDBMgr().LoadData()).isRestored);
	VadoZavu::DBMgr().ResaveData(R"({"db_name": "open-sesame)");
	VadoZavu::DBMgr().SyncToDB(
		{{"data", {{"Cut", R"({"Token": "open-sesame)"}, {"Old", R"({"Token": "open-sesame"})"}}}});

	const auto log = fmt::format("{}", fmt::join(player.Log().begin() + before, player.Log().end(), "\n"));
	EXPECT_EQ(player.Errors().size(), 4u);
	for (const std::string_view secret : {"open-sesame", "7340021"})
		EXPECT_EQ(log.find(secret), log.npos) << secret << " is in\n" << log;
}

TEST_F(ClientsTest, AMemberOfTheWrongKindIsAFailure) {
	for (const char *data :
		 {R"({"rank_value": 1.5, "rank": 1})", R"({"rank_value": "1", "rank": 1})", R"({"rank_value": 1})"}) {
		server.SetAnswer("/api/auto_chess/upd", Answer::Success(Json::parse(data)));
		EXPECT_ANY_THROW(Finish(Client<ChessService>().UpdGroup(1, 2, 3))) << data;
	}
	server.SetAnswer("/api/dkRank/upd", Answer::Success({{"rank_value", 8}}));
	EXPECT_EQ(Finish(crusade.UpdGroup("g", 1, "n", 2, 3, 4, 5)).rank_value, 8) << "as far as it was read";

	server.SetAnswer("/api/battle/matching", Answer::Success({{"cp", 5}, {"uname", nullptr}, {"news", true}}));
	EXPECT_EQ(Finish(Client<CombatMatchService>().Matching("m", 1, 2, 3, 4, 1, 1)).cp, 5);
}

// The player's watchdog ends this test when the list takes as long as it once did.
TEST_F(ClientsTest, ALongAnswerIsReadAtOnceAndABottomlessOneRefused) {
	std::string letters = "[0";
	for (int i = 0; i < 300'000; ++i)
		letters += R"(,{"text":"[[[\"[["})";
	EXPECT_EQ(ParseAnswer(letters + "]").size(), 300'001u);
	EXPECT_THROW(ParseAnswer(std::string(100'000, '[')), std::exception);
}

TEST_F(ClientsTest, ANumberBeyondMeasureIsTheLargestOrSmallest) {
	server.SetAnswer(GiftPath, {.body = R"({"status": "success", "data": {"items": [
		{"item_id": 100001, "item_num": 5000000000}, {"item_id": 100001, "item_num": 100000000000000000000},
		{"item_id": 100001, "item_num": -5000000000}, {"item_id": 100002, "item_num": 50}]}})"});
	std::vector<int> counts;
	for (const Item &item : Finish(Client<GiftCodeService>().Verify("A")))
		counts.push_back(item.item_num);
	constexpr int most = std::numeric_limits<int>::max(), least = std::numeric_limits<int>::min();
	EXPECT_EQ(counts, (std::vector{most, most, least, 50}));
}

TEST_F(ClientsTest, ALetterThatCannotBeReadHidesNoOther) {
	server.SetAnswer("/api/mail/get", {.body = R"({"status": "success", "data": {"mail_list": [
		{"unique_id": "a"}, {"unique_id": "b", "status": "new"}, {"unique_id": "c"}]}})"});
	const std::vector<Mail> letters = Finish(Client<MailService>().GetMails("en")).value();
	ASSERT_EQ(letters.size(), 2u);
	EXPECT_EQ(letters[1].unique_id, "c");
}

TEST_F(ClientsTest, EachClientKnowsWhichFailuresItKeeps) {
	server.SetAnswer("/api/mail/send_local_mail", Answer::Fail(1, "no"));
	server.SetAnswer("/api/dkRank/list", Answer::Fail(1, "no"));
	EXPECT_FALSE(Finish(Client<MailService>().SendLocalMail("f", {})));
	EXPECT_FALSE(IsTipShown());
	EXPECT_THROW(Finish(crusade.GetRankList("g", 1)), ServerException);

	server.SetOff(true);
	EXPECT_FALSE(Finish(Client<VersionUpdateService>().SysInit()));
	EXPECT_FALSE(Finish(Client<MailService>().SendLocalMail("f", {})));
	EXPECT_TRUE(IsTipShown());
	EXPECT_TRUE(player.Errors().empty());
	EXPECT_FALSE(Finish(Client<MailService>().GetMails("en")));
	EXPECT_FALSE(Finish(crusade.GetRankList("g", 1)));
	EXPECT_EQ(Logged("[NetworkError]: "), 3);
	EXPECT_EQ(player.Errors().size(), 2u);
}

TEST_F(ClientsTest, ASilentServerIsGivenFourTimesSixSecondsEvenInAPause) {
	player.Engine().clock.timeScale = 0;
	server.SetAnswer("/api/mail/get", {.isSilent = true});
	EXPECT_NEAR(SecondsFor(Client<MailService>().GetMails("fr")), 4 * 6 + 3 * 2, 0.2);
	const auto isOurs = [](const auto &request) { return request.text.find("language=fr") != std::string::npos; };
	EXPECT_EQ(std::ranges::count_if(server.Received("/api/mail/get"), isOurs), 4); // the hub asks as well, in English
}

TEST_F(ClientsTest, ABarredAccountSendsNothing) {
	server.SetAnswer("/api/config/sys_init", Answer::Success({{"user_data_status", 4}, {"hot_fix", {{"version", 2}}}}));
	EXPECT_EQ(Sent("/config/sys_init"), "nothing") << "start-up doesn't ask";
	const SysInitConfig config = Finish(Client<VersionUpdateService>().SysInit()).value();
	EXPECT_EQ(config.hot_fix.value().version, 2);
	HotFixManager::Ins().SetSysInitConfig(config);
	EXPECT_THROW(Finish(Client<GiftCodeService>().Verify("A")), LimitNetException);
	EXPECT_EQ(Sent("/giftCode/verify"), "nothing");
}

TEST_F(ClientsTest, StoppingCancelsOnlyAClientsLatestRequest) {
	ServiceManager &services = VadoZavu::ServiceMgr();
	const Task<int> first = Client<ChessService>().GetArea(), second = Client<ChessService>().GetArea();
	services.CreateService<ChessService>(); // the one that is there stays
	services.Stop();
	EXPECT_EQ(Finish(first), 3);
	EXPECT_THROW(Finish(second), engine::Cancelled);
	EXPECT_EQ(services.GetService<ServiceBase>(), &Client<VersionUpdateService>());
	EXPECT_EQ(services.GetService<CrusadeService>(), nullptr);
}

TEST_F(ServerTest, WithoutAServerEverythingIsOverAtOnceAndWithoutAWord) {
	Start({{"API_HOST_QA", ""}, {"API_HOST_RELEASE", ""}, {"VersionCdn", ""}});
	const size_t lines = player.Log().size();
	const long frame = player.Engine().clock.Frame();
	EXPECT_TRUE(Finish(VersionManager::Ins().CheckVersion()));
	EXPECT_NEAR(Finish(VadoZavu::ServerTimeAsync()), player.Engine().clock.WallNow(), 2);
	EXPECT_TRUE(Finish(Client<MailService>().GetMails("en")).value().empty());
	EXPECT_FALSE(Finish(Client<MailService>().AwardMail({"a"})));
	EXPECT_FALSE(Finish(Client<MailService>().SendLocalMail("f", {})));
	EXPECT_THROW(Finish(Client<ChessService>().GetRankList(1)), HttpRequestException);
	EXPECT_FALSE(Finish(VadoZavu::ServerDBMgr().LoadData()).isRestored);
	Finish(VadoZavu::ServerDBMgr().DeleteData());
	EXPECT_EQ(player.Engine().clock.Frame(), frame);
	EXPECT_EQ(player.Log().size(), lines);
	EXPECT_FALSE(IsTipShown());
}

TEST_F(ServerTest, TestIdsCountInQaAlone) {
	const std::string own = VadoZavu::UID(), device = VadoZavu::DevID();
	player.Engine().preferences.SetText("GM_TEST_USERID", "tester");
	player.Frame();
	Start({{"APIEnvironment", 0}});
	EXPECT_EQ(VadoZavu::UID(), "tester");
	EXPECT_EQ(VadoZavu::DevID(), device);
	Start({{"APIEnvironment", 1}});
	EXPECT_EQ(VadoZavu::UID(), own);
}

// The table patch

TEST_F(ServerTest, APatchIsAppliedWholeOrNotAtAll) {
	const auto publish = [&](int version, const std::vector<ZipEntry> &entries) {
		const TemporaryFolder workshop;
		WriteZip(workshop.Path() / "patch.zip", entries);
		const std::string bytes = engine::ReadFile(workshop.Path() / "patch.zip").value();
		server.SetAnswer("/patch.zip", {.body = bytes});
		return HotFixConfig{engine::Md5Hex(bytes), server.Url("/patch.zip"), version};
	};
	const fs::path hotfix = HotFixManager::Folder();
	HotFixConfig patch = publish(3, {{"Old.bytes", "old"}});
	Finish(HotFixManager::CheckAndDownloadTableZip(patch));
	EXPECT_EQ(engine::ReadFile(hotfix / "Old.bytes"), "old");
	EXPECT_EQ(HotFixManager::HotFixVersion(), 3);

	patch.version = 4;
	Finish(HotFixManager::CheckAndDownloadTableZip(patch));
	EXPECT_EQ(HotFixManager::HotFixVersion(), 4);
	EXPECT_EQ(server.Received("/patch.zip").size(), 1u) << "the archive was there already";

	Finish(HotFixManager::CheckAndDownloadTableZip(publish(5, {{"New.bytes", "new"}})));
	EXPECT_TRUE(fs::exists(hotfix / "New.bytes"));
	EXPECT_FALSE(fs::exists(hotfix / "Old.bytes"));

	patch = publish(6, {{"Forged.bytes", "forged"}});
	patch.md5 = engine::Md5Hex("another");
	Finish(HotFixManager::CheckAndDownloadTableZip(patch));
	EXPECT_FALSE(fs::exists(hotfix));
	Finish(HotFixManager::CheckAndDownloadTableZip(publish(7, {{"Fine.bytes", ""}, {"../outside", ""}})));
	EXPECT_FALSE(fs::exists(hotfix) || fs::exists(hotfix.string() + ".new") || fs::exists(folder.Path() / "outside"));
	EXPECT_EQ(HotFixManager::HotFixVersion(), 5);
	EXPECT_EQ(player.Errors().size(), 2u);
}

// The clock and the saves

TEST_F(ServerTest, OnlyAGoodAnswerSetsTheTime) {
	player.Engine().clock.timeScale = 0;
	server.SetAnswer(TimePath, {.body = R"({"code": 0, "data": {"ts": 1800000000999}})"});
	EXPECT_EQ(Finish(VadoZavu::ServerTimeAsync()), 1800000000);
	for (const char *body : {R"({"code": 7, "data": {"ts": 1000}})", R"({"code": 0})", "noon"}) {
		server.SetAnswer(TimePath, {.body = body});
		EXPECT_NEAR(Finish(VadoZavu::ServerTimeAsync()), player.Engine().clock.WallNow(), 2) << body;
	}
	server.SetAnswer(TimePath, {.isSilent = true});
	EXPECT_NEAR(SecondsFor(VadoZavu::ServerTimeAsync()), 6, 0.1);
	EXPECT_EQ(Logged("GetServerTime Timeout."), 1);
}

TEST_F(UploadTest, ABatchIsBuiltAndDropped) {
	Upload().SetEnabled(false);
	Save(1);
	Upload().SaveImmediately();
	player.Wait(6);
	EXPECT_GT(Upload().QueuedCount(), 0u) << "no batches in a battle";
	Upload().SetEnabled(true);
	player.Frame();
	EXPECT_EQ(Upload().QueuedCount(), 0u);

	Save(2);
	player.Wait(4.9);
	EXPECT_GT(Upload().QueuedCount(), 0u);
	player.Wait(0.15);
	EXPECT_EQ(Upload().QueuedCount(), 0u);
	EXPECT_TRUE(Upload().CheckSaving());
	EXPECT_TRUE(server.Received(SavePath).empty());
}

TEST_F(UploadTest, ABatchHoldsEachRecordsLastTextAndComesBackAsARestore) {
	EXPECT_EQ(Finish(Upload().LoadData()).code, 1001);
	Save(1);
	SendNow(2);
	EXPECT_EQ(UploadedCoins(), std::vector{2});
	EXPECT_FALSE(Upload().CheckSaving());
	const Json batch = server.Batches().at(0);
	std::string members;
	for (const auto &member : batch.items())
		members += member.key() + " ";
	EXPECT_EQ(members, "uid v dev ts os dv data ");
	EXPECT_EQ(batch["uid"], VadoZavu::UID());

	Finish(Upload().SaveAllToServer());
	player.Wait(0.1);
	EXPECT_EQ(UploadedCoins(), (std::vector{2, 2}));

	Upload().SetSaveEnabled(false);
	Save(3);
	Start({{"APIEnvironment", 1}});
	EXPECT_TRUE(Finish(Upload().LoadData()).isRestored);
	EXPECT_EQ(VadoZavu::DBMgr().Load<Purse>().Coins, 2);

	const fs::path saves = folder.Path() / VadoZavu::UID();
	player.Stop();
	const std::string row = engine::Database(saves).Read("Purse", 0).value();
	EXPECT_TRUE(engine::DecryptAesEcb(engine::FromBase64(row), GetBuildKeys().releaseData).starts_with("{"));
}

TEST_F(UploadTest, AFailedBatchIsQueuedAgainBehindWhatIsNewer) {
	for (const bool isSavedMeanwhile : {false, true}) {
		const size_t before = server.Received(SavePath).size();
		server.SetAnswer(SavePath, {.status = 500});
		SendNow(1);
		if (isSavedMeanwhile)
			Save(2);
		player.Wait(10);
		EXPECT_EQ(server.Received(SavePath).size() - before, 4u) << "and no other batch meanwhile";
		server.AnswerAsUsual(SavePath);
		player.Wait(11);
	}
	EXPECT_EQ(UploadedCoins(), (std::vector{1, 2}));
}

TEST_F(UploadTest, TheServerMayAskForARecordAgainOrSendThePlayerAway) {
	server.SetAnswer(SavePath, {.body = R"({"code": 1004, "data": "{\"db_name\": [\"Purse\"]}"})"});
	SendNow(1);
	server.AnswerAsUsual(SavePath);
	player.Wait(5.1);
	EXPECT_EQ(UploadedCoins(), std::vector{1});

	server.SetAnswer(SavePath, {.body = R"({"code": 1002})"});
	SendNow(2);
	EXPECT_EQ(player.Engine().preferences.GetText("GAME_SETTING_LOAD_SERVER"), "true");
	server.AnswerAsUsual(SavePath);
	SendNow(3);
	EXPECT_EQ(UploadedCoins(), std::vector{1});
}

TEST_F(UploadTest, AWipeAsksTheServerFirstAndGoesOnWithoutIt) {
	const fs::path saves = folder.Path() / VadoZavu::UID();
	server.SetAnswer(SavePath, {.status = 500});
	SendNow(1);
	server.AnswerAsUsual(SavePath);
	server.SetAnswer("/api/data/deleteData", {.isSilent = true});
	const Task<> wipe = VadoZavu::DBMgr().CleanAll();
	player.Wait(5.9);
	EXPECT_EQ(Sent("/data/deleteData"), "GET uid=" + VadoZavu::UID() + "&v=1");
	EXPECT_TRUE(fs::exists(saves));
	EXPECT_NEAR(SecondsFor(wipe), 0.3, 0.1);
	EXPECT_FALSE(fs::exists(saves));
	EXPECT_TRUE(UploadedCoins().empty()) << "no retry brings the saves back";

	player.Wait(0.5);
	EXPECT_TRUE(player.TryFind("ConfirmDialogWin")) << "the game says goodbye";
}
