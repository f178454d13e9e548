/*
 * Tests a scrolling list that creates clips just for the entries in or near its visible part. The
 * pane asks a model for the count, sizes and clips, and tells it when an entry comes or goes. The
 * test model records those calls and can scroll, refresh or grow the list from inside them, while
 * the pane is still updating. Most expected numbers follow from entries 52 pixels high in a view
 * of 208, with one more view height prepared above and below.
 */
#include "tests/client/common/gui/ListFixture.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/entry/AbstractEntryScrollPaneModel.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"
#include "common/gui/scrollpane/entry/ProxyEntryScrollPaneModel.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"
#include "tests/client/starpak/SamplePackage.h"

// A list of players. Each entry is 52 pixels high, unless `heights` contains another height for it.
class Players : public AbstractEntryScrollPaneModel {
    CLASS()
public:
    void attachScrollPane(Ref<EntryScrollPane> scrollPane) override { pane = scrollPane; }
    int getEntryCount() override { return names->size(); }
    Ref<Dimension> getEntrySize(int index) override
    {
        // Counts the size requests, so that a test can prove that scrolling makes none.
        ++asked;
        return make<Dimension>(248, heights.contains(index) ? heights[index] : 52);
    }
    Ref<RaraClip> getEntryRaraClip(int index) override
    {
        scrollAfter("creating an entry");
        // Needs the pane, which is attached while the pane is being constructed, before any entry
        // is asked for.
        return ListTest::named(pane->getEntryRaraClipDefinition("entry")->createRaraClip(), (*names)[index]);
    }
    void beforeEntryAddedToView(int index, Ref<RaraClip>) override
    {
        visible.insert(index);
        scrollAfter("adding an entry");
        if (index == growsAt) {
            // Cleared before the list grows, because the pane may show entries again during the
            // call below and must not add a second newcomer.
            growsAt = -1;
            names->push("Newcomer");
            pane->itemAddedToBottomOrRight(1);
        }
    }
    void onEntryRemovedFromView(int index, Ref<RaraClip> clip) override
    {
        visible.erase(index);
        scrollAfter("removing an entry");
        if (!refreshesWhenRemoved)
            return;
        // The pane has to report the removal while the clip is still attached.
        EXPECT_TRUE(clip->parent()) << index;
        pane->refreshContent();
    }

    void scrollAfter(std::string_view event)
    {
        // The event is compared first, so other events do not use up the count. It drops before
        // the scroll starts, which ends the recursion when that scroll causes the same event
        // again.
        if (event == scrollsAfter && scrolls-- > 0)
            pane->scrollToIndex(50);
    }

    std::string range() const
    {
        if (visible.empty())
            return "none";
        // The indexes are distinct, so last - first + 1 equals their number only if there is no
        // gap, as in 0..7 with 8 entries.
        EXPECT_EQ(*visible.rbegin() - *visible.begin() + 1, int(visible.size()));
        return std::to_string(*visible.begin()) + ".." + std::to_string(*visible.rbegin());
    }

    Ref<EntryScrollPane> pane;
    Ref<List<Text>> names = make<List<Text>>();
    std::map<int, double> heights;
    // Kept up to date by the two callbacks alone. Comparing its size with the number of child
    // clips reveals clips that were left behind or added twice.
    std::set<int> visible;
    int asked = 0;
    // When the entry with this index is shown, another entry is added.
    int growsAt = -1;
    // The list scrolls to the entry with the index 50 after this event, but only so many times.
    std::string_view scrollsAfter;
    int scrolls = 0;
    bool refreshesWhenRemoved = false;
};

struct EntryScrollPaneTest : ListTest {
    void open(int count)
    {
        for (int i = 0; i < count; ++i)
            players->names->push(Text("Player ") + (i + 1));
        popup = show("PlayerPopup");
        list = make<EntryScrollPane>(popup->getRaraClip("list"), players);
        EXPECT_EQ(players->pane, list);
        list->refreshContent();
    }
    // Returns the distance of a player's entry from the top of the visible part.
    double placeOf(Text name)
    {
        for (auto entry : list->getVisibleEntries())
            if (as<ITextField>(entry->fishSmartTextField("name"))->text() == name)
                return entry->y() + list->contentPos();
        // NaN equals nothing, so a comparison with the place of an entry that is not shown fails.
        return NaN;
    }

