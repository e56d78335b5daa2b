// Tests what the smith's pages for strengthening, gems and sockets show, and that it follows what the player touches.
#include "features/Followers.h"
#include "features/equipment/Pieces.h"
#include "features/equipment/smithy/EquipMentForgingWnd.h"
#include "features/equipment/smithy/EquipMentMosaic.h"
#include "features/equipment/smithy/EquipMentWnd_Recast.h"
#include "features/equipment/tips/Tips_EquipWnd.h"
#include "protocol/TaskCommands.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int kHat = 202300, kCoat = 203300, kBow = 201206;  // the bow is for another class
constexpr int kCrown = 202400;                               // needs level 50
constexpr int kGarnet = 111021, kWind = 111101;              // gems of the kinds 1 and 5
constexpr int kCopper = 101001, kIron = 109001, kScraps = 109201;

class SmithPages : public EquipmentFixture {
protected:
    void SetUp() override {
        EquipmentFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Own(kCopper, 90'000);
        Say<L2C_RetinueListInfoCommand>([](auto& reply) {
            reply.RetinueList = {Follower(8, 2001, 34)};
            reply.RetinueList[0]->Slot = {::Slot(1, Made(kHat, 2, {{kLife, 44}}))};
        });
    }
    // Opens the page for strengthening. Four pieces lie in the bag, and the player wears a hat.
    static void OpenForging() {
        Whole(BagTag::Box, 40,
              {::Slot(3, Made(kBow, 3, {{kLife, 1}})), ::Slot(4, Made(kHat, 3, {{kLife, 90}, {kDefence, 7}}, 2)),
               ::Slot(5, Made(kCrown, 3, {{kLife, 200}}, 20)), ::Slot(6, Made(kCoat, 2, {{kLife, 80}}, 6))});
        Whole(BagTag::Equipbar, 10, {::Slot(1, Made(kHat, 2, {{kLife, 60}}, 1))});
        Open<EquipMentForgingWnd>();
    }
    // Opens the page for gems. The player wears a hat with two empty sockets, and a coat whose only socket is full.
    static EquipMentMosaic* OpenGems() {
        auto hat = Made(kHat, 2, {{kLife, 60}});
        Fill(hat->EquipData->ExtraAttr, {{kDefence, 9}});
        for (const int kind : {1, 5}) Records::Add(hat->EquipData->GemInfo).GemType = kind;
        Whole(BagTag::Equipbar, 10, {::Slot(1, hat), ::Slot(2, Coat(kWind + 1))});
        Say<L2C_RspSysItemPack>([](auto& reply) {
            reply.Slot = {SysSlot(7, Piece(kGarnet), 3), SysSlot(8, Piece(kWind), 2)};
        });
        return Open<EquipMentMosaic>();
    }
    // Returns a coat with this gem in its only socket; 0 leaves the socket empty.
    static std::shared_ptr<Msg::Item> Coat(int gem) {
        auto coat = Made(kCoat, 2, {{kLife, 70}});
        Msg::GemInfo& socket = Records::Add(coat->EquipData->GemInfo);
        socket.GemType = 5;
        socket.GemId = gem;
        return coat;
    }
    // Tries the first of the listed gems in the chosen piece.
    static void TryGem() {
        Click(NodeAt("Gems/ItemCell[1]"));
        Await("MosaiclBtn");
        Click(NodeAt("MosaiclBtn"));
    }
};

TEST_F(SmithPages, StrengthenWhatLiesInTheBag) {
    OpenForging();
    // The crown stands first, but the player cannot wear it yet. The best piece that he can wear is chosen.
    EXPECT_TRUE(Sees("EquipElem/ItemCell[2]/Select") && !Sees("EquipElem/ItemCell[1]/Select"));
    EXPECT_THAT(Reads("Item_InfoText"), HasSubstr("灯市纱冠"));
    EXPECT_EQ(Reads("FightingText"), "战力 114");
    EXPECT_EQ(Reads("Lines"), "生命 90 93 防御 7 10");
    EXPECT_TRUE(Sees("Owners/OwnerCell[1]/Select") && Sees("Owners/OwnerCell[1]/Bag") && !Sees("PlayerInfo"));
    EXPECT_TRUE(Sees("Owners/OwnerCell[4]/Add") && !Sees("Owners/OwnerCell[4]/Bag"));

    Click(NodeAt("EquipElem/ItemCell[1]"));
    EXPECT_TRUE(Sees("EquipElem/ItemCell[1]/Select") && !Sees("EquipElem/ItemCell[2]/Select"));
    EXPECT_EQ(Reads("Lines"), "生命 200") << "the crown has the highest level";
    EXPECT_FALSE(Sees("Lines/Line/Arrow"));
    EXPECT_FALSE(Sees("ForgingItem/Btn") || Sees("Costs/Copper"));
    EXPECT_THAT(Reads("Caption"), HasSubstr("最高"));

    Click(NodeAt("EquipElem/ItemCell[4]"));
    EXPECT_EQ(Reads("Lines"), "生命 80 83");
    EXPECT_TRUE(Sees("Lines/Line/Arrow"));
    EXPECT_THAT(Reads("Caption"), HasSubstr("强化后"));
    EXPECT_TRUE(Sees("Costs/Copper") && Sees("Costs/Material"));
    EXPECT_THAT(Reads("Costs/Material/Num"), HasSubstr("0</color>/"));
    EXPECT_THAT(Reads("ForgingItem/EquipItem"), HasSubstr("+6"));
    Click(NodeAt("ForgingItem/EquipItem"));
    Await("Tips_EquipWnd/Equip");
    EXPECT_THAT(Reads("Tips_EquipWnd/Equip"), HasSubstr("灯市锦袍"));
    Game::WindowsMgr().CloseWindow<Tips_EquipWnd>();

    // He is asked whether he means the bow, which is for another class.
    Click(NodeAt("EquipElem/ItemCell[3]"));
    Click(NodeAt("ForgingItem/Btn"));
    SayYes();
    EXPECT_EQ(Asked<C2L_EquipIntensify>().SrcIdx, 3);
}

// Beside a worn piece stand all pieces for the same part of the body, strengthened ones too.
TEST_F(SmithPages, StrengthenWhatIsWorn) {
    OpenForging();
    Click(NodeAt("Owners/OwnerCell[2]"));
    Frame();
    EXPECT_TRUE(Sees("PlayerInfo") && Sees("EquipList/1") && !Sees("ForgingItem/EquipItem"));
    EXPECT_THAT(Reads("EquipElem/ItemCell[1]"), HasSubstr("+20"));
    EXPECT_THAT(Reads("EquipElem/ItemCell[2]"), HasSubstr("+2"));
    EXPECT_EQ(Pictures(NodeAt("EquipElem/ItemCell[3]")), "box") << "no third one";
    EXPECT_EQ(Reads("EquipList/5/PartName") + Reads("EquipList/6/PartName"), "裤子鞋子");
    Click(NodeAt("EquipElem/ItemCell[2]"));
    Await("Tips_EquipWnd/ComparedEquip");
    EXPECT_THAT(Reads("Tips_EquipWnd/ComparedEquip"), HasSubstr("60"));
    EXPECT_THAT(Reads("Tips_EquipWnd/Equip"), HasSubstr("90"));
    Game::WindowsMgr().CloseWindow<Tips_EquipWnd>();
    Click(NodeAt("ForgingItem/Btn"));
    const auto request = Asked<C2L_EquipIntensify>();
    EXPECT_EQ(std::pair(request.BagTag, request.SrcIdx), std::pair(BagTag::Equipbar, 1));
    Say<L2C_EquipIntensify>([](auto& reply) { reply.Success = 1; });
    EXPECT_TRUE(Sees("EquipList/2/E_ui_cell_flash"));
    Update({::Slot(1, Made(kHat, 2, {{kLife, 63}}, 2))}, BagTag::Equipbar);
    Frame();
    EXPECT_EQ(Reads("Lines") + " " + Reads("FightingText"), "生命 63 66 战力 114");
    EXPECT_EQ(Reads("EquipList/2/ForgingText"), "+2");

    // Followers have no weapon.
    Click(NodeAt("Owners/OwnerCell[3]"));
    Frame();
    EXPECT_EQ(Reads("Lines"), "生命 44 47");
    EXPECT_FALSE(Sees("EquipList/1"));

    // The way to further followers leaves the page as it is.
    Click(NodeAt("Owners/OwnerCell[4]"));
    Await("BuildingWnd/Button_Close");
    Click(NodeAt("BuildingWnd/Button_Close"));
    EXPECT_TRUE(Sees("Owners/OwnerCell[3]/Select") && !Sees("Owners/OwnerCell[4]/Select"));
}

// A dark-golden piece tells its special effect at this level and at the next one. Its material is not for sale.
TEST_F(SmithPages, StrengthenDarkGoldenPiecesAndNoOrnaments) {
    constexpr int kBell = 210150, kPendant = 220701;
    Whole(BagTag::Box, 40, {::Slot(3, Made(kBell, 5, {{kLife, 70}}, 2)), ::Slot(4, Made(kHat, 3, {{kLife, 90}}))});
    Whole(BagTag::Equipbar, 10, {::Slot(1, Made(kBell, 5, {})), ::Slot(7, Ornament(kPendant, 2, {}, 3))});
    Enter(60);
    Open<EquipMentForgingWnd>();
    EXPECT_TRUE(Sees("ForgingItem/EquipItem") && !Sees("EquipList"));
    EXPECT_EQ(Reads("SpecialText"), "攻击时有9.9%的机会使目标眩晕1回合。 下一级：10.35%");
    Click(NodeAt("ForgingItem/Btn"));
    EXPECT_THAT(Tips(), ElementsAre("强化材料不足！"));
    Click(NodeAt("EquipElem/ItemCell[2]"));
    EXPECT_FALSE(Sees("SpecialText") || Sees("OrnamentText"));

    Click(NodeAt("Owners/OwnerCell[2]"));
    Frame();
    Click(NodeAt("EquipList/7"));
    Frame();
    EXPECT_EQ(Reads("OrnamentText"), "饰品有专门的页签来强化");
    EXPECT_FALSE(Sees("ForgingInfo"));
}

TEST_F(SmithPages, TryGemsInTheChosenPiece) {
    OpenGems();
    EXPECT_THAT(Reads("MosaicItem/Item_InfoText"), HasSubstr("灯市纱冠"));
    EXPECT_EQ(Reads("BaseAttri"), "生命 60");
    EXPECT_EQ(Reads("ExtraAttri"), "防御 9");
    EXPECT_THAT(Reads("Gem_1"), AllOf(HasSubstr("空孔"), HasSubstr("生命")));
    EXPECT_THAT(Reads("Gem_2"), AllOf(HasSubstr("空孔"), HasSubstr("速度")));
    EXPECT_FALSE(Sees("Gem_3") || Sees("MosaicBtn"));
    EXPECT_EQ(Reads("TipsText"), "请选择宝石进行镶嵌");

    Click(NodeAt("Gem_2"));  // lists the gems that fit it
    TryGem();
    EXPECT_THAT(Reads("Gem_2"), HasSubstr("1级风信石"));
    EXPECT_TRUE(Sees("Gem_2/Cancel") && !Sees("Gem_1/Cancel") && Sees("MosaicBtn") && !Sees("TipsText"));
    EXPECT_TRUE(Sees("Gems/ItemCell[1]/Select"));
    EXPECT_EQ(Pictures(NodeAt("Gem_2/GemIcon")), "gem_5_1");
    Click(NodeAt("Gem_2/Cancel"));
    EXPECT_FALSE(Sees("Gem_2/Cancel") || Sees("MosaicBtn") || Sees("Gems/ItemCell/Select"));
    EXPECT_EQ(Pictures(NodeAt("Gem_2/GemIcon")), "gem_hole_5");
    TryGem();

    // What was tried in the hat is not tried in the coat.
    Click(NodeAt("EquipList/3"));
    EXPECT_TRUE(Sees("EquipList/3/Select") && !Sees("EquipList/2/Select"));
    EXPECT_EQ(Reads("BaseAttri"), "生命 70");
    EXPECT_FALSE(Sees("ExtraAttri/Line") || Sees("Gem_2") || Sees("MosaicBtn") || Sees("Gems/ItemCell/Select"));
    EXPECT_THAT(Reads("Gem_1"), HasSubstr("2级风信石"));
    EXPECT_THAT(Reads("TipsText"), HasSubstr("全部镶满"));
    Click(NodeAt("EquipList/2"));
    EXPECT_FALSE(Sees("MosaicBtn"));
    EXPECT_THAT(Reads("Gem_2"), HasSubstr("空孔"));
}

// Taking a gem out has its price, and the page follows at once.
TEST_F(SmithPages, TakeGemsOutAndSetOthers) {
    OpenGems();
    Click(NodeAt("EquipList/3"));
    Click(NodeAt("Gem_1"));
    Await("UseBtn");
    Click(NodeAt("UseBtn"));
    EXPECT_THAT(SayYes(), AllOf(HasSubstr("400"), HasSubstr("2级风信石")));
    const auto request = Asked<C2L_EquipRemoveGem>();
    EXPECT_EQ(std::pair(request.SrcIdx, request.ToIdx), std::pair(2, 0));
    Update({::Slot(2, Coat(0))}, BagTag::Equipbar);
    Say<L2C_EquipRemoveGem>([](auto& reply) { reply.Success = 1; });
    EXPECT_THAT(Tips(), ElementsAre("宝石卸下成功！"));
    EXPECT_THAT(Reads("Gem_1"), HasSubstr("空孔"));

    TryGem();
    Click(NodeAt("MosaicBtn"));
    const auto set = Asked<C2L_EquipInlay>();
    EXPECT_EQ(std::pair(set.SrcIdx, set.InlayData.at(0)->GemIdx), std::pair(2, int64_t{8}));
    Say<L2C_EquipInlay>();
    EXPECT_THAT(Tips(), ElementsAre("宝石镶嵌成功！"));
    EXPECT_FALSE(Sees("MosaicBtn"));
    Say<L2C_GemSynthetic>();
    EXPECT_THAT(Tips(), ElementsAre("合成成功！"));
}

TEST_F(SmithPages, ForgetTriedGemsWhenThePageIsLeft) {
    auto* window = OpenGems();
    Click(NodeAt("Gem_2"));
    TryGem();
    EXPECT_TRUE(Sees("MosaicBtn"));
    window->Close();
    Open<EquipMentMosaic>();
    EXPECT_FALSE(Sees("MosaicBtn") || Sees("Gems/ItemCell/Select"));
    EXPECT_TRUE(Sees("Owners/OwnerCell[1]/Select") && Sees("EquipList/2/Select"));
}

TEST_F(SmithPages, ShowWhoIsHired) {
    OpenGems();
    Say<L2C_RetinueListUpdateCommand>([](auto& update) {
        update.Rltype = Msg::RListType::AddRetinue;
        update.RetinueData = Follower(9, 2002);
    });
    Frame();
    EXPECT_TRUE(Sees("Owners/OwnerCell[4]/Add")) << "below the new follower";
}

TEST_F(SmithPages, ResetAndPunchPieces) {
    auto full = Made(kCoat, 3, {});
    for (int socket = 0; socket < 3; ++socket) Records::Add(full->EquipData->GemInfo).GemType = 5;
    Whole(BagTag::Box, 40, {::Slot(3, Made(kHat, 3, {}, 2)), ::Slot(4, full), ::Slot(5, Piece(kIron), 90)});
    auto* window = Open<EquipMentWnd_Recast>();
    EXPECT_EQ(Reads("RecastPanel/TipsText"), "请先选择装备！");
    EXPECT_FALSE(Sees("RecastPanel/Cost") || Sees("RecastPanel/EquipItem"));
    Click(NodeAt("Pieces/ItemCell[1]"));
    EXPECT_EQ(Reads("Btn"), "重置");
    EXPECT_TRUE(Sees("Caption") && Sees("Button_add") && !Sees("RecastPanel/TipsText"));
    EXPECT_EQ(Reads("RecastItem/Num"), "90/20");
    EXPECT_EQ(Reads("ReturnedItem"), "1488");
    EXPECT_TRUE(Sees("Pieces/ItemCell[1]/Select") && !Sees("Pieces/ItemCell[2]/Select"));
    EXPECT_THAT(Reads("RecastPanel/Item_InfoText"), HasSubstr("灯市纱冠"));
    Click(NodeAt("Function/Tab[2]"));
    EXPECT_EQ(Reads("Btn"), "打孔");
    EXPECT_EQ(Reads("RecastPanel/TipsText"), "打孔不会改变强化等级和属性");
    EXPECT_FALSE(Sees("Caption") || Sees("ReturnedItem"));
    EXPECT_EQ(Reads("RecastItem/Num"), "90/40");
    Click(NodeAt("Pieces/ItemCell[2]"));
    EXPECT_EQ(Reads("RecastPanel/TipsText"), "宝石孔已达上限，无法继续打孔");
    Click(NodeAt("Btn"));
    EXPECT_THAT(Tips(), ElementsAre("当前无法进行该操作！"));
    Click(NodeAt("Pieces/ItemCell[1]"));
    Click(NodeAt("Btn"));
    for (int frame = 0; frame < 12; ++frame) Frame(0.1f);
    EXPECT_EQ(Asked<C2L_BagEquipWash>().OptType, Msg::EquipWashType::WashTypePunching);
    Say<L2C_BagEquipWash>([](auto& reply) { reply.OptType = Msg::EquipWashType::WashTypePunching; });
    EXPECT_THAT(Tips(), ElementsAre("装备打孔成功！"));
    EXPECT_FALSE(Sees("RecastPanel/EquipItem") || Sees("Pieces/ItemCell/Select"));

    window->Close();
    Open<EquipMentWnd_Recast>();
    Click(NodeAt("Pieces/ItemCell[1]"));
    EXPECT_EQ(Reads("Btn"), "重置") << "the page opens on its first tab";
    Update({::Slot(5, Piece(kIron), 1)});
    Frame();
    Click(NodeAt("Btn"));
    EXPECT_THAT(Tips(), ElementsAre("所需材料不足！"));
}

TEST_F(SmithPages, MakeIronOfScraps) {
    Whole(BagTag::Box, 40, {::Slot(3, Made(kHat, 3, {}, 2)), ::Slot(6, Piece(kScraps), 25)});
    Open<EquipMentWnd_Recast>();
    Click(NodeAt("Pieces/ItemCell[1]"));
    Click(NodeAt("Button_add"));
    Await("ItemSynthesisWnd/Button_Mid");
    EXPECT_EQ(Reads("ItemSynthesisWnd/Num"), "25/10");
    Click(NodeAt("ItemSynthesisWnd/Button_Mid"));
    const auto made = Asked<C2L_BagChipMixed>();
    EXPECT_EQ(std::pair(made.ItemId, made.Count), std::pair(kScraps, 1));
    Update({::Slot(6, Piece(kScraps), 15)});
    Say<L2C_BagChipMixed>();
    EXPECT_THAT(Tips(), ElementsAre("合成成功！"));
    EXPECT_EQ(Reads("ItemSynthesisWnd/Num"), "15/10");
    EXPECT_THAT(Reads("ItemSynthesisWnd/Item"), HasSubstr("铁屑"));
    Update({::Slot(6, Piece(kScraps), 35)});
    Frame();
    Click(NodeAt("ItemSynthesisWnd/Button_Cancel"));
    EXPECT_EQ(Asked<C2L_BagChipMixed>().Count, 3) << "as often as possible";
    Say<L2C_BagChipMixed>([](auto& reply) { reply.RetCode = 7; });
    Update({::Slot(6, Piece(kScraps), 5)});
    Frame();
    Tips();
    Click(NodeAt("ItemSynthesisWnd/Button_Cancel"));
    EXPECT_THAT(Tips(), ElementsAre("所需材料不足！"));
}

}  // namespace

}  // namespace VurHotfixRunTime
