#pragma once

#include <optional>

#include "engine/core/geometry.h"
#include "engine/world/component.h"
#include "framework/args.h"

namespace engine {
class Line;
struct TextLine;
}

namespace DOvid {

class CombatEntity;

// The aim: it follows the pointer between two limits, and shows the way that a ball will take, as far as the first
// monster. Its template has the children "Line", "Arrow", "PointInside" and "PointOuter"; the scene has the markers
// "LLimit" and "RLimit" for the flattest aims, and "HidePoint", below which a press hides the line.
class RayLine final : public engine::Component {
public:
	engine::Ref<CombatEntity> Launcher;
	int reflectCount = 0;			 // how many stretches it shows
	bool IsOffsetModel = false;		 // dragging turns it by the way moved, not towards the pointer
	float dragSensitivity = 0.05f;	 // degrees for each unit of the screen
	float longPressDuration = 0.15f; // seconds after which a press on a drop or a window becomes a drag

	engine::Vec2 GetRayDir() const { return _direction; } // as it was last drawn

	// aim-line relative sensitivity=0.05 long-press=0.15
	void Load(const engine::TextLine &line);
	void OnFixedStep() override;
	void OnFrame() override;

	// Asleep: the game calls none of these.
	void SetLineCorlor(const engine::Color &color);

private:
	struct Limits {
		engine::Vec2 left, right;
		float hideBelow;
	};
	struct Press {
		engine::Vec2 begin, now;
		float wait = 0;			 // seconds until it drags
		bool isOnWindow = false; // until it is dragged over the field
	};

	void MapLoadFinish(const JXLite::Args &);
	void FollowPointer();
	void BeginPress(engine::Vec2 pointer);
	void Drag(engine::Vec2 pointer);
	bool IsOverField(engine::Vec2 pointer) const; // where no window covers it, and above the flattest aims
	bool CheckClickDrop(engine::Vec2 pointer) const;
	float AngleTo(engine::Vec2 pointer) const;
	float GetLimitValue(float angle) const;
	void SetLine();
	void SetArrow();
	void SetAuxiliaryLine();

	engine::Line *_line = nullptr;
	engine::Node *_arrow = nullptr, *_pointInside = nullptr, *_pointOuter = nullptr;
	std::optional<Limits> _limits; // known once the map is there
	engine::Vec2 _direction{0, 1};
	float _dragAngle = 0; // degrees from straight up, against the clock
	bool _lineIsShow = true;
	std::optional<Press> _press;
};

}
