#include "features/followers/growth/FollowWnd_Star.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/growth/Growth.h"
#include "features/followers/growth/StarUpWnd_Follow.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "protocol/Retinue.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/lists/ShortList.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<FollowWnd_Star, WindowBase>();
const TabPage sPage{
    "FollowWnd_Star", "Building_FollowBuilding", 1, {.mark = MarkTab<Build_Bubble::Follow, Build_Child::Subset_1>}};

constexpr int kTooFew = 447;                                          // id of a text
constexpr int kShine = 23, kHalfStar = 24, kNewStar = 25, kRow = 26;  // ids of effects
constexpr float kStarComes = 0.1f, kNotice = 0.9f;                    // seconds after the burst of light

RetinueController& Retinue() { return Game::Get<RetinueController>(); }

const RetinueInfo* Shown() {
    const RetinueInfo* follower = Retinue().OwnShownRetinue();
    return follower && follower->RetinueStarBase ? follower : nullptr;
}

}  // namespace

void FollowWnd_Star::AfterInit() {
    mMaterials = UIGridTool(Find("ItemContent"), Find("Item"));
    mCosts.clear();  // old cost lines belong to a view that is gone
    mTicks = UIGridTool(Find("StarExpFill"), Find("StarExpLine"));
    mAttris.Use(Find("Content", Find("AttriView")));
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Button_Sure", [this] { OnSureBtn(); });
}

void FollowWnd_Star::AfterShow() {
    Listen<RetinueEvent::ClickRetinueCompoundEvent>(&FollowWnd_Star::ShowFollower);
    Listen<RetinueEvent::RetinueUpdateEvent>(&FollowWnd_Star::OnUpdateInfo);
    Listen<OwnedEvent>(&FollowWnd_Star::UpgradeMaterial);
    ShowFollower();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::FollowStar);
}

void FollowWnd_Star::BeforeClose() {
    mNoticeIn = 0;
    for (const auto& cost : mCosts) cost->Hide();
}

void FollowWnd_Star::ShowFollower() {
    RefreshStarInfo();
    Reveal(mMaterials.Get(0));
}

void FollowWnd_Star::RefreshStarInfo() {
    const RetinueInfo* follower = Shown();
    SetActive("Star", follower != nullptr);
    if (!follower) return;
    mEffects->ClearAllEffect();
    SetText("NameText", follower->mUnitBase ? follower->mUnitBase->Name : "");
    UpgradeMaterial();
    SevenStarAlignment(*follower);
    RefreshAttri(*follower);
}

// ---- The price of the next step

void FollowWnd_Star::UpgradeMaterial() {
    const RetinueInfo* follower = Shown();
    if (!follower) return;
    SetActive("Cost", !follower->MaxStar());
    SetActive("MaxStar", follower->MaxStar());
    const auto& materials = follower->RetinueStarBase->item.material;
    mMaterials.Fill(materials, [&](engine::Node* line, const auto& material, int index) {
        if (index == std::ssize(mCosts)) mCosts.emplace_back(std::make_unique<CostLine>())->Use(line);
        mCosts[static_cast<size_t>(index)]->Show(material.ID, material.Num);
    });
    ScrollIfTooLong(Find("ItemContent"));
    UIHelper::GreyImage(Find<engine::Image>("Button_Sure"), !follower->CanPromote());
}

void FollowWnd_Star::OnSureBtn() {
    const RetinueInfo* follower = Shown();
    if (!follower || follower->MaxStar()) return;
    if (!follower->CanPromote()) return TipsWnd::ShowText(kTooFew);
    mWait.Press([&] { Retinue().ReqRetinueStarUp(follower->RId()); });
}

// ---- The constellation

