#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {
class Node;
class Templates;
}

namespace JXLite {

// A template that is known to be there and has been read: an effect, a figure. It is a small value that stays good for
// the whole game.
class NodeTemplate {
public:
	NodeTemplate(engine::Templates &templates, std::string location)
		: _templates(&templates), _location(std::move(location)) {}

	const std::string &Location() const { return _location; }
	engine::Node &Instantiate() const;
	engine::Node &Instantiate(engine::Node &parent) const;

private:
	engine::Templates *_templates;
	std::string _location;
};

// Loads templates by location, "Main/Effects/City/effect_ui_chouka", and counts who uses each. Pictures, fonts,
// layouts, tables and sounds are asked for by name where they are shown or played, and the engine keeps them for good.
class ResourceManager {
public:
	explicit ResourceManager(engine::Templates &templates) : _templates(templates) {}

	// Nothing, and an error in the log, where there is none.
	std::optional<NodeTemplate> LoadAssetSync(std::string_view location);
	void Release(std::string_view location); // one load

	// Asleep: the game calls none of these.
	void ReleasePreSceneRes(); // all of them; what is asked for again is read anew
	int UseCount(std::string_view location) const;

private:
	engine::Templates &_templates;
	std::map<std::string, int, std::less<>> _uses;
};

}
