// Tests the character's pages in the window of the bag.
#include "engine/ui/Controls.h"
#include "features/Bags.h"
#include "features/character/RoleAttriWnd.h"
#include "features/character/RoleEquipWnd.h"
#include "features/equipment/tips/Tips_EquipWnd.h"
#include "features/inventory/PackWnd.h"
#include "protocol/TopGradeCommands.h"
#include "protocol/TransferCommands.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/people/PlayerName.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kSpear = 201001, kCrown = 202300;

class RolePages : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Enter(9, [](auto& character) {
            character.Name = "阿灯";
            character.Exp = 40;
            character.FightVal = 700;
            character.UnitAttr = std::make_shared<Msg::UnitAttr>();
            character.UnitAttr->Pressure = 150;
            character.UnitAttr->Satiation = 30;
            character.UnitAttr->MaxSatiation = 60;
            character.UnitAttr->Crit = 1550;
        });
        Connect();
        Whole(BagTag::Box, 60, {});
        Whole(BagTag::Equipbar, 10, {Slot(4, Equipment(kCrown, 6))});
        bag = Open<PackWnd>(int{PackWnd::Attributes}, int64_t{0});
    }
    template <class Page>
    Node* View() {
        const WindowBase* page = bag->GetChildWindow<Page>();
        EXPECT_TRUE(page && Until([page] { return page->IsVisible() && !page->IsLoading(); }));
        Frame();
        return page->gameObject();
    }
    // Tells the client what has changed about the character.
    static void Change(const std::function<void(Msg::CharacterData&)>& fill) {
        Say<L2C_NotifyModifyCharacterDataCommand>([&](auto& notice) {
            notice.Data = std::make_shared<Msg::CharacterData>();
            notice.Data->UnitAttr = std::make_shared<Msg::UnitAttr>();
            fill(*notice.Data);
            using Flag = Msg::EMdfCharDataFlag;
            for (const Flag part : {Flag::Exp, Flag::UnitAttr, Flag::FightVal, Flag::NorAttr})
                notice.MdfFlag = static_cast<Flag>(static_cast<int>(notice.MdfFlag) | static_cast<int>(part));
        });
    }
    static float Filled(Node* view, const char* path) {
        return view->FindChild(path)->Get<engine::Image>()->FillAmount();
    }

    PackWnd* bag = nullptr;
};

TEST_F(RolePages, ShowHowThePlayerIs) {
    Node* view = View<RoleAttriWnd>();
    EXPECT_EQ(Filled(view, "RoleBar/Health/Fill"), 0);
    EXPECT_EQ(Filled(view, "RoleBar/SatiFaction/Fill"), 0.5f);
    EXPECT_EQ(Filled(view, "RoleBar/Pressure/Fill"), 1);
    EXPECT_EQ(Filled(view, "RoleBar/Pressure/Fill2"), 0.5f);
    EXPECT_EQ(TextOf(view, "SatisfactionText") + " " + TextOf(view, "PressureText1"), "30/100 150/100");
    EXPECT_EQ(TextOf(view, "CritText"), "15%");
    EXPECT_EQ(TextOf(view, "LvlText"), "Lv9");
    EXPECT_GT(Filled(view, "ExpTips/Exp/Fill"), 0);
    EXPECT_THAT(TextOf(view, "ExpText"), testing::StartsWith("40/"));
    Change([](auto& character) {
        character.Exp = 55;
        character.UnitAttr->Crit = 2000;
    });
    EXPECT_EQ(TextOf(view, "CritText"), "20%");
    EXPECT_THAT(TextOf(view, "ExpText"), testing::StartsWith("55/"));

    // At the highest level of this life, the bar shows the experience for levels beyond it (the top grade).
    Say<L2C_TransferInfoCommand>([](auto& reply) { reply.LimitLv = 9; });
    const auto grow = [](int level, int experience) {
        Say<L2C_TopGradeUpdateCommand>([&](auto& push) {
            push.TgType = Msg::TopGradeType::TgExpLv;
            push.Lv = level;
            push.Exp = experience;
        });
        Frame();
    };
    grow(0, 0);
    EXPECT_EQ(TextOf(view, "ExpText"), "0/200000");
    EXPECT_EQ(Filled(view, "ExpTips/Exp/Fill"), 0);
    grow(300, 0);
    EXPECT_EQ(TextOf(view, "ExpText"), "已满级");
    EXPECT_EQ(Filled(view, "ExpTips/Exp/BeyondLevelFill"), 1);
}

