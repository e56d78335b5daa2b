/*
 * Brings up the game layer in a fixed order: the modules, the resource manifest, the shaders, then
 * the scene objects that stay for the whole run, most of them handed to the start steps of their
 * stage. InitBase ends there; Init goes on to the procedures. The managers made on the way are
 * kept in the static pointers of Game, so its accessors may be used only after InitGameModule has
 * made them.
 */
#include "framework/Game.h"

#include "engine/Node.h"
#include "framework/IWindowsManager.h"
#include "framework/ProcedureManager.h"
#include "framework/StartStep.h"
#include "framework/assets/AudioManager.h"
#include "framework/assets/ResourcesManager.h"
#include "framework/events/TimerManager.h"
#include "framework/net/NetworkManager.h"
#include "framework/objects/ObjectManager.h"
#include "framework/objects/ObjectPoolManager.h"
#include "startup/GameSetup.h"
#include "startup/LoadAhead.h"
#include "startup/bundles/ResourcesSystem.h"
#include "startup/log/FtpHelper.h"

namespace VurHotfixRunTime {

namespace {

// Loads the bundles that the game needs from the start and keeps for the whole run.
engine::Task<> LoadFirstBundles() {
    // InitBase asks for five of these again by the same type and name, LoadingWnd and WaitingWnd
    // being the other two; a name changed here has to change there too.
    constexpr std::array<std::pair<EABType, const char*>, 7> kFirst{{{EABType::Shader, "shaderCollect"},
                                                                     {EABType::UI, "UIRoot"},
                                                                     {EABType::UI, "LoadingWnd"},
                                                                     {EABType::UI, "WaitingWnd"},
                                                                     {EABType::Misc, "MainCamera"},
                                                                     {EABType::Misc, "HUD"},
                                                                     {EABType::Misc, "AudioMgr"}}};
    // One after the other: each load is awaited before the next one starts.
    for (const auto& [type, name] : kFirst)
        co_await VurBaseFramework::ResourcesManager::Instance().LoadBundleAsync(
            ResourcesManager::GetBundleNameByType(type, name));
}

const VurBaseFramework::LoadAhead sFirstBundles{LoadFirstBundles};

// Copies an asset of the same name as its bundle into the scene, where it stays for the whole run.
engine::Node* CopyForGood(EABType type, const std::string& name) {
    Game::ResourcesMgr().LoadBundleByType(type, name);
    const auto* asset = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(type, name);
    if (!asset) throw std::runtime_error("the game cannot start without " + name);
    engine::Node* copy = asset->Instantiate();
    copy->SurviveScenes();
    return copy;
}

// Starts the first procedure one frame after the modules: both together take too long for one frame.
engine::Task<> Begin() {
    co_await engine::NextFrame();
    StartStep::Run(StartStage::FirstProcedure);
}

}  // namespace

// The helper is made once, at the first call that finds a host. While the host is empty the answer
// is null, but a later call can still make it.
FtpHelper* Game::LogUpload() {
    const auto& server = GameSetup::instance().logServer;
    if (server.host.empty()) return nullptr;
    static FtpHelper helper(server.host, server.username, server.password);
    return &helper;
}

// Modules of equal priority are updated in the order in which they are made here.
void Game::InitGameModule() {
    sPoolMgr = GameModuleManager::CreateModule<ObjectPoolManager>();
    sEventMgr = GameModuleManager::CreateModule<EventManager>();
    sNetworkMgr = GameModuleManager::CreateModule<NetworkManager>();
    sResourcesMgr = GameModuleManager::CreateModule<VurHotfixFramework::ResourcesManager>();
    sFsmMgr = GameModuleManager::CreateModule<FsmManager>();
    sProcedureMgr = GameModuleManager::CreateModule<ProcedureManager>();
    sControllerMgr = GameModuleManager::CreateModule<ControllerManager>();
    // Calls the function that a static WindowsModule object has put here, which also fills
    // sWindowsMgr. That object must exist by now, for the pointer is not checked.
    sWindows = sMakeWindows();
    sObjectMgr = GameModuleManager::CreateModule<ObjectManager>();
    sTimerMgr = GameModuleManager::CreateModule<TimerManager>();
    sAudioMgr = GameModuleManager::CreateModule<AudioManager>();
}

void Game::Init() {
    if (FtpHelper* log = LogUpload()) log->Attach();
    InitBase();
    // Needs the procedure and state machine managers, so it follows InitBase.
    ProcedureMgr().Initialize(FsmMgr());
    StartStep::Run(StartStage::Procedures);
    // Init does not wait for this task: it returns while the first procedure is still to come.
    Begin().Forget();
}

// Each step relies on those before it: ResourcesMgr() can be used only once the modules are made,
// and the manifest is loaded before the first bundle is asked for.
void Game::InitBase() {
    InitGameModule();
    ResourcesSystem::Init();
    ResourcesMgr().LoadManifest();
    ResourcesMgr().LoadBundleByType(EABType::Shader, "shaderCollect");

    engine::Node* ui = CopyForGood(EABType::UI, "UIRoot");
    // The windows get their root before the steps of the UIRoot stage run, so these find it set.
    sWindows->SetWindowsRoot(ui->Find("CanvasRoot"));
    StartStep::Run(StartStage::UIRoot, ui);
    StartStep::Run(StartStage::MainCamera, CopyForGood(EABType::Misc, "MainCamera"));
    StartStep::Run(StartStage::Hud, CopyForGood(EABType::Misc, "HUD"));
    StartStep::Run(StartStage::LoadingWindow);
    StartStep::Run(StartStage::Tables);
    AudioMgr().Init(CopyForGood(EABType::Misc, "AudioMgr"));
}

}  // namespace VurHotfixRunTime
