// Aiming and collecting, by real touches.
#include <numbers>

#include "battle/drops/drop_item.h"
#include "battle/drops/drop_item_system.h"
#include "battle/entities/combat_entity.h"
#include "player/tools/world_tools.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/journeys/runner/numbers.h"

using namespace DOvid;

namespace journeys {
namespace {

void Touch(Player &player, Vec2 place) {
	const Vec2 point = Main::CommonTools::WorldPosToUIScreenPos(place);
	player.Press(point);
	player.Release(point);
}

// Not on the goal itself, where a window or a drop may take the touch.
void AimAlong(Player &player, Vec2 direction) {
	constexpr float reach = 4; // world units from the hero
	Touch(player, FighterOf(player, "hero").Position() + direction * (reach / std::hypot(direction.x, direction.y)));
}

}

void AimAt(Player &player, Vec2 place) {
	AimAlong(player, place - FighterOf(player, "hero").Position());
}

void Aim(Player &player, float degreesToTheLeft) {
	AimAlong(player, engine::Affine::Turn(degreesToTheLeft * engine::ToRadians) * Vec2{0, 1});
}

bool Collect(Player &player) {
	const std::vector<DropItem *> &drops = BattleOf(player).GetSystem<DropItemSystem>().AllDropItems();
	const auto waiting = std::ranges::find_if(drops, &DropItem::IsWaiting);
	if (waiting == drops.end())
		return false;
	Touch(player, (*waiting)->GetNode().WorldPosition());
	return true;
}

void AddBallSteps(Steps &steps) {
	steps["aim"] = [](Player &player, const engine::TextLine &line) {
		if (line.Word(1) == "monster")
			AimAt(player, FighterOf(player, line.Word(2)).HitPoint());
		else
			Aim(player, static_cast<float>(NumberAt(line, 1)));
		player.Frame();
	};
	steps["collect"] = [](Player &player, const engine::TextLine &) {
		if (!Collect(player))
			throw Surprise("no twin flame waits for a tap");
		player.Frame();
	};
}

}
