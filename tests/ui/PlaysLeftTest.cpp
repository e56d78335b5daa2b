/*
 * Checks the counter of plays left and the button that buys more. The fixture gives PlaysLeft a
 * function that describes the current state, and Ask touches the button and reads the question.
 * Confirming runs the buy function, which counts the request and marks it as pending. Further
 * questions are held back until the new count and the OwnedEvent have both arrived.
 */
#include "ui/shared/PlaysLeft.h"

#include "framework/commands/Requests.h"
#include "rules/Player.h"
#include "support/Answers.h"
#include "support/WindowFixture.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kGold = 101002;
int gGold = 0;

class PlaysLeftTest : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        engine::Node* text = engine::Node::Create("Left", screen);
        text->Add<engine::RectTransform>();
        engine::Node* add = engine::Node::Create("Add", screen);
        add->SetLayer(screen->Layer());
        add->Add<engine::RectTransform>()->SetSizeDelta({100, 50});
        add->Add<engine::Image>();
        // The function reads bought when it is called, so a test changes the field and then
        // refreshes.
        plays.Use(text->Add<engine::Text>(), add, [this] {
            return Plays{.left = 1,
                         .most = 3,
                         .bought = bought,
                         .forSale = 4,
                         .prices = {{kGold, 20}, {kGold, 50}},
                         .buy = [this] {
                             ++requests;
                             Requests::Add();
                         }};
        });
        plays.Refresh();
    }
    // Touches the button and returns the question that it asks; empty when it asks none.
    std::string Ask() {
        Click(screen->Find("Add"));
        const auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        return box && box->IsVisible() ? TextOf(box, "Text_Content") : "";
    }
    static void Confirm() { Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm(); }

    const Answers<int64_t(int)> held{Features::GetArticleNum, [](int) -> int64_t { return gGold; }};
    PlaysLeft plays;
    int bought = 0, requests = 0;
};

TEST_F(PlaysLeftTest, CostMoreWithEachPurchase) {
    gGold = 60;
    EXPECT_EQ(TextOf(screen, "Left"), "1/3");
    EXPECT_EQ(Ask(), "是否花费20元宝购买1次挑战次数？");
    Confirm();
    EXPECT_EQ(Ask(), "") << "the first answer is still due";
    bought = 3;
    plays.Refresh();
    EXPECT_EQ(Ask(), "") << "the window was only opened again";
    Game::EventMgr().FireNow(OwnedEvent{});
    // Three are bought but only two prices are listed, so the last one, 50, goes on.
    EXPECT_EQ(Ask(), "是否花费50元宝购买1次挑战次数？") << "the last price holds";
    gGold = 49;
    // The money is checked again on confirming: 49 is less than 50, so no second request goes out.
    Confirm();
    EXPECT_EQ(requests, 1) << "the money went elsewhere meanwhile";
    EXPECT_EQ(Ask(), "");
    gGold = 60;
    // Equals forSale, so there is nothing to ask although the money would do.
    bought = 4;
    EXPECT_EQ(Ask(), "") << "sold out";
}

}  // namespace

}  // namespace VurHotfixRunTime
