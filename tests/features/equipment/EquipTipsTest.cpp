// Tests what the tips of equipment, gems and maps tell, and what their buttons do.
#include "features/Followers.h"
#include "features/equipment/PiecePlace.h"
#include "features/equipment/Pieces.h"
#include "features/equipment/PutOn.h"
#include "features/equipment/tips/ComparisonWnd.h"
#include "features/equipment/tips/EquipMentWnd_Inherit.h"
#include "features/equipment/tips/TipsGemWnd.h"
#include "features/equipment/tips/TipsTreasureWnd.h"
#include "features/equipment/tips/Tips_EquipWnd.h"
#include "features/followers/RetinueController.h"
#include "features/followers/building/FollowWnd_Role.h"
#include "features/inventory/BagController.h"
#include "protocol/Units.h"
#include "rules/Rules.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/people/UnitAttributes.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

constexpr int kCrown = 202300, kArmour = 203300, kGloves = 204300;  // belong to one suit
constexpr int kGem = 111021, kMap = 116001;

class EquipTipsWindows : public EquipmentFixture {
protected:
    template <class Window>
    Window* Shown(const std::function<void()>& open) {
        open();
        auto* window = Game::WindowsMgr().FindWindow<Window>();
        EXPECT_TRUE(window && Until([&] { return window->IsVisible() && !window->IsLoading(); }));
        ComeToRest();
        return window;
    }
    // Puts a piece of the bag on, as the player's button does.
    static void PutOnPiece(int cell) {
        PutOn(Game::Get<BagController>().GetBagItem(BagTag::Box, cell), EquipOwner::kPlayer);
    }
    // Returns the lines that a panel shows, like "攻击 10-20 up".
    static std::vector<std::string> LinesOf(Node* panel) {
        std::vector<std::string> lines;
        Node* block = panel->Find("BaseAttri");
        for (size_t index = 0; index < block->ChildCount(); ++index) {
            Node* line = block->Child(index);
            if (!line->ActiveSelf()) continue;
            lines.push_back(TextOf(line, "AttriName") + " " + TextOf(line, "Attri_Text") +
                            (line->Find("AttriUp")->ActiveSelf() ? " up" : "") +
                            (line->Find("AttriDown")->ActiveSelf() ? " down" : ""));
        }
        return lines;
    }
    static std::vector<std::string> Buttons(Node* panel) {
        std::vector<std::string> names;
        Node* buttons = panel->Find("Btn");
        for (size_t index = 0; index < buttons->ChildCount(); ++index)
            if (buttons->Child(index)->ActiveInHierarchy()) names.push_back(buttons->Child(index)->Name());
        return names;
    }
};

