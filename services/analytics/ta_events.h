// The names of analytics events. The dashboards know them as they are written here, slips of the pen included.
#pragma once

#include "services/analytics/change_reasons.h"

namespace JXLite::TAEvents {

// Constants for the event names that are passed to TASDK::Track, so that a slip at a call is a
// compile error instead of a new event. The text on the right is what gets sent, while renaming a
// constant touches the code alone. Many constants share their name with a payload type in
// TAParams, which the separate namespaces allow. As constexpr pointers at namespace scope they
// have internal linkage, so several sources can include them without a clash; compare them as
// text, not by address.
constexpr const char *StartGameLoadingStart = "start_game_loading_start";
constexpr const char *StartGameLoadingEnd = "start_game_loading_end";
constexpr const char *SetAdTag = "set_ad_tag";
constexpr const char *AccRegister = "acc_register";
constexpr const char *AccLogin = "acc_login";
constexpr const char *AccLogout = "acc_logout";
constexpr const char *AccountOperation = "account_operation";
constexpr const char *Register = "register";
constexpr const char *NewplayerGuide = "newplayer_guide";
constexpr const char *ScoreType = "score_type";
constexpr const char *SystemUnlock = "system_unlock";
constexpr const char *ButtonClick = "button_click";
constexpr const char *ConnectUs = "connect_us";
constexpr const char *RankTurnResult = "rank_turn_result";
constexpr const char *RankBattleResult = "rank_battle_result";
constexpr const char *RankMatch = "rank_match";
constexpr const char *StartChallengeChapter = "start_challenge_chapter";
constexpr const char *LevelChallengeResult = "level_challenge_result";
constexpr const char *AutoChessResult = "autochess_result";
constexpr const char *AutoChessTurnResult = "autochess_turn_result";
constexpr const char *CompleteTask = "complete_task";
// The text lacks a letter and shortens a word that the constant spells out, so a search for one
// won't find the other.
constexpr const char *CompleteActivityReward = "comlete_activ_reward";
constexpr const char *ShopBox = "shop_box";
constexpr const char *ShopDiamondBox = "shop_diamond_box";
constexpr const char *Task7DayFinish = "task7day_finish";
constexpr const char *Task7DayBuy = "task7day_buy";
constexpr const char *Task7DayActivity = "task7day_activity";
constexpr const char *Task7DayBox = "task7day_box";
constexpr const char *HeroLevel = "hero_level";
// Sent with the same payload type as Recharge, so the event name alone tells the two apart.
constexpr const char *RechargeOrderShipped = "recharge_order_shipped";
constexpr const char *RechargeGetCpOrderId = "recharge_get_cp_order_id";
constexpr const char *Recharge = "recharge";
constexpr const char *RechargePending = "recharge_pending";
constexpr const char *RechargeFail = "recharge_fail";
constexpr const char *CheckIn = "check_in";
constexpr const char *AdGet = "ad_get";
constexpr const char *AdPlaySuccess = "ad_play_success";
constexpr const char *RankboxGet = "rankbox_get";
constexpr const char *RankboxOpen = "rankbox_open";
// This text and the next keep their capitals, unlike the others here. Event names are plain
// strings, and a lower-case copy would be a different one.
constexpr const char *ActiveTemplate02_draw = "ActiveTemplate02_draw";
constexpr const char *ActiveTemplate02_total_draw = "ActiveTemplate02_total_draw";
constexpr const char *SeasonPassLevel = "season_pass_level";
constexpr const char *CaptainLevelUp = "captain_level_up";
constexpr const char *DiamondChange = "diamond_change";
constexpr const char *ArenaseasonpassLevelChange = "arenaseasonpass_level_change";
constexpr const char *ArenaseasonpassExpChange = "arenaseasonpass_exp_change";
constexpr const char *GiftPackPush = "gift_pack_push";
constexpr const char *GiftPackEnd = "gift_pack_end";
constexpr const char *GiftCode = "gift_code";
constexpr const char *ChallengeLevelupChoose = "challenge_levelup_choose";
constexpr const char *ChallengeFissionChoose = "challenge_fission_choose";
constexpr const char *ChallengeEvolutionChoose = "challenge_evolution_choose";
constexpr const char *ChallengeMixChoose = "challenge_mix_choose";

}
