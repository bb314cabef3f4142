#pragma once

#include "battle/shots/support/basic_animation.h"
#include "battle/shots/support/configured.h"

namespace DOvid {

class GlobalShotManager;

// Pictures that play once where a shot has struck something solid. It then goes back to the shot manager's pool.
class Explosion final : public Configured {
public:
	PictureList Frames;
	int FrameSkip = 0;
	bool FlickerSkipFrames = false;
	bool PreventRePool = false; // it is destroyed instead

	void BelongTo(GlobalShotManager &manager, std::string name);
	const std::string &Name() const { return _name; }

	void OnEnabled() override;
	void OnFrame() override;

private:
	void Read(Settings &read) override;

	engine::Ref<GlobalShotManager> _manager;
	std::string _name;
	BasicAnimation _anim;
	Vec2 _scale{1, 1}; // the template's
};

}