TEST_F(EquipTipsWindows, CompareAPieceWithTheWornOne) {
    Whole(BagTag::Equipbar, 10,
          {Slot(0, Made(kCrown, 6, {{2, 10}, {3, 20}, {0, 90}, {8, 5}})), Slot(1, Equipment(kArmour, 6))});
    Whole(BagTag::Box, 60, {Slot(4, Made(kCrown, 6, {{2, 12}, {3, 19}, {0, 80}, {8, 5}}))});
    auto& bags = Game::Get<BagController>();
    auto piece = bags.GetBagItem(BagTag::Box, 4);
    int puts = 0;
    const auto open = [&] {
        EquipCompared compared;
        compared.comparedData = bags.GetRoleEquipData(2);
        compared.putOn = [&] { ++puts; };
        TipsHelper::ShowEquipTips(screen, piece, OpenBuildingType::Bag, compared);
    };
    auto* tips = Shown<Tips_EquipWnd>(open);
    Node* own = tips->gameObject()->Find("Equip");
    Node* other = tips->gameObject()->Find("ComparedEquip");
    EXPECT_THAT(LinesOf(own), ElementsAre("攻击 12-19 up", "生命 80 down", "防御 5"));
    EXPECT_THAT(LinesOf(other), ElementsAre("攻击 10-20 down", "生命 90 up", "防御 5"));
    EXPECT_THAT(Buttons(own), ElementsAre("ComparisonBtn", "EquipBtn"));
    EXPECT_THAT(Buttons(other), IsEmpty());
    EXPECT_EQ(std::pair(own->Find("DressedIn")->ActiveSelf(), other->Find("DressedIn")->ActiveSelf()),
              std::pair(false, true));
    // The worn piece's suit counts two worn pieces; the suit of the piece in the bag counts none.
    EXPECT_EQ(TextOf(tips->gameObject()->Find("ComparedSuit"), "AttriName"), "<color=#677983FF>3件套(2/3)</color>");
    EXPECT_THAT(Reads("Tips_EquipWnd/Suit"),
                HasSubstr("灯市·铁卫 <color=#677983FF>3件套(0/3)</color> <color=#677983FF>生命 +5%</color> "
                          "<color=#677983FF>生命上限提高5%。</color> <color=#677983FF>5件套(0/5)</color>"));
    const auto isLocked = [&] {
        return std::pair(own->Find("Lock")->Find("LockOn")->ActiveSelf(),
                         own->Find("Lock")->Find("Unlock")->ActiveSelf());
    };
    EXPECT_EQ(isLocked(), std::pair(false, true));
    Click(own->Find("EquipBtn"));
    EXPECT_EQ(std::pair(puts, tips->IsVisible()), std::pair(1, false));
    Click(Shown<Tips_EquipWnd>(open)->gameObject()->Find("Equip")->Find("Lock"));
    const auto lock = Asked<C2L_ItemLock>();
    EXPECT_EQ(std::tuple(lock.SrcIdx, lock.IsLock, lock.BagTag), std::tuple(4, true, BagTag::Box));
    EXPECT_FALSE(tips->IsVisible()) << "it would show the old sign";

    // The locked piece can be unlocked.
    auto locked = Made(kCrown, 6, {{2, 12}, {3, 19}, {0, 80}, {8, 5}});
    locked->IsLock = true;
    Update({Slot(4, locked)});
    Say<L2C_ItemLock>();
    piece = bags.GetBagItem(BagTag::Box, 4);
    Shown<Tips_EquipWnd>(open);
    EXPECT_EQ(isLocked(), std::pair(true, false));
    Click(own->Find("Lock"));
    EXPECT_FALSE(Asked<C2L_ItemLock>().IsLock);

    Update({Slot(2, Equipment(kGloves, 6))}, BagTag::Equipbar);
    Shown<Tips_EquipWnd>(open);
    EXPECT_EQ(TextOf(tips->gameObject()->Find("ComparedSuit"), "AttriName"), "<color=#B9D2D9FF>3件套(3/3)</color>");
}

