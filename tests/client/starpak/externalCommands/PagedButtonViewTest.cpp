/*
 * Builds a small view from text, clicks its buttons and checks which page sits in which holder.
 * showView describes the clips and shows the view, click raises a button's signal, and shown puts
 * the state into one string, so that one comparison covers both holders and both buttons. Where
 * the view has an animation, a test has to pass its frames before the old page leaves its holder.
 */
#include "tests/client/starpak/externalCommands/LabelFixture.h"

#include "common/gui/SmartButton.h"
#include "starpak/externalCommands/PagedButtonView.h"

struct PagedButtonViewTest : LabelTest {
    void SetUp() override
    {
        LabelTest::SetUp();
        PagedButtonView::register_();
    }
    // Shows a view with this many pages. `frames` describes the frames after the first one.
    Ref<RaraClip> showView(int pages, std::string frames, std::string prefix = "")
    {
        std::string view = R"(
clip Button
    frame #Up
    frame #Over
    frame #Down
    frame #Disabled
clip Empty
    frame
clip Highlight
    frame @stop
    frame #PageActivated @stop
clip Page
    frame
        place Highlight name=pageActivationHighlight
clip View as=View
    property name=pagePrefix value=" )"
            + prefix + R"( "
    frame #Replaced "@Init PagedButtonView" @stop
        place Button name=previousButton
        place Button name=nextButton
        place Empty name=replacingHolder
        place Empty name=replacedHolder
)";
        // These lines continue the frame of View above, so they must come before the text in
        // frames, which starts new ones. The x of 300 makes it visible that a page in use is moved
        // to 0.
        for (int i = 0; i < pages; ++i)
            view += "        place Page name=" + prefix + std::to_string(i) + " x=300\n";
        describe(view + frames);
        return show("View");
    }
    // Gives the names in the replacing holder, those in the replaced holder and the state of the
    // previous and the next button, such as "1 | | on off" on the last of two pages.
    static std::string shown(const Ref<RaraClip>& view)
    {
        std::string state =
            namesOf(view->getRaraClip("replacingHolder")) + "| " + namesOf(view->getRaraClip("replacedHolder")) + "|";
        for (auto* name : {"previousButton", "nextButton"})
            state += view->fishSmartButton(name)->enabled() ? " on" : " off";
        return state;
    }
    static void click(const Ref<RaraClip>& view, Text name)
    {
        auto button = view->fishSmartButton(name);
        button->clickedWithButton()->dispatch(button);
    }
};

TEST_F(PagedButtonViewTest, ChangesItsPageWithAnAnimation)
{
    // ReplaceNext is on frame 2 and completes on frame 4. That frame also begins ReplacePrevious,
    // which completes on frame 6, so pass(2) suits both directions.
    auto view = showView(3, R"(    frame #ReplaceNext
    frame
    frame @complete #ReplacePrevious
    frame
    frame @complete
)",
        "page_");
    EXPECT_EQ(shown(view), "page_0 | | off on");
    auto page = view->fishRaraClip("page_0");
    EXPECT_EQ(page->x(), 0);
    EXPECT_EQ(page->getRaraClip("pageActivationHighlight")->currentFrame(), 1);

    click(view, "nextButton");
    EXPECT_EQ(shown(view), "page_1 | page_0 | off off");
    pass(2);
    EXPECT_EQ(shown(view), "page_1 | | on on");
    click(view, "nextButton");
    pass(2);
    EXPECT_EQ(shown(view), "page_2 | | on off");
    click(view, "previousButton");
    EXPECT_EQ(shown(view), "page_1 | page_2 | off off");
    pass(2);
    EXPECT_EQ(shown(view), "page_1 | | on on");
}

TEST_F(PagedButtonViewTest, NeedsNoAnimation)
{
    auto view = showView(2, "");
    click(view, "nextButton");
    EXPECT_EQ(shown(view), "1 | | on off");
    EXPECT_EQ(shown(showView(1, "")), "0 | | off off");
}

TEST_F(PagedButtonViewTest, StaysAsItIsWithoutAPage)
{
    auto view = showView(0, "");
    EXPECT_EQ(view->numChildren(), 4);
    EXPECT_EQ(view->getRaraClip("replacingHolder")->numChildren(), 0);
}
