#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"

namespace engine {

namespace {

constexpr int kAboveAll = 30000;

void PutAbove(Node* node, int order) {
    auto* canvas = node->GetOrAdd<Canvas>();
    canvas->overrideSorting = true;
    canvas->sortingOrder = order;
}

void SetLabel(Node* node, const std::string& text) {
    if (auto* shown = node ? node->GetBelow<Text>() : nullptr) shown->SetText(text);
}

}  // namespace

void Dropdown::OnCreate() {
    if (Node* shown = node()->Find(list)) shown->SetActive(false);
    Show();
}

// Closes the list of a dropdown that was cloned while its list was open.
void Dropdown::Rebind(const Twin& twin) {
    Control::Rebind(twin);
    mAround = nullptr;
    mOpened = twin(mOpened);
    Close();
}

void Dropdown::OnDisable() {
    Control::OnDisable();
    Close();
}

void Dropdown::ClearOptions() {
    mOptions.clear();
    mValue = 0;
    Close();
    Show();
}

void Dropdown::AddOptions(const std::vector<std::string>& options) {
    mOptions.insert(mOptions.end(), options.begin(), options.end());
    Show();
}

void Dropdown::SetValue(int value, bool tell) {
    value = std::clamp(value, 0, std::max(static_cast<int>(mOptions.size()) - 1, 0));
    if (value == mValue) return;
    mValue = value;
    Show();
    if (tell) onChanged(value);
}

void Dropdown::Show() {
    const auto index = static_cast<size_t>(mValue);
    SetLabel(node()->Find(label), index < mOptions.size() ? mOptions[index] : "");
}

void Dropdown::Clicked(PointerEvent&) { mOpened ? Close() : Open(); }

void Dropdown::Close() {
    if (mOpened) mOpened->Destroy();
    if (mAround) mAround->Destroy();
    mOpened = mAround = nullptr;
}

void Dropdown::Open() {
    Node* source = node()->Find(list);
    if (!source || !source->Find(item)) {
        Log(LogLevel::Warning, node()->Name() + ": the drop-down has no " + list + " with an " + item);
        return;
    }
    Canvas* canvas = node()->GetAbove<Canvas>();
    Node* root = canvas ? canvas->RootCanvas()->node() : node()->Root();
    mAround = Node::Create("Around", root);  // catches a press beside the list, which closes the list
    mAround->Add<RectTransform>()->Stretch();
    mAround->Add<TouchArea>();
    PutAbove(mAround, kAboveAll);
    mAround->Add<PointerReceiver>()->down.Add([this](PointerEvent&) { Close(); });

    mOpened = source->Clone(node());
    mOpened->SetName("Options");
    PutAbove(mOpened, kAboveAll + 1);
    Node* sample = mOpened->Find(item);
    Node* rows = sample->Parent();
    if (!rows->Get<LayoutGroup>()) {
        auto* column = rows->Add<ColumnLayout>();
        column->stretchWidth = column->fitHeight = true;
    }
    for (size_t index = 0; index < mOptions.size(); ++index) {
        Node* row = sample->Clone(rows);
        row->SetName(item + std::to_string(index));
        row->SetActive(true);
        SetLabel(row, mOptions[index]);
        if (Node* mark = row->Find("Checkmark")) mark->SetActive(static_cast<int>(index) == mValue);
        row->GetOrAdd<PointerReceiver>()->click.Add([this, index](PointerEvent&) {
            Close();
            SetValue(static_cast<int>(index), false);
            onChanged(mValue);  // also for the option that was chosen already
        });
    }
    sample->Destroy();
    mOpened->SetActive(true);
    const float top = mOpened->Rect()->OffsetMax().y;
    RebuildLayout(mOpened);
    mOpened->Rect()->SetAnchoredPosition(mOpened->Rect()->AnchoredPosition() +
                                         Vec2{0, top - mOpened->Rect()->OffsetMax().y});  // the list's upper edge stays
}

// ---- Registration for use in templates

static const TemplateReader::Register kDropdown("Dropdown", [](Node& node, auto& fields, auto&) {
    auto* dropdown = node.Add<Dropdown>();
    fields.Read("interactable", dropdown->interactable);
    fields.Read("label", dropdown->label);
    fields.Read("list", dropdown->list);
    fields.Read("item", dropdown->item);
    for (const std::string_view option : SplitWords(fields("options"))) dropdown->AddOptions({std::string(option)});
});

}  // namespace engine
