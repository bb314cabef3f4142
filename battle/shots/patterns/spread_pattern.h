#pragma once

#include "battle/shots/patterns/base_pattern.h"

namespace DOvid {

BOOST_DEFINE_ENUM_CLASS(PatternSelect, Stack, Radial)
BOOST_DEFINE_ENUM_CLASS(AutoSetOrigin, Manual, Tip, Center)
BOOST_DEFINE_ENUM_CLASS(PresetName, none, reset, reAngle, threeWay, verticalize, hellRadial, tripleTriple, vFormation,
						frontNBack, multiBomber, randomSpread, pentaWall, wideRadius, convergingAttack)

// Lays its emitters out side by side or as a fan. It does so anew only when the layout has changed, so that it stays
// turned as the last volley has aimed it.
class SpreadPattern final : public BasePattern {
public:
	struct Layout {
		int EmitterAmount = 0;
		PatternSelect patternSelect = PatternSelect::Radial;
		float SpreadDegrees = 0;	 // from one emitter to the next
		float Pitch = 0;			 // of each point, mirrored in the second half
		float SpreadRadius = 0;		 // from an emitter to its point
		bool AutoCompRadius = false; // the pattern moves back by it
		float CenterRotation = 0;
		float SpreadYAxis = 0, SpreadXAxis = 0;
		bool UniDirectionPitch = false;
		bool autoCenter = true;
		float PointScale = 0.2f;

		bool operator==(const Layout &) const = default;
	};

	Layout Wanted;
	bool FreezeEdits = false; // the layout stays the template's
	float ParentRotation = 0;

	void OnStart() override;
	void OnLateFrame() override;

	// Asleep: the game calls none of these.

	// For trying patterns out
	void ClearEmitterCache(); // destroys the emitters that are switched off
	void ResetEmitters();	  // and all of them
	void CloneFirstEmitter();
	void SetParentRotation(); // turns the gun that carries it

private:
	void Read(Settings &read) override;
	void ApplyPreset(PresetName preset);
	void FitToSprite();
	void Warn(std::string_view message) const;
	void LayOut();
	void PlaceInStack(engine::Node &emitter, int index) const;
	float PitchOf(int index) const;

	Layout _present;
	AutoSetOrigin _origin = AutoSetOrigin::Manual;
	bool _autoRadiusToSprite = false;
};

}
