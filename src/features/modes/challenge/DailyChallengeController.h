#pragma once
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
struct DailyCopyCount;
}

namespace VurHotfixRunTime {

// The daily challenges: two kinds of dungeons that bring copper or potions, a few times a day. A challenge that was
// cleared once can be won without a fight.
class DailyChallengeController final : public VurHotfixFramework::ControllerBase {
public:
    enum Kind { Copper = 0, Potion = 1 };  // ids in DailyChallengeTageBase
    enum State { Closed, Open, Cleared };

    void Init() override;
    void Reset() override;

    State StateOf(int id) const;  // id: a row of DailyChallengeBase
    const Msg::DailyCopyCount& Count(int kind) const;
    // Who fights, as the server has confirmed it: 1 is the player, 0 a free place, else followers.
    const std::vector<int64_t>& GetDisplayList() const { return mDisplayList; }

    void ReqDailyChallengeInfo();
    void ReqDailyChallengeDisplaySet(const std::vector<int64_t>& displays);
    void ReqDailyChallengePlay(int id, bool isQuick);
    void ReqDailyChallengeBuyCount(int kind);

    // Opens the challenges' window again when the player is back in the town after one of their fights.
    void OpenWnd();

private:
    struct Replies;
    using Counts = std::shared_ptr<const Msg::DailyCopyCount>;
    void SetCounts(Counts copper, Counts potion);

    std::vector<int32_t> mDCState;  // by ids of DailyChallengeBase
    std::vector<int64_t> mDisplayList;
    Counts mCounts[2];  // by kind
    SendOnce mPlay;
    bool mOpenState = false;
};

}  // namespace VurHotfixRunTime
