// Tests what the smith's pages for strengthening, gems and sockets show, and that it follows what the player touches.
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/character/CharacterDataController.h"
#include "features/equipment/smithy/EquipMentForgingWnd.h"
#include "features/equipment/smithy/EquipMentMosaic.h"
#include "features/equipment/smithy/EquipMentWnd_Recast.h"
#include "features/equipment/tips/Tips_EquipWnd.h"
#include "framework/Records.h"
#include "protocol/TaskCommands.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr int kHat = 202300, kCoat = 203300, kBow = 201206;  // the bow is for another class
constexpr int kCrown = 202400;                               // needs level 50
constexpr int kCopper = 101001, kIron = 109001, kScraps = 109201;
constexpr int kLife = 0, kDefence = 8;  // attributes
using Lines = std::vector<std::pair<int, int>>;

class SmithPages : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Enter(35);
        Game::Get<CharacterDataController>().SetGuideFlag(-1);  // no guide covers the page
        Connect();
        Say<L2C_RspItemSysCountUpdate>([](auto& push) {
            push.ItemId = kCopper;
            push.Count = 90'000;
        });
        Say<L2C_RetinueListInfoCommand>([](auto& reply) {
            reply.RetinueList = {Follower(8, 2001, 34)};
            reply.RetinueList[0]->Slot = {::Slot(1, Made(kHat, 2, 0, {{kLife, 44}}))};
        });
    }
    static std::shared_ptr<Msg::Item> Made(int id, int quality, int level, const Lines& attributes) {
        auto item = Equipment(id, quality);
        item->EquipData->Slv = level;
        item->EquipData->InitFv = 100;
        item->EquipData->FightVal = 100 + 7 * level;
        Fill(item->EquipData->BaseAttr, attributes);
        return item;
    }
    static void Fill(std::vector<std::shared_ptr<Msg::EquipAttr>>& lines, const Lines& attributes) {
        for (const auto& [id, value] : attributes) {
            Msg::EquipAttr& line = Records::Add(lines);
            line.Id = id;
            line.Value = value;
            line.NextValue = value + 3;
        }
    }
    static MessageBoxWnd* Question() {
        auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        const bool isOpen = question && Until([&] { return question->IsVisible() && !question->IsLoading(); });
        return isOpen ? question : nullptr;
    }
};

TEST_F(SmithPages, StrengthenWhatIsChosen) {
    Whole(BagTag::Box, 40,
          {::Slot(3, Made(kBow, 3, 0, {{kLife, 1}})), ::Slot(4, Made(kHat, 3, 2, {{kLife, 90}, {kDefence, 7}})),
           ::Slot(5, Made(kCrown, 3, 20, {{kLife, 200}})), ::Slot(6, Made(kCoat, 2, 6, {{kLife, 80}}))});
    Whole(BagTag::Equipbar, 10, {::Slot(1, Made(kHat, 2, 1, {{kLife, 60}}))});
    Open<EquipMentForgingWnd>();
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
    ASSERT_TRUE(Until([] { return Sees("Tips_EquipWnd/Equip"); }));
    for (int frame = 0; frame < 8; ++frame) Frame(0.1f);
    EXPECT_THAT(Reads("Tips_EquipWnd/Equip"), HasSubstr("灯市锦袍"));
    Game::WindowsMgr().CloseWindow<Tips_EquipWnd>();

    // He is asked whether he means the bow, which is for another class.
    Click(NodeAt("EquipElem/ItemCell[3]"));
    Click(NodeAt("ForgingItem/Btn"));
    ASSERT_TRUE(Question());
    Question()->OnConfirm();
    EXPECT_EQ(Asked<C2L_EquipIntensify>().SrcIdx, 3);
    Say<L2C_EquipIntensify>([](auto& reply) { reply.RetCode = 7; });

    // Beside a worn piece stand all pieces for the same part of the body, strengthened ones too.
    Click(NodeAt("Owners/OwnerCell[2]"));
    Frame();
    EXPECT_TRUE(Sees("PlayerInfo") && Sees("EquipList/1") && !Sees("ForgingItem/EquipItem"));
    EXPECT_THAT(Reads("EquipElem/ItemCell[1]"), HasSubstr("+20"));
    EXPECT_THAT(Reads("EquipElem/ItemCell[2]"), HasSubstr("+2"));
    EXPECT_EQ(Looks("EquipElem/ItemCell[3]"), Looks("EquipElem/ItemCell[4]")) << "no third one";
    EXPECT_EQ(Reads("EquipList/5/PartName") + Reads("EquipList/6/PartName"), "裤子鞋子");
    Click(NodeAt("EquipElem/ItemCell[2]"));
    ASSERT_TRUE(Until([] { return Sees("Tips_EquipWnd/ComparedEquip"); }));
    EXPECT_THAT(Reads("Tips_EquipWnd/ComparedEquip"), HasSubstr("60"));
    EXPECT_THAT(Reads("Tips_EquipWnd/Equip"), HasSubstr("90"));
    Game::WindowsMgr().CloseWindow<Tips_EquipWnd>();
    Click(NodeAt("ForgingItem/Btn"));
    const auto request = Asked<C2L_EquipIntensify>();
    EXPECT_EQ(std::pair(request.BagTag, request.SrcIdx), std::pair(BagTag::Equipbar, 1));
    Say<L2C_EquipIntensify>([](auto& reply) { reply.Success = 1; });
    EXPECT_TRUE(Sees("EquipList/2/E_ui_cell_flash"));
    Update({::Slot(1, Made(kHat, 2, 2, {{kLife, 63}}))}, BagTag::Equipbar);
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
    EXPECT_TRUE(Until([] { return Sees("BuildingWnd/Button_Close"); }));
    for (int frame = 0; frame < 8; ++frame) Frame(0.1f);
    Click(NodeAt("BuildingWnd/Button_Close"));
    EXPECT_TRUE(Sees("Owners/OwnerCell[3]/Select") && !Sees("Owners/OwnerCell[4]/Select"));
}

