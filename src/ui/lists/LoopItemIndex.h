#pragma once
#include "engine/Component.h"
#include "engine/Node.h"
#include "engine/ui/RecyclingList.h"
#include "framework/Game.h"
#include "framework/events/EventListener.h"
#include "ui/pictures/IconOwner.h"

namespace VurHotfixRunTime {

// A row of a long list, of which only those in view exist. A cell finds its controls once and is filled again whenever
// it shows another row; its icons and what it listens to end by themselves when it leaves the view.
//
//   class MailCell final : public ListCell<MailCell> {
//       void Find() override { mTitle = Child<engine::Text>("Text_Title"); }
//       void RefreshData() override { mTitle->SetText(Game::Get<MailController>().Mails()[index]->Title); }
//       engine::Text* mTitle = nullptr;
//   };
//   void MailWnd::AfterInit() { mList = MailCell::UseIn(Find<engine::RecyclingList>("MailList")); }
//   void MailWnd::AfterShow() { mList->Fill(mails.size(), 0); }
class LoopItemIndex : public engine::Component, public engine::ListCell, public EventListener, protected IconOwner {
public:
    void ScrollCellIndex(int index) override;
    void ScrollCellReturn() override;
    void OnDestroy() override { ScrollCellReturn(); }

protected:
    virtual void Find() {}         // finds the controls, once for every cell
    virtual void RefreshData() {}  // shows the row `index`
    virtual void Dispose() {}      // releases what the cell holds besides icons

    // Returns a node below the cell, or its control. Logs a name that the template lacks.
    engine::Node* Child(std::string_view name) const;
    template <class T>
    T* Child(std::string_view name) const {
        engine::Node* found = Child(name);
        return found ? found->Get<T>() : nullptr;
    }

    int index = -1;  // the row that the cell shows; -1: none

private:
    bool isFind = true;  // the controls are still to be found
};

template <class Self>
class ListCell : public LoopItemIndex {
public:
    // Makes an empty cell: a list clones its template's cell, and every clone finds its own controls.
    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<Self>(); }
    static engine::RecyclingList* UseIn(engine::RecyclingList* list) {
        if (list && list->Template()) list->Template()->GetOrAdd<Self>();
        return list;
    }
};

}  // namespace VurHotfixRunTime
