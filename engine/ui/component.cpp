#include "engine/ui/component.h"

#include <algorithm>
#include <cmath>

#include "engine/core/log.h"
#include "engine/core/text_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/root.h"
#include "engine/ui/scroller.h"
#include "engine/ui/text.h"

namespace engine::ui {

Component::Component(Root &root) : Element(root) {}
Component::~Component() = default;

Element &Component::Add(std::unique_ptr<Element> child, int index) {
	Element &added = *child;
	added._parent = this;
	const bool isOnTop = index < 0 || index >= static_cast<int>(_children.size());
	_children.insert(isOnTop ? _children.end() : _children.begin() + index, std::move(child));
	ArrangeSoon();
	return added;
}

std::unique_ptr<Element> Component::TakeOut(Element &child) {
	const int index = IndexOf(child);
	if (index < 0)
		return nullptr;
	std::unique_ptr<Element> taken = std::move(_children[static_cast<size_t>(index)]);
	_children.erase(_children.begin() + index);
	taken->_parent = nullptr;
	ArrangeSoon();
	return taken;
}

int Component::IndexOf(const Element &child) const {
	for (size_t i = 0; i < _children.size(); ++i)
		if (_children[i].get() == &child)
			return static_cast<int>(i);
	return -1;
}

void Component::MoveChild(Element &child, int index) {
	if (std::unique_ptr<Element> taken = TakeOut(child)) {
		Add(std::move(taken), index);
	}
}

void Component::DestroyChildren() {
	while (!_children.empty())
		_children.back()->Destroy();
}

void Component::End() {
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
	for (const auto &child : _children)
		if (child->name == path)
			return child.get();
	for (const auto &child : _children)
		if (const auto *component = dynamic_cast<const Component *>(child.get()))
			if (Element *found = component->FindChild(path))
				return found;
	return nullptr;
}

void Component::ReportMissing(std::string_view kind, std::string_view wanted) {
	LogError("{} holds no {} \"{}\"", name.empty() ? "A component" : name, kind, wanted);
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
		if (transition->name == wanted)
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

void Component::SetTitle(std::string_view text) { Child<Text>("title").SetText(text); }
void Component::SetIcon(std::string_view url) { Child<Image>("icon").SetUrl(url); }

std::string Component::ShownText() const {
	const Element *title = FindChild("title");
	return title ? title->ShownText() : std::string();
}

Scroller &Component::MakeScroller() {
	if (!_scroller) {
		_scroller = std::make_unique<Scroller>(*this);
		isClipped = true;
		isSolid = true;
	}
	return *_scroller;
}

Vec2 Component::ScrollOffset() const { return _scroller ? -_scroller->Position() : Vec2(0, 0); }

// Pages

bool Component::Condition::IsMet() const {
	return std::find(pages.begin(), pages.end(), controller->Page()) != pages.end();
}

void Component::ApplyPages() {
	for (const ShowRule &rule : _showRules) {
		Element *target = rule.target.Get();
		if (!target)
			continue;
		const bool isShown = std::all_of(rule.conditions.begin(), rule.conditions.end(),
										 [](const Condition &condition) { return condition.IsMet(); });
		if (target->_isHiddenByPage == isShown) {
			target->_isHiddenByPage = !isShown;
			target->RoomChanged();
		}
	}
	for (AttributeRule &rule : _attributeRules) {
		const std::string *value = &rule.usual;
		for (const PageValue &candidate : rule.values)
			if (candidate.condition.IsMet())
				value = &candidate.value;
		if (rule.target && *value != rule.applied) {
			rule.applied = *value;
			rule.target->SetAttribute(rule.key, *value);
		}
	}
}

// Arranging

void Component::OnResized() { _mustArrange = true; }

void Component::ArrangeSoon() {
	for (Component *component = this; component && !component->_mustArrange; component = component->_parent)
		component->_mustArrange = true;
}

void Component::Arrange() {
	_mustArrange = false;
	ArrangeChildren();
}

void Component::ArrangeChildren() {
	const bool flows = flow.kind != Flow::Kind::None;
	const Vec2 inner{_size.x - flow.left - flow.right, _size.y - flow.top - flow.bottom};
	for (size_t i = 0; i < _children.size(); ++i) {
		Element &child = *_children[i];
		const Vec2 room = flows && !child._isOutOfFlow ? inner : _size;
		child.Place(room);
		if (auto *component = dynamic_cast<Component *>(&child); component && component->_mustArrange) {
			component->Arrange();
			child.Place(room);
		}
	}
	const Vec2 content = ArrangeFlow();
	if (!flow.fitsWidth && !flow.fitsHeight)
		return;
	_naturalSize = {flow.fitsWidth ? content.x : _size.x, flow.fitsHeight ? content.y : _size.y};
	if (_naturalSize == _size)
		return;
	_size = _naturalSize;
	for (const auto &child : _children)
		if (!flows || child->_isOutOfFlow)
			child->Place(_size);
	ArrangeFlow();
}

Vec2 Component::ArrangeFlow() {
	if (flow.kind == Flow::Kind::None) {
		Vec2 reach{0, 0};
		for (const auto &child : _children)
			if (child->IsVisible())
				reach = {std::max(reach.x, child->X() + child->Width()), std::max(reach.y, child->Y() + child->Height())};
		return reach + Vec2(flow.right, flow.bottom);
	}
	const Vec2 inner{_size.x - flow.left - flow.right, _size.y - flow.top - flow.bottom};
	const int along = flow.kind == Flow::Kind::Column ? 1 : 0, across = 1 - along;
	const auto aside = [](Flow::Side side, float room) {
		return side == Flow::Side::Start ? 0 : side == Flow::Side::Middle ? room / 2 : room;
	};
	// Lines of children: one for a row or column, as many as needed for a grid.
	struct Line {
		size_t first, end;
		float length, thickness;
	};
	std::vector<Element *> flowing;
	for (const auto &child : _children)
		if (child->IsVisible() && !child->_isOutOfFlow)
			flowing.push_back(child.get());
	std::vector<Line> lines;
	for (size_t i = 0; i < flowing.size(); ++i) {
		const Vec2 size = flowing[i]->Size();
		const bool isGrid = flow.kind == Flow::Kind::Grid;
		const bool isFull = isGrid && !lines.empty() &&
							(flow.columns > 0 ? lines.back().end - lines.back().first >= static_cast<size_t>(flow.columns)
											  : lines.back().length + flow.gap[along] + size[along] > inner[along] + 0.5f);
		if (lines.empty() || isFull)
			lines.push_back({i, i, -flow.gap[along], 0});
		Line &line = lines.back();
		line.end = i + 1;
		line.length += flow.gap[along] + size[along];
		line.thickness = std::max(line.thickness, size[across]);
	}
	Vec2 content{0, 0};
	for (const Line &line : lines) {
		content[along] = std::max(content[along], line.length);
		content[across] += line.thickness + (&line == &lines.back() ? 0 : flow.gap[across]);
	}
	const Vec2 corner{flow.left, flow.top};
	const bool isOneLine = flow.kind != Flow::Kind::Grid;
	float side = 0;
	for (const Line &line : lines) {
		float start = aside(flow.justify, inner[along] - line.length);
		const float thickness = isOneLine ? inner[across] : line.thickness;
		for (size_t i = line.first; i < line.end; ++i) {
			Element &child = *flowing[i];
			Vec2 place;
			place[along] = start;
			place[across] = side + aside(flow.align, thickness - child.Size()[across]);
			const bool isPlacedAcross = across == 0 ? child._placement.IsPlacedAcross() : child._placement.IsPlacedDown();
			if (isPlacedAcross)
				place[across] = child._placement.PositionIn(inner, child.Size())[across];
			child.MoveTo(corner + place);
			start += child.Size()[along] + flow.gap[along];
		}
		side += line.thickness + flow.gap[across];
	}
	content += Vec2(flow.left + flow.right, flow.top + flow.bottom);
	if (_scroller)
		_scroller->SetContentSize(content);
	return content;
}

// Each frame

void Component::Update(float seconds) {
	if (_scroller)
		_scroller->Update(seconds);
	for (size_t i = 0; i < _transitions.size(); ++i)
		_transitions[i]->Update(seconds);
	for (size_t i = 0; i < _children.size(); ++i)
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
	for (const auto &child : _children) {
		if (!child->IsVisible())
			continue;
		const DrawState own = child->StateUnder(state);
		if (own.tint.a > 0)
			child->Draw(canvas, own);
	}
}

Element *Component::Hit(Vec2 local) {
	const bool isInside = Rect{0, 0, _size.x, _size.y}.Contains(local);
	if (isClipped && !isInside)
		return nullptr;
	for (size_t i = _children.size(); i-- > 0;) {
		Element &child = *_children[i];
		if (!child.IsVisible() || !child.IsTouchable() || child.motion.alpha * child.alpha <= 0)
			continue;
		if (Element *hit = child.Hit(child.LocalTransform().Inverse() * local))
			return hit;
	}
	return isInside && TakesTouches() ? this : nullptr;
}

bool Component::SetAttribute(std::string_view key, std::string_view value) {
	bool isValid = true;
	const auto number = [&](std::string_view text) {
		const auto parsed = ParseNumber(text);
		isValid = isValid && parsed;
		return parsed.value_or(0);
	};
	const auto side = [&] {
		return value == "middle" ? Flow::Side::Middle : value == "end" ? Flow::Side::End : Flow::Side::Start;
	};
	const auto parts = Split(value, ',');
	const bool isYes = value != "no";
	if (key == "flow") {
		static constexpr std::string_view names[] = {"none", "row", "column", "grid"};
		const auto name = std::find(std::begin(names), std::end(names), value);
		isValid = name != std::end(names);
		flow.kind = isValid ? static_cast<Flow::Kind>(name - std::begin(names)) : Flow::Kind::None;
	} else if (key == "gap")
		flow.gap = {number(parts[0]), number(parts.back())};
	else if (key == "pad") { // all sides; across, down; or left, top, right, bottom
		const bool isEach = parts.size() == 4;
		flow.left = number(parts[0]);
		flow.top = number(isEach ? parts[1] : parts.back());
		flow.right = isEach ? number(parts[2]) : flow.left;
		flow.bottom = isEach ? number(parts[3]) : flow.top;
	} else if (key == "align")
		flow.align = side();
	else if (key == "justify")
		flow.justify = side();
	else if (key == "columns")
		flow.columns = static_cast<int>(number(value));
	else if (key == "fit") {
		flow.fitsWidth = value == "w" || value == "yes";
		flow.fitsHeight = value == "h" || value == "yes";
	} else if (key == "solid")
		isSolid = isYes;
	else if (key == "clip")
		isClipped = isYes;
	else if (key == "scroll") {
		MakeScroller().direction = value == "across" ? Scroller::Direction::Across
								   : value == "both" ? Scroller::Direction::Both
													   : Scroller::Direction::Down;
	} else if (key == "paged")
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
	if (!isValid)
		Complain(fmt::format("{}={} makes no sense", key, value));
	ArrangeSoon();
	return true;
}

}
