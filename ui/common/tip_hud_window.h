#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "ui/base_presenter.h"

namespace Main {

// One toast.
struct Tip {
	std::string Content; // in the player's language
	float Time = 0;		 // seconds; 0 means the usual two
	bool IsReward = false;
	std::function<void()> Callback; // when it has gone
	std::string LanguageId;			// the key of its text, where it has one
	std::optional<float> Above;		// a root y over which it begins, to leave in sight what it tells of
};

// The window in which toasts rise and vanish. Each has its own time, and keeps below the one before so that all can be
// read. It stays open for the whole scene.
class TipHudPresenter : public JXLite::Window<> {
public:
	TipHudPresenter()
		: Window("TipHudWin", JXLite::UILayer::GMWin, JXLite::CacheTime::Max, JXLite::WindowRole::FloatsAboveAll) {}

	void OnCreated() override;
	void AddShowContent(const Tip &tip) { Start(Show(tip)); }

private:
	engine::Task<> Show(Tip tip);
	engine::ui::Component &TakeButton();

	std::vector<engine::ui::Component *> _idle; // toasts of this window that wait for a text
};

namespace SimTools {
void ShowStringTipHud(const Tip &tip);
void ShowStringTipHud(std::string_view key); // the text of this key, for the usual time
}

}
