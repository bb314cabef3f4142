/*
 * Places emitters and their points from a Layout. Wanted is what has been asked for and _present
 * what the nodes show; LayOut copies the first into the second, and OnLateFrame calls it again
 * once they differ. Code that wants another shape therefore changes Wanted and leaves the nodes
 * alone. Each FireBase sits on a point, whose parent is the emitter node, and the emitters hang
 * below the pattern's own node.
 */
#include "battle/shots/patterns/spread_pattern.h"

#include "battle/shots/patterns/fire_base.h"
#include "battle/shots/support/utilities.h"
#include "engine/world/sprite.h"

namespace DOvid {
namespace {

struct Preset {
	SpreadPattern::Layout layout;
	float exitPointOffset, parentRotation = 0;
};

using enum PatternSelect;

// In the order of PresetName. Amount, kind, degrees, pitch, radius, moved back, rotation, y, x.
constexpr Preset Presets[] = {
	{{1, Radial, 0, 0, 0, false, 0, 0, 0}, 0},			   // reset
	{{6, Stack, 64, 98, 3.5f, true, 0, -0.55f, 1.25f}, 6}, // reAngle
	{{3, Radial, 13, -31, 1, true, 0, 0, 0}, 6},		   // threeWay
	{{1, Radial, 0, 0, 0, true, 0, 0, 0}, 0, 90},		   // verticalize
	{{9, Radial, 40, 0, 3.2f, false, 0, 0, 0}, 6},		   // hellRadial
	{{9, Radial, 128, 0, 3.2f, false, 0, 0, 0}, 6},		   // tripleTriple
	{{5, Stack, 0, 0, 2.6f, true, 0, 0.7f, -1}, 6},		   // vFormation
	{{3, Stack, 0, -170, 2.6f, true, 0, 1.6f, -1}, 6},	   // frontNBack
	{{3, Stack, 0, -54, 3.2f, false, -90, 1.3f, 0}, 0},	   // multiBomber
	{{15, Stack, 203, -40, 4.4f, false, 0, 0.3f, 0}, 4},   // randomSpread
	{{10, Radial, 140, -100, 5, false, 0, 0, 0}, 4},	   // pentaWall
	{{11, Stack, 6, 1, 40, true, 0, -0.5f, 0}, -4, -90},   // wideRadius
	{{10, Stack, 0, 0, 0, true, 0, 1, 0}, 0},			   // convergingAttack
};

}

void SpreadPattern::Read(Settings &read) {
	BasePattern::Read(read);
	AdoptChildren();
	// The amount starts as the adopted emitters plus the child lines, so 2 and 3 make 5, and has
	// to be set before the read that may replace it. AdoptChildren must come earlier, as it is
	// counted here.
	Wanted.EmitterAmount = static_cast<int>(FireScripts().size() + read.Line().children.size());
	read("EmitterAmount", Wanted.EmitterAmount);
	read("patternSelect", Wanted.patternSelect);
	read("SpreadDegrees", Wanted.SpreadDegrees);
	read("Pitch", Wanted.Pitch);
	read("SpreadRadius", Wanted.SpreadRadius);
	read("AutoCompRadius", Wanted.AutoCompRadius);
	read("CenterRotation", Wanted.CenterRotation);
	read("SpreadYAxis", Wanted.SpreadYAxis);
	read("SpreadXAxis", Wanted.SpreadXAxis);
	read("UniDirectionPitch", Wanted.UniDirectionPitch);
	read("autoCenter", Wanted.autoCenter);
	read("PointScale", Wanted.PointScale);
	read("FreezeEdits", FreezeEdits);
	read("ParentRotation", ParentRotation);
	read("origin", _origin);
	read("AutoRadiusToSprite", _autoRadiusToSprite);
	PresetName preset = PresetName::none;
	read("Preset", preset);
	// Applied after the reads, so a preset replaces the layout the template has spelled out, the
	// amount included. It must still come before the emitters are made.
	ApplyPreset(preset);

	SetEmitterAmount(Wanted.EmitterAmount, read.Line().children);
	// The emitters have to exist before they can be placed, and LayOut turns the node whose
	// rotation is then kept.
	LayOut();
	KeepRotation();
}

void SpreadPattern::ApplyPreset(PresetName preset) {
	if (preset == PresetName::none)
		return;
	// The table has no row for none, hence the minus one: reset has the value 1 and takes row 0.
	const Preset &chosen = Presets[static_cast<size_t>(preset) - 1];
	const float pointScale = Wanted.PointScale;
	// The rows end before UniDirectionPitch and autoCenter, so these two fall back to false and
	// true. PointScale would fall back as well, and is therefore carried over.
	Wanted = chosen.layout;
	Wanted.PointScale = pointScale;
	ExitPointOffset = chosen.exitPointOffset;
	ParentRotation = chosen.parentRotation;
}

void SpreadPattern::OnStart() {
	BasePattern::OnStart();
	// A new radius only goes into Wanted here. OnLateFrame finds the difference and lays the
	// emitters out.
	if (!FreezeEdits && (_origin != AutoSetOrigin::Manual || _autoRadiusToSprite))
		FitToSprite();
}

void SpreadPattern::OnLateFrame() {
	if (!FreezeEdits && Wanted != _present) {
		SetEmitterAmount(Wanted.EmitterAmount);
		LayOut();
	}
	BasePattern::OnLateFrame();
}

// The sprite of the gun that carries it, two nodes up.
void SpreadPattern::FitToSprite() {
	engine::Node &parent = *GetNode().Parent();
	const auto *sprite = parent.Parent() ? parent.Parent()->Get<engine::Sprite>() : nullptr;
	if (!sprite) {
		if (_autoRadiusToSprite)
			Warn("Cant set radius to sprite as there is no parent sprite.");
		return;
	}
	// Moves the parent, since LayOut sets the position of the pattern's own node. For a sprite 2
	// wide with its pivot at 0.25, Tip gives 1.5 and Center 0.5.
	if (_origin != AutoSetOrigin::Manual)
		parent.SetLocalPosition({((_origin == AutoSetOrigin::Tip ? 1 : 0.5f) - sprite->pivot.x) * sprite->size.x, 0});
	if (_autoRadiusToSprite)
		Wanted.SpreadRadius = std::max(sprite->size.x, sprite->size.y) / 2;
}

void SpreadPattern::LayOut() {
	// Must come first: PlaceInStack and PitchOf read _present, and OnLateFrame would otherwise lay
	// out again on every frame.
	_present = Wanted;
	const Layout &layout = _present;
	const bool isFan = layout.patternSelect == Radial;
	// There may be more scripts than the amount, as surplus emitters stay in the list, or fewer;
	// only those within both are placed.
	const int count = std::min(layout.EmitterAmount, static_cast<int>(FireScripts().size()));
	for (int i = 0; i < count; ++i) {
		engine::Node &emitter = *FireScripts()[i]->GetNode().Parent();
		emitter.SetLocalScale(1);
		if (isFan) {
			emitter.SetLocalPosition({layout.SpreadXAxis, layout.SpreadYAxis});
			emitter.SetLocalRotation(layout.SpreadDegrees * static_cast<float>(i + 1));
		} else {
			PlaceInStack(emitter, i);
		}
		for (const auto &point : emitter.Children()) {
			point->SetLocalPosition({layout.SpreadRadius, 0});
			point->SetLocalRotation(PitchOf(i));
			point->SetLocalScale(layout.PointScale);
		}
	}
	// The fan starts one step from zero, so three emitters at 13 degrees stand at 13, 26 and 39,
	// with their middle at 13 * 4 / 2 = 26. Turning the node by -26 leaves them at -13, 0 and 13.
	// CenterRotation has no effect on a centred fan.
	const float middleOfFan = layout.SpreadDegrees * static_cast<float>(count + 1) / 2;
	GetNode().SetLocalPosition({layout.AutoCompRadius ? -layout.SpreadRadius : 0, 0});
	GetNode().SetLocalRotation(isFan && layout.autoCenter ? -middleOfFan : layout.CenterRotation);
}

void SpreadPattern::PlaceInStack(engine::Node &emitter, int index) const {
	// Six emitters lie at -2.5 to 2.5 from the middle, which makes their steps -2, -1, 0, 0, 1, 2.
	// The turn follows the sign of the step, while x uses its size, so both wings reach equally
	// far. Without autoCenter the rows count up from 0 to one side.
	const float fromMiddle = static_cast<float>(index) - static_cast<float>(_present.EmitterAmount - 1) / 2;
	const float step = std::trunc(fromMiddle); // of an even count, two are the middle
	const float row = _present.autoCenter ? fromMiddle : static_cast<float>(index);
	emitter.SetLocalPosition({_present.SpreadXAxis * std::abs(step), _present.SpreadYAxis * row});
	emitter.SetLocalRotation(_present.SpreadDegrees * step);
}

float SpreadPattern::PitchOf(int index) const {
	const int count = _present.EmitterAmount;
	const float pitch = _present.Pitch + FireScripts()[index]->LocalPitch;
	// With five emitters and a pitch of 10, the points get 10, 10, 0, -10, -10; with four, there
	// is no middle and they get 10, 10, -10, -10. LocalPitch is part of the sum, so it is mirrored
	// too, and dropped in the middle of an odd count.
	if (index < count / 2 || count == 1 || _present.UniDirectionPitch)
		return pitch;
	return 2 * index < count ? 0 : -pitch;
}

// For trying patterns out

void SpreadPattern::ClearEmitterCache() {
	if (std::ssize(FireScripts()) <= _present.EmitterAmount)
		return Warn("No cached Emitters found.");
	DestroyEmittersFrom(_present.EmitterAmount);
}

void SpreadPattern::ResetEmitters() {
	DestroyEmittersFrom(0);
	// Both amounts go to zero together, so OnLateFrame sees no change until a new amount is
	// wanted.
	SetEmitterAmount(Wanted.EmitterAmount = _present.EmitterAmount = 0);
}

void SpreadPattern::CloneFirstEmitter() {
	// Also keeps front() and subspan(1) within the list.
	if (FireScripts().size() < 2)
		return Warn("Not enough Emitters to clone to (2 or more required).");
	if (FreezeEdits)
		return Warn("Cannot clone while edits are frozen. Disable FreezeEdits temporarily in order to use clone "
					"procedure.");
	for (FireBase *script : std::span(FireScripts()).subspan(1))
		script->CopySettings(*FireScripts().front());
	LayOut(); // for their pitch
}

void SpreadPattern::SetParentRotation() {
	// A gun that has a FireBase of its own is left as it is. The warning comes only if a rotation
	// was really asked for.
	if (engine::Node *gun = GetNode().Parent()->Parent(); gun && !gun->Get<FireBase>())
		gun->SetWorldRotation(ParentRotation);
	else if (ParentRotation != 0)
		Warn("Can't rotate parent rotation. It's controlled by a different controller or null.");
}

void SpreadPattern::Warn(std::string_view message) const {
	Utilities::Warn(message, {&GetNode(), GetNode().Parent()->Parent()});
}

}
