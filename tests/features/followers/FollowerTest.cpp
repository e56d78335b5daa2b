#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/SkillCommands.h"
#include "protocol/TaskCommands.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

namespace {

using namespace RetinueEvent;
using Msg::RListType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

// Units of the sample tables; kHe is as rare as kAsh, kLiu is rarer.
constexpr int kAsh = 2001, kHe = 2002, kLiu = 2003, kUnowned = 2008;
constexpr int kAshToken = 132001, kUnownedToken = 132008;
constexpr int64_t kAshRId = 5'000'000'001, kHeRId = 102, kLiuRId = 103;

class Followers : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Enter(30);
        List({Follower(kAshRId, kAsh, 5), Follower(kHeRId, kHe, 5), Follower(kLiuRId, kLiu, 2)});
        Hear<RetinueUpdateEvent>("update");
        Hear<RetinueLvUpdateEvent>("level");
        Hear<ClickRetinueCompoundEvent>("shown");
        Hear<ChapterEvent::FollowTeamChangeEvent>("line-up");
        Heard();
    }
    static RetinueController& Mine() { return Game::Get<RetinueController>(); }
    static const Msg::RetinueData& Data(int unitId) { return *Mine().GetRetinueInfo(unitId)->mRetinueData; }

    static void List(const std::vector<std::shared_ptr<Msg::RetinueData>>& list) {
        Say<L2C_RetinueListInfoCommand>([&](auto& reply) { reply.RetinueList = list; });
    }
    static void Update(int64_t rid, RListType kind, const std::function<void(Msg::L2C_RetinueListUpdate&)>& fill = {}) {
        Say<L2C_RetinueListUpdateCommand>([&](auto& update) {
            update.RId = rid;
            update.Rltype = kind;
            if (fill) fill(update);
        });
    }
    static void LineUp(const std::vector<int64_t>& rids, int retCode = 0) {
        Say<L2C_RetinueTeamCommand>([&](auto& reply) {
            reply.RetCode = retCode;
            reply.RIds = rids;
        });
    }
    static void Count(int itemId, int count) {
        Say<L2C_RspItemSysCountUpdate>([=](auto& push) {
            push.ItemId = itemId;
            push.Count = count;
        });
    }
    static std::vector<int> FirstOfRoster(size_t count) {
        std::vector<int> units;
        for (const RetinueInfo* info : Mine().SortRoster()) units.push_back(info->rid());
        units.resize(count);
        return units;
    }
    static bool Dot(Build_Bubble main, Build_Child child) {
        return Game::Get<RemindController>().GetRemindState(main, child);
    }
};

TEST_F(Followers, StandInTheirOrder) {
    EXPECT_THAT(FirstOfRoster(4), ElementsAre(kLiu, kAsh, kHe, kUnowned)) << "rarity, level, and equal ones as before";
    LineUp({1, kHeRId, 0, 0});
    EXPECT_THAT(FirstOfRoster(3), ElementsAre(kHe, kLiu, kAsh)) << "who fights comes first";
    Count(kAshToken, 5);
    Say<L2C_RspItemSysCountUpdate>([](auto& push) {
        push.ItemId = 101001;
        push.Count = 1000;
    });
    EXPECT_THAT(FirstOfRoster(3), ElementsAre(kAsh, kHe, kLiu)) << "and before him who can gain a star";
    Count(kUnownedToken, 60);
    EXPECT_EQ(FirstOfRoster(1), std::vector{kAsh});
    EXPECT_EQ(Mine().FollowCount(), 4) << "and one to add";
    EXPECT_EQ(Mine().GetRetinue(3), nullptr);

    Mine().SetIsAllRetinueInfo(true);
    EXPECT_THAT(FirstOfRoster(2), ElementsAre(kUnowned, kAsh)) << "who can be summoned is shown before all";
    EXPECT_EQ(Mine().FollowCount(), 8);

    Game::ControllerMgr().Reset();
    EXPECT_FALSE(Mine().ShowRetinueInfo());
    EXPECT_EQ(Mine().FollowCount(), 1);
}

