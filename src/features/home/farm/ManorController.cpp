#include "features/home/farm/ManorController.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/FunctionController.h"
#include "features/home/farm/ManorEvent.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ErrorCode.h"
#include "protocol/ManorCommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

using Msg::FarmLandInfo, Msg::FarmPlayerInfo;

namespace {

const AtLogin<L2C_ManorSysInfoCommand, &ManorController::ReqManorSysInfo> sAtLogin{10};
const InTown sRipe{[] { Game::Get<ManorController>().ManorRemind(); }};
const Provides sOwnFarm(Features::EnterOwnFarm, [] { Game::Get<ManorController>().ReqEnterOwnFarm(); });
const Provides sVisit(Features::VisitFarm,
                      [](int64_t playerId) { Game::Get<ManorController>().ReqEnterFarm(playerId); });

// Ids of texts.
constexpr int kGained = 323, kPlanted = 327, kTooLittle = 360, kNotOpened = 361, kOpened = 467, kCannotEnter = 713;

void TellGain(int item, int count) {
    const auto* row = ItemBaseManager::instance().Find(item);
    if (row && count > 0) TipsWnd::ShowText(kGained, row->name, count);
}

int64_t OwnId() { return Game::Get<CharacterDataController>().UUID(); }

template <class Record>
RecordList<Record> WithoutNulls(const std::vector<std::shared_ptr<Record>>& records) {
    RecordList<Record> kept(records.begin(), records.end());
    std::erase(kept, nullptr);
    return kept;
}

}  // namespace

struct ManorController::Replies {
    static inline const Handlers sAll{
        OnView<L2C_ManorSysInfoCommand>{[](ManorController& me, const auto& reply) { me.OnManorSysInfo(reply); }},
        On<L2C_EnterFarmCommand>{
            {.otherwise = kCannotEnter},
            [](ManorController& me, const auto& reply) { me.OnEnterFarm(reply); },
            [](ManorController&, const auto&) { Game::EventMgr().Fire(ManorEvent::EnterFarmEvent{}); }},
        OnView<L2C_FarmRecordCommand>{[](ManorController& me, const auto& reply) {
            me.mFarmRecordDatas = WithoutNulls(reply.Frdata);
            Game::EventMgr().Fire(ManorEvent::FarmRecordEvent{});
        }},

        // ---- Plots
        On<L2C_UpdateFarmLandCommand>{[](ManorController& me, const auto& push) {
            if (push.LandInfo) me.OnLand(push.ManorPlayerId, push.LandInfo->Index, push.LandInfo);
        }},
        On<L2C_PlantDelCommand>{
            [](ManorController& me, const auto& reply) { me.OnLand(reply.ManorPlayerId, reply.Index, nullptr); }},
        On<L2C_PlantAddCommand>{{.texts = {{Msg::ErrorCode::Insufficient, 482}}},
                                [](ManorController&, const auto&) {
                                    TipsWnd::ShowText(kPlanted);
                                    Game::EventMgr().Fire(ManorEvent::PlantAddEvent{});
                                }},
        On<L2C_PlantGetCommand>{[](ManorController&, const auto& reply) {
            for (const auto& produce : reply.FarmProduce) TellGain(produce->ItemId, produce->Num);
        }},
        On<L2C_OpenFarmLandCommand>{
            {.texts = {{Msg::ErrorCode::Insufficient, 0}}},
            [](ManorController& me, const auto& reply) {
                me.mMyFarmInfo.FarmLandNum = reply.FarmLandNum;
                TipsWnd::ShowText(kOpened);
                Game::EventMgr().Fire(ManorEvent::OpenFarmLandEvent{});
            },
            [](ManorController&, const auto& reply) {
                if (reply.RetCode == static_cast<int>(Msg::ErrorCode::Insufficient)) TellTooLittleForLand();
            },
        },

        // ---- What a visitor does
        On<L2C_WaterCommand>{{.texts = {{10127, 332}, {10037, 333}}},
                             [](ManorController& me, const auto& reply) {
                                 me.mWaterNum = reply.WaterNum;
                                 TellGain(reply.ItemId, reply.Num);
                                 Game::EventMgr().Fire(ManorEvent::DailyCountsEvent{});
                             }},
        On<L2C_StoleCommand>{{.texts = {{10040, 329}, {10041, 330}, {10042, 331}}},
                             [](ManorController& me, const auto& reply) {
                                 me.mStoleNum = reply.StoleNum;
                                 if (reply.FarmProduce) TellGain(reply.FarmProduce->ItemId, reply.FarmProduce->Num);
                                 Game::EventMgr().Fire(ManorEvent::DailyCountsEvent{});
                             }},

        // ---- Players on the farm
        On<L2C_FarmPlayerInfoCommand>{[](ManorController& me, const auto& push) {
            me.ChangePlayers(push.ManorPlayerId, [&](auto& players) {
                for (const auto& player : push.PlayerInfo) Records::Put(players, &FarmPlayerInfo::PlayerId, player);
            });
        }},
        On<L2C_FarmPlayerInfoAddCommand>{[](ManorController& me, const auto& push) {
            me.ChangePlayers(push.ManorPlayerId,
                             [&](auto& players) { Records::Put(players, &FarmPlayerInfo::PlayerId, push.PlayerInfo); });
        }},
        On<L2C_FarmPlayerInfoDelCommand>{[](ManorController& me, const auto& push) {
            if (push.PlayerId == OwnId()) return;
            me.ChangePlayers(push.ManorPlayerId, [&](auto& players) {
                Records::Remove(players, &FarmPlayerInfo::PlayerId, push.PlayerId);
            });
        }},
    };
};

