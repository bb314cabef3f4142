/*
 * Holds the two command tables and the functions their rows point at. Run on a row first asks IsIn
 * whether the row's scope fits the current scene, then calls its action; an input command's text
 * goes through ReadNumbers in between, and its action may still refuse the numbers. The actions
 * work on shared managers, the running battle or the engine's preferences. Those of the battle
 * rely on the scope check, since they reach for the battle without a test of their own.
 */
#include "account/developer/gm_commands.h"

#include <charconv>

#include "account/developer/gm_tools.h"
#include "account/developer/gm_window.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "battle/systems/selected_system.h"
#include "battle/systems/turn_system.h"
#include "battle/systems/ui_system.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"
#include "framework/utility/id_factory.h"
#include "hub/greetings/func_push_manager.h"
#include "hub/main_scene.h"
#include "player/equipment/equip_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/time/time_manager.h"
#include "player/tools/chapter_tools.h"
#include "player/tools/desktop_tools.h"
#include "player/tools/random_tools.h"
#include "player/tools/world_tools.h"
#include "services/adverts/is_sdk.h"
#include "services/analytics/change_reasons.h"
#include "services/platform/jxg_sdk.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

using Numbers = GMInputCommand::Numbers;
using TAEvents::NewResChangeReason::GMItemAdd;

constexpr size_t EquipmentPieces = 5;
constexpr int UsualItemCount = 100, AddedSilver = 100, AddedExperience = 50;
constexpr int MostRolls = 1000; // each is made on its own, so a slip of the finger could hang the game

template <class Row> const Table<Row> &Rows() {
	return VadoZavu::TableMgr().GetTable<Row>();
}

// Battle asks for the scene and for a GameManager, because the battle's actions dereference that
// pointer. Hub means the City scene, so a Hub command is refused during a battle.
bool IsIn(GMScope scope) {
	using enum CommonDefine::ESceneType;
	if (scope == GMScope::Battle)
		return CommonTools::GetCurScene() == Battle && DOvid::GameManager::Ins();
	return scope == GMScope::Anywhere || CommonTools::GetCurScene() == City;
}

// What the player owns

void Grant(int id, int count) {
	// Half the root size is the middle of the screen: a root of 1080 by 1920 gives (540, 960).
	const engine::Vec2 middle = Game::Current().engine.screen.RootSize() / 2.f;
	SimDataManager::Ins().ChangeResItemNum(id, count, GMItemAdd, {.isFly = true, .uiPos = middle});
}

void AddGold() {
	Grant(GameConfig::Gold, GameConfig::GMcode::AddedGoldNum);
}

void AddDiamonds() {
	Grant(GameConfig::Diamond, GameConfig::GMcode::AddedDiamondNum);
}

// The number is a template argument because a table row holds a plain function pointer without
// parameters. It is assigned, not added: two presses for 10 write 10 twice, not 20. It is stored
// before PopViews, so that whatever appears there can already read it.
template <int Trophies> void SetPendingTrophies() {
	PlayerManager::Ins().PlayerData.CupAddNum = Trophies;
	FuncPushManager::Ins().PopViews();
}

void AddResources() {
	// The row itself may run anywhere, so the hub is asked for here, entry by entry: elsewhere the
	// loop grants nothing. Ids without a row in ItemsCfg are passed over.
	for (const auto &[id, count] : GameConfig::GMcode::ResList)
		if (IsIn(GMScope::Hub) && Rows<ItemsCfg>().Find(id))
			Grant(id, count);
}

void AddEquipment() {
	std::vector<int> ids;
	for (const EquipCfg &row : Rows<EquipCfg>())
		ids.push_back(row.ID);
	// Shuffling the ids and keeping the front picks different rows at random.
	CommonTools::Shuffle(ids);
	// The smaller size matters: with a table of 3 rows, a plain resize to 5 would append two
	// zeros, and CreateEquip would be called with them.
	ids.resize(std::min(ids.size(), EquipmentPieces));
	for (const int id : ids)
		EquipSystemManager::Ins().CreateEquip(id);
}

// "100001" grants 100 of the item and "100001-7" grants 7. The limit of 1000 holds just for the
// RandomDrop type; other items take whatever count was typed.
bool AddItem(Numbers numbers) {
	const int count = numbers.count.value_or(UsualItemCount);
	const ItemsCfg *item = Rows<ItemsCfg>().Find(numbers.first);
	if (!item || (item->Type == static_cast<int>(GameConfig::ResourceType::RandomDrop) && count > MostRolls))
		return false;
	Grant(item->ID, count);
	return true;
}

