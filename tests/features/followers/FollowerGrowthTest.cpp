#include "features/Bags.h"
#include "features/Followers.h"
#include "features/followers/RetinueController.h"
#include "features/followers/growth/CharacterPreview.h"
#include "features/followers/growth/FollowWnd_Attri.h"
#include "features/followers/growth/FollowWnd_Character.h"
#include "features/followers/growth/FollowWnd_Skill.h"
#include "features/followers/growth/FollowWnd_Star.h"
#include "features/followers/growth/Growth.h"
#include "features/followers/growth/StarUpWnd_Follow.h"
#include "framework/Records.h"
#include "framework/commands/Requests.h"
#include "protocol/TaskCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Followers.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using Msg::RListType;
using testing::ElementsAre;

// Ids of the sample tables.
constexpr int kAsh = 2001, kFirstBook = 104001, kSecondBook = 104002, kLamp = 104201;
constexpr int64_t kRId = 101;

class FollowerGrowth : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Enter(10, [](auto& character) { character.GuideFlag = std::numeric_limits<int64_t>::max(); });
        Connect();
    }
    static void Have(const std::function<void(Msg::RetinueData&)>& fill) {
        auto follower = Follower(kRId, kAsh, 5);
        follower->LvLimit = 60;
        for (const int id : {200101, 200102, 200103}) {
            Msg::SkillData& skill = Records::Add(follower->SkillInfo);
            skill.SkillId = id;
            skill.Level = 1;
        }
        fill(*follower);
        Say<L2C_RetinueListInfoCommand>([&](auto& reply) { reply.RetinueList = {follower}; });
    }
    static void Tell(RListType kind, const std::function<void(Msg::L2C_RetinueListUpdate&)>& fill) {
        Say<L2C_RetinueListUpdateCommand>([&](auto& update) {
            update.RId = kRId;
            update.Rltype = kind;
            fill(update);
        });
    }
    static void Trait(Msg::RetinueData& follower, int place, int id, int isLock = 0, int isLimit = 0) {
        Msg::RetinueCharacter& trait = Records::Add(follower.Character);
        trait.Idx = place;
        trait.Cid = id;
        trait.IsLock = isLock;
        trait.IsLimit = isLimit;
    }
};

TEST_F(FollowerGrowth, OneBookAfterTheOtherIsReadWhileTheButtonIsHeld) {
    Have([](auto&) {});
    Whole(BagTag::Box, 10, {Slot(0, Piece(kFirstBook)), Slot(1, Piece(kSecondBook), 5)});
    const auto* page = Open<FollowWnd_Attri>();
    Press(page->gameObject()->Find("LevelUpBtn"));
    EXPECT_EQ(Asked<C2L_RetinueLvUpCommand>().ItemId, kFirstBook);
    const auto answer = [](int level) {
        Tell(RListType::UpdateLv, [level](auto& update) { update.Level = static_cast<uint32_t>(level); });
    };
    Update({Slot(0)});
    answer(6);
    EXPECT_EQ(TextOf(page, "LvlText"), "6");
    for (int step = 0; step < 2; ++step) Frame(0.21f);
    const auto next = Asked<C2L_RetinueLvUpCommand>();
    EXPECT_EQ(next.ItemId, kSecondBook);
    EXPECT_EQ(next.Num, 1);
    answer(10);
    engine::Input::Release();
    Tips();
    Click(page->gameObject()->Find("LevelUpBtn"));
    EXPECT_THAT(Tips(), ElementsAre("随从等级不能超过角色等级！"));
}

TEST_F(FollowerGrowth, NoMoreBooksAreReadAtOnceThanLeadToTheMastersLevel) {
    const auto almost = [](auto& data) {
        data.Level = 9;
        data.Exp = RetinueAttributeBaseManager::instance().Find(kAsh, 9)->Exp - 1;
    };
    Have(almost);
    Whole(BagTag::Box, 10, {Slot(0, Piece(kFirstBook), 50)});
    Press(Open<FollowWnd_Attri>()->gameObject()->Find("LevelUpBtn"));
    for (int step = 0; step < 15; ++step) {  // held so long, the button would otherwise feed two books at once
        EXPECT_EQ(Asked<C2L_RetinueLvUpCommand>().Num, 1);
        Tell(RListType::UpdateLv, almost);
        Frame(0.21f);
    }
    engine::Input::Release();
}

TEST_F(FollowerGrowth, ARefusedBookIsOfferedAgainToTheFingerThatStaysThere) {
    Have([](auto&) {});
    Whole(BagTag::Box, 10, {Slot(0, Piece(kFirstBook), 5)});
    Press(Open<FollowWnd_Attri>()->gameObject()->Find("LevelUpBtn"));
    Asked<C2L_RetinueLvUpCommand>();
    Say<L2C_RetinueListUpdateCommand>([](auto& update) { update.RetCode = 1; });
    const int asked = Requests::Count();
    for (int step = 0; step < 3; ++step) Frame(0.21f);
    EXPECT_EQ(Requests::Count(), asked) << "after a pause";
    for (int step = 0; step < 3; ++step) Frame(0.21f);
    EXPECT_EQ(Asked<C2L_RetinueLvUpCommand>().Num, 1);
    engine::Input::Release();
}

