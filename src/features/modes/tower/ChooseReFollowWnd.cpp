#include "features/modes/tower/ChooseReFollowWnd.h"

#include "features/followers/RetinueController.h"
#include "features/followers/RetinueInfo.h"
#include "features/modes/tower/TowerController.h"
#include "protocol/DailyTowerCommands.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ChooseReFollowWnd, WindowBase>();

struct Fallen {
    int64_t id;
    std::string name;
    const SkinBase* skin;
};

std::optional<Fallen> FindFallen(int64_t id) {
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(id);
    if (!follower || !follower->mUnitBase) return std::nullopt;
    return Fallen{id, follower->mUnitBase->Name, follower->mSkinBase};
}

}  // namespace

void ChooseReFollowWnd::AfterInit() {
    mUnits.Use(Find("UnitView"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void ChooseReFollowWnd::AfterShow() {
    std::vector<Fallen> fallen;
    for (const int64_t id : mFallen)
        if (auto unit = FindFallen(id)) fallen.push_back(std::move(*unit));
    mUnits.Fill(fallen, &Fallen::id, [this](engine::Node* cell, const Fallen& unit) {
        SetText("Name", unit.name, cell);
        SetIcon("UnitIcon", EIconType::Unit, unit.skin ? unit.skin->Inactivated : "", cell);
        UIHelper::GreyImage(Find<engine::Image>("UnitIcon", cell), true);
        RegisterEventClick(cell, [this, id = unit.id, name = unit.name] { AskToRevive(id, name); });
    });
}

void ChooseReFollowWnd::AskToRevive(int64_t member, const std::string& name) {
    constexpr int kAsk = 766, kRevived = 767;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kAsk, name), [=, this] {
        mRevive.SendAwaiting<L2C_DailyTowerRandomUseCommand>([&] {
            Game::Get<TowerController>().ReqDailyTowerRandomUse(mChooseIndex, member,
                                                                [name] { TipsWnd::ShowText(kRevived, name); });
        });
    });
}

}  // namespace VurHotfixRunTime
