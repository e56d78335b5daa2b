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
    std::shared_ptr<const Msg::L2C_ActTreePay> cmd;  // what the cards hid
};
struct ActTreeRecordEvent {};

// The money tree: gold put in comes back so many times over. How much it takes depends on what the player has
// recharged.
class ActTreeController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    const Activity& Event() const { return mEvent; }
    const std::shared_ptr<const Msg::L2C_ActTreeInfo>& Info() const { return mInfo; }  // null before the server told
    std::shared_ptr<const Msg::GoldInfo> Payable() const;                              // the step that can be paid now
    const RecordList<Msg::ActTreeRecord>& Payouts() const { return mRecords; }         // what others have won

    void ReqActTreeInfo();  // when the last answer is old
    void ReqActTreePay(int card);

private:
    struct Replies;
    void OnLevel() { mEvent.Refresh(); }

    std::shared_ptr<const Msg::L2C_ActTreeInfo> mInfo;
    RecordList<Msg::ActTreeRecord> mRecords;
    bool ActTreeRefreshNotify = true;  // it is old
    Activity mEvent{{.ask =
                         [this] {
                             ActTreeRefreshNotify = true;
                             ReqActTreeInfo();
                         },
                     .module = Activity::kMidnight,
                     .isReady = [this] { return Payable() != nullptr; },
                     .windows = {"MoneyTreeWnd"}}};
};

}  // namespace VurHotfixRunTime
