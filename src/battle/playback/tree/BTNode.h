#pragma once
#include "battle/playback/tree/BTDatabase.h"
#include "battle/playback/tree/Course.h"

// Playbacks are trees: their leaves show something, the other nodes say what plays when. A tree is made for one
// playback and ticked once a frame until it returns something else than Running.
//
//   auto round = std::make_unique<BTSequence>();
//   round->AddChild(Do<ActionMarker>(report));        // void or Course ActionMarker(BTDatabase&, std::shared_ptr<...>)
//   round->AddChild(Do<ActionUnitDead>(uuid, EDeadType::Skill));
//   round->Activate(database);
//   while (round->Tick() == EBTResult::Running) ...   // or Clear(), which undoes what is under way
namespace VurHotfixRunTime::BT {

enum class EBTResult { Success, Failed, Running };

class BTNode {
public:
    virtual ~BTNode() = default;
    // Sets the database for this node and all below it. The database must outlive the tree.
    virtual void Activate(BTDatabase& database) { mDataBase = &database; }
    virtual EBTResult Tick() = 0;
    virtual void Clear() {}

protected:
    BTDatabase* mDataBase = nullptr;
};
using BTNodePtr = std::unique_ptr<BTNode>;

// ---- Leaves of the tree

// Plays its action once; later ticks return Success. An exception ends only this action, not the tree.
class BTAction final : public BTNode {
public:
    using Start = std::function<Course(BTDatabase&)>;
    using AtClear = std::function<void(BTDatabase&)>;  // called whenever the action is cleared, also when it never ran
    BTAction(const char* name, Start start, AtClear atClear = {})
        : mName(name), mStart(std::move(start)), mAtClear(std::move(atClear)) {}
    EBTResult Tick() override;
    void Clear() override;

private:
    const char* mName;
    Start mStart;
    AtClear mAtClear;
    Course mCourse;
    enum { Ready, Running, Over } mStatus = Ready;
};

class BTConditional final : public BTNode {
public:
    using Check = std::function<bool(const BTDatabase&)>;
    explicit BTConditional(Check check) : mCheck(std::move(check)) {}
    EBTResult Tick() override { return mCheck(*mDataBase) ? EBTResult::Success : EBTResult::Failed; }

private:
    Check mCheck;
};

// ---- Nodes with several children. Rows tick one child a frame.

class BTComposite : public BTNode {
public:
    void AddChild(BTNodePtr node) {
        if (node) mChildNodes.push_back(std::move(node));
    }
    size_t ChildCount() const { return mChildNodes.size(); }
    void Activate(BTDatabase& database) override;
    void Clear() override;

protected:
    EBTResult End(EBTResult result) {
        Clear();
        return result;
    }
    std::vector<BTNodePtr> mChildNodes;
};

// Plays its children one after the other until one fails (a sequence) or succeeds (a selector).
template <EBTResult Stop>
class BTRow final : public BTComposite {
public:
    EBTResult Tick() override;
    void Clear() override;

private:
    size_t mActiveChildIndex = 0;
};
using BTSequence = BTRow<EBTResult::Failed>;
using BTSelector = BTRow<EBTResult::Success>;

// Plays all children at once until one fails (sequence) or succeeds (selector). An empty selector never ends.
template <EBTResult Stop>
class BTParallel final : public BTComposite {
public:
    EBTResult Tick() override;
    void Clear() override;

private:
    std::vector<size_t> mCompleteChildIdxList;
};
using BTParallelSequence = BTParallel<EBTResult::Failed>;
using BTParallelSelector = BTParallel<EBTResult::Success>;

// Plays children chosen by chance until one succeeds. The weights are their chances; a missing weight counts as 1.
class BTWeightRandomSelector final : public BTComposite {
public:
    explicit BTWeightRandomSelector(std::vector<int> weights = {}) : mChildNodeWeightList(std::move(weights)) {}
    EBTResult Tick() override;
    void Clear() override;

private:
    std::optional<size_t> Draw() const;

