#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "services/adverts/is_sdk.h"
#include "shop/boxes/shop_pop_item.h"
#include "shop/purchases/pay_tool.h"
#include "shop/store/daily_shop_show.h"
#include "shop/store/shop_manager.h"
#include "ui/base_presenter.h"

namespace Main {

class ShopPopPresenter;
struct GiftStruct;
struct ShopGiftPackCfg;

// The shop: one long page of sections, below tabs that lead to them and follow the scrolling. Its questions and the
// opening of boxes are ShopPopPresenter's, which comes and goes with it. The one argument is an EShopModule as an int.
class ShopPresenter : public JXLite::Window<>, public JXLite::IIsRewardedVideo, public IPayListener {
public:
	using Section = SystemDefine::EShopModule;
	using BoxType = SystemDefine::TreasureBoxType;

	static void OpenAt(Section section); // also when it is open already

	ShopPresenter();
	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnSecond() override;
	void OnClosed() override;

	void OnNavigationClick(Section section);
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool isVip) override;
	void OnPaySuccess(const OrderExtData &) override { Refresh(); }

	// Treasure boxes (shop_box_section.cpp). 0 times: ten if the keys allow it, else one.
	void OpenTreasureBox(BoxType type, int times);
	void OpenOnceSuccessNew(const ShopPopItem &card, BoxType type);
	void OpenTenthSuccessNew(const ItemsStruct &fixed, const std::vector<ShopPopItem> &cards, BoxType type);
	void OpenOnceSuccess(const RewardShow &reward, BoxType type);
	void OpenTenthSuccess(const ItemsStruct &fixed, const std::vector<RewardShow> &rewards, BoxType type);

private:
	static ShopPopPresenter &Pop();
	void Refresh();
	void OnReturnBtnClick();
	void OfferAdvert(std::string_view questionKey, std::function<void(bool isVip)> reward);
	static void TrackClick(std::string button);

	// Tabs
	engine::ui::Scroller &Page() const;
	std::optional<float> StartOf(Section section) const; // nothing while it is hidden
	void OnShopScroll();
	void SelectTab(Section section);
	void SetRedDot(Section section, bool isShown);

	// shop_box_section.cpp
	void BindBoxes();
	void CheckFruitBox();
	void RefreshBoxShop();
	void UpdateBoxAd();
	void OpenBoxByAd(BoxType type);

	// Today's goods and gifts (shop_daily_section.cpp)
	void RefreshDailyGoods();
	void RefreshDailyGifts();
	void ClickGoods(const DailyShopShow &slot);
	void BuyGoods(const DailyShopShow &asked);
	void AdBuyGoods(const DailyShopShow &slot);
	void ClickGift(const DailyShopShow &slot);

	// Diamonds, gold, keys, chests and chapter gifts (shop_pack_sections.cpp)
	void RefreshResGoods(ShopResType type, std::string_view list);
	void OnClickDiamondGoods(const ShopResourceCfg &pack);
	void ClaimFreeGold(const ShopResourceCfg &pack);
	void RefreshChestShop();
	void SetChapterGift();
	void ChapterGiftRenderer(JXLite::Pane page, const GiftStruct &gift);
	void UpdateChapterScroll();
	void BuyChapterGift(const ShopGiftPackCfg &gift);

	std::function<void(bool isVip)> _advertReward; // of the advert that was offered last
};

}
