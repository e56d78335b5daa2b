#include "features/character/CemeteryWnd.h"

#include "clock/HeartBeatController.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CemeteryWndEvent.h"
#include "features/character/CharacterDataController.h"
#include "features/character/TopGradeController.h"
#include "features/guide/FunctionController.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/Bag.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/TransferCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/items/ItemData.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<CemeteryWnd, WindowBase>();
const auto sPageType = Describe<CemeteryWnd_LifeStory, WindowBase>();
const TabPage sBuilding{
    "CemeteryWnd", "BuildingWnd", 10, {.isShown = [] { return Game::Get<CharacterDataController>().IsTransfer(); }}};
const TabPage sPage{
    "CemeteryWnd_LifeStory", "CemeteryWnd", 0, {.isShown = IsFunctionOpen<ClientBuildingType::Cemetery>}};

const SampleData sLives{[] {
    ReceiveCommand<L2C_TransferInfoCommand>([](auto& reply) {
        reply.LimitLv = 80;
        for (int life = 0; life < 4; ++life) {
            Msg::TransferInfoItem& one = Records::Add(reply.InfoItem);
            one.UnitId = 1010 + 10 * life;
            one.Name = "阿雾";
            one.Lv = 80;
            one.CreateTime = 1'680'000'000'000 + life * 9'000'000'000;
            one.NorAttr = std::make_shared<Msg::NorAttr>();
            one.NorAttr->TopGrade = 12 * life;
        }
    });
    ReceiveCommand<L2C_TransferEquipInfoCommand>([](auto& reply) {
        reply.UnitId = 1010;
        for (const int id : {202300, 203300, 206300}) {
            Msg::TransferEquipItem& one = Records::Add(reply.EquipItem);
            one.EquipId = id;
            one.Item = std::make_shared<Msg::Item>();
            one.Item->ItemId = id;
            one.Item->EquipData = std::make_shared<Msg::EquipData>();
            one.Item->EquipData->Quality = 3;
        }
    });
}};
const SampleWindow<CemeteryWnd_LifeStory> sSample{[] { return OpenWindow("BuildingWnd", 34, 0); }};

TransferController& Lives() { return Game::Get<TransferController>(); }

}  // namespace

void CemeteryWnd_LifeStory::AfterInit() {
    mRecords.Use(Find("Records"));
    mTabs.Use(Find("Classes"), nullptr, "Image_Page_Active");
    mTabs.OnSelect([](int64_t unitId) { Lives().GetEquips(static_cast<int>(unitId)); });
    mBag.Use(Find("BagView"));
    mBag.OnClick([this](ItemBox& box) {
        const auto item = Lives().GetItem(static_cast<size_t>(box.ItemData->Index));
        if (!item) return;  // the piece was taken just now
        Lives().mSelects = {item->EquipId};
        mBag.Refresh();
    });
    mBag.OnShow([](ItemBox& box) {
        const auto item = Lives().GetItem(static_cast<size_t>(box.ItemData->Index));
        box.Mark(EItemMark::Picked, item && std::ranges::count(Lives().mSelects, item->EquipId));
    });
    RegisterEventClick("Button_TakeOne", [this] { Take(false); });
    RegisterEventClick("Button_TakeALL", [this] { Take(true); });
    RegisterEventClick("Info", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
    RegisterEventClick("left", [this] { RefreshPage(mCurPageIndex - 1); });
    RegisterEventClick("right", [this] { RefreshPage(mCurPageIndex + 1); });
}

void CemeteryWnd_LifeStory::AfterShow() {
    constexpr int kRules = 13515;
    const auto character = Game::Get<CharacterDataController>().CharacterData();
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    SetText("LimitLv", Lives().mLimitLv);
    SetText("TransferCount", character && character->NorAttr ? character->NorAttr->TransferCount : 0);
    mCurPageIndex = 1;
    RefreshPage(1);
    Listen<CemeteryWndEvent::RefreshEquipEvent>(&CemeteryWnd_LifeStory::OnRefreshEquipEvent);
    RefreshEquipTab();
    OnRefreshEquipEvent();
}

void CemeteryWnd_LifeStory::BeforeClose() {
    mBag.Clear();
    mTabs.Deselect();
    Lives().mSelects.clear();
}

void CemeteryWnd_LifeStory::RefreshEquipTab() {
    mTabs.Fill(Lives().EquipClasses(), std::identity(), [this](engine::Node* tab, int unitId) {
        const auto* unit = UnitBaseManager::instance().Find(unitId);
        for (const char* look : {"Image_Page_Normal", "Image_Page_Active"})
            SetText("Text", unit ? unit->Name : "", Find(look, tab));
    });
    if (mTabs.Selected() == Rows::kNone) mTabs.SelectFirst();
}

// Lists the equipment anew, and deselects all pieces: a selected piece may have been taken.
void CemeteryWnd_LifeStory::OnRefreshEquipEvent() {
    Lives().mSelects.clear();
    std::vector<ItemList::Item> items;
    while (const auto left = Lives().GetItem(items.size())) {
        auto slot = std::make_shared<Msg::Slot>();
        slot->Item = left->Item;
        slot->Count = 1;
        slot->Index = static_cast<int>(items.size());
        items.push_back(ItemData::Spawn());
        items.back()->Init(std::move(slot));
    }
    mBag.ShowFromTop(std::move(items), ItemList::kFullRows);
}

void CemeteryWnd_LifeStory::RefreshPage(int page) {
    const int pages = Lives().GetPageCount();
    mCurPageIndex = std::clamp(page, 1, std::max(pages, 1));
    SetText("PageNum_Text", engine::Format("{0}/{1}", mCurPageIndex, pages));
    mRecords.Fill(Lives().GetTransferInfoByPage(mCurPageIndex),
                  [this](engine::Node* row, const Msg::TransferInfoItem& life) {
                      constexpr int kLevel = 71;
                      const auto* unit = UnitBaseManager::instance().Find(life.UnitId);
                      const int grade = life.NorAttr ? static_cast<int>(life.NorAttr->TopGrade) : 0;
                      SetIcon("UnitIcon", EIconType::Unit, unit ? unit->Icon : "", row);
                      SetActive("BeyondLvText", grade != 0, row);
                      if (grade)
                          TopGradeController::RefreshTextFont(Find<engine::Text>("BeyondLvText", row), 0, grade, true);
                      SetText("LvText", CommonHelper::Format(kLevel, life.Lv), row);
                      SetText("NameText", engine::PlainWords(life.Name), row);
                      const DateTime time = HeartBeatController::Date(life.CreateTime);
                      SetText("TimeText",
                              engine::Format("{0}/{1}/{2} {3}:{4}", time.Year(), time.Month(), time.Day(), time.Hour(),
                                             time.Minute()),
                              row);
                  });
}

void CemeteryWnd_LifeStory::Take(bool all) {
    constexpr int kPickFirst = 13512, kNothingThere = 13514;
    if (all && !Lives().GetItem(0)) return TipsWnd::ShowText(kNothingThere);
    if (!all && Lives().mSelects.empty()) return TipsWnd::ShowText(kPickFirst);
    const int64_t piece = all ? TransferController::kAll : Lives().mSelects.front();
    mWait.Press([&] { Lives().ReqTransferEquipGet(Lives().mSelectUnitId, piece); });
}

}  // namespace VurHotfixRunTime
