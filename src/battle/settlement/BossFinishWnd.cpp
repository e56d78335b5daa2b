#include "battle/settlement/BossFinishWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/character/TopGradeController.h"
#include "protocol/Items.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Presentation.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

// Returns the experience needed for the next level; at the highest level, the experience that this level needed.
template <class Table>
static int NeededExp(const Table& table, int id, int level) {
    const auto* next = table.Find(id, std::min(level, std::numeric_limits<int>::max() - 1) + 1);
    const auto* row = next ? next : table.Find(id, level);
    return row ? std::max(static_cast<int>(row->Exp), 1) : 1;
}

void BossFinishWnd::AfterInit() {
    mRetinueContent.Use(Find("RetinueContent"), Find("PlayerInfoTemplate"));
    mRewardContent = ItemBoxes(Find("RewardContent"));
    RegisterEventClick("Button_Exit", [this] {
        mTellLeaving();
        Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{EProcedureType::House});
    });
}

void BossFinishWnd::AfterShow() {
    SetActive("Text_tips", mSettlement.hasArrived);
    SetActive("Reward", !mSettlement.items.empty());
    SetText("Text_tips", engine::Format(CommonHelper::GetMessyBase(mDamageText, "{0}"), mSettlement.damage));
    mRetinueContent.Fill(mSettlement.members, [this](engine::Node* row, const BossSettlement::Member& member) {
        RefreshRetinue(row, member);
    });
    mRewardContent.Show(mSettlement.items);
}

void BossFinishWnd::RefreshRetinue(engine::Node* row, const BossSettlement::Member& member) {
    const auto* skin = SkinOf(member.unitId, member.skinId);
    SetIcon("HeadIcon", EIconType::Unit, skin ? skin->icon : "", row);

    const auto* follower = RetinueBaseManager::instance().Find(member.unitId);
    const auto* frame = follower ? CommonHelper::GetItemImageBase(follower->Rare) : nullptr;
    const bool isHeir = !follower && Game::Get<CharacterDataController>().IsTransfer();
    SetPicture("Bg", isHeir ? "LineageLogo" : AtlasHelper::CommonImage,
               frame    ? frame->ReHeadBG
               : isHeir ? "headkuang2_F"
                        : "headkuang2",
               row);

    constexpr int kGreat = 100;
    SetActive("BeyondBg2", member.topGrade > 0 && member.topGrade < kGreat, row);
    SetActive("BeyondBg1", member.topGrade >= kGreat, row);
    TopGradeController::RefreshTextFont(Find<engine::Text>("LvlText", row), member.level, member.topGrade, false);
    SetText("ExpText", engine::Format("+{0}", member.learned), row);
    const int needed = follower ? NeededExp(RetinueAttributeBaseManager::instance(), member.unitId, member.level)
                                : NeededExp(PlayerAttributeBaseManager::instance(), member.unitId, member.level);
    ShowRatio(Find<engine::Slider>("Exp", row), double{1} * member.learned + member.known, needed);
}

}  // namespace VurHotfixRunTime
