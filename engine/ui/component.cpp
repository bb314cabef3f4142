#include "engine/ui/component.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <fmt/format.h>

#include "engine/core/text_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/root.h"
#include "engine/ui/scroller.h"
#include "engine/ui/text.h"

namespace engine::ui {

Component::Component(Root &root) : Element(root) {}
// Defined here because the header only declares Scroller, and the unique_ptr needs the whole type
// to delete it.
Component::~Component() = default;

// Takes ownership of the child, which must not be null; a negative index means the top.
Element &Component::Add(std::unique_ptr<Element> child, int index) {
	Element &added = *child;
	added._parent = this;
	const bool isOnTop = index < 0 || index >= static_cast<int>(_children.size());
	_children.insert(isOnTop ? _children.end() : _children.begin() + index, std::move(child));
	ArrangeSoon();
	return added;
}

// Hands ownership to the caller, or returns null for an element that is no direct child. The
// parent is cleared before OnTakenOut runs.
std::unique_ptr<Element> Component::TakeOut(Element &child) {
	const int index = IndexOf(child);
	if (index < 0)
		return nullptr;
	std::unique_ptr<Element> taken = std::move(_children[static_cast<size_t>(index)]);
	_children.erase(_children.begin() + index);
	taken->_parent = nullptr;
	taken->OnTakenOut();
	ArrangeSoon();
	return taken;
}

void Component::OnTakenOut() {
	for (const auto &child : _children)
		child->OnTakenOut();
}

int Component::IndexOf(const Element &child) const {
	for (size_t i = 0; i < _children.size(); ++i)
		if (_children[i].get() == &child)
			return static_cast<int>(i);
	return -1;
}

// The index counts without the child: moving a to 1 in a, b, c gives b, a, c.
void Component::MoveChild(Element &child, int index) {
	if (std::unique_ptr<Element> taken = TakeOut(child))
		Add(std::move(taken), index);
}

void Component::DestroyChildren() {
	// Ends each child before it leaves the tree, unless it has vanished already, and hands it to
	// the root instead of deleting it here.
	while (!_children.empty()) {
		Element &child = *_children.back();
		if (!child.HasVanished())
			child.End();
		_root.Bury(TakeOut(child));
	}
}

void Component::End() {
	// Goes by index, since ending a child may change the list.
	for (size_t i = 0; i < _children.size(); ++i)
		_children[i]->End();
	Element::End();
}

Element *Component::FindChild(std::string_view path) const {
	const size_t slash = path.find('/');
	if (slash != path.npos) {
		const auto *step = dynamic_cast<const Component *>(FindChild(path.substr(0, slash)));
		return step ? step->FindChild(path.substr(slash + 1)) : nullptr;
	}
	Element *found = FindOwn(path);
	bool goesDeeper = true;
	// FindOwn has looked at the direct children, so depth 1 starts with theirs. A pass sets
	// goesDeeper again only if it met a component on its last level; the search stops when there
	// is no level left.
	for (int depth = 1; !found && std::exchange(goesDeeper, false); ++depth)
		found = FindAtDepth(path, depth, goesDeeper);
	return found;
}

Element *Component::FindOwn(std::string_view wanted) const {
	for (const auto &child : _children)
		if (child->name == wanted)
			return child.get();
	// A group with an empty source counts as part of this layout, so its children are searched as
	// own ones; parts with a source are left to FindAtDepth.
	for (const auto &child : _children)
		if (const auto *group = dynamic_cast<const Component *>(child.get()); group && group->_source.empty())
			if (Element *found = group->FindOwn(wanted))
				return found;
	return nullptr;
}

Element *Component::FindAtDepth(std::string_view wanted, int depth, bool &goesDeeper) const {
	for (const auto &child : _children) {
		if (depth == 0 && child->name == wanted)
			return child.get();
		const auto *component = dynamic_cast<const Component *>(child.get());
		goesDeeper = goesDeeper || (component && depth == 0);
		if (Element *found = component && depth > 0 ? component->FindAtDepth(wanted, depth - 1, goesDeeper) : nullptr)
			return found;
	}
	return nullptr;
}

void Component::ReportMissing(std::string_view kind, std::string_view wanted) const {
	if (_isStandIn) // for something that was reported already
		return;
	const std::string place = _root.PlaceBeingBuilt();
	_root.GetLayouts().ReportOnce(
		fmt::format("{}: {} holds no {} \"{}\"", place.empty() ? _source : place, name, kind, wanted));
}

Controller &Component::AddController(std::string controllerName, std::vector<std::string> pages) {
	_controllers.push_back(std::make_unique<Controller>(*this, std::move(controllerName), std::move(pages)));
	return *_controllers.back();
}

Controller *Component::FindController(std::string_view wanted) const {
	for (const auto &controller : _controllers)
		if (controller->name == wanted)
			return controller.get();
	return nullptr;
}

Controller &Component::GetController(std::string_view wanted) {
	if (Controller *controller = FindController(wanted))
		return *controller;
	ReportMissing("controller", wanted);
	constexpr int plenty = 32; // pages of the stand-in: any that code may ask for
	return AddController(std::string(wanted), std::vector<std::string>(plenty));
}

Transition *Component::FindTransition(std::string_view wanted) const {
	for (const auto &transition : _transitions)
		if (transition->IsCalled(wanted))
			return transition.get();
	return nullptr;
}

Transition &Component::GetTransition(std::string_view wanted) {
	if (Transition *transition = FindTransition(wanted))
		return *transition;
	ReportMissing("transition", wanted);
	TextLine line;
	line.words = {"transition", std::string(wanted)};
	_transitions.push_back(std::make_unique<Transition>(*this, line));
	return *_transitions.back();
}

void Component::SkipFadeIn() {
	for (const auto &transition : _transitions)
		transition->SkipFadeIn();
	for (const auto &child : _children)
		if (auto *inner = dynamic_cast<Component *>(child.get()); inner && inner->IsVisible())
			inner->SkipFadeIn();
}

void Component::SetTitle(std::string_view text) {
	Child<Text>("title").SetText(text);
}
void Component::SetIcon(std::string_view url) {
	Child<Image>("icon").SetUrl(url);
}

std::string Component::ShownText() const {
	// FindChild, not Child, so that a missing title is not reported.
	const Element *title = FindChild("title");
	return title ? title->ShownText() : std::string();
}

Scroller &Component::MakeScroller() {
	// The flags are set only when the scroller is made, so a later "clip=no" stays in force.
	if (!_scroller) {
		_scroller = std::make_unique<Scroller>(*this);
		isClipped = true;
		isSolid = true;
		flow.keepsStart = true;
	}
	return *_scroller;
}

void Component::StandAsNew() {
	for (const auto &transition : _transitions)
		transition->Rewind();
	_moved = {0, 0};
	scale = {1, 1};
	rotation = 0;
	alpha = 1;
	motion = {};
	SetVisible(true);
}

Vec2 Component::ScrollOffset() const {
	return _scroller ? -_scroller->Position() : Vec2(0, 0);
}

// Pages

bool Component::Condition::IsMet() const {
	return std::find(pages.begin(), pages.end(), controller->Page()) != pages.end();
}

void Component::ApplyPages() {
	for (const ShowRule &rule : _showRules) {
		Element *target = rule.target.Get();
		if (!target)
			continue;
		const bool isShown = std::ranges::all_of(rule.conditions, &Condition::IsMet);
		// Equal flags mean that the target is out of date, so only a real change is announced. A
		// rule without conditions shows its target.
		if (target->_isHiddenByPage == isShown) {
			target->_isHiddenByPage = !isShown;
			target->OnVisibleChanged();
			target->RoomChanged();
		}
	}
	for (AttributeRule &rule : _attributeRules) {
		const std::string *value = &rule.usual;
		// The last value whose conditions are met wins; if there is none, the usual one holds.
		for (const PageValue &candidate : rule.values)
			if (std::ranges::all_of(candidate.conditions, &Condition::IsMet))
				value = &candidate.value;
		if (rule.target && *value != rule.applied) {
			// Noted first, so that a SetAttribute that leads back here does not apply the same
			// value again.
			rule.applied = *value;
			rule.target->SetAttribute(rule.key, *value);
		}
	}
}

// Each frame

void Component::Update(float seconds) {
	if (_scroller)
		_scroller->Update(seconds);
	for (size_t i = 0; i < _transitions.size(); ++i)
		_transitions[i]->Update(seconds);
	// By index, since an update may add to the list. Lingering children are still drawn, but get
	// no updates.
	for (size_t i = 0; i < _children.size(); ++i)
		if (!_children[i]->lingers)
			_children[i]->Update(seconds);
}

void Component::Draw(Canvas &canvas, const DrawState &state) {
	if (!isClipped) {
		DrawChildren(canvas, state);
		return;
	}
	canvas.GetPainter().PushClip(Around(state.transform, {0, 0, _size.x, _size.y}));
	DrawChildren(canvas, state);
	canvas.GetPainter().PopClip();
}

void Component::DrawChildren(Canvas &canvas, const DrawState &state) {
	constexpr float overhang = 160; // units that badges and glows may stand out of their element
	// A width of 400 gives a range from -160 to 560, so a child just outside a clipped area is
	// still drawn and can show what stands out of it.
	const Rect shown = Around(state.transform, {-overhang, -overhang, _size.x + 2 * overhang, _size.y + 2 * overhang});
	for (const auto &child : _children) {
		if (!child->IsVisible() && !child->lingers)
			continue;
		const DrawState own = child->StateUnder(state);
		const bool isInView =
			!isClipped || Around(own.transform, {0, 0, child->_size.x, child->_size.y}).Overlaps(shown);
		if (own.tint.a > 0 && isInView)
			child->Draw(canvas, own);
	}
}

Element *Component::Hit(Vec2 local) {
	const bool isInside = Rect{0, 0, _size.x, _size.y}.Contains(local);
	if (isClipped && !isInside)
		return nullptr;
	// From last to first, as the last drawn lies on top. Without clipping, children that reach
	// outside this area can be hit there too.
	for (size_t i = _children.size(); i-- > 0;) {
		Element &child = *_children[i];
		if (!child.IsVisible() || !child.IsTouchable() || child.motion.alpha * child.alpha <= 0)
			continue;
		const Affine toParent = child.LocalTransform();
		// A scale of 0 has no inverse, so no point can be carried into such a child.
		if (toParent.Determinant() == 0)
			continue;
		if (Element *hit = child.Hit(toParent.Inverse() * local))
			return hit;
	}
	return isInside && TakesTouches() ? this : nullptr;
}

bool Component::SetAttribute(std::string_view key, std::string_view value) {
	// Any value but "no" switches a flag on.
	const bool isYes = value != "no";
	if (SetFlowAttribute(key, value))
		ArrangeSoon();
	else if (key == "clip")
		isClipped = isYes;
	else if (key == "scroll")
		MakeScroller().direction = ChoiceFrom<Scroller::Direction>(key, value, {"yes", "down", "across", "both"});
	else if (key == "paged")
		MakeScroller().isPaged = isYes;
	else if (key == "text")
		SetTitle(_root.Translated(value));
	else if (key == "icon")
		SetIcon(value);
	else if (key == "page") { // "state:open"
		const auto page = Split(value, ':');
		GetController(page[0]).SetPage(page.back());
	} else
		return Element::SetAttribute(key, value);
	return true;
}

}
