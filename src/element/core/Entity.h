#pragma once
#include "element/core/Event.h"
#include "element/core/Variable.h"
#include "standard.h"

namespace ElementFramework {

class Element;

// Hosts elements. Who comes and who goes is settled at the beginning of its next update, and all who stand there hear
// of it.
class Entity final : public Object {
public:
    using Parameters = std::vector<std::shared_ptr<Variable>>;

    Entity();
    ~Entity() override;

    // A new instance of the element with this id; throws when no file has it.
    std::shared_ptr<Element> AttachElement(int id, const Parameters& parameters = {});
    void DetachElement(Element& element);
    const std::vector<std::shared_ptr<Element>>& Elements() const { return mElement; }
    // Whether a copy of this element stands here, besides this one.
    bool Has(int elementId, const Element* besides = nullptr) const;

    // ---- By whoever runs it
    void OnUpdate();
    void OnLateUpdate();
    void OnFixedUpdate();
    void OnDestroy();  // everybody leaves
    void Leave();      // the same, but not in the middle of its update
    void Forget();     // the game is over: nobody is told any more

    Event<> Update, LateUpdate, FixedUpdate;
    Event<> Ends;  // it is about to be gone

    // Whatever scripts and models keep here; nothing for a key without a value.
    Value GetUserData(int key) const;
    void SetUserData(int key, Value value);

    // ---- The same for scripts
    void Dismiss(const std::shared_ptr<Element>& element);
    Value GetKept(int key) const;
    void Keep(int key, Value value);

private:
    void Arrive(const std::shared_ptr<Element>& newcomer);
    void Depart(const std::shared_ptr<Element>& leaver);

    bool mIsUpdating = false, mIsLeaving = false;
    std::map<int, Value> Pools;
    std::map<int, Kept> mKept;  // what scripts put there
    std::vector<std::shared_ptr<Element>> mElement, AddElementList, RemoveElementList;
};

}  // namespace ElementFramework
