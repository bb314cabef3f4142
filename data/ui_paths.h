#pragma once

#include <string_view>

// Where fonts lie, and the prefixes of what windows show out of UI packages: "ui://", the package's name, "/".
namespace Main::CommonDefine::PathDF {

constexpr std::string_view FontsRes = "FontsRes/TMP/";
constexpr std::string_view UiPre = "ui://";

constexpr std::string_view Common = "ui://Common/";
constexpr std::string_view XCommon = "ui://XCommon/";
constexpr std::string_view City = "ui://CityWin/";
constexpr std::string_view PastWarsWin = "ui://PastWarsWin/";
constexpr std::string_view ChapterInterludeWin = "ui://ChapterInterludeWin/";
constexpr std::string_view DivineTreeWin = "ui://DivineTreeWin/";
constexpr std::string_view DivineTreeDetailWin = "ui://DivineTreeDetailWin/";
constexpr std::string_view FeedbackWin = "ui://FeedbackWin/";
constexpr std::string_view FundWin = "ui://FundWin/";
constexpr std::string_view GiftPackPushWin = "ui://GiftPackPushWin/";
constexpr std::string_view HeroInfoWin = "ui://HeroInfoWin/";
constexpr std::string_view CaptainWin = "ui://CaptainWin/";
constexpr std::string_view ShopWin = "ui://ShopWin/";
constexpr std::string_view XWaveSettlement = "ui://X_WaveSettlementWin/";
constexpr std::string_view XMain = "ui://X_MainView/";
constexpr std::string_view XEmotion = "ui://X_EmotionWin/";
constexpr std::string_view ArenaSeasonPass = "ui://ArenaSeasonPassWin/";
constexpr std::string_view MainLevel = "ui://MainLevelWin/";
constexpr std::string_view EquipInfoWin = "ui://EquipInfoWin/";

}
