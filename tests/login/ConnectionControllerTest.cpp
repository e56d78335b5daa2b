#include "login/ConnectionController.h"

#include <gmock/gmock.h>

#include <atomic>

#include "LoginFixture.h"
#include "login/account/AnnouncementWnd.h"
#include "protocol/FriendCommands.h"
#include "support/HttpServer.h"
#include "ui/boxes/LoadingWnd.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/boxes/WaitingWnd.h"

namespace VurHotfixRunTime {

namespace {

class ConnectionRoad : public LoginFixture {
protected:
    void SetUp() override {
        LoginFixture::SetUp();
        GameSetup::instance().NoticeUrl.clear();
        Game::EventMgr().Subscribe<ServiceConnectSucceedEventArgs>([&] { told += "+"; });
        Game::EventMgr().Subscribe<ServiceConnectFailedEventArgs>([&] { told += "?"; });
        Game::EventMgr().Subscribe<ServiceDisConnectEventArgs>([&] { told += "-"; });
    }
    bool Told(std::string_view what) {
        return Until([&] { return told == what; });
    }
    ConnectionController& road() { return Game::Get<ConnectionController>(); }
    std::string Gateway() const { return "127.0.0.1:" + std::to_string(server.Port()); }

    std::string told;
};

}  // namespace

TEST_F(ConnectionRoad, AsksTheGatewayUntilItAnswers) {
    std::atomic<int> asked = 0;
    const HttpServer gateway([&](const std::string&) {
        return ++asked == 1 ? HttpServer::Reply("", "503 Busy") : HttpServer::Reply(Gateway() + ":more\n");
    });
    GameSetup::instance().DNS = gateway.Address();
    for (int press = 0; press < 5; ++press) {  // an impatient player does not make it begin anew
        road().StartConnect();
        Frame();
    }
    EXPECT_TRUE(Told("+"));
    EXPECT_EQ(asked, 2);
    EXPECT_TRUE(server.Accept());
}

TEST_F(ConnectionRoad, AsksAGatewayThatMakesNoSenseAgainAndThenThePlayer) {
    const std::vector<std::string> nonsense{"127.0.0.1",     "127.0.0.1:",      "127.0.0.1:x",
                                            "127.0.0.1:80x", "127.0.0.1:70000", "<html>a:80:</html>"};
    std::atomic<size_t> asked = 0;
    const HttpServer gateway([&](const std::string&) {
        const size_t index = asked++;
        return HttpServer::Reply(index < nonsense.size() ? nonsense[index] : Gateway());
    });
    GameSetup::instance().DNS = gateway.Address();
    road().StartConnect();
    auto* box = Shown<NetTipsWnd>();
    ASSERT_TRUE(box);
    EXPECT_GE(asked, nonsense.size());
    EXPECT_FALSE(box->gameObject()->Find("Button_Cancel")->ActiveSelf()) << "where to?";
    EXPECT_TRUE(Told("+")) << "it goes on meanwhile";
    EXPECT_FALSE(box->IsVisible());
}

// During maintenance a web page stands in the announcement's place.
TEST_F(ConnectionRoad, ShowsNoWebPageAsTheAnnouncement) {
    const HttpServer notices([](const std::string&) { return HttpServer::Reply("<!DOCTYPE html><html></html>"); });
    const HttpServer gateway([this](const std::string&) { return HttpServer::Reply(Gateway()); });
    GameSetup::instance().NoticeUrl = notices.Address();
    GameSetup::instance().DNS = gateway.Address();
    road().StartConnect();
    ASSERT_TRUE(Told("+"));
    road().NoticeContent();
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<AnnouncementWnd>());
}

TEST_F(ConnectionRoad, MakesAConnectionAnewThatBringsNoAnswer) {
    road().ConnectServer(EServerType::Platform, "127.0.0.1", server.Port());
    ASSERT_TRUE(server.Accept());
    ASSERT_TRUE(Told("+"));
    const float patience = std::exchange(ConnectionController::Patience, 0.1f);
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    auto* box = Shown<NetTipsWnd>();
    ASSERT_TRUE(box);
    Game::WindowsMgr().CloseWindow<WaitingWnd>();  // the awaited answer has come after all
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, "the password is wrong");
    Frame();
    EXPECT_FALSE(box->IsVisible());
    EXPECT_TRUE(Shown<MessageBoxWnd>()) << "and is told";
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    ASSERT_TRUE(Shown<NetTipsWnd>());
    ConnectionController::Patience = patience;
    Click(box->gameObject()->Find("Button_Mid"));
    EXPECT_TRUE(server.Accept());
    EXPECT_TRUE(Told("++"));
}

