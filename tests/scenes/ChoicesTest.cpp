// Tests decisions in dungeon runs: where a pointer stops, how an attribute widens the good part, who dies of an effect.
#include <gmock/gmock.h>

#include "protocol/Fight.h"
#include "protocol/PVE.h"
#include "scenes/dungeon/objects/DivinationWnd.h"
#include "scenes/dungeon/objects/TrialSelectWnd.h"
#include "scenes/dungeon/objects/WalkingBuffs.h"
#include "support/WindowFixture.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using Luck = Msg::ResultTrap;
using Outcome = Msg::AttrTestType;

auto Report(int64_t target, bool isDead, uint32_t buff = 0) {
    auto report = std::make_shared<Msg::BuffReport>();
    report->TargetUUID = target;
    report->IsDead = isDead;
    report->BuffID = buff;
    return report;
}

}  // namespace

TEST(DivinationWnd, TheEndsOfTheDialAreTheWorstWhereverLuckLies) {
    constexpr struct {
        float angle, luck;
        Luck result;
    } kCases[]{{0, 0, Luck::Best},     {15, 0, Luck::Best}, {15.1f, 0, Luck::Better}, {-44.9f, 20, Luck::Better},
               {45, 35, Luck::Bad},    {-45, 0, Luck::Bad}, {90, 0, Luck::Bad},       {40, 26, Luck::Best},
               {-40, -26, Luck::Best}, {46, 35, Luck::Bad}};
    for (const auto& [angle, luck, result] : kCases)
        EXPECT_EQ(DivinationWnd::ResultByAngle(angle, luck), result) << angle << " with luck at " << luck;
}

TEST(TrialSelectWnd, StrengthWidensWhatSucceeds) {
    const auto common = TrialSelectWnd::PartsOf(60, 5);
    EXPECT_EQ(common.At(0.04f), Outcome::AttrTestBest);
    EXPECT_EQ(common.At(0.06f), Outcome::AttrTestBetter);
    EXPECT_EQ(common.At(0.61f), Outcome::AttrTestBad);
    const auto sure = TrialSelectWnd::PartsOf(200, 5);  // the good part would be wider than the whole bar
    EXPECT_EQ(sure.At(1), Outcome::AttrTestBetter);
    EXPECT_EQ(sure.At(0.09f), Outcome::AttrTestBest);
    const auto kind = TrialSelectWnd::PartsOf(5, 10);  // the best part would be wider than all that succeeds
    EXPECT_EQ(kind.At(0.04f), Outcome::AttrTestBest);
    EXPECT_EQ(kind.At(0.06f), Outcome::AttrTestBad);
}

TEST(WalkingBuffs, FindTheDeadAtAnyDepth) {
    const auto outer = Report(1, true), inner = Report(2, false);
    inner->EffectReport = {Report(3, true), nullptr};
    outer->EffectReport = {inner};
    std::vector<int64_t> dead;
    WalkingBuffs::AddDead({outer, nullptr, Report(4, true)}, dead);
    EXPECT_THAT(dead, ElementsAre(1, 3, 4));
}

}  // namespace VurHotfixRunTime
