#pragma once

namespace Main {

struct ItemsCfg;

// So many of one item: a holding, a cost or a gain.
struct ItemsStruct {
	int Id = 0;
	int Num = 0;
	const ItemsCfg *Config = nullptr; // the lists of what the player holds bring the row along

	bool operator==(const ItemsStruct &other) const { return Id == other.Id && Num == other.Num; }
};

}
