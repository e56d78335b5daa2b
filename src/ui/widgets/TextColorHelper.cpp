#include "ui/widgets/TextColorHelper.h"

#include <sstream>

#include "startup/log/Logger.h"
#include "tables/catalogue/Texts.h"

namespace VurHotfixRunTime {

namespace {

engine::Color Read(int id) {
    const auto* row = MessyBaseManager::instance().Find(id);
    if (!row) {
        Logger::LogErrorFormat("MessyBaseManager is null ID:{0}", id);
        return {};
    }
    std::istringstream parts(row->content);
    float red = 0, green = 0, blue = 0;
    char comma;
    if (!(parts >> red >> comma >> green >> comma >> blue)) return {};
    return {red / 255, green / 255, blue / 255, 1};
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
