#include "engine/Format.h"

#include <gtest/gtest.h>

using engine::Format;

TEST(Format, FillsPlaceholdersAndLeavesWrongOnes) {
    EXPECT_EQ(Format("{0}:{1:D2}:{2:00}", 7, 5, 3), "7:05:03");
    EXPECT_EQ(Format("{0} of {1}", 1), "1 of {1}");
    EXPECT_EQ(Format("{x} {", 1), "{x} {");
    EXPECT_EQ(Format("{{0}} {0}", "a"), "{0} a");
}

TEST(Format, WritesNumbersAsPlayersReadThem) {
    EXPECT_EQ(Format("{0} {1} {2}", 1.0f, 1.5, 0.1f), "1 1.5 0.1");
    EXPECT_EQ(Format("造成{0}%的伤害", 107.00001f), "造成107%的伤害");
    EXPECT_EQ(Format("{0} {1} {2} {3}", 100.0f / 3, 1234567.5f, 20'000'001.0f, -0.000001f),
              "33.33333 1234568 20000000 -0.000001");
    EXPECT_EQ(Format("{0} {1}", 0.1 + 0.2, 0.0), "0.3 0");
    EXPECT_EQ(Format("{0:f3} {0:0.##} {0:0.0}", 2.5), "2.500 2.5 2.5");
    EXPECT_EQ(Format("{0:D3} {0:00}", -4), "-004 -04");
}
