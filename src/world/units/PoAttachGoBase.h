#pragma once
#include "engine/Node.h"
#include "engine/Task.h"
#include "framework/assets/ResourcesManager.h"
#include "framework/objects/ObjectPoolManager.h"

namespace VurHotfixRunTime {

// A pooled object that shows one copy of an asset: an effect, a name plate, a popup. The copy comes from the resources
// pool or is made, and goes back there with the object.
class PoAttachGoBase : public VurHotfixFramework::ObjectDisposer {
public:
    void OnSpawn() override;
    void OnUnspawn() override;
    void OnRelease() override;

    virtual EABType ResType() const = 0;
    virtual std::string ResName() const = 0;  // of the bundle and the asset; empty: shows nothing
    virtual bool IsLoadResAsync() const { return true; }
    engine::Node* Instance() const { return mInstance; }

protected:
    virtual void OnResLoaded() {}  // the copy is there: set it up
    void LoadRes();
    void ReleaseRes();

private:
    static engine::Task<> LoadAsync(std::shared_ptr<PoAttachGoBase> self, int load, EABType type, std::string name);
    static engine::Node* Make(EABType type, const std::string& name);
    void Take(engine::Node* instance, EABType type, const std::string& name);
    void ReleaseInstance();

    engine::Ref<engine::Node> mInstance;
    EABType mType = EABType::Invalid;  // what the instance is a copy of
    std::string mName;
    int mLoad = 0;  // a load that ends after the object went back, or began another one, is not its own any more
};

}  // namespace VurHotfixRunTime
