#pragma once
#include "standard.h"

#include <coroutine>
#include <exception>

namespace engine {

void ReportLostError(std::exception_ptr error);

// What all copies of a task share: who waits for its end, and the coroutine that works on it. Main thread only.
struct TaskStateBase : std::enable_shared_from_this<TaskStateBase> {
    std::exception_ptr error;
    std::vector<std::coroutine_handle<>> waiting;
    bool observed = false;

    virtual ~TaskStateBase() {
        if (error && !observed) ReportLostError(error);
    }
    void Finish();
    // Called when the task will never end: destroys the coroutines that wait for it.
    void Abandon();
    // Ends the coroutine where it waits, and the task that it waits for if nobody else does. A coroutine that runs just
    // now ends at its next wait.
    void Cancel();

    std::coroutine_handle<> work;  // the coroutine that works on the task; none for a Completion or a task that is over
    void Await(std::shared_ptr<TaskStateBase> other);

private:
    std::shared_ptr<TaskStateBase> mAwaited;  // the task that the coroutine waits for
    bool mIsCancelled = false;
};

template <class T>
struct TaskState final : TaskStateBase {
    using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;
    std::optional<Value> value;
    bool Done() const { return value || error; }
};

// Work that takes several frames (a load, a wait): runs at once up to its first co_await, goes on even if nobody keeps
// or awaits the task, and resumes its waiters on the main thread inside the frame. An error that nobody awaits is
// logged. GCC 12 destroys some temporaries of a co_await expression twice, and runs what follows && before the wait:
// start a task that takes a lambda with captures in a line of its own and await that, and never put co_await into a ?:,
// && or || expression.
template <class T = void>
class [[nodiscard]] Task {
public:
    using State = TaskState<T>;
    explicit Task(std::shared_ptr<State> state) : mState(std::move(state)) {}

    bool Done() const { return mState->Done(); }
    // Does nothing; says that nobody awaits this task.
    void Forget() const {}

    bool await_ready() const { return mState->Done(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> waiter) const {
        mState->waiting.push_back(waiter);
        waiter.promise().state->Await(mState);  // may destroy both the waiter and this task
    }
    T await_resume() const {
        mState->observed = true;
        if (mState->error) std::rethrow_exception(mState->error);
        if constexpr (std::is_void_v<T>)
            return;
        else if constexpr (std::is_copy_constructible_v<T>)
            return *mState->value;
        else
            return std::move(*mState->value);  // only one waiter can have a value that cannot be copied
    }

    struct PromiseBase {
        std::shared_ptr<State> state = std::make_shared<State>();
        ~PromiseBase() {
            state->work = nullptr;
            if (!state->Done()) state->Abandon();
        }
        std::suspend_never initial_suspend() { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void unhandled_exception() {
            state->error = std::current_exception();
            state->Finish();
        }
    };
    struct ValuePromise : PromiseBase {
        Task get_return_object() { return Task::Of(*this); }
        template <class U>
        void return_value(U&& value) {
            this->state->value.emplace(std::forward<U>(value));
            this->state->Finish();
        }
    };
    struct VoidPromise : PromiseBase {
        Task get_return_object() { return Task::Of(*this); }
        void return_void() {
            this->state->value.emplace();
            this->state->Finish();
        }
    };
    using promise_type = std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise>;

private:
    friend class TaskScope;
    template <class Promise>
    static Task Of(Promise& promise) {
        promise.state->work = std::coroutine_handle<Promise>::from_promise(promise);
        return Task(promise.state);
    }
    std::shared_ptr<State> mState;
};

// Runs tasks that end with their owner, whatever they wait for; their local variables are then destroyed as usual.
// Put the scope last among the owner's members, so that it ends first:
//
//   mTasks.Run(WalkTo(door));
class TaskScope {
public:
    TaskScope() = default;
    TaskScope(const TaskScope&) = delete;
    TaskScope& operator=(const TaskScope&) = delete;
    ~TaskScope() { Clear(); }
    void Run(const Task<>& task);
    void Clear();
    bool IsEmpty() const;

private:
    std::vector<std::shared_ptr<TaskStateBase>> mTasks;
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
// Seconds waits for real seconds, GameSeconds for seconds of the scaled clock.
Task<> Seconds(float seconds);
Task<> GameSeconds(float seconds);

}  // namespace engine
