// Tests the hub's parts that come, go and change: offers, forecasts, tasks, names.
#include "clock/HeartBeatController.h"
#include "clock/OpenHours.h"
#include "engine/ui/Controls.h"
#include "engine/world/Camera.h"
#include "features/HubFixture.h"
#include "features/arena/competition/PVPUIController.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingWnd.h"
#include "features/hub/BuildingNames.h"
#include "features/hub/MainWnd.h"
#include "features/hub/MainWnd_Mission.h"
#include "features/remind/RemindController.h"
#include "protocol/MailCommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/TopGradeCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

using HubParts = HubFixture;

// ---- The player

TEST_F(HubParts, ShowThePlayerAsHeIsNow) {
    const auto* hub = Open<MainWnd>();
    Node* view = hub->gameObject();
    // The picture is read anew at every call, so the same check can run before and after the skin
    // changes.
    const auto head = [&] { return Pictures(view, "HeadIcon"); };
    EXPECT_EQ(head(), "head_1010");
    hero->SkinId = 1;
    // Setting SkinId alone tells nobody. The flag announces the change, and the picture is
    // compared right after it without a frame in between, so the hub has to redraw within the
    // call.
    Change(Flag::Skin);
    EXPECT_EQ(head(), "head_1010_1") << "his new clothes";
    Say<L2C_ChangeName>([](auto& reply) { reply.Name = "沈三更"; });
    Frame();
    EXPECT_EQ(Text(view, "AvatarInfo/Name"), "沈三更");
    EXPECT_FLOAT_EQ(view->Find("Slider_Hungry")->Get<engine::Slider>()->Value(), 0.51f);
    EXPECT_FALSE(Sees(view, "Inheritor_Bg"));
    // A fresh NorAttr replaces the hero's old one, so TransferCount is the one value set here that
    // can switch the light on.
    hero->NorAttr = std::make_shared<Msg::NorAttr>();
    hero->NorAttr->TransferCount = 1;
    Change(Flag::NorAttr);
    Frame();
    EXPECT_TRUE(Sees(view, "Inheritor_Bg")) << "the light of a second life";
}

TEST_F(HubParts, ADotMarksTheButtonOfWhatIsNew) {
    // An empty task list means that no main task is open, which unlocks the arena. Without it the
    // button itself would stay hidden, and a missing dot would prove nothing.
    Say<L2C_RspTaskListCommand>();
    Node* arena = Open<MainWnd>()->gameObject()->Find("Button_Arena");
    EXPECT_FALSE(Sees(arena, "Alert"));
    Game::Get<RemindController>().OpenSign(Build_Bubble::Arena, Build_Child::Subset_0);
    Frame();
    EXPECT_TRUE(Sees(arena, "Alert"));

    Node* mailbox = Open<MainWnd>()->gameObject()->Find("Button_Email");
    EXPECT_FALSE(Sees(mailbox, "Alert"));
    // The order matters: the list with a mail has to switch the dot on first, so that the empty
    // list in the second round must really take it away. The other way round, the first check
    // would pass on a hub that ignores mail.
    for (const bool hasMail : {true, false}) {
        Say<L2C_MailList>([=](auto& reply) {
            if (hasMail) reply.Mail = {std::make_shared<Msg::MailInfo>()};
        });
        Frame();
        EXPECT_EQ(Sees(mailbox, "Alert"), hasMail);
    }
}

TEST_F(HubParts, AStarMarksTheLevelsBeyondTheHighest) {
    Node* view = Open<MainWnd>()->gameObject();
    // Level 0 comes first to show that the push alone does not bring the star; it takes a level
    // above 0.
    for (const int level : {0, 1}) {
        Say<L2C_TopGradeUpdateCommand>([level](auto& push) {
            push.TgType = Msg::TopGradeType::TgExpLv;
            push.Lv = level;
        });
        Frame();
        EXPECT_EQ(Sees(view, "Beyond"), level > 0);
    }
    Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
    hero->Level = 80;
    Change(Flag::Level);
    // A raised level can bring up the level-up window. Everything but the main window is closed,
    // so that nothing is left over the star when it is clicked.
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::AllButMain);
    Frame();
    Click(view->Find("Beyond"));
    auto* building = Game::WindowsMgr().FindWindow<BuildingWnd>();
    // The building window opens its child window over some frames. The wait has to come before the
    // tab checks, because the second one looks into the child.
    ASSERT_TRUE(building &&
                Until([&] { return building->CurrentChildWnd() && building->CurrentChildWnd()->IsVisible(); }));
    EXPECT_EQ(building->CurrentTabIndex(), static_cast<int>(ClientBuildingType::Skill));
    // The star must lead two steps deep: the outer tab picks the skill building, and inside it tab
    // 2 has to be chosen already.
    EXPECT_EQ(dynamic_cast<TabWindowBase*>(building->CurrentChildWnd())->CurrentTabIndex(), 2);
}

