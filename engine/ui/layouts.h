#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/text_tree.h"
#include "engine/ui/component.h"

namespace engine::ui {

class Root;

// Reads layouts and makes components of them. A package is a file `ui/<Package>.ui` or all files of a folder
// `ui/<Package>/`; each of its top lines is a component that others can use by name. Components of the package "Common"
// and the styles in `ui/styles.ui` can be used everywhere. ui/README.md in the content explains how layouts are
// written.
class Layouts {
public:
	Layouts(Root &root, std::filesystem::path folder);
	~Layouts();

	// A new component of the package or of "Common"; a visible placeholder and one line in the log where there is none.
	std::unique_ptr<Component> Create(std::string_view package, std::string_view component);
	// By its address, "ui://Package/Component" or "Package/Component".
	std::unique_ptr<Component> Create(std::string_view url);
	bool Has(std::string_view package, std::string_view component);
	// Where a component lies that a layout of this package names: "Common/RedDot" for "RedDot". One that isn't there is
	// told in the log, once.
	std::string AddressOf(std::string_view component, std::string_view package);

	// Reading a package ahead saves time later; forgetting one makes it be read anew.
	bool LoadPackage(std::string_view package);
	void ForgetPackage(std::string_view package);
	void ForgetAllPackages();

	// Another kind of element that layouts may use.
	void AddKind(std::string kind, std::function<std::unique_ptr<Element>(Root &)> make);

	// The line of a layout that is being followed, "ui/MainLevelWin.ui:12", and its package. Empty while none is.
	std::string PlaceBeingBuilt() const;
	std::string_view PackageBeingBuilt() const;

private:
	struct Package {
		std::string name;
		std::vector<TextLine> files;
		std::unordered_map<std::string, const TextLine *> components;
		std::unordered_map<std::string, const TextLine *> styles;
	};
	struct Scope { // what an element's line may refer to
		Package &package;
		Component &owner; // has the controllers and transitions
	};
	using Attributes = std::vector<std::pair<std::string, std::string>>;

	Package *GetPackage(std::string_view name);
	void ReadFile(Package &package, const std::filesystem::path &file);
	const TextLine *FindComponent(Package &from, const std::string &name, Package *&home);
	const TextLine *FindStyle(Package &from, const std::string &name);

	std::unique_ptr<Component> CreateAt(const std::string &address);
	std::unique_ptr<Element> Make(const TextLine &line, Package &package);
	std::unique_ptr<Component> BuildComponent(const TextLine &line, Package &package);
	std::unique_ptr<Element> BuildChild(const TextLine &line, const Scope &scope);
	void ApplyLine(Element &element, const TextLine &line, const Scope &scope, bool isDefinition);
	Attributes CollectAttributes(const TextLine &line, Package &package, std::string &elementName);
	void ApplyAttribute(Element &element, const TextLine &line, const std::string &key, const std::string &value);
	void AddPageRule(Element &element, const TextLine &line, const Attributes &usual, const Scope &scope);
	void AddShowRule(Element &element, const TextLine &line, std::string_view conditions, const Scope &scope);
	std::optional<Component::Condition> ReadCondition(const TextLine &line, std::string_view text, Component &owner);

	Root &_root;
	std::filesystem::path _folder;
	std::map<std::string, std::unique_ptr<Package>, std::less<>> _packages; // null: there is no such package
	std::unordered_map<std::string, std::function<std::unique_ptr<Element>(Root &)>> _kinds;
	struct Step {
		const TextLine *line;
		const Package *package;
	};
	std::vector<Step> _building; // definitions and the lines that use them, the current one last
	std::unordered_set<const TextLine *> _triedLines;
	std::unordered_set<std::string> _missing; // addresses that were complained about
};

}
