#include "features/guild/hall/CreateGuildWnd.h"

#include "features/guild/hall/GuildController.h"
#include "features/guild/hall/GuildHelper.h"
#include "protocol/GuildCommands.h"
#include "startup/basics/Utility.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CreateGuildWnd, WindowBase>();
static const TabPage sPage{"CreateGuildWnd", "BuildingCreateGuildWnd", 7};

void CreateGuildWnd::AfterInit() {
    mFlags.Use(Find("Content"), Find("GuildSmallIcon"));
    mFlags.OnSelect([this](int64_t logo) {
        SetPicture("GuildBigIcon", "GuildFlag", GuildHelper::GuildBigIcon(static_cast<int>(logo)));
    });
    mPrice.Use(Find("Price"));
    RegisterEventClick("Button_Create", [this] { OnCreateBtn(); });
}

void CreateGuildWnd::AfterShow() {
    constexpr int kPrice = 49;
    for (const auto& [item, count] : ParsePairs(CommonHelper::GetMessyBase(kPrice))) mPrice.Show(item, count);
    mFlags.Fill(GuildHelper::GuildSmallIcon(),
                [this](engine::Node* row, const std::string& flag) { SetPicture("Icon", "GuildFlag", flag, row); });
    mFlags.SelectFirst();
}

void CreateGuildWnd::OnCreateBtn() {
    constexpr int kNoName = 683, kNoNotice = 684, kTooPoor = 544;
    const auto typed = [this](const char* field) {
        return std::string(Utility::Text::Trim(Find<engine::InputField>(field)->Value()));
    };
    const std::string name = typed("GuildName"), notice = typed("GuildText");
    if (name.empty()) return TipsWnd::ShowText(kNoName);
    if (notice.empty()) return TipsWnd::ShowText(kNoNotice);
    if (!mPrice.IsEnough()) return TipsWnd::ShowText(kTooPoor);
    mCreate.SendAwaiting<L2C_GuildInfo>(
        [&] { Game::Get<GuildController>().ReqGuildCreate(name, notice, static_cast<int>(mFlags.Selected())); });
}

}  // namespace VurHotfixRunTime
