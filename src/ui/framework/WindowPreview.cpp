#include "ui/framework/WindowPreview.h"

#include <thread>
#include <typeindex>

#include "clock/HeartBeatController.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/RealWait.h"
#include "engine/Time.h"
#include "framework/ProcedureManager.h"
#include "framework/registry/Registry.h"
#include "startup/GameSetup.h"
#include "startup/bundles/PathHelper.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

namespace {

// Updates the game's modules, in place of the game's own entry.
class Ticking final : public engine::Copied<Ticking, engine::Behaviour> {
public:
    void Update() override { GameModuleManager::Update(engine::Time::Delta()); }
    void LateUpdate() override { GameModuleManager::LateUpdate(engine::Time::Delta()); }
};

auto& Fillers() {
    static std::vector<std::function<void()>> fillers;
    return fillers;
}

auto& Samples() {
    static std::unordered_map<std::type_index, std::function<WindowBase*()>> samples;
    return samples;
}

constexpr int64_t kToday = 1'772'971'200'000;  // 2026-03-08 12:00

// Finds a window by its class's name or its template's.
const TypeDescriptor* TypeOf(const std::string& name) {
    if (const TypeDescriptor* type = Registry::Find(name)) return type;
    for (const TypeDescriptor* type : Registry::AllOf(typeid(WindowBase)))
        if (const auto window = Registry::Make<WindowBase>(type->name); window && window->BundleName() == name)
            return type;
    return nullptr;
}

}  // namespace

SampleData::SampleData(std::function<void()> fill) { Fillers().push_back(std::move(fill)); }

void AddSampleWindow(const std::type_info& type, std::function<WindowBase*()> show) {
    Samples()[type] = std::move(show);
}

WindowBase* WhenShown(WindowBase* window, std::function<void(WindowBase&)> then) {
    window->IsVisible() ? then(*window) : window->SetShowHandle(std::move(then));
    return window;
}

void WindowPreview::Start() {
    if (GameSetup::instance().NoticeUrl.empty()) GameSetup::Load();
    GameSetup::instance().IsPublish = false;
    VurBaseFramework::PathHelper::Initalize();
    Game::InitBase();
    Game::ProcedureMgr().Initialize(Game::FsmMgr());  // windows may ask for the procedure: there is none
    auto* ticking = engine::Node::Create("WindowPreview");
    ticking->SurviveScenes();
    ticking->Add<Ticking>();
    Game::Get<HeartBeatController>().ResetGameTime(kToday);  // the same time in every run keeps pictures equal
    for (const auto& fill : Fillers()) engine::RunGuarded("sample data", fill);
    Settle();
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
}

WindowBase* WindowPreview::Show(const std::string& name) {
    const TypeDescriptor* type = TypeOf(name);
    if (!type) return nullptr;
    const auto sample = Samples().find(*type->type);
    return sample == Samples().end() ? Game::WindowsMgr().ShowWindowByName(type->name) : sample->second();
}

void WindowPreview::Settle() {
    using namespace std::chrono;
    constexpr int kStill = 60;  // frames, after which every fade has ended
    const auto patience = steady_clock::now() + seconds(10);
    for (int still = 0; still < kStill; ++still) {
        engine::FrameLoop::Step(1.0f / 60);
        if (!engine::RealWait::Any()) continue;
        if (steady_clock::now() > patience)
            return Logger::LogError("a load or an answer did not come within 10 seconds");
        still = 0;
        std::this_thread::sleep_for(milliseconds(1));
    }
}

}  // namespace VurHotfixRunTime
