#include "rules/Rules.h"

#include "rules/PackPlaces.h"
#include "rules/Player.h"
#include "support/Answers.h"
#include "support/WindowFixture.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

class GameRules : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
    }
};

TEST_F(GameRules, SayWhatMayBeWorn) {
    constexpr int kHat = 202300, kSpear = 201301, kSoldier = 1010;  // hat and spear are for level 35
    static int allowance = 0;
    const Answers allowed(Features::EquipLimitLv, [] { return allowance; });
    EXPECT_TRUE(Rules::FitsLevel(kHat, 3, 35));
    EXPECT_FALSE(Rules::FitsLevel(kHat, 3, 34));
    EXPECT_FALSE(Rules::FitsLevel(kHat, 77, 99)) << "there is no such piece";
    allowance = 35;
    EXPECT_TRUE(Rules::FitsLevel(kHat, 3, 1));
    EXPECT_TRUE(Rules::MayFollowerWear(kHat, 3, 1));
    EXPECT_FALSE(Rules::MayFollowerWear(kSpear, 3, 99)) << "a weapon";
    EXPECT_TRUE(Rules::FitsClass(kHat, kSoldier));
    EXPECT_TRUE(Rules::FitsClass(kSpear, kSoldier));
    EXPECT_FALSE(Rules::FitsClass(kSpear, kSoldier + 10));
}

TEST_F(GameRules, RoundAsTheyAlwaysDid) {
    EXPECT_EQ(Rules::Percent(1299), "12%");
    EXPECT_EQ(Rules::Percent(-150), "-1%");
    EXPECT_EQ(Rules::PercentWithTenths(1299), "12.9%");
    EXPECT_EQ(Rules::PercentWithTenths(5), "0%");
    EXPECT_EQ(Rules::WholePercent(0.53f), "53%");
    EXPECT_EQ(Rules::WholePercent(0.539f), "53%");
    EXPECT_EQ(Rules::WholePercent(199'999.0f / 200'000), "99%");
    EXPECT_EQ(Rules::WholePercent(1), "100%");
    EXPECT_EQ(Rules::ReturnedByRecovery(7), 6) << "80 %, rounded up";
    EXPECT_EQ(Rules::ReturnedByRecovery(10), 8);
    EXPECT_EQ(Rules::ReturnedByRecast(10), 8);
    EXPECT_EQ(Rules::Inherited(7, 35), 3);
    EXPECT_EQ(Rules::Inherited(10, 20), 3) << "a fifth as a float is a little more";
}

TEST(PackPlaces, BelongToTheCardsThatGaveThem) {
    const PackPlaces::Cards cards{false, true, false, true};  // the weekly card and the one for ever
    EXPECT_EQ(PackPlaces::Count(cards), 24);
    std::vector<int> owners;
    for (const int place : {0, 15, 16, 17, 18, 29, 30}) owners.push_back(PackPlaces::CardOf(place, 30, cards));
    EXPECT_EQ(owners, (std::vector{-1, -1, 1, 1, 3, 3, -1}));
}

}  // namespace

}  // namespace VurHotfixRunTime
