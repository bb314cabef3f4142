/*
 * Shows a fighter's health and energy as bars whose fill sprite is narrowed to a share of its full
 * width. Each new life decides whether health is shown and in which colour, and sets up the blood
 * bar once. From then on changes of HP or MaxHP redraw it.
 */
#include "battle/entities/components/ui_component.h"

#include <algorithm>

#include "battle/entities/entity_factory.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"
#include "engine/world/label.h"
#include "engine/world/sprite.h"

namespace DOvid {
namespace {

std::optional<engine::Color> BloodColorOf(const CombatEntity &entity) {
	if (entity.Type == EntityType::Hero)
		return engine::Color{0, 1, 0, 1};
	const auto *monster = dynamic_cast<const MonsterEntity *>(&entity);
	if (monster && (monster->IsElite() || monster->IsBoss()))
		return engine::Color{1, 0, 0, 1};
	return std::nullopt;
}

template <class Kind> Kind *PartOf(engine::Node *bar, std::string_view name) {
	engine::Node *part = bar ? bar->FindBelow(name) : nullptr;
	return part ? part->Get<Kind>() : nullptr;
}

}

// The full width is read from the sprite as it stands, so a Bar must be built before its fill has
// been narrowed.
UIComponent::Bar::Bar(engine::Node *barNode)
	: node(barNode), fill(PartOf<engine::Sprite>(barNode, "ValueSprite")), fullWidth(fill ? fill->size.x : 0) {}

void UIComponent::Bar::Fill(float share) const {
	if (fill && node->IsActive())
		fill->size.x = fullWidth * std::clamp(share, 0.0f, 1.0f);
}

UIComponent::UIComponent(CombatEntity &entity) : ComponentOf(entity), _energyBar(entity.EntityObj->Child("EnergyBar")) {
	// Both start hidden. Only UpdateEnergyBarValue shows the energy bar again.
	for (const char *name : {"ShieldBar", "EnergyBar"})
		if (engine::Node *bar = entity.EntityObj->Child(name))
			bar->SetActive(false);
}

// Only now does the entity know what it is.
void UIComponent::OnActive() {
	_bloodColor = BloodColorOf(_entity);
	// The bar survives into later lives, so it is looked for only while there is none.
	if (_bloodColor && !_bloodBar.node)
		SetUpBloodBar();
	if (_bloodBar.node)
		_bloodBar.node->SetActive(true);
}

void UIComponent::SetUpBloodBar() {
	engine::Node *mark = _entity.EntityObj->FindBelow("BloodBar");
	if (!mark)
		return;
	// A mark that already has children brings its own bar, and nothing is put into it.
	if (mark->Children().empty())
		EntityFactory::CreateOthersItem(_entity.Battle, _entity.Type == EntityType::Hero ? "HeroBar" : "MonsterBar",
										*mark);
	_bloodBar = Bar(mark);
	_hpText = PartOf<engine::Label>(mark, "HpText");
}

void UIComponent::OnAttributeChanged(AttrType id) {
	if (id == AttrType::HP || id == AttrType::MaxHP)
		UpdateBloodBarValue();
}

float UIComponent::UpdateBloodBarValue() {
	if (!_bloodColor)
		return 1;
	const int health = _entity.GetAttValue(AttrType::HP), full = _entity.GetAttValue(AttrType::MaxHP);
	// 30 of 120 gives 0.25. MaxHP may still be 0 while a new life's attributes are being filled
	// in, and then the bar is empty.
	const float share = full > 0 ? static_cast<float>(health) / static_cast<float>(full) : 0;
	if (_bloodBar.fill)
		_bloodBar.fill->tint = *_bloodColor;
	if (_hpText)
		_hpText->SetText(std::to_string(health));
	_bloodBar.Fill(share);
	return share;
}

void UIComponent::UpdateEnergyBarValue(int energy) {
	if (!_energyBar.node)
		return;
	// The bar is switched before it is filled, because Fill passes over a hidden one. A maximum of
	// 0 hides it and avoids the division.
	_energyBar.node->SetActive(MaxEnergy != 0);
	if (MaxEnergy != 0)
		_energyBar.Fill(static_cast<float>(energy) / MaxEnergy);
}

void UIComponent::SetBubbleActive(bool isActive) {
	if (engine::Node *bubble = _entity.EntityObj->Child("Bubble"))
		bubble->SetActive(isActive);
}

}
