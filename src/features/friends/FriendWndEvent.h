#pragma once
#include "framework/Records.h"

namespace Msg {
struct OtherPlayerBaseData;
enum class FDListType : int32_t;
enum class FDType : int32_t;
}  // namespace Msg

// Events of the player's friends, contacts and the applications to him.
namespace VurHotfixRunTime::FriendWndEvent {

struct FriendDataAddEvent {
    Msg::FDListType FdlType;
    int64_t PlayerId;
};
struct FriendDataDelEvent {
    Msg::FDListType FdlType;
    int64_t PlayerId;
    std::string name;
    bool isByOther;  // the other player has ended the friendship
};
struct FriendDataUpdateEvent {
    Msg::FDType FdType;
    int64_t PlayerId;
};
struct ContactEvent {};  // the whole list of contacts was received

// The player whom ReqAddContact asked for is a contact now: one may talk to him.
struct AddContactEvent {
    int64_t PlayerId;
};

// The player whom a search has found; null if there is nobody.
struct SearchFriendEvent {
    std::shared_ptr<const Msg::OtherPlayerBaseData> Found;
};
struct FriendRecommendEvent {
    RecordList<Msg::OtherPlayerBaseData> FList;
};

}  // namespace VurHotfixRunTime::FriendWndEvent
