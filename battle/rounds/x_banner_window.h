#pragma once

#include <deque>

#include "battle/battle_config.h"
#include "ui/base_presenter.h"

namespace DOvid {

enum class EBannerType { Round = 0, Wake = 1, RoundStart = 2, Surrender = 4 };
enum class ERoundDefensive { PlayerFail = 0, OpponentFail = 1, AllFail = 2, AllSuccess = 3 };

struct BannerItem {
	EBannerType Type;
	ERoundDefensive Defensive = ERoundDefensive::PlayerFail;
	bool PlayerOnHurt = false;
	ECamp Camp = ECamp::None; // that gave up
};

// A band across the field that tells how a round begins or ends, in real time; then it closes. The first argument is an
// EBannerType as an int. Round is followed by an ERoundDefensive as an int and whether the player was hurt, Surrender
// by an ECamp as an int.
class XBannerPresenter : public JXLite::Window<> {
public:
	XBannerPresenter() : Window("X_BannerWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnOpened(const JXLite::Args &args) override;

	// A banner of the type Wake shows nothing unless this fills it.
	void SetWakeBanner(std::string_view icon, std::string_view title1, std::string_view title2, std::string_view desc1,
					   std::string_view desc2);

private:
	engine::Task<> Do();
	void ShowRoundBanner(ERoundDefensive defensive, bool isPlayerHurt);
	void ShowRoundStartBanner();
	void ShowSurRenderBanner(ECamp camp);
	void SetWaveBanner(std::string_view title, std::string_view subTitle);

	std::deque<BannerItem> _bannerItems;
};

}
