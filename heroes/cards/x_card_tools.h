// The cards of the guilds, and the filling of the part "GuildCard" that shows one.
#pragma once

#include <string>
#include <vector>

#include "ui/pane.h"

namespace Main {

struct CardCfg;

struct CardShow {
	static constexpr int HeroCard = 1;

	int Id = 0;
	std::string Name, Desc; // keys of texts
	int IsNumLimit = 0;
	std::string Picture, Bg;
	int Type = 0;
	std::vector<int> SkillID; // of a hero's card, the first is the hero
	bool ShowAttr = false;	  // attack and health of that hero, who stands in the lineup
	int State = 0;
};

namespace XCardTools {

CardShow GetCardShow(const CardCfg &cfg);
void SetCardShow(JXLite::Pane card, const CardShow &show);
void SetCardButton(JXLite::Pane card, const CardCfg &cfg); // one that a tap shows large

}
}
