#pragma once
// What windows are written with. A window includes this, its feature's controller and the tables it shows.
//
//   class MailWnd final : public WindowBase {
//   public:
//       const char* BundleName() const override { return "MailWnd"; }      // assets/ui/MailWnd.xml
//   protected:
//       void AfterInit() override {                                        // once: finds, binds
//           mTitle = Find<engine::Text>("Text_Title");
//           mIcon = Find<engine::Image>("Icon");
//           mList = MailCell::UseIn(Find<engine::RecyclingList>("MailList"));
//           mRewards = UIGridTool(Find("Rewards"), Find("RewardCell"));
//           RegisterEventClick(Find("Button_Close"), [this] { Close(); });
//           OnHold(Find("Icon"), 0.4f, [this] { ShowTips(); });
//       }
//       void AfterShow() override {                                        // every time: listens, fills
//           Listen<MailEvents::ListChanged>(&MailWnd::Refresh);
//           Refresh();
//       }
//       void Refresh() {
//           const auto& mail = Game::Get<MailController>().Current();
//           SetIcon(mIcon, EIconType::Item, mail.icon);
//           CountDownTo(mTimeText, mail.EndTime, [this] { Close(); });
//           ShowRatio(mBar, mail.read, mail.all, mBarText);
//       }
//   };
//   static const auto sType = Describe<MailWnd, WindowBase>();
//
// What AfterShow began ends by itself when the window closes: what it listens to, its icons, countdowns, figures.
//
//   a picture by its table name            SetIcon, SetPicture           widgets/IconOwner.h
//   a short list, a long list              UIGridTool, ListCell          widgets/UIGridTool.h, LoopItemIndex.h
//   one selected cell of many              Selection                     widgets/Selection.h
//   tabs with pages, tags without          TabWindowBase, TagTool        framework/TabWindowBase.h, widgets/TagTool.h
//   hold, hold to repeat, press outside    OnHold, OnPressOutside ...    widgets/PressAndHold.h
//   a copy dragged to a slot               OnDragCopy                    widgets/DragCopy.h
//   time left on the server's clock        CountDownTo, DateRange        widgets/Countdown.h
//   a bar, held/needed, a red dot          ShowRatio, ShowHeld, SetDot   widgets/Show.h
//   "101-5,102-1" of a table               ParsePairs                    widgets/ItemPairs.h
//   attributes in rows                     AttributeRows                 widgets/AttributeRows.h
//   a text that writes itself              UITypewriter                  widgets/UITypewriter.h
//   effects, units and pets                WndPlayEffectComponent, WindowExtendCreateUnit
//   items in cells with their tips         ItemBoxes                     shared/ItemBox.h
//   may the player do this, and afford it  CheckUnlocked, AskToPay       shared/Checks.h
//   a question, a short message            MessageBoxWnd, TipsWnd        boxes/
//   texts by their ids, numbers, grades    CommonHelper                  shared/CommonHelper.h
//   the tip of an item, a skill, a monster TipsHelper                    shared/TipsHelper.h
//   what the player received               RewardItemWnd                 shared/RewardItemWnd.h
//   another feature's window, a jump list  OpenWindow, JumpWndHelper     shared/OpenWindow.h, JumpWndHelper.h
//   what only a feature above knows        Provided, declared by who asks  framework/Provided.h
#include "engine/Format.h"
#include "engine/ui/Controls.h"
#include "framework/Registry.h"
#include "ui/framework/WindowBase.h"
#include "ui/framework/WindowsManager.h"
#include "ui/widgets/Countdown.h"
#include "ui/widgets/ItemPairs.h"
#include "ui/widgets/LoopItemIndex.h"
#include "ui/widgets/PressAndHold.h"
#include "ui/widgets/Selection.h"
#include "ui/widgets/Show.h"
#include "ui/widgets/TagTool.h"
#include "ui/widgets/UIGridTool.h"
