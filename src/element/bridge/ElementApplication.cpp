// Runs element 1 of the file "boot.json" for as long as the game runs; restarts it for each character.
#include "element/bridge/ElementFiles.h"
#include "element/bridge/ElementHelper.h"
#include "element/bridge/ElementScreen.h"
#include "element/bridge/ResourceMgr.h"
#include "element/core/ElementFile.h"
#include "element/core/Entity.h"
#include "engine/Component.h"
#include "engine/Node.h"
#include "engine/Time.h"
#include "features/modes/searchmap/SearchMapController.h"
#include "framework/StartStep.h"
#include "scenes/procedures/ProcedureBase.h"
#include "startup/log/Logger.h"
#include "ui/framework/WindowsManager.h"

namespace ElementFramework {

namespace {

using VurHotfixRunTime::Game, VurHotfixRunTime::EProcedureType;

// Notes when the controllers are reset, because a character leaves or comes back: scripts must then start again.
class Restarts final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override {
        ControllerBase::Reset();
        asked = engine::Time::FrameCount();
    }
    std::optional<long> asked;  // the frame of a reset, until the scripts have started again
};

}  // namespace

// Makes a node of the scene an entity, to which other code attaches elements.
class EntityBehaviour : public engine::Copied<EntityBehaviour, engine::Behaviour> {
public:
    static constexpr std::string_view kNode = "gameObject";  // the entity's data hold the node under this name's hash

    EntityBehaviour() = default;
    EntityBehaviour(const EntityBehaviour& other) : Copied(other) {}  // each copy has its own entity

    void Start() override {
        mEntity->SetUserData(static_cast<int>(ElementFile::CalculateHash(kNode)), ToScripts(node()));
    }
    void Update() override { mEntity->OnUpdate(); }
    void LateUpdate() override { mEntity->OnLateUpdate(); }
    void FixedUpdate() override { mEntity->OnFixedUpdate(); }
    void OnDestroy() override { mEntity->Forget(); }

protected:
    const std::shared_ptr<Entity> mEntity = std::make_shared<Entity>();
};

class ElementApplication final : public engine::Copied<ElementApplication, EntityBehaviour> {
public:
    std::string ElementPath = "boot.json";
    int ElementID = 1;

    ElementApplication() = default;
    ElementApplication(const ElementApplication& other)
        : Copied(other), ElementPath(other.ElementPath), ElementID(other.ElementID) {}

    void Start() override {
        EntityBehaviour::Start();
        mTasks.Run(Load());
    }
    void Update() override {
        auto& asked = Game::Get<Restarts>().asked;
        if (!asked) return EntityBehaviour::Update();
        if (*asked == engine::Time::FrameCount()) return;  // restarts scripts one frame after the reset
        asked.reset();
        if (mIsLoaded) Restart();
    }

private:
    engine::Task<> Load() {
        constexpr float kLogin = 0.3f;  // seconds that scripts wait, to leave the first frames to the login
        co_await ElementFiles::Update();
        mPackaged = co_await ElementFiles::Packaged();
        co_await engine::Seconds(kLogin);
        mIsLoaded = Begin(ElementFiles::From::Anywhere) || Begin(ElementFiles::From::Package);
    }

    bool Begin(ElementFiles::From from) const {
        if (!ElementFiles::LoadElement(ElementPath, from)) return false;
        try {
            mEntity->AttachElement(ElementID);
            return true;
        } catch (const std::exception& error) {
            Logger::LogErrorFormat("{0}: {1}", ElementPath, error.what());
            return false;
        }
    }

    void Restart() {
        ElementHelper::ClearEvent();
        mEntity->OnDestroy();
        EntityBehaviour::Start();  // OnDestroy has cleared the entity's data: sets the node again
        ElementHelper::DestroySceneObjects();
        ResourceMgr::Instance().Destory();
        Game::WindowsMgr().CloseWindow<ElementScreen>();
        mEntity->AttachElement(ElementID);
        if (VurHotfixRunTime::SearchMapController::IsOnMap())
            Game::EventMgr().Fire(VurHotfixRunTime::ProcedureEvents::TransProcedureArgs{EProcedureType::House});
    }

    VurHotfixFramework::HeldBundle mPackaged;  // the application's element files, kept loaded for quick restarts
    bool mIsLoaded = false;
    engine::TaskScope mTasks;
};

static const VurHotfixRunTime::StartStep sStart{VurHotfixRunTime::StartStage::Procedures, [](engine::Node*) {
                                                    auto* node = engine::Node::Create("ElementApplication");
                                                    node->SurviveScenes();
                                                    node->Add<ElementApplication>();
                                                }};

}  // namespace ElementFramework
