#pragma once
#include "features/equipment/tips/EquipTips.h"
#include "ui/framework/WindowBase.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

// Compares a piece from the bag with what the player and the followers who fight beside him wear in its place, and puts
// it on one of them.
class ComparisonWnd final : public WindowBase {
public:
    static bool CanCompare(const ItemData& piece);  // false for weapons and ornaments, which are not compared
    void InitData(std::shared_ptr<ItemData> piece) { mPiece = std::move(piece); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    struct Row {
        UnitItem unit;
        ItemBox worn;
    };
    void OnChange();
    void Refresh();
    void ShowOwner(engine::Node* node, int64_t owner);
    void ShowWorn(engine::Node* cell, int64_t owner);

    std::shared_ptr<ItemData> mPiece;
    EquipTips mTips;
    Rows mOwners;
    std::map<engine::Node*, std::unique_ptr<Row>> mRows;
};

}  // namespace VurHotfixRunTime
