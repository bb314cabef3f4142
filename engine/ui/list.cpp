/*
 * Shows components as rows with an index and reuses rows through _pool. A plain list has a child
 * for each row; a virtual one only has those in view, and _firstPlace is the place of its first
 * child. In an endless list places run on in both directions, and IndexAt folds them into indices.
 * RefreshView settles the layout, finds the places in view and exchanges rows with ReturnRow and
 * ShowRow, while ArrangeFlow gives the content the length of all rows. Virtual lists count on rows
 * of one size, kept in _rowSize.
 */
#include "engine/ui/list.h"

#include <algorithm>
#include <cmath>

#include "engine/app/engine.h"
#include "engine/ui/root.h"

namespace engine::ui {

// The package is remembered now, because rows may be asked for when no layout is being built, and
// their names must still be resolved from the layout that holds the list.
List::List(Root &root) : Component(root), _package(root.GetLayouts().PackageBeingBuilt()) {
	flow.kind = Flow::Kind::Column;
}

// Rows by number

void List::SetCount(int count) {
	count = std::max(0, count);
	if (_isVirtual) {
		_count = count;
		// RefreshView needs the row size to work out which places are in view.
		if (count > 0)
			_rowSize = RowSize();
		RefreshView(true);
		ArrangeSoon();
		return;
	}
	while (Count() > count)
		ReturnRow(RowAt(Count() - 1));
	// Rows that stay are rendered again too, since their data may have changed.
	for (int i = 0; i < count; ++i)
		ShowRow(i, i >= Count());
}

void List::ShowRow(int at, bool isNew) {
	const int index = IndexAt(_firstPlace + at);
	const std::string item = chooseItem ? AddressOf(chooseItem(index)) : _item;
	// chooseItem may want another component here than the one that stands at this place. Both
	// sides are full addresses, so they can be compared.
	if (!isNew && RowAt(at).Source() != item) {
		ReturnRow(RowAt(at));
		isNew = true;
	}
	Component &row = isNew ? TakeRow(item, at) : RowAt(at);
	if (render)
		render(index, row);
}

int List::IndexAt(int place) const {
	if (!_isVirtual || _count <= 0)
		return place;
	// % keeps the sign: with 10 rows, place 12 is row 2, while place -1 leaves -1 and becomes row
	// 9.
	const int rest = place % _count;
	return rest < 0 ? rest + _count : rest;
}

// Rows by hand

Component &List::AddRow(std::string_view item) {
	return TakeRow(item.empty() ? _item : AddressOf(item), static_cast<int>(Children().size()));
}

std::string List::AddressOf(std::string_view item) const {
	return _root.GetLayouts().AddressOf(item, _package);
}

Component &List::TakeRow(const std::string &address, int at) {
	const auto pooled =
		std::find_if(_pool.begin(), _pool.end(), [&](const auto &row) { return row->Source() == address; });
	std::unique_ptr<Component> row;
	if (pooled != _pool.end()) {
		row = std::move(*pooled);
		_pool.erase(pooled);
	} else if (!address.empty()) {
		row = _root.GetLayouts().Create(address);
	} else {
		if (Children().empty() && _pool.empty())
			Complain("item= must say which component its rows are");
		row = std::make_unique<Component>(_root);
	}
	// Add takes the row over and leaves the pointer empty, so the reference is taken before.
	Component &taken = *row;
	Add(std::move(row), at);
	return taken;
}

void List::ReturnRow(Component &row) {
	if (row.Parent() != this)
		return;
	if (const Element *touched = _root.Touched(); touched && touched->IsWithin(row))
		_root.CancelClick(); // the row may be another one by then
	// A tween left running would go on changing the row in the pool or under its next index.
	_root.GetEngine().tweens.KillAllOf(row);
	row.StandAsNew();
	_pool.emplace_back(static_cast<Component *>(TakeOut(row).release()));
}

void List::ReturnRows() {
	while (!Children().empty())
		ReturnRow(RowAt(static_cast<int>(Children().size()) - 1));
	// Otherwise a virtual list would fill itself again at its next refresh.
	_count = 0;
}

void List::End() {
	// Rows in the pool are no children, so they have to be ended here.
	for (const auto &row : _pool)
		row->End();
	Component::End();
}

// Finding rows

Component *List::FindRow(int index) const {
	// Null for a row of a virtual list that is out of view. An endless list may show an index
	// twice; the first one is given.
	for (int at = 0; at < static_cast<int>(Children().size()); ++at)
		if (IndexAt(_firstPlace + at) == index)
			return &RowAt(at);
	return nullptr;
}

int List::RowIndex(const Element &within) const {
	const Element *row = &within;
	while (row && row->Parent() != this)
		row = row->Parent();
	return row ? IndexAt(_firstPlace + IndexOf(*row)) : -1;
}

Vec2 List::RowSize() {
	if (!Children().empty())
		return RowAt(0).Size();
	// A row is made just to be measured and then goes to the pool, where the next row of this item
	// finds it.
	Component &sample = AddRow();
	const Vec2 size = sample.Size();
	ReturnRow(sample);
	return size;
}

void List::FitToRows() {
	Settle();
	const int axis = flow.Growth();
	SetSide(axis, NaturalSize({-1, -1})[axis]);
}

// Touches

void List::TakeTouch(TouchStep step) {
	// A click between the rows has the index -1 and isn't sent. FindRow can't give null here,
	// since the touched row is a child.
	if (const Element *touched = _root.Sender(); step == TouchStep::Click && touched && !onRowClick.IsEmpty())
		if (const int index = RowIndex(*touched); index >= 0)
			onRowClick.Send(index, *FindRow(index));
	Component::TakeTouch(step);
}

// A row need not take touches by itself to be clicked.
Element *List::Hit(Vec2 local) {
	Element *hit = Component::Hit(local);
	if (hit != this || onRowClick.IsEmpty())
		return hit;
	// The point is taken back through the row's transform, so scaled or turned rows are hit where
	// they are seen.
	for (const auto &row : Children())
		if (row->IsVisible() &&
			Rect{0, 0, row->_size.x, row->_size.y}.Contains(row->LocalTransform().Inverse() * local))
			return row.get();
	return this;
}

// The view of virtual lists

float List::Pitch() const {
	// At least 1, since other methods divide by it.
	return std::max(1.0f, _rowSize[flow.Growth()] + flow.gap[flow.Growth()]);
}

int List::PerLine() const {
	if (!flow.IsGrid() || flow.perLine > 0)
		return std::max(1, flow.perLine);
	constexpr float rounding = 0.5f;
	const float gap = flow.gap[flow.Along()];
	// n cells need only n - 1 gaps, so one gap is added to the room: cells of 100 with gaps of 10
	// in 320 give 330.5 / 110, which is 3. The rounding keeps a tiny error from losing the last
	// cell.
	return std::max(1, static_cast<int>((Inner()[flow.Along()] + gap + rounding) / (_rowSize[flow.Along()] + gap)));
}

List::Places List::PlacesInView() const {
	const int axis = flow.Growth(), perLine = PerLine();
	const float from = GetScroller()->Position()[axis] - flow.Corner()[axis];
	const int first = static_cast<int>(std::floor((from - _rowSize[axis]) / Pitch())) + 1;
	const int end = static_cast<int>(std::ceil((from + _size[axis]) / Pitch()));
	if (_count == 0)
		return {0, 0};
	if (GetScroller()->isEndless)
		return {first * perLine, std::max(first, end) * perLine};
	return {std::clamp(first * perLine, 0, _count), std::clamp(std::max(first, end) * perLine, 0, _count)};
}

// Gives back the rows that have left the view, and fills those that come into it.
void List::RefreshView(bool rendersAll) {
	if (!_isVirtual)
		return;
	Settle();
	_viewedSize = _size;
	const Places view = PlacesInView();
	const auto rows = [this] { return static_cast<int>(Children().size()); };
	// Rows are returned before others are shown, so that the pool can supply them. With places 2
	// to 5 and a new view of {4, 8}, 2 and 3 go back, and 6 and 7 are added at the end.
	for (; rows() > 0 && _firstPlace < view.first; ++_firstPlace)
		ReturnRow(RowAt(0));
	while (rows() > 0 && _firstPlace + rows() > view.end)
		ReturnRow(RowAt(rows() - 1));
	// After a long jump nothing is left, and filling starts at the view instead of crossing all
	// places between.
	if (rows() == 0)
		_firstPlace = view.first;
	// Done before new rows come, as those are rendered when they are added.
	for (int at = 0; rendersAll && at < rows(); ++at)
		ShowRow(at, false);
	while (_firstPlace > view.first) {
		// First the place, then the row: ShowRow takes its index from _firstPlace.
		--_firstPlace;
		ShowRow(0, true);
	}
	while (_firstPlace + rows() < view.end)
		ShowRow(rows(), true);
}

void List::Update(float seconds) {
	// Another size has room for more or fewer rows; those that stay aren't rendered again.
	if (_size != _viewedSize)
		RefreshView(false);
	Component::Update(seconds);
}

Vec2 List::ArrangeFlow() {
	const int axis = flow.Growth();
	if (!Children().empty())
		_rowSize = RowAt(0)._size;
	if (GetScroller())
		GetScroller()->raster = _snaps ? Pitch() : 0;
	if (!_isVirtual)
		return Component::ArrangeFlow();
	// Rounded up: 10 rows with 3 to a line make 4 lines. At a pitch of 90 with gaps of 10 they are
	// 350 long, as no gap follows the last.
	const int lines = (_count + PerLine() - 1) / PerLine();
	const float length = std::max(0.0f, static_cast<float>(lines) * Pitch() - flow.gap[axis]);
	Flow rules = flow;
	if (length > Inner()[axis])
		rules.justify = Flow::Side::Start;
	// The rows begin where their line would be if all earlier ones existed. floor is needed for
	// negative places: place -1 with 3 to a line is in line -1, where whole division would give 0.
	Vec2 content =
		RunFlow(rules, std::floor(static_cast<float>(_firstPlace) / static_cast<float>(PerLine())) * Pitch());
	// RunFlow saw only the rows in view, but scrolling needs the length of all.
	content[axis] = length + flow.Padding()[axis];
	return content;
}

// Scrolling

// Where a row begins, counted from the first.
float List::RowStart(int index) const {
	const int axis = flow.Growth();
	if (!_isVirtual)
		return index < Count() ? RowAt(index).Position()[axis] - flow.Corner()[axis] : 0;
	if (!GetScroller()->isEndless)
		return static_cast<float>(index / PerLine()) * Pitch();
	// Goes to the nearest copy of the row. With one row to a line, 10 rows and place 12 in view,
	// row 9 is 7 ahead or 3 back, so the way is -3, to place 9.
	const int here = static_cast<int>(std::lround(GetScroller()->Position()[axis] / Pitch()));
	int way = IndexAt(index - here);
	if (way > _count / 2)
		way -= _count;
	return static_cast<float>(here + way) * Pitch();
}

void List::ScrollToRow(int index, bool animated) {
	Settle();
	Vec2 position = Scrolling().Position();
	position[flow.Growth()] = RowStart(std::clamp(index, 0, std::max(0, Count() - 1)));
	Scrolling().ScrollTo(position, animated);
}

void List::ScrollIntoView(int index, bool animated) {
	Settle();
	const int axis = flow.Growth();
	const float start = RowStart(std::clamp(index, 0, std::max(0, Count() - 1)));
	Vec2 position = Scrolling().Position();
	// Moves only as far as needed: for a row of 80 at 450 in a view of 300, positions from 230 to
	// 450 stay as they are. min keeps the bounds in order when the row is longer than the view,
	// which then shows its start.
	position[axis] = std::clamp(position[axis], std::min(start, start + _rowSize[axis] - Inner()[axis]), start);
	Scrolling().ScrollTo(position, animated);
}

int List::FirstInView() const {
	constexpr float rounding = 1;
	const int axis = flow.Growth();
	const float from = (GetScroller() ? GetScroller()->Position()[axis] : 0) + rounding;
	// Adding the gap makes a line count as gone once its row has left, though its gap is still in
	// view.
	if (_isVirtual)
		return IndexAt(static_cast<int>(std::floor((from + flow.gap[axis]) / Pitch())) * PerLine());
	int index = 0;
	while (index + 1 < Count() && RowStart(index) + RowAt(index)._size[axis] <= from)
		++index;
	return index;
}

bool List::SetAttribute(std::string_view key, std::string_view value) {
	// A word that stands alone in a layout comes as "yes"; only "no" turns a setting off.
	const bool isYes = value != "no";
	// Whatever makes a list virtual makes its scroller too, so the virtual code uses GetScroller()
	// without asking. Layouts give the count last, when item and virtual are already set.
	if (key == "item")
		_item = AddressOf(value);
	else if (key == "count")
		SetCount(static_cast<int>(NumberFrom(key, value)));
	else if (key == "paged" && value == "rows")
		MakeScroller(), _snaps = true;
	else if (key == "virtual")
		MakeScroller(), _isVirtual = isYes;
	else if (key == "endless")
		MakeScroller().isEndless = _isVirtual = isYes;
	else
		return Component::SetAttribute(key, value);
	return true;
}

}
