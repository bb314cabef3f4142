#pragma once

#include "ui/base_presenter.h"

namespace engine::ui {
class TextInput;
}

namespace Main {

// Stars and a message for the game's makers. The first one that arrives is paid for.
class FeedbackPresenter : public JXLite::Window<> {
public:
	// A preference. With developer features on, a message that equals it is not sent but switches debugging on.
	static constexpr const char *DeveloperCodeKey = "DeveloperCode";

	static bool IsRewardOffered(); // never without a server, where no message can arrive

	FeedbackPresenter() : Window("FeedbackWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

private:
	struct Feedback {
		std::string message, address;
		int stars;
		engine::Vec2 awardPlace;
	};

	engine::ui::TextInput &MessageInput() const;
	void StarClick(int stars);
	void Submit();
	static engine::Task<> CheckFeedback(Feedback feedback);
	void OnSent();

	int _star = 0; // none chosen yet
};

}
