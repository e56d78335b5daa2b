#include "login/ReconnectHelper.h"

#include <gmock/gmock.h>

#include "LoginFixture.h"
#include "features/character/CharacterDataController.h"
#include "features/inventory/BagController.h"
#include "framework/assets/AudioManager.h"
#include "login/ConnectionController.h"
#include "login/LoginController.h"
#include "login/account/LoginWnd.h"
#include "login/account/ServerSlecetWnd.h"
#include "login/roles/CreateRoleController.h"
#include "login/roles/IntroductionWnd.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Login.h"
#include "protocol/LoginCommands.h"
#include "startup/GameSetup.h"
#include "support/HttpServer.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/shared/Hub.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

class Reconnect : public LoginFixture {
protected:
    void SetUp() override {
        LoginFixture::SetUp();
        Connect(EServerType::Game);
        Game::EventMgr().Subscribe<ProcedureEvents::TransProcedureArgs>(
            [this](const ProcedureEvents::TransProcedureArgs& event) { next = event.NextProcedure; });
        Say<L2C_EnterGameCommand>([](auto& reply) {
            reply.CharacterData = std::make_shared<Msg::CharacterData>();
            reply.CharacterData->PlayerId = 42;
        });
        Game::Get<LoginController>().Token = "old";
    }
    void TearDown() override {
        ReconnectHelper::IsInGame = false;
        LoginFixture::TearDown();
    }
    static bool IsWaiting() {
        const auto* waiting = Game::WindowsMgr().FindWindow<WaitingWnd>();
        return waiting && waiting->IsVisible();
    }
    static void Refuse(const char* token) {
        Say<L2C_ReEnterGame>([token](auto& reply) {
            reply.Result = 1;
            reply.Token = token;
        });
    }
    EProcedureType next = EProcedureType::Invalid;
};

TEST_F(Reconnect, EntersWithTheSameRole) {
    ReconnectHelper::StartReEnterGame();
    const auto again = Asked<C2L_ReEnterGame>();
    EXPECT_EQ(std::tie(again.PlayerId, again.Token), std::tuple(42, "old"));
    EXPECT_TRUE(IsWaiting());
    Say<L2C_ReEnterGame>([](auto& reply) { reply.CharacterData = std::make_shared<Msg::CharacterData>(); });
    EXPECT_FALSE(IsWaiting());
    EXPECT_EQ(next, EProcedureType::House);  // the town opens even if the server says nothing more
}

// The town loads anew before the introduction opens; the town's music plays again after it.
TEST_F(Reconnect, IntroducesANewLifeInTheTown) {
    ReconnectHelper::StartReEnterGame();
    Say<L2C_ReEnterGame>([](auto& reply) { reply.TranferFlag = true; });
    EXPECT_EQ(next, EProcedureType::House);
    Game::AudioMgr().PlayBackgroundMusic("town");
    for (const Greeting* one : Greeting::All())
        if (one->isDue()) one->greet();
    ASSERT_TRUE(Shown<IntroductionWnd>());
    EXPECT_NE(Game::AudioMgr().BackgroundMusic(), "town");
    Game::WindowsMgr().CloseWindow<IntroductionWnd>();
    EXPECT_EQ(Game::AudioMgr().BackgroundMusic(), "town");
}

TEST_F(Reconnect, LogsInAgainWithANewToken) {
    Refuse("new");
    Click(Shown<NetTipsWnd>()->gameObject()->Find("Button_Cloese"));  // closing the box logs in, as its button does
    EXPECT_EQ(Asked<C2L_CheckLogin>().Token, "new");
    Say<L2C_CheckLogin>();
    EXPECT_EQ(Asked<C2L_EnterGameCommand>().PlayerId, 42);
    EXPECT_TRUE(IsWaiting());
    Say<L2C_EnterGameCommand>([](auto& reply) { reply.Result = 1; });
    EXPECT_FALSE(IsWaiting());
    EXPECT_EQ(next, EProcedureType::Login);
    EXPECT_FALSE(ReconnectHelper::IsInGame);
}

TEST_F(Reconnect, GoesBackToTheLoginWithoutAToken) {
    Refuse("");
    EXPECT_EQ(next, EProcedureType::Login);
    EXPECT_TRUE(Shown<MessageBoxWnd>());
}

// A player who logs out leaves no data for the next account on this device.
TEST_F(Reconnect, WhoLeavesLeavesNothingBehind) {
    ReconnectHelper::IsInGame = true;
    Say<C2L_RspBagCommand>([](auto& reply) {
        reply.BagTag = Msg::BagTag::Box;
        reply.Bag = std::make_shared<Msg::Bag>();
    });
    auto& login = Game::Get<LoginController>();
    login.UID = login.Account = "hero";
    ASSERT_TRUE(Game::Get<BagController>().GetBag(Msg::BagTag::Box));
    ReconnectHelper::GiveUp();
    EXPECT_EQ(next, EProcedureType::Login);
    EXPECT_FALSE(ReconnectHelper::IsInGame);
    EXPECT_FALSE(Game::Get<BagController>().GetBag(Msg::BagTag::Box));
    EXPECT_FALSE(Game::Get<CharacterDataController>().CharacterData());
    EXPECT_FALSE(Game::Get<CharacterDataController>().UnitBase());
    EXPECT_EQ(login.Token + login.UID + login.Account, "");
    EXPECT_FALSE(SendCommand<C2L_CheckLogin>([](auto&) {})) << "the server has nobody to tell";
}

// When the server no longer accepts the login's token, the player logs in again: in the login window if it is open,
// otherwise the login's scene opens.
TEST_F(Reconnect, WhoseLoginHasRunOutLogsInAgain) {
    ReconnectHelper::IsInGame = false;
    const auto refuse = [] { Say<L2C_CheckLogin>([](auto& reply) { reply.Result = 1; }); };
    Game::WindowsMgr().ShowWindow<LoginWnd>();
    ASSERT_TRUE(Shown<LoginWnd>());
    refuse();
    EXPECT_EQ(next, EProcedureType::Invalid);
    EXPECT_FALSE(SendCommand<C2L_CheckLogin>([](auto&) {})) << "a server that hangs up now is not asked again";
    Game::WindowsMgr().CloseWindow<LoginWnd>();
    refuse();
    EXPECT_EQ(next, EProcedureType::Login);
}

// A player without a character in the game goes back to the list of servers, which is asked for anew meanwhile.
TEST_F(Reconnect, WhoHasNotEnteredYetChoosesAnotherServer) {
    ReconnectHelper::IsInGame = false;
    EXPECT_FALSE(ReconnectHelper::CanGiveUp());
    Game::Get<LoginController>().m_ServerInfos.push_back(std::make_shared<Msg::ServerInfo>());
    EXPECT_TRUE(ReconnectHelper::CanGiveUp());
    const HttpServer gateway([this](auto&) { return HttpServer::Reply("127.0.0.1:" + std::to_string(server.Port())); });
    GameSetup::instance().DNS = gateway.Address();
    GameSetup::instance().NoticeUrl.clear();
    ReconnectHelper::GiveUp();
    EXPECT_TRUE(Shown<ServerSlecetWnd>());
    EXPECT_EQ(next, EProcedureType::Invalid);
    ASSERT_TRUE(Until([] { return Game::Get<ConnectionController>().IsConnected(); }));
    ASSERT_TRUE(server.Accept());
    Asked<C2L_ServerListCommand>();
    EXPECT_FALSE(IsWaiting());
}

}  // namespace VurHotfixRunTime
