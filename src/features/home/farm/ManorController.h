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

// The player's farm, and the one that he visits. What grows, who stands there and what a visitor may do is the server's
// to say; its news name the farm's owner.
class ManorController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr int mMaxLand = 9;  // plots of a farm, open or not
    static constexpr int kHelps = 5;    // waterings and thefts a day

    struct FarmInfo {
        std::shared_ptr<const Msg::FarmPlayerInfo> Master;  // none for the own one
        RecordList<Msg::FarmLandInfo> mFarmLandInfos;       // planted plots
        RecordList<Msg::FarmPlayerInfo> mFarmPlayerInfos;   // who stands there
        int FarmLandNum = 0;                                // open plots
    };

    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- The farm that is shown, or would be: the visited one, else the own one
    const FarmInfo& mCurrentFarmInfo() const { return mOtherFarmInfo ? *mOtherFarmInfo : mMyFarmInfo; }
    bool IsInOwnFarm() const { return !mOtherFarmInfo; }
    int64_t MasterId() const;
    std::shared_ptr<const Msg::FarmLandInfo> Land(int index) const;  // none: nothing grows there
    int NullLand() const;                                            // the first open plot without a crop, or -1

    int WaterNum() const { return mWaterNum; }  // used today
    int StoleNum() const { return mStoleNum; }
    int Level() const { return mLevel; }
    const RecordList<Msg::FarmRecordData>& FarmRecords() const { return mFarmRecordDatas; }
    bool CanStealFrom(int64_t friendId) const;

    // ---- The scene tells when it is entered and left.
    void EnterScene() { mIsInFarm = true; }
    void ExitScene();
    // Calls the player to his farm when something is ripe, or as soon as it will be.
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
    bool IsTooSoonForLand() const { return mOpening.IsTooSoon(); }  // the last one is on its way; the player reads so
    static void TellTooLittleForLand();

private:
    struct Replies;
    FarmInfo* FarmOf(int64_t playerId);  // none: neither the own one nor the visited one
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
    std::map<int, SendOnce> mLandRequests;  // of each plot; the finger is faster than the answer
    SendOnce mOpening{SendOnce::Tells::AtOnce};
    int64_t mHarvestTime = 0;  // when the next crop is ripe; 0: none is awaited
    bool mIsInFarm = false;
};

}  // namespace VurHotfixRunTime
