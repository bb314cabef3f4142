#pragma once

#include "engine/ui/element.h"
#include "engine/world/drawable.h"

namespace engine {
class Node;
}

namespace engine::ui {

// A place in a window where a piece of the world is shown: a hero, an effect. The node lives on in the world, but this
// draws it and not the camera; it is destroyed when another takes its place or the graph goes. While the graph is
// hidden the node is switched off, so that an effect begins anew when it is shown again.
class Graph final : public Element {
public:
	explicit Graph(Root &root) : Element(root) {}

	float unitScale = 100; // how many units of the user interface one of the world takes

	// The node's parent stands at the graph's pivot. The same node again changes nothing.
	void SetContent(Node &node);
	void ClearContent();
	Node *Content() const;

	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Draw(Canvas &canvas, const DrawState &state) override;
	void Update(float seconds) override;

private:
	void End() override;
	void OnVisibleChanged() override { SwitchNode(IsShown()); }
	void OnTakenOut() override { SwitchNode(false); }
	void SwitchNode(bool isOn);

	Ref<Node> _node;
	TreeDrawer _drawer;
	bool _isOn = false;
};

}
