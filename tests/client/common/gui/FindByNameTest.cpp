/*
 * Checks the searches of ContainerUtils on small trees of named clips. A tree is written as text,
 * with the children of a clip in braces after its name, and a found object is written as its
 * place, the child indexes from the screen downwards. So in "a{b} c" the place of b is "0/0" and
 * that of c is "1". The tests go from names, patterns and paths to redirected searches, numbered
 * clips, placeholders, properties, parents and buttons. The virtual stage and the call counter are
 * static, so the tests that use them clear them.
 */
#include "tests/client/common/gui/ScreenFixture.h"

#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ITask.h"
#include "platform/display/Image.h"

using FindByName = ScreenTest;

// Gives the message of the Error that `action` throws, or "none" if it returns normally. Other
// types of exceptions pass through and fail the test.
static std::string errorOf(auto action)
{
    try {
        action();
    } catch (const Error& error) {
        return error.message().str();
    }
    return "none";
}

TEST_F(FindByName, TheFirstOfANameIsFound)
{
    // Direct children are compared first, so in the first case the x at 1 wins over the x at 0/0.
    // For this search a dot and a star are plain characters, and case counts.
    struct {
        const char *screen, *name, *place;
    } cases[] = {
        {"a{x{x}} x", "x", "1"}, // Children are found before their descendants.
        {"a{b{x}} c{x}", "x", "0/0/0"}, // The first child is searched completely before the second one.
        {"x x", "x", "0"},
        {"a{y} a.y", "a.y", "1"},
        {"a1 a2", "a*", "none"},
        {"a", "A", "none"},
    };
    for (auto& [tree, name, place] : cases) {
        show(tree);
        EXPECT_EQ(placeOf(ContainerUtils::fish(screen, name, true)), place) << tree;
    }
    EXPECT_EQ(errorOf([] { ContainerUtils::fishClip(nullptr, "a"); }), "Null Container Provided");
    // The tree of the last case is still on the screen, so the image becomes its second child, at
    // 1. Its name matches, but it is no clip.
    screen->addChild(make<Image>());
    part("1")->setName("picture");
    EXPECT_THROW(ContainerUtils::fishClip(screen, "picture"), TypeError);
}

TEST_F(FindByName, AllOfANameAPathOrABeginningAreFound)
{
    // A dot separates steps, and a step may skip levels: "pan*.ic*" finds the icon below a, but
    // not the one outside the panel. A missing last step gives an empty list, not an error.
    struct {
        const char *screen, *pattern, *places;
    } cases[] = {
        {"a{x{x}} x", " x ", "0/0 0/0/0 1"},
        {"row_1{icon} rows row_2", "row_*", "0 2"},
        {"a{b} c", "*", "0 0/0 1"},
        {"a b", "", ""},
        {"panel{row{icon x{icon}}} icon", "panel . row . icon", "0/0/0 0/0/1/0"},
        {"panel{a{icon}} icon", "pan*.ic*", "0/0/0"},
        {"a{b{c}} b", "a.b.none", ""},
    };
    for (auto& [tree, pattern, places] : cases) {
        show(tree);
        screen->addChild(make<Container>()); // This object has no name.
        EXPECT_EQ(placesOf(ContainerUtils::fishComponent(screen, pattern)), places) << pattern;
        EXPECT_EQ(placesOf(ContainerUtils::fishRaraClips(screen, pattern)), places) << pattern;
    }

    // Now b is at 0/0 and again at 0/1/0. A step before the last must lead to exactly one
    // container, else the search throws. The index in the message is that of the step that could
    // not be searched, so two b are reported at #2, the index of x.
    show("a{b c{b}} d");
    part("1")->parent()->addChild(make<Image>());
    part("2")->setName("picture");
    auto find = [this](Text path) { return errorOf([&] { ContainerUtils::fishComponent(screen, path); }); };
    EXPECT_EQ(find("a.b.x"),
        "Item at index #2 of path [a.b.x] was found in 2>1 components under parent's recursive hierarchy");
    EXPECT_EQ(find("a.lost.x"), "Item at index #2 of path [a.lost.x] is missing in child hierarchy");
    EXPECT_EQ(find("picture.x"), "Item at index #1 of path [picture.x] is not a Container");
}

