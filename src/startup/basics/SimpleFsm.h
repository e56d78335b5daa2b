#pragma once
#include "standard.h"

namespace VurBaseFramework {

// A small machine of states that can own sub-states. The active ones form a chain, from the current state down through
// each one's active child, and an event is offered to all of them. States belong to whoever makes them. Not in use: the
// game's machines are Fsm (framework/objects/Fsm.h).
class SimpleFsm {
public:
    class State {
    public:
        using StateFunction = std::function<void(State&)>;

        // The owner is the state that this one is a sub-state of.
        State(uint32_t id, SimpleFsm& machine, State* owner = nullptr)
            : mStateID(id), mMachine(machine), mOwner(owner) {}
        State(const State&) = delete;
        State& operator=(const State&) = delete;
        virtual ~State() = default;

        std::string Name() const { return mName.empty() ? std::to_string(mStateID) : mName; }
        void SetName(std::string name) { mName = std::move(name); }
        uint32_t GetID() const { return mStateID; }
        SimpleFsm& GetMachine() const { return mMachine; }
        State* GetOwner() const { return mOwner; }
        State* GetChild() const { return mChild; }
        State* GetParent() const { return mParent; }
        // Makes the child this state's active sub-state.
        void SetChild(State& child);
        void SetParent(State& parent) { parent.SetChild(*this); }

        // Sets the target of an event; an event that has a target keeps it.
        void AddTransition(uint32_t event, State& target) { mTransition.emplace(event, &target); }
        // Returns the target of an event, or none. The machine goes there only when both states have the same owner.
        State* React(uint32_t event) const;

        void SetEnterFunction(StateFunction enter) { mFuncEnter = std::move(enter); }
        void SetUpdateFunction(StateFunction update) { mFuncUpdate = std::move(update); }
        void SetExitFunction(StateFunction exit) { mFuncExit = std::move(exit); }

        // Enter and Update also run for the active sub-states below; Exit runs for this state alone.
        virtual void Enter();
        virtual void Exit();
        virtual void Update();

    private:
        uint32_t mStateID;
        SimpleFsm& mMachine;
        State* mOwner;
        State *mParent = nullptr, *mChild = nullptr;
        std::string mName;
        std::unordered_map<uint32_t, State*> mTransition;
        StateFunction mFuncEnter, mFuncUpdate, mFuncExit;
    };

    bool bIsDebug = false;  // writes every transition to the log

    // Sets the first state, once; later only events change the current state.
    void SetCurState(State& state);
    State* GetCurState() const { return mCurState; }
    // Returns the state that was current before the last event.
    State* GetLastState() const { return mLastState; }
    void Update();
    // Whether any state of the chain followed the event.
    bool React(uint32_t event);
    bool CanReact(uint32_t event) const;

private:
    bool React(State* start, uint32_t event);
    void Follow(State& from, State& to, uint32_t event);

    State *mCurState = nullptr, *mLastState = nullptr;
};

}  // namespace VurBaseFramework
