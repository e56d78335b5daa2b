#include "framework/objects/ObjectManager.h"

#include "engine/Log.h"
#include "framework/objects/Entity.h"

namespace VurHotfixFramework {

void ObjectManager::CallEach(const Objects& objects, void (Component::*step)()) {
    for (const auto& one : Objects(objects)) {
        const Object object = one.lock();
        if (!object || object->IsDispose()) continue;
        try {
            (object.get()->*step)();
        } catch (...) {  // only this object's step is lost
            engine::RunGuarded(ShortName(typeid(*object)), [] { throw; });
        }
    }
}

void ObjectManager::Update(float) {
    std::erase_if(mObjects, [](const auto& one) {
        const Object object = one.lock();
        return !object || object->IsDispose();
    });
    const Objects woken = std::exchange(mWoken, {});
    mObjects.insert(mObjects.end(), woken.begin(), woken.end());
    CallEach(woken, &Component::Start);
    CallEach(mObjects, &Component::Update);
}

void ObjectManager::LateUpdate(float) {
    CallEach(mObjects, &Component::LateUpdate);
    std::exchange(mDisposed, {}).clear();
}

}  // namespace VurHotfixFramework
