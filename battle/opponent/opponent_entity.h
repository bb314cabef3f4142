#pragma once

#include <optional>

#include "battle/entities/hero/player_entity.h"
#include "battle/opponent/opponent_data.h"

namespace Main {
struct AILuckControlCfg;
}

namespace DOvid {

// The other side of a battle. Played by the machine, it grows luckier with every victory of the player.
class OpponentEntity final : public PlayerEntity {
public:
	explicit OpponentEntity(BaseBattle &battle, EntityType type = EntityType::Player);

	int AILevel = 1, Turn = 0;
	std::optional<OpponentData> Opponent;

	void SetOpponent(const OpponentData &opponent) { Opponent = opponent; }
	void AddSilverCoin(int amount) override;

	static const Main::AILuckControlCfg *GetAILuckControlCfg(int luckyPoint);
	static void UpdateAIPoint(bool isWin); // the player's result
};

}
