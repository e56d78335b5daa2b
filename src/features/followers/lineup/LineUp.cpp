/*
 * Lets the player put together a line-up under the rules in mMode. AfterShow loads mTeam from the
 * mode or from the line-up confirmed last; Add, Remove and DropOn change it, and Refresh and
 * ShowFollowers draw the places and the list from it. Affirm hands it to the mode and keeps a copy
 * that stands in until the answer comes. While mIsChanged is set, neither Update nor OnRefused
 * loads anything over the player's changes. AfterInit must run first, because mTeam gets its size
 * from mPlaces.
 */
#include "features/followers/lineup/LineUp.h"

#include "battle/fight/FightingController.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/character/TopGradeController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/lineup/Embattle.h"
#include "protocol/CreateRole.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/lists/DragCopy.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kNobody = RetinueController::kNobody;

// What a place shows of the member who stands there.
struct Member {
    std::string name;
    int unitId = 0, level = 0, topGrade = 0;
    uint32_t skinId = 0;
    std::shared_ptr<const Msg::CharacterBuffer> buffer;
    std::shared_ptr<const Msg::UnitAttr> attributes;
};

// Serves the player's record and a follower's alike, as both have these fields under the same
// names. Without NorAttr the top grade is 0.
template <class Data>
Member MemberOf(const Data& data, std::string name, int unitId) {
    return {std::move(name),
            unitId,
            static_cast<int>(data.Level),
            data.NorAttr ? static_cast<int>(data.NorAttr->TopGrade) : 0,
            data.SkinId,
            data.BufferInfo,
            data.UnitAttr};
}

// Returns nullopt for an empty place, for the player while his data is missing, and for an id
// without a follower's record.
std::optional<Member> FindMember(int64_t id) {
    if (IsPlayer(id)) {
        const auto& character = Game::Get<CharacterDataController>();
        const auto& data = character.CharacterData();
        if (!data) return std::nullopt;
        return MemberOf(*data, engine::PlainWords(character.Name()), static_cast<int>(data->UnitId));
    }
    const RetinueInfo* follower = id == kNobody ? nullptr : Game::Get<RetinueController>().GetRetinueInfo(id);
    if (!follower) return std::nullopt;
    return MemberOf(*follower->mRetinueData, follower->mUnitBase ? follower->mUnitBase->Name : "", follower->rid());
}

}  // namespace

void ShowLineUpState(engine::Node* node, const std::optional<LineUpState>& state) {
    engine::Node *bars = node->Find("State"), *fallen = node->Find("Dead");
    // Set before the early returns, so the sign is also hidden when there is no state or the
    // template has no bars.
    if (fallen) fallen->SetActive(state && state->isFallen);
    if (!bars) return;
    bars->SetActive(state.has_value());
    if (!state) return;
    // A fallen member gets an empty health bar, whatever `hp` still says.
    ShowRatio(Utility::GameObj::Find<engine::Image>(bars, "Hp"), state->isFallen ? 0 : state->hp, 1);
    ShowRatio(Utility::GameObj::Find<engine::Image>(bars, "Pressure"), state->pressure, 1);
}

// Finds the places from the last child to the first: the party looks right, so the front place comes last.
void LineUpWnd::AfterInit() {
    mPlaces.clear();
    const auto& places = Find("RolePart")->Children();
    for (auto place = places.rbegin(); place != places.rend(); ++place) {
        engine::Node* node = place->get();
        // The index counts from the front: of three children, the last gets 0 and the first gets
        // 2. The handlers capture this index and not a reference to the place, because push_back
        // may move the elements.
        const size_t index = mPlaces.size();
        mPlaces.push_back({node});
        OnDragFigure(node, Find("Scaler", node), [=, this](engine::Node* over) { DropOn(index, over); });
        // Reads the member when the button is touched, as the place changes hands while the window
        // is open.
        RegisterEventClick(Find("RemoveBtn", node), [=, this] { Remove(mPlaces[index].member); });
    }
    mFollowers.Use(Find("FollowView"));
    RegisterEventClick("Button_Close", [this] { OnClose(); });
    RegisterEventClick("Button_Sure", [this] {
        Affirm();
        Close();
    });
}

