#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// The story points whose dialogues have been played to their end.
class StoryData : public DataBlock {
public:
	StoryData() : DataBlock(DBNameConfig::StoryDBName) {}

	Property<OrderedMap<int, int>> RecordStory{*this, "RecordStory"};

	int GetStoryIsShown(int pointId) const { return RecordStory->contains(pointId) ? RecordStory->at(pointId) : 0; }
	void StoryShown(int pointId) {
		RecordStory.Edit([pointId](auto &shown) { shown[pointId] = 1; });
	}
};

}
