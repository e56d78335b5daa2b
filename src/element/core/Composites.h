#pragma once
#include "element/core/Node.h"

namespace ElementFramework {

// The base of nodes that run other nodes. While a node is paused, its children don't run.
class BTBase : public Node {
public:
    std::vector<std::shared_ptr<Node>> childs;
    std::shared_ptr<BoolVar> isPause = std::make_shared<BoolVar>();
    std::shared_ptr<BoolVar> FinishEvent = std::make_shared<BoolVar>();  // true: a child that is done exits at once

    void OnElementExit() override;

protected:
    void OnStart() override { mLives.assign(childs.size(), Life::Idle); }
    void OnExit() override;

    int Run(size_t child);  // starts the child if needed, then updates it
    // Exits a running child. With isDone, the child does not start again before this node does.
    void Leave(size_t child, bool isDone = false);

private:
    enum class Life : char { Idle, Runs, Done };
    std::vector<Life> mLives;
};

// Runs its children one after the other, and returns 1 in the update after the last child was done. Later updates run
// the children again from the first one, without starting them anew.
class Sequence : public BTBase {
protected:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;

private:
    int64_t Index = 0;  // 64 bits: nodes may skip any number of children
};

// Runs all its unfinished children in every update, until every one is done.
class Parallel : public BTBase {
protected:
    void OnStart() override;
    int OnUpdate() override;

private:
    std::vector<bool> Executed;
};

// Runs all its children in every update, until one of them is done.
class ParallelOr final : public BTBase {
protected:
    int OnUpdate() override;
};

// Runs its children one after the other; if one is done, its successor runs in the same update.
class ParallelSelect final : public BTBase {
protected:
    void OnStart() override;
    int OnUpdate() override;

private:
    int64_t Index = 0;
};

// Runs its children from the first one in every update, and stops at a child that is not done.
class Select final : public BTBase {
protected:
    int OnUpdate() override;
};

// Runs its children once, when the element exits.
class ParallelException final : public BTBase {
public:
    void OnElementExit() override;

protected:
    void OnStart() override { isStart = true; }
    int OnUpdate() override { return 1; }

private:
    bool isStart = false;
};

// Runs its children with another entity as their host.
class Change final : public Parallel {
public:
    std::shared_ptr<objectVar> Target = std::make_shared<objectVar>();

protected:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;
};

}  // namespace ElementFramework
