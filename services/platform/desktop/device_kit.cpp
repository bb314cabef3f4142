#include "services/platform/desktop/desktop_kits.h"

#include "engine/app/engine.h"
#include "framework/game.h"
#include "services/platform/desktop/answers.h"
#include "services/platform/desktop/folder.h"
#include "services/platform/desktop/update_dialog_window.h"
#include "ui/ui_manager.h"

namespace JXLite::Desktop {
namespace {

// Its id is made up, so it tells nothing about the machine. The game counts as paused while the player is away.
class Device final : public DeviceKit, public engine::Living {
public:
	void GetDeviceId(TextListener listener) override {
		if (Answers::Read(Folder()).device == "silent")
			return;
		if (const std::optional<KeptId> device = KeepId("device"))
			listener(device->id);
	}

	void Init(IActivityLife listener) override {
		listener.onResume();
		const auto tell = [listener](bool isAway) { (isAway ? listener.onPause : listener.onResume)(); };
		Game::Current().engine.onAway.Add(*this, tell);
	}

	void ShowUpdateDialog(const std::string &) override { VadoZavu::UIMgr().ShowWindow<UpdateDialogPresenter>(); }
};

}

std::unique_ptr<DeviceKit> MakeDeviceKit() {
	return std::make_unique<Device>();
}

}
