#include "battle/dungeon/objects/WalkingBuffs.h"

#include "battle/dungeon/map/PartyWalk.h"
#include "battle/fight/BattleQueue.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/playback/actions/Actions.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagController.h"
#include "protocol/Bag.h"
#include "protocol/Fight.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "rules/StateKind.h"
#include "rules/UnitAttributeHelper.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "ui/items/ItemData.h"
#include "world/units/Unit.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

bool HasProvision(int slot) {
    const auto item = Game::Get<BagController>().GetBagItem(Msg::BagTag::Pack, slot);
    if (!item) Logger::LogErrorFormat("找不到背包物品 index -> {0}", slot);
    const auto type = item ? static_cast<ItemMainType>(item->MainType()) : ItemMainType::Invalid;
    return type == ItemMainType::Nourriture || type == ItemMainType::Fournitures;
}

BT::BTNodePtr UseOfItem(const Msg::ItemOperData* data) {
    if (!data) return nullptr;
    return BT::Do<BT::ActionUseItem>(data->SrcPlayerId, data->DstPlayerId, data->ItemId);
}

void ExplainPressure() {
    auto& guide = Game::Get<GuideController>();
    if (!guide.IsGuideing() && !PveBattleController::IsFighting())
        guide.CheckAndStartActionGuide(EActionGuideType::Pressure);
}

void WalkingBuffs::Start(PartyWalk& walk, UnitGroup& party, CloseupMgr& closeupMgr) {
    mWalk = &walk;
    mParty = &party;
    mPlayback.Init(party, closeupMgr);
    Listen<FightMainBagWndEvent::SelectItemEvent>(&WalkingBuffs::OnSelectItem);
    Listen<PveBattleCtrlEvents::SrvNotifyUseItemEvent>(&WalkingBuffs::OnUseItem);
    Listen<PveBattleCtrlEvents::SrvNotifyMoveBuffEvent>(&WalkingBuffs::OnMoveBuff);
}

void WalkingBuffs::Update() {
    mPlayback.Update();
    EndHunger();
}

void WalkingBuffs::Release() {
    StopListening();
    mTasks.Clear();
    mPlayback.Release();
    mParty = nullptr;
}

bool WalkingBuffs::HasVirtueOrCrash(const Reports& reports) {
    return std::ranges::any_of(reports, [](const auto& report) {
        const auto* buff = report ? BuffBaseManager::instance().Find(report->BuffID) : nullptr;
        return (buff && (buff->Type == StateKind::Virtue || buff->Type == StateKind::Crash)) ||
               (report && HasVirtueOrCrash(report->EffectReport));
    });
}

void WalkingBuffs::AddDead(const Reports& reports, std::vector<int64_t>& dead) {
    for (const auto& report : reports) {
        if (!report) continue;
        if (report->IsDead) dead.push_back(report->TargetUUID);
        AddDead(report->EffectReport, dead);
    }
}

// While the party walks, uses the chosen item on the player's own character. In fights and camps he chooses a target.
void WalkingBuffs::OnSelectItem(const FightMainBagWndEvent::SelectItemEvent& event) {
    if (mWalk->CanWalk() && HasProvision(event.SlotIndex)) Game::Get<PveBattleController>().ReqUseItem(event.SlotIndex);
}

void WalkingBuffs::OnUseItem(const PveBattleCtrlEvents::SrvNotifyUseItemEvent& event) {
    const auto& notice = *event.Data;
    mTasks.Run(Play(notice.Buffs, notice.PressureBuffs, UseOfItem(notice.ItemOperData.get())));
}

void WalkingBuffs::OnMoveBuff(const PveBattleCtrlEvents::SrvNotifyMoveBuffEvent& event) {
    mTasks.Run(Play(event.Data->Buffs, event.Data->PressureBuffs, nullptr));
}

engine::Task<> WalkingBuffs::Play(Reports buffs, Reports pressureBuffs, BT::BTNodePtr before) {
    using Order = PVEBuffReporter::EOrder;
    const bool isBreak = HasVirtueOrCrash(buffs) || HasVirtueOrCrash(pressureBuffs);
    const auto shown = isBreak ? Game::Get<BattleQueue>().Take() : nullptr;
    std::vector<int64_t> dead;
    AddDead(buffs, dead);
    AddDead(pressureBuffs, dead);
    if (!dead.empty()) mTasks.Run(RemoveDead(std::move(dead)));
    const auto standing = isBreak ? mWalk->StandStill() : nullptr;
    const auto playback =
        mPlayback.Play(buffs, pressureBuffs, isBreak ? Order::OneByOne : Order::ByType, std::move(before));
    co_await playback;
    if (isBreak) mParty->PlayAnimation("idle_nat");
    if (!pressureBuffs.empty()) ExplainPressure();
}

// Ends bleeding from hunger for a player who has eaten enough, also when the server doesn't say so.
void WalkingBuffs::EndHunger() const {
    constexpr int kHunger2Bleed = 27;  // BuffEffectBase::Type
    constexpr uint32_t kEnough = 30;
    const Unit* self = mParty ? mParty->GetUnit(Game::Get<CharacterDataController>().UUID()) : nullptr;
    auto* buffs = self ? self->GetComponent<UnitBuffComponent>() : nullptr;
    const auto* hunger = buffs ? buffs->GetBuffIDListByType(kHunger2Bleed) : nullptr;
    if (!hunger || hunger->empty() ||
        UnitAttributeHelper::GetAttrib(self->UnitAttrib(), Msg::EAttributeType::Satiation) <= kEnough)
        return;
    for (const int64_t buff : std::vector(*hunger)) buffs->RemoveBuff(buff);
}

// Removes the dead after they were seen to fall.
engine::Task<> WalkingBuffs::RemoveDead(std::vector<int64_t> dead) {
    constexpr float kLastLook = 5;
    co_await engine::Seconds(kLastLook);
    for (const int64_t uuid : dead) mParty->RemoveUnit(uuid);
    mParty->AlignTeam();
}

}  // namespace VurHotfixRunTime
