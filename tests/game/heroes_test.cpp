// Owned heroes, the lineup, equipment, and what they add up to.
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/tables/hero_rows.h"
#include "framework/va_dozavu.h"
#include "player/attributes/attribute_component.h"
#include "player/attributes/periphery_attr_manager.h"
#include "player/attributes/periphery_attr_tool.h"
#include "player/equipment/equip_role_manager.h"
#include "player/equipment/equip_system_manager.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "tests/journeys/runner/hero_steps.h"
#include "tests/support/own_tables.h"

using namespace Main;
using DOvid::AttrType;
using Ids = std::vector<int>;

namespace {

// Ids of rows in the hero table; a test turns them into save keys through Uid once the hero is
// owned.
constexpr int Wick = 501001, Tallow = 502001, Sweep = 503001, Flint = 504001, Marble = 505001, Rime = 506001;
constexpr int Clapper = 507001;
// The order matters: journeys::LineUp gives these heroes locations 0 to 5 in turn, so Wick stands
// at 0 and Rime at 5.
const Ids Six = {Wick, Tallow, Sweep, Flint, Marble, Rime};

HeroSystemManager &Heroes() {
	return HeroSystemManager::Ins();
}

HeroRoleManager &Lineup() {
	return HeroRoleManager::Ins();
}

EquipSystemManager &Equips() {
	return EquipSystemManager::Ins();
}

// Dereferences the lookup, so the hero must be owned before this is called. It returns a copy of
// the key, which can still be used after a restart.
std::string Uid(int cid) {
	return Heroes().GetHeroByCid(cid)->Uid;
}

// Who stands at each location; 0 for nobody.
Ids Standing() {
	Ids cids;
	// The list follows the order of the locations, so the index in the result is the location
	// itself.
	for (const auto &[location, uid] : Lineup().GetAllHeroUidWithLocation())
		cids.push_back(uid.empty() ? 0 : Heroes().GetHero(uid)->Cid);
	return cids;
}

// Keeps the order it is given, which lets the sorting tests compare whole lists.
Ids Cids(const auto &owned) {
	Ids cids;
	for (const auto *one : owned)
		cids.push_back(one->Cid);
	return cids;
}

class HeroesTest : public OwnTablesTest {};

// Runs on tables small enough to add up by hand. Their values are tied to the sums and orders
// expected below, so a changed row changes several tests.
class EquipmentTest : public OwnTablesTest {
protected:
	void SetUp() override {
		// Attribute holds id;value;growth per level: row 1 gives 20 at level 1 and 25 at level 2.
		// In UnlockAttribute the middle number picks the kind of bonus: 17;0;1000 adds a tenth,
		// 6;1;20400 adds a plain amount, and the entries with 2 and 3 leave the sums below
		// unchanged.
		UseTable("Equip", "ID^Quality^Rarity^UpID^Attribute^UnlockAttribute",
				 {"1^3^0^1^17;20;5^", "2^5^0^1^17;30;0^17;0;1000|17;2;500|17;3;500", "3^4^0^1^6;-20000;0^6;1;20400",
				  "4^4^100^1^^", "5^4^0^1^^"});
		// The step from level 1 costs two different items. Level 2 is the last row, so a piece
		// that has reached it has nowhere to go.
		UseTable("EquipLv", "ID^UpID^Level^UpUse", {"1^1^1^100127;5|100002;1", "2^1^2^100127;5"});
		// Same form as for equipment: Wick has 100 of attribute 17 and gains 5 with each level
		// after the first.
		UseTable("Hero", "ID^Attribute", {"501001^17;100;5|3;1000;50", "502001^", "507001^17;10;0"});
		UseTable("BattleItems", "ID^SkillEffectType^AttributePara",
				 {"1^1;0;501001^17;0;300", "2^1;0;502001^17;1;7", "3^2;0;501001^17;1;9", "4^1^17;1;9"});
		player.Start({});
	}

	// Makes a new piece on each call, even for a cid already owned, and puts it on. A piece worn
	// on that part before comes off.
	static const EquipData &Wear(int cid, Part part) {
		const EquipData &piece = Equips().CreateEquip(cid);
		EXPECT_TRUE(EquipRoleManager::Ins().Equip(piece.Uid, part));
		return piece;
	}

