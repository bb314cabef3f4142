#include "engine/world/templates.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/world/camera.h"
#include "engine/world/figure.h"
#include "engine/world/glow.h"
#include "engine/world/label.h"
#include "engine/world/line.h"
#include "engine/world/particles.h"
#include "engine/world/reflection.h"
#include "engine/world/sprite.h"
#include "engine/world/tile_grid.h"
#include "engine/world/world.h"

namespace engine {
namespace {
constexpr int DeepestUse = 16; // templates in templates; more can only be a circle
}

Templates::Templates(World &world, std::filesystem::path folder) : _world(world), _folder(std::move(folder)) {
	AddKind<Camera>("camera");
	AddKind<Sprite>("sprite");
	AddKind<Figure>("figure");
	AddKind<Particles>("particles");
	AddKind<Reflection>("reflection");
	AddKind<Line>("line");
	AddKind<LightningBolt>("bolt");
	AddKind<Glow>("glow");
	AddKind<Label>("label");
	AddKind<DrawGroup>("group");
	AddKind<BoxCollider>("collider box");
	AddKind<CircleCollider>("collider circle");
	AddKind<RigidBody>("rigid-body");
	AddKind<TileGrid>("tile-grid");
}

const TextLine *Templates::Find(std::string_view location) {
	std::string key(location);
	if (const auto known = _files.find(key); known != _files.end())
		return known->second.get();
	std::unique_ptr<TextLine> file;
	if (const auto text = ReadFile(_folder / (key + ".txt")))
		file = std::make_unique<TextLine>(ParseTextTree(*text, "templates/" + key + ".txt"));
	return _files.emplace(std::move(key), std::move(file)).first->second.get();
}

Node &Templates::Instantiate(std::string_view location) {
	return Instantiate(location, _world.Root());
}

Node &Templates::Instantiate(std::string_view location, Node &parent) {
	const TextLine *file = Find(location);
	if (!file || file->children.empty() || _depth >= DeepestUse) {
		LogError("{} {}", _depth >= DeepestUse ? "A template uses itself:" : "There is no template", location);
		Node &placeholder = parent.AddChild(std::string(location) + "(Clone)");
		placeholder.Add<Sprite>().SetPicture(_world.GetEngine().pictures.Missing());
		return placeholder;
	}
	const TextLine &line = file->children.front();
	Node &node = parent.AddChild(line.Word(1) + "(Clone)");
	++_depth;
	Fill(node, line);
	--_depth;
	return node;
}

void Templates::LoadScene(std::string_view location) {
	const TextLine *file = Find(location);
	if (!file) {
		LogError("There is no scene {}", location);
		return;
	}
	for (const TextLine &line : file->children)
		if (line.Kind() == "use")
			Fill(Instantiate(line.Word(1)), line);
		else
			Fill(_world.Add(line.Word(1)), line);
}

void Templates::Fill(Node &node, const TextLine &line) {
	if (line.Find("at"))
		node.SetLocalPosition(line.Pair("at"));
	if (line.Find("turn"))
		node.SetLocalRotation(line.Number("turn"));
	if (line.Find("scale"))
		node.SetLocalScale(line.Pair("scale"));
	node.tag = line.Text("tag", node.tag);
	if (const std::string *layer = line.Find("layer")) {
		const int index = _world.GetEngine().physics.layers.Find(*layer);
		index < 0 ? line.Complain("there is no layer " + *layer) : node.SetLayer(index);
	}
	for (const TextLine &child : line.children) {
		if (child.Kind() == "node")
			Fill(node.AddChild(child.Word(1)), child);
		else if (child.Kind() == "use")
			Fill(Instantiate(child.Word(1), node), child);
		else if (const auto kind = _kinds.find(child.Kind()); kind != _kinds.end())
			kind->second(node, child);
		else if (const auto special = _kinds.find(child.Kind() + " " + child.Word(1)); special != _kinds.end())
			special->second(node, child);
		else
			child.Complain("there is no kind of component called " + child.Kind());
	}
	if (line.Flag("off"))
		node.SetActive(false);
}

}
