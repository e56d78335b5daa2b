#include "engine/Scene.h"

#include "engine/FrameLoop.h"
#include "engine/Log.h"

namespace engine {

namespace {

struct State {
    std::vector<std::unique_ptr<Node>> roots;
    std::vector<Ref<Component>> running;
    std::vector<std::unique_ptr<Object>> toFree;
    std::string name;
    std::optional<std::string> next;
    std::function<Node*(const std::string&)> source;
    Signal<const std::string&> loaded;
};

// The state is never destroyed, so that whatever ends with the program may still use it.
State& Now() {
    static State& made = *new State;
    return made;
}

int NumberOf(std::vector<std::string>& names, std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

}  // namespace

const std::vector<std::unique_ptr<Node>>& Scene::Roots() { return Now().roots; }
const std::string& Scene::Name() { return Now().name; }
Signal<const std::string&>& Scene::Loaded() { return Now().loaded; }
void Scene::SetSource(std::function<Node*(const std::string&)> source) { Now().source = std::move(source); }
void Scene::Load(const std::string& name) { Now().next = name; }

Node* Scene::Find(std::string_view name) {
    for (const auto& root : Now().roots)
        if (Node* found = root->Find(name)) return found;
    return nullptr;
}

void Scene::Add(std::unique_ptr<Node> root) {
    Node* added = root.get();
    Now().roots.push_back(std::move(root));
    added->PlaceChanged();
    if (added->mInScene)
        added->RefreshActive();
    else
        added->EnterScene();
}

std::unique_ptr<Node> Scene::Take(Node* root) {
    const auto found =
        std::find_if(Now().roots.begin(), Now().roots.end(), [root](const auto& one) { return one.get() == root; });
    std::unique_ptr<Node> taken = std::move(*found);
    Now().roots.erase(found);
    return taken;
}

void Scene::FreeLater(std::unique_ptr<Object> gone) { Now().toFree.push_back(std::move(gone)); }

void Scene::List(Component* running) { Now().running.emplace_back(running); }

template <class Step>
void Scene::Each(Step step) {
    const size_t count = Now().running.size();  // components that join now are called from the next step on
    for (size_t index = 0; index < count; ++index) {
        const Ref<Component> component = Now().running[index];
        if (!component || !component->mState.running) continue;
        RunGuarded(component->node()->Name(), [&] {
            if (!std::exchange(component->mState.started, true)) component->Start();
            if (component && component->mState.running) step(*component);
        });
    }
}

void Scene::BeginFrame() {
    if (Now().next) Replace();
}

void Scene::Replace() {
    Now().name = *std::exchange(Now().next, std::nullopt);
    std::vector<Ref<Node>> leaving;
    for (const auto& root : Now().roots)
        if (!root->SurvivesScenes()) leaving.emplace_back(root.get());
    for (const Ref<Node>& root : leaving)
        if (root) root->Destroy();
    if (Node* scene = Now().source ? Now().source(Now().name) : nullptr) {
        for (const auto& child : scene->Children()) child->Clone()->SetName(child->Name());
    } else {
        Log(LogLevel::Warning, "no such scene: " + Now().name);
    }
    RunGuarded("scene loaded", [] { Now().loaded(Now().name); });
}

void Scene::Update() {
    Each([](Component& component) { component.Update(); });
}
void Scene::FixedUpdate() {
    Each([](Component& component) { component.FixedUpdate(); });
}
void Scene::LateUpdate() {
    Each([](Component& component) { component.LateUpdate(); });
}

void Scene::EndFrame() {
    std::erase_if(Now().running, [](const Ref<Component>& component) {
        if (component && component->mState.running) return false;
        if (component) component->mState.listed = false;
        return true;
    });
    std::exchange(Now().toFree, {}).clear();
}

void Scene::Clear() {
    while (!Now().roots.empty()) Now().roots.back()->Destroy();
    Now().next.reset();
    Now().name.clear();
    FrameLoop::ForgetWaiting();
    EndFrame();
}

int Layers::Number(std::string_view name) {
    static std::vector<std::string> names{"Default", "UI",          "Touch", "Map",       "Building", "Unit",
                                          "Door",    "FightAction", "HUD",   "Highlight", "HudPopup", "SceneObj"};
    return NumberOf(names, name);
}

uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
    uint32_t mask = 0;
    for (const std::string_view name : names) mask |= 1u << (Number(name) % 32);
    return mask;
}

int Layers::SortingNumber(std::string_view name) {
    static std::vector<std::string> names{"Default",   "House_Bg",  "House_Building", "Maze_Bg1", "Maze_Bg2",
                                          "Maze_Door", "Maze_Wall", "Maze_Room",      "Unit",     "Maze_Fg"};
    return NumberOf(names, name);
}

}  // namespace engine
