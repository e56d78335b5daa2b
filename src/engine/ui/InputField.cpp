#include <SDL.h>

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Time.h"
#include "engine/draw/View.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Takers.h"

namespace engine {

namespace {

Ref<InputField>& FocusedField() {
    static Ref<InputField>& field = *new Ref<InputField>;
    return field;
}

// What a phone's keyboard has written into the focused field and may still take back: for each character, whether the
// field took it.
constexpr char kTaken = '+', kRefused = '-';
std::string written;

// Blinks where the next character will stand.
class Caret final : public Copied<Caret, Behaviour> {
public:
    void OnCreate() override { mSince = Time::UnscaledNow(); }
    void LateUpdate() override {
        const auto* field = node()->GetAbove<InputField>();
        if (!field) return;
        const Vec2 place = field->CaretPlace();
        if (place != mPlace) mSince = Time::UnscaledNow();
        mPlace = place;
        node()->SetLocalPosition(place);
        node()->Get<Image>()->color.a = std::fmod(Time::UnscaledNow() - mSince, 1.0) < 0.6 ? 1 : 0;
    }

private:
    Vec2 mPlace;
    double mSince = 0;
};

void AddCaret(const Text& text) {
    Node* caret = Node::Create("Caret", text.node());
    caret->Add<RectTransform>()->SetSize({2, static_cast<float>(text.fontSize) * 1.1f});
    auto* line = caret->Add<Image>();
    line->color = text.color;
    line->raycastTarget = false;
    caret->Add<Caret>();
}

// Tells the system where the text stands: the input method shows its choices there, and a phone's keyboard leaves the
// place in sight. The system counts in the window's own units, from its upper left corner.
void TellPlace(const Text& text) {
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetKeyboardFocus()) SDL_GetWindowSize(window, &width, &height);
    if (width <= 0 || height <= 0) return;
    const Vec2 scale{static_cast<float>(width) / Screen::size.x, static_cast<float>(height) / Screen::size.y};
    const auto seen = [&](Vec2 corner) {
        return Canvas::WorldToScreen(text.node()->PointToWorld(corner), text.node()->Layer()) * scale;
    };
    const Rect rect = text.node()->Rect()->LocalRect();
    const Vec2 low = seen(rect.Min()), high = seen(rect.Max());
    const SDL_Rect place{static_cast<int>(low.x), height - static_cast<int>(high.y), static_cast<int>(high.x - low.x),
                         static_cast<int>(high.y - low.y)};
    SDL_SetTextInputRect(&place);
}

bool Continues(char byte) { return (byte & 0xC0) == 0x80; }

size_t PreviousCharacter(std::string_view text, size_t at) {
    if (at > 0) --at;
    while (at > 0 && Continues(text[at])) --at;
    return at;
}

size_t NextCharacter(std::string_view text, size_t at) {
    if (at < text.size()) ++at;
    while (at < text.size() && Continues(text[at])) ++at;
    return at;
}

size_t ByteOf(std::string_view text, size_t character) {
    size_t at = 0;
    while (character-- > 0 && at < text.size()) at = NextCharacter(text, at);
    return at;
}

}  // namespace

InputField* InputField::Current() { return FocusedField(); }

Text* InputField::Label() const {
    Node* found = node()->Find(label);
    return found ? found->Get<Text>() : nullptr;
}

void InputField::OnCreate() {
    if (Text* text = Label()) text->node()->GetOrAdd<RectMask>();
    Show();
}

void InputField::Focus() {
    if (!Reacts()) return;
    Text* text = Label();
    if (!Focused()) {
        if (InputField* other = Current()) other->EndEdit();
        FocusedField() = this;
        mCaret = mText.size();
        written.clear();
        if (text) AddCaret(*text);
        Show();
    }
    if (text) TellPlace(*text);
    SDL_StartTextInput();  // also brings back a phone's keyboard that was put away
}

void InputField::EndEdit() {
    if (Focused() && !mComposed.empty()) Insert(std::exchange(mComposed, {}));  // keeps a half-composed word
    if (!Focused()) return;
    FocusedField() = nullptr;
    SDL_StopTextInput();
    if (Text* text = Label())
        if (Node* caret = text->node()->FindChild("Caret")) caret->Destroy();
    Show();
    onEndEdit(std::string(mText));
}

