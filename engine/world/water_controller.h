#pragma once

#include "engine/world/drawable.h"

namespace engine {

// Brings the sprite of its node to life as water: crests drift over it, and foam laps along its upper edge. Everything
// follows from the clock, so a changed value shows in the next frame.
class WaterController final : public Drawable {
public:
	float waveSize = 1; // world units: a crest's length
	float waveOpacity = 0.02f;
	float waveSpeed = 1;		 // world units a second in which crests drift
	float waveDirection = 0;	 // degrees against the clock, from the right
	float waveAmplitude = 0.05f; // world units by which crests and foam rise and fall
	float waveFrequency = 5;	 // radians of that to a world unit
	float waterSpeed = 2;		 // and to a second

	float foamSize = 0.5f; // world units: a fleck's length
	float foamOpacity = 0.5f;
	float foamSpeed = 1;	 // radians a second in which flecks come and go
	float foamLength = 0.1f; // world units that the rim of foam reaches into the water
	float foamAmount = 10;	 // flecks along the edge

	void Load(const TextLine &line); // water wave-opacity=0.2 wave-speed=0.3 foam-amount=14 order=1
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	void DrawWaves(Canvas &canvas, const Rect &area, const DrawState &state) const;
	void DrawFoam(Canvas &canvas, const Rect &area, const DrawState &state) const;
	void DrawCrest(Canvas &canvas, const Rect &place, float alpha, const DrawState &state) const;
	float Seconds() const;
};

}
