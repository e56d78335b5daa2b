#include "clock/HeartBeatController.h"
#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/dispatch/DispatchMessageWnd.h"
#include "features/followers/dispatch/DispatchTaskWnd.h"
#include "features/followers/dispatch/DispatchfinishWnd.h"
#include "features/followers/dispatch/RetinueDispatchController.h"
#include "features/remind/RemindController.h"
#include "features/tasks/TaskWnd.h"
#include "protocol/RetinueDispatchCommands.h"
#include "protocol/TaskCommands.h"
#include "rules/DispatchRules.h"
#include "support/Seen.h"
#include "tables/catalogue/Followers.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Errands : public FeatureFixture {
protected:
    static constexpr int64_t kNow = 1'772'971'200'000, kHour = 3'600'000;
    void SetUp() override {
        FeatureFixture::SetUp();
        Game::Get<HeartBeatController>().ResetGameTime(kNow);
        Say<L2C_RspTaskListCommand>();
        Enter(30, [](auto& data) {
            data.GameMoney = std::make_shared<Msg::GameMoney>();
            data.GameMoney->GoldVal = 100;
        });
        Say<L2C_RetinueListInfoCommand>([](auto& reply) {
            for (int unit = 2001; unit <= 2006; ++unit) reply.RetinueList.push_back(Follower(unit + 100, unit));
        });
    }
    static RetinueDispatchController& Mine() { return Game::Get<RetinueDispatchController>(); }
    static std::shared_ptr<Msg::RetinueDispatchTask> Errand(int id, int64_t end = 0, std::vector<int64_t> who = {}) {
        auto errand = std::make_shared<Msg::RetinueDispatchTask>();
        errand->TId = id;
        errand->RId = std::move(who);
        errand->StartTime = end ? 1 : 0;
        errand->EndTime = end;
        return errand;
    }
    static void List(const std::vector<std::shared_ptr<Msg::RetinueDispatchTask>>& errands) {
        Say<L2C_RetinueDispatchTask>([&](auto& reply) { reply.Task = errands; });
    }
    static void Reward(int id, const std::shared_ptr<Msg::RetinueDispatchTask>& next) {
        Say<L2C_RetinueDispatchGetReward>([&](auto& reply) {
            reply.TId = id;
            reply.Task = next;
        });
    }
    // Opens the page of errands, which no guide covers.
    static engine::Node* Page() {
        Game::Get<CharacterDataController>().SetGuideFlag(-1);
        const auto* window = Open<TaskWnd>(1);
        const WindowBase* page = window->GetChildWndByName("DispatchTaskWnd");
        EXPECT_TRUE(Until([&] { return page->IsVisible() && !page->IsLoading(); }));
        Frame(0.1f);
        return page->gameObject();
    }
    // Opens the page with errand 3, which is done, 5, which is under way for another hour, and 1, which is on offer.
    engine::Node* PageOfThree() {
        Connect();
        List({Errand(1), Errand(5, kNow + kHour, {2101, 2102}), Errand(3, kNow - 1, {2103})});
        return Page();
    }
    static engine::Node* Row(engine::Node* page, int index) {
        return page->Find("TaskTabContent")->Find("Content")->Child(index);
    }
    // Returns which of the named marks the first three children show.
    static std::vector<std::string> MarksOfThree(engine::Node* list, std::initializer_list<std::string_view> names) {
        std::vector<std::string> marks;
        for (int index = 0; index < 3; ++index) marks.push_back(Marks(list->Child(index), names));
        return marks;
    }
    static bool Dot() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::RetinueDispatch, Build_Child::Subset_0);
    }
    static size_t Free() { return Mine().GetDispatchRetinue().size(); }
};

