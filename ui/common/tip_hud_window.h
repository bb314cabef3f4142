#pragma once

#include <functional>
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
};

class TipHudView : public JXLite::BaseView {
public:
	void SetUIConfig() override { Use("TipHudWin", JXLite::UILayer::GMWin, JXLite::CacheTime::Max); }
	void OnCreated() override;
	void AddData(const Tip &tip);

private:
	engine::Task<> Show(engine::ui::Button &button, Tip tip);
	engine::ui::Button &TakeButton();

	std::vector<engine::ui::Button *> _hiddenList; // idle toasts of this window
	engine::Vec2 _start{0, 0};
	int _addIndex = 0, _endIndex = 0; // toasts begun and ended since the screen was last free of them
};

// The window in which toasts rise and vanish, side by side in time and each above the one before. It stays open for the
// whole scene.
class TipHudPresenter : public JXLite::Window<TipHudView> {
public:
	void AddShowContent(const Tip &tip) { View().AddData(tip); }
};

namespace SimTools {
void ShowStringTipHud(const Tip &tip);
void ShowStringTipHud(std::string_view key); // the text of this key, for the usual time
}

}
