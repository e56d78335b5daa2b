#include "support/Answers.h"
#include "support/WindowFixture.h"
#include "tables/catalogue/Texts.h"
#include "ui/Window.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/boxes/FadeWnd.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/boxes/LoadingWnd.h"
#include "ui/boxes/MessageBoxWndCoolDown.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/boxes/PromptWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/PointerListener.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> gSaid;
std::function<void()> Say(const std::string& what) {
    return [what] { gSaid.push_back(what); };
}

class Boxes : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        gSaid.clear();
    }
    void TearDown() override {
        EXPECT_THAT(log->lines, IsEmpty());
        WindowFixture::TearDown();
    }
    template <class T>
    static T* Window() {
        return Game::WindowsMgr().FindWindow<T>();
    }
    template <class T>
    static Node* Part(const std::string& name) {
        return Window<T>()->gameObject()->Find(name);
    }
    template <class T>
    static std::string Text(const std::string& name) {
        return Part<T>(name)->template GetBelow<engine::Text>()->Value();
    }
    template <class T>
    static bool Stands() {
        const T* window = Window<T>();
        return window && window->IsVisible();
    }
    template <class T>
    static void Choose(const std::string& button) {
        Pass(0.5f);  // the box grows to its full size
        Click(Part<T>(button));
    }
    static void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.05f) Frame(0.05f);
    }
};

// ---- Questions

TEST_F(Boxes, AnAnswerRunsOnceTheBoxIsClosed) {
    MessageBoxWnd::ShowMsgBox2(
        EStyle::All, "second",
        [] {
            gSaid.push_back(Stands<MessageBoxWnd>() ? "still open" : "yes");
            MessageBoxWnd::ShowMsgBox(EStyle::Cancel, "third", Say("yes"), Say("no"), "回去");
        },
        Say("no"), Say("closed"));
    EXPECT_EQ(Text<MessageBoxWnd>("Text_Content"), "second");
    EXPECT_EQ(Text<MessageBoxWnd>("Button_Mid"), TranslateBaseManager::instance().Find(31124)->content);
    Choose<MessageBoxWnd>("Button_Mid");

    ASSERT_TRUE(Stands<MessageBoxWnd>());
    EXPECT_EQ(Text<MessageBoxWnd>("Text_Content"), "third");
    EXPECT_EQ(Text<MessageBoxWnd>("Button_Cancel"), "回去");
    EXPECT_FALSE(Part<MessageBoxWnd>("Button_Mid")->ActiveSelf());
    Choose<MessageBoxWnd>("Button_Cancel");
    EXPECT_THAT(gSaid, ElementsAre("yes", "no"));
    EXPECT_FALSE(Stands<MessageBoxWnd>());

    MessageBoxWnd::ShowMsgBox2(EStyle::Confirm, "fourth", Say("yes"), Say("no"), Say("closed"));
    EXPECT_FALSE(Part<MessageBoxWnd>("Button_Cancel")->ActiveSelf());
    Choose<MessageBoxWnd>("Button_Cloese");
    EXPECT_THAT(gSaid, ElementsAre("yes", "no", "closed"));
}

// No other question replaces an open one: a tap meant for it must not answer another.
TEST_F(Boxes, AQuestionStaysUntilItIsAnswered) {
    MessageBoxWnd::ShowMsgBox(EStyle::All, "pay 12?", [] {
        gSaid.push_back("paid");
        MessageBoxWnd::ShowMsgBox(EStyle::All, "once more?", Say("more"));
    });
    for (const char* invitation : {"to the well?", "to the tower?"})
        MessageBoxWnd::ShowMsgBoxOf(7, invitation, Say("no"));
    MessageBoxWnd::ShowMsgBoxOf(8, "to the sea?", Say("yes"));
    EXPECT_EQ(Text<MessageBoxWnd>("Text_Content"), "pay 12?");
    Choose<MessageBoxWnd>("Button_Mid");
    EXPECT_EQ(Text<MessageBoxWnd>("Text_Content"), "once more?");
    Choose<MessageBoxWnd>("Button_Mid");
    EXPECT_FALSE(Stands<MessageBoxWnd>()) << "a second tap hits nothing";
    Pass(0.5f);
    EXPECT_EQ(Text<MessageBoxWnd>("Text_Content"), "to the tower?") << "one from each";
    Choose<MessageBoxWnd>("Button_Cancel");
    Pass(0.5f);
    EXPECT_EQ(Text<MessageBoxWnd>("Text_Content"), "to the sea?");
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, "gone with its scene");
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
    Pass(1);
    EXPECT_FALSE(Stands<MessageBoxWnd>());
    EXPECT_THAT(gSaid, ElementsAre("paid", "more"));
}

