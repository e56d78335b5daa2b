// Shows how a feature is made: its controller asks the server, keeps the answers and tells listeners.
#include <gmock/gmock.h>

#include "Messages.h"
#include "framework/Records.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "framework/net/NetworkManager.h"
#include "support/GameFixture.h"
#include "support/LoopbackServer.h"

namespace VurHotfixRunTime {

namespace NoteEvents {
struct Written {
    int number;
};
}  // namespace NoteEvents

// The player's notes, as the server last confirmed them.
class NoteController final : public ControllerBase {
public:
    // Holds the same message objects the handler received, oldest first, since each reply goes to
    // the back of the list.
    const RecordList<Msg::L2C_SystemMessage>& Notes() const { return mNotes; }

    void ReqWriteNote(int number, const std::string& text) {
        SendCommand<C2L_WriteNote>([&](auto& note) {
            note.MessageId = number;
            note.Args.push_back(text);
        });
    }
    void Reset() override {
        ControllerBase::Reset();
        mNotes.clear();
    }

private:
    struct Replies;

    RecordList<Msg::L2C_SystemMessage> mNotes;
};

struct NoteController::Replies {
    // Ties the reply type to its handler. As a static inline member it is initialised with the
    // program's other statics, so no code has to name Replies. Being nested, the struct may reach
    // the private mNotes.
    static inline const Handlers sAll{
        On<L2C_WriteNote>{[](NoteController& me, const std::shared_ptr<Msg::L2C_SystemMessage>& reply) {
            // The note is stored before the event fires, so a listener that reads Notes() already
            // finds it there.
            me.mNotes.push_back(reply);
            Game::EventMgr().Fire(NoteEvents::Written{reply->MessageId});
        }},
    };
};

// Takes the place of a window: it listens while it is shown.
class NoteBook : public EventListener {
public:
    void Show() { Listen<NoteEvents::Written>(&NoteBook::OnWritten); }
    void Close() { StopListening(); }
    std::vector<int> seen;

private:
    void OnWritten(const NoteEvents::Written& event) { seen.push_back(event.number); }
};

class FeatureTest : public GameFixture {};

TEST_F(FeatureTest, AsksKeepsTheAnswerAndTellsListeners) {
    LoopbackServer server;
    Game::NetworkMgr().ConnectServer(static_cast<int>(EServerType::Game), "127.0.0.1", server.Port());
    bool isConnected = false;
    Game::EventMgr().Subscribe<ServiceConnectSucceedEventArgs>([&] { isConnected = true; });
    ASSERT_TRUE(server.Accept());
    // Connecting finishes only after the server has accepted, so the test waits for the event
    // before it sends a request.
    ASSERT_TRUE(Until([&] { return isConnected; }));

    NoteBook book;
    book.Show();
    auto& notes = Game::Get<NoteController>();
    notes.ReqWriteNote(7, "hi");
    // The first two bytes give the length of the rest, here 8. Then come kFirst and kSecond of
    // C2L_WriteNote (200, 1) and the protobuf fields: 8, 7 is field 1 with the number 7, and 18, 2
    // is field 2 with two bytes of text.
    const std::string request = Bytes({0, 8, 200, 1, 8, 7, 18, 2, 'h', 'i'});
    EXPECT_EQ(server.Receive(request.size()), request);

    // Four bytes follow the length: the command 200, 2 of L2C_WriteNote and field 1 with the value
    // 7.
    server.Send(Bytes({0, 4, 200, 2, 8, 7}));
    ASSERT_TRUE(Until([&] { return !book.seen.empty(); }));
    EXPECT_THAT(book.seen, testing::ElementsAre(7));
    ASSERT_EQ(notes.Notes().size(), 1u);
    EXPECT_EQ(notes.Notes()[0]->MessageId, 7);
}

}  // namespace VurHotfixRunTime
