#include "features/modes/searchmap/SearchMapController.h"

#include "engine/Scene.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/followers/RetinueController.h"
#include "features/followers/lineup/Embattle.h"
#include "framework/assets/AudioManager.h"
#include "framework/assets/ResourcesManager.h"
#include "framework/commands/SendCommand.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "protocol/SearchMapCommands.h"
#include "scenes/procedures/ProcedureBase.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Scenes.h"
#include "ui/Window.h"
#include "ui/items/ItemData.h"
#include "ui/items/ItemFrame.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

namespace {

// Numbers of the script events that no message of the server causes.
enum { kCharacterChanged = 15, kTalkConfirmed = 21 };

std::shared_ptr<ItemData> ItemDataOf(const std::shared_ptr<Msg::Item>& item) {
    const auto reward = std::make_shared<Msg::ItemData>();
    reward->Item = item;
    reward->Count = 1;
    auto shown = ItemData::Spawn();
    shown->Init(reward);
    return shown;
}

// Reads pairs of speakers and their texts: "11-5,12-6".
std::vector<TalkId> Talks(const std::string& pairs) {
    std::vector<TalkId> talks;
    for (const auto& [unit, text] : ParsePairs(pairs)) talks.push_back({unit, static_cast<int>(text)});
    return talks;
}

}  // namespace

static const auto sType = Describe<SearchMapController, VurHotfixFramework::ControllerBase>()
                              .InstanceFrom([]() -> void* { return &Game::Get<SearchMapController>(); })
                              .Operation("C2L_SearchMapStartGame", &SearchMapController::C2L_SearchMapStartGame)
                              .Operation("C2L_SearchMapMove", &SearchMapController::C2L_SearchMapMove)
                              .Operation("C2L_SearchMapStop", &SearchMapController::C2L_SearchMapStop)
                              .Operation("C2L_SearchMapTouch", &SearchMapController::C2L_SearchMapTouch)
                              .Operation("C2L_SearchMapTouchOption", &SearchMapController::C2L_SearchMapTouchOption)
                              .Operation("C2L_SearchMapLeaveGame", &SearchMapController::C2L_SearchMapLeaveGame)
                              .Operation("C2L_SearchMapChangeTeam", &SearchMapController::C2L_SearchMapChangeTeam)
                              .Operation("C2L_SearchMapTeleportInfo", &SearchMapController::C2L_SearchMapTeleportInfo)
                              .Operation("C2L_SearchMapTeleport", &SearchMapController::C2L_SearchMapTeleport)
                              .Operation("ChooseTeam", &SearchMapController::ChooseTeam)
                              .Operation("SkinOf", &SearchMapController::SkinOf)
                              .Operation("GetTalkIds", &SearchMapController::GetTalkIds)
                              .Operation("GetSearchMapTalkIds", &SearchMapController::GetSearchMapTalkIds)
                              .Operation("PlayBackgroundMusic", &SearchMapController::PlayBackgroundMusic)
                              .Operation("StopBackgroundMusic", &SearchMapController::StopBackgroundMusic)
                              .Operation("popTips", &SearchMapController::popTips)
                              .Operation("SetQulity", &SearchMapController::SetQulity)
                              .Operation("SetQulitySettle", &SearchMapController::SetQulitySettle)
                              .Operation("RewardWnd", &SearchMapController::RewardWnd)
                              .Operation("RecevicedMessage", &SearchMapController::RecevicedMessage);

void SearchMapController::Init() {
    ControllerBase::Init();
    mStartsAnew = false;
    Listen<TaskEvent::TalkEndEvent>(&SearchMapController::OnTalkEnd);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&SearchMapController::OnModify);
}

// Stops telling the scripts about changes of the character until they ask for them again.
void SearchMapController::Reset() {
    ControllerBase::Reset();
    mTellsChanges = false;
}

// Returns whether the player is on the map. Checks the procedure as well, because the farm has the same scene.
bool SearchMapController::IsOnMap() {
    const auto* procedure = dynamic_cast<ProcedureBase*>(Game::ProcedureMgr().CurrentProcedure());
    return engine::Scene::Name() == "Farm" && procedure && procedure->ProcedureType() == EProcedureType::Battle;
}

void SearchMapController::OnTalkEnd() {
    constexpr int kGoOn = 12168;
    if (!IsOnMap()) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kGoOn),
                              [] { Features::TriggerEvent(kTalkConfirmed, nullptr); });
}

void SearchMapController::OnModify() {
    if (mTellsChanges) Features::TriggerEvent(kCharacterChanged, nullptr);
}

// ---- Requests

void SearchMapController::C2L_SearchMapStartGame() {
    mStart.SendAwaiting<L2C_SearchMapStartGameCommand>([] { SendCommand<C2L_SearchMapStartGameCommand>(); });
}

void SearchMapController::C2L_SearchMapMove(int toIdx) {
    Logger::LogFormat("发送移动点:{0}", toIdx);
    SendCommand<C2L_SearchMapMoveCommand>([toIdx](auto& request) { request.ToIdx = toIdx; });
}

