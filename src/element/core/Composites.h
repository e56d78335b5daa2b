#pragma once
#include "element/core/Node.h"

namespace ElementFramework {

// Runs other nodes. While it is paused nothing below it moves.
class BTBase : public Node {
public:
    std::vector<std::shared_ptr<Node>> childs;
    std::shared_ptr<BoolVar> isPause = std::make_shared<BoolVar>();
    std::shared_ptr<BoolVar> FinishEvent = std::make_shared<BoolVar>();  // a child that is done exits at once

    void OnElementExit() override;

protected:
    void OnStart() override { mLives.assign(childs.size(), Life::Idle); }
    void OnExit() override;

    int Run(size_t child);  // started before, if it is not
    // One that is done for good does not start again before this one does.
    void Leave(size_t child, bool isDone = false);

private:
    enum class Life : char { Idle, Runs, Done };
    std::vector<Life> mLives;
};

// One after the other. It tells that it is done when it is asked again after the last one, and goes on with the first;
// none of them starts a second time, though.
class Sequence : public BTBase {
protected:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;

private:
    int64_t Index = 0;  // nodes may lead far
};

// All at once, until each of them is done.
class Parallel : public BTBase {
protected:
    void OnStart() override;
    int OnUpdate() override;

private:
    std::vector<bool> Executed;
};

// All at once, until one of them is done.
class ParallelOr final : public BTBase {
protected:
    int OnUpdate() override;
};

// One after the other, as many in one update as are done.
class ParallelSelect final : public BTBase {
protected:
    void OnStart() override;
    int OnUpdate() override;

private:
    int64_t Index = 0;
};

// The whole chain anew with every update, as far as its nodes lead.
class Select final : public BTBase {
protected:
    int OnUpdate() override;
};

// Its nodes run when the element leaves.
class ParallelException final : public BTBase {
public:
    void OnElementExit() override;

protected:
    void OnStart() override { isStart = true; }
    int OnUpdate() override { return 1; }

private:
    bool isStart = false;
};

// On behalf of another entity.
class Change final : public Parallel {
public:
    std::shared_ptr<objectVar> Target = std::make_shared<objectVar>();

protected:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;
};

}  // namespace ElementFramework
