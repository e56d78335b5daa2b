#include "features/arena/competition/CompetitionWnd_Loading.h"

#include "battle/fight/BattleQueue.h"
#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "features/arena/competition/PvpUIEvent.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CompetitionWnd_Loading, WindowBase>();

// kAway: a distance from the middle, beyond the edge of the widest screen; kSeconds: how long a slide takes.
static constexpr float kAway = 1400, kSeconds = 0.6f;

void CompetitionWnd_Loading::AfterInit() { mPlace = Find("OhterInfo")->Rect()->AnchoredPosition().x; }

void CompetitionWnd_Loading::AfterShow() {
    Listen<PvpUIEvent::LoadingCloseEvent>(&CompetitionWnd_Loading::OnClose);
    mIsResLoaded = mAreFightersShown = false;
    mProgress.Start();
    engine::FadeTo(gameObject(), 1, 0);
    for (const char* block : {"OwnInfo", "OhterInfo"}) SetActive(block, false);
    RefreshFighterInfo();
}

void CompetitionWnd_Loading::Update(float) {
    RefreshFighterInfo();
    ShowRatio(Find<engine::Slider>("Slider_Progress"), mProgress.Step(mIsResLoaded), 1);
}

// Shows both sides as soon as the server has said who fights.
void CompetitionWnd_Loading::RefreshFighterInfo() {
    if (mAreFightersShown) return;
    const auto fight = Game::Get<BattleQueue>().ComingFight();
    if (!fight || !fight->Attacker || !fight->Defender) return;
    mAreFightersShown = true;
    ShowFighter(Find("OwnInfo"), *fight->Attacker);
    ShowFighter(Find("OhterInfo"), *fight->Defender);
    Slide(kAway, mPlace, engine::Ease::OutCubic);
}

// Slides both fighters' blocks, each on its side of the screen; from and to are distances from the middle.
void CompetitionWnd_Loading::Slide(float from, float to, engine::Ease ease) {
    for (const auto& [block, side] : {std::pair{"OwnInfo", -1.0f}, {"OhterInfo", 1.0f}}) {
        engine::RectTransform* rect = Find(block)->Rect();
        const float height = rect->AnchoredPosition().y;
        rect->SetAnchoredPosition({side * from, height});
        engine::MoveAnchored(Find(block), {side * to, height}, kSeconds).SetEase(ease).SetRealTime();
    }
}

void CompetitionWnd_Loading::ShowFighter(engine::Node* block, const Msg::FighterInfoDef& fighter) {
    constexpr int kLevel = 71;
    SetActive(block, true);
    const auto& places = Find("UnitView", block)->Children();
    size_t place = 0;
    for (const auto& unit : fighter.BattleUnitDatas) {
        if (!unit) continue;
        const auto* skin = SkinOf(static_cast<int>(unit->UnitId), unit->SkinId);
        if (!skin) continue;
        if (!RetinueBaseManager::instance().Find(static_cast<int>(unit->UnitId))) {
            SetIcon("HeadIcon", EIconType::Unit, skin->loadingIcon, block);
        } else if (place < places.size()) {
            engine::Node* cell = places[place++].get();
            SetIcon("UnitIcon", EIconType::Unit, skin->icon, cell);
            SetText("Level", unit->Level, cell);
        }
    }
    for (size_t free = 0; free < places.size(); ++free) SetActive(places[free].get(), free < place);

    const auto& owner = fighter.BattleOwnerInfo;
    if (!owner) return;
    SetText("NameText", engine::PlainWords(owner->Name), block);
    SetText("LevelText", CommonHelper::Format(kLevel, owner->Level), block);
    SetText("PointText", owner->Point, block);
    const auto* segment = SegmentBaseManager::instance().FindOrLog(owner->Segment);
    SetText("SegmentText", segment ? segment->name : "", block);
    SetPicture("SegIcon", AtlasHelper::PvPAltas, segment ? segment->icon : "", block);
}

void CompetitionWnd_Loading::OnClose() {
    Slide(mPlace, kAway, engine::Ease::InCubic);
    // The fade's end is reported even if the window was destroyed before; node is false then.
    engine::FadeTo(gameObject(), 0, kSeconds).SetRealTime().OnComplete([this, node = engine::Ref(gameObject())] {
        if (node) Close();
    });
}

}  // namespace VurHotfixRunTime
