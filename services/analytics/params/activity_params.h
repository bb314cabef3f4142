// What analytics events say about tasks, passes and festivals.
#pragma once

#include <string>
#include <vector>

#include <boost/describe/class.hpp>

namespace JXLite::TAParams {

// Plain records that carry the parameters of activity events. Each struct is followed by a
// BOOST_DESCRIBE_STRUCT that lists its members, through which generic code can walk them by name.
// Numbers start at 0, strings and lists empty, so a caller sets only what it has.
struct ActiveTemplate02_draw {
	int draw_type = 0, draw_total = 0;
	std::vector<int> draw_result;
	int draw_loop = 0, dragon_wave = 0;
};
// The empty parentheses say that there are no base classes. A field added to the struct but not to
// this list still compiles, yet reflection does not see it.
BOOST_DESCRIBE_STRUCT(ActiveTemplate02_draw, (), (draw_type, draw_total, draw_result, draw_loop, dragon_wave))

struct ActiveTemplate02_total_draw {
	int loop_total = 0, reward_stage = 0;
};
BOOST_DESCRIBE_STRUCT(ActiveTemplate02_total_draw, (), (loop_total, reward_stage))

struct ArenaseasonpassLevelChange {
	int arenaseasonpass_level_change_type = 0, arenaseasonpass_level = 0, arenaseason_id = 0;
};
BOOST_DESCRIBE_STRUCT(ArenaseasonpassLevelChange, (),
					  (arenaseasonpass_level_change_type, arenaseasonpass_level, arenaseason_id))

struct ArenaseasonpassExpChange {
	// The same three fields as ArenaseasonpassLevelChange, in the same order, with the experience
	// added at the end.
	int arenaseasonpass_level_change_type = 0, arenaseasonpass_level = 0, arenaseason_id = 0, arenaseasonpass_exp = 0;
};
BOOST_DESCRIBE_STRUCT(ArenaseasonpassExpChange, (),
					  (arenaseasonpass_level_change_type, arenaseasonpass_level, arenaseason_id, arenaseasonpass_exp))

struct CheckInReward {
	// Stands before CheckIn because that holds a vector of it, and is described itself so that
	// reflection can go down into the list's elements.
	int resource_id = 0, resource_num = 0;
};
BOOST_DESCRIBE_STRUCT(CheckInReward, (), (resource_id, resource_num))

struct CheckIn {
	int checkin_type = 0, checkin_day = 0, checkin_loop = 0;
	std::vector<CheckInReward> checkin_reward;
};
BOOST_DESCRIBE_STRUCT(CheckIn, (), (checkin_type, checkin_day, checkin_loop, checkin_reward))

struct CompleteActivityReward {
	int activ_stage = 0;
	std::string activ_type;
};
BOOST_DESCRIBE_STRUCT(CompleteActivityReward, (), (activ_stage, activ_type))

struct CompleteTask {
	int task_id = 0;
};
BOOST_DESCRIBE_STRUCT(CompleteTask, (), (task_id))

struct DragonTreasureReward {
	// Laid out like CheckInReward but a type of its own, so a field added to one does not appear
	// in the other.
	int resource_id = 0, resource_num = 0;
};
BOOST_DESCRIBE_STRUCT(DragonTreasureReward, (), (resource_id, resource_num))

struct DragonTreasureDraw {
	int draw_type = 0, draw_total = 0;
	std::vector<DragonTreasureReward> draw_reward;
	int draw_luck = 0, dragon_crystal = 0;
};
BOOST_DESCRIBE_STRUCT(DragonTreasureDraw, (), (draw_type, draw_total, draw_reward, draw_luck, dragon_crystal))

struct DragonTreasureExchange {
	// Four ints in a row: braces without names fill them in this order, and the compiler would not
	// notice two that are swapped.
	int exchange_item = 0, dragon_crystal_bfo = 0, dragon_crystal_use = 0, dragon_crystal_aft = 0;
};
BOOST_DESCRIBE_STRUCT(DragonTreasureExchange, (),
					  (exchange_item, dragon_crystal_bfo, dragon_crystal_use, dragon_crystal_aft))

struct DragonTreasureTotalDraw {
	int draw_total = 0, reward_stage = 0;
};
BOOST_DESCRIBE_STRUCT(DragonTreasureTotalDraw, (), (draw_total, reward_stage))

struct SeasonPassLevel {
	int season_pass_lv = 0;
};
BOOST_DESCRIBE_STRUCT(SeasonPassLevel, (), (season_pass_lv))

struct Task7DayActivity {
	int task7day_activity_num = 0, task7day_daylock = 0;
};
BOOST_DESCRIBE_STRUCT(Task7DayActivity, (), (task7day_activity_num, task7day_daylock))

struct Task7DayReward {
	int resource_id = 0, resource_num = 0;
};
BOOST_DESCRIBE_STRUCT(Task7DayReward, (), (resource_id, resource_num))

struct Task7DayBox {
	int task7day_box_step = 0, task7day_daylock = 0;
	// The elements are described above, so the list can be walked down to each resource_id and
	// resource_num.
	std::vector<Task7DayReward> task7day_reward;
};
BOOST_DESCRIBE_STRUCT(Task7DayBox, (), (task7day_box_step, task7day_daylock, task7day_reward))

struct Task7DayBuy {
	int task7day_giftpack_id = 0;
};
BOOST_DESCRIBE_STRUCT(Task7DayBuy, (), (task7day_giftpack_id))

struct Task7DayFinish {
	int task7day_task_id = 0, task7day_daylock = 0;
};
BOOST_DESCRIBE_STRUCT(Task7DayFinish, (), (task7day_task_id, task7day_daylock))

}
