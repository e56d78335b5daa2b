// Tests the smith's pages for ornaments: what they show of one ornament after another, and what they use up.
#include "features/Followers.h"
#include "features/equipment/EquipController.h"
#include "features/equipment/PiecePlace.h"
#include "features/equipment/Pieces.h"
#include "features/equipment/smithy/BatchChangeWnd_Ornaments.h"
#include "features/equipment/smithy/EquipMentWnd_Ornaments.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr int kPendant = 220701, kRing = 220801, kHat = 202300, kScarf = 202000, kJade = 109011, kWhetstone = 109002;

class Ornaments : public EquipmentFixture {
protected:
    void SetUp() override {
        EquipmentFixture::SetUp();
        Whole(BagTag::Equipbar, 10, {::Slot(7, Ornament(kPendant, 1, {{kLife, 90}}, 15))});
        Whole(BagTag::Box, 40,
              {::Slot(3, Ornament(kPendant, 2, {{kLife, 100}, {kDefence, 7}}, 1)),
               ::Slot(4, Ornament(kRing, 1, {{kDefence, 5}})), ::Slot(5, Equipment(kHat, 3)),
               ::Slot(6, Equipment(kScarf, 0)), ::Slot(7, Equipment(kScarf, 1)), ::Slot(8, Equipment(kScarf, 0)),
               ::Slot(9, Piece(kWhetstone), 9), ::Slot(10, Piece(kJade), 2)});
    }
    // Opens the tip of the ornament that a finger rests on, and waits for one of its buttons.
    static void OpenTip(std::string_view ornament, const std::string& button) {
        Press(NodeAt(ornament));
        Frame(0.5f);
        Await("Tips_EquipWnd/Equip/" + button);
        engine::Input::Release();
        Frame();
    }
};

TEST_F(Ornaments, AreShownOneAfterTheOther) {
    Open<EquipMentWnd_Ornaments>();
    // The worn pendant comes first. It has the highest level.
    EXPECT_THAT(Reads("OrnInfo/NameText"), HasSubstr("旧木坠"));
    EXPECT_THAT(Reads("OrnInfo/NameText"), HasSubstr("+15"));
    EXPECT_EQ(Reads("Text_Exp"), "已满级");
    EXPECT_EQ(Reads("LvMax"), "已强化到最高等级");
    EXPECT_FALSE(Sees("IntensifyBtn") || Sees("NewPart") || Sees("WashBtn"));
    EXPECT_TRUE(Sees("Ornaments/7/Select"));
    EXPECT_EQ(Reads("NowObj"), "生命 90");

    Click(NodeAt("OrnamentList/ItemCell[1]"));
    EXPECT_TRUE(Sees("OrnamentList/ItemCell[1]/Select"));
    EXPECT_FALSE(Sees("Ornaments/7/Select") || Sees("LvMax"));
    EXPECT_EQ(Reads("Text_Exp"), "0/240");
    EXPECT_EQ(Reads("NowObj"), "生命 100 防御 7");
    EXPECT_EQ(Reads("NewObj"), "生命 103 防御 10");

    Click(NodeAt("OrnamentList/ItemCell[2]"));
    EXPECT_FALSE(Sees("OrnamentList/ItemCell[1]/Select"));
    EXPECT_THAT(Reads("OrnInfo/NameText"), HasSubstr("旧草环"));
    EXPECT_EQ(Reads("NowObj"), "防御 5") << "and no line of the former ornament";
    EXPECT_EQ(Reads("NewObj"), "防御 8");

    Click(NodeAt("Ornaments/7"));
    EXPECT_TRUE(Sees("Ornaments/7/Select"));
    EXPECT_FALSE(Sees("OrnamentList/ItemCell[2]/Select"));
}

