// What the fighters' figures and their ornaments can do beyond what the campaign asks of them.
#include "battle/effects/battle_effect_component.h"
#include "battle/effects/decorations.h"
#include "battle/effects/effect_helper.h"
#include "battle/effects/effect_manager.h"
#include "battle/entities/components/death_component.h"
#include "battle/entities/components/ui_component.h"
#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_state_component.h"
#include "battle/entities/monster/monster_animator_component.h"
#include "battle/spare/sprite_animator_component.h"
#include "engine/physics/collider.h"
#include "engine/world/figure.h"
#include "engine/world/particles.h"
#include "engine/world/sprite.h"
#include "player/settings/setting_manager.h"
#include "tests/game/battle/skill_test.h"

using namespace DOvid;
using engine::Figure;
using engine::Node;

namespace {

constexpr int LongNight = 2104;

class Figures : public SkillTest {
protected:
	void SetUp() override { BeginWith({}); }
	// A test also fails if the player has collected any error by its end, even when all its own
	// checks passed.
	void TearDown() override { EXPECT_EQ(player.Errors(), std::vector<std::string>{}); }

	static Figure &FigureOf(const CombatEntity &fighter) { return *fighter.EntityObj->GetBelow<Figure>(true); }
	Node &Add(const std::string &name) { return Battle().Entities().Root().AddChild(name); }

