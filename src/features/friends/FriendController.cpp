/*
 * Keeps the lists of friends, contacts and applicants in step with the server and files private
 * chat lines under the person they belong to. Requests go out through the Req methods; answers and
 * pushes arrive in the handlers of Replies, which change the lists first and fire their event
 * afterwards, so that listeners read the new state. Enter is the one way into the lists of friends
 * and contacts and takes talks along, while AddLine is the one way for a line into a talk. Lines
 * from unknown people wait in mEarly until the contacts have arrived.
 */
#include "features/friends/FriendController.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatEvent.h"
#include "features/friends/CheckRoleWnd.h"
#include "features/friends/FriendWndEvent.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/ChatCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/FriendCommands.h"
#include "protocol/SettingCommands.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

using Msg::ErrorCode, Msg::FDListType, Msg::FDType, Msg::OtherPlayerBaseData;

namespace {

const AtLogin<L2C_FriendDataCommand, &FriendController::ReqFriendData> sFriendsAtLogin{2};
const AtLogin<L2C_FriendContactListCommand, &FriendController::ReqFriendContact> sContactsAtLogin{3};

template <class Command>
void Send(int64_t playerId) {
    SendCommand<Command>([playerId](auto& request) { request.PlayerId = playerId; });
}

// Returns an iterator, not a pointer, because Enter also erases at the place found. The list type
// is a template parameter so that constant and changeable lists both work.
template <class List>
auto Place(List& people, int64_t playerId) {
    return std::ranges::find(people, playerId, &FriendMessageData::PlayerID);
}

}  // namespace

// Needs mPlayerBaseData to be set. Enter may add an entry without it, but fills it in before
// anything searches or sorts that list again.
int64_t FriendMessageData::PlayerID() const { return mPlayerBaseData->PlayerId; }
bool FriendMessageData::Online() const { return mPlayerBaseData->Online; }

// Nested in the controller so that the handlers can reach its private lists and methods.
struct FriendController::Replies {
    static void OnAdd(FriendController& me, const Msg::L2C_FriendDataAdd& push) {
        const Person person = push.OtherPlayerBaseData;
        if (!person) return;
        switch (push.FdlType) {
            // The list to enter comes first, the one to leave second: a contact who becomes a
            // friend disappears from the contacts here, without a separate delete.
            case FDListType::FdFriend: me.Enter(me.mFriends, me.mContacts, person); break;
            case FDListType::FdContact: me.Enter(me.mContacts, me.mFriends, person); break;
            case FDListType::FdApply:
                Records::Put(me.mApplies, &OtherPlayerBaseData::PlayerId, person);
                me.ApplyFriendRemind();
        }
        // Comes after the switch because listeners look the person up in the lists at once.
        Game::EventMgr().Fire(FriendWndEvent::FriendDataAddEvent{push.FdlType, person->PlayerId});
    }

    static void OnDelete(FriendController& me, const Msg::L2C_FriendDataDel& push) {
        // The erase below ends the life of this entry, so the name is copied first; the event
        // carries it to FriendWnd, which can no longer look it up. For somebody in neither list,
        // such as a mere applicant, the name stays empty.
        const FriendMessageData* known = me.GetPlayer(push.PlayerId);
        const std::string name = known ? known->mPlayerBaseData->Name : "";
        const auto isHe = [&](const FriendMessageData& one) { return one.PlayerID() == push.PlayerId; };
        switch (push.FdlType) {
            case FDListType::FdFriend: std::erase_if(me.mFriends, isHe); break;
            case FDListType::FdContact: std::erase_if(me.mContacts, isHe); break;
            case FDListType::FdApply: Records::Remove(me.mApplies, &OtherPlayerBaseData::PlayerId, push.PlayerId);
        }
        me.FriendMessageRemind();
        me.ApplyFriendRemind();
        Game::EventMgr().Fire(FriendWndEvent::FriendDataDelEvent{push.FdlType, push.PlayerId, name, push.State != 0});
    }

