#include "engine/ui/layouts.h"

#include <algorithm>
#include <array>

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/root.h"
#include "engine/ui/text.h"

namespace engine::ui {
namespace {

constexpr std::string_view CommonPackage = "Common", StylesFile = "styles.ui";

// Words that stand alone in a line and mean "...=yes". Any other word there is the element's name.
bool IsFlag(std::string_view word) {
	static constexpr std::array<std::string_view, 19> flags = {
		"fill",	   "hidden", "free",	 "grey",  "solid", "clip",	"wrap",		"shrink",  "virtual", "endless",
		"paged", "scroll", "selected", "light", "fit",   "upwards", "password", "popping", "static"};
	return std::find(flags.begin(), flags.end(), word) != flags.end();
}

// Lines below an element that are about it and no children of their own.
bool IsAboutParent(std::string_view kind) {
	return kind == "on" || kind == "set" || kind == "controller" || kind == "transition";
}

}

Layouts::Layouts(Root &root, std::filesystem::path folder) : _root(root), _folder(std::move(folder)) {
	AddKind("component", [](Root &r) { return std::make_unique<Component>(r); });
	AddKind("group", [](Root &r) { return std::make_unique<Component>(r); });
	AddKind("row", [](Root &r) {
		auto row = std::make_unique<Component>(r);
		row->flow.kind = Flow::Kind::Row;
		return row;
	});
	AddKind("column", [](Root &r) {
		auto column = std::make_unique<Component>(r);
		column->flow.kind = Flow::Kind::Column;
		return column;
	});
	AddKind("grid", [](Root &r) {
		auto grid = std::make_unique<Component>(r);
		grid->flow.kind = Flow::Kind::Grid;
		return grid;
	});
	AddKind("button", [](Root &r) { return std::make_unique<Button>(r); });
	AddKind("text", [](Root &r) { return std::make_unique<Text>(r); });
	AddKind("image", [](Root &r) { return std::make_unique<Image>(r); });
}

Layouts::~Layouts() = default;

void Layouts::AddKind(std::string kind, std::function<std::unique_ptr<Element>(Root &)> make) {
	_kinds[std::move(kind)] = std::move(make);
}

std::string Layouts::PlaceBeingBuilt() const { return _building.empty() ? "code" : _building.back()->Place(); }

// Packages

Layouts::Package *Layouts::GetPackage(std::string_view name) {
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

bool Layouts::LoadPackage(std::string_view package) { return GetPackage(package) != nullptr; }

void Layouts::ForgetPackage(std::string_view package) {
	if (const auto known = _packages.find(package); known != _packages.end())
		_packages.erase(known);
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

std::unique_ptr<Component> Layouts::Create(std::string_view url) {
	constexpr std::string_view scheme = "ui://";
	if (url.starts_with(scheme))
		url.remove_prefix(scheme.size());
	const size_t slash = url.find('/');
	return slash == url.npos ? Create(CommonPackage, url) : Create(url.substr(0, slash), url.substr(slash + 1));
}

std::unique_ptr<Component> Layouts::Create(std::string_view packageName, std::string_view componentName) {
	if (Package *package = GetPackage(packageName)) {
		const auto found = package->components.find(std::string(componentName));
		if (found != package->components.end())
			return BuildComponent(*found->second, *package);
	}
	LogError("There is no component {}/{}", packageName, componentName);
	auto placeholder = std::make_unique<Component>(_root);
	placeholder->name = componentName;
	auto picture = std::make_unique<Image>(_root);
	picture->SetUrl("missing-component");
	picture->SetAttribute("middle", "0");
	placeholder->Add(std::move(picture));
	placeholder->SetAttribute("size", "128");
	return placeholder;
}

// An element of the line's kind: a basic one, or an instance of another component.
std::unique_ptr<Element> Layouts::Make(const TextLine &line, Package &package) {
	if (const auto kind = _kinds.find(line.Kind()); kind != _kinds.end())
		return kind->second(_root);
	Package *home = nullptr;
	const TextLine *definition = FindComponent(package, line.Kind(), home);
	if (!definition) {
		line.Complain("there is no kind of element called " + line.Kind());
		return nullptr;
	}
	if (std::find(_building.begin(), _building.end(), definition) != _building.end()) {
		line.Complain(line.Kind() + " contains itself");
		return nullptr;
	}
	return BuildComponent(*definition, *home);
}

std::unique_ptr<Component> Layouts::BuildComponent(const TextLine &line, Package &package) {
	_building.push_back(&line);
	std::unique_ptr<Element> element = Make(line, package);
	auto *made = dynamic_cast<Component *>(element.get());
	if (!made) {
		if (element)
			line.Complain("only a component can stand at the top of a layout");
		element = std::make_unique<Component>(_root);
		made = static_cast<Component *>(element.get());
	}
	const Scope scope{package, *made};
	for (const TextLine &child : line.children) // first, since everything below may refer to them
		if (child.Kind() == "controller")
			made->AddController(child.Word(1), {child.words.begin() + std::min<long>(2, std::ssize(child.words)), child.words.end()});
	ApplyLine(*made, line, scope, true);
	for (const TextLine &child : line.children)
		if (child.Kind() == "transition")
			made->_transitions.push_back(std::make_unique<Transition>(*made, child));
	made->ApplyPages();
	made->Place({0, 0});
	_building.pop_back();
	return std::unique_ptr<Component>(static_cast<Component *>(element.release()));
}

std::unique_ptr<Element> Layouts::BuildChild(const TextLine &line, const Scope &scope) {
	_building.push_back(&line);
	std::unique_ptr<Element> element = Make(line, scope.package);
	if (element)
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
		if (std::unique_ptr<Element> made = BuildChild(child, scope))
			component->Add(std::move(made));
	}
	for (const auto &[key, value] : attributes) {
		if (key == "show")
			AddShowRule(element, line, value, scope);
		else if (!element.SetAttribute(key, value))
			line.Complain(fmt::format("{} knows no setting \"{}\"", line.Kind(), key));
	}
	for (const TextLine &child : line.children) {
		if (child.Kind() == "on") {
			AddPageRule(element, child, attributes, scope);
		} else if (child.Kind() == "set") { // changes an element inside of the used component
			Element *inner = component ? component->FindChild(child.Word(1)) : nullptr;
			if (inner) {
				_building.push_back(&child);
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

void Layouts::AddShowRule(Element &element, const TextLine &line, std::string_view text, const Scope &scope) {
	Component::ShowRule rule{Ref<Element>(element), {}};
	for (const std::string_view part : Split(text, '&')) {
		const auto sides = Split(part, ':');
		Controller *controller = scope.owner.FindController(sides[0]);
		if (!controller || sides.size() != 2) {
			line.Complain(fmt::format("{} names no controller and its pages", part));
			return;
		}
		Component::Condition condition{controller, {}};
		for (const std::string_view page : Split(sides[1], ','))
			if (const int index = controller->FindPage(page); index >= 0)
				condition.pages.push_back(index);
			else
				line.Complain(fmt::format("{} has no page {}", sides[0], page));
		rule.conditions.push_back(std::move(condition));
	}
	scope.owner._showRules.push_back(std::move(rule));
}

// "on state:open color=jade": what a page changes, against what the element's own line says.
void Layouts::AddPageRule(Element &element, const TextLine &line, const Attributes &usual, const Scope &scope) {
	const auto sides = Split(line.Word(1), ':');
	// A button's own pages are its business, wherever it stands.
	auto *component = dynamic_cast<Component *>(&element);
	Component &owner = component && component->FindController(sides[0]) ? *component : scope.owner;
	Controller *controller = owner.FindController(sides[0]);
	if (!controller || sides.size() != 2) {
		line.Complain(line.Word(1) + " names no controller and its pages");
		return;
	}
	Component::Condition condition{controller, {}};
	for (const std::string_view page : Split(sides[1], ','))
		if (const int index = controller->FindPage(page); index >= 0)
			condition.pages.push_back(index);
		else
			line.Complain(fmt::format("{} has no page {}", sides[0], page));
	Attributes changes = line.values;
	if (line.text)
		changes.emplace_back("text", *line.text);
	for (size_t i = 2; i < line.words.size(); ++i)
		changes.emplace_back(line.words[i], "yes");
	for (const auto &[key, value] : changes) {
		auto &rules = owner._attributeRules;
		auto rule = std::find_if(rules.begin(), rules.end(), [&](const auto &candidate) {
			return candidate.target == &element && candidate.key == key;
		});
		if (rule == rules.end()) {
			const auto own = std::find_if(usual.rbegin(), usual.rend(), [&](const auto &pair) { return pair.first == key; });
			if (own == usual.rend() && value != "yes") {
				line.Complain(fmt::format("the element's own line must say its usual {}", key));
				continue;
			}
			const std::string before = own == usual.rend() ? "no" : own->second;
			rules.push_back({Ref<Element>(element), key, before, {}, before});
			rule = rules.end() - 1;
		}
		rule->values.push_back({condition, value});
	}
}

}
