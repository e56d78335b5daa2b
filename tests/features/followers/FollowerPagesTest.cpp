// Tests the followers' building, and the line-up that the player sets with his finger.
#include "engine/ui/Controls.h"
#include "engine/ui/RecyclingList.h"
#include "engine/world/Skeleton.h"
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/FollowWnd_AllFollow.h"
#include "features/followers/building/FollowWnd_WeaponForge.h"
#include "features/followers/building/RetinueUnlockWnd.h"
#include "features/followers/growth/Tips_FollowResInfo.h"
#include "features/followers/lineup/Embattle.h"
#include "features/followers/lineup/LineUp.h"
#include "framework/registry/Registry.h"
#include "protocol/TaskCommands.h"
#include "protocol/Units.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kAsh = 2001, kHe = 2002, kLiu = 2003;  // units of the sample tables
constexpr int kFear = 3005;                          // a breakdown
constexpr int64_t kAshRId = 101, kHeRId = 102, kLiuRId = 103, kSelf = 4711;

// A line-up like the tower's: it may leave out the player, and the mode keeps each member's health and pressure.
std::vector<int64_t> sTower;
class TowerLineUp final : public LineUpWnd {
public:
    TowerLineUp()
        : LineUpWnd({.team = [] { return sTower; },
                     .affirm = [](const auto& team) { sTower = team; },
                     .mayPlayerLeave = true,
                     .state = [](int64_t member) -> std::optional<LineUpState> {
                         return LineUpState{0.4f, 0.3f, member == kAshRId};
                     }}) {}
    const char* BundleName() const override { return "FormationWnd_Follow"; }
};

class FollowerPages : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Enter(30, [](auto& character) {
            character.GuideFlag = std::numeric_limits<int64_t>::max();
            character.PlayerId = kSelf;
        });
        List({Follower(kAshRId, kAsh, 5), Follower(kHeRId, kHe, 4), Follower(kLiuRId, kLiu, 3)});
        Connect();
    }
    static void List(const std::vector<std::shared_ptr<Msg::RetinueData>>& list) {
        Say<L2C_RetinueListInfoCommand>([&](auto& reply) { reply.RetinueList = list; });
    }
    static RetinueController& Mine() { return Game::Get<RetinueController>(); }
    static WindowBase* LineUp(const std::vector<int64_t>& team) {
        EditLineUp(
            "test", [team] { return team; }, [](std::vector<int64_t> chosen) { Mine().ReqRetinueTeam(chosen); });
        WindowBase* window = Game::WindowsMgr().FindWindowByName("FormationWnd_Follow");
        EXPECT_TRUE(Until([&] { return window->IsVisible(); }));
        ComeToRest();
        return window;
    }
    // Returns the node of a place. Places count from the front; the place in front is the last child.
    static engine::Node* Place(const WindowBase* window, size_t place) {
        engine::Node* places = window->gameObject()->Find("RolePart");
        return places->Child(places->ChildCount() - 1 - place);
    }
    static engine::Node* Head(const WindowBase* window, int index) {
        return window->gameObject()->Find<engine::RecyclingList>("FollowView")->CellAt(index);
    }
    std::vector<int64_t> Affirm(const WindowBase* window) {
        Click(window->gameObject()->Find("Button_Sure"));
        return Asked<C2L_RetinueTeamCommand>().RIds;
    }
};

