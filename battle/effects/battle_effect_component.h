#pragma once

#include <string_view>

#include "battle/battle_config.h"
#include "engine/world/component.h"

namespace DOvid {

// Feedback for the whole screen. Each feedback is a child that is switched off, and plays when it is switched on.
class ScreenFeedback : public engine::Component {
public:
	static constexpr double CooldownDuration = 1.5; // seconds from one shake to the next

	void Shake(); // the child "Shake"

protected:
	void PlayFeedback(std::string_view child);

private:
	double _lastStartedAt = -100;
};

// The battle's, below the scene's "XRoot". Its child "Bleed" reddens the screen's edges when the keeper is hurt.
class BattleEffectComponent final : public ScreenFeedback {
public:
	void Born(ECamp camp) { PlayFeedback(camp == ECamp::Player ? "OnBornPlayer" : "OnBornOpponent"); }
	void PlayHurt(int hurt, int maxHP);
	void OnLateFrame() override;

	float BloodAmount() const { return _bloodAmount; }
	float MinBloodAmount() const { return _minBloodAmount; }

private:
	float _bloodAmount = 0;	   // flares up with a hurt, and drains away
	float _minBloodAmount = 0; // the floor: a trace of red that stays
};

// An arena boss's. The second child of a feedback is its sound.
class ArenaBossEffectComponent final : public ScreenFeedback {
public:
	void Born() { PlayAsSet("OnBorn"); }
	void OnSkill() { PlayAsSet("OnSkill"); }
	void OnSkill2() { PlayAsSet("OnSkill2"); }

private:
	void PlayAsSet(std::string_view child);
};

}
