#pragma once
#include "standard.h"

#include <coroutine>
#include <exception>

namespace engine {

void ReportLostError(std::exception_ptr error);

// The shared end of something awaited: a value or an error, and who waits for it. Main thread only.
template <class T>
struct TaskState {
    using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

    std::optional<Value> value;
    std::exception_ptr error;
    std::vector<std::coroutine_handle<>> waiting;
    bool observed = false;

    ~TaskState() {
        if (error && !observed) ReportLostError(error);
    }
    bool Done() const { return value || error; }
    void Finish() {
        for (auto waiter : std::exchange(waiting, {})) waiter.resume();
    }
    // It will never end: frees who waits for it.
    void Abandon() {
        for (auto waiter : std::exchange(waiting, {})) waiter.destroy();
    }
};

// A load, a download, a wait: runs at once up to its first co_await, goes on whether or not somebody keeps or awaits
// it, and resumes its waiters on the main thread inside the frame. An error that nobody awaits is logged.
// GCC 12 destroys some temporaries of a co_await expression twice: start a task that takes a lambda with captures in a
// line of its own and await that, and never put co_await into a ?: expression.
template <class T = void>
class [[nodiscard]] Task {
public:
    using State = TaskState<T>;
    explicit Task(std::shared_ptr<State> state) : mState(std::move(state)) {}

    bool Done() const { return mState->Done(); }
    // Says that nobody will look at the end.
    void Forget() const {}

    bool await_ready() const { return mState->Done(); }
    void await_suspend(std::coroutine_handle<> waiter) const { mState->waiting.push_back(waiter); }
    T await_resume() const {
        mState->observed = true;
        if (mState->error) std::rethrow_exception(mState->error);
        if constexpr (std::is_void_v<T>)
            return;
        else if constexpr (std::is_copy_constructible_v<T>)
            return *mState->value;
        else
            return std::move(*mState->value);  // only one can have it
    }

    struct PromiseBase {
        std::shared_ptr<State> state = std::make_shared<State>();
        ~PromiseBase() {
            if (!state->Done()) state->Abandon();
        }
        Task get_return_object() { return Task(state); }
        std::suspend_never initial_suspend() { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void unhandled_exception() {
            state->error = std::current_exception();
            state->Finish();
        }
    };
    struct ValuePromise : PromiseBase {
        template <class U>
        void return_value(U&& value) {
            this->state->value.emplace(std::forward<U>(value));
            this->state->Finish();
        }
    };
    struct VoidPromise : PromiseBase {
        void return_void() {
            this->state->value.emplace();
            this->state->Finish();
        }
    };
    using promise_type = std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise>;

private:
    std::shared_ptr<State> mState;
};

// Ends a task from outside a coroutine: once, with a value or an error.
template <class T = void>
class Completion {
public:
    Task<T> GetTask() const { return Task<T>(mState); }
    bool Done() const { return mState->Done(); }
    template <class... A>
    void Set(A&&... value) const {
        if (mState->Done()) return;
        mState->value.emplace(std::forward<A>(value)...);
        mState->Finish();
    }
    void Fail(std::exception_ptr error) const {
        if (mState->Done()) return;
        mState->error = std::move(error);
        mState->Finish();
    }

    void Abandon() const { mState->Abandon(); }

private:
    std::shared_ptr<TaskState<T>> mState = std::make_shared<TaskState<T>>();
};

// co_await NextFrame(): goes on in the next frame's update. EndOfFrame(): once this frame was drawn.
Task<> NextFrame();
Task<> EndOfFrame();
// Real seconds, and seconds of the scaled clock.
Task<> Seconds(float seconds);
Task<> GameSeconds(float seconds);

}  // namespace engine
