/*
 * Plays the part of an advert service, with the outcome read from Answers. Show is the one path to
 * the listener: "fail" reports a failure and ends there, any other choice opens and closes the
 * advert, and only "reward" pays out between the two. With "ask", a tester chooses on the trial
 * sheet and a player simply gets the reward.
 */
#include "services/platform/desktop/desktop_kits.h"

#include "player/language/language_manager.h"
#include "services/platform/desktop/answers.h"
#include "services/platform/desktop/folder.h"
#include "services/platform/desktop/trial_sheet.h"
#include "ui/common/tip_hud_window.h"

namespace JXLite::Desktop {
namespace {

class Adverts final : public ISKit, public engine::Living {
public:
	void InitSDK(const std::string &) override {}

	bool ShowRewardedVideo(const std::string &placement, IRewardedVideoListener listener) override {
		// When this refuses, the listener hears nothing; the false returned is the whole answer.
		if (!IsRewardedVideoAvailable())
			return false;
		Show(placement, std::move(listener)).BoundTo(*this);
		return true;
	}

	bool IsRewardedVideoAvailable() override { return Answers::Read(Folder()).advert != "unavailable"; }

	// Turns true once Give has told the player, and stays so for the life of this object.
	bool IsRewardFree() override { return _hasTold; }

	void LaunchTestSuite() override { Ask().BoundTo(*this); }

private:
	static engine::Task<std::string> Ask() {
		return AskOnTrialSheet(
			{.page = "advert", .subject = Main::Tr("Trial_Advert_Subject"), .whenDismissed = "skip"});
	}

	// The game has asked already, so a player isn't asked again, and is told only once.
	engine::Task<std::string> Give() {
		if (!std::exchange(_hasTold, true))
			Main::SimTools::ShowStringTipHud("Trial_Advert_Given");
		co_return "reward";
	}

	// An advert that fails was never open, so nothing is said before the choice is made.
	engine::Task<> Show(std::string placement, IRewardedVideoListener listener) {
		constexpr int cannotShow = 1;
		std::string choice = Answers::Read(Folder()).advert;
		if (choice == "ask")
			choice = co_await (VadoZavu::Settings().IsOpenGM ? Ask() : Give());
		if (choice == "fail")
			co_return listener.onShowFailed(cannotShow, "the advert can't be shown");
		listener.onOpened();
		if (choice == "reward")
			listener.onRewarded(placement, "trial", 1);
		listener.onClosed();
	}

	bool _hasTold = false;
};

}

std::unique_ptr<ISKit> MakeISKit() {
	return std::make_unique<Adverts>();
}

}
