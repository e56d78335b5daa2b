// Tests the character's dresses, and the equipment that he gets back from former lives.
#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/character/CemeteryWnd.h"
#include "features/character/ClothingPart.h"
#include "features/character/SelectTipsWnd_lineage.h"
#include "features/character/lineageWnd.h"
#include "framework/Records.h"
#include "protocol/SkinCommands.h"
#include "protocol/TransferCommands.h"
#include "rules/KnownItem.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class DressesAndLives : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(80, [](auto& data) {
            data.Name = "阿灯";
            data.GameMoney = std::make_shared<Msg::GameMoney>();
            data.NorAttr = std::make_shared<Msg::NorAttr>();
            data.NorAttr->TransferCount = 7;
        });
        Connect();
    }
    // Tells the client of dresses: the player can buy one in state 0, has it in state 1, and wears it in state 2.
    static void TellDresses(const std::vector<std::pair<int, int>>& states) {
        Say<L2C_SkinInfoCommand>([&](auto& reply) {
            for (const auto& [id, state] : states) {
                auto& dress = Records::Add(reply.SkinInfo);
                dress.TmpId = id;
                dress.State = state;
            }
        });
    }
    // Returns a dress or a person of the page, by its place in the list.
    static engine::Node* Cell(engine::Node* page, const char* list, size_t index) {
        auto cells = page->Find(list)->GetAllBelow<engine::Button>();
        std::erase_if(cells, [](const engine::Button* cell) { return !cell->node()->ActiveInHierarchy(); });
        return cells.at(index)->node();
    }
};

TEST_F(DressesAndLives, SellDressesOnceAndPutThemOn) {
    const auto tell = [](int state) { TellDresses({{101001, state}, {101000, 2}}); };
    auto* page = Open<ClothingPart>(0);
    Asked<C2L_SkinInfoCommand>();
    tell(1);
    engine::Node *buy = page->gameObject()->Find("Button_Buy"), *use = page->gameObject()->Find("Button_Use");
    EXPECT_EQ(TextOf(page, "DressName"), "旧衣");
    EXPECT_FALSE(buy->ActiveSelf() || use->ActiveSelf()) << "he wears it";

    const auto other = [page] { return Cell(page->gameObject(), "ClothingView", 1); };
    const auto isGrey = [&] { return IsGrey(other()->Find("BustIcon")); };
    EXPECT_FALSE(isGrey());
    Click(other());
    EXPECT_TRUE(use->ActiveSelf());
    Click(use);
    Click(use);
    const auto request = Asked<C2L_SkinChangeCommand>();
    EXPECT_EQ(std::pair(request.TmpId, request.Opt), std::pair(101001, Msg::SkinOpt::Change));
    Say<L2C_SkinChangeCommand>();
    Asked<C2L_SkinInfoCommand>();  // no second change was sent before this request

    tell(0);
    EXPECT_TRUE(isGrey());
    Click(other());
    EXPECT_EQ(TextOf(buy, "Text"), "X300");
    Click(buy);
    EXPECT_FALSE(Shown<MessageBoxWnd>()) << "he cannot pay";
}

// Requests name the follower who wears the dress, and each dress shows its own name, words and marks.
TEST_F(DressesAndLives, ClotheFollowersToo) {
    Say<L2C_RetinueListInfoCommand>([](auto& list) { list.RetinueList = {Follower(7, 2005, 3)}; });
    Own(KnownItem::ClothTicket, 20);
    Own(KnownItem::ClothThread, 250);
    const auto tell = [](int state, int stateOfTheOld = 2) {
        TellDresses({{101000, 2}, {200500, stateOfTheOld}, {200501, state}});
    };
    engine::Node* page = Open<ClothingPart>(0)->gameObject();
    const auto figure = [page] {
        std::string names;
        for (const auto& one : page->Find("Scaler")->Children()) names += one->Name();
        return names;
    };
    Asked<C2L_SkinInfoCommand>();
    tell(1);
    EXPECT_EQ(TextOf(page->Find("Conversion"), "NumText") + " " + TextOf(page->Find("Conversion2"), "NumText"),
              "20 250");
    Click(Cell(page, "FollowView", 1));
    EXPECT_EQ(Reads(page->Find("ClothingView")), "旧衣 已穿 归雁");
    EXPECT_EQ(Reads(page->Find("RolePart")), "旧衣 云九娘平日的装束，补过很多次。");
    EXPECT_EQ(figure(), "2005");
    Click(Cell(page, "ClothingView", 1));
    EXPECT_EQ(figure(), "2005_1");
    EXPECT_EQ(Reads(page->Find("RolePart")), "归雁 衣襟上绣着一行往南飞的雁。");
    Click(page->Find("Button_Use"));
    const auto request = Asked<C2L_SkinChangeCommand>();
    EXPECT_EQ(std::pair(request.TmpId, request.RId), std::pair(200501, int64_t{7}));
    Say<L2C_SkinChangeCommand>();
    Asked<C2L_SkinInfoCommand>();
    tell(0);
    EXPECT_EQ(Pictures(page, "CostIcon"), "cloud_thread");
    Frame(0.4f);  // a second touch at the same place would count as a mistake
    Click(page->Find("Button_Buy"));
    EXPECT_NE(SayYes(), "no question");
    const auto purchase = Asked<C2L_SkinChangeCommand>();
    EXPECT_EQ(std::pair(purchase.TmpId, purchase.Opt), std::pair(200501, Msg::SkinOpt::Open));
    Own(KnownItem::ClothThread, 50);
    EXPECT_EQ(TextOf(page->Find("Conversion2"), "NumText"), "50");

    Game::WindowsMgr().CloseWindow<ClothingPart>();
    Open<ClothingPart>(0);
    tell(0);
    EXPECT_EQ(Reads(page->Find("RolePart")), "旧衣 铁卫平日的装束，补过很多次。");  // it begins with the player again

    // A figure's dresses open at the one that is worn.
    tell(2, 1);
    Click(Cell(page, "FollowView", 0));
    Click(Cell(page, "FollowView", 1));
    EXPECT_EQ(Reads(page->Find("RolePart")), "归雁 衣襟上绣着一行往南飞的雁。");
}