TEST_F(Ornaments, ArePutOnFromTheirTip) {
    Open<EquipMentWnd_Ornaments>();
    OpenTip("OrnamentList/ItemCell[1]", "EquipBtn");
    EXPECT_THAT(Reads("Tips_EquipWnd/Equip/NameText"), HasSubstr("旧木坠"));
    EXPECT_THAT(Reads("Tips_EquipWnd/ComparedEquip"), HasSubstr("90")) << "the worn pendant";
    Click(NodeAt("Tips_EquipWnd/Equip/EquipBtn"));
    EXPECT_EQ(Asked<C2L_BagTakeOnEquip>().SrcIdx, 3) << "at once: it has a level of its own, and inherits none";
}

TEST_F(Ornaments, AreTakenOffFromTheirTip) {
    Open<EquipMentWnd_Ornaments>();
    EXPECT_THAT(Reads("OrnInfo/TargetItem"), HasSubstr("+15"));
    OpenTip("Ornaments/7", "RemoveBtn");
    EXPECT_FALSE(Sees("Tips_EquipWnd/Equip/EquipBtn") || Sees("Tips_EquipWnd/ComparedEquip"));
    Click(NodeAt("Tips_EquipWnd/Equip/RemoveBtn"));
    EXPECT_EQ(Asked<C2L_BagTakeOffEquip>().SrcIdx, 7);
    Update({::Slot(7)}, BagTag::Equipbar);
    Frame();
    EXPECT_TRUE(Sees("Ornaments/7/PartName"));
    EXPECT_TRUE(Sees("OrnamentList/ItemCell[1]/Select")) << "one from the bag is shown now";
    Whole(BagTag::Box, 40, {::Slot(5, Equipment(kHat, 3))});
    Frame();
    EXPECT_EQ(Reads("NoOrnTips"), "还没有饰品");
    EXPECT_FALSE(Sees("OrnInfo"));
}

TEST_F(Ornaments, EatOneItemAtATouch) {
    Open<EquipMentWnd_Ornaments>();
    Click(NodeAt("OrnamentList/ItemCell[2]"));
    EXPECT_FALSE(Sees("NoOrnTips"));
    Click(NodeAt("Button_AddItem"));
    EXPECT_EQ(Pictures(NodeAt("Items/FodderItem[1]"), "Image_Icon"), "jade_1");
    EXPECT_EQ(Pictures(NodeAt("Items/FodderItem[2]"), "Image_Icon"), "-jade_2");
    Click(NodeAt("Items/FodderItem[1]"));
    const auto request = Asked<C2L_OrnamentIntensify>();
    ASSERT_EQ(request.CostItem.size(), 1u);
    EXPECT_EQ(std::tuple(request.SrcIdx, request.CostItem[0]->ItemId, request.CostItem[0]->Num),
              std::tuple(4, kJade, 1));
    Update({::Slot(10, Piece(kJade), 1)});
    Say<L2C_OrnamentIntensify>();
    Tips();
    Click(NodeAt("Items/FodderItem[2]"));
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("润玉")));
    Click(NodeAt("Function/Tab[2]"));
    EXPECT_FALSE(Sees("AddMaterial")) << "washing needs no food";
}

// The player is asked before a strengthened piece is eaten. Locked pieces and the ornament itself cannot be picked.
TEST_F(Ornaments, DoNotEatEverything) {
    auto locked = Equipment(kScarf, 0), strengthened = Equipment(kScarf, 0);
    locked->IsLock = true;
    strengthened->EquipData->Slv = 4;
    Whole(BagTag::Box, 40, {::Slot(3, locked), ::Slot(4, strengthened), ::Slot(5, Ornament(kRing, 1, {}))});
    Open<EquipMentWnd_Ornaments>();
    Click(NodeAt("OrnamentList/ItemCell[1]"));
    Click(NodeAt("Button_AddItem"));
    Click(NodeAt("AddMaterial/Tab/Tab[2]"));
    Click(NodeAt("Equips/FodderItem[1]"));
    EXPECT_THAT(Tips(), ElementsAre("该物品已锁定！"));
    Click(NodeAt("Equips/FodderItem[3]"));
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "it would eat itself";
    EXPECT_FALSE(Sees("Equips/FodderItem/Select"));
    Click(NodeAt("Quality/Quality0"));
    EXPECT_TRUE(Sees("Equips/FodderItem[2]/Select") && !Sees("Equips/FodderItem[1]/Select"));
    Click(NodeAt("Button_Intensify"));
    SayYes();
    const auto request = Asked<C2L_OrnamentIntensify>();
    ASSERT_EQ(request.CostEquip.size(), 1u);
    EXPECT_EQ(request.CostEquip[0]->SrcIdx, 4);
}

