#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"

namespace Msg {
struct ActTreeRecord;
struct GoldInfo;
struct L2C_ActTreeInfo;
struct L2C_ActTreePay;
}  // namespace Msg

namespace VurHotfixRunTime {

struct ActTreeInfoEvent {};
struct ActTreePayEvent {
    std::shared_ptr<const Msg::L2C_ActTreePay> cmd;  // the reply, with the rate of each card
};
struct ActTreeRecordEvent {};

// The money tree: gold that the player puts in comes back multiplied. How much he may put in depends on what he has
// paid in real money.
class ActTreeController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    const Activity& GetActivity() const { return mActivity; }
    const std::shared_ptr<const Msg::L2C_ActTreeInfo>& Info() const { return mInfo; }  // null until the server answers
    std::shared_ptr<const Msg::GoldInfo> Payable() const;                              // gold to put in now; null: none
    const RecordList<Msg::ActTreeRecord>& Payouts() const { return mRecords; }         // what players have won

    void ReqActTreeInfo();  // requests the tree's state if the last answer is outdated
    void ReqActTreePay(int card);

private:
    struct Replies;
    void OnLevel() { mActivity.Refresh(); }

    std::shared_ptr<const Msg::L2C_ActTreeInfo> mInfo;
    RecordList<Msg::ActTreeRecord> mRecords;
    bool ActTreeRefreshNotify = true;  // whether mInfo is outdated or missing
    Activity mActivity{{.ask =
                            [this] {
                                ActTreeRefreshNotify = true;
                                ReqActTreeInfo();
                            },
                        .module = Activity::kMidnight,
                        .isReady = [this] { return Payable() != nullptr; },
                        .windows = {"MoneyTreeWnd"}}};
};

}  // namespace VurHotfixRunTime