TEST_F(Errands, SucceedByWhoIsSent) {
    RetinueDispatchBase errand;
    errand.rate = 2000;
    errand.retinueRate = 500;
    errand.time = 3600;
    errand.num = 30;
    errand.num2 = 600;
    errand.missionCondition.Data = {{{}, 13, 1000}, {{}, 15, 700}};  // two followers of level 20; one with two stars
    const auto who = [](int level, uint32_t steps) {
        auto follower = Follower(1, 2001, level);
        follower->Star = steps;
        return follower;
    };
    const auto odds = [&](std::vector<std::shared_ptr<const Msg::RetinueData>> sent) {
        return DispatchRules::OddsOf(errand, sent).rate;
    };
    EXPECT_EQ(odds({}), 0);
    EXPECT_EQ(odds({who(20, 1), who(19, 1)}), 3000);
    EXPECT_EQ(odds({who(20, 1), who(20, 3)}), 4000);
    EXPECT_EQ(odds({who(20, 1), who(20, 4)}), 4700);
    EXPECT_EQ(DispatchRules::Duration(errand, 4000), 3'000'000);
    EXPECT_EQ(DispatchRules::HurryPrice(errand, 3'601'500), 7);
}

TEST_F(Errands, KeepFollowersBusyUntilTheRewardIsTaken) {
    List({Errand(1, kNow - 1, {2101}), Errand(1, kNow - 1, {2102}), Errand(2, kNow + 5000, {2103, 2104}), Errand(3)});
    EXPECT_EQ(Mine().GetAllDispatchInfo().Count(), 3u);
    EXPECT_EQ(Free(), 3u);
    EXPECT_TRUE(Dot());

    Reward(1, Errand(1));  // the next errand is of the same kind
    EXPECT_EQ(Free(), 3u);
    EXPECT_TRUE(Shown<DispatchfinishWnd>());
    ASSERT_TRUE(Mine().GetDispatchInfo(1));
    EXPECT_FALSE(Mine().GetDispatchInfo(1)->Dispatching());
    EXPECT_EQ(Free(), 4u);
    EXPECT_FALSE(Dot());

    Say<L2C_RetinueDispatchCancel>([](auto& reply) { reply.Task = Errand(2); });
    EXPECT_EQ(Free(), 6u);
    List({Errand(2, kNow + kHour, {2103})});
    EXPECT_FALSE(Dot());
    Game::Get<HeartBeatController>().ResetGameTime(kNow + kHour + 1);
    Frame();
    EXPECT_TRUE(Dot()) << "no window has to be open for it";
    Game::Get<RetinueDispatchController>().Reset();
    EXPECT_TRUE(Mine().GetAllDispatchInfo().Empty()) << "they belong to the character";
}

TEST_F(Errands, AreGoneOnceTheirRewardIsTaken) {
    const auto done = Errand(1, kNow - 1, {2101});
    List({done, Errand(2)});
    Reward(1, done);  // a server may name the finished errand where the next one should stand
    EXPECT_TRUE(Shown<DispatchfinishWnd>());
    EXPECT_FALSE(Mine().GetDispatchInfo(1));
    EXPECT_FALSE(Dot());
}

