#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

class ItemData;
class WindowBase;

namespace Features {
// Shall the new piece take over the strengthening of the worn one? Who closes the question puts nothing on.
inline Provided<void(const std::shared_ptr<ItemData>& worn, const std::shared_ptr<ItemData>& piece,
                     std::function<void(bool isInherit)> answer)>
    AskToInherit = OrPending("EquipMentWnd_Inherit::Show");
}  // namespace Features

// Puts a piece of the main bag on the player or on a follower (features/equipment/PiecePlace.h), or tells the player
// why that cannot be.
void PutOn(const std::shared_ptr<ItemData>& piece, int64_t owner);
// The request alone. False: it did not go out, for an earlier one is under way.
bool ReqPutOn(const ItemData& piece, int64_t owner, bool isInherit);
void TakeOff(const ItemData& piece);
// The smith's page for its kind opens and begins with it; the window in which it was touched closes.
void BringToSmith(const std::shared_ptr<ItemData>& piece, WindowBase* window);

}  // namespace VurHotfixRunTime
