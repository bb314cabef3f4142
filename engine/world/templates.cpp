/*
 * Builds trees of nodes from parsed text. Scenes and single requests both go through Make, which
 * has Fill set up the node; Fill calls Make again for child nodes, and Use for a line that names
 * another template. Use fills that same node from the template's first line, so the template's
 * settings, children and components come first and those of the use line are laid over them.
 * Parsed files are shared by all requests until Forget, and nodes are made from them afresh each
 * time.
 */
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
#include "engine/world/particle_spawner.h"
#include "engine/world/particles.h"
#include "engine/world/reflection_script.h"
#include "engine/world/speaker.h"
#include "engine/world/splash_script.h"
#include "engine/world/sprite.h"
#include "engine/world/tile_grid.h"
#include "engine/world/uv_scroll.h"
#include "engine/world/water_controller.h"
#include "engine/world/world.h"

namespace engine {
namespace {

bool IsNode(const TextLine &line) {
	return line.Kind() == "node" || line.Kind() == "use";
}

}

Templates::Templates(World &world, std::filesystem::path folder) : _world(world), _folder(std::move(folder)) {
	AddKind<Camera>("camera");
	AddKind<Sprite>("sprite");
	AddKind<UVscroll>("scrolls");
	AddKind<Figure>("figure");
	AddKind<Particles>("particles");
	AddKind<ParticleSpawner>("spawner");
	AddKind<WaterController>("water");
	AddKind<ReflectionScript>("reflection");
	AddKind<SplashScript>("splashes");
	AddKind<Line>("line");
	AddKind<LightningBolt>("bolt");
	AddKind<Glow>("glow");
	AddKind<Label>("label");
	AddKind<Speaker>("speaker");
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
	// A missing file is stored as null, so the disk isn't asked again until Forget. The pointer
	// outlasts growth of the map, since the line is held by a unique_ptr, but not a call of
	// Forget.
	return _files.emplace(std::move(key), std::move(file)).first->second.get();
}

Node &Templates::Instantiate(std::string_view location) {
	return Instantiate(location, _world.Root());
}

Node &Templates::Instantiate(std::string_view location, Node &parent) {
	// One line for each location, filled in on the first request. It has no settings of its own,
	// so the node stands as the template's first line places it.
	TextLine &use = _uses[std::string(location)];
	if (use.words.empty())
		use.words = {"use", std::string(location)};
	return Make(use, parent, {});
}

void Templates::LoadScene(std::string_view location) {
	const TextLine *file = Find(location);
	if (!file) {
		LogError("There is no scene {}", location);
		return;
	}
	// A line that isn't a node is reported and passed over; the others are still made.
	for (const TextLine &line : file->children)
		if (IsNode(line))
			Make(line, _world.Root(), {});
		else
			line.Complain("expected a node");
}

// Switched off while it is made, so that nothing is enabled before all is there and has its settings.
Node &Templates::Make(const TextLine &line, Node &parent, const Chain &chain) {
	// For a use line this first name is the location, which Use replaces.
	Node &node = parent.AddChild(line.Word(1));
	node.SetActive(false);
	const bool isOn = Fill(node, line, chain);
	node.SetActive(isOn);
	return node;
}

// Answers whether the node is to be switched on. Children come first: a component may look for them as it is created.
bool Templates::Fill(Node &node, const TextLine &line, const Chain &chain) {
	// Use must run before Place, or the template's settings would override those of the line that
	// uses it.
	const bool isOn = line.Kind() != "use" || Use(node, line, chain);
	Place(node, line);
	for (const TextLine &child : line.children)
		if (IsNode(child))
			Make(child, node, chain);
	for (const TextLine &child : line.children)
		if (!IsNode(child))
			AddComponent(node, child);
	// "off" on either the use line or the template's first line is enough to keep the node off.
	return isOn && !line.Flag("off");
}

// The chain is a copy, so it holds just the templates above this one: the same template may be
// used twice side by side, but not inside itself, which would never end. Comparing pointers is
// enough because Find answers with the same parsed line for the same location.
bool Templates::Use(Node &node, const TextLine &use, Chain chain) {
	const std::string &location = use.Word(1);
	const TextLine *file = Find(location);
	const TextLine *top = file && !file->children.empty() ? &file->children.front() : nullptr;
	node.name = location + "(Clone)";
	if (!top) {
		use.Complain("there is no template " + location);
	} else if (!IsNode(*top)) {
		top->Complain("a template begins with a node");
	} else if (std::ranges::count(chain, top) > 0) {
		use.Complain(location + " uses itself");
	} else {
		chain.push_back(top);
		// If the first line is itself a use, Fill leads back here and the name is set again from
		// the deeper template.
		node.name = top->Word(1) + "(Clone)";
		return Fill(node, *top, chain);
	}
	// Reached only when the template is missing, malformed or inside itself. The node still gets
	// its own line's settings from Fill.
	node.Add<Sprite>().SetPicture(_world.GetEngine().pictures.Missing());
	return true;
}

void Templates::Place(Node &node, const TextLine &line) {
	// Only what the line names is set, as this may run more than once for a node: scale=2,2 in the
	// template and at=0,2 on the use line both hold.
	if (line.Find("at"))
		node.SetLocalPosition(line.Pair("at"));
	if (line.Find("turn"))
		node.SetLocalRotation(line.Number("turn"));
	if (line.Find("scale"))
		node.SetLocalScale(line.Pair("scale", {1, 1}));
	node.tag = line.Text("tag", node.tag);
	if (const std::string *layer = line.Find("layer")) {
		const int index = _world.GetEngine().physics.layers.Find(*layer);
		index < 0 ? line.Complain("there is no layer " + *layer) : node.SetLayer(index);
	}
}

void Templates::AddComponent(Node &node, const TextLine &line) {
	auto kind = _kinds.find(line.Kind());
	// "collider" alone isn't a kind, so the second try looks for "collider box".
	if (kind == _kinds.end())
		kind = _kinds.find(line.Kind() + " " + line.Word(1));
	if (kind != _kinds.end())
		kind->second(node, line);
	else
		line.Complain("there is no kind of component called " + line.Kind());
}

}