// A second piece's tip keeps nothing of the first one's.
TEST_F(EquipTipsWindows, TellAllOfOnePieceAfterTheOther) {
    constexpr int kBow = 201206, kBell = 210150, kGarnet = 111021;
    auto bow = Made(kBow, 3, {{0, 90}}, 3);
    bow->IsLock = true;
    Fill(bow->EquipData->ExtraAttr, {{kDefence, 6}});
    for (const int gem : {0, kGarnet}) {
        Msg::GemInfo& socket = Records::Add(bow->EquipData->GemInfo);
        socket.GemType = 1;
        socket.GemId = gem;
    }
    Whole(BagTag::Box, 60, {Slot(4, bow), Slot(5, Made(kBell, 5, {{0, 70}})), Slot(6, Made(kCrown, 3, {{0, 50}}))});
    const auto open = [&](int cell) {
        Shown<Tips_EquipWnd>([&] {
            TipsHelper::ShowEquipTips(screen, Game::Get<BagController>().GetBagItem(BagTag::Box, cell),
                                      OpenBuildingType::Bag);
        });
    };
    open(4);
    EXPECT_THAT(Reads("Tips_EquipWnd/Equip"),
                HasSubstr("坚固·边军长弓</color> 战力 121 初始战力 100 武器 · <color=#E37C6B>猎手</color> "
                          "需要等级 20 售价 315 生命 90 防御 6 <color=#9FB2BF>未镶嵌</color> 生命 +60 "
                          "边军制式，柄上刻着一个早已模糊的名字。"));
    EXPECT_EQ(Pictures(NodeAt("Equip/Socket/GemIcon")), "gem_hole_1");
    EXPECT_EQ(Pictures(NodeAt("Equip/Socket1/GemIcon")), "gem_1_1");
    EXPECT_TRUE(Sees("Equip/Lock/LockOn") && !Sees("Equip/Lock/Unlock") && !Sees("Equip/AbyssBg"));
    EXPECT_FALSE(Sees("Equip/SpecialAttri") || Sees("Equip/DressedIn"));
    Click(NodeAt("Equip/Lock"));
    const auto lock = Asked<C2L_ItemLock>();
    EXPECT_EQ(std::pair(lock.SrcIdx, lock.IsLock), std::pair(4, false));

    open(5);
    EXPECT_TRUE(Sees("Equip/AbyssBg"));
    EXPECT_THAT(Reads("Tips_EquipWnd/Equip"),
                HasSubstr("武器 · 全职业 需要等级 50 售价 7500 生命 70 攻击时有9%的机会使目标眩晕1回合。 守钟人"));
    EXPECT_FALSE(Sees("Equip/Socket") || Sees("Equip/ExtraAttri") || Sees("Equip/Lock/LockOn"));

    open(6);
    EXPECT_FALSE(Sees("Equip/AbyssBg") || Sees("Equip/SpecialAttri"));
    EXPECT_THAT(Reads("Equip/EquPart"), AllOf(HasSubstr("头部"), Not(HasSubstr("color"))));
    EXPECT_EQ(Reads("Equip/BaseAttri"), "生命 50");
}