TEST_F(Ornaments, EatThePiecesThatArePicked) {
    auto ring = Ornament(kRing, 1, {{kDefence, 5}});
    ring->OrnamentData->Exp = 60;
    Update({::Slot(4, ring)});
    Open<EquipMentWnd_Ornaments>();
    Click(NodeAt("OrnamentList/ItemCell[2]"));
    Click(NodeAt("Button_AddItem"));
    EXPECT_FALSE(Sees("SelectEquip") || Sees("Button_AddItem"));
    EXPECT_THAT(Reads("Items/FodderItem[1]"), AllOf(HasSubstr("碎玉"), HasSubstr("+50"), HasSubstr("2")));
    Click(NodeAt("AddMaterial/Tab/Tab[2]"));
    EXPECT_FALSE(Sees("AddMaterial/Items"));
    EXPECT_THAT(Reads("Equips/FodderItem[1]"), AllOf(HasSubstr("驿卒布巾"), HasSubstr("+6")))
        << "the plainest pieces come first";
    EXPECT_EQ(Reads("Text_Exp"), "60/80");
    const auto picked = [] {
        std::string marks;
        for (const char* piece : {"[1]", "[2]", "[4]"})  // the third is the ring itself
            marks += Sees("Equips/FodderItem" + std::string(piece) + "/Select") ? "x" : "-";
        return marks;
    };
    Click(NodeAt("Quality/Quality0"));
    EXPECT_EQ(picked(), "xx-");
    Click(NodeAt("Quality/Quality1"));
    EXPECT_EQ(picked(), "xxx");
    EXPECT_EQ(Reads("Text_Exp"), "84/80");
    EXPECT_THAT(Reads("OrnInfo/NameText"), HasSubstr("+1")) << "the level that the food would give";
    EXPECT_THAT(Looks("Preview"), HasSubstr("100%"));
    Click(NodeAt("Quality/Quality1"));
    EXPECT_EQ(picked(), "xx-") << "the other quality's pieces stay picked";
    EXPECT_EQ(Reads("Text_Exp"), "72/80");
    EXPECT_THAT(Reads("OrnInfo/NameText"), Not(HasSubstr("+")));
    EXPECT_THAT(Looks("Preview"), HasSubstr("90%"));
    Click(NodeAt("Button_Intensify"));
    const auto request = Asked<C2L_OrnamentIntensify>();
    EXPECT_EQ(std::pair(request.BagTag, request.SrcIdx), std::pair(BagTag::Box, 4));
    std::vector<int> eaten;
    for (const auto& one : request.CostEquip) eaten.push_back(one->SrcIdx);
    EXPECT_THAT(eaten, ElementsAre(6, 8));
    Update({::Slot(4, Ornament(kRing, 1, {{kDefence, 5}})), ::Slot(6), ::Slot(8)});
    Say<L2C_OrnamentIntensify>();
    EXPECT_TRUE(Sees("EffectRoot/E_ui_ornament_feed"));
    Frame();
    EXPECT_FALSE(Sees("Quality/Quality0/Checkmark") || Sees("Equips/FodderItem/Select"));

    Click(NodeAt("Button_Return"));
    EXPECT_TRUE(Sees("OrnamentList") && Sees("Button_AddItem"));
    EXPECT_FALSE(Sees("AddMaterial"));
}

