#include "features/followers/growth/FollowWnd_Character.h"

#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/growth/Growth.h"
#include "features/guide/GuideController.h"
#include "protocol/Retinue.h"
#include "rules/Rules.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/widgets/TextColorHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<FollowWnd_Character, WindowBase>();
const TabPage sPage{"FollowWnd_Character", "Building_FollowBuilding", 4};

constexpr int kWaits = 776, kAskToLock = 777, kAskToUnlock = 779, kRules = 792, kAwaken = 31075, kChange = 31076,
              kAskToChange = 31091, kNoneToChange = 31092;  // ids of texts
constexpr int kGoodColour = 54, kBadColour = 55, kWaitsColour = 56;
constexpr int kInnate = 1, kGood = 1, kBad = 2;  // values in rows of RetinueCharacterBase

RetinueController& Retinue() { return Game::Get<RetinueController>(); }

const ::RetinueCharacterBase* RowOf(const Trait& trait) {
    return trait && trait->Cid ? RetinueCharacterBaseManager::instance().Find(trait->Cid) : nullptr;
}

std::vector<TraitSlot> ShownSlots() {
    const RetinueInfo* follower = Retinue().OwnShownRetinue();
    return follower ? TraitSlots(*follower) : std::vector<TraitSlot>();
}
Trait TraitAt(int place) {
    const auto slots = ShownSlots();
    return place >= 0 && place < std::ssize(slots) ? slots[static_cast<size_t>(place)].trait : nullptr;
}
// Returns the first trait that meets the condition.
Trait FirstTrait(bool (*is)(const Msg::RetinueCharacter&)) {
    for (const TraitSlot& slot : ShownSlots())
        if (slot.trait && is(*slot.trait)) return slot.trait;
    return nullptr;
}
Trait SleepingTrait() {
    return FirstTrait([](const Msg::RetinueCharacter& trait) { return trait.Cid == 0; });
}
Trait ChangeableTrait() {
    return FirstTrait(
        [](const Msg::RetinueCharacter& trait) { return trait.Cid != 0 && !trait.IsLimit && !trait.IsLock; });
}

}  // namespace

void FollowWnd_Character::AfterInit() {
    mHead.emplace(Find("HeadIcon"));
    mFollowCharacters.Use(Find("CharacterContent"));
    mAttris.Use(Find("AttriInfo"), Find("AttriItem"));
    mCost.Use(Find("Cost"));
    m_CharacterPreview.Init(Find("Preview"));
    WndPlayEffect = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("AwakeningBtn", [this] { OnReqRetinueCharacterChange(); });
    RegisterEventClick("previewInfo", [this] { m_CharacterPreview.Show(); });
    RegisterEventClick("ResInfo", [this] {
        SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
        SetActive("Message", true);
    });
    RegisterEventClick("Message", [this] { SetActive("Message", false); });
}

void FollowWnd_Character::AfterShow() {
    Listen<RetinueEvent::ClickRetinueCompoundEvent>(&FollowWnd_Character::OnRetinue);
    Listen<RetinueEvent::RetinueUpdateEvent>(&FollowWnd_Character::OnUpdateInfo);
    Listen<OwnedEvent>(&FollowWnd_Character::RefreshInfo);
    OnRetinue();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::FollowCharacter);
}

void FollowWnd_Character::BeforeClose() {
    mChanging.clear();
    m_CharacterPreview.Close();
    SetActive("Message", false);
    mCost.Hide();
}

void FollowWnd_Character::OnRetinue() {
    WndPlayEffect->ClearAllEffect();
    mChanging.clear();
    mFollowCharacters.Deselect();
    RefreshInfo();
    CharacterIndex(0);
}

void FollowWnd_Character::RefreshInfo() {
    const RetinueInfo* follower = Retinue().OwnShownRetinue();
    if (!follower) return;
    mHead->RefreshData(follower->RId());
    SetText("NameText", follower->mUnitBase ? follower->mUnitBase->Name : "");
    ShowPrice();  // sets mCost, which the slots read
    mFollowCharacters.Fill(ShownSlots(), &TraitSlot::place,
                           [this](engine::Node* cell, const TraitSlot& slot) { ShowSlot(cell, slot); });
    RefreshAttributeColumn();
}

// ---- The slots for traits

