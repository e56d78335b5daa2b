#pragma once
#include "practice/Goods.h"
#include "practice/fight/Battle.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Battles.h"

namespace practice {

// A party on its way through a dungeon: the map, where it stands, what is cleared. It outlives a broken connection.
// A message sent to the run goes to all its players.
struct Run final : Battle, std::enable_shared_from_this<Run> {
    enum Aim { Kill, Search, ClearUp };  // BattleBase::mission

    Run(Server& server, const BattleBase& battle, Fight::Side team);

    std::vector<Player*> Players() const override;  // those who are still in the party
    void Finish(Player& player, const Fight& fight) override;
    void GoOn() override;

    std::shared_ptr<Msg::MapRoomData> Room(int id) const;
    std::shared_ptr<Msg::MapRoadData> Road(int id) const;
    std::shared_ptr<Msg::MapObjectData> Object(int id) const;  // a map object in the party's room or road
    std::shared_ptr<Msg::MapPosition> Place() const;
    void EnterRoom(int id);
    // Moves the party onto a road; returns false if this road doesn't leave the room.
    bool EnterRoad(int id);
    void EnterSecretRoom();
    void LeaveSecretRoom();
    void NextFloor();
    void NextFloor(const BattleBase& another);
    // Moves the party, at most up to a hidden enemy or a trap. Returns the object that stopped it, or null.
    std::shared_ptr<Msg::MapObjectData> Move(int cell);

    // Counts a step towards the aim, if the aim is of this kind (BattleBase::mission); true when it was the last step.
    bool Count(Aim kind);

    // Puts what a player earns into his bags, and lists it in his settlement.
    Received Earn(Player& player, const std::vector<Goods>& goods);
    // Returns how everybody fared, for the player's settlement.
    std::vector<std::shared_ptr<Msg::MembersSettleInfo>> TeamResults(Player& player);

    Server& server;
    BattleBase battle;  // a row of BattleBase, with the changes that a treasure map makes
    std::shared_ptr<Msg::MapInfo> map;
    Fight::Side team;
    const Fight::Side everybody;  // all who set out, also the fallen
    std::shared_ptr<Msg::TaskInfo> task;
    const int64_t began;
    bool isLoaded = false;  // the players have loaded the run
    int camps = 1;
    int walked = 0;                                            // cells since the party last grew hungrier
    std::shared_ptr<Msg::TreasureData> treasure;               // the treasure map that the party follows
    int realm = 0;                                             // the mystery realm that the party climbs; 0: none
    int cleared = 0;                                           // floors that this run has cleared in the realm
    int64_t floorBegan = 0;                                    // when the party came to this floor
    static constexpr int kNone = -1;                           // no room or road: numbers may begin with 0
    int room = kNone, road = kNone, from = kNone, to = kNone;  // the party is in a room, or on a road between two
    int cell = 0;
    struct Share : Battle::Share {
        Received earned;
        bool isSettled = false;
        bool hasLeft = false;  // the player has left the party, and only sorts his loot
        int64_t closes = 0;    // until when the player can go back in after the settlement
        void GoBackIn() {      // removes the time limit
            if (closes) closes = std::numeric_limits<int64_t>::max();
        }
        int actionPoints = 0;  // points for skills in the camp
    };
    Share& Of(const Player& player) override { return mShares[player.id]; }

    int64_t wantsToLead = 0;   // the player who has asked to lead
    int64_t bossSlotEnds = 0;  // when the called boss leaves: tells him from other bosses of his kind

    int foughtObject = 0;  // number of the map object whose enemies are fought

    // ---- What map objects offer and ask, by the objects' numbers
    std::map<int, std::vector<std::shared_ptr<Msg::StoreGoods>>> stores;
    std::map<int, std::vector<int>> gifts;  // places in a row of NewChooseBase
    std::vector<int> powers;                // powers that the party has taken, rows of BuffBase
    std::shared_ptr<struct Ballot> ballot;  // null: nobody is asked anything

    std::shared_ptr<struct Roll> roll;  // roll for the goods of a boss of the abyss; null: none is under way

    int64_t campEnds = 0;  // when the camp ends; 0: there is none

private:
    std::map<int64_t, Share> mShares;
    std::shared_ptr<Msg::MapInfo> mOutside;  // the map outside, while the party is in a secret room
    int mDoor = 0;                           // the room that leads into the secret room
};

// Returns the player's run, or null.
std::shared_ptr<Run> RunOf(const Player& player);

}  // namespace practice
