#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

class ItemData;
class WindowBase;

namespace Features {
// Asks whether the new piece takes over the strengthening of the worn one. Closing the question puts nothing on.
inline Provided<void(const std::shared_ptr<ItemData>& worn, const std::shared_ptr<ItemData>& piece,
                     std::function<void(bool isInherit)> answer)>
    AskToInherit = OrPending("EquipMentWnd_Inherit::Show");
}  // namespace Features

// Puts a piece of the main bag on the player or on a follower (features/equipment/PiecePlace.h), or tells the player
// why that cannot be.
void PutOn(const std::shared_ptr<ItemData>& piece, int64_t owner);
// Requests to put the piece on, without checks. Returns false if an earlier request prevents it.
bool ReqPutOn(const ItemData& piece, int64_t owner, bool isInherit);
void TakeOff(const ItemData& piece);
// Opens the smith's page for this kind of piece, which begins with the piece, and closes the given window.
void BringToSmith(const std::shared_ptr<ItemData>& piece, WindowBase* window);

}  // namespace VurHotfixRunTime