// Takes the cursor and half-composed words off a clone of the focused field: it has no focus.
void InputField::Rebind(const Twin& twin) {
    Control::Rebind(twin);
    mComposed.clear();
    if (const Text* text = Label())
        if (Node* caret = text->node()->FindChild("Caret")) caret->Destroy();
}

void InputField::OnDisable() {
    Control::OnDisable();
    EndEdit();
}

void InputField::Clicked(PointerEvent& event) {
    Focus();
    written.clear();
    const Text* text = Label();
    const auto place = text ? Canvas::ScreenToLocal(text->node(), event.position, event.camera) : std::nullopt;
    if (!place || multiLine) return;
    const auto& characters = text->Characters();
    const size_t before = static_cast<size_t>(std::count_if(
        characters.begin(), characters.end(), [&](const auto& one) { return one.place.x + one.width / 2 < place->x; }));
    mCaret = ByteOf(mText, before);
    Show();
}

// Returns the characters of the text that the field takes, at most as many as it has room for.
std::string InputField::Allowed(std::string_view text, size_t room) const {
    std::string allowed;
    for (size_t at = 0; at < text.size() && room > 0;) {
        const size_t next = NextCharacter(text, at);
        const std::string_view character = text.substr(at, next - at);
        at = next;
        const bool control = static_cast<unsigned char>(character[0]) < 32 && !(multiLine && character == "\n");
        const bool digit = std::isdigit(static_cast<unsigned char>(character[0]));
        if (control || (kind == Kind::Number && !digit && !(character == "-" && allowed.empty()))) continue;
        allowed += character;
        --room;
    }
    return allowed;
}

void InputField::SetText(const std::string& text, bool tell) {
    std::string allowed = Allowed(text, characterLimit > 0 ? static_cast<size_t>(characterLimit) : text.size());
    if (Focused() && allowed != mText) written.clear();
    // The cursor stays where it is when a handler writes the text anew.
    size_t caret = Focused() ? std::min(mCaret, allowed.size()) : allowed.size();
    while (caret > 0 && caret < allowed.size() && Continues(allowed[caret])) --caret;
    Change(std::move(allowed), caret, tell);
}

void InputField::Insert(std::string_view text) {
    mComposed.clear();
    const size_t held = CharacterCount(mText), limit = static_cast<size_t>(std::max(characterLimit, 0));
    std::string added = Allowed(text, limit == 0 ? text.size() : limit - std::min(held, limit));
    if (kind == Kind::Number && mCaret > 0) std::erase(added, '-');
    if (keyboardTakesBack) {
        const size_t taken = CharacterCount(added);
        written.append(taken, kTaken).append(CharacterCount(text) - taken, kRefused);
    }
    Change(mText.substr(0, mCaret) + added + mText.substr(mCaret), mCaret + added.size());
}

void InputField::Compose(std::string_view text) {
    mComposed = text;
    Show();
}

void InputField::Erase() {
    const size_t last = written.rfind(kTaken);
    if (!written.empty()) written.erase(last == std::string::npos ? 0 : last, 1);
    const size_t from = PreviousCharacter(mText, mCaret);
    Change(mText.substr(0, from) + mText.substr(mCaret), from);
}

bool HasRefusedLetter() { return written.ends_with(kRefused); }

void InputField::TakeBack() {
    if (HasRefusedLetter()) return written.pop_back();
    Key("Backspace");
}

void InputField::Key(std::string_view name) {
    if (!mComposed.empty()) return;  // the key is meant for the input method
    if (name == "Backspace") return Erase();
    if (name == "Delete") {
        const size_t next = NextCharacter(mText, mCaret);
        return Change(mText.substr(0, mCaret) + mText.substr(next), mCaret);
    }
    const bool isReturn = name == "Return" || name == "Keypad Enter";
    if (isReturn && multiLine) return Insert("\n");
    if (isReturn || name == "Escape") {
        const Ref<InputField> self = this;
        EndEdit();
        if (isReturn && self) onReturn();
        return;
    }
    if (name == "Tab") return FocusNeighbour(1);
    if (name == "Shift+Tab") return FocusNeighbour(-1);
    const size_t before = mCaret;
    if (name == "Left") mCaret = PreviousCharacter(mText, mCaret);
    if (name == "Right") mCaret = NextCharacter(mText, mCaret);
    if (name == "Home") mCaret = 0;
    if (name == "End") mCaret = mText.size();
    if (mCaret != before) written.clear();
    Show();
}