    static inline const Handlers sAll{
        On<L2C_FriendDataCommand>{[](FriendController& me, const auto& reply) {
            me.TakeFriends({reply.FriendList.begin(), reply.FriendList.end()});
            // The reply holds the whole list of applicants, so those known before are dropped
            // instead of merged.
            me.mApplies.clear();
            for (const auto& person : reply.ApplyList)
                Records::Put(me.mApplies, &OtherPlayerBaseData::PlayerId, person);
            me.FriendMessageRemind();
            me.ApplyFriendRemind();
            // Lines of friends find their talk now. Those of people still unknown go back into
            // mEarly as long as mHasContacts is false.
            me.AddEarlyLines();
        }},
        On<L2C_FriendContactListCommand>{[](FriendController& me, const auto& reply) {
            me.TakeContacts({reply.ContactList.begin(), reply.ContactList.end()});
            // Must be set before AddEarlyLines, or AddLine would put the lines of unknown people
            // back into mEarly once more.
            me.mHasContacts = true;
            me.AddEarlyLines();
            Game::EventMgr().Fire(FriendWndEvent::ContactEvent{});
        }},
        On<L2C_FriendDataAddCommand>{[](FriendController& me, const auto& push) { OnAdd(me, push); }},
        On<L2C_FriendDataDelCommand>{[](FriendController& me, const auto& push) { OnDelete(me, push); }},
        On<L2C_FriendDataUpdateCommand>{[](FriendController& me, const auto& push) {
            // Only friends are updated; a push about anybody else is logged and fires no event.
            if (!me.UpdateFriend(push)) return Logger::LogError("不存在的好友数据");
            Game::EventMgr().Fire(FriendWndEvent::FriendDataUpdateEvent{push.FdType, push.PlayerId});
        }},
        On<L2C_SearchFriendCommand>{
            {.texts = {{ErrorCode::PlayerNotExist, 101}, {ErrorCode::IsPlayerHimself, 125}}},
            [](FriendController&, const auto& reply) {
                Game::EventMgr().Fire(FriendWndEvent::SearchFriendEvent{reply.OtherPlayerBaseData});
            },
            [](FriendController&, const auto& refusal) {
                // A search without a hit still fires the event, with a null Found, so that the
                // page empties its results. Other refusals leave the results as they are.
                if (refusal.RetCode == static_cast<int>(ErrorCode::PlayerNotExist))
                    Game::EventMgr().Fire(FriendWndEvent::SearchFriendEvent{});
            },
        },
        On<L2C_AskBeFriendCommand>{
            {.texts = {{ErrorCode::FriendExist, 124},
                       {ErrorCode::FriendApplyExist, 121},
                       {ErrorCode::FriendLimitSelf, 102},
                       {ErrorCode::FriendLimitOther, 114}}},
            [](FriendController&, const auto&) { TipsWnd::ShowText(103); },
        },
        // The lists themselves change with L2C_FriendDataAdd and L2C_FriendDataDel.
        On<L2C_AgreeBeFriendCommand>{
            {.texts = {{ErrorCode::FriendLimitSelf, 115}, {ErrorCode::FriendLimitOther, 116}}},
            [](FriendController&, const auto&) {},
        },
        On<L2C_DelFriendCommand>{[](FriendController&, const auto&) {}},
        On<L2C_ViewPlayerDataCommand>{
            [](FriendController&, const std::shared_ptr<Msg::L2C_ViewPlayerData>& reply) {
                Game::WindowsMgr().ShowWindow<CheckRoleWnd>(reply);
            },
        },
        On<L2C_AddContactCommand>{
            [](FriendController& me, const auto&) {
                // The id comes from what ReqAddContact stored when it sent the request, not from
                // the reply; if nothing was stored, the event carries 0. A refusal takes the
                // stored id out as well, but fires nothing.
                Game::EventMgr().Fire(FriendWndEvent::AddContactEvent{me.mAskedContacts.Take().value_or(0)});
            },
            [](FriendController& me, const auto&) { me.mAskedContacts.Take(); },
        },
        On<L2C_FriendRecommendCommand>{[](FriendController&, const auto& reply) {
            Game::EventMgr().Fire(FriendWndEvent::FriendRecommendEvent{{reply.FList.begin(), reply.FList.end()}});
        }},
        On<L2C_RspChatBroadcastCommand>{[](FriendController& me, const auto& line) {
            // Lines of any other ChatEnv are ignored here.
            if (line.ChatEnv == Msg::ChatEnv::ChatPrivate) me.AddLine(ChatMessage::Of(line));
        }},
    };
};

