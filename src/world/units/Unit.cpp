#include "world/units/Unit.h"

#include "engine/ui/TextLayout.h"
#include "engine/world/SpriteRenderer.h"
#include "framework/assets/ResourcesManager.h"
#include "rules/UnitAttributeHelper.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"
#include "world/builders/GameDefine.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/hud/UnitHudPopupComponent.h"
#include "world/units/DieAnimation.h"
#include "world/units/PetAnimationComponent.h"
#include "world/units/SortOrder.h"
#include "world/units/UnitAnimationComponent.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitEffectComponent.h"
#include "world/units/UnitEvents.h"
#include "world/units/UnitHelper.h"
#include "world/units/UnitMoveComponent.h"

namespace VurHotfixRunTime {

Unit::Unit() : mUnitAttrib(std::make_shared<Msg::UnitAttr>()) {}

std::string Unit::GetBundleName(uint32_t id) {
    const std::string name = std::to_string(GetUnitID(id));
    return SkinID(id) ? name + "_" + std::to_string(SkinID(id)) : name;
}

// ---- Beginning and end of a unit

void Unit::InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) {
    mUUID = uuid;
    mIsUiUnit = isUiUnit;
    mUnitID = GetUnitID(unitID);
    mSkinID = unitID;
    mUnitBase = UnitBaseManager::instance().Find(mUnitID);
    if (mUnitBase)
        mBounding =
            engine::Vec2{static_cast<float>(mUnitBase->BoundingX), static_cast<float>(mUnitBase->BoundingY)} * 0.01f;
    else
        Logger::LogErrorFormat("找不到unitbase id -> {0}", mUnitID);

    const std::string name = GetBundleName(unitID);
    mRoot = engine::Node::Create(name);
    SetOrder(isUiUnit ? SortOrder::SortOrder_Unit_UI : SortOrder::SortOrder_Unit);
    LoadModel(name);
    AddComponents();
}

void Unit::LoadModel(const std::string& name) {
    mModelBundle = HeldBundle(EABType::Unit, name);
    const auto* model = mModelBundle.Asset<engine::TemplateAsset>();
    if (!model || !model->Root()) return;
    mModel = model->Instantiate(mRoot);
    mAnimationNode = mRoot->Find("animation");
    mActionNode = mRoot->Find("actions");
    mHudNode = mRoot->Find("hudNode");
    mHudButtomNode = mRoot->Find("buttom");
    mHudTopNode = mRoot->Find("top");
    mEffectNode = mRoot->Find("effectNode");
    if (!mActionNode) return;
    for (const auto& child : mActionNode->Children()) {
        child->SetActive(false);
        const engine::Node* picture = child->Child(0);
        mActions.push_back({child->Name(), child.get(), picture ? picture->Get<engine::SpriteRenderer>() : nullptr});
    }
}

void Unit::AddComponents() {
    if (UnitType() != EUnitType::Corpse) AddComponent<UnitAnimationComponent>();
    if (mIsUiUnit) return;
    AddComponent<UnitMoveComponent>(this);
    AddComponent<UnitHudPopupComponent>(this);
    AddComponent<UnitHudFlagComponent>(this);
    AddComponent<UnitEffectComponent>(this);
    AddComponent<UnitBuffComponent>(this);
}

void Unit::AddHudInfoComponent(EHudInfoType type) { AddComponent<UnitHudInfoComponent>(this, type); }

UnitAnimationComponent* Unit::AnimationComponent() const { return GetComponent<UnitAnimationComponent>(); }
UnitMoveComponent* Unit::MoveComponent() const { return GetComponent<UnitMoveComponent>(); }
UnitHudFlagComponent* Unit::HudFlagComponent() const { return GetComponent<UnitHudFlagComponent>(); }
UnitHudInfoComponent* Unit::HudInfoComponent() const { return GetComponent<UnitHudInfoComponent>(); }
UnitHudPopupComponent* Unit::HudPopupComponent() const { return GetComponent<UnitHudPopupComponent>(); }
UnitEffectComponent* Unit::EffectComponent() const { return GetComponent<UnitEffectComponent>(); }
UnitBuffComponent* Unit::BuffComponent() const { return GetComponent<UnitBuffComponent>(); }

void Unit::InitAttribute(const std::string& name, int level, const Msg::UnitAttr* unitAttr, int topGrade,
                         bool isTransfer) {
    mName = engine::PlainWords(name);  // players choose their names: shows tags in them as plain text
    if (mName.empty() && mUnitBase) mName = mUnitBase->Name;
    mLevel = level;
    mTopGrade = topGrade;
    mIsTransfer = isTransfer;
    UnitAttributeHelper::Assignment(*mUnitAttrib, unitAttr);
}

void Unit::SetDead() {
    mIsDead = true;
    SetVisible(false);
    Game::EventMgr().FireNow(UnitEvents::DeadEvent{this});
}

