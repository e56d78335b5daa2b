#include "ui/framework/TabWindowBase.h"

#include "framework/registry/TypeName.h"

namespace VurHotfixRunTime {

void TabWindowBase::TabItemElem::SetActive(bool active) {
    if (mIsLocked) return;
    WindowBase::SetActive(activeObj, active);
    WindowBase::SetActive(normalObj, !active);
}

void TabWindowBase::TabItemElem::SetLock(bool locked) {
    mIsLocked = locked;
    WindowBase::SetActive(normalObj, !locked);
    WindowBase::SetActive(activeObj, false);
    WindowBase::SetActive(disableObj, locked);
}

struct TabWindowBase::Closing final : WndComponentBase {
    void BeforeClose() override {
        auto& window = static_cast<TabWindowBase&>(*Parent);
        window.mIsOpen = false;
        window.mShowing.Clear();
    }
};

void TabWindowBase::SetTabRoot(engine::Node* strip, TabHandle succeedHandle, TabCheck checkTabEnableHandle,
                               TabCheck checkTabShowHandle) {
    if (!strip) return;
    mClickSucceedHandle = std::move(succeedHandle);
    mCheckTabEnableHandle = std::move(checkTabEnableHandle);
    mCheckTabShowHandle = std::move(checkTabShowHandle);
    if (!GetComponent<Closing>()) AddComponent<Closing>();
    Reset();  // the window's view may be a new one, with new pages
    mIsOpen = false;
    mToggleList.clear();
    mRelationDict.clear();
    mKeys.clear();
    for (const auto& tab : strip->Children()) {
        const int index = static_cast<int>(mToggleList.size());
        mToggleList.push_back({tab.get(), TryFind("Image_Page_Normal", tab.get()),
                               TryFind("Image_Page_Active", tab.get()), TryFind("Image_Page_Disable", tab.get())});
        mToggleList.back().SetLock(false);
        RegisterEventClick(tab.get(), [this, index] { OnClickTab(index); });
    }
}

void TabWindowBase::AfterShow() {
    const int current = std::exchange(mIsOpen, true) ? mCurrentTabIndex : 0;
    const int wanted = std::exchange(mWantedTab, std::nullopt).value_or(current);
    CheckTabShow();
    Reset();
    TabIndex(TabFor(wanted >= 0 && wanted < static_cast<int>(mToggleList.size()) ? wanted : 0));
}

void TabWindowBase::ShowPageSoon(std::function<void()> then) {
    mShowing.Clear();
    mShowing.Run(ShowPage(std::move(then)));
}

engine::Task<> TabWindowBase::ShowPage(std::function<void()> then) {
    co_await engine::NextFrame();
    TabWindowBase::AfterShow();
    if (!then) co_return;
    co_await engine::NextFrame();
    then();
}

void TabWindowBase::AddRelation(int index, WindowBase* page) {
    if (!page) return;
    if (std::find(mKeys.begin(), mKeys.end(), index) == mKeys.end()) mKeys.push_back(index);
    mRelationDict[index] = page;
}

void TabWindowBase::AddPages(engine::Node* place) {
    mPages.clear();
    for (const TabPage* page : TabPage::All())
        if (page->host == VurHotfixFramework::ShortName(typeid(*this))) mPages.push_back(page);
    std::ranges::sort(mPages, {}, &TabPage::tab);
    for (const TabPage* page : mPages) {
        AddRelation(page->tab, CreateChildWindow(page->page, place));
        const bool hasTab = page->tab < static_cast<int>(mToggleList.size());
        if (hasTab && page->options.mark) page->options.mark(mToggleList[static_cast<size_t>(page->tab)].rootObj);
    }
}

void TabWindowBase::Reset() {
    mCurrentTabIndex = -1;
    mCurrentChildWnd = nullptr;
}

void TabWindowBase::OnClickTab(int index) {
    const auto page = mRelationDict.find(index);
    if (index == mCurrentTabIndex || page == mRelationDict.end()) return;
    if (mCheckTabEnableHandle && !mCheckTabEnableHandle(index, page->second)) return;
    Choose(index);
}

void TabWindowBase::TabIndex(int index) {
    if (index < 0 || index >= static_cast<int>(mToggleList.size()) || index == mCurrentTabIndex) return;
    if (!mPages.empty() && !mRelationDict.contains(index)) index = mPages.front()->tab;
    Choose(index);
}

void TabWindowBase::Choose(int index) {
    mCurrentTabIndex = index;
    for (size_t tab = 0; tab < mToggleList.size(); ++tab) mToggleList[tab].SetActive(static_cast<int>(tab) == index);
    const auto found = mRelationDict.find(index);
    if (found == mRelationDict.end()) return;
    WindowBase* page = found->second;
    if (mClickSucceedHandle) mClickSucceedHandle(index, page);
    mCurrentChildWnd = page;
    page->Show();
    for (const int key : mKeys)
        if (mRelationDict[key] != page) mRelationDict[key]->Close();
}

void TabWindowBase::CheckTabEnable() {
    if (!mCheckTabEnableHandle) return;
    for (const int key : mKeys)
        if (key >= 0 && key < static_cast<int>(mToggleList.size()))
            mToggleList[key].SetLock(!mCheckTabEnableHandle(key, mRelationDict[key]));
}

void TabWindowBase::CheckTabShow() {
    if (!mPages.empty())
        for (int tab = 0; tab < static_cast<int>(mToggleList.size()); ++tab) {
            const auto page = std::ranges::find(mPages, tab, &TabPage::tab);
            SetTabOpen(tab, page != mPages.end() && (!(*page)->options.isShown || (*page)->options.isShown()));
        }
    if (!mCheckTabShowHandle) return;
    for (const int key : mKeys) SetTabOpen(key, mCheckTabShowHandle(key, mRelationDict[key]));
}

void TabWindowBase::SetTabOpen(int index, bool open) {
    if (index >= 0 && index < static_cast<int>(mToggleList.size())) SetActive(mToggleList[index].rootObj, open);
}

bool TabWindowBase::IsTabOpen(int index) const {
    return index >= 0 && index < static_cast<int>(mToggleList.size()) && mToggleList[index].rootObj->ActiveSelf();
}

}  // namespace VurHotfixRunTime