// A question closes when its hold is dropped. Questions asked later are shown after that.
TEST_F(Boxes, AQuestionIsTakenBackWhenNobodyKeepsIt) {
    auto stairs = HoldQuestion("up the stairs?", Say("up"));
    auto door = HoldQuestion("through the door?", Say("through"));
    MessageBoxWnd::ShowMsgBox(EStyle::All, "pay 12?", Say("paid"));
    door = nullptr;
    EXPECT_EQ(Text<MessageBoxWnd>("Text_Content"), "up the stairs?");
    stairs = nullptr;
    EXPECT_FALSE(Stands<MessageBoxWnd>());
    Pass(0.5f);
    ASSERT_TRUE(Stands<MessageBoxWnd>());
    EXPECT_EQ(Text<MessageBoxWnd>("Text_Content"), "pay 12?");
    EXPECT_THAT(gSaid, IsEmpty());
}

TEST_F(Boxes, NotAgainTodayCountsBeforeTheAnswer) {
    const Answers silenced(Features::SilenceTip, [](int kind) { gSaid.push_back("silent " + std::to_string(kind)); });
    ConfirmBoxWnd::ShowConFirmBox("pay?", ConfirmBoxWnd::Farm, [] {
        gSaid.push_back("paid");
        ConfirmBoxWnd::ShowConFirmBox("more?", 7, Say("more"), Say("enough"));
    });
    ASSERT_TRUE(Until([] { return Stands<ConfirmBoxWnd>(); }));
    EXPECT_FALSE(Part<ConfirmBoxWnd>("Button_Cancel")->ActiveSelf());
    Choose<ConfirmBoxWnd>("hint");
    Choose<ConfirmBoxWnd>("Button_Mid");
    EXPECT_THAT(gSaid, ElementsAre("silent 2", "paid"));

    // The next question starts with the toggle off.
    EXPECT_TRUE(Part<ConfirmBoxWnd>("Button_Cancel")->ActiveSelf());
    Choose<ConfirmBoxWnd>("Button_Mid");
    EXPECT_THAT(gSaid, ElementsAre("silent 2", "paid", "more"));

    ConfirmBoxWnd::ShowConFirmBox("again?", ConfirmBoxWnd::Shop, Say("yes"), Say("no"));
    Choose<ConfirmBoxWnd>("hint");
    Choose<ConfirmBoxWnd>("Button_Cancel");
    EXPECT_THAT(gSaid, ElementsAre("silent 2", "paid", "more", "no"));
}

TEST_F(Boxes, AQuestionWithdrawsItselfWhenItsTimeIsUp) {
    MessageBoxWndCoolDown::ShowMsgBox("retreat?", 15, Say("yes"), Say("no"));
    EXPECT_EQ(Text<MessageBoxWndCoolDown>("Button_Mid"), "确定(15)");
    Pass(1.5f);
    EXPECT_EQ(Text<MessageBoxWndCoolDown>("Button_Mid"), "确定(14)");
    Pass(13);
    EXPECT_EQ(Text<MessageBoxWndCoolDown>("Button_Mid"), "确定(1)");
    Pass(2);
    EXPECT_FALSE(Stands<MessageBoxWndCoolDown>());
    EXPECT_THAT(gSaid, IsEmpty());
}

TEST_F(Boxes, QuestionsAboutTheConnectionStandAboveTheLoading) {
    Game::WindowsMgr().ShowWindow<LoadingWnd>();
    for (const char* button : {"Button_Mid", "Button_Cloese"}) {
        NetTipsWnd::ShowNetBox(EStyle::Confirm, "lost", Say("again"));
        Game::WindowsMgr().ShowWindow<LoadingWnd>();
        Choose<NetTipsWnd>(button);
    }
    EXPECT_THAT(gSaid, ElementsAre("again", "again"));
}

// ---- Tips and other lines over the screen

// A guide filters touches, but questions still answer: the connection may break during the guide.
TEST_F(Boxes, QuestionsAnswerThoughALessonFiltersTouches) {
    PointerListener::ClickListenerHandle = [](const engine::PointerEvent&) { return false; };
    MessageBoxWnd::ShowMsgBox(EStyle::All, "to the well?", Say("to the well"));
    NetTipsWnd::ShowNetBox(EStyle::All, "try again?", Say("again"));
    Choose<NetTipsWnd>("Button_Mid");
    Choose<MessageBoxWnd>("Button_Mid");
    PointerListener::ClickListenerHandle = nullptr;
    EXPECT_THAT(gSaid, ElementsAre("again", "to the well"));
}

