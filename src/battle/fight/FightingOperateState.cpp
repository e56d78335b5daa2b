#include "battle/fight/FightingOperateState.h"

#include "battle/fight/FightMode.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/hud/pages/ActingUnit.h"
#include "battle/hud/tips/Tips_FightMonsterWnd.h"
#include "battle/hud/tips/UseTipsWnd.h"
#include "engine/Time.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagController.h"
#include "features/stories/StoryController.h"
#include "protocol/Bag.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/items/ItemData.h"
#include "world/ExtraParams.h"
#include "world/builders/TouchHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kOwnSide = 0, kAnybody = 1;  // 0 in SkillBase::AimCamp, 1 in SkillBase::AimOwner
constexpr engine::Color kWhite{}, kGrey{0.5f, 0.5f, 0.5f, 1}, kChosen{0.588f, 0.588f, 0.588f, 1};

Msg::SetModeType Mode() { return Game::Get<FightingController>().Mode(); }
bool IsHosting() { return Mode() == Msg::SetModeType::Hosting; }

}  // namespace

engine::Task<FightingOperateState::Answer> FightingOperateState::Start(int64_t unit, UnitGroup& attacker,
                                                                       UnitGroup& defencer, const FightMode& mode) {
    Release();
    mAnswer.emplace();
    mUnit = unit;
    mAttacker = &attacker;
    mDefencer = &defencer;
    mMode = &mode;
    mIsReadied = false;
    mEnd = engine::Time::UnscaledNow() + ExtraParams::FightReleaseSkillTime;
    Listen<FightMainSkillWndEvent::SelectSkillEvent>(&FightingOperateState::OnSelectSkill);
    Listen<FightMainBagWndEvent::SelectItemEvent>(&FightingOperateState::OnSelectItem);
    Listen<FightingEvents::IgnoreOperateCountdownEvent>(&FightingOperateState::OnIgnoreCountdown);
    Listen<FightingCtrlEvents::SetModeChange>(&FightingOperateState::OnModeChange);
    const auto answer = mAnswer->GetTask();
    mIsOpen = false;
    if (!IsHosting()) OpenPages();
    return answer;
}

// Opens the pages where the player chooses. Not called while the server decides for him.
void FightingOperateState::OpenPages() {
    mIsOpen = true;
    const bool isHeld = mEnd == 0;  // the countdown was stopped before the player took over
    const double left = isHeld ? ExtraParams::FightReleaseSkillTime : mEnd - engine::Time::UnscaledNow();
    Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{static_cast<float>(left)});
    if (isHeld || Game::Get<GuideController>().IsGuideing() || Game::Get<StoryController>().IsTalking())
        Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{true});
    Game::EventMgr().FireNow(FightingEvents::OpenSkillClickEvent{mAttacker->Count(), mDefencer->Count()});
}

// Handles touches, and ends the choice when its time is up. The first call also selects the ready skill, as the pages
// are open by then.
void FightingOperateState::Update() {
    if (!mAnswer) return;
    if (mItemCard && !mItemCard->IsVisible()) PutItemAway();
    if (!IsHosting() && !std::exchange(mIsReadied, true))
        if (const SkillBase* ready = ReadySkill())
            Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{ready});
    TouchHelper::CheckTouchEx([this](engine::Vec2 position) { Touch(position); });
    if (mMode->HasMonsterTips)
        TouchHelper::CheckTouchMonster(&Tips_FightMonsterWnd::ShowAt, &Tips_FightMonsterWnd::Hide);
    if (mAnswer && mEnd > 0 && engine::Time::UnscaledNow() >= mEnd) Finish({});
}

void FightingOperateState::Release() {
    if (mAnswer) End().Abandon();
}

void FightingOperateState::Finish(Answer answer) { End().Set(std::move(answer)); }

engine::Completion<FightingOperateState::Answer> FightingOperateState::End() {
    ResetDisplay();
    StopListening();
    Tips_FightMonsterWnd::Hide();
    mSkillBase = nullptr;
    mItemCard = nullptr;
    return *std::exchange(mAnswer, std::nullopt);
}

// Stops the countdown, or starts it anew after it stood still.
void FightingOperateState::OnIgnoreCountdown(const FightingEvents::IgnoreOperateCountdownEvent& event) {
    if (event.UnOperate)
        mEnd = 0;
    else if (mEnd == 0)
        mEnd = engine::Time::UnscaledNow() + ExtraParams::FightReleaseSkillTime;
}

// Opens the pages when the player takes over from the server, and clears the marked targets when the server takes over.
void FightingOperateState::OnModeChange() {
    if (!IsHosting()) {
        if (!mIsOpen) OpenPages();
        return;
    }
    ResetDisplay();
    mIsReadied = false;
}

// ---- Skills and items to choose

