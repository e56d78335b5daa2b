// Module 8: what the character wears.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "practice/Tasks.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRole.h"

namespace practice {

namespace {

using Msg::BagTag;

// Swaps by body part: the worn piece whose part equals that of the piece in the box gives way to
// it. With nothing worn there, slot goes into PutOn as null, and PutOn has to fill it, because
// slot->Item is worn afterwards.
const On<C2L_BagTakeOnEquip, C2L_RspBagUpdateCommand> sTakeOn([](Player& player,
                                                                 const Msg::C2L_BagTakeOnEquip& request) {
    const int part = FitOf(*Need(Bag(player, BagTag::Box).At(request.SrcIdx)).Item).part;
    Bag worn(player, BagTag::Equipbar);
    const auto same =
        std::ranges::find_if(worn.Cells(), [part](const auto& slot) { return FitOf(*slot->Item).part == part; });
    Bag::Slot slot = same == worn.Cells().end() ? nullptr : *same;
    // Noted before PutOn, which may make slot point to the new piece; -1 means that no old piece
    // has to be removed.
    const int place = slot ? slot->Index : -1;
    PutOn(player, request.SrcIdx, static_cast<int>(player.Character().Level), false, request.IsInherit, slot);
    if (place >= 0) worn.Remove(place, 1);
    worn.Add(slot->Item, 1);
    RefreshAttributes(player);
    Progress(player, Deed::Wear);
});

const On<C2L_BagTakeOffEquip, C2L_RspBagUpdateCommand> sTakeOff([](Player& player,
                                                                   const Msg::C2L_BagTakeOffEquip& request) {
    Bag box(player, BagTag::Box), worn(player, BagTag::Equipbar);
    // Copied out first, since the cell is emptied before the item goes to the box.
    const auto item = Need(worn.At(request.SrcIdx)).Item;
    worn.Remove(request.SrcIdx, 1);
    if (box.Add(item, 1) > 0) Refuse(ErrorCode::PackIsFull);
    RefreshAttributes(player);
});

}  // namespace

}  // namespace practice
