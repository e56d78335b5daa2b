#pragma once
#include "engine/Task.h"
#include "framework/ControllerBase.h"
#include "protocol/ReEnterPve.h"

namespace Msg {
struct FightInfoDef;
}

namespace VurHotfixRunTime {

namespace ProcedureEvents {
struct TransProcedureArgs;
}

// Brings the player back into a run or duel after a lost connection. In the town he is asked first; in the scene of a
// run or duel he returns without a question.
class ReenterPveController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    void ReqIsInPveBattle();  // asks whether a run or a duel is under way
    void ReturnSoon();        // asks that once the player has read a tip: the scene that is loaded anew closes all tips
    void CancelReturn();      // ends the wait of ReturnSoon; once that has asked, the answer brings nobody back
    void ReqReenterLastPve();
    void ReqCancelPveBattle();
    void C2L_ReenterLastPvpBattle();
    void C2L_CancelPvpBattle();

    // Returns the state from which the next scene continues a run, only once; null for a new run.
    std::shared_ptr<Msg::L2C_LastPveBattleInfo> TakeLastPve() { return std::exchange(mLastPveBattleInfo, nullptr); }
    // Returns the state from which the next scene continues a duel, only once.
    std::shared_ptr<Msg::FightInfoDef> TakeLastPvp() { return std::exchange(mLastDuel, nullptr); }
    // Returns true if the next scene continues an interrupted run: it need not wait for the other members.
    bool IsReenterPve() const { return mLastPveBattleInfo != nullptr; }
    // Forgets the run or duel that the next scene should continue: a new run begins instead.
    void Forget();

private:
    struct Replies;
    void OnSceneTrans(const ProcedureEvents::TransProcedureArgs& event);
    void RspIsInPveBattle(bool isUnderWay);
    void RspRenenterLastPve(const std::shared_ptr<Msg::L2C_LastPveBattleInfo>& info);
    void RspIsInPvpBattle();
    void RspLastPvpBattle(const std::shared_ptr<Msg::FightInfoDef>& info);
    static void TellItIsOver();
    static engine::Task<> GiveUp();
    engine::Task<> Return();
    static void Ask(std::function<void()> back, const std::function<void()>& giveUp);

    std::shared_ptr<Msg::L2C_LastPveBattleInfo> mLastPveBattleInfo;
    std::shared_ptr<Msg::FightInfoDef> mLastDuel;
    engine::TaskScope mPatience;  // waits for a tip to be read, or shows the way home if the server is too slow
    bool mIsCancelled = false;    // true: the last question brings nobody back
};

}  // namespace VurHotfixRunTime
