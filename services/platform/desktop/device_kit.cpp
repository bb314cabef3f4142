#include "services/platform/desktop/desktop_kits.h"

#include "engine/app/engine.h"
#include "framework/game.h"
#include "services/platform/desktop/answers.h"
#include "services/platform/desktop/folder.h"
#include "services/platform/desktop/trial_sheet.h"

namespace JXLite::Desktop {
namespace {

// Its id is made up, so it tells nothing about the machine. The game counts as paused while its window has no focus.
class Device final : public DeviceKit, public engine::Living {
public:
	void GetDeviceId(TextListener listener) override {
		if (Answers::Read(Folder()).device == "silent")
			return;
		if (const std::optional<KeptId> device = KeepId("device"))
			listener(device->id);
	}

	void Init(ActivityLifeListener listener) override { WatchFocus(std::move(listener)).BoundTo(*this); }

	void ShowUpdateDialog(const std::string &) override { ShowUpdateNotice().BoundTo(*this); }

private:
	static engine::Task<> WatchFocus(ActivityLifeListener listener) {
		const engine::Screen &screen = Game::Current().engine.screen;
		for (bool hadFocus = false;;) {
			if (screen.HasFocus() != std::exchange(hadFocus, screen.HasFocus()))
				(hadFocus ? listener.onResume : listener.onPause)();
			co_await engine::NextFrame();
		}
	}
};

}

std::unique_ptr<DeviceKit> MakeDeviceKit() {
	return std::make_unique<Device>();
}

}
