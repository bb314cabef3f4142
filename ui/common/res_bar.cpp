/*
 * Hangs a bar into a part of a window's layout and keeps its controls current. Host creates it,
 * and the constructor finds the controls by name, wires the buttons and subscribes to the change
 * events, which lead to Refresh or RefresTicket. The clock has no event and is compared on every
 * Update instead. Counts are read from SimDataManager at each refresh and not kept here. A control
 * that the layout lacks stays null, and each use checks for that.
 */
#include "ui/common/res_bar.h"

#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/events/event_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/items/ticket_regeneration.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "player/tools/number_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/store/shop_window.h"
#include "shop/tickets/get_ticket_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::ui::Button;
using Main::SystemDefine::EShopModule;

namespace Main {
namespace {

Button *WireButton(engine::ui::Component &bar, std::string_view name, std::function<void()> action) {
	// A missing child and one that is no Button both end as null, so callers have a single case to
	// check.
	auto *button = dynamic_cast<Button *>(bar.FindChild(name));
	if (button)
		button->onClick.Set(std::move(action));
	return button;
}

void ShowCount(Button *counter, GameConfig::ItemId item) {
	if (counter)
		counter->SetTitle(CommonTools::FormatNum(SimDataManager::Ins().GetResItemNum(item)).text);
}

}

ResourcesBar &ResourcesBar::Host(Pane window, std::string_view part) {
	auto &contentPane = window.Child<engine::ui::Component>(part);
	// The layout part owns the bar, so the returned reference is good only as long as that part
	// lives.
	return contentPane.Add(std::make_unique<ResourcesBar>(contentPane));
}

ResourcesBar::ResourcesBar(engine::ui::Component &contentPane)
	: Element(contentPane.GetRoot()),
	  _goldBtn(WireButton(contentPane, "Btn_Coin", [this] { OpenShop(EShopModule::Gold); })),
	  _ticketBtn(WireButton(contentPane, "Btn_Tickets", OnClickTicketBtn)),
	  _diamondBtn(WireButton(contentPane, "Btn_Diamord", [this] { OpenShop(EShopModule::Diamond); })),
	  _ticketClockText(dynamic_cast<engine::ui::Text *>(contentPane.FindChild("title_clock"))) {
	using namespace EventConfig;
	EventManager &events = VadoZavu::EventMgr();
	for (const int id : std::initializer_list<int>{OnResourceChange, OnGoldChange, OnDiamondChange, EXPChange})
		events.AddListener(id, *this, &ResourcesBar::Refresh);
	events.AddListener(OnTicketChange, *this, &ResourcesBar::RefresTicket);
	Refresh();
	UpdateTicketClock();
}

void ResourcesBar::Refresh() {
	// A level without a row is only logged; the counts below are shown all the same.
	const int level = PlayerManager::Ins().GetLv();
	if (!VadoZavu::TableMgr().GetTable<PlayerExpCfg>().Find(level))
		Debugger::LogError(LogKey::DEV5, "PlayerExp表", level, "条数据有误");
	ShowCount(_goldBtn, GameConfig::Gold);
	ShowCount(_diamondBtn, GameConfig::Diamond);
	RefresTicket();
}

void ResourcesBar::RefresTicket() {
	const int tickets = SimDataManager::Ins().GetResItemNum(GameConfig::Ticket);
	// The stock isn't capped: 35 tickets with a limit of 30 read "35/30".
	if (_ticketBtn)
		_ticketBtn->SetTitle(fmt::format("{}/{}", tickets, PlayerManager::Ins().GetTickLimit()));
}

void ResourcesBar::UpdateTicketClock() {
	const int64_t seconds = TicketRegeneration::SecondsToNextTicket();
	// The exchange stores the new value while comparing it with the old, so the text is set only
	// when the number changes and not on each frame. As _secondsShown starts at -1, a first value
	// of 0 counts as a change and empties whatever text the layout came with.
	if (_ticketClockText && std::exchange(_secondsShown, seconds) != seconds)
		_ticketClockText->SetText(seconds > 0 ? CommonTools::GetRemainFormatTimeWithTag(seconds) : "");
}

void ResourcesBar::OpenShop(EShopModule section) {
	if (!SystemUnlockManager::Ins().CheckOrTellWhyNot(SystemDefine::PlayerSystemUnlock::Shop))
		return;
	// Runs after the unlock check, so a locked shop leaves the host undisturbed, and before the
	// shop opens.
	if (_shopCallback)
		_shopCallback();
	ShopPresenter::OpenAt(section);
}

void ResourcesBar::OnClickTicketBtn() {
	VadoZavu::UIMgr().ShowWindow<GetTicketPresenter>();
}

}
