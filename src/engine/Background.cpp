#include "engine/Background.h"

#include <condition_variable>
#include <deque>
#include <thread>

#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/RealWait.h"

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
        RealWait::AddLook([this] { Deliver(); });
    }
    // Waits for the job that runs. Jobs that still wait are dropped, not destroyed: what they hold may be gone by now.
    void End() {
        {
            const std::lock_guard lock(mLock);
            mEnded = true;
        }
        mWake.notify_one();
        mThread.join();
    }

    void Post(Job job, Background::Turn turn) {
        {
            const std::lock_guard lock(mLock);
            mWaiting.insert(turn == Background::Turn::Next ? mWaiting.begin() : mWaiting.end(), std::move(job));
        }
        mWake.notify_one();
    }

private:
    void Loop() {
        while (std::optional<Job> next = Next()) {
            Job& job = *next;
            try {
                job.work();
            } catch (...) {
                job.error = std::current_exception();
            }
            const std::lock_guard lock(mLock);
            mDone.push_back(std::move(job));
        }
    }

    std::optional<Job> Next() {
        std::unique_lock lock(mLock);
        mWake.wait(lock, [this] { return mEnded || !mWaiting.empty(); });
        if (mEnded) return std::nullopt;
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
        for (const Job& job : done) RunGuarded("background work", [&job] { job.done(job.error); });
    }

    std::mutex mLock;
    std::condition_variable mWake;
    std::deque<Job> mWaiting;
    std::vector<Job> mDone;
    bool mEnded = false;
    std::thread mThread{[this] { Loop(); }};  // declared last: the thread uses the other members
};

}  // namespace

void Background::Post(std::function<void()> work, std::function<void(std::exception_ptr)> done, Turn turn) {
    static const struct Owner {
        Worker& worker = *new Worker;
        ~Owner() { worker.End(); }  // stops the thread first: its jobs use objects that are destroyed later
    } owner;
    owner.worker.Post({std::move(work), std::move(done), nullptr}, turn);
}

}  // namespace engine
