#include "features/hub/GoldTipsWnd.h"

#include "engine/RectTransform.h"
#include "features/character/CharacterDataController.h"
#include "protocol/CreateRole.h"
#include "rules/KnownItem.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GoldTipsWnd, WindowBase>();

void GoldTipsWnd::AfterInit() {
    m_offsetRect = Find("offset");
    m_goldText = Find<engine::Text>("offset/Gold/NumText");
    m_ubGoldText = Find<engine::Text>("offset/UbGold/NumText");
    for (const auto& [path, item] :
         {std::pair{"offset/Gold", KnownItem::Gold}, {"offset/UbGold", KnownItem::GiftedGold}}) {
        engine::Node* touched = Find(path);
        RegisterEventClick(touched, [this, touched, item = item] { mTips.Show(touched, item); });
    }
    RegisterEventClick("bg", [this] { Close(); });
}

void GoldTipsWnd::AfterShow() {
    PlaceInside();
    const Msg::GameMoney* money = Game::Get<CharacterDataController>().GameMoney();
    m_goldText->SetText(std::to_string(money ? money->GoldVal : 0));
    m_ubGoldText->SetText(std::to_string(money ? money->UbGoldVal : 0));
}

// Places the board below the touched point, but wholly on the screen.
void GoldTipsWnd::PlaceInside() {
    m_offsetRect->SetPosition(mLocation);
    const engine::Vec2 screen = m_offsetRect->Parent()->Rect()->Size(), size = m_offsetRect->Rect()->Size();
    const engine::Vec2 at = m_offsetRect->Rect()->AnchoredPosition();  // from the screen's upper left corner
    m_offsetRect->Rect()->SetAnchoredPosition({std::clamp(at.x, 0.0f, std::max(screen.x - size.x, 0.0f)),
                                               std::clamp(at.y, std::min(size.y - screen.y, 0.0f), 0.0f)});
}

}  // namespace VurHotfixRunTime