TEST_F(Errands, BringMoreWhenTheyGoPerfectly) {
    constexpr int kCopper = 101001, kTicket = 120001;
    List({Errand(1, kNow - 1, {2102})});
    Say<L2C_RetinueDispatchGetReward>([](auto& reply) {
        reply.TId = 1;
        reply.IsPerfect = true;
        reply.Exp = 35;
        reply.Oitem = {::Reward(kCopper, 500)};
        reply.Extra = {::Reward(kTicket, 3)};
    });
    const auto* window = Game::WindowsMgr().FindWindow<DispatchfinishWnd>();
    ASSERT_TRUE(window && Until([&] { return window->IsVisible(); }));
    engine::Node* view = window->gameObject();
    EXPECT_EQ(TextOf(view->Find("RewardContent"), "Text_Num"), "500");
    EXPECT_EQ(TextOf(view->Find("ExtraContent"), "Text_Num"), "3");
    EXPECT_EQ(Reads(view), "大获成功 1 +35 获得 500 额外收获 3 收下");
    EXPECT_EQ(Pictures(view->Find("RetinueContent")), "panel_row head_frame_2 head_2002 bar_back bar_fill");
    const float height = view->Find("Bg")->Rect()->Size().y;
    engine::Node* follower = view->Find("RetinueContent")->Child(0);
    EXPECT_EQ(TextOf(follower, "ExpText"), "+35");
    EXPECT_FLOAT_EQ(follower->Find("Exp")->Get<engine::Slider>()->Value(), 0.5f) << "level 1 needs 70";
    ComeToRest();
    Click(view->Find("Button_Exit"));
    EXPECT_FALSE(window->IsVisible());

    List({Errand(2, kNow - 1, {2101, 2103})});
    Say<L2C_RetinueDispatchGetReward>([](auto& reply) {
        reply.TId = 2;
        reply.Exp = 20;
        reply.Oitem = {::Reward(kTicket, 1)};
    });
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    EXPECT_EQ(Reads(view), "派遣成功 1 +20 1 +20 获得 收下");
    EXPECT_EQ(Pictures(view->Find("RetinueContent")),
              "panel_row head_frame_2 head_2001 bar_back bar_fill panel_row head_frame_3 head_2003 bar_back bar_fill");
    EXPECT_LT(view->Find("Bg")->Rect()->Size().y, height);
}

TEST_F(Errands, AskWhatHurryingHasBrought) {
    Connect();
    for (int press = 0; press < 2; ++press) Mine().ReqRetinueDispatchDone(2);
    EXPECT_EQ(Asked<C2L_RetinueDispatchDone>().TId, 2);
    Asked<C2L_RetinueDispatchTask>();
    EXPECT_THAT(Unread(), testing::IsEmpty()) << "it is paid once";
    Mine().ReqRetinueDispatchDone(3);
    EXPECT_EQ(Asked<C2L_RetinueDispatchDone>().TId, 3);
}

TEST_F(Errands, AreChosenAndPaidInTheirWindow) {
    Connect();
    // Errand 6 takes longer than errand 1.
    List({Errand(1), Errand(6), Errand(2, kNow + 9'000'000, {2101}), Errand(3, kNow + 3'000'000, {2102})});
    engine::Node* view = Page();
    const auto name = [](int id) { return RetinueDispatchBaseManager::instance().Find(id)->name; };
    for (const auto& [index, id] : {std::pair(0, 3), {1, 2}, {2, 6}, {3, 1}})
        EXPECT_EQ(TextOf(Row(view, index), "TitleNameText"), name(id));

    Click(Row(view, 3));
    Click(view->Find("Button_Send"));  // no follower is picked
    EXPECT_THAT(Tips(), ElementsAre("请先选择一名随从！"));
    engine::Node* followers = view->Find("DispatchView")->Find("Content");
    for (int index = 0; index < 4; ++index) Click(followers->Child(index));
    EXPECT_THAT(Tips(), IsEmpty());
    const auto isMet = [&](int wish) {
        return view->Find("TaskCondition")->Child(wish)->Find("ActiveObj")->ActiveSelf();
    };
    EXPECT_TRUE(isMet(0)) << "somebody with quick feet";
    EXPECT_FALSE(isMet(1)) << "nobody is strong enough";
    EXPECT_EQ(TextOf(view, "Probability"), "75%");
    Click(view->Find("Button_Send"));
    const auto sent = Asked<C2L_RetinueDispatch>();
    EXPECT_EQ(sent.TId, 1);
    EXPECT_EQ(sent.RId.size(), 4u);

    Click(view->Find("Button_Flush"));
    Click(Row(view, 2));  // the open question is still about errand 1
    SayYes();
    EXPECT_EQ(Asked<C2L_RetinueDispatchChange>().TId, 1);
    Click(Row(view, 0));
    Click(followers->Child(0));
    EXPECT_THAT(Tips(), ElementsAre("该任务正在派遣中！"));
}