void ManorController::TellTooLittleForLand() {
    TipsWnd::ShowTips(
        engine::Format("{0},{1}", CommonHelper::GetTranslate(kTooLittle), CommonHelper::GetTranslate(kNotOpened)));
}

// Gives the player new waterings and thefts when a new day begins.
void ManorController::Init() {
    constexpr int kNewDay = 21;  // row of ModuleBase
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kNewDay, [this] {
        mWaterNum = mStoleNum = 0;
        Game::EventMgr().Fire(ManorEvent::DailyCountsEvent{});
    });
}

void ManorController::Reset() {
    ControllerBase::Reset();
    mMyFarmInfo = {};
    mOtherFarmInfo.reset();
    mLandRequests.clear();
    mHarvestTime = 0;
    mIsInFarm = false;
}

// ---- The shown farm

int64_t ManorController::MasterId() const {
    if (!mOtherFarmInfo) return OwnId();
    return mOtherFarmInfo->Master ? mOtherFarmInfo->Master->PlayerId : 0;
}

std::shared_ptr<const FarmLandInfo> ManorController::Land(int index) const {
    return Records::Find(mCurrentFarmInfo().mFarmLandInfos, &FarmLandInfo::Index, index);
}

int ManorController::NullLand() const {
    for (int index = 0; index < std::min(mCurrentFarmInfo().FarmLandNum, mMaxLand); ++index)
        if (!Land(index)) return index;
    return -1;
}

bool ManorController::CanStealFrom(int64_t friendId) const {
    const auto farm = Records::Find(mFriendFarmDatas, &Msg::FriendFarmData::PlayerId, friendId);
    return farm && farm->CanStole && mStoleNum < kDailyLimit;
}

// ---- Applying the server's messages

ManorController::FarmInfo* ManorController::FarmOf(int64_t playerId) {
    if (!playerId) return mOtherFarmInfo ? &*mOtherFarmInfo : &mMyFarmInfo;  // 0: the farm that is shown
    if (playerId == OwnId()) return &mMyFarmInfo;
    return mOtherFarmInfo && playerId == MasterId() ? &*mOtherFarmInfo : nullptr;
}

void ManorController::OnManorSysInfo(const Msg::L2C_ManorSysInfo& reply) {
    if (!reply.FarmInfo) return;
    const Msg::FarmInfo& farm = *reply.FarmInfo;
    mMyFarmInfo.mFarmLandInfos = WithoutNulls(farm.LandInfo);
    mMyFarmInfo.FarmLandNum = farm.FarmLandNum;
    mWaterNum = farm.WaterNum;
    mStoleNum = farm.StoleNum;
    mLevel = reply.Levle;
    mFriendFarmDatas = WithoutNulls(farm.Ffdata);
    ManorRemind();
    Game::EventMgr().Fire(ManorEvent::ManorSysInfoEvent{});
}

// Keeps the entered farm as the visited one, unless the player owns it.
void ManorController::OnEnterFarm(const Msg::L2C_EnterFarm& reply) {
    const bool isOwn = reply.Master && reply.Master->PlayerId == OwnId();
    if (isOwn)
        mOtherFarmInfo.reset();
    else
        mOtherFarmInfo = FarmInfo();
    FarmInfo& farm = isOwn ? mMyFarmInfo : *mOtherFarmInfo;
    if (!isOwn) farm.Master = reply.Master;
    farm.mFarmLandInfos = WithoutNulls(reply.LandInfo);
    farm.mFarmPlayerInfos = WithoutNulls(reply.PlayerInfo);
    farm.FarmLandNum = reply.FarmLandNum;
    NoteHarvest();
    Game::EventMgr().Fire(ManorEvent::EnterFarmEvent{});
}

