#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "ui/rewards/ClaimCell.h"

namespace VurHotfixRunTime {

struct FeastUpdateEvent {};  // a feast's days, goals or score are not what they were

// A feast of several days: each of them has its goals, what they are worth adds up to a score, and the score brings
// rewards of its own. The celebration and the return are alike in all but their messages and tables.
class FeastController : public VurHotfixFramework::ControllerBase {
public:
    // What the tables say.
    struct Goal {
        int id;
        std::string name;
        int target, reward;
        std::vector<int32_t> way;  // a jump list; empty when nothing leads there
    };
    struct ScoreReward {
        int id, reward, score;
    };
    struct Plan {
        std::vector<std::vector<Goal>> days;
        std::vector<ScoreReward> rewards;
    };
    // What the server says of a goal or of a reward for the score.
    struct Progress {
        int count = 0;
        EClaim state = EClaim::NotYet;
    };

    void Reset() override;

    const Activity& Event() const { return mEvent; }
    const Plan& GetPlan() const { return mPlan; }  // since the server told of the feast
    int Prize() const;                             // the card of the follower or pet that it is about

    int Score() const { return mScore; }
    int CurrentDay() const;  // counted from 0: those after it are still to come
    int ResidueDay() const;  // days after this one
    Progress GetTaskInfo(int id) const { return Of(mTasks, id); }
    Progress GetScoreRewardInfo(int id) const { return Of(mScoreRewards, id); }
    bool TaskState(size_t day) const;  // one of its goals can be claimed

    void ReqInfo() { mKind.requestInfo(); }
    void ReqGet(int goal) { mKind.requestGoal(goal); }
    void ReqScoreGet(int reward) { mKind.requestReward(reward); }

protected:
    struct Kind {
        Build_Bubble dot;
        const char* window;
        int lastDay;  // counted from 0
        int prize;    // its row of MessyBase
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
    Activity mEvent;
};

class SevenDay2Controller final : public FeastController {  // the celebration
public:
    SevenDay2Controller();
    void ReqSevenDay2Info() { ReqInfo(); }
};

class SevenDay3Controller final : public FeastController {  // the return
public:
    SevenDay3Controller();
    void ReqSevenDay3Info() { ReqInfo(); }
};

}  // namespace VurHotfixRunTime
