// Tests the account's roles on a game server: the list, the wheel of classes, a new role.
#include <gmock/gmock.h>

#include "LoginFixture.h"
#include "engine/Tween.h"
#include "login/LoginController.h"
#include "login/LoginEvents.h"
#include "login/roles/CreateRoleController.h"
#include "login/roles/CreateRoleWnd.h"
#include "login/roles/RoundSlide.h"
#include "login/roles/SlecetRole_Wnd.h"
#include "protocol/CreateRoleCommands.h"

namespace VurHotfixRunTime {

using engine::InputField;
using engine::Node;
using testing::ElementsAre;

class Roles : public LoginFixture {
protected:
    void Show(std::vector<std::pair<int64_t, int64_t>> idsAndTimes) {
        Connect(EServerType::Game);
        Game::Get<LoginController>().Token = "t";
        Game::Get<LoginController>().UID = "u";
        Say<L2C_GetRoleCommand>([&](auto& reply) {
            for (const auto& [id, time] : idsAndTimes) {
                auto role = std::make_shared<Msg::CreatedRoleInfo>();
                role->PlayerId = id;
                role->UnitId = 1010;
                role->Name = "r" + std::to_string(id);
                role->LastLoginTime = time;
                reply.RolesInfo.push_back(role);
            }
        });
        auto* window = Shown<CreateRoleWnd>();
        ASSERT_TRUE(window);
        root = window->gameObject();
        const char* page = idsAndTimes.empty() ? "CreateRole_Wnd" : "SlecetRole_Wnd";
        ASSERT_TRUE(Until([&] { return root->Find(std::string(page) + "(Clone)"); }));
        for (int frame = 0; frame < 40; ++frame) Frame();  // the page slides in
    }
    std::string Shows(const char* name) const { return root->Find<engine::Text>(name)->Value(); }
    Node* Row(size_t index) const { return root->Find("RoleListView_LoopVertical")->Find("Content")->Child(index); }
    static bool IsOn(Node* below, const char* name) { return below->Find(name)->ActiveSelf(); }
    Node* root = nullptr;
};

TEST_F(Roles, StandWithTheLastPlayedFirstAndTheLastEnteredChosen) {
    LastLoginRoleInfo::Write({"u", 3});
    Show({{1, 100}, {2, 300}, {3, 200}});
    std::vector<int64_t> ids;
    for (const auto& role : Game::Get<CreateRoleController>().CreatedRoleInfos) ids.push_back(role->PlayerId);
    EXPECT_THAT(ids, ElementsAre(2, 3, 1));
    EXPECT_EQ(Shows("NameLevelText"), "Lv0 r3");
    EXPECT_TRUE(IsOn(Row(1), "Selected"));
    EXPECT_TRUE(IsOn(Row(3), "CreatBtn"));

    Click(Row(2));
    Click(root->Find("EnterBtn"));
    EXPECT_EQ(Asked<C2L_EnterGameCommand>().PlayerId, 1);
    EXPECT_EQ(FindByUID(LastLoginRoleInfo::Read(), "u")->playerId, 1);
}

TEST_F(Roles, AreDeletedByAWordAndCanBeKeptWhileTheirTimeRuns) {
    Show({{1, 100}});
    Click(root->Find("DeleteBtn"));
    auto* box = Shown<MessageBoxWnd_DeleteRole>();
    ASSERT_TRUE(box);
    for (const char* word : {"不", "删除"}) {
        EXPECT_TRUE(box->IsVisible());
        box->gameObject()->Find<InputField>("InputField")->SetText(word);
        Click(box->gameObject()->Find("Button_Mid"));
    }
    EXPECT_FALSE(box->IsVisible());
    EXPECT_EQ(Asked<C2L_DelRoleCommand>().Dtype, Msg::DelRoleType::Roldel);

    const auto say = [](Msg::DelRoleType type, int64_t time) {
        Say<L2C_DelRoleCommand>([&](auto& reply) {
            reply.PlayerId = 1;
            reply.Dtype = type;
            reply.RemoveTime = time;
        });
        Frame();
        Frame();
    };
    say(Msg::DelRoleType::Roldel, TimeHelper::Now() + 3'600'000);
    EXPECT_TRUE(IsOn(root, "RegainBtn") && IsOn(Row(0), "Countdown"));
    say(Msg::DelRoleType::Cancle, 0);
    EXPECT_TRUE(IsOn(root, "DeleteBtn") && !IsOn(Row(0), "Countdown"));
    // When the time to take the role back is over, the last role is gone, and a new one can be made.
    say(Msg::DelRoleType::Roldel, 1000);
    EXPECT_TRUE(Until([&] { return root->Find("CreateRole_Wnd(Clone)"); }));
    EXPECT_TRUE(Game::Get<CreateRoleController>().CreatedRoleInfos.empty());
}

TEST_F(Roles, StayChosenWhenOneAboveThemIsGone) {
    LastLoginRoleInfo::Write({"u", 2});
    Show({{1, 300}, {2, 200}, {3, 100}});
    Say<L2C_DelRoleCommand>([](auto& reply) {
        reply.PlayerId = 1;
        reply.Dtype = Msg::DelRoleType::Roldel;
        reply.RemoveTime = 1000;  // this time is over already
    });
    ASSERT_TRUE(Until([] { return Game::Get<CreateRoleController>().CreatedRoleInfos.size() == 2; }));
    Frame();
    EXPECT_TRUE(IsOn(Row(0), "Selected") && !IsOn(Row(1), "Selected"));
    EXPECT_EQ(Shows("NameLevelText"), "Lv0 r2");
}

TEST_F(Roles, AreMadeWithACutNameAndEnterAtOnce) {
    Show({});
    auto* name = root->Find<InputField>("NameText");
    for (const auto& [typed, kept] : std::map<std::string, std::string>{{"abcdefghijkl", "abcdefghijkl"},
                                                                        {"abcdefghijk顾长", "abcdefghijk顾"},
                                                                        {"一二三四五六七八", "一二三四五六"}}) {
        name->SetText(typed);
        name->Focus();
        name->EndEdit();
        EXPECT_EQ(name->Value(), kept);
    }
    for (const char* odd : {"", "小 红", "小红😀", "一二三四五六"}) {
        name->SetText(odd);
        Click(root->Find("CreateBtn"));
    }
    const auto asked = Asked<C2L_CreateRoleCommand>();
    EXPECT_EQ(asked.Name, "一二三四五六") << "the others are not even asked for";
    EXPECT_EQ(asked.Role, 1010u);
    EXPECT_EQ(asked.Token, "t");
    Say<L2C_CreateRoleCommand>([](auto& reply) { reply.PlayerId = 9; });
    EXPECT_EQ(Asked<C2L_EnterGameCommand>().PlayerId, 9);
    EXPECT_EQ(FindByUID(LastLoginRoleInfo::Read(), "u")->playerId, 9) << "the list begins with it next time";
}

class Wheel : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        Node* round = Node::Create("Round");
        root = Node::Create("Wheel", round);
        for (int slot = 0; slot < 8; ++slot) {
            Node* node = Node::Create("Slot", root);
            node->SetLocalEulerAngles({0, 0, slot == 7 ? 30.0f : static_cast<float>(360 - 30 * slot)});
            Node::Create("Head", node);
        }
        wheel = round->Add<RoundSlide>();
        wheel->SetUnitRound(root);
    }
    // Returns a slot's angle from the place of the chosen slot, between -180 and 180 degrees.
    float Place(size_t slot) const { return std::remainder(root->Child(slot)->EulerAngles().z - 310, 360.0f); }
    Node* root = nullptr;
    RoundSlide* wheel = nullptr;
};

