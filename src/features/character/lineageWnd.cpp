#include "features/character/lineageWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/character/SelectTipsWnd_lineage.h"
#include "features/character/TransferController.h"
#include "protocol/CreateRole.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using TransferType = SelectTipsWnd_lineage::TransferType;

const auto sType = Describe<lineageWnd, WindowBase>();
constexpr int kLines = 2, kFirstLine = 31128;  // the story's number of lines; the first line's text id

CharacterDataController& Character() { return Game::Get<CharacterDataController>(); }
TransferController& Lives() { return Game::Get<TransferController>(); }

}  // namespace

void lineageWnd::AfterInit() {
    mWriter.Init(Find<engine::Text>("Text_Content"));
    RegisterEventClick("Bg", [this] { OnClick(); });
}

void lineageWnd::AfterShow() {
    mStep = 0;
    ShowLine();
}

void lineageWnd::ShowLine() { mWriter.StartEffect(CommonHelper::GetTranslate(kFirstLine + mStep)); }

void lineageWnd::OnClick() {
    if (mWriter.IsActive()) return mWriter.End();
    if (mStep + 1 >= kLines) return AskPlayer();
    ++mStep;
    ShowLine();
}

void lineageWnd::AskPlayer() {
    const auto character = Character().CharacterData();
    const int lives = character && character->NorAttr ? static_cast<int>(character->NorAttr->TransferCount) : 0;
    const auto& prices = RespawnAttributeBaseManager::instance();
    const auto* price = prices.Find(std::min(lives + 1, static_cast<int>(prices.Size())));
    if (lives == 0 || !price) return Confirm(false);
    const int item = price->cost.ID, count = price->cost.Num;
    Game::WindowsMgr().ShowWindow<SelectTipsWnd_lineage>(
        item, count, SelectTipsWnd_lineage::Callback([this, item, count](TransferType type) {
            if (type == TransferType::Neither) return Decline();
            if (type == TransferType::Lineage) return Confirm(false);
            WithEnough(item, count, [this] { Confirm(true); });
        }));
}

void lineageWnd::Confirm(bool isBreak) {
    constexpr int kBreak = 13525, kLineage = 31130;  // ids of texts
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, CommonHelper::GetTranslate(isBreak ? kBreak : kLineage),
        [this, isBreak] {
            if (isBreak && !Lives().ReqTransferTrigger(Character().UnitID(), true)) return;
            Close();
            if (!isBreak) OpenWindow("CreateRoleWnd", true);
        },
        [this] { Decline(); });
}

void lineageWnd::Decline() {
    Lives().Decline();
    Close();
}

}  // namespace VurHotfixRunTime
