#include "engine/ui/layouts.h"

#include <algorithm>

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/graph.h"
#include "engine/ui/image.h"
#include "engine/ui/list.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/root.h"
#include "engine/ui/shade.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "engine/ui/text_input.h"

namespace engine::ui {
namespace {

constexpr std::string_view CommonPackage = "Common", StylesFile = "styles.ui";

// Words that stand alone in a line and mean "...=yes". Any other word there is the element's name.
bool IsFlag(std::string_view word) {
	static constexpr std::string_view flags[] = {
		"clip",		"endless", "fill",	 "fit",		 "free",   "grey",	"hidden",  "light",	  "middle", "paged",
		"password", "radial",  "scroll", "selected", "shrink", "solid", "upwards", "virtual", "wrap"};
	return std::find(std::begin(flags), std::end(flags), word) != std::end(flags);
}

// Lines below an element that are about it and no children of their own.
bool IsAboutParent(std::string_view kind) {
	return kind == "on" || kind == "set" || kind == "controller" || kind == "transition";
}

template <class T> std::unique_ptr<Element> MakeOne(Root &root) {
	return std::make_unique<T>(root);
}
template <Flow::Kind kind> std::unique_ptr<Element> MakeFlowing(Root &root) {
	auto component = std::make_unique<Component>(root);
	component->flow.kind = kind;
	return component;
}

// What a setting is while no page changes it: what the line says, or what goes without saying.
std::optional<std::string> UsualValue(const std::vector<std::pair<std::string, std::string>> &said,
									  std::string_view key, std::string_view changed) {
	const auto own = std::find_if(said.rbegin(), said.rend(), [&](const auto &pair) { return pair.first == key; });
	if (own != said.rend())
		return own->second;
	if (changed == "yes")
		return "no";
	if (key == "alpha" || key == "scale" || key == "amount")
		return "1";
	if (key == "turn")
		return "0";
	if (key == "tint")
		return "#ffffff";
	if (key == "text" || key == "icon" || key == "picture")
		return "";
	return std::nullopt;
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

Layouts::Layouts(Root &root, std::filesystem::path folder) : _root(root), _folder(std::move(folder)) {
	AddKind("component", MakeOne<Component>);
	AddKind("row", MakeFlowing<Flow::Kind::Row>);
	AddKind("column", MakeFlowing<Flow::Kind::Column>);
	AddKind("grid", MakeFlowing<Flow::Kind::Grid>);
	AddKind("text", MakeOne<Text>);
	AddKind("image", MakeOne<Image>);
	AddKind("box", MakeOne<Box>);
	AddKind("group", MakeOne<Component>);
	AddKind("button", MakeOne<Button>);
	AddKind("list", MakeOne<List>);
	AddKind("progress", MakeOne<ProgressBar>);
	AddKind("slider", MakeOne<Slider>);
	AddKind("input", MakeOne<TextInput>);
	AddKind("graph", MakeOne<Graph>);
	AddKind("shade", MakeOne<Shade>);
}

Layouts::~Layouts() = default;

void Layouts::AddKind(std::string kind, std::function<std::unique_ptr<Element>(Root &)> make) {
	_kinds[std::move(kind)] = std::move(make);
}

std::string Layouts::PlaceBeingBuilt() const {
	return _building.empty() ? "" : _building.back().line->Place();
}

std::string_view Layouts::PackageBeingBuilt() const {
	return _building.empty() ? std::string_view() : _building.back().package->name;
}

// Packages

Layouts::Package *Layouts::GetPackage(std::string_view name) {
	if (name.empty())
		return nullptr;
	if (const auto known = _packages.find(name); known != _packages.end())
		return known->second.get();
	auto package = std::make_unique<Package>();
	package->name = name;
	std::error_code error;
	const std::filesystem::path file = _folder / (std::string(name) + ".ui");
	if (std::filesystem::exists(file, error))
		ReadFile(*package, file);
	std::vector<std::filesystem::path> more;
	for (const auto &entry : std::filesystem::directory_iterator(_folder / name, error))
		if (entry.path().extension() == ".ui")
			more.push_back(entry.path());
	std::sort(more.begin(), more.end());
	for (const auto &path : more)
		ReadFile(*package, path);
	// The lines don't move any more, so they can be referred to.
	for (const TextLine &fileLine : package->files)
		for (const TextLine &line : fileLine.children) {
			auto &group = line.Kind() == "style" ? package->styles : package->components;
			if (!group.emplace(line.Word(1), &line).second)
				line.Complain(line.Word(1) + " is there twice");
		}
	if (package->files.empty())
		package.reset();
	return _packages.emplace(std::string(name), std::move(package)).first->second.get();
}

void Layouts::ReadFile(Package &package, const std::filesystem::path &file) {
	if (const auto text = engine::ReadFile(file))
		package.files.push_back(ParseTextTree(*text, "ui/" + file.lexically_relative(_folder).string()));
}

bool Layouts::LoadPackage(std::string_view package) {
	return GetPackage(package) != nullptr;
}

void Layouts::ForgetPackage(std::string_view package) {
	if (const auto known = _packages.find(package); known != _packages.end())
		_packages.erase(known);
	_triedLines.clear();
	_missing.clear();
}

void Layouts::ForgetAllPackages() {
	_packages.clear();
	_triedLines.clear();
	_missing.clear();
}

bool Layouts::Has(std::string_view package, std::string_view component) {
	const Package *found = GetPackage(package);
	return found && found->components.contains(std::string(component));
}

const TextLine *Layouts::FindComponent(Package &from, const std::string &name, Package *&home) {
	const size_t slash = name.find('/');
	const std::string item = name.substr(slash + 1);
	const std::string_view named = std::string_view(name).substr(0, slash);
	for (Package *package : {slash == name.npos ? &from : GetPackage(named), GetPackage(CommonPackage)}) {
		if (!package)
			continue;
		if (const auto found = package->components.find(item); found != package->components.end()) {
			home = package;
			return found->second;
		}
	}
	return nullptr;
}

const TextLine *Layouts::FindStyle(Package &from, const std::string &name) {
	for (Package *package : {&from, GetPackage("styles")}) {
		if (!package)
			continue;
		if (const auto found = package->styles.find(name); found != package->styles.end())
			return found->second;
	}
	return nullptr;
}

// Making elements

std::string Layouts::AddressOf(std::string_view component, std::string_view package) {
	constexpr std::string_view scheme = "ui://";
	if (component.starts_with(scheme))
		component.remove_prefix(scheme.size());
	const size_t slash = component.find('/');
	const std::string_view item = component.substr(slash + 1); // npos + 1 is 0
	const std::string_view named = slash == component.npos ? package : component.substr(0, slash);
	for (const std::string_view home : {named, CommonPackage})
		if (Has(home, item))
			return fmt::format("{}/{}", home, item);
	std::string address = fmt::format("{}/{}", named, item);
	const std::string place = PlaceBeingBuilt();
	if (_missing.insert(address).second)
		LogError("{}{}there is no component {}", place, place.empty() ? "" : ": ", address);
	return address;
}

std::unique_ptr<Component> Layouts::Create(std::string_view url) {
	return CreateAt(AddressOf(url, CommonPackage));
}

std::unique_ptr<Component> Layouts::Create(std::string_view package, std::string_view component) {
	return CreateAt(AddressOf(component, package));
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
	line.Complain("there is no kind of element called " + line.Kind());
	return std::make_unique<Placeholder>(_root);
}

std::unique_ptr<Component> Layouts::BuildComponent(const TextLine &line, Package &package) {
	if (std::any_of(_building.begin(), _building.end(), [&](const Step &step) { return step.line == &line; })) {
		_building.back().line->Complain(line.Word(1) + " contains itself");
		return std::make_unique<Placeholder>(_root);
	}
	_building.push_back({&line, &package});
	std::unique_ptr<Element> element = Make(line, package);
	if (!dynamic_cast<Component *>(element.get())) {
		line.Complain("only a component can stand at the top of a layout");
		element = std::make_unique<Placeholder>(_root);
	}
	std::unique_ptr<Component> made(static_cast<Component *>(element.release()));
	made->_source = package.name + "/" + line.Word(1);
	for (const TextLine &child : line.children) // first, since everything below may refer to them
		if (child.Kind() == "controller" && child.words.size() > 2)
			made->AddController(child.Word(1), {child.words.begin() + 2, child.words.end()});
		else if (child.Kind() == "controller")
			child.Complain("a controller has a name and pages");
	ApplyLine(*made, line, {package, *made}, true);
	for (const TextLine &child : line.children)
		if (child.Kind() == "transition")
			made->_transitions.push_back(std::make_unique<Transition>(*made, child));
	made->ApplyPages();
	made->Place(_root.Top()._size); // a window knows its room before it is shown
	_building.pop_back();
	return made;
}

std::unique_ptr<Element> Layouts::BuildChild(const TextLine &line, const Scope &scope) {
	_building.push_back({&line, &scope.package});
	std::unique_ptr<Element> element = Make(line, scope.package);
	ApplyLine(*element, line, scope, false);
	_building.pop_back();
	return element;
}

// Everything that a line and those below it say about an element.
void Layouts::ApplyLine(Element &element, const TextLine &line, const Scope &scope, bool isDefinition) {
	std::string elementName;
	const Attributes attributes = CollectAttributes(line, scope.package, elementName);
	if (!elementName.empty())
		element.name = elementName;
	auto *component = dynamic_cast<Component *>(&element);
	// Children first: a button's text goes to its child "title".
	for (const TextLine &child : line.children) {
		if (IsAboutParent(child.Kind()))
			continue;
		if (!component) {
			child.Complain(line.Kind() + " can't hold other elements");
			continue;
		}
		component->Add(BuildChild(child, scope));
	}
	for (const auto &[key, value] : attributes) {
		if (key == "show")
			AddShowRule(element, line, value, scope);
		else
			ApplyAttribute(element, line, key, value);
	}
	for (const TextLine &child : line.children) {
		if (child.Kind() == "on") {
			AddPageRule(element, child, attributes, scope);
		} else if (child.Kind() == "set") { // changes an element inside of the used component
			Element *inner = component ? component->FindChild(child.Word(1)) : nullptr;
			if (inner) {
				_building.push_back({&child, &scope.package});
				ApplyLine(*inner, child, scope, false);
				_building.pop_back();
			} else
				child.Complain("there is no element " + child.Word(1));
		} else if (!isDefinition && IsAboutParent(child.Kind()))
			child.Complain(child.Kind() + " belongs at the top of a component");
	}
}

// Settings of the line's styles, then its own, which win.
Layouts::Attributes Layouts::CollectAttributes(const TextLine &line, Package &package, std::string &elementName) {
	Attributes attributes;
	const auto add = [&](const TextLine &from, size_t firstWord, bool mayName) {
		for (size_t i = firstWord; i < from.words.size(); ++i) {
			const std::string &word = from.words[i];
			if (word.starts_with('.')) {
				const TextLine *style = FindStyle(package, word.substr(1));
				if (!style) {
					from.Complain("there is no style " + word);
					continue;
				}
				std::string nobody;
				const Attributes inherited = CollectAttributes(*style, package, nobody);
				attributes.insert(attributes.end(), inherited.begin(), inherited.end());
			} else if (IsFlag(word)) {
				attributes.emplace_back(word, "yes");
			} else if (mayName && elementName.empty()) {
				elementName = word;
			} else {
				from.Complain("what does \"" + word + "\" mean here?");
			}
		}
		attributes.insert(attributes.end(), from.values.begin(), from.values.end());
		if (from.text)
			attributes.emplace_back("text", *from.text);
	};
	const bool isStyle = line.Kind() == "style";
	add(line, isStyle ? 2 : 1, !isStyle);
	return attributes;
}

void Layouts::ApplyAttribute(Element &element, const TextLine &line, const std::string &key, const std::string &value) {
	if (!element.SetAttribute(key, value))
		line.Complain(
			fmt::format("there is no setting \"{}\" for {}", key, line.Kind() == "on" ? "this" : line.Kind()));
}

// Pages

// "state:open,done"
std::optional<Component::Condition> Layouts::ReadCondition(const TextLine &line, std::string_view text,
														   Component &owner) {
	const auto sides = Split(text, ':');
	Controller *controller = owner.FindController(sides[0]);
	if (!controller || sides.size() != 2) {
		line.Complain(fmt::format("\"{}\" names no controller and its pages", text));
		return std::nullopt;
	}
	Component::Condition condition{controller, {}};
	for (const std::string_view page : Split(sides[1], ','))
		if (const int index = controller->FindPage(page); index >= 0)
			condition.pages.push_back(index);
		else
			line.Complain(fmt::format("{} has no page {}", sides[0], page));
	return condition;
}

void Layouts::AddShowRule(Element &element, const TextLine &line, std::string_view conditions, const Scope &scope) {
	Component::ShowRule rule{Ref<Element>(element), {}};
	for (const std::string_view part : Split(conditions, '&'))
		if (auto condition = ReadCondition(line, part, scope.owner))
			rule.conditions.push_back(std::move(*condition));
	scope.owner._showRules.push_back(std::move(rule));
}

// "on state:open color=jade": what a page changes, against what the element's own line says.
void Layouts::AddPageRule(Element &element, const TextLine &line, const Attributes &usual, const Scope &scope) {
	// A button's own pages are its business, wherever it stands.
	auto *component = dynamic_cast<Component *>(&element);
	const std::string_view controller = Split(line.Word(1), ':')[0];
	Component &owner = component && component->FindController(controller) ? *component : scope.owner;
	const auto condition = ReadCondition(line, line.Word(1), owner);
	if (!condition)
		return;
	Attributes changes = line.values;
	if (line.text)
		changes.emplace_back("text", *line.text);
	for (size_t i = 2; i < line.words.size(); ++i)
		changes.emplace_back(line.words[i], "yes");
	_building.push_back({&line, &scope.package});
	const bool isNew = _triedLines.insert(&line).second;
	for (const auto &[key, value] : changes) {
		const auto before = UsualValue(usual, key, value);
		if (!before) {
			line.Complain(fmt::format("the element's own line must say its usual {}", key));
			continue;
		}
		if (isNew) { // so that a mistake shows now and not when the page is turned
			ApplyAttribute(element, line, key, value);
			ApplyAttribute(element, line, key, *before);
		}
		auto &rules = owner._attributeRules;
		auto rule = std::find_if(rules.begin(), rules.end(), [&](const auto &candidate) {
			return candidate.target == &element && candidate.key == key;
		});
		if (rule == rules.end())
			rule = rules.insert(rule, {Ref<Element>(element), key, *before, {}, *before});
		rule->values.push_back({*condition, value});
	}
	_building.pop_back();
}

}
