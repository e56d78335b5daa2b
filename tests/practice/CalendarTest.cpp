// What a year brings: letters, seasons, months.
#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "protocol/SeasonCommands.h"
#include "protocol/SignCommands.h"

using namespace VurHotfixRunTime;
using Msg::MailUpdateType;

namespace {

class CalendarTest : public OneCharacterTest {
protected:
    void TearDown() override {
        OneCharacterTest::TearDown();
        practice::Ahead = 0;
    }
    auto Letters() { return client->Ask<C2L_MailList, L2C_MailList>()->Mail; }
};

}  // namespace

// Two have come at first; they wait until there is room for them, or others have been emptied.
TEST_F(CalendarTest, LettersThatHoldSomethingComeFirstThenTheNewest) {
    constexpr size_t kMost = 100;
    for (size_t letter = 0; letter < kMost; ++letter) Command("mail 17,+101001-5");
    auto letters = Letters();
    ASSERT_EQ(letters.size(), kMost);
    EXPECT_TRUE(std::ranges::all_of(letters, [](const auto& letter) { return letter->Id == 17; }));
    client->Send<C2L_MailPickAll>();
    EXPECT_TRUE(client->Receive<L2C_MailListReset>());
    EXPECT_EQ(client->Receive<L2C_MailUpdate>()->MailIds.size(), kMost);
    EXPECT_EQ(std::ranges::count(Letters(), false, [](const auto& letter) { return letter->HadPick; }), 2);
    client->Send<C2L_MailDelHadRead>();
    EXPECT_TRUE(client->Receive<L2C_MailListReset>());
    letters = Letters();
    ASSERT_EQ(letters.size(), 2u);
    EXPECT_FALSE(letters[0]->HadPick || letters[1]->HadPick);

    Command("day 29");
    EXPECT_EQ(Letters().size(), 2u);
    Command("day 2");
    client->Send<C2L_MailPick>([&](auto& request) { request.MailId = letters[0]->MailId; });
    EXPECT_EQ(client->Receive<L2C_MailUpdate>()->MailId, letters[0]->MailId) << "his mailbox still shows it";
    EXPECT_TRUE(Letters().empty()) << "their time is over";
}

TEST_F(CalendarTest, WhatASeasonHasBroughtComesByLetter) {
    constexpr int kRest = 25;  // a letter
    const auto season = [this] { return client->Ask<C2L_SeasonPassInfoCommand, L2C_SeasonPassInfoCommand>(); };
    Command("tasks");
    ASSERT_GT(season()->Level, 4);
    for (const int days : {31, 1}) {  // it ends, and the next one begins
        Command("day " + std::to_string(days));
        season();
        std::set<int> kinds;
        size_t count = 0;
        for (const auto& letter : Letters()) {
            if (letter->Id != kRest) continue;
            EXPECT_LE(letter->Info.size(), 4u);
            count += letter->Info.size();
            for (const auto& one : letter->Info) kinds.insert(one->Item->ItemId);
        }
        EXPECT_GT(count, 0u);
        EXPECT_EQ(kinds.size(), count) << "equal goods come together, and once";
    }
    EXPECT_EQ(season()->Level, 1);
    EXPECT_EQ(season()->StartTime % kDay, 0) << "not on the day before";
}

TEST_F(CalendarTest, TheSameMonthOfAnotherYearBeginsAnew) {
    EXPECT_EQ((client->Ask<C2L_SignIn, L2C_RspSignInfo>()->Days), 1);
    Command("day 365");
    EXPECT_EQ((client->Ask<C2L_ReqSignInfo, L2C_RspSignInfo>()->Days), 0);
}
