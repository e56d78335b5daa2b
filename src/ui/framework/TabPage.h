#pragma once
#include "engine/Registered.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// A page behind a tab of another window, its host. The page's feature adds it in its own .cpp; the host lists no pages.
// The tab itself stands in the host's template: a <TabSide> or <TabTop> in its strip, counted from 0.
//
//   static const TabPage sTasks{"TaskWndPlot", "TaskWnd", 0};
//   static const TabPage sDispatch{"DispatchTaskWnd", "TaskWnd", 1,
//       {.isShown = IsFunctionOpen<ClientBuildingType::Npc, 2>,
//        .mark = MarkTab<Build_Bubble::RetinueDispatch, Build_Child::Subset_0>}};
struct TabPageOptions {
    bool (*isShown)() = nullptr;                // called whenever the host shows; null: the tab always shows
    void (*mark)(engine::Node* tab) = nullptr;  // connects the tab's red dot with its reminder; called once
};

struct TabPage : engine::Registered<TabPage> {
    TabPage(const char* page, const char* host, int tab, TabPageOptions options = {})
        : page(page), host(host), tab(tab), options(options) {}

    const char *page, *host;  // class names of the page and its window
    int tab;
    TabPageOptions options;
};

}  // namespace VurHotfixRunTime