// Empties all lists. While IsInGame is set, the talks first move to mTalks, from where Enter hands
// them back as their people return; otherwise mTalks is emptied too. A second Reset before the
// lists are back keeps the talks that still wait there.
void FriendController::Reset() {
    ControllerBase::Reset();
    if (!ReconnectHelper::IsInGame) mTalks.clear();
    // std::move is only a cast, so PlayerID still finds the data when it makes the key; the entry
    // is emptied afterwards by the assignment.
    for (People* people : {&mFriends, &mContacts})
        for (FriendMessageData& one : *people)
            if (ReconnectHelper::IsInGame) mTalks[one.PlayerID()] = std::move(one);
    mFriends.clear();
    mContacts.clear();
    mApplies.clear();
    mAskedContacts.Clear();
    mWishes.clear();
    mAnswers.clear();
    mEarly.clear();
    mHasContacts = false;
    mChatObject = 0;
    FriendMessageRemind();
    ApplyFriendRemind();
}

const FriendMessageData* FriendController::Find(const People& people, int64_t playerId) {
    const auto place = Place(people, playerId);
    return place == people.end() ? nullptr : &*place;
}

// The order of the search does not change the result, since Enter keeps a person in one of the two
// lists at most.
const FriendMessageData* FriendController::GetPlayer(int64_t playerId) const {
    const FriendMessageData* found = GetFriendPlayer(playerId);
    return found ? found : GetContactPlayer(playerId);
}

// ---- The lists of friends and contacts

void FriendController::TakeFriends(const RecordList<OtherPlayerBaseData>& friends) {
    // Drops the entries together with their talks; only talks that Reset has put into mTalks come
    // back through Enter. A friend who was listed as a contact so far moves over with his talk.
    mFriends.clear();
    for (const Person& person : friends)
        if (person) Enter(mFriends, mContacts, person);
}

// Merges instead of replacing: contacts who are missing from the reply stay, and known ones keep
// their talks. Friends are skipped because Enter would move them back to the contacts.
void FriendController::TakeContacts(const RecordList<OtherPlayerBaseData>& contacts) {
    for (const Person& person : contacts)
        if (person && !GetFriendPlayer(person->PlayerId)) Enter(mContacts, mFriends, person);
}

// There are three cases. Somebody already in the list only gets new data; somebody in the other
// list moves with his lines; a newcomer gets the talk saved in mTalks, or an empty one.
void FriendController::Enter(People& to, People& from, const Person& person) {
    auto place = Place(to, person->PlayerId);
    if (place == to.end()) {
        const auto former = Place(from, person->PlayerId);
        if (former == from.end()) {
            // extract takes the talk out of the map, so it is handed back only once.
            auto talk = mTalks.extract(person->PlayerId);
            to.push_back(talk ? std::move(talk.mapped()) : FriendMessageData());
        } else {
            to.push_back(std::move(*former));
            // A talk that moves to the other list counts as read.
            to.back().IsRemind = false;
            from.erase(former);
        }
        // push_back may have moved the whole vector, which makes the old iterator invalid, so the
        // place is taken anew.
        place = to.end() - 1;
    }
    place->mPlayerBaseData = person;
    // Moves entries around, so place must not be used after this.
    Sort(to);
    // A talk from mTalks can bring its unread mark back, and a moved one has lost it, so the sign
    // is worked out again.
    FriendMessageRemind();
}

