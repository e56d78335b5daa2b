#include "element/core/Model.h"

#include "element/core/Entity.h"

namespace ElementFramework {

namespace {

using VurHotfixFramework::Describe, VurHotfixFramework::Value;

const auto sModel = Describe<Model, Sequence>().Field("AutoClear", &Model::AutoClear);

}  // namespace

Model* Model::Of(const Entity& entity) { return VurHotfixFramework::FromValue<Model*>(entity.GetUserData(Key)); }

Model::~Model() { Unhook(); }

template <class Call>
auto Model::AsCurrent(Call call) {
    struct Back {
        Entity& host;
        Value before;
        ~Back() { host.SetUserData(Key, before); }
    } back{*mHost, mHost->GetUserData(Key)};
    mHost->SetUserData(Key, VurHotfixFramework::ToValue(this));
    return call();
}

void Model::OnStart() {
    Unhook();
    if (Element* element = GetRoot<Element>()) mHost = element->Parasitifer;
    if (!mHost) throw std::logic_error("the model has no host");
    mLate = mHost->LateUpdate.Add([this] { Forward(&Entity::OnLateUpdate); });
    mFixed = mHost->FixedUpdate.Add([this] { Forward(&Entity::OnFixedUpdate); });
    AsCurrent([this] { Sequence::OnStart(); });
}

int Model::OnUpdate() {
    if (isPause->getValue() || !mHost) return 0;
    return AsCurrent([this] {
        for (const auto& entity : List<Entity>(mObjects)) entity->OnUpdate();
        const int result = Sequence::OnUpdate();
        for (const auto& entity : std::exchange(mGone, {})) entity->OnDestroy();
        return result;
    });
}

void Model::Forward(void (Entity::*update)()) {
    if (isPause->getValue()) return;
    AsCurrent([&] {
        for (const auto& entity : List<Entity>(mObjects)) (entity.get()->*update)();
    });
}

void Model::OnExit() {
    if (mHost) AsCurrent([this] { Sequence::OnExit(); });
    if (AutoClear->getValue()) Exit();
}

void Model::OnElementExit() {
    Sequence::OnElementExit();
    Exit();
}

void Model::Exit() {
    Unhook();
    for (const auto& entity : std::exchange(mObjects, {})) entity->OnDestroy();
}

void Model::Unhook() {
    if (!mHost) return;
    mHost->LateUpdate.Remove(mLate);
    mHost->FixedUpdate.Remove(mFixed);
    mHost = nullptr;
}

// ---- Its entities and data

Entity& Model::CreateEnity() {
    auto& entity = *mObjects.emplace_back(std::make_shared<Entity>());
    entity.SetUserData(Key, VurHotfixFramework::ToValue(this));
    return entity;
}

void Model::RemoveEnity(Entity& entity) {
    const auto place = std::ranges::find(mObjects, &entity, [](const auto& one) { return one.get(); });
    if (place == mObjects.end()) return;
    mGone.push_back(*place);
    mObjects.erase(place);
}

Value Model::GetData(const std::string& key) const {
    const auto found = mVaribles.find(key);
    return found == mVaribles.end() ? Value() : found->second;
}
void Model::SetData(const std::string& key, Value value) { mVaribles[key] = std::move(value); }

// ---- Nodes about the current model

namespace {

class ModelNode : public Node {
protected:
    Model& Current() const {
        if (Model* model = Model::Of(Host())) return *model;
        throw std::logic_error("there is no model");
    }
};

class ClearModel final : public ModelNode {
public:
    int OnUpdate() override {
        Current().Exit();
        return 1;
    }
};

class DataNode : public ModelNode {
public:
    std::shared_ptr<objectVar> Value = std::make_shared<objectVar>();
    std::shared_ptr<StringVar> Key = std::make_shared<StringVar>();
};
class GetModleData final : public DataNode {
public:
    int OnUpdate() override {
        Value->setValue(Current().GetData(Key->getValue()));
        return 1;
    }
};
class SetModleData final : public DataNode {
public:
    int OnUpdate() override {
        Current().SetData(Key->getValue(), Value->getValue());
        return 1;
    }
};

template <class T, class Base>
auto Known() {
    return Describe<T, Base>("ElementFramework." + std::string(VurHotfixFramework::ShortName(typeid(T))));
}
const auto sModelNode = Known<ModelNode, Node>();
const auto sClear = Known<ClearModel, ModelNode>();
const auto sData = Known<DataNode, ModelNode>().Field("Value", &DataNode::Value).Field("Key", &DataNode::Key);
const auto sGet = Known<GetModleData, DataNode>();
const auto sSet = Known<SetModleData, DataNode>();

}  // namespace

}  // namespace ElementFramework
