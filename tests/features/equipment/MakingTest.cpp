// Tests the smith's pages that use up or change pieces: only pieces that the player has chosen are used up.
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RecyclingList.h"
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/equipment/DarkGoldenController.h"
#include "features/equipment/FollowWnd_EquipPart.h"
#include "features/equipment/smithy/BatchChangeWnd_Ornaments.h"
#include "features/equipment/smithy/EquipMentRecoverWnd.h"
#include "features/equipment/smithy/EquipMentWnd_Melting.h"
#include "features/equipment/smithy/EquipMentWnd_Mixture.h"
#include "features/equipment/smithy/Ornaments.h"
#include "features/followers/RetinueController.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/TaskCommands.h"
#include "rules/OrnamentGrowth.h"
#include "tables/catalogue/DarkGolden.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kPieces[]{201001, 202000, 203000, 204000, 205000, 206000};  // one for each part of the body

class Making : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Enter(35, [](auto& character) { character.GuideFlag = std::numeric_limits<int64_t>::max(); });
        Connect();
    }
    static Slots PlainPieces() {
        Slots slots;
        for (const int id : kPieces) slots.push_back(::Slot(static_cast<int>(slots.size()), Equipment(id, 0)));
        return slots;
    }
    static void Touch(const WindowBase* window, const std::string& list, int cell) {
        std::vector<engine::Node*> cells;
        for (const auto* button : window->gameObject()->Find(list)->GetAllBelow<engine::Button>())
            if (button->node()->ActiveInHierarchy()) cells.push_back(button->node());
        Click(cells.at(static_cast<size_t>(cell)));
    }
    static void Press(const WindowBase* window, const std::string& button) {
        Click(window->gameObject()->Find(button));
    }
    static std::string Yield(const WindowBase* window) {
        return window->gameObject()->Find("Product")->Find("Text_Num")->Get<engine::Text>()->Value();
    }
};

TEST_F(Making, MeltsOnce) {
    auto slots = PlainPieces();
    slots[5]->Item->IsLock = true;
    Whole(BagTag::Box, 40, slots);
    auto* window = Open<EquipMentWnd_Melting>();
    Press(window, "AddBtn");
    Press(window, "FusionBtn");
    EXPECT_THAT(Tips(), ElementsAre("请先放满要熔炼的装备！")) << "a locked piece stays";
    Update({::Slot(5, Equipment(206300, 3))});
    Frame();
    Press(window, "AddBtn");
    EXPECT_EQ(Yield(window), "1") << "by the least of them";
    Press(window, "FusionBtn");
    Press(window, "FusionBtn");
    EXPECT_THAT(Asked<C2L_EquipMelting>().EquipIdx, ElementsAre(0, 1, 2, 3, 4, 5));
    // Another piece lies in one of the chosen cells when the answer comes.
    Update({::Slot(0, Equipment(201001, 4))});
    Say<L2C_EquipMelting>();
    Frame();
    EXPECT_EQ(Yield(window), "???");
    Press(window, "FusionBtn");
    EXPECT_THAT(Tips(), ElementsAre("请先放满要熔炼的装备！"));
}

TEST_F(Making, AsksBeforeAGemIsLost) {
    auto slots = PlainPieces();
    auto& sockets = slots[0]->Item->EquipData->GemInfo;
    Records::Add(sockets);
    Records::Add(sockets).GemId = 111023;
    Whole(BagTag::Box, 40, slots);
    auto* window = Open<EquipMentWnd_Mixture>();
    const auto isAsked = [] { return Shown<MessageBoxWnd>(); };
    Touch(window, "EquipView", 0);
    EXPECT_TRUE(isAsked()) << "the gem is in the second socket";
    for (const int cell : {1, 2, 3, 4, 5}) Touch(window, "EquipView", cell);
    EXPECT_FALSE(isAsked());
    Press(window, "Btn");
    Press(window, "Btn");
    EXPECT_THAT(Asked<C2L_EquipMix>().EquipIdx, ElementsAre(1, 2, 3, 4, 5));
    Say<L2C_EquipMix>([](auto& reply) { reply.RetCode = 7; });
    Frame();
    Press(window, "Btn");
    EXPECT_THAT(Asked<C2L_EquipMix>().EquipIdx, ElementsAre(1, 2, 3, 4, 5)) << "refused, the materials stay";
}

