#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"
#include "startup/basics/Dictionary.h"

namespace Msg {
struct TransferEquipItem;
struct TransferInfoItem;
}  // namespace Msg

namespace VurHotfixRunTime {

// The character's lives: those behind him, the equipment they left, and whether the next one can begin.
class TransferController final : public VurHotfixFramework::ControllerBase {
public:
    using Life = std::shared_ptr<const Msg::TransferInfoItem>;
    using EquipItem = std::shared_ptr<const Msg::TransferEquipItem>;
    static constexpr int mEachPageCount = 3;
    static constexpr int64_t kAll = -1;

    void Reset() override;

    int mLimitLv = 0;       // the highest level of this life; beyond it the top grade grows
    int mEquipLimitLv = 0;  // equipment up to it can be worn at any level
    bool mCanTransfer = false;
    bool mIsOffered = false;  // the next one, and the player has not heard of it yet
    void Decline();           // until he logs in again

    // ---- The lives behind him, the newest first
    int GetPageCount() const;
    std::vector<Life> GetTransferInfoByPage(int pageIndex) const;  // from 1

    // ---- What they left
    std::vector<int> EquipClasses() const;  // whose equipment there is; else the last life's class
    void GetEquips(int unitId);             // chooses the class whose equipment is looked at
    EquipItem GetItem(size_t idx) const;    // of that class; none past the end
    int mSelectUnitId = 0;
    std::vector<int64_t> mSelects;  // picked to be taken

    void ReqTransferInfo();
    void ReqTransferEquipInfo();
    // saveLv: the same class again. False while the last answer is due: the player was told.
    bool ReqTransferTrigger(int unitId, bool saveLv);
    void ReqTransferEquipGet(int unitId, int64_t equipId);  // or kAll
    void ReqTransferFight(int taskId);

private:
    struct Replies;
    void SetCanTransfer(bool canTransfer);

    bool mHasDeclined = false;  // the next life, since he logged in
    SendOnce mBeginning{SendOnce::Tells::AtOnce};
    std::vector<Life> mTransferInfo;
    Dictionary<int, std::vector<EquipItem>> mEquipItems;  // by class
};

}  // namespace VurHotfixRunTime
