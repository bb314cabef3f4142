#include "framework/va_dozavu.h"
#include "player/attributes/attribute_component.h"
#include "player/attributes/attribute_logic_component.h"
#include "player/attributes/attribute_owner.h"
#include "tests/support/own_tables.h"

using namespace DOvid;
using enum AttrType;
using Lines = std::vector<std::string>;

namespace {

// The test is the entity, and notes all that it is told.
class AttributesTest : public OwnTablesTest, public IAttributeOwner {
protected:
	void SetUp() override {
		UseTable("Attribute", "ID^range^DefaultNumb^EffectId^IfShow",
				 {"2^0;2147483646^0^0^0", "3^0;2147483646^0^0^1", "9^0;100^90^0^1", "16^0;10000^0^0^0",
				  "17^0;1000^0^0^0", "19^0;20^3^0^0", "28^0;9^0^77^0", "33^0;9^0^0^0"});
		player.Start({});
	}

	void Begin(float health, float max) {
		attributes.Reset();
		attributes.Add(MaxHP, max);
		attributes.Add(HP, health);
		_told.clear();
	}
	Lines Told() { return std::exchange(_told, {}); }

	AttributeComponent attributes{this};

private:
	void OnAttributeChanged(AttrType id) override {
		if (id == HP || id == MaxHP || id == MiniBallNumb)
			_told.emplace_back(NameOf(id));
	}
	void OnMiniBallNumb(float from, float to) override { _told.push_back(fmt::format("MiniBallNumb {}>{}", from, to)); }
	void UpdateAttributeEffect(AttrType, bool isShown, int effect) override {
		_told.push_back(fmt::format("effect {} {}", effect, isShown));
	}
	void OnHealed(int amount) override { _told.push_back(fmt::format("healed {}", amount)); }
	void OnHealthChanged(float from, float to) override { _told.push_back(fmt::format("health {}>{}", from, to)); }
	void OnHealthRatio(int ratio) override { _told.push_back(fmt::format("ratio {}", ratio)); }
	void OnFrozen(float from, float to) override { _told.push_back(fmt::format("frozen {}>{}", from, to)); }

	Lines _told;
};

}

TEST_F(AttributesTest, ChangesStayWithinTheRange) {
	const std::pair<AttributeModifier, float> fromNinety[] = {{{.Add = 30}, 100},
															  {{.Multiply = 0.5f}, 45},
															  {{.Add = 30, .Multiply = 0.5f}, 60},
															  {{.Add = 5, .Override = -5}, 0}};
	for (const auto &[modifier, expected] : fromNinety) {
		attributes.Reset();
		EXPECT_EQ(attributes.SetValue(CritRate, modifier), expected - 90);
	}
	attributes.SetValue(CritRate, {.Add = 10});
	EXPECT_EQ(attributes.GetAllAttr(), Lines{"CritRate,10"}) << "an override doesn't outlast the next change";

	attributes.Add(MaxHP, 1e12f);
	EXPECT_EQ(attributes.GetValue(MaxHP), std::numeric_limits<int>::max());
	attributes.Add(Dodge, -1); // it has no row
	EXPECT_EQ(attributes.GetValue(Dodge), 0);
	EXPECT_EQ(ErrorsWith("配置错误 id8"), 1);
}

TEST_F(AttributesTest, HealthFollowsItsMaximumAndTheOwnerHearsOfItInOrder) {
	struct Case {
		float health;
		AttrType id;
		AttributeModifier modifier;
		int healthAfter, maxAfter;
		Lines told;
	};
	const Case outOfAThousand[] = {
		{900, HP, {.Add = 500}, 1000, 1000, {"healed 100", "HP", "health 900>1000", "ratio 10000"}},
		{1000, HP, {.Add = 500}, 1000, 1000, {"HP", "health 1000>1000", "ratio 10000"}},
		{900, HP, {.Add = -650}, 250, 1000, {"HP", "health 900>250", "ratio 2500"}},
		{600, MaxHP, {.Add = 200}, 800, 1200, {"HP", "MaxHP", "ratio 10000"}},
		{900, MaxHP, {.Add = -500}, 500, 500, {"HP", "MaxHP", "ratio 10000"}},
		{700, MaxHP, {.Override = 1500}, 1200, 1500, {"HP", "MaxHP", "ratio 10000"}},
		{700, MaxHP, {.Multiply = 2}, 700, 2000, {"MaxHP", "ratio 10000"}},
		{700, MaxHP, {.Multiply = 0}, 0, 0, {"MaxHP", "ratio 0"}},
	};
	for (const Case &change : outOfAThousand) {
		SCOPED_TRACE(&change - outOfAThousand);
		Begin(change.health, 1000);
		attributes.SetValue(change.id, change.modifier);
		EXPECT_EQ(attributes.GetValue(HP), change.healthAfter);
		EXPECT_EQ(attributes.GetValue(MaxHP), change.maxAfter);
		EXPECT_EQ(Told(), change.told);
	}
}

