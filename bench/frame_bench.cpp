/*
 * Measures the engine without the game: the time and allocations of a frame in a made-up battle,
 * the drawing of 2000 sprites, and the scrolling of a virtual list. The first two fill a Stage,
 * which owns an engine and a camera, and run it before the measuring starts. The third writes a
 * small layout to a temporary folder and compares a long list with a short one.
 */
#include "bench/support.h"
#include "engine/core/files.h"
#include "engine/physics/collider.h"
#include "engine/ui/list.h"
#include "engine/world/camera.h"
#include "engine/world/figure.h"
#include "engine/world/sprite.h"
#include "tests/support/temporary_folder.h"

#include <benchmark/benchmark.h>
#include <glm/geometric.hpp>

#include <cmath>

using namespace engine;

namespace {

constexpr double FrameSeconds = 1.0 / 60;
constexpr int Solid = 1, Flying = 2; // layers

class Ball final : public Component {
public:
	explicit Ball(float angle) : _direction(std::cos(angle), std::sin(angle)) {}

	// Looks along the step before taking it, so that a ball can't jump through a wall. On a hit it
	// stops at the point of contact, gives up the rest of the step and turns: flying along (1, 0)
	// against the normal (-1, 0), it goes on along (-1, 0).
	void OnFixedStep() override {
		constexpr float way = 0.24f;
		const Vec2 place = GetNode().LocalPosition();
		const Hit hit = GetEngine().physics.CastRay(place, _direction, way, Layers::MaskOf(Solid));
		GetNode().SetLocalPosition(hit ? hit.point : place + _direction * way);
		if (hit)
			_direction = glm::reflect(_direction, hit.normal);
	}

private:
	Vec2 _direction;
};

class Stage {
public:
	Engine engine{Hidden()};

	Stage() { engine.world.Add("Camera").Add<Camera>().halfHeight = 11; }

	Node &Add(Vec2 place, int layer = 0) {
		Node &node = engine.world.Add("node");
		node.SetLocalPosition(place);
		node.SetLayer(layer);
		return node;
	}
	Node &AddSprite(int number, int layer = 0) {
		constexpr std::array pictures{"ball-fire", "ball-frost", "ball-storm", "ball-thorn", "prop-bell", "icon-gold"};
		Node &node = Add({engine.random.Real(-4, 4), engine.random.Real(-9, 9)}, layer);
		auto &sprite = node.Add<Sprite>();
		sprite.size = Vec2(0.4f);
		// Seven orders against six pictures repeat only after 42 sprites, so every order holds a
		// mixture of pictures.
		sprite.drawOrder = {0, number % 7};
		sprite.SetPicture(pictures[number % pictures.size()]);
		return node;
	}
};

// 200 balls rebound among 150 walking figures, over 300 sprites.
void FillBattle(Stage &stage) {
	// The balls ignore one another; otherwise 200 of them could form up to 19900 pairs.
	stage.engine.physics.layers.SetSeeing(Flying, Flying, false);
	for (const Rect &wall : {Rect{-5, 0, 1, 21}, {5, 0, 1, 21}, {0, 10, 11, 1}, {0, -10, 11, 1}})
		stage.Add({wall.x, wall.y}, Solid).Add<BoxCollider>().SetSize({wall.w, wall.h});
	for (int i = 0; i < 150; ++i) {
		// Rows of ten, from (-4, -7) for the first figure to about (4.1, 8.4) for the last. The
		// division is one of integers, which is what makes the rows.
		Node &node = stage.Add({i % 10 * 0.9f - 4, i / 10 * 1.1f - 7}, Solid);
		node.Add<BoxCollider>().SetSize(Vec2(0.6f));
		auto &figure = node.Add<Figure>();
		figure.size = Vec2(0.8f);
		figure.SetPicture(std::array{"monster-sootling", "monster-chimney-hulk", "monster-mothwisp"}[i % 3]);
		figure.Loop("walk");
	}
	for (int i = 0; i < 200; ++i) {
		Node &node = stage.AddSprite(i, Flying);
		node.Add<Ball>(stage.engine.random.Real(0, 6.28f));
		auto &aura = node.Add<CircleCollider>();
		aura.SetRadius(0.2f);
		aura.SetTrigger(true);
	}
	for (int i = 0; i < 300; ++i)
		stage.AddSprite(i);
}

// A virtual list that is scrolled to and fro through twenty of its rows.
class ScrolledList {
public:
	ScrolledList(Engine &engine, int rows)
		: _engine(engine), _window(engine.ui.Top().Add(engine.ui.GetLayouts().Create("Bench", "Main"))),
		  _list(_window.Child<ui::List>("rows")) {
		_list.render = [this](int index, ui::Component &row) {
			row.SetTitle(std::to_string(index % 10));
			++rendered;
		};
		_list.SetCount(rows);
		engine.Step(FrameSeconds);
	}
	// The render function holds a pointer to this object, so the window must not outlive it.
	~ScrolledList() { _window.Destroy(); }

