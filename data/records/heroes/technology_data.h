#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"
#include "data/tables/hub_enums.h"

namespace Main {

struct TechnologyCfg;

// What the technologies give to the heroes of one size.
struct HeroSizeTechStruct {
	int GridNumb = 0;
	std::vector<std::vector<int>> AttrValues; // [attribute, value]
};
BOOST_DESCRIBE_STRUCT(HeroSizeTechStruct, (), (GridNumb, AttrValues))

// The unlocked technologies, and what they give. There are two tracks, each climbed id by id: what was unlocked last
// decides what comes next, so the order of the two maps matters.
class TechnologyData : public DataBlock {
public:
	using Track = TechnologyDefine::Track;
	using enum TechnologyDefine::Track;
	static constexpr int NoTech = -1;

	TechnologyData() : DataBlock(DBNameConfig::TechnologyDBName) {}

	// The effects, as of the last UpdateAttr
	Property<OrderedMap<int, HeroSizeTechStruct>> HeroSizeValues{*this, "HeroSizeValues"};
	Property<std::vector<std::vector<int>>> WallAttr{*this, "WallAttr"};
	Property<std::vector<int>> SkillListIds{*this, "SkillListIds"};

	Property<OrderedMap<int, bool>> UnLockNormalTechs{*this, "UnLockNormalTechs"};
	Property<OrderedMap<int, bool>> UnLockSpecialTechs{*this, "UnLockSpecialTechs"};

	void UnlockTech(int id, int type); // the caller has paid
	void UpdateAttr();

	// The next of the track, or NoTech at its end
	int GetNormalReddotId() const;
	int GetSpecialReddotId() const;

	static bool CheckCanUnlock(int id); // the player has its level and its price, whether or not it is the next
	bool HasCanUnLockNormalTech() const { return CheckCanUnlock(GetNormalReddotId()); }
	bool HasCanUnlockSpecialTech() const { return CheckCanUnlock(GetSpecialReddotId()); }

private:
	void CalAttrByType(const TechnologyCfg &tech);
};

}
