/*
 * Holds small template parts that act on node events alone. The repel triggers shrink their
 * collider to nothing when the node is enabled or disabled, and restore the configured size after
 * DelayTime. The others give a buff on contact or hide a sprite at the start.
 */
#include "battle/shots/behaviours/triggers.h"

#include "battle/entities/combat_entity.h"
#include "battle/entities/components/mono_component.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"
#include "engine/world/sprite.h"
#include "framework/va_dozavu.h"

namespace DOvid {

void RepelTrigger::Read(Settings &read) {
	read("EnableTrigger", EnableTrigger);
	read("DelayTime", DelayTime);
}

void RepelTrigger::OnEnabled() {
	if (!EnableTrigger)
		return;
	Shrink();
	// Zero starts the wait, while an empty value means that nothing is pending.
	_runTime = 0;
}

void RepelTrigger::OnFrame() {
	// The order matters: the time is added only once `_runTime` is known to hold a value.
	if (!EnableTrigger || !_runTime || (*_runTime += GetEngine().clock.Delta()) < DelayTime)
		return;
	_runTime.reset();
	SetFull(true);
}

void RepelTrigger::Shrink() {
	// Before OnStart the size stays as it is, yet the wait still runs and ends by setting the
	// configured size.
	if (_hasStarted)
		SetFull(false);
}

void BoxRepelTrigger::Read(Settings &read) {
	RepelTrigger::Read(read);
	read("SizeX", SizeX);
	read("SizeY", SizeY);
}

void BoxRepelTrigger::SetFull(bool isFull) {
	if (auto *box = GetNode().Get<engine::BoxCollider>())
		box->SetSize(isFull ? Vec2{SizeX, SizeY} : Vec2{0, 0});
}

void CircleRepelTrigger::Read(Settings &read) {
	RepelTrigger::Read(read);
	read("Range", Range);
}

void CircleRepelTrigger::SetFull(bool isFull) {
	if (auto *circle = GetNode().Get<engine::CircleCollider>())
		circle->SetRadius(isFull ? Range : 0);
}

void BattleElementTrigger::OnContactBegan(const engine::Contact &contact) {
	// An AttrType without a row in the table turns the trigger off.
	if (!JXLite::VadoZavu::TableMgr().GetTable<Main::AttributeCfg>().Find(AttrType))
		return;
	if (CombatEntity *entity = MonoComponent::EntityOf(contact.other->GetNode()))
		entity->AddBuff(ElementBuff, entity, 0, 0);
}

void CheckBattleActionOnBullet::OnStart() {
	if (auto *sprite = GetNode().Get<engine::Sprite>(); sprite && UnShowInPVPModel)
		sprite->SetEnabled(false);
}

}
