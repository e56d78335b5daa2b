#pragma once
#include "practice/Bags.h"
#include "practice/Goods.h"
#include "practice/fight/Gear.h"

namespace Msg {
struct RetinueData;
struct UnitAttr;
}  // namespace Msg

namespace practice {

// A piece of equipment where a request names it: in a bag, worn by the character, or by one of the followers.
class Piece {
public:
    Piece(Player& player, Msg::BagTag tag, int index, int64_t follower = 0);  // refuses if there is no such piece

    Msg::Item& Item() const { return *mSlot->Item; }
    Msg::EquipData& Data() const { return *mSlot->Item->EquipData; }
    // Call it after changing the piece: tells the player, and computes the attributes of whoever wears it anew.
    void TellChanged() const;

private:
    Player& mPlayer;
    const Msg::BagTag mTag;
    std::shared_ptr<Msg::RetinueData> mFollower;
    Bag::Slot mSlot;
};

// Sets a piece's level. Each level raises its attribute lines; at some levels, ordinary pieces also gain a line.
void SetLevel(Msg::Item& item, int level);
void AddExtraLine(Msg::EquipData& equipment);
int Worth(const Msg::Item& item);
// Adds a value to an attribute of `sum`. If `isRate`, the value is in hundredths of a percent, mostly of the
// attribute's value in `own`.
void AddLine(Msg::UnitAttr& sum, const Msg::UnitAttr& own, int attribute, int64_t value, bool isRate);
// Adds the attributes of worn pieces, of their gems and of suits. The role decides between suits that share pieces.
void AddWorn(Msg::UnitAttr& sum, const Msg::UnitAttr& own, const std::vector<Bag::Slot>& worn, int role = 0);
// Returns the effects that worn pieces have in fights, besides their attributes.
Gear GearOf(const std::vector<Bag::Slot>& worn, int role = 0);

struct Fit {
    int part = 0, level = 0;  // part of the body; level from which a piece fits
};
Fit FitOf(const Msg::Item& item);
// Puts a piece from the main bag on a body; refused when it does not fit. A piece that was worn there may pass on its
// level to the new one.
void PutOn(Player& player, int index, int level, bool isFollower, bool isInherit, Bag::Slot& worn);

// Draws a piece of equipment for the character's class, from those with the highest level limit up to `level`. `luck`,
// at least 1, multiplies the chance of good pieces. One of `oneOf` pieces is an ornament.
Goods SomePiece(Player& player, int level, int luck = 1, int oneOf = 6);

int Setting(int messyRow);
// Says whether this row of ModuleBase opens at the present hour.
bool IsOpenNow(int module);
// Returns when the module is refreshed next: at one of its hours today, or at midnight.
int64_t NextRefresh(int module);

}  // namespace practice
