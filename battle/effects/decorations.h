// Small components that templates of effects and scenes are made with. `content/templates/README.md` has their lines.
#pragma once

#include <string>

#include "engine/core/geometry.h"
#include "engine/world/component.h"

namespace engine {
class Figure;
struct TextLine;
}

namespace JXLite {
class Args;
}

namespace DOvid {

// Heard each time its node is switched on, within the sound table's cool-down and the player's settings.
class SoundCue final : public engine::Component {
public:
	void Load(const engine::TextLine &line);
	void OnEnabled() override;

private:
	std::string _name;
};

// Jolts the camera each time its node is switched on.
class CameraShake final : public engine::Component {
public:
	void Load(const engine::TextLine &line);
	void OnEnabled() override;

private:
	float _strength = 0, _seconds = 0;
};

// Keeps its node on the figure of the fighter who wears it, also while that flies at somebody, and scales it so that
// what is drawn for one cell fits any size.
class FigureFit final : public engine::Component {
public:
	void OnEnabled() override;
	void OnLateFrame() override { LieOverFigure(); }

private:
	void LieOverFigure();

	engine::Ref<engine::Figure> _figure;
};

class Rotate final : public engine::Component {
public:
	float rotationSpeed = 90; // degrees a second

	void Load(const engine::TextLine &line);
	void OnFrame() override;
};

// A flag that springs up to its full height.
class FlagEffect final : public engine::Component {
public:
	void OnStart() override;
};

// Lets its node's round collider grow with its particles.
class ParticalColliderTool final : public engine::Component {
public:
	float Interval = 0.2f; // seconds from one resize to the next

	void Load(const engine::TextLine &line);
	void OnStart() override;
	void OnFixedStep() override;

private:
	float _initRadius = 0, _timer = 1;
};

// Each chapter is fought in a street of its own: once the map is loaded, its node's sprite shows the chapter's picture,
// field-paving-3 in place of field-paving, where there is one.
class StreetPicture final : public engine::Component {
public:
	void OnCreated() override;

private:
	void MapLoadFinish(const JXLite::Args &args);
};

// Hides its node's figure and all sprites below it, until it is told to fade them in.
class SkeletonAlphaComponent final : public engine::Component {
public:
	void OnStart() override { SetAlpha(_currAlpha); }
	void OnFrame() override;

	// Asleep: the game calls none of these.
	void SetWaitTime(bool isTrigger, float targetAlpha = 1, float valuePerFrame = 0.01f);

private:
	void SetAlpha(float alpha);

	bool _isTrigger = false;
	float _curTime = 0, _currAlpha = 0, _targetAlpha = 1, _valuePerFrame = 0;
};

// Keeps its node on another without being its child: it isn't turned, scaled or switched off with that.
class EffectFllowHelper final : public engine::Component {
public:
	void SetFllow(engine::Node *target); // none: it stops, and is switched off
	void Replay();
	void OnLateFrame() override;

private:
	engine::Ref<engine::Node> _fllowTarget;
};

// Its children are strips of a background. Now and then, those that have sunk out of sight go to the top.
class BackgroundScroller final : public engine::Component {
public:
	void OnStart() override;
	void OnFrame() override;

	// Asleep: the game calls none of these.
	void ArrangeBackgrounds();

private:
	void LiftSunkenStrips();

	float _backgroundHeight = 0;
	int _updateCount = 0;
};

}
