#pragma once
#include "startup/basics/TimeManager.h"
#include "ui/framework/WindowBase.h"

struct UIEffectBase;

namespace VurHotfixRunTime {

class RootEffectObject;

// Plays effects over a window's controls, by their id in the effect table; one at a time on each node.
//
//   mEffects = AddComponent<WndPlayEffectComponent>();                        // in AfterInit
//   mEffects->PlayEffect(kStrengthened, icon, [this](auto*) { ShowResult(); });
class WndPlayEffectComponent final : public WndComponentBase {
public:
    // Runs when the effect ends or when another one takes its place on the node, but not when the window closes. Gets
    // null when there is no such effect.
    using FinishHandle = std::function<void(RootEffectObject*)>;

    WndPlayEffectComponent();
    ~WndPlayEffectComponent() override;
    RootEffectObject* PlayEffect(int id, engine::Node* parent, FinishHandle finishHandle = {});
    // ClearItemEffect ends the effect on a node, ClearEffectById the one with this id; its handler runs.
    void ClearItemEffect(engine::Node* parent);
    bool ClearEffectById(int id);
    void ClearAllEffect();

    void BeforeClose() override { ClearAllEffect(); }
    void Update(float deltaTime) override;
    void Dispose() override;

private:
    void End(RootEffectObject* effect);
    std::vector<std::unique_ptr<RootEffectObject>> m_RootEffectObjects;
    std::vector<std::unique_ptr<RootEffectObject>> mEnded;  // kept until the next update: their code may still run
};

// One playing effect.
class RootEffectObject {
public:
    using FinishHandle = WndPlayEffectComponent::FinishHandle;
    ~RootEffectObject();

    void PlayEffect(const UIEffectBase& row, engine::Node* parent, FinishHandle finishHandle, int order);
    void Stop();
    void Order(int order);
    void Update(float deltaTime);
    void Dispose(bool execute = false);
    // Returns timers that run as long as the effect, for steps of an animation.
    TimeManager::TimerSpawnHelp& AddFrameBehavior();

    engine::Node* EffectObj() const { return mEffectObject; }
    engine::Node* Parent() const { return m_Parent; }
    const UIEffectBase& Row() const { return *mUIEffectBase; }
    float InitialDuration() const;
    bool UnDelete() const;
    float Duration = 0;  // seconds left

private:
    void Replay();
    engine::Ref<engine::Node> m_Parent, mEffectObject;
    std::string mResName;
    FinishHandle mLoadedHandle;
    const UIEffectBase* mUIEffectBase = nullptr;
    std::unique_ptr<TimeManager::TimerSpawnHelp> mTimer;
};

}  // namespace VurHotfixRunTime
