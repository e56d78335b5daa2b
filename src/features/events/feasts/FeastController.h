#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "ui/rewards/ClaimCell.h"

namespace VurHotfixRunTime {

struct FeastUpdateEvent {};  // fired when a feast's days, goals or score change

// An event of several days. Each day has its goals; finished goals add to a score, and the score brings rewards of its
// own. The two feasts, celebration and return, differ only in their messages and tables.
class FeastController : public VurHotfixFramework::ControllerBase {
public:
    // A day's goal, as the tables describe it.
    struct Goal {
        int id;
        std::string name;
        int target, reward;
        std::vector<int32_t> way;  // where the row's button leads (JumpWnd); empty: no button
    };
    struct ScoreReward {
        int id, reward, score;
    };
    struct Plan {
        std::vector<std::vector<Goal>> days;
        std::vector<ScoreReward> rewards;
    };
    // How far the player is with a goal or with a reward for the score.
    struct Progress {
        int count = 0;
        EClaim state = EClaim::NotYet;
    };

    void Reset() override;

    const Activity& GetActivity() const { return mActivity; }
    const Plan& GetPlan() const { return mPlan; }  // filled when the server announces the feast
    int Prize() const;                             // card of the follower or pet that is the main prize

    int Score() const { return mScore; }
    int CurrentDay() const;  // today's number in the feast, from 0; negative before day one
    int ResidueDay() const;  // days left after today
    Progress GetTaskInfo(int id) const { return Of(mTasks, id); }
    Progress GetScoreRewardInfo(int id) const { return Of(mScoreRewards, id); }
    bool TaskState(size_t day) const;  // whether the reward of one of the day's goals can be claimed

    void ReqInfo() { mKind.requestInfo(); }
    void ReqGet(int goal) { mKind.requestGoal(goal); }
    void ReqScoreGet(int reward) { mKind.requestReward(reward); }

protected:
    struct Kind {
        Build_Bubble dot;
        const char* window;
        int lastDay;  // number of the feast's last day, from 0
        int prize;    // the row of MessyBase that names the main prize
        Plan (*plan)();
        void (*requestInfo)();
        void (*requestGoal)(int id);
        void (*requestReward)(int id);
    };
    template <class Feast>
    static Kind KindOf();
    explicit FeastController(const Kind& kind);

private:
    struct Replies;
    using Entries = std::map<int, Progress>;
    static Progress Of(const Entries& entries, int id);
    bool IsReady() const;

    const Kind mKind;
    Plan mPlan;
    Entries mTasks, mScoreRewards;
    int mScore = 0;
    Activity mActivity;
};

class SevenDay2Controller final : public FeastController {  // controls the celebration
public:
    SevenDay2Controller();
    void ReqSevenDay2Info() { ReqInfo(); }
};

class SevenDay3Controller final : public FeastController {  // controls the feast for returning players
public:
    SevenDay3Controller();
    void ReqSevenDay3Info() { ReqInfo(); }
};

}  // namespace VurHotfixRunTime
