#include "features/modes/tower/LingLongTowerWnd.h"

#include "features/guide/GuideController.h"
#include "features/modes/tower/TowerController.h"
#include "features/modes/tower/TowerWnd_ChallengeLayer.h"
#include "features/modes/tower/TowerWnd_ChooseThree.h"
#include "protocol/DailyTower.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sWindow = Describe<LingLongTowerWnd, WindowBase>();
const auto sMap = Describe<LingLongTowerWnd_MapInfo, WindowBase>();

constexpr int kBoons = 3;  // value of DailyTowerBase::type

TowerController& Tower() { return Game::Get<TowerController>(); }

}  // namespace

void LingLongTowerWnd::AfterInit() {
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void LingLongTowerWnd::InitSubWindow() { CreateChildWindow<LingLongTowerWnd_MapInfo>(Find("Info")); }

void LingLongTowerWnd::AfterShow() {
    GetChildWindow<LingLongTowerWnd_MapInfo>()->Show();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Tower);
}

// ---- The layers

void LingLongTowerWnd_MapInfo::AfterInit() {
    constexpr int kRules = 952;
    mLayers.Use(Find("MapView"));
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    RegisterEventClick("DetailedRules", [this] { SetActive("Message", true); });
    RegisterEventClick(Find("bgmask", Find("Message")), [this] { SetActive("Message", false); });
}

void LingLongTowerWnd_MapInfo::InitSubWindow() {
    CreateChildWindow<TowerWnd_ChallengeLayer>(Find("Layer"))->PreLoad();
    CreateChildWindow<TowerWnd_ChooseThree>(Find("Layer"))->PreLoad();
}

void LingLongTowerWnd_MapInfo::AfterShow() {
    Listen<TowerEvent::TowerResetEvent>(&LingLongTowerWnd_MapInfo::OnChange);
    Listen<TowerEvent::TowerUpdateStateEvent>(&LingLongTowerWnd_MapInfo::OnChange);
    Listen<TowerEvent::TowerBoxUpdateEvent>(&LingLongTowerWnd_MapInfo::ShowLayers);
    SetActive("Message", false);
    mLayers.Clear();
    Tower().ReqDailyTowerInfo();
}

void LingLongTowerWnd_MapInfo::BeforeClose() { mTasks.Clear(); }

void LingLongTowerWnd_MapInfo::OnChange() {
    mTasks.Clear();
    mTasks.Run(Refresh());
}

// Draws the layer's page in the next frame and the list of layers one frame later, once for several messages.
engine::Task<> LingLongTowerWnd_MapInfo::Refresh() {
    co_await engine::NextFrame();
    TowerInfo();
    co_await engine::NextFrame();
    ShowLayers();
    const int next = Tower().ChallengeLayer();
    mLayers.Select(next);
    if (next <= Tower().Info().CurLayer) mLayers.Deselect();  // the whole tower is climbed
}

void LingLongTowerWnd_MapInfo::TowerInfo() {
    const auto* layer = DailyTowerBaseManager::instance().FindOrLog(Tower().ChallengeLayer());
    if (!layer) return;
    auto* fight = GetChildWindow<TowerWnd_ChallengeLayer>();
    auto* boons = GetChildWindow<TowerWnd_ChooseThree>();
    // Offers boons only until the layer is climbed: the top layer stays shown after that.
    if (layer->type == kBoons && Tower().Info().CurLayer < layer->id) {
        fight->Close();
        boons->InitData(layer);
        boons->Show();
    } else {
        boons->Close();
        fight->InitData(layer);
        fight->Show();
    }
}

// Shows the layers up to the next one, but at least kLeast. The list keeps its position.
void LingLongTowerWnd_MapInfo::ShowLayers() {
    constexpr int kLeast = 6;
    const int next = Tower().ChallengeLayer();
    std::vector<const DailyTowerBase*> layers;
    for (int id = std::max(next, kLeast); id > 0; --id)
        if (const auto* layer = DailyTowerBaseManager::instance().Find(id)) layers.push_back(layer);
    mLayers.Fill(layers, &DailyTowerBase::id,
                 [this](engine::Node* cell, const DailyTowerBase& layer) { ShowLayer(cell, layer); });
}

void LingLongTowerWnd_MapInfo::ShowLayer(engine::Node* cell, const DailyTowerBase& layer) {
    const bool isCleared = layer.id <= Tower().Info().CurLayer;
    const bool hasChest = layer.chest != 0, isClosed = hasChest && Tower().BoxSate(layer.id);
    const bool isDone = isCleared && !isClosed;
    SetText("NumText", layer.id, cell);
    ShowOne(Find("Type", cell), isDone ? -1 : layer.type - 1);
    SetActive("Clear", isDone, cell);
    SetActive("Chest", isClosed && !isCleared, cell);
    SetActive("ChestOpen", isClosed && isCleared, cell);
    engine::Node* chest = Find("FirstPassReward", cell);
    SetActive(chest, layer.chest == 1);
    RegisterEventClick(chest, [id = layer.id] { OpenWindow("ChestRewardWnd", id); });
}

}  // namespace VurHotfixRunTime