	// The level comes from the caller and not from the owned hero, so one hero can be summed at
	// several levels. UpdateAttr has to run first, as it fills the component read here, and an
	// unknown hero would have none.
	static int Sum(int cid, int lv, AttrType id) {
		PeripheryAttrManager::Ins().UpdateAttr(Uid(cid), lv);
		DOvid::AttributeComponent &attributes = *PeripheryAttrManager::Ins().GetAttrComponent(Uid(cid));
		// Outside battle nothing is stacked on the base value, so both readings must agree.
		EXPECT_EQ(attributes.GetBaseValue(id), attributes.GetValue(id));
		return attributes.GetValue(id);
	}
};

}

// The lineup list is flat, cid then level for each hero, and skips empty locations: with Tallow
// out, five pairs remain.
TEST_F(HeroesTest, ANewPlayerHasWickAndALineStaysAsItWasSaved) {
	EXPECT_EQ(Cids(Heroes().GetAllUnlockedHeros()), Ids{Wick});
	EXPECT_EQ(Lineup().GetHeroCidAndLvList(), (Ids{Wick, 1}));
	EXPECT_TRUE(player.Errors().empty());
	journeys::LineUp(Six);
	const std::string wick = Uid(Wick);
	ASSERT_TRUE(Lineup().UnloadHero(Uid(Tallow)));
	Heroes().UpgradeHero(wick);

	// Starting again reads the save back, so what follows checks what was stored and not what was
	// in memory.
	player.Start({});
	EXPECT_EQ(Lineup().GetHeroCidAndLvList(), (Ids{Wick, 2, Sweep, 1, Flint, 1, Marble, 1, Rime, 1}));
	// With true, the list holds just the owned heroes who are not in the lineup.
	EXPECT_EQ(Cids(Heroes().GetAllUnlockedHeros(true)), Ids{Tallow});
	EXPECT_EQ(Heroes().GetHero(wick)->CardNum, 0);
}

TEST_F(HeroesTest, ANewHeroIsAnnouncedAndFurtherCopiesAreCards) {
	struct Listener {
		Ids heard;
		void OnUnlock(const Struct::HeroUnLockEventMessage *message) { heard.push_back(message->HeroCid); }
	} listener;
	JXLite::VadoZavu::EventMgr().AddListener(EventConfig::OnHeroUnlock, listener, &Listener::OnUnlock);
	const size_t locked = Heroes().GetAllLockedHeros().size();

	const HeroData &hero = Heroes().CreateHero(Clapper);
	// The second call returns the same object and adds one card; the first gave the hero without
	// any. The unlock is therefore heard once.
	EXPECT_EQ(&Heroes().CreateHero(Clapper), &hero);
	EXPECT_EQ(hero.CardNum, 1);
	EXPECT_EQ(hero.Lv, 1);
	EXPECT_FALSE(hero.IsDressed());
	EXPECT_EQ(listener.heard, Ids{Clapper});
	EXPECT_EQ(Heroes().GetAllLockedHeros().size(), locked - 1);
}

TEST_F(HeroesTest, EveryHeroStandsAtOneLocationAndEveryLocationHoldsOneHero) {
	journeys::LineUp(Six);
	Heroes().CreateHero(Clapper);
	// Clapper takes location 1 and Tallow leaves. Wick then moves from 0 to 3, which sends Flint
	// out and leaves 0 empty, and last Sweep and Rime trade 2 and 5.
	EXPECT_TRUE(Lineup().EquipHero(Uid(Clapper), 1));
	EXPECT_TRUE(Lineup().EquipHero(Uid(Wick), 3));
	EXPECT_TRUE(Lineup().ExchangeHeroIndex(Uid(Sweep), Uid(Rime)));
	const Ids expected{0, Clapper, Rime, Wick, Marble, Sweep};
	EXPECT_EQ(Standing(), expected);
	EXPECT_EQ(Cids(Heroes().GetAllUnlockedHeros(true)), (Ids{Tallow, Flint}));

	// Four refusals: a trade with a hero outside the lineup, a location below 0, an unknown key,
	// and unloading somebody who isn't standing. None may move anyone.
	EXPECT_FALSE(Lineup().ExchangeHeroIndex(Uid(Wick), Uid(Tallow)));
	EXPECT_FALSE(Lineup().EquipHero(Uid(Tallow), -1));
	EXPECT_FALSE(Lineup().EquipHero("nobody", 2));
	EXPECT_FALSE(Lineup().UnloadHero(Uid(Tallow)));
	EXPECT_EQ(Standing(), expected);
}

