#include "engine/Scene.h"

#include "engine/FrameLoop.h"
#include "engine/Log.h"

namespace engine {

namespace {

struct State {
    std::vector<std::unique_ptr<Node>> roots;
    std::vector<Ref<Component>> running;
    std::vector<std::unique_ptr<Object>> buried;
    std::string name;
    std::optional<std::string> next;
    std::function<Node*(const std::string&)> source;
    Signal<const std::string&> loaded;
};

// Never destroyed, so that whatever ends with the program may still reach it.
State& state = *new State;

int NumberOf(std::vector<std::string>& names, std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return static_cast<int>(found - names.begin());
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

}  // namespace

const std::vector<std::unique_ptr<Node>>& Scene::Roots() { return state.roots; }
const std::string& Scene::Name() { return state.name; }
Signal<const std::string&>& Scene::Loaded() { return state.loaded; }
void Scene::SetSource(std::function<Node*(const std::string&)> source) { state.source = std::move(source); }
void Scene::Load(const std::string& name) { state.next = name; }

Node* Scene::Find(std::string_view name) {
    for (const auto& root : state.roots)
        if (Node* found = root->Find(name)) return found;
    return nullptr;
}

void Scene::Add(std::unique_ptr<Node> root) {
    Node* added = root.get();
    state.roots.push_back(std::move(root));
    added->PlaceChanged();
    if (added->mInScene)
        added->RefreshActive();
    else
        added->EnterScene();
}

std::unique_ptr<Node> Scene::Take(Node* root) {
    const auto found =
        std::find_if(state.roots.begin(), state.roots.end(), [root](const auto& one) { return one.get() == root; });
    std::unique_ptr<Node> taken = std::move(*found);
    state.roots.erase(found);
    return taken;
}

void Scene::Bury(std::unique_ptr<Object> gone) { state.buried.push_back(std::move(gone)); }

void Scene::List(Component* running) { state.running.emplace_back(running); }

template <class Step>
void Scene::Each(Step step) {
    const size_t count = state.running.size();  // those that come now take part from the next step on
    for (size_t index = 0; index < count; ++index) {
        const Ref<Component> component = state.running[index];
        if (!component || !component->mState.running) continue;
        Guarded(component->node()->Name(), [&] {
            if (!std::exchange(component->mState.started, true)) component->Start();
            if (component && component->mState.running) step(*component);
        });
    }
}

void Scene::BeginFrame() {
    if (state.next) Replace();
}

void Scene::Replace() {
    state.name = *std::exchange(state.next, std::nullopt);
    std::vector<Ref<Node>> leaving;
    for (const auto& root : state.roots)
        if (!root->SurvivesScenes()) leaving.emplace_back(root.get());
    for (const Ref<Node>& root : leaving)
        if (root) root->Destroy();
    if (Node* scene = state.source ? state.source(state.name) : nullptr) {
        for (const auto& child : scene->Children()) child->Clone()->SetName(child->Name());
    } else {
        Log(LogLevel::Warning, "no such scene: " + state.name);
    }
    Guarded("scene loaded", [] { state.loaded(state.name); });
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
    std::erase_if(state.running, [](const Ref<Component>& component) {
        if (component && component->mState.running) return false;
        if (component) component->mState.listed = false;
        return true;
    });
    std::exchange(state.buried, {}).clear();
}

void Scene::Clear() {
    while (!state.roots.empty()) state.roots.back()->Destroy();
    state.next.reset();
    state.name.clear();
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
