#include "scenes/procedures/ProcedureChangeScene.h"

#include "engine/Scene.h"
#include "engine/Time.h"
#include "framework/assets/AudioManager.h"
#include "framework/assets/ResourcesManager.h"
#include "login/ReconnectHelper.h"
#include "scenes/procedures/SceneController.h"
#include "tables/catalogue/Scenes.h"
#include "ui/boxes/ILoadingWnd.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

namespace {

const RegisterProcedure<ProcedureChangeScene> sProcedure{};

ILoadingWnd* ShowLoading(EProgressType type) {
    constexpr std::array windows{"LoadingWnd", "CompetitionWnd_Loading", "WaitingWnd"};
    return dynamic_cast<ILoadingWnd*>(Game::WindowsMgr().ShowWindowByName(windows[static_cast<size_t>(type)]));
}

}  // namespace

void ProcedureChangeScene::OnEnter(Machine& owner) {
    ProcedureBase::OnEnter(owner);
    ++mVisit;
    engine::Time::SetScale(1);
    BoxWnd::ForgetWaiting();
    // A way into a duel that another change of scene has cut short leaves its window behind.
    if (WindowBase* duel = Game::WindowsMgr().FindWindowByName("CompetitionWnd_Loading"))
        Game::WindowsMgr().Close(duel);
    mLoadingWnd = ShowLoading(ProcedureDataCache::ProgressType);
    mCurrentLoadSceneBase = SceneBaseManager::instance().Find(ProcedureDataCache::ChangeSceneID);
    if (!mCurrentLoadSceneBase)
        return GiveUp(engine::Format("找不到此场景信息 ID = {0}", ProcedureDataCache::ChangeSceneID));
    Game::AudioMgr().StopBackgroundMusic();
    LoadScene(mCurrentLoadSceneBase->SceneName, mVisit).Forget();
}

engine::Task<> ProcedureChangeScene::LoadScene(std::string sceneName, int visit) {
    // Frames to wait: one in which the last scene is left, and one in which scripts begin anew.
    constexpr int kOthers = 2;
    for (int frame = 0; frame < kOthers; ++frame) co_await engine::NextFrame();
    std::string failure;
    try {
        co_await Game::ResourcesMgr().LoadBundleByTypeAsync(EABType::Scene, sceneName);
    } catch (const std::exception& error) {
        failure = error.what();
    }
    if (visit != mVisit) co_return;
    if (!failure.empty()) co_return GiveUp(failure);
    engine::Scene::Loaded().Remove(mSceneLoaded);
    mSceneLoaded = engine::Scene::Loaded().Add([this](const std::string&) { OnSceneLoaded(); });
    engine::Scene::Load(sceneName);
}

void ProcedureChangeScene::OnSceneLoaded() {
    engine::Scene::Loaded().Remove(mSceneLoaded);
    mIsSceneLoaded = true;
    const EProcedureType next = ProcedureDataCache::NxProcedure;
    mNextProcedureType = ProcedureHelper::GetProcedureByType(next);
    if (!mNextProcedureType) return GiveUp("无效的跳转流程!");
    Game::Get<SceneController>().SceneID = next;
    mNextProcedureInstance = Owner().GetStateByType(*mNextProcedureType);
    if (auto* loading = dynamic_cast<IProcedureLoadRes*>(mNextProcedureInstance)) loading->PreLoadRes();
}

// Goes back to the login; if that is the scene that fails, the player stays where he is.
void ProcedureChangeScene::GiveUp(const std::string& why) {
    Logger::LogError(why);
    if (ProcedureDataCache::NxProcedure != EProcedureType::Login) ReconnectHelper::ReUnknownErrorOccurs();
}

bool ProcedureChangeScene::IsEverythingLoaded() const {
    if (!mIsSceneLoaded || !mNextProcedureType) return false;
    const auto* loading = dynamic_cast<const IProcedureLoadRes*>(mNextProcedureInstance);
    return !loading || loading->LoadProgress() >= 100;
}

void ProcedureChangeScene::OnUpdate(Machine& owner, float deltaTime) {
    if (!IsEverythingLoaded()) return;
    if (mLoadingWnd && !mLoadingWnd->IsFinish()) return mLoadingWnd->SetIsResLoaded(true);
    const SceneBase* scene = mCurrentLoadSceneBase;
    ChangeState(owner, *mNextProcedureType);
    Game::AudioMgr().PlayBackgroundMusic(scene->Bgm);
}

void ProcedureChangeScene::OnLeave(Machine& owner, bool isShutdown) {
    ProcedureBase::OnLeave(owner, isShutdown);
    engine::Scene::Loaded().Remove(mSceneLoaded);
    ++mVisit;
    mIsSceneLoaded = false;
    mNextProcedureType = nullptr;
    mNextProcedureInstance = nullptr;
    auto* loading = std::exchange(mLoadingWnd, nullptr);
    const bool isCurtain = loading && loading->IsCurtain();
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Loading,
                                   isCurtain ? dynamic_cast<WindowBase*>(loading) : nullptr);
}

}  // namespace VurHotfixRunTime
