#include "features/stories/TalkWnd.h"

#include "features/character/CharacterDataController.h"
#include "startup/Logger.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TalkWnd, WindowBase>();

namespace {
constexpr int kPlayer = 1, kPlayersVoice = 6008;
}

void TalkWnd::AfterInit() {
    mRole = Find("Role");
    mNpc = Find("Npc");
    RegisterEventClick("Image_Mask", [this] { OnNext(); });
    RegisterEventClick("PassBtn", [this] { Close(); });
}

void TalkWnd::AfterShow() {
    mTalkIndex = 0;
    TalkBegin();
}

void TalkWnd::TalkBegin() {
    if (mTalkIndex >= mTalkId.size()) {
        if (mTalkId.empty()) Logger::LogError("No TalkId");
        return Close();
    }
    const auto [unit, text] = mTalkId[mTalkIndex];
    const bool isRole = unit == kPlayer || unit == kPlayersVoice;
    SetActive(mRole, isRole);
    SetActive(mNpc, !isRole);
    engine::Node* panel = isRole ? mRole : mNpc;
    const auto& character = Game::Get<CharacterDataController>();
    const UnitBase* speaker = unit == kPlayer ? character.UnitBase() : UnitBaseManager::instance().Find(unit);
    SetText("NameText", unit == kPlayer ? character.Name() : speaker ? speaker->Name : "", panel);
    SetIcon("Icon", EIconType::Unit, speaker ? speaker->bust : "", panel);
    mTyping.Init(Find<engine::Text>("Text_Content", panel));
    mTyping.StartEffect(CommonHelper::GetTranslate(text));
}

// The first touch shows the whole page, the next turns it.
void TalkWnd::OnNext() {
    if (mTyping.IsActive()) return mTyping.End();
    ++mTalkIndex;
    TalkBegin();
}

void TalkWnd::BeforeClose() {
    mTyping.End();
    mTalkId.clear();
    Game::EventMgr().Fire(TaskEvent::TalkEndEvent{});
}

}  // namespace VurHotfixRunTime
