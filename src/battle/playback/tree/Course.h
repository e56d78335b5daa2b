#pragma once
#include <coroutine>
#include <exception>

#include "engine/Time.h"

namespace VurHotfixRunTime::BT {

// A coroutine that plays an action over time. Its owner calls GoOn once a frame, and may drop the coroutine at any
// moment: then the destructors of its local objects undo what they began.
//
//   Course Fade(Unit* unit) {
//       co_await Seconds{0.5f};                                         // game time, faster at a higher speed
//       for (Progress fade(0.5f); fade.GoesOn(); co_await NextFrame{})  // for half a second; at the end Part() is 1
//           unit->SetColor({1, 1, 1, 1 - fade.Part()});
//   }
struct Seconds {
    float value;
};
struct NextFrame {};

class Course {
public:
    struct promise_type {
        double until = 0;
        std::exception_ptr error;

        Course get_return_object() { return Course(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
        std::suspend_always await_transform(Seconds time) {
            until = engine::Time::Now() + time.value;
            return {};
        }
        std::suspend_always await_transform(NextFrame) { return {}; }
    };

    Course() = default;
    Course(Course&& other) noexcept : mCourse(std::exchange(other.mCourse, nullptr)) {}
    Course& operator=(Course&& other) noexcept {
        std::swap(mCourse, other.mCourse);
        return *this;
    }
    ~Course() {
        if (mCourse) mCourse.destroy();
    }

    // Plays the next step; returns true while more is to come. An exception ends the course.
    bool GoOn() {
        if (!mCourse || mCourse.done()) return false;
        promise_type& promise = mCourse.promise();
        if (engine::Time::Now() < promise.until) return true;
        mCourse.resume();
        if (promise.error) std::rethrow_exception(std::exchange(promise.error, nullptr));
        return !mCourse.done();
    }

private:
    explicit Course(std::coroutine_handle<promise_type> course) : mCourse(course) {}
    std::coroutine_handle<promise_type> mCourse;
};

// Runs its action when the course is over or dropped: const Undo undo([&] { ... });
template <class F>
struct Undo {
    F action;
    explicit Undo(F action) : action(std::move(action)) {}
    Undo(const Undo&) = delete;
    ~Undo() { action(); }
};

// Measures how much of a stretch of time has passed, 0 to 1.
class Progress {
public:
    explicit Progress(float seconds) : mSeconds(seconds) {}
    bool GoesOn() { return !std::exchange(mIsWhole, Part() >= 1); }
    float Part() const {
        const auto passed = static_cast<float>(engine::Time::Now() - mStart);
        return passed < mSeconds ? passed / mSeconds : 1;
    }

private:
    double mStart = engine::Time::Now();
    float mSeconds;
    bool mIsWhole = false;
};

}  // namespace VurHotfixRunTime::BT
