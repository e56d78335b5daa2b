#include "world/units/UnitGroup.h"

#include "engine/Time.h"
#include "engine/Tween.h"
#include "framework/Game.h"
#include "framework/Records.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "ui/boxes/TipsWnd.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/units/SortOrder.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitEffectComponent.h"
#include "world/units/UnitHelper.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kTipMemberLeft = 363, kTipMemberDied = 368;
constexpr float kEndlessEffect = 10'000;  // seconds

}  // namespace

UnitGroup::UnitGroup() = default;
UnitGroup::~UnitGroup() { Release(); }

// ---- Beginning and end of a group

void UnitGroup::Init(const std::vector<UnitData>& unitDatas, engine::Node* rootNode, int LRFlag, bool isCustom,
                     EUnitTypeFlag type) {
    SetRecords(unitDatas);
    mIsOwnerTeam = false;
    mLRFlag = LRFlag;
    mRootNodeTrans = rootNode;
    mIsCustom = isCustom;
    mCustomType = type;
    Logger::Log("UnitGroup Init!");
    for (const auto& data : mUnitDatas) {
        Logger::LogFormat("Add Unit UUID -> {0}", data->Uuid);
        CreateUnit(*data);
    }
    SortAndRegroup();
    AlignTeam();
}

void UnitGroup::SetRecords(const std::vector<UnitData>& unitDatas) {
    mUnitDatas.clear();
    for (const auto& data : unitDatas) {
        if (!data) continue;
        OriginalPos[data->Uuid] = static_cast<int>(mUnitDatas.size());
        mUnitDatas.push_back(data);
    }
}

void UnitGroup::Update(float) { mTimer.Update(); }

void UnitGroup::Release() {
    mUnitQueue.clear();
    for (const auto& [uuid, unit] : std::exchange(mUUID2Unit, {})) unit->Dispose();
    OriginalPos.clear();
    mUnitDatas.clear();
    mRootNodeTrans = nullptr;
    mOwner = nullptr;
    mAlignment.Clear();
    mAlignFinishHandles.clear();
    mTimer.Clear();
}

// ---- Making units

std::shared_ptr<Unit> UnitGroup::MakeUnit(const Msg::BattleUnitData& data) {
    const uint32_t id = mIsCustom ? data.UnitId : Unit::PutSkinID(data.UnitId, data.SkinId);
    if (!UnitHelper::IsOwn(data.Uuid))
        return mIsCustom ? UnitHelper::CreateUnitByIDForType(id, data.Uuid, 1, mCustomType)
                         : UnitHelper::CreateUnitByID(id, data.Uuid);
    mIsOwnerTeam = true;
    const auto owner = EntityFactory::Create<LocalPlayer>(data.Uuid, id);
    owner->PlayAnimation("idle_nat", false);
    mOwner = owner.get();
    return owner;
}

Unit* UnitGroup::CreateUnit(const Msg::BattleUnitData& data) {
    const auto unit = MakeUnit(data);
    if (!unit) return nullptr;
    const Msg::NorAttr* life = data.NorAttr.get();
    unit->InitAttribute(data.Name, static_cast<int>(data.Level), data.UnitAttr.get(),
                        life ? static_cast<int>(life->TopGrade) : 0, life && life->TransferCount != 0);
    unit->SetFlipX(mLRFlag > 0);
    unit->SetOrder(SortOrder::SortOrder_Unit + data.AlignIdx);
    unit->Transform()->SetParent(mRootNodeTrans, false);
    mUUID2Unit[data.Uuid] = unit;
    AddBuffs(*unit, data);
    for (const auto& pet : data.PetData)
        if (pet && !pet->IsNull) unit->AddPet(*pet);
    if (auto* plate = unit->HudInfoComponent()) {
        plate->SetIsLeader(data.LeaderFlag != 0);
        if (mHidesHealth) plate->EnablemHpBar(false);
    }
    return unit.get();
}

void UnitGroup::HideHealth() {
    mHidesHealth = true;
    for (const auto& unit : mUnitQueue)
        if (auto* plate = unit->HudInfoComponent()) plate->EnablemHpBar(false);
}

void UnitGroup::AddBuffs(Unit& unit, const Msg::BattleUnitData& data) const {
    auto* buffs = unit.GetComponent<UnitBuffComponent>();
    auto* effects = unit.GetComponent<UnitEffectComponent>();
    for (const auto& buff : data.Buffer) {
        if (!buff) continue;
        buffs->AddBuff(buff->BufferUUID, buff->BufferId, buff->ResultType, buff->Count, buff->Datas, 0);
        const BuffEffectBase* row = mIsCustom ? nullptr : BuffEffectBaseManager::instance().Find(buff->ResultType);
        if (!row || row->KeepEffect.EffectName.empty() || buffs->IsExistBuffKeepEffect(row->Type)) continue;
        const auto& effect = row->KeepEffect;
        buffs->AddBuffKeepEffect(row->Type, effects->PlayEffect(effect.EffectName, kEndlessEffect,
                                                                static_cast<float>(effect.OffsetX) * 0.01f,
                                                                static_cast<float>(effect.offsetY) * 0.01f));
    }
}

