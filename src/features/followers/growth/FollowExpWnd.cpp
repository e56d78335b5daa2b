#include "features/followers/growth/FollowExpWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/growth/Growth.h"
#include "protocol/Retinue.h"
#include "rules/Rules.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FollowExpWnd, WindowBase>();
static const SampleWindow<FollowExpWnd> sSample{
    [] { Game::WindowsMgr().ShowWindow<FollowExpWnd>(Game::Get<RetinueController>().GetRetinueInfo(2001)); }};

void FollowExpWnd::InitData(const RetinueInfo* follower) { mUnitId = follower ? follower->rid() : 0; }

const RetinueInfo* FollowExpWnd::Follower() const {
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(mUnitId);
    return follower && follower->UnHave() ? follower : nullptr;
}

void FollowExpWnd::AfterInit() {
    mBooks = ItemBoxes(Find("Content"), Find("Item"));
    mBooks.OnClick([this](ItemBox& box, int) { Read(box.ItemData->ID()); });
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("CloseBg", [this] { Close(); });
}

void FollowExpWnd::AfterShow() {
    Listen<RetinueEvent::RetinueUpdateEvent>(&FollowExpWnd::OnLvUpdate);
    Listen<OwnedEvent>(&FollowExpWnd::RefreshElemTool);
    RefreshElemTool();
}

void FollowExpWnd::RefreshElemTool() {
    std::vector<std::shared_ptr<ItemData>> books;
    if (const RetinueInfo* follower = Follower())
        for (const auto& book : follower->RetinueBase->UseItem.material)
            if (const auto held = static_cast<int>(Rules::CountOwned(book.ID)); held > 0)
                books.emplace_back(ItemData::Spawn())->Init(book.ID, held);
    mBooks.Show(books);
    for (int cell = 0; cell < mBooks.Count(); ++cell)
        if (const auto* row = ItemBaseManager::instance().Find(books[static_cast<size_t>(cell)]->ID()))
            SetText("Text_Name", row->name, mBooks.Get(cell)->ItemGo.get());
    SetActive("NoItem", books.empty());
}

void FollowExpWnd::Read(int itemId) {
    constexpr int kAboveMaster = 453, kTopLevel = 817;  // ids of texts
    const RetinueInfo* follower = Follower();
    if (!follower) return;
    if (!NeededExp(*follower)) return TipsWnd::ShowText(kTopLevel);
    if (follower->LV() >= Game::Get<CharacterDataController>().Level()) return TipsWnd::ShowText(kAboveMaster);
    Game::Get<RetinueController>().ReqRetinueLvUp(follower->RId(), itemId, 1);
}

// Closes the window once the follower has reached the highest level.
void FollowExpWnd::OnLvUpdate(const RetinueEvent::RetinueUpdateEvent& event) {
    const RetinueInfo* follower = Follower();
    if (follower && event.Is(Msg::RListType::UpdateLv, follower->RId()) &&
        !RetinueAttributeBaseManager::instance().Find(follower->rid(), follower->LV() + 1))
        Close();
}

}  // namespace VurHotfixRunTime
