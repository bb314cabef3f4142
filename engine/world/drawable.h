#pragma once

#include <string>
#include <vector>

#include "engine/graphics/canvas.h"
#include "engine/world/component.h"

namespace engine {

struct TextLine;

// Where a thing stands among the others: first by layer, then by order; equal ones as they stand in the tree.
struct DrawOrder {
	int layer = 0, order = 0;
};

// A component that is seen. It draws in the node's own units: y points up.
class Drawable : public Component {
public:
	DrawOrder drawOrder;
	Color tint;

	virtual void Draw(Canvas &canvas, const DrawState &state) = 0;
	// Draws whatever it may show at any time; see Engine::Rehearse.
	virtual void Rehearse(Canvas &canvas, const DrawState &state) { Draw(canvas, state); }

protected:
	void LoadOrder(const TextLine &line); // "order=LAYER,ORDER"
};

// Keeps everything below its node together, so that figures never mix limbs.
class DrawGroup : public Component {
public:
	DrawOrder drawOrder;

	void Load(const TextLine &line);
};

// Draws a node with everything below it, in order. `toPixels` takes the space above the node to pixels.
class TreeDrawer {
public:
	void Draw(Canvas &canvas, const Node &node, const DrawState &toPixels);

private:
	struct Entry {
		DrawOrder outer, inner;
		int place;
		Drawable *drawable;
		DrawState state;
	};

	void Collect(const Node &node, const DrawState &state, const DrawGroup *group);

	std::vector<Entry> _entries; // kept, so that steady frames need no memory
};

}
