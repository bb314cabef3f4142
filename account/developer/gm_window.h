#pragma once

#include <cstdint>
#include <functional>

#include "ui/base_presenter.h"

namespace Main {

// The developer's overlay, there only with the boot setting IsOpenGM: a small handle above everything, which brings out
// the commands of gm_commands.h when it is pressed twice within the clock's second. Its texts are never translated.
class GMPresenter : public JXLite::Window<> {
public:
	GMPresenter()
		: Window("GMWin", JXLite::UILayer::GMWin, JXLite::CacheTime::Max, JXLite::WindowRole::FloatsAboveAll) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;

	void OpenGMSkipAd(std::function<void()> onWatched); // a moment's stand-in for an advert

	// Asleep: the game calls none of these.
	void SetGMSpeed();
	// The meter of damage a second, for a battle to feed
	void SetWaveTime() { _wave = {}; }
	void UpdateDmg(int damage) { _wave.damage += damage; }
	void UpdateOverFlowDmg(int damage) { _wave.damageWithOverflow += damage; }
	void UpdateDps(); // once a frame; only a running battle's time counts

private:
	struct Wave {
		double seconds = 0;
		int64_t damage = 0, damageWithOverflow = 0;
	};

	void OnHandleClick();
	void ShowPanel(bool isShown);
	void ShowCommands();
	void AfterCommand(bool closesPanel);

	int64_t _lastPress = 0; // the clock's second
	Wave _wave;
};

}
