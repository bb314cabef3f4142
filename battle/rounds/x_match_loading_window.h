#pragma once

#include <functional>
#include <optional>

#include "services/server/combat_match_service.h"
#include "ui/base_presenter.h"

namespace DOvid {

// Asks the server for an opponent until it names one. The arguments are the match's id, the wave, the rounds lost, and
// maybe a Callback. Without a server it says so once and closes.
class XMatchLoadingPresenter : public JXLite::Window<> {
public:
	using Callback = std::function<void(const Main::OpponentMatchData &)>;

	XMatchLoadingPresenter() : Window("X_MatchLoadingWin", JXLite::UILayer::PopWin) {}

	void OnOpened(const JXLite::Args &args) override;

private:
	engine::Task<> Matching(Callback callback);
	engine::Task<> Request();
	void ShowEffect(std::string_view path);

	std::string _battleId;
	int _wave = 0, _failNum = 0;
	std::optional<Main::OpponentMatchData> _opponent;
	bool _isOffline = false;
};

}
