// Measures the followers' list with three hundred in it.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/FrameLoop.h"
#include "engine/system/Application.h"
#include "features/followers/RetinueController.h"
#include "features/followers/building/FollowWnd_AllFollow.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/RetinueCommands.h"
#include "tables/Codes.h"
#include "tables/TableLoader.h"
#include "tools/tables/TablePacker.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace {

using namespace VurHotfixRunTime;

constexpr int kFollowers = 300, kFirst = 2001, kKnown = 8;  // units of the sample tables

// Copies every follower that a table names again and again, under further numbers.
void Multiply(const std::string& table, const char* unit, const char* key = nullptr) {
    const auto root = std::filesystem::canonical("/proc/self/exe").parent_path().parent_path();
    std::ifstream file(root / "assets/tables" / (table + ".json"));
    nlohmann::ordered_json rows = nlohmann::ordered_json::parse(file), all = rows;
    for (const auto& row : rows) {
        const int known = row.value(unit, 0) - kFirst;
        if (known < 0 || known >= kKnown) continue;
        for (int other = known + kKnown; other < kFollowers; other += kKnown) {
            auto copy = row;
            copy[unit] = kFirst + other;
            if (key) copy[key] = (kFirst + other) * 100 + row.value(key, 0) % 100;
            all.push_back(copy);
        }
    }
    auto* packed = TableLoader::Find(table);
    packed->Load(TablePacker::Pack(*packed, all.dump()));
}

void Start() {
    static const bool sOnce = [] {
        const auto build = std::filesystem::canonical("/proc/self/exe").parent_path();
        engine::Application::SetScreenSize(1280, 720);
        engine::Application::SetFolders(build / "run/data", build / "StreamingAssets", build / "run/cache");
        WindowPreview::Start();
        Multiply("RetinueBase", "unitId");
        Multiply("RetinueStarBase", "UnitId");
        Multiply("SkinBase", "UnitId", "id");
        ReceiveCommand<L2C_RetinueListInfoCommand>([](auto& reply) {
            for (int place = 0; place < kFollowers; ++place) {
                Msg::RetinueData& follower = Records::Add(reply.RetinueList);
                follower.RId = 101 + place;
                follower.RetinueId = static_cast<uint32_t>(kFirst + place);
                follower.Level = static_cast<uint32_t>(place * 7 % 60 + 1);
                follower.Star = static_cast<uint32_t>(place % 5);
            }
        });
        return true;
    }();
    benchmark::DoNotOptimize(sOnce);
}

// Opens the followers' building with its list, and the page on the first follower.
void Open() {
    Game::Get<RetinueController>().SetShowRetinue(kFirst);  // the copies have no figures
    const WindowBase* building = OpenWindow("BuildingWnd", static_cast<int>(ClientBuildingType::Follow), 0);
    const auto isSeen = [&] {
        const auto* page = building->GetChildWndByName("Building_FollowBuilding");
        const auto* list = page ? page->GetChildWindow<FollowWnd_AllFollow>() : nullptr;
        return list && list->IsVisible();
    };
    while (!isSeen()) engine::FrameLoop::Step(0.016f);
    engine::FrameLoop::Step(0.016f);
}

// Opens the followers' list: from the touch to the picture with its heads, 50 ms at most.
void OpenFollowers(benchmark::State& state) {
    Start();
    for (auto _ : state) {
        Open();
        state.PauseTiming();
        Game::WindowsMgr().FindWindowByName("BuildingWnd")->Destroy();
        WindowPreview::Settle();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenFollowers)->Unit(benchmark::kMillisecond);

// Changes one follower while all are seen: the list is sorted and shown anew.
void ChangeAFollower(benchmark::State& state) {
    Start();
    Open();
    uint32_t level = 1;
    for (auto _ : state) {
        ReceiveCommand<L2C_RetinueListUpdateCommand>([&](auto& update) {
            update.RId = 150;
            update.Rltype = Msg::RListType::UpdateLv;
            update.Level = ++level % 60 + 1;
        });
        engine::FrameLoop::Step(0.016f);
    }
}
BENCHMARK(ChangeAFollower)->Unit(benchmark::kMillisecond);

}  // namespace
