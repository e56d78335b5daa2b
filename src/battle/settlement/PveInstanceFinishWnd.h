#pragma once
#include "battle/settlement/FinishWnd.h"

namespace Msg {
struct L2C_NoticeMijingSettleInfo;
struct L2C_NoticeSettleInfo;
struct L2C_PveBattleFast;
}  // namespace Msg

namespace VurHotfixRunTime {

// Shows the end of a dungeon run until the server has brought the player home.
class PveInstanceFinishWnd : public FinishWnd {
public:
    using Notice = std::shared_ptr<Msg::L2C_NoticeSettleInfo>;
    void InitData(Notice settleInfo) { mSettleInfo = std::move(settleInfo); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    virtual bool HasRewardInDefeat() const { return false; }

private:
    Notice mSettleInfo;
};

// Shows the end of a run in the abyss; the derived InfiniteFinishWnd does so for treasure maps.
class AbyssFinishWnd : public PveInstanceFinishWnd {
public:
    AbyssFinishWnd() { SetWindowType(EWindowType::Normal); }
    const char* BundleName() const override { return "AbyssFinishWnd"; }

protected:
    bool HasRewardInDefeat() const override { return true; }
};
class InfiniteFinishWnd final : public AbyssFinishWnd {
protected:
    bool IsLeaveShown() const override { return false; }
};

// Shows the loot from the floors of a mystery realm, and the floor that the party has reached.
class PveMysteryFinishWnd final : public FinishWnd {
public:
    using Notice = std::shared_ptr<Msg::L2C_NoticeMijingSettleInfo>;
    PveMysteryFinishWnd() { SetWindowType(EWindowType::Normal); }
    const char* BundleName() const override { return "PveMysteryFinishWnd2.0"; }
    void InitData(Notice settleInfo) { mSettleInfo = std::move(settleInfo); }
    // Merges stackable items of the same kind into one entry each, and lists these after all other items.
    static Rewards Merged(const Rewards& items);

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    Notice mSettleInfo;
};

// Shows the loot of a sweep, which repeats a won battle without a fight.
class FastInstanceFinishWnd final : public FinishWnd {
public:
    FastInstanceFinishWnd() { SetWindowType(EWindowType::Normal); }  // opens over the chapters' map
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
