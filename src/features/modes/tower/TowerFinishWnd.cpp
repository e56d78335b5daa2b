#include "features/modes/tower/TowerFinishWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "protocol/DailyTower.h"
#include "protocol/Items.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"
#include "world/builders/ProcedureTypes.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TowerFinishWnd, WindowBase>();

void TowerFinishWnd::AfterInit() {
    mMembers.Use(Find("PlayerContent"), Find("PlayerInfoTemplate"));
    mItems = ItemBoxes(Find("RewardContent"));
    RegisterEventClick("Button_Exit",
                       [] { Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{EProcedureType::House}); });
}

void TowerFinishWnd::AfterShow() {
    constexpr int kWon = 774, kLost = 956;
    if (!mSettleData) return;
    const bool isWon = mSettleData->IsWin;
    SetActive("Success", isWon);
    SetActive("Fail", !isWon);
    SetActive("Reward", isWon);
    SetText("Text_tips",
            CommonHelper::Format(isWon ? kWon : kLost, mSettleData->CurLevel, mSettleData->HostoryMaxLevel));
    mMembers.Fill(mSettleData->Info,
                  [this](engine::Node* row, const Msg::TowerSettleInfo& member) { ShowMember(row, member); });
    mItems.Show(isWon ? mSettleData->Oitem : decltype(mSettleData->Oitem)());
}

void TowerFinishWnd::ShowMember(engine::Node* row, const Msg::TowerSettleInfo& member) {
    ShowRatio(Find<engine::Slider>("Blood", row), member.CurrentHp, member.MaxHp);
    ShowRatio(Find<engine::Slider>("pressure", row), member.CurPressure, member.MaxPressure);
    SetActive("Dead", member.IsDead, row);
    const auto* unit = UnitBaseManager::instance().FindOrLog(member.RoleId);
    SetIcon("HeadIcon", EIconType::Unit, unit ? unit->Icon : "", row);
    if (!unit) return;
    const bool isPlayer = UnitHelper::IsRole(static_cast<EUnitType>(unit->Type));
    SetText("Name", isPlayer ? engine::PlainWords(Game::Get<CharacterDataController>().Name()) : unit->Name, row);
    const auto* follower = RetinueBaseManager::instance().Find(member.RoleId);
    const auto* frame = follower ? CommonHelper::GetItemImageBase(follower->Rare) : nullptr;
    if (frame)
        SetPicture("Bg", AtlasHelper::CommonImage, frame->ReHeadBG, row);
    else if (Game::Get<CharacterDataController>().IsTransfer())
        SetPicture("Bg", "LineageLogo", "headkuang2_F", row);
    else
        SetPicture("Bg", AtlasHelper::CommonImage, "headkuang2", row);
}

}  // namespace VurHotfixRunTime