TEST_F(DressesAndLives, ListFormerLivesByPages) {
    Say<L2C_TransferInfoCommand>([](auto& reply) {
        for (int life = 0; life < 7; ++life) {
            Msg::TransferInfoItem& one = Records::Add(reply.InfoItem);
            one.UnitId = 1010 + 10 * (life % 3);
            one.Name = "L" + std::to_string(life);
            one.Lv = 80 - life;
            one.CreateTime = 1'700'000'000'000 + life * kDay;
            one.NorAttr = std::make_shared<Msg::NorAttr>();
            one.NorAttr->TopGrade = life % 2 ? 12 : 0;
        }
        reply.LimitLv = 90;
    });
    auto* page = Open<CemeteryWnd_LifeStory>();
    engine::Node *lives = page->gameObject()->Find("Record"), *rules = page->gameObject()->Find("Message");
    EXPECT_EQ(
        Reads(lives),
        "等级上限 90 传承次数 7 L6 Lv.74 2023/11/20 22:13 L5 Lv.75 +12 2023/11/19 22:13 L4 Lv.76 2023/11/18 22:13 1/3");
    EXPECT_EQ(Pictures(lives, "UnitIcon"), "head_1010 head_1030 head_1020");
    for (int touch = 0; touch < 3; ++touch) Click(lives->Find("right"));  // the third page is the last one
    EXPECT_EQ(Reads(lives), "等级上限 90 传承次数 7 L0 Lv.80 2023/11/14 22:13 3/3");
    Click(lives->Find("left"));
    EXPECT_EQ(Reads(lives),
              "等级上限 90 传承次数 7 L3 Lv.77 +12 2023/11/17 22:13 L2 Lv.78 2023/11/16 22:13 L1 Lv.79 +12 2023/11/15 "
              "22:13 2/3");
    Click(lives->Find("Info"));
    EXPECT_TRUE(rules->ActiveSelf());
    Click(page->gameObject()->Find("bgmask"));
    EXPECT_FALSE(rules->ActiveSelf());
    page->Close();
    Open<CemeteryWnd_LifeStory>();
    EXPECT_EQ(TextOf(page, "PageNum_Text"), "1/3");
}

TEST_F(DressesAndLives, GiveBackWhatFormerLivesLeft) {
    for (const int unitId : {1020, 1010})
        Say<L2C_TransferEquipInfoCommand>([=](auto& reply) {
            reply.UnitId = unitId;
            for (const int64_t id : {7, 8}) {
                auto& piece = Records::Add(reply.EquipItem);
                piece.EquipId = id;
                piece.Item = Equipment(202300, 3);
            }
        });
    auto* page = Open<CemeteryWnd_LifeStory>();
    EXPECT_EQ(Reads(page->gameObject()->Find("Classes")), "铁卫 铁卫 符师");
    Click(page->gameObject()->Find("BagView")->GetAllBelow<engine::Button>()[0]->node());
    Click(page->gameObject()->Find("Classes")->Child(1));  // a piece of another class stays chosen no longer
    Click(page->gameObject()->Find("Button_TakeOne"));
    EXPECT_THAT(Tips(), ElementsAre("请先选择装备！"));
    const auto cells = page->gameObject()->Find("BagView")->GetAllBelow<engine::Button>();
    Click(cells[0]->node());
    Click(cells[1]->node());
    Click(page->gameObject()->Find("Button_TakeOne"));
    const auto request = Asked<C2L_TransferEquipGetCommand>();
    EXPECT_EQ(std::pair(request.UnitId, request.EquipId), std::pair(1020, int64_t{8}));
    Say<L2C_TransferEquipDelCommand>([](auto& push) {
        push.UnitId = 1020;
        push.EquipId = {7, 8};
    });
    Click(page->gameObject()->Find("Button_TakeALL"));
    EXPECT_THAT(Tips(), ElementsAre("没有可以取回的装备！"));
}

