#include "login/SystemDataAcquisitionController.h"

#include <fmt/format.h>

#include <random>

#include "battle/control/ZVirtualController.h"
#include "engine/Log.h"
#include "features/skills/SkillController.h"
#include "features/character/TopGradeController.h"
#include "features/character/TransferController.h"
#include "features/home/BuildingController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/mail/MailController.h"
#include "features/tasks/AchievementController.h"
#include "features/stories/GossipController.h"
#include "features/guide/GuideController.h"
#include "features/stories/StoryController.h"
#include "features/tasks/TaskController.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "login/SettingController.h"
#include "protocol/AchievementCommands.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ActLoginCommands.h"
#include "protocol/ActScoreExchangeCommands.h"
#include "protocol/ActStoreCommands.h"
#include "protocol/ActTreeCommands.h"
#include "protocol/ArenaUICommands.h"
#include "protocol/Bag.h"
#include "protocol/BuildCommands.h"
#include "protocol/BuildingCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/ChatCommands.h"
#include "protocol/DailyChallengeCommands.h"
#include "protocol/EliteBossCommands.h"
#include "protocol/FriendCommands.h"
#include "protocol/GossipCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/ItemSysCount.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/LevelRewardCommands.h"
#include "protocol/MailCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/OnlineRewardCommands.h"
#include "protocol/PVPUICommands.h"
#include "protocol/PetCommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/RetinueDispatchCommands.h"
#include "protocol/SeasonCommands.h"
#include "protocol/SettingCommands.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "protocol/SevenDayCommands.h"
#include "protocol/SignCommands.h"
#include "protocol/StoreCommands.h"
#include "protocol/TaskCommands.h"
#include "protocol/TopGradeCommands.h"
#include "protocol/TransferCommands.h"
#include "protocol/WishingWellCommands.h"
#include "protocol/WorldBossCommands.h"
#include "startup/Logger.h"

