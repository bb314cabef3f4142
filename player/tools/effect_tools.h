// Pieces of the world in windows, and the windows' pictures in the world.
#pragma once

#include <string>
#include <string_view>

#include "engine/core/geometry.h"

namespace engine {
class Node;
class Sprite;
}
namespace engine::ui {
class Component;
class Graph;
}

namespace Main::CommonTools {

// Where the templates of the hub and of battles lie.
inline std::string EffectPath(std::string_view name) {
	return "Main/Effects/" + std::string(name);
}
inline std::string PrefabPath(std::string_view name) {
	return "Main/Prefabs/" + std::string(name);
}
inline std::string BattleEffectPath(std::string_view name) {
	return "DOvid/Effects/" + std::string(name);
}
inline std::string BattlePrefabPath(std::string_view name) {
	return "DOvid/Prefabs/" + std::string(name);
}
inline std::string AIOpponentPath(std::string_view name) {
	return BattlePrefabPath("Others/" + std::string(name));
}

// Shows the template of this name in the graph or, where there is none, the particle effect; folders before an
// effect's name don't count. What the graph shows already is kept and plays on. A scale of 0 leaves the template's own;
// the graph itself makes 100 of its units of one of the world's.
engine::Node &CreatEffect(engine::ui::Graph &graph, std::string_view name, float scale = 0,
						  bool isIgnoreTimescale = false);

// The figure is as high as the graph and stands on its pivot. One that is there already breathes on.
void ShowFigure(engine::ui::Graph &graph, const std::string &picture);
// Shows the graph, and its effect from the beginning.
void ReplayEffect(engine::ui::Graph &graph);

// All particles on and below the node play on while the game is paused.
void IgnoreTimeScale(engine::Node &root);

// Both take a picture's name or its address, "ui://Common/icon-gold". One that isn't there is logged and shown as
// missing.
void SetSpriteByUI(engine::Sprite &sprite, std::string_view picture, float pixelsPerUnit = 100);
// The picture's longer side becomes as long as that of `size`, in world units.
void SetSpriteByUI(engine::Sprite &sprite, std::string_view picture, engine::Vec2 size,
				   engine::Vec2 pivot = {0.5f, 0.5f});

}

namespace Main::SimTools {

// Lights the two graphs, "light1" and "light2", that a layout sends around a reward which can be taken.
void CreatLiuGuangLight(engine::ui::Component &frame);

}