TEST_F(FollowerGrowth, ANewStarIsAnnounced) {
    Have([](auto& follower) { follower.Star = 1; });
    const auto* page = Open<FollowWnd_Star>();
    EXPECT_EQ(TextOf(page, "StarNum"), "1/2");
    EXPECT_EQ(TextOf(page->gameObject()->Find("AttriView"), "Next"), "+50");
    Tell(RListType::UpdateStar, [](auto& update) { update.Star = 2; });
    Frame(1);
    EXPECT_TRUE(Shown<StarUpWnd_Follow>());
    Tell(RListType::UpdateStar, [](auto& update) { update.Star = 3; });
    Frame(1);
    EXPECT_FALSE(Shown<StarUpWnd_Follow>()) << "that was half a star";
    Tell(RListType::UpdateStar, [](auto& update) { update.Star = 10; });
    EXPECT_FALSE(page->gameObject()->Find("StarNum")->ActiveInHierarchy()) << "no step is left";
    EXPECT_TRUE(page->gameObject()->Find("MaxStar")->ActiveInHierarchy());
    EXPECT_FALSE(page->gameObject()->Find("Cost")->ActiveInHierarchy());
}

TEST_F(FollowerGrowth, TheFirstFreeTraitIsChangedWhateverIsChosen) {
    Have([](auto& follower) {
        Trait(follower, 0, 1, 0, 1);
        Trait(follower, 1, 11, 1);
        Trait(follower, 2, 12);
    });
    Whole(BagTag::Box, 10, {Slot(0, Piece(kLamp), 5)});
    const auto* page = Open<FollowWnd_Character>();
    EXPECT_EQ(TextOf(page->gameObject()->Find("Cost"), "Num"), "5/2") << "one is locked";
    Click(page->gameObject()->Find("AwakeningBtn"));
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question && question->IsVisible());
    question->OnConfirm();
    const auto change = Asked<C2L_RetinueCharacterChangeCommand>();
    EXPECT_EQ(change.Idx, 2);
    EXPECT_TRUE(change.IsChange);

    Tell(RListType::UpdateCharacter, [](auto& update) { Records::Add(update.Character).Idx = 3; });
    EXPECT_EQ(TextOf(page->gameObject()->Find("AwakeningBtn"), "Text"), "觉醒") << "a new one waits";
    EXPECT_EQ(TextOf(page->gameObject()->Find("Cost"), "Num"), "5/1");
}

TEST_F(FollowerGrowth, ASleepingTraitCallsOnlyWhoCanWakeIt) {
    Have([](auto& follower) { Records::Add(follower.Character).Idx = 0; });
    const auto* page = Open<FollowWnd_Character>();
    const auto calls = [page] {
        return page->gameObject()->Find("CharacterContent")->Child(0)->Find("Jiantou")->ActiveSelf();
    };
    EXPECT_FALSE(calls());
    Whole(BagTag::Box, 10, {Slot(0, Piece(kLamp), 5)});
    Frame();
    EXPECT_TRUE(calls());
}

TEST_F(FollowerGrowth, ASkillIsTrainedUpToItsOwnersLevel) {
    Have([](auto& follower) {
        follower.SkillInfo[1]->Level = 5;
        follower.SkillInfo.back()->SkillId = 200104;
        follower.SkillInfo.back()->OldSkillId = 200103;  // skill 200103 has turned into 200104
    });
    const auto skills = SkillsOf(*Game::Get<RetinueController>().GetRetinueInfo(kAsh));
    ASSERT_EQ(skills.size(), 3u);
    EXPECT_EQ(skills.back()->SkillId, 200104);

    const auto* page = Open<FollowWnd_Skill>();
    engine::Node* cells = page->gameObject()->Find("Content");
    Click(cells->Child(1));
    Click(page->gameObject()->Find("Skilldetailed")->Find("Button"));
    EXPECT_THAT(Tips(), ElementsAre("随从等级不足！"));
    // An answer about the first skill comes while the page shows the second one.
    Say<L2C_RetinueSkillTrainingCommand>([](auto& reply) {
        reply.RId = kRId;
        reply.SkillId = 200101;
        reply.Level = 2;
    });
    EXPECT_EQ(TextOf(cells->Child(0), "Text_Level"), "Lv.2");
    EXPECT_EQ(TextOf(cells->Child(1), "Text_Level"), "Lv.5");
}

TEST_F(FollowerGrowth, BothHalvesOfTheAttackAreOneLineOfATrait) {
    const auto lines = [](const std::vector<std::pair<int, int>>& changes) {
        ::RetinueCharacterBase row;
        for (const auto& [type, num] : changes) {
            row.Attri.attribute.emplace_back().type = type;
            row.Attri.attribute.back().num = num;
        }
        std::string text;
        for (const TraitLine& line : TraitLines(row)) text += line.name + line.value + " ";
        return text;
    };
    EXPECT_EQ(lines({{2, 500}, {3, 800}, {5, 300}}), "攻击+8% 暴击+3% ");
    EXPECT_EQ(lines({{2, 600}}), "攻击+6% ");
    EXPECT_EQ(lines({{5, -50}, {6, 0}, {7, 1250}}), "暴击0% 速度+0% 精准+12% ");
}

TEST(CharacterPreview, ComesToRestAtTheNearestPage) {
    for (const auto& [x, page] :
         {std::pair(0.f, 0), {-300, 0}, {-301, 1}, {-900, 2}, {-1500, 3}, {-1800, 3}, {-9999, 3}})
        EXPECT_EQ(CharacterPreview::PageAt(x, 600, 4), page) << x;
}

}  // namespace

}  // namespace VurHotfixRunTime
