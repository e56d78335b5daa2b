#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

enum class EClaim;

// What the time that the player spends here every day brings him, by rows of OnLineRewardbase.
class OnlineRewardController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    EClaim StateOf(int index) const;
    int OnlineTime() const;  // today's seconds
    int NextReward() const;  // the first that is not due yet; -1 when all are
    int SecondsToNext() const;
    std::string TimeToNext() const;  // "65:05"
    // All are taken.
    bool FullReward() const { return Count(2) == static_cast<int>(RewardState.size()); }
    bool UnclaimedReward() const { return Count(1) > 0; }

    void ReqOnlineRewardInfo();
    void ReqOnlineRewardGet(int index);
    void ReqOnlineRewardGetAll();

private:
    struct Replies;
    int Count(int state) const { return static_cast<int>(std::ranges::count(RewardState, state)); }
    void Take(int index);
    void Change();

    std::vector<int> RewardState;
    int64_t mLoginTime = 0, mBefore = 0;  // milliseconds online before that
    float mSinceAsked = 0;
};

}  // namespace VurHotfixRunTime
