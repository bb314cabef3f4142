#include "spare/quality_color.h"

#include <gtest/gtest.h>

using namespace Main::QualityColor;

TEST(QualityColor, BattlesCountOneQualityMore) {
	const std::string_view colors[] = {White, White, Blue, Purple, Gold, Red, White, White};
	const std::string_view battleColors[] = {White, White, Green2, Blue, Purple, Gold, Red, White};
	for (int quality = 0; quality < 8; ++quality) {
		EXPECT_EQ(GetColor(quality), colors[quality]) << quality;
		EXPECT_EQ(GetColorInBattle(quality), battleColors[quality]) << quality;
	}
}
