#pragma once
#include "element/core/Event.h"
#include "element/core/Variable.h"
#include "standard.h"

namespace ElementFramework {

class Element;

// Hosts elements. Elements join and leave at the beginning of the host's next update; the host's other elements are
// told of each that comes or goes.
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
    void Leave();      // removes all elements, but not before a running update ends
    void Forget();     // drops all elements without calling their OnExit: the game is over

    Event<> Update, LateUpdate, FixedUpdate;
    Event<> Ends;  // fired when the entity is about to be destroyed

    // Data that scripts and models keep at this entity, by key. GetUserData returns an empty value for an unknown key.
    Value GetUserData(int key) const;
    void SetUserData(int key, Value value);

    // ---- Scripts call these in place of DetachElement, GetUserData and SetUserData
    void Dismiss(const std::shared_ptr<Element>& element);
    Value GetKept(int key) const;
    void Keep(int key, Value value);

private:
    void Arrive(const std::shared_ptr<Element>& newcomer);
    void Depart(const std::shared_ptr<Element>& leaver);

    bool mIsUpdating = false, mIsLeaving = false;
    std::map<int, Value> Pools;
    std::map<int, Kept> mKept;  // counts the memory of data that scripts keep
    std::vector<std::shared_ptr<Element>> mElement, AddElementList, RemoveElementList;
};

}  // namespace ElementFramework
