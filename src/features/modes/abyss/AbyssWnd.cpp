#include "features/modes/abyss/AbyssWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/guide/GuideController.h"
#include "features/modes/abyss/AbyssController.h"
#include "features/modes/abyss/AbyssEvents.h"
#include "features/modes/abyss/AbyssWnd_MiniMap.h"
#include "features/modes/abyss/AbyssWnd_Preview.h"
#include "protocol/Abyss.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Towers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<AbyssWnd, WindowBase>();

namespace {

enum Tab { Map, Ranking };

AbyssController& Abyss() { return Game::Get<AbyssController>(); }

bool IsLocked(const AbyssBase& floor) { return Game::Get<CharacterDataController>().HighestLevel() < floor.lvlimit; }

}  // namespace

void AbyssWnd::AfterInit() {
    SetTabRoot(Find("Tag"), [this](int tab, WindowBase*) { SetActive("Information", tab == Map); });
    mFloors.Use(Find("FloorContent"), Find("Floor"));
    mFloors.OnSelect([this](int64_t id) { SelectFloor(id); });
    mDrops = ItemBoxes(Find("ItemList"));
    mPlays.Use(Find<engine::Text>("Count"), Find("Button_Add"), [this] { return PlaysOfFloor(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Button_Enter", [this] {
        constexpr int kAbyssTeams = 3;
        OpenWindow("TeamWnd", kAbyssTeams);
        Close();
    });
}

void AbyssWnd::InitSubWindow() {
    mMap = CreateChildWindow<AbyssWnd_MiniMap>(Find("MapNode"));
    mMap->OnClickMap([this](int bossId) { OnClickMap(bossId); });
    mPreview = CreateChildWindow<AbyssWnd_Preview>(Find("Preview"));
    AddRelation(Map, mMap);
    AddRelation(Ranking, mPreview);
}

void AbyssWnd::AfterShow() {
    Listen<AbyssEvents::L2C_AbyssMapInfoEvent>(&AbyssWnd::Refresh);
    Abyss().C2L_AbyssMapInfo();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::AbyssStart);
    mFloors.Deselect();
    Reset();
    Refresh();
    TabIndex(Map);
}

void AbyssWnd::BeforeClose() {
    mDrops.Clear();
    mFloor = nullptr;
}

void AbyssWnd::Refresh() {
    constexpr int kOpensAt = 1204;  // row of MessyBase
    mFloors.Fill(
        AbyssBaseManager::instance().Rows(), &AbyssBase::id, [this](engine::Node* row, const AbyssBase& floor) {
            const bool isLocked = IsLocked(floor);
            SetText("Name", floor.name, row);
            SetActive("Lock", isLocked, row);
            SetActive("Level", isLocked, row);
            if (isLocked)
                SetText("Level", engine::Format(CommonHelper::GetMessyBase(kOpensAt, "{0}等级解锁"), floor.lvlimit),
                        row);
        });
    if (mFloors.Selected() == Rows::kNone)
        mFloors.SelectFirst();
    else
        SelectFloor(mFloors.Selected());
}

void AbyssWnd::SelectFloor(int64_t id) {
    mFloor = AbyssBaseManager::instance().Find(id);
    if (!mFloor) return;
    SetText("FloorName", mFloor->name);
    SetText("Description", mFloor->des);
    SetText("Needed", engine::Format("角色达到{0}级", mFloor->lvlimit));
    SetActive("Button_Enter", PlaysOfFloor().left > 0);
    SetActive("Button_Add", !IsLocked(*mFloor));  // entries that are bought end with the day
    mPlays.Refresh();
    mMap->InitData(Abyss().MapOf(mFloor->id));
    mPreview->InitData(mFloor->id);
    if (CurrentChildWnd()) CurrentChildWnd()->Show();  // shows the new floor on the open page
}

// Returns the entries to the floor that are left today or for sale. tradeTips has the question before each purchase.
Plays AbyssWnd::PlaysOfFloor() const {
    constexpr int kBuy = 31120, kSoldOut = 31119;
    if (!mFloor) return {};
    const auto record = Abyss().RecordOf(mFloor->id);
    Plays plays{.left = record ? std::max(mFloor->count1 - record->Count, 0) : 0, .most = mFloor->count1};
    plays.bought = record ? record->PayCount : 0;
    plays.forSale = record ? mFloor->count2 : 0;
    plays.questions.clear();
    for (const int64_t text : ParseNumbers(mFloor->tradeTips)) {
        const bool isKnown = !CommonHelper::GetTranslate(static_cast<int>(text)).empty();
        plays.questions.push_back(isKnown ? static_cast<int>(text) : kBuy);
    }
    if (plays.questions.empty()) plays.questions = {kBuy};
    plays.soldOut = kSoldOut;
    plays.buy = [id = mFloor->id] {
        Abyss().C2L_AbyssBuyCount(id);
        Abyss().C2L_AbyssMapInfo();
    };
    return plays;
}

// Shows a boss of the map and what he may drop; 0: no boss.
void AbyssWnd::OnClickMap(int bossId) {
    constexpr size_t kMost = 4;
    const auto* boss = AbyssBossBaseManager::instance().Find(bossId);
    const auto* unit = boss ? UnitBaseManager::instance().Find(boss->bossid) : nullptr;
    const auto* drops = boss ? DropGroupBaseManager::instance().Find(std::atoi(boss->dropGroupId.c_str())) : nullptr;
    SetText("BossName", unit ? unit->Name : bossId ? std::to_string(bossId) : "");
    std::vector<ItemPair> items;  // their counts stay 0, since they are up to chance
    if (drops)
        for (const auto& item : drops->CommonItems2.data) items.push_back({item.ItemID, 0});
    items.resize(std::min(items.size(), kMost));
    mDrops.Show(items);
}

}  // namespace VurHotfixRunTime
