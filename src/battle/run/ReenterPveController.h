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

// Back into a run or a duel that a break has ended on this side only. In the town the player is asked; in the run's own
// scene it goes on by itself.
class ReenterPveController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    void ReqIsInPveBattle();  // is there one?
    void ReqReenterLastPve();
    void ReqCancelPveBattle();
    void C2L_ReenterLastPvpBattle();
    void C2L_CancelPvpBattle();

    // How the run stands that the coming scene takes up; none for a new one. Only once.
    std::shared_ptr<Msg::L2C_LastPveBattleInfo> TakeLastPve() { return std::exchange(mLastPveBattleInfo, nullptr); }
    // How the duel stands that the coming scene takes up; the same.
    std::shared_ptr<Msg::FightInfoDef> TakeLastPvp() { return std::exchange(mLastDuel, nullptr); }
    // It was under way, so the scene need not wait for the others.
    bool IsReenterPve() const { return mLastPveBattleInfo != nullptr; }
    // Something else begins before that scene stood.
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
    engine::TaskScope mPatience;  // of a scene whose windows are closed until the server tells how it stands
};

}  // namespace VurHotfixRunTime
