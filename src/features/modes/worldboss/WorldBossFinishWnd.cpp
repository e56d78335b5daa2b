#include "features/modes/worldboss/WorldBossFinishWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/character/TopGradeController.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "protocol/Items.h"
#include "protocol/Units.h"
#include "protocol/WorldBoss.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Presentation.h"
#include "ui/Window.h"
#include "ui/widgets/AtlasHelper.h"
#include "world/procedures/ProcedureTypes.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<WorldBossFinishWnd, WindowBase>();

// What the next level takes; at the last one its own.
template <class Table>
int NeededExp(const Table& table, int id, int level) {
    const auto* next = table.Find(id, level + 1);
    const auto* row = next ? next : table.Find(id, level);
    return row ? std::max(static_cast<int>(row->Exp), 1) : 1;
}

}  // namespace

void WorldBossFinishWnd::AfterInit() {
    mRetinueContent.Use(Find("RetinueContent"), Find("PlayerInfoTemplate"));
    mRewardContent = ItemBoxes(Find("RewardContent"));
    RegisterEventClick("Button_Exit", [] {
        Game::Get<WorldBossController>().C2L_LeaveWb();
        Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{EProcedureType::House});
    });
}

void WorldBossFinishWnd::AfterShow() {
    constexpr int kDamage = 64;
    if (!mSettleData) return;
    SetText("Text_tips", engine::Format(CommonHelper::GetMessyBase(kDamage, "{0}"), mSettleData->HurtHp));
    mRetinueContent.Fill(mSettleData->List,
                         [this](engine::Node* row, const Msg::SettleObjList& member) { RefreshRetinue(row, member); });
    mRewardContent.Show(mSettleData->Item);
}

void WorldBossFinishWnd::RefreshRetinue(engine::Node* row, const Msg::SettleObjList& member) {
    const auto& hero = Game::Get<CharacterDataController>();
    const auto* skin = SkinOf(member.RoleId, member.SkinId);
    SetIcon("HeadIcon", EIconType::Unit, skin ? skin->icon : "", row);

    const auto* follower = RetinueBaseManager::instance().Find(member.RoleId);
    const auto* frame = follower ? CommonHelper::GetItemImageBase(follower->Rare) : nullptr;
    const bool isHeir = !follower && hero.IsTransfer();
    SetPicture("Bg", isHeir ? "LineageLogo" : AtlasHelper::CommonImage,
               frame    ? frame->ReHeadBG
               : isHeir ? "headkuang2_F"
                        : "headkuang2",
               row);

    const int topGrade = member.NorAttr ? static_cast<int>(member.NorAttr->TopGrade) : 0;
    TopGradeController::RefreshTextFont(Find<engine::Text>("LvlText", row), member.Level, topGrade, false);
    SetText("ExpText", engine::Format("+{0}", member.AddExp), row);
    const int needed = follower ? NeededExp(RetinueAttributeBaseManager::instance(), member.RoleId, member.Level)
                                : NeededExp(PlayerAttributeBaseManager::instance(), member.RoleId, member.Level);
    ShowRatio(Find<engine::Slider>("Exp", row), double{1} * member.AddExp + member.CurExp, needed);
}

}  // namespace VurHotfixRunTime
