#pragma once
#include "standard.h"

namespace Msg {
enum class MailUpdateType : int32_t;
}

namespace VurHotfixRunTime::MailWndEvent {

struct MailInfoEvent {};   // the whole list is new
struct MailResetEvent {};  // it is out of date

struct MailUpdateEvent {
    Msg::MailUpdateType MailType;
    int64_t MailID;  // 0: no single mail, or one that is not held
};

}  // namespace VurHotfixRunTime::MailWndEvent
