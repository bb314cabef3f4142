#pragma once

#include "ui/base_presenter.h"

namespace Main {

struct ArenaRankCfg;

// Turns the trophies that a battle has left pending into trophies held, before the player's eyes: won ones fly into the
// city's plate, lost ones are counted off. The next battle overwrites what is pending, so leaving the hub applies the
// rest at once.
class Q3RankTrophyAnimPresenter : public JXLite::Window<> {
public:
	Q3RankTrophyAnimPresenter() : Window("Q3RankTrophyAnimWin", JXLite::UILayer::LoadingWin, JXLite::CacheTime::Max) {}

	void OnOpened(const JXLite::Args &) override;
	void OnDestroyed() override;

private:
	engine::Task<> SetView(int pending);
	engine::Task<> PlayAnim(int won);
	void Finish();

	const ArenaRankCfg *_rankBefore = nullptr; // while trophies are under way
};

}
