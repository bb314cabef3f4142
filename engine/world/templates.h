#pragma once

#include <concepts>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/text_tree.h"
#include "engine/world/node.h"

namespace engine {

// Makes nodes from text files. A template is asked for by its whole path below `templates/`, less ".txt", and reads
//
//	node sootling layer=Enemy
//		figure monster-sootling clip=idle
//		collider circle radius=0.5 trigger
//		node BloodBar at=0,-0.6
//
// A line whose kind is "node" is a child, "use LOCATION at=0,2" another template, every other line a component.
// Each kind of component reads its own line; `content/templates/README.md` lists them.
class Templates {
public:
	Templates(World &world, std::filesystem::path folder);

	// The kind is the first word of its lines, or the first two. `T` reads its settings in `void Load(const TextLine
	// &line)`, which runs between its OnCreated and its OnEnabled.
	template <std::derived_from<Component> T> void AddKind(std::string kind) {
		_kinds[std::move(kind)] = [](Node &node, const TextLine &line) {
			T &component = node.Add<T>();
			if constexpr (requires { component.Load(line); })
				component.Load(line);
		};
	}

	// The new node is called as in the file, with "(Clone)" behind it. A template that isn't there is named in the log
	// and answered with a node that shows it.
	Node &Instantiate(std::string_view location, Node &parent);
	Node &Instantiate(std::string_view location);
	bool Has(std::string_view location) { return Find(location) != nullptr; }

	// Puts all nodes of a scene's file into the world.
	void LoadScene(std::string_view location);
	void Forget() { _files.clear(); } // so that they are read anew

private:
	using Chain = std::vector<const TextLine *>; // the templates that use the one being made

	const TextLine *Find(std::string_view location);
	Node &Make(const TextLine &line, Node &parent, const Chain &chain);
	bool Fill(Node &node, const TextLine &line, const Chain &chain);
	bool Use(Node &node, const TextLine &use, Chain chain);
	void Place(Node &node, const TextLine &line);
	void AddComponent(Node &node, const TextLine &line);

	World &_world;
	std::filesystem::path _folder;
	std::unordered_map<std::string, std::function<void(Node &, const TextLine &)>> _kinds;
	std::unordered_map<std::string, std::unique_ptr<TextLine>> _files; // null: not there
	std::unordered_map<std::string, TextLine> _uses; // the "use" line that the game's own request stands for
};

}