// The materials lie where the ornaments stand: they go when the player looks at a follower's ornaments.
TEST_F(Ornaments, OfAnotherOwnerHideTheMaterials) {
    Say<L2C_RetinueListInfoCommand>([](auto& reply) {
        reply.RetinueList = {Follower(8, 2001, 34)};
        reply.RetinueList[0]->Slot = {::Slot(8, Ornament(kRing, 3, {{kDefence, 44}}, 2))};
    });
    Open<EquipMentWnd_Ornaments>();
    Click(NodeAt("OrnamentList/ItemCell[2]"));
    Click(NodeAt("Button_AddItem"));
    Click(NodeAt("Owners/OwnerCell[2]"));
    EXPECT_TRUE(Sees("Ornaments/7/PartName") && !Sees("Ornaments/8/PartName") && !Sees("AddMaterial"));
    EXPECT_TRUE(Sees("OrnamentList/ItemCell[2]/Select")) << "the ring from the bag stays chosen";
    Click(NodeAt("Ornaments/8"));
    EXPECT_EQ(Reads("NowObj"), "防御 44");
    OpenTip("Ornaments/8", "RemoveBtn");
    Click(NodeAt("Tips_EquipWnd/Equip/RemoveBtn"));
    const auto request = Asked<C2L_RetinueTakeOffEquipCommand>();
    EXPECT_EQ(std::pair(request.RId, request.SrcIdx), std::pair(int64_t{8}, 8));
    Click(NodeAt("Owners/OwnerCell[1]"));
    EXPECT_EQ(Reads("NowObj"), "生命 90") << "the follower's ring is no longer chosen";
}

TEST_F(Ornaments, AreWashedForTheirPrice) {
    Open<EquipMentWnd_Ornaments>();
    Click(NodeAt("OrnamentList/ItemCell[1]"));
    Click(NodeAt("Function/Tab[2]"));
    EXPECT_EQ(Reads("NewCaption"), "洗练结果");
    EXPECT_EQ(Reads("NewObj"), "??? ???");
    EXPECT_EQ(Reads("WashBtn/Cost/Num"), "9/2");
    EXPECT_TRUE(Sees("Button_BatchChange") && !Sees("Button_Keep") && !Sees("IntensifyBtn"));
    Click(NodeAt("Button_Change"));
    EXPECT_EQ(Asked<C2L_OrnamentWash>().SrcIdx, 3);
    auto washed = Ornament(kPendant, 2, {{kLife, 100}, {kDefence, 7}}, 1);
    Fill(washed->OrnamentData->NAttr, {{kLife, 55}, {kLife, 66}});
    Update({::Slot(3, washed), ::Slot(9, Piece(kWhetstone), 1)});
    Say<L2C_OrnamentWash>();
    EXPECT_EQ(Reads("NewObj"), "生命 55 生命 66");
    EXPECT_TRUE(Sees("NewObj/E_ui_wash"));
    EXPECT_EQ(Reads("NowObj"), "生命 100 防御 7");
    EXPECT_TRUE(Sees("Button_Keep") && !Sees("Button_BatchChange"));
    EXPECT_THAT(Reads("WashBtn/Cost/Num"), HasSubstr("1</color>/2"));
    Tips();
    Click(NodeAt("Button_Change"));
    EXPECT_EQ(Tips().size(), 1u) << "too few whetstones";
    for (int press = 0; press < 2; ++press) {
        Click(NodeAt("Button_Keep"));
        SayYes();
    }
    const auto kept = Asked<C2L_OrnamentWashSave>();
    EXPECT_EQ(std::pair(kept.SrcIdx, kept.IsSave), std::pair(3, true));
    EXPECT_THAT(Unread(), testing::IsEmpty()) << "the answer is due";
    Click(NodeAt("OrnamentList/ItemCell[2]"));
    EXPECT_EQ(Reads("NewObj"), "???");
    EXPECT_EQ(Reads("WashBtn/Cost/Num"), "1/1");
    EXPECT_FALSE(Sees("Button_Keep"));
    Click(NodeAt("Function/Tab[1]"));
    EXPECT_EQ(Reads("NewCaption"), "下一级");
    EXPECT_FALSE(Sees("WashBtn"));
}