// Without a second number the bag is rolled once; 1000 rolls are accepted, 1001 are not. The bag's
// id is a column of DropCfg and not what Find looks up, so the table is searched for a row that
// carries it.
bool RollDropBag(Numbers numbers) {
	const int rolls = numbers.count.value_or(1);
	if (rolls > MostRolls || std::ranges::count(Rows<DropCfg>(), numbers.first, &DropCfg::DropBagId) == 0)
		return false;
	RewardPopPresenter::Show(RewardTools::GetRewardsByBagIDNew(numbers.first, GMItemAdd, rolls, true));
	return true;
}

// 0 puts the campaign back to its beginning.
bool PassLevel(Numbers numbers) {
	// A second number has no meaning here, so "12-3" is refused as a whole. 0 skips the lookup, as
	// it needs no row.
	if (numbers.count || (numbers.first != 0 && !Rows<XLevelCfg>().Find(numbers.first)))
		return false;
	LevelData &campaign = SimDataManager::Ins().LevelDB();
	// Passing level 12 stores 13, and 0 stores 1.
	campaign.CurrentLevel = numbers.first + 1;
	PlayerManager::Ins().UpdateAvatorUnlockState();
	// Asked for after CurrentLevel has changed, so that a chapter worked out from the level is the
	// new one.
	campaign.CurrentChapterLevel = CommonTools::GetCurChapter();
	// This can take the scene away from under the developer's window, which is why GMPresenter
	// asks HasVanished after a command.
	VadoZavu::SceneMgr().LoadScene<MainScene>();
	return true;
}

void Wipe() {
	SimDataManager::Ins().CleanAllData();
}

// The battle

DOvid::BaseBattle &Battle() {
	// Ins() may be null outside a battle. The callers are actions of rows with the Battle scope,
	// for which IsIn has just seen it set.
	return DOvid::GameManager::Ins()->Battle();
}

// Both arguments are of one type, so the compiler won't notice them swapped: first the state to
// enter, then the outcome.
template <DOvid::EBattleState Result> void EndBattle() {
	Battle().GetSystem<DOvid::TurnSystem>().SetTurnState(DOvid::EBattleState::End, Result);
}

void AddSilver() {
	Battle().Entities().Player().AddSilverCoin(AddedSilver);
}

void AddExperience() {
	Battle().Entities().Player().ChangeUpgradeExp(AddedExperience);
}

// The second number is its level. Under an open choice the skills follow when that ends.
bool AddBattleItem(Numbers numbers) {
	const BattleItemsCfg *row = Rows<BattleItemsCfg>().Find(numbers.first);
	const int level = numbers.count.value_or(1);
	if (!row || level > DOvid::DOvidConfig::ItemMaxLevel)
		return false;
	// Read once, before SelectSkillBegin can change the speed state: both tests below must agree,
	// or a Begin would lack its End.
	const bool isRunning = Battle().Game().GetCurTimeSpeedState() != DOvid::TimeSpeedState::Pause;
	if (isRunning)
		Battle().SelectSkillBegin();
	Battle().GetSystem<DOvid::SelectedSystem>().CreatNewSelectItem(row->ID, level, IdFactory::NewGuid(),
																   DOvid::EBattleItemType{row->Type});
	if (isRunning)
		Battle().SelectSkillEnd();
	Battle().GetSystem<DOvid::UISystem>().RefreshEquipList();
	return true;
}

// Switches

bool IsLocalTime() {
	return Game::Current().engine.preferences.GetInt(TimeManager::IsLocalTimeKey) == 1;
}

void SwitchClock() {
	// A stored 1 means local time and anything else the server's, so the switch writes 0 or 1.
	Game::Current().engine.preferences.SetInt(TimeManager::IsLocalTimeKey, IsLocalTime() ? 0 : 1);
	// Comes after the write, so that the call meets the new setting.
	TimeManager::GetServerSceonds();
}

std::string_view ClockPosition() {
	return IsLocalTime() ? "本地" : "服务器";
}

// Default is left alone. The window turns it into Open when it opens, so from its button the
// switch moves between Open and Close.
void SwitchAdvertSkip() {
	using enum GMSkipAdState;
	GMSkipAdState &state = GMTools::Ins().GMSkipAdState;
	if (state != Default)
		state = state == Open ? Close : Open;
}

// Default reads as off, the same as Close.
std::string_view AdvertSkipPosition() {
	return GMTools::Ins().GMSkipAdState == GMSkipAdState::Open ? "开" : "关";
}

// A command can be run by name while the window isn't there; then there is nothing to toggle.
void SwitchDps() {
	if (auto *window = VadoZavu::UIMgr().GetWindow<GMPresenter>())
		window->SetVisible("text_dps", !window->Child("text_dps").IsVisible());
}

// The tables

using Group = GMCommand::Group;
// Names for closesPanel, so that a row doesn't end in a bare true or false.
constexpr bool Closes = true, Stays = false;

