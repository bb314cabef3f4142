#pragma once

#include <optional>
#include <vector>

#include "battle/entities/entity.h"
#include "player/attributes/attribute_component.h"
#include "player/attributes/attribute_logic_component.h"
#include "player/attributes/attribute_owner.h"

namespace engine {
class Collider;
}

namespace Main {
struct SkillCfg;
struct SkillConditionCfg;
}

namespace DOvid {

class BaseEffectNode;
class BuffComponent;
class DeathComponent;
class EffectHelper;
class FlashEffect;
class SkillComponent;
class StateComponent;
class UIComponent;

// The places that a template marks with children of these names. One that is missing is the entity's own place.
struct XBattleObjData {
	explicit XBattleObjData(engine::Node &node);

	engine::Node &AnchorPoint; // where it stands on the grid
	engine::Node &AttackPoint; // where its shots start
	engine::Node &HitPoint;	   // "HitPos": where hits land
};

// An entity that fights: hero, monster or summon. It has attributes, skills and buffs, and can be hurt.
class CombatEntity : public Entity, public IAttributeOwner {
public:
	CombatEntity(BaseBattle &battle, EntityType type, engine::Node &node);

	mutable AttributeComponent AttrComponent{this}; // reading an attribute may bring it into being
	AttributeLogicComponent AttrLogicComponent;
	int CurrHP = 0;
	bool IsTriggerDead = false; // the skills that wait for this death have heard of it
	int SameTargetConditionParams = 0;

	SkillComponent &GetSkillComponent() const { return *_skillComponent; }
	BuffComponent &GetBuffComponent() const { return *_buffComponent; }
	UIComponent &GetUIComponent() const { return *_uiComponent; }
	EffectHelper &GetEffectHelper() const { return *_effectHelper; }
	StateComponent *GetStateComponent() const { return _stateComponent; }
	DeathComponent *GetDeathComponent() const { return _deathComponent; }
	FlashEffect *GetFlashEffect() const { return _flashEffect; }
	engine::Collider *Collider2D() const { return _collider2D; }

	void OnActive() override;
	void FixedUpdate() override;
	void OnRelease() override;
	void SelectSkillBegin() { TellComponents(&BaseComponent::OnSelectSkillBegin); }
	void SelectSkillEnd() { TellComponents(&BaseComponent::OnSelectSkillEnd); }
	virtual void PauseBattle() { _canWalk = false; }
	virtual void UnPauseBattle() { _canWalk = true; }
	void OnBattleRoundEnd();

	// Places
	Vec2 AnchorPosition() const;
	Vec2 AtkPoint() const;
	Vec2 HitPoint() const;
	const XBattleObjData &Points() const { return _points; }

	// What it is and can do
	virtual int GetAttValue(AttrType id) const { return AttrComponent.GetValue(id); }
	virtual float GetAttValueF(AttrType id) const { return AttrComponent.GetValueF(id); }
	int GetBaseValue(AttrType id) const { return AttrComponent.GetBaseValue(id); }
	float GetBaseValueF(AttrType id) const { return AttrComponent.GetBaseValueF(id); }
	virtual bool IsDead() const;
	bool IsFrozen() const { return GetAttValue(AttrType::Frozen) > 0; }
	bool IsUnbeatable() const { return GetAttValue(AttrType::Unbeatable) > 0; }
	bool CanBeAttacked() const { return GetAttValue(AttrType::Unbeatable) == 0; }
	bool CanSeckill() const { return GetAttValue(AttrType::SeckillResist) < 1; }
	bool CanAttack() const { return GetAttValue(AttrType::Dizziness) == 0 && GetAttValue(AttrType::Frozen) == 0; }
	bool CanWalk() const { return GetAttValue(AttrType::Dizziness) == 0 && _canWalk; }
	bool IsInConditionState(const Main::SkillConditionCfg &condition) const;
	virtual std::vector<const Main::SkillCfg *> GetSkillCfg(int skillListID) const; // of a row of battle items

	// Shield points go first. True when no health is left. It doesn't ask whether the entity can be hurt at all.
	bool TakeHurt(CombatEntity *from, int damage);
	virtual void OnTakeHurt(); // health has changed: it dies if none is left
	void AddBuff(int buffID, CombatEntity *attacker, int skillInsID, int skillID);
	void ShowFlash();
	void SetBornShow(int effectID);

	// What passive skills count in this life, such as hits or rows walked
	std::optional<int> GetConditionParam(int skillID, int key) const;
	void SetConditionParam(int skillID, int key, int value);
	void IncConditionParam(int skillID, int key, int value);
	void RemoveConditionParam(int skillID, int key);

	// What the attributes tell
	void UpdateAttributeEffect(AttrType id, bool isShown, int effectId) override;
	void OnAttributeChanged(AttrType id) override;
	void OnHealthRatio(int ratio) override;

	// Asleep: the game calls none of these.
	void UpdateProps(int equipID, bool isTriggeringNow); // gains the skills of a row of XEquip

protected:
	StateComponent *_stateComponent = nullptr; // each kind adds its own
	DeathComponent *_deathComponent = nullptr;
	FlashEffect *_flashEffect = nullptr;

private:
	struct ConditionParam {
		int skillID, key, value;
	};
	struct AttributeEffect {
		AttrType id;
		engine::Ref<BaseEffectNode> node;
	};

	XBattleObjData _points;
	engine::Collider *_collider2D;
	UIComponent *_uiComponent;
	EffectHelper *_effectHelper;
	SkillComponent *_skillComponent;
	BuffComponent *_buffComponent;
	std::vector<ConditionParam> _conditionParams;
	std::vector<AttributeEffect> _attributeEffects; // shown while their attribute isn't 0
	bool _canWalk = true;
};

}
