#pragma once
#include "standard.h"

namespace Msg {
enum class SysItemBagTag : int32_t;
}

namespace VurHotfixRunTime {

struct ItemSysCountEvent {};  // all counts were received

struct ItemSysCountUpdateEvent {
    int32_t UpdateItemId;
};

struct ItemSysPackUpdateEvent {
    Msg::SysItemBagTag UpdateBagTag;
};

struct ItemSysPackSellEvent {};  // the run's special rewards came: GetCopyInfoItems has them

}  // namespace VurHotfixRunTime
