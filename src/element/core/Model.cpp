#include "element/core/Model.h"

#include "element/core/Element.h"

namespace ElementFramework {

static const auto sType = Describe<Model, Sequence>().Field("AutoClear", &Model::AutoClear);

// Models nest: the former one is current again afterwards.
class Model::AsCurrent {
public:
    explicit AsCurrent(Model& model) : mHost(*model.Parasitifer), mFormer(mHost.GetUserData(Key)) {
        mHost.SetUserData(Key, Instance{&model, &typeid(Model), nullptr});
    }
    ~AsCurrent() { mHost.SetUserData(Key, mFormer); }

private:
    Entity& mHost;
    const Value mFormer;
};

Model::~Model() = default;

Model& Model::Current(const Entity& host) {
    if (auto* model = FromValue<Model*>(host.GetUserData(Key))) return *model;
    throw std::runtime_error("there is no model here");
}

void Model::OnStart() {
    Parasitifer = &Host();
    mLateUpdate = Parasitifer->LateUpdate.Add([this] { Forward(&Entity::OnLateUpdate); });
    mFixedUpdate = Parasitifer->FixedUpdate.Add([this] { Forward(&Entity::OnFixedUpdate); });
    const AsCurrent current(*this);
    Sequence::OnStart();
}

int Model::OnUpdate() {
    if (isPause->getValue()) return 0;
    const AsCurrent current(*this);
    Forward(&Entity::OnUpdate);
    return Sequence::OnUpdate();
}

void Model::Forward(void (Entity::*update)()) {
    if (isPause->getValue()) return;
    const AsCurrent current(*this);
    for (const auto& entity : std::vector(mObjects)) (*entity.*update)();
}

// Unless it clears itself it stays current, for whoever clears it later.
void Model::OnExit() {
    if (!IsCurrent()) mFormer = Parasitifer->GetUserData(Key);
    Parasitifer->SetUserData(Key, Instance{this, &typeid(Model), nullptr});
    Sequence::OnExit();
    if (AutoClear->getValue()) ForeExit();
}

void Model::OnElementExit() {
    Sequence::OnElementExit();
    if (Parasitifer) ForeExit();
}

void Model::ForeExit() {
    mLateUpdate.Release();
    mFixedUpdate.Release();
    for (const auto& entity : std::exchange(mObjects, {})) entity->Leave();
    if (IsCurrent()) Parasitifer->SetUserData(Key, std::exchange(mFormer, {}));
}

bool Model::IsCurrent() const { return FromValue<Model*>(Parasitifer->GetUserData(Key)) == this; }

// ---- Its entities and data

std::shared_ptr<Entity> Model::CreateEnity() {
    const auto entity = std::make_shared<Entity>();
    entity->SetUserData(Key, Instance{this, &typeid(Model), nullptr});
    mObjects.push_back(entity);
    return entity;
}

void Model::RemoveEnity(Entity& entity) {
    const auto place = std::ranges::find(mObjects, &entity, [](const auto& one) { return one.get(); });
    if (place == mObjects.end()) return;
    const auto kept = *place;
    mObjects.erase(place);
    kept->Leave();
}

Value Model::GetData(const std::string& key) const {
    const auto found = mVaribles.find(key);
    return found == mVaribles.end() ? Value() : found->second;
}
void Model::SetData(const std::string& key, Value value) { mVaribles[key] = std::move(value); }

}  // namespace ElementFramework
