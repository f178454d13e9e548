// Checks every kind of room on every shape of screen. Texts and things that can be tapped must be completely on the
// screen, and must not overlap.

#include "tests/journeys/Journey.h"

#include "common/geom/Dimension.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "platform/display/TextField.h"
#include "platform/display/Window.h"
#include "sample/server/handlers/Economy.h"
#include "starpak/ui/RaraClip.h"
#include "ui/featurebar/FeatureBarView.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

// Gathers the rectangles of texts, buttons, reels and event signs from the running client's
// display tree, in window pixels, and compares them in pairs. RoomScreens holds the gathering and
// the geometry, and the suites derived from it supply the screens, events and rooms. The tests set
// the device and launch values before start(), then get into a room, close popups and wait,
// because places are measured only once, at the moment of the check. Faults are collected as text,
// so one failure lists everything wrong in a room.
constexpr Device kScreens[] = {kPhone, kUprightPhone, {"tall phone", 720, 1600, 320, "ANDROID"}, kTablet,
    {"16 to 10 desktop", 1440, 900, 96, "WINDOWS"}, {"16 to 9 desktop", 1920, 1080, 96, "WINDOWS"}};

// Scenes that are used together. They determine which events are in the rooms.
struct Day {
    // Becomes part of the test's name through inOneWord, so it must be unique and consist of
    // letters, digits and spaces.
    const char* name;
    std::vector<const char*> scenes;
};
static const Day kDays[] = {
    {"no signs", {}},
    {"two signs", {"cash-back", "challenge"}},
    {"all events",
        {"leaderboards", "cash-back", "challenge", "cash-race", "happy-hour", "puzzle-sale", "xp-promotion",
            "fire-jackpots", "lingo-jackpot"}},
};

struct RoomScreens : Journey {
    struct Thing {
        Ref<DisplayObject> object;
        Rectangle place;
        std::string name;
    };

    // The window, in pixels. The window of an emulated phone has the orientation of the room.
    static Rectangle window() { return {0, 0, double(Window::the().width()), double(Window::the().height())}; }

    // Returns the visible texts and buttons, the reels, and the buttons of events.
    std::vector<Thing> whatIsReadOrTapped()
    {
        std::vector<Thing> things;
        collect(StageHelper::stage(), window(), things);
        for (auto bar : FeatureBarViewManager::instance()->featureBarViews())
            for (auto sign : bar->entryViews())
                if (sign->place()->visible() && sign->view())
                    things.push_back({sign->place(), visiblePartOf(sign->place()), "sign"});
        // Without an open room there are no reels to add.
        if (auto room = SlotRoomManager::instance) {
            auto reels = room->slotReelsManager();
            auto view = reels->getSlotReelView()->component();
            auto size = reels->definition()->getReelsSize();
            // The size comes from the layout definition, so whatever the view draws beyond it does
            // not count as reels.
            things.push_back({view, onScreen(view, {0, 0, size->width, size->height}), "reels"});
        }
        return things;
    }

    // Converts a part of a thing from the thing's own coordinates to the screen's.
    Rectangle onScreen(const Ref<DisplayObject>& thing, Rectangle part)
    {
        // Scales linearly between the bounds in own coordinates and those on the screen, so it
        // needs bounds that are not empty and a thing that is not rotated. With own bounds (-10,
        // 0, 200 x 100) shown at (50, 20, 100 x 50), the part (0, 0, 100 x 50) lands at (55, 20,
        // 50 x 25).
        Rectangle all = thing->getBounds(thing), shown = boundsOf(thing);
        double scaleX = shown.width / all.width, scaleY = shown.height / all.height;
        return {shown.x + (part.x - all.x) * scaleX, shown.y + (part.y - all.y) * scaleY, part.width * scaleX,
            part.height * scaleY};
    }