TEST_F(HeroesTest, TheLastHeroStaysInTheLineup) {
	journeys::LineUp(Six);
	for (const int cid : {Wick, Tallow, Sweep, Marble, Rime})
		EXPECT_TRUE(Lineup().UnloadHero(Uid(cid)));
	EXPECT_FALSE(Lineup().UnloadHero(Uid(Flint)));
	EXPECT_FALSE(Lineup().IsLineupEmpty());
	// Removing the hero altogether is not held to the rule that UnloadHero keeps, so this does
	// empty the lineup.
	Heroes().RemoveHero(Uid(Flint));
	EXPECT_TRUE(Lineup().IsLineupEmpty());
}

TEST_F(HeroesTest, OfTwoSavedHeroesAtOneLocationTheFirstKeepsIt) {
	journeys::LineUp(Six);
	const std::string rime = Uid(Rime);
	// Edits the saved record directly, past the lineup's own checks, so that Rime claims location
	// 3 while Flint holds it. On the next start Rime is taken out, and its old location 5 stays
	// empty.
	Heroes().HeroSystem().AllHeros.Edit([&](auto &heroes) { heroes.at(rime).SetDressedIndex(3); });
	player.Start({});
	EXPECT_EQ(Standing(), (Ids{Wick, Tallow, Sweep, Flint, Marble, 0}));
	EXPECT_FALSE(Heroes().GetHero(rime)->IsDressed());
	EXPECT_EQ(ErrorsWith("存在同一位置上的角色，位置：3"), 1);
}

TEST_F(HeroesTest, CampsOpenWithTheRank) {
	UseTable("CardTribe", "ID^TribeUnlock", {"1^1;2", "2^", "3^1;3"});
	UseTable("ArenaRank", "ID^UpRank", {"1^100", "2^200", "3^300"});
	player.Start({});
	// 100 cups, the UpRank of the first row, are enough for rank 2. Camp 1 asks for 2 and is open,
	// camp 3 asks for 3 and stays locked, and camp 2, which has no condition, is the selected one.
	PlayerManager::Ins().PlayerData.CupNum = 100;
	std::vector<ECampState> states;
	for (const auto &[camp, state] : Heroes().GetAllCamp())
		states.push_back(state);
	EXPECT_EQ(states, (std::vector{ECampState::Normal, ECampState::Select, ECampState::Lock}));
	EXPECT_EQ(Heroes().HeroSystem().CampId, 2);
}

TEST_F(EquipmentTest, ListsBeginWithTheBestUnlessTurnedAround) {
	constexpr int unknown = 99;
	// The unknown cid has no table row and must not show up in any list.
	for (const int cid : {3, 2, unknown, 4, 5})
		Equips().CreateEquip(cid);
	Equips().UpgradeEquip(Wear(1, Part::Weapon).Uid);
	// Quality decides first, then Rarity: 4, 5 and 3 share quality 4, and 4 leads with its rarity
	// of 100.
	EXPECT_EQ(Cids(Equips().GetAllEquips()), (Ids{2, 4, 5, 3, 1}));
	// Piece 1 comes first as the only one at level 2; the rest tie and fall back to the order by
	// quality.
	EXPECT_EQ(Cids(Equips().GetAllEquips(false, ESortType::Level)), (Ids{1, 2, 4, 5, 3}));
	// Here true leaves out the worn piece 1, and Descending puts the lowest quality in front.
	EXPECT_EQ(Cids(Equips().GetAllEquips(true, ESortType::Quality, EOrderType::Descending)), (Ids{3, 5, 4, 2}));
}

