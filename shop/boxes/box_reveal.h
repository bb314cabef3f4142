#pragma once

#include <memory>
#include <vector>

#include "data/system_define.h"
#include "engine/async/task.h"
#include "engine/core/living.h"
#include "shop/boxes/shop_pop_item.h"
#include "ui/pane.h"

namespace Main {

// A panel on which a box drops, rattles and bursts, and its cards fly out. A tap skips their flight; once all lie
// there, the next one closes it. The sequence ends with the panel's hiding, and with this object.
class BoxReveal : public JXLite::Pane {
public:
	using BoxType = SystemDefine::TreasureBoxType;
	struct Manner {
		bool drops = true, offersAgain = false;
		bool showcasesAll = false; // plain cards too, once they all lie there
	};

	explicit BoxReveal(JXLite::Pane panel);

	void ShowOne(const ShopPopItem &card, BoxType type, Manner manner);
	void ShowTen(const std::vector<ShopPopItem> &cards, BoxType type, Manner manner);
	void Hide();

private:
	void Begin(BoxType type);
	engine::Task<> RevealOne(ShopPopItem card, Manner manner);
	engine::Task<> RevealTen(std::vector<ShopPopItem> cards, Manner manner);
	engine::Task<> BreakOpen(bool drops);
	void OnTap();

	std::unique_ptr<engine::Living> _sequence; // while one runs
	bool _isAnimFinished = false;
};

}
