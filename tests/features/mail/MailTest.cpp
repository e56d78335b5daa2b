#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/mail/MailController.h"
#include "features/mail/MailWnd.h"
#include "features/mail/MailWndEvent.h"
#include "protocol/MailCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using Msg::MailUpdateType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Mails : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Hear<MailWndEvent::MailInfoEvent>("list");
        Game::EventMgr().Subscribe<MailWndEvent::MailUpdateEvent>(
            [this](const auto& event) { heard.push_back("mail " + std::to_string(event.MailID)); });
    }
    static MailController& Mine() { return Game::Get<MailController>(); }
    static std::shared_ptr<Msg::MailInfo> Mail(int64_t id, int64_t time) {
        auto mail = std::make_shared<Msg::MailInfo>();
        mail->MailId = id;
        mail->Id = 2;
        mail->CreateTime = time;
        mail->Info = {Reward(101001, 5)};
        return mail;
    }
    static void List(const std::vector<std::shared_ptr<Msg::MailInfo>>& mails) {
        Say<L2C_MailList>([&](auto& reply) { reply.Mail = mails; });
    }
    static void Update(MailUpdateType type, int64_t id, int retCode = 0) {
        Say<L2C_MailUpdate>([=](auto& push) {
            push.RetCode = retCode;
            push.Type = type;
            push.MailId = id;
        });
    }
    static std::vector<int64_t> Ids() {
        std::vector<int64_t> ids;
        for (const auto& mail : Mine().GetAllMail()) ids.push_back(mail->MailId);
        return ids;
    }
};

TEST_F(Mails, StandInTheirOrder) {
    EXPECT_TRUE(Mine().ReacquireMail());
    List({Mail(1, 10), Mail(2, 30), Mail(3, 30), Mail(1, 40)});
    EXPECT_THAT(Ids(), ElementsAre(1, 2, 3));
    EXPECT_FALSE(Mine().ReacquireMail());
    const auto add = [](int64_t id, int64_t time) {
        Say<L2C_MailUpdate>([=](auto& push) {
            push.Type = MailUpdateType::Addmail;
            push.Mail = Mail(id, time);
        });
    };
    add(4, 35);
    add(2, 99);
    Update(MailUpdateType::Delete, 3);
    Update(MailUpdateType::Delete, 3);
    EXPECT_THAT(Ids(), ElementsAre(1, 4, 2));
    EXPECT_THAT(Heard(), ElementsAre("list", "mail 4", "mail 0", "mail 3", "mail 0"));
    Say<L2C_MailListReset>();
    EXPECT_TRUE(Mine().ReacquireMail());
}

