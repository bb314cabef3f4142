/*
 * Makes the signs on a fighter when they are first wanted and afterwards only switches them on and
 * off. Most hang on his hit point. The aim sign lies under the effect manager's show root instead
 * and is led to the hit point by a follower. The rest works on the fighter's own node and figure:
 * alpha, picture and a pulse in size. OnRelease darkens the signs but keeps their pointers, so
 * that the next showing uses the same nodes.
 */
#include "battle/effects/effect_helper.h"

#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/decorations.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/path_config.h"
#include "battle/entities/combat_entity.h"
#include "battle/entities/entity_factory.h"
#include "battle/systems/base_battle.h"
#include "engine/world/figure.h"

namespace DOvid {
namespace {

constexpr float AimScale = 0.5f;
constexpr double WarningPopSeconds = 0.5;

}

void EffectHelper::ShowWarningPicAnimation(bool isShow) {
	// Read before anything is switched, since the pop below belongs only to the change from hidden
	// to shown. Showing a picture that is already up doesn't start it again.
	const bool wasShown = _goWarningPic && _goWarningPic->IsActive();
	if (!_goWarningPic && isShow)
		_goWarningPic = EntityFactory::CreateOthersItem(_entity.Battle, "WarningPic", _entity.Points().HitPoint);
	engine::Node *picture = _goWarningPic;
	if (picture)
		picture->SetActive(isShow);
	if (!picture || !isShow || wasShown)
		return;
	// Starts from nothing, so that the picture doesn't stand at its old size until the tween's
	// first step.
	picture->SetLocalScale(0.0f);
	const auto grow = [picture](float part) { picture->SetLocalScale(part); };
	_entity.Battle.GetEngine().tweens.Run(*picture, WarningPopSeconds, grow, {.ease = engine::EaseType::ElasticOut});
}

void EffectHelper::ShowAimEffect(bool isShow) {
	BaseBattle &battle = _entity.Battle;
	if (!_aimEffect && isShow)
		_aimEffect = battle.Assets().Instantiate("DOvid/Effects/Battle/miaozhun2", battle.Effects().ShowRoot());
	if (!_aimEffect)
		return;
	_aimEffect->SetLocalScale(AimScale);
	auto &follower = _aimEffect->GetOrAdd<EffectFllowHelper>();
	// Hiding doesn't switch the node off here: the follower is given null to follow and is
	// replayed, just as when showing. Only OnRelease switches the node itself off.
	follower.SetFllow(isShow ? &_entity.Points().HitPoint : nullptr);
	follower.Replay();
}

void EffectHelper::ShowEventFlag(bool isShow) {
	if (isShow || _eventFlag)
		Show(_eventFlag, PathConfig::GetEventFlagPath(), isShow);
}

void EffectHelper::ShowShieldEffect(bool isShow, float scale) {
	// Both shields use one template but keep separate pointers, so they can be up together, each
	// at its own scale.
	ShowShield(_shieldEffect, isShow, scale);
}

void EffectHelper::ShowShieldNumEffect(bool isShow, float scale) {
	ShowShield(_shieldNumEffect, isShow, scale);
}

void EffectHelper::SetShow(bool isShow) {
	SetAlpha(isShow ? 1 : 0);
	_entity.EntityObj->SetActive(isShow);
}

void EffectHelper::SetAlpha(float alpha) {
	if (auto *figure = _entity.EntityObj->GetBelow<engine::Figure>(true))
		figure->tint.a = alpha;
}

void EffectHelper::InitSkin(std::string_view picture) {
	if (auto *figure = _entity.EntityObj->GetBelow<engine::Figure>(true); figure && !picture.empty())
		figure->SetPicture(picture);
}

void EffectHelper::DoHitScaling() {
	using namespace DOvidConfig::Monster;
	// Reads the old flag and sets it in one go. A hit during a pulse is ignored, because a second
	// pulse would take the half-shrunk size for the full one and leave him smaller.
	if (std::exchange(_isPulsing, true))
		return;
	engine::Node &node = *_entity.EntityObj;
	// The count runs from 0 to BeAttackCount, and only its fraction matters. At 0.5 he is halfway
	// to BeAttackScale, just below 1 he is almost there, and at 1 the fraction is 0 again and he
	// is back at full size. A whole count therefore ends at the scale that was captured at the
	// start.
	const auto pulse = [&node, scale = node.LocalScale()](float pulses) {
		node.SetLocalScale(scale * std::lerp(1.f, BeAttackScale, pulses - std::floor(pulses)));
	};
	_entity.Battle.GetEngine()
		.tweens
		.Change(_entity, 0.f, float{BeAttackCount}, BeAttackTime * BeAttackCount, pulse,
				{.ease = engine::EaseType::Linear})
		.OnDone([this] { _isPulsing = false; });
}

void EffectHelper::OnRelease() {
	// Were this left true by a pulse that is cut short, DoHitScaling would return at once from
	// then on.
	_isPulsing = false;
	for (engine::Node *sign : {_goWarningPic, _aimEffect, _eventFlag, _shieldEffect, _shieldNumEffect})
		if (sign)
			sign->SetActive(false);
}

void EffectHelper::ShowShield(engine::Node *&shield, bool isShow, float scale) {
	if (engine::Node *shown = Show(shield, "DOvid/Effects/Effect_New/hudun_01", isShow))
		shown->SetLocalScale(scale);
}

// Answers the sign if it is shown now.
engine::Node *EffectHelper::Show(engine::Node *&sign, std::string_view location, bool isShow) {
	// The reference is to the caller's own member, which is how the new node is remembered. The
	// location counts only this first time, and hiding what was never shown makes nothing.
	if (!sign && isShow)
		sign = _entity.Battle.Assets().Instantiate(location, _entity.Points().HitPoint);
	if (sign)
		sign->SetActive(isShow);
	return isShow ? sign : nullptr;
}

}
