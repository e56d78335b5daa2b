// Tests growth beyond the highest level, and new lives after the first one.
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/character/BeyondWnd.h"
#include "features/character/CemeteryWndEvent.h"
#include "features/character/TopGradeController.h"
#include "features/character/TopGradeEvents.h"
#include "features/character/TransferController.h"
#include "protocol/TopGradeCommands.h"
#include "protocol/TransferCommands.h"
#include "rules/KnownItem.h"
#include "support/Seen.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Growth : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Hear<TopGradeInfoEvent>("info");
        Hear<TopGradeUpdateEvent>("update");
        Hear<TopGradeAttrLvUpEvent>("raised");
        Hear<TopGradeAttrResetEvent>("reset");
        Hear<CemeteryWndEvent::RefreshEquipEvent>("equipment");
    }
    static TopGradeController& TopGrade() { return Game::Get<TopGradeController>(); }
    static TransferController& Lives() { return Game::Get<TransferController>(); }

    // The parts of a TopGradeUpdate, joined: the level and the attributes have changed.
    static constexpr auto kLevelAndAttributes = static_cast<Msg::TopGradeType>(3);

    static std::shared_ptr<Msg::TopGradeAttr> Attr(int idx, int lv) {
        auto attr = std::make_shared<Msg::TopGradeAttr>();
        attr->Idx = idx;
        attr->Lv = lv;
        return attr;
    }
    static void Grow(int lv, int exp) {
        Say<L2C_TopGradeInfoCommand>([=](auto& info) {
            info.Lv = lv;
            info.Exp = exp;
            info.Point = 2;
            info.Attrs = {Attr(0, 1), Attr(4, 6)};
        });
    }
    static void Equipment(int unitId, const std::vector<int64_t>& ids) {
        Say<L2C_TransferEquipInfoCommand>([&](auto& reply) {
            reply.UnitId = unitId;
            for (const int64_t id : ids) {
                reply.EquipItem.push_back(std::make_shared<Msg::TransferEquipItem>());
                reply.EquipItem.back()->EquipId = id;
            }
        });
    }
};

TEST_F(Growth, TakesFromAnUpdateWhatItNames) {
    Grow(12, 50'000);
    EXPECT_FLOAT_EQ(TopGrade().ExpPercent(), 0.25f);
    Say<L2C_TopGradeUpdateCommand>([](auto& push) {
        push.TgType = kLevelAndAttributes;
        push.Lv = 300;
        push.Attrs = {Attr(4, 7), Attr(5, 1)};
    });
    EXPECT_FLOAT_EQ(TopGrade().ExpPercent(), 1);
    EXPECT_EQ(TopGrade().Point, 2);
    std::vector<std::pair<int, int>> attrs;
    for (const auto& attr : TopGrade().Attrs) attrs.emplace_back(attr->Idx, attr->Lv);
    EXPECT_THAT(attrs, ElementsAre(std::pair(0, 1), std::pair(4, 7), std::pair(5, 1)));
    EXPECT_THAT(Heard(), ElementsAre("info", "update"));

    for (const int retCode : {1, 0}) {
        Say<L2C_TopGradeAttrLvUpCommand>([=](auto& reply) { reply.RetCode = retCode; });
        Say<L2C_TopGradeAttrResetCommand>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Oitem = {Reward(101001)};
        });
        EXPECT_EQ(Shown<RewardItemWnd>(), retCode == 0);
        if (retCode) {
            EXPECT_THAT(Heard(), IsEmpty());
        }
    }
    EXPECT_THAT(Heard(), ElementsAre("raised", "reset"));
}

