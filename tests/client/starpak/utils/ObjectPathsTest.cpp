/*
 * Resolves path strings such as "coin.parent" from a clip and compares what they lead to. The
 * fixture nests a coin in a panel in a root clip, and most paths start at the panel, so they can
 * go both up and down. Further tests look at the error text, at a hook that redirects a member
 * while a path is followed, and at signals shared by name. Maps, hooks and shared signals are
 * global, so tests reset what they have registered.
 */
#include "tests/client/starpak/ui/ClipFixture.h"

#include "common/ApplicationRestartSignal.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "starpak/utils/ObjectPaths.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "starpak/utils/RaraMap.h"

// A test with a root clip that contains a panel, which contains a coin.
struct Paths : ClipTest {
    void SetUp() override
    {
        LogSetup::replace(LogLevel::Off, {});
        // Built from the inside out, because placing a clip needs the id of its definition.
        int coin = add("Coin", emptyFrames(1));
        int panel = add("Panel", {frameLabel("#Open"), called("coin", placeObject(1, coin)), showFrame()});
        add("Root", {frameLabel("@Root"), called("panel", placeObject(1, panel)), showFrame()});
        root = show("Root");
        panelClip = root->getRaraClip("panel");
        coinClip = panelClip->getRaraClip("coin");
    }
    Value at(Ref<RaraClip> clip, Text path) { return ObjectPaths::fetchObjectByPath(clip, path)->fetchLastMember(); }

    Ref<RaraClip> root, panelClip, coinClip;
};

TEST_F(Paths, LeadFromAClipToAnything)
{
    panelClip->putClientProperty("level", 3);
    // "bg" is both a property and the name of a child. The plain name finds the property first,
    // while child(bg) reaches the child.
    panelClip->putClientProperty("bg", "property");
    auto background = make<Container>();
    background->setName("bg");
    panelClip->addChild(background);
    root->putClientProperty("__ViewManager__", "the manager");
    RaraMap::map()->put("screen_ratio", "#Wide");
    RaraMap::map()->put("RegisterIdCommand__popup", coinClip);
    pak->sharedMap()->put("bigWin", coinClip);
    auto data = make<Record>();
    data->set("title", "Fish");
    panelClip->putClientProperty("data", data);

    // A missing last member gives an empty value and no error. Arguments are text, so
    // Boolean(false) is true like other text that isn't empty, and only Boolean() is false. In
    // prefix() and suffix() an argument can be a path: "level" is looked up and gives 3, hence
    // "#State_3". extractNumeric() keeps the sign and the digits, so "-a1b2" becomes -12.
    struct {
        const char* path;
        Value value;
    } cases[] = {
        {"this", panelClip},
        {"coin", coinClip},
        {"coin.parent", panelClip},
        {"coin.x", 0},
        {"bg", "property"},
        {"child(bg)", background},
        {"data.title", "Fish"},
        {"data.other", Value()},
        {"data.title.length", 4},
        {"data.title.nothing", nullptr},
        {"level.nothing", nullptr},
        {"nothing", nullptr},
        {"@Root", root},
        {"@Root.fishDown(coin)", coinClip},
        {"@RootData", "the manager"},
        {"coin.parent(panel)", panelClip},
        {"coin.ParentWithLabel(#Open)", panelClip},
        {"ParentWithLabel(#Closed)", nullptr},
        {"SharedMap().screen_ratio", "#Wide"},
        {": popup :", coinClip},
        {"PakMap().bigWin", coinClip},
        {"xRaraClip(bigWin)", coinClip},
        {"data.PakMap().screen_ratio", "#Wide"},
        {"get(currentFrame)", 0},
        {"NoOp(anything)", panelClip},
        {"Number( 12 )", 12},
        {"int(12)", 12},
        {"Boolean(false)", true},
        {"Boolean()", false},
        {"String(#Win)", "#Win"},
        {"extractNumeric(-a1b2)", -12},
        {"prefix(#State_, level)", "#State_3"},
        {"suffix(level, _End)", "3_End"},
    };
    for (auto& [path, value] : cases)
        EXPECT_EQ(at(panelClip, path), value) << path;
    // NaN is not equal to itself, so this case can't be a row of the table.
    EXPECT_TRUE(std::isnan(at(panelClip, "Number(abc)").toNumber()));

    EXPECT_EQ(ObjectPaths::computeVelocityIfPossible(panelClip, "${level}"), 3);
    // An expression is only evaluated if it is the whole text. With an "x" before it, the text
    // comes back unchanged.
    EXPECT_EQ(ObjectPaths::computeVelocityIfPossible(panelClip, "x${level}"), "x${level}");
    // The coin has no title. The path is still resolved up to the object before the last name, so
    // that a new member can be set there.
    auto place = ObjectPaths::fetchObjectByPath(panelClip, "coin.title");
    EXPECT_EQ(place->reached(), coinClip) << "who assigns gets the object and the name";
    EXPECT_EQ(place->lastPathMember(), "title");
}