TEST_F(DressesAndLives, BeginAnotherTime) {
    Enter(80, [](auto& data) {
        data.NorAttr = std::make_shared<Msg::NorAttr>();
        data.NorAttr->TransferCount = 1;
    });
    lineageWnd* story = nullptr;
    SelectTipsWnd_lineage* choice = nullptr;
    const auto hearTheStory = [&] {
        story = Open<lineageWnd>();
        Click(story->gameObject()->Find("Bg"));  // shows the whole first line
        EXPECT_EQ(TextOf(story, "Text_Content"), "恍惚之间，你看见了自己一路走来的身影。");
        for (int touch = 0; touch < 3; ++touch) Click(story->gameObject()->Find("Bg"));
        choice = Game::WindowsMgr().FindWindow<SelectTipsWnd_lineage>();
        ASSERT_TRUE(choice && Until([choice] { return choice->IsVisible(); }));
        ComeToRest();
    };
    hearTheStory();
    Click(choice->gameObject()->Find("Button_lineage"));
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question && question->IsVisible());
    EXPECT_THAT(TextOf(question, "Text_Content"), HasSubstr("确定传承吗？"));
    question->OnCancel();
    Tips();
    hearTheStory();
    engine::Node* cost = choice->gameObject()->Find("Cost");
    EXPECT_EQ(TextOf(cost, "Name") + TextOf(cost, "Num"), "元宝<color=#E37C6B>0</color>/400");  // for a third life
    Click(choice->gameObject()->Find("Button_Cancel"));
    EXPECT_FALSE(choice->IsVisible() || story->IsVisible());
    EXPECT_THAT(Tips(), ElementsAre("下次登录时可以再作选择。"));

    Own(KnownItem::Gold, 400);
    hearTheStory();
    Click(choice->gameObject()->Find("Button_Break"));
    EXPECT_THAT(SayYes(), HasSubstr("确定突破吗？"));
    const auto request = Asked<C2L_TransferTriggerCommand>();
    EXPECT_EQ(std::pair(request.UnitId, request.SaveLv), std::pair(1010, true));
    Say<L2C_TransferTriggerCommand>([](auto& reply) { reply.Oitem = Reward(KnownItem::SummitStone, 10); });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    Asked<C2L_TransferInfoCommand>();  // what the former life left is listed anew
    Asked<C2L_TransferEquipInfoCommand>();
}

TEST_F(DressesAndLives, BeginAsTheChosenClass) {
    Say<L2C_TransferInfoUpdateCommand>([](auto& push) { push.CanTransfer = true; });
    const WindowBase* window = OpenWindow("CreateRoleWnd", true);
    engine::Node* roles = nullptr;
    ASSERT_TRUE(Until([&] {
        return window->IsVisible() && (roles = window->gameObject()->Find("CreateRole")) && roles->ActiveInHierarchy();
    }));
    ComeToRest();
    const auto chosen = [&] {
        std::vector<size_t> marked;
        for (size_t role = 0; role < roles->ChildCount(); ++role)
            if (roles->Child(role)->Find("Selected")->ActiveSelf()) marked.push_back(role);
        return marked;
    };
    EXPECT_EQ(TextOf(window, "NameText"), "阿灯");
    EXPECT_THAT(chosen(), ElementsAre(0));
    Click(roles->Child(2));
    EXPECT_THAT(chosen(), ElementsAre(2));
    Click(window->gameObject()->Find("ReincarnationBtn"));
    EXPECT_EQ(SayYes(), "确定以影客的身份重新开始吗？");
    const auto request = Asked<C2L_TransferTriggerCommand>();
    EXPECT_EQ(std::pair(request.UnitId, request.SaveLv), std::pair(1030, false));
    for (int frame = 0; frame < 4; ++frame) Frame(0.1f);
    Click(window->gameObject()->Find("BackBtn"));
    EXPECT_FALSE(window->IsVisible());
    EXPECT_THAT(Tips(), ElementsAre("下次登录时可以再作选择。"));
}

}  // namespace

}  // namespace VurHotfixRunTime
