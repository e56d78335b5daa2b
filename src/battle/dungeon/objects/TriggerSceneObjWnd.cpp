#include "battle/dungeon/objects/TriggerSceneObjWnd.h"

#include "battle/run/PveBattleController.h"
#include "rules/SceneObject.h"
#include "startup/log/Logger.h"
#include "ui/Window.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TriggerSceneObjWnd, WindowBase>();

void TriggerSceneObjWnd::InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice,
                                  std::shared_ptr<Msg::MapObjectData> object) {
    mNotice = std::move(notice);
    mObject = std::move(object);
}

void TriggerSceneObjWnd::AfterInit() {
    for (const char* button : {"Button_True", "Button_Fight"})
        RegisterEventClick(Find(button), [this] { OnClearupBtnClick(); });
    RegisterEventClick(Find("Button_False"), [this] { Close(); });
}

void TriggerSceneObjWnd::AfterShow() {
    const auto* row = mObject ? RowOf(*mObject) : nullptr;
    if (!row) {
        Logger::LogErrorFormat("找不到 SceneObjectBase 配置  ID = {0}", mObject ? mObject->SceneObjectID : 0);
        return Close();
    }
    Find<engine::Text>("NameText")->SetText(row->Name);
    Find<engine::Text>("DetailsText")->SetText(row->Desc);
    const bool isFight = mNotice->ClearType == Msg::L2C_NoticeTriggerMapObj::Types::ClearType::Fight;
    Find("Button_True")->SetActive(!isFight);
    Find("Button_Fight")->SetActive(isFight);
}

void TriggerSceneObjWnd::OnClearupBtnClick() {
    if (mObject) Game::Get<PveBattleController>().ReqClearupMapObj(mObject->MapObjectID);
    Close();
}

static const SampleWindow<TriggerSceneObjWnd> sSample{[] {
    const auto notice = std::make_shared<Msg::L2C_NoticeTriggerMapObj>();
    const auto chest = std::make_shared<Msg::MapObjectData>();
    chest->SceneObjectID = 20;
    Game::WindowsMgr().ShowWindow<TriggerSceneObjWnd>(notice, chest);
}};

}  // namespace VurHotfixRunTime
