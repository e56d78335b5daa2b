#include "features/modes/abyss/Tips_RollPointWnd.h"

#include "battle/fight/FightingController.h"
#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/modes/abyss/AbyssController.h"
#include "features/modes/abyss/AbyssEvents.h"
#include "protocol/Abyss.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/people/PersonCell.h"
#include "world/events/FightingCtrlEvents.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<Tips_RollPointWnd, WindowBase>();

namespace {

enum State { Undecided, Rolled, Passed };

AbyssController& Abyss() { return Game::Get<AbyssController>(); }
bool IsHosting() { return Game::Get<FightingController>().Mode() == Msg::SetModeType::Hosting; }
bool IsOwn(const Msg::RollInfo& member) { return member.PlayerId == Game::Get<CharacterDataController>().UUID(); }

// Returns the first member with the highest number; null if nobody has rolled.
const Msg::RollInfo* BestOf(const Msg::RollEquipData& item) {
    const Msg::RollInfo* best = nullptr;
    for (const auto& member : item.Info)
        if (member->State == Rolled && (!best || member->RollNum > best->RollNum)) best = member.get();
    return best;
}

}  // namespace

void Tips_RollPointWnd::AfterInit() {
    mItems.Use(Find("ItemsList"), Find("RollItem"));
    RegisterEventClick("Close", [this] { AskToClose(); });
}

void Tips_RollPointWnd::AfterShow() {
    Listen<AbyssEvents::L2C_AbyssRollEquipUpdateEvent>(&Tips_RollPointWnd::Refresh);
    Listen<AbyssEvents::AbyssRollRefusedEvent>(&Tips_RollPointWnd::OnRefused);
    Listen<AbyssEvents::L2C_AbyssRollStopEvent>(&Tips_RollPointWnd::OnStop);
    Listen<FightingCtrlEvents::SetModeChange>(&Tips_RollPointWnd::Refresh);
    mChosen.clear();
    StopCountDown(Find<engine::Text>("TimeText"));  // the countdown of an earlier roll would close the window
    SetText("TimeText", "");
    if (!Abyss().IsRolling()) return OnStop();
    Abyss().C2L_AbyssRollEquipTime();
    Refresh();
}

void Tips_RollPointWnd::BeforeClose() {
    mBoxes.Clear();
    mHold = nullptr;
}

void Tips_RollPointWnd::Refresh() {
    std::vector<int> places;
    while (places.size() < Abyss().RollItems().size()) places.push_back(static_cast<int>(places.size()));
    mItems.Fill(
        places, [](int item) { return item; }, [this](engine::Node* row, int item) { ShowItem(row, item); });
    if (!Abyss().IsRolling()) return;
    if (Abyss().RollEnd())
        CountDownTo(Find<engine::Text>("TimeText"), Abyss().RollEnd(), {},
                    [](int64_t left) { return engine::Format("剩余{0}秒", left); });
    // A party that plays by itself rolls for every item that it is asked about.
    if (!IsHosting()) return;
    for (const int item : ItemsToRoll()) Choose(item, false);
}

// Returns the places of items that the player may still roll for.
std::vector<int> Tips_RollPointWnd::ItemsToRoll() {
    std::vector<int> places;
    for (int place = 0; Abyss().IsRolling() && place < std::ssize(Abyss().RollItems()); ++place)
        if (std::ranges::any_of(Abyss().RollItems()[static_cast<size_t>(place)]->Info,
                                [](const auto& member) { return IsOwn(*member) && member->State == Undecided; }))
            places.push_back(place);
    return places;
}

void Tips_RollPointWnd::ShowItem(engine::Node* row, int place) {
    const Msg::RollEquipData& item = *Abyss().RollItems()[static_cast<size_t>(place)];
    std::vector<std::shared_ptr<Msg::ItemData>> things;  // one item; empty if the server sent no item
    if (item.Oitem && item.Oitem->Item) things.push_back(item.Oitem);
    mBoxes.In(Find("Item", row)).Show(things);
    const auto* base = things.empty() ? nullptr : ItemBaseManager::instance().Find(item.Oitem->Item->ItemId);
    SetText("ItemName", base ? base->name : "", row);

    const auto own = std::ranges::find_if(item.Info, [](const auto& member) { return IsOwn(*member); });
    const int state = own == item.Info.end() ? Passed : (*own)->State;
    const bool isAsked = state == Undecided && Abyss().IsRolling() && !mChosen.contains(place);
    SetActive("RollBg", state == Rolled, row);
    if (state == Rolled) SetText("Roll_Num", (*own)->RollNum, row);
    SetActive("Abstain_Txt", state == Passed, row);
    SetActive("Roll_Button", isAsked, row);
    SetActive("Abstain_Button", isAsked, row);
    RegisterEventClick(Find("Roll_Button", row), [this, place] { Choose(place, false); });
    RegisterEventClick(Find("Abstain_Button", row), [this, place] { Choose(place, true); });

    const Msg::RollInfo* best = BestOf(item);
    engine::Node* players = Find("PlayerList", row);
    for (size_t seat = 0; seat < players->Children().size(); ++seat) {
        const bool isTaken = seat < item.Info.size();
        SetActive(players->Child(seat), isTaken);
        if (isTaken) ShowMember(players->Child(seat), *item.Info[seat], item.Info[seat].get() == best);
    }
}

void Tips_RollPointWnd::ShowMember(engine::Node* place, const Msg::RollInfo& member, bool isBest) {
    PersonCell::Show(place, PersonInfo::Of(member), &SkinBase::ChatIcon);
    SetActive("MeBg", IsOwn(member), place);
    SetActive("Normal", member.State == Undecided, place);
    SetActive("Abstain", member.State == Passed, place);
    SetText("Count_Num", member.State == Rolled ? std::to_string(member.RollNum) : "", place);
    SetActive("Get", isBest, place);
}

// Ends the roll: shows who has won, lets the run go on, and closes the window some seconds later.
void Tips_RollPointWnd::OnStop() {
    constexpr int kCloses = 31053, kSeconds = 5;
    Refresh();
    mHold = nullptr;
    CountDownTo(
        Find<engine::Text>("TimeText"), HeartBeatController::MSecond() + kSeconds * 1000, [this] { Close(); },
        [](int64_t left) { return CommonHelper::Format(kCloses, left); });
}

void Tips_RollPointWnd::AskToClose() {
    constexpr int kGiveUp = 31121;
    if (ItemsToRoll().empty()) return Close();  // there is nothing left to give up
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kGiveUp), [this] {
        for (const int item : ItemsToRoll()) Choose(item, true);  // passes, so that other members need not wait
        Close();
    });
}

// Lets the player choose again after a refusal. A party that plays by itself tries again at the next Refresh.
void Tips_RollPointWnd::OnRefused() {
    mChosen.clear();
    if (!IsHosting()) Refresh();
}

void Tips_RollPointWnd::Choose(int item, bool isGiveUp) {
    if (mChosen.insert(item).second) Abyss().C2L_AbyssRollChoose(item, isGiveUp);
}

}  // namespace VurHotfixRunTime