// Whatever was chosen before, the slots stand without a gap: three before the chosen one, four behind it.
TEST_F(Wheel, KeepsItsSlotsAroundTheChosenOne) {
    for (const int chosen : {0, 3, 7, 4, 1, 6, 2, 5, 0}) {
        wheel->Select(chosen, 0);
        for (int slot = 0; slot < 8; ++slot) {
            const int after = (slot - chosen + 8) % 8;
            EXPECT_NEAR(Place(static_cast<size_t>(slot)), after <= 4 ? after * -30 : (8 - after) * 30, 0.1)
                << "slot " << slot << " with " << chosen << " chosen";
        }
        EXPECT_NEAR(root->Child(0)->Child(0)->EulerAngles().z, 0, 0.1);
    }
}

TEST_F(Wheel, TurnsUnderTheFingerAndTellsWhereItSettles) {
    int told = -1;
    Game::EventMgr().Subscribe<CreateRoleEvent::SlecetRoleIndexEvent>([&](const auto& event) { told = event.Index; });
    for (const int frames : {10, 1, 0}) {  // a quick flick may fall into one frame, or between two
        wheel->Select(0, 0);
        engine::PointerEvent finger;
        finger.pressPosition = {0, 100};
        const int steps = std::max(frames, 1);
        for (int step = 1; step <= steps; ++step) {  // 300 units up: 60 degrees
            finger.position = {0, 100 + 300.0f * static_cast<float>(step) / static_cast<float>(steps)};
            if (step == 1) wheel->OnBeginDrag(finger);
            wheel->OnDrag(finger);
            if (frames > 0) wheel->Update();
        }
        wheel->OnEndDrag();
        EXPECT_EQ(told, 2) << frames;
    }
}

}  // namespace VurHotfixRunTime
