// What numbers in the battle's tables mean; data/attr_type.h has the attributes. The content check refuses a number
// that isn't described here, so a value that nothing answers to is left out of its description.
#pragma once

#include <boost/describe/enum.hpp>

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
BOOST_DESCRIBE_ENUM(ESkillType, Trajectory, MonsterMelee, Charge, DirShoot, Area, SummonWave, SummonBall,
					BallPeripherals, DerivativeSkill, BallLaser, Lightning, AssignTarget, Thunder, BlackHole,
					SelectTargets, DropMonster, SummonMulti, ContinuousSkill, HealChain, GainBuff, AreaBuff, BindSkill,
					ChangeAttr, Suicide, Resurrection, SpecialFlag_AddWeapon, SpecialFlag)

// Cast whenever it is ready; cast by an event; only held.
enum class ESkillActionType { Initiative = 1, Passive = 2, Round = 3 };
BOOST_DESCRIBE_ENUM(ESkillActionType, Initiative, Passive, Round)

// From 100 on the number names a marker on the field.
enum class ESkillPositionType { Caster = 0, Target = 1, TargetPos = 2, HalfBottom = 3 };
BOOST_DESCRIBE_ENUM(ESkillPositionType, Caster, Target, TargetPos, HalfBottom)

// A skill's TargetType.
enum class EAttackTargetType {
	Enemy = 1,
	Self = 2,
	Ball = 3,
	Hero = 4,
	Teammate = 5,
	MiniBall = 6,
	NormalBall = 7,
	Grid = 101
};
BOOST_DESCRIBE_ENUM(EAttackTargetType, Enemy, Self, Ball, Hero, Teammate, MiniBall, NormalBall, Grid)

// The first number of a skill's FilterCondition. The second is how many, and a third of 1 leaves the caster out.
enum class EFilterCondition {
	MinHP = 1,
	MinDis = 2,
	Random = 3,
	MaxHP = 4,
	MaxDis = 5,
	Target = 6, // the skill keeps the one that it has
	EnemySeaMonsterAndPirate = 7,
	NearbyGrid = 101,
	AllGrid = 102
};
BOOST_DESCRIBE_ENUM(EFilterCondition, MinHP, MinDis, Random, MaxHP, MaxDis, Target, EnemySeaMonsterAndPirate,
					NearbyGrid, AllGrid)

// A skill's HurtType: what a contact does to the shot.
enum class BulletHurtType {
	Area = 0,			 // it hits all that it touches
	OnlyOne = 1,		 // it ends with its first hit
	MaxCount = 2,		 // or after the pattern's PenetrasionCount
	Distance = 3,		 // it never hits
	MaxCatapultCount = 4 // it bounces on to the next target
};
BOOST_DESCRIBE_ENUM(BulletHurtType, Area, OnlyOne, MaxCount, Distance, MaxCatapultCount)

// The Type of a row of SkillCondition
enum class ConditionKind { Chance = 1, State = 2, Event = 3 };
BOOST_DESCRIBE_ENUM(ConditionKind, Chance, State, Event)

// The events for which passive skills wait: its Condition, when it speaks of one
enum class ConditionType {
	None = 0,
	Dead = 1,
	Dodge = 3, // of the attacker's hit, as are Crit and SuckBlood
	Crit = 4,
	SuckBlood = 6,
	PlayerLvUp = 8,
	BeforePlayerAttackSettlement = 11,
	WhenHitEnemy = 21, // by a ball; with the side
	BattleItemChanged = 22,
	SelectSkillFinished = 23,
	PlayerBeHit = 24,
	WhenHitBurningEnemy = 25,
	KillEnemy = 26,
	WhenHitBleedingEnemy = 27, // never raised
	AttackCount = 34,		   // with the hits so far
	DeathBlow = 36,			   // with 1
	MonsterBeFrozen = 37,
	MonsterReachedBottom = 38,
	MonsterMoveStepCount = 39 // with the rows walked
};
BOOST_DESCRIBE_ENUM(ConditionType, None, Dead, Dodge, Crit, SuckBlood, PlayerLvUp, BeforePlayerAttackSettlement,
					WhenHitEnemy, BattleItemChanged, SelectSkillFinished, PlayerBeHit, WhenHitBurningEnemy, KillEnemy,
					WhenHitBleedingEnemy, AttackCount, DeathBlow, MonsterBeFrozen, MonsterReachedBottom,
					MonsterMoveStepCount)