void SearchMapController::C2L_SearchMapStop(int toIdx) {
    constexpr float kPause = 1;
    if (toIdx == preIdx && !expire) return;
    expire.Start(kPause);
    preIdx = toIdx;
    Logger::LogFormat("发送停止点:{0}", toIdx);
    SendCommand<C2L_SearchMapStopCommand>([toIdx](auto& request) { request.ToIdx = toIdx; });
}

void SearchMapController::C2L_SearchMapTouch() { SendCommand<C2L_SearchMapTouchCommand>(); }

bool SearchMapController::C2L_SearchMapTouchOption(Msg::SMType dataType, int goodsIdx, int resultChoose) {
    return mOptions[dataType].SendAwaiting<L2C_SearchMapTouchOptionCommand>([=] {
        SendCommand<C2L_SearchMapTouchOptionCommand>([=](auto& request) {
            request.DataType = dataType;
            request.GoodsIdx = goodsIdx;
            request.ResultChoose = resultChoose;
        });
    });
}

void SearchMapController::C2L_SearchMapLeaveGame() { SendCommand<C2L_SearchMapLeaveGameCommand>(); }

void SearchMapController::StartAnew() {
    mStartsAnew = true;
    C2L_SearchMapLeaveGame();
}
bool SearchMapController::EnterAgain() {
    if (!std::exchange(mStartsAnew, false)) return false;
    C2L_SearchMapStartGame();
    return true;
}

void SearchMapController::C2L_SearchMapChangeTeam(const std::vector<int64_t>& ids) {
    SendCommand<C2L_SearchMapChangeTeamCommand>([&](auto& request) { request.Id = ids; });
}

void SearchMapController::C2L_SearchMapTeleportInfo() { SendCommand<C2L_SearchMapTeleportInfoCommand>(); }

void SearchMapController::C2L_SearchMapTeleport(int id) {
    SendCommand<C2L_SearchMapTeleportCommand>([id](auto& request) { request.Id = id; });
}

// ---- Called by the element scripts

void SearchMapController::ChooseTeam(const std::vector<int64_t>& ids) {
    EditLineUp(
        "wilds", [ids] { return ids; },
        [this](std::vector<int64_t> team) {
            std::erase(team, 0);  // drops free places
            C2L_SearchMapChangeTeam(team);
        });
}

int SearchMapController::SkinOf(int64_t member) const {
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(member);
    const auto* skin = IsPlayer(member) ? Game::Get<CharacterDataController>().SkinBase()
                       : follower       ? follower->mSkinBase
                                        : nullptr;
    return skin ? skin->id : 0;
}

std::vector<TalkId> SearchMapController::GetTalkIds(int talkId) const {
    return Talks(talkId ? CommonHelper::GetMessyBase(talkId) : "");
}

std::vector<TalkId> SearchMapController::GetSearchMapTalkIds(int dataId) const {
    const auto* boss = AreaBossBaseManager::instance().Find(dataId);
    return Talks(boss ? boss->text : "");
}

void SearchMapController::PlayBackgroundMusic(const std::string& audioName) {
    Game::AudioMgr().PlayBackgroundMusic(audioName);
}
void SearchMapController::StopBackgroundMusic() { Game::AudioMgr().StopBackgroundMusic(); }

void SearchMapController::popTips(engine::Node* go, const std::shared_ptr<Msg::Item>& item) {
    TipsHelper::ShowEquipOrItemTips(go, ItemDataOf(item), OpenBuildingType::RewardWnd);
}

void SearchMapController::SetQulity(engine::Image* SpBg, const std::shared_ptr<Msg::Item>& Item) {
    if (!SpBg) return;
    const auto frame = ItemFrame::Of(*ItemDataOf(Item));
    SetPicture(SpBg, frame.atlas, frame.sprite);
}

void SearchMapController::SetQulitySettle(engine::Image* SpBg, const std::shared_ptr<Msg::Item>& Item) {
    if (!SpBg) return;
    const auto* look = ItemImageBaseManager::instance().Find(ItemFrame::QualityOf(*ItemDataOf(Item)));
    SetPicture(SpBg, "CommonImage", look ? look->SpBg : "skillbox_lv1");
}

void SearchMapController::RewardWnd(const std::vector<std::shared_ptr<Msg::ItemData>>& oitem) {
    OpenWindow("RewardWnd", oitem);
}

const engine::AssetList* SearchMapController::GetMazeMapResData(int type) {
    const std::string name = engine::Format("Maze{0}", type);
    auto& resources = Game::ResourcesMgr();
    if (const auto* known = resources.FindAssetByType<engine::AssetList>(EABType::Maze, name, name)) return known;
    resources.LoadBundleByType(EABType::Maze, name);
    return resources.GetAssetByType<engine::AssetList>(EABType::Maze, name);
}

}  // namespace VurHotfixRunTime
