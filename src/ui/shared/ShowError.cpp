#include "ui/shared/ShowError.h"

#include "engine/Format.h"
#include "tables/catalogue/Texts.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

void ShowError(int code) {
    const auto* known = ErrorCodeManager::instance().Find(code);
    TipsWnd::ShowTips(known ? known->descript : engine::Format("错误代码{0}", code));
}

}  // namespace VurHotfixRunTime