// clang-format off
constexpr GMCommand Commands[] = {
	{"gold",          "增加金币",         Group::Player,   GMScope::Hub,      Stays,  AddGold},
	{"diamonds",      "增加钻石",         Group::Player,   GMScope::Hub,      Stays,  AddDiamonds},
	{"trophies-10",   "增加奖杯10",       Group::Player,   GMScope::Anywhere, Closes, SetPendingTrophies<10>},
	{"trophies-220",  "增加奖杯220",      Group::Player,   GMScope::Anywhere, Closes, SetPendingTrophies<220>},
	{"trophies-1000", "增加奖杯1000",     Group::Player,   GMScope::Anywhere, Closes, SetPendingTrophies<1000>},
	{"resources",     "增加资源",         Group::Player,   GMScope::Anywhere, Closes, AddResources},
	{"equipment",     "增加装备",         Group::Player,   GMScope::Hub,      Stays,  AddEquipment},
	{"clock",         "时间切换",         Group::Player,   GMScope::Anywhere, Stays,  SwitchClock, ClockPosition},
	{"win",           "战斗成功",         Group::Battle,   GMScope::Battle,   Closes, EndBattle<DOvid::EBattleState::Win>},
	{"lose",          "战斗失败",         Group::Battle,   GMScope::Battle,   Closes, EndBattle<DOvid::EBattleState::Lose>},
	{"silver",        "战斗加100银币",    Group::Battle,   GMScope::Battle,   Stays,  AddSilver},
	{"experience",    "战斗加经验50",     Group::Battle,   GMScope::Battle,   Stays,  AddExperience},
	{"dps",           "DPS显隐",          Group::Battle,   GMScope::Anywhere, Stays,  SwitchDps},
	{"unbeatable",    "无敌开关",         Group::Battle,   GMScope::Battle,   Stays,  [] {}}, // no battle has such a switch
	{"advert-tests",  "广告集成测试助手", Group::Platform, GMScope::Anywhere, Closes, ISSDK::LaunchTestSuite},
	{"redeliver",     "主动补单",         Group::Platform, GMScope::Anywhere, Closes, JXGSDK::ReplenishmentOrder},
	{"skip-adverts",  "跳过广告",         Group::Platform, GMScope::Anywhere, Stays,  SwitchAdvertSkip, AdvertSkipPosition},
	{"store",         "跳转应用市场",     Group::Platform, GMScope::Anywhere, Stays,  CommonTools::OpenStorePage},
	{"wipe",          "清除数据",         Group::Danger,   GMScope::Anywhere, Closes, Wipe},
};

// The second and third columns must match children of the window, where GMPresenter::OnCreated
// ties each button to its input. The compiler can't check these names.
constexpr GMInputCommand InputCommands[] = {
	{"battle-item", "input_randomchoose", "btn_addSkill", GMScope::Battle,   Stays,  AddBattleItem},
	{"level",       "input_level",        "btn_passLv",   GMScope::Hub,      Closes, PassLevel},
	{"drop",        "input_drop",         "btn_getDrop",  GMScope::Hub,      Closes, RollDropBag},
	{"item",        "input_item",         "btn_addItem",  GMScope::Anywhere, Stays,  AddItem},
};
// clang-format on

std::optional<int> ReadWhole(std::string_view text) {
	int number = 0;
	// from_chars stops at the first character that doesn't fit, so the end is compared as well:
	// "12a" is refused. An empty text, a leading space or a number too large for an int gives
	// nothing either.
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
	return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

// Splits at the first dash: "100001-7" gives 100001 and 7, while "100001-" and "100001-0" are
// refused. "-5" fails too, as nothing stands before its dash, so the first number is never
// negative.
std::optional<Numbers> ReadNumbers(std::string_view text) {
	const size_t dash = text.find('-');
	const std::optional<int> first = ReadWhole(text.substr(0, dash));
	if (!first || dash == text.npos)
		return first ? std::optional(Numbers{*first}) : std::nullopt;
	const std::optional<int> count = ReadWhole(text.substr(dash + 1));
	// An empty optional compares as less than 0, so this one test refuses both an unreadable count
	// and one below 1.
	return count > 0 ? std::optional(Numbers{*first, count}) : std::nullopt;
}

}

// The rows live as long as the program, so the window's click handlers may keep references to
// them.
std::span<const GMCommand> GMCommand::All() {
	return Commands;
}

bool GMCommand::Run() const {
	if (!IsIn(scope))
		return false;
	// Called without a null check, so each row has to name an action.
	action();
	return true;
}

std::span<const GMInputCommand> GMInputCommand::All() {
	return InputCommands;
}

bool GMInputCommand::Run(std::string_view text) const {
	if (!IsIn(scope))
		return false;
	const std::optional<Numbers> numbers = ReadNumbers(text);
	if (numbers && action(*numbers))
		return true;
	// Reached by an unreadable text and by numbers the action refused. A command out of its scope
	// has returned before this, without a word in the log.
	JXLiteLog::LogWarning("The developer's command \"", name, "\" ignores \"", text, "\"");
	return false;
}

}
