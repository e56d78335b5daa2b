#include "world/hud/HudInfo.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "rules/UnitAttributeHelper.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "ui/framework/PointerListener.h"
#include "ui/pictures/ImageLoader.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime {

using Type = Msg::EAttributeType;

struct HudInfoBase::BuffItem {
    engine::Ref<engine::Node> RootGo;
    engine::Ref<engine::Image> IconImg;
    Pooled<ImageLoader> IconLoader = ReferencePool::Fetch<ImageLoader>();
    int BuffType = 0;  // type of the buff that the item shows or showed last
};

HudInfoBase::HudInfoBase() = default;
HudInfoBase::~HudInfoBase() = default;

void HudInfoBase::OnSpawn() {
    mIsNew = true;
    mVisible = true;
    PoAttachGoBase::OnSpawn();
}

void HudInfoBase::OnResLoaded() {
    engine::Node* plate = Instance();
    plate->SetParent(CameraHelper::HudInfoCanvasRootGo, false);
    plate->SetLayer(GameLayer::Layer("HUD"), true);
    plate->SetActive(false);  // hidden until its unit has been placed
    mInheritor_Bg = plate->Find("Inheritor_Bg");
    mNameText = plate->Find<engine::Text>(NAME_NODE);
    mHpBar = plate->Find<engine::Slider>(HP_BAR_NODE);
    mPressueBarGo = plate->Find(PRESSUE_BAR_NODE);
    mPressueBar.Init(Utility::GameObj::Find<engine::Image>(mPressueBarGo, PRESSUE_BAR_FILL1),
                     Utility::GameObj::Find<engine::Image>(mPressueBarGo, PRESSUE_BAR_FILL2));
    mLeaderGo = plate->Find(LEADER_NODE);
    mLinkGo = plate->Find(LINK_NODE);
    FindBuffItems(plate->Find(BUFF_NODE));
}

void HudInfoBase::FindBuffItems(engine::Node* buffs) {
    mBuffItemList.clear();
    mCurrentBuffCount = 0;
    if (!buffs) return;
    PointerListener::Get(buffs)->click.Set([this](auto&) { OnBuffBtnClick(); });
    mBuffGT = UIGridTool(buffs, nullptr);
    for (const auto& child : buffs->Children()) {
        auto item = std::make_unique<BuffItem>();
        item->RootGo = child.get();
        item->IconImg = child->Find<engine::Image>(BUFF_ICON_IMAGE);
        child->SetActive(false);
        mBuffItemList.push_back(std::move(item));
    }
}

void HudInfoBase::OnUnspawn() {
    mBuffItemList.clear();  // releases the icons before the plate goes back to the pool
    mCurrentBuffCount = 0;
    mOwner = nullptr;
    PoAttachGoBase::OnUnspawn();
}

void HudInfoBase::InitInfo(Unit* owner) {
    mOwner = owner;
    mCurrentBuffCount = 0;
    SetIsLeader(false);
    DisplayLink(false);
    EnablemHpBar(true);  // a pooled plate may have hidden its bars for another unit
}

void HudInfoBase::Update(float deltaTime) {
    if (!mOwner) return;
    CameraHelper::PlaceOver(Instance(), mOwner->HudButtomNode());
    mUpdateDisplayDelta += deltaTime;
    if (!mIsNew && mUpdateDisplayDelta < UPDATE_DISPLAY_INTERVAL) return;
    mUpdateDisplayDelta = 0;
    UpdateDisplay(mIsNew);
    if (std::exchange(mIsNew, false)) SetVisible(mVisible);
}

void HudInfoBase::UpdateDisplay(bool init) {
    if (mNameText && mNameText->Value() != mOwner->Name()) mNameText->SetText(mOwner->Name());
    const float health = UnitAttributeHelper::AttrRatio(mOwner->UnitAttrib(), Type::Hp, Type::MaxHp);
    if (mHpBar && (init || !Utility::CompareFloatValue(health, mHpBar->Value()))) mHpBar->SetValue(health);
    Utility::GameObj::SetActive(mInheritor_Bg, mOwner->IsTransfer());
    const float pressure = UnitAttributeHelper::AttrRatio(mOwner->UnitAttrib(), Type::Pressure, Type::MaxPressure);
    if (mPressueBarGo && (init || !Utility::CompareFloatValue(pressure, mPressueBar.Value())))
        mPressueBar.SetValue(pressure);
}

void HudInfoBase::SetVisible(bool visible) {
    mVisible = visible;
    Utility::GameObj::SetActive(Instance(), visible && !mIsNew);
}

void HudInfoBase::SetIsLeader(bool isLeader) { Utility::GameObj::SetActive(mLeaderGo, isLeader); }
void HudInfoBase::DisplayLink(bool enable) { Utility::GameObj::SetActive(mLinkGo, enable); }
void HudInfoBase::EnablemHpBar(bool enable) {
    Utility::GameObj::SetActive(mHpBar, enable);
    Utility::GameObj::SetActive(mPressueBarGo, enable);
}
void HudInfoBase::SetNameColor(engine::Color color) {
    if (mNameText) mNameText->color = color;
}

// ---- Icons of buffs

int HudInfoBase::FindBuff(int buffType) const {
    for (int index = 0; index < mCurrentBuffCount; ++index)
        if (mBuffItemList[static_cast<size_t>(index)]->BuffType == buffType) return index;
    return -1;
}

bool HudInfoBase::IsLoaded() const {
    if (!Instance()) Logger::LogErrorFormat("资源没有预加载使用 name = {0}", ResName());
    return Instance();
}

void HudInfoBase::AddBuff(int buffType) {
    if (!IsLoaded()) return;
    const int places = std::min(MAX_BUFF_COUNT, static_cast<int>(mBuffItemList.size()));
    if (mCurrentBuffCount >= places || FindBuff(buffType) >= 0) return;
    const BuffEffectBase* row = BuffEffectBaseManager::instance().Find(buffType);
    if (!row || row->Icon.empty()) return;
    BuffItem& item = *mBuffItemList[static_cast<size_t>(mCurrentBuffCount++)];
    item.BuffType = buffType;
    Utility::GameObj::SetActive(item.RootGo, true);
    item.IconLoader->Load(EIconType::Buff, row->Icon, item.IconImg);
}

void HudInfoBase::RemoveBuff(int buffType) {
    if (!IsLoaded()) return;
    const int index = FindBuff(buffType);
    if (index < 0) return;
    mBuffGT.MoveToLast(index);
    const auto item = mBuffItemList.begin() + index;
    Utility::GameObj::SetActive((*item)->RootGo, false);
    std::rotate(item, item + 1, mBuffItemList.end());
    --mCurrentBuffCount;
}

void HudInfoBase::OnBuffBtnClick() {
    if (mCurrentBuffCount > 0) OpenWindow("BuffTipsWnd", mOwner->BuffComponent());
}

// ---- Name plates of players

void HudInfoPlayer::InitInfo(Unit* owner) {
    HudInfoBase::InitInfo(owner);
    SetNameColor(owner == LocalPlayer::sCurrent ? sNameColorOwner : sNameColorNormal);
}

}  // namespace VurHotfixRunTime
