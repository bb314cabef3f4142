#include "battle/template_kinds.h"

#include "battle/balls/ball_peripherals_item.h"
#include "battle/balls/ray_line.h"
#include "battle/dovid_launcher.h"
#include "battle/drops/drop_item.h"
#include "battle/effects/battle_effect_component.h"
#include "battle/effects/damage_script.h"
#include "battle/effects/decorations.h"
#include "battle/effects/flash_effect.h"
#include "battle/effects/share_link.h"
#include "battle/effects/tips_docker.h"
#include "battle/opponent_ai/ai_behaviors.h"
#include "battle/shots/shot_kinds.h"
#include "battle/spare/hp_action.h"
#include "battle/spare/spawn_points.h"
#include "battle/systems/field_view.h"
#include "engine/world/templates.h"

namespace DOvid {

void AddTemplateKinds(engine::Templates &templates) {
	templates.AddKind<DOvidLauncher>("battle-launcher");

	// The field
	templates.AddKind<FieldView>("field-view");
	templates.AddKind<StreetPicture>("by-chapter");

	// Balls and drops
	templates.AddKind<RayLine>("aim-line");
	templates.AddKind<AureoleBallPeripheralsItem>("aureole");
	templates.AddKind<DerivativeItem>("derivative");
	templates.AddKind<DropItem>("drop");

	// Shots
	AddShotKinds(templates);

	// Effects
	templates.AddKind<TipsDocker>("tips-docker");
	templates.AddKind<DamageScript>("damage-popups");
	templates.AddKind<BattleEffectComponent>("screen-feedback");
	templates.AddKind<ArenaBossEffectComponent>("boss-feedback");
	templates.AddKind<CameraShake>("camera-shake");
	templates.AddKind<SoundCue>("sound");
	templates.AddKind<FigureFit>("fits-figure");
	templates.AddKind<ShareLink>("share-link");
	templates.AddKind<Rotate>("rotate");
	templates.AddKind<FlagEffect>("springs-up");
	templates.AddKind<ParticalColliderTool>("grows-with-particles");
	templates.AddKind<SpriteFlash>("sprite-flash");
	templates.AddKind<SkeletonAlphaComponent>("fades-in");
	templates.AddKind<BackgroundScroller>("background-strips");

	// Asleep
	templates.AddKind<AIBehaviors>("ai-behaviors");
	templates.AddKind<SpawnPoints>("spawn-points");
	templates.AddKind<HPAction>("hp-action");
}

}
