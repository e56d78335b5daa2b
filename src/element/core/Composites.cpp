#include "element/core/Composites.h"

#include "element/core/Element.h"

namespace ElementFramework {

namespace {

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

constexpr int kMostSteps = 1000;  // the most children that one update runs: they may lead in a circle

bool IsPast(int64_t index, const std::vector<std::shared_ptr<Node>>& childs) {
    return index < 0 || index >= std::ssize(childs);
}

}  // namespace

// ---- BTBase, the base of all composites

int BTBase::Run(size_t child) {
    if (mLives[child] == Life::Idle) childs[child]->Start();
    mLives[child] = Life::Runs;
    return childs[child]->Update();
}

void BTBase::Leave(size_t child, bool isDone) {
    if (mLives[child] != Life::Runs) return;
    mLives[child] = isDone ? Life::Done : Life::Idle;
    childs[child]->Exit();
}

void BTBase::OnExit() {
    for (size_t child = 0; child < mLives.size(); ++child) Leave(child);
}

void BTBase::OnElementExit() {
    Node::OnElementExit();
    for (const auto& child : childs) child->End();
}

// ---- Nodes that run their children one after the other

void Sequence::OnStart() {
    BTBase::OnStart();
    Index = 0;
}

int Sequence::OnUpdate() {
    if (isPause->getValue()) return 0;
    if (IsPast(Index, childs)) {
        Index = 0;
        return 1;
    }
    const auto child = static_cast<size_t>(Index);
    const int result = Run(child);
    if (result > 0 && FinishEvent->getValue()) Leave(child, true);
    Index += result;
    return 0;
}

void Sequence::OnExit() {
    BTBase::OnExit();
    Index = 0;
}

void ParallelSelect::OnStart() {
    BTBase::OnStart();
    Index = 0;
}

int ParallelSelect::OnUpdate() {
    if (isPause->getValue()) return 0;
    for (int step = 0; step < kMostSteps; ++step) {
        if (IsPast(Index, childs)) {
            Index = 0;
            return 1;
        }
        const auto child = static_cast<size_t>(Index);
        const int result = Run(child);
        if (result == 0) return 0;
        if (FinishEvent->getValue()) Leave(child);
        Index += result;
    }
    return 0;
}

int Select::OnUpdate() {
    if (childs.empty()) return 1;
    if (isPause->getValue()) return 0;
    int64_t index = 0;
    for (int step = 0; step < kMostSteps && !IsPast(index, childs); ++step) {
        const auto child = static_cast<size_t>(index);
        const int result = Run(child);
        Leave(child);
        if (result == 0) break;
        index += result;
    }
    return 0;
}

// ---- Nodes that run all their children at once

void Parallel::OnStart() {
    BTBase::OnStart();
    Executed.assign(childs.size(), false);
}

int Parallel::OnUpdate() {
    if (isPause->getValue()) return 0;
    for (size_t child = 0; child < childs.size(); ++child) {
        if (Executed[child]) continue;
        const int result = Run(child);
        Executed[child] = result > 0;
        if (result != 0 && FinishEvent->getValue()) Leave(child);
    }
    if (!std::ranges::all_of(Executed, std::identity())) return 0;
    OnStart();
    return 1;
}

int ParallelOr::OnUpdate() {
    if (isPause->getValue()) return 0;
    int sum = 0;
    for (size_t child = 0; child < childs.size(); ++child) {
        const int result = Run(child);
        if (result != 0 && FinishEvent->getValue()) Leave(child);
        sum |= result;
    }
    return sum;
}

void ParallelException::OnElementExit() {
    if (std::exchange(isStart, false))
        for (const auto& child : childs) {
            child->Start();
            child->Update();
            child->Exit();
        }
    BTBase::OnElementExit();
}

// ---- A node that runs its children for another host

namespace {
class OtherHost {
public:
    OtherHost(Element& element, Value target)
        : mElement(element),
          mTarget(std::move(target)),
          mHost(std::exchange(element.Parasitifer, FromValue<Entity*>(mTarget))) {}
    ~OtherHost() { mElement.Parasitifer = mHost; }

private:
    Element& mElement;
    const Value mTarget;  // a copy: the children may change the variable
    Entity* const mHost;
};
}  // namespace

void Change::OnStart() {
    const OtherHost host(Root(), Target->getValue());
    Parallel::OnStart();
}
int Change::OnUpdate() {
    const OtherHost host(Root(), Target->getValue());
    return Parallel::OnUpdate();
}
void Change::OnExit() {
    const OtherHost host(Root(), Target->getValue());
    Parallel::OnExit();
}

}  // namespace ElementFramework
