#include "element/core/Composites.h"

#include "element/core/Element.h"
#include "element/core/Entity.h"

namespace ElementFramework {

namespace {

using VurHotfixFramework::Describe;

constexpr int kMostSteps = 1000;  // in one update

const auto sBase = Describe<BTBase, Node>()
                       .Field("childs", &BTBase::childs)
                       .Field("isPause", &BTBase::isPause)
                       .Field("FinishEvent", &BTBase::FinishEvent);
const auto sSequence = Describe<Sequence, BTBase>();
const auto sParallel = Describe<Parallel, BTBase>();
const auto sParallelOr = Describe<ParallelOr, BTBase>();
const auto sParallelSelect = Describe<ParallelSelect, BTBase>();
const auto sSelect = Describe<Select, BTBase>();
const auto sParallelException = Describe<ParallelException, BTBase>();
const auto sChange = Describe<Change, Parallel>().Field("Target", &Change::Target);

}  // namespace

// ---- BTBase

void BTBase::OnElementExit() {
    Node::OnElementExit();
    for (const auto& child : childs) child->OnElementExit();
}

void BTBase::Start(size_t child) {
    Node& node = *childs[child];
    if (!mStarted.insert(child).second) return;
    Named(node, [&] { node.OnStart(); });
}

int BTBase::Update(size_t child) {
    Start(child);
    Node& node = *childs[child];
    const int result = Named(node, [&] { return node.OnUpdate(); });
    if (result != 0 && FinishEvent->getValue()) Exit(child);
    return result;
}

void BTBase::Exit(size_t child) {
    Node& node = *childs[child];
    if (mStarted.erase(child)) Named(node, [&] { node.OnExit(); });
}

void BTBase::ExitAll() {
    for (size_t child = 0; child < childs.size(); ++child) Exit(child);
}

// ---- Sequence

void Sequence::OnStart() {
    BTBase::OnStart();
    Reset();
}

void Sequence::Reset() {
    Index = 0;
    Forget();
}

int Sequence::OnUpdate() {
    if (isPause->getValue()) return 0;
    if (Index < 0 || Index >= std::ssize(childs)) {
        Index = 0;
        return 1;
    }
    Index += Update(static_cast<size_t>(Index));
    return 0;
}

void Sequence::OnExit() {
    ExitAll();
    Index = 0;
}

// ---- Parallel

void Parallel::Begin() {
    Forget();
    mDone.clear();
}

void Parallel::OnStart() {
    BTBase::OnStart();
    Begin();
}

int Parallel::OnUpdate() {
    if (isPause->getValue()) return 0;
    for (size_t child = 0; child < childs.size(); ++child)
        if (!mDone.contains(child) && Update(child) > 0) mDone.insert(child);
    if (mDone.size() < childs.size()) return 0;
    Begin();
    return 1;
}

void Parallel::OnExit() {
    ExitAll();
    Begin();
}

// ---- The others

void ParallelOr::OnStart() {
    BTBase::OnStart();
    Forget();
}

int ParallelOr::OnUpdate() {
    int result = 0;
    if (isPause->getValue()) return result;
    for (size_t child = 0; child < childs.size(); ++child) result |= Update(child);
    return result;
}

void ParallelSelect::OnStart() {
    BTBase::OnStart();
    Forget();
    Index = 0;
}

int ParallelSelect::OnUpdate() {
    if (isPause->getValue()) return 0;
    for (int step = 0; step < kMostSteps; ++step) {
        if (Index < 0 || Index >= std::ssize(childs)) {
            Index = 0;
            return 1;
        }
        const int result = Update(static_cast<size_t>(Index));
        if (result == 0) return 0;
        Index += result;
    }
    return 0;
}

int Select::OnUpdate() {
    if (childs.empty()) return 1;
    if (isPause->getValue()) return 0;
    int64_t index = 0;
    for (int step = 0; step < kMostSteps && index >= 0 && index < std::ssize(childs); ++step) {
        Node& node = *childs[static_cast<size_t>(index)];
        const int result = Named(node, [&] {
            node.OnStart();
            const int steps = node.OnUpdate();
            node.OnExit();
            return steps;
        });
        if (result == 0) break;
        index += result;
    }
    return 0;
}

void ParallelException::OnStart() {
    BTBase::OnStart();
    isStart = true;
}

void ParallelException::OnElementExit() {
    if (std::exchange(isStart, false))
        for (const auto& child : childs) {
            child->OnStart();
            child->OnUpdate();
            child->OnExit();
        }
    BTBase::OnElementExit();
}

// ---- Change

template <class Call>
auto Change::Elsewhere(Call call) {
    Element* element = GetRoot<Element>();
    Entity* entity = VurHotfixFramework::FromValue<Entity*>(Target->getValue());
    if (!element || !entity) throw std::invalid_argument("there is no entity to change to");
    struct Back {
        Element& element;
        Entity* host;
        ~Back() { element.Parasitifer = host; }
    } back{*element, std::exchange(element->Parasitifer, entity)};
    return call();
}

// Without an entity it only fails when it runs.
void Change::OnStart() {
    try {
        Elsewhere([this] { Parallel::OnStart(); });
    } catch (const std::exception&) {
    }
}
int Change::OnUpdate() {
    return Elsewhere([this] { return Parallel::OnUpdate(); });
}
void Change::OnExit() {
    Elsewhere([this] { Parallel::OnExit(); });
}

}  // namespace ElementFramework
