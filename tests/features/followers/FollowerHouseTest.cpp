// Tests the windows in which the player hires followers and looks at them.
#include "battle/settlement/LootGrid.h"
#include "features/Bags.h"
#include "features/Followers.h"
#include "features/followers/RetinueController.h"
#include "features/followers/building/Building_FollowBuilding.h"
#include "features/followers/building/ChooseFollowWnd.h"
#include "features/followers/building/FollowBuilding_Illustration.h"
#include "features/followers/building/FollowWnd_AllFollow.h"
#include "features/followers/building/FollowWnd_Inherit.h"
#include "features/followers/building/FollowWnd_Role.h"
#include "features/followers/building/FollowWnd_WeaponForge.h"
#include "features/followers/building/FollowerBreakTips.h"
#include "features/followers/building/RetinueUnlockWnd.h"
#include "features/followers/growth/FollowExpWnd.h"
#include "features/inventory/PackWnd.h"
#include "features/shops/recharge/RechargeWndEvent.h"
#include "protocol/TaskCommands.h"
#include "protocol/TransferCommands.h"
#include "protocol/Units.h"
#include "support/Answers.h"
#include "support/Seen.h"
#include "tables/catalogue/Units.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Units of the sample tables, and their tokens.
constexpr int kAsh = 2001, kHe = 2002, kLiu = 2003, kYun = 2005, kMan = 2006, kZhong = 2008;
constexpr int kZhongsToken = 132008;
constexpr int64_t kAshRId = 101, kHeRId = 102, kLiuRId = 103, kYunRId = 105;

class FollowersHouse : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Enter(30, [](auto& character) { character.GuideFlag = -1; });
        Connect();
    }
    static RetinueController& Mine() { return Game::Get<RetinueController>(); }
    static void List(const std::vector<std::shared_ptr<Msg::RetinueData>>& list) {
        Say<L2C_RetinueListInfoCommand>([&](auto& reply) { reply.RetinueList = list; });
    }
    static std::shared_ptr<Msg::RetinueData> Armed(int64_t rid, int unitId, int level, int weapon) {
        auto follower = Follower(rid, unitId, level);
        follower->LvLimit = 60;
        follower->Weapon = std::make_shared<Msg::RetinueWeapon>();
        follower->Weapon->RetinueId = unitId;
        follower->Weapon->Level = static_cast<uint32_t>(weapon);
        return follower;
    }
    static void Tell(int64_t rid, Msg::RListType kind, const std::function<void(Msg::L2C_RetinueListUpdate&)>& fill) {
        Say<L2C_RetinueListUpdateCommand>([&](auto& update) {
            update.RId = rid;
            update.Rltype = kind;
            fill(update);
        });
        Frame();
    }
    static void Show(int unitId) {
        Mine().SetShowRetinue(unitId);
        Frame();
    }
    // Names the figure that stands in a window, with the number of its clothes.
    static std::string Figure(engine::Node* view) {
        std::string names;
        for (const auto& figure : view->Find("Scaler")->Children()) names += figure->Name();
        return names;
    }
    // Returns what an open tip says, and closes it.
    static std::string OpenTip(const char* name) {
        WindowBase* tip = Game::WindowsMgr().FindWindowByName(name);
        if (!tip || !Until([&] { return tip->IsVisible() && !tip->IsLoading(); })) return "no tip";
        std::string words = Reads(tip->gameObject());
        tip->Close();
        return words;
    }
};

