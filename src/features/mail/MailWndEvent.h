#pragma once
#include "standard.h"

namespace Msg {
enum class MailUpdateType : int32_t;
}

namespace VurHotfixRunTime::MailWndEvent {

struct MailInfoEvent {};   // fired when the whole list is new
struct MailResetEvent {};  // fired when the list is out of date

struct MailUpdateEvent {
    Msg::MailUpdateType MailType;
    int64_t MailID;  // 0: no single mail, or an unknown one
};

}  // namespace VurHotfixRunTime::MailWndEvent
