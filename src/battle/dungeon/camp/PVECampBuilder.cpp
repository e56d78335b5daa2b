#include "battle/dungeon/camp/PVECampBuilder.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/dungeon/objects/WalkingBuffs.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/playback/actions/Actions.h"
#include "battle/run/PveBattleController.h"
#include "engine/Time.h"
#include "features/character/CharacterDataController.h"
#include "features/inventory/BagController.h"
#include "protocol/Bag.h"
#include "protocol/PVECamp.h"
#include "protocol/Units.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/boxes/FadeWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/items/ItemData.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/PreLoader.h"
#include "world/builders/TouchHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/hud/UnitHudPopupComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char *PVE_CAMP_ROOT = "PveCampRoot", *kSitting = "103";
constexpr engine::Color kPulse{1, 0.7f, 0.62f, 1};

PveCampController& Camp() { return Game::Get<PveCampController>(); }
int64_t Self() { return Game::Get<CharacterDataController>().UUID(); }

}  // namespace

void PVECampBuilder::PreLoadRes(PreLoader& preLoader) { preLoader.AddPreLoadRes(EABType::Misc, PVE_CAMP_ROOT); }

void PVECampBuilder::Init(UnitGroup& party, CloseupMgr& closeupMgr) {
    mUnitGroup = &party;
    mPlayback.Init(party, closeupMgr);
    const auto* scenery = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::Misc, PVE_CAMP_ROOT);
    if (!scenery) return Logger::LogErrorFormat("未加载资源 -> {0}", PVE_CAMP_ROOT);
    mCampRootGo = scenery->Instantiate();
    mCampRootGo->SetActive(false);
    mSeats = Utility::GameObj::Find(mCampRootGo, "UnitNode");
}

// ---- Beginning and end of a rest

void PVECampBuilder::Start(float x) {
    if (!mCampRootGo) return;
    mCampRootGo->SetLocalPosition({x, 0, 0});
    mCampRootGo->SetActive(true);
    SitDown();
    ShowPage();
    Listen<PveCampCtrlEvents::SrvNotifyOperEvent>(&PVECampBuilder::OnOper);
    Listen<PveCampCtrlEvents::SrvRspUseSkillResultEvent>(&PVECampBuilder::OnSkillUsed);
    Listen<PveCampWndEvent::SelectSkillEvent>(&PVECampBuilder::OnSelectSkill);
    Listen<FightMainBagWndEvent::SelectItemEvent>(&PVECampBuilder::OnSelectItem);
    Listen<FightingCtrlEvents::BTUnitDeadEvent>(&PVECampBuilder::SitDown);
}

void PVECampBuilder::ShowPage() {
    OnSelectSkill({});
    mPage = OpenWindow("FightMainWnd_PveCamp");
}

// Seats the party around the fire. When a member is gone, the next ones move up.
void PVECampBuilder::SitDown() {
    if (!mSeats || !mCampRootGo->ActiveSelf()) return;
    const auto& seats = mSeats->Children();
    for (int place = 0; place < mUnitGroup->Count() && place < static_cast<int>(seats.size()); ++place) {
        Unit* unit = mUnitGroup->GetUnitByIndex(place);
        unit->Transform()->SetParent(seats[static_cast<size_t>(place)].get(), false);
        unit->SetLocalPostion({});
    }
    mUnitGroup->PlayAnimation(kSitting, true);
}

void PVECampBuilder::Reset() {
    if (!mCampRootGo || !mCampRootGo->ActiveSelf()) return;
    StopListening();
    mTargets.Clear();
    mPlayback.Release();
    for (const auto& unit : mUnitGroup->Units()) unit->Transform()->SetParent(mUnitGroup->RootNodeTrans(), false);
    mCampRootGo->SetActive(false);
    mUnitGroup->PlayAnimation("idle_nat");
    mUnitGroup->AlignTeam();
    if (mPage) mPage->Close();
    Game::WindowsMgr().ShowWindow<FadeWnd>(false, true);
}

void PVECampBuilder::Release() {
    StopListening();
    mPlayback.Release();
    mTargets = {};
    if (mCampRootGo) mCampRootGo->Destroy();
    mUnitGroup = nullptr;
}

