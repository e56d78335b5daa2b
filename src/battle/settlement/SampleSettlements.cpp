// Sample data for the windows that close a run, to look at them without a server.
#include "battle/settlement/BossFinishWnd.h"
#include "battle/settlement/PveInstanceFinishWnd.h"
#include "battle/settlement/PveInstanceFinishWnd_Countdown.h"
#include "battle/settlement/RewardWnd.h"
#include "clock/HeartBeatController.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/Chapter.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "ui/framework/WindowPreview.h"
#include "ui/items/SampleItem.h"

namespace VurHotfixRunTime {

namespace {

// Builds a new list at each call, so the sample windows don't share one.
RewardWnd::Received Loot() {
    RewardWnd::Received items;
    for (const auto& [id, count] : {std::pair{101001, 320}, {101004, 48}, {106001, 3}, {107001, 2}, {111021, 1}})
        items.push_back(SampleItem(id, count));
    return items;
}

// A member is either the leader or a follower here; the leader keeps the default MemberType.
std::shared_ptr<Msg::MembersSettleInfo> Member(const char* name, int unit, int level, bool isFollower) {
    using namespace Msg;
    auto member = std::make_shared<MembersSettleInfo>();
    member->Name = name;
    member->RoleId = unit;
    member->Level = level;
    member->CurrentExp = 20;
    member->AddExp = 64;
    member->IsLeader = !isFollower;
    if (isFollower) member->MemberType = MembersSettleInfo::Types::MemberType::Follow;
    return member;
}

// Fits each message that has Info, ItemData and TimeStamp, such as the notice of a run and the
// reply to a sweep. InterfaceStatus isn't set, so the windows of a run show what its default value
// calls for.
template <class Result>
std::shared_ptr<Result> Settled() {
    auto result = std::make_shared<Result>();
    result->Info = {Member("阿雾", 1010, 12, false), Member("", 2001, 9, true), Member("", 2002, 8, true)};
    // Marks the last member as dead, so that one row shows this state.
    result->Info.back()->Status = Msg::MembersSettleInfo::Types::MemberStatus::IsDead;
    result->ItemData = Loot();
    // The countdown window ends 1000 ms before this time, which leaves it 30 seconds.
    result->TimeStamp = HeartBeatController::MSecond() + 31'000;
    return result;
}

// Brings in the bags as replies to a command, the way the server's data arrives, so that windows
// with a LootGrid have something to sort.
const SampleData sBags{[] {
    const auto fill = [](Msg::BagTag tag, int size, std::vector<int> ids) {
        ReceiveCommand<C2L_RspBagCommand>([&](auto& reply) {
            reply.BagTag = tag;
            reply.Bag = std::make_shared<Msg::Bag>();
            reply.Bag->CurSize = size;
            for (const int id : ids) {
                auto& slot = reply.Bag->Info.emplace_back(std::make_shared<Msg::Slot>());
                // The slot is already in the list, so the first one gets index 0.
                slot->Index = static_cast<int>(reply.Bag->Info.size()) - 1;
                // Gives counts from 1 to 7 that differ between items but stay the same at each
                // start: 106001 gives 1 and 106002 gives 2.
                slot->Count = id % 7 + 1;
                slot->Item = std::make_shared<Msg::Item>();
                slot->Item->ItemId = id;
            }
        });
    };
    // The pack's 6 stacks leave 14 of its 20 places empty, so the grid shows both kinds of cell.
    // Item 106001 lies in both bags.
    fill(Msg::BagTag::Pack, 20, {106001, 106002, 107001, 107002, 111021, 107006});
    fill(Msg::BagTag::Gharry, 8, {106003, 102002, 106001});
}};
const SampleData sSpecial{[] {
    // The counts come out as 7, 6 and 1. With items in this list, LootGrid shows its special part
    // and shortens the bags.
    ReceiveCommand<L2C_RspItemSysPackCopyInfo>([](auto& push) {
        for (const int id : {106105, 108001, 106001}) push.Items.push_back(SampleItem(id, id % 7 + 1));
    });
}};

const SampleWindow<PveInstanceFinishWnd> sFinish{
    [] { Game::WindowsMgr().ShowWindow<PveInstanceFinishWnd>(Settled<Msg::L2C_NoticeSettleInfo>()); }};
const SampleWindow<AbyssFinishWnd> sAbyss{
    [] { Game::WindowsMgr().ShowWindow<AbyssFinishWnd>(Settled<Msg::L2C_NoticeSettleInfo>()); }};
const SampleWindow<InfiniteFinishWnd> sTreasure{
    [] { Game::WindowsMgr().ShowWindow<InfiniteFinishWnd>(Settled<Msg::L2C_NoticeSettleInfo>()); }};
// This notice has levels, and Items instead of ItemData, so Settled can't build it and it is
// filled by hand.
const SampleWindow<PveMysteryFinishWnd> sMystery{[] {
    auto result = std::make_shared<Msg::L2C_NoticeMijingSettleInfo>();
    result->CurrentLevel = 7;
    result->HistoryBestLevel = 12;
    // Copies the list of shared pointers, so the members outlive the temporary notice they are
    // taken from.
    result->Info = Settled<Msg::L2C_NoticeSettleInfo>()->Info;
    // A list with entries also makes the window show success; an empty one would show the failure.
    result->Items = Loot();
    Game::WindowsMgr().ShowWindow<PveMysteryFinishWnd>(result);
}};
const SampleWindow<FastInstanceFinishWnd> sSweep{
    [] { Game::WindowsMgr().ShowWindow<FastInstanceFinishWnd>(Settled<Msg::L2C_PveBattleFast>()); }};
const SampleWindow<PveInstanceFinishWnd_Countdown> sCountdown{
    [] { Game::WindowsMgr().ShowWindow<PveInstanceFinishWnd_Countdown>(Settled<Msg::L2C_NoticeSettleInfo>()); }};
const SampleWindow<RewardWnd> sReward{[] { Game::WindowsMgr().ShowWindow<RewardWnd>(Loot()); }};

}  // namespace

// Needs no server message: it fills the settlement directly and marks it as arrived. The members
// differ only in their unit, and the items are the same as in the other samples.
BossSettlement BossSettlement::Sample() {
    BossSettlement settlement;
    settlement.hasArrived = true;
    for (const int unit : {1010, 2001, 2003})
        settlement.members.push_back({.unitId = unit, .level = 24, .learned = 120, .known = 300});
    settlement.items = Loot();
    settlement.damage = 1843;
    return settlement;
}

}  // namespace VurHotfixRunTime
