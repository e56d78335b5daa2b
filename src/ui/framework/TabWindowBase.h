#pragma once
#include "ui/framework/TabPage.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// A window with a strip of tabs, each showing one child window in the same place:
//
//   void AfterInit() override { SetTabRoot(Find("TabView")); }
//   void InitSubWindow() override { AddPages(Find("Pages")); }         // those that features added: see TabPage.h
//
// It opens at the tab that InitData was given, otherwise at the first. Shown anew while it stands open, it keeps its
// tab.
class TabWindowBase : public WindowBase {
public:
    using TabCheck = std::function<bool(int index, WindowBase* page)>;
    using TabHandle = std::function<void(int index, WindowBase* page)>;

    void InitData(int tab) { mWantedTab = tab; }  // of the next showing; below 0 the first
    // Chooses a tab from code, without asking whether it may be chosen.
    void TabIndex(int index);
    int CurrentTabIndex() const { return mCurrentTabIndex; }
    WindowBase* CurrentChildWnd() const { return mCurrentChildWnd; }

protected:
    void AfterShow() override;
    // In place of AfterShow: the page comes a frame after the window, which nobody sees yet while its board begins to
    // pop open or a cover to fade. What else there is to do has the next frame.
    void ShowPageSoon(std::function<void()> then = {});
    // The tab to show for the wanted one, which may be hidden or locked.
    virtual int TabFor(int wanted) { return wanted; }
    // Every child of the strip is a tab, with the pictures "Image_Page_Normal", "Image_Page_Active" and
    // "Image_Page_Disable".
    void SetTabRoot(engine::Node* strip, TabHandle succeedHandle = {}, TabCheck checkTabEnableHandle = {},
                    TabCheck checkTabShowHandle = {});
    void AddRelation(int index, WindowBase* page);
    // Makes every page that was added for this class. A tab that none stands behind stays hidden.
    void AddPages(engine::Node* place);
    // Forgets the chosen tab; its page stays as it is.
    void Reset();
    // Locks the tabs that may not be chosen, hides those that are not to be seen.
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
    std::vector<int> mKeys;  // in the order they were bound
    std::vector<TabItemElem> mToggleList;
    int mCurrentTabIndex = -1;
    std::optional<int> mWantedTab;
    bool mIsOpen = false;  // since it was last closed
    TabCheck mCheckTabEnableHandle, mCheckTabShowHandle;
    TabHandle mClickSucceedHandle;
    std::vector<const TabPage*> mPages;
    engine::TaskScope mShowing;
};

}  // namespace VurHotfixRunTime