// Notes in the list of friends' farms whether the player can now steal crops on the visited farm.
void ManorController::NoteHarvest() {
    if (!mOtherFarmInfo) return;
    auto seen = std::make_shared<Msg::FriendFarmData>();
    seen->PlayerId = MasterId();
    seen->CanStole = std::ranges::any_of(mOtherFarmInfo->mFarmLandInfos, [](const auto& land) {
        return land->CanStole && land->HarvestTime <= HeartBeatController::MSecond();
    });
    Records::Put(mFriendFarmDatas, &Msg::FriendFarmData::PlayerId, std::move(seen));
}

// Changes a plot of this player's farm, whether the farm is shown or not.
void ManorController::OnLand(int64_t playerId, int index, std::shared_ptr<const FarmLandInfo> land) {
    FarmInfo* farm = FarmOf(playerId);
    if (!farm) return;
    Records::Remove(farm->mFarmLandInfos, &FarmLandInfo::Index, index);
    if (land && land->ItemId) farm->mFarmLandInfos.push_back(std::move(land));
    farm == &mMyFarmInfo ? ManorRemind() : NoteHarvest();
    if (IsShown(farm)) Game::EventMgr().Fire(ManorEvent::UpdateFarmLandEvent{index});
}

template <class Change>
void ManorController::ChangePlayers(int64_t playerId, Change change) {
    FarmInfo* farm = FarmOf(playerId);
    if (!farm) return Logger::LogErrorFormat("当前不在此人庄园 ID:{0}", playerId);
    change(farm->mFarmPlayerInfos);
    if (IsShown(farm)) Game::EventMgr().Fire(ManorEvent::FarmPlayerInfoEvent{});
}

// ---- Reminding of the harvest

void ManorController::ManorRemind() {
    mHarvestTime = 0;
    const auto& lands = mMyFarmInfo.mFarmLandInfos;
    if (lands.empty() || !IsFunctionOpen<ClientBuildingType::Farm>()) return;
    const int64_t first =
        (*std::ranges::min_element(lands, {}, [](const auto& land) { return land->HarvestTime; }))->HarvestTime;
    if (HeartBeatController::MSecond() <= first)
        mHarvestTime = first;
    else if (!mIsInFarm)
        Game::Get<RemindController>().OpenSign(Build_Bubble::Manor, Build_Child::Subset_0);
}

void ManorController::Update(float deltaTime) {
    ControllerBase::Update(deltaTime);
    if (mIsInFarm || mOtherFarmInfo || !mHarvestTime || HeartBeatController::MSecond() <= mHarvestTime) return;
    mHarvestTime = 0;
    ReqManorSysInfo();
}

void ManorController::ExitScene() {
    mOtherFarmInfo.reset();
    mIsInFarm = false;
    ManorRemind();
}

// ---- Requests

namespace {
template <class Command>
void SendForLand(int landId) {
    SendCommand<Command>([landId](auto& request) { request.Index = landId; });
}
}  // namespace

void ManorController::ReqManorSysInfo() { SendCommand<C2L_ManorSysInfoCommand>(); }
void ManorController::ReqFarmRecord() { SendCommand<C2L_FarmRecordCommand>(); }
void ManorController::ReqPlantDel(int landId) {
    mLandRequests[landId].SendAwaiting<L2C_PlantDelCommand>([=] { SendForLand<C2L_PlantDelCommand>(landId); });
}
void ManorController::ReqPlantGet(int landId) {
    mLandRequests[landId].SendAwaiting<L2C_PlantGetCommand>([=] { SendForLand<C2L_PlantGetCommand>(landId); });
}
void ManorController::ReqWater(int landId) {
    mLandRequests[landId].SendAwaiting<L2C_WaterCommand>([=] { SendForLand<C2L_WaterCommand>(landId); });
}
void ManorController::ReqStole(int landId) {
    mLandRequests[landId].SendAwaiting<L2C_StoleCommand>([=] { SendForLand<C2L_StoleCommand>(landId); });
}
void ManorController::ReqExitFarm() { SendCommand<C2L_ExitFarmCommand>(); }
void ManorController::ReqOpenFarmLand() {
    mOpening.SendAwaiting<L2C_OpenFarmLandCommand>([] { SendCommand<C2L_OpenFarmLandCommand>(); });
}
void ManorController::ReqEnterOwnFarm() { ReqEnterFarm(OwnId()); }

void ManorController::ReqPlantAdd(int landId, int seed) {
    mLandRequests[landId].SendAwaiting<L2C_PlantAddCommand>([=] {
        SendCommand<C2L_PlantAddCommand>([=](auto& request) {
            request.Index = landId;
            request.ItemId = seed;
        });
    });
}

void ManorController::ReqEnterFarm(int64_t playerId) {
    if (!mIsInFarm) ReqManorSysInfo();  // asks for today's waterings and thefts, and for friends with ripe crops
    SendCommand<C2L_EnterFarmCommand>([playerId](auto& request) { request.ManorPlayerId = playerId; });
}

}  // namespace VurHotfixRunTime
