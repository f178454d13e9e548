#pragma once

#include "platform/clock/manual/ManualClock.h"
#include "runtime/Geometry.h"
#include "sample/server/SampleServer.h"
#include "tests/Test.h"

class AnswerSpoiler;
class Bitmap;
class DisplayObject;
class JourneyDevice;
class ManualApplication;

// What the game is played on.
struct Device {
    const char* name;
    int width, height, pixelsPerInch;
    const char* platform;
    // On a desktop's system a phone is the emulator, as in ./play; "Linux" makes it a real one.
    const char* system = "Windows (test)";
};
constexpr Device kPhone{"phone", 1280, 720, 320, "ANDROID"}, kUprightPhone{"upright phone", 720, 1280, 320, "ANDROID"},
    kTablet{"tablet", 1024, 768, 120, "ANDROID"}, kDesktop{"desktop", 1440, 900, 96, "WINDOWS"};
constexpr Device kDevices[] = {kPhone, kUprightPhone, kTablet, kDesktop};

// A player with the whole client and the sample server, in one process, on the clock that is moved by hand.
//
//     TEST_F(Journey, AWinIsCountedUpAndPaid) {
//         start("big-win");
//         tap("VezirUV");
//         tap("_spinButton");
//         waitFor("bigWin");
//         picture("a big win");
//     }
//
// Things are named as their clips are: "closeButton", "shop/closeButton" for one anywhere inside of another, and
// "'Try again" for a text that holds these words. A wait that doesn't end ends the journey: it tells what is on the
// screen and which tasks run, and saves the picture.
//
// Every journey also fails on an uncaught error, an ERROR line that it doesn't expect, a request that the server can't
// read, and a shown balance that is not the server's in the end.
struct Journey : testing::Test {
    // A benchmark makes one for itself.
    void TestBody() override {}
    Journey();
    ~Journey() override;
    void TearDown() override;

    // Loads the graphics driver and reads the files that the server offers. Processes that fork afterwards needn't do
    // so again.
    static void prepare();

    // ---- Before the start ----
    Device device = kPhone;
    // Laid over the installed ones: launchValues["brand"] = "mirtaz".
    std::map<std::string, std::string> launchValues;

    // Ends the program, if it runs, and starts it for a new player. No time has passed when this returns, so
    // game.player can still be changed for the login. The device keeps its files.
    void start(const std::string& scene = "");
    // The same player comes back, after the program was killed.
    void startAgain();
    // Ends the program, and takes all its files off the device.
    void uninstall();

    // ---- Several ways on from one moment ----
    // To be called before the start.
    static void prepareForCopies();
    // Copies the process, and returns twice: in the copy nothing, and here how the copy has ended, as waitpid() tells
    // it. What happens in the copy changes nothing here; it has to end by _exit().
    std::optional<int> copy();

    // ---- What the player does: each waits until the thing is there, uncovered and, if it is a button, enabled ----
    void tap(const std::string& name);
    void hold(const std::string& name, double milliseconds);
    // In pixels of the screen.
    void drag(const std::string& name, Point by, double milliseconds = 200);
    // These wait for nothing. Each takes a frame.
    void tapAt(Point place);
    void fingerDown(Point place);
    void fingerTo(Point place);
    void fingerUp();
    // "Space", "Escape", "Return", "Left", "F1", "a" ...; "AC Back" is a phone's back key.
    void press(const std::string& key, int modifiers = 0);
    void keyDown(const std::string& key, int modifiers = 0);
    void keyUp(const std::string& key, int modifiers = 0);
    static constexpr int kShift = 0x1, kCtrl = 0x40, kAlt = 0x100;
    void type(const std::string& text);
    void turnDevice();
    void resize(int width, int height);
    // Puts the game aside, and comes back.
    void lookAway(double milliseconds);

