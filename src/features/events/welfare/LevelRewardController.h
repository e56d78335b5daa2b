/*
 * Declares the store of level reward records; StateOf works a reward's state out at each call.
 */
#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"

struct LevelRewardBase;

namespace Msg {
struct LvRewardInfo;
}

namespace VurHotfixRunTime {

enum class EClaim;

// The rewards for reaching levels, each claimed once.
class LevelRewardController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    EClaim StateOf(const ::LevelRewardBase& row) const;

    void ReqLevelRewardInfo();
    void ReqLevelRewardGet(int id);

private:
    struct Replies;
    void Change();

    // Empty after Reset() until a reply fills it, and meanwhile StateOf gives NotYet.
    RecordList<Msg::LvRewardInfo> mLvRewards;
};

}  // namespace VurHotfixRunTime