TEST_F(FollowersHouse, OneOfTheOfferedIsChosen) {
    List({Follower(kAshRId, kAsh, 5)});
    const auto offer = [](const std::vector<int>& units, int itemId) {
        Say<L2C_RetinueChoiceWindowCommand>([&](auto& choice) {
            choice.RetinueId = units;
            choice.ItemId = itemId;
        });
        const auto* window = Game::WindowsMgr().FindWindow<ChooseFollowWnd>();
        EXPECT_TRUE(Until([&] { return window->IsVisible(); }));
        ComeToRest();
        return window->gameObject()->Find("Follow");
    };
    const auto marked = [](engine::Node* offered) {
        std::string marks;
        for (const auto& one : offered->Children()) marks += one->Find("Select")->ActiveInHierarchy() ? "x" : "-";
        return marks;
    };
    const auto* other = Open<FollowerBreakTips>(kAshRId);
    engine::Node* offered = offer({kAsh, kYun, kMan}, 7);
    EXPECT_FALSE(other->IsVisible());
    EXPECT_EQ(Reads(offered),
              "阿灰 强攻 跑得快，先手出枪。适合喜欢抢先的队长。 云九娘 奇谋 伤害忽高忽低，看你敢不敢押。 小满 扶助 "
              "能治伤，也能让大家不那么害怕。");
    EXPECT_EQ(Figure(offered->Child(0)) + " " + Figure(offered->Child(1)), "2001 2005");
    Click(offered->Child(2));
    Click(offered->Child(1));
    EXPECT_EQ(marked(offered), "-x-");
    engine::Node* button = offered->Parent()->Find("Button_Mid");
    Click(button);
    const auto chosen = Asked<C2L_RetinueChoiceOptCommand>();
    EXPECT_EQ(std::pair(chosen.Index, chosen.ItemId), std::pair(1, 7));
    Tell(0, Msg::RListType::AddRetinue, [](auto& update) { update.RetinueData = Follower(kYunRId, kYun); });
    Say<L2C_RetinueChoiceOptCommand>();
    EXPECT_THAT(Tips(), ElementsAre("招募成功！"));
    EXPECT_FALSE(offered->ActiveInHierarchy()) << "the choice is made";
    EXPECT_TRUE(Mine().Accord(kYun)) << "the house will show the new one";
    const auto* presented = Game::WindowsMgr().FindWindow<RetinueUnlockWnd>();
    ASSERT_TRUE(presented && Until([&] { return presented->IsVisible(); }));
    EXPECT_EQ(Reads(presented->gameObject()), "新的同伴 云九娘 奇谋");
    Game::WindowsMgr().CloseWindow<RetinueUnlockWnd>();

    offered = offer({kZhong, kAsh}, 8);
    EXPECT_EQ(Reads(offered), "钟无眠 奇谋 叩响旧钟，震晕所有敌人。 阿灰 强攻 跑得快，先手出枪。适合喜欢抢先的队长。");
    EXPECT_EQ(marked(offered), "---");
    Click(button);
    EXPECT_THAT(Tips(), ElementsAre("请先选择一名随从！"));
    Click(offered->Child(1));
    Click(button);
    EXPECT_EQ(Reads("MessageBoxWnd"), "提示 您已拥有该随从，确定选择吗？ 取消 确定");
    SayYes();
    EXPECT_EQ(Asked<C2L_RetinueChoiceOptCommand>().Index, 1);
    Say<L2C_RetinueChoiceOptCommand>();
    EXPECT_THAT(Tips(), ElementsAre("选择成功，您已拥有该随从！"));
    EXPECT_FALSE(Shown<RetinueUnlockWnd>());
}