// A dark-golden piece tells its special effect at this level and at the next one. Its material is not for sale.
TEST_F(SmithPages, StrengthenDarkGoldenPiecesAndNoOrnaments) {
    constexpr int kBell = 210150, kPendant = 220701;
    auto pendant = Made(kPendant, 2, 3, {});
    pendant->OrnamentData = std::make_shared<Msg::OrnamentData>();
    Whole(BagTag::Box, 40, {::Slot(3, Made(kBell, 5, 2, {{kLife, 70}})), ::Slot(4, Made(kHat, 3, 0, {{kLife, 90}}))});
    Whole(BagTag::Equipbar, 10, {::Slot(1, Made(kBell, 5, 0, {})), ::Slot(7, pendant)});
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

TEST_F(SmithPages, SetGemsIntoTheChosenPiece) {
    constexpr int kGarnet = 111021, kWind = 111101;  // gems of the kinds 1 and 5
    auto hat = Made(kHat, 2, 0, {{kLife, 60}});
    Fill(hat->EquipData->ExtraAttr, {{kDefence, 9}});
    for (const int kind : {1, 5}) Records::Add(hat->EquipData->GemInfo).GemType = kind;
    auto coat = Made(kCoat, 2, 0, {{kLife, 70}});
    Records::Add(coat->EquipData->GemInfo).GemType = 5;
    coat->EquipData->GemInfo[0]->GemId = kWind + 1;
    Whole(BagTag::Equipbar, 10, {::Slot(1, hat), ::Slot(2, coat)});
    Say<L2C_RspSysItemPack>([](auto& reply) {
        reply.Slot = {SysSlot(7, Piece(kGarnet), 3), SysSlot(8, Piece(kWind), 2)};
    });
    auto* window = Open<EquipMentMosaic>();
    EXPECT_THAT(Reads("MosaicItem/Item_InfoText"), HasSubstr("灯市纱冠"));
    EXPECT_EQ(Reads("BaseAttri"), "生命 60");
    EXPECT_EQ(Reads("ExtraAttri"), "防御 9");
    EXPECT_THAT(Reads("Gem_1"), AllOf(HasSubstr("空孔"), HasSubstr("生命")));
    EXPECT_THAT(Reads("Gem_2"), AllOf(HasSubstr("空孔"), HasSubstr("速度")));
    EXPECT_FALSE(Sees("Gem_3") || Sees("MosaicBtn"));
    EXPECT_EQ(Reads("TipsText"), "请选择宝石进行镶嵌");

    const auto tryGem = [] {
        Click(NodeAt("Gems/ItemCell[1]"));
        ASSERT_TRUE(Until([] { return Sees("MosaiclBtn"); }));
        for (int frame = 0; frame < 8; ++frame) Frame(0.1f);
        Click(NodeAt("MosaiclBtn"));
    };
    Click(NodeAt("Gem_2"));  // lists the gems that fit it
    tryGem();
    EXPECT_THAT(Reads("Gem_2"), HasSubstr("1级风信石"));
    EXPECT_TRUE(Sees("Gem_2/Cancel") && !Sees("Gem_1/Cancel") && Sees("MosaicBtn") && !Sees("TipsText"));
    EXPECT_TRUE(Sees("Gems/ItemCell[1]/Select"));

    EXPECT_TRUE(Until([] { return Looks("Gem_2/GemIcon") == "gem_5_1"; }));
    Click(NodeAt("Gem_2/Cancel"));
    EXPECT_FALSE(Sees("Gem_2/Cancel") || Sees("MosaicBtn") || Sees("Gems/ItemCell/Select"));
    EXPECT_TRUE(Until([] { return Looks("Gem_2/GemIcon") == "gem_hole_5"; }));
    tryGem();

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

    // Taking a gem out has its price, and the page follows at once.
    Click(NodeAt("EquipList/3"));
    Click(NodeAt("Gem_1"));
    ASSERT_TRUE(Until([] { return Sees("UseBtn"); }));
    for (int frame = 0; frame < 8; ++frame) Frame(0.1f);
    Click(NodeAt("UseBtn"));
    ASSERT_TRUE(Question());
    EXPECT_THAT(TextOf(Question(), "Text_Content"), AllOf(HasSubstr("400"), HasSubstr("2级风信石")));
    Question()->OnConfirm();
    const auto request = Asked<C2L_EquipRemoveGem>();
    EXPECT_EQ(std::pair(request.SrcIdx, request.ToIdx), std::pair(2, 0));
    auto bare = Made(kCoat, 2, 0, {{kLife, 70}});
    Records::Add(bare->EquipData->GemInfo).GemType = 5;
    Update({::Slot(2, bare)}, BagTag::Equipbar);
    Say<L2C_EquipRemoveGem>([](auto& reply) { reply.Success = 1; });
    EXPECT_THAT(Tips(), ElementsAre("宝石卸下成功！"));
    EXPECT_THAT(Reads("Gem_1"), HasSubstr("空孔"));

    // The player sets one gem, and mixes others.
    tryGem();
    Click(NodeAt("MosaicBtn"));
    const auto set = Asked<C2L_EquipInlay>();
    EXPECT_EQ(std::pair(set.SrcIdx, set.InlayData.at(0)->GemIdx), std::pair(2, int64_t{8}));
    Say<L2C_EquipInlay>();
    EXPECT_THAT(Tips(), ElementsAre("宝石镶嵌成功！"));
    EXPECT_FALSE(Sees("MosaicBtn"));
    Say<L2C_GemSynthetic>();
    EXPECT_THAT(Tips(), ElementsAre("合成成功！"));

    // A gem that was tried when the page was left is tried no longer.
    tryGem();
    EXPECT_TRUE(Sees("MosaicBtn"));
    window->Close();
    Open<EquipMentMosaic>();
    EXPECT_FALSE(Sees("MosaicBtn") || Sees("Gems/ItemCell/Select"));
    EXPECT_TRUE(Sees("Owners/OwnerCell[1]/Select") && Sees("EquipList/2/Select"));
    Say<L2C_RetinueListUpdateCommand>([](auto& update) {
        update.Rltype = Msg::RListType::AddRetinue;
        update.RetinueData = Follower(9, 2002);
    });
    Frame();
    EXPECT_TRUE(Sees("Owners/OwnerCell[4]/Add")) << "below the new follower";
}

TEST_F(SmithPages, ResetAndPunchPieces) {
    auto full = Made(kCoat, 3, 0, {});
    for (int socket = 0; socket < 3; ++socket) Records::Add(full->EquipData->GemInfo).GemType = 5;
    Whole(BagTag::Box, 40, {::Slot(3, Made(kHat, 3, 2, {})), ::Slot(4, full), ::Slot(5, Piece(kIron), 90)});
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

    // Scraps make the iron; their number follows.
    Update({::Slot(6, Piece(kScraps), 25)});
    Frame();
    Click(NodeAt("Pieces/ItemCell[1]"));
    Click(NodeAt("Button_add"));
    ASSERT_TRUE(Until([] { return Sees("ItemSynthesisWnd/Button_Mid"); }));
    for (int frame = 0; frame < 8; ++frame) Frame(0.1f);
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
    Click(NodeAt("ItemSynthesisWnd/Button_Cloese"));

    window->Close();
    Open<EquipMentWnd_Recast>();
    Click(NodeAt("Pieces/ItemCell[1]"));
    EXPECT_EQ(Reads("Btn"), "重置") << "the page opens on its first tab";
    Update({::Slot(5, Piece(kIron), 1)});
    Frame();
    Click(NodeAt("Btn"));
    EXPECT_THAT(Tips(), ElementsAre("所需材料不足！"));
}

}  // namespace

}  // namespace VurHotfixRunTime
