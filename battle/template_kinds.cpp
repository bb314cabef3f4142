#include "battle/template_kinds.h"

#include "battle/dovid_launcher.h"
#include "battle/systems/field_view.h"
#include "engine/world/templates.h"

namespace DOvid {

void AddTemplateKinds(engine::Templates &templates) {
	templates.AddKind<DOvidLauncher>("battle-launcher");

	// The field
	templates.AddKind<FieldView>("field-view");

	// Balls and drops

	// Skills

	// Shots

	// Effects
}

}
