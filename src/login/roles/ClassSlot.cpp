#include "login/roles/ClassSlot.h"

#include "engine/ui/Graphic.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Units.h"

namespace VurHotfixRunTime {

void ClassSlot::RefreshData(int unitId, const std::string& jobName, IconOwner& icons) {
    JobName = jobName;
    const auto* unit = UnitBaseManager::instance().Find(unitId);
    if (!unit) return Logger::LogErrorFormat("UnitBaseManager    can not find unitId :{0}", unitId);
    UnitId = unit->ID;
    icons.SetIcon(mItemGo->Find<engine::Image>("Avatar"), EIconType::Unit, unit->Icon);
}

void ClassSlot::SetSelected(bool selected) const {
    if (engine::Node* mark = mItemGo->Find("Selected")) mark->SetActive(selected);
}

}  // namespace VurHotfixRunTime
