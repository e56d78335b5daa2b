#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
struct FarmLandInfo;
struct FarmPlayerInfo;
struct FarmRecordData;
struct FriendFarmData;
struct L2C_EnterFarm;
struct L2C_ManorSysInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

// Keeps the player's farm, and the farm that he visits. The server decides what grows, who stands there and what a
// visitor may do; its pushes name the farm's owner.
class ManorController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr int mMaxLand = 9;     // plots of a farm, locked ones too
    static constexpr int kDailyLimit = 5;  // waterings a day, and as many thefts

    struct FarmInfo {
        std::shared_ptr<const Msg::FarmPlayerInfo> Master;  // null for the player's own farm
        RecordList<Msg::FarmLandInfo> mFarmLandInfos;       // planted plots
        RecordList<Msg::FarmPlayerInfo> mFarmPlayerInfos;   // players on the farm
        int FarmLandNum = 0;                                // number of unlocked plots
    };

    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- The shown farm: the visited one, else the player's own
    const FarmInfo& mCurrentFarmInfo() const { return mOtherFarmInfo ? *mOtherFarmInfo : mMyFarmInfo; }
    bool IsInOwnFarm() const { return !mOtherFarmInfo; }
    int64_t MasterId() const;
    std::shared_ptr<const Msg::FarmLandInfo> Land(int index) const;  // null: nothing grows there
    int NullLand() const;                                            // the first unlocked plot without a crop, or -1

    int WaterNum() const { return mWaterNum; }  // waterings used today
    int StoleNum() const { return mStoleNum; }
    int Level() const { return mLevel; }
    const RecordList<Msg::FarmRecordData>& FarmRecords() const { return mFarmRecordDatas; }
    bool CanStealFrom(int64_t friendId) const;

    // ---- Called by the farm's scene when it is entered and left
    void EnterScene() { mIsInFarm = true; }
    void ExitScene();
    // Marks the farm with a red dot when a crop is ripe, now or later.
    void ManorRemind();

    void ReqManorSysInfo();
    void ReqFarmRecord();
    void ReqPlantAdd(int landId, int seed);
    void ReqPlantDel(int landId);
    void ReqPlantGet(int landId);
    void ReqWater(int landId);
    void ReqStole(int landId);
    void ReqEnterFarm(int64_t playerId);
    void ReqEnterOwnFarm();
    void ReqExitFarm();
    void ReqOpenFarmLand();
    // Returns whether no plot is being unlocked, and tells the player if one is.
    bool CheckReadyForLand() const { return mOpening.CheckReady(); }
    static void TellTooLittleForLand();

private:
    struct Replies;
    FarmInfo* FarmOf(int64_t playerId);  // null: neither the player's own farm nor the visited one
    bool IsShown(const FarmInfo* farm) const { return farm == &mCurrentFarmInfo(); }
    void OnManorSysInfo(const Msg::L2C_ManorSysInfo& reply);
    void OnEnterFarm(const Msg::L2C_EnterFarm& reply);
    void NoteHarvest();
    void OnLand(int64_t playerId, int index, std::shared_ptr<const Msg::FarmLandInfo> land);
    template <class Change>
    void ChangePlayers(int64_t playerId, Change change);

    FarmInfo mMyFarmInfo;
    std::optional<FarmInfo> mOtherFarmInfo;
    RecordList<Msg::FarmRecordData> mFarmRecordDatas;
    RecordList<Msg::FriendFarmData> mFriendFarmDatas;
    int mWaterNum = 0, mStoleNum = 0, mLevel = 0;
    std::map<int, SendOnce> mLandRequests;  // by plot; ignores a second request before the answer
    SendOnce mOpening{SendOnce::Tells::AtOnce};
    int64_t mHarvestTime = 0;  // when the next crop is ripe; 0: no crop is awaited
    bool mIsInFarm = false;
};

}  // namespace VurHotfixRunTime
