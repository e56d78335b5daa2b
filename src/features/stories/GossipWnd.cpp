#include "features/stories/GossipWnd.h"

#include <random>

#include "engine/Outside.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "features/stories/GossipController.h"
#include "features/stories/GossipEvents.h"
#include "features/stories/GossipRecordWnd.h"
#include "features/stories/GossipTalkWnd.h"
#include "protocol/GossipCommands.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<GossipWnd, WindowBase>();
const TabPage sPage{"GossipWnd",
                    "TavernWnd",
                    3,
                    {.isShown = IsFunctionOpen<ClientBuildingType::Jiulou, 4>,
                     .mark = MarkTab<Build_Bubble::Tavern, Build_Child::Subset_3>}};

using enum GossipController::Kind;

struct Teller {
    int offer, freeOffer, soldOut;  // ids of texts
};
constexpr Teller kTellers[] = {{985, 31034, 12156}, {986, 31035, 12157}};
constexpr int kQuestion = 988, kDeclined = 989, kNothing = 12155, kCount = 1000, kFree = 31033;

// Returns one of this person's lines by chance.
const StoryTextBase* AnyLine(int kind) {
    static std::minstd_rand sChance{engine::Outside::Seed()};
    std::vector<const StoryTextBase*> lines;
    for (const auto& row : StoryTextBaseManager::instance().Rows())
        if (row.type == kind) lines.push_back(&row);
    return lines.empty() ? nullptr : lines[sChance() % lines.size()];
}

}  // namespace

void GossipWnd::AfterInit() {
    for (int kind : {Copper, Gold, Divination}) {
        engine::Node* npc = Find(engine::Format("NPC{0}", kind));
        m_npcs[static_cast<size_t>(kind) - 1] = npc;
        RegisterEventClick(npc, [this, kind] { OnClickNpc(kind); });
    }
    m_message = Find("GetMessage");
    mTyping.Init(Find<engine::Text>("Text", Find("Message", m_message)));
    RegisterEventClick("Button_Check", [] {
        if (Game::Get<GossipController>().Stories().empty()) return TipsWnd::ShowText(kNothing);
        Game::WindowsMgr().ShowWindow<GossipRecordWnd>(false);
    });
    RegisterEventClick(Find("BG", m_message), [this] {
        if (!mTyping.IsActive()) m_message->SetActive(false);
    });
}

void GossipWnd::AfterShow() {
    Listen<StoryListInfoEvent>(&GossipWnd::RefreshWnd);
    Listen<StoryDivinationEvent>(&GossipWnd::RefreshWnd);
    Listen<StoryGetEvent>(&GossipWnd::OnStoryGet);
    m_message->SetActive(false);
    RefreshWnd();
}

void GossipWnd::BeforeClose() { mTyping.End(); }

void GossipWnd::RefreshWnd() {
    const auto& gossip = Game::Get<GossipController>();
    int bought = 0, allowed = 0;
    for (int kind : {Copper, Gold}) {
        const auto* step = gossip.StoryStep(kind);
        if (!step) continue;
        bought += step->Step;
        allowed += step->Max;
        ShowNpc(kind, step->Step >= step->Max);
    }
    ShowNpc(Divination, !gossip.CanDivine());
    SetText("Text", CommonHelper::Format(kCount, bought, allowed), Find("Button_Check"));
}

void GossipWnd::ShowNpc(int kind, bool isFinished) {
    engine::Node* npc = m_npcs[static_cast<size_t>(kind) - 1];
    const StoryTextBase* line = AnyLine(kind);
    if (!npc || !line) return;
    mTalkIcons[static_cast<size_t>(kind) - 1] = line->NpcTalkIcon;
    SetText("Text", line->talk, Find("Image", npc));
    SetPicture("Bg", "BuildingAltas3", line->NPC, npc);
    engine::Node* cost = Find("Iconbg", npc);
    SetActive(cost, !isFinished);
    const Msg::StoryCost& price = Game::Get<GossipController>().Cost(kind);
    const ItemBase* item = ItemBaseManager::instance().Find(price.ItemId);
    if (item) SetIcon("Icon", EIconType::Item, item->icon, cost);
    SetText("Text", price.ItemNum == 0 ? CommonHelper::GetTranslate(kFree) : std::to_string(price.ItemNum), cost);
}

void GossipWnd::OnClickNpc(int kind) {
    const auto& gossip = Game::Get<GossipController>();
    if (kind == Divination) {
        if (!gossip.CanDivine()) return TipsWnd::ShowText(kNothing);
        Game::WindowsMgr().ShowWindow<GossipRecordWnd>(true);
        return;
    }
    const Teller& teller = kTellers[kind - 1];
    const auto* step = gossip.StoryStep(kind);
    if (!step || step->Step >= step->Max) return TipsWnd::ShowText(teller.soldOut);
    const int price = gossip.Cost(kind).ItemNum;
    Game::WindowsMgr().ShowWindow<GossipTalkWnd>(
        CommonHelper::Format(price == 0 ? teller.freeOffer : teller.offer, price), [this, kind] { AskToBuy(kind); },
        mTalkIcons[static_cast<size_t>(kind) - 1]);
}

void GossipWnd::AskToBuy(int kind) {
    const auto& cost = Game::Get<GossipController>().Cost(kind);
    const auto buy = [this, kind, price = cost.ItemNum, item = cost.ItemId] {  // at the price that the player has seen
        if (!CheckAfford(item, price)) return;
        mBuying.SendAwaiting<L2C_StoryGetCommand>([kind] { Game::Get<GossipController>().ReqStoryGet(kind); });
    };
    if (cost.ItemNum == 0) return buy();
    if (!CheckAfford(cost.ItemId, cost.ItemNum)) return;
    const ItemBase* row = ItemBaseManager::instance().Find(cost.ItemId);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kQuestion, cost.ItemNum, row ? row->name : ""), buy,
                              [icon = mTalkIcons[static_cast<size_t>(kind) - 1]] {
                                  Game::WindowsMgr().ShowWindow<GossipTalkWnd>(CommonHelper::GetTranslate(kDeclined),
                                                                               std::function<void()>(), icon);
                              });
}

void GossipWnd::OnStoryGet(const StoryGetEvent& event) {
    RefreshWnd();
    const StoryBase* story = event.cmd->Info ? StoryBaseManager::instance().FindOrLog(event.cmd->Info->Id) : nullptr;
    if (!story) return;
    m_message->SetActive(true);
    mTyping.StartEffect(story->content);
}

}  // namespace VurHotfixRunTime
