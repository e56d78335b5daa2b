#pragma once
#include "element/core/Composites.h"

namespace ElementFramework {

// A sequence with entities of its own and data that they share. While it runs it is the current one of its host, so
// that nodes below it find it, and so do the elements on its entities.
class Model final : public Sequence {
public:
    static constexpr int Key = 1045890909;   // of an entity's user data
    static Model* Of(const Entity& entity);  // none when there is no current one

    ~Model() override;
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;
    void OnElementExit() override;

    Entity& CreateEnity();
    void RemoveEnity(Entity& entity);  // after the update under way
    void Exit();                       // all its entities end
    void ForeExit() { Exit(); }

    VurHotfixFramework::Value GetData(const std::string& key) const;
    void SetData(const std::string& key, VurHotfixFramework::Value value);

    std::shared_ptr<BoolVar> AutoClear = std::make_shared<BoolVar>();  // ends with its run, not only with its element

private:
    template <class Call>
    auto AsCurrent(Call call);
    void Forward(void (Entity::*update)());
    void Unhook();

    List<Entity> mObjects, mGone;
    std::map<std::string, VurHotfixFramework::Value> mVaribles;
    Entity* mHost = nullptr;
    int mLate = 0, mFixed = 0;  // hooks at the host
};

}  // namespace ElementFramework
