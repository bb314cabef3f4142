// The mailbox's rules, and what letters and feedback must not be able to do.
#include "account/mail/mail_manager.h"

#include "account/developer/gm_tools.h"
#include "account/mail/mail_text.h"
#include "account/mail/mail_window.h"
#include "account/sent_rewards.h"
#include "account/support/feedback_window.h"
#include "engine/ui/text_input.h"
#include "player/items/sim_data_manager.h"
#include "player/time/time_tools.h"
#include "tests/support/game_server.h"
#include "tests/support/game_test.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using GameConfig::Diamond;

namespace {

class MailTest : public GameTest {
protected:
	static MailManager &Mailbox() { return MailManager::Ins(); }
	static int Diamonds() { return SimDataManager::Ins().GetResItemNum(Diamond); }

	// The answer to a refresh arrives later, so a second passes before the list is read.
	std::vector<Mail> Fetch() {
		Mailbox().RefreshMailList();
		player.Wait(1);
		return Mailbox().GetUnexpiredMails();
	}
	// The server is asked for before the game starts, and three seconds pass before a test uses
	// the mailbox.
	GameServer &GoOnline() {
		GameServer &server = player.Server();
		player.Start({});
		player.Wait(3);
		return server;
	}
	// The window gets the letter as the test passes it, which may be outdated or changed compared
	// with the mailbox.
	void Open(const Mail &mail) {
		VadoZavu::UIMgr().ShowWindow<MailPresenter>(Args(mail));
		player.Wait(0.5);
	}
	// Raises the event of the button directly, so two clicks can follow each other without a frame
	// in between.
	void Click(const std::string &path) { player.Find(path).onClick.Send(); }
};

}

TEST_F(MailTest, ALocalLetterPaysOnceOutlastsARestartAndCanBeDeleted) {
	Mailbox().CreateLocalMailFromID(1, {{Diamond, 70}}, {42});
	// There is no letter 999, so this must add nothing, and the list below has one entry.
	Mailbox().CreateLocalMailFromID(999, {});
	const std::vector<Mail> mails = Fetch();
	ASSERT_EQ(mails.size(), 1u);
	EXPECT_TRUE(mails[0].txt.find("number 42") != std::string::npos);
	Open(mails[0]);
	Click("MailWin/btn_receive");
	player.Wait(2);
	EXPECT_EQ(Diamonds(), 70);
	EXPECT_EQ(VadoZavu::UIMgr().GetWindowWithName("Waitting"), nullptr);

	player.Start({});
	EXPECT_EQ(Fetch().at(0).status, MailManager::ClaimedStatus);
	// This old copy still looks unclaimed. The claim has to go by what the mailbox knows, so the
	// diamonds stay at 70.
	Open(mails[0]); // as it was before the claim
	Click("MailWin/btn_receive");
	EXPECT_EQ(Diamonds(), 70);
	Mailbox().DelMail({mails[0].unique_id});
	EXPECT_TRUE(Fetch().empty());
}

TEST_F(MailTest, ALocalLetterGoesWhenItsTimeIsUp) {
	const int64_t now = CommonTools::GetUtcTimeStamp();
	Mailbox().CreateLocalMail({.cap = "brief", .ts = 2, .valid_ts = now + 5});
	Mailbox().CreateLocalMail({.cap = "lasting", .ts = 1, .forever = true});
	EXPECT_EQ(Fetch().at(1).cap, "brief");
	// Together with the second in Fetch, seven seconds have passed and the limit of five is over.
	// The letter has to go without another refresh.
	player.Wait(6);
	ASSERT_EQ(Mailbox().GetUnexpiredMails().size(), 1u);
	Mailbox().AddSeenMail(Mailbox().GetUnexpiredMails()[0].unique_id);
	// Marking the letter as seen doesn't clear the dot at once. It goes with the next fetch.
	EXPECT_TRUE(Mailbox().CheckRedDot());
	Fetch();
	EXPECT_FALSE(Mailbox().CheckRedDot());
}

TEST_F(MailTest, RefreshesThatOverlapBringEachLetterOnce) {
	GoOnline();
	// Two requests are under way before the first answer, and Fetch adds a third. The two letters
	// must still not be listed twice.
	Mailbox().SendLimitNetMail();
	Mailbox().RefreshMailList();
	EXPECT_TRUE(Mailbox().GetUnexpiredMails().empty());
	EXPECT_EQ(Fetch().size(), 2u);
}

TEST_F(MailTest, AClaimPaysBeforeTheMailboxIsFetchedAgainAndOnlyOnce) {
	GameServer &server = GoOnline();
	Mail mail = Fetch().at(0);
	// Only this copy gets the reward, so the 5 diamonds come from the letter that the window was
	// given.
	mail.items = {{Diamond, 5}};
	Open(mail);
	// From here on fetching the mailbox gets no answer, so a payment that waited for it would
	// never come. The restart then shows that the 5 diamonds were saved.
	server.SetAnswer("/api/mail/get", {.isSilent = true});
	Click("MailWin/btn_receive");
	Click("MailWin/btn_receive");
	player.Wait(1);
	player.Start({});
	EXPECT_EQ(Diamonds(), 5);
}

