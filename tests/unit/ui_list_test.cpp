/*
 * Checks lists: rows taken from a pool, rows that exist only while in view, grids, endless and
 * paged lists, and clicks. The fixture shows a list whose render callback writes each row's index
 * as its title and counts its calls. Joined titles then tell which rows exist, and the count tells
 * how much work a step caused.
 */
#include "engine/ui/list.h"

#include <set>

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "tests/support/ui_test.h"

using namespace engine::ui;
using engine::Vec2;

namespace {

class UiListTest : public UiTest {
protected:
	// A list whose rows tell their index.
	List &Rows(const std::string &settings, int count) {
		Component &main = Show("list rows item=Row " + settings, "component Row size=1080,100\n\ttext title \"-\"\n");
		auto &list = main.Child<List>("rows");
		list.render = [this](int index, Component &row) {
			row.SetTitle(std::to_string(index));
			++rendered;
		};
		list.SetCount(count);
		Frames(1);
		return list;
	}

	static std::string Titles(const List &list) {
		std::string titles;
		for (const auto &row : list.Children())
			titles += (titles.empty() ? "" : " ") + row->ShownText();
		return titles;
	}

	int rendered = 0;
};

}

TEST_F(UiListTest, RowsComeFromThePoolAsNew) {
	List &list = Rows("gap=10 fit=h", 3);
	EXPECT_EQ(Titles(list), "0 1 2");
	EXPECT_EQ(list.Height(), 3 * 100 + 2 * 10);
	Component *last = list.FindRow(2);
	// The row is left moved and invisible before it goes to the pool, to see that nothing of this
	// comes back with it.
	last->SetPosition({400, 900});
	last->alpha = 0;

	rendered = 0;
	list.SetCount(2);
	EXPECT_EQ(rendered, 2) << "each row is rendered again";
	EXPECT_EQ(list.Height(), 210);
	Component &again = list.AddRow();
	EXPECT_EQ(&again, last);
	// Two rows of 100 with their gaps of 10 lie above it.
	EXPECT_EQ(again.Position(), Vec2(0, 220));
	EXPECT_EQ(again.alpha, 1);

	list.ReturnRows();
	EXPECT_EQ(list.Count(), 0);
	EXPECT_EQ(list.RowSize(), Vec2(1080, 100)) << "also known while there is no row";
}

TEST_F(UiListTest, EachRowMayBeAnotherComponent) {
	Component &main = Show("list rows item=A", "component A size=10\ncomponent B size=20\n");
	auto &list = main.Child<List>("rows");
	int odd = 1;
	list.chooseItem = [&](int index) { return index % 2 == odd ? "B" : "A"; };
	const auto heights = [&] {
		list.SetCount(3);
		return std::vector{list.FindRow(0)->Height(), list.FindRow(1)->Height(), list.FindRow(2)->Height()};
	};
	EXPECT_EQ(heights(), (std::vector<float>{10, 20, 10}));
	odd = 0;
	// The count stays the same, so this shows that a row is exchanged when another component is
	// chosen for its index.
	EXPECT_EQ(heights(), (std::vector<float>{20, 10, 20}));
	EXPECT_TRUE(errors.empty());
}

TEST_F(UiListTest, VirtualRowsFollowTheView) {
	List &list = Rows("virtual fill=0 h=500 pad=0,50", 10000);
	// The fifth row begins at 450 in a view of 500, so a part of it shows.
	EXPECT_EQ(Titles(list), "0 1 2 3 4") << "50 units above the first row";
	EXPECT_EQ(list.Count(), 10000);

	rendered = 0;
	list.ScrollToRow(5000);
	EXPECT_EQ(list.FirstInView(), 5000);
	EXPECT_EQ(list.FindRow(5000)->RootArea().y, 50);
	Frames(10);
	// Below the padding rows 5000 to 5004 are seen, and row 4999 fills the 50 units above them,
	// which makes six.
	EXPECT_LE(rendered, 6) << "rows are rendered as they come into view, and never else";
	EXPECT_EQ(list.FindRow(1), nullptr);

	list.ScrollToRow(9999);
	EXPECT_TRUE(list.Scrolling().IsAtEnd());
	// The padding of 50 below the last row remains in view.
	EXPECT_EQ(list.FindRow(9999)->RootArea().Bottom(), 450);
	list.ScrollIntoView(9990);
	EXPECT_EQ(list.FindRow(9990)->RootArea().y, 50);
	list.ScrollIntoView(9993);
	// It lies from 350 to 450, so nothing has to move.
	EXPECT_EQ(list.FindRow(9990)->RootArea().y, 50) << "it was in view already";

	list.SetCount(3);
	Frames(2);
	EXPECT_EQ(Titles(list), "0 1 2");
	// Three rows and the padding are 400 high and fit the view, so the old position must be given
	// up.
	EXPECT_EQ(list.Scrolling().Position(), Vec2(0, 0));
	list.SetCount(0);
	EXPECT_EQ(Titles(list), "");
}

