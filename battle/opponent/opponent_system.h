#pragma once

#include <vector>

#include "battle/systems/system_base.h"

namespace Main {
struct HeroData;
}

namespace DOvid {

class AttributeComponent;

// The heroes that the other camp would field. They belong to nobody and aren't saved.
class OpponentSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;

	std::vector<Main::HeroData> InitServerAI() const; // the server names none
	std::vector<Main::HeroData> InitLocalAI() const;
	std::vector<Main::HeroData> InitFirstMatchHeroPool() const;
	static void CloneAttribute(const AttributeComponent &from, AttributeComponent &to);

private:
	static constexpr size_t PirateNum = 4, SeaMonsterNum = 4; // the most of either half of the pool
};

}
