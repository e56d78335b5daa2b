#pragma once
#include "engine/Node.h"
#include "engine/Task.h"
#include "framework/assets/ResourcesManager.h"
#include "framework/objects/ObjectPoolManager.h"

namespace VurHotfixRunTime {

// A pooled object that shows one copy of an asset: an effect, a name plate, a popup. The copy is taken from the
// resources pool or made anew, and goes back into that pool when the object does.
class PoAttachGoBase : public VurHotfixFramework::ObjectDisposer {
public:
    void OnSpawn() override;
    void OnUnspawn() override;
    void OnRelease() override;

    virtual EABType ResType() const = 0;
    virtual std::string ResName() const = 0;  // name of the bundle and its asset; empty: shows nothing
    virtual bool IsLoadResAsync() const { return true; }
    engine::Node* Instance() const { return mInstance; }

protected:
    virtual void OnResLoaded() {}  // called when the copy is there, to set it up
    void LoadRes();
    void ReleaseRes();

private:
    static engine::Task<> LoadAsync(std::shared_ptr<PoAttachGoBase> self, int load, EABType type, std::string name);
    static engine::Node* Make(EABType type, const std::string& name);
    void Take(engine::Node* instance, EABType type, const std::string& name);
    void ReleaseInstance();

    engine::Ref<engine::Node> mInstance;
    EABType mType = EABType::Invalid;  // type of the bundle that the instance was copied from
    std::string mName;
    int mLoad = 0;  // number of the latest load; the end of an earlier one is ignored
};

}  // namespace VurHotfixRunTime
