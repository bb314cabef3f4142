#include "account/support/community_window.h"
#include "framework/scene/scene_manager.h"
#include "shop/chapter_gift/chapter_achievement_window.h"
#include "shop/chests/treasure_chest_window.h"
#include "shop/potato/potato_gift_window.h"
#include "spare/check_in_newbie_window.h"
#include "spare/chess_loading_window.h"
#include "spare/match_window.h"
#include "spare/mix_tip_window.h"
#include "spare/month_card_exchange_window.h"
#include "tests/journeys/runner/numbers.h"
#include "tests/journeys/runner/player.h"
#include "ui/common/change_name_window.h"
#include "ui/common/chapter_interlude_window.h"
#include "ui/common/common_rules_window.h"
#include "ui/common/confirm_dialog.h"
#include "ui/common/network_prompt_window.h"
#include "ui/common/switch_scene_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace journeys {
namespace {

// Known by name even where no feature of the game shows them.
[[gnu::used]] const WindowKind *const SharedWindows[] = {&WindowKind::Of<MatchPresenter>,
														 &WindowKind::Of<ChessLoadingPresenter>,
														 &WindowKind::Of<MonthCardExchangePresenter>,
														 &WindowKind::Of<PotatoGiftPresenter>,
														 &WindowKind::Of<ChapterAchievementPresenter>,
														 &WindowKind::Of<TreasureChestPresenter>,
														 &WindowKind::Of<CommonRulesPresenter>,
														 &WindowKind::Of<FacebookPresenter>,
														 &WindowKind::Of<MixTipPresenter>,
														 &WindowKind::Of<NetworkPromptWinPresenter>,
														 &WindowKind::Of<SwitchScenePresenter>,
														 &WindowKind::Of<WaittingPresenter>,
														 &WindowKind::Of<ChangeNamePresenter>,
														 &WindowKind::Of<CheckInNewbiePresenter>,
														 &WindowKind::Of<ChapterInterludePresenter>};

UIManager &Windows(Player &player) {
	return player.Engine(), VadoZavu::UIMgr();
}

// A number is an int, "a,b" a list of texts, and the line's text comes last.
Args ReadArgs(const engine::TextLine &line) {
	Args args;
	for (size_t i = 2; i < line.words.size(); ++i) {
		const std::vector<std::string_view> parts = engine::Split(line.words[i], ',');
		if (parts.size() > 1)
			args.Add(std::vector<std::string>(parts.begin(), parts.end()));
		else if (const auto number = engine::ParseNumber(line.words[i]))
			args.Add(static_cast<int>(*number));
		else
			args.Add(line.words[i]);
	}
	if (line.text)
		args.Add(*line.text);
	return args;
}

engine::Task<> Ask(ConfirmQuestion question) {
	const ConfirmAnswer answer = co_await ShowConfirmDialog(std::move(question));
	engine::LogInfo("answer: {}, {}", answer.isConfirmed ? "yes" : "no", answer.isChecked ? "ticked" : "not ticked");
}

engine::Task<> Fail(std::string why) {
	co_await engine::NextFrame();
	throw std::runtime_error(why);
}

}

void AddWindowSteps(Steps &steps) {
	steps["screen"] = [](Player &player, const engine::TextLine &line) {
		player.Engine().screen.Resize(NumberAt(line, 1), NumberAt(line, 2));
		player.Frame();
	};
	steps["show"] = [](Player &player, const engine::TextLine &line) {
		if (!Windows(player).ShowWindowWithName(line.Word(1), ReadArgs(line)))
			throw Surprise("the game has no " + line.Word(1) + "Presenter");
	};
	steps["hide"] = [](Player &player, const engine::TextLine &line) {
		BasePersenter *window = Windows(player).GetWindowWithName(line.Word(1));
		if (!window)
			throw Surprise(line.Word(1) + " isn't open");
		window->Close();
	};
	steps["toast"] = [](Player &player, const engine::TextLine &line) {
		Windows(player).ShowWindow<TipHudPresenter>().AddShowContent(
			{.Content = line.text.value_or(""), .IsReward = line.Flag("reward")});
	};
	steps["ask"] = [](Player &player, const engine::TextLine &line) {
		Windows(player);
		Ask({.title = line.Word(1),
			 .text = line.text.value_or(""),
			 .hasCheckBox = line.Find("tick") != nullptr,
			 .checkBoxTitle = line.Text("tick")});
	};
	steps["throw"] = [](Player &player, const engine::TextLine &line) {
		Fail(line.text.value_or(""));
		player.Frame();
	};
}

}
