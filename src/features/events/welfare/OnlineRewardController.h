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
    bool FullReward() const;         // all are taken
    bool UnclaimedReward() const;

    void ReqOnlineRewardInfo();
    void ReqOnlineRewardGet(int index);
    void ReqOnlineRewardGetAll();

private:
    struct Replies;
    void Take(int index);
    void Change();

    std::vector<EClaim> RewardState;
    int64_t mLoginTime = 0, mBefore = 0;  // milliseconds online before that
    float mSinceAsked = 0;
};

}  // namespace VurHotfixRunTime
