#include "engine/Node.h"

#include "engine/RectTransform.h"
#include "engine/Scene.h"

namespace engine {

namespace {

// Calls step for every element, even if step changes the list.
template <class List, class Step>
void ForEach(const List& list, Step step) {
    for (size_t index = 0; index < list.size(); ++index) step(*list[index]);
}

// The node's scale in the world: exact as long as turned parents are scaled alike in all directions.
Vec3 WorldScale(const Node* node) {
    Vec3 scale = Vec3::One();
    for (; node; node = node->Parent()) scale = scale * node->LocalScale();
    return scale;
}

float Part(float whole, float by) { return by == 0 ? 0 : whole / by; }

}  // namespace

Node::Node(std::string name) : mName(std::move(name)) {}

Node::~Node() { Vanish(); }

Node* Node::Create(std::string name, Node* parent) {
    std::unique_ptr<Node> made(new Node(std::move(name)));
    Node* node = made.get();
    if (parent) {
        node->mLayer = parent->mLayer;
        parent->Adopt(std::move(made));
    } else {
        Scene::Add(std::move(made));
    }
    return node;
}

std::unique_ptr<Node> Node::CreateTemplate(std::string name) {
    return std::unique_ptr<Node>(new Node(std::move(name)));
}

void Node::SetLayer(int layer, bool withAllBelow) {
    mLayer = layer;
    if (withAllBelow)
        for (const auto& child : mChildren) child->SetLayer(layer, true);
}

// ---- Entering the scene, activity, copies and destruction

void Node::EnterScene() {
    std::vector<Node*> all{this};
    for (size_t index = 0; index < all.size(); ++index) {
        Node* node = all[index];
        node->mInScene = true;
        if (node->mRect) node->mRect->Apply();
        for (const auto& child : node->mChildren) all.push_back(child.get());
    }
    std::vector<Ref<Node>> entering(all.begin(), all.end());
    for (const Ref<Node>& node : entering) {
        if (!node) continue;
        ForEach(node->mComponents, [](Component& component) {
            if (std::exchange(component.mState.created, true)) return;
            component.OnCreate();
        });
    }
    if (!Gone()) RefreshActive();
}

void Node::RefreshActive() {
    const bool active = mInScene && mActiveSelf && (!mParent || mParent->mActive);
    if (active == mActive) return;
    mActive = active;
    ForEach(mComponents, [active](Component& component) { active ? component.Activate() : component.Deactivate(); });
    ForEach(mChildren, [](Node& child) { child.RefreshActive(); });
}

void Node::SetActive(bool active) {
    if (mActiveSelf == active || Gone()) return;
    mActiveSelf = active;
    RefreshActive();
    if (mParent) mParent->Tell(&Component::OnChildrenChanged);
}

void Node::SurviveScenes() { mSurvives = true; }

void Node::VanishBelow() {
    ForEach(mComponents, [](Component& component) {
        if (component.mState.created) component.OnDestroy();
        component.mState.created = false;
        component.Vanish();
    });
    ForEach(mChildren, [](Node& child) { child.VanishBelow(); });
    Vanish();
}

void Node::Destroy() {
    if (Gone() || (!mParent && !mInScene)) return;
    mActiveSelf = false;
    RefreshActive();
    if (Gone()) return;  // a component's hook has destroyed the node already
    Node* parent = mParent;
    std::unique_ptr<Node> self = Release();
    VanishBelow();
    Scene::FreeLater(std::move(self));
    if (parent) parent->Tell(&Component::OnChildrenChanged);
}

Node* Node::Clone(Node* parent) {
    std::unordered_map<const Node*, Node*> twins;
    std::unique_ptr<Node> copy = CopyBelow(twins);
    copy->mName += "(Clone)";
    const auto twin = [&twins](Node* node) {
        const auto found = twins.find(node);
        return found == twins.end() ? node : found->second;
    };
    for (const auto& [source, made] : twins)
        for (const auto& component : made->mComponents) component->Rebind(twin);
    Node* made = copy.get();
    if (parent)
        parent->Adopt(std::move(copy));
    else
        Scene::Add(std::move(copy));
    return made;
}

std::unique_ptr<Node> Node::CopyBelow(std::unordered_map<const Node*, Node*>& twins) const {
    std::unique_ptr<Node> copy(new Node(mName));
    twins[this] = copy.get();
    copy->mLayer = mLayer;
    copy->mActiveSelf = mActiveSelf;
    copy->mPosition = mPosition;
    copy->mRotation = mRotation;
    copy->mScale = mScale;
    copy->mComponents.reserve(mComponents.size());
    for (const auto& component : mComponents) {
        copy->Attach(component->Copy());
    }
    copy->mChildren.reserve(mChildren.size());
    for (const auto& child : mChildren) {
        copy->mChildren.push_back(child->CopyBelow(twins));
        copy->mChildren.back()->mParent = copy.get();
    }
    return copy;
}

void Node::Attach(std::unique_ptr<Component> component) {
    Component* added = component.get();
    added->mNode = this;
    mComponents.push_back(std::move(component));
    NoteRole(added->DrawingRole());
    if (typeid(*added) == typeid(RectTransform)) {  // dynamic_cast would take ten times as long, for each component
        mRect = static_cast<RectTransform*>(added);
        if (mInScene) mRect->Apply();
    }
    if (!mInScene || std::exchange(added->mState.created, true)) return;
    added->OnCreate();
    added->Activate();
}

void Node::NoteRole(Component::Role role) {
    mHasDrawing = mHasDrawing || role == Component::Role::Drawable || role == Component::Role::Graphic;
    mAffectsBelow = mAffectsBelow || role >= Component::Role::Canvas;
}

void Node::Remove(Component* component) {
    const auto found = std::find_if(mComponents.begin(), mComponents.end(),
                                    [component](const auto& one) { return one.get() == component; });
    if (found == mComponents.end()) return;
    component->Deactivate();
    if (component->mState.created) component->OnDestroy();
    component->Vanish();
    if (mRect == component) mRect = nullptr;
    std::unique_ptr<Component> gone = std::move(*found);
    mComponents.erase(found);
    mHasDrawing = mAffectsBelow = false;
    for (const auto& left : mComponents) NoteRole(left->DrawingRole());
    Scene::FreeLater(std::move(gone));
}

// ---- Parent and children

Node* Node::Root() {
    Node* at = this;
    while (at->mParent) at = at->mParent;
    return at;
}

bool Node::IsBelow(const Node* other) const {
    for (const Node* at = this; at; at = at->mParent)
        if (at == other) return true;
    return false;
}

std::unique_ptr<Node> Node::Release() {
    if (!mParent) return Scene::Take(this);
    auto& siblings = mParent->mChildren;
    const auto place = siblings.begin() + SiblingIndex();
    std::unique_ptr<Node> self = std::move(*place);
    siblings.erase(place);
    mParent = nullptr;
    return self;
}

void Node::Adopt(std::unique_ptr<Node> child) {
    Node* added = child.get();
    added->mParent = this;
    mChildren.push_back(std::move(child));
    added->PlaceChanged();
    if (mInScene && !added->mInScene) {
        added->EnterScene();
    } else {
        if (added->mRect && mInScene) added->mRect->Apply();
        added->RefreshActive();
    }
    Tell(&Component::OnChildrenChanged);
}

void Node::SetParent(Node* parent, bool keepWorld) {
    if (parent == mParent || Gone() || (parent && parent->IsBelow(this))) return;
    const Vec3 position = Position(), scale = WorldScale(this);
    const Quaternion rotation = Rotation();
    Node* before = mParent;
    std::unique_ptr<Node> self = Release();
    if (parent)
        parent->Adopt(std::move(self));
    else
        Scene::Add(std::move(self));
    if (before) before->Tell(&Component::OnChildrenChanged);
    if (!keepWorld) return;
    const Vec3 above = WorldScale(mParent);
    SetLocalScale({Part(scale.x, above.x), Part(scale.y, above.y), Part(scale.z, above.z)});
    SetRotation(rotation);
    SetPosition(position);
}

int Node::SiblingIndex() const {
    const auto& siblings = mParent ? mParent->mChildren : Scene::Roots();
    const auto found =
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& sibling) { return sibling.get() == this; });
    return static_cast<int>(found - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    if (!mParent) return;
    auto& siblings = mParent->mChildren;
    const int from = SiblingIndex(), to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (from == to) return;
    const auto first = siblings.begin();
    if (from < to)
        std::rotate(first + from, first + from + 1, first + to + 1);
    else
        std::rotate(first + to, first + from, first + from + 1);
    mParent->Tell(&Component::OnChildrenChanged);
}

