// What the city's buttons say about the game: where each stands, when it is there, what earns it a red dot, how long it
// stays and what it opens. All of it is asked anew each time, so nothing here is remembered.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "data/system_define.h"

namespace Main {

enum class ECityListType { Left = 1, Right = 2, RightTop = 3 };
enum class EBtnType { System = 0, Active = 1, GiftPack = 2 };

// One button of a list.
struct BtnItem {
	std::string Id; // a feature's name, "ActiveBtn_" and an activity group, or the number of a gift pack
	EBtnType Type = EBtnType::System;
	std::string IconUrl;
	std::string Title;	   // a countdown takes its place
	bool PlayAnim = false; // it asks for a look

	bool operator==(const BtnItem &) const = default;
};

}

namespace Main::CityButtons {

using Feature = SystemDefine::PlayerSystemUnlock;

// The button of one feature. A query that is left out answers: as its unlock row says, no dot, no countdown.
struct Rule {
	Feature feature;
	std::optional<ECityListType> list{}; // none: it has a place of its own
	bool (*isShown)() = nullptr;
	bool (*hasRedDot)() = nullptr;
	int64_t (*secondsLeft)() = nullptr;
	void (*open)() = nullptr;		// none for a tab: the bar opens its window
	std::optional<int> refreshOn{}; // the event after which its state may be another
	SystemDefine::BtnState whileLocked = SystemDefine::BtnState::Lock;
	bool isAnimated = false;
};

std::span<const Rule> Rules(); // in the order of the lists
const Rule *RuleOf(Feature feature);

std::vector<BtnItem> BuildList(ECityListType list); // features, then activities, then gift packs
SystemDefine::BtnState StateOf(const Rule &rule);
std::optional<int64_t> SecondsLeft(const BtnItem &item); // nothing for one that stays
void Open(const BtnItem &item);
void Open(Feature feature); // or tells why it is locked

// Asleep: the game calls none of these.
SystemDefine::BtnState CheckTestState(); // of the daily challenge, which has no button in the city

}
