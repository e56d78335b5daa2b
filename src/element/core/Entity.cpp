#include "element/core/Entity.h"

#include "element/core/Policies.h"
#include "engine/Log.h"

namespace ElementFramework {

static const auto sType = VurHotfixFramework::Describe<Entity, Object>();

namespace {

// One step in the life of an element.
void Let(const std::shared_ptr<Element>& element, const std::function<void(Element&)>& live) {
    engine::Guarded(element->Name(), [&] { live(*element); });
}

void Take(std::deque<std::shared_ptr<Element>>& queue, const std::shared_ptr<Element>& element) {
    std::erase(queue, element);
    queue.push_back(element);
}

}  // namespace

Entity::~Entity() { OnDestroy(); }

std::shared_ptr<Element> Entity::AttachElement(int id, const List<Variable>& parameters) {
    auto element = Element::Instantiate(id);
    element->Parameter = parameters;
    Take(AddElementList, element);
    return element;
}

void Entity::DetachElement(Element& element) {
    Take(RemoveElementList, std::static_pointer_cast<Element>(element.shared_from_this()));
}

bool Entity::IsLeaving(const Element& element) const {
    return std::ranges::any_of(RemoveElementList, [&](const auto& leaver) { return leaver.get() == &element; });
}

VurHotfixFramework::Value Entity::GetUserData(int key) const {
    const auto found = Pools.find(key);
    return found == Pools.end() ? VurHotfixFramework::Value() : found->second;
}

void Entity::SetUserData(int key, VurHotfixFramework::Value value) { Pools[key] = std::move(value); }

void Entity::OnUpdate() {
    Arrive();
    Depart();
    for (const auto& element : List<Element>(mElement)) Let(element, &Element::OnUpdate);
    Update();
}

// Who is there judges the newcomer before he enters.
void Entity::Arrive() {
    while (!AddElementList.empty()) {
        const auto newcomer = AddElementList.front();
        AddElementList.pop_front();
        for (const auto& element : List<Element>(mElement)) Let(element, [&](Element& one) { one.OnAdd(*newcomer); });
        if (IsLeaving(*newcomer)) continue;
        mElement.push_back(newcomer);
        Let(newcomer, [this](Element& one) { one.OnEnter(this); });
    }
}

void Entity::Depart() {
    while (!RemoveElementList.empty()) {
        const auto leaver = RemoveElementList.front();
        RemoveElementList.pop_front();
        for (const auto& element : List<Element>(mElement)) Let(element, [&](Element& one) { one.OnRemove(*leaver); });
        Let(leaver, &Element::OnExit);
        std::erase(mElement, leaver);
    }
}

void Entity::OnDestroy() {
    AddElementList.clear();
    RemoveElementList.clear();
    for (const auto& element : std::exchange(mElement, {})) Let(element, &Element::OnExit);
    Pools.clear();
}

}  // namespace ElementFramework
