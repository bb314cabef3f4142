#pragma once

#include <optional>
#include <string>

#include "battle/shots/warnings/laser_parts.h"
#include "battle/shots/warnings/warning_tools.h"
#include "engine/world/component.h"

namespace DOvid {

class BaseBattle;
class CombatEntity;

struct WarningData {
	EarlyWarningType WarningType = EarlyWarningType::Circle;
	engine::Ref<CombatEntity> Caster, Target;
	std::string Path;							   // of its template
	float DurationTime = 0;						   // seconds
	EarlyWarningPos Pos = EarlyWarningPos::Target; // an ellipse's place
	std::optional<Vec2> Scale;					   // and size
	std::optional<float> ChargeDistance;		   // a lane's length
};

// A telegraph that belongs to no skill: it is told once whom to mark, and for how long.
class BaseWarning : public engine::Component {
public:
	// Nothing for a rectangle, which this family lacks, or without the template.
	static BaseWarning *CreateWarning(BaseBattle &battle, const WarningData &data);

	void OnActive(const WarningData &data); // shows it anew
	bool IsHide() const { return _isHide; } // its time is over: whoever made it may take it away

	void OnCreated() override;
	void OnFrame() override;

protected:
	virtual void Show() = 0;
	virtual void SetPosition() = 0;
	bool IsBeingPlaced() const { return _timer <= WarningTools::PlacingTime; }

	WarningData _data;
	Vec2 _initScale{1, 1};

private:
	float _timer = 0;
	bool _isHide = false;
};

class CircleWarning final : public BaseWarning {
	void Show() override {}
	void SetPosition() override {}
};

class EllipseWarning final : public BaseWarning {
	void Show() override;
	void SetPosition() override;
};

class SprintWarning final : public BaseWarning {
public:
	void SetTargetPos(Vec2 targetPos) { _targetPos = targetPos; }
	void OnLateFrame() override;

private:
	void Show() override;
	void SetPosition() override;

	Vec2 _targetPos{0, 0};
};

class StaticLaserWarning final : public BaseWarning {
	void Show() override;
	void SetPosition() override;
};

class TrackLaserWarning final : public BaseWarning {
public:
	void OnCreated() override;
	void OnLateFrame() override { Aim(); }

private:
	void Show() override;
	void SetPosition() override;
	void Aim();

	LaserParts _parts;
	engine::Node *_trackEffect = nullptr;
};

}
