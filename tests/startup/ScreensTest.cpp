#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "engine/FrameLoop.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "engine/world/Camera.h"
#include "startup/AppFacade.h"
#include "startup/GameApplication.h"
#include "startup/GameSetup.h"
#include "startup/log/Logger.h"
#include "startup/log/LoggerBehavior.h"
#include "startup/screens/GameSplashUI.h"
#include "startup/screens/MessageBoxUI.h"
#include "startup/screens/TempUIMgr.h"
#include "startup/screens/UpdateUI.h"
#include "support/TestFolder.h"

using namespace VurBaseFramework;

namespace {

// Uses the layouts that are packed into the application.
struct Screens : testing::Test {
    TestFolder folder;
    TempUIMgr& screens = TempUIMgr::Instance();

    void SetUp() override {
        const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        engine::Application::SetFolders(folder / "data", program / "StreamingAssets", folder / "cache");
    }
    void TearDown() override {
        screens.Reset();
        engine::Scene::Clear();
        GameSetup::instance() = {};
        AppFacade::Instance() = {};
    }
    static void Frames(int count, float seconds = 0.1f) {
        for (int i = 0; i < count; ++i) engine::FrameLoop::Step(seconds);
    }
    static engine::Node* Seen(std::string_view name) {
        engine::Node* node = engine::Scene::Find(name);
        return node && node->ActiveInHierarchy() ? node : nullptr;
    }
    static void Click(std::string_view name) {
        Frames(1);  // the node may just have been shown
        const engine::Node* node = Seen(name);
        ASSERT_TRUE(node) << name;
        const engine::Rect area = node->Rect()->LocalRect();
        engine::Input::Press(engine::Canvas::CameraOf(node)->WorldToScreen(node->PointToWorld(area.Centre())).Flat());
        Frames(1);
        engine::Input::Release();
        Frames(1);
    }
};

}  // namespace

TEST_F(Screens, TheGameTakesOverAfterTheSplash) {
    std::string told;
    const auto say = [&told](const char* what) { return [&told, what] { told += what; }; };
    const HotFixHelper::EntryType entry("VurHotfixRunTime.GameEntry", {{"Initialize", say("I")},
                                                                       {"Update", say("u")},
                                                                       {"LateUpdate", say("l")},
                                                                       {"FixedUpdate", [] {}},
                                                                       {"Close", say("C")},
                                                                       {"ApplicationQuit", say("Q")}});
    engine::Node* application = engine::Node::Create("GameApplication");
    application->Add<GameApplication>();
    Frames(14);
    EXPECT_TRUE(Seen("Emblem"));
    EXPECT_EQ(told, "");
    for (int waited = 0; waited < 5000 && told.empty(); ++waited) {  // the game loads behind the splash
        Frames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    Frames(2);
    EXPECT_FALSE(engine::Scene::Find("GameSplashUI(Clone)"));
    EXPECT_TRUE(told.starts_with("Iulul")) << told;
    told.clear();
    engine::Application::OnQuit()();
    application->Destroy();
    EXPECT_EQ(told, "QC");
}

TEST_F(Screens, ASplashThatIsClosedStartsNothing) {
    screens.Init();
    bool finished = false;
    auto& splash = screens.GetUI<GameSplashUI>();
    splash.FinishAction = [&] { finished = true; };
    splash.Show();
    splash.Close();
    for (int i = 0; i < 100; ++i) screens.Update(0.1f);
    EXPECT_FALSE(finished);
}

TEST_F(Screens, TheBarFollowsTheDownload) {
    screens.Init();
    auto& update = screens.ShowUI<UpdateUI>();
    update.ShowChecking();
    EXPECT_TRUE(Seen("CheckUpdate"));
    update.ShowUpdateing();
    EXPECT_FALSE(Seen("CheckUpdate"));
    update.SetUpdateProgress(50);
    screens.Update(0.255f);
    EXPECT_EQ(Seen("Label_Tip")->Get<engine::Text>()->Value(), "25 %");
    EXPECT_NEAR(Seen("Slider_Progress")->Get<engine::Slider>()->Value(), 0.255f, 0.001f);
    screens.Update(1);
    EXPECT_EQ(Seen("Label_Tip")->Get<engine::Text>()->Value(), "50 %");
}

TEST_F(Screens, AMessageMayLeadToTheNext) {
    screens.Init();
    auto& box = screens.ShowUI<MessageBoxUI>();
    std::string pressed;
    box.SetShowData({.content = "?",
                     .left = {"no", {}},
                     .right = {"yes", [&] {
                                   pressed += "yes";
                                   screens.ShowUI<MessageBoxUI>().SetShowData({.content = "!", .middle = {"well", {}}});
                               }}});
    EXPECT_FALSE(Seen("Button_Mid"));
    Click("Button_Right");
    EXPECT_EQ(pressed, "yes");
    EXPECT_EQ(Seen("Text_Tip")->Get<engine::Text>()->Value(), "!");
    EXPECT_FALSE(Seen("Button_Left"));
    Click("Button_Mid");
    EXPECT_FALSE(box.IsShowed());
}

TEST_F(Screens, TheLogPanelKeepsTheLatestLines) {
    LoggerBehavior* panel = LoggerBehavior::Open();
    ASSERT_TRUE(panel);
    for (int i = 0; i < 40; ++i) Logger::ServerLog(std::to_string(i));
    panel->Add("no server line", LoggerBehavior::LoggerType::Error);
    Logger::useLog = false;
    Logger::ServerLog("silent");
    Logger::useLog = true;
    EXPECT_EQ(panel->Lines().size(), 31u);
    Frames(2);
    EXPECT_NE(Seen("Lines")->Get<engine::Text>()->Value().find("<color=yellow>39</color>"), std::string::npos);

    for (const char* name : {"Toggle_Log", "Toggle_Warning", "Toggle_Error"})
        Seen(name)->Get<engine::Toggle>()->SetOn(false);
    Logger::ServerLog("unseen");
    EXPECT_EQ(panel->Lines().back().message, "<color=yellow>39</color>");
    Click("Button_Clear");
    EXPECT_TRUE(panel->Lines().empty());
    Click("Button_Close");
    EXPECT_FALSE(Seen("Lines"));
}
