#pragma once
#include <any>
#include <typeindex>

#include "framework/events/Delegate.h"
#include "framework/objects/GameModule.h"
#include "framework/registry/TypeName.h"
#include "startup/log/Logger.h"

namespace VurHotfixFramework {

template <class T>
class Fsm;

// Handles an event of a machine; gets the machine, the event's sender and its data.
template <class T>
using FsmEventHandler = Delegate<Fsm<T>&, const void*, const std::any&>;

// What a machine does while this is its current state. T is the class of the machine's owner.
template <class T>
class FsmState {
public:
    virtual ~FsmState() = default;
    virtual void OnInit(Fsm<T>& fsm) {}  // runs once, when the state is added
    virtual void OnEnter(Fsm<T>& fsm) {}
    virtual void OnUpdate(Fsm<T>& fsm, float deltaTime) {}
    virtual void OnLateUpdate(Fsm<T>& fsm, float deltaTime) {}
    virtual void OnLeave(Fsm<T>& fsm, bool isShutdown) {}
    virtual void OnDestroy(Fsm<T>& fsm) { mEventHandlers.clear(); }

    template <class State>
    void ChangeState(Fsm<T>& fsm) {
        fsm.ChangeState(typeid(State));
    }
    void ChangeState(Fsm<T>& fsm, const std::type_info& state) { fsm.ChangeState(state); }

protected:
    // Adds a handler for an event of the machine. It runs only while this is the current state.
    void SubscribeEvent(int eventId, FsmEventHandler<T> handler) {
        if (!handler) return Logger::LogError("Event handler is invalid.");
        mEventHandlers[eventId].push_back(std::move(handler));
    }
    void UnsubscribeEvent(int eventId, const FsmEventHandler<T>& handler) {
        if (!handler) return Logger::LogError("Event handler is invalid.");
        auto& handlers = mEventHandlers[eventId];
        const auto last = std::find(handlers.rbegin(), handlers.rend(), handler);
        if (last != handlers.rend()) handlers.erase(std::next(last).base());
    }

private:
    friend class Fsm<T>;
    void OnEvent(Fsm<T>& fsm, const void* sender, int eventId, const std::any& userData) {
        const auto found = mEventHandlers.find(eventId);
        if (found == mEventHandlers.end()) return;
        const auto handlers = found->second;
        for (const auto& handler : handlers) handler(fsm, sender, userData);
    }
    std::unordered_map<int, std::vector<FsmEventHandler<T>>> mEventHandlers;
};

class FsmBase {
public:
    virtual ~FsmBase() = default;
    virtual const std::type_info& OwnerType() const = 0;
    virtual bool IsDestroyed() const = 0;
    virtual void Update(float deltaTime) = 0;
    virtual void LateUpdate(float deltaTime) = 0;
    virtual void Shutdown() = 0;
};

// A machine with one object for each class of state, and one current state while it runs.
template <class T>
class Fsm final : public FsmBase {
public:
    using State = FsmState<T>;

    explicit Fsm(T& owner, std::string name = {}) : mName(std::move(name)), mOwner(owner) {}

    const std::string& Name() const { return mName; }
    T& Owner() const { return mOwner; }
    const std::type_info& OwnerType() const override { return typeid(T); }
    size_t FsmStateCount() const { return mStates.size(); }
    bool IsRunning() const { return mCurrentState != nullptr; }
    bool IsDestroyed() const override { return mIsDestroyed; }
    State* CurrentState() const { return mCurrentState.get(); }
    std::string CurrentStateName() const { return mCurrentState ? FullName(typeid(*mCurrentState)) : ""; }
    float CurrentStateTime() const { return mCurrentStateTime; }  // seconds since the state began

