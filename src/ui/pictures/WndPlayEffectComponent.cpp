#include "ui/pictures/WndPlayEffectComponent.h"

#include "framework/Game.h"
#include "framework/StartStep.h"
#include "framework/assets/HeldBundle.h"
#include "framework/assets/ResourcesPool.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Presentation.h"
#include "ui/pictures/UIEffectOrder.h"

namespace VurHotfixRunTime {

namespace {

// Loads all effects for the whole run: they are small, and one has to start in the frame in which an answer comes.
engine::Task<> LoadEffects() {
    static auto& held = *new std::vector<HeldBundle>;
    for (const UIEffectBase& row : UIEffectBaseManager::instance().Rows()) {
        const auto loading = HeldBundle::Load(EABType::Effect, row.name);
        held.push_back(co_await loading);
    }
}
const StartStep sEffects{StartStage::FirstProcedure, [](engine::Node*) { LoadEffects().Forget(); }, 1};

}  // namespace

// ---- WndPlayEffectComponent, all effects of a window

WndPlayEffectComponent::WndPlayEffectComponent() = default;
WndPlayEffectComponent::~WndPlayEffectComponent() = default;

RootEffectObject* WndPlayEffectComponent::PlayEffect(int id, engine::Node* parent, FinishHandle finishHandle) {
    const UIEffectBase* row = UIEffectBaseManager::instance().Find(id);
    if (!parent || !row) {
        if (finishHandle) finishHandle(nullptr);
        if (!parent)
            Logger::LogFormat("UIEffect:{0} parent is null", id);
        else
            Logger::LogErrorFormat("UIEffectBaseManager null ID:{0}", id);
        return nullptr;
    }
    const auto playing = std::find_if(m_RootEffectObjects.begin(), m_RootEffectObjects.end(),
                                      [parent](const auto& effect) { return effect->Parent() == parent; });
    if (playing == m_RootEffectObjects.end()) {
        RootEffectObject* effect = m_RootEffectObjects.emplace_back(std::make_unique<RootEffectObject>()).get();
        effect->PlayEffect(*row, parent, std::move(finishHandle), Parent->Order());
        return effect;
    }
    RootEffectObject* effect = playing->get();
    const bool playsOn = effect->Row().id == id && row->coverage != 1;
    if (!playsOn) {
        effect->Dispose(true);
        effect->PlayEffect(*row, parent, std::move(finishHandle), Parent->Order());
    }
    return effect;
}

// Takes the effect off the list before its handler runs: the handler may play the next effect.
void WndPlayEffectComponent::End(RootEffectObject* effect) {
    const auto found = std::find_if(m_RootEffectObjects.begin(), m_RootEffectObjects.end(),
                                    [effect](const auto& one) { return one.get() == effect; });
    if (found == m_RootEffectObjects.end()) return;
    mEnded.push_back(std::move(*found));
    m_RootEffectObjects.erase(found);
    effect->Dispose(true);
}

void WndPlayEffectComponent::ClearItemEffect(engine::Node* parent) {
    for (const auto& effect : m_RootEffectObjects)
        if (parent && effect->Parent() == parent) return End(effect.get());
}

bool WndPlayEffectComponent::ClearEffectById(int id) {
    for (const auto& effect : m_RootEffectObjects) {
        if (effect->Row().id != id) continue;
        End(effect.get());
        return true;
    }
    return false;
}

void WndPlayEffectComponent::ClearAllEffect() {
    for (auto& effect : std::exchange(m_RootEffectObjects, {})) {
        effect->Dispose();
        mEnded.push_back(std::move(effect));
    }
}

void WndPlayEffectComponent::Update(float deltaTime) {
    mEnded.clear();
    for (size_t index = m_RootEffectObjects.size(); index-- > 0;) {
        if (index >= m_RootEffectObjects.size()) continue;
        RootEffectObject* effect = m_RootEffectObjects[index].get();
        effect->Order(Parent->Order());
        effect->Update(deltaTime);
        if (effect->Duration <= 0 && effect->UnDelete()) End(effect);
    }
}

void WndPlayEffectComponent::Dispose() {
    WndComponentBase::Dispose();
    ClearAllEffect();
}

// ---- RootEffectObject, one playing effect

RootEffectObject::~RootEffectObject() { Dispose(); }

void RootEffectObject::PlayEffect(const UIEffectBase& row, engine::Node* parent, FinishHandle finishHandle, int order) {
    Dispose(true);  // the handler of the former effect may have begun another one here
    mUIEffectBase = &row;
    Duration = InitialDuration();
    m_Parent = parent;
    mLoadedHandle = std::move(finishHandle);
    mResName = row.name;
    auto& resources = Game::ResourcesMgr();
    engine::Node* effect = resources.ResPool().Spawn(EABType::Effect, mResName);
    if (!effect) {
        resources.LoadBundleByType(EABType::Effect, mResName);
        if (const auto* made = resources.GetAssetByType<engine::TemplateAsset>(EABType::Effect, mResName))
            effect = made->Instantiate(parent);
        if (!effect) return resources.UnLoadBundleByType(EABType::Effect, mResName);
    }
    effect->SetParent(parent, false);
    effect->SetLayer(parent->Layer(), true);
    mEffectObject = effect;
    effect->GetOrAdd<UIEffectOrder>()->CutByMasks(row.mask == 1);
    Order(order);
    Replay();
}

void RootEffectObject::Order(int order) {
    if (mEffectObject) mEffectObject->GetOrAdd<UIEffectOrder>()->Order(order);
}

void RootEffectObject::Replay() {
    if (mEffectObject) mEffectObject->GetOrAdd<UIEffectOrder>()->Restart();
}

void RootEffectObject::Stop() {
    if (mEffectObject) mEffectObject->GetOrAdd<UIEffectOrder>()->Stop();
}

void RootEffectObject::Update(float deltaTime) {
    Duration -= deltaTime;
    if (mEffectObject && Duration <= 0 && mUIEffectBase->Loop == 1) {
        Duration = InitialDuration();
        Replay();
    }
    if (mTimer) mTimer->Update();
}

void RootEffectObject::Dispose(bool execute) {
    if (mEffectObject) {
        Stop();
        Game::ResourcesMgr().ResPool().Despawn(EABType::Effect, mResName, mEffectObject);
    }
    mEffectObject = nullptr;
    mTimer.reset();
    const auto handle = std::exchange(mLoadedHandle, nullptr);
    if (execute && handle) handle(this);
}

TimeManager::TimerSpawnHelp& RootEffectObject::AddFrameBehavior() {
    mTimer = std::make_unique<TimeManager::TimerSpawnHelp>();
    return *mTimer;
}

float RootEffectObject::InitialDuration() const { return static_cast<float>(mUIEffectBase->duration) / 1000; }
bool RootEffectObject::UnDelete() const { return mUIEffectBase->perpetual == 0; }

}  // namespace VurHotfixRunTime
