#pragma once
#include "engine/Object.h"

namespace engine {

class Node;
struct Color;

// What a node can do or look like. Components are made by Node::Add, from templates or by cloning a node.
class Component : public Object {
public:
    Node* node() const { return mNode; }
    bool Enabled() const { return mEnabled; }
    void SetEnabled(bool enabled);
    // Whether the component is enabled, and its node and all nodes above are active.
    bool ActiveAndEnabled() const;

    // Called once, when the component stands in the scene and has its fields from the template.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    // Called when the size of the node's rectangle has changed.
    virtual void OnRectChanged() {}
    // Called when a child came, left, moved among its siblings or changed its active flag.
    virtual void OnChildrenChanged() {}

    // Whether the frame loop calls this component while it is active, as it does a Behaviour or a moving figure.
    virtual bool Runs() const { return false; }
    virtual void Start() {}  // called before the first Update
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void FixedUpdate() {}

    // Tells the drawing code what kind of component this is, without a cast to its class.
    enum class Role : uint8_t { None, Drawable, Graphic, Canvas, CanvasGroup, RectMask };
    virtual Role DrawingRole() const { return Role::None; }

    virtual Color* ShownColor() { return nullptr; }  // colour of what the component shows; none if it shows nothing

    // Copies the component for a cloned node. Rebind then makes the copy's pointers lead to the clone's nodes: `twin`
    // gets a node below the original and returns the clone's copy of it.
    virtual std::unique_ptr<Component> Copy() const = 0;
    using Twin = std::function<Node*(Node*)>;
    virtual void Rebind(const Twin& twin) {}

private:
    friend class Node;
    friend class Scene;
    void Activate();
    void Deactivate();

    Node* mNode = nullptr;
    bool mEnabled = true;
    struct State {
        bool created = false, running = false, started = false, listed = false;
    };
    NotCopied<State> mState;
};

// Adds copying to a component class: class Image : public Copied<Image, Graphic>.
template <class Self, class Base = Component>
class Copied : public Base {
public:
    using Base::Base;
    std::unique_ptr<Component> Copy() const override { return std::make_unique<Self>(static_cast<const Self&>(*this)); }
};

// A component that the frame loop calls.
class Behaviour : public Component {
public:
    bool Runs() const override { return true; }
};

}  // namespace engine
