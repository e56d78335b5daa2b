#pragma once
#include "standard.h"

struct DarkGoldenEquipBase;
struct EquipBaseNew;
struct OrnamentsBase;

namespace VurHotfixRunTime {

// The row of a piece of equipment, which stands in one of three tables.
//
//   if (const auto row = EquipRow::Find(item->ID(), item->Quality)) Show(row.LevelLimit());
class EquipRow {
public:
    static EquipRow Find(int itemId, int quality);
    explicit operator bool() const { return mEquip || mDarkGolden || mOrnament; }

    const EquipBaseNew* Equip() const { return mEquip; }
    const DarkGoldenEquipBase* DarkGolden() const { return mDarkGolden; }
    const OrnamentsBase* Ornament() const { return mOrnament; }

    // 0 without a row.
    int Part() const;
    int LevelLimit() const;
    bool IsEquip70() const;

private:
    const EquipBaseNew* mEquip = nullptr;
    const DarkGoldenEquipBase* mDarkGolden = nullptr;
    const OrnamentsBase* mOrnament = nullptr;
};

// How strongly a dark-golden piece of this level does in fights what its text says, in hundredths of a percent.
float SpecialRate(const ::DarkGoldenEquipBase& row, int level);

}  // namespace VurHotfixRunTime