TEST_F(FollowersHouse, TheBookTellsWhomThePlayerCanHire) {
    List({Armed(kAshRId, kAsh, 5, 0)});
    Mine().SetIsAllRetinueInfo(true);
    Mine().SetShowRetinue(kZhong);
    engine::Node* view = Open<FollowBuilding_Illustration>()->gameObject();
    engine::Node* price = view->Find("UseItem");
    EXPECT_EQ(
        Reads(view),
        "钟无眠 奇谋 来历 守钟人一族最后的孩子。沉钟每响一次，他就老一天。 技能 信物 <color=#E37C6B>0</color>/60 招募");
    EXPECT_EQ(Pictures(view->Find("SkillView")),
              "skillbox_lv1 skill_slash skillbox_lv1 skill_200802 skillbox_lv1 skill_200803");
    EXPECT_EQ(Pictures(price), "panel_inner item_bg_5 head_2008 -button_gold");
    Click(view->Find("Button_Mid"));
    EXPECT_THAT(Tips(), ElementsAre("所需材料不足！"));
    Click(view->Find("HeadIcon"));
    EXPECT_EQ(OpenTip("Tips_ItemWnd"), "钟无眠的信物 集齐信物可以招募钟无眠，也可以用来升星。 获取");
    Click(view->Find("SkillView")->Find("Content")->Child(1));
    EXPECT_EQ(OpenTip("Tips_FightSkillWnd"),
              "叩钟 Lv.1 对敌方全体造成85%的伤害；目标陷入【眩晕】：无法行动1回合。 冷却时间：4回合");
    Own(kZhongsToken, 60);
    EXPECT_EQ(Reads(price), "信物 <color=#57C9B5>60</color>/60 招募");
    EXPECT_EQ(Pictures(price), "panel_inner item_bg_5 head_2008 button_gold selected") << "the button shines";
    Show(kYun);
    EXPECT_EQ(Figure(view), "2005");
    EXPECT_EQ(
        Reads(view),
        "云九娘 奇谋 来历 赌坊关了门，她把桌子搬进了迷窟口，赌谁能回来。 技能 信物 <color=#E37C6B>0</color>/50 招募");
    EXPECT_EQ(Pictures(price), "panel_inner item_bg_4 head_2005 -button_gold");
    Show(kZhong);
    Click(view->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_RetinueSummonCommand>().RetinueId, kZhong);
    Tell(0, Msg::RListType::AddRetinue, [](auto& update) { update.RetinueData = Armed(108, kZhong, 2, 1); });
    EXPECT_TRUE(Shown<RetinueUnlockWnd>());
    EXPECT_FALSE(view->Find("FollowInfo")->ActiveSelf()) << "his own page takes its place";
}

TEST_F(FollowersHouse, TheRosterMarksWhoFightsAndWhoCanBeHired) {
    List({Follower(kAshRId, kAsh, 5), Follower(kYunRId, kYun, 4)});
    Say<L2C_RetinueTeamCommand>([](auto& reply) { reply.RIds = {1, kYunRId, 0, 0}; });
    engine::Node* page = Open<FollowWnd_AllFollow>()->gameObject();
    EXPECT_EQ(Pictures(page),
              "panel_inner head_frame_4 head_2005 chip selected head_frame_2 head_2001 headkuang2 plus");
    Say<L2C_RetinueTeamCommand>([](auto& reply) { reply.RIds = {1, kAshRId, 0, 0}; });
    Tell(kYunRId, Msg::RListType::UpdateSkin, [](auto& update) { update.SkinId = 1; });
    EXPECT_EQ(Pictures(page),
              "panel_inner head_frame_2 head_2001 chip head_frame_4 head_2005_1 selected headkuang2 plus")
        << "another one fights, and the clothes are new";
    Own(kZhongsToken, 60);
    Mine().SetIsAllRetinueInfo(true);
    EXPECT_EQ(Pictures(page),
              "panel_inner head_frame_5 -head_2008 dot head_frame_2 head_2001 chip head_frame_4 head_2005_1 selected "
              "head_frame_4 -head_2007 head_frame_3 -head_2003 head_frame_3 -head_2004");
    Mine().SetIsAllRetinueInfo(false);
    EXPECT_EQ(Reads(page), "5 上阵 4");
    Show(kAsh);
    EXPECT_EQ(Pictures(page),
              "panel_inner head_frame_2 head_2001 chip selected head_frame_4 head_2005_1 headkuang2 plus");
}