    // ---- Rooms ----
    // Until the lobby is there, with no popup before it.
    void waitForLobby();
    // By its tile; straight in when that is not in sight, or from another room. It returns when the room is shown.
    void enter(const std::string& key);
    // The two halves of that.
    void askForRoom(const std::string& key);
    void waitForRoom();
    // Touches the spin button and waits until the reels have stopped; the show of a win may still run. The wish is one
    // of the dealer's: "loss", "win", "Big" ...
    void spin(const std::string& wish = "");
    // The first half of that: the reels turn.
    void beginSpin(const std::string& wish = "");
    // By the top bar's button, into the lobby.
    void leave();
    // One after the other, by the button that a player in a hurry would take, until no more come.
    void closePopups();

    // ---- Time ----
    static constexpr double kPatience = 60'000;
    void wait(double milliseconds);
    void waitFor(const std::string& name, double atMost = kPatience);
    void waitUntilGone(const std::string& name, double atMost = kPatience);
    void waitForText(const std::string& name, const std::string& text, double atMost = kPatience);
    void waitUntil(const std::string& what, const std::function<bool()>& condition, double atMost = kPatience);
    // Reels turn, or soon will by themselves.
    bool isPlaying();
    // The client waits for a call or a download.
    bool isLoading() const;
    // No call is on its way, no reel turns, and the balance on the screen is the server's.
    void waitUntilAtRest(double atMost = 3 * kPatience);

    // ---- What the player sees ----
    bool sees(const std::string& name) { return bool(find(name)); }
    bool canTap(const std::string& name) { return bool(placeToTap(name)); }
    // The topmost of those that are shown, or null; all of them, the topmost last.
    Ref<DisplayObject> find(const std::string& name);
    std::vector<Ref<DisplayObject>> findAll(const std::string& name);
    // Where a finger reaches it now.
    std::optional<Point> placeToTap(const std::string& name);
    std::optional<Point> placeToTap(const Ref<DisplayObject>& thing);
    // On the screen, in pixels.
    Rectangle boundsOf(const Ref<DisplayObject>& thing);
    // All texts in it, with a space between two. It is waited for.
    std::string textOf(const std::string& name);
    // The digits in that text.
    double numberOf(const std::string& name);
    // NaN when there is none, or it is shortened.
    double shownBalance();
    // The names and texts on the screen, as a tree.
    std::string screen();
    // Saved in the folder TEST_PICTURES, if that is set.
    Ref<Bitmap> picture(const std::string& name);
    // So many small ones on a sheet, with time passing between them.
    void pictures(const std::string& name, int count, double everyMilliseconds);

    // ---- What the player hears ----
    int soundsPlayed() const;
    int soundsPlaying() const;
    int soundsLoaded() const;

    // ---- What goes wrong on purpose: an ERROR line, uncaught error or complaint that holds these words ----
    // It must come.
    void expectError(const std::string& words);
    // It may come; "" allows all but uncaught errors.
    void allowError(const std::string& words);
    // For a journey that ends while coins are on their way, or lost.
    bool checksBalance = true;
    // The parameters of each request of that call, oldest first.
    sample::Json sent(const std::string& call)
    {
        auto all = sample::Json::array();
        for (auto& request : server.asked())
            if (request.value("call", "") == call)
                all.push_back(request["parameters"]);
        return all;
    }
    // How many lines of the log held these words so far.
    int logged(const std::string& words) const;

    // The length of a long run: LONG_RUN, if that is set.
    static int runLength(int usually);
    // After dead cycles were collected.
    int livingObjects();

    Ref<ManualClock> clock = ManualClock::install();
    sample::Game game;
    SampleServer server;
    // The system, with the clipboard and the links that were opened. Null while the program doesn't run.
    Ref<ManualApplication> system;
    // Holds the device's files: storage/, cache/, documents/.
    const std::filesystem::path folder;
    const std::shared_ptr<AnswerSpoiler> spoiler;

private:
    void endProgram();
    void complain(const std::string& text, bool isUncaught);
    [[noreturn]] void giveUp(const std::string& what);
    Point waitForPlace(const std::string& name);
    void sendKey(bool down, const std::string& key, int modifiers);

    Ref<JourneyDevice> _device;
    Point _finger;
    std::vector<std::string> _log, _allowed, _errors;
    std::map<std::string, bool> _expected;
};
