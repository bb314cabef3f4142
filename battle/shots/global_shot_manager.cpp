/*
 * Runs what a battle's shots share: making them from templates, pooling explosions, slowing time
 * under load and testing screen bounds. Create builds the manager and its bank. New parts are
 * instantiated in an inactive workshop, then parked under the manager until needed. Ended shots
 * are collected during the frame and released in OnLateFrame.
 */
#include "battle/shots/global_shot_manager.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/game_manager.h"
#include "battle/shots/base/shot_base.h"
#include "battle/shots/global_shot_bank.h"
#include "battle/shots/support/explosion.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/core/log.h"
#include "engine/world/camera.h"
#include "player/tools/effect_tools.h"

namespace DOvid {

void GlobalShotManager::Read(Settings &read) {
	read("SpeedScale", SpeedScale);
	read("RateScale", RateScale);
	read("LockRateToSpeed", LockRateToSpeed);
	read("OutBoundsRange", OutBoundsRange);
	read("StaticColl", StaticColl);
	read("FindStaticCollBy", FindStaticCollBy);
	read("StaticCollRadius", StaticCollRadius);
	read("ExplosionPrefabs", ExplosionPrefabs);
	read("PoolSize", PoolSize);
	read("EmulateCPUThrottle", EmulateCPUThrottle);
	read("ThrottlePerBullet", ThrottlePerBullet);
	read("MaxThrottle", MaxThrottle);
	read("GlobalTimeScale", GlobalTimeScale);
	read("MaxBulletUntilThrottle", MaxBulletUntilThrottle);
	read("EnableTestFrameRate", EnableTestFrameRate);
	read("TestFrameRate", TestFrameRate);
}

GlobalShotManager &GlobalShotManager::Create(BaseBattle &battle) {
	engine::Engine &engine = battle.GetEngine();
	engine::Node &node = engine.templates.Instantiate("GlobalManager/GlobalShotManager");
	auto &manager = node.GetOrAdd<GlobalShotManager>();
	manager._battle = battle;
	manager._mainCam = engine.MainCamera();
	manager._workshop = &node.AddChild("Workshop");
	// Parts made under an inactive node do not become active before they are set up.
	manager._workshop->SetActive(false);
	if (const std::string &wanted = manager.StaticColl; !wanted.empty())
		manager.StaticCollTransform = manager.FindStaticCollBy == StaticCollRef::Name ? engine.world.Find(wanted)
																					  : engine.world.FindTagged(wanted);
	manager._bank = &engine.templates.Instantiate("GlobalManager/GlobalShotBank", node).GetOrAdd<GlobalShotBank>();
	// Must follow the lines above, because Fill calls back into MakeShot, which needs both the
	// battle and the workshop.
	manager._bank->Fill(manager);
	return manager;
}

void GlobalShotManager::OnFrame() {
	if (EnableTestFrameRate)
		GetEngine().targetFrameRate = TestFrameRate;
	if (EmulateCPUThrottle && _battle)
		Throttle();
	// Overwrites RateScale each frame, so a value set by hand does not last while the lock is on.
	if (LockRateToSpeed)
		RateScale = SpeedScale;
}

// A share of the speed that the battle would have anyway, so a pause stays one.
void GlobalShotManager::Throttle() {
	GameManager &game = _battle->Game();
	if (game.GetCurTimeSpeedState() != TimeSpeedState::Combat)
		return;
	// The speed is refreshed first because the multiplication below would otherwise build on last
	// frame's result and slow the game further each time.
	game.RefreshTimeSpeed(TimeSpeedState::Combat);
	const auto tooMany = static_cast<float>(std::max(0, ActiveBullets - MaxBulletUntilThrottle));
	// With 20 bullets too many at 0.01 each, the speed drops to 0.8 of normal. MaxThrottle caps
	// the loss, and GlobalTimeScale applies even below the bullet limit.
	GetEngine().clock.timeScale *= GlobalTimeScale * (1 - std::min(ThrottlePerBullet * tooMany, MaxThrottle));
}

// A shot may end in the middle of its own code, so it lets go of its skill only now.
void GlobalShotManager::OnLateFrame() {
	// Skips shots that were destroyed since, and those that no longer count as ended.
	for (const engine::Ref<ShotBase> &shot : _ended)
		if (shot && shot->HasEnded())
			shot->Forget();
	_ended.clear();
}

// Returns the part inactive and parked, or null if the template could not be instantiated.
engine::Node *GlobalShotManager::MakePart(std::string_view name) {
	const std::string location = Main::CommonTools::BattlePrefabPath("Shots/" + std::string(name));
	engine::Node *node = _battle->Assets().Instantiate(location, *_workshop);
	if (node)
		Park(*node);
	return node;
}

ShotBase *GlobalShotManager::MakeShot(const std::string &name) {
	engine::Node *node = MakePart(name);
	if (!node)
		return nullptr;
	auto *shot = node->Get<ShotBase>();
	// A template without a shot component is destroyed at once, so it does not stay parked under
	// the manager.
	if (!shot) {
		engine::LogError("{} is not a valid Shot type.", name);
		node->Destroy();
		return nullptr;
	}
	shot->OnMade(*this, name);
	return shot;
}

void GlobalShotManager::Park(engine::Node &node) {
	// Switched off before the move: leaving the inactive workshop for the manager's node would
	// otherwise wake it.
	node.SetActive(false);
	node.SetParent(GetNode(), false);
}

void GlobalShotManager::OnShotEnded(ShotBase &shot) {
	--ActiveBullets;
	// Only noted here; OnLateFrame makes it forget its skill.
	_ended.emplace_back(shot);
}

engine::Node *GlobalShotManager::ExplosionRequest(const std::string &name, std::string_view sender) {
	// Only names listed in ExplosionPrefabs are served, even if a template of that name exists.
	if (std::ranges::count(ExplosionPrefabs, name) == 0) {
		engine::LogError(
			"ERROR: {} requested Explosion named \"{}\" was not found. Make sure the Explosion prefab name "
			"or request string is correct.",
			sender, name);
		return nullptr;
	}
	ObjectPool<Explosion> &pool = _explosionPool[name];
	// Refills only an empty pool. With PoolSize 5 the first request makes five and hands one out,
	// and the next batch comes when all are in use. A PoolSize of 0 still makes one.
	for (int missing = pool.Size() == 0 ? std::max(PoolSize, 1) : 0; missing > 0; --missing)
		if (engine::Node *node = MakePart(name)) {
			auto &made = node->GetOrAdd<Explosion>();
			made.BelongTo(*this, name);
			pool.AddToPool(made);
		}
	Explosion *explosion = pool.RemoveFromPool();
	// Still empty when no part could be made, so callers must expect null.
	if (!explosion)
		return nullptr;
	explosion->GetNode().SetActive(true);
	return &explosion->GetNode();
}

void GlobalShotManager::AddToPool(Explosion &explosion) {
	// Parked before it is pooled, so an explosion at rest is inactive and no longer hangs on a
	// struck node.
	Park(explosion.GetNode());
	_explosionPool[explosion.Name()].AddToPool(explosion);
}

bool GlobalShotManager::IsOffScreen(Vec2 position, Vec2 margin) const {
	// Without a camera nothing counts as off screen.
	if (!_mainCam)
		return false;
	// The margin widens all four sides: a root width of 1000 with a margin of 50 accepts x from
	// -50 to 1050.
	const Vec2 at = _mainCam->ToScreen(position), end = GetEngine().screen.RootSize() + margin;
	return at.x < -margin.x || at.y < -margin.y || at.x > end.x || at.y > end.y;
}

}
