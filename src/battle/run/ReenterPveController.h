#pragma once
#include "framework/ControllerBase.h"
#include "protocol/ReEnterPve.h"

namespace VurHotfixRunTime {

struct L2C_IsInPveBattleCommand;
struct L2C_IsInPvpBattleCommand;
struct L2C_LastPvpBattleInfoCommand;
struct L2C_ReenterLastPveBattleCommand;

// Back into a run or a duel that a break has ended on this side only. In the town the player is asked; in the run's own
// scene it goes on by itself.
class ReenterPveController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    void ReqIsInPveBattle();  // is there one?
    void ReqReenterLastPve();
    void ReqCancelPveBattle();
    void C2L_ReenterLastPvpBattle();
    void C2L_CancelPvpBattle();

    // How the run stands that the coming scene takes up; none for a new one. Only once.
    std::shared_ptr<Msg::L2C_LastPveBattleInfo> TakeLastPve() { return std::exchange(mLastPveBattleInfo, nullptr); }
    // It was under way, so the scene need not wait for the others.
    bool IsReenterPve() const;

private:
    struct Replies;
    struct Question {
        std::function<void()> back, giveUp;
    };
    void RspIsInPveBattle(const L2C_IsInPveBattleCommand& reply);
    void RspRenenterLastPve(const L2C_ReenterLastPveBattleCommand& reply);
    void L2C_IsInPvpBattle(const L2C_IsInPvpBattleCommand& reply);
    void L2C_LastPvpBattleInfo(const L2C_LastPvpBattleInfoCommand& reply);
    void Ask(Question question);
    void ShowQuestion();
    void Answer(const std::function<void()>& action);

    std::shared_ptr<Msg::L2C_LastPveBattleInfo> mLastPveBattleInfo;
    std::deque<Question> mQuestions;  // one after the other; the first is shown
};

}  // namespace VurHotfixRunTime
