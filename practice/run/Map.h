#pragma once
#include "standard.h"

struct BattleBase;
struct ExtraParamBase;

namespace Msg {
struct MapInfo;
struct TreasureData;
}  // namespace Msg

namespace practice {

// Rooms on a grid, the roads between them and what stands there: drawn by chance, with enough enemies for the aim.
// They are numbered from the given first number on.
std::shared_ptr<Msg::MapInfo> DrawMap(const BattleBase& battle, int first);
// One with chests and a way out.
std::shared_ptr<Msg::MapInfo> DrawSecretRoom(const BattleBase& battle, int first);

// What is special about a treasure map, as its tips promise; rows of TreasureAffixBase.
enum class Affix { None, Plenty, Danger, Silence, Echo, Gold, Return };
Affix AffixOf(const std::shared_ptr<Msg::TreasureData>& treasure);  // none: the run follows none
// What a treasure map says of its place: the better the map, the more is to be done; its level is that of all there.
BattleBase PlaceOn(const Msg::TreasureData& treasure, BattleBase battle);
// The treasure map leads here.
void LeadTo(Msg::MapInfo& map, const std::shared_ptr<Msg::TreasureData>& treasure);

// How many steps lead to the battle's aim; where rooms were added, all of them are to be seen.
int StepsToAim(const BattleBase& battle, const Msg::MapInfo& map);

// How many cells a room and a section of a road have.
const ExtraParamBase& Sizes();

}  // namespace practice