// Sorts the people with the newest talk first; among people without a talk, those who are online.
void FriendController::Sort(People& people) {
    // Pairs compare by time first and by the online flag only when the times are equal: (500,
    // false) comes before (0, true), and that before (0, false). Equal pairs keep their order
    // because the sort is stable.
    std::ranges::stable_sort(people, std::greater(),
                             [](const auto& one) { return std::pair(one.mMessageTime, one.Online()); });
}

bool FriendController::UpdateFriend(const Msg::L2C_FriendDataUpdate& update) {
    const auto place = Place(mFriends, update.PlayerId);
    if (place == mFriends.end()) return false;
    // Only the fields that belong to FdType are taken from the update; the others may be unset in
    // it.
    Records::Replace(place->mPlayerBaseData, [&](OtherPlayerBaseData& person) {
        switch (update.FdType) {
            case FDType::OnlineState:
                person.Online = update.Online;
                person.OfflineTime = update.OfflineTime;
                break;
            case FDType::FightVal: person.FightVal = update.FightVal; break;
            case FDType::GuildChange:
                person.GuildId = update.GuildId;
                person.GuildName = update.GuildName;
                break;
            case FDType::LevelChange: person.Level = update.Level; break;
            case FDType::NameChange:
                // An empty name keeps the old one.
                if (!update.Name.empty()) person.Name = update.Name;
                break;
            case FDType::TransferChange: {
                // The attributes are copied before the change, so whoever shares the old object
                // does not see it altered. A person without attributes gets a fresh object.
                auto more =
                    person.NorAttr ? std::make_shared<Msg::NorAttr>(*person.NorAttr) : std::make_shared<Msg::NorAttr>();
                if (update.NorAttr) more->TransferCount = update.NorAttr->TransferCount;
                person.NorAttr = more;
                // std::exchange stores the new role and returns the old one, so the skin is reset
                // only on a real change: from 3 to 5 SkinId becomes 0, from 5 to 5 it stays. A
                // RoleId of 0 changes nothing.
                if (update.RoleId && std::exchange(person.RoleId, update.RoleId) != update.RoleId) person.SkinId = 0;
            }
        }
    });
    // Of the two sort keys an update can change only Online, so other updates leave the order
    // alone.
    if (update.FdType == FDType::OnlineState) Sort(mFriends);
    return true;
}

// ---- Talks

// Handles the chat lines that came before the lists of friends and contacts.
void FriendController::AddEarlyLines() {
    // std::exchange empties mEarly before the loop starts, so AddLine can push lines back into it
    // without disturbing the loop.
    for (const ChatEntry& line : std::exchange(mEarly, {})) AddLine(line);
}

void FriendController::AddLine(const ChatEntry& line) {
    const bool isOwn = line->PlayerId == Game::Get<CharacterDataController>().UUID();
    // The partner is the other side of the talk. If the player is 7, both a line from 7 to 9 and
    // one from 9 to 7 belong to the talk with 9.
    const int64_t partner = isOwn ? line->TarPlayerId : line->PlayerId;
    // Until the contacts are here, an unknown partner may still turn out to be one, so his line
    // waits. When kMostLines are waiting, further ones are dropped.
    if (!mHasContacts && !GetPlayer(partner)) {
        if (mEarly.size() < kMostLines) mEarly.push_back(line);
        return;
    }
    // Drops a stranger's line if the player does not want to hear strangers.
    if (!isOwn && !GetFriendPlayer(partner) && !ChatController::IsOpen(ChannelType::Private)) return;
    for (People* people : {&mFriends, &mContacts}) {
        const auto place = Place(*people, partner);
        if (place == people->end()) continue;
        auto& lines = place->mChatMessages;
        // Makes room before the new line is added: at 100 lines the oldest goes, so a talk stays
        // within kMostLines.
        if (lines.size() == kMostLines) lines.erase(lines.begin());
        lines.push_back(line);
        // This is the time of handling, not one taken from the line; a line that waited in mEarly
        // counts from the moment it is filed.
        place->mMessageTime = HeartBeatController::MSecond();
        // An earlier unread mark stays. The player's own lines and lines of the open talk do not
        // set it.
        place->IsRemind |= !isOwn && partner != mChatObject;
        // From here on place and lines may refer to another person, so the event is built from
        // partner and line alone.
        Sort(*people);
        FriendMessageRemind();
        return Game::EventMgr().Fire(ChatEvent::PrivateChatBroadcastEvent{partner, line});
    }
    Logger::LogError("找不到聊天广播对象");
}

