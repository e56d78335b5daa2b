#pragma once
#include "engine/Math.h"
#include "engine/Node.h"
#include "engine/Task.h"
#include "startup/basics/TimeManager.h"
#include "world/units/UnitTypes.h"

namespace Msg {
struct BattleUnitData;
struct L2C_NoticeUpdateMembers;
}  // namespace Msg

namespace VurHotfixRunTime {

class LocalPlayer;
class Unit;

// One side of a scene or a fight: the records that the server sent and a unit for each, in a row from an anchor to one
// side of the screen. The scene's builder updates the group and releases it.
class UnitGroup {
public:
    static constexpr engine::Vec2 ALIGN_OFFSET{0.2f, 0};  // gap between neighbours
    static constexpr float ALIGN_TEAM_DURATION = 0.5f;
    using UnitData = std::shared_ptr<Msg::BattleUnitData>;

    UnitGroup();
    ~UnitGroup();

    // Creates a unit for each record. LRFlag is the direction of the row; 1 also mirrors the units. A custom group
    // takes its kind of units from the caller, not from the table.
    void Init(const std::vector<UnitData>& unitDatas, engine::Node* rootNode, int LRFlag = -1, bool isCustom = false,
              EUnitTypeFlag type = EUnitTypeFlag::Monster);
    void Update(float deltaTime);
    void Release();
    void HideHealth();  // hides health and pressure bars, also of later units

    // ---- Members of the group. The functions return null if the unit isn't in the group.
    Unit* AddUnit(const UnitData& unitData);
    Unit* AddUnitEx(const UnitData& unitData);  // the new unit fades in; the other units stay where they are
    // Removes a unit; deadTip: tells the player, if it was in his team. The returned unit may already be destroyed.
    Unit* RemoveUnit(int64_t uuid, bool deadTip = false, bool useOldPos = false);
    void ModifyMembers(const Msg::L2C_NoticeUpdateMembers* data);

    Unit* GetUnit(int64_t uuid) const;
    bool IsExistUnit(int64_t uuid) const { return GetUnit(uuid) != nullptr; }
    Unit* GetUnitByIndex(int index) const;
    UnitData GetBattleUnitData(int64_t uuid) const;
    const std::vector<UnitData>& UnitDatas() const { return mUnitDatas; }
    const std::vector<std::shared_ptr<Unit>>& Units() const { return mUnitQueue; }
    Unit* FirstUnit() const { return GetUnitByIndex(0); }
    Unit* LastUnit() const { return GetUnitByIndex(Count() - 1); }
    int Count() const { return static_cast<int>(mUnitQueue.size()); }
    LocalPlayer* Owner() const { return mOwner; }  // the player's own unit; null if it isn't in the group

    // ---- Places in the row
    engine::Node* RootNodeTrans() const { return mRootNodeTrans; }
    engine::Vec2 Position() const { return mPosition; }
    void SetPosition(engine::Vec2 anchor) { mPosition = anchor; }  // the units follow with the next AlignTeam
    void AlignTeam(bool tween = false, std::function<void()> tweenFinishHandle = {});
    void LineUp(const std::vector<UnitData>& unitDatas);  // sets the order of the units; those not in the list leave
    void SetOriginalPos(int64_t uuid, int index) { OriginalPos[uuid] = index; }
    engine::Vec2 GetUnitPos(int64_t uuid) const;  // the place where AlignTeam puts the unit
    engine::Vec3 HeadUnitPos() const;
    engine::Vec3 TailUnitPos() const;

    void PlayAnimation(const std::string& animationName, bool isAction = false, float timeScale = 1);

private:
    void SetRecords(const std::vector<UnitData>& unitDatas);
    Unit* CreateUnit(const Msg::BattleUnitData& data);
    std::shared_ptr<Unit> MakeUnit(const Msg::BattleUnitData& data);
    void AddBuffs(Unit& unit, const Msg::BattleUnitData& data) const;
    void SortAndRegroup();
    Unit* Join(const UnitData& unitData);
    void FadeIn(int64_t uuid);
    std::vector<engine::Vec2> Places() const;
    engine::Task<> WaitForRow();
    void OnAligned();

    engine::Ref<engine::Node> mRootNodeTrans;
    std::vector<UnitData> mUnitDatas;
    std::unordered_map<int64_t, std::shared_ptr<Unit>> mUUID2Unit;
    std::vector<std::shared_ptr<Unit>> mUnitQueue;  // units in the order of the row
    LocalPlayer* mOwner = nullptr;
    int mLRFlag = -1;
    engine::Vec2 mPosition;
    bool mIsOwnerTeam = false, mIsCustom = false, mHidesHealth = false;
    EUnitTypeFlag mCustomType = EUnitTypeFlag::Monster;
    std::unordered_map<int64_t, int> OriginalPos;  // place of each member in the row, from 0
    std::vector<std::function<void()>> mAlignFinishHandles;
    TimeManager::TimerSpawnHelp mTimer;
    engine::TaskScope mAlignment;
};

}  // namespace VurHotfixRunTime
