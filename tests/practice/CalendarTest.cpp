// Tests what the practice server sends in the course of a year: letters, seasons, months.
#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ActLoginCommands.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "protocol/SeasonCommands.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "protocol/SevenDayCommands.h"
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
    auto Letters() { return client->Request<C2L_MailList, L2C_MailList>()->Mail; }
};

}  // namespace

// The first two letters of a new character wait until the list has room, or until other letters have been emptied.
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
    constexpr int kRest = 25;  // a row of MailBase
    const auto season = [this] { return client->Request<C2L_SeasonPassInfoCommand, L2C_SeasonPassInfoCommand>(); };
    Command("tasks");
    ASSERT_GT(season()->Level, 4);
    for (const int days : {31, 1}) {  // the season ends, and the next one begins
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

TEST_F(CalendarTest, ADayBeginsAlsoWhenTheClockWasAhead) {
    constexpr int64_t kRest = kHour / 2;
    Command("day 30");
    Enter(*client, character->PlayerId);
    Command("give 102001--5");
    ASSERT_FALSE((client->Request<C2L_SignIn, L2C_RspSignInfo>()->IsSign));
    practice::Ahead -= 30 * kDay;
    const int64_t next = Enter(*client, character->PlayerId)->NextVpUpdateTime;
    EXPECT_LE(next, practice::Now() + kRest);
    EXPECT_TRUE((client->Request<C2L_ReqSignInfo, L2C_RspSignInfo>()->IsSign));
}

TEST_F(CalendarTest, WhatEventsHaveBroughtComesByLetter) {
    using Events = std::set<std::string>;
    constexpr int kRest = 27;  // a row of MailBase
    const auto look = [this] {
        for (int time = 0; time < 2; ++time) {
            client->Request<C2L_SevenDayInfoCommand, L2C_SevenDayInfoCommand>();
            client->Request<C2L_ActLoginInfoCommand, L2C_ActLoginInfoCommand>();
            client->Request<C2L_ActIntergralInfo, L2C_ActIntergralInfo>();
            client->Request<C2L_SevenDay2InfoCommand, L2C_SevenDay2InfoCommand>();
            client->Request<C2L_SevenDay3InfoCommand, L2C_SevenDay3InfoCommand>();
        }
    };
    // Returns the events that have sent letters since the last call; an event's letters bring each item once.
    int64_t last = 0;
    const auto news = [&] {
        look();
        std::map<std::string, std::set<int>> goods;
        const int64_t before = last;
        for (const auto& letter : Letters()) {
            last = std::max(last, letter->MailId);
            if (letter->Id != kRest || letter->MailId <= before) continue;
            for (const auto& one : letter->Info)
                EXPECT_TRUE(goods[letter->Description.at(0)].insert(one->Item->ItemId).second) << one->Item->ItemId;
        }
        Events events;
        for (const auto& [event, items] : goods) events.insert(event);
        return events;
    };
    Command("welcome");
    look();  // the events begin
    for (const char* order : {"day 6", "level 40", "tasks"}) Command(order);
    EXPECT_EQ(news(), Events{});
    Command("day 1");
    EXPECT_EQ(news(), (Events{"七日之约", "登录有礼", "积分活动", "老友归来"}));
    Command("day 1");
    EXPECT_EQ(news(), Events{}) << "they begin anew";
    Command("day 7");
    EXPECT_EQ(news(), (Events{"登录有礼", "雁回庆典"})) << "points count on their day only";
}

TEST_F(CalendarTest, TheSameMonthOfAnotherYearBeginsAnew) {
    EXPECT_EQ((client->Request<C2L_SignIn, L2C_RspSignInfo>()->Days), 1);
    Command("day 365");
    EXPECT_EQ((client->Request<C2L_ReqSignInfo, L2C_RspSignInfo>()->Days), 0);
}