void Node::Tell(void (Component::*hook)()) {
    ForEach(mComponents, [hook](Component& component) {
        if (component.mState.created) (component.*hook)();
    });
}

Node* Node::Find(std::string_view name) {
    if (name.empty()) return nullptr;
    if (mName == name) return this;
    if (name.find('/') != std::string_view::npos) return FindChild(name);
    for (const auto& child : mChildren)
        if (child->mName == name) return child.get();
    for (const auto& child : mChildren)
        if (Node* found = child->Find(name)) return found;
    return nullptr;
}

Node* Node::FindChild(std::string_view path) {
    Node* at = this;
    while (at && !path.empty()) {
        const size_t end = path.find('/');
        const std::string_view name = path.substr(0, end);
        path = end == std::string_view::npos ? std::string_view() : path.substr(end + 1);
        const auto found = std::find_if(at->mChildren.begin(), at->mChildren.end(),
                                        [name](const auto& child) { return child->mName == name; });
        at = found == at->mChildren.end() ? nullptr : found->get();
    }
    return at == this ? nullptr : at;
}

// ---- Position, rotation and scale

void Node::PlaceChanged() {
    if (!mPlaceKnown) return;  // the places of all nodes below are unknown already
    mPlaceKnown = false;
    for (const auto& child : mChildren) child->PlaceChanged();
}

const Matrix& Node::ToWorld() const {
    if (!mPlaceKnown) {
        const Matrix local = Matrix::From(mPosition, mRotation, mScale);
        mToWorld = mParent ? mParent->ToWorld() * local : local;
        mPlaceKnown = true;
    }
    return mToWorld;
}

void Node::MoveTo(Vec3 position) {
    if (position == mPosition) return;
    mPosition = position;
    PlaceChanged();
}

void Node::SetLocalPosition(Vec3 position) {
    MoveTo(position);
    if (mRect) mRect->PositionSet();
}

void Node::SetLocalRotation(const Quaternion& rotation) {
    if (rotation == mRotation) return;
    mRotation = rotation;
    PlaceChanged();
}

void Node::SetLocalScale(Vec3 scale) {
    if (scale == mScale) return;
    mScale = scale;
    PlaceChanged();
}

void Node::SetPosition(Vec3 position) { SetLocalPosition(mParent ? mParent->PointToLocal(position) : position); }

Quaternion Node::Rotation() const { return mParent ? mParent->Rotation() * mRotation : mRotation; }

void Node::SetRotation(const Quaternion& rotation) {
    SetLocalRotation(mParent ? mParent->Rotation().Inverse() * rotation : rotation);
}

}  // namespace engine
