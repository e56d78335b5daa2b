#include "element/core/Entity.h"

#include "element/core/Budget.h"
#include "element/core/Element.h"
#include "element/core/Model.h"

namespace ElementFramework {

static const auto sType = Describe<Entity, Object>()
                              .Operation("AttachElement", &Entity::AttachElement)
                              .Operation("DetachElement", &Entity::Dismiss)
                              .Operation("GetUserData", &Entity::GetKept)
                              .Operation("SetUserData", &Entity::Keep);

namespace {

// Runs a step for each element. An element that fails does not stop the others.
template <class F>
void Each(const std::vector<std::shared_ptr<Element>>& elements, F step) {
    for (const auto& element : std::vector(elements)) element->RunGuarded([&] { step(*element); });
}

// Takes each element off the queue and passes it to `settle`, also elements that `settle` adds, but at most kMost.
template <class F>
void Settle(std::vector<std::shared_ptr<Element>>& queue, F settle) {
    constexpr int kMost = 1000;
    for (int settled = 0; !queue.empty() && settled < kMost; ++settled) {
        const auto first = queue.front();
        queue.erase(queue.begin());
        settle(first);
    }
}

}  // namespace

Entity::Entity() = default;
Entity::~Entity() {
    OnDestroy();
    Ends();
}

std::shared_ptr<Element> Entity::AttachElement(int id, const Parameters& parameters) {
    constexpr size_t kMost = 1000;
    if (mElement.size() + AddElementList.size() >= kMost) throw std::runtime_error("too many elements");
    if (std::ranges::count(parameters, nullptr)) throw std::runtime_error("a parameter is no variable");
    const auto element = Element::Instantiate(id);
    element->Parameter = parameters;
    return AddElementList.emplace_back(element);
}

void Entity::DetachElement(Element& element) {
    const auto leaver = std::static_pointer_cast<Element>(element.shared_from_this());
    if (!std::ranges::count(RemoveElementList, leaver)) RemoveElementList.push_back(leaver);
}

void Entity::Dismiss(const std::shared_ptr<Element>& element) {
    if (element) DetachElement(*element);
}

bool Entity::Has(int elementId, const Element* besides) const {
    return std::ranges::any_of(
        mElement, [&](const auto& element) { return element->OriginalID == elementId && element.get() != besides; });
}

void Entity::OnUpdate() {
    const Budget::Update budget;
    const auto self = weak_from_this().lock();  // keeps the entity alive: a node may drop the last pointer to it
    mIsUpdating = true;
    Settle(AddElementList, [this](const auto& newcomer) { Arrive(newcomer); });
    Settle(RemoveElementList, [this](const auto& leaver) { Depart(leaver); });
    Each(mElement, [](Element& element) { element.OnUpdate(); });
    Update();
    mIsUpdating = false;
    if (std::exchange(mIsLeaving, false)) OnDestroy();
}

void Entity::OnLateUpdate() {
    const Budget::Update budget;
    LateUpdate();
}
void Entity::OnFixedUpdate() {
    const Budget::Update budget;
    FixedUpdate();
}

void Entity::Leave() { mIsUpdating ? static_cast<void>(mIsLeaving = true) : OnDestroy(); }

void Entity::Arrive(const std::shared_ptr<Element>& newcomer) {
    Each(mElement, [&](Element& element) { element.EventOnAdd(*newcomer); });
    if (std::ranges::count(RemoveElementList, newcomer)) return;  // an element has refused the newcomer
    mElement.push_back(newcomer);
    newcomer->RunGuarded([&] { newcomer->OnEnter(this); });
}

void Entity::Depart(const std::shared_ptr<Element>& leaver) {
    Each(mElement, [&](Element& element) { element.EventOnRemove(*leaver); });
    leaver->RunGuarded([&] { leaver->OnExit(); });
    std::erase(mElement, leaver);
}

void Entity::OnDestroy() {
    const Budget::Update budget;
    for (auto* list : {&AddElementList, &RemoveElementList, &mElement})
        Each(std::exchange(*list, {}), [](Element& element) { element.OnExit(); });
    Pools.clear();
    mKept.clear();
}

void Entity::Forget() {
    for (auto* list : {&AddElementList, &RemoveElementList, &mElement}) std::exchange(*list, {}).clear();
    std::exchange(Pools, {}).clear();
    mKept.clear();
}

Value Entity::GetUserData(int key) const {
    const auto found = Pools.find(key);
    return found == Pools.end() ? Value() : found->second;
}
void Entity::SetUserData(int key, Value value) { Pools[key] = std::move(value); }

// Returns whether a value is an object without an owner, as the current model is: it may be gone when scripts use it.
static bool IsPassing(const Value& value) {
    const auto* object = std::get_if<Instance>(&value);
    return object && !object->owner;
}
Value Entity::GetKept(int key) const {
    Value value = GetUserData(key);
    return IsPassing(value) ? Value() : value;
}
void Entity::Keep(int key, Value value) {
    if (key == Model::Key || IsPassing(value)) throw std::runtime_error("scripts cannot keep this here");
    mKept[key] = Kept(value);
    SetUserData(key, std::move(value));
}

}  // namespace ElementFramework
