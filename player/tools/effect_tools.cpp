/*
 * Fills UI graphs with world nodes and gives world sprites the pictures of the UI. A graph's
 * content is recognised by its node's name, so asking again for what is shown creates nothing new.
 * New effects come from a template if the engine has one of that name, otherwise from a bare node
 * with particles.
 */
#include "player/tools/effect_tools.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/ui/graph.h"
#include "engine/world/figure.h"
#include "engine/world/particles.h"
#include "engine/world/sprite.h"

namespace Main {
namespace {

std::string_view WithoutFolders(std::string_view name) {
	return name.substr(name.rfind('/') + 1);
} // npos + 1 is 0

engine::Node &MakeEffect(engine::Engine &engine, std::string_view name) {
	if (engine.templates.Has(name))
		return engine.templates.Instantiate(name);
	engine::Node &node = engine.world.Add(std::string(name));
	node.Add<engine::Particles>().SetEffect(WithoutFolders(name));
	return node;
}

}

engine::Node &CommonTools::CreatEffect(engine::ui::Graph &graph, std::string_view name, float scale,
									   bool isIgnoreTimescale) {
	// An effect that is kept returns here, so a different scale or time setting in this call has
	// no influence on it.
	if (engine::Node *shown = graph.Content(); shown && shown->name == name)
		return *shown;
	engine::Node &node = MakeEffect(graph.GetRoot().GetEngine(), name);
	// The comparison above needs the full name as it was asked for, whatever name the new node
	// came with.
	node.name = name;
	if (scale != 0)
		node.SetLocalScale(scale);
	if (isIgnoreTimescale)
		IgnoreTimeScale(node);
	graph.SetContent(node);
	return node;
}

void CommonTools::ShowFigure(engine::ui::Graph &graph, const std::string &picture) {
	if (!graph.Content() || graph.Content()->name != picture) {
		engine::Node &node = graph.GetRoot().GetEngine().world.Add(picture);
		node.Add<engine::Figure>().SetPicture(picture);
		graph.SetContent(node);
	}
	// Relies on content of this name carrying a Figure. Pivot and size are set on each call, so a
	// kept figure follows a graph whose height has changed.
	engine::Figure &figure = *graph.Content()->Get<engine::Figure>();
	figure.pivot = {0.5f, 1};
	figure.size = engine::Vec2(graph.Height() / graph.unitScale);
}

void CommonTools::ReplayEffect(engine::ui::Graph &graph) {
	graph.SetVisible(false);
	graph.SetVisible(true);
}

void CommonTools::IgnoreTimeScale(engine::Node &root) {
	// Reaches only the nodes that exist now; particles added below the root later keep their own
	// setting.
	root.Each([](engine::Node &node) {
		for (const auto &component : node.Components())
			if (auto *particles = dynamic_cast<engine::Particles *>(component.get()))
				particles->time = engine::TimeKind::Unscaled;
	});
}

void CommonTools::SetSpriteByUI(engine::Sprite &sprite, std::string_view picture, float pixelsPerUnit) {
	sprite.SetPicture(WithoutFolders(picture));
	// Read after SetPicture, since the size is the new picture's: 200 by 100 pixels at 100 per
	// unit become 2 by 1.
	sprite.size = sprite.GetPicture()->size / pixelsPerUnit;
	sprite.pivot = {0.5f, 0.5f};
}

void CommonTools::SetSpriteByUI(engine::Sprite &sprite, std::string_view picture, engine::Vec2 size,
								engine::Vec2 pivot) {
	sprite.SetPicture(WithoutFolders(picture));
	const engine::Vec2 own = sprite.GetPicture()->size;
	// Dividing by the longer side keeps the proportions within a square size: a 200 by 100 picture
	// in {2, 2} becomes {2, 1}.
	sprite.size = size * own / std::max(own.x, own.y);
	sprite.pivot = pivot;
}

void SimTools::CreatLiuGuangLight(engine::ui::Component &frame) {
	for (const char *light : {"light1", "light2"})
		if (auto &graph = frame.Child<engine::ui::Graph>(light); !graph.Content())
			CommonTools::CreatEffect(graph, "Trail_biankuang");
}

}
