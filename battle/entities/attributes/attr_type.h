// The attributes that there are, and how tables speak of amounts of them. Rates are held per 10000; health, attack and
// numbers of things are plain.
#pragma once

#include <boost/describe/enum.hpp>

namespace DOvid {

// The ids of AttributeCfg.
enum class AttrType {
	DmgInc = 1,
	HP = 2,
	MaxHP = 3,
	AtkSpeed = 4,
	BallSpeed = 5,
	Shield = 6,
	Speed = 7,
	Dodge = 8,
	CritRate = 9,
	CritDmg = 10,
	AoeBallDmg = 11,
	MiniBallDmg = 12,
	EleDmg = 13,
	MechDmg = 14,
	GRadius = 15,
	Accrual = 16,
	BasicAtk = 17,
	BasicAp = 18,
	MiniBallNumb = 19,
	UpLevelHeal = 20,
	OneHitKillRate = 21,
	BloodSuckRate = 22,
	BloodSuckHealRate = 23,
	ExpGain = 24,
	BossDamage = 25,
	Burning = 26,
	Bleeding = 27,
	Frozen = 28,
	SlowDown = 29,
	Repel = 30,
	RepelResist = 31,
	ShieldHP = 32,
	FrozenResist = 33,
	SeckillResist = 34,
	Dizziness = 35,
	DizzinessResist = 36,
	SlowDownResist = 37,
	ShootSpeed = 38,
	Blind = 39,
	IsPenetrate = 40,
	LeftCritRate = 41,
	RightCritRate = 42,
	FrontCritRate = 43,
	BackCritRate = 44,
	LeftShieldHp = 45,
	RightShieldHp = 46,
	FrontShieldHp = 47,
	BackShieldHp = 48,
	Unbeatable = 100,
	MapPick = 101,
	CatapultDmgInc = 102,
	PenetrasionDmgInc = 103,
	BuffDurationAdd = 104,
	BuffHurtAdd = 105,
	Poisoning = 106,
	EnemyPoisoningHurtAdd = 107,
	IsPenetrateExpansion = 108,
	RandomAttr = 999 // in buff rows, for an attribute that is drawn before use
};
BOOST_DESCRIBE_ENUM(AttrType, DmgInc, HP, MaxHP, AtkSpeed, BallSpeed, Shield, Speed, Dodge, CritRate, CritDmg, AoeBallDmg, MiniBallDmg, EleDmg, MechDmg, GRadius, Accrual, BasicAtk, BasicAp, MiniBallNumb, UpLevelHeal, OneHitKillRate, BloodSuckRate, BloodSuckHealRate, ExpGain, BossDamage, Burning, Bleeding, Frozen, SlowDown, Repel, RepelResist, ShieldHP, FrozenResist, SeckillResist, Dizziness, DizzinessResist, SlowDownResist, ShootSpeed, Blind, IsPenetrate, LeftCritRate, RightCritRate, FrontCritRate, BackCritRate, LeftShieldHp, RightShieldHp, FrontShieldHp, BackShieldHp, Unbeatable, MapPick, CatapultDmgInc, PenetrasionDmgInc, BuffDurationAdd, BuffHurtAdd, Poisoning, EnemyPoisoningHurtAdd, IsPenetrateExpansion, RandomAttr)

// How a table's number becomes an amount.
enum class AttrParamFlag {
	Percent = 0,   // per 10000 of the attribute's base value
	Value = 1,	   // the number itself
	HelpValue = 2, // taken from a buff's help row
	CurPercent = 3 // per 10000 of its current value
};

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
