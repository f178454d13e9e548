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

// The device on which the game is played.
struct Device {
    const char* name;
    int width, height, pixelsPerInch;
    const char* platform;
    // The name of the operating system. "Linux" makes the device a real phone. With the default, phones are emulated,
    // as in ./play.
    const char* system = "Windows (test)";
};
constexpr Device kPhone{"phone", 1280, 720, 320, "ANDROID"}, kUprightPhone{"upright phone", 720, 1280, 320, "ANDROID"},
    kTablet{"tablet", 1024, 768, 120, "ANDROID"}, kDesktop{"desktop", 1280, 720, 96, "WINDOWS"};
constexpr Device kDevices[] = {kPhone, kUprightPhone, kTablet, kDesktop};

// A test that plays the game like a player. The complete client and the sample server run in this process, and time
// only passes when the test moves the clock.
//
//     TEST_F(Journey, AWinIsCountedUpAndPaid) {
//         start("big-win");
//         tap("VezirUV");
//         tap("_spinButton");
//         waitFor("bigWin");
//         picture("a big win");
//     }
//
// Functions with a parameter `name` find a thing on the screen by the name of its clip, such as "closeButton".
// "shop/closeButton" is a closeButton anywhere inside of the shop, and "'Try again" is a text that contains "Try
// again".
//
// If a wait takes too long, the test fails and ends. It prints what is on the screen and which tasks are running, and
// saves a picture.
//
// Each journey also fails if there is an uncaught error, an unexpected ERROR in the log, or a request that the server
// can't read, or if the balance on the screen isn't the server's in the end.
struct Journey : testing::Test {
    // For benchmarks, which create a Journey without a TEST_F.
    void TestBody() override {}
    Journey();
    ~Journey() override;
    void TearDown() override;

    // Loads the graphics driver and the files that the server offers, so that the tests that are forked from this
    // process don't have to.
    static void prepare();

    // ---- Before the start ----
    Device device = kPhone;
    // Settings that replace those of the installation (host-vars.json), for example launchValues["brand"] = "mirtaz".
    std::map<std::string, std::string> launchValues;

    // Starts the game for a new player, after ending the running one. The first frame comes later, so the test can
    // still change game.player before the login. The device keeps its files.
    void start(const std::string& scene = "");
    // Ends the game like a crash, and starts it again for the same player.
    void startAgain();
    // Ends the game and deletes all its files from the device.
    void uninstall();

    // ---- Trying something in a copy of the process ----
    // Must be called before start() in journeys that call copy().
    static void prepareForCopies();
    // Forks the process. Returns nothing in the copy, which must end with _exit(). The original waits for that, and
    // gets the copy's status, as from waitpid(). The copy can't change the original's files.
    std::optional<int> copy();

    // ---- What the player does. These functions wait until the thing can be touched. ----
    void tap(const std::string& name);
    void hold(const std::string& name, double milliseconds);
    // Moves the finger by this many pixels.
    void drag(const std::string& name, Point by, double milliseconds = 200);
    // These functions touch a place on the screen without waiting for anything. Each takes a frame.
    void tapAt(Point place);
    void fingerDown(Point place);
    void fingerTo(Point place);
    void fingerUp();
    // Keys have SDL's names: "Space", "Escape", "Return", "Left", "F1", "a". The back key of a phone is "AC Back".
    void press(const std::string& key, int modifiers = 0);
    void keyDown(const std::string& key, int modifiers = 0);
    void keyUp(const std::string& key, int modifiers = 0);
    static constexpr int kShift = 0x1, kCtrl = 0x40, kAlt = 0x100;
    void type(const std::string& text);
    void turnDevice();
    void resize(int width, int height);
    // Puts the game into the background for this long.
    void useAnotherApp(double milliseconds);

