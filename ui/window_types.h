#pragma once

namespace JXLite {

// The bands in which windows are stacked: a higher one always lies above a lower one.
enum class UILayer {
	BaseWin = 0,	 // full-screen main screens
	MainTagWin = 50, // the bottom tab bar
	FuncPushMask = 51,
	ActiveSum = 100,
	Active = 150,
	ActiveTag = 200,
	PopWin = 300, // ordinary pop-ups and the battle's windows
	TagWin = 301,
	TopWin = 400, // dialogs over pop-ups
	RewardWin = 500,
	GuideWin = 600,
	SeniorRewardWin = 650,
	GuideBg = 700,
	LoadingWin = 800,
	GMWin = 900
};

// What becomes of a hidden window.
enum class CacheTime {
	Once, // destroyed within a second
	Max	  // kept with all it remembers until the scene changes
};

// What a window is to the screen behind it. Most are guests: they cover it, and make way when the player returns to it.
enum class WindowRole { Guest, PartOfHub, PartOfBattle, FloatsAboveAll };

}
