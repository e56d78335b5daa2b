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

// The arena: the player challenges the line-ups of others, and they his. The server fights for both sides at once; the
// client plays it back.
class ArenaUIController final : public VurHotfixFramework::ControllerBase {
public:
    using Settlement = std::shared_ptr<const Msg::L2C_ArenaSettle>;

    void Init() override;
    void Reset() override;

    // ---- What is known. Before the first answer: no rank, no fights, nobody to challenge.
    const Msg::L2C_ArenaSelfInfo& Info() const { return *mInfo; }
    static bool IsRanked(int rank);
    const RecordList<Msg::ArenaReportMsg>& ArenaReport() const { return mArenaReport; }
    const RecordList<Msg::RankData>& ArenaRanking() const { return mArenaRanking; }
    const Settlement& SettleData() const { return mSettleData; }  // of the present fight; none before it has come

    // ---- Requests
    void ReqArenaSelfInfo();
    void ReqArenaReport();
    void ReqArenaDisplaySet(const std::vector<int64_t>& displays);
    void ReqArenaChange();
    void ReqArenaRanking();
    void ReqArenaBuyFreeCount();
    void ReqArenaStart(int64_t opponent);  // one of those on offer
    void ReqExitPvp();                     // the server brings the player to the town

    // In the town: once after a fight its window stands open again.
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
    int mKnownFights = 0;   // free ones that the player was told of
    int64_t mAskedFor = 0;  // the end of the day for which the next question is set
    bool mOpenState = false;
    Requests::Wait mOthers;  // for new opponents
};

}  // namespace VurHotfixRunTime
