#pragma once

#include <functional>

#include "data/system_define.h"
#include "ui/pane.h"

namespace Main {

// The strip of gold, tickets and diamonds across the top of the hub's screens, with the wait for the next ticket. It
// lives inside the layout's part `ResBar`, keeps itself up to date and ends with its window:
//
//	void OnCreated() override { ResourcesBar::Host(*this); }
//
// Counts change when they are announced, not when they are stored, so that what flies here is added as it lands.
class ResourcesBar final : public engine::ui::Element {
public:
	static ResourcesBar &Host(JXLite::Pane window, std::string_view part = "ResBar");
	explicit ResourcesBar(engine::ui::Component &contentPane);

	void SetShopCallback(std::function<void()> callback) { _shopCallback = std::move(callback); } // before it opens
	void Refresh();
	void RefresTicket();
	void Update(float) override { UpdateTicketClock(); }

	// Asleep: the game calls none of these.

	// Nothing for a control that the host's layout has left out.
	engine::ui::Button *GoldBtn() const { return _goldBtn; }
	engine::ui::Button *TicketBtn() const { return _ticketBtn; }
	engine::ui::Button *DiamondBtn() const { return _diamondBtn; }
	engine::ui::Text *TicketClockText() const { return _ticketClockText; }

private:
	void UpdateTicketClock();
	void OpenShop(SystemDefine::EShopModule section);
	static void OnClickTicketBtn();

	engine::ui::Button *_goldBtn, *_ticketBtn, *_diamondBtn;
	engine::ui::Text *_ticketClockText;
	std::function<void()> _shopCallback;
	int64_t _secondsShown = -1;
};

}
