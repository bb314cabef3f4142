/*
 * Replays feedback for the whole screen by switching child nodes, and tints the screen's edges
 * after a hurt. PlayHurt raises the flare and sets the floor; OnLateFrame turns both into the
 * overlay's opacity and drains only the flare.
 */
#include "battle/effects/battle_effect_component.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/world/camera.h"
#include "engine/world/sprite.h"
#include "player/settings/setting_manager.h"

namespace DOvid {
namespace {

constexpr float DamageBloodAmount = 1, MaxBloodIndication = 0.4f;
constexpr float LastBlood = 0.1f, LastBloodSeconds = 0.7f; // more than this drains faster
constexpr float OpacityPerBlood = 0.8f;
constexpr float RestingOpacityPerBlood = 0.2f; // faint, since the floor stays for the rest of the battle
constexpr float ShakeMargin = 1;			   // world units by which the overlay is larger than the view

}

void ScreenFeedback::Shake() {
	const double now = GetEngine().clock.Now(engine::TimeKind::Scaled);
	if (now - _lastStartedAt < CooldownDuration)
		return;
	_lastStartedAt = now;
	PlayFeedback("Shake");
}

void ScreenFeedback::PlayFeedback(std::string_view child) {
	if (engine::Node *feedback = GetNode().Child(child)) {
		// Off first: a child still on from last time wouldn't be enabled again, and so wouldn't
		// play.
		feedback->SetActive(false);
		feedback->SetActive(true);
	}
}

void BattleEffectComponent::PlayHurt(int hurt, int maxHP) {
	if (maxHP <= 0)
		return;
	const float share = static_cast<float>(hurt) / static_cast<float>(maxHP);
	// Only the single addition is clamped, so quick hurts add up: two of 25 out of 100 HP add 0.5,
	// less what drains in between.
	_bloodAmount += std::clamp(DamageBloodAmount * share, 0.0f, 1.0f);
	_minBloodAmount = MaxBloodIndication * (1 - share);
	PlayFeedback("Hurt");
}

// On unscaled time, so that a flare dies down under a window too.
void BattleEffectComponent::OnLateFrame() {
	engine::Node *bleed = GetNode().Child("Bleed");
	auto *overlay = bleed ? bleed->Get<engine::Sprite>() : nullptr;
	const engine::Camera *camera = _bloodAmount > 0 || _minBloodAmount > 0 ? GetEngine().MainCamera() : nullptr;
	if (!overlay)
		return;
	bleed->SetActive(camera != nullptr);
	if (!camera)
		return;

	const engine::Rect seen = camera->Seen();
	bleed->SetWorldPosition(seen.Center());
	overlay->size = Vec2(seen.w, seen.h) + ShakeMargin;
	const float floor = std::max(_minBloodAmount, 0.0f);
	const float flare = std::min((floor + _bloodAmount) * OpacityPerBlood, 1.0f);
	// Blends from flare to resting opacity over the last 0.1 of blood, so there is no jump at the
	// end. With a floor of 0.3, blood of 0.25 gives 0.44, 0.05 gives 0.17 and 0 gives 0.06.
	overlay->tint.a = std::lerp(floor * RestingOpacityPerBlood, flare, std::min(_bloodAmount / LastBlood, 1.0f));

	// Above LastBlood the drain is proportional to the amount; below, it is constant, so that the
	// rest reaches zero within 0.7 s instead of creeping towards it.
	const float drain = std::max(_bloodAmount, LastBlood) / LastBloodSeconds;
	_bloodAmount = std::max(0.0f, _bloodAmount - drain * GetEngine().clock.UnscaledDelta());
}

void ArenaBossEffectComponent::PlayAsSet(std::string_view child) {
	// Set before PlayFeedback switches the parent on, so that the player's setting already holds
	// when it plays.
	if (const engine::Node *feedback = GetNode().Child(child); feedback && feedback->Children().size() > 1)
		feedback->Children()[1]->SetActive(Main::SettingManager::Ins().GetEftActive());
	PlayFeedback(child);
}

}
