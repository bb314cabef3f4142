/*
 * Plays the battle's effects, numbers, health bars and animations on a quiet field and looks at
 * the scene nodes they leave. Most tests call BeginQuietly, which starts the battle and clears
 * what it has shown, then let game time run and check what is still out. Nodes and entities are
 * used again after their release, so many checks ask whether a reused one carries something over
 * from its last use. A test with table rows of its own has to set them before BeginQuietly.
 */
#include "battle/drops/collect_show.h"
#include "battle/drops/drop_item_system.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/battle_effect_component.h"
#include "battle/effects/effect_factory.h"
#include "battle/effects/effect_helper.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/flash_effect.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/effects/tips_docker.h"
#include "battle/effects/x_common_tools.h"
#include "battle/entities/components/death_component.h"
#include "battle/entities/components/ui_component.h"
#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/monster/monster_animator_component.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/game_manager.h"
#include "battle/skills/damage_args.h"
#include "data/tables/mode_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/world/figure.h"
#include "engine/world/label.h"
#include "engine/world/line.h"
#include "engine/world/sprite.h"
#include "framework/va_dozavu.h"
#include "tests/support/battle_test.h"

using namespace DOvid;
using engine::Color;
using engine::Node;

namespace {

constexpr int Burning = 201, Beam = 302, Chain = 303, FlyingLight = 304;
// The Hulk carries a health bar and the Sootling doesn't, which the bar test relies on.
constexpr int Sootling = 2001, Hulk = 2003;

// On a field where no wave comes and nobody throws.
class Looks : public BattleTest {
protected:
	// The waves are replaced before the battle begins, and the hero is switched off so that he
	// throws nothing. What the opening has shown is released at the end, so tests can count
	// effects from zero.
	void BeginQuietly() {
		UseTable("XWave", "ID^WaveID^SpeedUp^Layer^LayerRow^Column", {"1^1^1^1^999^7", "2^1^1^2^999^7"});
		Begin();
		Hero().SetActive(false);
		player.Wait(0.5);
		Battle().Game().RefreshTimeSpeed(TimeSpeedState::Default);
		player.Wait(1.5);
		Manager().ReleaseAllEffect();
	}

	EffectManager &Manager() { return Battle().Effects(); }
	MonsterEntity &Monster(int id, float x = 0) { return *Battle().Entities().CreateMonsterEntity(id, {x, 5}); }
	// Compares addresses only, so it may be asked about a node that has already been handed back.
	bool IsOut(const BaseEffectNode *node) { return std::ranges::count(Manager().AllEft(), node) > 0; }
	Node &XRoot() { return *player.Engine().world.Find("XRoot"); }

	// Runs a frame first, because the texts asked for appear only then. Equal texts fall together
	// in the map, so tests that count them use different numbers.
	std::map<std::string, Color> TextsOfNextFrame() {
		player.Frame();
		std::map<std::string, Color> texts;
		XRoot().Each([&](Node &node) {
			if (const auto *label = node.Get<engine::Label>(); label && label->IsEnabled())
				texts[label->GetText()] = label->Style().color;
		});
		return texts;
	}
};

}

TEST_F(Looks, EveryRowPlaysAndComesBack) {
	BeginQuietly();
	MonsterEntity &monster = Monster(Hulk);
	for (const Main::EffectCfg &row : JXLite::VadoZavu::TableMgr().GetTable<Main::EffectCfg>()) {
		SCOPED_TRACE(row.Path);
		// The arguments hold a place, a monster, an object, a source and an end point, so that
		// rows of different types each find what they need.
		EffectArgs args(Vec2(0, 0), monster, 0.2f, {});
		args.object = monster.EntityObj;
		args.source = &Hero();
		args.to = {1, 4};
		BaseEffectNode *node = Manager().ShowEffect(row.ID, args);
		ASSERT_TRUE(node && node->Eobj->IsActiveInTree());
		node->Stop();
		// Stop puts a looping effect away at once, while one that ends by itself stays out until
		// its time is over.
		EXPECT_EQ(IsOut(node), row.IsLoop != 1);
	}
	player.Wait(5); // longer than the nightfall
	for (const BaseEffectNode *left : Manager().AllEft())
		ADD_FAILURE() << left->EftCfg.Path << " is still out; it lasts " << left->Duration << " ms";
	EXPECT_EQ(player.Errors(), std::vector<std::string>{});
}