// The changed ornament is the only answer to keeping what it was washed to. Other news must not pass for that answer.
TEST_F(Ornaments, KeepTheirNewLinesOnce) {
    constexpr int64_t kFollower = 8;
    Say<L2C_RetinueListInfoCommand>([](auto& reply) {
        reply.RetinueList = {Follower(kFollower, 2001, 34), Follower(9, 2002, 34)};
        reply.RetinueList[0]->Slot = {::Slot(8, Ornament(kRing, 3, {{kDefence, 44}}, 2))};
    });
    const auto wears = [](int64_t follower, int part) {
        Say<L2C_RetinueListUpdateCommand>([=](auto& update) {
            update.Rltype = Msg::RListType::UpdateEquip;
            update.RId = follower;
            update.Slot = ::Slot(part, Ornament(kRing, 3, {{kDefence, 50}}, 2));
        });
    };
    const auto isSent = [this](const PiecePlace& ornament) {
        Game::Get<EquipController>().ReqOrnamentWashSave(ornament, true);
        return !Unread().empty();
    };
    const PiecePlace inBag{BagTag::Box, 3}, ofFollower{kWornByFollower, 8, kFollower};
    for (const PiecePlace& ornament : {inBag, ofFollower}) {
        EXPECT_TRUE(isSent(ornament));
        Update({::Slot(9, Piece(kWhetstone), ornament == inBag ? 10 : 11)});
        wears(9, 8);
        wears(kFollower, 7);
        EXPECT_FALSE(isSent(ornament));
        Say<C2L_RspBagUpdateCommand>([](auto& refusal) { refusal.RetCode = 1; });
        EXPECT_TRUE(isSent(ornament));
        ornament == inBag ? Update({::Slot(3, Ornament(kPendant, 2, {{kLife, 55}}, 1))}) : wears(kFollower, 8);
        EXPECT_TRUE(isSent(ornament));
        Update({});
    }
}

