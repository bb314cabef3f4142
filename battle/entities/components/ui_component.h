#pragma once

#include <optional>

#include "battle/entities/components/base_component.h"
#include "engine/core/geometry.h"

namespace engine {
class Label;
class Node;
class Sprite;
}

namespace DOvid {

class CombatEntity;

// The bars that hang at a fighter. Heroes, elites and bosses show their health; ordinary monsters don't. A template's
// "BloodBar" may be a bare mark: the usual bar is then put there, as wide as the mark is scaled.
class UIComponent final : public ComponentOf<CombatEntity> {
public:
	explicit UIComponent(CombatEntity &entity);

	float MaxEnergy = 0;

	void OnActive() override;
	void OnAttributeChanged(AttrType id) override;
	float UpdateBloodBarValue(); // the share of health that it shows
	engine::Node *EnergyBar() const { return _energyBar.node; }

	// Asleep: the game calls none of these.
	void UpdateEnergyBarValue(int energy);
	void SetBubbleActive(bool isActive);

private:
	struct Bar {
		Bar() = default;
		explicit Bar(engine::Node *barNode);
		void Fill(float share) const;

		engine::Node *node = nullptr;
		engine::Sprite *fill = nullptr; // "ValueSprite"
		float fullWidth = 0;
	};

	void SetUpBloodBar();

	Bar _bloodBar, _energyBar;
	engine::Label *_hpText = nullptr;
	std::optional<engine::Color> _bloodColor; // none: its health isn't shown
};

}
