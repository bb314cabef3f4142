// Opens the battle's windows that no play opens. What they answer goes to the log.
#include "battle/captain/skill_selection_manager.h"
#include "battle/captain/skill_selection_window.h"
#include "battle/emulator/skill_emulator_window.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/opponent/opponent_system.h"
#include "battle/opponent/two_camps.h"
#include "battle/rounds/battle_report_window.h"
#include "battle/rounds/x_banner_window.h"
#include "battle/rounds/x_booty_selection_window.h"
#include "battle/rounds/x_detail_window.h"
#include "battle/rounds/x_match_loading_window.h"
#include "battle/rounds/x_wave_settlement_window.h"
#include "data/records/heroes/hero_system_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "tests/journeys/runner/battle_steps.h"
#include "ui/ui_manager.h"

using namespace DOvid;
using namespace JXLite;
using engine::TextLine;

namespace journeys {
namespace {

int NumberOrZero(const TextLine &line, size_t word) {
	return static_cast<int>(engine::ParseNumber(line.Word(word)).value_or(0));
}

// `wake captain 2 more=1`: two offers, of two picks each
void Captain(MainBattle &battle, const TextLine &line) {
	battle.Entities().Player().MoreSelect = static_cast<int>(line.Number("more"));
	SkillSelectionManager::Of(battle).Upgrade(NumberOrZero(line, 2));
}

// `wake stars 1 0 9`: the star that flashes on each of the captain's open offers
void Stars(MainBattle &, const TextLine &line) {
	auto *window = VadoZavu::UIMgr().GetWindow<SkillSelectionPresenter>();
	if (!window)
		throw Surprise("the captain offers nothing");
	window->PlayStarAnim(std::array{NumberOrZero(line, 2), NumberOrZero(line, 3), NumberOrZero(line, 4)});
}

void Match(MainBattle &, const TextLine &) {
	const XMatchLoadingPresenter::Callback tell = [](const Main::OpponentMatchData &opponent) {
		engine::LogInfo("matched with {}", opponent.uname);
	};
	VadoZavu::UIMgr().ShowWindow<XMatchLoadingPresenter>(Args("m7", 4, 1, tell));
}

// `wake banner 0 2 hurt`
void Banner(MainBattle &, const TextLine &line) {
	VadoZavu::UIMgr().ShowWindow<XBannerPresenter>(
		Args(NumberOrZero(line, 2), NumberOrZero(line, 3), line.Flag("hurt")));
}

// `wake awakening "Wick"`: the open banner tells of that instead
void Awakening(MainBattle &, const TextLine &line) {
	auto *banner = VadoZavu::UIMgr().GetWindow<XBannerPresenter>();
	if (!banner)
		throw Surprise("no banner is open");
	banner->SetWakeBanner("icon-star", line.text.value_or(""), "Awakened", "Attack +20 %", "Health +20 %");
}

// `wake booty 5`: out of the table's first five cards
void Booty(MainBattle &, const TextLine &line) {
	const XBootySelectionPresenter::Callback tell = [](const XBootySelectionPresenter::Cards &cards) {
		engine::LogInfo("booty of {} cards", cards.size());
	};
	auto &pool = VadoZavu::UIMgr().ShowWindow<XBootySelectionPresenter>(Args(tell)).Pool;
	pool.clear();
	for (const Main::CardCfg &card : VadoZavu::TableMgr().GetTable<Main::CardCfg>())
		if (std::ssize(pool) < NumberOrZero(line, 2))
			pool.push_back(&card);
}

// `wake detail 17=100,12.5 9=1500`: attributes with their base and their value
void Detail(MainBattle &, const TextLine &line) {
	std::vector<AttrStruct> attributes;
	for (const auto &[id, values] : line.values) {
		const auto *row = VadoZavu::TableMgr().GetTableData<Main::AttributeCfg>(std::stoi(id));
		const Vec2 numbers = line.Pair(id);
		attributes.push_back({AttrType{row->ID}, row, row->Icon, row->Key, row->Key, numbers.x, numbers.y});
	}
	VadoZavu::UIMgr().ShowWindow<XDetailPresenter>(Args(attributes));
}

// `wake waves won 3 2`: of three rounds two are won, the last among them
void Waves(MainBattle &, const TextLine &line) {
	const Args args(line.Word(2) == "won", NumberOrZero(line, 3), NumberOrZero(line, 4));
	VadoZavu::UIMgr().ShowWindow<XWaveSettlementPresenter>(args);
}

// `wake report won "Tallow"`: against this opponent, or nobody
void Report(MainBattle &battle, const TextLine &line) {
	using enum EBattleState;
	const EBattleState result = line.Flag("won") ? Win : line.Flag("lost") ? Lose : End;
	auto &window = VadoZavu::UIMgr().ShowWindow<BattleReportPresenter>(Args(result, CombatType::Main));
	if (!line.text)
		return;
	TwoCamps &camps = TwoCamps::Of(battle);
	camps.OpponentName = *line.text;
	camps.OpponentAvatarId = 1002;
	camps.OpponentFrameId = 2001;
	camps.OpponentCup = 1280;
	const OpponentSystem &opponent = battle.GetSystem<OpponentSystem>();
	window.SetListView(opponent.InitLocalAI(), opponent.InitFirstMatchHeroPool());
}

void Relive(MainBattle &battle, const TextLine &) {
	battle.OnHeroDeath();
}

void Emulator(MainBattle &, const TextLine &) {
	VadoZavu::UIMgr().ShowWindow<SkillEmulatorPresenter>();
}

}

void AddSleeperSteps(Steps &steps) {
	steps["wake"] = [](Player &player, const TextLine &line) {
		const std::map<std::string, void (*)(MainBattle &, const TextLine &)> sleepers{
			{"relive", Relive},		{"captain", Captain}, {"match", Match},		   {"banner", Banner},
			{"booty", Booty},		{"detail", Detail},	  {"waves", Waves},		   {"report", Report},
			{"emulator", Emulator}, {"stars", Stars},	  {"awakening", Awakening}};
		if (!sleepers.contains(line.Word(1)))
			throw Surprise("nothing of the name " + line.Word(1) + " sleeps");
		sleepers.at(line.Word(1))(BattleOf(player), line);
	};
}

}
