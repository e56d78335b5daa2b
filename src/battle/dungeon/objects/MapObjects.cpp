#include "battle/dungeon/objects/MapObjects.h"

#include "battle/dungeon/map/PartyWalk.h"
#include "battle/dungeon/objects/AttrTestChooseWnd.h"
#include "battle/dungeon/objects/DivinationWnd.h"
#include "battle/dungeon/objects/MapWnd_ChooseThree.h"
#include "battle/dungeon/objects/PveChooseWnd.h"
#include "battle/dungeon/objects/Tips_MysteryMerchantWnd.h"
#include "battle/dungeon/objects/TrialSelectWnd.h"
#include "battle/dungeon/objects/TriggerSceneObjWnd.h"
#include "battle/dungeon/objects/WalkingBuffs.h"
#include "battle/fight/BattleQueue.h"
#include "battle/playback/skills/BTSkillDataMgr.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/Time.h"
#include "features/character/CharacterDataController.h"
#include "features/stories/StoryController.h"
#include "framework/assets/AudioManager.h"
#include "protocol/Units.h"
#include "rules/SceneObject.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Scenes.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

namespace {

using ClearType = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;

bool IsShown(const WindowBase* window) { return window && (window->IsVisible() || window->IsLoading()); }

template <class... Windows>
struct Any {
    static bool IsOpen() { return (IsShown(Game::WindowsMgr().FindWindow<Windows>()) || ...); }
    static void Close() { (Game::WindowsMgr().CloseWindow<Windows>(), ...); }
};
// Windows that ask the player about an object, after the object has spoken.
using Questions = Any<TriggerSceneObjWnd, PveChooseWnd, AttrTestChooseWnd, TrialSelectWnd, DivinationWnd,
                      Tips_MysteryMerchantWnd, MapWnd_ChooseThree>;

PveBattleController& Run() { return Game::Get<PveBattleController>(); }

const ChooseBase* WordsOf(const Msg::MapObjectData& object) {
    const auto* row = ChooseBaseManager::instance().Find(static_cast<int>(object.SceneObjectID));
    return row && !row->dialogue.dialogue.empty() ? row : nullptr;
}

template <class Window, class... A>
void Show(const A&... values) {
    Game::WindowsMgr().ShowWindow<Window>(values...);
}

}  // namespace

void MapObjects::Start(PartyWalk& walk, UnitGroup& party, CloseupMgr& closeupMgr) {
    mWalk = &walk;
    mParty = &party;
    mCloseupMgr = &closeupMgr;
    mBuffs.Init(party, closeupMgr);
    Listen<PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent>(&MapObjects::OnTrigger);
    Listen<PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent>(&MapObjects::OnClearup);
    Listen<PveBattleCtrlEvents::SrvNoticeClearMonsterRewardEvent>(&MapObjects::OnMonsterReward);
    Listen<PveBattleCtrlEvents::SrvNoticeAttrTestRewardEvent>(&MapObjects::OnTestReward);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoomEvent>(&MapObjects::EndQuestions);
    Listen<PveBattleCtrlEvents::SrvNoticeEnterRoadEvent>(&MapObjects::EndQuestions);
    Listen<PveBattleCtrlEvents::SrvNotifyEnterNxInstanceEvent>(&MapObjects::EndQuestions);
    Listen<PveBattleCtrlEvents::SettledEvent>(&MapObjects::EndQuestions);
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&MapObjects::EndQuestions);
}

void MapObjects::Update(float deltaTime) {
    mEffects.Update(deltaTime);
    mClearup.Update();
    mBuffs.Update();
}

void MapObjects::Release() {
    StopListening();
    EndQuestions();
    mTasks.Clear();
    mClearup.Release();
    mBuffs.Release();
    mEffects.Release();
}

// ---- What to do with an object

bool MapObjects::HasWords(const Msg::MapObjectData& object) { return WordsOf(object) != nullptr; }

// Lets an object say its words, then touches it. Does nothing while another object speaks or asks.
void MapObjects::Trigger(const Msg::MapObjectData& object) {
    if (IsShown(Game::WindowsMgr().FindWindowByName("TalkWnd")) || Questions::IsOpen()) return;
    const auto trigger = [id = object.MapObjectID] { Run().ReqTriggerMapObj(id); };
    const ChooseBase* words = WordsOf(object);
    if (!words) return trigger();
    TaskEvent::TaskTalkEvent event;
    event.TalkType = TalkType::Triggered;
    event.ChooseBase = words;
    event.Invoking = trigger;
    Game::EventMgr().Fire(std::move(event));
}

// Opens the window that the notice asks for. Votes, merchants and gifts need only the notice, all other windows also
// the object's table row.
void MapObjects::OnTrigger(const PveBattleCtrlEvents::SrvNoticeTriggerMapObjEvent& event) {
    const auto& notice = event.Data;
    const auto object = mWalk->Map().GetMapObjDataByID(notice->MapObjectID);
    const SceneObjectBase* row = object ? RowOf(*object) : nullptr;
    if (!row) Logger::LogErrorFormat("找不到场景对象 :{0}", notice->MapObjectID);
    if (row && !row->AudioName.empty()) Game::AudioMgr().Play2DSoundByName(row->AudioName);
    switch (notice->ClearType) {
        case ClearType::Choose: return Show<PveChooseWnd>(notice);
        case ClearType::Store: return Show<Tips_MysteryMerchantWnd>(notice);
        case ClearType::ChooseBuff: return Show<MapWnd_ChooseThree>(notice);
        default: break;
    }
    if (!row) return;
    switch (notice->ClearType) {
        case ClearType::Direct:
        case ClearType::Fight: return Show<TriggerSceneObjWnd>(notice, object);
        case ClearType::Floor: return AskLeader(notice->MapObjectID, 642);
        case ClearType::MishiEnter: return AskLeader(notice->MapObjectID, 728);
        case ClearType::MishiExit: return AskLeader(notice->MapObjectID, 729);
        case ClearType::Divination: return Show<DivinationWnd>(object->MapObjectID, row->ID);
        case ClearType::AttrTestChoose: return Show<AttrTestChooseWnd>(notice, object);
        default: return;
    }
}