TEST_F(Errands, AChangedOneShowsWhatCameForIt) {
    Connect();
    List({Errand(1), Errand(6), Errand(3)});
    engine::Node* page = Page();
    Click(page->Find("TaskTabContent")->Find("Content")->Child(2));
    const auto name = [](int id) { return RetinueDispatchBaseManager::instance().Find(id)->name; };
    EXPECT_EQ(TextOf(page, "TaskName"), name(1));
    Say<L2C_RetinueDispatchChange>([](auto& reply) {
        reply.TId = 1;
        reply.Task = Errand(7);
    });
    Frame();
    EXPECT_THAT(Mine().GetAllDispatchInfo().Keys(), ElementsAre(7, 6, 3));
    EXPECT_EQ(TextOf(page, "TaskName"), name(7));
    const auto& row = *RetinueDispatchBaseManager::instance().Find(7);
    EXPECT_EQ(TextOf(page, "TaskStory"), row.story);
    EXPECT_THAT(TextOf(page, "EXPText"), HasSubstr(std::to_string(row.exp)));
    Click(page->Find("Button_Flush"));
    SayYes();
    EXPECT_EQ(Asked<C2L_RetinueDispatchChange>().TId, 7);
}

TEST_F(Errands, ShowWhatEachIsAndWhatCanBeDone) {
    engine::Node* page = PageOfThree();
    engine::Node* errand = page->Find("DispatchTask");
    const auto told = [&] {
        std::vector<std::string> parts;
        for (const char* part : {"View", "TaskCondition", "Gain", "Buttons", "Probability"})
            parts.push_back(Reads(errand->Find(part)));
        return parts;
    };
    Click(Row(page, 0));
    EXPECT_THAT(told(), ElementsAre("巡关墙 关墙塌了，巡还是要巡的。", "最好有1名【皮厚】的随从 最好有2名20级的随从",
                                    "经验+600", "领取奖励", "30%"));
    EXPECT_EQ(Pictures(errand->Find("View")), "dispatch_bg_1 white disc glyph_mail");
    EXPECT_EQ(Pictures(errand->Find("StandingBy")), "head_frame_3 head_2003 headkuang2 headkuang2 headkuang2");
    Click(Row(page, 1));
    EXPECT_THAT(told(), ElementsAre("护送镖车 镖车里装的是什么，最好别问。",
                                    "最好有1名【胆大】的随从 最好有2名战力达到1000的随从 最好有2名20级的随从",
                                    "经验+1200", "召回 立即完成", "40%"));
    EXPECT_EQ(Pictures(errand->Find("View")), "dispatch_bg_2 white disc glyph_mail");
    EXPECT_EQ(Pictures(errand->Find("StandingBy")),
              "head_frame_2 head_2001 head_frame_2 head_2002 headkuang2 headkuang2");
    Click(Row(page, 2));
    EXPECT_THAT(told(),
                ElementsAre("送一封迟到的信 阿灰没送到的那封信，收信人可能还在等。",
                            "最好有1名【腿快】的随从 最好有1名战力达到500的随从", "经验+300", "更换任务 派遣", "0%"));
    EXPECT_EQ(Pictures(errand->Find("StandingBy")), "headkuang2 headkuang2 headkuang2 headkuang2");
    EXPECT_EQ(Pictures(errand->Find("Reward")), "item_bg_1 copper_coin item_bg_1 follower_book_1");
}