TEST_F(Mails, GiveWhatTheyHold) {
    List({Mail(1, 10), Mail(2, 20), Mail(3, 30)});
    Update(MailUpdateType::Hadread, 2);
    Update(MailUpdateType::Clearslot, 2);
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_TRUE(Mine().GetMail(2)->HadRead && Mine().GetMail(2)->HadPick);
    Say<L2C_MailUpdate>([](auto& push) {
        push.Type = MailUpdateType::ClearslotAll;
        push.MailIds = {3, 9};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_TRUE(Mine().GetMail(3)->HadPick);
    EXPECT_FALSE(Mine().GetMail(1)->HadPick);

    Heard();
    const std::map<int, std::vector<std::string>> refused{
        {10001, {"背包已满，无法领取附件！"}}, {10178, {"没有可领取的附件！"}}, {5, {"您已离线！"}}};
    for (const auto& [retCode, tips] : refused) {
        Update(MailUpdateType::Delete, 1, retCode);
        EXPECT_EQ(Tips(), tips) << retCode;
    }
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(Mails, AreDeletedAndPickedTogetherOnlyWhenAnyCanBe) {
    Connect();
    List({});
    Mine().ReqMailDelHadRead();
    EXPECT_THAT(Tips(), ElementsAre("当前没有邮件！"));
    List({Mail(1, 10), Mail(2, 20)});
    Update(MailUpdateType::Hadread, 1);
    Mine().ReqMailDelHadRead();
    EXPECT_THAT(Tips(), ElementsAre("没有可删除的邮件！"));
    Mine().ReqMailPickAll();
    Asked<C2L_MailPickAll>();
    Say<L2C_MailUpdate>([](auto& push) {
        push.Type = MailUpdateType::ClearslotAll;
        push.MailIds = {1, 2};
    });
    const auto* rewards = Game::WindowsMgr().FindWindow<RewardItemWnd>();
    ASSERT_TRUE(rewards && Until([&] { return rewards->IsVisible() && !rewards->IsLoading(); }));
    EXPECT_EQ(TextOf(rewards, "Text_Num"), "10") << "five coins from each letter";
    Mine().ReqMailPickAll();
    EXPECT_THAT(Tips(), ElementsAre("没有可领取的附件！"));
    Mine().ReqMailDelHadRead();
    Asked<C2L_MailDelHadRead>();
}

TEST_F(Mails, ArePickedOnceThoughOthersAreDeletedMeanwhile) {
    Connect();
    List({Mail(1, 10), Mail(2, 20)});
    for (int press = 0; press < 2; ++press) {
        Mine().ReqMailPick(2);
        Mine().ReqMailPickAll();
        Update(MailUpdateType::Delete, 1);
    }
    EXPECT_EQ(Asked<C2L_MailPick>().MailId, 2);
    Asked<C2L_MailPickAll>();
    EXPECT_THAT(Unread(), IsEmpty());
}

TEST_F(Mails, AreReadInTheirWindow) {
    Connect();
    constexpr int64_t kNow = 1'772'971'200'000;
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    const auto mail = [](int64_t id, int64_t time, int64_t left) {
        auto mail = Mail(id, time);
        mail->Description = {std::to_string(id)};
        mail->ValidTime = kNow + left;
        return mail;
    };
    List({mail(1, kNow - 20, kDay - 1), mail(2, kNow, kDay + 60'000), mail(3, kNow - 10, -1)});
    auto* window = Open<MailWnd>();
    engine::Node* rows = window->gameObject()->Find("MailList")->Find("Content");
    engine::Node* letter = window->gameObject()->Find("MailInfo");

    EXPECT_EQ(Asked<C2L_MailRead>().MailId, 2);  // the newest letter opens first
    EXPECT_THAT(TextOf(letter, "DescText"), HasSubstr("第2名"));
    EXPECT_EQ(TextOf(letter, "TimeText"), "2天");
    EXPECT_EQ(TextOf(rows->Child(0), "TimeText"), "2天");
    EXPECT_EQ(TextOf(rows->Child(1), "TimeText"), "已过期");
    EXPECT_EQ(TextOf(rows->Child(2), "TimeText"), "1天");
    EXPECT_TRUE(Mine().HasUnread());

    Click(rows->Child(2));
    EXPECT_EQ(Asked<C2L_MailRead>().MailId, 1);
    Frame();
    EXPECT_FALSE(rows->Child(2)->Find("NotOpen")->ActiveSelf()) << "whether or not the server repeats it";
    Click(letter->Find("Button_Get"));
    EXPECT_EQ(Asked<C2L_MailPick>().MailId, 1);

    Say<L2C_MailUpdate>([&](auto& push) {
        push.Type = MailUpdateType::Addmail;
        push.Mail = mail(4, kNow + 5, kDay);
    });
    EXPECT_TRUE(rows->Child(3)->ActiveSelf());  // the new letter stands last until the window opens again
    Update(MailUpdateType::Delete, 3);
    EXPECT_FALSE(rows->Child(3)->ActiveSelf());
    EXPECT_THAT(TextOf(letter, "DescText"), HasSubstr("第1名")) << "he reads on";

    const auto isOffered = [&] { return window->gameObject()->Find("Cat")->ActiveSelf(); };
    EXPECT_FALSE(isOffered());
    Say<L2C_MailListReset>();  // comes while the player reads
    Frame();
    EXPECT_TRUE(isOffered()) << "not asked for by itself: a server may say so with every list";
    Click(window->gameObject()->Find("Button_Refresh"));
    Asked<C2L_MailList>();
    List({mail(1, kNow - 20, kDay), mail(5, kNow + 9, kDay)});
    Frame();
    EXPECT_FALSE(isOffered());
    EXPECT_THAT(TextOf(letter, "DescText"), HasSubstr("第1名"));
    EXPECT_EQ(Asked<C2L_MailRead>().MailId, 1) << "the list was older";
    Update(MailUpdateType::Delete, 1);
    EXPECT_FALSE(letter->ActiveSelf());
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(Mails, AreNotAskedForAgainWhileTheMailboxIsFull) {
    constexpr int64_t kCapacity = 100;
    std::vector<std::shared_ptr<Msg::MailInfo>> mails;
    for (int64_t id = 1; id <= kCapacity; ++id) mails.push_back(Mail(id, id));
    List(mails);
    auto* window = Open<MailWnd>();
    Say<L2C_MailListReset>();
    Connect();
    Click(window->gameObject()->Find("Button_Refresh"));
    EXPECT_THAT(Tips(), ElementsAre("邮箱已满，请先清理旧邮件！"));
    Update(MailUpdateType::Delete, 1);
    Click(window->gameObject()->Find("Button_Refresh"));
    Asked<C2L_MailList>();
}

// The window shows one letter after the other: nothing of the former one stays.
TEST_F(Mails, OpenOneAfterTheOther) {
    constexpr int64_t kNow = 1'772'971'200'000;  // 8 March 2026
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    std::string pages;  // more than the window can show at once
    for (int line = 0; line < 40; ++line) pages += "一行又一行\n";
    auto first = Mail(1, kNow), second = Mail(2, kNow - 3 * kDay), third = Mail(3, kNow - 4 * kDay);
    for (const auto& mail : {first, second, third}) {
        mail->Id = 18;
        mail->Description = {pages};
    }
    first->ValidTime = kNow + 10 * kDay + 60'000;
    second->ValidTime = kNow + 5 * kDay + 60'000;
    second->Info = {Reward(109001, 7), Reward(101002, 20)};
    third->Id = 13;
    third->ValidTime = kNow + kDay;
    third->Info.clear();
    List({first, second, third});
    EXPECT_TRUE(Mine().HasUnread());
    engine::Node* view = Open<MailWnd>()->gameObject();
    engine::Node *rows = view->Find("MailList")->Find("Content"), *letter = view->Find("MailInfo");
    auto* words = letter->Find("Letter")->Get<engine::ScrollView>();
    EXPECT_EQ(TextOf(letter, "TimeText"), "11天");
    EXPECT_THAT(Texts(letter, "Text_Num"), ElementsAre("5"));
    EXPECT_EQ(TextOf(letter, "TitleText"), "好友赠礼");
    EXPECT_THAT(Texts(rows, "TitleText"), ElementsAre("好友赠礼", "好友赠礼", "公会申请结果"));
    EXPECT_EQ(CountSeen(rows, "NotOpen"), 2);
    EXPECT_EQ(CountSeen(rows, "Open"), 1);
    words->SetPosition({});
    Frame();
    EXPECT_LT(words->Position().y, 0.5f);

    Click(rows->Child(1));
    EXPECT_EQ(words->Position().y, 1) << "from its beginning";
    EXPECT_EQ(TextOf(letter, "TimeText"), "6天");
    EXPECT_EQ(TextOf(letter, "SendTimeText"), "2026年3月5日");
    EXPECT_THAT(Texts(letter, "Text_Num"), ElementsAre("20", "7"));
    const auto rewards = [&] { return Marks(letter, {"Button_Get", "ReceivedText", "NoRewardText"}); };
    EXPECT_EQ(rewards(), "Button_Get");
    Update(MailUpdateType::Clearslot, 2);
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_EQ(rewards(), "ReceivedText");
    EXPECT_THAT(Texts(letter, "Text_Num"), IsEmpty());

    // A letter is deleted without a question only when it was read and its rewards were taken.
    const auto question = [&](size_t row) {
        Click(rows->Child(row)->Find("DelBtn"));
        const auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        const std::string words = box && box->IsVisible() ? TextOf(box, "Text_Content") : "";
        Game::WindowsMgr().CloseWindow<MessageBoxWnd>();
        return words;
    };
    EXPECT_EQ(question(0), "该邮件还有附件未领取，确定删除吗？");
    EXPECT_EQ(question(1), "");
    EXPECT_EQ(question(2), "该邮件尚未阅读，确定删除吗？");
    Click(rows->Child(2));
    EXPECT_EQ(rewards(), "NoRewardText");
    EXPECT_FALSE(Mine().HasUnread()) << "though the first letter's coins still wait";
    EXPECT_EQ(CountSeen(rows, "Message"), 0);
    EXPECT_EQ(CountSeen(rows, "Open"), 3);
    EXPECT_EQ(TextOf(view, "MailNumText"), "3/100");

    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveSelf());
    Open<MailWnd>();
    EXPECT_TRUE(Sees(rows->Child(0), "SelectBG")) << "the newest one again";
    EXPECT_EQ(CountSeen(rows, "SelectBG"), 1);
    EXPECT_EQ(TextOf(letter, "TimeText"), "11天");
}

TEST_F(Mails, KeepTheirRewardsWhenTheirTextIsMissing) {
    const auto mail = Mail(1, 10);
    mail->Id = 987;
    List({mail});
    EXPECT_THAT(log->lines, ElementsAre(HasSubstr("MailBase has no row 987")));
    engine::Node* view = Open<MailWnd>()->gameObject();
    EXPECT_THAT(Texts(view->Find("MailList")->Find("Content"), "TitleText"), ElementsAre("邮件"));
    EXPECT_TRUE(Sees(view->Find("MailInfo"), "Button_Get"));
}

TEST_F(Mails, AreTakenAndDeletedTogether) {
    const auto done = Mail(2, 20);
    done->HadRead = done->HadPick = true;
    List({Mail(1, 10), done});
    engine::Node* view = Open<MailWnd>()->gameObject();
    Connect();
    EXPECT_TRUE(Sees(view, "MailList") && Sees(view, "MailInfo"));
    Click(view->Find("Button_PickAll"));
    Asked<C2L_MailPickAll>();
    Click(view->Find("Button_DelRead"));
    Asked<C2L_MailDelHadRead>();
    List({});
    EXPECT_TRUE(Sees(view, "NoMail"));
    EXPECT_FALSE(Sees(view, "MailList") || Sees(view, "MailInfo"));
}

}  // namespace

}  // namespace VurHotfixRunTime
