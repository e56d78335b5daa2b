#pragma once
#include "standard.h"

struct BattleBase;
struct ExtraParamBase;

namespace Msg {
struct MapInfo;
struct TreasureData;
}  // namespace Msg

namespace practice {

// Makes a map by chance: rooms on a grid, the roads between them and the objects on them, with enough enemies for the
// aim. Rooms, roads and map objects are numbered from `first` on.
std::shared_ptr<Msg::MapInfo> MakeMap(const BattleBase& battle, int first);
// Makes a room with chests and a way out.
std::shared_ptr<Msg::MapInfo> MakeSecretRoom(const BattleBase& battle, int first);

// Affixes of treasure maps, with the effects that their tips promise; rows of TreasureAffixBase.
enum class Affix { None, Plenty, Danger, Silence, Echo, Gold, Return };
Affix AffixOf(const std::shared_ptr<Msg::TreasureData>& treasure);  // null: Affix::None
// Adapts a battle to a treasure map: the map's quality sets the steps to the aim, its level the monsters' level.
BattleBase AdaptBattle(const Msg::TreasureData& treasure, BattleBase battle);
// Changes a dungeon's map as the affix of the party's treasure map promises.
void ApplyAffix(Msg::MapInfo& map, const std::shared_ptr<Msg::TreasureData>& treasure);

// Returns how many steps lead to the battle's aim: if a journey has added rooms, one for each room but the first.
int StepsToAim(const BattleBase& battle, const Msg::MapInfo& map);

// Returns how many cells a room and a section of a road have.
const ExtraParamBase& Sizes();

}  // namespace practice
