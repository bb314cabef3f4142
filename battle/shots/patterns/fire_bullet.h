#pragma once

#include "battle/shots/patterns/fire_base.h"
#include "battle/shots/support/object_pool.h"

namespace DOvid {

BOOST_DEFINE_ENUM_CLASS(ShotOverlap, Over, Under) // where a shot is drawn, against the one before it

// Fires at once and then at a steady rate, with pauses if it has any. It takes its shots from its own pool, then from
// the bank, and makes new ones last.
class FireBullet final : public FireBase {
public:
	static constexpr float NeverPauses = 100;

	int ShotRate = 0;	 // frames from one shot to the next
	float PauseRate = 0; // frames of firing before a pause
	int PauseLength = 0;
	bool IgnoreGlobalRateScale = false;
	ShotOverlap Overlap = ShotOverlap::Over;
	std::string Sound; // a row of the sound table
	bool PoolingEnabled = false;
	bool BankingEnabled = false; // spent shots go to the bank first
	bool AutoPool = false;		 // the pool is filled at the start, as speed and rate suggest
	int AutoPoolOverride = 0;	 // or with so many

	void Join(BasePattern &pattern, int sortOrder) override;
	void CopySettings(const FireBase &from) override;
	bool TakeBack(ShotBase &shot) override;

private:
	void Read(Settings &read) override;
	void FirstShotCounterReset() override;
	bool ShootAtCurrentInterval(const GlobalShotManager &globals) override;
	void InstantiateShot(GlobalShotManager &globals, std::shared_ptr<BaseSkill> skill) override;
	void OnBulletCountChanged(int bulletCount);
	void FillPool(GlobalShotManager &globals);
	int CalcObjectPool() const;

	ObjectPool<ShotBase> _pool;
	Timer _shotRateCounter, _pauseRateCounter, _pauseLengthCounter;
	std::optional<int> _bulletCount;
	int _increment = 0;
	bool _isPoolFilled = false;
};

}