	// Counts finished clips through the callback below, which is handed to several animations in
	// turn, so the checks look at the running total.
	int ends = 0;
	const std::function<void()> count = [this] { ++ends; };
};

TEST_F(Figures, AHeroFallsAndRisesAlsoWhileTimeStandsStill) {
	HeroAnimatorComponent &animator = Hero().GetAnimator();
	const Figure &figure = FigureOf(Hero());
	const int order = figure.drawOrder.order;
	// Time stays held through the whole fall and into the start of the rising. Both clips must run
	// regardless, or the callbacks counted below would not arrive.
	Battle().Game().HoldTime(Hero());
	Hero().Start(animator.SetDie(count));
	EXPECT_EQ(figure.Current(), "die");
	EXPECT_GT(figure.drawOrder.order, FigureOf(Spawn(LongNight, 2, 5)).drawOrder.order) << "who leapt on him";
	// Just before the end of the clip the callback must not have come. The next wait carries it
	// 0.1 s past the end.
	player.Wait(figure.Duration("die") - 0.1);
	EXPECT_EQ(ends, 0);
	player.Wait(0.2);
	Hero().Start(animator.SetRelive(count));
	Battle().Game().ReleaseTime(Hero());
	player.Wait(figure.Duration("born") + 0.1);
	EXPECT_EQ(ends, 2);
	EXPECT_EQ(figure.Current(), "idle");
	EXPECT_EQ(figure.drawOrder.order, order);

	// Breaks off a clip that has barely begun, which must leave the figure free for the next one.
	animator.PlayBornAnim();
	animator.SetStop();
	EXPECT_FALSE(figure.IsBusy());
}

TEST_F(Figures, AHeroShrinksAwayAndComesBackAtHisSize) {
	HeroAnimatorComponent &animator = Hero().GetAnimator();
	const Node &drawing = FigureOf(Hero()).GetNode();
	// Kept from before the shrinking. The way back has to end at this size, which can't be read
	// from the drawing any more once its scale is zero.
	const Vec2 size = drawing.LocalScale();
	animator.AnimDisappear(count);
	EXPECT_TRUE(animator.AnimIsPlaying());
	player.Wait(0.4);
	EXPECT_EQ(drawing.LocalScale(), Vec2(0));
	animator.AnimAppear(count);
	player.Wait(0.7);
	EXPECT_EQ(drawing.LocalScale(), size);
	EXPECT_EQ(ends, 2);
}

TEST_F(Figures, ASleepingHeroHoldsHisPoseAndMayTurnAgainOnceAwake) {
	HeroAnimatorComponent &animator = Hero().GetAnimator();
	Node &effect = Hero().EntityObj->AddChild("Effect");
	effect.SetActive(false);
	JXLite::JxStateMachine machine("test", &Hero());
	JXLite::JxState awake("awake");
	HeroSleepState sleep("sleep");
	machine.AddState(awake);
	machine.AddState(sleep);

	machine.SwitchState(sleep);
	// Set by hand while asleep, so the first attempt to turn must be ignored. Leaving the sleep
	// state has to lift the lock, and the second attempt then mirrors the hero through a negative
	// x scale.
	animator.IsCanChangeDir = false;
	animator.UpdateAnimatorDir();
	EXPECT_TRUE(effect.IsActive() && FigureOf(Hero()).Current() == "win");
	EXPECT_GT(Hero().EntityObj->LocalScale().x, 0);
	machine.SwitchState(awake);
	animator.UpdateAnimatorDir();
	EXPECT_TRUE(!effect.IsActive() && FigureOf(Hero()).Current() == "idle");
	EXPECT_LT(Hero().EntityObj->LocalScale().x, 0);
}

TEST_F(Figures, AMonsterTurnsAndStrikesAtItsSpeedAndIsAsEverInItsNextLife) {
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	MonsterAnimatorComponent &animator = monster.GetMonsterAnimatorComponent();
	const Figure &figure = FigureOf(monster);
	// A target only 0.1 to the side doesn't turn the monster, which keeps it from flickering when
	// the two are almost in line. At 2 units it does turn.
	animator.SetAnimatorDir(monster.AnchorPosition() - Vec2{0.1f, 0});
	EXPECT_FALSE(figure.isFlipped);
	animator.SetAnimatorDir(monster.AnchorPosition() - Vec2{2, 0});
	animator.SetAnimPlaySpeed(2);
	// The result is in milliseconds at double speed: a clip of 0.8 s would give 0.8 * 500 = 400.
	// The callback has already run when the call returns.
	EXPECT_EQ(animator.PlayAttackAnim(1, "attack", 2, count), static_cast<int>(figure.Duration("attack") * 500));
	EXPECT_TRUE(figure.isFlipped && figure.Current() == "attack" && ends == 1);

	monster.Start(Battle().Effects().Dissolve(monster));
	player.Wait(0.1);
	EXPECT_LT(figure.tint.a, 1);
	// The release comes while the monster is half dissolved, flipped and sped up. The reused
	// object must show none of that when it is spawned again.
	Battle().Entities().ReleaseAllMonsterEntity();
	player.Wait(0.1);
	ASSERT_EQ(&Spawn(Dummy, 3, 7), &monster);
	EXPECT_EQ(figure.tint.a, 1);
	EXPECT_EQ(figure.speed, 1);
	EXPECT_FALSE(figure.isFlipped);
}

TEST_F(Figures, IceClosesAroundAMonsterOnlyOnceItHasLanded) {
	MonsterEntity &monster = Spawn(Dummy, 3, 7);
	const Figure &figure = FigureOf(monster);
	player.Wait(0.1);
	// The frost arrives in the middle of the landing, together with a hit. Neither may interrupt
	// the clip, and the figure freezes once it has played out.
	Set(monster, AttrType::Frozen, 1);
	monster.GetMonsterAnimatorComponent().SetHit();
	player.Wait(0.1);
	EXPECT_TRUE(figure.Current() == "born" && !figure.isFrozen);
	player.Wait(figure.Duration("born"));
	EXPECT_TRUE(figure.isFrozen);
	Set(monster, AttrType::Frozen, 0);
	player.Frame();
	EXPECT_FALSE(figure.isFrozen);
}

TEST_F(Figures, AMonsterBurstsWhereItIsSeen) {
	MonsterEntity &monster = Spawn(2001, 3, 7);
	// Moves the drawing alone while the entity keeps its place, as during a leap. The puff must
	// add that offset to the hit point, or it would burst where the monster had set out.
	monster.GetMonsterAnimatorComponent().Drawing().SetLocalPosition({2, -5}); // on its way to the hero
	monster.GetDeathComponent()->Death(DeathType::NormalKilled);
	const BaseEffectNode &puff = *Battle().Effects().AllEft().back();
	EXPECT_EQ(puff.Cid, monster.Config.DieEffect);
	EXPECT_EQ(puff.Eobj->WorldPosition(), monster.HitPoint() + Vec2(2, -5));
}

TEST_F(Figures, FlamesAndStarsStayOnTheOneWhoStrikes) {
	constexpr int burning = 201, stunned = 204;
	MonsterEntity &monster = Spawn(Dummy, 1, 7);
	MonsterAnimatorComponent &animator = monster.GetMonsterAnimatorComponent();
	const auto wear = [&](int effect) -> const Node & {
		return *Battle().Effects().ShowEffect(effect, *monster.EntityObj)->Eobj;
	};
	// Lets the landing finish first, so that the position measured next is the one at rest.
	player.Wait(1);
	const Node &flames = wear(burning);
	const Vec2 home = flames.WorldPosition();
	animator.PlayAttackAnim(AttackType::ReturnToOrigin);
	player.Wait(0.4);
	// The stars are put on in mid-leap, the flames before it. Both must end at the resting place,
	// so an effect that starts late may not keep the offset of the moment it was put on.
	const Node &stars = wear(stunned);
	EXPECT_LT(animator.Astray().y, -2);
	EXPECT_LT(glm::distance(flames.WorldPosition(), home + animator.Astray()), 0.01f);
	player.Wait(1);
	EXPECT_EQ(animator.Astray(), Vec2(0, 0));
	EXPECT_LT(glm::distance(stars.WorldPosition(), home), 0.01f);
}

TEST_F(Figures, ABossCantBeSeenOrStruckUntilHeLandsAndTakesHisTimeToDie) {
	for (const int id : {2101, 2102, 2103, 2104}) {
		SCOPED_TRACE(id);
		MonsterEntity &boss = Spawn(id, 2, 8);
		const Node &bar = *boss.EntityObj->FindBelow("BloodBar");
		player.Wait(0.7);
		// The bar, the right to be attacked and the collider must all switch together, somewhere
		// between 0.7 and 1 s after the spawn.
		EXPECT_FALSE(bar.IsActive() || boss.CanBeAttacked() || boss.Collider2D()->IsActive());
		player.Wait(0.3);
		EXPECT_TRUE(bar.IsActive() && boss.CanBeAttacked() && boss.Collider2D()->IsActive());

		// Even a system kill plays the long death, which ends between 2 and 2.3 s. The cell is
		// free again before the next boss is put on it.
		boss.GetDeathComponent()->Death(DeathType::SystemKilled);
		player.Wait(2);
		EXPECT_TRUE(boss.IsActive());
		player.Wait(0.3);
		EXPECT_FALSE(boss.IsActive());
	}
}

TEST_F(Figures, AFighterChangesHisSkinIsHiddenAndDissolves) {
	EffectHelper &looks = Hero().GetEffectHelper();
	const Figure &figure = FigureOf(Hero());
	looks.InitSkin("monster-sootling");
	// The hero's own skin has a "win" clip and this one hasn't, which shows that the picture was
	// really exchanged.
	EXPECT_FALSE(figure.Has("win"));
	looks.SetShow(false);
	EXPECT_TRUE(!Hero().EntityObj->IsActive() && figure.tint.a == 0);
	looks.SetShow(true);
	Hero().SetFrozenState(true);
	EXPECT_FALSE(figure.IsEnabled());
	Hero().SetFrozenState(false);

	Hero().Start(Battle().Effects().Dissolve(Hero()));
	player.Wait(0.1);
	EXPECT_LT(figure.tint.a, 1);
	// Long enough for the dissolving to end, after which the hero must be fully visible again and
	// still active.
	player.Wait(2);
	EXPECT_TRUE(figure.tint.a == 1 && figure.IsEnabled() && Hero().EntityObj->IsActive());
}

TEST_F(Figures, OneOnTheFightersOwnNodeCallsBackAfterEachClip) {
	// With no figure on the hero's own node, nothing is played and no callback comes, so the total
	// is still 0 when the first real clip starts.
	SpriteAnimatorComponent without(Hero());
	Hero().Start(without.SetDie(count));
	EXPECT_EQ(without.PlayAttackAnim(1, 1, count), 0);

	Figure &figure = Hero().EntityObj->Add<Figure>();
	figure.SetPicture("monster-sootling");
	// Built after the figure was added. The three callbacks at the end are for its landing, its
	// attack and its death.
	SpriteAnimatorComponent with(Hero());
	Hero().Start(with.PlayBornAnim(count));
	EXPECT_EQ(ends, 0);
	player.Wait(figure.Duration("born") + 0.1);
	EXPECT_EQ(with.PlayAttackAnim(1, 2, count), static_cast<int>(figure.Duration("attack") * 500));
	Hero().Start(with.SetDie(count));
	player.Wait(2);
	EXPECT_EQ(ends, 3);
}

TEST_F(Figures, AnEnergyBarShowsOnlyWhereThereIsAMaximum) {
	Node &bar = Hero().EntityObj->AddChild("EnergyBar");
	auto &fill = bar.AddChild("ValueSprite").Add<engine::Sprite>();
	// A width of 2 stands for a full bar, so 5 of 20 gives 2 * 5 / 20 = 0.5. Without a maximum
	// there is no share to show, and the bar stays hidden.
	fill.size = {2, 1};
	UIComponent bars(Hero());
	bars.UpdateEnergyBarValue(5);
	EXPECT_FALSE(bar.IsActive());
	bars.MaxEnergy = 20;
	bars.UpdateEnergyBarValue(5);
	EXPECT_TRUE(bar.IsActive() && fill.size.x == 0.5f);
}

TEST_F(Figures, SpritesFadeInWhenToldAndAColliderGrowsWithItsParticles) {
	Node &node = Add("ghost");
	const auto &sprite = node.AddChild("part").Add<engine::Sprite>();
	auto &fade = node.Add<SkeletonAlphaComponent>();
	// However long it waits, the sprite stays invisible until the fade is asked for.
	player.Wait(1);
	EXPECT_EQ(sprite.tint.a, 0);
	fade.SetWaitTime(true, 0.5f, 0.25f);
	player.Wait(3);
	EXPECT_EQ(sprite.tint.a, 0.5f);

	const auto &collider = node.Add<engine::CircleCollider>();
	// The size of the particles is applied to this first radius each time. Applying it to the
	// current one would make the collider grow without end.
	const float radius = collider.Radius();
	auto &particles = node.Add<engine::Particles>();
	particles.SetEffect("keg-blast");
	particles.Play();
	node.Add<ParticalColliderTool>().Interval = 0;
	player.Wait(0.2);
	EXPECT_NE(collider.Radius(), radius);
	EXPECT_NEAR(collider.Radius(), particles.SizeNow() * radius, 0.1);
}

TEST_F(Figures, ABossesFeedbackIsSeenButNotHeardWithTheSoundOff) {
	Node &node = Add("boss"), &feedback = node.AddChild("OnSkill");
	feedback.AddChild("flash");
	const Node &sound = feedback.AddChild("sound");
	feedback.SetActive(false);
	// Has to be set before the skill is shown. The feedback node itself must still come on, and
	// only its sound child stays off.
	Main::SettingManager::Ins().SetEftActive(false);
	node.Add<ArenaBossEffectComponent>().OnSkill();
	EXPECT_TRUE(feedback.IsActive() && !sound.IsActive());
}

}