	int rendered = 0; // rows

	void Scroll() {
		// Of 10000 rows this is 4990, and the loop goes from row 5000 down to 4990 and up again,
		// six times. Of 20 rows it is 0, and the same way leads through rows 0 to 10.
		const int first = (_list.Count() - 20) / 2; // in the middle, where a walk from either end would show
		for (int frame = 0; frame < 120; ++frame) {
			_list.ScrollToRow(first + std::abs(frame % 20 - 10));
			_engine.Step(FrameSeconds);
		}
	}

private:
	// The order matters: the list is looked up in the window, and the window is made from the
	// engine.
	Engine &_engine;
	ui::Component &_window;
	ui::List &_list;
};

}

// Sums over all frames. Handing the finished triangles to the graphics driver is counted apart, and not timed.
static void SteadyFrame(benchmark::State &state) {
	Stage stage;
	Engine &engine = stage.engine;
	FillBattle(stage);
	for (int frame = 0; frame < 600; ++frame) { // until all lists have grown and all pictures have their pixels
		engine.Step(FrameSeconds);
		if (frame % 10 == 0)
			engine.Draw();
	}
	TreeDrawer drawer;
	Canvas &canvas = *engine.screen.BeginDrawing({});
	// Worked out once for all frames, as nothing moves the camera.
	const Affine toPixels = engine.screen.ToPixels() * engine.MainCamera()->WorldToScreen();
	const auto draw = [&] {
		canvas.SetPixelScale({toPixels.MeanScale(), toPixels.MeanScale()});
		drawer.Draw(canvas, engine.world.Root(), {toPixels});
	};
	// One drawing ahead of the count, so that the new drawer's first growth isn't taken for the
	// cost of a steady frame.
	draw();
	engine.screen.EndDrawing();
	long stepping = 0, drawing = 0, driver = 0;
	for (auto _ : state) {
		stepping += Allocations([&] { engine.Step(FrameSeconds); });
		driver += Allocations([&] { engine.screen.BeginDrawing({}); });
		drawing += Allocations(draw);
		state.PauseTiming();
		driver += Allocations([&] { engine.screen.EndDrawing(); });
		state.ResumeTiming();
	}
	state.counters["allocations_stepping"] = static_cast<double>(stepping);
	state.counters["allocations_drawing"] = static_cast<double>(drawing);
	state.counters["allocations_driver"] = static_cast<double>(driver);
}
BENCHMARK(SteadyFrame)->Iterations(600)->Unit(benchmark::kMicrosecond);

static void DrawSprites(benchmark::State &state) {
	Stage stage;
	for (int i = 0; i < 2000; ++i)
		stage.AddSprite(i);
	// An empty drawing is begun and ended just to get hold of the painter, whose draw calls are
	// read at the end.
	Painter &painter = stage.engine.screen.BeginDrawing({})->GetPainter();
	stage.engine.screen.EndDrawing();
	stage.engine.Draw();
	for (auto _ : state)
		stage.engine.Draw();
	state.counters["draw_calls"] = painter.DrawCalls();
}
BENCHMARK(DrawSprites)->Unit(benchmark::kMicrosecond);

// Turn by turn, so that both lists see the same noise.
static void VirtualList(benchmark::State &state) {
	const TemporaryFolder folder;
	std::filesystem::create_directories(folder.Path() / "pictures");
	WriteFileAtomically(folder.Path() / "ui/Bench.ui",
						"component Main fill\n\tlist rows item=Row virtual size=1080,1000\n"
						"component Row size=1080,100\n\ttext title \"-\"\n");
	EngineSettings settings = Hidden();
	// The layout is written and the folder set before the engine is built, since the engine gets
	// its settings there.
	settings.assets = folder.Path();
	Engine engine(settings);
	// Each call makes a list of its own and removes it on return. Only the scrolling is timed, but
	// the rows rendered while the list was set up are in the counter too.
	const auto cost = [&](int rows) {
		ScrolledList list(engine, rows);
		const double seconds = Seconds([&] { list.Scroll(); });
		state.counters["rendered_of_" + std::to_string(rows)] = list.rendered;
		return seconds;
	};
	// Near 1 if the cost depends on the visible rows alone. If a 10000-row list took 3 ms and a
	// 20-row one 2 ms, the ratio would be 1.5.
	std::vector<double> ratios;
	for (auto _ : state)
		ratios.push_back(cost(10000) / cost(20));
	state.counters["ratio"] = Median(ratios);
}
BENCHMARK(VirtualList)->Unit(benchmark::kMicrosecond);
