/*
 * Compares a follower's present star step with the one before and closes itself after two seconds.
 * InitData keeps only his id, with which AfterShow looks up the record, fills the head and the
 * stars, and lists the attributes that gained. Update adds up the time from the zero that
 * AfterShow sets.
 */
#include "features/followers/growth/StarUpWnd_Follow.h"

#include "features/followers/RetinueController.h"
#include "features/followers/growth/Growth.h"
#include "tables/catalogue/Followers.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<StarUpWnd_Follow, WindowBase>();
static const SampleWindow<StarUpWnd_Follow> sSample{
    [] { Game::WindowsMgr().ShowWindow<StarUpWnd_Follow>(Game::Get<RetinueController>().GetRetinueInfo(2003)); }};

void StarUpWnd_Follow::InitData(const RetinueInfo* follower) { mUnitId = follower ? follower->rid() : 0; }

void StarUpWnd_Follow::AfterInit() {
    mHead.emplace(Find("HeadBg"));
    mAttris.Use(Find("AttriGrid"), Find("attri"));
    RegisterEventClick("bgmask", [this] { Close(); });
}

void StarUpWnd_Follow::AfterShow() {
    // If the same window object is shown again, time left over from the last showing would close
    // it early.
    mPassTime = 0;
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(mUnitId);
    if (!follower || !follower->RetinueStarBase) return;
    mHead->RefreshData(follower->RId());
    ShowStars(Find("StarPart"), follower->Star());
    // At the first step StepBefore returns null, which StarAttributes accepts for either side.
    auto attributes = StarAttributes(StepBefore(*follower), follower->RetinueStarBase);
    // Attributes that the step left as they were have an empty gain and are dropped before the
    // lines are filled.
    std::erase_if(attributes, [](const AttributeRow& row) { return row.Gain().empty(); });
    mAttris.Fill(attributes, [this](engine::Node* line, const AttributeRow& row) {
        SetText("attriName", row.Name(), line);
        SetText("last", row.Value(), line);
        SetText("now", row.Next(), line);
    });
}

void StarUpWnd_Follow::Update(float deltaTime) {
    constexpr float kShown = 2;
    if ((mPassTime += deltaTime) >= kShown) Close();
}

}  // namespace VurHotfixRunTime
