#include "tests/journeys/runner/player.h"

#include "player/time/time_manager.h"
#include "services/server/gift_code_service.h"
#include "services/server/service_manager.h"
#include "tests/support/game_server.h"
#include "ui/common/tip_hud_window.h"

namespace journeys {
namespace {

// "server answers /api/mail/get status=500"
GameServer::Answer ReadAnswer(const engine::TextLine &line) {
	if (line.Find("fail"))
		return GameServer::Answer::Fail(static_cast<int>(line.Number("fail")), line.text.value_or("refused"));
	if (const std::string *data = line.Find("data"))
		return GameServer::Answer::Success(JXLite::Json::parse(*data));
	return {static_cast<int>(line.Number("status", 200)), line.text.value_or(""), line.Flag("never")};
}

void SteerServer(Player &player, const engine::TextLine &line) {
	const std::string &what = line.Word(1), &subject = line.Word(2);
	if (what == "on" || what == "off")
		player.Server().SetOff(what == "off");
	else if (what == "clock")
		player.SetServerTime(ReadTime(subject));
	else if (what == "answers" && line.Flag("usual"))
		player.Server().AnswerAsUsual(subject);
	else if (what == "answers")
		player.Server().SetAnswer(subject, ReadAnswer(line));
	else
		throw Surprise("the server knows no \"" + what + "\"");
}

// The gift-code client without a window before it.
engine::Task<> Redeem(std::string code) {
	try {
		const auto items = co_await JXLite::VadoZavu::ServiceMgr().GetService<Main::GiftCodeService>()->Verify(code);
		for (const Main::Item &item : items)
			engine::LogInfo("gift code: {} of {}", item.item_num, item.item_id);
	} catch (const JXLite::ServerException &refusal) {
		engine::LogInfo("gift code: refused with {}", refusal.ErrorCode);
	} catch (const std::exception &) {
		Main::SimTools::ShowStringTipHud("NETWORK_PROMPT_NET_ERROR");
	}
}

std::optional<std::string> ReceivedDiffers(Player &player, const engine::TextLine &line, const std::string &path) {
	const auto requests = player.Server().Received(path);
	if (!line.text)
		return std::to_string(requests.size()) == line.Word(3)
				   ? std::nullopt
				   : std::optional(fmt::format("the server has received {} of them", requests.size()));
	if (requests.empty())
		return "the server has received none";
	const std::string &latest = requests.back().text;
	return latest.find(*line.text) != latest.npos ? std::nullopt : std::optional("the latest says " + latest);
}

// The game counts whole seconds from the moment at which it heard the time.
std::optional<std::string> TimeDiffers(Player &player, const engine::TextLine &, const std::string &time) {
	player.Game();
	const double lead = static_cast<double>(Main::TimeManager::GetCurSeconds()) - ReadTime(time);
	return std::abs(lead) <= 1 ? std::nullopt : std::optional(fmt::format("the game's clock is off by {} s", lead));
}

}

void AddServerSteps(Steps &steps) {
	steps["server"] = SteerServer;
	steps["redeem"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		Redeem(line.text.value_or(""));
	};
}

void AddServerQuestions(Questions &questions) {
	questions["received"] = ReceivedDiffers;
	questions["time"] = TimeDiffers;
}

}
