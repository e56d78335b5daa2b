#include "framework/ObjectManager.h"

#include "engine/Log.h"
#include "framework/Entity.h"

namespace VurHotfixFramework {

namespace {

auto& Makers() {
    static std::vector<std::unique_ptr<IObjectEventFacade> (*)()> makers;
    return makers;
}

}  // namespace

void ObjectManager::Register(std::unique_ptr<IObjectEventFacade> (*make)()) { Makers().push_back(make); }

ObjectManager::ObjectManager() {
    for (const auto make : Makers()) {
        auto facade = make();
        const std::type_index type = facade->Type();
        mFacades[type] = std::move(facade);
    }
}

IObjectEventFacade* ObjectManager::Facade(const ObjectDisposer& object) const {
    const auto found = mFacades.find(typeid(object));
    return found == mFacades.end() ? nullptr : found->second.get();
}

IObjectEventFacade* ObjectManager::Add(const Object& object) {
    IObjectEventFacade* facade = Facade(*object);
    if (dynamic_cast<IStart*>(facade)) mStarts.push_back(object);
    if (dynamic_cast<IUpdate*>(facade)) mUpdates.push_back(object);
    if (dynamic_cast<ILateUpdate*>(facade)) mLateUpdates.push_back(object);
    return facade;
}

void ObjectManager::FailAwake(const ObjectDisposer& object, size_t arguments) {
    throw std::logic_error(std::string(ShortName(typeid(object))) + " not found awake" + std::to_string(arguments));
}

// Disposed objects leave the list. One that was disposed and woken anew stands in it twice, and has one turn. Objects
// that wake meanwhile have their first turn in the next pass.
template <class Hook>
void ObjectManager::Pass(std::vector<Object>& objects, void (Hook::*step)()) {
    std::unordered_set<const ObjectDisposer*> handled;
    std::erase_if(objects, [&](auto& object) { return object->IsDispose() || !handled.insert(object.get()).second; });
    for (const Object& object : std::vector(objects)) {
        if (object->IsDispose()) continue;
        IObjectEventFacade* facade = Facade(*object);
        const IObjectEventFacade::Turn turn(*facade, object.get());
        engine::Guarded(ShortName(typeid(*object)), [&] { (dynamic_cast<Hook&>(*facade).*step)(); });
    }
}

void ObjectManager::Update(float) {
    auto starts = std::exchange(mStarts, {});
    Pass(starts, &IStart::Start);
    Pass(mUpdates, &IUpdate::Update);
}

void ObjectManager::LateUpdate(float) { Pass(mLateUpdates, &ILateUpdate::LateUpdate); }

}  // namespace VurHotfixFramework