// Update and OnRefused also call this to load the line-up again, so it must start from a clean
// mIsChanged.
void LineUpWnd::AfterShow() {
    Listen<RefusedEvent>(&LineUpWnd::OnRefused);
    mIsChanged = false;
    // Remembers the mode's own answer even if the confirmed line-up is shown instead, so that
    // Update can tell when the mode's changes.
    mModeTeam = mMode.team ? mMode.team() : std::vector<int64_t>();
    const Affirmed& last = mAffirmed[mMode.name];
    // Right after confirming, the mode may still return the old line-up. While the request is
    // open, a reopened window therefore shows the confirmed one.
    mTeam = Requests::IsOpen(last.answer.Number()) ? last.team : mModeTeam;
    if (!mMode.mayPlayerLeave && !Contains(RetinueController::kPlayer))  // the mode has no line-up yet
        mTeam.insert(mTeam.begin(), RetinueController::kPlayer);
    // Gives every place an entry: with five places, {1, 7} becomes {1, 7, 0, 0, 0}, and entries
    // beyond the places are cut off. Refresh and DropOn use a place's index in mTeam, and Add
    // needs the zeros to find a free place.
    mTeam.resize(mPlaces.size());
    Refresh();
    ShowFollowers();
    Game::EventMgr().Fire(FightMainEvents::ShowFllowTeamEvent{mTeam});
}

void LineUpWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    // Keeps the node, which only AfterInit looks up, and forgets the member and the figure, so
    // that the next showing builds each place anew.
    for (Place& place : mPlaces) place = {place.node};
    mFollowers.Clear();
    mHeads.Dispose();
}

// Shows the mode's line-up anew when an answer has changed it, unless the player has changed something here. Keeps the
// shown one while the mode's is unknown.
void LineUpWnd::Update(float) {
    if (mIsChanged || !mMode.team) return;
    const auto team = mMode.team();
    // Compares with mModeTeam and not with mTeam, which is padded with zeros and may hold the
    // confirmed line-up; those differences would reload the window on each frame.
    if (!team.empty() && team != mModeTeam) AfterShow();
}

// Shows the mode's line-up again in place of the refused one.
void LineUpWnd::OnRefused(const RefusedEvent& event) {
    // Refusals of other requests, or of another mode's line-up, do not concern what is shown here.
    if (!mIsChanged && event.request == mAffirmed[mMode.name].answer.Number()) AfterShow();
}

// ---- What the window shows

void LineUpWnd::Refresh() {
    for (size_t place = 0; place < mPlaces.size(); ++place) ShowPlace(mPlaces[place], mTeam[place]);
    SetText("Text", FightingController::GetTeamnFightingVal(mTeam), Find("Tips_TeamFighting"));
}

void LineUpWnd::ShowPlace(Place& place, int64_t id) {
    // A member who stays in his place keeps his figure. A place without a figure goes on even if
    // the id is the same, so an empty place has its RoleInfo hidden at the first showing.
    if (place.member == id && place.figure) return;
    // The pointer is cleared together with the figure, since the function may return below without
    // making a new one.
    if (place.figure) DestroyUnit(std::exchange(place.figure, nullptr));
    place.member = id;
    const auto member = FindMember(id);
    SetActive("RoleInfo", member.has_value(), place.node);
    if (!member) return;
    const bool isPlayer = IsPlayer(id);
    SetText("NameText", member->name, place.node);
    TopGradeController::RefreshTextFont(Find<engine::Text>("LvlText", place.node), member->level, member->topGrade,
                                        true);
    SetActive("FollowSign", !isPlayer, place.node);
    SetActive("RemoveBtn", !isPlayer || mMode.mayPlayerLeave, place.node);
    SetActive("Hopeless", RetinueController::PressureBuff(member->buffer.get()), place.node);
    ShowLineUpState(place.node, StateOf(id));
    // A unit without a row in the table gets no figure; his name, level and buttons are shown all
    // the same.
    if (UnitBaseManager::instance().Find(member->unitId))
        place.figure = CreateUnit(static_cast<uint32_t>(member->unitId), Find("Scaler", place.node), member->skinId);
}

// Lists the possible members, the strongest first.
void LineUpWnd::ShowFollowers() {
    std::vector<int64_t> members;
    for (const RetinueInfo* follower : Game::Get<RetinueController>().InfosForFightVal())
        members.push_back(follower->RId());
    // The player is listed under his UUID, though the line-up may name him 1; Contains treats the
    // two as the same member.
    if (mMode.mayPlayerLeave) members.push_back(Game::Get<CharacterDataController>().UUID());
    // The sort is stable, so members of equal strength keep the order in which they were gathered.
    std::ranges::stable_sort(members, std::greater(), &FightingController::GetFightingValByTeamId);
    SetActive("NoneText", members.empty());
    mFollowers.Fill(members, std::identity(), [this](engine::Node* cell, int64_t member) { ShowHead(cell, member); });
}

