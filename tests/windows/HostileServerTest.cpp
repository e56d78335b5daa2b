// Sends every reply with contents that make no sense, while the town and its windows are open.
#include <gmock/gmock.h>

#include <random>
#include <set>

#include "engine/FrameLoop.h"
#include "engine/Scene.h"
#include "engine/ui/Graphic.h"
#include "framework/commands/CommandHelper.h"
#include "framework/messages/MessageType.h"
#include "framework/registry/Registry.h"
#include "support/Preview.h"

namespace VurHotfixRunTime {

namespace {

constexpr std::string_view kTag = "<size=77>";  // a player's name may look like mark-up

class Nonsense {
public:
    explicit Nonsense(unsigned seed) : mRandom(seed) {}

    void Fill(Msg::Message& message, int depth = 0) {
        for (const Msg::Field& field : message.GetType().fields) {
            if (Pick(5) == 0) continue;  // some fields are absent
            const bool isList = field.kind >= Msg::FieldKind::Int32List && field.kind <= Msg::FieldKind::MessageList;
            const size_t count = isList ? Pick(4) : 1;
            for (size_t index = 0; index < count; ++index)
                Msg::WriteField(message, field.name, Value(field, depth), index);
        }
    }

private:
    size_t Pick(size_t count) { return mRandom() % count; }

    Msg::FieldValue Value(const Msg::Field& field, int depth) {
        if (field.messages) {
            if (depth > 4) return std::shared_ptr<Msg::Message>();
            const auto message = field.messages->type.Make();
            Fill(*message, depth + 1);
            return message;
        }
        if (field.name != "ServerName" && (field.name.ends_with("Name") || field.name == "Notice"))
            return std::string(kTag) + "阿雾";
        if (field.kind == Msg::FieldKind::String || field.kind == Msg::FieldKind::StringList) return Text();
        return Number();
    }
    int64_t Number() {
        constexpr std::array<int64_t, 18> numbers{std::numeric_limits<int64_t>::max(),  // "never", as a time
                                                  std::numeric_limits<int64_t>::min(),
                                                  std::numeric_limits<int32_t>::max(),
                                                  std::numeric_limits<int32_t>::min(),
                                                  0,
                                                  1,
                                                  2,
                                                  3,
                                                  5,
                                                  13,
                                                  99,
                                                  1010,
                                                  101001,
                                                  10001,
                                                  -1,
                                                  1'700'000'000'000,
                                                  900'000,
                                                  -900'000};
        return numbers[Pick(numbers.size())];
    }
    std::string Text() {
        const std::array<std::string, 9> texts{"",           "阿雾",         "{0}{1:D2} {",
                                               "[{}]",       "{\"msg\":[]}", "<color=red><size=",
                                               "12-3,|7-|,", "\x01%s%n",     std::string(3000, 'w')};
        return texts[Pick(texts.size())];
    }

    std::minstd_rand mRandom;
};

// Handles every answer and notice of every module once, filled with nonsense.
void SayEverything(Nonsense& nonsense) {
    for (const auto& table : CommandRegistration::All())
        for (const CommandInfo& info : table) {
            if (info.direction != CommandDirection::Response) continue;
            const CommandHelper::Command command = info.make();
            command->First = info.first;
            command->Second = info.second;
            command->Opcode = static_cast<uint16_t>(info.first << 8 | info.second);
            const auto said = command->Body()->GetType().Make();
            nonsense.Fill(*said);
            std::string bytes;
            said->WriteTo(bytes);
            EXPECT_TRUE(command->Body()->MergeFrom(bytes));
            if (!CommandHelper::ProcessCmd2ModuleHandler(command)) CommandHelper::ProcessCmd2Handler(command);
        }
    engine::FrameLoop::Step(0.1f);
}

// Returns the texts on the screen that take a player's name for mark-up.
std::set<std::string> Misread() {
    std::set<std::string> misread;
    for (const auto& root : engine::Scene::Roots())
        for (const engine::Text* text : root->GetAllBelow<engine::Text>()) {
            if (!text->markup || text->Value().find(kTag) == std::string::npos) continue;
            std::string place;
            for (const engine::Node* at = text->node(); at; at = at->Parent()) place = "/" + at->Name() + place;
            misread.insert(place);
        }
    return misread;
}

}  // namespace

TEST(HostileServer, CannotBringTheClientDown) {
    const Preview preview;
    for (const char* window : {"MainWnd", "TaskWnd", "SettingWnd"}) WindowPreview::Show(window);
    WindowPreview::Settle();
    for (unsigned seed = 1; seed <= 6; ++seed) {
        Nonsense nonsense(seed);
        SayEverything(nonsense);
    }
    EXPECT_TRUE(Game::WindowsMgr().FindWindowByName("MainWnd")->IsInited());
}

// Opens a few windows at a time with valid data, then sends nonsense, which they have to show without a crash.
TEST(HostileServer, CannotBringDownAnyOpenWindow) {
    constexpr size_t kTogether = 30;
    std::vector<std::string> windows;
    for (const TypeDescriptor* type : Registry::AllOf(typeid(WindowBase)))
        if (type->make) windows.emplace_back(type->name);
    std::set<std::string> misread;
    for (size_t first = 0; first < windows.size(); first += kTogether) {
        const Preview preview;
        for (size_t at = first; at < std::min(first + kTogether, windows.size()); ++at)
            WindowPreview::Show(windows[at]);
        WindowPreview::Settle();
        Nonsense nonsense(static_cast<unsigned>(first) + 1);
        for (int time = 0; time < 2; ++time) {
            SayEverything(nonsense);
            WindowPreview::Settle();
            misread.merge(Misread());
        }
    }
    EXPECT_THAT(misread, testing::IsEmpty());
}

}  // namespace VurHotfixRunTime