TEST_F(Followers, AreShownOneAtATime) {
    EXPECT_TRUE(Mine().Accord(kLiu)) << "the first, until one was chosen";
    Mine().SetShowRetinue(kHe);
    EXPECT_THAT(Heard(), ElementsAre("shown"));
    EXPECT_TRUE(Mine().Accord(kHe));
    Mine().SetIsAllRetinueInfo(true);
    Mine().SetShowRetinue(kUnowned);
    EXPECT_TRUE(Mine().Accord(kUnowned));
    Mine().SetIsAllRetinueInfo(false);
    EXPECT_TRUE(Mine().Accord(kLiu)) << "among the player's own only one of these";
}

// An update changes only what its kind names, and makes a new record: code that holds the old record can still read it.
TEST_F(Followers, Change) {
    const auto former = Mine().GetRetinueInfo(kAsh)->mRetinueData;
    Update(kAshRId, RListType::UpdateLv, [](auto& update) {
        update.Level = 5;
        update.Exp = 70;
        update.Star = 4;
    });
    EXPECT_THAT(Heard(), ElementsAre("update"));
    EXPECT_EQ(Data(kAsh).Exp, 70u);
    Update(kAshRId, RListType::UpdateLv, [](auto& update) { update.Level = 6; });
    EXPECT_THAT(Heard(), ElementsAre("level", "update"));
    EXPECT_EQ(Data(kAsh).Level, 6u);
    EXPECT_EQ(Data(kAsh).Star, 0u);
    EXPECT_EQ(former->Level, 5u);

    Update(kAshRId, RListType::UpdateEquip, [](auto& update) { update.Slot = Slot(3, Equipment(202300, 3)); });
    ASSERT_TRUE(Mine().GetRetinueEquip(kAshRId, 2));
    EXPECT_EQ(Mine().GetRetinueEquip(kAshRId, 3), nullptr);
    Update(kAshRId, RListType::UpdateEquip, [](auto& update) { update.Slot = Slot(3); });
    EXPECT_EQ(Mine().GetRetinueEquip(kAshRId, 2), nullptr);

    Say<L2C_RetinueBreachCommand>([](auto& reply) {
        reply.RId = kAshRId;
        reply.LvLimit = 61;
    });
    EXPECT_EQ(Data(kAsh).LvLimit, 61u);
    EXPECT_THAT(Tips(), ElementsAre("随从等级上限提升成功！"));

    Heard();
    log->lines.clear();
    Update(77, RListType::UpdateStar);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_THAT(log->lines, testing::Contains(testing::HasSubstr("Retinue Id is null: 77")));
    Update(kAshRId, RListType::UpdateStar, [](auto& update) { update.RetCode = 10002; });
    EXPECT_THAT(Heard(), ElementsAre("update")) << "who asked hears the refusal, too";
    EXPECT_THAT(Tips(), ElementsAre("所需材料不足！"));
}

TEST_F(Followers, ChangeTheirTraits) {
    std::vector<std::pair<int, bool>> effects;
    Game::EventMgr().Subscribe<RetinueUpdateEvent>([&](const RetinueUpdateEvent& event) {
        for (const auto& effect : event.CharacterEffectDatas) effects.emplace_back(effect.EffectID, effect.IsLock);
    });
    const auto change = [](int index, int trait, int isLock) {
        Update(kAshRId, RListType::UpdateCharacter, [=](auto& update) {
            auto& changed = Records::Add(update.Character);
            changed.Idx = index;
            changed.Cid = trait;
            changed.IsLock = isLock;
        });
    };
    change(2, 1, 0);  // a good trait becomes active
    change(2, 1, 1);
    change(2, 1, 0);
    change(2, 999, 0);  // a trait that the tables lack
    change(2, 2, 0);
    EXPECT_THAT(effects,
                ElementsAre(Pair(30, false), Pair(28, true), Pair(27, true), Pair(32, false), Pair(29, false)));
    EXPECT_EQ(Data(kAsh).Character.size(), 1u);
}

