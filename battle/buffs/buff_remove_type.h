#pragma once

namespace DOvid {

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

}
