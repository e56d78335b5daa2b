// How the boxes are shown to whoever works on them.
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/boxes/FadeWnd.h"
#include "ui/boxes/MessageBoxWndCoolDown.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/boxes/PromptWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

const SampleWindow<MessageBoxWnd> sMessage{[] { MessageBoxWnd::ShowMsgBox(EStyle::All, "要离开队伍吗？"); }};
const SampleWindow<ConfirmBoxWnd> sConfirm{
    [] { ConfirmBoxWnd::ShowConFirmBox("花费 20 元宝刷新商店？", ConfirmBoxWnd::Shop, [] {}, [] {}); }};
const SampleWindow<MessageBoxWndCoolDown> sCoolDown{
    [] { MessageBoxWndCoolDown::ShowMsgBox("队长邀请你进入副本。", 10, [] {}, [] {}); }};
const SampleWindow<NetTipsWnd> sNet{[] { NetTipsWnd::ShowNetBox(EStyle::All, "网络已断开，是否重新连接？"); }};
const SampleWindow<PromptWnd> sPrompt{std::string("邮件已全部领取")};
const SampleWindow<TipsWnd> sTips{std::string("铜币不足！")};
const SampleWindow<FadeWnd> sFade{false, false};

}  // namespace

}  // namespace VurHotfixRunTime