TEST_F(Errands, ShowWhoIsPickedForThem) {
    engine::Node* page = PageOfThree();
    engine::Node* errand = page->Find("DispatchTask");
    engine::Node* followers = page->Find("DispatchView")->Find("Content");
    const auto picked = [&] { return MarksOfThree(followers, {"Select"}); };
    Click(Row(page, 2));
    for (int index = 0; index < 2; ++index) Click(followers->Child(index));
    EXPECT_THAT(picked(), ElementsAre("Select", "Select", ""));
    EXPECT_EQ(Pictures(errand->Find("StandingBy")),
              "head_frame_4 head_2005 close head_frame_3 head_2004 close headkuang2 headkuang2");
    EXPECT_EQ(Reads(errand->Find("Facts")), "大获成功 40% 00:53:20");
    Click(errand->Find("StandingBy")->Child(0));
    EXPECT_THAT(picked(), ElementsAre("", "Select", ""));
    EXPECT_EQ(Reads(errand->Find("Facts")), "大获成功 30% 00:56:40");
    EXPECT_EQ(Reads(page->Find("DispatchView")), "1 1 1");
    Click(Row(page, 0));
    EXPECT_THAT(picked(), ElementsAre("", "", "")) << "they were picked for the errand before";
}

TEST_F(Errands, AreMarkedWhenTheyAreDone) {
    engine::Node* page = PageOfThree();
    const auto marks = [&] { return MarksOfThree(Row(page, 0)->Parent(), {"Select", "Accept", "Red"}); };
    EXPECT_THAT(marks(), ElementsAre("Select Red", "Accept", ""));
    Click(Row(page, 2));
    Game::Get<HeartBeatController>().ResetGameTime(kNow + kHour);
    Frame(1.1f);
    EXPECT_THAT(marks(), ElementsAre("Red", "Red", "Select"))
        << "another errand is done, although a third one is looked at";

    Click(Row(page, 0));
    Click(page->Find("Button_Report"));
    EXPECT_EQ(Asked<C2L_RetinueDispatchTaskInfo>().TId, 3);
    Click(page->Find("Button_Receive"));
    EXPECT_EQ(Asked<C2L_RetinueDispatchGetReward>().TId, 3);
    Reward(3, Errand(7));
    EXPECT_TRUE(Shown<DispatchfinishWnd>());
    Frame();
    EXPECT_EQ(Reads(page->Find("TaskTabContent")), "护送镖车 听钟 送一封迟到的信")
        << "another errand comes for the finished one";
}