TEST_F(FollowersHouse, AFollowersPageShowsHimAsHeIs) {
    auto yun = Armed(kYunRId, kYun, 3, 12);
    yun->Star = 5;
    List({Armed(kAshRId, kAsh, 5, 1), yun});
    Mine().SetShowRetinue(kYun);
    engine::Node* view = Open<FollowWnd_Role>()->gameObject();
    WindowBase* story = OpenWindow("FollowWnd_Story");
    ASSERT_TRUE(Until([&] { return story->IsVisible(); }));
    EXPECT_EQ(Reads(view), "云九娘 Lv3 奇谋 300 头部 衣服 护手 裤子 鞋子 饰品一 饰品二 +12 服装");
    EXPECT_EQ(Pictures(view->Find("NamePart")), "plus chip glyph_dice star star");
    EXPECT_EQ(Pictures(view->Find("Weapon")), "item_bg_3 cards_1");
    EXPECT_EQ(Reads(story->gameObject()),
              "云九娘 赌坊关了门，她把桌子搬进了迷窟口，赌谁能回来。 派遣特长：会算账、胆大");

    Show(kAsh);
    EXPECT_EQ(Figure(view), "2001");
    EXPECT_EQ(Reads(view), "阿灰 Lv5 强攻 500 头部 衣服 护手 裤子 鞋子 饰品一 饰品二 +1 服装");
    EXPECT_EQ(Pictures(view->Find("NamePart")), "plus chip glyph_duel");
    EXPECT_EQ(Pictures(view->Find("Weapon")), "item_bg_2 spear_1");
    EXPECT_EQ(Reads(story->gameObject()),
              "阿灰 前驿卒，跑得比信还快。最后一封信没送到，他一直揣在怀里。 派遣特长：腿快、眼尖");
}

TEST_F(FollowersHouse, AFollowerWhoWasTakenBackIsNoLongerShown) {
    List({Armed(kAshRId, kAsh, 5, 1), Armed(kYunRId, kYun, 3, 12)});
    Mine().SetShowRetinue(kYun);
    engine::Node* view = Open<FollowWnd_Role>()->gameObject();
    List({Armed(kAshRId, kAsh, 5, 1)});
    Frame();
    EXPECT_EQ(Figure(view), "2001");
}

TEST_F(FollowersHouse, AFollowersPageFollowsWhatChanges) {
    auto yun = Armed(kYunRId, kYun, 3, 12);
    yun->Star = 5;
    List({yun});
    engine::Node* view = Open<FollowWnd_Role>()->gameObject();
    const auto shines = [&] { return view->Find("EffectRoot")->ChildCount() > 0; };
    Tell(kYunRId, Msg::RListType::UpdateStar, [](auto& update) { update.Star = 7; });
    EXPECT_FALSE(shines());
    Tell(kYunRId, Msg::RListType::UpdateLv, [](auto& update) { update.Level = 4; });
    EXPECT_TRUE(shines());
    Tell(kYunRId, Msg::RListType::UpdateAttr, [](auto& update) { update.FightVal = 456; });
    EXPECT_EQ(Reads(view->Find("NamePart")) + " " + TextOf(view, "FightText"), "云九娘 Lv4 奇谋 456");
    EXPECT_EQ(Pictures(view->Find("NamePart")), "plus chip glyph_dice star star star");
    Say<L2C_RetinueWeaponLvUpCommand>([](auto& reply) { reply.Weapon = Armed(kYunRId, kYun, 4, 13)->Weapon; });
    Frame();
    EXPECT_EQ(Reads(view->Find("Weapon")), "+13");
    Tell(kYunRId, Msg::RListType::UpdateEquip, [](auto& update) { update.Slot = Slot(3, Equipment(202300, 3)); });
    EXPECT_EQ(Pictures(view->Find("Worn")), "item_bg_3 head_4 mark_limit box box box box box box");
    Tell(kYunRId, Msg::RListType::UpdateSkin, [](auto& update) { update.SkinId = 1; });
    EXPECT_EQ(Figure(view), "2005_1");
}

