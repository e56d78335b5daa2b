#pragma once
#include "framework/ObjectManager.h"

namespace VurHotfixRunTime {

// Facades of classes that have the hooks as operations of their own; the arguments are those of Awake:
//
//   static const VurHotfixFramework::ObjectEventFacadeAttribute<Ticked<UnitMoveComponent, Unit*>> sFacade;
template <class T, class... A>
class Woken : public VurHotfixFramework::ObjectEventFacade<T>, public VurHotfixFramework::IAwake<A...> {
    void Awake(A... arguments) override { this->Get()->Awake(arguments...); }
};

template <class T, class... A>
class Ticked : public Woken<T, A...>, public VurHotfixFramework::IUpdate {
    void Update() override { this->Get()->Update(); }
};

}  // namespace VurHotfixRunTime
