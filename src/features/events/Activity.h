#pragma once
#include <set>

#include "features/remind/RemindKeys.h"

namespace VurHotfixRunTime {

// An event that is open for a limited time, by the server's clock. When it begins and when it ends, it requests its
// state again; at the end its red dot goes out and its windows close. Its controller describes it once, and passes on
// the times of every answer:
//
//   Activity mActivity{{.ask = [this] { ReqSeasonPassInfo(); },
//                    .dot = {{Build_Bubble::CombatTrial}},
//                    .isReady = [this] { return IsReady(); },
//                    .windows = {"CombatTrialWnd"}}};
//
//   me.mActivity.Set(reply.IsOpen, reply.Start, reply.End);                    // after every answer
//   me.mActivity.Refresh();                                                    // after a reward was taken
//   mActivity.Reset();                                                         // when the controller resets
//
// A button or a tab that shows an activity listens to Activity::Changed.
class Activity {
public:
    static constexpr int kMidnight = 28;  // row of ModuleBase for activities that may begin on any day
    struct Dot {
        Build_Bubble main;
        Build_Child child = Build_Child::Subset_0;
    };
    struct Options {
        std::function<void()> ask;              // requests the activity's state
        int module = 0;                         // row of ModuleBase with further hours at which `ask` runs
        std::optional<Dot> dot = {};            // the red dot, lit while IsCalling()
        std::function<bool()> isReady = {};     // whether a reward can be taken
        std::vector<const char*> windows = {};  // windows to close at the end, by template name
    };
    struct Changed {};  // fired when IsOpen() or IsCalling() of an activity changes

    explicit Activity(Options options) : mOptions(std::move(options)) {}
    Activity(const Activity&) = delete;  // the clock's handlers point to this object

    // Sets when the activity is open, in the server's milliseconds, and the lowest level that a player needs.
    void Set(bool isOpen, int64_t begin, int64_t end, int level = 0);
    void RequestAt(int64_t time);  // also runs `ask` at this time; replaces the time of an earlier call
    void Refresh();
    void Reset();

    bool IsOpen() const;
    bool IsCalling() const { return IsOpen() && mOptions.isReady && mOptions.isReady(); }
    int64_t Begin() const { return mBegin; }
    int64_t End() const { return mEnd; }

private:
    void RequestAtHours();
    void RefreshAt(int64_t time);

    const Options mOptions;
    bool mIsOn = false;  // whether the server calls the activity open
    int64_t mBegin = 0, mEnd = 0, mNext = 0;
    int mLevel = 0;
    std::pair<bool, bool> mTold;  // IsOpen() and IsCalling() at the last Refresh
    bool mHearsHours = false;
    std::set<int64_t> mAwaited;
};

}  // namespace VurHotfixRunTime
