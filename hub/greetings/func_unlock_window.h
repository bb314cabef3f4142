#pragma once

#include <optional>

#include "ui/base_presenter.h"

namespace Main {

struct SystemUnlockCfg;

// Announces the feature whose name is its argument. After a tap the picture flies to the feature's button, if that can
// be found; the window closes either way, since the feature opens only then.
class FuncUnlockPresenter : public JXLite::Window<> {
public:
	FuncUnlockPresenter() : Window("FuncUnlockWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	void OnMaskClick();
	std::optional<engine::Vec2> FindGoal() const;
	void Fly(engine::Vec2 goal);
	void Leave();

	const SystemUnlockCfg *_row = nullptr;
};

}
