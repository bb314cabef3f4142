#pragma once

#include "battle/skills/kinds/summon_show.h"

namespace DOvid {

// Lets births flash up one after another at the marker that `SkillPosition` names, and shows its `StartEffect` over
// the field. `TypeParams`: how many places in each of at least two groups.
class DragonSummon1 final : public SummonShow {
public:
	using SummonShow::SummonShow;

	bool CanRelease() override { return CollisionSkill::CanRelease(); }

	// Asleep: the game calls none of these.
	Vec2 GetRandomPos() const;
	int GetMonsterIdByType(int group) const; // any elite for the group 1, else any ordinary one; -1 without

private:
	void DoSummon() override;
	engine::Task<> DoSummonAsync();
	void ShowDrops();
};

// Charges up, and plays its `ReleaseEffect`.
class DragonSummon2 final : public SummonShow {
public:
	using SummonShow::SummonShow;

	// Asleep: the game calls none of these.
	static std::array<Vec2, 2> GetPos() { return {Vec2{-2, 2}, Vec2{2, 2}}; }

private:
	void DoSummon() override { DoReleaseEffect(); }
};

}
