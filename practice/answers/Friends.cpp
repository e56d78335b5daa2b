// Module 11: friends, and other players one may look at.
#include "practice/Friends.h"

#include "practice/Answer.h"
#include "practice/Bags.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Orders.h"
#include "practice/Persons.h"
#include "practice/Tasks.h"
#include "protocol/FriendCommands.h"
#include "protocol/Units.h"

namespace practice {

namespace {

using Msg::FDListType;
using Person = Msg::OtherPlayerBaseData;
using People = std::vector<std::shared_ptr<Person>>;

constexpr int kMostRecommended = 10;

bool Has(const People& people, int64_t id) { return Find(people, &Person::PlayerId, id) != nullptr; }

People& ListOf(Player& player, FDListType list) {
    if (list == FDListType::FdContact) return player.State<Msg::L2C_FriendContactList>().ContactList;
    auto& friends = player.State<Msg::L2C_FriendData>();
    return list == FDListType::FdApply ? friends.ApplyList : friends.FriendList;
}

void AddToList(Player& player, FDListType list, Player& other) {
    if (Has(ListOf(player, list), other.id)) return;
    const auto person = PersonAs<Person>(other);
    ListOf(player, list).push_back(person);
    player.Send<L2C_FriendDataAddCommand>([&](auto& update) {
        update.FdlType = list;
        update.OtherPlayerBaseData = person;
    });
}

bool RemoveFromList(Player& player, FDListType list, int64_t id, int state = 0) {
    if (!Remove(ListOf(player, list), &Person::PlayerId, id)) return false;
    player.Send<L2C_FriendDataDelCommand>([&](auto& update) {
        update.FdlType = list;
        update.PlayerId = id;
        update.State = state;
    });
    return true;
}

void Befriend(Player& player, Player& other) {
    for (const auto& [one, two] : {std::pair(&player, &other), std::pair(&other, &player)}) {
        RemoveFromList(*one, FDListType::FdApply, two->id);
        // Sends no notice of this: clients take a new friend off their contacts by themselves.
        Remove(ListOf(*one, FDListType::FdContact), &Person::PlayerId, two->id);
        AddToList(*one, FDListType::FdFriend, *two);
        Progress(*one, Deed::Befriend);
    }
}

// ---- The lists, with current data of everybody on them

const InitialState<Msg::L2C_FriendData> sFriends([](Player& player, Msg::L2C_FriendData& friends) {
    for (const int index : {0, 2, 7}) friends.FriendList.push_back(PersonAs<Person>(NeighbourAt(player.server, index)));
    for (const int index : {5, 9}) friends.ApplyList.push_back(PersonAs<Person>(NeighbourAt(player.server, index)));
});
const InitialState<Msg::L2C_FriendContactList> sContacts([](Player& player, Msg::L2C_FriendContactList& contacts) {
    contacts.ContactList.push_back(PersonAs<Person>(NeighbourAt(player.server, 1)));
});

void Renew(Server& server, People& people) {
    std::erase_if(people, [&](const auto& person) { return !server.Find(person->PlayerId); });
    for (auto& person : people) person = PersonAs<Person>(server.PlayerOf(person->PlayerId));
}

const On<C2L_FriendDataCommand> sFriendsRequest([](Player& player, const auto&) {
    auto& friends = player.State<Msg::L2C_FriendData>();
    Renew(player.server, friends.FriendList);
    Renew(player.server, friends.ApplyList);
    player.SendMessage<L2C_FriendDataCommand>(friends);
});
const On<C2L_FriendContactListCommand> sContactsRequest([](Player& player, const auto&) {
    auto& contacts = player.State<Msg::L2C_FriendContactList>();
    Renew(player.server, contacts.ContactList);
    player.SendMessage<L2C_FriendContactListCommand>(contacts);
});

void TellFriends(Player& player, Msg::FDType what) {
    for (const auto& person : ListOf(player, FDListType::FdFriend)) {
        Player* other = player.server.Find(person->PlayerId);
        if (!other || !other->IsPlayed()) continue;
        auto update = PersonAs<Msg::L2C_FriendDataUpdate>(player);
        update->FdType = what;
        other->SendMessage<L2C_FriendDataUpdateCommand>(*update);
    }
}
const When sEnters(Moment::Enters, [](Player& player) { TellFriends(player, Msg::FDType::OnlineState); });
const When sLeaves(Moment::Leaves, [](Player& player) { TellFriends(player, Msg::FDType::OnlineState); });
const When sVanishes(Moment::Vanishes, [](Player& player) {
    for (const auto& person : ListOf(player, FDListType::FdFriend))
        if (Player* other = player.server.Find(person->PlayerId))
            RemoveFromList(*other, FDListType::FdFriend, player.id);
});
const When sRises(Moment::Rises, [](Player& player) {
    TellFriends(player, Msg::FDType::LevelChange);
    TellFriends(player, Msg::FDType::FightVal);
});
const When sChanges(Moment::Changes, [](Player& player) {
    using enum Msg::FDType;
    for (const auto what : {NameChange, LevelChange, FightVal, TransferChange}) TellFriends(player, what);
});

// ---- Finding people

const On<C2L_SearchFriendCommand, L2C_SearchFriendCommand> sSearch([](Player& player,
                                                                      const Msg::C2L_SearchFriend& request,
                                                                      auto& reply) {
    Player* found = player.server.Find(request.Name);
    if (!found) found = player.server.Find(request.Uid);
    if (found == &player) Refuse(ErrorCode::IsPlayerHimself);
    reply.OtherPlayerBaseData = PersonAs<Person>(Need(found, ErrorCode::PlayerNotExist));
});

const On<C2L_FriendRecommendCommand, L2C_FriendRecommendCommand> sRecommend([](Player& player, const auto&,
                                                                               auto& reply) {
    auto people = player.server.Playing(player.Game());
    for (size_t index = 0; index < std::size(kNeighbours); ++index)
        people.push_back(&NeighbourAt(player.server, index));
    for (Player* other : people)
        if (other != &player && !AreFriends(player, *other) && reply.FList.size() < kMostRecommended)
            reply.FList.push_back(PersonAs<Person>(*other));
});

const On<C2L_ViewPlayerDataCommand, L2C_ViewPlayerDataCommand> sView([](Player& player,
                                                                        const Msg::C2L_ViewPlayerData& request,
                                                                        auto& reply) {
    Player& other = Need(player.server.Find(request.PlayerId), ErrorCode::PlayerNotExist);
    reply.OtherPlayerBaseData = PersonAs<Person>(other);
    reply.Info = Bag(other, Msg::BagTag::Equipbar).Cells();
    reply.UnitAttr = other.Character().UnitAttr;
});

// ---- Making friends. Neighbours refuse nobody.

const On<C2L_AskBeFriendCommand, L2C_AskBeFriendCommand> sBefriend([](Player& player,
                                                                      const Msg::C2L_AskBeFriend& request, auto&) {
    Player& other = Need(player.server.Find(request.PlayerId), ErrorCode::PlayerNotExist);
    if (&other == &player) Refuse(ErrorCode::IsPlayerHimself);
    if (AreFriends(player, other)) Refuse(ErrorCode::FriendExist);
    if (Has(ListOf(other, FDListType::FdApply), player.id)) Refuse(ErrorCode::FriendApplyExist);
    const bool hasAskedHimself = Has(ListOf(player, FDListType::FdApply), other.id);
    if (other.IsNeighbour() || hasAskedHimself)
        Befriend(player, other);
    else
        AddToList(other, FDListType::FdApply, player);
});

const On<C2L_AgreeBeFriendCommand, L2C_AgreeBeFriendCommand> sAgree([](Player& player,
                                                                       const Msg::C2L_AgreeBeFriend& request, auto&) {
    if (!RemoveFromList(player, FDListType::FdApply, request.PlayerId)) Refuse(ErrorCode::FriendApplyNotExist);
    if (request.AgreeFlag) Befriend(player, Need(player.server.Find(request.PlayerId), ErrorCode::PlayerNotExist));
});

const On<C2L_DelApplyCommand, L2C_DelApplyCommand> sDelApply([](Player& player, const Msg::C2L_DelApply& request,
                                                                auto&) {
    if (!RemoveFromList(player, FDListType::FdApply, request.PlayerId)) Refuse(ErrorCode::FriendApplyNotExist);
});

const On<C2L_DelFriendCommand, L2C_DelFriendCommand> sDel([](Player& player, const Msg::C2L_DelFriend& request, auto&) {
    if (!RemoveFromList(player, FDListType::FdFriend, request.PlayerId)) Refuse(ErrorCode::PlayerNotExist);
    constexpr int kByOther = 1;
    if (Player* other = player.server.Find(request.PlayerId))
        RemoveFromList(*other, FDListType::FdFriend, player.id, kByOther);
});

const On<C2L_AddContactCommand, L2C_AddContactCommand> sAddContact([](Player& player,
                                                                      const Msg::C2L_AddContact& request, auto&) {
    Player& other = Need(player.server.Find(request.PlayerId), ErrorCode::PlayerNotExist);
    if (&other == &player) Refuse(ErrorCode::IsPlayerHimself);
    AddContact(player, other);
});

// For journeys: lets a neighbour ask the player to be friends. "friend:1" is the second neighbour in kNeighbours.
const Order sAsks("friend", [](Player& player, int who) {
    Player& neighbour = NeighbourAt(player.server, static_cast<size_t>(who));
    if (!AreFriends(player, neighbour)) AddToList(player, FDListType::FdApply, neighbour);
});

}  // namespace

bool AreFriends(Player& player, Player& other) { return Has(ListOf(player, FDListType::FdFriend), other.id); }

void AddContact(Player& player, Player& other) {
    if (!AreFriends(player, other)) AddToList(player, FDListType::FdContact, other);
}

}  // namespace practice
