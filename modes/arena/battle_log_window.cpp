/*
 * Draws the stored battle records, a row for each. OnOpened takes the records and the present time
 * and hands both to RefreshRecord, which fills in the result, the score, the age and the two
 * sides. The opponent comes wholly from the record. Of the player, the trophies and heroes come
 * from it too, but the name and pictures from the profile.
 */
#include "modes/arena/battle_log_window.h"

#include "data/records/progress/level_data.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "heroes/display/hero_labels.h"
#include "heroes/roster/hero_info_window.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

std::string AgeText(std::chrono::seconds age) {
	// A record from the future, as after a change of the clock, counts as 0 minutes old. The
	// divisions round down: 3599 seconds are 59 minutes, 7199 are 1 hour.
	const int64_t seconds = std::max<int64_t>(age.count(), 0);
	if (seconds < SecondsPerHour)
		return Tr("Q3BattleReport4", seconds / SecondsPerMinute);
	if (seconds < SecondsPerDay)
		return Tr("Q3BattleReport5", seconds / SecondsPerHour);
	return Tr("Q3BattleReport6", seconds / SecondsPerDay);
}

// A loss is stored below 0, and no change is shown as one.
std::string ChangeText(int cups) {
	// A change of -12 reads "-12" and one of 0 reads "-0". The number is widened before its sign
	// is turned, as the lowest int has no positive counterpart.
	return cups > 0 ? fmt::format("[color=#64ff27] +{}", cups) : fmt::format("[color=#ff6666] -{}", -int64_t{cups});
}

void SetHeroLab(Pane label, const HeroCfg &cfg, int level) {
	HeroItemShow show = HeroTool::HeroConfig2HeroItemShow(cfg);
	show.State = EHeroShowState::Normal;
	show.Level = level;
	show.Reddot = show.GreenArrow = false;
	// The handler keeps the id and the level by value. A tap opens the hero at the level of the
	// record, not at today's.
	HeroTool::SetHeroLabelV2(label, show, [cid = cfg.ID, level] {
		VadoZavu::UIMgr().ShowWindow<HeroInfoPresenter>(Args(EHeroInfoType::Cid, cid, level));
	});
	label.SetVisible("pb", false);
	label.SetVisible("text_pb", false);
}

// A record lists them as id, level, id, level.
void SetHeroes(Pane row, std::string_view list, const std::vector<int> &pairs) {
	std::vector<std::pair<const HeroCfg *, int>> heroes;
	// An odd number at the end has no level and is ignored. Heroes missing from the table are
	// dropped before the list is sized, so {id, level, unknown id, level} fills one label and
	// leaves no gap.
	for (size_t i = 0; i + 1 < pairs.size(); i += 2)
		if (const HeroCfg *cfg = VadoZavu::TableMgr().GetTable<HeroCfg>().Find(pairs[i]))
			heroes.emplace_back(cfg, pairs[i + 1]);
	row.FillList(list, heroes.size(),
				 [heroes](int i, Pane label) { SetHeroLab(label, *heroes[i].first, heroes[i].second); });
}

void RefreshRecord(Pane row, const CombatLog &record, DateTime now) {
	const bool isWon = record.Win == 1;
	row.SetPage("win", isWon);
	row.SetText("text_result",
				isWon ? "[color=#9bd6ff]" + Tr("Q3BattleReport2") : "[color=#e94281]" + Tr("Q3BattleReport3"));
	row.SetText("text_score", fmt::format("{} - {}", record.PlayerHP, record.OpponentHP));
	row.SetText("text_time", AgeText(now - CommonTools::TimeList2Date(record.Time)));

	PlayerManager &player = PlayerManager::Ins();
	// Either may be null, and then the picture gets an empty name.
	const PlayerIconCfg *avatar = player.GetPlayerAvatar(), *frame = player.GetPlayerAvatarFrame();
	row.SetIcon("avatar_player", avatar ? avatar->Icon : "");
	row.SetIcon("frame_player", frame ? frame->Icon : "");
	row.SetText("text_name_player", player.GetPlayerName());
	row.SetText("text_cup_player", fmt::format("{} {}", record.PlayerCup, ChangeText(record.DifCup)));
	SetHeroes(row, "list_player", record.PlayerHeros);

	// The avatar comes first and the frame second. A shorter list leaves the rest blank.
	const std::vector<std::string> &icons = record.OpponentIcons;
	row.SetIcon("avatar_opponent", icons.empty() ? "" : icons[0]);
	row.SetIcon("frame_opponent", icons.size() < 2 ? "" : icons[1]);
	row.SetText("text_name_op", record.OpponentName);
	row.SetText("text_cup_op", std::to_string(record.OpponentCup));
	SetHeroes(row, "list_op", record.OpponentHeros);
}

}

void BattleLogPresenter::OnOpened(const Args &) {
	const std::vector<CombatLog> &records = SimDataManager::Ins().LevelDB().CombatLogs;
	if (records.empty()) {
		JXLiteLog::LogError("没有战斗记录");
		return Close();
	}
	// The callback holds a copy of the records, so a battle stored later doesn't shift the rows.
	// One time is taken for all of them, so their ages agree with each other.
	FillList("list_record", records.size(),
			 [records, now = TimeManager::GetCurDateTime()](int i, Pane row) { RefreshRecord(row, records[i], now); });
}

}
