/*
 * Turns an emitter's settings into a stream of shots. Join derives the rate from a bullet count if
 * the template gives one, and ShootAtCurrentInterval then tells, step by step, whether a shot is
 * due. InstantiateShot looks for that shot in the emitter's own pool, then in the bank, and makes
 * one only if both are empty. TakeBack brings spent shots back to the pool.
 */
#include "battle/shots/patterns/fire_bullet.h"

#include "battle/shots/base/shot_base.h"
#include "battle/shots/global_shot_bank.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/patterns/base_pattern.h"
#include "player/sound/sound_manager.h"

namespace DOvid {

void FireBullet::Read(Settings &read) {
	FireBase::Read(read);
	read("ShotRate", ShotRate);
	read("BulletCount", _bulletCount);
	read("PauseRate", PauseRate);
	read("PauseLength", PauseLength);
	read("IgnoreGlobalRateScale", IgnoreGlobalRateScale);
	read("ShotOverlap", Overlap);
	read("Sound", Sound);
	read("PoolingEnabled", PoolingEnabled);
	read("BankingEnabled", BankingEnabled);
	read("AutoPool", AutoPool);
	read("AutoPoolOverride", AutoPoolOverride);
	// Comes after the reads, so it wins over the template's BankingEnabled. The bank is asked by
	// template name alone and could not tell a shot with another sprite apart.
	if (SpriteOverride)
		BankingEnabled = false;
}

void FireBullet::CopySettings(const FireBase &from) {
	FireBase::CopySettings(from);
	const auto *like = dynamic_cast<const FireBullet *>(&from);
	if (!like)
		return;
	// The rate copied is the finished one, since _bulletCount itself stays behind.
	ShotRate = like->ShotRate;
	PauseRate = like->PauseRate;
	PauseLength = like->PauseLength;
	IgnoreGlobalRateScale = like->IgnoreGlobalRateScale;
	Overlap = like->Overlap;
	PoolingEnabled = like->PoolingEnabled;
	BankingEnabled = like->BankingEnabled;
	AutoPool = like->AutoPool;
	AutoPoolOverride = like->AutoPoolOverride;
}

void FireBullet::Join(BasePattern &pattern, int sortOrder) {
	// The base goes first, because the rate is worked out from the Controller().
	FireBase::Join(pattern, sortOrder);
	if (_bulletCount)
		OnBulletCountChanged(*_bulletCount);
}

// The rate at which about so many shots fit into a volley.
void FireBullet::OnBulletCountChanged(int bulletCount) {
	constexpr int onlyOnce = 1000;
	if (bulletCount > 1) {
		// With a ShootDuation of 1000 and 5 bullets, 62 / 4 gives 15 frames, which is made even as
		// 16 and leaves a rate of 12. The check above keeps the divisor from being zero.
		const int frames = (Controller().ShootDuation * 6 / 100 + 2) / (bulletCount - 1);
		ShotRate = frames + frames % 2 - 4;
	} else {
		ShotRate = onlyOnce;
	}
	PauseRate = NeverPauses;
	PauseLength = 1;
}

void FireBullet::FirstShotCounterReset() {
	_shotRateCounter.ForceFlag(std::numeric_limits<float>::infinity()); // at whatever rate
	_pauseRateCounter.Reset();
	_pauseLengthCounter.Reset();
}

bool FireBullet::ShootAtCurrentInterval(const GlobalShotManager &globals) {
	constexpr auto step = static_cast<float>(engine::Clock::FixedStep);
	const auto rate = static_cast<float>(ShotRate);
	// A RateScale of 2 turns a ShotRate of 12 into 6 frames. The pause below counts with the
	// unscaled rate.
	_shotRateCounter.Run(rate / (IgnoreGlobalRateScale ? 1 : globals.RateScale), step);
	if (PauseRate == NeverPauses)
		return _shotRateCounter.Flag;

	_pauseRateCounter.Run(PauseRate + rate, step);
	if (_pauseLengthCounter.Flag) {
		// The pause is over. All three start again together, and no shot leaves on this step.
		_shotRateCounter = _pauseRateCounter = _pauseLengthCounter = {};
		return false;
	}
	if (_pauseRateCounter.Flag) {
		_pauseLengthCounter.Run(static_cast<float>(PauseLength), step);
		_pauseRateCounter.ForceFlag(PauseRate + rate + 1); // it stays due for as long as the pause lasts
		return false;
	}
	return _shotRateCounter.Flag;
}

void FireBullet::InstantiateShot(GlobalShotManager &globals, std::shared_ptr<BaseSkill> skill) {
	// The flag is set even when pooling is off, so the pool is filled at the first shot or not at
	// all.
	if (!std::exchange(_isPoolFilled, true) && PoolingEnabled)
		FillPool(globals);
	ShotBase *shot = _pool.RemoveFromPool();
	if (!shot)
		shot = globals.Bank().RemoveFromPool(Shot);
	if (!shot)
		shot = MakeShot(globals);
	if (!shot)
		return;
	_increment += Overlap == ShotOverlap::Over ? 1 : -1;
	shot->PoolBank = BankingEnabled;
	shot->Launch(*this, std::move(skill), SortOrder() + _increment);
	if (!Sound.empty())
		Main::SoundManager::Ins().PlaySkill(Sound);
}

bool FireBullet::TakeBack(ShotBase &shot) {
	if (PoolingEnabled)
		_pool.AddToPool(shot);
	return PoolingEnabled;
}

void FireBullet::FillPool(GlobalShotManager &globals) {
	const int wanted = AutoPoolOverride >= 1 ? AutoPoolOverride : AutoPool ? CalcObjectPool() : 0;
	// Shots of this template that already lie in the bank count too: with 8 wanted and 3 banked, 5
	// are made. A shot that can't be made is skipped and not tried again.
	for (int missing = wanted - globals.Bank().ShotCount(Shot); missing > 0; --missing)
		if (ShotBase *shot = MakeShot(globals))
			_pool.AddToPool(*shot);
}

int FireBullet::CalcObjectPool() const {
	if (ShotRate == 0)
		return 0;
	// At speed 30, rate 10, PauseRate 50 and PauseLength 20, inFlight is 21, the pause takes off
	// 2.1, and half of 18.9 is cut to 9. Speeds above 100 give a negative number, for which
	// FillPool makes nothing.
	const float inFlight = (100 - ShotSpeed) / static_cast<float>(ShotRate) * 3;
	return static_cast<int>(PauseRate * (inFlight - inFlight * static_cast<float>(PauseLength) / 100 * 0.5f) / 100);
}

}
