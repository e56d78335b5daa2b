#pragma once
#include "element/core/Event.h"
#include "element/core/Variable.h"
#include "standard.h"

namespace ElementFramework {

class Element;

// Hosts elements. They are added and removed at the beginning of its next update, and all elements that it hosts are
// told.
class Entity final : public Object {
public:
    using Parameters = std::vector<std::shared_ptr<Variable>>;

    Entity();
    ~Entity() override;

    // Adds a new instance of the element with this id; throws when no file has it.
    std::shared_ptr<Element> AttachElement(int id, const Parameters& parameters = {});
    void DetachElement(Element& element);
    const std::vector<std::shared_ptr<Element>>& Elements() const { return mElement; }
    // Returns whether the entity hosts an element with this id, other than `besides`.
    bool Has(int elementId, const Element* besides = nullptr) const;

    // ---- Called by whoever runs the entity
    void OnUpdate();
    void OnLateUpdate();
    void OnFixedUpdate();
    void OnDestroy();  // removes all elements
    void Leave();      // removes all elements, but after a running update
    void Forget();     // drops all elements without telling them: the game is over

    Event<> Update, LateUpdate, FixedUpdate;
    Event<> Ends;  // fired when the entity is about to be destroyed

    // The data that scripts and models keep here; empty for a key without a value.
    Value GetUserData(int key) const;
    void SetUserData(int key, Value value);

    // ---- Scripts call these in place of the operations above
    void Dismiss(const std::shared_ptr<Element>& element);
    Value GetKept(int key) const;
    void Keep(int key, Value value);

private:
    void Arrive(const std::shared_ptr<Element>& newcomer);
    void Depart(const std::shared_ptr<Element>& leaver);

    bool mIsUpdating = false, mIsLeaving = false;
    std::map<int, Value> Pools;
    std::map<int, Kept> mKept;  // the room that scripts' data take
    std::vector<std::shared_ptr<Element>> mElement, AddElementList, RemoveElementList;
};

}  // namespace ElementFramework
