#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "framework/utility/pools.h"
#include "ui/base_presenter.h"

namespace Main {

// One flight of an item's icons. Places are those of the icons' middles, in the root.
struct AnimStruct {
	engine::Vec2 StartPos{0, 0};
	engine::Vec2 EndPos{0, 0}; // only for the items of activities, whose windows hold their counters
	int Id = 0;
	int Num = 0;
	float ScaleValue = 0;			// at the start; 0 means twice their size
	bool IsUpSpring = false;		// up to ten icons burst out first; otherwise one flies
	std::function<void()> callback; // when all have landed; never when the scene ends first
};

// The clear sheet over all windows, on which gained items fly to where they are counted and every touch leaves a
// ripple. What has no counter in sight flies into a bag that comes in from the side. It stays open for the whole scene.
class RewardAnimPresenter : public JXLite::Window<> {
public:
	RewardAnimPresenter();
	void OnCreated() override;
	void OnUpdate(float seconds) override;

	void ShowAnim(const AnimStruct &animData);
	bool IsIdle() const; // nothing flies, and the bag is gone

private:
	using Icon = engine::ui::Image;
	struct Flyer {
		Icon *icon;
		engine::Vec2 from; // where it rests before it leaves
	};

	engine::Task<> Fly(AnimStruct flight);
	engine::Task<std::vector<Flyer>> ShowExplode(AnimStruct flight);
	Icon &TakeIcon(const AnimStruct &flight);
	Icon *MakeIcon();
	void Launch(const Flyer &flyer, const AnimStruct &flight);
	void Land(Icon &icon, int id, engine::Vec2 place);

	engine::Vec2 OfferWarehouse(); // answers its place
	void UpdateWarehouse(float seconds);
	void PlayAt(std::string_view graph, engine::Vec2 place);

	JXLite::ObjectPool<Icon *> _pool;		// the content owns the icons
	std::optional<float> _warehouseSeconds; // until it leaves
};

namespace UIRewardUtility {
void ResAnimNew(const AnimStruct &animData); // opens the sheet where the scene hasn't
// Goes on when the player has seen what he is being given: he is in the hub, nothing flies, and no list or showcase is
// open. Whoever leaves for a battle sees it afterwards.
engine::Task<> RewardsSeen();
}

}