namespace VurHotfixRunTime {

struct SystemDataAcquisitionController::Stage {
    int number;
    uint16_t closedBy;  // the reply's opcode
    void (*request)();
};

namespace {

using Stage = SystemDataAcquisitionController::Stage;
void OnReply(const CommandHelper::Command& reply);

template <class Reply>
Stage On(int number, void (*request)()) {
    CommandHelper::Register({"SystemDataAcquisitionController::CollectComplete", &typeid(Reply), 0, &OnReply});
    return {number, Reply::kFirst << 8 | Reply::kSecond, request};
}
template <auto Operation>
void Ask() {
    []<class Controller>(void (Controller::*request)()) { (Game::Get<Controller>().*request)(); }(Operation);
}
template <class Request>
void Send() {
    SendCommand<Request>();
}

// In the order of their requests, each with the reply that closes it. A feature that has no controller yet is asked
// directly; whoever builds it puts its operation here.
// clang-format off
const std::vector<Stage> sStages{
    On<L2C_RspTaskListCommand>(0, &Ask<&TaskController::ReqTaskList>),
    On<L2C_RspSignInfo>(1, &Send<C2L_ReqSignInfo>),  // Pending("SignController")
    On<L2C_FriendDataCommand>(2, &Send<C2L_FriendDataCommand>),  // Pending("FriendController")
    On<L2C_FriendContactListCommand>(3, &Send<C2L_FriendContactListCommand>),  // Pending("FriendController")
    On<L2C_SettingInfoCommand>(4, &Ask<&SettingController::ReqSettingInfo>),
    On<L2C_RetinueListInfoCommand>(5, &Send<C2L_RetinueListInfoCommand>),  // Pending("RetinueController")
    On<L2C_RetinueTeamCommand>(6, &Send<C2L_RetinueTeamInfoCommand>),  // Pending("RetinueController")
    On<L2C_RspItemSysCount>(7, &Ask<&ItemSysCountController::ReqItemSysCount>),
    On<L2C_RspDailyTaskRewardCommand>(8, &Ask<&TaskController::ReqDailyTaskReward>),
    On<L2C_StoreInfoCommand>(9, &Send<C2L_StoreInfoCommand>),  // Pending("StoreController")
    On<L2C_ManorSysInfoCommand>(10, &Send<C2L_ManorSysInfoCommand>),  // Pending("ManorController")
    On<L2C_RspBuildInfoCommand>(11, &Send<C2L_ReqBuildInfoCommand>),  // Pending("TavernController")
    On<L2C_RandomStoreInfoCommand>(12, &Send<C2L_RandomStoreInfoCommand>),  // Pending("StoreController")
    On<L2C_RspBuildingInfo>(13, &Ask<&BuildingController::ReqBuildingInfo>),
    On<L2C_RspCheckPointInfoCommand>(14, &Send<C2L_ReqCheckPointInfoCommand>),  // Pending("ChapterController")
    On<L2C_GuildInfo>(15, &Send<C2L_GuildInfo>),  // Pending("GuildController")
    On<L2C_GuildSkillsInfo>(16, &Send<C2L_GuildSkillsInfo>),  // Pending("GuildController")
    On<L2C_GuildAppLyList>(17, &Send<C2L_GuildApplyList>),  // Pending("GuildController")
    On<L2C_MailList>(18, &Ask<&MailController::ReqMailList>),
    On<L2C_RspArenaSelfInfo>(19, &Send<C2L_ReqArenaSelfInfo>),  // Pending("ArenaUIController")
    On<L2C_OnlineRewardInfoCommand>(20, &Send<C2L_OnlineRewardInfoCommand>),  // Pending("OnlineRewardController")
    On<L2C_EliteBossInfo>(21, &Send<C2L_EliteBossInfo>),  // Pending("EliteBossController")
    On<L2C_SevenDayInfoCommand>(22, &Send<C2L_SevenDayInfoCommand>),  // Pending("SevenDayController")
    On<L2C_LevelRewardInfoCommand>(23, &Send<C2L_LevelRewardInfoCommand>),  // Pending("LevelRewardController")
    On<L2C_RspCanReceiveMsgCommand>(24, &Send<C2L_ReqCanReceiveMsgCommand>),  // Pending("ChatController")
    On<L2C_DailyChallengeInfo>(26, &Send<C2L_DailyChallengeInfo>),  // Pending("DailyChallengeController")
    On<L2C_RechargeCardInfo>(27, &Send<C2L_RechargeCardInfo>),  // Pending("RechargeController")
    On<L2C_RetinueDispatchTask>(28, &Send<C2L_RetinueDispatchTask>),  // Pending("RetinueDispatchController")
    On<L2C_InvestInfo>(29, &Send<C2L_InvestInfo>),  // Pending("RechargeController")
    On<L2C_RechargeCountReward>(30, &Send<C2L_RechargeCountReward>),  // Pending("RechargeController")
    On<L2C_TopGradeInfoCommand>(31, &Ask<&TopGradeController::ReqTopGradeInfo>),
    On<L2C_RechargeStoreInfo>(32, &Send<C2L_RechargeStoreInfo>),  // Pending("RechargeController")
    On<L2C_ActIntergralInfo>(33, &Send<C2L_ActIntergralInfo>),  // Pending("ActIntergralController")
    On<L2C_RechargeStateUpdate>(34, &Send<C2L_RechargeState>),  // Pending("RechargeController")
    On<L2C_PetList>(35, &Send<C2L_PetList>),  // Pending("PetController")
    On<L2C_PetInfo>(36, &Send<C2L_PetInfo>),  // Pending("PetController")
    On<L2C_ActTreeInfo>(37, &Send<C2L_ActTreeInfo>),  // Pending("ActTreeController")
    On<L2C_SeasonPassInfoCommand>(38, &Send<C2L_SeasonPassInfoCommand>),  // Pending("SeasonController")
    On<L2C_AchievementInfo>(39, &Ask<&AchievementController::ReqAchievementInfo>),
    On<L2C_ChapterRewardInfo>(40, &Ask<&AchievementController::ReqChapterRewardInfo>),
    On<L2C_SevenDay2InfoCommand>(41, &Send<C2L_SevenDay2InfoCommand>),  // Pending("SevenDay2Controller")
    On<L2C_ChapterRewardHrInfo>(42, &Ask<&AchievementController::ReqChapterRewardHrInfo>),
    On<L2C_ActWishInfo>(43, &Send<C2L_ActWishInfo>),  // Pending("WishingWellController")
    On<L2C_RandomExchangeStoreInfoCommand>(44, &Send<C2L_RandomExchangeStoreInfoCommand>),  // Pending("StoreController")
    On<L2C_StoryListInfoCommand>(46, &Ask<&GossipController::ReqStoryListInfo>),
    On<L2C_ActStoreInfo>(47, &Send<C2L_ActStoreInfo>),  // Pending("ActStoreController")
    On<L2C_WbUIinfoCommand>(45, &Send<C2L_WbUIinfoCommand>),  // Pending("WorldBossController")
    On<L2C_PvpUIInfo>(48, &Send<C2L_PvpUIInfo>),  // Pending("PVPUIController")
    On<L2C_RechargeLimitGiftInfoCmd>(49, &Send<C2L_RechargeLimitGiftInfoCmd>),  // Pending("RechargeController")
    On<L2C_PowerReturnInfo>(50, &Send<C2L_PowerReturnInfo>),  // Pending("RechargeController")
    On<L2C_SevenDay3InfoCommand>(51, &Send<C2L_SevenDay3InfoCommand>),  // Pending("SevenDay3Controller")
    On<L2C_ActLoginInfoCommand>(52, &Send<C2L_ActLoginInfoCommand>),  // Pending("ActLoginController")
    On<L2C_ActDropExchangeInfoCommand>(53, &Send<C2L_ActDropExchangeInfoCommand>),  // Pending("BootyExchangeController")
    On<L2C_ActScoreExchangeInfoCommand>(54, &Send<C2L_ActScoreExchangeInfoCommand>),  // Pending("PointExchangeController")
    On<L2C_TransferInfoCommand>(55, &Ask<&TransferController::ReqTransferInfo>),
    On<L2C_TransferEquipInfoCommand>(56, &Ask<&TransferController::ReqTransferEquipInfo>),
};
// clang-format on

void OnReply(const CommandHelper::Command& reply) {
    const auto stage = std::ranges::find(sStages, reply->Opcode, &Stage::closedBy);
    if (stage != sStages.end()) Game::Get<SystemDataAcquisitionController>().CollectComplete(stage->number);
}

// 32 hexadecimal digits.
std::string NewId() {
    std::random_device random;
    std::string id;
    for (int part = 0; part < 4; ++part) id += fmt::format("{:08x}", random());
    return id;
}

}  // namespace

void SystemDataAcquisitionController::ReqAcquisition(Action acquisitionAction, bool force) {
    if (m_IsReceiveComplete && !force) {
        if (acquisitionAction) acquisitionAction();
        return;
    }
    if (acquisitionAction) m_AcquisitionAction.push_back(std::move(acquisitionAction));
    if (!m_MessageAction.empty() && !force) return;
    Logger::Log("开始接收");
    m_IsReceiveComplete = false;
    Game::Get<SkillController>().InitializeData();
    Game::Get<StoryController>();  // these two listen from now on
    Game::Get<GuideController>();
    RequestBags();
    m_MessageAction.clear();
    for (const Stage& stage : sStages) m_MessageAction.push_back(&stage);
    Next();
}

void SystemDataAcquisitionController::RequestBags() {
    using Msg::BagTag, Msg::SysItemBagTag;
    auto& bag = Game::Get<BagController>();
    for (const BagTag tag : {BagTag::Pack, BagTag::Box, BagTag::Gharry, BagTag::Equipbar}) bag.ReqBag(tag);
    auto& items = Game::Get<ItemSysCountController>();
    for (const SysItemBagTag tag : {SysItemBagTag::Gem, SysItemBagTag::Treasure}) items.ReqSysItemPack(tag);
}

// The first open stage's request is due.
void SystemDataAcquisitionController::Next() {
    m_MessageReceived = true;
    m_DeltaTime = 0;
    mTries = 0;
}

void SystemDataAcquisitionController::Update(float deltaTime) {
    ControllerBase::Update(deltaTime);
    if (m_MessageAction.empty()) return;
    if (m_MessageReceived) return Request();
    m_DeltaTime += deltaTime;
    if (m_DeltaTime < kRepeatTime) return;
    if (mTries == kMaxTries) return LeaveOut();
    Logger::LogErrorFormat("消息长时间未返回,重新获取。 阶段={0}", m_MessageAction.front()->number);
    m_MessageReceived = true;
}

void SystemDataAcquisitionController::Request() {
    m_MessageReceived = false;
    m_DeltaTime = 0;
    ++mTries;
    const Stage& stage = *m_MessageAction.front();
    const int asked = CommandsAsked();
    engine::Guarded("data acquisition", stage.request);
    // A feature whose data are still good asks for nothing.
    if (CommandsAsked() == asked) Close(stage.number);
}

// The player does not wait for the rest either when the server has fallen silent; the next scene asks again.
void SystemDataAcquisitionController::LeaveOut() {
    Logger::LogErrorFormat("消息未返回,跳过。 阶段={0}", m_MessageAction.front()->number);
    if (++mLeftOut < kMaxLeftOut) return Close(m_MessageAction.front()->number);
    m_MessageAction.clear();
    Finish();
    m_IsReceiveComplete = false;
}

void SystemDataAcquisitionController::CollectComplete(int index) {
    mLeftOut = 0;
    Close(index);
}

void SystemDataAcquisitionController::Close(int index) {
    if (m_MessageAction.empty()) return;
    const auto stage = std::ranges::find(m_MessageAction, index, [](const Stage* open) { return open->number; });
    if (stage == m_MessageAction.end()) return Logger::LogWarningFormat("消息接收配置出错  没有此消息ID={0}", index);
    m_MessageAction.erase(stage);
    if (m_MessageAction.empty())
        Finish();
    else
        Next();
}

void SystemDataAcquisitionController::Finish() {
    Logger::Log("接收完成");
    m_IsReceiveComplete = true;
    for (const Action& action : std::exchange(m_AcquisitionAction, {})) action();
    Game::Get<ZVirtualController>().C2L_ZGetInfo(NewId());
}

void SystemDataAcquisitionController::Reset() {
    ControllerBase::Reset();
    m_IsReceiveComplete = false;
    m_MessageAction.clear();
    m_AcquisitionAction.clear();
    Next();
}

}  // namespace VurHotfixRunTime
