#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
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
// and the styles and transitions in `ui/styles.ui` can be used everywhere. ui/README.md in the content explains how
// layouts are written.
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

	// Layouts may say what stands in them while they are looked at alone: `sample="1200"`, `sample=9` rows.
	bool showsSamples = false;

	void AddFolder(std::filesystem::path folder); // with more packages
	std::vector<std::string> AllAddresses();	  // of every component in all folders

	// Reading a package ahead saves time later; what is forgotten is read anew.
	bool LoadPackage(std::string_view package);
	void ForgetAllPackages();

	// Another kind of element that layouts may use.
	void AddKind(std::string kind, std::function<std::unique_ptr<Element>(Root &)> make);

	// The line of a layout that is being followed, "ui/MainLevelWin.ui:12", and its package. Empty while none is.
	std::string PlaceBeingBuilt() const;
	std::string_view PackageBeingBuilt() const;

	// A mistake is told once, however many rows are made of its line.
	void ReportOnce(std::string mistake);
	void Complain(const TextLine &line, std::string_view what);

private:
	using Lines = std::unordered_map<std::string, const TextLine *>;
	struct Package {
		std::string name;
		std::vector<TextLine> files;
		Lines components, styles, transitions;
	};
	struct Scope { // what an element's line may refer to
		Package &package;
		Component *owner;	// of the nearest controllers; none at the top
		const Scope *outer; // has those further out
	};
	using Attributes = std::vector<std::pair<std::string, std::string>>;

	Package *GetPackage(std::string_view name);
	void ReadFiles(Package &package, const std::filesystem::path &folder);
	const TextLine *FindComponent(Package &from, const std::string &name, Package *&home);
	const TextLine *FindShared(Lines Package::*kind, Package &from, const std::string &name);

	std::unique_ptr<Component> CreateAt(const std::string &address);
	std::unique_ptr<Element> Make(const TextLine &line, Package &package);
	std::unique_ptr<Component> BuildComponent(const TextLine &line, Package &package);
	void BuildChild(Component &parent, const TextLine &line, const Scope &scope);
	void ApplyLine(Element &element, const TextLine &line, const Scope &around);
	void ChangeInner(Component &component, const TextLine &line, const Scope &scope);
	void AddTransition(Component &component, const TextLine &line, Package &package);
	void CollectAttributes(const TextLine &line, Package &package, Attributes &into, int depth = 0);
	void ApplyAttribute(Element &element, const TextLine &line, const std::string &key, const std::string &value);
	void ShowSample(Element &element, const TextLine &line, const std::string &sample);

	void AddController(Component &component, const TextLine &line);
	void AddPageRule(Element &element, const TextLine &line, const Attributes &usual, const Scope &scope);
	void AddShowRule(Element &element, const TextLine &line, std::string_view conditions, const Scope &scope);
	void LetTurn(Element &element, const TextLine &line, std::string_view page, const Scope &scope);
	static void ChangeUsual(Element &element, const std::string &key, const std::string &value);
	static Controller *FindController(std::string_view name, const Scope &scope);
	static Component::AttributeRule *FindRule(Component &owner, const Element &element, std::string_view key);
	Component::Conditions ReadConditions(const TextLine &line, std::string_view text, const Scope &scope);

	Root &_root;
	std::vector<std::filesystem::path> _folders;
	std::map<std::string, std::unique_ptr<Package>, std::less<>> _packages; // null: there is no such package
	std::unordered_map<std::string, std::function<std::unique_ptr<Element>(Root &)>> _kinds;
	struct Step {
		const TextLine *line;
		const Package *package;
	};
	std::vector<Step> _building; // definitions and the lines that use them, the current one last
	std::unordered_set<const TextLine *> _triedLines;
	std::unordered_set<std::string> _reported;
};

}
