#pragma once

#include "data/game_config.h"
#include "data/items_struct.h"
#include "engine/core/geometry.h"
#include "framework/base_manager.h"

#include <string_view>
#include <vector>

namespace Main {

class ItemsData;
class LevelData;

// How a change of a count is shown: `{.isFly = true, .uiPos = button}`.
struct ItemShow {
	bool isFly = false;		  // icons fly to the counter, which changes when they land
	engine::Vec2 uiPos{0, 0}; // from here, in root units
	bool isUpSpring = false;
	bool isShowSeniorReward = true; // a rare thing gets its showcase
};

// The one door to what the player owns. Every count is read and changed here, because a change is more than a number:
// boxes open, experience raises the level, tasks hear of it, and counters follow. A reason names the change for
// analytics.
//
//	if (items.ConsumeResItemList({{GameConfig::Diamond, price}}, reason))
//		items.ChangeResItemNum(GameConfig::Gold, 5000, reason, {.isFly = true, .uiPos = button});
class SimDataManager : public BaseManager<SimDataManager> {
public:
	SimDataManager() : BaseManager(16) {}

	void Init() override;
	void OnUpdate() override;

	// What is there
	int GetResItemNum(int itemsID);						   // 0 until the records are loaded
	bool CanAfford(const std::vector<ItemsStruct> &costs); // all together, also where an item is named twice
	std::vector<ItemsStruct> GetAllItems();
	std::vector<ItemsStruct> GetSingleItemByType(GameConfig::ResourceType type);

	// Gains for a number above 0, else spends, and answers the new count; 0 for what isn't kept (boxes, month cards).
	// Spending more than is there does nothing at all.
	int ChangeResItemNum(int itemsID, int num, std::string_view reason, const ItemShow &show = {});
	void AddResItemList(const std::vector<ItemsStruct> &resList, std::string_view reason, const ItemShow &show = {});
	// How features pay: every cost is taken, or none is.
	[[nodiscard]] bool ConsumeResItemList(const std::vector<ItemsStruct> &costs, std::string_view reason);
	bool TicketChanged(int num, std::string_view reason); // false when there aren't so many; gains may pass the limit
	static void DoDiamondChangeTA(int before, int after, std::string_view reason); // the record calls it

	// The player's level
	void OnUpgrade(bool isShowUpgradeView);

	// The campaign
	LevelData &LevelDB();
	int CurSelectedLevelId = 0; // in the hub's campaign window

	// The community's one-time rewards
	bool HasSkipFacebook() const;
	void SetSkipFacebook();
	bool HasSendFeedback() const;
	void SetSendFeedback();

	void CleanAllData(); // for developers: wipes the saves, here and on the server, and ends the game

	// Asleep: the game calls none of these.
	void ChangeTowerBoxNum(int id, int num, std::string_view reason); // the bare count, with nobody told
	bool CheckPlayerLvUpgrade(); // takes the levels that the experience pays for, without the window

private:
	void LoadDB();
	ItemsData &Items();

	int OpenBoxes(const ItemsCfg &box, int num, std::string_view reason, const ItemShow &show);
	int ChangeCount(const ItemsStruct &change, std::string_view reason, const ItemShow &show);
	int Gain(const ItemsStruct &gain, std::string_view reason, const ItemShow &show);
	int Spend(const ItemsStruct &cost, std::string_view reason);
	int AddExp(const ItemsStruct &gain, std::string_view reason, const ItemShow &show);
	bool RaiseLevel(int expItem, std::string_view reason);

	ItemsData *_itemsData = nullptr; // the database's, once loaded
};

}
