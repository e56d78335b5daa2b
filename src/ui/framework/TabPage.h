#pragma once
#include "engine/Registered.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// A page that stands behind a tab of another window. The page's feature adds it, in its own .cpp; the host lists none:
//
//   static const TabPage sTasks{"TaskWndPlot", "TaskWnd", 0};
//   static const TabPage sDispatch{"DispatchTaskWnd", "TaskWnd", 1,
//       {.isShown = IsFunctionOpen<ClientBuildingType::Npc, 2>,
//        .mark = MarkTab<Build_Bubble::RetinueDispatch, Build_Child::Subset_0>}};
struct TabPageWays {
    bool (*isShown)() = nullptr;                // asked whenever the host shows; none: always
    void (*mark)(engine::Node* tab) = nullptr;  // hangs the tab's red dot on its reason, once
};

struct TabPage : engine::Registered<TabPage> {
    TabPage(const char* page, const char* host, int tab, TabPageWays ways = {})
        : page(page), host(host), tab(tab), ways(ways) {}

    const char *page, *host;  // by their classes' names
    int tab;
    TabPageWays ways;
};

}  // namespace VurHotfixRunTime
