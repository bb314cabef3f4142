// What a battle is, the states it goes through, and its fixed numbers.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/core/geometry.h"

namespace DOvid {

using engine::Vec2;

enum class CombatType { None = 0, Main = 1 };

// A campaign battle is in Prepare for as long as it is played: windows stop it through the time speed.
BOOST_DEFINE_ENUM_CLASS(EBattleState, None, Init, Prepare, SelectSkillBegin, SelectSkillEnd, Pause, End, Win, Lose)
BOOST_DEFINE_ENUM_CLASS(ECamp, None, Player, Opponent) // monsters have none

constexpr ECamp EnemyOf(ECamp camp) {
	return camp == ECamp::Player ? ECamp::Opponent : ECamp::Player;
}

struct BattleInfo {
	CombatType BattleType = CombatType::None;
	int BattleId = 0; // the level
	int MapId = 0;
};

namespace DOvidConfig {

constexpr int ItemMaxLevel = 3;
constexpr int RandomItemNum = 3; // in one offer
constexpr int BALL_MAX_NUM = 4, PROP_MAX_NUM = 4;

namespace Player {
constexpr Vec2 BornPos{0, 0}; // of the camera
constexpr Vec2 HeroPos{0, -10.55f};
constexpr struct {
	int item, percent;
} ADAddReward{100001, 50}; // the settlement's bonus for an advert
}

namespace Wave {
constexpr int MaxMonsterCount = 30; // of MonsterLimit, which neither waves nor summons heed
}

namespace Monster {
constexpr float BeAttackScale = 0.88f, BeAttackTime = 0.3f;
constexpr int BeAttackCount = 2;
}

}

}
