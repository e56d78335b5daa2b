#pragma once
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "standard.h"

// Does some work in a process of its own, which is killed at the latest when the test ends or crashes: a child that
// lived on would hold the test's output open, and its reader would wait.
class ChildProcess {
public:
    explicit ChildProcess(const std::function<void()>& work) : mId(::fork()) {
        if (mId < 0) throw std::runtime_error("no child process");
        if (mId > 0) return;
        ::prctl(PR_SET_PDEATHSIG, SIGKILL);
        try {
            work();
        } catch (...) {
            ::_exit(1);
        }
        ::_exit(0);
    }
    ~ChildProcess() {
        Kill();
        ::waitpid(mId, nullptr, 0);
    }
    ChildProcess(const ChildProcess&) = delete;

    void Kill() const { ::kill(mId, SIGKILL); }

private:
    pid_t mId;
};