TEST_F(Errands, AreHurriedForAPriceThatFallsWithTime) {
    Connect();
    List({Errand(2, kNow + kHour, {2101})});
    engine::Node* page = Page();
    std::string questions;
    for (const int minutes : {0, 50}) {
        Game::Get<HeartBeatController>().ResetGameTime(kNow + minutes * 60'000);
        Click(page->Find("Button_Sending"));
        questions += SayYes();
        EXPECT_EQ(Asked<C2L_RetinueDispatchDone>().TId, 2);
        Asked<C2L_RetinueDispatchTask>();
        Say<L2C_RetinueDispatchTask>([&](auto& reply) { reply.Task = {Errand(2, kNow + kHour, {2101})}; });
        Game::EventMgr().FireNow(OwnedEvent{});  // the price is paid
    }
    EXPECT_EQ(questions, "立即完成需要花费12元宝，是否继续？立即完成需要花费2元宝，是否继续？");
    for (int press = 0; press < 2; ++press) {
        Click(page->Find("Button_Recall"));
        EXPECT_EQ(SayYes(), "确定召回派遣中的随从吗？");
    }
    EXPECT_EQ(Asked<C2L_RetinueDispatchCancel>().TId, 2);
    EXPECT_THAT(Unread(), testing::IsEmpty());
    Say<L2C_RetinueDispatchCancel>([](auto& reply) { reply.Task = Errand(2); });
    Frame();
    EXPECT_EQ(Marks(page, {"Button_Send", "Button_Flush", "Button_Recall", "Button_Sending", "Button_Receive"}),
              "Button_Send Button_Flush");
}

TEST_F(Errands, AreHurriedAndChangedThoughAnothersAnswerIsDue) {
    Connect();
    List({Errand(1), Errand(6), Errand(2, kNow + 2 * kHour, {2101}), Errand(3, kNow + kHour, {2102})});
    engine::Node* page = Page();
    const auto press = [page](int row, const char* button) {
        Click(Row(page, row));
        Click(page->Find(button));
        SayYes();
    };
    for (const auto& [row, id] : {std::pair(0, 3), {1, 2}}) {
        press(row, "Button_Sending");
        EXPECT_EQ(Asked<C2L_RetinueDispatchDone>().TId, id);
        Asked<C2L_RetinueDispatchTask>();
    }
    for (const auto& [row, id] : {std::pair(2, 6), {3, 1}}) {
        press(row, "Button_Flush");
        EXPECT_EQ(Asked<C2L_RetinueDispatchChange>().TId, id);
    }
}

TEST_F(Errands, LeaveNobodyAtHome) {
    Connect();
    List({Errand(1), Errand(2, kNow + kHour, {2101, 2102, 2103, 2104}), Errand(3, kNow + 2 * kHour, {2105, 2106})});
    engine::Node* page = Page();
    const auto isEmpty = [&] { return page->Find("Nobody")->ActiveSelf(); };
    EXPECT_TRUE(isEmpty());
    Say<L2C_RetinueDispatchCancel>([](auto& reply) { reply.Task = Errand(3); });
    Frame();
    EXPECT_FALSE(isEmpty());
    Click(page->Find("DispatchView")->Find("Content")->Child(0));
    Say<L2C_RetinueDispatch>([](auto& reply) { reply.Task = Errand(1, kNow + 3 * kHour, {2105}); });
    EXPECT_GT(page->Find("EffectRoot")->ChildCount(), 0u) << "they set out";
    EXPECT_EQ(Reads(page->Find("Buttons")), "召回 立即完成");
    EXPECT_FALSE(Dot());
    Game::Get<HeartBeatController>().ResetGameTime(kNow + kHour + 1);
    Frame(1.1f);
    EXPECT_TRUE(Dot()) << "one is done";
    Game::Get<HeartBeatController>().ResetGameTime(kNow + 3 * kHour + 1);
    Frame(0.1f);
    EXPECT_EQ(Reads(page->Find("Buttons")), "领取奖励") << "the chosen one too";
    List({Errand(4)});
    EXPECT_EQ(Reads(page->Find("TaskTabContent")), "找一只走丢的羊") << "the hour of new errands has come";
    EXPECT_EQ(Pictures(page->Find("TaskTabContent")), "panel_row selected dispatch_4");
    List({});
    EXPECT_FALSE(page->Find("DispatchTask")->ActiveSelf());
}

TEST_F(Errands, AreReportedLineByLine) {
    const auto tell = [](const std::vector<std::pair<int, int64_t>>& news) {
        Say<L2C_RetinueDispatchTaskInfo>([&](auto& reply) {
            for (const auto& [id, rid] : news) {
                auto& line = *reply.Info.emplace_back(std::make_shared<Msg::DispatchTaskInfo>());
                line.EId = id;
                line.RId = rid;
            }
        });
        const auto* report = Game::WindowsMgr().FindWindow<DispatchMessageWnd>();
        EXPECT_TRUE(Until([&] { return report->IsVisible(); }));
        return Reads(report->gameObject());
    };
    EXPECT_EQ(tell({}), "途中见闻 他们才刚出门，还没有消息。");
    Click(Game::WindowsMgr().FindWindow<DispatchMessageWnd>()->gameObject()->Find("Button_Cloese"));
    EXPECT_EQ(tell({{1, 2101}, {4, 2102}}), "途中见闻 阿灰出发了，走之前多带了两个饼。 贺老三捡到一枚铜币，正面朝上。");
}

}  // namespace

}  // namespace VurHotfixRunTime