TEST_F(Growth, TakesTheLevelsPlaceOnLabelsAndBars) {
    engine::Node* node = engine::Node::Create("bars", screen);
    auto* label = engine::Node::Create("label", node)->Add<engine::Text>();
    auto* normal = engine::Node::Create("normal", node)->Add<engine::Image>();
    auto* top = engine::Node::Create("top", node)->Add<engine::Image>();
    Say<L2C_TransferInfoCommand>([](auto& info) { info.LimitLv = 80; });

    TopGradeController::RefreshTextFont(label, 12, 0, false);
    EXPECT_EQ(label->Value(), "12");
    const engine::Color ordinary = label->color;

    struct Case {
        int level, topGrade;
        std::string label, text;
        float normal, top;
    };
    const std::vector<Case> cases{{79, 0, "Lv79", "0%", 0, 0},
                                  {79, 3, "Lv79", "0%", 0, 0},  // a new life has not come so far yet
                                  {80, 0, "Lv80", "50%", 0.5f, 0},
                                  {80, 3, "战+3", "50%", 0, 0.5f},
                                  {80, 300, "战+300", "已满级", 0, 1}};
    for (const Case& one : cases) {
        Enter(one.level);
        Grow(one.topGrade, 100'000);
        TopGrade().RefreshTextFont(label, true, "战");
        EXPECT_EQ(label->Value(), one.label);
        const bool isTop = one.level == 80 && one.topGrade > 0;
        EXPECT_EQ(label->color == ordinary, !isTop) << one.label;
        EXPECT_EQ(TopGrade().RefreshFill(normal, top), one.text);
        EXPECT_FLOAT_EQ(normal->FillAmount(), one.normal) << one.label;
        EXPECT_FLOAT_EQ(top->FillAmount(), one.top) << one.label;
        EXPECT_EQ(label->bold, isTop) << one.label;
    }
    TopGradeController::RefreshTextFont(label, 12, 0, true);
    EXPECT_TRUE(label->Value() == "Lv12" && label->color == ordinary && !label->bold);
}

TEST_F(Growth, BringsABonusAtEachStage) {
    Enter(80);
    for (const auto& [level, reached] : {std::pair(49, 0), {50, 1}, {149, 2}}) {
        Grow(level, 0);
        auto* page = Open<BeyondWnd>();
        const auto& stages = page->gameObject()->Find("LevelSet")->Find("Content")->Children();
        EXPECT_EQ(std::ranges::count_if(stages, [](const auto& one) { return one->Find("Over")->ActiveSelf(); }),
                  reached)
            << level;
        page->Close();
    }
}

// The page shows what the chosen attribute's next level adds and costs, and sends no request that cannot be paid.
TEST_F(Growth, IsBoughtAttributeByAttribute) {
    Enter(80);
    Connect();
    Say<L2C_TopGradeInfoCommand>([](auto& info) {
        info.Lv = 63;
        info.StageLv = 1;
        info.Attrs = {Attr(0, 50), Attr(1, 12), Attr(4, 1)};
    });
    Own(KnownItem::SummitStone, 5);
    auto* window = Open<BeyondWnd>();
    engine::Node* page = window->gameObject();
    const auto& cards = page->Find("AtrriPart")->Children();
    const auto marked = [&](const char* mark) {
        std::vector<size_t> found;
        for (size_t card = 0; card < cards.size(); ++card)
            if (cards[card]->Find(mark)->ActiveSelf()) found.push_back(card);
        return found;
    };
    EXPECT_EQ(Reads(page->Find("AtrriPart")),
              "生命 4000 满级 50/50 攻击 72-96 12/50 防御 0 0/50 精准 0 0/50 暴击 0.5% 1/50 暴击抗性 0% 0/50");
    EXPECT_THAT(marked("UnActive"), ElementsAre(2, 3, 5));
    EXPECT_THAT(marked("Active"), IsEmpty());
    EXPECT_EQ(Reads(page->Find("LevelSet")), "巅峰等级 63");
    Press(page->Find("LevelSet")->Find("Content")->Child(1));
    EXPECT_EQ(Reads("LevelSet/Tips_Bubble"), "最大攻击:80");
    engine::Input::Release();
    EXPECT_EQ(Reads(page->Find("Below")), "剩余点数 0 重置");
    constexpr float kHighest = 300;
    EXPECT_FLOAT_EQ(page->Find("LevelSet")->Find<engine::Image>("Fill")->FillAmount(), 63 / kHighest);

    Click(cards[0].get());  // it has its highest level
    EXPECT_EQ(Reads(page->Find("Below")), "剩余点数 0 重置");
    Click(cards[1].get());
    EXPECT_THAT(marked("Active"), ElementsAre(1));
    EXPECT_EQ(Reads(cards[1].get()), "攻击 72-96 +6-8 12/50");
    EXPECT_EQ(Reads(page->Find("Below")), "剩余点数 0 重置 巅峰石 5/3 提升");
    Click(page->Find("Button_LevelUp"));
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(962)));  // he has no points
    Say<L2C_TopGradeUpdateCommand>([](auto& push) {
        push.TgType = Msg::TopGradeType::TgPoint;
        push.Point = 3;
    });
    Click(page->Find("Button_LevelUp"));
    EXPECT_EQ(Asked<C2L_TopGradeAttrLvUpCommand>().Idx, 1);
    Own(KnownItem::SummitStone, 0);
    Say<L2C_TopGradeUpdateCommand>([](auto& push) {
        push.TgType = kLevelAndAttributes;
        push.Lv = 64;
        push.Attrs = {Attr(1, 13)};
    });
    EXPECT_EQ(Reads(cards[1].get()), "攻击 78-104 +6-8 13/50");
    EXPECT_EQ(Reads(page->Find("Below")), "剩余点数 3 重置 巅峰石 <color=#E37C6B>0</color>/3 提升");
    Click(page->Find("Button_LevelUp"));
    EXPECT_THAT(Tips(), ElementsAre(CommonHelper::GetTranslate(963)));  // he has no stone
    Click(cards[1].get());
    EXPECT_THAT(marked("Active"), IsEmpty());
    EXPECT_EQ(Reads(page->Find("Below")), "剩余点数 3 重置");

    Click(page->Find("Button_Change"));
    EXPECT_NE(SayYes(), "no question");
    Asked<C2L_TopGradeAttrResetCommand>();
    for (int frame = 0; frame < 4; ++frame) Frame(0.1f);

    engine::Node* stage = page->Find("Stage1");  // tells its bonus while it is touched
    Press(stage);
    EXPECT_EQ(Reads(stage), "生命:1000");
    engine::Input::Release();
    Frame();
    EXPECT_EQ(Reads(stage), "");
}

