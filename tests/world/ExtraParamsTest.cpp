#include "world/ExtraParams.h"

#include <gtest/gtest.h>

#include "tables/catalogue/Texts.h"

using VurHotfixRunTime::ExtraParams;

TEST(ExtraParams, NothingDividesByZero) {
    ExtraParams::Init(nullptr);
    EXPECT_EQ(ExtraParams::TrapResForDivSpeedFactor, 1);
    EXPECT_EQ(ExtraParams::ActionCameraViewRotate, 5);
    ExtraParamBase row;
    row.RoomGridNum = 12;
    ExtraParams::Init(&row);
    EXPECT_EQ(ExtraParams::RoomGridNum, 12);
    EXPECT_EQ(ExtraParams::RoadSectionGridNum, 1);
}
