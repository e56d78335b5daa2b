#include "ui/shared/PlayerName.h"

namespace VurHotfixRunTime {

std::string CutName(const std::string& name) {
    int width = 0;
    size_t end = 0;
    while (end < name.size() && width <= 11) {
        const size_t start = end++;
        while (end < name.size() && (name[end] & 0xC0) == 0x80) ++end;
        width += end - start > 1 ? 2 : 1;
    }
    return name.substr(0, end);
}

}  // namespace VurHotfixRunTime
