#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

namespace Main {
struct BattleItemsCfg;
struct HeroData;
}

namespace DOvid {

class BaseBattle;

enum class EBattleEvent { Attack = 3, Defense = 4 };
enum class ERewardType { Coin = 1, ExtraDamage = 2 };

// One skill of an offer, as its window shows it.
struct SelectableSkill {
	int Id = 0;
	std::string Icon, Bg, Desc, Name;
	std::string Left; // "1/2"
	int Star = 1, MaxStar = 3, StarType = 1;
};

// A picked skill that answers an event, for so many rounds more.
struct EventSkillList {
	EBattleEvent EventType;
	int ID, Round;
};

// The captain's skills: each player's pool of battle items of type 3, how often each was picked, and the offers drawn
// from it. SkillListTool applies a pick. The campaign's level-ups don't come here, so there every count stays 0.
class SkillSelectionManager {
public:
	using Picks = std::map<int, int>; // how often, by item
	using Offer = std::vector<SelectableSkill>;

	explicit SkillSelectionManager(BaseBattle &battle);
	static SkillSelectionManager &Of(const BaseBattle &battle);

	int ResidueRefreshTimes, ResidueGetAllTimes;
	int UpgradePrice = 0;

	void OnPlayerCreated(int playerInsID);
	void PlayerFail(int playerInsID); // all may be picked anew

	// Offers
	void Upgrade(int upgradeLv);			   // opens the window for so many of them
	Offer CalSeletableSkills(int playerInsID); // three different ones, or none
	Offer GetGuideSkills() const;
	Offer GetGuideSkill() const;
	bool GetLeftTargetSkill(int id, std::string &leftStr) const; // the limit is for all players together
	int GetLeftTotalSkill() const;

	// Picks
	void SelectSkillList(int skillId, int playerInsID);
	void AISelect(int playerInsID);
	std::vector<int> AutoChoice(const Offer &offer, int count) const; // places in the offer
	int PicksPerOffer(const Offer &offer) const;
	Picks GetSelectSkillList(int playerInsID) const;
	std::vector<int> GetSelectedSkillList(int playerInsID) const;
	static std::vector<const Main::HeroData *> GetHeroList();

	// Events: skill_selection_events.cpp
	void AddEventSkillList(int playerInsID, const Main::BattleItemsCfg &item);
	void EventCheck(EBattleEvent eventType, int playerInsID, std::span<const int> args);
	void EventReward(ERewardType type, int playerInsID, std::span<const int> args);
	void EventsRoundCheck();
	int GetDamageAddition(int playerInsID) const;

private:
	using Items = std::vector<const Main::BattleItemsCfg *>;

	SelectableSkill Describe(const Main::BattleItemsCfg &item) const;
	SelectableSkill CalSeletableSkill(Items &pool) const; // and takes it out
	Offer OfferOf(std::span<const int> ids) const;
	Items ItemsAnswering(EBattleEvent eventType, int playerInsID, int value) const;

	BaseBattle &_battle;
	std::map<int, Picks> _skillRandomPools;				   // by player
	std::map<int, std::vector<EventSkillList>> _eventDics; // the same
};

}
