#pragma once

#include "engine/world/drawable.h"

namespace engine {

// Shows its parent's sprite once more, as it lies in water: placed about the lower edge, swaying, soft at the edges.
// Whoever changes how it lies after its start calls SetProperties().
class ReflectionScript final : public Drawable {
public:
	enum class FadeMode { Edges, Top, Bottom, Top_and_Bottom }; // of the picture, however it lies

	// How it lies
	bool rotateAroundParent = true;		 // by `rotation`, about the middle of the parent's lower edge
	int rotation = 90;					 // degrees against the clock; from 180 on it is a mirror's picture
	bool flipHorizontally = false;		 // left and right change places
	bool flipVertically = false;		 // half a turn more
	Vec2 reflectionSize{1, 1};			 // of the parent's
	Vec2 reflectionOffset{0, 0};		 // world units
	bool allignOffsetToParent = true;	 // the offset turns with the parent; otherwise it is the world's
	bool automaticDrawOrder = true;		 // right behind the parent
	bool seperateVerticalHeight = false; // goes down as far as the parent rises, and fades on the way
	float maxSeperation = 10;			 // world units that it goes down at most
	float transparencyDropoff = 0.5f;	 // alpha that is lost in one of them

	// How it looks
	float transparency = 0.5f; // alpha where nothing fades
	FadeMode fadeMode = FadeMode::Edges;
	float fadeAmount = 0.1f;		// of the picture's length
	float distortionAmount = 0.01f; // of its width, where it sways most
	float waveFrequency = 5;		// waves from one end to the other
	float waveSpeed = 0.3f;			// waves a second

	void Load(const TextLine &line); // reflection rotation=180 fade=top fade-amount=1
	void SetProperties();
	void OnStart() override { SetProperties(); }
	void OnLateFrame() override;
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	void ResetTransform();
	void SeperateVerticalHeight();
	float Fade(Vec2 share) const;
	float Sway(float height) const;

	float _alpha = 0;
	float _startYLocalPos = 0, _startYPos = 0, _startParentYPos = 0;
};

}