// ---- What comes and goes

TEST_F(HubParts, TellWhichFeatureComesNext) {
    const auto* hub = Open<MainWnd>();
    const auto next = [&] {
        // No experience is changed here. The flag just makes the hub work out the next feature
        // again after the tasks were replaced.
        Change(Flag::Exp);
        // A hidden part reads as an empty text, so one comparison covers both whether the hint is
        // there and what it says.
        return Sees(hub, "Function") ? Text(hub->gameObject(), "Function/Text") : "";
    };
    ReachTask(104);
    EXPECT_EQ(next(), "即将开启：农场");
    ReachTask(107);
    EXPECT_EQ(next(), "即将开启：每日挑战");
    Say<L2C_RspTaskListCommand>();
    EXPECT_EQ(next(), "") << "everything is unlocked";
}

TEST_F(HubParts, CallToTheDuelsAtTheirHours) {
    Say<L2C_RspTaskListCommand>();
    // The clock is set to a fixed day before the hours are looked up, so the times derived from
    // them do not depend on when the test runs.
    Game::Get<HeartBeatController>().ResetGameTime(20'000 * kDay);
    const auto hours = *PVPUIController::Hours().Next();
    Node* button = Open<MainWnd>()->gameObject()->Find("Button_PK");
    const auto at = [&](int64_t time) {
        Game::Get<HeartBeatController>().ResetGameTime(time);
        Frame(1.1f);
        // Glow and text are joined into one string. "shines 0..." is a countdown with glow,
        // "shines " is a glow without text, and an empty string means that neither is there.
        return (Sees(button, "EffectRoot") ? "shines " : "") + TextOf(button, "Text");
    };
    // Three minutes ahead, with the frame's 1.1 seconds gone, a little under three minutes are
    // left. Just the leading zero is compared, as the seconds depend on the frame's timing.
    EXPECT_THAT(at(hours.begin - 3 * kMinute), testing::StartsWith("shines 0"));
    EXPECT_EQ(at(hours.begin + kMinute), "shines ");
    EXPECT_EQ(at(hours.end + kMinute), "");
}

TEST_F(HubParts, NameTheCemeteryAfterTheFirstRebirth) {
    // The name plates follow buildings that stand in the world, so the scene needs a camera
    // looking at them from a distance.
    Node* camera = Node::Create("Eye");
    camera->SetLocalPosition({0, 0, -10});
    camera->Add<engine::Camera>();
    Node* town = Node::Create("Town");
    auto& buildings = Game::Get<BuildingController>();
    for (int place = 0; place < 13; ++place)
        buildings.mBuildingNameTransforms.emplace_back(Node::Create("Building", town));
    buildings.mBuildingList.emplace_back(ClientBuildingType::Pet, Node::Create("Pets", town));
    Node* names = Open<MainWnd>()->gameObject()->Find("CC");
    // The hub makes its plates some time after it opens. With 13 places filled there is one plate
    // for each, so a place's number also works as the plate's child index below.
    ASSERT_TRUE(Until([&] { return names->ChildCount() == 13; }));
    Node* cemetery = names->Child(BuildingNames::kCemetery);
    EXPECT_EQ(TextOf(cemetery, "NameText"), "钟山墓园");
    // The plate exists and already has its name, but stays switched off until TransferCount rises
    // from nothing to 1.
    EXPECT_FALSE(cemetery->ActiveSelf());
    hero->NorAttr = std::make_shared<Msg::NorAttr>();
    hero->NorAttr->TransferCount = 1;
    Change(Flag::NorAttr);
    Frame();
    EXPECT_TRUE(cemetery->ActiveSelf());
}

// ---- Offers

TEST_F(HubParts, OfferTheNextPaymentsGift) {
    const auto* hub = Open<MainWnd>();
    Node* button = hub->gameObject()->Find("Button_SecondCharge");
    // The first entry spells out its type, and the braces after it take that type over.
    for (const auto& [gift, name, picture] :
         {std::tuple(1, "二次充值", "btn_recharge_1"), {2, "三次充值", "btn_recharge_2"}}) {
        Say<L2C_RechargeStateUpdate>([g = gift](auto& notice) {
            notice.RechargeState = 2;
            notice.RechargeGiftState = 1;
            // The two states stay the same in both rounds; this id alone decides which name and
            // picture the button gets.
            notice.RechargeGift3Id = g;
        });
        Frame(1.1f);
        EXPECT_TRUE(button->ActiveSelf());
        EXPECT_EQ(TextOf(button, "Text"), name);
        EXPECT_EQ(Pictures(button, "Image"), picture);
    }
    // RechargeState is still 2, but the gift's state and id are left at their defaults. The button
    // must go, so the payment state by itself is not enough to show it.
    Say<L2C_RechargeStateUpdate>([](auto& notice) { notice.RechargeState = 2; });
    Frame(1.1f);
    EXPECT_FALSE(button->ActiveSelf());
}

TEST_F(HubParts, TellWhichCardThePlayerHas) {
    constexpr int64_t kNow = 20'000 * kDay;
    const auto* hub = Open<MainWnd>();
    const auto cards = [&](int64_t month, bool isForever) {
        // The clock goes back to kNow for every case, so the time left is counted from the same
        // moment although frames have passed in between.
        Game::Get<HeartBeatController>().ResetGameTime(kNow);
        Say<L2C_RechargeCardInfo>([=](auto& reply) {
            reply.MonthlyCardZEndTime = month;
            reply.PermanentCardOpen = isForever;
        });
        Frame(1.1f);
        std::string shown;
        // The visible parts are listed in this fixed order and followed by the time. The expected
        // strings below have to keep that order and the blank after each part.
        for (const char* part : {"Card", "Month", "Forever", "Active"})
            if (Sees(hub, part)) shown += part + std::string(" ");
        return shown + Text(hub->gameObject(), "Button_Card/Time");
    };
    EXPECT_EQ(cards(0, false), "");
    EXPECT_EQ(cards(kNow + 30 * kDay, false), "Card Month Active ");
    // The extra 30 seconds absorb the 1.1 seconds of the frame: about 5:07:29 is left, which still
    // reads as 7 minutes. With 30 days left, the case above expects no time at all.
    EXPECT_EQ(cards(kNow + 5 * kHour + 7 * kMinute + 30'000, false), "Card Month Active 5小时07分");
    EXPECT_EQ(cards(0, true), "Card Forever Active ");
}

TEST_F(HubParts, OpenTheChosenSaleOfSeveral) {
    constexpr int64_t kNow = 20'000 * kDay;
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    const auto sell = [](const std::vector<int>& ids) {
        Say<L2C_RechargeLimitGiftInfoCmd>([&](auto& info) {
            for (const int id : ids) {
                info.Gifts.push_back(std::make_shared<Msg::LimitGift>());
                info.Gifts.back()->Id = id;
                // The end lies 30 seconds past a full minute, so the countdown still starts with
                // 2:05 after the frame has run.
                info.Gifts.back()->EndTime = kNow + 2 * kHour + 5 * kMinute + 30'000;
            }
        });
        Frame(1.1f);
    };
    // Returns the price of the sale that is shown, and closes it.
    const auto opened = [] {
        auto* window = Game::WindowsMgr().FindWindowByName("RandomRechargeWnd");
        // No window, one that does not finish loading and one that is loaded but hidden all give
        // an empty string, so the caller can also check that nothing was opened.
        if (!window || !Until([&] { return !window->IsLoading(); }) || !window->IsVisible()) return std::string();
        const std::string price = TextOf(window->gameObject()->Find("Pay"), "Text");
        Game::WindowsMgr().Close(window);
        return price;
    };
    const auto* hub = Open<MainWnd>();
    Node* button = hub->gameObject()->Find("Button_FlashSale");
    EXPECT_FALSE(button->ActiveSelf());
    sell({2});
    opened();  // new sales may show themselves
    EXPECT_THAT(TextOf(button, "Time"), testing::StartsWith("2:05:"));
    Click(button);
    EXPECT_EQ(opened(), "12元") << "a single one opens at once";
    sell({2, 3});
    opened();
    Click(button);
    // With two sales on offer, the click must not open either of them; it unfolds the choice
    // between them instead.
    EXPECT_EQ(opened(), "");
    Node* kinds = button->Find("BtnGrid");
    EXPECT_TRUE(kinds->ActiveSelf());
    // The children stand for fixed sales, one lower than the ids: sale 2 is child 1 and sale 3 is
    // child 2. Sale 1 is not on offer, so child 0 stays hidden.
    EXPECT_FALSE(kinds->Child(0)->ActiveSelf());
    EXPECT_TRUE(kinds->Child(1)->ActiveSelf());
    EXPECT_TRUE(kinds->Child(2)->ActiveSelf());
    for (const auto& [kind, price] : {std::pair(2u, "30元"), {1u, "12元"}}) {
        // A choice folds the kinds away, so they are unfolded by hand for the second round. In the
        // first round they are still open from the click above.
        kinds->SetActive(true);
        Click(kinds->Child(kind));
        EXPECT_FALSE(kinds->ActiveSelf());
        EXPECT_EQ(opened(), price);
    }
}

// ---- Tasks

TEST_F(HubParts, ListTheTasksAsTheyAre) {
    const auto* panel = Open<MainWnd_Mission>(true);
    const auto rows = [&] {
        // The frame lets the panel take in the latest reply before its rows are read.
        Frame();
        std::vector<std::string> lines;
        for (const auto& row : panel->gameObject()->Find("Content")->Children()) {
            // Rows that are switched off may remain among the children, and they do not count as
            // listed tasks.
            if (!row->ActiveSelf()) continue;
            lines.push_back(TextOf(row.get(), "MissionName") + " " + TextOf(row.get(), "MissionGoal"));
            for (const char* button : {"Goto", "Reward"}) {
                if (!Sees(row.get(), button)) continue;
                lines.back() += " " + std::string(button);
                // The names of a button's effects are added as well, which tells the frame of a
                // finished task from that of an open one.
                for (const auto& part : row->Find(button)->Children())
                    if (part->Name().starts_with("E_ui")) lines.back() += " " + part->Name();
            }
        }
        return lines;
    };
    const std::string notYet = "【主线】未到之时 历练到48级（当前46）";
    const std::string done = "【支线】揭榜的人 招募随从1次（1/1） Reward E_ui_task_done_frame(Clone)";
    Say<L2C_RspTaskListCommand>([&](auto& reply) {
        reply.MainTask = {Task(115)};                                       // for players of level 48
        // The second argument is the task's state: 0 gives a way to go, 1 a reward to take, and -1
        // keeps the task out of the list. The third is the progress, so Task(202, 0, 1) reads 1/3.
        reply.SubTask = {Task(202, 0, 1), Task(203, 1, 1), Task(204, -1)};  // the last one was not accepted yet
    });
    EXPECT_THAT(rows(), UnorderedElementsAre(notYet, done,
                                             "【支线】老秦的炉子 强化装备3次（1/3） Goto E_ui_task_frame(Clone)"));
    // This push carries a single task. Its row must go from 1/3 to 2/3 while the other two stay as
    // they were.
    Say<L2C_RspTaskUpdateCommand>([&](auto& push) {
        push.UpdateType = Msg::TaskUpdateType::SubTaskOne;
        push.TaskId = 202;
        push.TaskInfo = Task(202, 0, 2);
    });
    EXPECT_THAT(rows(), UnorderedElementsAre(notYet, done,
                                             "【支线】老秦的炉子 强化装备3次（2/3） Goto E_ui_task_frame(Clone)"));
}

// A task for higher levels shows what it is once the player has reached its level; its button leads to its place.
TEST_F(HubParts, OpenATaskWithItsLevel) {
    Say<L2C_RspTaskListCommand>([](auto& reply) {
        reply.MainTask = {Task(115)};
        reply.SubTask = {Task(202)};
    });
    Node* rows = Open<MainWnd_Mission>(true)->gameObject()->Find("Content");
    // Both names are joined, so the checks hold whichever of the two tasks is listed first.
    const auto names = [&] { return TextOf(rows->Child(0), "MissionName") + TextOf(rows->Child(1), "MissionName"); };
    EXPECT_THAT(names(), HasSubstr("未到之时"));
    hero->Level = 48;
    Change(Flag::Level);
    Frame();
    EXPECT_THAT(names(), HasSubstr("第一声钟"));
    // There are just two rows, so if the first is not the smithy's task, the second one is.
    Node* smithy = rows->Child(TextOf(rows->Child(0), "MissionName") == "【支线】老秦的炉子" ? 0 : 1);
    Click(smithy->Find("Goto"));
    auto* building = Game::WindowsMgr().FindWindow<BuildingWnd>();
    ASSERT_TRUE(building && Until([&] { return building->IsVisible(); }));
    EXPECT_EQ(TextOf(building, "TitleText"), "铁匠铺");
}

TEST_F(HubParts, ListNoWaysToTasksDuringARun) {
    Say<L2C_RspTaskListCommand>([](auto& reply) { reply.SubTask = {Task(202)}; });
    const auto* panel = Open<MainWnd_Mission>(false);
    EXPECT_FALSE(Sees(panel, "Goto"));
    Say<L2C_RspTaskUpdateCommand>([](auto& push) {
        push.UpdateType = Msg::TaskUpdateType::SubTaskOne;
        push.TaskId = 202;
        push.TaskInfo = Task(202, 0, 2);
    });
    // Opened with false, the panel offers no way to the task, but progress still reaches the
    // player as a tip with the new count.
    EXPECT_THAT(Tips(), ElementsAre("【支线】老秦的炉子 强化装备3次（2/3）"));
}

}  // namespace

}  // namespace VurHotfixRunTime