TEST_F(Looks, AReusedEffectHasItsWholeTimeAndAKeptOneIsPassedOver) {
	BeginQuietly();
	BaseEffectNode *first = Manager().ShowEffect(Beam, {{0, 0}, {0, 5}, 200});
	Manager().ReleaseEffect(*first);
	// The second release must do nothing; a node put back twice could later be handed to two
	// callers.
	Manager().ReleaseEffect(*first);
	ASSERT_EQ(Manager().ShowEffect(Beam, {{0, 0}, {3, 4}, 600}), first);
	EXPECT_EQ(first->Eobj->Get<engine::Line>()->points[1], Vec2(3, 4));
	// Half a second is past the first 200 ms but within the new 600, so time left over from the
	// first use would show here.
	player.Wait(0.5);
	EXPECT_TRUE(IsOut(first));

	// The effect goes back after its 600 ms, but while this reference holds it, it isn't handed
	// out again.
	const engine::Ref<BaseEffectNode> kept = first;
	player.Wait(0.2);
	EXPECT_FALSE(IsOut(first));
	EXPECT_NE(Manager().GetEffect(Beam), first);
}

TEST_F(Looks, OneThatWentWithWhatItFollowedIsNotHandedOutAgain) {
	BeginQuietly();
	Node &carrier = player.Engine().world.Add("Carrier");
	const engine::Ref<BaseEffectNode> gone = Manager().ShowEffect(Burning, carrier);
	// The effect hangs below the carrier and is destroyed with it, without being released first.
	// The next call must notice that and give a node that still exists.
	carrier.Destroy();
	player.Frame();
	EXPECT_FALSE(gone);
	EXPECT_TRUE(Manager().ShowEffect(Burning, *Hero().EntityObj)->Eobj);
}

TEST_F(Looks, WhatIsMissingIsToldOnce) {
	UseTable("Effect", "ID^Path^Type", {"1^DOvid/Effects/none^5", "2^DOvid/Effects/hit-spark^4"});
	BeginQuietly();
	// The second round still gets null for each number, but must add no error to those of the
	// first.
	for (int round = 0; round < 2; ++round) {
		for (const int id : {0, 1, 2, 3})
			EXPECT_EQ(Manager().ShowEffect(id, Vec2(0, 0)), nullptr);
		EXPECT_EQ(Battle().Assets().Instantiate("DOvid/nothing", XRoot()), nullptr);
	}
	for (const char *error : {"未找到名为 [1] 的特效", "未找到特效配置: 3", "DOvid/nothing"})
		EXPECT_EQ(ErrorsWith(error), 1) << error;
}

TEST_F(Looks, AFlightArrivesOnlyAtTheLiving) {
	BeginQuietly();
	MonsterEntity &living = Monster(Sootling, -4), &dying = Monster(Sootling, 4);
	// One arrival adds 1 and the other 10, so the sum tells which of the two came.
	int arrivals = 0;
	Manager().ShowEffect(FlyingLight, {{0, 0}, living, 0.3f, [&] { arrivals += 1; }});
	BaseEffectNode *lost = Manager().ShowEffect(FlyingLight, {{0, 0}, dying, 0.3f, [&] { arrivals += 10; }});
	player.Wait(0.1);
	// The monster dies a third of the way through the flight. The light is put away without
	// calling back.
	dying.TakeHurt(nullptr, 99999);
	player.Wait(0.4);
	EXPECT_EQ(arrivals, 1);
	EXPECT_FALSE(IsOut(lost));
}

