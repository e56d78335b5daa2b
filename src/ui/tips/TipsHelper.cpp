/*
 * Chooses the tip window for an item, skill or monster and passes it its data in two steps. The
 * feature windows are created by name and reached through the interfaces in the header, so this
 * code needs no knowledge of their classes. The item and the kind of screen go in before the
 * window is shown; buttons, comparisons and the position follow once it is. TipsBase comes back
 * here at the end, when AnchorPosition sets the panel's scale and place on the screen.
 */
#include "ui/tips/TipsHelper.h"

#include "engine/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "protocol/Items.h"
#include "ui/framework/WindowsManager.h"
#include "ui/items/ItemData.h"
#include "ui/tips/TipsMonsterWnd.h"

namespace VurHotfixRunTime {

namespace {

// Shows a tip window of a feature: `open` gives it its first values, `then` the rest once it is shown.
template <class Tips, class Open, class Then>
void Show(const std::string& window, Open open, Then then) {
    // The interfaces don't derive from WindowBase, so only a dynamic_cast gets from the window to
    // one of them. It gives null when there is no window or its class lacks the interface, and
    // then no tip opens.
    auto* tips = dynamic_cast<Tips*>(Game::WindowsMgr().CreateWindowByName(window));
    if (!tips) return;
    // InitData has to come before showing, for a window may read its item as it appears.
    open(*tips);
    Game::WindowsMgr().ShowWindowByName(window, [tips, then](WindowBase&) { then(*tips); });
}

// Returns a function for Show's `open`: it gives the tip window its item and the touched node.
auto With(const TipsHelper::Item& itemData, OpenBuildingType OpType, engine::Node* aimsObj) {
    // The closure holds its own share of the item, and the generic parameter lets it serve each
    // interface that has this InitData.
    return [=](auto& tips) { tips.InitData(itemData, OpType, aimsObj); };
}

}  // namespace

void TipsHelper::ShowTips(engine::Node* aimsObj, const Item& itemData) {
    if (!itemData) return;
    // Equipment is tested first. An item that is neither equipment nor carries treasure data gets
    // the plain item tip.
    if (itemData->IsEquip())
        ShowEquipTips(aimsObj, itemData, itemData->slot ? OpenBuildingType::RewardWnd : OpenBuildingType::Store);
    else if (itemData->Item && itemData->Item->TreasureData)
        ShowTreasureTips(aimsObj, itemData, OpenBuildingType::Infinite);
    else
        ShowItemTips(aimsObj, itemData, OpenBuildingType::Store);
}

void TipsHelper::ShowEquipTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                               EquipCompared compared) {
    // The lambda owns the comparison, so its callbacks and slots live as long as it does;
    // SetEquipCompared receives a copy.
    Show<IEquipTips>("Tips_EquipWnd", With(itemData, OpType, aimsObj),
                     [compared = std::move(compared)](IEquipTips& tips) { tips.SetEquipCompared(compared); });
}

void TipsHelper::ShowEquipComparisonTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                                         const Item& comparedData, std::vector<std::shared_ptr<Msg::Slot>> slots,
                                         int64_t unitId) {
    Show<IEquipTips>("Tips_EquipWnd", With(itemData, OpType, aimsObj),
                     [=](IEquipTips& tips) { tips.SetEquipComparison(comparedData, slots, unitId, true); });
}

void TipsHelper::ShowEquipOrItemTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType) {
    if (!itemData) return;
    if (itemData->IsEquip())
        ShowEquipTips(aimsObj, itemData, OpType);
    else
        ShowItemTips(aimsObj, itemData, OpType);
}

void TipsHelper::ShowItemTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                              TipsAction useAction, TipsAction sellAction) {
    // A plain item is the gem tip without a gem: a null gemInfo ends the filling after the
    // buttons.
    ShowEquipGemTips(aimsObj, itemData, OpType, nullptr, std::move(useAction), std::move(sellAction));
}

void TipsHelper::ShowEquipGemTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                                  const std::shared_ptr<Msg::GemInfo>& gemInfo, TipsAction useAction,
                                  TipsAction sellAction) {
    if (!itemData || !itemData->ItemBase) return;  // the tables don't know the item: there is nothing to tell
    // Captures by value, so that gem and actions outlast this call.
    Show<IItemTips>("TipsItemWnd", With(itemData, OpType, aimsObj), [=](IItemTips& tips) {
        tips.SetTipsPos();
        tips.SetBtnCallBack(useAction, sellAction);
        if (!gemInfo) return;
        tips.SetGemTips(*gemInfo);
        tips.SetTipsPos();  // places the tip again: its size has changed
    });
}

