#pragma once

#include <map>

#include "battle/shots/support/configured.h"
#include "battle/shots/support/object_pool.h"

namespace engine {
class Camera;
}

namespace DOvid {

class BaseBattle;
class Explosion;
class GlobalShotBank;
class ShotBase;

BOOST_DEFINE_ENUM_CLASS(StaticCollRef, Name, Tag)

// What all shots of a battle share: how fast they fly and come, where the screen ends, the bank and the explosions.
// Shots that hang on no emitter are children of its node, flying or parked.
class GlobalShotManager final : public Configured {
public:
	float SpeedScale = 1, RateScale = 1;
	bool LockRateToSpeed = false;
	Vec2 OutBoundsRange{260, 260}; // root units round the screen

	// Shots with ColliderFlux touch nothing unless they are this near to that node.
	std::string StaticColl;
	StaticCollRef FindStaticCollBy = StaticCollRef::Name;
	float StaticCollRadius = 5;
	engine::Ref<engine::Node> StaticCollTransform;

	std::vector<std::string> ExplosionPrefabs;
	int PoolSize = 0; // explosions that are made at a time

	// The battle slows down under many shots, as old machines did.
	bool EmulateCPUThrottle = false;
	float ThrottlePerBullet = 0, MaxThrottle = 0, GlobalTimeScale = 1;
	int MaxBulletUntilThrottle = 0;
	bool EnableTestFrameRate = false;
	int TestFrameRate = 60;

	int ActiveBullets = 0;

	static GlobalShotManager &Create(BaseBattle &battle);
	GlobalShotBank &Bank() const { return *_bank; }

	void OnFrame() override;
	void OnLateFrame() override;

	// From the folder of shots, switched off. Nothing, and an error, where the template is missing or of no use.
	engine::Node *MakePart(std::string_view name);
	ShotBase *MakeShot(const std::string &name);
	void Park(engine::Node &node);
	void OnShotEnded(ShotBase &shot);

	engine::Node *ExplosionRequest(const std::string &name, std::string_view sender);
	void AddToPool(Explosion &explosion);

	bool IsOffScreen(Vec2 position, Vec2 margin = {0, 0}) const;
	bool IsOutBounds(Vec2 position) const { return IsOffScreen(position, OutBoundsRange); }

private:
	void Read(Settings &read) override;
	void Throttle();

	engine::Ref<BaseBattle> _battle;
	GlobalShotBank *_bank = nullptr;
	engine::Node *_workshop = nullptr; // switched off, so that what is made in it makes no sound
	engine::Ref<engine::Camera> _mainCam;
	std::map<std::string, ObjectPool<Explosion>> _explosionPool;
	std::vector<engine::Ref<ShotBase>> _ended; // in this frame
};

}