// The highest level rises only in another life.
TEST_F(FollowersHouse, AFollowersPageLeadsToFurtherWindows) {
    Enter(30, [](auto& character) {
        character.GuideFlag = -1;
        character.NorAttr = std::make_shared<Msg::NorAttr>();
        character.NorAttr->TransferCount = 1;
    });
    List({Armed(kAshRId, kAsh, 5, 1)});
    engine::Node* view = Open<FollowWnd_Role>()->gameObject();
    Click(view->Find("FeelLevel"));
    EXPECT_TRUE(Shown<FollowExpWnd>());
    Click(view->Find("Button_FollowerBreak"));
    EXPECT_TRUE(Shown<FollowerBreakTips>());
    Click(view->Find("Button_Clothing"));
    const auto* pack = Game::WindowsMgr().FindWindow<PackWnd>();
    ASSERT_TRUE(pack);
    EXPECT_TRUE(Until([&] {
        const WindowBase* clothes = pack->GetChildWndByName("ClothingPart");
        return clothes && clothes->IsVisible();
    }));
}

TEST_F(FollowersHouse, AnInheritanceShowsWhatItBringsAndCosts) {
    constexpr int kGold = 101002, kLamp = 104201;
    auto he = Armed(kHeRId, kHe, 20, 9);
    List({Armed(kAshRId, kAsh, 5, 0), he, Armed(kLiuRId, kLiu, 5, 0), Armed(kYunRId, kYun, 30, 0)});
    Mine().SetShowRetinue(kAsh);
    engine::Node* view = Open<FollowWnd_Inherit>()->gameObject();
    const auto tab = [&](size_t index) { Click(view->Find("Tab")->Child(index)); };
    const auto giver = [&](size_t index) { return view->Find("FollowView2")->Find("Content")->Child(index); };
    EXPECT_EQ(Reads(view),
              "阿灰 Lv5 规则 5 谁来传授 30 20 元宝 元宝 道具 继承比例 70% 返还材料 选择一名等级更高的随从");
    Own(kGold, 100000);
    Click(giver(0));
    Click(giver(1));
    EXPECT_EQ(Reads(view),
              "阿灰 Lv5 规则 20 Lv1 5 Lv17 谁来传授 30 20 元宝 元宝 道具 继承比例 70% 返还材料 13 元宝 100K/50 继承");
    EXPECT_EQ(Pictures(view->Find("Exchange")), "head_frame_2 head_2002 arrow_right head_frame_2 head_2001");
    EXPECT_EQ(Pictures(view->Find("ItemGrid")), "item_bg_3 quench_oil");
    EXPECT_EQ(Pictures(giver(0)) + " " + Pictures(giver(1)), "head_frame_4 head_2005 head_frame_2 head_2002 selected");
    tab(1);
    EXPECT_EQ(Reads(view->Find("Details")),
              "谁来传授 30 20 元宝 道具 道具 继承比例 40% 返还材料 8 心灯 <color=#E37C6B>0</color>/2 继承");
    Click(view->Find("InheritBtn"));
    EXPECT_THAT(Tips(), ElementsAre("道具不足，无法继承！"));
    Own(kLamp, 2);
    Click(view->Find("InheritBtn"));
    EXPECT_EQ(SayYes(), "是否消耗2个道具进行继承？");
    EXPECT_EQ(Asked<C2L_RetinueInheritCommand>().Tag, 1);
    Own(kLamp, 0);
    Say<L2C_RetinueInheritCommand>();
    tab(0);
    EXPECT_EQ(Reads(view->Find("Details")), "谁来传授 30 20 元宝 元宝 道具 继承比例 70% 返还材料 13 元宝 100K/50 继承");
    Click(view->Find("InheritBtn"));
    EXPECT_EQ(SayYes(), "是否花费50元宝进行继承？");
    const auto asked = Asked<C2L_RetinueInheritCommand>();
    EXPECT_THAT((std::vector<int64_t>{asked.RId, asked.TId, asked.Tag}), ElementsAre(kAshRId, kHeRId, 0));

    Say<L2C_RetinueInheritCommand>([](auto& reply) { reply.Oitem = {Reward(109003, 5)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    Tell(0, Msg::RListType::UpdateRetinueData, [](auto& update) {
        update.RData = {Armed(kAshRId, kAsh, 16, 0), Armed(kHeRId, kHe, 1, 0)};
    });
    EXPECT_EQ(Reads(view), "阿灰 Lv16 规则 16 谁来传授 30 元宝 元宝 道具 继承比例 70% 返还材料 选择一名等级更高的随从");
    Click(view->Find("ResInfo"));
    EXPECT_EQ(Reads(view->Find("Message")),
              "继承规则 "
              "选择一名等级更高的随从，把他的等级和经验按比例继承给当前随从，并返还部分培养材料。他会回到1级，武器和技"
              "能从头练起，但不会离开。激活月卡和永久卡可以提高继承比例。");
    Click(view->Find("bgmask"));
    EXPECT_FALSE(view->Find("Message")->ActiveSelf());
    Click(giver(0));
    Show(kLiu);
    EXPECT_EQ(Figure(view), "2003");
    EXPECT_EQ(Reads(view),
              "柳算盘 Lv5 规则 5 谁来传授 30 16 元宝 元宝 道具 继承比例 70% 返还材料 选择一名等级更高的随从");
}

// Cards of the shop raise the share of levels that is inherited.
TEST_F(FollowersHouse, CardsRaiseTheInheritance) {
    constexpr int kMonthly = 2, kPermanent = 3;
    static int sCard;
    sCard = -1;  // none
    const Answers card(Features::IsCardActive, [](int one) { return one == sCard; });
    List({Armed(kAshRId, kAsh, 5, 0), Armed(kHeRId, kHe, 20, 9)});
    engine::Node* view = Open<FollowWnd_Inherit>()->gameObject();
    const auto share = [&](int active) {
        sCard = active;
        Game::EventMgr().FireNow(RechargeWndEvent::RechargeInfoEvent{});
        return Reads(view->Find("Cards")) + " " + TextOf(view, "Share");
    };
    EXPECT_EQ(TextOf(view, "Share"), "70%");
    EXPECT_EQ(share(kMonthly), "月卡加成 75%");
    EXPECT_EQ(share(kPermanent), "永久卡加成 80%");
}

// The highest level is asked about first when an inheritance would lead beyond it.
TEST_F(FollowersHouse, AnInheritanceMayExceedTheHighestLevel) {
    auto ash = Armed(kAshRId, kAsh, 5, 0);
    ash->LvLimit = 10;
    List({ash, Armed(kHeRId, kHe, 20, 0)});
    Own(101002, 100000);
    Mine().SetShowRetinue(kAsh);
    engine::Node* view = Open<FollowWnd_Inherit>()->gameObject();
    Click(view->Find("FollowView2")->Find("Content")->Child(0));
    Click(view->Find("InheritBtn"));
    EXPECT_EQ(SayYes(), "继承后的等级将超过对方的等级上限，超出部分会损失，是否继续？");
    EXPECT_EQ(SayYes(), "是否花费50元宝进行继承？");
    EXPECT_EQ(Asked<C2L_RetinueInheritCommand>().TId, kHeRId);
}

// A page that was closed and is opened again shows the follower who was chosen meanwhile, and nothing of the former.
TEST_F(FollowersHouse, APageBeginsAnew) {
    List({Armed(kAshRId, kAsh, 5, 1), Armed(kHeRId, kHe, 20, 9), Armed(kYunRId, kYun, 30, 2)});
    const std::vector<std::pair<const char*, std::vector<int>>> pages{{"FollowWnd_Role", {kAsh, kHe}},
                                                                      {"FollowWnd_Inherit", {kAsh, kHe}},
                                                                      {"FollowBuilding_Illustration", {kZhong, kLiu}}};
    for (const auto& [name, units] : pages) {
        std::string figures;
        for (const int unit : units) {
            Mine().SetIsAllRetinueInfo(unit == kZhong || unit == kLiu);
            Mine().SetShowRetinue(unit);
            WindowBase* page = OpenWindow(name);
            ASSERT_TRUE(Until([&] { return page->IsVisible() && !page->IsLoading(); }));
            EXPECT_THAT(Reads(page->gameObject()), testing::HasSubstr(Mine().GetRetinueInfo(unit)->mUnitBase->Name));
            figures += Figure(page->gameObject()) + " ";
            page->Close();
        }
        EXPECT_EQ(figures, units.front() == kZhong ? "2008 2003 " : "2001 2002 ") << name;
    }
}

TEST_F(FollowersHouse, HasAPageForEachThingThatIsOpen) {
    List({});
    Enter(10);  // traits and inheritance come later
    const auto* house = Open<Building_FollowBuilding>();
    engine::Node* tabs = house->gameObject()->Find("Tab");
    EXPECT_EQ(Reads(tabs), "随从");
    Tell(0, Msg::RListType::AddRetinue, [](auto& update) { update.RetinueData = Armed(108, kZhong, 2, 1); });
    EXPECT_EQ(Reads(tabs), "随从 升星 武器 技能");
}

TEST_F(FollowersHouse, EachTabLeadsToItsPage) {
    List({Armed(kAshRId, kAsh, 5, 1), Armed(kLiuRId, kLiu, 7, 2)});
    auto* house = Open<Building_FollowBuilding>();
    engine::Node* tabs = house->gameObject()->Find("Tab");
    const auto opens = [](const WindowBase* host, const char* name) {
        const WindowBase* page = host->GetChildWndByName(name);
        return page && Until([&] { return page->IsVisible() && !page->IsLoading(); }) ? page : nullptr;
    };
    const WindowBase* book = opens(house, "FollowBuilding_Illustration");
    ASSERT_TRUE(book);
    const WindowBase* own = opens(book, "FollowWnd_Info");
    ASSERT_TRUE(own && opens(own, "FollowWnd_Role") && opens(own, "FollowWnd_Attri"));
    Frame(0.1f);
    Click(own->gameObject()->Find("Tab")->Child(2));
    const WindowBase* story = opens(own, "FollowWnd_Story");
    ASSERT_TRUE(story);
    EXPECT_EQ(TextOf(story, "TitleText"), "柳算盘") << "the best follower is shown first";

    const char* pages[]{"FollowWnd_Star", "FollowWnd_WeaponForge", "FollowWnd_Skill", "FollowWnd_Character",
                        "FollowWnd_Inherit"};
    for (size_t tab = 0; tab < std::size(pages); ++tab) {
        Click(tabs->Child(tab + 1));
        EXPECT_TRUE(opens(house, pages[tab])) << pages[tab];
        EXPECT_FALSE(book->IsVisible());
    }
    Click(tabs->Child(0));
    ASSERT_TRUE(opens(book, "FollowWnd_Info"));
    Frame(0.1f);
    Click(own->gameObject()->Find("Weapon"));
    EXPECT_TRUE(opens(house, "FollowWnd_WeaponForge"));
    Click(house->gameObject()->Find("FollowView")->Find("Content")->Child(2));
    EXPECT_TRUE(opens(house, "FollowBuilding_Illustration")) << "the last cell leads to the book";
}

TEST_F(FollowersHouse, AHighestLevelRisesStepByStep) {
    constexpr int kPill = 104202;
    Say<L2C_TransferInfoCommand>([](auto& reply) { reply.LimitLv = 62; });
    List({Armed(kLiuRId, kLiu, 58, 0)});
    engine::Node* view = Open<FollowerBreakTips>(kLiuRId)->gameObject();
    EXPECT_EQ(Reads(view), "突破等级上限 58 柳算盘 等级上限 60 61 破境丹 <color=#E37C6B>0</color>/1 突破");
    engine::Node* button = view->Find("Add_Button");
    Click(button);
    EXPECT_THAT(Tips(), ElementsAre("突破道具不足！"));
    Own(kPill, 9);
    for (const uint32_t limit : {61, 62}) {
        EXPECT_EQ(Pictures(button), "button_gold");
        Click(button);
        EXPECT_EQ(Asked<C2L_RetinueBreachCommand>().RId, kLiuRId);
        Say<L2C_RetinueBreachCommand>([&](auto& reply) {
            reply.RId = kLiuRId;
            reply.LvLimit = limit;
        });
        Frame();
        EXPECT_THAT(Tips(), ElementsAre("随从等级上限提升成功！"));
    }
    EXPECT_EQ(Reads(view), "突破等级上限 58 柳算盘 等级上限 62 62 破境丹 9/1 突破");
    EXPECT_EQ(Pictures(button), "-button_gold");
    Click(button);
    EXPECT_THAT(Tips(), ElementsAre("随从等级上限已达最高！"));
    Click(view->Find("Button_Close"));
    EXPECT_FALSE(view->ActiveInHierarchy());
}

// The extra attributes, which come with the first breakthrough, can be rolled anew.
TEST_F(FollowersHouse, AWeaponsPageNamesItsAttributesAndPrices) {
    auto liu = Armed(kLiuRId, kLiu, 30, 12);
    const auto roll = [](Msg::RetinueWeapon& weapon, std::vector<std::pair<int, int>> attributes) {
        weapon.ExtraAttr.clear();
        for (const auto& [type, value] : attributes) {
            auto& rolled = *weapon.ExtraAttr.emplace_back(std::make_shared<Msg::WeaponAttr>());
            rolled.Id = type;
            rolled.Value = value;
            rolled.Tag = 1;
        }
    };
    roll(*liu->Weapon, {{2, 3}, {3, 14}});
    List({Armed(kAshRId, kAsh, 5, 1), liu});
    Mine().SetShowRetinue(kAsh);
    engine::Node* view = Open<FollowWnd_WeaponForge>()->gameObject();
    EXPECT_EQ(
        Reads(view),
        "<color=#6fb6f0>Lv.1 "
        "驿枪</color> 基础属性 攻击 6-9 8-12 生命 32 44 额外属性 武器强化后会出现额外属性 淬火油 <color=#E37C6B>0</"
        "color>/1 升级");
    Show(kLiu);
    EXPECT_EQ(Reads(view),
              "<color=#c08cf0>Lv.12 "
              "精良的铁算盘</color> 基础属性 攻击 38-54 40-57 生命 164 176 额外属性 攻击 3-14 刻纹刀 <color=#E37C6B>0</"
              "color>/2 重置 淬火油 <color=#E37C6B>0</color>/5 升级");
    EXPECT_EQ(Pictures(view->Find("Weapon")), "glow abacus_1");
    Own(109003, 50);
    Own(109004, 50);
    Click(view->Find("UseItem2")->Find("Button"));
    EXPECT_EQ(Asked<C2L_RetinueWeaponResetAttrCommand>().RId, kLiuRId);
    Say<L2C_RetinueWeaponResetAttrCommand>([&](auto& reply) {
        reply.Weapon = Armed(kLiuRId, kLiu, 30, 12)->Weapon;
        roll(*reply.Weapon, {{0, 77}});
    });
    EXPECT_THAT(Tips(), ElementsAre("武器属性重置成功！"));
    EXPECT_EQ(Reads(view->Find("ExtraAttri")) + Marks(view->Find("ExtraAttri"), {"Arrow"}), "生命 77");
    Click(view->Find("UseItem")->Find("Button"));
    EXPECT_EQ(Asked<C2L_RetinueWeaponLvUpCommand>().RId, kLiuRId);
    Show(kAsh);
    EXPECT_EQ(Reads(view),
              "<color=#6fb6f0>Lv.1 "
              "驿枪</color> 基础属性 攻击 6-9 8-12 生命 32 44 额外属性 武器强化后会出现额外属性 淬火油 50/1 升级");
    Click(view->Find("UseItem")->Find("Button"));
    EXPECT_THAT(Unread(), IsEmpty()) << "the other weapon's answer is still due";
}

}  // namespace

}  // namespace VurHotfixRunTime
