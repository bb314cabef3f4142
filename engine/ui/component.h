#pragma once

#include <memory>
#include <vector>

#include "engine/ui/controller.h"
#include "engine/ui/element.h"
#include "engine/ui/flow.h"
#include "engine/ui/transition.h"

namespace engine::ui {

class Scroller;

// An element with children: a window's content, a panel, a row, a list cell. Children are found by name, pages and
// transitions come from the layout.
class Component : public Element {
public:
	explicit Component(Root &root);
	~Component() override;

	// The layout's component that this was made from, "MainLevelWin/Main"; empty when code made it.
	const std::string &Source() const { return _source; }

	// Children, drawn in this order
	const std::vector<std::unique_ptr<Element>> &Children() const { return _children; }
	Element &Add(std::unique_ptr<Element> child, int index = -1); // an index beyond the end is the top
	template <class T> T &Add(std::unique_ptr<T> child) {
		T &added = *child;
		Add(std::unique_ptr<Element>(std::move(child)));
		return added;
	}
	std::unique_ptr<Element> TakeOut(Element &child);
	int IndexOf(const Element &child) const;
	void MoveChild(Element &child, int index);
	void DestroyChildren();

	// The child with this name, however deep: first among those of its own layout, then the nearest inside the parts
	// that it uses. "row/icon" looks for icon below row. Nothing is logged.
	Element *FindChild(std::string_view path) const;
	// The same for one that must be there: otherwise one line in the log names it, and a stand-in of its kind that is
	// not shown takes its place, so that the window still works.
	template <class T = Element> T &Child(std::string_view path) {
		if (T *child = dynamic_cast<T *>(FindChild(path)))
			return *child;
		return MissingChild<T>(path);
	}

	Controller &AddController(std::string controllerName, std::vector<std::string> pages);
	Controller *FindController(std::string_view wanted) const;
	Controller &GetController(std::string_view wanted); // a missing one is logged and does nothing
	Transition *FindTransition(std::string_view wanted) const;
	Transition &GetTransition(std::string_view wanted);
	const std::vector<std::unique_ptr<Transition>> &Transitions() const { return _transitions; }
	void SkipFadeIn(); // of its transitions, and of all inside

	// The text of the child "title" and the picture of the child "icon", as buttons and labels have them.
	void SetTitle(std::string_view text);
	void SetIcon(std::string_view url);
	std::string ShownText() const override;

	Flow flow;
	bool isClipped = false; // nothing is drawn or touched outside its area

	Scroller *GetScroller() const { return _scroller.get(); }
	Scroller &MakeScroller();
	Vec2 ScrollOffset() const; // what scrolling adds to the places of the children

	void ArrangeSoon(); // something inside has a new size or was shown or hidden
	void ApplyPages();	// after a controller has turned

	Vec2 NaturalSize(Vec2) override { return _contentSize; }
	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Draw(Canvas &canvas, const DrawState &state) override;
	void Update(float seconds) override;
	Element *Hit(Vec2 local) override;

protected:
	friend class Layouts;
	friend class List;
	friend class Root;
	friend class Scroller;

	void StandAsNew(); // undoes what code and transitions did to its place and look
	void OnResized() override;
	void OnTakenOut() override;
	void End() override;

	void Place(Vec2 room) override;
	void Arrange();
	virtual void ArrangeChildren();
	// Moves the children that name no place of their own, and returns the room that all of them take.
	virtual Vec2 ArrangeFlow() { return RunFlow(flow); }
	Vec2 RunFlow(const Flow &rules, float start = 0);
	Vec2 Inner() const { return _size - flow.Padding(); }
	bool IsFlowing(const Element &child) const;
	static void PutChild(Element &child, const Rect &area); // for those who arrange by rules of their own
	virtual void OnScrolled() {}							// before anybody else hears of it

	void DrawChildren(Canvas &canvas, const DrawState &state);

private:
	// "state:open,done": one controller and the pages that count.
	struct Condition {
		Controller *controller;
		std::vector<int> pages;
		bool IsMet() const;
	};
	using Conditions = std::vector<Condition>; // all must be met
	struct ShowRule {
		Ref<Element> target;
		Conditions conditions;
	};
	struct PageValue {
		Conditions conditions;
		std::string value;
	};
	struct AttributeRule {
		Ref<Element> target;
		std::string key, usual;
		std::vector<PageValue> values;
		std::string applied;
	};

	Element *FindOwn(std::string_view wanted) const;
	Element *FindAtDepth(std::string_view wanted, int depth, bool &goesDeeper) const;
	Vec2 ContentReach() const;
	bool SetFlowAttribute(std::string_view key, std::string_view value);

	template <class T> T &MissingChild(std::string_view path);
	void ReportMissing(std::string_view kind, std::string_view wanted) const;

	std::vector<std::unique_ptr<Element>> _children;
	std::vector<std::unique_ptr<Element>> _standIns;
	std::vector<std::unique_ptr<Controller>> _controllers;
	std::vector<std::unique_ptr<Transition>> _transitions;
	std::vector<ShowRule> _showRules;
	std::vector<AttributeRule> _attributeRules;
	std::unique_ptr<Scroller> _scroller;
	std::vector<Flow::Item> _flowItems; // kept, so that arranging needs no memory
	std::string _source;
	Vec2 _contentSize{0, 0};
	bool _mustArrange = true, _isStandIn = false;
};

template <class T> T &Component::MissingChild(std::string_view path) {
	for (const auto &standIn : _standIns)
		if (T *known = dynamic_cast<T *>(standIn.get()); known && known->name == path)
			return *known;
	ReportMissing("element", path);
	auto standIn = std::make_unique<T>(_root);
	standIn->name = path;
	if constexpr (std::is_base_of_v<Component, T>)
		static_cast<Component &>(*standIn)._isStandIn = true;
	T &result = *standIn;
	_standIns.push_back(std::move(standIn));
	return result;
}

}
