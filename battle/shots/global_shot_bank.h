#pragma once

#include <map>

#include "battle/shots/support/configured.h"
#include "battle/shots/support/object_pool.h"

namespace DOvid {

class GlobalShotManager;
class ShotBase;

// Spent shots that any emitter of the battle may take, by the name of their template.
class GlobalShotBank final : public Configured {
public:
	std::vector<std::string> PreBankedShots;
	int PreBankSize = 0; // of each
	int PoolMaxSize = 1000;

	void Fill(GlobalShotManager &maker); // with the shots that are to be there from the start
	void AddToPool(ShotBase &shot);
	ShotBase *RemoveFromPool(std::string_view name); // nothing when there is none

	bool HasRoom() const { return PoolCount() <= PoolMaxSize; }
	int ShotCount(std::string_view name) const;
	int PoolCount() const;

	// Asleep: the game calls none of these.
	void ClearBank();
	bool ContainsShot(std::string_view name) const { return ShotCount(name) > 0; }

private:
	void Read(Settings &read) override;

	std::map<std::string, ObjectPool<ShotBase>, std::less<>> _pool;
};

}
