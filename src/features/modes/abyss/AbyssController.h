#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/Unanswered.h"

namespace Msg {
struct AbyssRankData;
struct AbyssRecord;
struct MapInfo;
struct RollEquipData;
}  // namespace Msg

namespace VurHotfixRunTime {

// The abyss: floors full of bosses for whole teams. A run through one is a dungeon run like others, but what its bosses
// drop is rolled for.
class AbyssController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- The floors, rows of AbyssBase. Nothing is known of them before the first answer.
    std::shared_ptr<Msg::MapInfo> MapOf(int floor) const;
    std::shared_ptr<const Msg::AbyssRecord> RecordOf(int floor) const;  // entries used and bought today
    std::shared_ptr<const Msg::AbyssRankData> RankOf(int boss) const;   // a row of AbyssBossBase

    void C2L_AbyssMapInfo();
    void C2L_AbyssBuyCount(int floor);
    void C2L_AbyssRank(int boss);

    // ---- The roll under way, or the last one. Items are known by their places.
    const RecordList<Msg::RollEquipData>& RollItems() const { return mRollItems; }
    int64_t RollEnd() const { return mRollEnd; }  // on the server's clock; 0 until it has told
    bool IsRolling() const { return mIsRolling; }

    void C2L_AbyssRollChoose(int item, bool isGiveUp);
    void C2L_AbyssRollEquipTime();

private:
    struct Replies;

    std::vector<std::shared_ptr<Msg::MapInfo>> mMaps;
    RecordList<Msg::AbyssRecord> mRecords;
    std::map<int, std::shared_ptr<const Msg::AbyssRankData>> mRanks;
    Unanswered<int> mAskedRanks;  // by boss; an answer need not say whose it is
    RecordList<Msg::RollEquipData> mRollItems;
    int64_t mRollEnd = 0;
    bool mIsRolling = false;
};

}  // namespace VurHotfixRunTime