// While answers still come, however slowly, nobody is asked whether to go on. When the server is silent, the question
// stays until an answer comes, however often the client connects anew.
TEST_F(ConnectionRoad, AsksOnlyWhereNothingIsHeard) {
    road().ConnectServer(EServerType::Game, "127.0.0.1", server.Port());
    ASSERT_TRUE(server.Accept());
    ASSERT_TRUE(Told("+"));
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    const auto* box = Game::WindowsMgr().CreateWindow<NetTipsWnd>();
    const auto answer = [] {
        SendCommand<C2L_FriendRecommendCommand>();
        Say<L2C_FriendRecommendCommand>();
    };
    for (int second = 0; second < 100; ++second) {
        if (second % 20 == 0) answer();
        Frame(1);
        ASSERT_FALSE(box->IsVisible()) << second;
    }
    for (int second = 0; second < 30; ++second) Frame(1);
    ASSERT_TRUE(box->IsVisible());
    server.Drop();
    ASSERT_TRUE(Told("+-+"));
    for (int second = 0; second < 30; ++second) Frame(1);
    EXPECT_TRUE(box->IsVisible());
    answer();
    EXPECT_FALSE(box->IsVisible());
}

TEST_F(ConnectionRoad, LeadsNobodyBackWhoHasLeft) {
    road().ConnectServer(EServerType::Game, "127.0.0.1", server.Port());
    ASSERT_TRUE(server.Accept());
    ASSERT_TRUE(Told("+"));
    Game::EventMgr().Fire(ServiceDisConnectEventArgs{static_cast<int>(EServerType::Game)});
    Game::EventMgr().Fire(ServiceConnectFailedEventArgs{static_cast<int>(EServerType::Game)});
    road().Stop();
    for (int frame = 0; frame < 100; ++frame) Frame(0.1f);
    EXPECT_EQ(told, "+-?");
}

TEST_F(ConnectionRoad, TriesAgainAfterALossAndAfterAFailure) {
    road().ConnectServer(EServerType::Platform, "127.0.0.1", server.Port());
    ASSERT_TRUE(server.Accept());
    ASSERT_TRUE(Told("+"));
    Game::ControllerMgr().Reset();  // a loss right after the reset must still be noticed
    server.Drop();
    ASSERT_TRUE(Told("+-+"));
    server.Close();
    EXPECT_TRUE(Until([&] { return told.starts_with("+-+-??"); }));
}

TEST_F(ConnectionRoad, FindsAPlatformServerThatHasMoved) {
    const HttpServer gateway([this](const std::string&) { return HttpServer::Reply(Gateway()); });
    GameSetup::instance().DNS = gateway.Address();
    constexpr int kNobodyThere = 1;
    road().ConnectServer(EServerType::Platform, "127.0.0.1", kNobodyThere);
    EXPECT_TRUE(Until([&] { return told.ends_with("+"); }));
    EXPECT_TRUE(server.Accept());
}

// The client goes on trying whatever the player answers; the question stands above the loading screen.
TEST_F(ConnectionRoad, GoesOnBehindTheQuestion) {
    const int port = server.Port();
    server.Close();
    road().ConnectServer(EServerType::Platform, "127.0.0.1", port);
    for (const char* answer : {"Button_Mid", "Button_Cloese", ""}) {
        auto* box = Shown<NetTipsWnd>();
        ASSERT_TRUE(box) << answer;
        Game::WindowsMgr().ShowWindow<LoadingWnd>();
        for (int frame = 0; frame < 10; ++frame) Frame();
        if (*answer) Click(box->gameObject()->Find(answer));
        EXPECT_EQ(box->IsVisible(), !*answer) << answer;
        told.clear();
        EXPECT_TRUE(Until([&] { return told.starts_with("??"); })) << answer;
    }
}

}  // namespace VurHotfixRunTime