    template <class S>
    void AddState() {
        if (HasState<S>()) return;
        mStates.push_back(std::make_shared<S>());
        const auto state = mStates.back();
        state->OnInit(*this);
    }
    template <class S>
    bool HasState() const {
        return GetStateByType(typeid(S)) != nullptr;
    }
    template <class S>
    S* GetState() const {
        return static_cast<S*>(GetStateByType(typeid(S)));
    }
    State* GetStateByType(const std::type_info& type) const { return Find(type).get(); }
    std::vector<State*> GetAllStates() const {
        std::vector<State*> states;
        for (const auto& state : mStates) states.push_back(state.get());
        return states;
    }

    template <class S>
    void Start() {
        if (IsRunning()) return Logger::LogError("FSM is running, can not start again.");
        const auto state = Find(typeid(S));
        if (!state)
            return Logger::LogErrorFormat("FSM '{0}' can not start state '{1}' which is not exist.",
                                          FullName(typeid(T)), FullName(typeid(S)));
        Enter(state);
    }
    void FireEvent(const void* sender, int eventId, const std::any& userData = {}) {
        if (!IsRunning()) return Logger::LogError("Current state is invalid.");
        const auto state = mCurrentState;
        state->OnEvent(*this, sender, eventId, userData);
    }

    // Keeps the state alive during its update, which may change the state or end the whole machine.
    void Update(float deltaTime) override {
        const auto state = mCurrentState;
        if (!state) return;
        mCurrentStateTime += deltaTime;
        state->OnUpdate(*this, deltaTime);
    }
    void LateUpdate(float deltaTime) override {
        if (const auto state = mCurrentState) state->OnLateUpdate(*this, deltaTime);
    }
    void Shutdown() override {
        if (const auto state = mCurrentState) {
            state->OnLeave(*this, true);
            mCurrentState = nullptr;
            mCurrentStateTime = 0;
        }
        for (const auto& state : std::exchange(mStates, {})) state->OnDestroy(*this);
        mIsDestroyed = true;
    }

private:
    friend class FsmState<T>;
    std::shared_ptr<State> Find(const std::type_info& type) const {
        for (const auto& state : mStates)
            if (typeid(*state) == type) return state;
        return nullptr;
    }
    void ChangeState(const std::type_info& type) {
        if (!IsRunning()) return Logger::LogError("Current state is invalid.");
        const auto next = Find(type);
        if (!next)
            return Logger::LogErrorFormat("FSM '{0}' can not change state to '{1}' which is not exist.",
                                          FullName(typeid(T)) + (mName.empty() ? "" : "." + mName), FullName(type));
        const auto last = mCurrentState;
        last->OnLeave(*this, false);
        Enter(next);
    }
    void Enter(const std::shared_ptr<State>& state) {
        mCurrentStateTime = 0;
        mCurrentState = state;
        state->OnEnter(*this);
    }

    std::string mName;
    T& mOwner;
    std::vector<std::shared_ptr<State>> mStates;
    std::shared_ptr<State> mCurrentState;
    float mCurrentStateTime = 0;
    bool mIsDestroyed = false;
};

// Owns and updates the machines, one for each class of owner.
class FsmManager final : public GameModuleBase {
public:
    template <class T>
    Fsm<T>& CreateFsm(T& owner) {
        if (Fsm<T>* existing = GetFsm<T>()) return *existing;
        mFsms.push_back(std::make_shared<Fsm<T>>(owner));
        return static_cast<Fsm<T>&>(*mFsms.back());
    }
    template <class T>
    Fsm<T>* GetFsm() const {
        return static_cast<Fsm<T>*>(Find(typeid(T)));
    }
    template <class T>
    bool HasFsm() const {
        return Find(typeid(T)) != nullptr;
    }
    template <class T>
    bool DestroyFsm() {
        return Destroy(typeid(T));
    }
    size_t Count() const { return mFsms.size(); }

    int Priority() const override { return 60; }
    void Update(float deltaTime) override;
    void LateUpdate(float deltaTime) override;
    void Shutdown() override;

private:
    FsmBase* Find(const std::type_info& owner) const;
    bool Destroy(const std::type_info& owner);
    std::vector<std::shared_ptr<FsmBase>> mFsms;
};

}  // namespace VurHotfixFramework
