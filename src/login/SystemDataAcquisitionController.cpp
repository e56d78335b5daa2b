#include "login/SystemDataAcquisitionController.h"

#include <fmt/format.h>

#include <random>

#include "battle/run/ZVirtualController.h"
#include "engine/Log.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/skills/SkillController.h"
#include "features/stories/StoryController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

using Msg::BagTag, Msg::SysItemBagTag;

namespace {

const Provides sClose(CloseLoginStage,
                      [](int stage) { Game::Get<SystemDataAcquisitionController>().CollectComplete(stage); });

// Returns 32 random hexadecimal digits.
std::string NewId() {
    std::random_device random;
    std::string id;
    for (int part = 0; part < 4; ++part) id += fmt::format("{:08x}", random());
    return id;
}

}  // namespace

// Notes which bags and packs have come, empty ones too. Their own controllers keep what is in them.
struct SystemDataAcquisitionController::Replies {
    static inline const Handlers sAll{
        On<C2L_RspBagCommand>{
            {.isQuiet = true},
            [](SystemDataAcquisitionController& me, const auto& reply) { std::erase(me.mMissingBags, reply.BagTag); },
        },
        On<L2C_RspSysItemPack>{
            [](SystemDataAcquisitionController& me, const auto& reply) { std::erase(me.mMissingPacks, reply.BagTag); }},
    };
};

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
    Game::Get<StoryController>();  // makes these two, so that they listen from now on
    Game::Get<GuideController>();
    mMissingBags = {BagTag::Pack, BagTag::Box, BagTag::Gharry, BagTag::Equipbar};
    mMissingPacks = {SysItemBagTag::Gem, SysItemBagTag::Treasure};
    RequestBags();
    m_MessageAction.clear();
    m_MessageAction = LoginQuestion::InOrder();
    Next();
}

// Requests the bags and packs that have not come.
void SystemDataAcquisitionController::RequestBags() {
    mBagTime = 0;
    const Requests::Unprompted unprompted;
    for (const BagTag tag : mMissingBags) Game::Get<BagController>().ReqBag(tag);
    for (const SysItemBagTag tag : mMissingPacks) Game::Get<ItemSysCountController>().ReqSysItemPack(tag);
}

// Lets the first open stage's request go out next.
void SystemDataAcquisitionController::Next() {
    m_MessageReceived = true;
    m_DeltaTime = 0;
    mTries = 0;
}

void SystemDataAcquisitionController::Update(float deltaTime) {
    ControllerBase::Update(deltaTime);
    mBagTime += deltaTime;
    if (mBagTime >= kRepeatTime) RequestBags();
    if (m_MessageAction.empty()) return;
    if (m_MessageReceived) return Request();
    m_DeltaTime += deltaTime;
    if (m_DeltaTime < kRepeatTime) return;
    if (mTries == kMaxTries) return LeaveOut();
    Logger::LogErrorFormat("消息长时间未返回,重新获取。 阶段={0}", m_MessageAction.front()->stage);
    m_MessageReceived = true;
}

void SystemDataAcquisitionController::Request() {
    m_MessageReceived = false;
    m_DeltaTime = 0;
    ++mTries;
    const LoginQuestion& stage = *m_MessageAction.front();
    const int asked = Requests::Count();
    const Requests::Unprompted unprompted;
    engine::RunGuarded("data acquisition", stage.ask);
    // A feature whose data are still good sends no request: its stage is done.
    if (Requests::Count() == asked) Close(stage.stage);
}

// Leaves out a stage without a reply; after three in a row, all that are still open. The next scene asks again.
void SystemDataAcquisitionController::LeaveOut() {
    Logger::LogErrorFormat("消息未返回,跳过。 阶段={0}", m_MessageAction.front()->stage);
    if (++mLeftOut < kMaxLeftOut) return Close(m_MessageAction.front()->stage);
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
    const auto stage = std::ranges::find(m_MessageAction, index, &LoginQuestion::stage);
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
    mMissingBags.clear();
    mMissingPacks.clear();
    Next();
}

}  // namespace VurHotfixRunTime
