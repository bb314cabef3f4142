#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/component.h"
#include "engine/ui/scroller.h"

namespace engine::ui {

// Rows of one or more components, taken from a pool and given back to it. Rows are either added by hand or asked for by
// number; then `render` fills each, again whenever the number is set. They stand as the list's flow says: a column, a
// row, a grid. A row from the pool has its own place, size and motion again, but the texts and pages of its last use.
//
// A virtual list only has the rows that are in view, all as large as the first, so its length costs nothing. An endless
// one begins anew after its last row; it is virtual, too.
class List final : public Component {
public:
	explicit List(Root &root);

	// By number
	std::function<void(int index, Component &row)> render;
	std::function<std::string(int index)> chooseItem; // the component for this row, where not all are the same
	void SetCount(int count);
	int Count() const { return _isVirtual ? _count : static_cast<int>(_children.size()); }

	// By hand
	Component &AddRow(std::string_view item = {}); // a component's name; the list's own one by default
	void ReturnRow(Component &row);
	void ReturnRows();

	// The row with this index; nothing when a virtual list isn't showing it.
	Component *FindRow(int index) const;
	int RowIndex(const Element &within) const; // of the row that is or holds this; -1: it is in none
	Signal<int, Component &> onRowClick;

	Vec2 RowSize();	  // also while there is no row
	void FitToRows(); // becomes as long as all its rows

	// Scrolling. An endless list takes the shorter way.
	Scroller &Scrolling() { return MakeScroller(); }
	void ScrollToRow(int index, bool animated = false);	   // to the start, or as far as the list goes
	void ScrollIntoView(int index, bool animated = false); // no further than needed
	int FirstInView() const;

	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Update(float seconds) override;
	Element *Hit(Vec2 local) override;

private:
	// Places count on beyond the last row of an endless list, and below 0 before its first.
	struct Places {
		int first, end;
	};

	bool TakesTouches() const override { return !onRowClick.IsEmpty() || Component::TakesTouches(); }
	void TakeTouch(TouchStep step) override;
	Vec2 ArrangeFlow() override;
	void OnScrolled() override { RefreshView(false); }
	void End() override;

	std::string AddressOf(std::string_view item) const;
	Component &TakeRow(const std::string &address, int at);
	void ShowRow(int at, bool isNew);
	int IndexAt(int place) const; // the row that stands there
	Component &RowAt(int at) const { return static_cast<Component &>(*Children()[static_cast<size_t>(at)]); }

	// Of virtual lists
	void RefreshView(bool rendersAll);
	Places PlacesInView() const;
	int PerLine() const;
	float Pitch() const; // from one line to the next
	float RowStart(int index) const;

	std::string _package, _item; // where the list's layout lies, and the address of its rows' component
	std::vector<std::unique_ptr<Component>> _pool;
	bool _isVirtual = false;
	bool _snaps = false; // comes to rest only with a row at the start
	int _count = 0;		 // of a virtual list
	int _firstPlace = 0; // where its first child stands
	Vec2 _rowSize{0, 0}, _viewedSize{0, 0};
};

}
