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

// The abyss: floors full of bosses for whole teams. A run through a floor is a dungeon run like others, but the members
// roll for what its bosses drop.
class AbyssController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- The floors, by their ids in AbyssBase. Everything is null before the server's first answer
    std::shared_ptr<Msg::MapInfo> MapOf(int floor) const;
    std::shared_ptr<const Msg::AbyssRecord> RecordOf(int floor) const;  // entries used and bought today
    std::shared_ptr<const Msg::AbyssRankData> RankOf(int boss) const;   // who beat this boss, a row of AbyssBossBase

    void C2L_AbyssMapInfo();
    void C2L_AbyssBuyCount(int floor);
    void C2L_AbyssRank(int boss);

    // ---- The latest roll for items, maybe still under way. An item is named by its place in RollItems
    const RecordList<Msg::RollEquipData>& RollItems() const { return mRollItems; }
    int64_t RollEnd() const { return mRollEnd; }  // when the roll ends, on the server's clock; 0: not known yet
    bool IsRolling() const { return mIsRolling; }

    void C2L_AbyssRollChoose(int item, bool isGiveUp);
    void C2L_AbyssRollEquipTime();

private:
    struct Replies;

    std::vector<std::shared_ptr<Msg::MapInfo>> mMaps;
    RecordList<Msg::AbyssRecord> mRecords;
    std::map<int, std::shared_ptr<const Msg::AbyssRankData>> mRanks;
    Unanswered<int> mAskedRanks;  // the bosses asked about: an answer need not name its boss
    RecordList<Msg::RollEquipData> mRollItems;
    int64_t mRollEnd = 0;
    bool mIsRolling = false;
};

}  // namespace VurHotfixRunTime
