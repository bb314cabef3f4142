/*
 * Chooses docker, colour and scale for a pop-up from its type and side, and passes the text to the
 * child of that name. A colour in the info wins over that of the look.
 */
#include "battle/effects/damage_script.h"

#include "battle/effects/tips_docker.h"
#include "engine/world/node.h"

namespace DOvid {
namespace {

using engine::Color;
using enum DamageTextManager::DamageTxtType;

constexpr Color Yellow = Color::FromHex(0xFFEB04), Red = Color::FromHex(0xDB0000), Green{0, 1, 0, 1}, White{};
constexpr int PrewarmCount = 4; // of each look

struct Look {
	std::string_view docker;
	Color color;
	float scale = 1;
};

// The order of the tests matters: GreenText counts only for the player's hero, who gets it green
// at 0.8, while on others it is plain white "normal".
Look LookOf(const DamageTextManager::DamageTxtInfo &info) {
	if (info.Type == Miss)
		return {"miss", Yellow};
	if (info.Type == Crit)
		return info.IsPlayer ? Look{"player-critical", Red} : Look{"critical", Yellow};
	if (!info.IsPlayer)
		return {"normal", White};
	return info.Type == GreenText ? Look{"normal", Green, 0.8f} : Look{"player", Red};
}

}

void DamageScript::Preload() {
	for (const auto &child : GetNode().Children())
		if (auto *docker = child->Get<TipsDocker>())
			docker->Prewarm(PrewarmCount);
}

void DamageScript::SpawnPopup(const DamageTextManager::DamageTxtInfo &info) {
	const Look look = LookOf(info);
	engine::Node *child = GetNode().Child(look.docker);
	// Without that child or its docker the text is dropped silently.
	if (auto *docker = child ? child->Get<TipsDocker>() : nullptr)
		docker->ShowTips(info.WorldPos, info.ShowText, info.Color.value_or(look.color), look.scale);
}

}
