#include "ui/shared/Checks.h"

#include "startup/Logger.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/Features.h"

namespace VurHotfixRunTime {

bool CheckUnlocked(ClientBuildingType type, int index) {
    constexpr int kNotOpenYet = 12125;
    if (!Features::IsLocked(type, index)) return true;
    TipsWnd::ShowText(kNotOpenYet);
    return false;
}

bool CheckAfford(int itemId, int64_t needed, int textId) {
    if (Features::GetArticleNum(itemId) >= needed) return true;
    const auto* item = ItemBaseManager::instance().Find(itemId);
    TipsWnd::ShowText(textId, item ? item->name : std::string());
    return false;
}

void AskToPay(int itemId, int64_t price, const std::string& question, std::function<void()> request) {
    if (!CheckAfford(itemId, price)) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, question, [=] {
        if (CheckAfford(itemId, price)) request();
    });
}

bool CheckCode(std::string_view request, int retCode, std::initializer_list<std::pair<int, int>> texts) {
    if (retCode == 0) return true;
    for (const auto& [code, text] : texts) {
        if (code != retCode) continue;
        TipsWnd::ShowText(text);
        return false;
    }
    Logger::LogWarningFormat("{0}: the server answers {1}", request, retCode);
    return false;
}

}  // namespace VurHotfixRunTime
