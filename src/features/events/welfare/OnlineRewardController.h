#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

enum class EClaim;

// Rewards for the time that the player is online each day. An index names a row of OnLineRewardbase.
class OnlineRewardController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    EClaim StateOf(int index) const;
    int OnlineTime() const;  // seconds online today
    int NextReward() const;  // the first reward not due yet; -1 if all are due
    int SecondsToNext() const;
    std::string TimeToNext() const;  // minutes and seconds, such as "65:05"
    bool FullReward() const;         // whether all rewards are taken
    bool UnclaimedReward() const;

    void ReqOnlineRewardInfo();
    void ReqOnlineRewardGet(int index);
    void ReqOnlineRewardGetAll();

private:
    struct Replies;
    void MarkTaken(int index);
    void Change();

    std::vector<EClaim> RewardState;
    int64_t mLoginTime = 0, mBefore = 0;  // mBefore: today's milliseconds online before mLoginTime
    float mSinceAsked = 0;
};

}  // namespace VurHotfixRunTime
