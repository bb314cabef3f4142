// Heroes who stand alive in a window.
#pragma once

#include <string_view>

namespace engine {
class Node;
}
namespace engine::ui {
class Graph;
}

namespace Main {
struct HeroCfg;
}

namespace Main::HeroTool {

// The figure of battles, made fit for a window's graph. None when there is no such model.
engine::Node *CreatHeroObj(std::string_view model, float scale);

// One who is there already breathes on; without a hero the graph is empty.
void ShowHero(engine::ui::Graph &graph, const HeroCfg *cfg);
void PlayOnce(engine::ui::Graph &graph, std::string_view clip); // "win", "cast"

}