TEST_F(Growth, KeepsFormerLivesByPages) {
    EXPECT_EQ(Lives().GetPageCount(), 0);
    Say<L2C_TransferInfoCommand>([](auto& info) {
        for (const int64_t time : {10, 70, 30, 20, 60, 50, 40}) {
            info.InfoItem.push_back(std::make_shared<Msg::TransferInfoItem>());
            info.InfoItem.back()->CreateTime = time;
        }
        info.EquipLimitLv = 60;
    });
    EXPECT_EQ(Lives().GetPageCount(), 3);
    EXPECT_EQ(Lives().GetTransferInfoByPage(1)[0]->CreateTime, 70);
    ASSERT_EQ(Lives().GetTransferInfoByPage(3).size(), 1u);
    EXPECT_EQ(Lives().GetTransferInfoByPage(3)[0]->CreateTime, 10);
    EXPECT_THAT(Lives().GetTransferInfoByPage(4), IsEmpty());
    EXPECT_EQ(Lives().mEquipLimitLv, 60);

    Game::ControllerMgr().Reset();
    EXPECT_EQ(Lives().GetPageCount(), 0) << "another character has lives of his own";
}

TEST_F(Growth, KeepsWhatFormerLivesLeft) {
    Equipment(1020, {1, 2, 3});
    EXPECT_THAT(Heard(), IsEmpty());
    Lives().GetEquips(1020);
    EXPECT_EQ(Lives().GetItem(2)->EquipId, 3);
    Equipment(1020, {7, 8});
    EXPECT_EQ(Lives().GetItem(0)->EquipId, 7);
    Say<L2C_TransferEquipDelCommand>([](auto& push) {
        push.UnitId = 1020;
        push.EquipId = {8, 7};
    });
    EXPECT_EQ(Lives().GetItem(0), nullptr);
    Say<L2C_TransferEquipDelCommand>([](auto& push) { push.UnitId = 1020; });
    EXPECT_THAT(Heard(), ElementsAre("equipment", "equipment", "equipment"));

    for (const int retCode : {1, 0}) {
        Say<L2C_TransferEquipGetCommand>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Oitem = Reward(201001);
        });
        EXPECT_THAT(Tips(), ElementsAre(retCode ? kFailed : CommonHelper::GetTranslate(628)));
        EXPECT_EQ(Shown<RewardItemWnd>(), retCode == 0);
    }
}

}  // namespace

}  // namespace VurHotfixRunTime
