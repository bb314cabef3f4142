#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "shop/boxes/box_reveal.h"
#include "shop/store/daily_shop_show.h"
#include "ui/base_presenter.h"

namespace Main {

struct ShopResourceCfg;

// Lies over the shop for as long as that is open, unseen until it has something to ask or to reveal. It changes
// nothing itself: a callback runs once the player has said yes to a price that they can pay.
class ShopPopPresenter : public JXLite::Window<> {
public:
	using BoxType = SystemDefine::TreasureBoxType;

	ShopPopPresenter();
	void OnCreated() override;
	void OnClosed() override;

	void PurchaseConfirm(const DailyShopShow &goods, std::function<void()> callback);
	void ChestClick(const ShopResourceCfg &chest, std::function<void()> callback);

	void ShowOpenOnceNew(const ShopPopItem &card, BoxType type) { RevealOne(card, type, {}); }
	void ShowOpenTenthNew(const ItemsStruct &fixed, const std::vector<ShopPopItem> &cards, BoxType type) {
		RevealTen(fixed, cards, type, {});
	}
	// The same with plain cells: no card progress, no lights, and the showcases last.
	void ShowOpenOnce(const RewardShow &reward, BoxType type);
	void ShowOpenTenth(const ItemsStruct &fixed, const std::vector<RewardShow> &rewards, BoxType type);

private:
	void RevealOne(const ShopPopItem &card, BoxType type, BoxReveal::Manner manner);
	void RevealTen(const ItemsStruct &fixed, const std::vector<ShopPopItem> &cards, BoxType type,
				   BoxReveal::Manner manner);
	void OnAgainClick(BoxType type);

	std::optional<BoxReveal> _once, _tenth;
	bool _showDown = true; // "again" opens the next box where the last one stood
};

}
