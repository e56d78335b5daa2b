#pragma once
#include "practice/Goods.h"
#include "practice/fight/Battle.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Battles.h"

namespace practice {

// A party on its way through a dungeon: the map, where it stands, what is cleared. It outlives a broken connection.
// What is sent to it, all its players hear.
struct Run final : Battle, std::enable_shared_from_this<Run> {
    enum Aim { Kill, Search, ClearUp };  // BattleBase::mission

    Run(Server& server, const BattleBase& battle, Fight::Side team);

    std::vector<Player*> Players() const override;  // who is still with it
    void Finish(Player& player, const Fight& fight) override;
    void GoOn() override;

    std::shared_ptr<Msg::MapRoomData> Room(int id) const;
    std::shared_ptr<Msg::MapRoadData> Road(int id) const;
    std::shared_ptr<Msg::MapObjectData> Object(int id) const;  // where the party stands
    std::shared_ptr<Msg::MapPosition> Place() const;
    void EnterRoom(int id);
    // False when no such road leaves the room.
    bool EnterRoad(int id);
    void EnterSecretRoom();
    void LeaveSecretRoom();
    void NextFloor();
    void NextFloor(const BattleBase& another);
    // Whoever lurks on the way stops the party, and so does a trap.
    std::shared_ptr<Msg::MapObjectData> Move(int cell);

    // One more step towards the aim, when it is of this kind (BattleBase::mission); true when that was the last one.
    bool Count(Aim kind);

    // It is loaded, and stands in the settlement.
    Received Earn(Player& player, const std::vector<Goods>& goods);
    // How everybody fared, for the player's settlement.
    std::vector<std::shared_ptr<Msg::MembersSettleInfo>> Fared(Player& player);

    Server& server;
    BattleBase battle;  // a row, with what a treasure map changes of it
    std::shared_ptr<Msg::MapInfo> map;
    Fight::Side team;
    const Fight::Side everybody;  // who set out, also the fallen
    std::shared_ptr<Msg::TaskInfo> task;
    const int64_t began;
    bool isLoaded = false;  // somebody has seen it
    int camps = 1;
    int walked = 0;                                            // cells, since the party has felt hungry
    std::shared_ptr<Msg::TreasureData> treasure;               // the map that it follows
    int realm = 0;                                             // the battle of the mystery realm that it climbs
    int cleared = 0;                                           // floors of it
    int64_t floorBegan = 0;                                    // when the party came to this one
    static constexpr int kNone = -1;                           // numbers may begin with 0
    int room = kNone, road = kNone, from = kNone, to = kNone;  // in a room, or else on the road between two
    int cell = 0;
    struct Share : Battle::Share {
        Received earned;
        bool isSettled = false;
        bool hasLeft = false;  // he only sorts his loot
        int64_t closes = 0;    // when he can no longer go back in after his settlement
        void GoBackIn() {      // for as long as he likes
            if (closes) closes = std::numeric_limits<int64_t>::max();
        }
        int actionPoints = 0;  // of the camp
    };
    Share& Of(const Player& player) override { return mShares[player.id]; }

    int64_t wantsToLead = 0;   // a player
    int64_t bossSlotEnds = 0;  // until when a called boss would have waited: that tells it from others of its kind

    int fought = 0;  // the map object that the fight is about

    // ---- What things on the way have asked or offered, by their numbers
    std::map<int, std::vector<std::shared_ptr<Msg::StoreGoods>>> stores;
    std::map<int, std::vector<int>> gifts;  // places in a row of NewChooseBase
    std::vector<int> powers;                // those that were taken, rows of BuffBase
    std::shared_ptr<struct Ballot> ballot;  // null: nobody is asked anything

    std::shared_ptr<struct Roll> roll;  // for what a boss of the abyss has dropped; null: none is under way

    int64_t campEnds = 0;  // 0: no camp

private:
    std::map<int64_t, Share> mShares;
    std::shared_ptr<Msg::MapInfo> mOutside;  // of the secret room where the party is
    int mDoor = 0;                           // the room that leads there
};

// The run under way, or null.
std::shared_ptr<Run> RunOf(const Player& player);

}  // namespace practice