TEST_F(RolePages, NameTheAttributes) {
    Node* view = View<RoleAttriWnd>();
    Change([](auto& character) {
        Msg::UnitAttr& own = *character.UnitAttr;
        own.MinAttack = 10;
        own.MaxAttack = 15;
        uint32_t next = 0;
        for (uint32_t* value : {&own.Defense, &own.Agility, &own.Precision, &own.Dodge, &own.Penetration, &own.Crit,
                                &own.CiritResist, &own.StunResist, &own.CorrosionResist, &own.IllResist,
                                &own.BleedResist, &own.DebuffResist, &own.TrapResist, &own.DeadlyResist})
            *value = 100 * ++next;
    });
    std::string shown;
    for (const auto* text : view->Find("AtrriPart")->GetAllBelow<engine::Text>()) shown += text->Value() + " ";
    EXPECT_EQ(shown,
              "攻击 10-15 防御 100 速度 200 精准 300 闪避 400 穿透 500 暴击 6% 暴击抗性 7% 眩晕抗性 8% 腐蚀抗性 9% "
              "疾病抗性 10% 流血抗性 11% 减益抗性 12% 陷阱抗性 13% 濒死抗性 14% ");
}

TEST_F(RolePages, TakeOffWhatIsWorn) {
    Node* cells = View<RoleEquipWnd>()->Find("Equip");
    EXPECT_EQ(TextOf(cells->Parent(), "FightText"), "700");
    EXPECT_EQ(Reads(cells->Parent()->Find("NamePart")), "阿灯 Lv9 改名");
    EXPECT_FALSE(cells->Parent()->Find("Inheritor_Bg")->ActiveSelf());
    Change([](auto& character) {
        character.FightVal = 760;
        character.NorAttr = std::make_shared<Msg::NorAttr>();
        character.NorAttr->TransferCount = 1;
    });
    EXPECT_EQ(TextOf(cells->Parent(), "FightText"), "760");
    EXPECT_TRUE(cells->Parent()->Find("Inheritor_Bg")->ActiveSelf());
    Click(cells->Find("1"));  // no piece is worn on this part
    Click(cells->Find("2"));
    auto* tips = Game::WindowsMgr().FindWindow<Tips_EquipWnd>();
    ASSERT_TRUE(tips && Until([&] { return tips->IsVisible() && !tips->IsLoading(); }));
    ComeToRest();
    Click(tips->gameObject()->Find("Equip")->Find("RemoveBtn"));
    EXPECT_EQ(Asked<C2L_BagTakeOffEquip>().SrcIdx, 4);
    Update({Slot(4)}, BagTag::Equipbar);
    EXPECT_TRUE(cells->Find("2")->Find("PartName")->ActiveSelf());
    Update({Slot(0, Equipment(kSpear, 0))}, BagTag::Equipbar);
    EXPECT_FALSE(cells->Find("1")->Find("PartName")->ActiveSelf());
}

TEST_F(RolePages, GiveThePlayerAnotherName) {
    Node* view = View<RoleEquipWnd>();
    Node* panel = view->Find("Renamed");
    auto* field = panel->Find("NameText")->Get<engine::InputField>();
    const auto confirm = [&](const char* name) {
        field->SetText(name);
        Click(panel->Find("RandomBtn"));
        ComeToRest();
    };
    const auto answer = [](int code) {
        Say<L2C_ChangeName>([&](auto& reply) {
            reply.RetCode = code;
            reply.Name = "小满";
        });
    };
    Click(view->Find("Renamed_Button"));
    Frame(0.3f);
    confirm("小 满");
    EXPECT_THAT(Tips(), ElementsAre("名字只能包含中文、字母和数字！"));

    confirm("");
    Node* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>()->gameObject();
    Click(question->Find("Button_Mid"));  // a click on the question, beside the panel, doesn't close the panel
    EXPECT_TRUE(panel->ActiveSelf());

    confirm("小满");
    Click(question->Find("Button_Mid"));
    EXPECT_EQ(Asked<C2L_ChangeName>().Name, "小满");
    answer(10179);
    answer(10083);  // a code that has no text of its own
    EXPECT_THAT(Tips(), ElementsAre("该名字已被使用！", "改名失败！"));
    EXPECT_TRUE(panel->ActiveSelf());
    answer(0);
    EXPECT_FALSE(panel->ActiveSelf());
    EXPECT_EQ(TextOf(view->Find("NamePart"), "NameText"), "小满");

    Click(view->Find("Renamed_Button"));
    EXPECT_EQ(field->Value(), "");
    EXPECT_FALSE(view->Find("NamePart")->ActiveSelf());
    Frame(0.3f);
    Click(view->Find("Equip"));
    EXPECT_FALSE(panel->ActiveSelf());
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST(PlayerNames, AreCutByTheirWidth) {
    const std::pair<const char*, const char*> names[]{{"雾港旅团小满a", "雾港旅团小满"},
                                                      {"abcdefghijkl", "abcdefghijkl"},
                                                      {"abcdefghijklm", "abcdefghijkl"},
                                                      {"abcdefghijk满满", "abcdefghijk满"}};
    for (const auto& [typed, kept] : names) EXPECT_EQ(CutName(typed), kept);
}

}  // namespace

}  // namespace VurHotfixRunTime
