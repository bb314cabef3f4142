/*
 * Runs a JxStateMachine of three states frame by frame and compares what happened with one string.
 * States and ways append to the shared `seen`: brackets around a stay, "<" and ">" for where it
 * came from and where it went, "u" for an update and a way's name for a check. Frames advances the
 * machine and takes the string away, so the next comparison starts from an empty one. The order of
 * calls is therefore part of what is tested.
 */
#include "framework/utility/state_machine.h"

#include <gtest/gtest.h>

using namespace JXLite;

namespace {

std::string seen; // what happened, in one letter each

struct State : JxState {
	using JxState::JxState;
	void OnEnter(JxState *previous) override { seen += "[" + Name() + (previous ? "<" + previous->Name() : ""); }
	void OnExit(JxState *next) override { seen += (next ? ">" + next->Name() : "") + "]"; }
	void OnUpdate(float) override { seen += "u"; }
};

struct Way : JxTransition {
	using JxTransition::JxTransition;
	bool isOpen = false, isReady = true;
	bool OnCheck() override {
		seen += Name();
		return isOpen;
	}
	bool OnCompleteCallBack() override { return isReady; }
};

class StateMachineTest : public testing::Test {
protected:
	// The string outlives a fixture, so it is emptied for each test. The ways are added in the
	// order a, b, c, on which the expected strings depend.
	StateMachineTest() {
		seen.clear();
		for (State *state : {&idle, &walk, &dead})
			machine.AddState(*state);
		for (Way *way : {&a, &b, &c})
			idle.AddTransition(*way);
	}

	std::string Frames(int count) {
		for (int i = 0; i < count; ++i)
			machine.OnUpdate(0.1f);
		return std::exchange(seen, {});
	}

	State idle{"idle"}, walk{"walk"}, dead{"dead"};
	Way a{idle, walk, "a"}, b{idle, walk, "b"}, c{idle, dead, "c"};
	JxStateMachine machine{"Test"};
};

}

TEST_F(StateMachineTest, TestsOneWayOutAFrameInTurn) {
	machine.SwitchState(idle);
	// Reads as u, bu, cu, au, bu, cu, au: the first frame asks no way, each later one asks a
	// single way before the update.
	EXPECT_EQ(Frames(7), "[idleubucuaubucuau");
	EXPECT_NEAR(idle.Timer(), 0.7f, 1e-5f);
}

TEST_F(StateMachineTest, AStateThatIsEnteredAgainBeginsWithTheWayItWasLeftBy) {
	c.isOpen = true;
	machine.SwitchState(idle);
	EXPECT_EQ(Frames(3), "[idleubuc>dead][dead<idle");
	EXPECT_EQ(machine.CurState(), &dead);
	machine.SwitchState(idle);
	EXPECT_EQ(Frames(1), ">idle][idle<deadc>dead][dead<idle");
	EXPECT_EQ(Frames(2), "") << "a state without ways out has no frames of its own";
}

TEST_F(StateMachineTest, AWayThatIsNotReadyHoldsTheState) {
	b.isOpen = true;
	b.isReady = false;
	machine.SwitchState(idle);
	// From the second frame on, b is open but not ready: idle gets no more updates, and c and a
	// aren't asked.
	EXPECT_EQ(Frames(4), "[idleubbb");
	b.isReady = true;
	EXPECT_EQ(Frames(1), "b>walk][walk<idle");
}

TEST_F(StateMachineTest, SwitchingToTheCurrentStateBeginsItAnew) {
	machine.SwitchState(idle);
	Frames(2);
	machine.SwitchState(idle);
	EXPECT_EQ(seen, ">idle][idle<idle");
	EXPECT_EQ(idle.Timer(), 0);
}

TEST_F(StateMachineTest, KnowsItsStatesByNameAndTag) {
	State impostor{"walk"};
	machine.AddState(impostor);
	EXPECT_EQ(machine.GetStateWithName("walk"), &walk);
	EXPECT_EQ(impostor.Parent(), nullptr);
	walk.Tag = dead.Tag = "away";
	EXPECT_EQ(machine.GetStateWithTag("away"), &walk);
	EXPECT_EQ(machine.GetStateWithName("run"), nullptr);
}

TEST_F(StateMachineTest, AnotherStateStandsInForARemovedOneWithoutBeingEntered) {
	machine.SetCurState(dead);
	machine.RemoveState(walk); // none was the default one: the current one is from now on
	EXPECT_EQ(machine.DefaultState(), &dead);
	machine.SetCurState(idle);
	machine.RemoveState(idle);
	// The default state steps in for the removed current one.
	EXPECT_EQ(machine.CurState(), &dead);
	machine.RemoveState(dead);
	EXPECT_EQ(machine.CurState(), nullptr);
	EXPECT_EQ(machine.DefaultState(), nullptr);
	EXPECT_EQ(seen, "");
}
