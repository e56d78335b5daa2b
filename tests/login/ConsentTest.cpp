#include <gmock/gmock.h>

#include "LoginFixture.h"
#include "login/PrivacyWnd.h"
#include "support/HttpServer.h"

namespace VurHotfixRunTime {

using engine::Text;

class Consent : public LoginFixture {
protected:
    void SetUp() override {
        LoginFixture::SetUp();
        GameSetup::instance().NoticeUrl = host.Address() + "news";
        window = Game::WindowsMgr().ShowWindow<PrivacyWnd>([this] { ++accepted; });
        ASSERT_TRUE(Until([&] { return Shows("欢迎"); }));
    }
    void TearDown() override {
        isSlow = false;
        GameSetup::instance().NoticeUrl.clear();
        LoginFixture::TearDown();
    }
    const Text* Shown() const { return window->gameObject()->Find<Text>("Text"); }
    bool Shows(std::string_view what) const { return Shown()->Value().find(what) != std::string::npos; }
    // A finger on the first character of this.
    void Touch(std::string_view what) const {
        Frame();
        const std::string before = Shown()->Value().substr(0, Shown()->Value().find(what));
        const auto index = std::ranges::count_if(before, [](char byte) { return (byte & 0xC0) != 0x80; });
        const auto& character = Shown()->Characters().at(static_cast<size_t>(index));
        const engine::Vec2 middle{character.place.x + character.width / 2, character.place.y + character.lineHeight / 2};
        engine::Input::Press(
            engine::Canvas::WorldToScreen(Shown()->node()->PointToWorld(middle), Shown()->node()->Layer()));
        Frame();
        engine::Input::Release();
        Frame();
    }
    bool CanAccept() const { return window->gameObject()->Find("Button_accept")->ActiveSelf(); }

    std::atomic<bool> isSlow = false;
    const HttpServer host{[this](const std::string& request) {
        while (isSlow) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        if (request.find("/notice/preface.txt") != request.npos) return HttpServer::Reply("欢迎！请读《协议》和《隐私》。");
        return HttpServer::Reply(request.find("/notice/privacy_policy.txt") != request.npos ? "privacy" : "agreement");
    }};
    PrivacyWnd* window = nullptr;
    int accepted = 0;
};

TEST_F(Consent, IsGivenAfterReadingWhatTheTitlesOpen) {
    Touch("欢迎");
    EXPECT_TRUE(CanAccept());
    Touch("《隐私");
    EXPECT_FALSE(CanAccept());
    EXPECT_TRUE(Until([&] { return Shows("privacy"); }));
    Click(window->gameObject()->Find("Button_back"));
    EXPECT_TRUE(Shows("欢迎"));

    // A text that comes after the player has turned back is not shown.
    isSlow = true;
    Touch("《协议");
    Click(window->gameObject()->Find("Button_back"));
    isSlow = false;
    Until([] { return !engine::RealWait::Any(); });
    EXPECT_TRUE(Shows("欢迎") && CanAccept());

    EXPECT_FALSE(PrivacyWnd::IsAccepted());
    Click(window->gameObject()->Find("Button_accept"));
    EXPECT_TRUE(PrivacyWnd::IsAccepted());
    EXPECT_EQ(accepted, 1);
}

}  // namespace VurHotfixRunTime