// ---- Choices of the player

void PVECampBuilder::Update() {
    mPlayback.Update();
    if (!mCampRootGo || !mCampRootGo->ActiveSelf()) return;
    // Opens the camp's page again when the settlement has closed it and the player went on.
    const bool isPageGone = mPage && !mPage->IsVisible() && !mPage->IsLoading();
    if (isPageGone && !Game::Get<PveBattleController>().IsOver()) ShowPage();
    if (mItemCard && !mItemCard->IsVisible()) {  // the item was used, or put away
        mItemCard = nullptr;
        mTargets.Clear();
    }
    TouchHelper::CheckTouch(
        [this](engine::Vec2 position) {
            if (const Unit* unit = mTargets.Touch(position)) SelectedUnit(*unit);
        },
        [] {});
}

void PVECampBuilder::OnSelectSkill(const PveCampWndEvent::SelectSkillEvent& event) {
    constexpr int kOwnSide = 0;
    mItemCard = nullptr;
    mNextTouch = 0;
    mSkillBase = event.SelectedSkill;
    if (!mSkillBase) return mTargets.Clear();
    const std::vector<int> nobody{0};
    mTargets.Mark(*mUnitGroup, mSkillBase->AimCamp == kOwnSide ? mSkillBase->AimPos.Pos : nobody,
                  static_cast<UnitTargets::ESelf>(mSkillBase->AimOwner), Self(), kPulse);
}

void PVECampBuilder::OnSelectItem(const FightMainBagWndEvent::SelectItemEvent& event) {
    if (!HasProvision(event.SlotIndex)) return;
    mSkillBase = nullptr;
    mNextTouch = 0;
    mSlotIndex = event.SlotIndex;
    mTargets.Mark(*mUnitGroup, {}, UnitTargets::ESelf::Allow, Self(), kPulse);
    const auto* row = Game::Get<BagController>().GetBagItem(Msg::BagTag::Pack, event.SlotIndex)->ItemBase;
    mItemCard = OpenWindow("UseTipsWnd", row->icon, row->name);
}

void PVECampBuilder::SelectedUnit(const Unit& unit) {
    constexpr int kTooTired = 731;
    constexpr double kDoubleTouch = 0.5;  // seconds in which a second touch is ignored
    const double now = engine::Time::UnscaledNow();
    if (now < mNextTouch || !mRequest.CheckReady()) return;
    mNextTouch = now + kDoubleTouch;
    if (!mSkillBase) {
        mRequest.Press([&] { Camp().ReqUseItem(mSlotIndex, unit.UUID()); });
        return;
    }
    const auto& skills = Camp().CampSkillList;
    const auto skill = std::ranges::find(skills, mSkillBase->ID, [](const auto& one) { return one->SkillId; });
    const auto* level =
        skill == skills.end() ? nullptr : SkillAttributeBaseManager::instance().Find(mSkillBase->ID, (*skill)->Level);
    if (level && Camp().ActionPoint < level->campCost) return TipsWnd::ShowText(kTooTired);
    mRequest.Press([&] { Camp().ReqUseSkill(mSkillBase->ID, unit.UUID()); });
}

// ---- Actions of the members

void PVECampBuilder::OnOper(const PveCampCtrlEvents::SrvNotifyOperEvent& event) {
    constexpr int kUsedSkill = 732;
    const auto& notice = *event.Data;
    const Unit* actor = mUnitGroup->GetUnit(notice.Uuid);
    const auto* skill = SkillBaseManager::instance().Find(notice.SkillId);
    if (skill && actor && actor->HudPopupComponent())
        actor->HudPopupComponent()->Popup(EPopupType::UseSkill, 0,
                                          CommonHelper::Format(kUsedSkill, actor->Name(), skill->Name));
    else if (!skill && !notice.ItemOperData)
        Logger::LogErrorFormat("找不到这样的技能ID:{0}", notice.SkillId);
    mPlayback
        .Play(notice.Buffs, notice.PressureBuffs, PVEBuffReporter::EOrder::OneByOne,
              UseOfItem(notice.ItemOperData.get()))
        .Forget();
}

}  // namespace VurHotfixRunTime
