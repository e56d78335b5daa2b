#pragma once
#include <set>

#include "element/core/Fields.h"
#include "element/core/Node.h"

namespace ElementFramework {

// Nodes that run others.
class BTBase : public Node {
public:
    void OnElementExit() override;

    List<Node> childs;
    std::shared_ptr<BoolVar> isPause = std::make_shared<BoolVar>();
    // A child that has finished is exited at once, not with all others.
    std::shared_ptr<BoolVar> FinishEvent = std::make_shared<BoolVar>();

protected:
    void Start(size_t child);  // unless it runs
    int Update(size_t child);  // starts it before, and exits it when it has finished and that is asked for
    void Exit(size_t child);   // if it runs
    void ExitAll();
    void Forget() { mStarted.clear(); }

private:
    std::set<size_t> mStarted;
};

// One after the other; a child's result says where to go on. It has finished an update after its last child. When it is
// updated further, it runs again without starting anybody anew.
class Sequence : public BTBase {
public:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;
    void Reset();

private:
    int64_t Index = 0;
};

// All at once, each until it is done.
class Parallel : public BTBase {
public:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;

private:
    void Begin();
    std::set<size_t> mDone;
};

// All at once, until one has a result.
class ParallelOr final : public BTBase {
public:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override { ExitAll(); }
};

// Like a sequence, but as far as it gets in one update.
class ParallelSelect final : public BTBase {
public:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override { ExitAll(); }

private:
    int64_t Index = 0;
};

// From the first one on at each update, as far as the results lead; each lives only for that.
class Select final : public BTBase {
public:
    int OnUpdate() override;
};

// Runs its children once, when the element ends.
class ParallelException final : public BTBase {
public:
    void OnStart() override;
    void OnElementExit() override;

private:
    bool isStart = false;
};

// Runs its children as if the element lived on another entity.
class Change final : public Parallel {
public:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;

    std::shared_ptr<objectVar> Target = std::make_shared<objectVar>();

private:
    template <class Call>
    auto Elsewhere(Call call);
};

}  // namespace ElementFramework