TEST_F(Looks, AChainClosesOverWhoeverLeavesIt) {
	BeginQuietly();
	MonsterEntity &a = Monster(Sootling, -4), &b = Monster(Sootling, 0), &c = Monster(Sootling, 4);
	// The counts below are exact, so effects shown at the monsters' coming are put away first.
	Manager().ReleaseAllEffect();
	for (MonsterEntity *monster : {&a, &b, &c, &b})
		Manager().AddShareLink(*monster, Chain);
	EXPECT_EQ(Manager().AllEft().size(), 3u);

	// With the middle one gone a single line joins its neighbours, and one monster alone has no
	// line.
	Manager().RemoveShareLink(b);
	ASSERT_EQ(Manager().AllEft().size(), 1u);
	EXPECT_EQ(Manager().AllEft()[0]->Eobj->Get<engine::Line>()->points, (std::vector{a.HitPoint(), c.HitPoint()}));
	Manager().RemoveShareLink(a);
	EXPECT_TRUE(Manager().AllEft().empty());
}

TEST_F(Looks, AHitIsToldByItsKindAndWhomItHits) {
	BeginQuietly();
	MonsterEntity &monster = Monster(Hulk);
	Manager().ShowDamage(monster, -12345, EHurtType::Damage);
	Manager().ShowDamage(monster, -250, EHurtType::Crit);
	Manager().ShowDamage(monster, -7, EHurtType::Damage, "#0000ff");
	// A plain 0 shows nothing, but a 0 stopped by a shield is told as "Blocked".
	Manager().ShowDamage(monster, 0, EHurtType::Damage);
	Manager().ShowDamage(monster, 0, EHurtType::FrontShieldHp);
	Manager().ShowDamage(Hero(), -60, EHurtType::Damage);
	Manager().ShowDamage(Hero(), 40, EHurtType::Damage);
	Manager().ShowMiss(Hero());

	const Color yellow = Color::FromHex(0xFFEB04);
	std::map<std::string, Color> expected{{"12.3K", {}},   {"250", yellow},		 {"7", {0, 0, 1, 1}},
										  {"Blocked", {}}, {"60", {1, 0, 0, 1}}, {"+40", {0, 1, 0, 1}},
										  {"Miss", yellow}};
	// Labels are tinted with the palette's paper colour, so the expected colours are multiplied by
	// it too.
	for (auto &[text, color] : expected)
		color = *player.Engine().palette.Find("paper") * color;
	EXPECT_EQ(TextsOfNextFrame(), expected);
	player.Wait(1);
	EXPECT_TRUE(TextsOfNextFrame().empty());
}

TEST_F(Looks, OfABurstOfNumbersTheFirstTwelveAreShown) {
	BeginQuietly();
	for (int damage = 10; damage < 50; ++damage)
		Manager().ShowDamage(Hero(), -damage, EHurtType::Damage);
	player.Frame();
	const auto texts = TextsOfNextFrame();
	ASSERT_EQ(texts.size(), 12u);
	// Numbers 10 to 21 are the first twelve of the forty. They all have two digits, so the last in
	// text order is also the highest.
	EXPECT_EQ(texts.rbegin()->first, "21");
}

TEST_F(Looks, NumbersOfOneInstantStandAboveEachOther) {
	BeginQuietly();
	for (const int damage : {-11, -22, -33}) {
		Manager().ShowDamage(Hero(), damage, EHurtType::Damage);
		player.Frame();
	}
	player.Wait(0.2);
	// A set drops equal heights, so three entries already mean that no two numbers stand level.
	// The search then finds no neighbours closer than half a unit.
	std::set<float> heights;
	XRoot().Each([&heights](Node &node) {
		if (node.IsActive() && node.Get<engine::Label>())
			heights.insert(node.WorldPosition().y);
	});
	ASSERT_EQ(heights.size(), 3u);
	EXPECT_EQ(std::ranges::adjacent_find(heights, [](float low, float high) { return high - low < 0.5f; }),
			  heights.end());
}

