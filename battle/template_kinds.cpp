#include "battle/template_kinds.h"

#include "battle/balls/ball_peripherals_item.h"
#include "battle/balls/ray_line.h"
#include "battle/dovid_launcher.h"
#include "battle/drops/drop_item.h"
#include "battle/systems/field_view.h"
#include "engine/world/templates.h"

namespace DOvid {

void AddTemplateKinds(engine::Templates &templates) {
	templates.AddKind<DOvidLauncher>("battle-launcher");

	// The field
	templates.AddKind<FieldView>("field-view");

	// Balls and drops
	templates.AddKind<RayLine>("aim-line");
	templates.AddKind<AureoleBallPeripheralsItem>("aureole");
	templates.AddKind<DerivativeItem>("derivative");
	templates.AddKind<DropItem>("drop");

	// Skills

	// Shots

	// Effects
}

}
