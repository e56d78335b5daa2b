#pragma once
#include "element/core/Fields.h"
#include "element/core/Variable.h"
#include "engine/Signal.h"

namespace ElementFramework {

class Entity;

// A small program that lives on an entity: a machine of states, with variables that its nodes share and policies that
// judge who else may come. It is made from a template, which an element file has brought:
//
//   entity.AttachElement(Element::GetElementByName("Riddle"), {question});
class Element : public Object {
public:
    // ---- Templates. A name may be qualified by the group: "Blocks.Riddle".
    static std::shared_ptr<Element> Instantiate(int id);  // throws when there is no such template
    static int GetElementByName(std::string_view name);   // 0: none
    static int GetElementByName(uint32_t hash);           // of UtilsHelper::CalculateHash

    // ---- Its life, which the entity leads
    void OnEnter(Entity* host);
    void OnUpdate();
    void OnExit();
    void OnAdd(Element& newcomer);
    void OnRemove(Element& leaver);

    // ---- From the file
    List<Policy> mPolicy;
    List<ElementState> mState;  // the first one begins
    List<Variable> mVariables;
    std::string GroupName;

    List<Variable> Parameter;  // what it was given when it was attached
    Entity* Parasitifer = nullptr;
    engine::Signal<Element&> EventOnAdd, EventOnRemove;

private:
    ElementState* mStarted = nullptr;
    ElementState* mCurrent = nullptr;  // to run at the next update
};

}  // namespace ElementFramework