const SkillBase* FightingOperateState::ReadySkill() const {
    const FightState* fight = Game::Get<FightingController>().Fight();
    const auto unit = fight ? fight->Find(mUnit) : nullptr;
    using enum FightMode::EReadySkill;
    const auto when = mMode->ReadySkill;
    const bool isFull = Mode() == Msg::SetModeType::FullManual;
    if (!unit || when == Never || (when == InFullManual && !isFull)) return nullptr;
    const auto last = curSkill.find(mUnit);
    const SkillBase* ready = nullptr;
    for (const auto& skill : unit->Skill) {
        const SkillBase* row = skill ? SkillBaseManager::instance().Find(skill->SkillId) : nullptr;
        if (!row || StateOf(*unit, *skill, *row, *mMode) != ESkillState::Ready) continue;
        if (last != curSkill.end() && last->second == row) return row;
        if (!ready || row->ID < ready->ID) ready = row;
    }
    const bool isInTurn = last != curSkill.end();  // the unit has used a skill before, but that skill isn't ready
    return when == Always || isInTurn ? ready : nullptr;
}

void FightingOperateState::OnSelectSkill(const FightMainSkillWndEvent::SelectSkillEvent& event) {
    if (!event.SelectedSkill) return;
    mItemCard = nullptr;
    mSkillBase = curSkill[mUnit] = event.SelectedSkill;
    mChoice = {true, mSkillBase->ID, 0, {}};
    const UnitGroup& group = mSkillBase->AimCamp == kOwnSide ? *mAttacker : *mDefencer;
    const bool isBoss = mMode->IsBoss && mSkillBase->AimCamp != kOwnSide;
    HighlightUnit(group, isBoss ? std::vector<int>{1} : mSkillBase->AimPos.Pos, mSkillBase->AimOwner);
    LinkAims(group);
}

void FightingOperateState::OnSelectItem(const FightMainBagWndEvent::SelectItemEvent& event) {
    const auto item = Game::Get<BagController>().GetBagItem(Msg::BagTag::Pack, event.SlotIndex);
    if (!item) return Logger::LogErrorFormat("找不到背包物品 index -> {0}", event.SlotIndex);
    const auto* row = item->ItemBase;
    const auto type = row ? static_cast<ItemMainType>(row->mainType) : ItemMainType{};
    if (type != ItemMainType::Nourriture && type != ItemMainType::Fournitures) return;
    mSkillBase = nullptr;
    mChoice = {false, 0, event.SlotIndex, {}};
    HighlightUnit(*mAttacker, {}, kAnybody);
    mItemCard = Game::WindowsMgr().ShowWindow<UseTipsWnd>(row->icon, row->name);
}

// Cancels the choice of an item and lets the player choose again.
void FightingOperateState::PutItemAway() {
    mItemCard = nullptr;
    mIsReadied = false;
    ResetDisplay();
    Game::EventMgr().FireNow(FightingEvents::OpenSkillClickEvent{mAttacker->Count(), mDefencer->Count()});
}

// ---- Targets of the chosen skill

void FightingOperateState::HighlightUnit(const UnitGroup& group, const std::vector<int>& positions, int aimOwner) {
    ResetDisplay();
    Colour(kGrey);
    if (Unit* chooser = mAttacker->GetUnit(mUnit)) chooser->SetColor(kWhite);
    mTargets.Mark(group, positions, static_cast<UnitTargets::ESelf>(aimOwner), mUnit, kChosen);
}

// Draws links between the name plates of neighbours that the chosen skill hits together.
void FightingOperateState::LinkAims(const UnitGroup& group) const {
    for (const int position : mSkillBase->aimSpecial.Data) {
        const Unit* unit = group.GetUnitByIndex(position - 1);
        if (unit && group.GetUnitByIndex(position) && unit->HudInfoComponent()) unit->HudInfoComponent()->Link(true);
    }
}

void FightingOperateState::Touch(engine::Vec2 position) {
    const Unit* unit = mTargets.Touch(position);
    if (!unit) return;
    const bool isAll = mSkillBase && mSkillBase->AimCount > 1 && !mSkillBase->AimPos.Pos.empty();
    mChoice.Targets = isAll ? mTargets.All() : std::vector{unit->UUID()};
    // Lists a boss once for each place that the skill aims at, as the boss fills them all.
    if (isAll && mMode->IsBoss && mSkillBase->AimCamp != kOwnSide)
        mChoice.Targets.assign(mSkillBase->AimPos.Pos.size(), unit->UUID());
    Finish(mChoice);
}

void FightingOperateState::Colour(engine::Color color) const {
    for (const UnitGroup* group : {mAttacker, mDefencer})
        for (const auto& unit : group->Units()) unit->SetColor(color);
}

void FightingOperateState::ResetDisplay() {
    mTargets.Clear();
    Colour(kWhite);
    for (const UnitGroup* group : {mAttacker, mDefencer})
        for (const auto& unit : group->Units())
            if (auto* plate = unit->HudInfoComponent()) plate->Link(false);
}

}  // namespace VurHotfixRunTime
