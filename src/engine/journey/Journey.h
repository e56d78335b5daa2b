#pragma once
#include <filesystem>

#include "engine/FrameWatch.h"
#include "engine/Math.h"
#include "engine/Task.h"

namespace engine {

class Node;

// A text of plain steps that a person could follow, played with a finger on the real windows. One step a line; # begins
// a remark, and what has spaces in it stands in "quotes":
//
//   wait NAME [SECONDS]      waits until NAME is to be seen
//   gone NAME [SECONDS]      waits until NAME is no longer to be seen
//   expect NAME TEXT         waits until a text on NAME contains TEXT
//   shows NAME LOOK          waits until something on NAME looks so: a picture's name, grey, #ff0000 or a bar's 40%
//   click NAME               touches the middle of what is seen of NAME; fails when something else covers it
//   click NAME until OTHER   touches NAME whenever it can be reached, until OTHER is to be seen
//   hold NAME SECONDS
//   hold NAME until OTHER [FILE]  keeps the finger on NAME until OTHER is to be seen, and saves a picture of that
//   touch X Y [SECONDS]      touches a place of the screen, in percent from its lower left corner
//   swipe X Y X Y            moves the finger from one place to another, in percent as well
//   drag NAME DX DY          drags NAME so far, in units of a screen 720 high, y up
//   drag NAME to NAME
//   scroll NAME STEPS        turns the wheel over NAME; up is positive
//   type NAME TEXT           writes into the input field NAME, in place of what stands there
//   write TEXT               writes into the input field that has the cursor, if there is one
//   key NAME                 presses a key: Return, Escape, Backspace ...
//   fiddle SECONDS [SEED]    touches what a child would (Finger.h), each step logged as it can be played again;
//                            fails when nothing answers any more, and logs an error for a text with a placeholder
//   picture FILE             saves a PNG file of the screen
//   sheet FILE SECONDS [S]   saves small pictures in one file, taken every S or 0.1 seconds: rows of five
//   size SIZE                changes the screen: desk, phone, tablet or WIDTHxHEIGHT
//   sleep SECONDS
//   server WHAT              gives the practice server an order, for instance to cut the connection
//   meet WORD                waits until the other player's journey has the same step (two play NAME.a.txt, NAME.b.txt)
//   play FILE [WORD...]      plays another file's steps, named from this one's folder, with the words in place of $1,
//                            $2 ...; a file that was played already is not played again
//   frames WHAT [MS]         logs what the frames since the last step "frames" have cost the main thread, and what took
//                            the worst ones so long; fails when more than one of ten thousand took more than MS
//                            milliseconds
//   memory WHAT [MB]         logs what the game holds; fails when that is MB more than at the first step "memory"
//   speed N                  plays N times as fast as time passes; 0: as fast as it goes
//   hurry N                  plays N times as fast as time passes while a server or a load is awaited; 1 at first
//
// A NAME is that of a node, or a path of nodes that stand somewhere below each other: MailWnd/Button_Close. Of several
// that are to be seen, Item[2] is the second one. "(Clone)" at the end of a node's name needs no mention.
class Journey {
public:
    struct Options {
        std::string pictures = ".";                      // the folder for pictures
        float speed = 0;                                 // see the step "speed"
        std::function<void(const std::string&)> server;  // see the step "server"; throws when the order fails
        std::string files = ".";                         // the folder of the files that the step "play" names
        float hurry = 1;                                 // see the step "hurry"
        std::function<void()> pace;                      // called before each frame; frames then wait for no clock
        int stalls = 0;              // every Nth click stalls the connection, and the player presses again; 0: never
        std::function<int()> asked;  // returns how many requests the server has got; for "stalls"
    };

    // Plays the file's steps, frame after frame. Returns 0, or 1 when a step failed: that is logged, and the picture
    // NAME-failed.png shows what there was to see.
    static int Play(const std::string& file, const Options& options);

    // Gives the screen another size.
    static void Resize(const std::string& size);

    Journey(std::string name, std::string_view text, Options options);
    // Plays the steps that the constructor was given; returns what failed, or nothing.
    std::string Run();

private:
    struct Step {
        std::string line;
        std::string text;
        std::vector<std::string> words;
    };
    void Read(std::string_view text, const std::vector<std::string>& given, const std::string& place,
              const std::string& folder);
    using Missing = std::function<std::string()>;  // returns what hinders a step, or nothing
    Task<> RunSteps();
    Task<> RunStep(const Step& step);
    Task<> WaitFor(const std::string& name, float seconds);
    Task<Vec2> Find(const std::string& name);  // returns where the finger reaches the node
    Task<> Click(const std::string& name, float seconds);
    Task<> ClickImpatiently(const std::string& name, Vec2 place);
    Task<> ClickUntil(const std::string& name, const std::string& other);
    Task<> HoldUntil(const std::string& name, const std::string& other, const std::string& file);
    Task<> Picture(const std::string& file);
    Task<> Touch(Vec2 place, float seconds);
    Task<> Drag(const std::string& name, const std::string& target, Vec2 way);
    Task<> Swipe(Vec2 from, Vec2 way);
    Task<> Type(const std::string& name, const std::string& text);
    Task<> Write(const std::string& text);
    Task<> Fiddle(float seconds, unsigned seed);
    Task<> WaitWhile(const Missing& missing, float seconds);
    bool IsForTwo() const;
    Task<> Meet(const std::string& word);
    Task<> Frames(float seconds);
    Task<> Sheet(const std::string& file, float seconds, float pause);
    std::string PicturePath(const std::string& file) const;

    Task<> TellFrames(const std::string& what, float most);
    void TellMemory(const std::string& what, float more);

    std::string mName;
    std::vector<Step> mSteps;
    std::vector<std::filesystem::path> mPlayed;
    std::map<std::string, int> mMet;  // how often each word was said
    Options mOptions;
    std::vector<FrameWatch::Frame> mFrames;  // the frames since the last step "frames"
    float mFirstMemory = 0;                  // megabytes held at the first step "memory"
    Vec2 mTouched;                           // where the finger touched last; mTouchedAt: when it left
    double mTouchedAt = 0;
    int mClicks = 0;        // clicks so far; for "stalls"
    double mStalledTo = 0;  // when the stalled connection goes on
    bool mPatient = false;  // true while a step waits for something outside the client
};

}  // namespace engine
