#include "features/followers/growth/CharacterPreview.h"

#include "engine/Format.h"
#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "features/followers/growth/Growth.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Followers.h"
#include "ui/framework/PointerListener.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

namespace {

constexpr int kCards = 10;  // cards on a page

// Returns the traits that a follower can win, good (1) or bad ones (2), the table's last rows first.
std::vector<const ::RetinueCharacterBase*> TraitsToWin(int propensity) {
    constexpr int kToWin = 2;
    std::vector<const ::RetinueCharacterBase*> traits;
    for (const auto& row : RetinueCharacterBaseManager::instance().Rows())
        if (row.type == kToWin && row.propensity == propensity) traits.insert(traits.begin(), &row);
    return traits;
}

void ShowCard(engine::Node* card, const ::RetinueCharacterBase& row) {
    std::string lines;
    for (const TraitLine& line : TraitLines(row)) lines += (lines.empty() ? "" : "\n") + line.name + " " + line.value;
    GameObj::SetActive(GameObj::Find(card, "Good"), row.propensity == 1);
    GameObj::SetActive(GameObj::Find(card, "Bad"), row.propensity == 2);
    GameObj::Find<engine::Text>(card, "Text_Name")->SetText(row.SpecialText);
    GameObj::Find<engine::Text>(card, "Attri")->SetText(lines);
}

}  // namespace

void CharacterPreview::Init(engine::Node* panel) {
    mPanel = panel;
    mList = GameObj::Find(panel, "ContentList");
    m_CharacterItemContents = UIGridTool(mList.get(), GameObj::Find(panel, "Content"));
    m_Tabs.emplace(GameObj::Find(panel, "Tab"), [this](auto&) { RefreshCharacter(m_Tabs->GetSelectTagIndex() + 1); });
    PointerListener::SetClick(GameObj::Find(panel, "Close"), [this] { Close(); });
    PointerListener::SetClick(GameObj::Find(panel, "bgmask"), [this] { Close(); });
    auto* touches = DragListener::Get(GameObj::Find(panel, "CharacterView"));
    touches->beginDrag.Set([this](const engine::PointerEvent& event) {
        engine::KillTweens(mList.get());
        mFinger = PlaceOf(event.pressPosition);
    });
    touches->drag.Set([this](const engine::PointerEvent& event) { Drag(PlaceOf(event.position)); });
    touches->endDrag.Set([this](auto&) { EndDrag(); });
}

void CharacterPreview::Show() {
    GameObj::SetActive(mPanel.get(), true);
    m_Tabs->Select(0);
    RefreshCharacter(1);
}

void CharacterPreview::Close() { GameObj::SetActive(mPanel.get(), false); }

void CharacterPreview::RefreshCharacter(int propensity) {
    const auto traits = TraitsToWin(propensity);
    m_Count = (static_cast<int>(traits.size()) + kCards - 1) / kCards;
    m_CharacterItemContents.GenerateElem(m_Count);
    for (int page = 0; page < m_Count; ++page) {
        engine::Node* content = m_CharacterItemContents.Get(page);
        for (int place = 0; place < std::min<int>(kCards, static_cast<int>(content->ChildCount())); ++place) {
            engine::Node* card = content->Child(static_cast<size_t>(place));
            const auto index = static_cast<size_t>(page * kCards + place);
            card->SetActive(index < traits.size());
            if (index < traits.size()) ShowCard(card, *traits[index]);
        }
    }
    engine::KillTweens(mList.get());
    mList->Rect()->SetAnchoredPosition({0, 0});
    ShowPage(0);
}

void CharacterPreview::ShowPage(int page) {
    GameObj::Find<engine::Text>(mPanel.get(), "PageText")->SetText(engine::Format("{0}/{1}", page + 1, m_Count));
}

// ---- Dragging the pages

int CharacterPreview::PageAt(float x, float width, int pages) {
    if (width <= 0 || x >= -width / 2) return 0;
    return std::clamp(static_cast<int>(std::floor(-x / width + 0.5f)), 0, std::max(pages - 1, 0));
}

float CharacterPreview::Width() const { return mList->Parent()->Rect()->Size().x; }

float CharacterPreview::PlaceOf(engine::Vec2 finger) const {
    const auto place = engine::Canvas::ScreenToLocal(mList->Parent(), finger);
    return place ? place->x : mFinger;
}

void CharacterPreview::Drag(float finger) {
    const float x = mList->Rect()->AnchoredPosition().x + finger - std::exchange(mFinger, finger);
    mList->Rect()->SetAnchoredPosition(
        {std::clamp(x, -Width() * static_cast<float>(std::max(m_Count - 1, 0)), 0.f), 0});
}

void CharacterPreview::EndDrag() {
    const int page = PageAt(mList->Rect()->AnchoredPosition().x, Width(), m_Count);
    engine::MoveAnchored(mList.get(), {-Width() * static_cast<float>(page), 0}, 0.3f).SetEase(engine::Ease::InOutBack);
    ShowPage(page);
}

}  // namespace VurHotfixRunTime