TEST_F(Looks, APoolOfNodesKeepsItsKeysApartAndKnowsWhatIsOut) {
	BeginQuietly();
	GObjectPoolManager<engine::Sprite> pool(
		[this]() -> engine::Sprite & { return XRoot().AddChild("Pooled").Add<engine::Sprite>(); });
	// Two nodes share the key "a", but only one of them is given back. The pool must tell the
	// cached from the one in use.
	const engine::Ref<engine::Sprite> a = pool.Allocate("a"), b = pool.Allocate("b"), out = pool.Allocate("a");
	EXPECT_TRUE(pool.Recycle(*a) && pool.Recycle(*b));
	EXPECT_FALSE(pool.Recycle(*a));
	EXPECT_EQ(ErrorsWith("error: dumplicate free object"), 1);
	// A call without a key doesn't get the free node of "b".
	EXPECT_NE(&pool.Allocate(), b.Get());
	pool.Clear("a");
	// Clearing a key destroys its cached nodes at once and spares those that are out.
	EXPECT_TRUE(!a && b && out);
	pool.RecycleAll();
	EXPECT_EQ(pool.TotalUsingCount(), 0u);
	// The three are b, the one without a key, and out.
	EXPECT_EQ(pool.TotalCacheCount(), 3u);
	EXPECT_EQ(&pool.Allocate("a"), out.Get());

	auto &docker = *XRoot().GetBelow<TipsDocker>();
	const engine::Ref<engine::Sprite> character = docker.AllocateChar();
	docker.RecycleChar(*character);
	EXPECT_FALSE(character->IsEnabled());
	docker.Clear();
	EXPECT_FALSE(character);
}

TEST_F(Looks, TheRedOfAChargeRisesAndFadesFromWhereItIs) {
	BeginQuietly();
	FlashEffect &flash = *Hero().GetFlashEffect();
	const auto red = [this] { return Hero().EntityObj->GetBelow<engine::Figure>()->cover.a; };
	flash.PlayTurnRed(2);
	player.Wait(1);
	// The red climbs evenly to 0.4 in the time given, so half of two seconds gives 0.2. The fade
	// then starts from that 0.2 and not from the full 0.4.
	EXPECT_NEAR(red(), 0.2, 0.01);
	flash.RevertTurnRed();
	player.Wait(0.1);
	EXPECT_NEAR(red(), 0.1, 0.02);
	flash.PlayTurnRed(0);
	player.Frame();
	EXPECT_FLOAT_EQ(red(), 0.4f);
	flash.PlayTurnRed(2); // a charge that ends before its first frame leaves nothing of the last
	flash.RevertTurnRed();
	player.Wait(0.3);
	EXPECT_EQ(red(), 0);
}

TEST_F(Looks, TheScreenReddensWithAHurtAndFadesToItsFloor) {
	BeginQuietly();
	auto &feedback = *XRoot().GetBelow<BattleEffectComponent>();
	const Node &bleed = *feedback.GetNode().Child("Bleed");
	// With 0 as the second number the hurt leaves no red.
	feedback.PlayHurt(10, 0);
	player.Frame();
	EXPECT_FALSE(bleed.IsActive());
	feedback.PlayHurt(150, 100);
	// A hurt of 150 against 100 is capped at 1. The floor lies below zero here, so the red fades
	// out completely and the node is switched off.
	EXPECT_FLOAT_EQ(feedback.BloodAmount(), 1);
	EXPECT_FLOAT_EQ(feedback.MinBloodAmount(), -0.2f);
	player.Frame();
	EXPECT_TRUE(bleed.IsActive());
	player.Wait(3);
	EXPECT_FALSE(bleed.IsActive());

	feedback.PlayHurt(10, 100);
	player.Frame();
	// The first is a reference that follows the live tint, the second a copy of its value at the
	// flare.
	const float &red = bleed.Get<engine::Sprite>()->tint.a, flare = red;
	player.Wait(3);
	EXPECT_TRUE(bleed.IsActive());
	EXPECT_GT(red, 0);
	EXPECT_LT(red, flare / 4);
}

