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

    // Without a row Part and LevelLimit return 0, IsEquip70 false.
    int Part() const;
    int LevelLimit() const;
    bool IsEquip70() const;

private:
    const EquipBaseNew* mEquip = nullptr;
    const DarkGoldenEquipBase* mDarkGolden = nullptr;
    const OrnamentsBase* mOrnament = nullptr;
};

// Returns the strength of a dark-golden piece's special effect at this level, in hundredths of a percent.
float SpecialRate(const ::DarkGoldenEquipBase& row, int level);

}  // namespace VurHotfixRunTime
