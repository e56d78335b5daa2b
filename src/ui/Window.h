#pragma once
// The pieces that windows are built from. A window includes this, its feature's controller and the tables it shows.
//
//   class FunctionMessageWnd final : public WindowBase {                    // shows assets/ui/FunctionMessageWnd.xml
//   protected:
//       void AfterInit() override;
//       void AfterShow() override;
//   private:
//       Rows mFunctions;
//   };
//   static const auto sType = Describe<FunctionMessageWnd, WindowBase>();   // in the .cpp: reached by its name
//
//   void FunctionMessageWnd::AfterInit() {                                  // once: binds
//       mFunctions.Use(Find("Content"), Find("Function"));
//       mFunctions.OnSelect([this](int64_t id) { ShowNotice(id); });
//       RegisterEventClick("bgmask", [this] { Close(); });
//   }
//   void FunctionMessageWnd::AfterShow() {                                  // every time: listens, fills
//       mFunctions.Fill(coming, &FunctionBase::id, [this](engine::Node* cell, const FunctionBase& row) {
//           SetIcon("Icon", EIconType::Item, row.icon, cell);
//           SetText("name", row.desc, cell);
//       });
//       mFunctions.SelectFirst();
//   }
//
// Closing the window ends what AfterShow began: what it listens to, its icons, countdowns, figures.
//
// To learn from: features/guide/FunctionMessageWnd.cpp, the smallest; features/mail/MailWnd.cpp, a list and a letter
// with requests; features/tasks/TaskWnd.cpp, tabs whose pages their features add; login/roles/CreateRoleWnd.cpp.
//
// What a window may need, the piece that does it, and the piece's header:
//   a text, a picture, on or off by name   SetText, SetIcon, SetPicture, SetActive    framework/WindowBase.h
//   a list, short or long, one row chosen  Rows                          lists/Rows.h
//   a long list whose cells listen         ListCell                      lists/LoopItemIndex.h
//   tabs with pages, tags without          TabWindowBase, TagTool        framework/TabWindowBase.h, lists/TagTool.h
//   a page for another feature's tabs      TabPage                       framework/TabPage.h
//   hold, hold to repeat, press outside    OnHold, OnPressOutside ...    widgets/PressAndHold.h
//   a copy dragged to a slot               OnDragCopy                    lists/DragCopy.h
//   time left on the server's clock        CountDownTo, DateRange        widgets/Countdown.h
//   a bar, held/needed, stars, a red dot   ShowRatio, ShowHeld ...       widgets/Show.h
//   "101-5,102-1" of a table               ParsePairs                    rules/ItemPairs.h, beside ui/
//   attributes in rows                     AttributeRows                 lists/AttributeRows.h
//   a text that writes itself              UITypewriter                  widgets/UITypewriter.h
//   effects, units and pets                WndPlayEffectComponent, WindowExtendCreateUnit    pictures/
//   items in cells with their tips         ItemBoxes                     items/ItemBox.h
//   the heads of player and followers      UnitItem, UnitItems           people/UnitItem.h
//   a player as others see him             PersonCell                    people/PersonCell.h
//   a row of a ranking, and the player's own RankRow                       people/RankRow.h
//   what the places of a ranking earn      RankRewards                   rewards/RankRewards.h
//   open at fixed hours of the day         OpenHours                     clock/OpenHours.h, beside ui/
//   what something costs, held and needed  CostLine                      items/CostLine.h
//   owned, enough, may be worn, percents   Rules; OwnedEvent tells       rules/Rules.h, shared/OwnedEvent.h
//   a reward to be claimed, a goal         ClaimCell, GoalRow            rewards/ClaimCell.h, GoalRow.h
//   a long list of items, what is picked   ItemList, Picks, QualityChecks     items/ItemList.h, Picks.h
//   a red dot on the hub, on a building    RedDot, RemindController      shared/Hub.h, features/remind/
//   feeding while a button is held         HoldToFeed, FoodRow           items/HoldToFeed.h
//   a book of recipes                      RecipeBook                    items/RecipeBook.h
//   a number that the player chooses       CountPicker                   items/CountPicker.h
//   a request that goes out once           WaitButton                    shared/WaitButton.h
//   plays left today, and more for sale    PlaysLeft                     shared/PlaysLeft.h
//   may the player do this, and afford it  CheckUnlocked, AskToPay,      shared/Checks.h
//   or buy what he lacks                   WithEnough
//   a question, a short message            MessageBoxWnd, TipsWnd        boxes/
//   texts by their ids, numbers, grades    CommonHelper                  shared/CommonHelper.h
//   the tip of an item, a skill, a monster TipsHelper                    tips/TipsHelper.h
//   what the player received               RewardItemWnd::ShowRewards    rewards/RewardItemWnd.h
//   a button that costs real money         Pay                           features/shops/recharge/Pay.h
//   a store: its goods stay, or change     FixedShop, RolledShop         features/shops/
//   another feature's window, a jump list  OpenWindow, JumpWndHelper     shared/OpenWindow.h, JumpWndHelper.h
//   what only a feature above knows        Provided, declared by who asks     ../framework/Provided.h
//   how a window looks without a server    SampleWindow, SampleData      framework/WindowPreview.h
#include "engine/Format.h"
#include "engine/ui/Controls.h"
#include "framework/registry/Registry.h"
#include "rules/ItemPairs.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowBase.h"
#include "ui/framework/WindowPreview.h"
#include "ui/framework/WindowsManager.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/Countdown.h"
#include "ui/widgets/PressAndHold.h"
#include "ui/widgets/Show.h"