// ---- Members of the group

void UnitGroup::SortAndRegroup() {
    mUnitQueue.clear();
    for (const auto& data : mUnitDatas)
        if (const auto unit = mUUID2Unit.find(data->Uuid); unit != mUUID2Unit.end()) mUnitQueue.push_back(unit->second);
}

Unit* UnitGroup::Join(const UnitData& unitData) {
    const auto bySlot = [this](const UnitData& a, const UnitData& b) {
        return OriginalPos[a->Uuid] < OriginalPos[b->Uuid];
    };
    OriginalPos.try_emplace(unitData->Uuid, static_cast<int>(mUnitDatas.size()));
    Records::Put(mUnitDatas, &Msg::BattleUnitData::Uuid, unitData);  // a new line-up may already name him
    std::ranges::stable_sort(mUnitDatas, bySlot);
    Unit* unit = CreateUnit(*unitData);
    SortAndRegroup();
    return unit;
}

Unit* UnitGroup::AddUnit(const UnitData& unitData) {
    if (!unitData) return nullptr;
    Unit* unit = Join(unitData);
    AlignTeam();
    return unit;
}

Unit* UnitGroup::AddUnitEx(const UnitData& unitData) {
    if (!unitData) return nullptr;
    Unit* added = Join(unitData);
    for (const auto& unit : mUnitQueue) unit->SetOrder(OriginalPos[unit->UUID()] + SortOrder::SortOrder_Unit);
    if (added) FadeIn(unitData->Uuid);
    return added;
}

// Brightens a unit from black to normal, unless other code colours it meanwhile.
void UnitGroup::FadeIn(int64_t uuid) {
    static int last = 0;
    const auto grey = [](float light) { return engine::Color{light, light, light, 1}; };
    if (Unit* unit = GetUnit(uuid)) unit->SetColor(grey(0));
    mTimer.AddTimer(0, ++last, [this, uuid, grey, light = 0.0f](int number) mutable {
        Unit* unit = GetUnit(uuid);
        if (!unit || unit->Color() != grey(light)) return mTimer.RemoveTimer(number);
        light = std::min(light + engine::Time::Delta(), 1.0f);
        unit->SetColor(grey(light));
        if (light >= 1) mTimer.RemoveTimer(number);
    });
}

Unit* UnitGroup::RemoveUnit(int64_t uuid, bool deadTip, bool useOldPos) {
    if (useOldPos)
        for (int index = 0; index < Count(); ++index)
            SetOriginalPos(mUnitQueue[static_cast<size_t>(index)]->UUID(), index);
    const auto record = std::ranges::find(mUnitDatas, uuid, [](const auto& data) { return data->Uuid; });
    if (record != mUnitDatas.end()) mUnitDatas.erase(record);
    const auto found = mUUID2Unit.find(uuid);
    if (found == mUUID2Unit.end()) return nullptr;
    const auto unit = found->second;
    mUUID2Unit.erase(found);
    std::erase(mUnitQueue, unit);
    if (mOwner == unit.get()) mOwner = nullptr;
    if (mIsOwnerTeam && deadTip) TipsWnd::ShowText(kTipMemberDied, unit->Name());
    unit->SetDead();
    unit->Dispose();
    return unit.get();
}

// Applies a change of members. The message names only those who came or left; for a new formation it names everybody.
void UnitGroup::ModifyMembers(const Msg::L2C_NoticeUpdateMembers* data) {
    if (!data) return;
    using UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;
    switch (data->UpdateType) {
        case UpdateType::MemberAdd:
            for (const auto& member : data->Data) {
                if (!member || IsExistUnit(member->Uuid)) continue;
                if (!GetBattleUnitData(member->Uuid)) OriginalPos.erase(member->Uuid);  // he may have left before
                Join(member);
            }
            break;
        case UpdateType::LeaderChange:
            for (const auto& unit : mUnitQueue)
                if (auto* plate = unit->HudInfoComponent()) plate->SetIsLeader(unit->UUID() == data->LeaderId);
            break;
        case UpdateType::MemberRemove:
            for (const auto& member : data->Data) {
                if (!member) continue;
                if (const Unit* unit = GetUnit(member->Uuid)) TipsWnd::ShowText(kTipMemberLeft, unit->Name());
                RemoveUnit(member->Uuid);
            }
            break;
        case UpdateType::MemberDead:  // the unit stays until its death was shown
            for (const auto& member : data->Data)
                if (member) std::erase_if(mUnitDatas, [&](const auto& one) { return one->Uuid == member->Uuid; });
            break;
        case UpdateType::MemberFormation: return LineUp(data->Data);
        case UpdateType::MemberFixed: break;
    }
    AlignTeam();
}

