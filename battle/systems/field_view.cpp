#include "battle/systems/field_view.h"

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/world/camera.h"

namespace DOvid {

void FieldView::Load(const engine::TextLine &line) {
	Width = line.Number("width", Width);
	Top = line.Number("top", Top);
	_roomBelow = line.Number("room-below", 0);
	_roomAbove = line.Number("room-above", 0);
}

void FieldView::OnCreated() {
	_camera = &GetNode().GetOrAdd<engine::Camera>();
}

void FieldView::Frame() {
	using namespace DOvidConfig::Player;
	const Vec2 screen = GetEngine().screen.RootSize();
	const float worldPerUnit = std::max(Width / screen.x, (Top - HeroPos.y) / (screen.y - _roomBelow - _roomAbove));
	_camera->halfHeight = screen.y / 2 * worldPerUnit;
	GetNode().SetWorldPosition({BornPos.x, HeroPos.y - _roomBelow * worldPerUnit + _camera->halfHeight});
}

}
