#include "battle/windows/x_taken_card_window.h"

#include <cmath>

#include "engine/app/engine.h"
#include "engine/ui/root.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace DOvid {

XTakenCardPresenter::XTakenCardPresenter()
	: Window("X_TakenCardWin", UILayer::TopWin, CacheTime::Max, WindowRole::FloatsAboveAll) {}

XTakenCardPresenter &XTakenCardPresenter::Ins() {
	UIManager &windows = VadoZavu::UIMgr();
	auto *open = windows.GetWindow<XTakenCardPresenter>();
	return open ? *open : windows.ShowWindow<XTakenCardPresenter>();
}

Pane XTakenCardPresenter::LieOver(const engine::ui::Element &tapped) {
	const engine::Rect place = tapped.RootArea();
	engine::ui::Component &card = Inside("card").Content();
	card.SetPosition({place.x, place.y});
	card.SetScale(1);
	card.motion = {};
	card.SetVisible(true);
	return card;
}

void XTakenCardPresenter::FlyTo(const engine::ui::Element &slot) {
	constexpr double seconds = 0.3; // as long as a slot waits for what comes
	engine::ui::Component &card = Inside("card").Content();
	const engine::Rect end = slot.RootArea();
	const auto advance = [&card, way = end.Center() - card.RootArea().Center(),
						  size = end.w / card.Width()](float share) {
		card.motion.offset = way * share;
		card.SetScale(std::lerp(1.0f, size, share));
	};
	engine::Tweens &tweens = card.GetRoot().GetEngine().tweens;
	tweens.KillAllOf(card);
	tweens.Run(card, seconds, advance, {.ease = engine::EaseType::CubicIn, .time = engine::TimeKind::Unscaled})
		.OnDone([&card] { card.SetVisible(false); });
}

}
