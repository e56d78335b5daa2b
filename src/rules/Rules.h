#pragma once
#include "standard.h"

// What many features decide in the same way, each rule written once. Nothing here opens a window, so the practice
// server keeps what the client promises by calling the same functions.
namespace VurHotfixRunTime::Rules {

// ---- Costs
int64_t CountOwned(int itemId);  // counts all bags, what lies outside them, and money
inline bool IsEnough(int itemId, int64_t needed) { return !itemId || CountOwned(itemId) >= needed; }  // 0: no price

// ---- Equipment
// Whether a class may wear the item. Anyone may wear what names no class, or class 0.
bool FitsClass(int itemId, int unitId);
// Whether this level, or the highest level of the player's earlier lives, is enough to wear the piece.
bool FitsLevel(int itemId, int quality, int level);
bool MayWear(int itemId, int quality);  // whether the player may wear the piece
// Followers wear pieces of every class, but no weapon: they bring their own.
constexpr int kWeaponPart = 1;
bool MayFollowerWear(int itemId, int quality, int level);

// ---- Numbers
// Writes hundredths of a percent: 1299 is "12%", -150 is "-1%".
std::string Percent(int64_t hundredths);
std::string PercentWithTenths(int64_t hundredths);  // writes "12.9%" for 1299
// Writes a share, cut to whole percent: 0.539 is "53%", and only 1 is "100%".
std::string WholePercent(float share);

// ---- Materials that the player gets back, rounded up
int ReturnedByRecovery(int64_t spent);      // when a piece gives up its strengthening
int ReturnedByRecast(int64_t spent);        // when a recast resets the strengthening
int Inherited(int64_t spent, int percent);  // when a follower gives his growth away
// Returns the strengthening level that a new piece inherits from a worn piece with the strengthening level `level`.
int InheritedLevel(int level);

}  // namespace VurHotfixRunTime::Rules