// When a tidied bag comes, the chosen pieces lie in other cells: the requests name their new cells.
TEST_F(Making, FindsWhatWasLaidTogetherInOtherCells) {
    const auto alike = [](int first) {
        Slots slots;
        for (int cell = first; cell < first + 6; ++cell) slots.push_back(::Slot(cell, Equipment(202000, 0)));
        return slots;
    };
    Whole(BagTag::Box, 40, alike(0));
    const WindowBase* window = Open<EquipMentWnd_Mixture>();
    for (int cell = 0; cell < 5; ++cell) Touch(window, "EquipView", cell);
    Whole(BagTag::Box, 40, alike(3));
    Frame();
    Press(window, "Btn");
    EXPECT_THAT(Asked<C2L_EquipMix>().EquipIdx, ElementsAre(3, 4, 5, 6, 7)) << "none is found twice";
    Say<L2C_EquipMix>([](auto& reply) { reply.RetCode = 7; });
    Tips();
    Update({::Slot(4)});
    Frame();
    Press(window, "Btn");
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(655))) << "one is gone, though another is like it";

    Whole(BagTag::Box, 40, PlainPieces());
    window = Open<EquipMentWnd_Melting>();
    Press(window, "AddBtn");
    Slots tidied = PlainPieces();
    for (const auto& slot : tidied) slot->Index = 9 - slot->Index;
    Whole(BagTag::Box, 40, tidied);
    Frame();
    Press(window, "FusionBtn");
    EXPECT_THAT(Asked<C2L_EquipMelting>().EquipIdx, ElementsAre(9, 8, 7, 6, 5, 4));
    Whole(BagTag::Box, 40, PlainPieces());  // other pieces of the same kinds
    Say<L2C_EquipMelting>();
    Frame();
    EXPECT_EQ(Yield(window), "???");
}

TEST_F(Making, RecoversOnlyForItsPrice) {
    auto piece = Equipment(202300, 3), locked = Equipment(202300, 3);
    piece->EquipData->Slv = locked->EquipData->Slv = 7;
    locked->IsLock = true;
    Whole(BagTag::Box, 40, {::Slot(0, locked), ::Slot(3, piece)});
    auto* window = Open<EquipMentRecoverWnd>();
    Press(window, "Btn");
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question);
    question->OnConfirm();
    EXPECT_THAT(Tips(), ElementsAre("铜币不足，无法还原！"));
}

TEST_F(Making, OrnamentsGrowByWhatTheyEat) {
    // The ornament's levels cost 80, 160, 240 ...; level 15 is the highest.
    const auto& row = *OrnamentsBaseManager::instance().Find(220701, 1);
    const auto grown = [&](int level, int64_t experience, int64_t eaten) {
        const auto now = Grown(row, {level, experience}, eaten);
        return std::pair(now.level, now.experience);
    };
    EXPECT_EQ(grown(0, 0, 80), std::pair(0, int64_t{80})) << "just as much is not beyond it";
    EXPECT_EQ(grown(0, 30, 51), std::pair(1, int64_t{1}));
    EXPECT_EQ(grown(0, 0, 80 + 160 + 10), std::pair(2, int64_t{10}));
    EXPECT_EQ(grown(14, 0, 1'000'000).first, 15);
    EXPECT_EQ(grown(15, 0, 100).first, 15);
    EXPECT_EQ(FoodValue(220701, 1, 0), 60);
    EXPECT_EQ(FoodValue(220701, 1, 5), 90) << "10 % more for each level";
    EXPECT_EQ(FoodValue(1, 1, 0), 0);
}

// An answer may leave out the locks that are false: then the ornament's attributes count as unlocked.
TEST_F(Making, OrnamentsWithoutLocksAreFree) {
    auto ring = Equipment(220701, 1);
    ring->OrnamentData = std::make_shared<Msg::OrnamentData>();
    for (const int id : {0, 8}) {
        Records::Add(ring->OrnamentData->OAttr).Id = id;
        ring->OrnamentData->OAttr.back()->Value = 5;
    }
    Whole(BagTag::Box, 40, {::Slot(3, ring)});
    auto* window = Open<BatchChangeWnd_Ornaments>(PiecePlace{BagTag::Box, 3, 0}, EquipOwner::kPlayer);
    Asked<C2L_OrnamentBatchWash>();
    const auto answer = [](const std::vector<bool>& locks) {
        Say<L2C_OrnamentBatchWash>([&](auto& reply) {
            reply.SrcIdx = 3;
            reply.Lock = locks;
        });
    };
    answer({});
    Press(window, "Button_BatchChange");
    EXPECT_THAT(Tips(), ElementsAre("所需道具不足")) << "and not that all is locked";
    Click(window->gameObject()->Find("NowObj")->Child(1));
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question);
    question->OnConfirm();
    const auto request = Asked<C2L_OrnamentBatchWash>();
    EXPECT_EQ(std::pair(request.LAttrIdx, request.IsLock), std::pair(1, true));
    answer({true, true});
    Press(window, "Button_BatchChange");
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(979)));
}

