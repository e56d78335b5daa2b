#pragma once
#include "battle/settlement/FinishWnd.h"

namespace Msg {
struct L2C_NoticeSettleInfo;
struct L2C_PveBattleFast;
}  // namespace Msg

namespace VurHotfixRunTime {

// The end of a dungeon run. It stays until the server has brought the player home.
class PveInstanceFinishWnd final : public FinishWnd {
public:
    using Notice = std::shared_ptr<Msg::L2C_NoticeSettleInfo>;
    void InitData(Notice settleInfo) { mSettleInfo = std::move(settleInfo); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    Notice mSettleInfo;
};

// What a sweep has brought.
class FastInstanceFinishWnd final : public FinishWnd {
public:
    using Reply = std::shared_ptr<Msg::L2C_PveBattleFast>;
    const char* BundleName() const override { return "saodangFinishWnd"; }
    void InitData(Reply settleInfo) { mSettleInfo = std::move(settleInfo); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    Reply mSettleInfo;
};

}  // namespace VurHotfixRunTime
