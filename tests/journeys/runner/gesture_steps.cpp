/*
 * Adds the "watch gestures" step, which puts a lasting node into the world of the running game.
 * The node updates an input reader in every frame and listens for gestures on the game's event
 * manager. Its handlers turn what they hear into short names, and a name goes to the log only when
 * it differs from the last one.
 */
#include "battle/spare/input_controller.h"
#include "data/event_ids.h"
#include "engine/world/camera.h"
#include "engine/world/node.h"
#include "tests/journeys/runner/player.h"

namespace journeys {
namespace {

using namespace Main;

// Stands in the game as a scene would that wants gestures, and writes down each new one that it hears of.
class GestureLog final : public engine::Component {
public:
	explicit GestureLog(engine::Camera &camera) : _reader(camera) {}

	void OnCreated() override {
		JXLite::EventManager &events = JXLite::VadoZavu::EventMgr();
		events.AddListener(EventConfig::DownEvent, *this, &GestureLog::OnDown);
		events.AddListener(EventConfig::MoveEvent, *this, &GestureLog::OnMove);
		events.AddListener(EventConfig::LongPressEvent, *this, &GestureLog::OnLongPress);
		events.AddListener(EventConfig::UpEvent, *this, &GestureLog::OnUp);
		events.AddListener(EventConfig::MoveUpInertance, *this, &GestureLog::OnGlide);
		events.AddListener(EventConfig::MultFingers, *this, &GestureLog::OnFingers);
		events.AddListener(EventConfig::ScaleEvent, *this, &GestureLog::OnZoom);
	}
	void OnFrame() override { _reader.Update(); }

private:
	void OnDown() { Tell("press"); }
	void OnMove() { Tell("drag"); }
	void OnLongPress() { Tell("long press"); }
	void OnUp(const Struct::UpEvent *up) {
		// The place in this array is the number of the state, so state 1 logs "release of a tap".
		// A state that is added or moved needs its entry here as well.
		constexpr const char *ends[] = {"else", "a tap", "a drag", "a long press"};
		Tell(std::string("release of ") + ends[static_cast<int>(up->State)]);
	}
	void OnGlide() { Tell("glide"); }
	void OnFingers() {
		// Were this told after a zoom too, the two names would take turns and each frame would log
		// both again.
		if (!_last.starts_with("zoom")) // they are told of in every frame
			Tell("several fingers");
	}
	void OnZoom(const Struct::ScaleEvent *zoom) { Tell(zoom->Dis > 0 ? "zoom in" : "zoom out"); }

	void Tell(const std::string &gesture) {
		// The exchange stores the new name and hands back the old one, so three drags in a row log
		// one line.
		if (std::exchange(_last, gesture) != gesture)
			engine::LogInfo("gesture: {}", gesture);
	}

	InputController _reader;
	std::string _last;
};

}

void AddGestureSteps(Steps &steps) {
	steps["watch"] = [](Player &player, const engine::TextLine &line) {
		if (line.Word(1) != "gestures")
			throw Surprise("only gestures can be watched");
		engine::Node &node = player.Engine().world.Add("GestureLog");
		// A restart builds a new engine and with it a new world, so there the gestures must be
		// watched anew.
		node.KeepAcrossScenes();
		node.Add<GestureLog>(node.Add<engine::Camera>());
	};
}

}
