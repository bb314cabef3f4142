// What the numbers in a skill's row mean.
#pragma once

namespace DOvid {

enum class ESkillType {
	Trajectory = 1,
	MonsterMelee = 2,
	Charge = 3,
	DirShoot = 4,
	Area = 5,
	SummonWave = 6,
	SummonBall = 7,
	BallPeripherals = 8,
	DerivativeSkill = 9,
	BallLaser = 10,
	Lightning = 11,
	AssignTarget = 12,
	Thunder = 13,
	BlackHole = 14,
	SelectTargets = 16,
	DropMonster = 17,
	SummonMulti = 18,
	ContinuousSkill = 19,
	HealChain = 20,
	GainBuff = 21,
	AreaBuff = 22,
	BindSkill = 23,
	ChangeAttr = 103,
	Suicide = 105,
	Resurrection = 106,
	SpecialFlag_AddWeapon = 998,
	SpecialFlag = 999
};

// Cast whenever it is ready; cast by an event; only held.
enum class ESkillActionType { Initiative = 1, Passive = 2, Round = 3 };

// From 100 on the number names a marker on the field.
enum class ESkillPositionType { Caster = 0, Target = 1, TargetPos = 2, HalfBottom = 3 };

enum class ESkillFlag { None = 0, Ball = 1 };

}
