/*
 * Spreads queued chat lines over lanes and moves them from right to left. Each Update starts at
 * most one waiting text in a lane that GetBulletScreenLine picks, then moves all lanes by the same
 * way and closes the window when they are empty. Texts that have run through go to mIdle, from
 * where TakeText uses them again.
 */
#include "features/chat/TeamRadioWnd.h"

#include "engine/RectTransform.h"
#include "features/chat/ChatLine.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TeamRadioWnd, WindowBase>();

void TeamRadioWnd::AfterInit() {  // drops the lanes: their texts belonged to the former view
    mLines.clear();
    mIdle.clear();
}

void TeamRadioWnd::InitData(const ChatEntry& entry) {
    constexpr size_t kMost = 20;  // lines that wait for a lane
    TeamRadioMessages.push_back(entry);
    if (TeamRadioMessages.size() > kMost) TeamRadioMessages.pop_front();
}

void TeamRadioWnd::Update(float deltaTime) {
    constexpr float kSpeed = 150;  // units a second, however fast the fight runs
    // Must come before the check below: in a new view mLines is still empty, all_of is true for an
    // empty range, and the window would close before its first text.
    SendBulletScreen();
    for (BulletScreenLine& line : mLines) Move(line, kSpeed * deltaTime);
    if (std::ranges::all_of(mLines, [](const auto& line) { return line.moving.empty(); })) Close();
}

void TeamRadioWnd::BeforeClose() {
    // An infinite way takes every text past its finish, so Move hides them all and keeps their
    // nodes for the next show.
    for (BulletScreenLine& line : mLines) Move(line, std::numeric_limits<float>::infinity());
    TeamRadioMessages.clear();
}

// Lets the first waiting line start, if a lane has room; called once a frame.
void TeamRadioWnd::SendBulletScreen() {
    BulletScreenLine* line = TeamRadioMessages.empty() ? nullptr : GetBulletScreenLine();
    if (!line) return;
    const ChatEntry entry = TeamRadioMessages.front();
    TeamRadioMessages.pop_front();
    engine::Node* node = TakeText();
    auto* text = node->Get<engine::Text>();
    ChatLine::Of(*entry).From(entry->Name, ":").ShowOn(text);
    const float width = text->PreferredSize().x;
    node->Rect()->SetSize({width, text->PreferredHeight(width)});
    line->moving.push_back({node, 0, -(width + Find("Bg")->Rect()->Size().x)});
    // A text 300 wide starts with its end 300 units beyond the right edge. The lane counts as
    // having room for a gap of 200 after 500 units, for a gap of 10 after 310.
    line->tail = width;
}

// Returns the highest lane with 200 units free behind its last text, else any lane with 10 free, else null.
TeamRadioWnd::BulletScreenLine* TeamRadioWnd::GetBulletScreenLine() {
    constexpr int kApart = 100;
    constexpr float kFarBehind = 200, kBehind = 10;
    const float half = Find("Bg")->Rect()->Size().y / 2, bottom = kApart - half;
    std::vector<int> heights;
    int height = static_cast<int>(half) - kApart;
    for (; static_cast<float>(height) >= bottom; height -= kApart) heights.push_back(height);
    // Uses leftover space for one more lane, half a step lower. A background 450 high gives 125,
    // 25, -75 and then -125.
    if (static_cast<float>(height + kApart / 2) >= bottom) heights.push_back(height + kApart / 2);
    if (heights.empty()) heights.push_back(0);
    for (const int one : heights) {
        auto known = std::ranges::find(mLines, one, &BulletScreenLine::height);
        // Adding a lane may move the others in memory, so the returned pointer is good only until
        // the next lane is added.
        if (known == mLines.end()) return &mLines.emplace_back(BulletScreenLine{one});
        if (known->HasRoom(kFarBehind)) return &*known;
    }
    const auto close = std::ranges::find_if(mLines, [](const auto& line) { return line.HasRoom(kBehind); });
    return close == mLines.end() ? nullptr : &*close;
}

void TeamRadioWnd::Move(BulletScreenLine& line, float way) {
    line.tail -= way;
    // Tail and texts move by the same way, so tail remains the end of the newest text. The
    // position shown stops at finish even if a long frame overshoots it.
    std::erase_if(line.moving, [&](BulletScreen& one) {
        one.place -= way;
        one.text->Rect()->SetAnchoredPosition({std::max(one.place, one.finish), static_cast<float>(line.height)});
        if (one.place > one.finish) return false;
        one.text->SetActive(false);
        mIdle.push_back(one.text);
        return true;
    });
}

engine::Node* TeamRadioWnd::TakeText() {
    engine::Node* model = Find("RadioText");
    // Clones the model only when no used text is idle. Either may be inactive, hence SetActive
    // below.
    engine::Node* text = mIdle.empty() ? model->Clone(model->Parent()) : mIdle.back();
    if (!mIdle.empty()) mIdle.pop_back();
    text->SetActive(true);
    return text;
}

}  // namespace VurHotfixRunTime
