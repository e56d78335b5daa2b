#pragma once
#include <deque>

#include "element/core/Element.h"

namespace ElementFramework {

// Hosts elements. They come and go between two updates; who is there hears of it, and its policies may refuse.
class Entity : public Object {
public:
    Entity() = default;
    ~Entity() override;

    std::shared_ptr<Element> AttachElement(int id, const List<Variable>& parameters = {});
    void DetachElement(Element& element);
    const List<Element>& Elements() const { return mElement; }

    // ---- What nodes and scripts keep here
    VurHotfixFramework::Value GetUserData(int key) const;
    void SetUserData(int key, VurHotfixFramework::Value value);

    // ---- Called in each frame by whoever has made it. An element that fails is logged, the others go on.
    void OnUpdate();
    void OnLateUpdate() { LateUpdate(); }
    void OnFixedUpdate() { FixedUpdate(); }
    void OnDestroy();  // all leave; it can be used again

    engine::Signal<> LateUpdate, Update, FixedUpdate;

private:
    void Arrive();
    void Depart();
    bool IsLeaving(const Element& element) const;

    List<Element> mElement;
    std::deque<std::shared_ptr<Element>> AddElementList, RemoveElementList;
    std::unordered_map<int, VurHotfixFramework::Value> Pools;
};

}  // namespace ElementFramework
