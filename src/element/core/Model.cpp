#include "element/core/Model.h"

#include "element/core/Element.h"

namespace ElementFramework {

static const auto sType = Describe<Model, Sequence>().Field("AutoClear", &Model::AutoClear);

static void SetCurrent(Entity& host, Object* model) {
    host.SetUserData(Model::Key,
                     model ? Value(Instance{dynamic_cast<void*>(model), &typeid(Model), nullptr}) : Value());
}

// Makes a model current for as long as this object lives, and then the former one again, if it still exists.
class Model::AsCurrent {
public:
    explicit AsCurrent(Model& model) : mHost(model.OwnHost()), mFormer(Find(mHost)) { SetCurrent(mHost, &model); }
    ~AsCurrent() { SetCurrent(mHost, mFormer.lock().get()); }

private:
    Entity& mHost;
    const std::weak_ptr<Object> mFormer;
};

Model::~Model() { ForeExit(); }

std::weak_ptr<Object> Model::Find(const Entity& host) {
    auto* model = FromValue<Model*>(host.GetUserData(Key));
    return model ? model->weak_from_this() : std::weak_ptr<Object>();
}

Model& Model::Current(const Entity& host) {
    if (auto* model = FromValue<Model*>(host.GetUserData(Key))) return *model;
    throw std::runtime_error("there is no model here");
}

Entity& Model::OwnHost() const {
    if (Parasitifer) return *Parasitifer;
    throw std::runtime_error("the model's host is gone");
}

// Listens for the end of its element and host: the model may outlive its state, but neither of them.
void Model::OnStart() {
    Parasitifer = &Host();
    mHostEnds = Parasitifer->Ends.Add([this] { Parasitifer = nullptr; });
    mElementExits = Root().EventOnExit.Add([this](Element&) { ForeExit(); });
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

// Exits the sequence. The model stays current and keeps its entities, unless AutoClear is set.
void Model::OnExit() {
    if (!IsCurrent()) mFormer = Find(OwnHost());
    SetCurrent(OwnHost(), this);
    Sequence::OnExit();
    if (AutoClear->getValue()) ForeExit();
}

void Model::ForeExit() {
    mLateUpdate.Release();
    mFixedUpdate.Release();
    for (const auto& entity : std::exchange(mObjects, {})) entity->Leave();
    mElementExits.Release();
    const auto former = std::static_pointer_cast<Model>(std::exchange(mFormer, {}).lock());
    if (IsCurrent()) SetCurrent(*Parasitifer, former && former->mElementExits ? former.get() : nullptr);
}

bool Model::IsCurrent() const { return Parasitifer && FromValue<Model*>(Parasitifer->GetUserData(Key)) == this; }

// ---- The model's entities and data

std::shared_ptr<Entity> Model::CreateEnity() {
    constexpr size_t kMost = 1000;
    if (mObjects.size() >= kMost) throw std::runtime_error("too many entities");
    const auto entity = std::make_shared<Entity>();
    SetCurrent(*entity, this);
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
