#include "ui/shared/Checks.h"

#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "protocol/ErrorCode.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Texts.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/ShowError.h"

namespace VurHotfixRunTime {

static const Provides sShowRefusal(ShowRefusal, [](int textId) { TipsWnd::ShowText(textId); });
static const Provides sTellLate(Requests::TellLate, [] { TipsWnd::ShowTips("网络不稳定，正在等待服务器回应。"); });
static const Provides sShowErrorOf(ShowErrorOf, [](int code, int otherwise) {
    const bool isExplained = code != static_cast<int>(Msg::ErrorCode::Fail) && ErrorCodeManager::instance().Find(code);
    otherwise && !isExplained ? TipsWnd::ShowText(otherwise) : ShowError(code);
});

bool CheckUnlocked(ClientBuildingType type, int index) {
    constexpr int kNotOpenYet = 12125;
    if (!Features::IsLocked(type, index)) return true;
    TipsWnd::ShowText(kNotOpenYet);
    return false;
}

bool CheckAfford(int itemId, int64_t needed, int textId) {
    if (Rules::IsEnough(itemId, needed)) return true;
    const auto* item = ItemBaseManager::instance().Find(itemId);
    TipsWnd::ShowText(textId, item ? item->name : std::string());
    return false;
}

std::string Amount(int itemId, int64_t count) {
    const auto* item = ItemBaseManager::instance().Find(itemId);
    return std::to_string(count) + (item ? item->name : "");
}

void AskToPay(int itemId, int64_t price, const std::string& question, std::function<void()> request) {
    if (!CheckAfford(itemId, price)) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, question, [=] {
        if (CheckAfford(itemId, price)) request();
    });
}

void WithEnough(int itemId, int64_t needed, std::function<void()> then) {
    if (Rules::IsEnough(itemId, needed)) return then();
    Features::OfferToBuy(itemId, needed, std::move(then));
}

}  // namespace VurHotfixRunTime
