/*
 * Builds the game's layouts in the running engine and looks at the result. One test creates every
 * known layout and collects the errors logged meanwhile; the other writes a small layout of its
 * own and shows it with different unsafe margins at the top and bottom.
 */
#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "framework/va_dozavu.h"
#include "tests/support/game_test.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace {

using LayoutsTest = GameTest;

// "Bars" is the file that the test writes, so the window can only be shown after that folder has
// been added.
class BarsView : public BaseView {
public:
	void SetUIConfig() override { Use("Bars", UILayer::PopWin, CacheTime::Once); }
};
class BarsPresenter : public Window<BarsView> {};

}

TEST_F(LayoutsTest, EveryComponentOfEveryLayoutIsMadeWithoutAnError) {
	engine::ui::Root &root = player.Engine().ui;
	std::vector<std::string> errors;
	// Declared after errors, so it is destroyed first and can't write to a list that is gone.
	const engine::LogListener listener([&](engine::LogLevel level, std::string_view line) {
		if (level == engine::LogLevel::Error)
			errors.emplace_back(line);
	});
	engine::ui::Layouts &layouts = root.GetLayouts();
	// Packages loaded earlier are dropped, so that they load again while the listener is there.
	layouts.ForgetAllPackages();
	layouts.showsSamples = true;
	const std::vector<std::string> addresses = layouts.AllAddresses();
	// Guards the loop below, which would pass without creating anything if the list were empty.
	EXPECT_EQ(std::ranges::count(addresses, "Common/RewardCell"), 1);
	for (const std::string &address : addresses)
		root.Top().Add(layouts.Create(address)).Destroy();
	EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(LayoutsTest, BarsKeepClearOfNotchAndGestureBar) {
	engine::ui::Root &root = player.Engine().ui;
	engine::WriteFileAtomically(
		folder.Path() / "Bars.ui",
		"Screen Main\n\tgroup ResBar at=20,30 size=100\n\tBottomBar h=200\n\tgroup SafeArea fill");
	root.GetLayouts().AddFolder(folder.Path());
	const struct {
		// With a 90 top margin the upper group moves from 30 to 90. The bottom bar grows by 36,
		// not by the full 60, and still reaches the screen's edge.
		float top, bottom, barY, barHeight;
	} cases[] = {{0, 0, 30, 200}, {90, 60, 90, 236}};
	for (const auto &[top, bottom, barY, barHeight] : cases) {
		root.unsafe = {top, bottom};
		// Clears the window of the previous case, so it is shown afresh with the new margins.
		VadoZavu::UIMgr().CleanAll();
		VadoZavu::UIMgr().ShowWindow<BarsPresenter>();
		EXPECT_EQ(root.Top().Child("Bars/ResBar").Position(), engine::Vec2(20, barY));
		const engine::Rect bar = root.Top().Child("Bars/BottomBar").RootArea();
		EXPECT_EQ(bar.h, barHeight);
		EXPECT_EQ(bar.Bottom(), root.Top().Height());
		const engine::Rect safe = root.Top().Child("Bars/SafeArea").RootArea();
		EXPECT_EQ(safe.y, top);
		EXPECT_EQ(safe.Bottom(), root.Top().Height() - bottom);
	}
}
