/*
 * Draws a tree of nodes in two passes: it first collects the enabled drawables with their
 * transforms and tints, then sorts and draws them. The list must be complete before the sort, as
 * draw orders may cut across the tree.
 */
#include "engine/world/drawable.h"

#include <algorithm>
#include <tuple>

#include "engine/core/text_tree.h"
#include "engine/world/node.h"

namespace engine {
namespace {

DrawOrder ReadOrder(const TextLine &line) {
	const Vec2 order = line.Pair("order", {0, 0});
	// Fractions are cut off; without the key both numbers are 0.
	return {static_cast<int>(order.x), static_cast<int>(order.y)};
}

}

void Drawable::LoadOrder(const TextLine &line) {
	drawOrder = ReadOrder(line);
}
void DrawGroup::Load(const TextLine &line) {
	drawOrder = ReadOrder(line);
}

void TreeDrawer::Draw(Canvas &canvas, const Node &node, const DrawState &toPixels) {
	_entries.clear();
	Collect(node, toPixels, nullptr);
	// The group's order counts before the drawable's own: a limb of order 0,9 in a group of 0,5
	// comes before a lone drawable of 0,6. The place decides ties, because std::sort doesn't keep
	// equal entries in order.
	std::sort(_entries.begin(), _entries.end(), [](const Entry &a, const Entry &b) {
		return std::tie(a.outer.layer, a.outer.order, a.inner.layer, a.inner.order, a.place) <
			   std::tie(b.outer.layer, b.outer.order, b.inner.layer, b.inner.order, b.place);
	});
	for (const Entry &entry : _entries)
		entry.drawable->Draw(canvas, entry.state);
}

void TreeDrawer::Collect(const Node &node, const DrawState &above, const DrawGroup *group) {
	if (!node.IsActive())
		return;
	const DrawState state = above.Under(node.LocalTransform());
	// The outermost enabled group rules; groups further down are ignored once one is found. It
	// covers drawables on its own node too.
	if (!group)
		for (const auto &component : node.Components())
			if (const auto *found = dynamic_cast<const DrawGroup *>(component.get()); found && found->IsEnabled())
				group = found;
	for (const auto &component : node.Components())
		if (auto *drawable = dynamic_cast<Drawable *>(component.get()); drawable && drawable->IsEnabled()) {
			DrawState own = state;
			// Only this drawable's copy is tinted; the children get the state without it.
			own.tint = own.tint * drawable->tint;
			const DrawOrder order = drawable->drawOrder;
			_entries.push_back({group ? group->drawOrder : order, group ? order : DrawOrder{},
								static_cast<int>(_entries.size()), drawable, own});
		}
	for (const auto &child : node.Children())
		if (!child->isHosted)
			Collect(*child, state, group);
}

}
