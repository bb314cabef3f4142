// How the lines of a layout become elements.

#include "engine/ui/layouts.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/ui/image.h"
#include "engine/ui/list.h"
#include "engine/ui/root.h"

namespace engine::ui {
namespace {

// Words that stand alone in a line and mean "...=yes". Any other word there is the element's name.
bool IsFlag(std::string_view word) {
	static constexpr std::string_view flags[] = {"clip",	 "endless", "fill",	   "fit",	   "free",	 "front",
												 "grey",	 "hidden",	"light",   "lines",	   "middle", "paged",
												 "password", "radial",	"scroll",  "selected", "shrink", "solid",
												 "upwards",	 "virtual", "way-out", "wrap"};
	return std::find(std::begin(flags), std::end(flags), word) != std::end(flags);
}

// Lines below an element that are about it and no children of their own.
bool IsAboutParent(std::string_view kind) {
	return kind == "on" || kind == "set" || kind == "controller" || kind == "transition";
}

// Shows where something is missing. It takes any setting without a word, since the reason was told already.
class Placeholder final : public Component {
public:
	explicit Placeholder(Root &root) : Component(root) { Component::SetAttribute("size", "128"); }

	bool SetAttribute(std::string_view key, std::string_view value) override {
		Element::SetAttribute(key, value);
		return true;
	}
	void Draw(Canvas &canvas, const DrawState &state) override {
		Component::Draw(canvas, state);
		canvas.DrawPicture(canvas.GetPictures().Missing(), {0, 0, _size.x, _size.y}, state);
	}
};

}

std::unique_ptr<Component> Layouts::CreateAt(const std::string &address) {
	const size_t slash = address.find('/');
	const std::string item = address.substr(slash + 1);
	if (Package *package = GetPackage(address.substr(0, slash)); package && package->components.contains(item))
		return BuildComponent(*package->components[item], *package);
	auto placeholder = std::make_unique<Placeholder>(_root);
	placeholder->name = item;
	placeholder->_source = address;
	return placeholder;
}

// An element of the line's kind: a basic one, or an instance of another component.
std::unique_ptr<Element> Layouts::Make(const TextLine &line, Package &package) {
	if (const auto kind = _kinds.find(line.Kind()); kind != _kinds.end())
		return kind->second(_root);
	Package *home = nullptr;
	if (const TextLine *definition = FindComponent(package, line.Kind(), home))
		return BuildComponent(*definition, *home);
	Complain(line, "there is no kind of element called " + line.Kind());
	return std::make_unique<Placeholder>(_root);
}

std::unique_ptr<Component> Layouts::BuildComponent(const TextLine &line, Package &package) {
	if (std::ranges::find(_building, &line, &Step::line) != _building.end()) {
		Complain(*_building.back().line, line.Word(1) + " contains itself");
		return std::make_unique<Placeholder>(_root);
	}
	_building.push_back({&line, &package});
	std::unique_ptr<Element> element = Make(line, package);
	if (!dynamic_cast<Component *>(element.get())) {
		Complain(line, "only a component can stand at the top of a layout");
		element = std::make_unique<Placeholder>(_root);
	}
	std::unique_ptr<Component> made(static_cast<Component *>(element.release()));
	made->_source = package.name + "/" + line.Word(1);
	ApplyLine(*made, line, {package, nullptr, nullptr});
	made->Place(_root.Top()._size); // a window knows its room before it is shown
	_building.pop_back();
	return made;
}

void Layouts::BuildChild(Component &parent, const TextLine &line, const Scope &scope) {
	_building.push_back({&line, &scope.package});
	std::unique_ptr<Element> child = Make(line, scope.package);
	ApplyLine(*child, line, scope);
	const auto &siblings = parent.Children();
	const auto front = std::ranges::find_if(
		siblings, [&](const auto &sibling) { return sibling->_staysInFront && !child->_staysInFront; });
	parent.Add(std::move(child), static_cast<int>(front - siblings.begin()));
	_building.pop_back();
}

// Everything that a line and those below it say about an element. Controllers come first, since all else may refer to
// them, and children before settings, since a button's text goes to its child "title".
void Layouts::ApplyLine(Element &element, const TextLine &line, const Scope &around) {
	Attributes attributes;
	CollectAttributes(line, around.package, attributes);
	auto *component = dynamic_cast<Component *>(&element);
	const Scope inside{around.package, component, &around};
	for (const auto &[key, value] : attributes)
		if (key == "name")
			element.name = value;
	for (const TextLine &child : line.children)
		if (!component && child.Kind() != "on")
			Complain(child, line.Kind() + " can't hold other elements");
		else if (child.Kind() == "controller")
			AddController(*component, child);
	for (const TextLine &child : line.children)
		if (component && !IsAboutParent(child.Kind()))
			BuildChild(*component, child, inside);
	for (const auto &[key, value] : attributes)
		if (key == "show")
			AddShowRule(element, line, value, around.outer ? around : inside);
		else if (key == "turns")
			LetTurn(element, line, value, inside);
		else if (key != "sample" && key != "count") {
			ApplyAttribute(element, line, key, value);
			ChangeUsual(element, key, value);
		}
	for (const TextLine &child : line.children)
		if (child.Kind() == "on")
			AddPageRule(element, child, attributes, inside);
		else if (component && child.Kind() == "set")
			ChangeInner(*component, child, inside);
	for (const TextLine &child : line.children)
		if (component && child.Kind() == "transition")
			AddTransition(*component, child, around.package);
	if (component)
		component->ApplyPages();
	for (const auto &[key, value] : attributes) // last: a list must know its rows, a sample is to be seen
		if (key == "count")
			ApplyAttribute(element, line, key, value);
		else if (key == "sample" && showsSamples)
			ShowSample(element, line, value);
}

// "set title font=72": changes an element inside of a part that is used.
void Layouts::ChangeInner(Component &component, const TextLine &line, const Scope &scope) {
	Element *inner = component.FindChild(line.Word(1));
	if (!inner)
		return Complain(line, "there is no element " + line.Word(1));
	_building.push_back({&line, &scope.package});
	ApplyLine(*inner, line, scope);
	for (Component *between = inner->Parent(); between != &component; between = between->Parent())
		between->ApplyPages();
	_building.pop_back();
}

// "transition open like=pop of=panel" has the tracks of a shared transition, whose "." is the panel, and then its own.
// It takes the place of one of the same name that the used part has.
void Layouts::AddTransition(Component &component, const TextLine &line, Package &package) {
	TextLine whole = line;
	if (const std::string *like = line.Find("like")) {
		const TextLine *shared = FindShared(&Package::transitions, package, *like);
		if (!shared)
			return Complain(line, "there is no shared transition " + *like);
		whole.values.insert(whole.values.begin(), shared->values.begin(), shared->values.end());
		whole.children = shared->children;
		for (TextLine &track : whole.children)
			if (track.Kind() == ".")
				track.words[0] = line.Text("of", ".");
		whole.children.insert(whole.children.end(), line.children.begin(), line.children.end());
	}
	auto &transitions = component._transitions;
	std::erase_if(transitions, [&](const auto &inherited) {
		return std::any_of(line.words.begin() + 1, line.words.end(),
						   [&](const std::string &name) { return inherited->IsCalled(name); });
	});
	transitions.push_back(std::make_unique<Transition>(component, whole));
}

// The line's name and the settings of its styles, then its own, which win.
void Layouts::CollectAttributes(const TextLine &line, Package &package, Attributes &into, int depth) {
	constexpr int deepestStyle = 16;
	const bool isAboutOther = line.Kind() == "style" || line.Kind() == "set" || line.Kind() == "on";
	bool isNamed = isAboutOther;
	for (size_t i = isAboutOther ? 2 : 1; i < line.words.size(); ++i) {
		const std::string &word = line.words[i];
		if (word.starts_with('.')) {
			const TextLine *style = FindShared(&Package::styles, package, word.substr(1));
			if (style && depth < deepestStyle)
				CollectAttributes(*style, package, into, depth + 1);
			else
				Complain(line, style ? "the style " + word + " contains itself" : "there is no style " + word);
		} else if (IsFlag(word)) {
			into.emplace_back(word, "yes");
		} else if (!std::exchange(isNamed, true)) {
			into.emplace_back("name", word);
		} else {
			Complain(line, "what does \"" + word + "\" mean here?");
		}
	}
	into.insert(into.end(), line.values.begin(), line.values.end());
	if (line.text)
		into.emplace_back("text", *line.text);
}

void Layouts::ApplyAttribute(Element &element, const TextLine &line, const std::string &key, const std::string &value) {
	if (!element.SetAttribute(key, value))
		Complain(line, fmt::format("there is no setting \"{}\" for {}", key,
								   IsAboutParent(line.Kind()) ? "this" : line.Kind()));
}

void Layouts::ShowSample(Element &element, const TextLine &line, const std::string &sample) {
	const char *key = dynamic_cast<List *>(&element) ? "count" : dynamic_cast<Image *>(&element) ? "picture" : "text";
	ApplyAttribute(element, line, key, sample);
}

}
