/*
 * Keeps what a fight between two camps needs: the ids of both sides, the cost of a lost round and
 * the exchange with the server. A received field is read, given local ids and only then allowed to
 * replace the opponents. Going the other way, the player's profile and round counts are gathered
 * and sent without the battle waiting for the answer.
 */
#include "battle/opponent/two_camps.h"

#include "battle/battle_manager.h"
#include "battle/captain/skill_selection_manager.h"
#include "battle/entities/combat_entity.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/game_manager.h"
#include "battle/opponent/opponent_data.h"
#include "battle/opponent/opponent_manager.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_component.h"
#include "battle/systems/base_battle.h"
#include "data/records/heroes/hero_system_data.h"
#include "data/tables/mode_rows.h"
#include "data/tables/shared_rows.h"
#include "framework/jxlite_log.h"
#include "framework/utility/id_factory.h"
#include "framework/va_dozavu.h"
#include "player/data_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "services/server/combat_match_service.h"
#include "services/server/server_errors.h"
#include "services/server/service_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

// Lives outside the battles, so the count goes on from one to the next and their IDs differ within
// a run.
struct BattlesMade : Singleton<BattlesMade> {
	int count = 0;
};

// Every run of the game counts its ids from 1, so a stranger's would be those of somebody here.
void GiveLocalIds(AllGridData &field) {
	// Cells that shared an id still share one afterwards: 7, 0, 7, 9 become a, 0, a, b with two
	// new ids. The 0 stays, as it stands for no entity.
	std::map<int, int> localIds;
	for (GridData &cell : field.Grids) {
		if (cell.EntityID == 0)
			continue;
		if (!localIds.contains(cell.EntityID))
			localIds[cell.EntityID] = IdFactory::NewGuid();
		cell.EntityID = localIds[cell.EntityID];
	}
}

// Nobody awaits this task, so the text and the record are taken by value and live in the coroutine
// itself. Failures end here too: being offline is passed over in silence, other exceptions are
// logged.
engine::Task<> Upload(std::string battleId, int wins, int losses, OpponentMatchData self) {
	try {
		CombatMatchService &server = *VadoZavu::ServiceMgr().GetService<CombatMatchService>();
		co_await server.UploadWaveResult(battleId, wins, losses, self);
	} catch (const OfflineException &) { // nobody is there to meet it
	} catch (const std::exception &error) {
		JXLiteLog::LogWarning("上报波次结果失败: ", error.what());
	}
}

}

TwoCamps::TwoCamps(BaseBattle &battle) : ID(std::to_string(BattlesMade::Ins().count++)), _battle(battle) {}

TwoCamps &TwoCamps::Of(const BaseBattle &battle) {
	return battle.Game().GetBattleManager().Camps();
}

BaseBattle *TwoCamps::GetBattle(int playerInsID) const {
	// While both ids are still 0, an id of 0 finds the battle; the overload for fighters relies on
	// that.
	return playerInsID == TopPlayerDataInsID || playerInsID == BottomPlayerDataInsID ? &_battle : nullptr;
}

// No fighter names an owner, so each has the id 0 for one.
BaseBattle *TwoCamps::GetBattle(const CombatEntity *entity) const {
	return entity ? GetBattle(0) : nullptr;
}

bool TwoCamps::IsDisplayer() const {
	return BottomPlayerDataInsID == _battle.Entities().Player().InsID;
}

std::vector<int> TwoCamps::GetEntitySkills(const CombatEntity *entity) {
	std::vector<int> ids;
	if (entity)
		for (const auto *skills : {&entity->GetSkillComponent().Skills(), &entity->GetSkillComponent().PassiveSkills()})
			for (const auto &skill : *skills)
				ids.push_back(skill->ID);
	return ids;
}

int TwoCamps::GetFinalDamage(int playerInsID) {
	// A reference, so the decrement below uses up one of the player's immunities. Callers should
	// therefore ask once for each lost round.
	if (int &immunities = _battle.Entities().Player().ImmuneTimes; immunities > 0) {
		--immunities;
		return 0;
	}
	// The given id is the loser's, and the addition comes from the other side. If the winner's
	// addition is 2, the loser pays 3.
	const int winner = playerInsID == BottomPlayerDataInsID ? TopPlayerDataInsID : BottomPlayerDataInsID;
	return 1 + SkillSelectionManager::Of(_battle).GetDamageAddition(winner);
}

bool TwoCamps::DeductionHP(OpponentData &loser) {
	const int damage = GetFinalDamage(loser.InsID);
	// A round without damage costs no HP and brings no coins either.
	if (damage <= 0)
		return false;
	// HP stops at 0: with 2 left, a damage of 3 gives 0, not -1.
	loser.HP = std::max(loser.HP - damage, 0);
	if (loser.InsID == BottomPlayerDataInsID)
		_battle.Entities().Player().AddSilverCoin(InjuryCoin());
	return true;
}

int TwoCamps::InjuryCoin() {
	return GlobalInt(GameConfig::GlobalConfig::Q3InjuryGetSilver);
}

std::optional<AllGridData> TwoCamps::OnRecvOpponentData(const OpponentMatchData *matchData) {
	if (!matchData) {
		Debugger::LogError(LogKey::DEV1, "战斗对手数据为空");
		return {};
	}
	try {
		// Reading and renumbering work on a local field and come before SetOpponentData, so text
		// that can't be read leaves the former opponents in place.
		AllGridData field = GridSnapshot::Read(matchData->attrs);
		GiveLocalIds(field);
		_battle.Game().GetBattleManager().Opponents().SetOpponentData(matchData);
		JXLiteLog::Log("^收到数据：", ToJson(field).dump(2));
		return field;
	} catch (const std::exception &error) {
		Debugger::LogError(LogKey::DEV1, "处理战斗对手数据时出错: ", error.what());
		return {};
	}
}

void TwoCamps::UploadWaveResult() const {
	PlayerManager &player = PlayerManager::Ins();
	const PlayerIconCfg *avatar = player.GetPlayerAvatar(), *frame = player.GetPlayerAvatarFrame();
	Upload(ID, WinTurnCount, LoseTurnCount,
		   {.icon = avatar ? avatar->ID : 0,
			.uname = player.GetPlayerName(),
			.frame = frame ? frame->ID : 0,
			.rank = GetPlayerRank(),
			.cp = GetPlayerPower(),
			.wave = _battle.GetCurrTurnNum(),
			.attrs = GridSnapshot::Pack(GetGridDataJson())});
}

int TwoCamps::GetPlayerRank() {
	const ArenaRankCfg *rank = RankTool::GetMainRank(PlayerManager::Ins().PlayerData.CupNum);
	return rank ? rank->ID : 0;
}

int TwoCamps::GetPlayerPower() {
	const auto heroes = static_cast<int>(HeroSystemManager::Ins().GetDressedHero().size());
	// Whole-number division drops the fraction: a level sum of 11 over 3 heroes gives 3. The check
	// for 0 heroes keeps it from dividing by zero.
	return heroes == 0 ? 0 : PlayerManager::Ins().GetHeroLvSum() / heroes;
}

}