// A hostile buff lasts longer and hurts more by its caster's bonuses.
enum class EBuffType { Attr = 1, HostileAttr = 2, ShareDamage = 3 };
BOOST_DESCRIBE_ENUM(EBuffType, Attr, HostileAttr, ShareDamage)

// What becomes of a buff that its carrier has already
enum class OverlayType { OnlyOne = 1, UpToNum = 2, Replace = 3 };
BOOST_DESCRIBE_ENUM(OverlayType, OnlyOne, UpToNum, Replace)

// The moments at which buffs end. A buff's row names one in RemoveTime, and it heeds no other, not even its own time.
enum class EBuffRemoveType {
	LeavArea = 1,
	TimeOver = 2,
	AfterAttack = 3,
	Move = 4, // 4 to 7 and 13 never come
	Idle = 5,
	ShopBuy = 6,
	WaveEnd = 7,
	ChangeTarget = 8,
	AfterHit = 9,
	AttributeChange = 10, // health passes a share of its maximum
	MonsterExitState = 11,
	BattleItemRemove = 13,
	SelectSkillBegin = 14,
	RecycleByHero = 15, // a ball flies home
	BattleRoundEnd = 20
};
BOOST_DESCRIBE_ENUM(EBuffRemoveType, LeavArea, TimeOver, AfterAttack, ChangeTarget, AfterHit, AttributeChange,
					MonsterExitState, SelectSkillBegin, RecycleByHero, BattleRoundEnd)

enum class EBattleItemType { MiniBall = 0, NormalBall = 1, EvolveBall = 2, MergeBall = 3, PassiveProp = 4 };
BOOST_DESCRIBE_ENUM(EBattleItemType, MiniBall, NormalBall, EvolveBall, MergeBall, PassiveProp)

enum class BallCharacter { Rebounding = 1, Piercing = 2, SpentAtFirstHit = 3 };
BOOST_DESCRIBE_ENUM(BallCharacter, Rebounding, Piercing, SpentAtFirstHit)

// The higher crushes the lower.
enum class MonsterType { Ordinary = 1, Elite = 2, Boss = 3 };
BOOST_DESCRIBE_ENUM(MonsterType, Ordinary, Elite, Boss)

// What a monster does once it is near the hero
enum class AttackType {
	DestroyAfterHit = 1, // bites and is gone
	ReturnToOrigin = 2,	 // stays, and strikes for as long as it lives
	JumpBack = 3		 // bites and flies back up the field
};
BOOST_DESCRIBE_ENUM(AttackType, DestroyAfterHit, ReturnToOrigin, JumpBack)

// NONE and OTHER show nothing.
enum class EffectType { NONE, POINTONCE, MULPOINTONCE, FOLLOWOBJ, OTHER, THUNDER, LINE, MOVETOWARDS, LASER };
BOOST_DESCRIBE_ENUM(EffectType, POINTONCE, MULPOINTONCE, FOLLOWOBJ, THUNDER, LINE, MOVETOWARDS, LASER)

// What the machine as opponent makes a face at
enum class EmojiEvent {
	RoundSettlement = 1,
	FirstCombine,
	HpValue,
	HpDif,
	RoundClear,
	PlayerEmoji,
	MonsterEnter,
	UpCaptainLevel
};
BOOST_DESCRIBE_ENUM(EmojiEvent, RoundSettlement, FirstCombine, HpValue, HpDif, RoundClear, PlayerEmoji, MonsterEnter,
					UpCaptainLevel)

}
