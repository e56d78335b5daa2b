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

struct SeasonPassInfoEvent {};  // fired when anything about the season changes
struct SeasonPassLvUpEvent {};  // fired when the player has bought levels
struct SeasonPassLvUpCostEvent {
    std::shared_ptr<const Msg::L2C_SeasonPassLvUpCost> Data;
};

// The season and its pass: goals bring experience, and every level brings a reward, with the pass a second one.
class SeasonController final : public VurHotfixFramework::ControllerBase {
public:
    enum Track { Free = 1, Paid = 2 };
    enum Goals { Daily, Weekly, Trials };

    void Reset() override;

    const Activity& GetActivity() const { return mActivity; }
    // ---- The season's levels; 0 or null while no season is open
    const ::SeasonPassReward* Row() const;
    int MaxLevel() const;
    int RewardOf(int level, Track track) const;  // a row of RewardBase; 0: none
    int ExpToNext() const;                       // experience from the player's level to the next

    // ---- How far the player is in the season
    int Level() const;
    int Exp() const;
    bool HasPass() const;
    bool IsTaken(int level, Track track) const;
    bool IsReady(int level, Track track) const;  // whether this reward can be taken
    bool IsReady() const;                        // whether any reward can be taken
    std::vector<std::shared_ptr<Msg::SeasonPassEvent>> GoalsOf(Goals kind) const;

    void ReqSeasonPassInfo();
    void ReqSeasonPassGet(int level, Track track);
    void ReqSeasonPassGetAll();
    void ReqSeasonPassLvUpCost(int level);
    void ReqSeasonPassLvUp(int level);

private:
    struct Replies;
    void RequestAgain();  // requests the level, which the server doesn't send when goals or a pass raise it

    std::shared_ptr<const Msg::L2C_SeasonPassInfo> mInfo;
    SendOnce mAgain;
    Activity mActivity{{.ask = [this] { ReqSeasonPassInfo(); },
                        .module = 24,
                        .dot = {{Build_Bubble::CombatTrial}},
                        .isReady = [this] { return IsReady(); },
                        .windows = {"CombatTrialWnd", "CombatTrialWnd_Buy1", "CombatTrialWnd_Buy2"}}};
};

}  // namespace VurHotfixRunTime