// Asks the leader whether the party takes this exit. Does nothing while a question is open.
void MapObjects::AskLeader(int mapObjID, int text) {
    if (!Run().IsLeader() || BoxWnd::Open()) return;
    mWayOn = HoldQuestion(CommonHelper::GetTranslate(text), [mapObjID] { Run().ReqClearupMapObj(mapObjID); });
}

// Closes all questions: the leader went on, there is a fight, or the run is over.
void MapObjects::EndQuestions() {
    Questions::Close();
    mWayOn = nullptr;
    Game::Get<StoryController>().DropObjectTalks();
}

// ---- Results

void MapObjects::OnClearup(const PveBattleCtrlEvents::SrvNoticeClearupMapObjEvent& event) {
    mTasks.Run(Clearup(event.Data));
}

engine::Task<> MapObjects::Clearup(std::shared_ptr<Msg::L2C_NoticeClearupMapObjResult> notice) {
    const auto shown = Game::Get<BattleQueue>().Take();
    const auto object = mWalk->Map().GetMapObjDataByID(notice->MapObjectID);
    if (!object) {
        Logger::LogErrorFormat("MapObjectID={0} not found", notice->MapObjectID);
        co_return;
    }
    const SceneObjectBase* row = RowOf(*object);
    const bool isShop = row && row->ClearType == static_cast<int>(ClearType::Store);
    if (!isShop) Questions::Close();  // somebody has answered for all; a shop stays open for more purchases
    object->IsDestroy = true;
    mWalk->Scenery().ChangeMapObjState(notice->MapObjectID, false);
    if (notice->Result && notice->Result->TipsId) TipsWnd::ShowText(notice->Result->TipsId);

    const auto standing = mWalk->StandStill();
    const auto playback = PlayClearup(notice, row ? row->ClearupBtId : 0);
    co_await playback;
    mParty->PlayAnimation("idle_nat");
    const auto result = ShowResult(notice->Result);
    co_await result;
}

engine::Task<> MapObjects::PlayClearup(std::shared_ptr<const Msg::L2C_NoticeClearupMapObjResult> notice,
                                       int skillFile) {
    BT::BTNodePtr tree = skillFile ? BTSkillDataMgr::GetBTSkillRootNode(skillFile) : nullptr;
    if (!tree) co_return;
    BT::BTDatabase stage;
    stage.Kind = EBTReportType::ClearupObj;
    stage.Attacker = stage.Party = mParty;
    stage.Closeups = mCloseupMgr;
    stage.Effects = &mEffects;
    stage.MapBuilder = &mWalk->Scenery();
    stage.Clearup = notice;
    if (mCloseupMgr->Objs.Root)
        mCloseupMgr->Objs.Root->SetLocalPosition({mParty->Position().x + GameDefine::CameraFollowOffset, 0, 0});
    if (CameraHelper::HudCamera) CameraHelper::HudCamera->cullingMask = engine::Layers::Mask({"HudPopup"});
    // Hides the object during the close view, which shows a copy of it.
    const engine::Ref<engine::Node> placed = mWalk->Scenery().GetMapObjByID(notice->MapObjectID);
    if (placed) placed->SetActive(false);
    const engine::Completion<> done;
    mClearup.Start(std::move(tree), stage, std::shared_ptr<const void>(nullptr, [this, placed, done](const void*) {
                       mCloseupMgr->Objects.DestroyAll();
                       if (placed) placed->SetActive(true);
                       CameraHelper::ResetHudCamera();
                       done.Set();
                   }));
    co_await done.GetTask();
}

void MapObjects::OnMonsterReward(const PveBattleCtrlEvents::SrvNoticeClearMonsterRewardEvent& event) {
    mTasks.Run(ShowItems(event.Data->Result));
}

void MapObjects::OnTestReward(const PveBattleCtrlEvents::SrvNoticeAttrTestRewardEvent& event) {
    mTasks.Run(ShowResult(event.Data->Result));
}

engine::Task<> MapObjects::ShowItems(std::shared_ptr<Msg::MapObjResult> result) {
    constexpr double kGlance = 0.5;  // seconds until the window closes by itself for members who don't lead
    const auto shown = Game::Get<BattleQueue>().Take();
    if (!result || result->PlayerId != Game::Get<CharacterDataController>().UUID()) co_return;
    if (Run().IsOver()) co_return;  // the settlement on the screen lists the items
    WindowBase* found = OpenWindow("RewardWnd", result->Items);
    const double end = engine::Time::UnscaledNow() + kGlance;
    while (found && found->IsVisible()) {
        co_await engine::NextFrame();
        if (!Run().IsLeader() && engine::Time::UnscaledNow() >= end) found->Close();
    }
}

engine::Task<> MapObjects::ShowResult(std::shared_ptr<Msg::MapObjResult> result) {
    constexpr int kItems = 1, kBuffs = 2;
    const auto shown = Game::Get<BattleQueue>().Take();
    if (!result) co_return;
    if (result->ResultType == kItems) {
        const auto items = ShowItems(result);
        co_await items;
    }
    if (result->ResultType != kBuffs) co_return;
    const auto playback = mBuffs.Play(result->Buffs, result->PressureBuffs);
    co_await playback;
    mParty->PlayAnimation("idle_nat");
    if (!result->PressureBuffs.empty()) ExplainPressure();
}

}  // namespace VurHotfixRunTime
