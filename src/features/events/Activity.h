#pragma once
#include <set>

#include "features/remind/RemindKeys.h"

namespace VurHotfixRunTime {

// What goes on for a time, by the server's clock. When it begins and when it ends its state is asked for anew; at its
// end its dot goes out and its windows close. Its controller says once what it is, and tells it the times of every
// answer:
//
//   Activity mEvent{{.ask = [this] { ReqSeasonPassInfo(); },
//                    .dot = {{Build_Bubble::CombatTrial}},
//                    .isReady = [this] { return IsReady(); },
//                    .windows = {"CombatTrialWnd"}}};
//
//   me.mEvent.Set(reply.IsOpen, reply.Start, reply.End);                    // with every answer
//   me.mEvent.Refresh();                                                    // when something was taken
//   mEvent.Reset();                                                         // with the controller
//
// Who shows it on a button or a tab listens to Activity::Changed.
class Activity {
public:
    static constexpr int kMidnight = 28;  // the module for those that may begin with any day
    struct Dot {
        Build_Bubble main;
        Build_Child child = Build_Child::Subset_0;
    };
    struct Ways {
        std::function<void()> ask;              // for its state
        int module = 0;                         // a row of ModuleBase: at its hours it is asked for, too
        std::optional<Dot> dot = {};            // lit while it calls
        std::function<bool()> isReady = {};     // something can be taken
        std::vector<const char*> windows = {};  // by their templates' names
    };
    struct Changed {};  // one has opened or closed, or begun or ceased to call

    explicit Activity(Ways ways) : mWays(std::move(ways)) {}
    Activity(const Activity&) = delete;  // the clock calls it

    // In the server's milliseconds. The level is the least that a player needs.
    void Set(bool isOpen, int64_t begin, int64_t end, int level = 0);
    void RequestAt(int64_t time);  // once more, in place of the last such time
    void Refresh();
    void Reset();

    bool IsOpen() const;
    bool IsCalling() const { return IsOpen() && mWays.isReady && mWays.isReady(); }
    int64_t Begin() const { return mBegin; }
    int64_t End() const { return mEnd; }

private:
    void AwaitHours();
    void Await(int64_t time);

    const Ways mWays;
    bool mIsOn = false;  // says the server
    int64_t mBegin = 0, mEnd = 0, mNext = 0;
    int mLevel = 0;
    std::pair<bool, bool> mTold;  // whether it was open and called
    bool mHearsHours = false;
    std::set<int64_t> mAwaited;
};

}  // namespace VurHotfixRunTime