// Focuses the next or previous field of the same window, which has a canvas of its own; the first one follows the last.
void InputField::FocusNeighbour(int step) const {
    const auto* window = node()->GetAbove<Canvas>();
    if (!window) return;
    auto fields = window->node()->GetAllBelow<InputField>();
    std::erase_if(fields, [](const InputField* field) { return !field->Reacts(); });
    const auto count = std::ssize(fields), here = std::ranges::find(fields, this) - fields.begin();
    if (here < count) fields[static_cast<size_t>((here + step + count) % count)]->Focus();
}

void InputField::Change(std::string text, size_t caret, bool tell) {
    mCaret = std::min(caret, text.size());
    const bool differs = text != mText;
    mText = std::move(text);
    Show();
    if (differs && tell) onChanged(std::string(mText));  // a copy: handlers may write the text anew
}

std::string InputField::Shown(std::string_view text) const {
    return kind == Kind::Password ? std::string(CharacterCount(text), '*') : std::string(text);
}

void InputField::Show() {
    if (!node()) return;
    const std::string before = Shown(mText.substr(0, mCaret)) + mComposed, after = Shown(mText.substr(mCaret));
    if (Node* hint = node()->Find(placeholder)) hint->SetActive(before.empty() && after.empty());
    Text* text = Label();
    if (!text) return;
    mCaretShown = CharacterCount(before);
    text->markup = false;
    text->wrap = multiLine;
    text->SetText(before + after);
    Scroll(*text);
}

// Scrolls a long line inside its field so that the cursor stays in sight.
void InputField::Scroll(Text& text) const {
    const auto* rect = text.node()->Rect();
    if (!rect || multiLine || !Focused() || text.Characters().empty()) {
        text.scrolled = 0;
        return;
    }
    constexpr float kCaret = 2;
    const float room = rect->Size().x - kCaret, left = rect->LocalRect().x;
    const float caret = CaretPlace().x - left;
    if (caret > room) text.scrolled += caret - room;
    if (caret < 0) text.scrolled += caret;
    const TextLayout::Character& last = text.Characters().back();
    const float spare = room - (last.place.x + last.width - left);
    if (spare > 0) text.scrolled = std::max(text.scrolled - spare, 0.0f);
}

Vec2 InputField::CaretPlace() const {
    const Text* text = Label();
    if (!text || !text->node()->Rect()) return {};
    const auto& characters = text->Characters();
    const Rect rect = text->node()->Rect()->LocalRect();
    if (characters.empty()) {
        const float across = text->horizontal == Text::Align::Start ? 0
                             : text->horizontal == Text::Align::End ? 1
                                                                    : 0.5f;
        const float up = text->vertical == Text::Align::Start ? 1 : text->vertical == Text::Align::End ? 0 : 0.5f;
        const float half = static_cast<float>(text->fontSize) * 0.6f;
        return {rect.x + rect.width * across, rect.y + half + (rect.height - half * 2) * up};
    }
    const bool atEnd = mCaretShown >= characters.size();
    const Text::Character& next = atEnd ? characters.back() : characters[mCaretShown];
    return next.place + Vec2{atEnd ? next.width : 0, next.lineHeight / 2};
}

// ---- Registration for use in templates

static const TemplateReader::Register kField("InputField", [](Node& node, auto& fields, auto&) {
    auto* field = node.Add<InputField>();
    fields.Read("interactable", field->interactable);
    fields.ReadName("kind", field->kind,
                    {{"any", InputField::Kind::Any},
                     {"number", InputField::Kind::Number},
                     {"password", InputField::Kind::Password}});
    fields.Read("limit", field->characterLimit);
    fields.Read("multiLine", field->multiLine);
    fields.Read("label", field->label);
    fields.Read("placeholder", field->placeholder);
});

}  // namespace engine
