// A map as cells with tiles on them. The campaign's field is a plain grid and needs none.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/effects/x_common_tools.h"

namespace DOvid {

struct XMapNode {
	int Uid = 0, MapXInt = 0, MapYInt = 0;
	std::string TileName, PrefabName;
};

struct XTileMap {
	std::string TilemapName;
	std::map<std::string, XMapNode> Nodes; // by cell

	void AddNode(const XMapNode &node) { // the first of a cell stays
		Nodes.emplace(XCommonTools::Vector3IntToString(node.MapXInt, node.MapYInt, 0), node);
	}
};

struct XMap {
	std::vector<Vec2> SpawnDatas;
	std::map<std::string, XTileMap> MapDatas; // by name
	std::vector<std::string> AllCanWalkNode;
	int CanWalkWidth = 0, CanWalkDepth = 0;
};

}
