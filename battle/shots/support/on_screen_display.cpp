/*
 * Rewrites the label with the manager's current numbers in each late frame, as long as both exist
 * and real time has passed.
 */
#include "battle/shots/support/on_screen_display.h"

#include "battle/shots/global_shot_manager.h"
#include "engine/app/engine.h"
#include "engine/world/label.h"

namespace DOvid {

void OnScreenDisplay::OnLateFrame() {
	const auto *manager = GetNode().GetAbove<GlobalShotManager>();
	auto *label = GetNode().Get<engine::Label>();
	const engine::Clock &clock = GetEngine().clock;
	// The frame rate below divides by this time: 0.02 s gives 50, and 0 must not get there.
	if (!manager || !label || clock.UnscaledDelta() <= 0)
		return;
	label->SetText(
		fmt::format("Shot SpeedScale: {}\nShot RateScale: {}\nActive Bullets: {}\nTarget FPS: {}\n"
					"Actual FPS: {:.0f}\nGlobalSpeed(Throttle): {}",
					manager->SpeedScale, manager->RateScale, manager->ActiveBullets, manager->TestFrameRate,
					1 / clock.UnscaledDelta(),
					manager->EmulateCPUThrottle ? fmt::format("{:.0f}%", clock.timeScale * 100) : "Disabled"));
}

}
