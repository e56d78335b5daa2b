// Nodes that end their element, make and remove entities, and use the data of the entities' model.
#include "element/core/Element.h"
#include "element/core/Model.h"

namespace ElementFramework {

class Finish final : public Node {
protected:
    int OnUpdate() override {
        Host().DetachElement(Root());
        return 1;
    }
};

class CreateEnity final : public Node {
public:
    std::shared_ptr<objectVar> Entity = std::make_shared<objectVar>();

protected:
    int OnUpdate() override {
        const auto made = Model::Current(Host()).CreateEnity();
        Entity->setValue(Instance{made.get(), &typeid(ElementFramework::Entity), made});
        return 1;
    }
};

// Removes the entity that runs this node.
class RemoveEnity final : public Node {
protected:
    int OnUpdate() override {
        Model::Current(Host()).RemoveEnity(Host());
        return 1;
    }
};

class ClearModel final : public Node {
protected:
    int OnUpdate() override {
        Model::Current(Host()).ForeExit();
        return 1;
    }
};

class ModelData : public Node {
public:
    std::shared_ptr<objectVar> Value = std::make_shared<objectVar>();
    std::shared_ptr<StringVar> Key = std::make_shared<StringVar>();
};
class GetModleData final : public ModelData {
protected:
    int OnUpdate() override {
        Value->setValue(Model::Current(Host()).GetData(Key->getValue()));
        return 1;
    }
};
class SetModleData final : public ModelData {
protected:
    int OnUpdate() override {
        Model::Current(Host()).SetData(Key->getValue(), Value->getValue());
        return 1;
    }
};

namespace {
const auto sFinish = Describe<Finish, Node>();
const auto sCreate = Describe<CreateEnity, Node>().Field("Entity", &CreateEnity::Entity);
const auto sRemove = Describe<RemoveEnity, Node>();
const auto sClear = Describe<ClearModel, Node>();
const auto sData = Describe<ModelData, Node>().Field("Value", &ModelData::Value).Field("Key", &ModelData::Key);
const auto sGet = Describe<GetModleData, ModelData>();
const auto sSet = Describe<SetModleData, ModelData>();
}  // namespace

}  // namespace ElementFramework
