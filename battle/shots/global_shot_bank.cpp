/*
 * Keeps spent shots in one pool per template name. Fill stocks them at the start through the
 * manager's MakeShot, and later AddToPool and RemoveFromPool pass them in and out.
 */
#include "battle/shots/global_shot_bank.h"

#include "battle/shots/base/shot_base.h"
#include "battle/shots/global_shot_manager.h"

namespace DOvid {

void GlobalShotBank::Read(Settings &read) {
	read("PreBankedShots", PreBankedShots);
	read("PreBankSize", PreBankSize);
	read("PoolMaxSize", PoolMaxSize);
}

void GlobalShotBank::Fill(GlobalShotManager &maker) {
	// A name that yields no shot is skipped, so the pool may start smaller than asked.
	for (const std::string &name : PreBankedShots)
		for (int i = 0; i < PreBankSize; ++i)
			if (ShotBase *shot = maker.MakeShot(name))
				AddToPool(*shot);
}

void GlobalShotBank::AddToPool(ShotBase &shot) {
	_pool[shot.TemplateName()].AddToPool(shot);
}

ShotBase *GlobalShotBank::RemoveFromPool(std::string_view name) {
	// Uses find, so asking for an unknown name does not create an empty pool.
	const auto pool = _pool.find(name);
	return pool == _pool.end() ? nullptr : pool->second.RemoveFromPool();
}

void GlobalShotBank::ClearBank() {
	// The map is swapped out first, so the loop walks pools that AddToPool can no longer reach.
	for (auto &[name, pool] : std::exchange(_pool, {}))
		while (ShotBase *shot = pool.RemoveFromPool())
			shot->GetNode().Destroy();
}

int GlobalShotBank::ShotCount(std::string_view name) const {
	const auto pool = _pool.find(name);
	return pool == _pool.end() ? 0 : pool->second.Size();
}

int GlobalShotBank::PoolCount() const {
	int count = 0;
	for (const auto &[name, pool] : _pool)
		count += pool.Size();
	return count;
}

}