void Unit::Dispose() {
    if (IsDispose()) return;
    Entity::Dispose();
    if (mRoot) mRoot->Destroy();
    mModelBundle.Release();
}

EUnitType Unit::UnitType() const { return mUnitBase ? static_cast<EUnitType>(mUnitBase->Type) : EUnitType::Invalid; }

// ---- The unit's attributes

void Unit::AlterAttributeValue(const Msg::AlterValue* alterValue) {
    if (!alterValue) return;
    for (const auto& attrData : alterValue->AttriDatas) AlterOneAttrValue(attrData.get());
}

void Unit::AlterOneAttrValue(const Msg::AttriData* attrData) {
    if (!attrData) return;
    const auto last = static_cast<int32_t>(UnitAttributeHelper::GetAttrib(*mUnitAttrib, attrData->AttriType));
    if (last == attrData->Value) return;
    UnitAttributeHelper::SetAttrib(*mUnitAttrib, attrData->AttriType, static_cast<uint32_t>(attrData->Value));
    const bool isOwner = UnitHelper::IsOwn(mUUID);
    Game::EventMgr().FireNow(UnitEvents::AlterAttribute{mUUID, isOwner, attrData->AttriType, last, attrData->Value});
}

// ---- The unit's looks

void Unit::SetOrder(int order) {
    mOrder = order;
    if (auto* skeleton = AnimationComponent()) skeleton->SetOrder(order);
    if (auto* pets = GetComponent<PetAnimationComponent>()) pets->SetOrder(order);
    for (const Action& action : mActions)
        if (action.picture) action.picture->sortingOrder = order;
}

void Unit::SetFlipX(bool flip) {
    mFlipX = flip;
    if (auto* skeleton = AnimationComponent()) skeleton->SetFlipX(flip);
    for (const Action& action : mActions) {
        if (!action.node || !flip) continue;
        engine::Vec3 scale = action.node->LocalScale();
        scale.x = -scale.x;
        action.node->SetLocalScale(scale);
    }
}

void Unit::SetColor(engine::Color color) {
    mColor = color;
    if (mIsShowStaticAction) {
        if (mCurrActionSpr) mCurrActionSpr->color = color;
    } else if (auto* skeleton = AnimationComponent()) {
        skeleton->SetColor(color);
    }
}

void Unit::SetVisible(bool visible) {
    mVisible = visible;
    Utility::GameObj::SetActive(mRoot, visible);
    if (auto* plate = HudInfoComponent()) plate->SetVisible(visible);
    if (auto* pets = GetComponent<PetAnimationComponent>()) pets->SetVisible(visible);
}

const Unit::Action* Unit::FindAction(const std::string& name) const {
    const auto found = std::ranges::find(mActions, name, &Action::name);
    return found == mActions.end() ? nullptr : &*found;
}

engine::Node* Unit::GetActionGo(const std::string& actionName) const {
    const Action* action = FindAction(actionName);
    return action ? action->node.get() : nullptr;
}

void Unit::PlayAnimation(const std::string& animationName, bool isAction, float timeScale) {
    mIsShowStaticAction = isAction;
    Utility::GameObj::SetActive(mAnimationNode, !isAction);
    Utility::GameObj::SetActive(mActionNode, isAction);
    if (!isAction) {
        if (auto* skeleton = AnimationComponent())
            skeleton->PlayAnimation(animationName, true, static_cast<int>(timeScale) == 1);
        return SetColor(mColor);
    }
    Utility::GameObj::SetActive(mCurrActionGO, false);
    const Action* action = FindAction(animationName);
    mCurrActionGO = action ? action->node : nullptr;
    mCurrActionSpr = action ? action->picture : nullptr;
    Utility::GameObj::SetActive(mCurrActionGO, true);
    SetColor(mColor);
}

void Unit::PlayAmAnimation(const std::string& animationName, bool play) {
    if (!mArticuloMortisAnimation && mRoot) {
        mArticuloMortisAnimation = mRoot->Add<DieAnimation>();
        mArticuloMortisAnimation->Init(AnimationComponent());
    }
    if (mArticuloMortisAnimation) mArticuloMortisAnimation->Play(animationName, play);
}

void Unit::AddPet(const Msg::BattlePetData& petData) {
    auto* pets = GetComponent<PetAnimationComponent>();
    if (!pets) pets = AddComponent<PetAnimationComponent>(this);
    pets->AddPet(petData);
}

// ---- The unit's place

void Unit::SetLocalPostion(engine::Vec3 position) {
    if (mRoot) mRoot->SetLocalPosition(position);
}

void Unit::SetLocalPositionX(float x) {
    const engine::Vec3 position = Position();
    SetLocalPostion({x, position.y, position.z});
}

}  // namespace VurHotfixRunTime