TEST_F(FindByName, AClipCanRedirectTheSearch)
{
    // The property holds a path that is searched in place of the clip itself. `tunnel` goes to the
    // first x and `other` to the last one. `first` is the result of the search for one object,
    // `all` that of the search for all.
    struct {
        const char *what, *screen, *tunnel, *other, *first, *all;
    } cases[] = {
        {"to a part inside", "x{panel{icon}}", "panel.icon", nullptr, "0/0/0", "0/0/0"},
        {"a dead one is passed over by the search for one, and shut for that for all", "x{x}", "lost", nullptr, "0/0",
            ""},
        {"a second child of that name is not asked", "x x", "lost", nullptr, "none", "1"},
        {"two that lead to one", "x{icon} y{x}", "icon", "@root.icon", "0/0", "0/0"},
        {"upwards, to what holds it", "panel{x}", "@root.panel", nullptr, "0", "0"},
        {"in a circle", "x y{x}", "@root.y.x", "@root.x", "none", ""},
    };
    for (auto& [what, tree, tunnel, other, first, all] : cases) {
        show(tree);
        // The clips must be collected before a tunnel is set, because later searches for x are
        // already redirected.
        auto x = ContainerUtils::fishComponent(screen, "x");
        as<RaraClip>(x->first())->putClientProperty("$_Fish_Tunnel_$", tunnel);
        if (other)
            as<RaraClip>(x->last())->putClientProperty("$_Fish_Tunnel_$", other);
        EXPECT_EQ(placeOf(ContainerUtils::fishSingleComponent(screen, "x")), first) << what;
        EXPECT_EQ(placesOf(ContainerUtils::fishComponent(screen, "x")), all) << what;
    }
}

TEST_F(FindByName, PathsCanStartAtTheTopOrAtTheStage)
{
    show("panel{icon{x}} x");
    // The start is the clip at 1, which has no icon, so the icon can only be found through the
    // virtual stage.
    ContainerUtils::virtualStage = clipAt("0");
    EXPECT_EQ(placeOf(ContainerUtils::fishLoosePath(clipAt("1"), "stage. icon")), "0/0");
    EXPECT_EQ(ContainerUtils::fishLoosePath(clipAt("1"), "@root"), stage);
    EXPECT_EQ(ContainerUtils::fishLoosePath(clipAt("1"), "lost.x"), nullptr);
    // A container that is not on a stage has no root to start from, and the result is null.
    EXPECT_EQ(ContainerUtils::fishLoosePath(make<Container>(), "@root.x"), nullptr);
    // An empty path leads to the container where the search starts.
    EXPECT_EQ(ContainerUtils::fishLoose(screen, make<List<Text>>()), screen);
    ContainerUtils::virtualStage = nullptr;
}

TEST_F(FindByName, NumberedClipsAreFoundUntilTheFirstGap)
{
    // p2 is missing, so the search ends before p3. A search that starts at 2 meets the gap at once
    // and finds nothing.
    show("p0 a{p1} p3");
    EXPECT_EQ(placesOf(ContainerUtils::fishClipsByIndex(screen, "p")), "0 1/0");
    EXPECT_EQ(placesOf(ContainerUtils::fishClipsByIndex(screen, "p", 2)), "");
}

TEST_F(FindByName, PlaceholdersAreHiddenAndDefineAPlace)
{
    show("locationHolder bounds");
    auto holder = make<Canvas>();
    holder->drawRectangle(0, 0, 30, 20);
    clipAt("1")->addChild(holder);
    part("0")->setX(12);
    part("0")->setY(40);
    part("1")->setX(5);

    // The calls with `false` leave the placeholder visible. They have to come before the calls
    // that hide it, or the checks of visible() would prove nothing.
    EXPECT_EQ(ContainerUtils::fishLocation(screen, "locationHolder", false), (Point{12, 40}));
    EXPECT_TRUE(part("0")->visible());
    EXPECT_EQ(ContainerUtils::fishLocation(screen), (Point{12, 40}));
    EXPECT_FALSE(part("0")->visible());
    EXPECT_EQ(ContainerUtils::fishLocation(screen, "none"), std::nullopt);
    EXPECT_EQ(ContainerUtils::fishLocation(screen, "none", true, Point{1, 2}), (Point{1, 2}));
    // The position comes from the holder, x = 5, and the size from the 30 x 20 rectangle drawn
    // inside it.
    EXPECT_EQ(ContainerUtils::fishRectangle(screen, "bounds", false), (Rectangle{5, 0, 30, 20}));
    EXPECT_EQ(ContainerUtils::fishAndHideBounds(screen), (Rectangle{5, 0, 30, 20}));
    EXPECT_FALSE(part("1")->visible());
    EXPECT_EQ(ContainerUtils::fishAndHideDimension(screen)->height, 20);
    EXPECT_EQ(ContainerUtils::fishAndHideDimension(screen, "none"), nullptr);
}

