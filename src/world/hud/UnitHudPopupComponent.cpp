#include "world/hud/UnitHudPopupComponent.h"

#include "engine/Time.h"
#include "framework/Game.h"
#include "rules/StateKind.h"
#include "startup/log/Logger.h"
#include "world/units/Unit.h"
#include "world/units/UnitBuffComponent.h"

namespace VurHotfixRunTime {

namespace {

using Spawner = std::shared_ptr<HudPopupBase> (*)();
template <class Kind>
std::shared_ptr<HudPopupBase> Spawn() {
    return Game::PoolMgr().GetObjectPool<Kind>().Spawn();
}

struct PopupKind {
    EPopupType type;
    const char* asset;
    Spawner spawn = Spawn<HudPopupValue>;
};
constexpr PopupKind kKinds[]{
    {EPopupType::AddBlood, "HUD_Popup_AddHp"},
    {EPopupType::Damage, "HUD_Popup_Damage"},
    {EPopupType::CritDamage, "HUD_Popup_DamageCrit"},
    {EPopupType::CritAddBlood, "HUD_Popup_AddHpCrit"},
    {EPopupType::Dodge, "HUD_Popup_Dodge"},
    {EPopupType::BuffApply, "HUD_Popup_BuffApply"},
    {EPopupType::UseItem, "HUD_Popup_UseItem", Spawn<HudPopupUseItem>},
    {EPopupType::PressureIncrease, "HUD_Popup_PressureCure"},
    {EPopupType::PressureReduce, "HUD_Popup_PressureDamage"},
    {EPopupType::Bubble, "HUD_Popup_Bubble", Spawn<HudPopupBubble>},
    {EPopupType::BleedDamage, "HUD_Popup_BooldDamage"},
    {EPopupType::PoisonDamage, "HUD_Popup_PoisonDamage"},
    {EPopupType::AddHungry, "HUD_Popup_AddHungry"},
    {EPopupType::LowHungry, "HUD_Popup_LowHungry"},
    {EPopupType::UseSkill, "HUD_Popup_UseSkill", Spawn<HudPopupUseSkill>},
    {EPopupType::Parasitism, "HUD_Popup_PoisonDamage2"},
    {EPopupType::Infection, "HUD_Popup_BooldDamage2"},
    {EPopupType::Burn, "HUD_Popup_BurnDamage"},
    {EPopupType::PetProtect, "HUD_Popup_Shield"},
};

int BubbleTypeOf(const Unit& unit) {
    const auto* buffs = unit.GetComponent<UnitBuffComponent>();
    const auto has = [buffs](int type) { return buffs && buffs->IsExistBuffByType(type); };
    using Bubble = HudPopupBubble::EBubbleType;
    return static_cast<int>(has(StateKind::Crash)    ? Bubble::Evil
                            : has(StateKind::Virtue) ? Bubble::Godness
                                                     : Bubble::Normal);
}

}  // namespace

std::vector<std::string> UnitHudPopupComponent::Assets() {
    std::vector<std::string> assets;
    for (const PopupKind& kind : kKinds) assets.emplace_back(kind.asset);
    return assets;
}

void UnitHudPopupComponent::Popup(EPopupType type, int intValue, const std::string& strValue) {
    if (!mOwner || !mOwner->HudTopNode())
        return Logger::LogErrorFormat("该单位找不到 HUD-TOP 节点 unitID = {0}", mOwner ? mOwner->UnitID() : 0);
    const auto* kind = std::ranges::find(kKinds, type, &PopupKind::type);
    if (kind == std::end(kKinds)) return Logger::LogError("找不到相应的对象池");
    const auto popup = kind->spawn();
    popup->Initialize(mOwner, kind->asset);
    popup->StartPopup(type == EPopupType::Bubble ? BubbleTypeOf(*mOwner) : intValue, strValue);
    mHudPopupList.push_back(popup);
}

void UnitHudPopupComponent::Update() {
    const float seconds = engine::Time::Delta();
    for (const auto& popup : mHudPopupList) {
        popup->Update(seconds);
        popup->Duration -= seconds;
    }
    std::erase_if(mHudPopupList, [](const auto& popup) {
        if (popup->Duration > 0) return false;
        popup->Dispose();
        return true;
    });
}

void UnitHudPopupComponent::Dispose() {
    Component::Dispose();
    for (const auto& popup : std::exchange(mHudPopupList, {})) popup->Dispose();
    mOwner = nullptr;
}

}  // namespace VurHotfixRunTime