// Marks the talk as read and makes AddLine treat its further lines as read. The id may belong to
// somebody in neither list; then only mChatObject changes.
void FriendController::SetChatObject(int64_t playerId) {
    mChatObject = playerId;
    for (People* people : {&mFriends, &mContacts})
        if (const auto place = Place(*people, playerId); place != people->end()) place->IsRemind = false;
    FriendMessageRemind();
}

bool FriendController::HasUnread(const People& people) {
    return std::ranges::any_of(people, &FriendMessageData::IsRemind);
}

void FriendController::FriendMessageRemind() const {
    Game::Get<RemindController>().SetSign(HasUnread(mFriends) || HasUnread(mContacts), Build_Bubble::Friend,
                                          Build_Child::Subset_0);
}
void FriendController::ApplyFriendRemind() const {
    Game::Get<RemindController>().SetSign(!mApplies.empty(), Build_Bubble::Friend, Build_Child::Subset_1);
}

// ---- Requests

void FriendController::ReqFriendData() { SendCommand<C2L_FriendDataCommand>(); }
void FriendController::ReqFriendContact() { SendCommand<C2L_FriendContactListCommand>(); }
void FriendController::ReqViewPlayerData(int64_t playerId) { Send<C2L_ViewPlayerDataCommand>(playerId); }
void FriendController::ReqAskBeFriendData(int64_t playerId) {
    // operator[] creates a SendOnce for each player on first use, so requests to different players
    // are tracked apart.
    mWishes[playerId].SendAwaiting<L2C_AskBeFriendCommand>([=] { Send<C2L_AskBeFriendCommand>(playerId); });
}
void FriendController::ReqDelFriend(int64_t playerId) { Send<C2L_DelFriendCommand>(playerId); }
void FriendController::ReqFriendRecommend() { SendCommand<C2L_FriendRecommendCommand>(); }

// FriendWnd_Add fills just one of the two: a name with uid 0, or a uid with an empty name.
void FriendController::ReqSearchFriendData(int uid, const std::string& name) {
    SendCommand<C2L_SearchFriendCommand>([&](auto& request) {
        request.Uid = uid;
        request.Name = name;
    });
}

void FriendController::ReqAgreeBeFriend(int64_t playerId, bool isConsent) {
    mAnswers[playerId].SendAwaiting<L2C_AgreeBeFriendCommand>([=] {
        SendCommand<C2L_AgreeBeFriendCommand>([=](auto& request) {
            request.PlayerId = playerId;
            request.AgreeFlag = isConsent;
        });
    });
}

bool FriendController::ReqAddContact(int64_t playerId, const std::string& name, int uid, int role) {
    if (GetPlayer(playerId)) return true;
    // The result is false whether a request goes out now or not; it only says that the person is
    // not listed yet.
    if (!mAskedContacts.CheckReady([playerId](int64_t asked) { return asked == playerId; })) return false;
    // The id goes into the message and also into mAskedContacts, where the handler of the reply
    // picks it up for AddContactEvent.
    mAskedContacts.Send(playerId, [&] {
        return SendCommand<C2L_AddContactCommand>([&](auto& request) {
            request.PlayerId = playerId;
            request.Name = name;
            request.Uid = uid;
            request.RoleId = role;
        });
    });
    return false;
}

}  // namespace VurHotfixRunTime