    // Walks the tree depth first. The cut is passed by value, so a mask narrows it for a thing and
    // its descendants but not for its siblings.
    void collect(const Ref<DisplayObject>& thing, Rectangle cut, std::vector<Thing>& things)
    {
        // Hides the whole subtree, since children cannot be more visible than their parent.
        if (!thing->visible() || thing->alpha() < 0.1)
            return;
        if (auto mask = thing->mask())
            cut = cut.intersected(boundsOf(mask));
        if (cut.isEmpty())
            return;
        auto text = as<TextField>(thing);
        if (text && !text->text().isEmpty()) {
            // Measures the letters instead of the field, so that empty space in a large field
            // overlaps nothing.
            add(things, text, "'" + text->text().str() + "'", onScreen(text, text->textBounds()), cut);
            return;
        }
        auto clip = as<RaraClip>(thing);
        // Does not return after adding a button: its label is collected as a thing of its own, and
        // belongTogether excuses the pair.
        if (auto button = clip ? SmartButton::getSmartButton(clip) : nullptr)
            add(things, thing, std::string(thing->name().orEmpty()), visiblePartOf(thing), cut);
        if (auto container = as<Container>(thing))
            for (auto& child : container->children())
                collect(child, cut, things);
    }
    // Returns the place of a thing on the screen, without glows, and without invisible areas that only take touches.
    Rectangle visiblePartOf(const Ref<DisplayObject>& thing)
    {
        if (!thing->visible() || thing->alpha() < 0.1 || thing->name().orEmpty() == "glow")
            return {};
        // Everything with another type is cast to Container below without a check.
        if (thing->typeInt() == 0)
            return boundsOf(thing);
        // Starts empty and relies on united() ignoring empty rectangles. Otherwise a hidden child
        // would stretch the result to the corner of the window.
        Rectangle all;
        for (auto& child : as<Container>(thing)->children())
            all = all.united(visiblePartOf(child));
        return all;
    }

    static void add(
        std::vector<Thing>& things, const Ref<DisplayObject>& object, std::string name, Rectangle place, Rectangle cut)
    {
        // Drops what lies wholly outside the cut, but keeps the uncut place of the rest, so that
        // expectAllInPlace can measure how much is missing.
        if (!place.intersected(cut).isEmpty())
            things.push_back({object, place, std::move(name)});
    }

    // Returns whether two things may overlap: a button and its text, or the parts of one event's button.
    bool belongTogether(const Thing& one, const Thing& other)
    {
        // The union equals the button's place only if the text lies completely inside. A text (10,
        // 5, 80 x 30) belongs to a button (0, 0, 100 x 40), but at x = 90 the union grows to a
        // width of 170 and the overlap counts.
        auto holds = [](const Thing& button, const Thing& text) {
            return as<TextField>(text.object) && button.place.united(text.place) == button.place;
        };
        if (isIn(one.object, other.object) || isIn(other.object, one.object) || holds(one, other) || holds(other, one))
            return true;
        for (auto bar : FeatureBarViewManager::instance()->featureBarViews())
            for (auto sign : bar->entryViews())
                if (isIn(one.object, sign->place()) && isIn(other.object, sign->place()))
                    return true;
        return false;
    }

    // Climbs the parents until it meets the outer thing or runs out of them. A thing counts as
    // being in itself.
    static bool isIn(Ref<DisplayObject> thing, const Ref<DisplayObject>& outer)
    {
        while (thing && thing != outer)
            thing = thing->parent();
        return bool(thing);
    }

    void expectAllInPlace(const std::string& room)
    {
        SCOPED_TRACE(room);
        // Only draw these many pictures if somebody wants to see them.
        if (std::getenv("TEST_PICTURES"))
            picture("screen of " + room + " on a " + device.name);
        auto things = whatIsReadOrTapped();
        std::string faults;
        auto describe = [](const Thing& thing) {
            // Longer descriptions are cut off at 199 characters.
            char text[200];
            snprintf(text, sizeof text, "%s (%.0f, %.0f, %.0f x %.0f)", thing.name.c_str(), thing.place.x,
                thing.place.y, thing.place.width, thing.place.height);
            return std::string(text);
        };
        Rectangle screen = window();
        for (size_t i = 0; i < things.size(); ++i) {
            Rectangle place = things[i].place, seen = place.intersected(screen);
            // Up to 8 pixels may be missing in each direction: a button starting at x = -5 passes,
            // one at x = -9 does not.
            if (place.width - seen.width > 8 || place.height - seen.height > 8)
                faults += "\n" + describe(things[i]) + " leaves the screen";
            // Looks only at earlier things, so each pair is reported once.
            for (size_t j = 0; j < i; ++j) {
                Rectangle common = place.intersected(things[j].place);
                // An overlap must exceed 30% of the smaller height both across and down. For
                // heights of 40 and 20 the limit is 6, so a common area of 50 x 5 passes and one
                // of 50 x 7 is a fault.
                double tolerance = std::min(place.height, things[j].place.height) * 0.3;
                if (common.width > tolerance && common.height > tolerance && !belongTogether(things[i], things[j]))
                    faults += "\n" + describe(things[j]) + " overlaps " + describe(things[i]);
            }
        }
        EXPECT_TRUE(faults.empty()) << faults;
    }
};