TEST_F(Looks, HeroesAndElitesShowTheirHealth) {
	BeginQuietly();
	const auto fillOf = [](CombatEntity &entity) { return entity.EntityObj->FindBelow("ValueSprite"); };
	EXPECT_EQ(fillOf(Monster(Sootling)), nullptr);

	MonsterEntity &hulk = Monster(Hulk);
	player.Wait(0.5);
	for (CombatEntity *entity : std::array<CombatEntity *, 2>{&Hero(), &hulk}) {
		ASSERT_NE(fillOf(*entity), nullptr);
		const engine::Sprite &fill = *fillOf(*entity)->Get<engine::Sprite>();
		const float full = fill.size.x;
		entity->AttrComponent.SetValue(AttrType::MaxHP, {.Override = 200});
		entity->AttrComponent.SetValue(AttrType::HP, {.Override = 50});
		// 50 of 200 health fills a quarter of the bar.
		EXPECT_FLOAT_EQ(fill.size.x, full / 4);
		entity->AttrComponent.SetValue(AttrType::MaxHP, {.Override = 0});
		// Without any maximum the bar's value is 0, and nothing is divided by zero.
		EXPECT_EQ(entity->GetUIComponent().UpdateBloodBarValue(), 0);
	}
}

TEST_F(Looks, BarAndPlateGoAlongFromTheLandingToTheDeath) {
	constexpr int doorback = 2014;
	BeginQuietly();
	MonsterEntity &monster = Monster(doorback);
	const Node &bar = *monster.EntityObj->FindBelow("BloodBar"), &plate = *monster.EntityObj->FindBelow("Plate");
	const float height = bar.WorldPosition().y;
	player.Wait(0.5);
	monster.GetMonsterAnimatorComponent().PlayAttackAnim(AttackType::ReturnToOrigin);
	player.Wait(0.4);
	// The bar has sunk with the body during the attack, so it doesn't stay at the height it
	// started from.
	EXPECT_LT(bar.WorldPosition().y, height - 5);
	monster.GetDeathComponent()->Death(DeathType::SystemKilled);
	EXPECT_FALSE(bar.IsActiveInTree() || plate.IsActiveInTree());
	player.Wait(2);
	// The dead monster's entity is used again, so the bar and plate hidden at its death have to
	// come back, though only after the landing.
	ASSERT_EQ(&Monster(doorback), &monster);
	player.Wait(0.15);
	EXPECT_FALSE(bar.IsActiveInTree() || plate.IsActiveInTree()) << "it is still in the air";
	player.Wait(0.15);
	EXPECT_TRUE(bar.IsActiveInTree() && plate.IsActiveInTree());
}

TEST_F(Looks, AFighterPulsesBackToHisSizeAndALabelOfEarningsIsUsedAgain) {
	BeginQuietly();
	MonsterEntity &monster = Monster(Sootling);
	monster.GetEffectHelper().DoHitScaling();
	player.Wait(0.25);
	EXPECT_LT(monster.EntityObj->LocalScale().x, 0.95f);
	// The second pulse begins while the body is still shrunk. It must end at full size and not at
	// the size it found.
	monster.GetEffectHelper().DoHitScaling();
	player.Wait(1);
	EXPECT_EQ(monster.EntityObj->LocalScale(), Vec2(1, 1));

	auto &drops = Battle().GetSystem<DropItemSystem>();
	CollectShow *label = drops.ShowEarnFloating("icon-silver", {1, 2});
	ASSERT_NE(label, nullptr);
	drops.ReleaseEarnFloating(*label);
	EXPECT_FALSE(label->GetNode().IsActive());
	// The released label is handed out again, even for another icon.
	EXPECT_EQ(drops.ShowEarnFloating("icon-star", {0, 0}), label);
	EXPECT_NE(Battle().Entities().CreateBlock({0, 0}), nullptr);
	EXPECT_TRUE(player.Errors().empty());
}

