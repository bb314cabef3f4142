#include "engine/ui/graph.h"

#include "engine/world/node.h"

namespace engine::ui {

void Graph::SetContent(Node &node) {
	if (_node == &node)
		return;
	ClearContent();
	_node = node;
	_isOn = node.IsActive();
	node.isHosted = true;
}

void Graph::ClearContent() {
	if (_node)
		_node->Destroy();
	_node = nullptr;
}

Node *Graph::Content() const {
	return _node.Get();
}

void Graph::End() {
	ClearContent();
	Element::End();
}

void Graph::SwitchNode(bool isOn) {
	if (_isOn == isOn)
		return;
	_isOn = isOn;
	if (_node)
		_node->SetActive(isOn);
}

void Graph::Update(float) {
	SwitchNode(IsShown());
}

void Graph::Draw(Canvas &canvas, const DrawState &state) {
	if (!_node)
		return;
	const PixelScale pixelScale = canvas.GetPixelScale();
	canvas.SetPixelScale(pixelScale * PixelScale{unitScale, unitScale});
	_drawer.Draw(canvas, *_node, state.Under(Affine::Move(pivot * _size) * Affine::Scale(unitScale, -unitScale)));
	canvas.SetPixelScale(pixelScale);
}

bool Graph::SetAttribute(std::string_view key, std::string_view value) {
	if (key != "unit")
		return Element::SetAttribute(key, value);
	unitScale = NumberFrom(key, value, unitScale);
	return true;
}

}