    Ref<Players> players = make<Players>();
    Ref<RaraClip> popup;
    Ref<EntryScrollPane> list;
};

TEST_F(EntryScrollPaneTest, HoldsOnlyWhatIsVisibleOrNearlySo)
{
    open(10'000);
    // The prepared area ends at 208 + 208 = 416, exactly where entry 8 would begin, so entry 7 is
    // the last.
    EXPECT_EQ(players->range(), "0..7");
    list->changeContentPosition(-1000);
    // The area reaches from 1000 - 208 = 792 to 1000 + 416 = 1416. Entry 15 covers 780 to 832 and
    // entry 27 covers 1404 to 1456, so both are partly inside.
    EXPECT_EQ(players->range(), "15..27");
    EXPECT_EQ(placeOf("Player 21"), 20 * 52 - 1000);
    EXPECT_EQ(list->content()->numChildren(), 13);
    // The area now spans 824 to 1448, which still touches entries 15 and 27. Entry 19 ends at
    // 1040, so the view cuts it down to its last 8 pixels.
    list->changeContentPosition(-1032);
    EXPECT_EQ(players->range(), "15..27") << "an entry at the edge of the prepared area stays";
    expectColors({{"an entry is cut off", 200, 39, kFrameColor}, {"where the view begins", 200, 43, 0x204b95}});

    players->asked = 0;
    press({160, 150});
    // Drags up by 2400 pixels in small steps, then lets the list run on for 60 frames. Its range
    // must come from sizes that it already knows.
    for (int i = 0; i < 60; ++i)
        moveBy(0, -40);
    lift();
    clock->advanceFrames(60);
    EXPECT_LT(list->contentPos(), -2000);
    EXPECT_EQ(players->asked, 0) << "a moving list asks for no sizes again";

    list->scrollToIndex(9'999);
    // The last entry cannot reach the top, because scrolling stops at the end of the content: 208
    // - 52 = 156.
    EXPECT_EQ(placeOf("Player 10000"), 156) << "the last one is at the bottom";
    EXPECT_TRUE(list->isIndexVisible(9'999));
    // Entry 9995 ends at 519792, the very pixel where the view begins, so none of it can be seen.
    EXPECT_FALSE(list->isIndexVisible(9'995));
}

TEST_F(EntryScrollPaneTest, CanBeRefreshedWhenAnEntryLeavesIt)
{
    open(100);
    // From here on, each removal refreshes the list from within the update that caused it. The
    // positions are chosen so that entries leave on the way down and again on the way back.
    players->refreshesWhenRemoved = true;
    for (double position : {-200., -1000., 0.}) {
        list->changeContentPosition(position);
        EXPECT_EQ(list->content()->numChildren(), int(players->visible.size())) << position;
        EXPECT_GE(players->visible.size(), 8u) << position;
    }
    list->refreshContent();
    EXPECT_EQ(players->range(), "0..7");
    EXPECT_EQ(list->content()->numChildren(), 8);
}

TEST_F(EntryScrollPaneTest, CanBeScrolledWhenAnEntryComesOrLeaves)
{
    open(100);
    for (auto event : {"creating an entry", "adding an entry", "removing an entry"}) {
        SCOPED_TRACE(event);
        // Goes back to the top before the next trigger is armed, so the scroll is not spent on
        // this move.
        list->changeContentPosition(0);
        players->scrollsAfter = event;
        players->scrolls = 1;
        // The jump to entry 50 happens during this move and has to win over -400. The view then
        // begins at 50 * 52 = 2600, and the prepared area from 2392 to 3016 holds exactly the
        // entries 46 to 57.
        list->changeContentPosition(-400);
        EXPECT_EQ(placeOf("Player 51"), 0);
        EXPECT_EQ(players->range(), "46..57");
        EXPECT_EQ(list->content()->numChildren(), 12);
    }
    players->names->insert(0, "Anna");
    // The trigger is still the removal of an entry, and it can now fire for every clip that the
    // refresh takes away. Anna has shifted the names by one, so index 50 is Player 50.
    players->scrolls = 100;
    list->refreshContent();
    EXPECT_EQ(placeOf("Player 50"), 0) << "all entries were replaced";
    EXPECT_EQ(players->range(), "46..57");
    EXPECT_EQ(list->content()->numChildren(), 12);
}

TEST_F(EntryScrollPaneTest, KeepsItsPlaceWhenEntriesComeAndGo)
{
    open(100);
    list->changeContentPosition(-1000);
    double before = placeOf("Player 21");
    for (const char* name : {"Anna", "Ben", "Carla"})
        players->names->insert(0, name);
    // Inserting at the front reverses the names: Carla is 0, Ben 1 and Anna 2. Their heights add
    // up to 180, which the position must make up for to keep Player 21 still.
    players->heights = {{0, 50}, {1, 60}, {2, 70}};
    list->itemAddedToTopOrLeft(3);
    EXPECT_EQ(list->contentPos(), -1180);
    EXPECT_EQ(placeOf("Player 21"), before);
    EXPECT_EQ(list->getIndexPosition(3), 180);

    // Ten entries leave 180 + 7 * 52 = 544 pixels, while the prepared area starts at 1180 - 208 =
    // 972. A refresh without a position does not move the list, so nothing is in range.
    players->names->resize(10);
    list->refreshContent();
    EXPECT_EQ(list->contentPos(), -1180) << "until it is moved next";
    EXPECT_EQ(players->range(), "none");
    list->refreshContent(0);
    EXPECT_EQ(players->range(), "0..7");
    // Anna comes after heights of 50 and 60.
    EXPECT_EQ(placeOf("Anna"), 110);

    players->names->push("Last");
    // The old end of the list was 544 - 208 = 336. The new entry starts at 544, just below the
    // view but within the prepared area, so the move has to read the count again.
    list->changeContentPosition(-336);
    EXPECT_EQ(players->range(), "2..10") << "a new entry is seen although nobody told of it";

    list->removeAllIEntries();
    EXPECT_EQ(list->content()->numChildren(), 0);
    list->destroy();
    // Both calls must return without an error although the list is destroyed.
    list->itemAddedToTopOrLeft(1);
    list->refreshContent();
}

TEST_F(EntryScrollPaneTest, MayGrowWhileItShowsAnEntry)
{
    // Must be set before the list opens, because opening already shows entry 2. The list then
    // grows while that entry is still being added, and all four must end up in it once.
    players->growsAt = 2;
    open(3);
    EXPECT_EQ(players->range(), "0..3");
    EXPECT_EQ(list->content()->numChildren(), 4);
}

TEST_F(EntryScrollPaneTest, NotifiesListenersAtItsEnds)
{
    open(10);
    list->topViewReached()->add(root, [this] { log += "top "; });
    list->bottomViewReached()->add(root, [this] { log += "bottom "; });
    // Ten entries are 520 pixels high, so the bottom is reached at 208 - 520 = -312. A position
    // past that counts as the bottom as well, and -50 is neither end.
    for (auto [position, told] : {std::pair{-50., ""}, {0., "top "}, {-312., "bottom "}, {-400., "bottom "}}) {
        list->changeContentPosition(position);
        EXPECT_EQ(written(), told) << position;
    }
    players->names->resize(2);
    list->refreshContent(0);
    // Two entries take 104 of 208 pixels, so both ends are in view, yet only the top is reported.
    EXPECT_EQ(written(), "top ") << "all of it can be seen";
}

TEST_F(EntryScrollPaneTest, IsMadeOfTheArt)
{
    hold(Platform::WINDOWS);
    open(50);
    EXPECT_TRUE(list->scrollBar());
    EXPECT_EQ(list->entryRaraClipDefinitions()->size(), 1);
    EXPECT_FALSE(list->getEntryRaraClipDefinition("header"));
    EXPECT_EQ(list->getEntryRaraClipSize("entry")->height, 52);
    press({160, 150});
    moveBy(0, -100);
    EXPECT_EQ(list->contentPos(), -70) << "it can be dragged with a mouse too";

    PackageWriter writer;
    int part = writer.add(clipOf({showFrame()}, "Part"));
    auto place = [&](Text name, double scale = 1) {
        auto placed = placeObject(0, part);
        placed->instanceName = name;
        placed->matrix = Matrix{scale, 0, 0, scale, 0, 0};
        // Content and bounds get different depths so that they can stand in the same frame.
        placed->depth = name == "content" ? 1 : 2;
        return placed;
    };
    // The scaled entry sits one level down, inside a content clip that itself has scale 1, so the
    // check has to look into the content.
    auto scaledEntry = writer.add(clipOf({place("entry", 2), showFrame()}));
    auto withEntry = place("content");
    withEntry->objectDefinitionId = scaledEntry;
    // The first five rows each break one rule and expect its message. The last has labels for both
    // axes and must come out horizontal, although the Y label is placed first.
    struct {
        ClipSteps art;
        const char* error;
    } rows[] = {
        {{place("content")}, "EntryScrollPane - missing child 'bounds' in main RaraClip"},
        {{place("bounds")}, "EntryScrollPane - 'content' child is missing in main RaraClip"},
        {{place("bounds"), place("content", 1.5)}, "EntryScrollPane - 'content' child must be in scale 1"},
        {{place("bounds"), withEntry}, "EntryScrollPane - 'content' > 'entry' must be in scale 1"},
        {{place("bounds"), place("content")}, "Could not determine Scroll Axis"},
        {{place("bounds"), place("content"), frameLabel("@Y_Axis"), frameLabel("@X_Axis")}, nullptr},
    };
    int number = 0;
    for (auto& [art, error] : rows) {
        // The step is added to the row itself, after its labels, so that they belong to the frame
        // it ends.
        art.push_back(showFrame());
        writer.add(clipOf(art, Text("Art") + number++));
    }
    auto pak = readWhole(writer);
    pak->setMediaState(RaraPakMediaState::InRAM);
    // Counting starts again so that each row finds its own clip, from Art0 to Art5.
    number = 0;
    for (auto& [art, error] : rows) {
        Text told;
        try {
            auto pane = make<EntryScrollPane>(pak->createRaraClipInstance(Text("Art") + number++), players);
            EXPECT_TRUE(pane->isHorizontal());
        } catch (const Error& raised) {
            told = raised.message();
        }
        // If no error is raised, the text stays null, which matches the last row alone.
        EXPECT_EQ(told, error);
    }
}

TEST_F(EntryScrollPaneTest, ScriptsGiveTheEntries)
{
    // The script's class extends a native one, so the native classes are registered before the
    // package is loaded.
    SvmNativeSuperClassManager::instance()->registerAll();
    PackageWriter writer;
    writer.addScript(R"(
import com.orvanta.client.common.geom.Dimension;
import com.orvanta.client.common.gui.scrollpane.entry.AbstractEntryScrollPaneModel;
class Names extends AbstractEntryScrollPaneModel {
    var pane;
    override function attachScrollPane(scrollPane) { pane = scrollPane; }
    override function getEntryCount() { return 30; }
    override function getEntrySize(index) { return new Dimension(248, 52); }
    override function getEntryRaraClip(index) { return pane.getEntryRaraClipDefinition("entry").createRaraClip(); }
}
class Untyped {
    var names = new Names();
    function attachScrollPane(scrollPane) { names.attachScrollPane(scrollPane); }
    function getEntryCount() { return names.getEntryCount(); }
    function getEntrySize(index) { return names.getEntrySize(index); }
    function getEntryRaraClip(index) { return names.getEntryRaraClip(index); }
    function onEntryRemovedFromView(index, clip) { }
    function beforeEntryAddedToView(index, clip) { clip.alpha = 0.5; }
})",
        "names.script");
    RaraPakLibrary::registerLibrary(readWhole(writer, "names.starpak"));
    // Names is a model by inheritance and can be cast. Untyped merely has methods with the right
    // names, so it needs the proxy to pass the calls on.
    Ref<EntryScrollPaneModel> models[] = {as<EntryScrollPaneModel>(RaraUtils::createInstance("Names", nullptr)),
        make<ProxyEntryScrollPaneModel>(RaraUtils::createInstance("Untyped", nullptr))};
    for (auto& model : models) {
        list = make<EntryScrollPane>(show("PlayerPopup")->getRaraClip("list"), model);
        list->refreshContent();
        EXPECT_EQ(list->getVisibleEntries()->size(), 8);
    }
    // The list is still the one from the last round. Its half-transparent entry shows that the
    // proxy also forwards the call made before an entry is added.
    EXPECT_EQ(list->getVisibleEntries()->first()->alpha(), 0.5);
}

#include "tests/client/common/gui/EntryScrollPaneTest.classes.h"