Unit* UnitGroup::GetUnit(int64_t uuid) const {
    const auto found = mUUID2Unit.find(uuid);
    return found == mUUID2Unit.end() ? nullptr : found->second.get();
}

Unit* UnitGroup::GetUnitByIndex(int index) const {
    return index >= 0 && index < Count() ? mUnitQueue[static_cast<size_t>(index)].get() : nullptr;
}

UnitGroup::UnitData UnitGroup::GetBattleUnitData(int64_t uuid) const {
    const auto found = std::ranges::find(mUnitDatas, uuid, [](const auto& data) { return data->Uuid; });
    return found == mUnitDatas.end() ? nullptr : *found;
}

// ---- Places in the row

void UnitGroup::LineUp(const std::vector<UnitData>& unitDatas) {
    OriginalPos.clear();
    SetRecords(unitDatas);
    for (const auto& unit : std::vector(mUnitQueue))
        if (!GetBattleUnitData(unit->UUID())) RemoveUnit(unit->UUID());
    SortAndRegroup();
    AlignTeam();
}

// Returns the units' places. The player's own team begins at the anchor, other rows half a body away from it.
std::vector<engine::Vec2> UnitGroup::Places() const {
    std::vector<engine::Vec2> places;
    const auto side = static_cast<float>(mLRFlag);
    engine::Vec2 at = mPosition;
    for (const auto& unit : mUnitQueue) {
        const float half = unit->Bounding().x * 0.5f * side;
        if (!places.empty() || !mIsOwnerTeam) at.x += half;
        places.push_back(at);
        at = at + ALIGN_OFFSET * side;
        at.x += half;
    }
    return places;
}

// Moves the units into their row. A call takes over from an earlier one under way; the handlers of both run at the end.
void UnitGroup::AlignTeam(bool tween, std::function<void()> tweenFinishHandle) {
    if (tweenFinishHandle) mAlignFinishHandles.push_back(std::move(tweenFinishHandle));
    mAlignment.Clear();
    bool isMoving = false;
    const auto places = Places();
    for (size_t index = 0; index < places.size(); ++index) {
        const auto& unit = mUnitQueue[index];
        const engine::Vec3 place{places[index].x, places[index].y, 0};
        const bool isElsewhere = mRootNodeTrans && unit->Transform()->Parent() != mRootNodeTrans;
        if (isElsewhere) continue;  // the unit sits by the fire, or stands in a close view
        if (mOwner) Logger::LogFormat("AlignTeam tmpPos.x = {0}", place.x);
        engine::KillTweens(unit->Transform());
        if (!tween || Utility::CompareFloatValue(unit->Position().x, place.x)) {
            unit->SetLocalPostion(place);
            continue;
        }
        isMoving = true;
        engine::MoveLocal(unit->Transform(), place, ALIGN_TEAM_DURATION).SetEase(engine::Ease::OutBack);
    }
    if (isMoving)
        mAlignment.Run(WaitForRow());
    else
        OnAligned();
}

// Waits as long as the move takes, not for the units: other code may take a unit out of the row meanwhile.
engine::Task<> UnitGroup::WaitForRow() {
    co_await engine::GameSeconds(ALIGN_TEAM_DURATION);
    OnAligned();
}

void UnitGroup::OnAligned() {
    for (const auto& handle : std::exchange(mAlignFinishHandles, {})) handle();
}

engine::Vec2 UnitGroup::GetUnitPos(int64_t uuid) const {
    const auto places = Places();
    for (size_t index = 0; index < places.size(); ++index)
        if (mUnitQueue[index]->UUID() == uuid) return places[index];
    return {};
}

engine::Vec3 UnitGroup::HeadUnitPos() const { return FirstUnit() ? FirstUnit()->Position() : engine::Vec3{}; }
engine::Vec3 UnitGroup::TailUnitPos() const { return LastUnit() ? LastUnit()->Position() : engine::Vec3{}; }

void UnitGroup::PlayAnimation(const std::string& animationName, bool isAction, float timeScale) {
    for (const auto& unit : mUnitQueue) unit->PlayAnimation(animationName, isAction, timeScale);
}

}  // namespace VurHotfixRunTime
