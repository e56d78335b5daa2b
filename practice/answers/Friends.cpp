// Module 11: friends, and other players one may look at.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Neighbours.h"
#include "practice/Tasks.h"
#include "protocol/CreateRole.h"
#include "protocol/FriendCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"

namespace practice {

namespace {

using Msg::FDListType;
using Person = std::shared_ptr<Msg::OtherPlayerBaseData>;

constexpr int kNobody = 1;

Person Describe(const Neighbour& neighbour) {
    auto person = std::make_shared<Msg::OtherPlayerBaseData>();
    person->PlayerId = neighbour.id;
    person->Uid = static_cast<int32_t>(neighbour.id);
    person->Name = neighbour.name;
    person->RoleId = neighbour.role;
    person->Online = neighbour.isOnline;
    person->Level = neighbour.level;
    person->FightVal = neighbour.fight;
    person->OfflineTime = neighbour.isOnline ? 0 : Now() - 3 * kHour;
    person->NorAttr = std::make_shared<Msg::NorAttr>();
    return person;
}

Person Find(int64_t id) {
    const auto found = std::ranges::find(kNeighbours, id, &Neighbour::id);
    return found == std::end(kNeighbours) ? nullptr : Describe(*found);
}

bool Remove(std::vector<Person>& people, int64_t id) {
    return std::erase_if(people, [id](const Person& person) { return person->PlayerId == id; }) > 0;
}
bool Has(const std::vector<Person>& people, int64_t id) {
    return std::ranges::any_of(people, [id](const Person& person) { return person->PlayerId == id; });
}

void TellRemoved(Player& player, FDListType list, int64_t id) {
    player.Send<L2C_FriendDataDelCommand>([&](auto& update) {
        update.FdlType = list;
        update.PlayerId = id;
    });
}
void Befriend(Player& player, Msg::L2C_FriendData& friends, const Person& person) {
    friends.FriendList.push_back(person);
    player.Send<L2C_FriendDataAddCommand>([&](auto& update) {
        update.FdlType = FDListType::FdFriend;
        update.OtherPlayerBaseData = person;
    });
    Progress(player, Deed::Befriend);
}

const AtFirst<Msg::L2C_FriendData> sFriends([](Player&, Msg::L2C_FriendData& friends) {
    for (const int index : {0, 2, 7}) friends.FriendList.push_back(Describe(kNeighbours[index]));
    for (const int index : {5, 9}) friends.ApplyList.push_back(Describe(kNeighbours[index]));
});
const AtFirst<Msg::L2C_FriendContactList> sContacts([](Player&, Msg::L2C_FriendContactList& contacts) {
    contacts.ContactList.push_back(Describe(kNeighbours[0]));
});

const On<C2L_SearchFriendCommand> sSearch([](Player& player, const Msg::C2L_SearchFriend& request) {
    player.Send<L2C_SearchFriendCommand>([&](auto& reply) {
        for (const Neighbour& one : kNeighbours)
            if (one.id == request.Uid || one.name == request.Name) reply.OtherPlayerBaseData = Describe(one);
        reply.RetCode = reply.OtherPlayerBaseData ? 0 : kNobody;
    });
});

const On<C2L_FriendRecommendCommand> sRecommend([](Player& player, const auto&) {
    auto& friends = player.State<Msg::L2C_FriendData>();
    player.Send<L2C_FriendRecommendCommand>([&](auto& reply) {
        for (const Neighbour& one : kNeighbours)
            if (!Has(friends.FriendList, one.id)) reply.FList.push_back(Describe(one));
    });
});

// Nobody here refuses.
const On<C2L_AskBeFriendCommand> sAsk([](Player& player, const Msg::C2L_AskBeFriend& request) {
    auto& friends = player.State<Msg::L2C_FriendData>();
    const Person person = Find(request.PlayerId);
    const bool isNew = person && !Has(friends.FriendList, request.PlayerId);
    player.Send<L2C_AskBeFriendCommand>([&](auto& reply) { reply.RetCode = isNew ? 0 : kNobody; });
    if (isNew) Befriend(player, friends, person);
});

const On<C2L_AgreeBeFriendCommand> sAgree([](Player& player, const Msg::C2L_AgreeBeFriend& request) {
    auto& friends = player.State<Msg::L2C_FriendData>();
    const bool hasAsked = Remove(friends.ApplyList, request.PlayerId);
    player.Send<L2C_AgreeBeFriendCommand>([&](auto& reply) { reply.RetCode = hasAsked ? 0 : kNobody; });
    if (!hasAsked) return;
    TellRemoved(player, FDListType::FdApply, request.PlayerId);
    if (request.AgreeFlag) Befriend(player, friends, Find(request.PlayerId));
});

const On<C2L_DelApplyCommand> sDelApply([](Player& player, const Msg::C2L_DelApply& request) {
    auto& friends = player.State<Msg::L2C_FriendData>();
    const bool hasAsked = Remove(friends.ApplyList, request.PlayerId);
    player.Send<L2C_DelApplyCommand>([&](auto& reply) { reply.RetCode = hasAsked ? 0 : kNobody; });
    if (hasAsked) TellRemoved(player, FDListType::FdApply, request.PlayerId);
});

const On<C2L_DelFriendCommand> sDel([](Player& player, const Msg::C2L_DelFriend& request) {
    auto& friends = player.State<Msg::L2C_FriendData>();
    const bool wasFriend = Remove(friends.FriendList, request.PlayerId);
    player.Send<L2C_DelFriendCommand>([&](auto& reply) { reply.RetCode = wasFriend ? 0 : kNobody; });
    if (wasFriend) TellRemoved(player, FDListType::FdFriend, request.PlayerId);
});

const On<C2L_ViewPlayerDataCommand> sView([](Player& player, const Msg::C2L_ViewPlayerData& request) {
    const Person person = Find(request.PlayerId);
    player.Send<L2C_ViewPlayerDataCommand>([&](auto& reply) {
        reply.RetCode = person ? 0 : kNobody;
        reply.OtherPlayerBaseData = person;
        const auto* row = person ? PlayerAttributeBaseManager::instance().Find(person->RoleId, person->Level) : nullptr;
        if (row) reply.UnitAttr = Attributes(*row);
    });
});

}  // namespace

}  // namespace practice
