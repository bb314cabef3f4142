/*
 * Keeps a ball's state through its lives and throws. OnTaken starts a life with fresh buffs and
 * attributes, and SetEquipedItem follows for a held ball; a throw then runs OnActive before Shoot,
 * and OnRelease ends the flight with the node switched off. The skills belong to the hero: the
 * ball knows them by id and looks them up when it needs them. Attribute questions add the ball's
 * own share to the hero's value.
 */
#include "battle/balls/base_ball_entity.h"

#include "battle/balls/ball_peripherals_item.h"
#include "battle/buffs/buff_component.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/entity_factory.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_component.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"

using JXLite::JXLiteLog;

namespace DOvid {

BaseBallEntity::BaseBallEntity(BaseBattle &battle, engine::Node &node, engine::Node &look,
							   const Main::BattleItemsCfg &row, HeroEntity &master)
	: Entity(battle, EntityType::Ball, &node), BallCfg(row), MasterEntity(master), _look(look),
	  _buffComponent(AddComponent<BuffComponent>(*this, AttrComponent)) {
	ID = row.ID;
	node.Add<BallMonoCompoment>(*this);
}

// Coming into play

// Buffs and attributes last from throw to throw, but not from life to life. A spark brings its skills with it, unless
// the hero still has them; all others get theirs when the choice ends.
void BaseBallEntity::OnTaken() {
	_buffComponent.ClearBuffs();
	AttrComponent.Reset();
	_equipedItem = nullptr;
	// Asked now, while whoever causes this ball is at work; Worker() falls back on it for a ball
	// without an item.
	_thrower = Battle.Statistics().Worker();

	if (BallType() != EBallType::Mini)
		UpdateSkillIDS();
	else if (SkillInsIDS.empty() && !BallCfg.SkillEffect.empty())
		UpdateSkillIDS(MasterEntity.AddBallSkill(BallCfg.SkillEffect[0]));
	UpdatePeripheralsItems();
}

void BaseBallEntity::SetEquipedItem(EquipedItemPtr item) {
	// Read before the move, which leaves item empty. A null item is not allowed.
	Lv = item->Level;
	_equipedItem = std::move(item);
}

void BaseBallEntity::UpdatePeripheralsItems() {
	std::ranges::for_each(_peripheralsItemList, &engine::Node::Destroy);
	_peripheralsItemList.clear();
	for (const int id : SkillInsIDS) {
		const BaseSkill *skill = MasterEntity.GetSkillComponent().GetSkillByInsId(id);
		if (!skill || skill->Type() != ESkillType::BallPeripherals || skill->Config.BulletConfig.empty())
			continue;
		if (auto *item = EntityFactory::CreateBallPeripheralsItem(skill->Config.BulletConfig[0], *this, id, _look))
			_peripheralsItemList.push_back(&item->GetNode());
	}
}

// One flight

bool BaseBallEntity::IsCanShoot() const {
	const double now = Battle.GetEngine().clock.Now(engine::TimeKind::Scaled);
	// A ball never thrown counts from minus infinity, so it is ready at once. With a BallBornCD of
	// 3000, one thrown at 10 seconds is ready again at 13, however long its flight took.
	return (now - _bornCDUTC.value_or(-INFINITY)) * 1000 >= BallCfg.BallBornCD;
}

void BaseBallEntity::OnActive() {
	SetActive(true);
	Status = EBallStatus::Fly;
	InitAttribute();
	// Otherwise the last flight's touch of the top wall would still count in CheckMonsterReflect.
	_eBallSpaceMoveState = EBallSpaceMoveState::AfterHitBottomWall;
	if (_equipedItem)
		++_equipedItem->ShootNum;
	for (const int id : SkillInsIDS)
		if (BaseSkill *skill = MasterEntity.GetSkillComponent().GetSkillByInsId(id))
			skill->InitCD();
}

// The node comes on last: no trail and no aura must see it where its last flight ended.
void BaseBallEntity::Shoot(Vec2 dir, Vec2 position) {
	EntityObj->SetWorldPosition(position);
	// Update draws the look between _stepStart and the position, so an old start would show it far
	// off.
	_stepStart = position;
	_look.SetLocalPosition({0, 0});
	SetDirection(dir);
	_bornCDUTC = Battle.GetEngine().clock.Now(engine::TimeKind::Scaled);
	EntityObj->SetActive(true);
}

void BaseBallEntity::OnRelease() {
	Entity::OnRelease();
	Status = EBallStatus::Waiting;
	EntityObj->SetActive(false);
}

// Attributes

void BaseBallEntity::InitAttribute() {
	for (const std::vector<int> &entry : BallCfg.ExtraAttribute) {
		if (entry.size() < 3)
			continue;
		const auto [id, flag, number] = KFValue::From(entry[0], entry[1], entry[2]);
		// If the hero's base is 100 and his value 120, a share of 0.5 gives 50 by Percent and 60
		// by CurPercent. GetAttValue adds the hero's 120 on top, so the ball ends at 170 or 180.
		const float share = number / Main::GameConfig::PERCENT_W;
		if (flag == AttrParamFlag::Percent)
			AttrComponent.SetValue(id, {.Override = share * MasterEntity.GetBaseValueF(id)});
		else if (flag == AttrParamFlag::Value)
			AttrComponent.SetValue(id, {.Override = number});
		else if (flag == AttrParamFlag::CurPercent)
			AttrComponent.SetValue(id, {.Override = share * MasterEntity.GetAttValueF(id)});
		else
			JXLiteLog::LogError("ball:", ID, " extra attribute flag:", entry[1], " is invalid");
	}
	// Comes last, because an entry may have set BallSpeed. It is read once a throw, so a later
	// change of the attribute waits for the next one.
	Speed = static_cast<float>(GetAttValue(AttrType::BallSpeed));
}

int BaseBallEntity::GetAttValue(AttrType id) const {
	return AttrComponent.GetValue(id) + MasterEntity.GetAttValue(id);
}
float BaseBallEntity::GetAttValueF(AttrType id) const {
	return AttrComponent.GetValueF(id) + MasterEntity.GetAttValueF(id);
}
int BaseBallEntity::GetBaseValue(AttrType id) const {
	return AttrComponent.GetBaseValue(id) + MasterEntity.GetBaseValue(id);
}
float BaseBallEntity::GetBaseValueF(AttrType id) const {
	return AttrComponent.GetBaseValueF(id) + MasterEntity.GetBaseValueF(id);
}

void BaseBallEntity::AddAttValue(std::span<const int> change) {
	// A shorter change is dropped without a word. Unlike InitAttribute, this adds to the share and
	// doesn't override it.
	if (change.size() >= 3)
		AttrComponent.AddValue(KFValue::From(change[0], change[1], change[2]));
}

void BaseBallEntity::AddBuff(int buffID, CombatEntity *attacker, int skillInsID, int skillID) {
	if (buffID > 0)
		_buffComponent.AddBuff(buffID, attacker, skillInsID, skillID);
	else
		JXLiteLog::LogWarning("buffID:", buffID, " is invalid");
}

}
