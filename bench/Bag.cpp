// Measures the player's bag with a thousand items in it.
#include <benchmark/benchmark.h>

#include "Preview.h"
#include "engine/FrameLoop.h"
#include "engine/ui/Controls.h"
#include "features/inventory/PackWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/Items.h"
#include "startup/GameSetup.h"
#include "tables/catalogue/Items.h"

namespace {

using namespace VurHotfixRunTime;

constexpr int kItems = 1000;

void Start() {
    static const bool sOnce = [] {
        StartPreview();
        ReceiveCommand<C2L_RspBagCommand>([](auto& reply) {
            reply.BagTag = Msg::BagTag::Box;
            reply.Bag = std::make_shared<Msg::Bag>();
            reply.Bag->CurSize = kItems;
            const auto& rows = ItemBaseManager::instance().Rows();
            for (int index = 0; index < kItems; ++index) {
                Msg::Slot& slot = Records::Add(reply.Bag->Info);
                slot.Index = index;
                slot.Count = index % 99 + 1;
                slot.Item = std::make_shared<Msg::Item>();
                slot.Item->ItemId = rows[static_cast<size_t>(index) % rows.size()].itemId;
            }
        });
        return true;
    }();
    benchmark::DoNotOptimize(sOnce);
}

const WindowBase* Page() {
    const auto* window = Game::WindowsMgr().FindWindow<PackWnd>();
    return window ? window->GetChildWndByName("PackWareHouseWnd") : nullptr;
}

void Open() {
    Game::WindowsMgr().ShowWindow<PackWnd>(int{PackWnd::Bag}, int64_t{0});
    while (!Page() || !Page()->IsVisible()) engine::FrameLoop::Step(0.016f);
    engine::FrameLoop::Step(0.016f);
}

// Opens the bag: from the touch to the picture with its cells, 50 ms at most.
void OpenBag(benchmark::State& state) {
    Start();
    for (auto _ : state) {
        Open();
        state.PauseTiming();
        Game::WindowsMgr().DestroyWindow<PackWnd>();
        WindowPreview::Settle();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenBag)->Unit(benchmark::kMillisecond);

// Draws a frame while the finger flings the list: far below 16 ms.
void ScrollBag(benchmark::State& state) {
    Start();
    Open();
    WindowPreview::Settle();
    auto* scroll = Page()->gameObject()->Find("BagView")->Get<engine::ScrollView>();
    float place = 1;
    for (auto _ : state) {
        place = place <= 0 ? 1 : place - 0.01f;  // scrolls by more than a row a frame
        scroll->SetPosition({0, place});
        engine::FrameLoop::Step(0.016f);
    }
}
BENCHMARK(ScrollBag)->Unit(benchmark::kMillisecond);

}  // namespace
