#include "features/equipment/PutOn.h"

#include "features/equipment/EquipController.h"
#include "features/followers/RetinueController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/CellsInQuestion.h"
#include "protocol/Bag.h"
#include "rules/Player.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/items/ItemData.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

namespace {

constexpr int kPlayerTooYoung = 481, kFollowerTooYoung = 29, kNotNow = 543;  // ids of texts

// Returns the id of the text that tells why the piece cannot be put on; 0 if it can.
int WhyForbidden(const ItemData& piece, int64_t owner) {
    const auto place = PlaceOf(piece);
    if (!place || place->bagTag != BagTag::Box) return kNotNow;
    if (owner == EquipOwner::kPlayer)  // checks only the level: the server checks the class
        return Rules::FitsLevel(piece.ID(), piece.Quality, Features::PlayerLevel()) ? 0 : kPlayerTooYoung;
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(owner);
    if (!follower) return kNotNow;
    return Rules::MayFollowerWear(piece.ID(), piece.Quality, follower->LV()) ? 0 : kFollowerTooYoung;
}

}  // namespace

bool ReqPutOn(const ItemData& piece, int64_t owner, bool isInherit) {
    return owner == EquipOwner::kPlayer
               ? Game::Get<BagController>().ReqBagTakeOnEquip(piece.Index, isInherit)
               : Game::Get<RetinueController>().ReqRetinueTakeOnEquip(owner, piece.Index, isInherit);
}

void PutOn(const std::shared_ptr<ItemData>& piece, int64_t owner) {
    const auto putOn = [=](bool isInherit) {
        const int text = WhyForbidden(*piece, owner);
        text ? TipsWnd::ShowText(text) : void(ReqPutOn(*piece, owner, isInherit));
    };
    const auto worn = WornPiece(owner, piece->Part);
    const bool isInheritable = worn && worn->StrengthenLevel >= 1 && piece->StrengthenLevel < 1;
    if (!isInheritable || WhyForbidden(*piece, owner)) return putOn(false);
    if (CellsInQuestion::CheckFree({*PlaceOf(*piece)})) Features::AskToInherit(worn, piece, putOn);
}

void TakeOff(const ItemData& piece) {
    const auto place = PlaceOf(piece);
    if (!place) return;
    if (place->rid)
        Game::Get<RetinueController>().ReqRetinueTakeOffEquip(place->rid, place->index);
    else if (place->bagTag == BagTag::Equipbar)
        Game::Get<BagController>().ReqBagTakeOffEquip(place->index);
}

void BringToSmith(const std::shared_ptr<ItemData>& piece, WindowBase* window) {
    Game::Get<EquipController>().SetBrought(piece);
    JumpWndHelper::JumpWnd(piece->ItemBase->turnWnd.Index, window);
}

}  // namespace VurHotfixRunTime
