/*
 * Reads packages of layout text when they are first named, keeps them, and turns names into the
 * lines that define them. A request goes through AddressOf, which settles the package, and then to
 * CreateAt, which builds. Lookups by package name go through GetPackage, which answers from
 * _packages once a name has been tried. The maps of a package point into its parsed lines, so
 * these must stay where they are until ForgetAllPackages drops them all together. _building tells
 * which line is being followed, and _reported keeps a mistake from being logged again.
 */
#include "engine/ui/layouts.h"

#include <algorithm>
#include <set>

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

constexpr std::string_view CommonPackage = "Common", StylesPackage = "styles";

template <class T> std::unique_ptr<Element> MakeOne(Root &root) {
	return std::make_unique<T>(root);
}
template <Flow::Kind kind> std::unique_ptr<Element> MakeFlowing(Root &root) {
	auto component = std::make_unique<Component>(root);
	component->flow.kind = kind;
	return component;
}

}

Layouts::Layouts(Root &root, std::filesystem::path folder) : _root(root), _folders{std::move(folder)} {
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

// A kind added under a known name replaces the earlier one. Make looks for kinds before
// components, so a component with the name of a kind can't be reached in a layout by that bare
// name.
void Layouts::AddKind(std::string kind, std::function<std::unique_ptr<Element>(Root &)> make) {
	_kinds[std::move(kind)] = std::move(make);
}

std::string Layouts::PlaceBeingBuilt() const {
	return _building.empty() ? "" : _building.back().line->Place();
}

std::string_view Layouts::PackageBeingBuilt() const {
	return _building.empty() ? std::string_view() : _building.back().package->name;
}

void Layouts::ReportOnce(std::string mistake) {
	// The text is moved into the set, so it has to be logged from there.
	if (const auto [known, isNew] = _reported.insert(std::move(mistake)); isNew)
		LogError("{}", *known);
}

void Layouts::Complain(const TextLine &line, std::string_view what) {
	ReportOnce(fmt::format("{}: {}", line.Place(), what));
}

// Packages

Layouts::Package *Layouts::GetPackage(std::string_view name) {
	if (name.empty())
		return nullptr;
	// A null entry is known too, so a package that doesn't exist isn't searched for on the disk
	// again.
	if (const auto known = _packages.find(name); known != _packages.end())
		return known->second.get();
	auto package = std::make_unique<Package>();
	package->name = name;
	for (const std::filesystem::path &folder : _folders)
		ReadFiles(*package, folder);
	// The lines don't move any more, so they can be referred to.
	for (const TextLine &fileLine : package->files)
		for (const TextLine &line : fileLine.children) {
			// The first word of a line picks the group and the second is its key. emplace keeps
			// the line that came first, so of two folders with the same name in them the one added
			// earlier wins.
			Lines &group = line.Kind() == "style"		 ? package->styles
						   : line.Kind() == "transition" ? package->transitions
														 : package->components;
			if (!group.emplace(line.Word(1), &line).second)
				line.Complain(line.Word(1) + " is there twice");
		}
	if (package->files.empty())
		package.reset();
	return _packages.emplace(std::string(name), std::move(package)).first->second.get();
}

void Layouts::ReadFiles(Package &package, const std::filesystem::path &folder) {
	std::error_code error;
	std::vector<std::filesystem::path> files;
	// With the error code, a folder that isn't there gives no entries instead of an exception, as
	// for a package that is a single file.
	for (const auto &entry : std::filesystem::directory_iterator(folder / package.name, error))
		if (entry.path().extension() == ".ui")
			files.push_back(entry.path());
	if (const std::filesystem::path file = folder / (package.name + ".ui"); std::filesystem::exists(file, error))
		files.push_back(file);
	// Directories are listed in no fixed order. Sorting settles which of two lines with the same
	// name comes first.
	std::ranges::sort(files);
	for (const std::filesystem::path &file : files)
		if (const auto text = ReadFile(file))
			package.files.push_back(ParseTextTree(*text, "ui/" + file.lexically_relative(folder).string()));
}

void Layouts::AddFolder(std::filesystem::path folder) {
	_folders.push_back(std::move(folder));
	// Packages read so far lack the new folder's files, and names remembered as missing may exist
	// there.
	ForgetAllPackages();
}

std::vector<std::string> Layouts::AllAddresses() {
	std::error_code error;
	std::set<std::string> addresses;
	// The file "Shop.ui" and the folder "Shop" both have the stem "Shop", and a package may lie in
	// several folders; the set keeps each address once.
	for (const std::filesystem::path &folder : _folders)
		for (const auto &entry : std::filesystem::directory_iterator(folder, error))
			if (const Package *package = GetPackage(entry.path().stem().string()))
				for (const auto &[name, line] : package->components)
					addresses.insert(package->name + "/" + name);
	return {addresses.begin(), addresses.end()};
}

bool Layouts::LoadPackage(std::string_view package) {
	return GetPackage(package) != nullptr;
}

void Layouts::ForgetAllPackages() {
	// _triedLines points at lines that die with the packages; if it were kept, a new line at the
	// same place in memory would pass for tried. Not to be called while a component is being
	// built, since _building and the builders still refer to these lines.
	_packages.clear();
	_triedLines.clear();
	_reported.clear();
}

bool Layouts::Has(std::string_view package, std::string_view component) {
	const Package *found = GetPackage(package);
	return found && found->components.contains(std::string(component));
}

const TextLine *Layouts::FindComponent(Package &from, const std::string &name, Package *&home) {
	// "Mail/Row" is looked for in Mail, "Row" in the package that uses it, and both then in
	// Common. home is set only on success; names inside the definition are resolved from there.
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

const TextLine *Layouts::FindShared(Lines Package::*kind, Package &from, const std::string &name) {
	// The package's own line goes before the shared one. contains is asked first because [] would
	// add a null line for an unknown name.
	for (Package *package : {&from, GetPackage(StylesPackage)})
		if (package && (package->*kind).contains(name))
			return (package->*kind)[name];
	return nullptr;
}

// Addresses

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
	// The key is the address without the place, so a component missing in many layouts is logged
	// once, with the place that named it first. The address is still returned, and CreateAt makes
	// a placeholder of it.
	if (_reported.insert(address).second)
		LogError("{}{}there is no component {}", place, place.empty() ? "" : ": ", address);
	return address;
}

std::unique_ptr<Component> Layouts::Create(std::string_view url) {
	return CreateAt(AddressOf(url, CommonPackage));
}

std::unique_ptr<Component> Layouts::Create(std::string_view package, std::string_view component) {
	return CreateAt(AddressOf(component, package));
}

}
