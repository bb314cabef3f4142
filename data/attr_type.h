// The attributes that there are, and how tables speak of amounts of them. Rates are held per 10000; health, attack and
// numbers of things are plain.
#pragma once

#include <boost/describe/enum.hpp>

#include <string_view>

// The ids of AttributeCfg: too many for a described enumeration. In a buff's row, RandomAttr stands for one that is
// drawn before use.
// clang-format off
#define CAROMHOLD_ATTRIBUTES(ATTR) \
	ATTR(DmgInc, 1) ATTR(HP, 2) ATTR(MaxHP, 3) ATTR(AtkSpeed, 4) ATTR(BallSpeed, 5) ATTR(Shield, 6) ATTR(Speed, 7) \
	ATTR(Dodge, 8) ATTR(CritRate, 9) ATTR(CritDmg, 10) ATTR(AoeBallDmg, 11) ATTR(MiniBallDmg, 12) ATTR(EleDmg, 13) \
	ATTR(MechDmg, 14) ATTR(GRadius, 15) ATTR(Accrual, 16) ATTR(BasicAtk, 17) ATTR(BasicAp, 18) \
	ATTR(MiniBallNumb, 19) ATTR(UpLevelHeal, 20) ATTR(OneHitKillRate, 21) ATTR(BloodSuckRate, 22) \
	ATTR(BloodSuckHealRate, 23) ATTR(ExpGain, 24) ATTR(BossDamage, 25) ATTR(Burning, 26) ATTR(Bleeding, 27) \
	ATTR(Frozen, 28) ATTR(SlowDown, 29) ATTR(Repel, 30) ATTR(RepelResist, 31) ATTR(ShieldHP, 32) \
	ATTR(FrozenResist, 33) ATTR(SeckillResist, 34) ATTR(Dizziness, 35) ATTR(DizzinessResist, 36) \
	ATTR(SlowDownResist, 37) ATTR(ShootSpeed, 38) ATTR(Blind, 39) ATTR(IsPenetrate, 40) ATTR(LeftCritRate, 41) \
	ATTR(RightCritRate, 42) ATTR(FrontCritRate, 43) ATTR(BackCritRate, 44) ATTR(LeftShieldHp, 45) \
	ATTR(RightShieldHp, 46) ATTR(FrontShieldHp, 47) ATTR(BackShieldHp, 48) ATTR(Unbeatable, 100) ATTR(MapPick, 101) \
	ATTR(CatapultDmgInc, 102) ATTR(PenetrasionDmgInc, 103) ATTR(BuffDurationAdd, 104) ATTR(BuffHurtAdd, 105) \
	ATTR(Poisoning, 106) ATTR(EnemyPoisoningHurtAdd, 107) ATTR(IsPenetrateExpansion, 108) ATTR(RandomAttr, 999)
// clang-format on

namespace DOvid {

#define CAROMHOLD_ATTRIBUTE(name, id) name = id,
enum class AttrType { CAROMHOLD_ATTRIBUTES(CAROMHOLD_ATTRIBUTE) };
#undef CAROMHOLD_ATTRIBUTE

#define CAROMHOLD_ATTRIBUTE(name, id) type == AttrType::name ? #name:
constexpr std::string_view NameOf(AttrType type) {
	return CAROMHOLD_ATTRIBUTES(CAROMHOLD_ATTRIBUTE) "";
}
#undef CAROMHOLD_ATTRIBUTE

// How a table's number becomes an amount.
enum class AttrParamFlag {
	Percent = 0,   // per 10000 of the attribute's base value
	Value = 1,	   // the number itself
	HelpValue = 2, // taken from a buff's help row
	CurPercent = 3 // per 10000 of its current value
};
BOOST_DESCRIBE_ENUM(AttrParamFlag, Percent, Value, HelpValue, CurPercent)

// One contribution to an attribute.
struct KFValue {
	AttrType key{};
	AttrParamFlag flag{};
	float value = 0;

	// Of a table's three numbers.
	static KFValue From(int key, int flag, int value) {
		return {AttrType{key}, AttrParamFlag{flag}, static_cast<float>(value)};
	}
	bool operator==(const KFValue &) const = default;
};

}