TEST_F(Boxes, TipsFloatOneAfterTheOther) {
    const auto shown = [] {
        std::vector<std::string> texts;
        for (const auto& tip : Part<TipsWnd>("TipsNode")->Children())
            if (tip->ActiveSelf()) texts.push_back(tip->GetBelow<engine::Text>()->Value());
        return texts;
    };
    TipsWnd::ShowTips("one");
    Frame();
    EXPECT_THAT(shown(), ElementsAre("one"));
    for (int again = 0; again < 3; ++again) TipsWnd::ShowTips("two");
    TipsWnd::ShowTips("three");
    Frame();
    EXPECT_THAT(shown(), ElementsAre("one"));
    Pass(0.85f);
    EXPECT_THAT(shown(), ElementsAre("one", "two"));
    Pass(0.85f);
    EXPECT_THAT(shown(), ElementsAre("one", "two")) << "the next one waits for room";
    Pass(0.85f);
    EXPECT_THAT(shown(), ElementsAre("three", "two"));
    EXPECT_EQ(Part<TipsWnd>("TipsNode")->ChildCount(), 2u);
    Pass(4.5f);
    EXPECT_THAT(shown(), IsEmpty());
    EXPECT_TRUE(Stands<TipsWnd>());
    Pass(0.3f);
    EXPECT_FALSE(Stands<TipsWnd>());
}

TEST_F(Boxes, TipsWaitUntilALoadingScreenIsGone) {
    auto* loading = Game::WindowsMgr().ShowWindow<LoadingWnd>();
    TipsWnd::ShowTips("lost");
    Pass(6);
    EXPECT_EQ(Part<TipsWnd>("TipsNode")->ChildCount(), 0u);
    loading->Close();
    Frame();
    EXPECT_EQ(Part<TipsWnd>("TipsNode")->ChildCount(), 1u);
}

TEST_F(Boxes, APromptStaysForThreeSeconds) {
    Game::WindowsMgr().ShowWindow<PromptWnd>(std::string("one"));
    Pass(2);
    Game::WindowsMgr().ShowWindow<PromptWnd>(std::string("two"));
    Pass(2);
    EXPECT_EQ(Text<PromptWnd>("Tips"), "two");
    EXPECT_TRUE(Stands<PromptWnd>());
    Pass(1.1f);
    EXPECT_FALSE(Stands<PromptWnd>());
}

// ---- Windows that cover the screen

TEST_F(Boxes, LoadingWaitsUntilAllIsThere) {
    auto* loading = Game::WindowsMgr().ShowWindow<LoadingWnd>();
    const auto progress = [] { return Part<LoadingWnd>("Slider_Progress")->Get<engine::Slider>()->Value(); };
    EXPECT_EQ(progress(), 0);
    EXPECT_NE(Text<LoadingWnd>("Label_Tip"), "");
    for (int frame = 0; frame < 400; ++frame) Frame();
    const float waits = progress();
    EXPECT_TRUE(waits >= 0.7f && waits < 0.95f) << waits;
    Frame();
    EXPECT_EQ(progress(), waits);

    loading->SetIsResLoaded(true);
    for (int frame = 0; frame < 12 && !loading->IsFinish(); ++frame) Frame();
    EXPECT_TRUE(loading->IsFinish());
    EXPECT_TRUE(Stands<LoadingWnd>());  // stays until the scene below it was drawn
    for (int frame = 0; frame < 20; ++frame) Frame();
    EXPECT_FALSE(Stands<LoadingWnd>());

    Game::WindowsMgr().ShowWindow<LoadingWnd>();
    EXPECT_FALSE(loading->IsFinish());
    EXPECT_EQ(progress(), 0);
}

TEST_F(Boxes, FadesEndWhereTheyShould) {
    const auto black = [] { return Part<FadeWnd>("RawImage_Fade")->Get<engine::Graphic>()->color.a; };
    Game::WindowsMgr().ShowWindow<FadeWnd>(true, false);
    EXPECT_EQ(black(), 0);
    Pass(0.25f);
    EXPECT_NEAR(black(), 0.5f, 0.11f);
    Pass(0.5f);
    EXPECT_EQ(black(), 1);
    EXPECT_TRUE(Stands<FadeWnd>());

    Game::WindowsMgr().ShowWindow<FadeWnd>(false, true);
    EXPECT_EQ(black(), 1);
    Pass(0.7f);
    EXPECT_EQ(black(), 0);
    EXPECT_FALSE(Stands<FadeWnd>());
}

}  // namespace

}  // namespace VurHotfixRunTime