TEST_F(Looks, AMonsterWarnsInItsLastRowAndNoLongerWhenItIsDead) {
	BeginQuietly();
	MonsterEntity &monster = Monster(Sootling);
	const Node *picture = nullptr;
	// The monster walks down by itself until the picture appears; the limit keeps the loop from
	// running forever if it never does.
	for (int frame = 0; frame < 3000 && !picture; ++frame) {
		player.Frame();
		picture = monster.EntityObj->FindBelow("WarningPic(Clone)");
	}
	ASSERT_NE(picture, nullptr);
	EXPECT_LT(picture->LocalScale().x, 1);
	player.Wait(0.6);
	EXPECT_FLOAT_EQ(picture->LocalScale().x, 1);
	EXPECT_TRUE(picture->IsActive());
	monster.TakeHurt(nullptr, 99999);
	player.Wait(0.1);
	// The picture is only switched off, not destroyed, so the pointer can still be asked.
	EXPECT_FALSE(picture->IsActive());
}

TEST_F(Looks, AHerosAttackLastsAsItsClipAndSpeedSay) {
	BeginQuietly();
	HeroAnimatorComponent animator(Hero());
	const engine::Figure &figure = *Hero().EntityObj->GetBelow<engine::Figure>();
	int calls = 0;
	EXPECT_EQ(animator.PlayAttackAnim(0, "Attack", 1, [&] { ++calls; }), 0);
	EXPECT_EQ(animator.PlayAttackAnim(1, "Unknown", 1, [&] { ++calls; }), 0);
	// A duration of 0 or an unknown clip gives 0, but the callback still runs at once, so nobody
	// waits for an attack that isn't played.
	EXPECT_EQ(calls, 2);
	// The result is in milliseconds: at double speed, a second of the clip takes 500.
	EXPECT_NEAR(animator.PlayAttackAnim(2, "Attack", 2), figure.Duration("attack") * 500, 1);
	EXPECT_EQ(figure.Current(), "attack");
}

TEST_F(Looks, DamageIsCountedByCampAndUnit) {
	BeginQuietly();
	HeroStatisticsManager &statistics = Battle().Statistics();
	statistics.UpdateDamage(1, 30, ECamp::Player);
	statistics.UpdateDamage(2, 40, ECamp::Player);
	statistics.UpdateDamage(2, 5, ECamp::Player);
	statistics.UpdateDamage(1, 99, ECamp::None);
	const auto report = statistics.GetStatisticsData(true);
	EXPECT_EQ(report.TotalDamage, 75);
	// Unit 2 leads the list with 40 + 5 = 45 against the 30 of unit 1. The 99 of the other camp
	// stays out, though it has the same unit number.
	EXPECT_EQ(report.Units.at(0).Cid, 2);
	EXPECT_EQ(statistics.GetStatisticsData(false).TotalDamage, 99);
}

TEST_F(Looks, ALeapRisesAndLandsOnItsMark) {
	BeginQuietly();
	const Vec2 start = Hero().Position(), mark = start + Vec2(3, 0);
	// The result is the length of the whole leap in seconds, and the two waits below add up to it.
	EXPECT_FLOAT_EQ(XCommonTools::DisplayMove(&Hero(), mark, 0.3f, 0.2f), 0.7f);
	player.Wait(0.3);
	EXPECT_GT(Hero().Position().y, start.y + 0.5f);
	player.Wait(0.4);
	EXPECT_NEAR(Hero().Position().x, mark.x, 1e-4);
	EXPECT_NEAR(Hero().Position().y, mark.y, 1e-4);
}

TEST_F(Looks, ASpriteFlashesAtMostOnceInItsCoolDown) {
	BeginQuietly();
	Node &node = player.Engine().world.Add("Tower");
	const auto &sprite = node.Add<engine::Sprite>();
	auto &flash = node.Add<SpriteFlash>();
	// Each wait follows its check, so the calls come at 0, 0.15 and 0.25 seconds. The second finds
	// the first flash faded but the cool-down still running.
	for (const auto &[wait, flashes] : {std::pair{0.15, true}, {0.1, false}, {0.0, true}}) {
		flash.ShowFlash();
		EXPECT_EQ(sprite.cover.a > 0, flashes) << wait;
		player.Wait(wait);
	}
}

