#pragma once
#include "features/chat/ChatMessage.h"
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "framework/commands/Unanswered.h"

namespace Msg {
struct L2C_FriendDataUpdate;
struct OtherPlayerBaseData;
}  // namespace Msg

namespace VurHotfixRunTime {

// A friend or contact of the player, and the talk with him.
struct FriendMessageData {
    std::shared_ptr<const Msg::OtherPlayerBaseData> mPlayerBaseData;
    RecordList<ChatMessage> mChatMessages;  // the newest last
    int64_t mMessageTime = 0;               // time of the newest line; 0: none
    bool IsRemind = false;                  // a line was not read yet

    int64_t PlayerID() const;
    bool Online() const;
};

// Keeps the player's friends, his contacts (with whom he only talks), and who wants to become a friend. The server
// changes the lists; whoever moves to the other list keeps his talk. People are known by their ids.
class FriendController final : public VurHotfixFramework::ControllerBase {
public:
    using Person = std::shared_ptr<const Msg::OtherPlayerBaseData>;
    using People = std::vector<FriendMessageData>;
    static constexpr size_t kMostLines = 100;  // lines of a talk

    void Reset() override;

    // ---- Friends and contacts: the newest talk first; among people without a talk, those who are online
    const People& Friends() const { return mFriends; }
    const People& Contacts() const { return mContacts; }
    const RecordList<Msg::OtherPlayerBaseData>& Applies() const { return mApplies; }
    // Returns the friend with this id, or null; the pointer is valid until the list changes.
    const FriendMessageData* GetFriendPlayer(int64_t playerId) const { return Find(mFriends, playerId); }
    const FriendMessageData* GetContactPlayer(int64_t playerId) const { return Find(mContacts, playerId); }
    const FriendMessageData* GetPlayer(int64_t playerId) const;  // searches both lists

    // ---- The talk that is open now: its lines count as read
    int64_t ChatObject() const { return mChatObject; }  // 0: nobody
    void SetChatObject(int64_t playerId);
    static bool HasUnread(const People& people);

    // ---- Requests
    void ReqFriendData();
    void ReqFriendContact();
    void ReqViewPlayerData(int64_t playerId);  // opens a window that shows this player
    void ReqSearchFriendData(int uid, const std::string& name);
    void ReqAskBeFriendData(int64_t playerId);
    void ReqAgreeBeFriend(int64_t playerId, bool isConsent);
    void ReqDelFriend(int64_t playerId);
    // Returns true if the player is a friend or contact already; else requests it, and AddContactEvent follows.
    bool ReqAddContact(int64_t playerId, const std::string& name, int uid, int role);
    void ReqFriendRecommend();

private:
    struct Replies;
    static const FriendMessageData* Find(const People& people, int64_t playerId);
    void TakeFriends(const RecordList<Msg::OtherPlayerBaseData>& friends);
    void TakeContacts(const RecordList<Msg::OtherPlayerBaseData>& contacts);
    // Adds the person, or moves him from the other list.
    void Enter(People& to, People& from, const Person& person);
    bool UpdateFriend(const Msg::L2C_FriendDataUpdate& update);
    void AddLine(const ChatEntry& line);
    void AddEarlyLines();
    static void Sort(People& people);
    void FriendMessageRemind() const;
    void ApplyFriendRemind() const;

    People mFriends, mContacts;
    std::map<int64_t, FriendMessageData> mTalks;  // talks kept over a lost connection until the lists are back
    RecordList<Msg::OtherPlayerBaseData> mApplies;
    RecordList<ChatMessage> mEarly;  // lines that came before the lists of people
    bool mHasContacts = false;
    int64_t mChatObject = 0;
    std::map<int64_t, SendOnce> mWishes, mAnswers;  // requests to be friends, and answers to them, by player
    Unanswered<int64_t> mAskedContacts;
};

}  // namespace VurHotfixRunTime
