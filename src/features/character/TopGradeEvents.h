#pragma once
#include "standard.h"

namespace Msg {
enum class TopGradeType : int32_t;
}

namespace VurHotfixRunTime {

struct TopGradeInfoEvent {};
struct TopGradeAttrLvUpEvent {};
struct TopGradeAttrResetEvent {};

struct TopGradeUpdateEvent {
    Msg::TopGradeType m_TopGradeType;  // the parts that changed, as bits
};

}  // namespace VurHotfixRunTime
