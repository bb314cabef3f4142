/*
 * Ties the kind names used in templates to the classes that implement them, so that a template
 * line can bring the right class to life.
 */
#include "battle/shots/shot_kinds.h"

#include "battle/shots/areas/shoot_aesorb.h"
#include "battle/shots/areas/shoot_area.h"
#include "battle/shots/areas/trap_bullet.h"
#include "battle/shots/behaviours/parabola_line.h"
#include "battle/shots/behaviours/static_laser.h"
#include "battle/shots/behaviours/thrown_bullet.h"
#include "battle/shots/behaviours/triggers.h"
#include "battle/shots/global_shot_bank.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/kinds/gradual_bullet.h"
#include "battle/shots/kinds/shot_bezier.h"
#include "battle/shots/kinds/shot_boomerang.h"
#include "battle/shots/kinds/shot_explode.h"
#include "battle/shots/kinds/shot_gravitational.h"
#include "battle/shots/kinds/shot_gravitational_bullet.h"
#include "battle/shots/kinds/shot_non_physics.h"
#include "battle/shots/kinds/shot_parabola.h"
#include "battle/shots/kinds/shot_physics.h"
#include "battle/shots/kinds/shot_retention.h"
#include "battle/shots/kinds/shot_snake.h"
#include "battle/shots/kinds/shot_spindrift.h"
#include "battle/shots/lasers/shot_hold_big_laser.h"
#include "battle/shots/lasers/shot_hold_laser.h"
#include "battle/shots/lasers/shot_hold_laser_effect.h"
#include "battle/shots/lasers/shot_laser_follow.h"
#include "battle/shots/lasers/shot_laser_self.h"
#include "battle/shots/lasers/shot_rotate_laser.h"
#include "battle/shots/new_bullet_group.h"
#include "battle/shots/patterns/fire_bullet.h"
#include "battle/shots/patterns/fire_expanding.h"
#include "battle/shots/patterns/spread_pattern.h"
#include "battle/shots/support/explosion.h"
#include "battle/shots/support/on_screen_display.h"
#include "battle/shots/support/shot_ornaments.h"
#include "battle/shots/warnings/early_warning.h"
#include "battle/shots/warnings/laser_wiring.h"
#include "engine/world/templates.h"

namespace DOvid {

// The texts are the link to the template files: whoever renames one here has to rename it in the
// templates too. A class can be renamed freely as long as its text stays.
void AddShotKinds(engine::Templates &templates) {
	templates.AddKind<GlobalShotManager>("shot-manager");
	templates.AddKind<GlobalShotBank>("shot-bank");
	templates.AddKind<OnScreenDisplay>("shot-numbers");

	// These nest in this order. ShootManager turns down a bullet-group without a pattern, the
	// pattern gathers the emitters below it, and each emitter names the template of its shot. The
	// two emitters differ in rhythm: fire-bullet goes by a rate, fire-expanding waits for its last
	// shot.
	templates.AddKind<NewBulletGroup>("bullet-group");
	templates.AddKind<SpreadPattern>("pattern");
	templates.AddKind<FireBullet>("fire-bullet");
	templates.AddKind<FireExpanding>("fire-expanding");

	// From here to TrapBullet the text is "shot " and the class name, without its leading Shot if
	// it has one. So ShotSnake becomes "shot Snake", while GradualBullet keeps its whole name. A
	// new shot class should follow this, as the space is part of the text.
	templates.AddKind<ShotNonPhysics>("shot NonPhysics");
	templates.AddKind<ShotLinearNonPhysics>("shot LinearNonPhysics");
	templates.AddKind<ShotSpindrift>("shot Spindrift");
	templates.AddKind<ShotSnake>("shot Snake");
	templates.AddKind<ShotBezier>("shot Bezier");
	templates.AddKind<ShotParabola>("shot Parabola");
	templates.AddKind<ShotBoomerang>("shot Boomerang");
	templates.AddKind<ShotBoomerangDerive>("shot BoomerangDerive");
	templates.AddKind<ShotRetention>("shot Retention");
	templates.AddKind<ShotExplode>("shot Explode");
	templates.AddKind<ShotLinearPhysics>("shot LinearPhysics");
	templates.AddKind<ShotBouncyPhysics>("shot BouncyPhysics");
	templates.AddKind<ShotGravitational>("shot Gravitational");
	templates.AddKind<ShotGravitationalBullet>("shot GravitationalBullet");
	templates.AddKind<GradualBullet>("shot GradualBullet");

	templates.AddKind<ShotHoldLaser>("shot HoldLaser");
	templates.AddKind<ShotHoldLaserEffect>("shot HoldLaserEffect");
	templates.AddKind<ShotHoldBigLaser>("shot HoldBigLaser");
	templates.AddKind<ShotLaserFollow>("shot LaserFollow");
	templates.AddKind<ShotLaserSelf>("shot LaserSelf");
	templates.AddKind<ShotRotateLaser>("shot RotateLaser");

	// ShootArea and ShootAesorb begin with Shoot, not Shot, and so keep their full names.
	templates.AddKind<ShootArea>("shot ShootArea");
	templates.AddKind<ShotScreenFrozen>("shot ScreenFrozen");
	templates.AddKind<ShotSpike>("shot Spike");
	templates.AddKind<ShootAesorb>("shot ShootAesorb");
	templates.AddKind<TrapBullet>("shot TrapBullet");

	// From here on the texts no longer follow from the class names: BlastMissile is "exhaust" and
	// BulletRotationSelt is "spins". To find the class behind a template line, search for the
	// text.
	templates.AddKind<Explosion>("explosion");
	templates.AddKind<BlastAnimBase>("blast");
	templates.AddKind<BlastMissile>("exhaust");
	templates.AddKind<BulletRotationSelt>("spins");
	templates.AddKind<ScaleChange>("grows-in");

	// The same holds here, where WuRanBullet is "particle-bullet" and CheckBattleActionOnBullet is
	// "hides-sprite".
	templates.AddKind<ThrownBullet>("thrown-bullet");
	templates.AddKind<DelayPeriodBullet>("delay-period-bullet");
	templates.AddKind<LaserWiringBullet>("wiring-bullet");
	templates.AddKind<WuRanBullet>("particle-bullet");
	templates.AddKind<MeleeWeapon>("melee-weapon");
	templates.AddKind<BoxRepelTrigger>("repel-box");
	templates.AddKind<CircleRepelTrigger>("repel-circle");
	templates.AddKind<BattleElementTrigger>("element-trigger");
	templates.AddKind<CheckBattleActionOnBullet>("hides-sprite");
	templates.AddKind<StaticLaser>("laser-flip-book");
	templates.AddKind<ParabolaLine>("lobbed");

	templates.AddKind<EarlyWarning>("warning");
	templates.AddKind<LaserWiring>("laser-wiring");
}

}
