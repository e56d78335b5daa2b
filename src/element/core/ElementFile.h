#pragma once
#include "element/core/Element.h"

namespace ElementFramework {

// What element files and scripts know by this name.
class UtilsHelper {
public:
    // An element file: its elements become templates, all of them or none. Throws std::runtime_error, which names the
    // place, when it is no such file.
    static void LoadElement(std::string_view file);
    // The other way: the file that holds this text.
    static std::string Pack(std::string_view text);

    static uint32_t CalculateHash(std::string_view name);
};

}  // namespace ElementFramework