    std::vector<int> mChildNodeWeightList;
    std::optional<size_t> mActiveChildIndex;
    std::vector<size_t> mFailedChildIdxList;
};

// ---- Nodes with one child

class BTDecorator : public BTNode {
public:
    explicit BTDecorator(BTNodePtr child) : ChildNode(std::move(child)) {}
    void Activate(BTDatabase& database) override;
    void Clear() override { ChildNode->Clear(); }

protected:
    BTNodePtr ChildNode;
};

class BTInverter final : public BTDecorator {
public:
    using BTDecorator::BTDecorator;
    EBTResult Tick() override;
};

class BTAlwaySucceed final : public BTDecorator {
public:
    using BTDecorator::BTDecorator;
    EBTResult Tick() override {
        return ChildNode->Tick() == EBTResult::Running ? EBTResult::Running : EBTResult::Success;
    }
};

class BTDelay final : public BTDecorator {
public:
    BTDelay(float delay, BTNodePtr child) : BTDecorator(std::move(child)), mDelay(delay) {}
    EBTResult Tick() override;
    void Clear() override;

private:
    float mTime = 0, mDelay;
};

// Ticks its child once in each interval.
class BTTimer final : public BTDecorator {
public:
    BTTimer(float interval, BTNodePtr child) : BTDecorator(std::move(child)), mInterval(interval) {}
    EBTResult Tick() override;
    void Clear() override;

private:
    float mTime = 0, mInterval;
};

// Ticks its child as often as count says; without a count for ever.
class BTRepeater final : public BTDecorator {
public:
    BTRepeater(int count, bool endOnFailure, BTNodePtr child)
        : BTDecorator(std::move(child)), mCount(count), mEndOnFailure(endOnFailure) {}
    BTRepeater(bool endOnFailure, BTNodePtr child) : BTDecorator(std::move(child)), mEndOnFailure(endOnFailure) {}
    EBTResult Tick() override;
    void Clear() override;

private:
    std::optional<int> mCount;
    int mCurrentCount = 0;
    bool mEndOnFailure;
};

// BTConditionEvaluator fails until all (And) or one (Or) of its conditions hold; from then on it plays its child.
enum class EBTLogic { And, Or };
class BTConditionEvaluator final : public BTDecorator {
public:
    BTConditionEvaluator(std::vector<BTConditional::Check> conditionals, EBTLogic logic, BTNodePtr child)
        : BTDecorator(std::move(child)), mConditionals(std::move(conditionals)), mLogicOpt(logic) {}
    EBTResult Tick() override;
    void Clear() override;

private:
    std::vector<BTConditional::Check> mConditionals;
    EBTLogic mLogicOpt;
    bool mIsConditionsComplete = false;
};

// Checks once, at the beginning, whether to play its child. Succeeds in any case.
class BTWhen final : public BTDecorator {
public:
    BTWhen(BTConditional::Check check, BTNodePtr child) : BTDecorator(std::move(child)), mCheck(std::move(check)) {}
    EBTResult Tick() override;

private:
    BTConditional::Check mCheck;
    std::optional<bool> mIsSucceed;
};

// Gives its child a changed copy of the database, for example for a skill within a skill.
class BTScope final : public BTDecorator {
public:
    using Change = std::function<void(BTDatabase&)>;
    BTScope(Change change, BTNodePtr child) : BTDecorator(std::move(child)), mChange(std::move(change)) {}
    void Activate(BTDatabase& database) override;
    EBTResult Tick() override { return ChildNode->Tick(); }

private:
    Change mChange;
    BTDatabase mOwn;
};

// ---- Do<Action>(...) makes a leaf that runs the action

template <auto Action>
constexpr const char* ActionName() {
    return __PRETTY_FUNCTION__;
}

template <auto Action, class... A>
BTNodePtr Do(A... arguments) {
    return std::make_unique<BTAction>(ActionName<Action>(),
                                      [... arguments = std::move(arguments)](BTDatabase& database) {
                                          if constexpr (std::is_void_v<decltype(Action(database, arguments...))>) {
                                              Action(database, arguments...);
                                              return Course();
                                          } else {
                                              return Action(database, arguments...);
                                          }
                                      });
}

template <auto Condition, class... A>
BTNodePtr If(A... arguments) {
    return std::make_unique<BTConditional>([... arguments = std::move(arguments)](const BTDatabase& database) {
        return Condition(database, arguments...);
    });
}

// Never ends: stops a sequence at this place, or keeps a parallel node running.
inline Course ActionBlank(BTDatabase&) {
    while (true) co_await NextFrame{};
}
inline BTNodePtr BTActionBlank() { return Do<ActionBlank>(); }

// Says when a callback runs: once when it is ticked, each time it is cleared, or both.
enum class EBTExecuteOpt { OnTick = 1, OnClear = 2, Both = 3 };
BTNodePtr BTActionCallback(std::function<void(BTDatabase&)> callback, EBTExecuteOpt when);

//   BTActionResetData(&BTDatabase::Kind, EBTReportType::Skill, EBTExecuteOpt::OnClear) sets a value
template <class T>
BTNodePtr BTActionResetData(T BTDatabase::*data, std::type_identity_t<T> value, EBTExecuteOpt when) {
    return BTActionCallback([data, value](BTDatabase& database) { database.*data = value; }, when);
}

template <class T>
BTNodePtr BTCompareData(T BTDatabase::*data, std::type_identity_t<T> value) {
    return std::make_unique<BTConditional>(
        [data, value](const BTDatabase& database) { return database.*data == value; });
}
// Succeeds when this pointer of the database is set.
template <class T>
BTNodePtr BTCompareData(T BTDatabase::*data) {
    return std::make_unique<BTConditional>([data](const BTDatabase& database) { return database.*data != nullptr; });
}

}  // namespace VurHotfixRunTime::BT
