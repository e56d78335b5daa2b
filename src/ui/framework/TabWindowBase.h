#pragma once
#include "ui/framework/TabPage.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// A window with a strip of tabs, each showing one child window in the same place:
//
//   void AfterInit() override { SetTabRoot(Find("TabView")); }
//   void InitSubWindow() override { AddPages(Find("Pages")); }         // those that features added: see TabPage.h
//
// The window opens at the tab given to InitData, otherwise at the first. When it is shown again while it is open, it
// keeps its tab.
class TabWindowBase : public WindowBase {
public:
    using TabCheck = std::function<bool(int index, WindowBase* page)>;
    using TabHandle = std::function<void(int index, WindowBase* page)>;

    void InitData(int tab) { mWantedTab = tab; }  // the tab for the next show; below 0: the first
    // Chooses a tab from code, without asking whether it may be chosen.
    void TabIndex(int index);
    int CurrentTabIndex() const { return mCurrentTabIndex; }
    WindowBase* CurrentChildWnd() const { return mCurrentChildWnd; }

protected:
    void AfterShow() override;
    // Shows the page one frame after the window, to spread the work: the window is still opening or covered then.
    // `then` runs one frame later. A window calls this in place of AfterShow.
    void ShowPageSoon(std::function<void()> then = {});
    // Returns the tab to show. Windows return another one when the wanted tab is hidden or locked.
    virtual int TabFor(int wanted) { return wanted; }
    // Sets the strip of tabs. Every child of the strip is a tab, with the pictures "Image_Page_Normal",
    // "Image_Page_Active" and "Image_Page_Disable".
    void SetTabRoot(engine::Node* strip, TabHandle succeedHandle = {}, TabCheck checkTabEnableHandle = {},
                    TabCheck checkTabShowHandle = {});
    void AddRelation(int index, WindowBase* page);
    // Makes the pages that features have added to this window by a TabPage. Tabs without a page stay hidden.
    void AddPages(engine::Node* place);
    // Forgets the chosen tab; its page stays as it is.
    void Reset();
    // CheckTabEnable locks the tabs that may not be chosen, CheckTabShow hides those that are not to be seen.
    void CheckTabEnable();
    void CheckTabShow();
    void SetTabOpen(int index, bool open);
    bool IsTabOpen(int index) const;

private:
    struct TabItemElem {
        engine::Node *rootObj, *normalObj, *activeObj, *disableObj;
        bool mIsLocked = false;
        void SetActive(bool active);
        void SetLock(bool locked);
    };
    struct Closing;
    void OnClickTab(int index);
    void Choose(int index);
    engine::Task<> ShowPage(std::function<void()> then);

    WindowBase* mCurrentChildWnd = nullptr;
    std::map<int, WindowBase*> mRelationDict;
    std::vector<int> mKeys;  // tabs in the order in which their pages were added
    std::vector<TabItemElem> mToggleList;
    int mCurrentTabIndex = -1;
    std::optional<int> mWantedTab;
    bool mIsOpen = false;  // shown, and not closed since
    TabCheck mCheckTabEnableHandle, mCheckTabShowHandle;
    TabHandle mClickSucceedHandle;
    std::vector<const TabPage*> mPages;
    engine::TaskScope mShowing;
};

}  // namespace VurHotfixRunTime
