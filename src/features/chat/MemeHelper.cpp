/*
 * Turns codes in a player's words into moving pictures. Init gathers single frames into emoticons,
 * ReplaceText swaps each known code for a gap and lists its emoticon, and MemeAnimation::Draw
 * walks the finished text and puts the listed pictures into the gaps. Gaps and list must stay in
 * the same order.
 */
#include "features/chat/MemeHelper.h"

#include "engine/Node.h"
#include "engine/Time.h"
#include "engine/system/Bundle.h"

namespace VurHotfixRunTime {

namespace {

constexpr double kFramesPerSecond = 10;
constexpr std::string_view kOpen = "[#";

// Returns "smile" for "[#smile]..."; nothing if the text begins with no code.
std::string_view NameAt(std::string_view text) {
    if (!text.starts_with(kOpen)) return {};
    const std::string_view rest = text.substr(kOpen.size());
    const auto isEnd = [](char one) { return !std::isalnum(static_cast<unsigned char>(one)); };
    const auto end = static_cast<size_t>(std::ranges::find_if(rest, isEnd) - rest.begin());
    return end < rest.size() && rest[end] == ']' ? rest.substr(0, end) : std::string_view();
}

}  // namespace

const engine::Sprite* MemeHelper::Meme::Now() const {
    const auto frame = static_cast<size_t>(engine::Time::UnscaledNow() * kFramesPerSecond);
    // At 1.25 seconds the count is 12, which is frame 2 of an emoticon with 5. The remainder needs
    // at least one frame; Init adds one right after making an emoticon.
    return frames[frame % frames.size()];
}

// Loads the emoticons from a list of pictures, in which smile_0, smile_1 ... stand together and make one emoticon.
void MemeHelper::Init() {
    ControllerBase::Init();
    // ReplaceText hands out pointers into mMemes, so a second Init must not rebuild the list.
    if (!mMemes.empty()) return;
    mBundle = VurHotfixFramework::HeldBundle(EABType::Meme, "Meme1");
    const auto* list = mBundle.Asset<engine::AssetList>();
    for (size_t index = 0; list && index < list->Count("Frames"); ++index) {
        auto* frame = list->At<engine::Sprite>("Frames", index);
        if (!frame) continue;
        std::string code = std::string(kOpen) + frame->Name().substr(0, frame->Name().find('_')) + "]";
        // Compares with the last emoticon alone. A frame listed apart from its fellows would begin
        // a second entry with the same code, which the search in ReplaceText never reaches.
        if (mMemes.empty() || mMemes.back().code != code) mMemes.push_back({std::move(code), {}});
        mMemes.back().frames.emplace_back(frame);
    }
}

std::string MemeHelper::ReplaceText(std::string_view words, std::vector<const Meme*>& found) const {
    std::string text;
    size_t plain = 0;  // start of the words that are not copied to text yet
    for (size_t at = words.find(kOpen); at != std::string_view::npos; at = words.find(kOpen, at)) {
        const size_t length = kOpen.size() + NameAt(words.substr(at)).size() + 1;
        const auto meme = std::ranges::find(mMemes, words.substr(at, length), &Meme::code);
        if (meme == mMemes.end()) {
            // Steps over the "[#" but leaves plain where it is, so that an unknown code is copied
            // later with the ordinary words.
            at += kOpen.size();
            continue;
        }
        text += engine::PlainWords(words.substr(plain, at - plain));
        text += engine::kPictureRoom;
        found.push_back(&*meme);
        plain = at += length;
    }
    return text + engine::PlainWords(words.substr(plain));
}

void MemeAnimation::Draw(engine::DrawList& list) const {
    const auto* text = node()->Get<engine::Text>();
    if (!text || shown.empty()) return;
    list.SetPlace(node()->ToWorld());
    const std::vector<engine::Text::Character>& characters = text->Characters();
    std::string_view rest = text->Value();
    auto next = shown.begin();
    for (size_t index = 0; !rest.empty() && next != shown.end(); ++index) {
        const bool isRoom = rest.starts_with(engine::kPictureRoom);
        engine::TakeCharacter(rest);
        if (!isRoom) continue;
        // Moves on to the next emoticon even if this one has no picture, so that later gaps keep
        // their own.
        const engine::Sprite* picture = (*next++)->Now();
        if (!picture) continue;
        const engine::Text::Character& room = characters[index];
        list.Use(picture->texture, material);
        list.Quad({room.place.x, room.place.y + (room.lineHeight - room.width) / 2, room.width, room.width},
                  picture->TextureRect(), color);
    }
}

}  // namespace VurHotfixRunTime
