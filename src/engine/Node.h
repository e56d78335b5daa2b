#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

class RectTransform;

// An object in the scene: a name, a place, children in order and components. Its parent owns it; a node without a
// parent stands at the top of the scene. A template's nodes stand outside the scene: they neither run nor show.
class Node final : public Object {
public:
    static Node* Create(std::string name, Node* parent = nullptr);
    static std::unique_ptr<Node> CreateTemplate(std::string name);
    ~Node() override;

    const std::string& Name() const { return mName; }
    void SetName(std::string name) { mName = std::move(name); }
    int Layer() const { return mLayer; }
    void SetLayer(int layer, bool withAllBelow = false);

    bool ActiveSelf() const { return mActiveSelf; }
    bool ActiveInHierarchy() const { return mActive; }
    void SetActive(bool active);
    // Keeps this top node when the scene is replaced.
    void SurviveScenes();
    bool SurvivesScenes() const { return mSurvives; }
    bool InScene() const { return mInScene; }

    // ---- Parent and children
    Node* Parent() const { return mParent; }
    Node* Root();
    // Moves the node below parent, or to the scene's top for null. With keepWorld it stays at its place in the world.
    void SetParent(Node* parent, bool keepWorld = true);
    bool IsBelow(const Node* other) const;  // also true for the node itself
    size_t ChildCount() const { return mChildren.size(); }
    Node* Child(size_t index) const { return index < mChildren.size() ? mChildren[index].get() : nullptr; }
    const std::vector<std::unique_ptr<Node>>& Children() const { return mChildren; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }

    // Searches this node, its direct children, then depth first below each; inactive nodes count. Returns none for "".
    Node* Find(std::string_view name);
    // Follows a path of direct children, "A/B/C"; returns none if a node is missing.
    Node* FindChild(std::string_view path);
    template <class T>
    T* Find(std::string_view name) {
        Node* found = Find(name);
        return found ? found->Get<T>() : nullptr;
    }

    // Puts a copy into the scene, under the parent or at the top, with the same local values and "(Clone)" in its name.
    Node* Clone(Node* parent = nullptr);
    // Takes the node from its parent; each Ref to it reads as none at once. Its functions that still run may finish.
    void Destroy();

    // ---- Position, rotation and scale
    Vec3 LocalPosition() const { return mPosition; }
    void SetLocalPosition(Vec3 position);
    Quaternion LocalRotation() const { return mRotation; }
    void SetLocalRotation(const Quaternion& rotation);
    Vec3 LocalEulerAngles() const { return mRotation.EulerAngles(); }
    void SetLocalEulerAngles(Vec3 degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }
    Vec3 LocalScale() const { return mScale; }
    void SetLocalScale(Vec3 scale);
    Vec3 Position() const { return ToWorld().place; }
    void SetPosition(Vec3 position);
    Quaternion Rotation() const;
    void SetRotation(const Quaternion& rotation);
    Vec3 EulerAngles() const { return Rotation().EulerAngles(); }
    const Matrix& ToWorld() const;
    Vec3 PointToWorld(Vec3 point) const { return ToWorld().Point(point); }
    Vec3 PointToLocal(Vec3 point) const { return ToWorld().Inverse().Point(point); }
    // Returns the node's rectangle; none for a node that is not laid out as a rectangle.
    RectTransform* Rect() const { return mRect; }

    // ---- Components
    template <class T, class... A>
    T* Add(A&&... arguments) {
        auto component = std::make_unique<T>(std::forward<A>(arguments)...);
        T* added = component.get();
        Attach(std::move(component));
        return added;
    }
    void Attach(std::unique_ptr<Component> component);
    template <class T>
    T* Get() const {
        for (const auto& component : mComponents)
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    // Collects the components of this node and all below, in order, inactive ones included.
    template <class T>
    void CollectBelow(std::vector<T*>& found) const {
        for (const auto& component : mComponents)
            if (auto* one = dynamic_cast<T*>(component.get())) found.push_back(one);
        for (const auto& child : mChildren) child->CollectBelow(found);
    }
    template <class T>
    std::vector<T*> GetAllBelow() const {
        std::vector<T*> found;
        CollectBelow(found);
        return found;
    }
    template <class T>
    T* GetBelow() const {
        if (T* found = Get<T>()) return found;
        for (const auto& child : mChildren)
            if (T* found = child->GetBelow<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* GetAbove() const {
        for (const Node* at = this; at; at = at->mParent)
            if (T* found = at->Get<T>()) return found;
        return nullptr;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return mComponents; }
    void Remove(Component* component);
    // HasDrawing: a component draws something. AffectsBelow: one affects how this node and all below are drawn.
    bool HasDrawing() const { return mHasDrawing; }
    bool AffectsBelow() const { return mAffectsBelow; }

private:
    friend class Component;
    friend class RectTransform;
    friend class Scene;
    explicit Node(std::string name);

    std::unique_ptr<Node> Release();
    void Adopt(std::unique_ptr<Node> child);
    void EnterScene();
    void RefreshActive();
    void MoveTo(Vec3 position);
    void PlaceChanged();
    void VanishBelow();
    void Tell(void (Component::*hook)());
    void NoteRole(Component::Role role);
    std::unique_ptr<Node> CopyBelow(std::unordered_map<const Node*, Node*>& twins) const;

    // The fields that drawing reads of every node lie together in memory.
    bool mActive = false;
    bool mActiveSelf = true;
    bool mInScene = false;
    bool mSurvives = false;
    bool mHasDrawing = false, mAffectsBelow = false;
    int mLayer = 0;
    std::vector<std::unique_ptr<Node>> mChildren;
    std::vector<std::unique_ptr<Component>> mComponents;
    RectTransform* mRect = nullptr;
    Node* mParent = nullptr;
    std::string mName;
    Vec3 mPosition;
    Quaternion mRotation;
    Vec3 mScale = Vec3::One();
    mutable Matrix mToWorld;
    mutable bool mPlaceKnown = false;
};

}  // namespace engine