void TipsHelper::ShowGemMixTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                                TipsAction sureAct) {
    Show<ISureTips>("TipsGemWnd", With(itemData, OpType, aimsObj), [=](ISureTips& tips) {
        tips.SetTipsPos();
        tips.SetBtnCallBack(sureAct);
    });
}

void TipsHelper::ShowTreasureTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                                  TipsAction sureAct) {
    Show<ISureTips>("TipsTreasureWnd", With(itemData, OpType, aimsObj), [=](ISureTips& tips) {
        tips.SetTipsPos();
        tips.SetBtnCallBack(sureAct);
    });
}

void TipsHelper::ShowSkillTips(engine::Node* aimsObj, int skillID, int skillLV, OpenBuildingType OpType) {
    Show<ISkillTips>(
        "TipsFightSkillWnd", [=](ISkillTips& tips) { tips.InitData(OpType); },
        [=, aims = engine::Ref(aimsObj)](ISkillTips& tips) {
            tips.SetSkill(skillID, skillLV);
            tips.SetTipsPos(aims);
        });
}

void TipsHelper::ShowMonsterTips(engine::Node* aimsObj, int monsterID, int monsterLevel, OpenBuildingType OpType) {
    const auto fill = [=, aims = engine::Ref(aimsObj)](WindowBase& window) {
        auto& tips = static_cast<TipsMonsterWnd&>(window);
        // The texts go in before the position, because placing the tip measures its contents.
        tips.SetTips(monsterID, monsterLevel);
        tips.SetTipsPos(aims);
    };
    Game::WindowsMgr().ShowWindowThen<TipsMonsterWnd>(fill, OpType);
}

// Sets pivot, scale and position together. The pivot is the corner that lies on the touched node's
// position, so each later step counts from that corner.
void TipsHelper::AnchorPosition(engine::RectTransform* tipsObj, engine::Node* aimsObj) {
    // The root canvas stands for the whole screen; a nearer canvas might cover only a part.
    // Without it, its rectangle or a touched node the tip stays where it is.
    const auto* own = tipsObj ? tipsObj->node()->GetAbove<engine::Canvas>() : nullptr;
    engine::Canvas* canvas = own ? const_cast<engine::Canvas*>(own)->RootCanvas() : nullptr;
    if (!canvas || !aimsObj || !canvas->node()->Rect()) return;
    constexpr float kMargin = 15, kMostOfScreen = 0.96f;
    engine::Node* tips = tipsObj->node();
    const engine::Node* screen = canvas->node();
    const engine::Rect place = screen->Rect()->LocalRect();
    // Brought into the canvas's own space, where it can be compared with the canvas's rectangle.
    const engine::Vec2 aims = screen->PointToLocal(aimsObj->Position()).Flat();
    const engine::Vec2 middle = place.Centre();

    // The tip opens towards the middle of the screen, and is pushed back where it would reach over the far edge.
    const bool isRight = aims.x > middle.x, isUpper = aims.y > middle.y;
    // A node right of the middle gets pivot 1 and a tip that reaches left. One exactly in the
    // middle counts as left and lower.
    tipsObj->SetPivot({isRight ? 1.0f : 0.0f, isUpper ? 1.0f : 0.0f});
    // Works on one axis; opensDown means towards the smaller values. On a screen from -500 to 500,
    // a tip of 600 at 50 would reach -550, so it moves to 115 and spans -485 to 115.
    const auto pushed = [](float at, float size, float low, float high, bool opensDown) {
        if (opensDown) return at - size < low ? low + size + kMargin : at;
        return at + size > high ? high - size - kMargin : at;
    };
    const engine::Vec2 full = tipsObj->Size();
    // Shrinks a tip that is too big but never enlarges one. On a screen of 1000 by 600 a tip of
    // 500 by 720 gets min(1, 1.92, 0.8) = 0.8. The max with 1 keeps an empty panel from dividing
    // by zero.
    const float scale = std::min({1.0f, kMostOfScreen * place.Size().x / std::max(full.x, 1.0f),
                                  kMostOfScreen * place.Size().y / std::max(full.y, 1.0f)});
    tips->SetLocalScale({scale, scale, 1});
    // The edges are tested with the size as seen, after scaling.
    const engine::Vec2 size = full * scale;
    tips->SetPosition(screen->PointToWorld({pushed(aims.x, size.x, place.Min().x, place.Max().x, isRight),
                                            pushed(aims.y, size.y, place.Min().y, place.Max().y, isUpper)}));
}

}  // namespace VurHotfixRunTime
