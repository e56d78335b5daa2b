#pragma once
#include "protocol/Units.h"

namespace VurHotfixRunTime {

// A unit's attributes by their type. Some types are not covered: they read as 0 and cannot be set.
class UnitAttributeHelper {
public:
    static uint32_t GetAttrib(const Msg::UnitAttr& unitAttr, Msg::EAttributeType type);
    // Returns by how much the value changed; the value itself for a type that is not covered.
    static int32_t SetAttrib(Msg::UnitAttr& unitAttr, Msg::EAttributeType type, uint32_t value);
    // Copies the attributes that fights show: all but the last seven fields.
    static void Assignment(Msg::UnitAttr& target, const Msg::UnitAttr* source);
    // Returns part divided by whole, which counts as 1 at least.
    static float AttrRatio(const Msg::UnitAttr& unitAttr, Msg::EAttributeType part, Msg::EAttributeType whole);
};

}  // namespace VurHotfixRunTime