TEST_F(Ornaments, OfferSeveralResultsAtOnce) {
    Open<BatchChangeWnd_Ornaments>(PiecePlace{BagTag::Equipbar, 7, 0}, EquipOwner::kPlayer);
    const auto answer = [](BagTag bag, int index, Msg::OrnamentWashBatchType type, int results,
                           const std::vector<bool>& locks) {
        Say<L2C_OrnamentBatchWash>([&](auto& reply) {
            reply.Type = type;
            reply.BagTag = bag;
            reply.SrcIdx = index;
            reply.Lock = locks;
            for (int result = 0; result < results; ++result)
                Fill(Records::Add(reply.BAttr).NAttr, {{kLife, 10 + result}, {kDefence, 20 + result}});
        });
        for (int frame = 0; frame < 4; ++frame) Frame();
    };
    using enum Msg::OrnamentWashBatchType;
    EXPECT_EQ(Asked<C2L_OrnamentBatchWash>().Type, Info);
    answer(BagTag::Equipbar, 7, Info, 0, {});
    EXPECT_THAT(Reads("Bg/NameText"), HasSubstr("+15"));
    EXPECT_TRUE(Sees("EquipElem/ItemCell[1]/Worn") && Sees("EquipElem/ItemCell[1]/Select"));
    EXPECT_FALSE(Sees("EquipElem/ItemCell[2]/Worn"));

    Click(NodeAt("EquipElem/ItemCell[2]"));
    EXPECT_EQ(Asked<C2L_OrnamentBatchWash>().SrcIdx, 3);
    answer(BagTag::Box, 3, Info, 0, {true, false});
    EXPECT_TRUE(Sees("EquipElem/ItemCell[2]/Select") && !Sees("EquipElem/ItemCell[1]/Select"));
    EXPECT_EQ(Reads("Bg/NowObj"), "生命 100 防御 7");
    EXPECT_TRUE(Sees("NowObj/Line[1]/LockOn") && !Sees("NowObj/Line[2]/LockOn"));
    EXPECT_TRUE(!Sees("NowObj/Line[1]/Unlock") && Sees("NowObj/Line[2]/Unlock"));
    EXPECT_THAT(Reads("Bg/Item"), HasSubstr("+1"));
    EXPECT_EQ(Reads("Cost/Num"), "<color=#E37C6B>9</color>/20");
    EXPECT_TRUE(Sees("NoResult"));

    // A locked line can be unlocked.
    Click(NodeAt("NowObj/Line[1]"));
    SayYes();
    const auto unlock = Asked<C2L_OrnamentBatchWash>();
    EXPECT_EQ(std::tuple(unlock.Type, unlock.LAttrIdx, unlock.IsLock), std::tuple(Lock, 0, false));
    answer(BagTag::Box, 3, Lock, 0, {});
    EXPECT_FALSE(Sees("NowObj/Line[1]/LockOn"));
    EXPECT_EQ(Reads("Cost/Num"), "<color=#E37C6B>9</color>/10");

    Update({::Slot(9, Piece(kWhetstone), 50)});
    Click(NodeAt("NowObj/Line[1]"));
    SayYes();
    EXPECT_EQ(Asked<C2L_OrnamentBatchWash>().Type, Lock);
    Click(NodeAt("Button_BatchChange"));
    SayYes();
    EXPECT_EQ(Asked<C2L_OrnamentBatchWash>().Type, Wash);
    answer(BagTag::Box, 3, Lock, 0, {});
    Click(NodeAt("Button_BatchChange"));
    SayYes();
    EXPECT_THAT(Unread(), testing::IsEmpty()) << "only the lock was answered";
    answer(BagTag::Box, 3, Wash, 3, {});
    EXPECT_FALSE(Sees("NoResult"));
    EXPECT_EQ(Reads("AtrriPart2/NewObj[2]"), "生命 11 防御 21");
    EXPECT_TRUE(Sees("AtrriPart2/NewObj[2]/E_ui_wash_batch"));
    EXPECT_THAT(Looks("Button_Replace"), HasSubstr("grey"));
    Click(NodeAt("AtrriPart2/NewObj[2]"));
    EXPECT_THAT(Looks("Button_Replace"), Not(HasSubstr("grey")));
    EXPECT_TRUE(Sees("AtrriPart2/NewObj[2]/Select"));
    answer(BagTag::Box, 3, Lock, 3, {});
    EXPECT_FALSE(Sees("AtrriPart2/Select")) << "no result is chosen any longer";
    EXPECT_THAT(Looks("Button_Replace"), HasSubstr("grey"));
    Click(NodeAt("AtrriPart2/NewObj[3]"));
    Click(NodeAt("Button_Replace"));
    SayYes();
    const auto save = Asked<C2L_OrnamentBatchWash>();
    EXPECT_EQ(std::tuple(save.Type, save.SrcIdx, save.BAttrIdx), std::tuple(Save, 3, 2));

    // Another ornament has no results yet, and one line.
    Click(NodeAt("EquipElem/ItemCell[3]"));
    EXPECT_THAT(Reads("Bg/NameText"), HasSubstr("旧草环"));
    EXPECT_EQ(Reads("Bg/NowObj"), "防御 5");
    EXPECT_TRUE(Sees("NoResult"));
    EXPECT_FALSE(Sees("AtrriPart2/NewObj"));
}

}  // namespace

}  // namespace VurHotfixRunTime