TEST_F(EquipmentTest, APartOfTheBodyWearsOnePiece) {
	const std::string first = Wear(1, Part::Weapon).Uid, hat = Wear(3, Part::Head).Uid;
	Wear(2, Part::Weapon);
	EquipRoleManager::Ins().UnloadEquip(first); // it is off already, and takes nothing with it
	EXPECT_FALSE(EquipRoleManager::Ins().Equip("nothing", Part::Head));
	EXPECT_EQ(Cids(Equips().GetDressedEquip()), (Ids{2, 3}));
	EquipRoleManager::Ins().UnloadEquip(hat);

	// A save in which both weapons are worn
	Equips().EquipSystem().AllEquips.Edit([&](auto &pieces) { pieces.at(first).DressedIndex = 1; });
	// Both weapons claim the same part in the save. The start keeps piece 2, takes the other off
	// and logs one error.
	player.Start({});
	EXPECT_EQ(Cids(Equips().GetDressedEquip()), Ids{2});
	EXPECT_EQ(ErrorsWith("位置Weapon发现重复穿戴装备"), 1);
}

TEST_F(EquipmentTest, AnUpgradeIsOfferedWithEveryCostInHandAndALevelToGo) {
	const EquipData &piece = Equips().CreateEquip(1);
	// The first item alone doesn't cover the cost; the offer appears when the second is there too.
	SimDataManager::Ins().ChangeResItemNum(GameConfig::Gene, 5, "test");
	EXPECT_FALSE(Equips().HasCanUpgradeEquip());
	SimDataManager::Ins().ChangeResItemNum(GameConfig::Diamond, 1, "test");
	EXPECT_TRUE(Equips().HasCanUpgradeEquip());
	Equips().UpgradeEquip(piece.Uid);
	EXPECT_FALSE(Equips().HasCanUpgradeEquip());
}

TEST_F(EquipmentTest, AttributesAreTheLevelsThenPlainBonusesThenSharesOfBoth) {
	// Ten levels above the first at 5 each make 100 + 50; for HP, two levels at 50 make 1000 +
	// 100.
	EXPECT_EQ(Sum(Wick, 11, AttrType::BasicAtk), 150);
	EXPECT_EQ(Sum(Wick, 1, AttrType::BasicAtk), 100);
	EXPECT_EQ(Sum(Wick, 3, AttrType::HP), 1100);

	Equips().CreateEquip(1); // in the bag
	Equips().UpgradeEquip(Wear(1, Part::Weapon).Uid);
	Wear(2, Part::Top);
	Wear(3, Part::Head);
	// At level 2 Wick has 105, the upgraded weapon 25 and the second piece 30: 160, and a tenth
	// more makes 176. The spare copy in the bag adds nothing.
	EXPECT_EQ(Sum(Wick, 2, AttrType::BasicAtk), (105 + 25 + 30) * 11 / 10);
	// -20000 from the piece and 20400 from its bonus leave 400. Limiting the negative part before
	// adding would give a different result.
	EXPECT_EQ(Sum(Wick, 2, AttrType::Shield), 400) << "only the sum is held to the range";
	Heroes().CreateHero(Clapper); // not in the lineup
	// Worn equipment counts for a hero outside the lineup too. 65 * 11 / 10 is 71, as the fraction
	// is dropped.
	EXPECT_EQ(Sum(Clapper, 1, AttrType::BasicAtk), (10 + 25 + 30) * 11 / 10);

	PeripheryAttrManager::Ins().UpdateAttr("nobody", 1);
	EXPECT_FALSE(PeripheryAttrManager::Ins().GetAttrComponent("nobody"));
}

// Of the five ids only 1 counts for Wick: 2 names another hero, 3 starts with a different type, 4
// names no hero and 5 has no row.
TEST_F(EquipmentTest, OnlyBattleItemsThatGiveThisHeroAttributesCount) {
	EXPECT_EQ(PeripheryAttrTool::GetSkillListAttr(*Heroes().GetHeroByCid(Wick), {1, 2, 3, 4, 5}),
			  std::vector{DOvid::KFValue::From(17, 0, 300)});
}
