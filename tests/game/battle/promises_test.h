#pragma once

#include "battle/balls/hit_info.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/entities/monster/monster_move_component.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "player/equipment/equip_role_manager.h"
#include "player/equipment/equip_system_manager.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "tests/game/battle/ball_test.h"

class PromiseTest;

// What a text says of a piece of shipped content, and how that is seen.
struct Promise {
	const char *name = "";
	void (*check)(PromiseTest &) = nullptr;
	int hero = 501001, equipment = 0;

	friend void PrintTo(const Promise &promise, std::ostream *out) { *out << promise.name; }
};

// An empty field, and a hero with 1000 health who throws nothing: the test lands his hits.
class PromiseTest : public BallTest, public testing::WithParamInterface<Promise> {
public:
	using Fighter = DOvid::CombatEntity;
	using Monster = DOvid::MonsterEntity;
	using BallTest::Battle, BallTest::Hero, BallTest::PlayUntil, BallTest::Set, BallTest::Wounds;
	static constexpr Vec2 Front{0, -1}, Back{0, 1}, Left{-1, 0}, Right{1, 0};

	void SetUp() override {
		BeginEmpty();
		Queue().Enabled = false;
		Set(AttrType::MaxHP, 1000);
		Set(AttrType::HP, 1000);
		if (GetParam().hero == Promise{}.hero)
			Wait(10); // those born in a battle's first seconds take longer over their first cast
	}
	// Before the battle, the hero takes the first place and dresses.
	void InTheHub() override {
		auto &lineup = Main::HeroRoleManager::Ins();
		const Main::HeroData *hero = lineup.GetHeroDataWithCid(GetParam().hero);
		const int first = lineup.GetAllHeroWithLocation().begin()->first;
		lineup.EquipHero((hero ? *hero : Main::HeroSystemManager::Ins().CreateHero(GetParam().hero)).Uid, first);
		if (const int piece = GetParam().equipment)
			Main::EquipRoleManager::Ins().Equip(Main::EquipSystemManager::Ins().CreateEquip(piece).Uid,
												Main::Part{piece / 10000});
	}

	// What the hub has made of the hero, whatever the test has set since.
	int FromTheHub(AttrType id) { return Hero().AttrComponent.GetBaseValue(id); }
	void Clear() { journeys::StopWaves(player); }
	void Wait(double seconds) { player.Wait(seconds); }
	Monster &Walker(int id, int row = 9, int column = 2) { return journeys::Spawn(player, id, column, row); }
	Monster &Sturdy(int id, int row = 9) { // it stands still, and takes any number of hits
		Monster &monster = Walker(id, row);
		Give(monster, AttrType::MaxHP, 100000);
		Give(monster, AttrType::HP, 100000);
		Give(monster, AttrType::SlowDown, 10000);
		return monster;
	}
	Monster &Target(int column = 3, int row = 8) { return Spawn(column, row); }
	static void Give(Fighter &fighter, AttrType id, float value) {
		fighter.AttrComponent.SetValue(id, {.Override = value});
	}
	int Count(int id) { return static_cast<int>(std::ranges::count(Battle().Entities().Monsters(), id, &Monster::ID)); }
	bool PlayUntilHas(const Fighter &fighter, AttrType id, double seconds) {
		return PlayUntil([&] { return fighter.GetAttValue(id) > 0; }, seconds);
	}
	static int RowOf(const Monster &monster) { return monster.GetMoveComponent().GetDisFromPlayer(); }

	// These answer the damage.
	int Hit(Monster &monster, Vec2 side = Front, int times = 1) {
		const int before = Wounds(monster);
		for (; times > 0; --times) {
			Battle().Conditions().OnWhenHitEnemy({.Ball = Balls().front(), .HitDirection = side}, monster);
			Wait(0.1);
		}
		return Wounds(monster) - before;
	}
	int Suffers(Fighter &fighter, double seconds) {
		const int before = Wounds(fighter);
		Wait(seconds);
		return Wounds(fighter) - before;
	}
};