TEST_F(Paths, AnErrorTellsWhereAPathEnded)
{
    // Returns the message instead of throwing, so that a path without an error shows up as a
    // failed comparison.
    auto errorOf = [&](Text path) -> Text {
        try {
            at(panelClip, path);
        } catch (const std::exception& error) {
            return error.what();
        }
        return "no error";
    };
    Text text = errorOf("coin.fishDown(fin).x");
    // The index counts from 0, so 1 means the second part, fishDown(fin).
    for (const char* part : {"Index  :1\n", "Vars   :coin,fishDown(fin),x\n", "Could not fish child with name 'fin'",
             "Path   : coin.fishDown(fin).x\n", "RaraClip gpu/core/fish.starpak::Panel instanceName=panel frame=0"})
        EXPECT_TRUE(text.contains(part)) << part << " in " << text.view();
    // "nothing" alone is just null, but going on from null is an error.
    for (const char* path : {"nothing.x", "nothing.get(x)", "coin.parent(fin)", "prefix(a)"})
        EXPECT_NE(errorOf(path), "no error") << path;
}

TEST_F(Paths, AListenerCanLeadThemElsewhere)
{
    auto signal = aspects::signalOf("ObjectPaths.getMember", true);
    signal->add(self, [this](Value data) {
        auto point = data.as<AspectJoinPoint>();
        // Index 1 of the data is the name of the member. Replacing the pair turns "old" on the
        // root into "coin" on the panel, whose parent is the panel. Other names pass unchanged, as
        // the second check shows.
        if (point->data().as<Array>()->valueAt(1) == "old")
            point->setReplacedData(make<Array>(std::vector<Value>{panelClip, "coin"}));
    });
    EXPECT_EQ(at(root, "old.parent"), panelClip);
    EXPECT_EQ(at(root, "panel"), panelClip);
    signal->removeAll();
    aspects::restart();
}

TEST_F(ClipTest, SharesSignalsByName)
{
    add("Clip", emptyFrames(1));
    auto clip = show("Clip");
    RaraClipSharedSignal::reset();
    // Nobody listens yet. The signal isn't kept for those who come later, so the log is still
    // empty below.
    RaraClipSharedSignal::dispatch("Spin", clip);
    RaraClipSharedSignal::getSignal("Spin")->add(
        self, [this](Value clip) { log += clip.as<RaraClip>() ? "clip " : "nothing "; });
    RaraClipSharedSignal::listenDuringOnStage(clip, "Spin_Disable", {self, [this] { log += "off "; }});
    EXPECT_EQ(written(), "");
    RaraClipSharedSignal::dispatch("Spin", clip);
    // Turning controls off dispatches "Spin_Disable", which the listener hears. Turning them on
    // must not reach it.
    RaraClipSharedSignal::dispatchControlsEnabled("Spin", false);
    RaraClipSharedSignal::dispatchControlsEnabled("Spin", true);
    EXPECT_EQ(written(), "clip off ");
    // The listener was bound to the clip's time on the stage, so it is silent from here on.
    // reset() then drops the listener of "Spin" as well.
    stage->removeChild(clip);
    RaraClipSharedSignal::dispatchControlsEnabled("Spin", false);
    RaraClipSharedSignal::reset();
    RaraClipSharedSignal::dispatch("Spin", clip);
    EXPECT_EQ(written(), "");

    RaraMap::map()->put("old", 1);
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_TRUE(RaraMap::map()->isEmpty());
}