void LineUpWnd::ShowHead(engine::Node* cell, int64_t id) {
    constexpr uint32_t kBreaksDown = 100;
    const auto member = FindMember(id);
    UnitItem& head = mHeads.Of(cell);
    head.RefreshData(!member ? kNobody : IsPlayer(id) ? RetinueController::kPlayer : id);
    head.Mark(EUnitMark::InLineUp, Contains(id));
    // A pressure of 99 leaves the head unmarked, and 100 marks it.
    head.Mark(EUnitMark::BrokenDown, member && member->attributes && member->attributes->Pressure >= kBreaksDown);
    ShowLineUpState(cell, StateOf(id));
    RegisterEventClick(cell, [this, id] { Add(id); });
}

// Returns the member's state; nullopt in modes that keep no states.
std::optional<LineUpState> LineUpWnd::StateOf(int64_t member) const {
    return mMode.state ? mMode.state(member) : std::nullopt;
}

// ---- Changing the line-up

bool LineUpWnd::Contains(int64_t member) const {
    // The player goes by two ids: if mTeam holds 1, asking for his UUID also gives true, and Add
    // cannot put him in twice.
    return std::ranges::any_of(mTeam,
                               [&](int64_t one) { return one == member || (IsPlayer(one) && IsPlayer(member)); });
}

void LineUpWnd::Add(int64_t member) {
    constexpr int kIsFull = 268;
    if (Contains(member)) return;
    // Free places come last, so the first one lies right behind the last member: adding 9 to {1,
    // 7, 0} gives {1, 7, 9}.
    const auto free = std::ranges::find(mTeam, kNobody);
    if (free == mTeam.end()) return TipsWnd::ShowText(kIsFull);
    *free = member;
    OnTeamChange();
}

// Removes a member; those behind him move up.
void LineUpWnd::Remove(int64_t member) {
    const auto place = std::ranges::find(mTeam, member);
    // kNobody must be turned away, because the search would find it at the first free place.
    if (member == kNobody || place == mTeam.end()) return;
    // Erasing closes the gap and the new zero at the end keeps one entry for each place: {1, 7, 9}
    // without 7 becomes {1, 9, 0}.
    mTeam.erase(place);
    mTeam.push_back(kNobody);
    OnTeamChange();
}

// Follows each change of who is in the line-up. The list is drawn again too, since its heads carry
// the mark of membership.
void LineUpWnd::OnTeamChange() {
    mIsChanged = true;
    Refresh();
    ShowFollowers();
    Game::EventMgr().Fire(FightMainEvents::ChangeFllowTeamEvent{mTeam});
}

void LineUpWnd::DropOn(size_t from, const engine::Node* over) {
    // The figure may be let go over a child of a place, so the search asks which place lies above
    // `over`. A null `over` matches none.
    const auto target =
        std::ranges::find_if(mPlaces, [&](const Place& place) { return over && over->IsBelow(place.node); });
    if (target == mPlaces.end()) return;
    const auto to = static_cast<size_t>(target - mPlaces.begin());
    // Only two members can change places. A swap with an empty place would leave a gap in front of
    // a member, but free places must come last.
    if (to == from || mTeam[from] == kNobody || mTeam[to] == kNobody) return;
    std::swap(mTeam[from], mTeam[to]);
    mIsChanged = true;
    // The members are the same as before, so the marks in the list still hold and only the places
    // are drawn.
    Refresh();
}

// Hands the line-up to the mode, which sends it.
void LineUpWnd::Affirm() {
    constexpr float kPatience = 5;  // seconds after which the answer is late
    if (!mMode.affirm) return;
    // Kept by the mode's name, so that modes sharing this window do not show each other's
    // confirmed line-ups.
    Affirmed& last = mAffirmed[mMode.name];
    last.team = mTeam;
    last.answer.Begin(kPatience);
    // The mode receives one entry for each place, with the zeros of free places at the end.
    mMode.affirm(mTeam);
}

void LineUpWnd::OnClose() {
    constexpr int kNotSaved = 12149;
    // Closes without asking if nothing was changed or the mode does not want the question. Unsaved
    // changes are then lost, as AfterShow loads mTeam anew.
    if (!mIsChanged || !mMode.asksBeforeClose) return Close();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kNotSaved), [this] { Close(); });
}

}  // namespace VurHotfixRunTime
