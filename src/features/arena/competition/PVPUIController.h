#pragma once
#include "clock/OpenHours.h"
#include "features/arena/competition/PvpUIEvent.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
enum class SetModeType : int32_t;
struct L2C_PvpSettle;
struct L2C_PvpUIInfo;
struct PvpRankPlayer;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace ProcedureEvents {
struct TransProcedureArgs;
}

// The competition: at fixed hours the server finds the player an equal opponent, and both fight a duel in
// real time. Segments are the ranks to which winners rise.
class PVPUIController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- The player's state in the competition. Before the first answer: no segment, competition closed.
    const Msg::L2C_PvpUIInfo& Info() const { return *mInfo; }
    static OpenHours Hours();
    const RecordList<Msg::PvpRankPlayer>& PvpRankPlayers() const { return mPvpRankPlayers; }  // the best player first
    int RankNum() const;                                                                      // 0: not in the ranking
    bool MatchState() const { return mMatchSince > 0; }  // an opponent is being looked for
    int64_t SecondsOfMatch() const;

    // ---- Requests
    void ReqPvpUIInfo();
    void OpenWnd(int tab);  // opens the competition's window once the server has sent the player's state
    void ReqPvpDisplaySet(const std::vector<int64_t>& displays);
    void ReqPvpRank();
    void ReqPvpMatchStart();  // starts the search; tells the player if the competition is closed
    void ReqPvpMatchCancle();
    void EndSearch();  // cancels the search for an opponent, if one is running

    // ---- The duel
    void C2L_PvpReady();
    void C2LPvpInfo();
    void C2L_PvpSetMode(Msg::SetModeType mode);
    void C2L_LeavePvp();
    // The duel's result; null until the server sends it, which may happen while the scene is still loading.
    const std::shared_ptr<const Msg::L2C_PvpSettle>& Settlement() const { return mSettlement; }

private:
    struct Replies;
    void OnSceneTrans(const ProcedureEvents::TransProcedureArgs& event);

    std::shared_ptr<const Msg::L2C_PvpSettle> mSettlement;
    std::shared_ptr<const Msg::L2C_PvpUIInfo> mInfo;
    RecordList<Msg::PvpRankPlayer> mPvpRankPlayers;
    std::optional<int> mOpenTab;
    SendOnce mStart;
    int64_t mMatchSince = 0;  // when the search began, in the server's seconds; 0: no search
};

}  // namespace VurHotfixRunTime
