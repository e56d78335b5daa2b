#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/FrameLoop.h"
#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "engine/ui/Canvas.h"
#include "startup/GameSetup.h"
#include "startup/bundles/PathHelper.h"
#include "ui/framework/WindowsManager.h"

// Measures the game at its busiest: 300 windows were open once, 5 are shown.
namespace {

using namespace VurHotfixRunTime;

constexpr int kWindows = 300, kShown = 5;

template <int Number>
class SomeWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "SomeWnd"; }
};

template <int... Number>
void ShowAll(std::integer_sequence<int, Number...>) {
    (Game::WindowsMgr().ShowWindow<SomeWnd<Number + 1>>(), ...);
    while (!Game::WindowsMgr().FindWindow<SomeWnd<kWindows>>()->IsVisible()) engine::FrameLoop::Step(0.02f);
    ((Number < kWindows - kShown ? Game::WindowsMgr().CloseWindow<SomeWnd<Number + 1>>() : void()), ...);
}

class Screen {
public:
    Screen() {
        const auto folder = std::filesystem::temp_directory_path() / "bench_windows";
        engine::Application::SetFolders(folder / "data", folder / "StreamingAssets", folder / "cache");
        GameSetup::instance().IsPublish = false;
        VurBaseFramework::PathHelper::Initalize();
        engine::Application::Start({.headless = true});
        std::string view = "<Node><Image name=\"Frame\"/>";
        for (int row = 0; row < 60; ++row) view += "<Text name=\"Row\" size=\"200 30\">一行字</Text>";
        const std::string bundle = "assets/bundles/ui/somewnd.ab";
        engine::WriteFile((folder / "products/RunTimeResources/PC/StreamingAssets" / bundle).string(),
                          engine::BundleFile{bundle, false, {}, {{"SomeWnd.xml", view + "</Node>"}}}.Pack());
        Game::InitGameModule();
        Game::WindowsMgr().SetWindowsRoot(engine::Canvas::CreateScreen("Screen", engine::Layers::Number("UI"))->node());
        ShowAll(std::make_integer_sequence<int, kWindows>());
    }
    ~Screen() {
        GameModuleManager::Shutdown();
        engine::Application::End();
    }
};

// Updates all windows: at most 0.2 ms.
void UpdateWindows(benchmark::State& state) {
    const Screen screen;
    for (auto _ : state) Game::WindowsMgr().Update(0.016f);
}
BENCHMARK(UpdateWindows)->Unit(benchmark::kMicrosecond);

// Opens a window whose files are loaded: from the request to the picture in one frame, 16 ms at most.
void OpenLoadedWindow(benchmark::State& state) {
    const Screen screen;
    for (auto _ : state) {
        const auto* window = Game::WindowsMgr().ShowWindow<SomeWnd<0>>();
        engine::FrameLoop::Step(0.016f);
        if (!window->IsVisible()) state.SkipWithError("it takes more than a frame");
        state.PauseTiming();
        Game::WindowsMgr().DestroyWindow<SomeWnd<0>>();
        engine::FrameLoop::Step(0.016f);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenLoadedWindow)->Unit(benchmark::kMillisecond);

}  // namespace
