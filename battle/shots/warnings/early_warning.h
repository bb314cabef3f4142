#pragma once

#include "battle/shots/support/configured.h"
#include "battle/shots/warnings/laser_parts.h"
#include "battle/shots/warnings/warning_tools.h"

namespace DOvid {

class BaseBattle;
class BaseSkill;

// A telegraph: it shows where a skill is about to strike. It belongs to its skill, which destroys its node.
class EarlyWarning final : public Configured {
public:
	EarlyWarningType WarningType = EarlyWarningType::Rectange;
	EarlyWarningPos Pos = EarlyWarningPos::Target; // of an ellipse
	Vec2 Offset = WarningTools::SprintOffset;	   // of a lane

	// Hidden, from a row of Effect.txt. Nothing for 0, or where the row or its template is missing.
	static EarlyWarning *Create(BaseBattle &battle, int effectId);

	void Show(const BaseSkill &skill); // shown already, it only finds its place anew
	void Hide();

	void OnFrame() override;
	void OnLateFrame() override;

	// Asleep: the game calls none of these.
	bool IsShowed() const { return _skill; }

private:
	void Read(Settings &read) override;
	void LayOut();
	void SetPosition();
	void Aim();

	const BaseSkill *_skill = nullptr; // while it is shown
	LaserParts _parts;
	engine::Node *_trackEffect = nullptr;
	float _duration = 0; // seconds since it was shown
};

}