TEST_F(EquipTipsWindows, ShowWhatANewPieceCanRoll) {
    auto piece = std::make_shared<ItemData>();
    piece->Init(201001, 1);
    piece->Quality = 0;
    auto* tips = Shown<Tips_EquipWnd>([&] { TipsHelper::ShowEquipTips(screen, piece, OpenBuildingType::Store); });
    EXPECT_THAT(LinesOf(tips->gameObject()->Find("Equip")), ElementsAre("攻击 9-10~11-13"));
    EXPECT_EQ(TextOf(tips->gameObject()->Find("Equip"), "FightText"), "战力 --");
    EXPECT_EQ(TextOf(tips->gameObject()->Find("Equip")->Find("ExtraAttri")->Child(1), "AttriName"), "宝石孔");
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(EquipTipsWindows, AskWhetherTheNewPieceInherits) {
    Whole(BagTag::Equipbar, 10, {Slot(0, Made(kCrown, 2, {}, 12))});
    Whole(BagTag::Box, 60, {Slot(4, Equipment(kCrown, 3))});
    const auto ask = [] { PutOnPiece(4); };
    auto* question = Shown<EquipMentWnd_Inherit>(ask);
    EXPECT_EQ(TextOf(question, "LvText"), "继承后强化等级：11");
    EXPECT_EQ(TextOf(question, "Name1"), "<color=#6fb6f0>灯市纱冠</color>");
    EXPECT_EQ(TextOf(question, "Name2"), "<color=#c08cf0>灯市纱冠</color>");
    EXPECT_FALSE(question->gameObject()->Find("GemText")->ActiveSelf()) << "the worn piece has no gems";
    EXPECT_FALSE(Sees("EquipMentWnd_Inherit/ExpText")) << "only ornaments have experience";
    EXPECT_EQ(Reads("EquipMentWnd_Inherit/Item1/ForgingText") + Reads("EquipMentWnd_Inherit/Item2/ForgingText"), "+12");
    Click(question->gameObject()->Find("Close"));  // closing the question puts nothing on
    Click(Shown<EquipMentWnd_Inherit>(ask)->gameObject()->Find("Button_Replace"));
    EXPECT_FALSE(Asked<C2L_BagTakeOnEquip>().IsInherit);
    Update({});  // ends the request without a change, as a refusal does
    Click(Shown<EquipMentWnd_Inherit>(ask)->gameObject()->Find("Button_Inherit"));
    Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
    EXPECT_TRUE(Asked<C2L_BagTakeOnEquip>().IsInherit);

    const std::pair<int, int> levels[]{{0, 0}, {1, 1}, {10, 10}, {11, 10}, {15, 14}, {16, 14}, {20, 18}, {21, 0}};
    for (const auto& [worn, left] : levels) EXPECT_EQ(Rules::InheritedLevel(worn), left) << worn;
}

// Gems don't pass to the new piece. A piece that has a level of its own inherits nothing.
TEST_F(EquipTipsWindows, TellWhatTheNewPieceDoesNotInherit) {
    auto worn = Made(kCrown, 2, {}, 12);
    Records::Add(worn->EquipData->GemInfo).GemId = kGem;
    Whole(BagTag::Equipbar, 10, {Slot(0, worn)});
    Whole(BagTag::Box, 60, {Slot(4, Made(kCrown, 3, {})), Slot(5, Made(kCrown, 3, {}, 1))});
    auto* question = Shown<EquipMentWnd_Inherit>([] { PutOnPiece(4); });
    EXPECT_EQ(Reads("EquipMentWnd_Inherit/GemText"), "原装备上的宝石会退回背包");
    question->Close();
    PutOnPiece(5);
    EXPECT_FALSE(question->IsVisible());
    EXPECT_FALSE(Asked<C2L_BagTakeOnEquip>().IsInherit);
}

TEST_F(EquipTipsWindows, LetAnOrnamentInheritExperienceToo) {
    constexpr int kPendant = 220701;
    auto pendant = Ornament(kPendant, 2, {}, 12);
    pendant->OrnamentData->Exp = 700;
    Whole(BagTag::Equipbar, 10, {Slot(0, pendant)});
    Whole(BagTag::Box, 60, {Slot(4, Ornament(kPendant, 3, {}))});
    Shown<EquipMentWnd_Inherit>([] { PutOnPiece(4); });
    EXPECT_EQ(Reads("EquipMentWnd_Inherit/ExpText"), "继承后经验：647");
}

TEST_F(EquipTipsWindows, CompareWithTheWholeLineUp) {
    const auto worth = [](int id, int quality, int value) {
        auto item = Equipment(id, quality);
        item->EquipData->InitFv = value;
        return item;
    };
    auto follower = Follower(102, 2002, 40);
    follower->Slot = {Slot(0, worth(kCrown, 2, 150))};
    Say<L2C_RetinueListInfoCommand>([&](auto& reply) { reply.RetinueList = {follower}; });
    Say<L2C_RetinueTeamCommand>([](auto& reply) { reply.RIds = {1, 0, 102, 0}; });
    Whole(BagTag::Equipbar, 10, {});
    Whole(BagTag::Box, 60, {Slot(4, worth(kCrown, 3, 120))});
    auto* window = Open<ComparisonWnd>(Game::Get<BagController>().GetBagItem(BagTag::Box, 4));
    Node* owners = window->gameObject()->Find("Owners");
    std::vector<std::string> rows;
    for (size_t index = 0; index < owners->ChildCount(); ++index)
        if (Node* row = owners->Child(index); row->ActiveSelf())
            rows.push_back(TextOf(row, "FightText") + (row->Find("AttriUp")->ActiveSelf() ? " up" : " down"));
    EXPECT_THAT(rows, ElementsAre("120 up", "30 down"));
    EXPECT_EQ(Reads("Owners/Owner1/Name"), "贺老三");
    EXPECT_THAT(Reads("ComparisonWnd/EquipPanel"), HasSubstr("灯市纱冠"));
    EXPECT_THAT(Pictures(NodeAt("Owners/Owner1/UnitCell")), HasSubstr("head_2002"));
    auto* tips = Shown<Tips_EquipWnd>([&] { Click(owners->Child(1)->Find("EquipItem")); });
    EXPECT_TRUE(tips->gameObject()->Find("Equip")->Find("DressedIn")->ActiveSelf());
    EXPECT_THAT(Buttons(tips->gameObject()->Find("Equip")), IsEmpty());
    tips->Close();
    Click(owners->Child(1)->Find("Button_Replace"));
    const auto request = Asked<C2L_RetinueTakeOnEquipCommand>();
    EXPECT_EQ(std::pair(request.RId, request.SrcIdx), std::pair(int64_t{102}, 4));
    Click(owners->Child(1)->Find("Button_Replace"));
    EXPECT_THAT(Unread(), IsEmpty()) << "by then the former piece would lie there";
    Tips();
    Update({Slot(4)});
    EXPECT_FALSE(window->IsVisible());
    EXPECT_THAT(Tips(), ElementsAre("穿戴完成！"));

    // Nobody wears such gloves: no cell shows what stood there before.
    Update({Slot(4, worth(kGloves, 3, 70))});
    Open<ComparisonWnd>(Game::Get<BagController>().GetBagItem(BagTag::Box, 4));
    EXPECT_EQ(Pictures(NodeAt("Owners/Owner1/EquipItem"), "BG"), "box");
    EXPECT_EQ(Reads("Owners/Owner1/FightText"), "70");
    EXPECT_TRUE(Sees("Owners/Owner1/AttriUp") && !Sees("Owners/Owner1/AttriDown"));
    Update({Slot(4)});  // closes the window
    Update({Slot(4, worth(kCrown, 3, 120))});
    Open<ComparisonWnd>(Game::Get<BagController>().GetBagItem(BagTag::Box, 4));
    EXPECT_TRUE(Sees("Owners/Owner1/AttriDown") && !Sees("Owners/Owner1/AttriUp"));
}

TEST_F(EquipTipsWindows, CountTheSuitOfWhoeverWearsIt) {
    auto follower = Follower(102, 2002, 40);
    follower->Slot = {Slot(1, Made(kCrown, 6, {})), Slot(2, Made(kArmour, 6, {})), Slot(3, Made(kGloves, 6, {}))};
    Say<L2C_RetinueListInfoCommand>([&](auto& reply) { reply.RetinueList = {follower}; });
    Whole(BagTag::Equipbar, 10, {Slot(0, Made(kCrown, 6, {}))});
    Whole(BagTag::Box, 60, {});
    Game::Get<RetinueController>().SetShowRetinue(2002);
    Open<FollowWnd_Role>();
    auto* tips = Shown<Tips_EquipWnd>([] { Click(NodeAt("Worn/2")); });
    EXPECT_THAT(Reads("Tips_EquipWnd/Suit"), HasSubstr("3件套(3/3)"));
    EXPECT_THAT(Buttons(tips->gameObject()->Find("Equip")), ElementsAre("ForgingBtn", "RemoveBtn"));
    Click(NodeAt("Tips_EquipWnd/Equip/RemoveBtn"));
    const auto request = Asked<C2L_RetinueTakeOffEquipCommand>();
    EXPECT_EQ(std::pair(request.RId, request.SrcIdx), std::pair(int64_t{102}, 1));
}

TEST_F(EquipTipsWindows, MixGems) {
    const auto gemSlot = SysSlot(9, Piece(kGem), 7);
    Say<L2C_RspSysItemPack>([&](auto& reply) {
        reply.BagTag = Msg::SysItemBagTag::Gem;
        reply.Slot = {gemSlot};
    });
    auto gem = std::make_shared<ItemData>();
    gem->Init(std::shared_ptr<const Msg::SysItemSlot>(gemSlot));
    const auto open = [&] { TipsHelper::ShowGemMixTips(screen, gem, OpenBuildingType::Equip); };
    auto* tips = Shown<TipsGemWnd>(open);
    EXPECT_EQ(TextOf(tips, "MixTips"), "可合成2个");
    EXPECT_EQ(TextOf(tips, "NowLevel") + " " + TextOf(tips, "NeWlevel"), "60 150");
    EXPECT_EQ(TextOf(tips, "LevelText") + " " + TextOf(tips, "NumText"), "Lv.1 7");
    EXPECT_TRUE(Sees("Tips_GemWnd/Attri1/Arrow") && !Sees("Tips_GemWnd/Attri2"));
    EXPECT_EQ(Reads("Tips_GemWnd/Attri1/AttriText"), "生命");
    EXPECT_FALSE(Sees("Tips_GemWnd/AddText"));
    Say<L2C_RspItemSysPackUpdate>([](auto& push) { push.Slot = {SysSlot(9, Piece(kGem), 8)}; });
    EXPECT_EQ(TextOf(tips, "NumText"), "8");
    Click(tips->gameObject()->Find("MixBtn"));
    EXPECT_EQ(Asked<C2L_GemSynthetic>().Num, 1);
    Say<L2C_GemSynthetic>();
    EXPECT_FALSE(tips->IsVisible());
    Shown<TipsGemWnd>(open);
    Click(tips->gameObject()->Find("AllMixBtn"));
    EXPECT_EQ(Asked<C2L_GemSynthetic>().Num, 2);

    // A gem of the ninth level tells what comes of the last mixing.
    const auto ninth = SysSlot(10, Piece(kGem + 8), 1);
    gem = std::make_shared<ItemData>();
    gem->Init(std::shared_ptr<const Msg::SysItemSlot>(ninth));
    Shown<TipsGemWnd>(open);
    EXPECT_TRUE(Sees("Tips_GemWnd/AddText"));
    EXPECT_EQ(TextOf(tips, "NumText") + TextOf(tips, "LevelText"), "Lv.9");
    Click(tips->gameObject()->Find("MixBtn"));
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "one gem is too few";
}

TEST_F(EquipTipsWindows, SellMaps) {
    auto item = Piece(kMap);
    item->TreasureData = std::make_shared<Msg::TreasureData>();
    item->TreasureData->Quality = 2;
    item->TreasureData->Lv = 3;
    auto map = std::make_shared<ItemData>();
    map->Init(std::shared_ptr<const Msg::SysItemSlot>(SysSlot(5'000'000'000, item)));
    auto* treasure = Shown<TipsTreasureWnd>([&] { TipsHelper::ShowTips(screen, map); });
    EXPECT_EQ(TextOf(treasure, "SellText"), "182");
    EXPECT_EQ(TextOf(treasure, "AttriText"), "无词缀");
    EXPECT_FALSE(Sees("Tips_TreasureWnd/AddText") || Sees("Tips_TreasureWnd/EquipText"));
    item->TreasureData->Tag = 1;
    Shown<TipsTreasureWnd>([&] { TipsHelper::ShowTips(screen, map); });
    EXPECT_TRUE(Sees("Tips_TreasureWnd/AddText") && Sees("Tips_TreasureWnd/EquipText"));
    EXPECT_EQ(TextOf(treasure, "AddText"), "宝箱数量增加");
    EXPECT_EQ(TextOf(treasure, "EquipText"), "更容易掉落紫色装备");
    EXPECT_THAT(TextOf(treasure, "NameText"), HasSubstr("丰饶•"));
    EXPECT_EQ(TextOf(treasure, "LevelText"), "Lv.3");
    Click(treasure->gameObject()->Find("SellBtn"));
    Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
    const auto sale = Asked<C2L_ReqItemSysPackSell>();
    EXPECT_EQ(std::pair(sale.BagTag, sale.SellData.at(0)->Idx), std::pair(Msg::SysItemBagTag::Treasure, 5'000'000'000));
    EXPECT_FALSE(treasure->IsVisible()) << "the map is gone";
}

TEST_F(EquipTipsWindows, UnitsShowTheAttributesThatAViewHas) {
    Node* view = Node::Create("view", screen);
    for (const char* name : {"AttackText", "CritText", "SpeedText"}) Node::Create(name, view)->Add<engine::Text>();
    Msg::UnitAttr attributes;
    attributes.MinAttack = 12;
    attributes.MaxAttack = 30;
    attributes.Crit = 1550;
    attributes.Agility = 1550;
    ShowUnitAttributes(view, attributes);
    EXPECT_EQ(TextOf(view, "AttackText") + " " + TextOf(view, "CritText") + " " + TextOf(view, "SpeedText"),
              "12-30 15% 1550");
}

}  // namespace

}  // namespace VurHotfixRunTime