// GoogleTest accepts no spaces in the names of parameters. "16 to 10 desktop" becomes
// "16To10Desktop".
static std::string inOneWord(const std::string& words)
{
    std::string word;
    for (size_t i = 0; i < words.size(); ++i)
        if (words[i] != ' ')
            word += i == 0 || words[i - 1] == ' ' ? char(std::toupper(words[i])) : words[i];
    return word;
}

struct RoomScreensOnADay : RoomScreens, testing::WithParamInterface<std::tuple<Device, Day>> {};

TEST_P(RoomScreensOnADay, NothingOverlapsInAnyKindOfRoom)
{
    auto [screen, day] = GetParam();
    device = screen;
    start();
    for (auto* scene : day.scenes)
        game.enterScene(scene);
    // Set before the first room is entered, so that all rooms are seen with the same balance and
    // level.
    game.player["user"]["balance"] = 50'000'000;
    sample::setLevel(game, 80, 0);
    // The upright machine comes last, because an emulated phone turns for it.
    for (std::string room : {"Kites", "Nevada", "Macau", "Atlantic", "Jacks", "Jacks10", "ZivavAVavaDuvire"}) {
        enter(room);
        closePopups();
        wait(2000);
        expectAllInPlace(room + " with " + day.name);
        press("Backspace", kAlt);
    }
}

INSTANTIATE_TEST_SUITE_P(
    , RoomScreensOnADay, testing::Combine(testing::ValuesIn(kScreens), testing::ValuesIn(kDays)), [](auto& info) {
        return inOneWord(std::string(std::get<0>(info.param).name) + " with " + std::get<1>(info.param).name);
    });

struct MirtazScreens : RoomScreens, testing::WithParamInterface<Device> {};

TEST_P(MirtazScreens, NothingOverlapsInTheRoom)
{
    device = GetParam();
    launchValues["brand"] = "mirtaz";
    start();
    // No room is entered by name here; the test waits for the one that opens after the start.
    waitForRoom();
    closePopups();
    wait(2000);
    expectAllInPlace("Mirtaz");
}

INSTANTIATE_TEST_SUITE_P(
    , MirtazScreens, testing::ValuesIn(kScreens), [](auto& info) { return inOneWord(info.param.name); });

TEST_F(RoomScreens, AMachineIsLargeOnAnUprightScreen)
{
    const Device window{"upright window", 800, 1000, 96, "WINDOWS"};
    const std::vector<const char*> signs{"happy-hour", "challenge", "piggy-bank", "prize-quest"};
    // An empty room name means waiting for the room that opens after the start. The share is the
    // least part of the screen's width that the reels' frame must exceed: 0.75 of 800 is 600
    // pixels.
    struct Case {
        Device device;
        const char *brand, *room;
        std::vector<const char*> scenes;
        double shareOfWidth;
    };
    // Only the first element names Case, which is enough for the compiler to deduce the type of
    // the list.
    for (auto& [screen, brand, room, scenes, share] : {Case{window, "orvanta", "Fish", {}, 0.75},
             {window, "mirtaz", "", signs, 0.4}, {kUprightPhone, "mirtaz", "", signs, 0.68}}) {
        device = screen;
        launchValues["brand"] = brand;
        // Each case starts the client anew, after its own device and brand are set.
        start();
        for (auto* scene : scenes)
            game.enterScene(scene);
        if (*room)
            enter(room);
        else
            waitForRoom();
        closePopups();
        wait(1000);
        picture(std::string("a large machine of ") + brand + " on an " + screen.name);
        EXPECT_GT(boundsOf(find("_reelsFrameView")).width, share * screen.width) << brand << " on an " << screen.name;
    }
}
