#pragma once

namespace VurHotfixRunTime::TipsWndEvent {

struct TipsInitEvent {};  // a panel of an equipment's tip stands: its window finds its place

}  // namespace VurHotfixRunTime::TipsWndEvent
