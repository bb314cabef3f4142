#pragma once

#include "data/records/hub/self_data.h"
#include "framework/base_manager.h"

namespace Main {

// Keeps the player's public profile, as battles and other players see it, in step with the player.
class SelfDataManager : public BaseManager<SelfDataManager> {
public:
	SelfDataManager() : BaseManager(37) {}

	void Init() override { Refresh(); }
	void EnterScene(JXLite::BaseScene *) override { Refresh(); }

	const SelfData &GetSelfData() const;
	void UpdateDressHeros(); // after a change of the lineup

	std::optional<std::string> FriendId; // the public id; no server hands one out

private:
	void Refresh();
};

}
