/*
 * Checks two tab controls by switching tabs and reading back what became visible. TabbedPane works
 * on pages that already sit in the clip, and its test taps the screen or selects by index or
 * label. TabbedPane2 works on content objects, which create their view when their tab opens, and
 * its test follows the order of their callbacks through a log. written() hands back what was
 * logged since it was last read, so an expectation covers just the steps before it.
 */
#include "tests/client/common/gui/ListFixture.h"

#include "common/gui/TabbedPane.h"
#include "common/gui/TabbedPane2.h"
#include "tests/client/starpak/SamplePackage.h"

struct TabbedPaneTest : ListTest {
    void open()
    {
        // The labels are set before a pane is made, because selectTabByName() is later tested
        // against them.
        view = show("Tabs", 60, 20);
        as<ITextField>(view->getRaraClip("tab0Button")->fishSmartTextField("text"))->setText("Gifts");
        as<ITextField>(view->getRaraClip("tab1Button")->fishSmartTextField("text"))->setText("Players");
        for (auto [tab, names] :
            {std::pair{"tab0", std::vector{"Five coins", "A free spin"}}, {"tab1", {"Anna", "Ben", "Carla"}}})
            for (size_t i = 0; i < names.size(); ++i)
                named(view->getRaraClip(tab)->getRaraClip(Text("row") + int(i)), names[i]);
    }
    std::string shown() const
    {
        std::string shown;
        // Pages are told from other children by the length of their name: "tab0" has four
        // characters, while "tab0Button" and "tabsContainer" are longer and are left out.
        for (int i = 0; i < view->numChildren(); ++i)
            if (auto child = view->getChildAt(i); child->visible() && child->name().orEmpty().size() == 4)
                shown += child->name().str() + " ";
        return shown;
    }

    Ref<RaraClip> view;
};

static constexpr Point kPlayers{260, 38};

TEST_F(TabbedPaneTest, ShowsThePageOfTheTouchedTab)
{
    open();
    auto tabs = make<TabbedPane>(view);
    EXPECT_EQ(shown(), "tab0 ");
    tap(kPlayers);
    EXPECT_EQ(shown(), "tab1 ");
    auto button = SmartButton::getSmartButton(view->getRaraClip("tab1Button"));
    EXPECT_TRUE(button->visible()) << "the button has a frame for the selected tab";
    EXPECT_FALSE(button->enabled());
    expectColors({{"the edge below the other tab", 100, 54, kGoldColor}});

    // No label reads "shop" and there is no third page, so both calls must leave tab1 selected.
    // "gifts" does find the label "Gifts", so case doesn't matter.
    tabs->selectTabByName("shop");
    tabs->moveToTab(2);
    EXPECT_EQ(shown(), "tab1 ");
    tabs->selectTabByName("gifts");
    EXPECT_EQ(shown(), "tab0 ");
    // After destroy() the buttons no longer switch pages, so the same tap that worked above leaves
    // tab0 visible.
    tabs->destroy();
    tap(kPlayers);
    EXPECT_EQ(shown(), "tab0 ");
    view->getChildByName("tab0Button")->removeFromParent();
    EXPECT_THROW(make<TabbedPane>(view), Error) << "a page without its button";
}

// The content of a tab. It logs the calls of its functions.
class ToldContent : public Object, public virtual ITabContent {
    CLASS()
public:
    ToldContent(std::string name, std::string* log) : _name(name), _log(log) {}
    void beforeShow() override
    {
        tell("before");
        _view = ListTest::clip("GiftRow");
        // This runs after the view is made, because the function may switch tabs at once, and
        // afterHidden() then reads the parent of _view.
        if (opens)
            opens();
    }
    // The view must have left its parent before this call. The word "attached" in the log would
    // show that the order was wrong, as "detached" does in tabShown().
    void afterHidden() override { tell(_view->parent() ? "attached" : "hidden"); }
    Ref<RaraClip> component() override { return _view; }
    void tabShown() override { tell(_view->parent() ? "shown" : "detached"); }
    void destroy() override { tell("destroyed"); }

    // Called before the content is shown. It may select another tab.
    Function<void()> opens;

private:
    void tell(const char* what) { *_log += _name + "-" + what + " "; }
    std::string _name;
    // Not owned. It points to the log of the running test, which has to outlive the content.
    std::string* _log;
    Ref<RaraClip> _view;
};

TEST_F(TabbedPaneTest, ContentsComeAndGoWithTheirTabs)
{
    PackageWriter writer;
    int part = writer.add(clipOf({showFrame()}, "Part"));
    ClipSteps art;
    int depth = 0;
    // There is no tab3Button, so tab4Button stands behind a gap in the numbering. The steps below
    // expect that moving to 3 or 4 changes nothing.
    for (const char* name : {"tab0Button", "tab1Button", "tab2Button", "tab4Button", "tab1", "tabsContainer"}) {
        art.push_back(placeObject(depth++, part));
        as<RaraClipPlaceObject>(art.back())->instanceName = name;
    }
    art.push_back(showFrame());
    writer.add(clipOf(art, "Inbox"));
    auto pak = readWhole(writer);
    pak->setMediaState(RaraPakMediaState::InRAM);
    view = pak->createRaraClipInstance("Inbox");
    view->putClientProperty("initialTabIndex", 1);

    auto tabs = make<TabbedPane2>(view);
    // The order of adding gives the index: inbox belongs to tab 0 and gifts to tab 1, which is why
    // the initial index 1 opens gifts.
    auto inbox = make<ToldContent>("inbox", &log);
    tabs->addTabContent(inbox);
    tabs->addTabContent(make<ToldContent>("gifts", &log));
    tabs->moveToInitialTab();
    EXPECT_EQ(written(), "gifts-before gifts-shown ");
    EXPECT_EQ(shown(), "tab1 ");
    EXPECT_FALSE(view->getChildByName("tab1Button")->visible());
    // Selecting tab 0 twice hides its content and shows it again. Tab 2 has a button but no
    // content, so moving there just hides the inbox, and the following move to 1 has nothing to
    // hide.
    struct {
        int tab;
        const char* told;
    } steps[] = {{0, "gifts-hidden inbox-before inbox-shown "}, {0, "inbox-hidden inbox-before inbox-shown "}, {4, ""},
        {3, ""}, {2, "inbox-hidden "}, {1, "gifts-before gifts-shown "}};
    for (auto [tab, told] : steps) {
        tabs->moveToTab(tab);
        EXPECT_EQ(written(), told) << tab;
    }
    // The inbox now switches to tab 1 while it is itself being opened. It must be hidden without
    // ever being told that it was shown, and the container must end with one view, not two.
    inbox->opens = {tabs, [tabs] { tabs->moveToTab(1); }};
    tabs->moveToTab(0);
    EXPECT_EQ(written(), "gifts-hidden inbox-before inbox-hidden gifts-before gifts-shown ");
    EXPECT_EQ(view->getRaraClip("tabsContainer")->numChildren(), 1);
    // The function holds a reference to the pane, so it is cleared before the pane is destroyed.
    inbox->opens = nullptr;
    tabs->destroy();
    EXPECT_EQ(written(), "inbox-destroyed gifts-destroyed ");
}

#include "tests/client/common/gui/TabbedPaneTest.classes.h"
