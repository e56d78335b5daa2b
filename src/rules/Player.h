#pragma once
#include "framework/Provided.h"

struct SkinBase;

// What rules and windows ask about the player. Features, in higher folders, register the answers (Provided.h).
namespace VurHotfixRunTime::Features {

inline Provided<int()> PlayerLevel = OrPending("CharacterDataController::Level");
inline Provided<int()> PlayerTopGrade = OrPending("TopGradeController::Lv");        // 0 below the top grade
inline Provided<int()> PlayerClass = OrPending("CharacterDataController::UnitID");  // the unit of the player's class
inline Provided<const ::SkinBase*()> PlayerSkin = OrPending("CharacterDataController::SkinBase");
inline Provided<bool()> IsTransfer = OrPending("CharacterDataController::IsTransfer");
inline Provided<int()> EquipLimitLv = OrPending("TransferController::mEquipLimitLv");
// Returns how many of an item the player owns.
inline Provided<int64_t(int itemId)> GetArticleNum = OrPending("BagController::GetArticleNum");

}  // namespace VurHotfixRunTime::Features