TEST_F(UiListTest, VirtualGridKnowsItsLines) {
	Show("list rows item=Cell virtual columns=3 size=400,250 gap=10", "component Cell size=100\n");
	auto &list = engine.ui.Top().Child<List>("rows");
	list.SetCount(100);
	list.ScrollToRow(50);
	EXPECT_EQ(list.FirstInView(), 48);
	EXPECT_EQ(list.FindRow(50)->RootArea().x, 220);
	EXPECT_EQ(list.FindRow(50)->RootArea().y, 0);
	// Lines begin at 0, 110 and 220 in a view of 250, so three of them exist with three cells
	// each.
	EXPECT_EQ(list.Children().size(), 9u);
}

TEST_F(UiListTest, EndlessListGoesTheShorterWay) {
	List &list = Rows("endless flow=row size=2160,100", 7);
	EXPECT_EQ(Titles(list), "0 1");
	list.ScrollToRow(6, true);
	Wait(0.5f);
	EXPECT_EQ(list.FirstInView(), 6);
	EXPECT_EQ(Titles(list), "6 0") << "begins anew after its last row";
	// One row back is shorter than six onward, so the position falls below zero.
	EXPECT_EQ(list.Scrolling().Position().x, -1080);
	EXPECT_EQ(list.FindRow(6)->RootArea().x, 0);
}

TEST_F(UiListTest, PagesTurnByAFlick) {
	List &list = Rows("paged flow=row size=1080,100", 5);
	int changes = 0;
	list.Scrolling().onPageChanged.Add([&] { ++changes; });
	Drag({900, 50}, {700, 50}, 5);
	Wait(0.5f);
	EXPECT_EQ(list.Scrolling().Page(), 1) << "one page, however short the way";
	EXPECT_EQ(list.FindRow(1)->RootArea().x, 0);
	list.Scrolling().ScrollToPage(4, false);
	EXPECT_EQ(list.FindRow(4)->RootArea().x, 0);
	// The flick is one change and the jump from page 1 to 4 is another; the pages between aren't
	// told.
	EXPECT_EQ(changes, 2);
}

TEST_F(UiListTest, ClickTellsTheRowButAScrollDoesNot) {
	List &list = Rows("virtual h=500 scroll", 50);
	std::vector<int> clicked;
	list.onRowClick.Set([&](int index, Component &) { clicked.push_back(index); });
	Tap({500, 250});
	Drag({500, 450}, {500, 250});
	Wait(2);
	// The tap at 250 falls on the row from 200 to 300. The drag ends in a scroll and adds no
	// click.
	EXPECT_EQ(clicked, std::vector{2});
	EXPECT_GE(list.FirstInView(), 2);

	// A row that leaves the view under the finger is another one by then.
	list.ScrollToRow(0);
	Feed(engine::InputEvent::Kind::Press, {500, 50});
	list.ScrollToRow(20);
	Feed(engine::InputEvent::Kind::Release, {500, 50});
	EXPECT_EQ(clicked.size(), 1u);
}

TEST_F(UiListTest, InnerListsHaveRowsOfTheirOwn) {
	Show("list outer item=Line",
		 "component Line size=1080,100\n\tlist inner item=Cell flow=row\ncomponent Cell size=100\n");
	auto &outer = engine.ui.Top().Child<List>("outer");
	int clicked = -1;
	outer.render = [&](int, Component &row) {
		auto &inner = row.Child<List>("inner");
		inner.SetCount(3);
		inner.onRowClick.Set([&](int index, Component &) { clicked = index; });
	};
	outer.SetCount(4);
	Tap({150, 250});
	EXPECT_EQ(clicked, 1);
	const Element &cell = *outer.FindRow(2)->Child<List>("inner").FindRow(1);
	// The point 150,250 lies in the third line and the second cell. The inner list tells the cell,
	// and the outer one finds its own row from an element deep inside it.
	EXPECT_EQ(outer.RowIndex(cell), 2);
}