// Shows the stars. The first picture is a half-won star; the others are whole stars, each joined to the next by a line.
void FollowWnd_Star::SevenStarAlignment(const RetinueInfo& follower) {
    const ::RetinueStarBase::ShowStar& shown = follower.RetinueStarBase->StarExp;
    const int star = shown.Star, steps = shown.lv, ofSteps = shown.totalLv;
    const double part = ofSteps > 0 ? static_cast<double>(steps) / ofSteps : 0;
    const auto& stars = Find("StarPart")->Children();
    for (int index = 0; index < std::ssize(stars); ++index) {
        engine::Node* picture = stars[static_cast<size_t>(index)].get();
        engine::KillTweens(picture);
        picture->SetLocalScale({1, 1, 1});
        picture->SetActive(index == 0 ? star < 1 && steps > 0 : star >= index);
        if (index > 0 && star >= index) mEffects->PlayEffect(kShine, picture);
    }
    const auto& lines = Find("StarExp")->Children();
    for (int index = 0; index < std::ssize(lines); ++index)
        ShowRatio(lines[static_cast<size_t>(index)]->Get<engine::Image>(),
                  index < star - 1    ? 1
                  : index == star - 1 ? part
                                      : 0,
                  1);
    const bool isUnderWay = star > 0 && star < std::ssize(stars) - 1 && steps > 0 && !follower.MaxStar();
    engine::Node* head = Find("E_sx_tou");
    SetActive(head, isUnderWay);
    if (isUnderWay) {
        const auto place = [&](int index) { return stars[static_cast<size_t>(index)]->Rect()->AnchoredPosition(); };
        head->Rect()->SetAnchoredPosition(place(star) + (place(star + 1) - place(star)) * static_cast<float>(part));
    }
    SetText("Text", star, Find("StarExp2"));
    follower.MaxStar() ? StarLine(1, 1) : StarLine(steps, ofSteps);
    SetActive("StarNum", !follower.MaxStar());
}

// Shows the steps towards the next star as a bar, with a mark between steps.
void FollowWnd_Star::StarLine(int steps, int ofSteps) {
    engine::Node* fill = Find("StarExpFill");
    ShowRatio(fill->Get<engine::Image>(), steps, ofSteps, Find<engine::Text>("StarNum"));
    const float width = fill->Rect()->Size().x;
    mTicks.GenerateElem(std::max(ofSteps - 1, 0));
    for (int tick = 1; tick < ofSteps; ++tick)
        mTicks.Get(tick - 1)->Rect()->SetAnchoredPosition(
            {width * (static_cast<float>(tick) / static_cast<float>(ofSteps) - 0.5f), 0});
}

// ---- The attributes that a step gives

void FollowWnd_Star::RefreshAttri(const RetinueInfo& follower) {
    mAttris.Fill(StarAttributes(follower.RetinueStarBase, follower.NextRetinueStarBase), &AttributeRow::type,
                 [this](engine::Node* line, const AttributeRow& row) {
                     SetText("Name", row.Name(), line);
                     SetText("Now", row.Value(), line);
                     SetText("Next", row.Gain(), line);
                     SetActive("Arrow", !row.Gain().empty(), line);
                 });
}

void FollowWnd_Star::OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event) {
    const RetinueInfo* follower = Shown();
    if (!follower || !event.Is(Msg::RListType::UpdateStar, follower->RId())) return;
    RefreshStarInfo();
    const ::RetinueStarBase* before = StepBefore(*follower);
    if (!before) return;
    for (const AttributeRow& row : StarAttributes(before, follower->RetinueStarBase))
        if (engine::Node* line = row.Gain().empty() ? nullptr : mAttris.Of(row.type)) mEffects->PlayEffect(kRow, line);
    const auto &was = before->StarExp, &is = follower->RetinueStarBase->StarExp;
    if (is.Star > was.Star || (is.Star < 1 && was.lv < 1)) ShowNewStar(*follower);
}

// Lets the new star grow out of a burst of light. A whole star is announced after that.
void FollowWnd_Star::ShowNewStar(const RetinueInfo& follower) {
    const int star = follower.RetinueStarBase->StarExp.Star;
    const auto& stars = Find("StarPart")->Children();
    if (star >= std::ssize(stars)) return;
    engine::Node *picture = stars[static_cast<size_t>(star)].get(), *place = Find("EffectRoot");
    mEffects->ClearItemEffect(picture);
    picture->SetLocalScale({0, 0, 1});
    engine::ScaleTo(picture, {1, 1, 1}, 0.5f).SetEase(engine::Ease::OutBack).SetDelay(kStarComes);
    place->Rect()->SetAnchoredPosition(picture->Rect()->AnchoredPosition());
    mEffects->PlayEffect(star > 0 ? kNewStar : kHalfStar, place);
    if (star < 1) return;
    mNoticeIn = kNotice;
    mRisen = follower.rid();
}

void FollowWnd_Star::Update(float deltaTime) {
    if (mNoticeIn <= 0 || (mNoticeIn -= deltaTime) > 0) return;
    Game::WindowsMgr().ShowWindow<StarUpWnd_Follow>(Retinue().GetRetinueInfo(mRisen));
}

}  // namespace VurHotfixRunTime
