#pragma once

#include "data/records/data_block.h"

namespace JXLite {

// Tells the server how far saving has come. It is made anew in every run and never read back.
class SaveToServerFlag : public DataBlock {
public:
	SaveToServerFlag() : DataBlock("SaveToServerFlag") {}

	Property<int> IsSaving{*this, "IsSaving"}; // 1 from the building of a batch until its answer
	Property<int> LastSaveTime{*this, "LastSaveTime"};
	Property<std::string> AppVersion{*this, "AppVersion", "1.4.1"};
};

}
