// Tests the smith's pages that use up or change pieces: only pieces that the player has chosen are used up.
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RecyclingList.h"
#include "features/Followers.h"
#include "features/equipment/DGIllustrationWnd.h"
#include "features/equipment/DarkGoldenController.h"
#include "features/equipment/FollowWnd_EquipPart.h"
#include "features/equipment/Pieces.h"
#include "features/equipment/smithy/BatchChangeWnd_Ornaments.h"
#include "features/equipment/smithy/EquipMentRecoverWnd.h"
#include "features/equipment/smithy/EquipMentWnd_Melting.h"
#include "features/equipment/smithy/EquipMentWnd_Mixture.h"
#include "features/equipment/smithy/Ornaments.h"
#include "features/followers/RetinueController.h"
#include "features/remind/RemindController.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/TaskCommands.h"
#include "rules/OrnamentGrowth.h"
#include "rules/Player.h"
#include "tables/catalogue/DarkGolden.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

constexpr int kPieces[]{201001, 202000, 203000, 204000, 205000, 206000};  // one for each part of the body
constexpr int kMallet = 135150, kTrueMallet = 135170;                     // fragments of two dark-golden weapons

class Making : public EquipmentFixture {
protected:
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
    // Returns how many pieces a list shows before its empty cells.
    static int Listed(std::string_view list) {
        std::istringstream grounds(Pictures(NodeAt(list), "BG"));
        return static_cast<int>(std::count_if(std::istream_iterator<std::string>(grounds), {},
                                              [](const std::string& ground) { return ground != "box"; }));
    }
    // Returns the picture in a list's cell, with a "-" when it is grey.
    static std::string Icon(const std::string& list, int cell) {
        return Pictures(NodeAt(list + "/ItemCell[" + std::to_string(cell) + "]"), "Image_Icon");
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

// The bag is tidied while the player is asked whether to use up a strengthened piece: his yes still means this piece.
TEST_F(Making, LaysThePieceThatTheQuestionWasAbout) {
    const auto alike = [](int first) {
        Slots slots;
        for (int cell = first; cell < first + 5; ++cell) slots.push_back(::Slot(cell, Made(202000, 0, {}, 1)));
        return slots;
    };
    Whole(BagTag::Box, 40, alike(0));
    const WindowBase* window = Open<EquipMentWnd_Mixture>();
    for (int cell = 0; cell < 5; ++cell) {
        Touch(window, "EquipView", cell);
        Whole(BagTag::Box, 40, alike(cell + 1));
        SayYes();
        ComeToRest();
    }
    Press(window, "Btn");
    EXPECT_THAT(Asked<C2L_EquipMix>().EquipIdx, ElementsAre(5, 6, 7, 8, 9)) << "none is found twice";
    Say<L2C_EquipMix>([](auto& reply) { reply.RetCode = 7; });

    Slots slots = PlainPieces();
    slots[0] = ::Slot(0, Made(kPieces[0], 0, {}, 1));
    Whole(BagTag::Box, 40, slots);
    window = Open<EquipMentWnd_Melting>();
    Press(window, "AddBtn");
    Touch(window, "EquipView", 0);
    slots[0] = ::Slot(9, Made(kPieces[0], 0, {}, 1));
    Whole(BagTag::Box, 40, slots);
    SayYes();
    ComeToRest();
    Press(window, "FusionBtn");
    EXPECT_THAT(Asked<C2L_EquipMelting>().EquipIdx, ElementsAre(9, 1, 2, 3, 4, 5));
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
        const auto now = GrowthAfter(row, {level, experience}, eaten);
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

TEST_F(Making, PutsOnAFollowerWhatHisPageLists) {
    constexpr int kHat = 202300, kCrown = 202400;  // need the levels 35 and 50
    Say<L2C_RetinueListInfoCommand>([](auto& reply) { reply.RetinueList = {Follower(77, 2001, 35)}; });
    Whole(BagTag::Box, 40,
          {::Slot(0, Equipment(203000, 1)), ::Slot(1, Equipment(kHat, 3)), ::Slot(2, Equipment(kCrown, 3))});
    Open<FollowWnd_EquipPart>();
    EXPECT_EQ(Listed("EquipView"), 3);
    const std::string hat = Icon("EquipView", 1), byQuality = Reads("Button_Reset2");
    Click(NodeAt("Button_Reset2"));  // orders by level
    EXPECT_NE(Reads("Button_Reset2"), byQuality);
    EXPECT_THAT(Texts(NodeAt("Button_Reset2")), testing::SizeIs(1)) << "one caption of two";
    EXPECT_EQ(Icon("EquipView", 2), hat);
    Click(NodeAt("WearBtn"));
    const auto first = Asked<C2L_RetinueTakeOnEquipCommand>();
    EXPECT_EQ(std::pair(first.RId, first.SrcIdx), std::pair(int64_t{77}, 1)) << "it needs just his level";
    Say<L2C_RetinueListUpdateCommand>([](auto& reply) { reply.RetCode = 7; });
    EXPECT_EQ(Asked<C2L_RetinueTakeOnEquipCommand>().SrcIdx, 0);
    Say<L2C_RetinueListUpdateCommand>([](auto& reply) { reply.RetCode = 7; });
    Tips();

    Click(NodeAt("EquipView/ItemCell[2]"));
    Await("Tips_EquipWnd/Equip/EquipBtn");
    Click(NodeAt("Tips_EquipWnd/Equip/EquipBtn"));
    const auto request = Asked<C2L_RetinueTakeOnEquipCommand>();
    EXPECT_EQ(std::pair(request.RId, request.SrcIdx), std::pair(int64_t{77}, 1));
    Update({::Slot(1)});
    EXPECT_EQ(Listed("EquipView"), 2);
}

// After another life, a follower may wear pieces above his level. All at once he puts on only the ornaments among them.
TEST_F(Making, DressesAFollowerWithTheOrnamentsOfPastLives) {
    const Answers pastLives(Features::EquipLimitLv, [] { return 60; });
    Say<L2C_RetinueListInfoCommand>([](auto& reply) { reply.RetinueList = {Follower(77, 2001, 5)}; });
    Whole(BagTag::Box, 40, {::Slot(0, Equipment(206300, 3)), ::Slot(1, Ornament(220701, 1, {}))});
    Press(Open<FollowWnd_EquipPart>(), "WearBtn");
    EXPECT_EQ(Asked<C2L_RetinueTakeOnEquipCommand>().SrcIdx, 1);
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

TEST_F(Making, ListsWhatCanBeMelted) {
    auto locked = Equipment(202000, 0);
    locked->IsLock = true;
    Whole(BagTag::Box, 40,
          {::Slot(0, Made(201001, 0, {}, 1)), ::Slot(1, locked), ::Slot(2, Equipment(203000, 1)),
           ::Slot(3, Ornament(220701, 1, {})), ::Slot(4, Equipment(204000, 0)), ::Slot(5, Equipment(205000, 0)),
           ::Slot(6, Equipment(206000, 0)), ::Slot(7, Equipment(201001, 2))});
    Open<EquipMentWnd_Melting>();
    EXPECT_EQ(Listed("EquipView"), 7) << "all but the ornament";
    Click(NodeAt("Tab/Tab[2]"));
    EXPECT_EQ(Listed("EquipView"), 2) << "the weapons";
    Click(NodeAt("Tab/Tab[3]"));
    EXPECT_EQ(Listed("EquipView"), 1);
    Click(NodeAt("EquipView/ItemCell[1]"));
    EXPECT_THAT(Tips(), ElementsAre("该物品已锁定！"));
    EXPECT_TRUE(Sees("Equip/2/PartName"));

    // The button leaves the locked piece and the strengthened one; the better weapon takes the latter's place.
    Click(NodeAt("AddBtn"));
    EXPECT_FALSE(Sees("Equip/1/PartName") || Sees("Equip/3/PartName"));
    EXPECT_FALSE(Sees("Equip/1/ForgingText") && !Reads("Equip/1/ForgingText").empty());
    EXPECT_TRUE(Sees("Equip/2/PartName"));
    EXPECT_THAT(Looks("FusionBtn"), HasSubstr("grey"));
    Click(NodeAt("Equip/2"));
    EXPECT_EQ(Listed("EquipView"), 1) << "the hats, of which one fits into the empty cell";
    Update({::Slot(1, Equipment(202000, 0))});
    Frame();
    Click(NodeAt("EquipView/ItemCell[1]"));
    EXPECT_THAT(Looks("FusionBtn"), Not(HasSubstr("grey")));
    EXPECT_EQ(Pictures(NodeAt("Product/Image_Icon")), "iron_ingot");
    Click(NodeAt("FusionBtn"));
    EXPECT_THAT(Asked<C2L_EquipMelting>().EquipIdx, ElementsAre(7, 1, 2, 4, 5, 6));
    Say<L2C_EquipMelting>([](auto& reply) { reply.Oitem = {Reward(109001, 2)}; });
    EXPECT_TRUE(Sees("Product/E_ui_melt"));
    EXPECT_TRUE(Sees("Equip/1/PartName"));
    EXPECT_THAT(Looks("FusionBtn"), HasSubstr("grey"));
    EXPECT_EQ(Pictures(NodeAt("Product/Image_Icon")), "-iron_ingot");
    Await("RewardItemWnd");
}

TEST_F(Making, MixesFivePiecesAtATime) {
    Slots slots;
    for (const int id : {202000, 201001, 202000, 203000, 202000, 201001, 204000})
        slots.push_back(::Slot(static_cast<int>(slots.size()), Equipment(id, 0)));
    Whole(BagTag::Box, 40, slots);
    Open<EquipMentWnd_Mixture>();
    const auto icon = [](int cell) { return Icon("EquipView", cell); };
    EXPECT_TRUE(icon(1) == icon(2) && icon(3) == icon(5) && icon(3) != icon(2)) << "one kind stands together";
    for (const char* cell : {"[1]", "[2]", "[3]", "[4]"}) Click(NodeAt("EquipView/ItemCell" + std::string(cell)));
    EXPECT_TRUE(Sees("EquipView/ItemCell[4]/Select") && !Sees("EquipView/ItemCell[5]/Select"));
    EXPECT_THAT(Looks("Synthesizer/Btn"), HasSubstr("grey"));
    Click(NodeAt("ItemList/4"));
    EXPECT_TRUE(Sees("ItemList/4/PartName") && !Sees("EquipView/ItemCell[4]/Select"));
    Click(NodeAt("EquipView/ItemCell[4]"));
    Click(NodeAt("EquipView/ItemCell[5]"));
    EXPECT_THAT(Looks("Synthesizer/Btn"), Not(HasSubstr("grey")));
    Click(NodeAt("EquipView/ItemCell[6]"));
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "there is no room for a sixth";
    Click(NodeAt("Synthesizer/Btn"));
    EXPECT_EQ(Asked<C2L_EquipMix>().EquipIdx.size(), 5u);
    Update({::Slot(0), ::Slot(1), ::Slot(2), ::Slot(4), ::Slot(5)});
    Say<L2C_EquipMix>([](auto& reply) {
        reply.Oitem = {std::make_shared<Msg::ItemData>()};
        reply.Oitem[0]->Item = Equipment(203000, 1);
    });
    EXPECT_THAT(Tips(), ElementsAre("合成成功！"));
    EXPECT_FALSE(Sees("Product/image"));
    EXPECT_TRUE(Sees("ItemList/1/PartName") && !Sees("EquipView/ItemCell/Select"));
    EXPECT_THAT(Looks("Synthesizer/Btn"), HasSubstr("grey"));
    Click(NodeAt("EquipView/ItemCell[1]"));
    EXPECT_TRUE(Sees("Product/image")) << "a new mixing has begun";
}

TEST_F(Making, RecoversOnePieceAfterTheOther) {
    auto locked = Made(202300, 2, {}, 3);
    locked->IsLock = true;
    Whole(BagTag::Box, 40,
          {::Slot(0, locked), ::Slot(1, Made(202300, 2, {}, 7)), ::Slot(2, Made(203300, 2, {}, 2)),
           ::Slot(3, Made(204300, 2, {}))});
    Own(101001, 9'000);
    Open<EquipMentRecoverWnd>();
    const auto recover = [this](int cell, const char* name) {
        Click(NodeAt("RecoverItem/Btn"));
        SayYes();
        EXPECT_EQ(Asked<C2L_EquipRecycle>().SrcIdx, cell);
        Update({::Slot(cell)});
        Say<L2C_EquipRecycle>([](auto& reply) { reply.Oitem = {Reward(101001, 2)}; });
        EXPECT_TRUE(Sees("RecoverEquip/E_ui_recover"));
        Await("PromptWnd");
        EXPECT_THAT(Tips(), ElementsAre(HasSubstr(name)));
        Await("RewardItemWnd");
        Game::WindowsMgr().CloseWindow<RewardItemWnd>();
    };
    EXPECT_TRUE(Sees("ItemSelect/ItemCell[1]/Select"));
    EXPECT_THAT(Reads("RecoverEquip/EquipItem"), HasSubstr("+7"));
    EXPECT_EQ(Listed("ItemSelect"), 2) << "the locked piece and the plain one are missing";
    EXPECT_EQ(Reads("RecoverItem/Cost/Num"), "9000/250");
    EXPECT_TRUE(Sees("RecoverItem/ReturnedItem") && !Sees("RecoverEquip/TipsText"));
    Click(NodeAt("ItemSelect/ItemCell[2]"));
    EXPECT_TRUE(Sees("ItemSelect/ItemCell[2]/Select") && !Sees("ItemSelect/ItemCell[1]/Select"));
    EXPECT_THAT(Reads("RecoverEquip/EquipItem"), HasSubstr("+2"));
    recover(2, "灯市锦袍");
    recover(1, "灯市纱冠");
    EXPECT_EQ(Reads("RecoverEquip/TipsText"), "背包里没有可以还原的装备");
    EXPECT_FALSE(Sees("RecoverEquip/EquipItem") || Sees("RecoverItem"));
}

TEST_F(Making, KeepsABookOfDarkGoldenPieces) {
    Own(kMallet, 30);
    Own(kTrueMallet, 1);
    Open<DGIllustrationWnd>();
    EXPECT_TRUE(Sees("Tag/Tab[1]/Alert") && Sees("Tag/Tab[2]/Alert") && !Sees("Tag/Tab[3]/Alert"));
    EXPECT_TRUE(Sees("DGitemView/ItemCell[1]/Compound") && !Sees("DGitemView/ItemCell[2]/Compound"));
    EXPECT_THAT(Icon("DGitemView", 2), Not(StartsWith("-"))) << "there is one of it";
    EXPECT_THAT(Icon("DGitemView", 3), StartsWith("-"));
    EXPECT_EQ(Reads("DGIllustrationWnd/Info"),
              "无声钟槌 50级 集齐残片可以合成无声钟槌。 攻击 361-469~442-574 攻击时有9%的机会使目标眩晕1回合。 "
              "获取途径 前三章的噩梦副本里，每一关各出一种残片。 深渊首领有机会掉落残片。 公会商店每天限量兑换。 "
              "无声钟槌残片 30/30 出售 合成");
    EXPECT_EQ(Pictures(NodeAt("itemIcon")), "dark_1_shard");
    Click(NodeAt("DGitemView/ItemCell[2]"));
    EXPECT_EQ(Reads("NameText") + " " + Reads("levelText"), "真·无声钟槌 70级");
    EXPECT_TRUE(Sees("DGitemView/ItemCell[2]/Select") && !Sees("DGitemView/ItemCell[1]/Select"));

    // Each part of the body begins with its own first piece.
    Click(NodeAt("Tag/Tab[3]"));
    EXPECT_THAT(Looks("Tag/Tab[3]"), HasSubstr("side_active"));
    EXPECT_EQ(Reads("NameText") + " " + Reads("levelText"), "听潮面甲 50级");
    EXPECT_EQ(Reads("Attributes"), "生命 1810~2213 防御 119~146");
    EXPECT_TRUE(Sees("DGitemView/ItemCell[1]/Select") && !Sees("DGitemView/ItemCell[1]/Compound"));
    EXPECT_EQ(Listed("DGitemView"), 2);
    EXPECT_THAT(Reads("Pieces/Num"), HasSubstr("0</color>/30"));
    Click(NodeAt("Button_Mix"));
    EXPECT_THAT(Tips(), ElementsAre("碎片数量不足，无法合成！"));
    Click(NodeAt("Button_Sell"));
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "there is nothing to sell";
}

TEST_F(Making, ComposesAndSellsFragmentsOfDarkGoldenPieces) {
    Own(kMallet, 30);
    Open<DGIllustrationWnd>();
    Click(NodeAt("Button_Mix"));
    SayYes();
    EXPECT_EQ(Asked<C2L_ReqSysDarkGoldenCompose>().ItemId, kMallet);
    Own(kMallet, 0);
    Say<L2C_RspSysDarkGoldenCompose>();
    EXPECT_FALSE(Sees("Tag/Alert") || Sees("DGitemView/Compound"));
    EXPECT_EQ(Reads("DGitemView/ItemCell[1]/Text_Num"), "0");

    // The player sells two of three fragments.
    Own(kTrueMallet, 3);
    Click(NodeAt("DGitemView/ItemCell[2]"));
    Click(NodeAt("Button_Sell"));
    Await("QuickSellWnd/Add_Btn");
    Click(NodeAt("QuickSellWnd/Add_Btn"));
    Click(NodeAt("QuickSellWnd/Button_Mid"));
    const auto sale = Asked<C2L_ReqItemSysCountSell>();
    EXPECT_EQ(std::pair(sale.ItemId, sale.Count), std::pair(kTrueMallet, 2));
    Click(NodeAt("DGIllustrationWnd/Button_Close"));
    EXPECT_FALSE(Sees("DGIllustrationWnd"));
}

TEST_F(Making, ComposesWhenThereAreEnoughFragments) {
    auto& book = Game::Get<DarkGoldenController>();
    EXPECT_THAT(book.DarkGolden(1), ElementsAre(kMallet, kTrueMallet));
    EXPECT_EQ(book.DarkGolden(DarkGoldenController::kAllParts).size(), 12u);
    EXPECT_THAT(book.DarkGolden(9), IsEmpty());
    EXPECT_FALSE(book.CanCompose(1)) << "nothing comes of it, however little it takes";
    const auto hold = [](int count) {
        Own(kMallet, count);
        return Game::Get<DarkGoldenController>().CanComposeAny(DarkGoldenController::kAllParts);
    };
    EXPECT_FALSE(hold(29));
    book.ReqDarkGoldenCompose(kMallet);
    EXPECT_THAT(Tips(), ElementsAre("碎片数量不足，无法合成！"));
    Say<L2C_RspTaskListCommand>();  // the client now knows what is unlocked
    EXPECT_TRUE(hold(30));

    // Once the player has looked into the book, only new fragments light its dot again.
    auto& dots = Game::Get<RemindController>();
    const auto isMarked = [&] { return dots.GetRemindState(Build_Bubble::Illustration, Build_Child::None); };
    EXPECT_TRUE(isMarked());
    book.CloseRemind();
    Own(101001, 5);
    EXPECT_FALSE(isMarked());
    hold(31);
    EXPECT_TRUE(isMarked());
}

}  // namespace

}  // namespace VurHotfixRunTime
