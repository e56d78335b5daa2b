#pragma once
#include "engine/Node.h"
#include "engine/Signal.h"

namespace engine {

// The running scene: its top nodes, and the components that the frame loop calls.
class Scene {
public:
    static const std::vector<std::unique_ptr<Node>>& Roots();
    // Finds the first node with this name, inactive ones included.
    static Node* Find(std::string_view name);

    // Replaces the scene at the start of a later frame: destroys every top node that does not survive, makes the
    // nodes of the scene's template, then calls Loaded.
    static void Load(const std::string& name);
    static const std::string& Name();
    static Signal<const std::string&>& Loaded();
    // Sets the function that finds a scene's template by its name; the bundles call this.
    static void SetSource(std::function<Node*(const std::string&)> source);

    // The steps of one frame; the frame loop calls them.
    static void BeginFrame();
    static void Update();
    static void FixedUpdate();
    static void LateUpdate();
    static void EndFrame();
    // Destroys everything, surviving nodes included, at the end of the run or of a test.
    static void Clear();

private:
    friend class Node;
    friend class Component;
    static void Add(std::unique_ptr<Node> root);
    static std::unique_ptr<Node> Take(Node* root);
    static void FreeLater(std::unique_ptr<Object> gone);
    static void List(Component* running);
    template <class Step>
    static void Each(Step step);
    static void Replace();
};

// Numbers the layers of nodes, and the sorting layers for drawing, by name. An unknown name gets the next free number.
class Layers {
public:
    static int Number(std::string_view name);
    static uint32_t Mask(std::initializer_list<std::string_view> names);
    static int SortingNumber(std::string_view name);
};

}  // namespace engine
