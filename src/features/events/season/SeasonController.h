#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"

struct SeasonPassReward;

namespace Msg {
struct L2C_SeasonPassInfo;
struct L2C_SeasonPassLvUpCost;
struct SeasonPassEvent;
}  // namespace Msg

namespace VurHotfixRunTime {

struct SeasonPassInfoEvent {};  // something of the season is not what it was
struct SeasonPassLvUpEvent {};  // levels were bought
struct SeasonPassLvUpCostEvent {
    std::shared_ptr<const Msg::L2C_SeasonPassLvUpCost> Data;
};

// The season and its pass: goals bring experience, every level a reward, and another one to who has bought the pass.
class SeasonController final : public VurHotfixFramework::ControllerBase {
public:
    enum Track { Free = 1, Paid = 2 };
    enum Goals { Daily, Weekly, Trials };

    void Reset() override;

    const Activity& Event() const { return mEvent; }
    // ---- The season; none while it is closed
    const ::SeasonPassReward* Row() const;
    int MaxLevel() const;
    int RewardOf(int level, Track track) const;  // a row of RewardBase; 0: none
    int ExpToNext() const;                       // from the level that the player has reached

    // ---- How far the player is
    int Level() const;
    int Exp() const;
    bool HasPass() const;
    bool IsTaken(int level, Track track) const;
    bool IsReady(int level, Track track) const;  // reached, and not taken yet
    bool IsReady() const;                        // anything
    std::vector<std::shared_ptr<Msg::SeasonPassEvent>> GoalsOf(Goals kind) const;

    void ReqSeasonPassInfo();
    void ReqSeasonPassGet(int level, Track track);
    void ReqSeasonPassGetAll();
    void ReqSeasonPassLvUpCost(int level);
    void ReqSeasonPassLvUp(int level);

private:
    struct Replies;
    void RequestAgain();  // goals and passes bring experience and levels, which nobody tells unasked

    std::shared_ptr<const Msg::L2C_SeasonPassInfo> mInfo;
    SendOnce mAgain;
    Activity mEvent{{.ask = [this] { ReqSeasonPassInfo(); },
                     .module = 24,
                     .dot = {{Build_Bubble::CombatTrial}},
                     .isReady = [this] { return IsReady(); },
                     .windows = {"CombatTrialWnd", "CombatTrialWnd_Buy1", "CombatTrialWnd_Buy2"}}};
};

}  // namespace VurHotfixRunTime
