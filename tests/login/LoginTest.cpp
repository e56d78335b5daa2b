// Plays the way from the account to the game server on the login's windows.
#include "login/account/LoginWnd.h"

#include <gmock/gmock.h>

#include "LoginFixture.h"
#include "engine/system/Input.h"
#include "engine/ui/RecyclingList.h"
#include "login/ConnectionController.h"
#include "login/LoginController.h"
#include "login/account/ServerSlecetWnd.h"
#include "login/roles/CreateRoleController.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/LoginCommands.h"
#include "support/HttpServer.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/boxes/WaitingWnd.h"

namespace VurHotfixRunTime {

using engine::InputField;
using engine::Text;

class Login : public LoginFixture {
protected:
    static std::string BoxText() {
        auto* box = Shown<MessageBoxWnd>();
        return box ? box->gameObject()->Find<Text>("Text_Content")->Value() : "no box";
    }
    void LogIn(const std::string& account, const std::string& password) {
        Connect(EServerType::Platform);
        window = Game::WindowsMgr().ShowWindow<LoginWnd>();
        ASSERT_TRUE(Shown<LoginWnd>());
        Field("InputField_Account")->SetText(account);
        Field("InputField_Password")->SetText(password);
        Click(window->gameObject()->Find("Button_Login"));
    }
    InputField* Field(const char* name) const { return window->gameObject()->Find<InputField>(name); }
    LoginWnd* window = nullptr;
};

TEST_F(Login, RemembersAnAccountOnlyOnceTheServerHasAcceptedIt) {
    AccountInfo::Write({"hero", "right"});
    LogIn(" hero ", "wrong");
    EXPECT_EQ(Asked<C2L_LoginCommand>().Account, "hero");
    Say<L2C_LoginCommand>([](auto& reply) { reply.Result = 7; });
    EXPECT_EQ(BoxText(), "账号或密码错误，请重试！");
    EXPECT_EQ(AccountInfo::Read().front().Password, "right");

    Game::Get<LoginController>().ReqLogin("hero", "newer");
    Asked<C2L_LoginCommand>();
    Say<L2C_LoginCommand>([](auto& reply) {
        reply.Token = "t";
        reply.Uid = "u";
    });
    Asked<C2L_ServerListCommand>();
    EXPECT_EQ(AccountInfo::Read().front().Password, "newer");
}

TEST_F(Login, OffersTheAccountsThatWereUsedBefore) {
    AccountInfo::Write({"first", "one"});
    AccountInfo::Write({"second", "two"});
    window = Game::WindowsMgr().ShowWindow<LoginWnd>();
    ASSERT_TRUE(Shown<LoginWnd>());
    EXPECT_EQ(Field("InputField_Account")->Value(), "second");
    window->gameObject()->Find<engine::Dropdown>("Dropdown")->SetValue(1);
    EXPECT_EQ(Field("InputField_Account")->Value() + "/" + Field("InputField_Password")->Value(), "first/one");
}

TEST_F(Login, FollowsTheKeysFromTheAccountOn) {
    Connect(EServerType::Platform);
    window = Game::WindowsMgr().ShowWindow<LoginWnd>();
    ASSERT_TRUE(Shown<LoginWnd>());
    Field("InputField_Account")->Focus();
    for (const char* word : {"hero", "secret"}) {
        engine::Input::Type(word);
        engine::Input::Key(word == std::string("hero") ? "Tab" : "Return");
    }
    Frame();
    const auto asked = Asked<C2L_LoginCommand>();
    EXPECT_EQ(asked.Account + "/" + asked.Password, "hero/secret");
}

TEST_F(Login, PressedWithoutAConnectionIsSentWhenThereIsOne) {
    const HttpServer gateway([this](auto&) { return HttpServer::Reply("127.0.0.1:" + std::to_string(server.Port())); });
    GameSetup::instance().DNS = gateway.Address();
    GameSetup::instance().NoticeUrl.clear();
    Game::Get<LoginController>().ReqLogin("hero", "secret");
    const auto* waiting = Shown<WaitingWnd>();
    ASSERT_TRUE(waiting);
    ASSERT_TRUE(Until([] { return Game::Get<ConnectionController>().IsConnected(); }));
    ASSERT_TRUE(server.Accept());
    EXPECT_EQ(Asked<C2L_LoginCommand>().Password, "secret");
    EXPECT_TRUE(waiting->IsVisible());
    Say<L2C_LoginCommand>([](auto& reply) { reply.Result = 7; });
    EXPECT_FALSE(waiting->IsVisible());
}

TEST_F(Login, ATakenNameCostsNoSecondTyping) {
    Connect(EServerType::Platform);
    Game::WindowsMgr().ShowWindow<RegisteredWnd>();
    auto* board = Shown<RegisteredWnd>();
    ASSERT_TRUE(board);
    for (const char* field : {"InputField_Account", "InputField_Password"})
        board->gameObject()->Find<InputField>(field)->SetText("typed");
    Click(board->gameObject()->Find("Button_Mid"));
    Say<L2C_RegisterCommand>([](auto& reply) { reply.Result = 1; });
    EXPECT_EQ(BoxText(), "注册失败，请换一个名字");
    EXPECT_TRUE(board->IsVisible());
    EXPECT_EQ(board->gameObject()->Find<InputField>("InputField_Account")->Value(), "typed");
    Say<L2C_RegisterCommand>();
    EXPECT_TRUE(Until([&] { return !board->IsVisible(); }));
}

TEST_F(Login, TellsThatThereIsNoServer) {
    Say<L2C_ServerListCommand>();
    EXPECT_EQ(BoxText(), "服务器尚未开放，请稍后再来！");
}

TEST_F(Login, AsksForWhatIsMissing) {
    LogIn("hero", "   ");
    EXPECT_EQ(BoxText(), "账号或密码不能为空！");
}

TEST_F(Login, FillsInTheAccountJustRegistered) {
    LogIn("", "");
    Game::Get<LoginController>().ReqRegist("fresh", "secret");
    EXPECT_EQ(Asked<C2L_RegisterCommand>().Password, "secret");
    Say<L2C_RegisterCommand>();
    ASSERT_TRUE(Until([&] { return Field("InputField_Account")->Value() == "fresh"; }));
    EXPECT_EQ(Field("InputField_Password")->Value(), "secret");
}

class Servers : public LoginFixture {
protected:
    // Shows a list of so many servers: the first two are recommended, the third is closed.
    void Show(int count) {
        auto& login = Game::Get<LoginController>();
        login.UID = "u";
        login.Token = "t";
        Say<L2C_ServerListCommand>([&](auto& reply) {
            for (int index = 0; index < count; ++index) {
                auto server = std::make_shared<Msg::ServerInfo>();
                server->Ip = "127.0.0.1";
                server->Port = static_cast<uint32_t>(this->server.Port());
                server->ServerName = server->ServerId = std::to_string(index);
                server->State = index == 2 ? 3 : 1;
                server->Push = index < 2;
                reply.Info.push_back(server);
            }
        });
        window = Shown<ServerSlecetWnd>();
        ASSERT_TRUE(window);
    }
    std::vector<std::string> Groups() const {
        std::vector<std::string> labels;
        for (const auto& tab : window->gameObject()->Find("DynamicTab")->Children())
            if (tab->ActiveSelf()) labels.push_back(tab->Find("Select")->Find<Text>("Text")->Value());
        return labels;
    }
    std::string Listed(int row) const {
        return TextOf(window->gameObject()->Find("ServerList")->Find<engine::RecyclingList>("ServerView")->CellAt(row),
                      "Text_Name");
    }
    void Agree() const { window->gameObject()->Find<engine::Toggle>("Toggle")->SetOn(true); }
    ServerSlecetWnd* window = nullptr;
};

TEST_F(Servers, StandInGroupsOfEight) {
    Show(19);
    EXPECT_THAT(Groups(), testing::ElementsAre("1-8服", "9-16服", "17-19服"));
    EXPECT_EQ(Listed(1), "1");
    EXPECT_EQ(Listed(2), "no text Text_Name");  // server 2 is not recommended
    Click(window->gameObject()->Find("DynamicTab")->Child(window->gameObject()->Find("DynamicTab")->ChildCount() - 1));
    EXPECT_EQ(Listed(2), "18");
    EXPECT_EQ(Listed(3), "no text Text_Name");
    Show(8);
    EXPECT_THAT(Groups(), testing::ElementsAre("1-8服"));
}

TEST_F(Servers, LetNobodyInWithoutConsentOrWhileTheyAreClosed) {
    Show(4);
    const auto enter = [&](int index) {
        window->Enter(Game::Get<LoginController>().GetServerInfo(index));
        return !window->IsVisible();
    };
    EXPECT_FALSE(enter(0));
    Agree();
    EXPECT_FALSE(enter(2));
    window->Enter(nullptr);
    EXPECT_TRUE(Shown<TipsWnd>());  // tells why the player cannot enter
    EXPECT_TRUE(enter(0));
    EXPECT_TRUE(Shown<WaitingWnd>());
    ASSERT_TRUE(server.Accept());
    EXPECT_EQ(ServersInfo::Read().back().UID, "u");
    EXPECT_TRUE(FindByUID(UserAgreement::Read(), "u"));
}

// A closed server may be open again: the list is asked for anew, and stays as the player sees it.
TEST_F(Servers, AreAskedForAnewBehindTheOpenList) {
    Connect(EServerType::Platform);
    Show(19);
    Agree();
    Click(window->gameObject()->Find("DynamicTab")->Child(window->gameObject()->Find("DynamicTab")->ChildCount() - 1));
    window->Enter(window->getserver("2"));
    Asked<C2L_ServerListCommand>();
    EXPECT_FALSE(Game::WindowsMgr().CreateWindow<WaitingWnd>()->IsVisible());
    Show(18);
    EXPECT_EQ(Listed(0) + " " + Listed(1) + " " + Listed(2), "16 17 no text Text_Name");
    EXPECT_TRUE(window->CheckWhether());
}

TEST_F(Servers, TakeAChosenRoleStraightIntoTheGame) {
    Show(4);
    Agree();
    window->Enter(window->getserver("1"), 42);
    ASSERT_TRUE(server.Accept());
    ASSERT_TRUE(Until([] { return Game::Get<ConnectionController>().IsConnected(); }));
    EXPECT_EQ(Asked<C2L_CheckLogin>().Token, "t");
    Say<L2C_CheckLogin>();
    Asked<C2L_ReqGameServerTimeClock>();
    EXPECT_EQ(Asked<C2L_EnterGameCommand>().PlayerId, 42);
    // When the server refuses the chosen role, the client asks for all roles of the account.
    Say<L2C_EnterGameCommand>([](auto& reply) { reply.Result = 1; });
    EXPECT_EQ(Asked<C2L_GetRoleCommand>().Token, "t");
    EXPECT_FALSE(Game::WindowsMgr().CreateWindow<WaitingWnd>()->IsVisible());
}

TEST_F(Servers, ForgetTheRoleChosenOnAServerThatRefusedThePlayer) {
    Game::WindowsMgr().ShowWindow<LoginWnd>();  // the login window stays open behind the list of servers
    ASSERT_TRUE(Shown<LoginWnd>());
    Show(4);
    Agree();
    window->Enter(window->getserver("1"), 42);
    ASSERT_TRUE(server.Accept());
    Say<L2C_CheckLogin>([](auto& reply) { reply.Result = 1; });
    Show(4);
    Agree();
    window->Enter(window->getserver("0"));
    EXPECT_FALSE(Game::Get<CreateRoleController>().m_slecetRoleCallback);
}

TEST_F(Servers, LieBelowWhatThePlayerIsStillToRead) {
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, "重新连接失败，请重新登录！");
    Show(4);
    EXPECT_GT(Shown<MessageBoxWnd>()->Order(), window->Order());
}

TEST_F(Servers, ShowRolesThatComeLate) {
    Show(4);
    Click(window->gameObject()->Find("Tab")->Child(0));
    const auto role = std::make_shared<Msg::CreatedRoleInfo>();
    role->ServerId = "1";
    Say<L2C_GetAllRolesCommand>([&](auto& push) { push.RolesInfo = {role}; });
    Frame();
    const auto* rows = window->gameObject()->Find("HaveRole")->Find<engine::RecyclingList>("ServerView");
    EXPECT_EQ(TextOf(rows->CellAt(0), "Text_Name"), "1");

    role->ServerId = "gone";
    Say<L2C_GetAllRolesCommand>([&](auto& push) { push.RolesInfo = {role}; });
    Click(rows->CellAt(0));
    EXPECT_TRUE(Shown<TipsWnd>()) << "why he cannot enter";
}

}  // namespace VurHotfixRunTime
