// What analytics events say about battles, duels and their rewards.
#pragma once

#include <string>
#include <vector>

#include <boost/describe/class.hpp>

namespace JXLite::TAParams {

// Plain records for the parameters of battle events, from single turns up to whole results and the
// rewards they bring. Each struct is paired with a BOOST_DESCRIBE_STRUCT, which makes its members
// visible to generic code under their exact names. The small records come before the results that
// hold lists of them. A new field has to be added twice, in the struct and in its description.
struct FightWaveTime {
	int wave = 0, time = 0;
};
BOOST_DESCRIBE_STRUCT(FightWaveTime, (), (wave, time))

struct RankReward {
	// Shared by AutoChessResult, LevelChallengeResult and RankBattleResult, so a field added here
	// shows up in the reward lists of all three.
	std::string resource_type;
	int resource_id = 0, resource_num = 0;
};
BOOST_DESCRIBE_STRUCT(RankReward, (), (resource_type, resource_id, resource_num))

struct AutoChessResult {
	int autochess_time = 0, autochess_count = 0, autochess_result = 0, autochess_cup = 0, autochess_score = 0,
		double_score_time = 0, autochess_id = 0;
	std::vector<int> player_hero, AiPara_list, Ai_hero_list, Ai_captain_list, player_captain_skill_turn,
		Ai_captain_skill_turn;
	// One element per entry, each with its own wave and time, rather than two parallel lists that
	// could differ in length.
	std::vector<FightWaveTime> fight_wave_time;
	std::vector<RankReward> rank_reward;
};
// Reflection takes each name as it is spelled, so the capitals in AiPara_list or Ai_hero_list are
// part of what a reader of the description gets. Renaming a field changes that name too.
BOOST_DESCRIBE_STRUCT(AutoChessResult, (),
					  (autochess_time, autochess_count, autochess_result, autochess_cup, autochess_score,
					   double_score_time, autochess_id, player_hero, AiPara_list, Ai_hero_list, Ai_captain_list,
					   player_captain_skill_turn, Ai_captain_skill_turn, fight_wave_time, rank_reward))

struct AutoChessTurnResult {
	int round_num = 0, player_captain_level = 0, opponent_captain_level = 0;
	// Unlike RankTurnResult, this has a round_result list and no hit points, so the two cannot
	// stand in for each other.
	std::vector<int> round_result, player_hero_list, opponent_hero_list, player_monster_list, opponent_monster_list;
};
BOOST_DESCRIBE_STRUCT(AutoChessTurnResult, (),
					  (round_num, player_captain_level, opponent_captain_level, round_result, player_hero_list,
					   opponent_hero_list, player_monster_list, opponent_monster_list))

struct BoxTower {
	// The number comes first here and the type second, while FightTowerBoxNum has them the other
	// way round. Braces of {5, 1} mean number 5 and type 1 here, but type 5 and number 1 there.
	int box_tower_num = 0, box_tower_type = 0;
};
BOOST_DESCRIBE_STRUCT(BoxTower, (), (box_tower_num, box_tower_type))

struct CaptainLevelUp {
	int battle_mode = 0, captain_level = 0, captain_up_price = 0, round_num = 0, ai_captain_level = 0;
	// Five lists of the same type in a row: initialised by position, two swapped ones would still
	// compile, so naming the fields is the surer way.
	std::vector<int> ai_captain_up_skill_list, captain_up_skill, captain_up_skill_list, player_hero_list,
		opponent_hero_list;
};
BOOST_DESCRIBE_STRUCT(CaptainLevelUp, (),
					  (battle_mode, captain_level, captain_up_price, round_num, ai_captain_level,
					   ai_captain_up_skill_list, captain_up_skill, captain_up_skill_list, player_hero_list,
					   opponent_hero_list))

struct ChallengeLevelupChoose {
	// The first seven fields, up to hero_hp, are the same in the four Challenge...Choose structs.
	// They share no base, so a change to this common part has to be made in each of them and in
	// each description.
	std::string level_type;
	int chapter_id = 0, level_wave = 0;
	std::vector<int> battle_item_list;
	int battle_silver = 0, fight_level = 0, hero_hp = 0;
	std::vector<int> refresh_result;
	// A single number beside the refresh_result list; the other three Choose structs have no such
	// field.
	int choose_result = 0;
};
BOOST_DESCRIBE_STRUCT(ChallengeLevelupChoose, (),
					  (level_type, chapter_id, level_wave, battle_item_list, battle_silver, fight_level, hero_hp,
					   refresh_result, choose_result))

struct ChallengeFissionChoose {
	std::string level_type;
	int chapter_id = 0, level_wave = 0;
	std::vector<int> battle_item_list;
	// The one extra number here, fission_type, stands between the common part and the result list,
	// so positional braces need it before the list.
	int battle_silver = 0, fight_level = 0, hero_hp = 0, fission_type = 0;
	std::vector<int> fission_result;
};
BOOST_DESCRIBE_STRUCT(ChallengeFissionChoose, (),
					  (level_type, chapter_id, level_wave, battle_item_list, battle_silver, fight_level, hero_hp,
					   fission_type, fission_result))

struct ChallengeEvolutionChoose {
	std::string level_type;
	int chapter_id = 0, level_wave = 0;
	std::vector<int> battle_item_list;
	int battle_silver = 0, fight_level = 0, hero_hp = 0;
	// Differs from ChallengeMixChoose only in the name of this last list.
	std::vector<int> evolution_result;
};
BOOST_DESCRIBE_STRUCT(ChallengeEvolutionChoose, (),
					  (level_type, chapter_id, level_wave, battle_item_list, battle_silver, fight_level, hero_hp,
					   evolution_result))

struct ChallengeMixChoose {
	std::string level_type;
	int chapter_id = 0, level_wave = 0;
	std::vector<int> battle_item_list;
	int battle_silver = 0, fight_level = 0, hero_hp = 0;
	std::vector<int> mix_result;
};
BOOST_DESCRIBE_STRUCT(ChallengeMixChoose, (),
					  (level_type, chapter_id, level_wave, battle_item_list, battle_silver, fight_level, hero_hp,
					   mix_result))

struct FightDayStart {
	// The three lists stand between the difficulty and the other numbers. Designated initialisers
	// must keep this order, or the code does not compile.
	int fight_day_difficulty = 0;
	std::vector<int> fight_day_buff, fight_day_monster, hero_combination;
	int fight_day_times = 0, fight_day_mainlevel = 0, fight_day_highwave = 0;
};
BOOST_DESCRIBE_STRUCT(FightDayStart, (),
					  (fight_day_difficulty, fight_day_buff, fight_day_monster, hero_combination, fight_day_times,
					   fight_day_mainlevel, fight_day_highwave))

struct FightTowerBoxNum {
	int box_tower_type = 0, box_tower_num = 0;
};
BOOST_DESCRIBE_STRUCT(FightTowerBoxNum, (), (box_tower_type, box_tower_num))

struct LevelChallengeResult {
	std::string level_type;
	// The spelling challenge_numb is the name that reflection gives out, so correcting it would
	// alter the described name as well.
	int chapter_id = 0, challenge_numb = 0, chapter_result = 0, level_floor = 0;
	std::vector<int> battle_item_list;
	int battle_time = 0;
	std::vector<RankReward> challenge_reward;
};
BOOST_DESCRIBE_STRUCT(LevelChallengeResult, (),
					  (level_type, chapter_id, challenge_numb, chapter_result, level_floor, battle_item_list,
					   battle_time, challenge_reward))

struct PvPRankReward {
	// Has the fields of RankReward but is a separate type; the rank_reward list of
	// RankBattleResult takes RankReward, and the two do not convert into each other.
	std::string resource_type;
	int resource_id = 0, resource_num = 0;
};
BOOST_DESCRIBE_STRUCT(PvPRankReward, (), (resource_type, resource_id, resource_num))

struct RankBattleResult {
	int rank_time = 0, player_rank_count = 0, rank_result = 0, player_cup = 0, opponent_cup = 0;
	std::vector<int> player_hero, opponent_hero, player_captain_skill_turn, opponent_captain_skill_turn;
	std::vector<FightWaveTime> fight_wave_time;
	std::vector<RankReward> rank_reward;
	std::vector<int> ai_captain_up_skill_list, captain_up_skill_list;
	// These two come after all the lists, so designated initialisers must name them last.
	int arenaseason_id = 0, ranktype = 0;
};
BOOST_DESCRIBE_STRUCT(RankBattleResult, (),
					  (rank_time, player_rank_count, rank_result, player_cup, opponent_cup, player_hero, opponent_hero,
					   player_captain_skill_turn, opponent_captain_skill_turn, fight_wave_time, rank_reward,
					   ai_captain_up_skill_list, captain_up_skill_list, arenaseason_id, ranktype))

struct RankboxGet {
	int rankbox_id = 0, rankbox_UnlockTime = 0, rankbox_num = 0;
};
BOOST_DESCRIBE_STRUCT(RankboxGet, (), (rankbox_id, rankbox_UnlockTime, rankbox_num))

struct RankboxReward {
	// Declared and described ahead of RankboxOpen, whose rankbox_reward is a list of these.
	std::string resource_type;
	int resource_id = 0, resource_num = 0;
};
BOOST_DESCRIBE_STRUCT(RankboxReward, (), (resource_type, resource_id, resource_num))

struct RankboxOpen {
	int rankbox_id = 0, rankbox_num = 0;
	std::vector<RankboxReward> rankbox_reward;
	int rankbox_ad_num = 0, rankbox_diamond_num = 0;
};
BOOST_DESCRIBE_STRUCT(RankboxOpen, (), (rankbox_id, rankbox_num, rankbox_reward, rankbox_ad_num, rankbox_diamond_num))

struct RankMatch {
	int player_rank_count = 0, player_cup = 0, opponent_cup = 0, mapid = 0, monster_summon_type = 0;
	std::vector<int> player_hero, opponent_hero;
	// Adds arenarank_id, which RankBattleResult lacks; arenaseason_id and ranktype appear in both.
	int arenarank_id = 0, arenaseason_id = 0, ranktype = 0;
};
BOOST_DESCRIBE_STRUCT(RankMatch, (),
					  (player_rank_count, player_cup, opponent_cup, mapid, monster_summon_type, player_hero,
					   opponent_hero, arenarank_id, arenaseason_id, ranktype))

struct RankTurnResult {
	// Holds the hit points and captain levels of both sides as single numbers, and the heroes and
	// monsters as lists that start empty.
	int round_num = 0, player_hp = 0, opponent_hp = 0, player_captain_level = 0, opponent_captain_level = 0;
	std::vector<int> player_hero_list, opponent_hero_list, player_monster_list, opponent_monster_list;
};
BOOST_DESCRIBE_STRUCT(RankTurnResult, (),
					  (round_num, player_hp, opponent_hp, player_captain_level, opponent_captain_level,
					   player_hero_list, opponent_hero_list, player_monster_list, opponent_monster_list))

struct StartChallengeChapter {
	std::string level_type;
	int chapter_id = 0, tickets_remaining = 0;
};
BOOST_DESCRIBE_STRUCT(StartChallengeChapter, (), (level_type, chapter_id, tickets_remaining))

struct TowerBoxReward {
	// resource_type comes last here, but first in RankReward and RankboxReward, so braces written
	// by position for those do not fit this one.
	int resource_id = 0, resource_num = 0;
	std::string resource_type;
};
BOOST_DESCRIBE_STRUCT(TowerBoxReward, (), (resource_id, resource_num, resource_type))

}