TEST_F(MailTest, AClaimHeedsItsOwnStatusAlone) {
	GameServer &server = GoOnline();
	const std::string id = Fetch().at(0).unique_id;
	const auto answer = [&](const std::vector<MailStatus> &statuses) {
		Json data;
		data["mail_status"] = ToJson(statuses);
		server.SetAnswer("/api/mail/award", GameServer::Answer::Success(data));
	};
	const auto claim = [&] {
		const auto flow = Mailbox().AwardMail(id);
		player.Wait(1);
		// Takes the result straight from the finished coroutine. That works only because the
		// second of waiting has let it end.
		return flow.operator co_await().await_resume();
	};
	// The failure of another letter stands first in the answer and must not be taken for this
	// one's.
	answer({{"another", false, 105}, {id, true}});
	EXPECT_TRUE(claim().value().status);
	// The answer doesn't mention our letter, so the claim has no result, although the other one
	// succeeded.
	answer({{"another", true}});
	EXPECT_FALSE(claim());
}

TEST_F(MailTest, AnotherPlayersLetterIsReadInOurLanguage) {
	GameServer &server = GoOnline();
	MailManager::CreateOnlineMailFromID("friend", 2, {}, {"3", "4"});
	player.Wait(1);
	// The letter travels as a text key with its values, joined by "|", which is %7C in the
	// request. The reader's game makes the sentence from it.
	EXPECT_TRUE(server.Received("/api/mail/send_local_mail").at(0).text.find("txt=Letter_2_Text%7C3%7C4&") !=
				std::string::npos);

	// A value too many is ignored. With too few values, or without a key, the text is shown as it
	// came.
	for (const auto &[sent, start] : {std::pair("Letter_2_Text|3|4|5", "Your quarter finished as number 3 "),
									  std::pair("Letter_2_Text|3", "Letter_2_Text|3"), std::pair("|3|4", "|3|4")}) {
		const std::vector<Mail> mails = {{.mail_id = std::string(MailManager::ID_LocalMailID),
										  .cap = "Letter_2_Title",
										  .txt = sent,
										  .forever = true}};
		Json answer;
		answer["mail_list"] = ToJson(mails);
		server.SetAnswer("/api/mail/get", GameServer::Answer::Success(answer));
		EXPECT_TRUE(Fetch().at(0).txt.starts_with(start)) << sent;
	}
}

TEST_F(MailTest, AnAbsurdLetterGrantsOnlyWhatIsKnown) {
	constexpr int huge = std::numeric_limits<int>::max(), randomBox = 108001, hero = 508001;
	// Unknown items and negative amounts are dropped. Gold twice at the largest int must stop at
	// that number instead of overflowing, and boxes and heroes are cut to MostPieces.
	const Mail mail{.cap = std::string(100000, '['),
					.txt = "<img src='x' height='1e9'/>" + std::string(5000000, 'W'),
					.items = {{7, 1},
							  {199999, 1},
							  {Diamond, -5},
							  {GameConfig::Gold, huge},
							  {GameConfig::Gold, huge},
							  {randomBox, huge},
							  {hero, huge}},
					.ts = std::numeric_limits<int64_t>::max(),
					.forever = true};
	EXPECT_EQ(
		SentRewards::Known(mail.items),
		(RewardMap{{GameConfig::Gold, huge}, {randomBox, SentRewards::MostPieces}, {hero, SentRewards::MostPieces}}));
	// A letter whose only item is unknown has nothing to claim.
	EXPECT_FALSE(MailManager::HasUnclaimedItems({.items = {{7, 1}}}));
	EXPECT_LT(MailText::Body(mail).size(), 5000u);
	Mailbox().CreateLocalMail(mail);
	Open(Fetch().at(0));
	Click("MailWin/btn_receive");
	player.Wait(1);
	EXPECT_GT(SimDataManager::Ins().GetResItemNum(GameConfig::Gold), huge / 8) << "as much as a purse holds";
	EXPECT_EQ(player.Errors(), std::vector<std::string>{});
}

// IsDebug must follow the developer setting as well as the code: "#12" works in the last case and
// does nothing where IsOpenGM is false.
TEST_F(MailTest, TheDeveloperCodeWorksOnlyWhenSetAndForDevelopers) {
	const std::tuple<bool, const char *, bool> cases[] = {
		{true, "", false}, {false, "#12", false}, {true, "#12", true}};
	for (const auto &[isDeveloper, code, works] : cases) {
		player.Start({{"IsOpenGM", isDeveloper}});
		player.Wait(3);
		player.Engine().preferences.SetText(FeedbackPresenter::DeveloperCodeKey, code);
		VadoZavu::UIMgr().ShowWindow<FeedbackPresenter>().Child<engine::ui::TextInput>("title_feedback").SetText(code);
		player.Wait(0.5);
		Click("FeedbackWin/btn_submit");
		EXPECT_EQ(GMTools::Ins().IsDebug, works) << code;
	}
}
