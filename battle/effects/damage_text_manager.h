#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "battle/base_manager.h"
#include "battle/battle_config.h"

namespace DOvid {

class CombatEntity;
class DamageScript;
class GameManager;
class TipsDocker;

// The queue of all numbers and words that fly off fighters. It takes and shows only so many a frame and drops the
// rest, so that a burst of hits costs a fixed amount and stays readable.
class DamageTextManager final : public BaseManager {
public:
	enum class DamageTxtType { Normal, Hemophagia, Miss, ShieldHP, Seckill, Crit, GreenText };
	struct DamageTxtInfo {
		Vec2 WorldPos{0, 0};
		std::string ShowText;
		bool IsPlayer = false;
		DamageTxtType Type = DamageTxtType::Normal;
		std::optional<engine::Color> Color; // without one, that of its type
	};
	static constexpr size_t ID_MAX_COUNT = 30, MaxShownAFrame = 12;

	explicit DamageTextManager(GameManager &game);

	void EnterBattle() override;
	void ShowDmgText(const CombatEntity &entity, int64_t num, DamageTxtType type, std::string_view color = {});
	void ShowDmgText(const CombatEntity &entity, std::string_view showText, DamageTxtType type,
					 std::string_view color = {});
	void OnUpdate() override;
	void Hide(); // with all that are yet to come: a battle that is over stands still, and so would they
	void ExitBattle() override { _damageTxts.clear(); }

private:
	struct Shown {
		Vec2 place;
		double time;
	};

	void Show(DamageTxtInfo &info);
	Vec2 TakeLine(Vec2 place);

	GameManager &_game;
	std::vector<DamageTxtInfo> _damageTxts;
	std::vector<Shown> _justShown;
	engine::Ref<TipsDocker> _tipsDocker;
	engine::Ref<DamageScript> _damageNum;
};

}