TEST(XCommonTools, FormatsGainsAndKeepsRowsInPlace) {
	using namespace XCommonTools;
	EXPECT_EQ(GetAddAttrValue(1, 1, -1200), "1200");
	EXPECT_EQ(GetAddAttrValue(2, 3, 7), "");
	EXPECT_EQ(GetAddAttrValue(0, 5, -250, false), "[color=#FF0000]-2.5%[/color]");
	// A row that is too short becomes an empty value instead of being dropped, so later rows keep
	// their index.
	EXPECT_EQ(FormatKFValue<int>({{1, 2}, {3, 1, 50}}), (std::vector{KFValue{}, KFValue::From(3, 1, 50)}));
}

TEST_F(Looks, WhatALevelWillNeedCanBeMadeBeforehand) {
	BeginQuietly();
	AssetCacheManager &assets = Battle().Assets();
	const size_t before = Manager().MadeCount();
	for (const Main::XLevelCfg &level : JXLite::VadoZavu::TableMgr().GetTable<Main::XLevelCfg>()) {
		assets.PreLoadMonsterAsset(level);
		assets.PreLoadEffectAsset(level);
	}
	for (const auto &war : JXLite::VadoZavu::TableMgr().GetTable<Main::FightPastChallengeCfg>())
		assets.PreLoadEffectAsset(war);
	const size_t made = Manager().MadeCount();
	EXPECT_GE(made, before + AssetCacheManager::EffectPreloadCount);
	// The Hulk's effects are already there, so asking again makes no more.
	assets.PreLoadEffectAsset(std::array{Hulk});
	EXPECT_EQ(Manager().MadeCount(), made);
	EXPECT_TRUE(Manager().AllEft().empty());
	EXPECT_EQ(player.Errors(), std::vector<std::string>{});

	EXPECT_TRUE(EffectFactory::CreateBuffLinkEffect(assets, XRoot()));
	EXPECT_TRUE(EffectFactory::CreateCobwebBindingEffect(assets, XRoot()));
	EXPECT_FALSE(EffectFactory::CreateCommEffectGO(assets, "nowhere", XRoot()));
	EXPECT_EQ(ErrorsWith("未找到文件:nowhere"), 1);
}

TEST_F(Looks, OneThatItsCallerPlacesOnlyKeepsTheTime) {
	AddRows("Effect", {"ID=1 Path=DOvid/Effects/keg-blast Type=2"});
	BeginQuietly();
	const BaseEffectNode *node = Manager().ShowEffect(1, Vec2{3, 3});
	ASSERT_TRUE(node && IsOut(node));
	// This type leaves the placing to its caller, so the given point isn't used, but the effect
	// still goes back when its time is over.
	EXPECT_NE(node->Eobj->WorldPosition(), Vec2(3, 3));
	player.Wait(5);
	EXPECT_FALSE(IsOut(node));
}

TEST(XCommonTools, LuckMovesWeightUpwardsAndPlacesKeepTheirDistance) {
	const std::array<float, 5> perLuck{1, 2, 3, 10, 4};
	std::array<float, 4> weights{};
	for (int index = 0; index < 4; ++index)
		weights[index] = XCommonTools::GetWeight(100, 12, perLuck, index);
	// With a luck of 12 the second gains 12 × 1 and the third 12 × 2. The last gains 12 × 3 and 4
	// more for each point above 10, 44 in all. The first pays for them, 100 - 12 - 24 - 44 = 20,
	// so the sum stays 400.
	EXPECT_EQ(weights, (std::array<float, 4>{20, 112, 124, 144}));

	engine::Random random(1);
	for (int draw = 0; draw < 50; ++draw) {
		EXPECT_LE(glm::distance(XCommonTools::GetRoundRandomPos(random, {5, 5}, 2), {5, 5}), 2);
		// The distance stays between 3 and 5; the extra thousandth allows for rounding.
		EXPECT_NEAR(glm::distance(XCommonTools::GetRoundRandomPos2(random, {5, 5}, 4, 1), {5, 5}), 4, 1.001);
	}
}
