#include "engine/system/Background.h"

#include <condition_variable>
#include <deque>
#include <thread>

#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/system/RealWait.h"

namespace engine {

namespace {

struct Job {
    std::function<void()> work;
    std::function<void(std::exception_ptr)> done;
    std::exception_ptr error;
    RealWait wait = {};
};

class Worker {
public:
    Worker() {
        FrameLoop::Polling().Add([this] { Deliver(); });
        std::thread([this] { Loop(); }).detach();
    }

    void Post(Job job) {
        {
            const std::lock_guard lock(mLock);
            mWaiting.push_back(std::move(job));
        }
        mWake.notify_one();
    }

private:
    void Loop() {
        while (true) {
            Job job = Next();
            try {
                job.work();
            } catch (...) {
                job.error = std::current_exception();
            }
            const std::lock_guard lock(mLock);
            mDone.push_back(std::move(job));
        }
    }

    Job Next() {
        std::unique_lock lock(mLock);
        mWake.wait(lock, [this] { return !mWaiting.empty(); });
        Job job = std::move(mWaiting.front());
        mWaiting.pop_front();
        return job;
    }

    void Deliver() {
        std::vector<Job> done;
        {
            const std::lock_guard lock(mLock);
            done.swap(mDone);
        }
        for (const Job& job : done) Guarded("background work", [&job] { job.done(job.error); });
    }

    std::mutex mLock;
    std::condition_variable mWake;
    std::deque<Job> mWaiting;
    std::vector<Job> mDone;
};

}  // namespace

void Background::Post(std::function<void()> work, std::function<void(std::exception_ptr)> done) {
    static Worker& worker = *new Worker;  // never destroyed: its thread may still be at work when the program ends
    worker.Post({std::move(work), std::move(done), nullptr});
}

}  // namespace engine
