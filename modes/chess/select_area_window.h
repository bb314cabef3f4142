#pragma once

#include <vector>

#include "ui/base_presenter.h"

namespace Main {

// Asks for which quarter the player stands this season; its argument is the one that the server suggests. The only way
// out is to choose.
class SelectAreaPresenter : public JXLite::Window<> {
public:
	SelectAreaPresenter() : Window("SelectAreaWin", JXLite::UILayer::Active) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	void Select(int position);
	engine::Task<> SetArean(int position);

	std::vector<int> _areaList; // ids, rising
	int _selectArenaIndex = 0;
};

}
