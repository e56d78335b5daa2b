#pragma once
#include "element/core/Composites.h"
#include "engine/Signal.h"

namespace ElementFramework {

// Runs its children as a sequence that can be paused.
class UpdateBase : public BTBase {
public:
    void OnStart() override;
    int OnUpdate() override;
    void OnExit() override;

private:
    Sequence mSequence;
};

// The same at another time: in the host's fixed steps, or after everybody's update. Its own update only tells what came
// of it there.
class StageNode : public UpdateBase {
public:
    ~StageNode() override { Unhook(); }
    void OnStart() override;
    int OnUpdate() override { return Result; }
    void OnExit() override;
    void OnElementExit() override;

protected:
    explicit StageNode(engine::Signal<> Entity::*stage) : mStage(stage) {}

private:
    void Unhook();

    engine::Signal<> Entity::*const mStage;
    Entity* mHost = nullptr;
    int mHook = 0, Result = 0;
};
class FixeUpdate final : public StageNode {
public:
    FixeUpdate();
};
class LateUpdate final : public StageNode {
public:
    LateUpdate();
};

// One result of a child, and what is told in its place.
class Vartable final : public Object {
public:
    std::shared_ptr<IntVar> Form = std::make_shared<IntVar>(), To = std::make_shared<IntVar>();
};
class Convert final : public BTBase {
public:
    void OnStart() override;
    int OnUpdate() override;

    List<Vartable> FormTo;
};

}  // namespace ElementFramework