TEST_F(AttributesTest, AResistanceRefusesMoreOfAStatusButLetsItEnd) {
	attributes.SetValue(Frozen, {.Add = 1});
	attributes.Add(FrozenResist, 1);
	EXPECT_EQ(attributes.SetValue(Frozen, {.Add = 1}), AttributeComponent::Resisted);
	attributes.SetValue(Frozen, {.Add = -1});
	EXPECT_EQ(Told(), (Lines{"effect 77 true", "frozen 0>1", "effect 77 false", "frozen 1>0"}));
}

TEST_F(AttributesTest, ANewAttributeIsOnlyMentionedAndAKnownOneChanges) {
	attributes.Add(MiniBallNumb, 4);
	EXPECT_EQ(Told(), Lines{"MiniBallNumb"});
	attributes.Add(MiniBallNumb, 6);
	EXPECT_EQ(Told(), (Lines{"MiniBallNumb", "MiniBallNumb 4>6"}));
}

TEST_F(AttributesTest, SharesAreOfTheBaseOrOfTheCurrentValue) {
	attributes.Add(BasicAtk, 100);
	attributes.AddValue({BasicAtk, AttrParamFlag::Value, 100});
	const std::pair<std::vector<int>, float> amounts[] = {
		{{17, 0, 5000}, 50}, {{17, 1, 5000}, 5000}, {{17, 2, 5000}, 0}, {{17, 3, 5000}, 100}, {{17}, 0}};
	for (const auto &[row, amount] : amounts)
		EXPECT_EQ(attributes.GetAttrByArgs(row), amount);
	attributes.CulAttrValues({BasicAtk, AttrParamFlag::Percent, 15000});
	EXPECT_EQ(attributes.GetValue(BasicAtk), 300);

	Begin(10, 100);
	attributes.CulLevelValue(2.5f, 3);
	EXPECT_EQ(attributes.GetValue(HP), 250);
	EXPECT_EQ(attributes.GetValue(BasicAtk), 1) << "every monster can hurt";
}

TEST_F(AttributesTest, ACopyHasTheWideRangeAndGoesItsOwnWay) {
	attributes.Add(CritRate, 50);
	AttributeComponent copy;
	copy.CopyFrom(attributes);
	attributes.Add(CritRate, 5);
	EXPECT_EQ(copy.SetValue(CritRate, {.Add = 500}), 500);
	EXPECT_EQ(copy.GetValue(CritRate), 550);
}

TEST_F(AttributesTest, RegenerationHealsWholePointsEverySecond) {
	Begin(84.5f, 100);
	attributes.Add(Accrual, 1000);
	AttributeLogicComponent regeneration(attributes);
	regeneration.CheckReliveAttr(attributes.GetAttribute(Accrual));
	std::vector<float> health;
	for (int halfSecond = 0; halfSecond < 6; ++halfSecond) {
		regeneration.OnFixedUpdate(0.5f);
		health.push_back(attributes.GetValueF(HP));
	}
	EXPECT_EQ(health, (std::vector{84.5f, 94.5f, 94.5f, 99.5f, 99.5f, 99.5f}));
}

TEST_F(AttributesTest, ANewBaseCountsOnceTheCurrentValuesGoBackToIt) {
	attributes.SetAttribute({{static_cast<int>(BasicAtk), 100}});
	attributes.SetBaseValue(BasicAtk, 5000);
	EXPECT_EQ(attributes.GetValue(BasicAtk), 100);
	attributes.UpdateAllBaseAttr2CurrAttr();
	EXPECT_EQ(attributes.GetValue(BasicAtk), 1000) << "the end of its range";
}