TEST_F(FindByName, PropertiesAreFoundThroughClipsOnly)
{
    show("a{b{c}} d");
    clipAt("0/0/0")->putClientProperty("speed", 5);
    EXPECT_EQ(ContainerUtils::fishProperty(clipAt("0"), "speed", 1), Value(5));
    EXPECT_EQ(ContainerUtils::fishProperty(clipAt("1"), "speed", 1), Value(1));
    // The clip at 0 now has the key itself, so its null hides the 5 stored further down.
    clipAt("0")->putClientProperty("speed", nullptr);
    EXPECT_TRUE(ContainerUtils::fishProperty(clipAt("0"), "speed", 1).isNull()) << "a stored null is found";

    // A plain container stands between the clip at 1 and e. The search does not pass through it,
    // so the 7 is not found and the default 1 is returned.
    auto between = make<Container>();
    clipAt("1")->addChild(between);
    clip("e", between)->putClientProperty("speed", 7);
    EXPECT_EQ(ContainerUtils::fishProperty(clipAt("1"), "speed", 1), Value(1));
}

TEST_F(FindByName, ParentsAreFoundByNameLabelAndTag)
{
    add("Labelled", {frameLabel("@Root"), showFrame()});
    show("a{b{b}}");
    auto labelled = clip("l", clipAt("0/0/0"), "Labelled");
    auto leaf = clip("leaf", labelled);
    // The start is itself named b, but the search begins at its parent.
    EXPECT_EQ(placeOf(ContainerUtils::fishUp(part("0/0/0"), "b")), "0/0") << "without itself";
    EXPECT_EQ(ContainerUtils::fishUp(leaf, "c"), nullptr);
    EXPECT_EQ(ContainerUtils::findParentWithFrameLabel(leaf, "@Root"), labelled);
    EXPECT_EQ(ContainerUtils::findRootTaggedParent(labelled), labelled) << "with itself";
    EXPECT_EQ(ContainerUtils::findRootTaggedParent(part("0/0")), nullptr);
    // Only the presence of the key marks a root. Its value may be null.
    clipAt("0")->putClientProperty("@Root", nullptr);
    EXPECT_EQ(placeOf(ContainerUtils::findRootTaggedParent(part("0/0"))), "0");
    EXPECT_EQ(ContainerUtils::findRootTaggedParent(nullptr), nullptr);
    EXPECT_EQ(ContainerUtils::findRoot(leaf), stage);
    EXPECT_EQ(ContainerUtils::findRoot(stage), nullptr);
}

TEST_F(FindByName, ButtonsAreFoundAndWaitedFor)
{
    show("panel{close}");
    auto button = ContainerUtils::fishSmartButton(screen, "close", {self, [this] { log += "once "; }});
    EXPECT_EQ(ContainerUtils::fishSmartButtons(screen, "panel.clo*")->first(), button) << "a clip has one button";
    EXPECT_EQ(ContainerUtils::fishSmartButton(screen, "lost"), nullptr);

    for (const char* name : {"close", "lost"}) {
        auto wait = GuiUtils::fishButtonAndWait(clipAt("0"), name);
        wait->getCompleteSignal()->add(self, [this, name] { log += std::string(name) + " "; });
        wait->execute();
    }
    EXPECT_EQ(written(), "lost ") << "nobody can click what is not there";
    // The second click must add nothing: the handler given to fishSmartButton and the waiting task
    // each react to one click only.
    button->clicked()->dispatch();
    button->clicked()->dispatch();
    EXPECT_EQ(written(), "once close ");
}

TEST_F(FindByName, SearchesAreCounted)
{
    show("a{b{c}} d");
    // The counter is shared by all searches, so the calls made before this point must be removed.
    ContainerUtils::methodCalls()->clear();
    ContainerUtils::fish(screen, "none");
    ContainerUtils::fishRaraClips(screen, "none");
    std::string counts;
    for (auto [name, count] : ContainerUtils::methodCalls()->mapDictionary())
        counts += name.toText().str() + count.toText().str() + " ";
    // Each entry is a method name followed directly by its count. The recursive methods run once
    // for each container: the screen, a, b, c and d make 5.
    EXPECT_EQ(counts,
        "_fish1 _fishSingleComponent1 _fishSingleComponentRecursive5 _fishRaraClips1 _fishComponent1 "
        "_fishComponentImpl5 ");
}
