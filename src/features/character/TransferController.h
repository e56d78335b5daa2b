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

// The character's lives: his past ones, the equipment that they left, and whether the next one can begin.
class TransferController final : public VurHotfixFramework::ControllerBase {
public:
    using Life = std::shared_ptr<const Msg::TransferInfoItem>;
    using EquipItem = std::shared_ptr<const Msg::TransferEquipItem>;
    static constexpr int mEachPageCount = 3;
    static constexpr int64_t kAll = -1;

    void Reset() override;

    int mLimitLv = 0;       // the highest level of this life; beyond it the top grade grows
    int mEquipLimitLv = 0;  // equipment up to this level can be worn at any level
    bool mCanTransfer = false;
    bool mIsOffered = false;  // whether the next life still has to be offered to the player
    void Decline();           // refuses the next life until the next login

    // ---- Past lives, the newest first
    int GetPageCount() const;
    std::vector<Life> GetTransferInfoByPage(int pageIndex) const;  // the first page is 1

    // ---- The equipment that past lives left
    std::vector<int> EquipClasses() const;  // classes that left equipment; if none, the last life's class
    void GetEquips(int unitId);             // chooses the class whose equipment is looked at
    EquipItem GetItem(size_t idx) const;    // a piece of the chosen class; null past the end
    int mSelectUnitId = 0;
    std::vector<int64_t> mSelects;  // pieces that the player picked to take

    void ReqTransferInfo();
    void ReqTransferEquipInfo();
    // Begins the next life; saveLv keeps class and level. Returns false, and tells the player, while an answer is due.
    bool ReqTransferTrigger(int unitId, bool saveLv);
    void ReqTransferEquipGet(int unitId, int64_t equipId);  // equipId: one piece, or kAll
    void ReqTransferFight(int taskId);

private:
    struct Replies;
    void SetCanTransfer(bool canTransfer);

    bool mHasDeclined = false;  // the player refused the next life since the last login
    SendOnce mBeginning{SendOnce::Tells::AtOnce};
    std::vector<Life> mTransferInfo;
    Dictionary<int, std::vector<EquipItem>> mEquipItems;  // what past lives left, by class
};

}  // namespace VurHotfixRunTime
