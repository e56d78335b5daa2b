#include "ui/widgets/TextColorHelper.h"

#include "startup/Logger.h"
#include "tables/catalogue/Texts.h"
#include "ui/widgets/ItemPairs.h"

namespace VurHotfixRunTime {

namespace {

engine::Color Read(int id) {
    const auto* row = MessyBaseManager::instance().Find(id);
    if (!row) {
        Logger::LogErrorFormat("MessyBaseManager is null ID:{0}", id);
        return {};
    }
    const auto parts = ParseNumbers(row->content);
    if (parts.size() < 3) return {};
    const auto part = [&](size_t index) { return static_cast<float>(parts[index]) / 255; };
    return {part(0), part(1), part(2), 1};
}

}  // namespace

engine::Color TextColorHelper::GetColour(int id) {
    static std::unordered_map<int, engine::Color> sColours{{static_cast<int>(Colours::TextColor_Red), {1, 0, 0, 1}},
                                                           {static_cast<int>(Colours::TextColor_White), {}},
                                                           {static_cast<int>(Colours::Channel_Private), {}},
                                                           {static_cast<int>(Colours::Channel_Self), {}}};
    const auto known = sColours.find(id);
    return known != sColours.end() ? known->second : sColours.emplace(id, Read(id)).first->second;
}

}  // namespace VurHotfixRunTime
