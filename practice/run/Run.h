#pragma once
#include "practice/Goods.h"
#include "practice/Speaker.h"
#include "practice/fight/Fight.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Battles.h"

namespace practice {

// A party on its way through a dungeon: the map, where it stands, what is cleared. It outlives a broken connection.
// What is sent to it, all its players hear.
struct Run final : Speaker {
    enum Aim { Kill, Search, ClearUp };  // BattleBase::mission

    Run(Server& server, const BattleBase& battle, Fight::Side team);

    using Speaker::Send;
    void Send(uint8_t first, uint8_t second, const Msg::Message& message) override;
    // Whose characters are still with it; neighbours' and followers' have no player.
    std::vector<Player*> Players() const;

    std::shared_ptr<Msg::MapRoomData> Room(int id) const;
    std::shared_ptr<Msg::MapRoadData> Road(int id) const;
    std::shared_ptr<Msg::MapObjectData> Object(int id) const;  // where the party stands
    std::shared_ptr<Msg::MapPosition> Place() const;
    void EnterRoom(int id);
    // False when no such road leaves the room.
    bool EnterRoad(int id);
    void NextFloor();
    void NextFloor(const BattleBase& another);
    // Whoever lurks on the way stops the party.
    std::shared_ptr<Msg::MapObjectData> Move(int cell);

    // One more step towards the aim, when it is of this kind (BattleBase::mission); true when that was the last one.
    bool Count(Aim kind);

    Server& server;
    BattleBase battle;  // a row, with what a treasure map changes of it
    std::shared_ptr<Msg::MapInfo> map;
    Fight::Side team;
    std::shared_ptr<Msg::TaskInfo> task;
    const int64_t began;
    int camps = 1;
    int walked = 0;                                      // cells, since the party has felt hungry
    std::shared_ptr<Msg::TreasureData> treasure;         // the map that it follows
    int realm = 0;                                       // the battle of the mystery realm that it climbs
    int cleared = 0;                                     // floors of it
    int64_t begun = 0;                                   // when the party came to this floor
    int room = 0, road = 0, from = 0, to = 0, cell = 0;  // in a room, or else on the road between two
    // How a player fares, whose character is in the team.
    struct Share {
        Msg::SetModeType mode{};  // how much he decides himself
        bool isReady = false;     // he has loaded the map, or leaves the round to his units
        Received earned;
        bool isSettled = false;
        bool isPaused = false;  // he is in the town and may come back
    };
    Share& Of(const Player& player) { return mShares[player.id]; }

    int64_t wantsToLead = 0;  // a player

    std::unique_ptr<Fight> fight;
    int fought = 0;  // the map object that the fight is about

    // ---- What things on the way have asked or offered, by their numbers
    std::map<int, std::vector<std::shared_ptr<Msg::StoreGoods>>> stores;
    std::map<int, std::vector<int>> gifts;  // places in a row of NewChooseBase
    std::vector<int> tests;                 // rows of AttrTestChooseBase
    int trial = 0;                          // whose test has begun

    std::shared_ptr<struct Roll> roll;  // for what a boss of the abyss has dropped; null: none is under way

    int actionPoints = 0;  // of the camp
    int64_t campEnds = 0;  // 0: no camp

private:
    std::map<int64_t, Share> mShares;
};

// The run under way, or null.
std::shared_ptr<Run> RunOf(const Player& player);

}  // namespace practice
