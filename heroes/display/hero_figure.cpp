/*
 * Builds heroes from their battle prefabs and keeps one in a window's graph. CreatHeroObj names
 * the node after its model, and ShowHero relies on that name to tell whether the right hero is
 * already there.
 */
#include "heroes/display/hero_figure.h"

#include "data/tables/hero_rows.h"
#include "engine/ui/graph.h"
#include "engine/world/figure.h"
#include "framework/assets/sim_cache_manager.h"
#include "player/tools/effect_tools.h"
#include "player/tools/world_tools.h"

namespace Main::HeroTool {
namespace {

constexpr float WindowScale = 1.5f;

}

engine::Node *CreatHeroObj(std::string_view model, float scale) {
	const auto figure = SimCacheManager::Ins().GetAssets(CommonTools::BattlePrefabPath("Heros/" + std::string(model)));
	if (!figure)
		return nullptr;
	engine::Node &node = figure->Instantiate();
	node.name = model;
	// A table scale of 2 ends up as 3.
	node.SetLocalScale(WindowScale * scale);
	if (engine::Node *bar = CommonTools::FindChild(node, "BloodBar"))
		bar->SetActive(false);
	if (engine::Node *drawing = node.Child("Drawing")) // a battle places him by his middle, a window by his feet
		drawing->SetLocalPosition({0, 0});
	return &node;
}

// The table names the model and its scale twice: for battles, then for windows.
void ShowHero(engine::ui::Graph &graph, const HeroCfg *cfg) {
	if (!cfg || cfg->HeroModel.empty())
		return graph.ClearContent();
	// With a single entry, back() serves windows with that one too.
	const std::string &model = cfg->HeroModel.back();
	if (graph.Content() && graph.Content()->name == model)
		return;
	// Cleared before the new figure is made, so a model that can't be found leaves the graph
	// empty.
	graph.ClearContent();
	if (engine::Node *node =
			CreatHeroObj(model, cfg->ModelScale.empty() ? 1 : static_cast<float>(cfg->ModelScale.back())))
		graph.SetContent(*node);
}

void PlayOnce(engine::ui::Graph &graph, std::string_view clip) {
	// Visits the nodes of the hero because the Figure may sit below the root; an empty graph is
	// ignored.
	if (engine::Node *hero = graph.Content())
		hero->Each([clip](engine::Node &node) {
			if (auto *figure = node.Get<engine::Figure>())
				figure->PlayOnce(clip);
		});
}

}
