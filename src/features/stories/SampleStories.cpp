// The windows of stories, to look at without a server.
#include "features/stories/TalkWnd.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

static const SampleWindow<TalkWnd> sTalk{std::vector<TalkId>{{4001, 40012}, {1, 32004}}};

}  // namespace VurHotfixRunTime