TEST_F(Making, DressesAFollowerPieceByPiece) {
    Say<L2C_RetinueListInfoCommand>([](auto& reply) {
        reply.RetinueList = {Follower(5'000'000'001, 2001, 5)};
        reply.RetinueList[0]->Slot = {::Slot(1, Equipment(202000, 1))};
        reply.RetinueList[0]->Slot[0]->Item->EquipData->FightVal = 50;
    });
    auto slots = PlainPieces();                  // one is a weapon, which no follower takes, one a worse hat
    slots[5] = ::Slot(5, Equipment(206300, 3));  // above the follower's level
    slots[5]->Item->EquipData->FightVal = 900;
    Whole(BagTag::Box, 40, slots);
    auto* window = Open<FollowWnd_EquipPart>();
    Press(window, "WearBtn");
    Press(window, "WearBtn");
    std::vector<int> worn{Asked<C2L_RetinueTakeOnEquipCommand>().SrcIdx};
    Say<L2C_RetinueListUpdateCommand>([](auto& reply) { reply.RetCode = 7; });
    worn.push_back(Asked<C2L_RetinueTakeOnEquipCommand>().SrcIdx);
    Frame(3.1f);
    Say<L2C_RspGameServerTimeClock>();
    Frame(1.1f);
    worn.push_back(Asked<C2L_RetinueTakeOnEquipCommand>().SrcIdx);
    EXPECT_THAT(worn, ElementsAre(2, 3, 4)) << "neither refusals nor lost answers stop it";
    Say<L2C_RetinueListUpdateCommand>([](auto& reply) { reply.RetCode = 7; });
    EXPECT_THAT(Tips(), testing::Not(testing::Contains("穿戴完成！"))) << "nothing was put on";
}

TEST_F(Making, MarksWhatTheShownFollowerIsTooLowFor) {
    Say<L2C_RetinueListInfoCommand>([](auto& reply) {
        reply.RetinueList = {Follower(1, 2001, 5), Follower(2, 2002, 60)};
    });
    Whole(BagTag::Box, 40, {::Slot(0, Equipment(206300, 3))});
    const auto* window = Open<FollowWnd_EquipPart>();
    engine::Node* piece = window->gameObject()->Find<engine::RecyclingList>("EquipView")->CellAt(0);
    for (const auto& [follower, isMarked] : {std::pair(2001, true), {2002, false}, {2001, true}}) {
        Game::Get<RetinueController>().SetShowRetinue(follower);
        Frame();
        EXPECT_EQ(piece->Find("Limit")->ActiveSelf(), isMarked) << follower;
    }
}

TEST_F(Making, ComposesWhenThereAreEnoughFragments) {
    constexpr int kFragment = 135150;
    auto& book = Game::Get<DarkGoldenController>();
    EXPECT_THAT(book.DarkGolden(1), ElementsAre(kFragment, 135170));
    EXPECT_EQ(book.DarkGolden(DarkGoldenController::kAllParts).size(), 12u);
    EXPECT_THAT(book.DarkGolden(9), IsEmpty());
    EXPECT_FALSE(book.CanCompose(1)) << "nothing comes of it, however little it takes";
    const auto hold = [](int count) {
        Say<L2C_RspItemSysCountUpdate>([&](auto& push) {
            push.ItemId = kFragment;
            push.Count = count;
        });
        return Game::Get<DarkGoldenController>().CanComposeAny(DarkGoldenController::kAllParts);
    };
    EXPECT_FALSE(hold(29));
    book.ReqDarkGoldenCompose(kFragment);
    EXPECT_THAT(Tips(), ElementsAre("碎片数量不足，无法合成！"));
    Say<L2C_RspTaskListCommand>();  // the client now knows what is unlocked
    EXPECT_TRUE(hold(30));

    // Once the player has looked into the book, only new fragments light its dot again.
    auto& dots = Game::Get<RemindController>();
    const auto isMarked = [&] { return dots.GetRemindState(Build_Bubble::Illustration, Build_Child::None); };
    EXPECT_TRUE(isMarked());
    book.CloseRemind();
    Say<L2C_RspItemSysCountUpdate>([](auto& push) {
        push.ItemId = 101001;
        push.Count = 5;
    });
    EXPECT_FALSE(isMarked());
    hold(31);
    EXPECT_TRUE(isMarked());
}

}  // namespace

}  // namespace VurHotfixRunTime
