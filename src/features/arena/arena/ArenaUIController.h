#pragma once
#include "features/arena/arena/ArenaWndEvent.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/Requests.h"

namespace Msg {
struct ArenaReportMsg;
struct L2C_ArenaSelfInfo;
struct L2C_ArenaSettle;
struct RankData;
}  // namespace Msg

namespace VurHotfixRunTime {

// The arena: the player challenges the line-ups of others, and they challenge his. The server computes a whole fight at
// once; the client plays it back.
class ArenaUIController final : public VurHotfixFramework::ControllerBase {
public:
    using Settlement = std::shared_ptr<const Msg::L2C_ArenaSettle>;

    void Init() override;
    void Reset() override;

    // ---- The player's state in the arena. Before the first answer: no rank, no fights, nobody to challenge.
    const Msg::L2C_ArenaSelfInfo& Info() const { return *mInfo; }
    static bool IsRanked(int rank);
    const RecordList<Msg::ArenaReportMsg>& ArenaReport() const { return mArenaReport; }
    const RecordList<Msg::RankData>& ArenaRanking() const { return mArenaRanking; }
    const Settlement& SettleData() const { return mSettleData; }  // the present fight's result; null until it comes

    // ---- Requests
    void ReqArenaSelfInfo();
    void ReqArenaReport();
    void ReqArenaDisplaySet(const std::vector<int64_t>& displays);
    void ReqArenaChange();
    void ReqArenaRanking();
    void ReqArenaBuyFreeCount();
    void ReqArenaStart(int64_t opponent);  // opponent: the PId of somebody in Info().RkPlayer
    void ReqExitPvp();                     // asks the server to bring the player to the town

    // Opens the arena's window if the player has just left an arena fight; called in the town.
    void OpenWnd();

private:
    struct Replies;
    template <class F>
    void Change(F change);
    void Remind();
    void RequestWhenOver();

    std::shared_ptr<const Msg::L2C_ArenaSelfInfo> mInfo;
    RecordList<Msg::ArenaReportMsg> mArenaReport;
    RecordList<Msg::RankData> mArenaRanking;
    int mRankVersion = 0;
    Settlement mSettleData;
    int mKnownFights = 0;   // free fights that were left at the last Remind()
    int64_t mAskedFor = 0;  // the RefreshTime for which the next request is planned
    bool mOpenState = false;
    Requests::Wait mRefreshing;  // runs until the server has sent new opponents
};

}  // namespace VurHotfixRunTime