    // ---- Rooms ----
    // Waits until the lobby is shown and no popup covers it.
    void waitForLobby();
    // Enters a room and waits until it is shown. Taps its tile in the lobby, or goes there directly if no tile can be
    // tapped.
    void enter(const std::string& key);
    // enter() in two steps: request the room, then wait until it is shown.
    void requestRoom(const std::string& key);
    void waitForRoom();
    // Taps the spin button and waits until the reels have stopped. The win may still be presented then. The wish
    // determines the result, for example "loss", "win" or "Big" (see sample/server/slots/Deal.h).
    void spin(const std::string& wish = "");
    // Like spin(), but returns as soon as the reels turn.
    void beginSpin(const std::string& wish = "");
    // Returns to the lobby with the button in the top bar.
    void leave();
    // Closes all popups, and those that follow them, until no more appear.
    void closePopups();
    // Taps the button that closes the topmost popup. Returns false if there is none that can be tapped now.
    bool tapWayOut();

    // ---- Time ----
    static constexpr double kPatience = 60'000;
    void wait(double milliseconds);
    void waitFor(const std::string& name, double atMost = kPatience);
    void waitUntilGone(const std::string& name, double atMost = kPatience);
    void waitForText(const std::string& name, const std::string& text, double atMost = kPatience);
    void waitUntil(const std::string& what, const std::function<bool()>& condition, double atMost = kPatience);
    // Returns whether the reels turn, or will soon start to turn by themselves.
    bool isSpinning();
    // Returns whether the client waits for a remote call or a download.
    bool isLoading() const;
    // Waits until all remote calls are answered, no reel turns, and the balance on the screen is the server's.
    void waitUntilAtRest(double atMost = 3 * kPatience);

    // ---- What the player sees ----
    bool sees(const std::string& name) { return bool(find(name)); }
    bool canTap(const std::string& name) { return bool(placeToTap(name)); }
    // find() returns the topmost visible thing with this name, or null. findAll() returns all of them, the topmost
    // last.
    Ref<DisplayObject> find(const std::string& name);
    std::vector<Ref<DisplayObject>> findAll(const std::string& name);
    // Returns a point where a tap would reach the thing now, or nothing if it is covered or disabled.
    std::optional<Point> placeToTap(const std::string& name);
    std::optional<Point> placeToTap(const Ref<DisplayObject>& thing);
    // The place of a thing on the screen, in pixels.
    Rectangle boundsOf(const Ref<DisplayObject>& thing);
    // Waits for the thing, and returns all texts in it, separated by spaces.
    std::string textOf(const std::string& name);
    // Like textOf(), but returns the digits of the text as a number.
    double numberOf(const std::string& name);
    // The balance on the screen. NaN if none is shown, or if it is shortened, as in "5M".
    double shownBalance();
    // Describes everything on the screen, as a tree of names and texts.
    std::string screen();
    // Takes a picture of the screen. It is saved if the environment variable TEST_PICTURES names a folder.
    Ref<Bitmap> picture(const std::string& name);
    // Takes several pictures, with this much time between them, and saves them as one image.
    void pictures(const std::string& name, int count, double everyMilliseconds);

    // ---- What the player hears ----
    int soundsPlayed() const;
    int soundsPlaying() const;
    int soundsLoaded() const;

    // ---- Expected errors. `words` is a part of the message. ----
    // The journey fails if this error doesn't occur.
    void expectError(const std::string& words);
    // The journey doesn't fail if this error occurs. "" allows all errors except uncaught ones.
    void allowError(const std::string& words);
    // Set it to false if the journey ends before the last coins have arrived, or after some were lost.
    bool checksBalance = true;
    // The parameters of all requests of a remote call such as "roomFacade.performSpin", oldest first.
    sample::Json sent(const std::string& call)
    {
        auto all = sample::Json::array();
        for (auto& request : server.asked())
            if (request.value("call", "") == call)
                all.push_back(request["parameters"]);
        return all;
    }
    // The number of lines in the log that contain these words.
    int logged(const std::string& words) const;

    // How often to repeat the steps of a long test: the environment variable LONG_RUN, or `usually`.
    static int runLength(int usually);
    // The number of objects that are still in use.
    int livingObjects();

    Ref<ManualClock> clock = ManualClock::install();
    sample::Game game;
    SampleServer server;
    // The emulated operating system, for example with the clipboard and the links that were opened. Null while the game
    // isn't running.
    Ref<ManualApplication> system;
    // The device's files, in the folders storage/, cache/ and documents/.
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
