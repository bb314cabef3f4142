#include "shop/boxes/prize_cell.h"

#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_labels.h"
#include "player/rewards/reward_display.h"
#include "player/tools/effect_tools.h"

using namespace JXLite;

namespace Main::PrizeCell {
namespace {

struct Light {
	int quality;
	const char *effect, *holder;
};
constexpr Light Lights[] = {{3, "City/light-purple", "effect_light_purple"},
							{4, "City/light-golden", "effect_light_gold"}};

}

void Fill(Pane cell, const ShopPopItem &card) {
	const RewardShow reward = card.Describe();
	const Pane label = cell.Inside("hero_lab");
	const CardProgress cards{card.CurChipNum, card.NeedChipNum};
	RewardTools::SetRewardLabel(label.Inside("reward_lab"), reward, false);
	label.SetText("text_name", reward.Name);
	label.SetPage("type", card.Type == ShopPopItem::Hero);
	label.SetPage("progress", card.ProgressType);
	label.SetText("progress_text", HeroTool::ProgressText(cards));
	label.SetVisible("count", cards.needed > 0);
	label.SetVisible("new", card.IsNew());
	HeroTool::SetCardBar(label, "progress", cards);
	for (const Light &light : Lights)
		cell.SetVisible(light.holder, false);
}

void LightUp(Pane cell, const ShopPopItem &card) {
	const HeroCardCfg *hero = VadoZavu::TableMgr().GetTable<HeroCardCfg>().Find(card.HeroID);
	const Light *light = hero ? std::ranges::find(Lights, hero->Quality, &Light::quality) : std::end(Lights);
	if (light == std::end(Lights))
		return;
	CommonTools::CreatEffect(cell.Child<engine::ui::Graph>(light->holder), CommonTools::EffectPath(light->effect));
	cell.SetVisible(light->holder, true);
}

}