void FollowWnd_Character::ShowSlot(engine::Node* cell, const TraitSlot& slot) {
    const auto* row = RowOf(slot.trait);
    const bool isAwake = slot.trait && slot.trait->Cid;
    if (isAwake && !row) Logger::LogErrorFormat("can not find RetinueCharacterBaseManager ID:{0}", slot.trait->Cid);
    SetActive("CharacterLock", !slot.trait, cell);
    SetText("Lock_Text", slot.opens, cell);
    SetActive("Jiantou", slot.trait && !isAwake && mCost.IsEnough(), cell);
    ShowNature(cell, slot.place);
    SetActive("LockItem", isAwake && !slot.trait->IsLimit, cell);
    SetActive("Lock", isAwake && slot.trait->IsLock, cell);
    SetActive("Unlock", isAwake && !slot.trait->IsLock, cell);
    SetActive("NormalCharacter", isAwake && slot.trait->IsLimit, cell);
    auto* name = Find<engine::Text>("Text_Name", cell);
    SetText(name, row ? row->characterName : slot.trait ? CommonHelper::GetTranslate(kWaits) : "");
    name->color = TextColorHelper::GetColour(!row ? kWaitsColour : row->propensity == kGood ? kGoodColour : kBadColour);
    RegisterEventClick(cell, [this, place = slot.place] { CharacterIndex(place); });
    RegisterEventClick(Find("LockItem", cell), [this, place = slot.place] { OnLock(place); });
}

void FollowWnd_Character::ShowNature(engine::Node* cell, int place) {
    const auto* row = mChanging[place] ? nullptr : RowOf(TraitAt(place));
    SetActive("Good", row && row->propensity == kGood, cell);
    SetActive("Bad", row && row->propensity == kBad, cell);
}

void FollowWnd_Character::CharacterIndex(int place) {
    if (!TraitAt(place)) return;
    mFollowCharacters.Select(place);
    RefreshAttributeColumn();
}

void FollowWnd_Character::RefreshAttributeColumn() {
    const auto* row = RowOf(TraitAt(static_cast<int>(mFollowCharacters.Selected())));
    SetText("CharacterName", row ? row->SpecialText : "???");
    SetText("Text_Describe", row ? row->description : "");
    SetActive("NoAwakening", !row);
    mAttris.Fill(row ? TraitLines(*row) : std::vector<TraitLine>(), [this](engine::Node* line, const TraitLine& one) {
        SetText("AttriText", one.name, line);
        SetText("NowLevel", one.value, line);
    });
}

void FollowWnd_Character::OnLock(int place) {
    const Trait trait = TraitAt(place);
    const RetinueInfo* follower = Retinue().ShowRetinueInfo();
    if (!trait || trait->IsLimit || !follower) return;
    const bool isLocked = trait->IsLock != 0;
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, CommonHelper::GetTranslate(isLocked ? kAskToUnlock : kAskToLock),
        [rid = follower->RId(), place, isLocked] { Retinue().ReqRetinueCharacterLock(rid, place, !isLocked); });
}

// ---- Awakening and changing traits

// Shows the price, unless the follower has only inborn traits: they cannot change.
void FollowWnd_Character::ShowPrice() {
    const bool isAwakening = SleepingTrait() != nullptr;
    const bool isOffered = isAwakening || FirstTrait([](const Msg::RetinueCharacter& trait) {
                               const auto* row = RetinueCharacterBaseManager::instance().Find(trait.Cid);
                               return !row || row->type != kInnate;
                           });
    const TraitPrice price = PriceOfTraits(*Retinue().ShowRetinueInfo(), isAwakening);
    SetActive("AwakeningBtn", isOffered);
    SetText("Text", CommonHelper::GetTranslate(isAwakening ? kAwaken : kChange), Find("AwakeningBtn"));
    mCost.Show(isOffered ? price.itemId : 0, price.count);
}

void FollowWnd_Character::OnReqRetinueCharacterChange() {
    const RetinueInfo* follower = Retinue().OwnShownRetinue();
    if (!follower) return;
    const Trait sleeping = SleepingTrait(), trait = sleeping ? sleeping : ChangeableTrait();
    if (!trait) return TipsWnd::ShowText(kNoneToChange);
    const auto request = [this, rid = follower->RId(), place = trait->Idx, isChange = !sleeping] {
        mWait.Press([&] { Retinue().ReqRetinueCharacterChange(rid, place, isChange); });
    };
    const TraitPrice price = PriceOfTraits(*follower, sleeping != nullptr);
    if (sleeping) return WithEnough(price.itemId, price.count, request);
    WithEnough(price.itemId, price.count, [request] {
        MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kAskToChange), request);
    });
}

void FollowWnd_Character::OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event) {
    const RetinueInfo* follower = Retinue().OwnShownRetinue();
    if (!follower || !event.Is(Msg::RListType::UpdateCharacter, follower->RId())) return;
    RefreshInfo();
    for (const auto& effect : event.CharacterEffectDatas) {
        engine::Node* cell = mFollowCharacters.Of(effect.Index);
        if (!cell) continue;
        if (!effect.IsLock) ++mChanging[effect.Index];
        ShowNature(cell, effect.Index);
        WndPlayEffect->PlayEffect(effect.EffectID, Find("EffectRoot", cell), [this, cell, effect](auto*) {
            if (!effect.IsLock) --mChanging[effect.Index];
            ShowNature(cell, effect.Index);
        });
    }
}

}  // namespace VurHotfixRunTime