TEST_F(Followers, FightBesideThePlayer) {
    LineUp({1, kAshRId, kHeRId, 0});
    EXPECT_TRUE(Mine().Inquire()) << "a place is free and one is left";
    EXPECT_FALSE(Mine().Inquire({1, kAshRId, kHeRId, kLiuRId}));
    EXPECT_FALSE(Mine().Inquire({kLiuRId, kAshRId, kHeRId, 0}));
    LineUp({1, 0, 0, 0}, 7);
    EXPECT_EQ(Mine().Formation()[1], kAshRId) << "refused";
    List({Follower(kAshRId, kAsh), Follower(kHeRId, kHe)});
    EXPECT_TRUE(Mine().GetRetinueInfo(kAshRId)->InTheFormation) << "also in a list that comes later";

    EXPECT_FALSE(Dot(Build_Bubble::Tavern, Build_Child::Subset_0));
    Update(kAshRId, RListType::UpdateAttr, [](auto& update) {
        update.BufferInfo = std::make_shared<Msg::CharacterBuffer>();
        update.BufferInfo->BufferId = 3005;
    });
    LineUp({1, kAshRId, 0, 0});
    EXPECT_TRUE(Dot(Build_Bubble::Tavern, Build_Child::Subset_0)) << "he is broken down";

    Game::Get<RemindController>().CloseSign(Build_Bubble::Tavern, Build_Child::Subset_0);
    LineUp({1, 0, 0, 0});
    EXPECT_FALSE(Dot(Build_Bubble::Tavern, Build_Child::Subset_0));
    Enter(30, [](auto& character) {
        character.BufferInfo = std::make_shared<Msg::CharacterBuffer>();
        character.BufferInfo->BufferId = 3005;
    });
    LineUp({1, 0, 0, 0});
    EXPECT_TRUE(Dot(Build_Bubble::Tavern, Build_Child::Subset_0)) << "the player is";
}

TEST_F(Followers, LightTheirDots) {
    const auto dots = [] {
        return std::pair(Dot(Build_Bubble::Follow, Build_Child::Subset_1),
                         Dot(Build_Bubble::Follow, Build_Child::Subset_0));
    };
    EXPECT_THAT(dots(), Pair(false, false));
    Count(kUnownedToken, 60);
    EXPECT_THAT(dots(), Pair(false, true));
    Count(kAshToken, 5);
    Count(101001, 1000);
    EXPECT_THAT(dots(), Pair(true, true));
    Update(0, RListType::AddRetinue, [](auto& update) { update.RetinueData = Follower(104, kUnowned); });
    EXPECT_THAT(dots(), Pair(true, false));
    EXPECT_EQ(Mine().ExistingCount(), 4);
}

TEST_F(Followers, TakeWhatLiesInTheMainBagButNoWeapons) {
    Connect();
    Say<C2L_RspBagCommand>([](auto& reply) {
        reply.Bag = std::make_shared<Msg::Bag>();
        reply.Bag->CurSize = 3;
        reply.Bag->Info = {Slot(0, Equipment(201001, 0)), Slot(4, Equipment(202300, 3)), Slot(7, Piece(106001))};
    });
    const auto pieces = Mine().GetBag();
    ASSERT_EQ(pieces.size(), 1u);
    EXPECT_EQ(pieces[0]->Index, 4);
    Mine().ReqRetinueTakeOnEquip(kLiuRId, 4, true);
    const auto asked = Asked<C2L_RetinueTakeOnEquipCommand>();
    EXPECT_EQ(asked.RId, kLiuRId);
    EXPECT_EQ(asked.SrcIdx, 4);
    EXPECT_TRUE(asked.IsInherit);
    Mine().ReqRetinueTakeOffEquip(kAshRId, 1);
    EXPECT_THAT(Tips(), ElementsAre("背包已满，无法卸下装备！"));
    Say<C2L_RspBagCommand>([](auto& reply) {
        reply.Bag = std::make_shared<Msg::Bag>();
        reply.Bag->CurSize = 3;
    });
    Mine().ReqRetinueTakeOffEquip(kAshRId, 5);
    const auto off = Asked<C2L_RetinueTakeOffEquipCommand>();
    EXPECT_EQ(std::pair(off.RId, off.SrcIdx), std::pair(kAshRId, 5));
}

}  // namespace

}  // namespace VurHotfixRunTime
