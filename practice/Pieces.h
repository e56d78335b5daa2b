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
    Piece(Player& player, Msg::BagTag tag, int index, int64_t follower = 0);  // refuses what is not there

    Msg::Item& Item() const { return *mSlot->Item; }
    Msg::EquipData& Data() const { return *mSlot->Item->EquipData; }
    // The player hears of it, and whoever wears it gets other attributes.
    void Changed() const;

private:
    Player& mPlayer;
    const Msg::BagTag mTag;
    std::shared_ptr<Msg::RetinueData> mFollower;
    Bag::Slot mSlot;
};

// Every line grows by its own step with each level; ordinary pieces of quality gain further lines on the way.
void SetLevel(Msg::Item& item, int level);
void AddExtraLine(Msg::EquipData& equipment);
int Worth(const Msg::Item& item);
// Plain numbers add up, and so do shares; rates raise what the level gives. Values of rates are hundredths of a
// percent.
void AddLine(Msg::UnitAttr& sum, const Msg::UnitAttr& own, int attribute, int64_t value, bool isRate);
// What worn pieces, the gems in them and complete suits add. The role decides between suits that share pieces.
void AddWorn(Msg::UnitAttr& sum, const Msg::UnitAttr& own, const std::vector<Bag::Slot>& worn, int role = 0);
// What they do in fights besides.
Gear GearOf(const std::vector<Bag::Slot>& worn, int role = 0);

struct Fit {
    int part = 0, level = 0;  // of the body; from which level on
};
Fit FitOf(const Msg::Item& item);
// From the main bag onto a body: refused when it does not fit. A piece that was worn may leave its level to the new
// one.
void PutOn(Player& player, int index, int level, bool isFollower, bool isInherit, Bag::Slot& worn);

// One that the character's class can wear, of the best kind there is for this level, as rare as the table says; with
// luck, from 1 on, the good ones are likelier. One of so many is an ornament.
Goods SomePiece(Player& player, int level, int luck = 1, int oneOf = 6);

int Setting(int messyRow);
// Whether one of the hours runs at which this row of ModuleBase opens.
bool IsOpenNow(int module);
// When the next of these hours begins, or the next day.
int64_t NextRefresh(int module);

}  // namespace practice
