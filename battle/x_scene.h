#pragma once

#include "engine/core/living.h"
#include "framework/scene/base_scene.h"

namespace DOvid {

class DOvidLauncher;

// The scene of a battle; its arguments are the CombatType and the level. One that can't be loaded leads back to the
// hub.
class XScene final : public JXLite::BaseScene {
public:
	void ConfigScene() override;
	engine::Task<> ShowTypeLoading(std::string previousScene) override;
	void OnEnter() override;
	engine::Task<> OnLoading() override;
	void CloseTypeLoading() override;
	void OnLoadComplete() override;
	void OnUpdate() override;
	void OnExit() override;

private:
	engine::Task<> BuildBattle();
	void DoStroy();

	engine::Ref<DOvidLauncher> _launcher;
	bool _hasFailed = false;
};

}
