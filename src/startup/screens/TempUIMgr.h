#pragma once
#include "startup/basics/Singleton.h"
#include "startup/screens/UIBase.h"

namespace VurBaseFramework {

// Keeps the screens that show before the game layer starts: one of each class, in the order they were made.
class TempUIMgr : public Singleton<TempUIMgr> {
public:
    void Init();
    // Makes the screen when there is none; its layout is loaded when it is first shown.
    template <class T>
    T& GetUI() {
        for (const auto& screen : mUIList)
            if (typeid(*screen) == typeid(T)) return static_cast<T&>(*screen);
        const auto made = std::make_shared<T>();
        made->SetParentNode(mUIParent);
        mUIList.push_back(made);
        return *made;
    }
    template <class T>
    T& ShowUI() {
        T& screen = GetUI<T>();
        screen.Show();
        return screen;
    }
    template <class T>
    void CloseUI() {
        GetUI<T>().Close();
    }
    void Update(float deltaTime);
    // Destroys all these screens: the game's own windows take over.
    void Reset();

private:
    engine::Ref<engine::Node> mUIRoot, mUIParent;
    std::vector<std::shared_ptr<UIBase>> mUIList;
};

}  // namespace VurBaseFramework
