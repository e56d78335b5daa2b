// Sample values for the boxes, to look at them with ./play --window.
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/boxes/FadeWnd.h"
#include "ui/boxes/MessageBoxWndCoolDown.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/boxes/PromptWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

const SampleWindow<MessageBoxWnd> sMessage{
    [] { MessageBoxWnd::ShowMsgBox(EStyle::All, "离开队伍后，本次探索的奖励将不再计入。\n确定要离开吗？"); }};
const SampleWindow<MessageBoxWndCoolDown> sCoolDown{
    [] { MessageBoxWndCoolDown::ShowMsgBox("队友发起了撤退，是否同意？", 15, {}, {}); }};
const SampleWindow<ConfirmBoxWnd> sConfirm{[] {
    const auto nothing = [] {};
    ConfirmBoxWnd::ShowConFirmBox("是否花费 20 元宝刷新商店？", ConfirmBoxWnd::Shop, nothing, nothing);
}};
const SampleWindow<NetTipsWnd> sNet{
    [] { NetTipsWnd::ShowNetBox(EStyle::Confirm, "与服务器的连接已断开，是否重新连接？"); }};
const SampleWindow<TipsWnd> sTips{[] { TipsWnd::ShowTips("金币不足，可在镇上的商铺出售物品"); }};
const SampleWindow<PromptWnd> sPrompt{"设置已保存"};
const SampleWindow<FadeWnd> sFade{true, false};

}  // namespace

}  // namespace VurHotfixRunTime