TEST_F(FollowerPages, SetTheLineUpWithAFinger) {
    const auto* window = LineUp({1, kAshRId});
    engine::Node* places = window->gameObject()->Find("RolePart");
    const auto figures = [&] {
        std::string all;
        for (const auto& place : places->Children())
            for (const auto& figure : place->Find("Scaler")->Children()) all += std::string(figure->Name()) + " ";
        return all;
    };
    EXPECT_EQ(Reads(places), "阿灰 Lv5 Lv30");
    EXPECT_EQ(figures(), "2001 1010 ");
    EXPECT_EQ(Marks(Place(window, 0), {"FollowSign"}) + "." + Marks(Place(window, 1), {"FollowSign"}), ".FollowSign");
    EXPECT_EQ(Reads(window->gameObject()->Find("FollowView")), "5 上阵 4 3");
    Click(Head(window, 0));  // changes nothing: the strongest follower is in the line-up already
    Click(Head(window, 1));
    Click(Head(window, 2));
    const auto inLineUp = [&] {
        std::string all;
        for (int head = 0; head < 3; ++head) all += Marks(Head(window, head), {"Exist"}) + ".";
        return all;
    };
    EXPECT_EQ(inLineUp(), "Exist.Exist.Exist.");
    Click(Place(window, 1)->Find("RemoveBtn"));
    EXPECT_EQ(inLineUp(), ".Exist.Exist.");
    EXPECT_EQ(Reads(places), "柳算盘 Lv3 贺老三 Lv4 Lv30");
    EXPECT_EQ(figures(), "2003 2002 1010 ");
    EXPECT_EQ(TextOf(Place(window, 1), "NameText"), "贺老三") << "those behind move up";
    Drag(Place(window, 0), Place(window, 2));
    Drag(Place(window, 0), Place(window, 3));  // this place is empty: nothing changes
    EXPECT_FALSE(Place(window, 2)->Find("RemoveBtn")->ActiveSelf()) << "the player stays";
    EXPECT_EQ(TextOf(window->gameObject()->Find("Tips_TeamFighting"), "Text"), "700");
    EXPECT_THAT(Affirm(window), ElementsAre(kLiuRId, kHeRId, 1, 0));
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(FollowerPages, AskBeforeAChangedLineUpIsLost) {
    WindowBase* window = nullptr;
    const std::function<void()> changes[]{[&] { Click(Head(window, 0)); },
                                          [&] { Drag(Place(window, 0), Place(window, 1)); }};
    for (const auto& change : changes) {
        window = LineUp({1, kHeRId, 0, 0});
        change();
        Click(window->gameObject()->Find("Button_Close"));
        auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        ASSERT_TRUE(question && question->IsVisible() && window->IsVisible());
        question->OnConfirm();
        EXPECT_FALSE(window->IsVisible());
    }
    window = LineUp({1, kHeRId, 0, 0});
    Click(window->gameObject()->Find("Button_Close"));
    EXPECT_FALSE(window->IsVisible()) << "nothing was changed: nothing is asked";
}

// The player opens the window again before his change is answered.
TEST_F(FollowerPages, AnOpenLineUpTakesTheAnswerUnlessThePlayerHasChangedIt) {
    const auto answer = [](const std::vector<int64_t>& rids) {
        Say<L2C_RetinueTeamCommand>([&](auto& reply) { reply.RIds = rids; });
        Frame();
    };
    answer({1, kAshRId, 0, 0});
    EditFormation();
    const auto* window = Game::WindowsMgr().FindWindowByName("FormationWnd_Follow");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    ComeToRest();
    answer({1, kHeRId, 0, 0});
    EXPECT_EQ(Reads(window->gameObject()->Find("RolePart")), "贺老三 Lv4 Lv30");
    answer({});
    EXPECT_EQ(Reads(window->gameObject()->Find("RolePart")), "贺老三 Lv4 Lv30") << "unknown for the moment";
    Click(Head(window, 2));
    answer({1, 0, 0, 0});
    EXPECT_THAT(Affirm(window), ElementsAre(1, kHeRId, kLiuRId, 0));
}

// The mode's own line-up is still the old one, as in the wilds, whose window never gets the new one.
TEST_F(FollowerPages, ConfirmingAgainTakesNoUnansweredChangeBack) {
    const auto* window = LineUp({1, kAshRId});
    Click(Head(window, 1));
    EXPECT_THAT(Affirm(window), ElementsAre(1, kAshRId, kHeRId, 0));
    EditFormation();
    Frame(1);
    EXPECT_THAT(Affirm(window), ElementsAre(1, 0, 0, 0)) << "another mode has its own line-up";
    window = LineUp({1, kAshRId});
    Say<L2C_RetinueTeamCommand>([](auto& reply) { reply.RIds = {1, kAshRId, kHeRId, 0}; });
    Frame();
    EXPECT_THAT(Affirm(window), ElementsAre(1, kAshRId, kHeRId, 0));
    window = LineUp({1, kAshRId});
    for (int request = 0; request < 2; ++request) Say<L2C_RetinueTeamCommand>([](auto& reply) { reply.RetCode = 7; });
    EXPECT_EQ(Reads(window->gameObject()->Find("RolePart")), "阿灰 Lv5 Lv30") << "the change was refused";
}

TEST_F(FollowerPages, AModeHasItsOwnRulesForALineUp) {
    sTower = {kSelf, kAshRId, 0, 0};
    const auto* window = Open<TowerLineUp>();
    EXPECT_TRUE(Place(window, 1)->Find("Dead")->ActiveSelf());
    std::string bars;
    for (int head = 0; head < 4; ++head)
        for (const char* bar : {"Hp", "Pressure"})
            bars += engine::Format("{0} ", Head(window, head)->Find("State")->Find<engine::Image>(bar)->FillAmount());
    EXPECT_EQ(bars, "0 0.3 0.4 0.3 0.4 0.3 0.4 0.3 ") << "one has fallen";
    Click(Place(window, 0)->Find("RemoveBtn"));
    Click(window->gameObject()->Find("Button_Sure"));
    EXPECT_THAT(sTower, ElementsAre(kAshRId, 0, 0, 0));

    window = Open<TowerLineUp>();
    int player = 0;
    while (Head(window, player)->Find("Level")->Get<engine::Text>()->Value() != "30") ++player;
    Click(Head(window, player));
    Click(window->gameObject()->Find("Button_Sure"));
    EXPECT_THAT(sTower, ElementsAre(kAshRId, kSelf, 0, 0));

    sTower = {kAshRId, kHeRId, kLiuRId, 104};
    window = Open<TowerLineUp>();
    const int others = player == 0 ? 1 : 0;
    Click(Head(window, others));
    EXPECT_THAT(Tips(), IsEmpty()) << "he stands there already";
    Click(Head(window, player));
    EXPECT_THAT(Tips(), ElementsAre("队伍人数已满！"));
}

// A touch reaches the follower whose head is touched, whatever the server says while the list is seen.
TEST_F(FollowerPages, TheListMayBeSortedAndReplacedWhileItIsSeen) {
    const auto* page = Open<FollowWnd_AllFollow>();
    const auto cells = [&] { return page->gameObject()->Find<engine::RecyclingList>("FollowView")->Count(); };
    const auto levels = [&] {
        std::vector<std::string> shown;
        for (int cell = 0; cell < cells(); ++cell) shown.push_back(TextOf(Head(page, cell), "Level"));
        return shown;
    };
    EXPECT_THAT(levels(), ElementsAre("3", "5", "4", "")) << "the rarest first, and a place to add one";
    Say<L2C_RetinueListUpdateCommand>([](auto& update) {
        update.RId = kHeRId;
        update.Rltype = Msg::RListType::UpdateLv;
        update.Level = 9;
    });
    Frame();
    EXPECT_THAT(levels(), ElementsAre("3", "9", "5", ""));
    Click(Head(page, 1));
    EXPECT_TRUE(Mine().Accord(kHe));

    List({Follower(kAshRId, kAsh, 7)});
    EXPECT_THAT(levels(), ElementsAre("7", ""));
    EXPECT_TRUE(Mine().Accord(kAsh)) << "the one whom the player looked at has left";
    Mine().SetIsAllRetinueInfo(true);
    EXPECT_EQ(cells(), 8);
}

TEST_F(FollowerPages, TwoWhoJoinAtOneMomentAreShownOneAfterTheOther) {
    const auto* window = Open<RetinueUnlockWnd>(kHe);
    const std::string first = TextOf(window, "NameText");
    Game::WindowsMgr().ShowWindow<RetinueUnlockWnd>(kLiu);
    EXPECT_EQ(TextOf(window, "NameText"), first);
    const auto brightness = [&] { return window->gameObject()->GetAllBelow<engine::Skeleton>().at(0)->color.r; };
    EXPECT_TRUE(Until([&] { return brightness() < 0.5f; })) << "he comes out of the dark";
    const auto hint = [&] { return Marks(window->gameObject(), {"Hint"}); };
    Frame(3.1f);
    EXPECT_EQ(hint(), "Hint");
    EXPECT_GT(brightness(), 0.5f);
    Click(window->gameObject()->Find("Bg"));
    EXPECT_TRUE(window->IsVisible());
    EXPECT_NE(TextOf(window, "NameText"), first);
    EXPECT_EQ(hint(), "");
    EXPECT_GT(window->gameObject()->Find("EffectRoot")->ChildCount(), 0u);
    Click(window->gameObject()->Find("Bg"));
    EXPECT_TRUE(window->IsVisible()) << "he was not looked at yet";
    Frame(3.1f);
    Click(window->gameObject()->Find("Bg"));
    EXPECT_FALSE(window->IsVisible());
    const WindowBase* house = Game::WindowsMgr().FindWindowByName("BuildingWnd");
    EXPECT_TRUE(house && Until([&] { return house->IsVisible(); })) << "where they are now";
}

TEST_F(FollowerPages, AWeaponBelongsToWhomTheAnswerNames) {
    auto follower = Follower(kLiuRId, kLiu, 3);
    follower->Weapon = std::make_shared<Msg::RetinueWeapon>();
    follower->Weapon->RetinueId = kLiu;
    List({follower, Follower(kHeRId, kHe, 4)});
    Mine().SetShowRetinue(kLiu);
    const auto* page = Open<FollowWnd_WeaponForge>();
    const std::string before = TextOf(page, "NameText");
    Say<L2C_RetinueWeaponLvUpCommand>([](auto& reply) {
        reply.Weapon = std::make_shared<Msg::RetinueWeapon>();
        reply.Weapon->RetinueId = kHe;
        reply.Weapon->Level = 4;
    });
    Frame();
    EXPECT_EQ(Mine().GetRetinueInfo(kHe)->mRetinueData->Weapon->Level, 4u);
    EXPECT_EQ(Mine().GetRetinueInfo(kLiu)->mRetinueData->Weapon->Level, 0u);
    EXPECT_EQ(TextOf(page, "NameText"), before);
}

// Every tenth level of a weapon is a breakthrough; the thirtieth is the last.
TEST_F(FollowerPages, AWeaponsPageTellsWhatItsNextLevelIs) {
    const auto at = [](uint32_t level) {
        auto weapon = std::make_shared<Msg::RetinueWeapon>();
        weapon->RetinueId = kLiu;
        weapon->Level = level;
        return weapon;
    };
    auto follower = Follower(kLiuRId, kLiu, 30);
    follower->Weapon = at(8);
    List({follower});
    Mine().SetShowRetinue(kLiu);
    const auto* page = Open<FollowWnd_WeaponForge>();
    const auto shows = [&](const char* name) { return page->gameObject()->Find(name)->ActiveInHierarchy(); };
    const auto button = [&] { return TextOf(page->gameObject()->Find("UseItem")->Find("Button"), "Text"); };
    EXPECT_EQ(button(), "升级");
    EXPECT_FALSE(shows("Tips"));
    for (const auto& [level, told] : {std::pair(9u, "武器升级成功！"), {10u, "武器突破成功！"}}) {
        Say<L2C_RetinueWeaponLvUpCommand>([&, level = level](auto& reply) { reply.Weapon = at(level); });
        Frame();
        EXPECT_THAT(Tips(), ElementsAre(told));
        EXPECT_EQ(button(), level == 9 ? "突破" : "升级");
        EXPECT_EQ(shows("Tips"), level == 9);
        EXPECT_FALSE(shows("Full"));
    }
    Say<L2C_RetinueWeaponLvUpCommand>([&](auto& reply) { reply.Weapon = at(30); });
    Frame();
    EXPECT_TRUE(shows("Full"));
    EXPECT_FALSE(shows("UseItem"));
    Say<L2C_RetinueWeaponLvUpCommand>([&](auto& reply) { reply.Weapon = at(99); });
    EXPECT_EQ(Reads(page->gameObject()), "") << "the tables lack such a weapon";
}

TEST_F(FollowerPages, AWeaponsExtraAttributesAreWrittenAsTheirKindIs) {
    auto follower = Follower(kLiuRId, kLiu, 3);
    follower->Weapon = std::make_shared<Msg::RetinueWeapon>();
    follower->Weapon->RetinueId = kLiu;
    for (const auto& [type, value] : {std::pair(0, 400), {3, 14}, {5, 300}}) {
        auto& rolled = *follower->Weapon->ExtraAttr.emplace_back(std::make_shared<Msg::WeaponAttr>());
        rolled.Id = type;
        rolled.Value = value;
        rolled.Tag = 1;
    }
    List({follower});
    Mine().SetShowRetinue(kLiu);
    const auto* page = Open<FollowWnd_WeaponForge>();
    std::vector<std::string> shown;
    for (const auto& line : page->gameObject()->Find("ExtraAttri")->Children())
        if (line->ActiveSelf()) shown.push_back(TextOf(line.get(), "Name") + " " + TextOf(line.get(), "Now"));
    EXPECT_THAT(shown, ElementsAre("生命 400", "攻击 -14", "暴击 3%"));
}

// Before a fight, each portrait has a bar with its own member's pressure, and a breakdown is marked.
TEST_F(FollowerPages, TellWhoSetsOutUnderPressure) {
    Enter(30, [](auto& character) {
        character.PlayerId = kSelf;
        character.UnitAttr = std::make_shared<Msg::UnitAttr>();
        character.UnitAttr->Pressure = 45;
    });
    for (const auto& [rid, pressure] : {std::pair(kAshRId, 30u), {kHeRId, 100u}})
        Say<L2C_RetinueListUpdateCommand>([&, rid = rid, pressure = pressure](auto& update) {
            update.Rltype = Msg::RListType::UpdateAttr;
            update.RId = rid;
            update.FightVal = static_cast<int>(pressure) * 10;
            update.UnitAttr = std::make_shared<Msg::UnitAttr>();
            update.UnitAttr->Pressure = pressure;
            update.BufferInfo = std::make_shared<Msg::CharacterBuffer>();
            update.BufferInfo->BufferId = pressure == 100 ? kFear : 0;
        });
    const WindowBase* window = LineUp({kAshRId, kHeRId, kSelf, 0});
    const auto isBrokenDown = [](engine::Node* shown) { return shown->Find("Hopeless")->ActiveSelf(); };
    EXPECT_FALSE(isBrokenDown(Place(window, 0)));
    EXPECT_TRUE(isBrokenDown(Place(window, 1)));
    EXPECT_TRUE(isBrokenDown(Head(window, 0))) << "the strongest is the first in the list";
    EXPECT_FALSE(isBrokenDown(Head(window, 1)));

    Game::ResourcesMgr().LoadBundleByType(EABType::UI, "DungeonChildWnd_Battle");
    engine::Node* view = Game::ResourcesMgr()
                             .GetAssetByType<engine::TemplateAsset>(EABType::UI, "DungeonChildWnd_Battle")
                             ->Instantiate(window->gameObject());
    engine::Node* portrait = view->Find("UnitView")->Child(0);
    Embattle place(portrait);
    const auto bar = [&] { return portrait->Find("PlayerPressures")->Get<engine::Slider>()->Value(); };
    place.RefreshByData(kAshRId);
    EXPECT_FLOAT_EQ(bar(), 0.3f);
    place.RefreshByData(kHeRId);
    EXPECT_FLOAT_EQ(bar(), 1);
    EXPECT_EQ(place.FightVal, 1000);
    place.RefreshByData(kSelf);
    EXPECT_FLOAT_EQ(bar(), 0.45f);
    place.RefreshByData(RetinueController::kNobody);
    EXPECT_FALSE(portrait->ActiveSelf());
    place.Dispose();
}

TEST_F(FollowerPages, TheTeamBesideABossFollowsTheLineUp) {
    const auto team = [](const std::vector<int64_t>& rids) {
        Say<L2C_RetinueTeamCommand>([&](auto& reply) { reply.RIds = rids; });
        Frame();
    };
    team({1, kAshRId, kHeRId, 0});
    const WindowBase* window = OpenWindow("WorldBossWnd");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    engine::Node* places = window->gameObject()->Find("Team")->Find("UnitView");
    EXPECT_EQ(Pictures(places),
              "headkuang2_o head_1010 bar_back bar_fill head_frame_2 head_2001 bar_back bar_fill head_frame_2 head_"
              "2002 bar_back bar_fill");
    team({1, kHeRId, 0, 0});
    EXPECT_EQ(Pictures(places), "headkuang2_o head_1010 bar_back bar_fill head_frame_2 head_2002 bar_back bar_fill");
    ComeToRest();
    Click(window->gameObject()->Find("Team"));
    const WindowBase* lineUp = Game::WindowsMgr().FindWindowByName("FormationWnd_Follow");
    ASSERT_TRUE(lineUp && Until([&] { return lineUp->IsVisible(); }));
    ComeToRest();
    Unread();  // about the boss
    EXPECT_THAT(Affirm(lineUp), ElementsAre(1, kHeRId, 0, 0));
}

TEST_F(FollowerPages, AskWhetherAGapIsMeant) {
    std::string chosen;
    for (const bool isFirst : {true, false}) {
        AskAboutGap(
            {1, kHeRId, 0, 0}, [&] { chosen += "line-up "; }, [&] { chosen += "on "; });
        auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        if (isFirst) {
            EXPECT_EQ(Reads(question->gameObject()), "提示 阵容还有空位，是否先去布阵？ 直接开始 前往布阵");
        }
        Click(question->gameObject()->Find(isFirst ? "Button_Mid" : "Button_Cancel"));
    }
    AskAboutGap(
        {1, kHeRId, kAshRId, kLiuRId}, [&] { chosen += "line-up "; }, [&] { chosen += "on "; });
    EXPECT_EQ(chosen, "line-up on on ");
}

TEST_F(FollowerPages, EachResistanceHasItsOwnLine) {
    auto attributes = std::make_shared<Msg::UnitAttr>();
    attributes->StunResist = 100;
    attributes->CorrosionResist = 200;
    attributes->IllResist = 300;
    attributes->BleedResist = 400;
    attributes->DebuffResist = 500;
    attributes->TrapResist = 600;
    attributes->DeadlyResist = 700;
    const auto* window =
        Game::WindowsMgr().ShowWindow<Tips_FollowResInfo>(std::shared_ptr<const Msg::UnitAttr>(attributes));
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    std::string lines;
    for (const auto& line : window->gameObject()->Find("Res")->Children())
        for (const auto* text : line->GetAllBelow<engine::Text>()) lines += text->Value() + " ";
    EXPECT_EQ(lines, "眩晕抗性 1% 腐蚀抗性 2% 疾病抗性 3% 流血抗性 4% 减益抗性 5% 陷阱抗性 6% 濒死抗性 7% ");
}

}  // namespace

}  // namespace VurHotfixRunTime
