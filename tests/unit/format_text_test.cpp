/*
 * Checks that FormatText fills numbered places, with or without a shape, and leaves the rest of
 * the text as it was.
 */
#include "engine/core/format_text.h"

#include <gtest/gtest.h>

using engine::FormatText;

TEST(FormatText, FillsPlacesInTheirShapes) {
	EXPECT_EQ(FormatText("{1} of {0}, {1}", 30, std::string("five")), "five of 30, five");
	EXPECT_EQ(FormatText("{0:D2}:{1:00}:{2:D2}", 7, 123, -4), "07:123:-04");
	// 0.125 is exact in binary, so this is a true half, and it is rounded up.
	EXPECT_EQ(FormatText("{0} {0:F2} {1:F2}", 4.99f, 0.125), "4.99 4.99 0.13");
	EXPECT_EQ(FormatText("{0:0.##} {1:0.##} {2:0.##}", 2.5, 100, 0.004), "2.5 100 0");
	EXPECT_EQ(FormatText("{0:P1}", 0.256), "25.6 %");
}

TEST(FormatText, LeavesAloneWhatNamesNoValue) {
	EXPECT_EQ(FormatText("{TITLE} {3} {} {{0}", "{0}"), "{TITLE} {3} {} {{0}");
	EXPECT_EQ(FormatText("open {0", 1), "open {0");
}
