#include "features/modes/tower/TowerWnd_ChooseThree.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueInfo.h"
#include "features/followers/lineup/Embattle.h"
#include "features/modes/tower/ChooseReFollowWnd.h"
#include "features/modes/tower/TowerController.h"
#include "features/modes/tower/TowerTeam.h"
#include "protocol/DailyTowerCommands.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TowerWnd_ChooseThree, WindowBase>();

namespace {

constexpr int kSkill = 1, kRevival = 4;  // values of TowerRadomBase::type
// Texts that tell the player what a boon did, by the boon's type.
constexpr std::array kEffects{0, 763, 764, 765, 0, 942};

TowerController& Tower() { return Game::Get<TowerController>(); }

}  // namespace

void TowerWnd_ChooseThree::AfterInit() { mMembers.Use(Find("FollowView")); }

void TowerWnd_ChooseThree::AfterShow() {
    Listen<TowerEvent::TowerRandomEvent>(&TowerWnd_ChooseThree::OnTowerRandom);
    Listen<TowerEvent::TowerUpdateEvent>(&TowerWnd_ChooseThree::ShowTeam);
    OnTowerRandom({});
    ShowTeam();
    SetText("Title", mDailyTowerBase ? mDailyTowerBase->name : "");
    CountDownTo(Find<engine::Text>("Text", Find("Time")), Tower().Info().ResetTime, {}, &TimeToReset);
    Tower().ReqDailyTowerRandom();
}

void TowerWnd_ChooseThree::BeforeClose() {
    mMembers.Clear();
    mHeads.Dispose();
}

// Asks for the boons again every few seconds until they are here: without a boon, nobody can climb on.
void TowerWnd_ChooseThree::UpdateOneSecond(float) {
    constexpr int kPatience = 5;
    if (mSecondsWithout >= 0 && ++mSecondsWithout % kPatience == 0) Tower().ReqDailyTowerRandom();
}

// ---- Showing the boons and the team

void TowerWnd_ChooseThree::OnTowerRandom(const TowerEvent::TowerRandomEvent& event) {
    constexpr int kUsed = 762;
    mSecondsWithout = event.BaseId.empty() ? 0 : -1;
    const engine::Node* cards = Find("ChooseContent");
    for (size_t index = 0; index < cards->ChildCount(); ++index) {
        engine::Node* card = cards->Child(index);
        const int id = index < event.BaseId.size() ? event.BaseId[index] : 0;
        const auto* boon = id ? TowerRadomBaseManager::instance().FindOrLog(id) : nullptr;
        SetActive(card, boon != nullptr);
        if (!boon) continue;
        SetText("Title", boon->title, card);
        SetText("Desc", boon->desc, card);
        SetPicture("Icon", "DailyChallenge", boon->icon, card);
        SetText("Text_Used", boon->type == kSkill ? CommonHelper::Format(kUsed, Tower().Info().SkillFlag ? 0 : 1) : "",
                card);
        RegisterEventClick(Find("Button_select", card), [this, index, id] { Choose(static_cast<int>(index), id); });
    }
}

// Shows everybody who could climb the tower, the player first.
void TowerWnd_ChooseThree::ShowTeam() {
    std::vector<int64_t> members{Game::Get<CharacterDataController>().UUID()};
    for (const RetinueInfo* follower : Game::Get<RetinueController>().InfosForFightVal())
        members.push_back(follower->RId());
    mMembers.Fill(members, std::identity(), [this](engine::Node* cell, int64_t member) {
        UnitItem& head = mHeads.Of(cell);
        head.RefreshData(IsPlayer(member) ? RetinueController::kPlayer : member);
        head.Mark(EUnitMark::InLineUp, Tower().IsJoinDisplay(member));
        ShowLineUpState(cell, TowerState(member));
    });
}

// ---- Choosing a boon

void TowerWnd_ChooseThree::Choose(int index, int id) {
    constexpr int kHadOne = 771, kNobodyFell = 768;
    const int type = TowerRadomBaseManager::instance().Find(id)->type;
    if (type == kSkill && !Tower().Info().SkillFlag) return TipsWnd::ShowText(kHadOne);
    if (type == kRevival) {
        auto fallen = Tower().DeadId();
        std::erase_if(fallen, IsPlayer);  // the boon revives only followers
        if (fallen.empty()) return TipsWnd::ShowText(kNobodyFell);
        Game::WindowsMgr().ShowWindow<ChooseReFollowWnd>(index, fallen);
        return;
    }
    if (type < 1 || type >= std::ssize(kEffects)) return;
    mChoosing.SendAwaiting<L2C_DailyTowerRandomUseCommand>([&] {
        Tower().ReqDailyTowerRandomUse(index, 0, [type] { TipsWnd::ShowText(kEffects[static_cast<size_t>(type)]); });
    });
}

}  // namespace VurHotfixRunTime
