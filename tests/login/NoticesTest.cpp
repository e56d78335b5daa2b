// Tests the login's texts: the consent at the first start, and the news.
#include <gmock/gmock.h>

#include "LoginFixture.h"
#include "login/account/AnnouncementWnd.h"
#include "login/account/PrivacyWnd.h"
#include "support/HttpServer.h"

namespace VurHotfixRunTime {

using engine::Text;

class Notices : public LoginFixture {
protected:
    // Taps a character of a text.
    static void Tap(const Text* text, std::string_view character) {
        const std::string& all = text->Value();
        const auto index = std::ranges::count_if(all.begin(), all.begin() + static_cast<long>(all.find(character)),
                                                 [](char byte) { return (byte & 0xC0) != 0x80; });
        const auto& box = text->Characters().at(static_cast<size_t>(index));
        const engine::Vec3 middle{box.place.x + box.width / 2, box.place.y + box.lineHeight / 2, 0};
        engine::Input::Press(engine::Canvas::WorldToScreen(text->node()->PointToWorld(middle), text->node()->Layer()));
        Frame();
        engine::Input::Release();
        Frame();
    }
};

TEST_F(Notices, LinkTheFirstTwoTitlesOfThePreface) {
    std::atomic<bool> isSlow = false;
    const HttpServer host([&](const std::string& request) {
        while (isSlow) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const auto asks = [&](const char* name) { return request.find(name) != std::string::npos; };
        return HttpServer::Reply(asks("/notice/preface.txt") ? "请阅读《甲》和《乙》，还有《丙》。"
                                 : asks("/notice/user_agreement.txt") ? "agreement"
                                                                      : "policy");
    });
    GameSetup::instance().NoticeUrl = host.Address() + "notice";
    bool isAccepted = false;
    auto* window = Game::WindowsMgr().ShowWindow<PrivacyWnd>([&] { isAccepted = true; });
    engine::Node* root = window->gameObject();
    const auto* text = root->Find("ScrollRect")->Find<Text>("Text");
    const auto shows = [&](const char* part) {
        return Until([&] { return text->Value().find(part) != std::string::npos; });
    };
    ASSERT_TRUE(shows("丙"));
    Frame();
    for (const char* plain : {"请", "丙", "和"}) Tap(text, plain);
    EXPECT_TRUE(root->Find("Button_accept")->ActiveSelf());
    for (const auto& [title, opened] : {std::pair("甲", "agreement"), std::pair("乙", "policy")}) {
        Tap(text, title);
        EXPECT_TRUE(shows(opened));
        EXPECT_FALSE(root->Find("Button_accept")->ActiveSelf());
        Click(root->Find("Button_back"));
        EXPECT_TRUE(shows("丙"));
    }
    isSlow = true;  // the answer is slow: a text that comes after the player has gone back is not shown
    Tap(text, "甲");
    Click(root->Find("Button_back"));
    isSlow = false;
    Until([] { return !engine::RealWait::Any(); });
    EXPECT_TRUE(shows("丙"));

    EXPECT_FALSE(PrivacyWnd::IsAccepted());
    Click(root->Find("Button_accept"));
    EXPECT_TRUE(isAccepted && PrivacyWnd::IsAccepted() && !window->IsVisible());
}

TEST_F(Notices, ShowWhateverTheNewsHold) {
    const auto first = [](const std::string& news) {
        auto* window = Game::WindowsMgr().ShowWindow<AnnouncementWnd>(news);
        return window->gameObject()->Find("MailView")->Find<Text>("Info")->Value();
    };
    EXPECT_EQ(first(R"([{"title": "a", "content": "one"}, {"content": "two"}])"), "one");
    EXPECT_EQ(first("[]"), "one");
    EXPECT_EQ(first(R"([7, {"title": 5}])"), "");
    EXPECT_EQ(first("closed on Monday"), "closed on Monday");
}

}  // namespace VurHotfixRunTime
