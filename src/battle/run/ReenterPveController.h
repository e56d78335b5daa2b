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

// Brings the player back into a run or a duel that only a lost connection has ended for him. In the town he is asked
// first; in the run's own scene it goes on by itself.
class ReenterPveController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    void ReqIsInPveBattle();  // asks whether a run or a duel is under way
    void ReqReenterLastPve();
    void ReqCancelPveBattle();
    void C2L_ReenterLastPvpBattle();
    void C2L_CancelPvpBattle();

    // Hands over, once, the state of the run that the coming scene takes up; null for a new run.
    std::shared_ptr<Msg::L2C_LastPveBattleInfo> TakeLastPve() { return std::exchange(mLastPveBattleInfo, nullptr); }
    // Hands over, once, the state of the duel that the coming scene takes up.
    std::shared_ptr<Msg::FightInfoDef> TakeLastPvp() { return std::exchange(mLastDuel, nullptr); }
    // Returns true for a run that was under way: its scene need not wait for the others.
    bool IsReenterPve() const { return mLastPveBattleInfo != nullptr; }
    // Forgets the run or duel to take up: something else begins before its scene stood.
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
    static void Ask(std::function<void()> back, const std::function<void()>& giveUp);

    std::shared_ptr<Msg::L2C_LastPveBattleInfo> mLastPveBattleInfo;
    std::shared_ptr<Msg::FightInfoDef> mLastDuel;
    engine::TaskScope mPatience;  // the wait in a scene whose windows stay closed until the server tells how it stands
};

}  // namespace VurHotfixRunTime
