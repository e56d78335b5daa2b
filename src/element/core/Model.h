#pragma once
#include "element/core/Composites.h"
#include "element/core/Entity.h"

namespace ElementFramework {

// A sequence with entities of its own and data that its nodes share. While it runs it is the current model of its host
// and of its entities.
class Model final : public Sequence {
public:
    static constexpr int Key = 1045890909;  // the current model's key among an entity's data

    std::shared_ptr<BoolVar> AutoClear = std::make_shared<BoolVar>();  // true: the model's entities end with it

    ~Model() override;
    static Model& Current(const Entity& host);  // throws when the host has no current model

    std::shared_ptr<Entity> CreateEnity();
    void RemoveEnity(Entity& entity);  // also works for the entity that runs just now
    Value GetData(const std::string& key) const;
    void SetData(const std::string& key, Value value);
    void ForeExit();  // ends all entities of the model

protected:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;

private:
    class AsCurrent;
    static std::weak_ptr<Object> Find(const Entity& host);
    void Forward(void (Entity::*update)());
    bool IsCurrent() const;
    Entity& OwnHost() const;

    std::vector<std::shared_ptr<Entity>> mObjects;
    std::unordered_map<std::string, Value> mVaribles;
    Entity* Parasitifer = nullptr;
    std::weak_ptr<Object> mFormer;  // the model that was current before this one
    Hook mLateUpdate, mFixedUpdate, mHostEnds, mElementExits;
};

}  // namespace ElementFramework
