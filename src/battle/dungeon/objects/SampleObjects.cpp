// Sample data for the windows about map objects, with a team of three, to look at them without a server.
#include "battle/dungeon/objects/AttrTestChooseWnd.h"
#include "battle/dungeon/objects/DivinationWnd.h"
#include "battle/dungeon/objects/MapWnd_ChooseThree.h"
#include "battle/dungeon/objects/PveChooseWnd.h"
#include "battle/dungeon/objects/Tips_MysteryMerchantWnd.h"
#include "battle/dungeon/objects/TrialSelectWnd.h"
#include "battle/run/PveBattleController.h"
#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

// In milliseconds, as it is added to HeartBeatController::MSecond(): 30 seconds.
constexpr int64_t kTimeToDecide = 30'000;
constexpr int kStele = 1, kChest = 21;  // rows of SceneObjectBase

// Sets up a run with three units. It has to come before a window is shown, because the team
// windows take their portraits from PveBattleController.
void SetOut() {
    PveBattleController::Start run;
    run.BattleID = 1001;
    run.Map = std::make_shared<Msg::MapInfo>();
    for (const uint32_t unitId : {1010u, 1020u, 1030u}) {
        auto& unit = run.Team.emplace_back(std::make_shared<Msg::BattleUnitData>());
        unit->UnitId = unitId;
        // The size is read after emplace_back, so it is 1 for the first unit. That unit gets the
        // player's own UUID, by which OwnPortrait() finds it; the others use their unit id, such
        // as 1020, which keeps the keys apart.
        unit->Uuid = run.Team.size() == 1 ? Game::Get<CharacterDataController>().UUID() : unitId;
        unit->LeaderFlag = run.Team.size() == 1;
    }
    Game::Get<PveBattleController>().InitPveBattleInfo(std::move(run));
}

// Sets up the run as well, so a sample that calls this doesn't need SetOut(). The deadline is
// counted from the moment of the call.
auto Notice() {
    SetOut();
    auto notice = std::make_shared<Msg::L2C_NoticeTriggerMapObj>();
    notice->TimeStamp = HeartBeatController::MSecond() + kTimeToDecide;
    return notice;
}

auto Object(int kind) {
    auto object = std::make_shared<Msg::MapObjectData>();
    object->SceneObjectID = static_cast<uint32_t>(kind);
    return object;
}

template <class Window, class... A>
void Show(const A&... values) {
    Game::WindowsMgr().ShowWindow<Window>(values...);
}

const SampleWindow<PveChooseWnd> sVote{[] {
    const auto notice = Notice();
    notice->TopicId = 1;
    for (const int text : {40042, 40043, 40044}) {
        auto& answer = notice->ChooseItem.emplace_back(std::make_shared<Msg::ChooseItem>());
        // Ids run from 1 to 3 while positions run from 0 to 2, so a mix-up of the two shows in the
        // window.
        answer->ChooseId = static_cast<int>(notice->ChooseItem.size());
        answer->TranslateId = text;
    }
    Show<PveChooseWnd>(notice);
}};
const SampleWindow<MapWnd_ChooseThree> sGifts{[] {
    const auto notice = Notice();
    notice->ChooseBuffId = 1;
    // Leaves out position 1, so from the second card on the buff's position differs from the slot.
    notice->ChooseBuffIndex = {0, 2, 3};
    Show<MapWnd_ChooseThree>(notice);
}};
const SampleWindow<AttrTestChooseWnd> sTests{[] {
    const auto notice = Notice();
    notice->AttrTestChooseId = {10, 31, 52};
    Show<AttrTestChooseWnd>(notice, Object(kStele));
}};
const SampleWindow<TrialSelectWnd> sTrial{[] {
    // This window takes a result message instead of a trigger notice, so the run is set up
    // directly and the deadline is set by hand below.
    SetOut();
    const auto chosen = std::make_shared<Msg::L2C_NoticeAttrTestChooseResult>();
    // The same id as the second test in sTests.
    chosen->AttrChooseId = 31;
    chosen->TimeStamp = HeartBeatController::MSecond() + kTimeToDecide;
    Show<TrialSelectWnd>(chosen, Object(kStele), AttrTestChooseTextBaseManager::instance().Find(3001));
}};
const SampleWindow<DivinationWnd> sDial{[] {
    SetOut();
    Show<DivinationWnd>(1, kChest);
}};
const SampleWindow<Tips_MysteryMerchantWnd> sMerchant{[] {
    const auto notice = Notice();
    notice->SceneStoreId = 1;
    // Positions in the store's list of goods, with gaps, so that they differ from the window's
    // slots 0, 1 and 2.
    for (const int index : {0, 4, 7}) {
        auto& goods = notice->Goods.emplace_back(std::make_shared<Msg::StoreGoods>());
        goods->Idx = index;
        // The goods with number 7 are already sold: the third place shows its "Clear" mark instead
        // of the button.
        goods->CanBuy = index != 7;
    }
    Show<Tips_MysteryMerchantWnd>(notice);
}};

}  // namespace

}  // namespace VurHotfixRunTime
