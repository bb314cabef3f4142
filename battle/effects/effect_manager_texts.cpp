// What the effect manager makes of a hit: a number or a word, and a fresh health bar.
#include "battle/effects/effect_manager.h"

#include "battle/effects/damage_text_manager.h"
#include "battle/entities/combat_entity.h"
#include "battle/entities/components/ui_component.h"
#include "battle/game_manager.h"
#include "battle/skills/damage_args.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"

namespace DOvid {
namespace {

using TextType = DamageTextManager::DamageTxtType;

// The key of the word that stands in place of a number, if any does.
const char *WordFor(EHurtType hurtType) {
	switch (hurtType) {
		case EHurtType::ShieldNumb:
		case EHurtType::LeftShieldHp:
		case EHurtType::RightShieldHp:
		case EHurtType::FrontShieldHp:
		case EHurtType::BackShieldHp: return "Tips_skill_1";
		case EHurtType::ShieldHP: return "Tips_skill_2";
		case EHurtType::Unbeatable: return "Tips_skill_3";
		case EHurtType::Seckill: return "Tips_skill_4";
		default: return nullptr;
	}
}

// What is heard beside the ball: steel that let nothing through, or one bright tone for a lucky hit.
const char *SoundFor(EHurtType hurtType) {
	if (hurtType == EHurtType::Crit)
		return "hit-critical";
	return WordFor(hurtType) && hurtType != EHurtType::Seckill ? "hit-blocked" : nullptr;
}

}

void EffectManager::ShowDamage(CombatEntity &target, int damage, EHurtType hurtType, std::string_view colorStr) {
	auto &texts = _game.DamageTexts();
	if (const char *key = WordFor(hurtType))
		texts.ShowDmgText(target, Main::LanguageManager::Ins().GetString(key),
						  hurtType == EHurtType::Seckill ? TextType::Seckill : TextType::ShieldHP, colorStr);
	else if (damage < 0)
		texts.ShowDmgText(target, damage, hurtType == EHurtType::Crit ? TextType::Crit : TextType::Normal, colorStr);
	else if (damage > 0)
		texts.ShowDmgText(target, damage, TextType::Hemophagia, colorStr);
	if (const char *sound = SoundFor(hurtType))
		Main::SoundManager::Ins().PlaySkill(sound);
	UpdateUI(target);
}

void EffectManager::ShowHemophagia(CombatEntity &target, int hemophagia) {
	const TextType type = hemophagia > 0 ? TextType::Hemophagia : TextType::Normal;
	_game.DamageTexts().ShowDmgText(target, hemophagia, type);
}

void EffectManager::ShowMiss(CombatEntity &target) {
	_game.DamageTexts().ShowDmgText(target, "Miss", TextType::Miss);
	Main::SoundManager::Ins().PlaySkill("hit-dodged");
}

void EffectManager::UpdateUI(CombatEntity &entity) {
	if (!entity.IsDead())
		entity.GetUIComponent().UpdateBloodBarValue();
}

}
