/*
 * Checks ButtonWrapper and SuperButton, which show their state through the labeled frames of a
 * clip. The tests send events or taps, then compare the words logged by the handlers, followed by
 * the label of the current frame.
 */
#include "tests/client/common/gui/ButtonFixture.h"

#include "common/gui/ButtonWrapper.h"
#include "common/gui/SuperButton.h"
#include "platform/display/MouseEvent.h"
#include "platform/display/sdl/SdlWindow.h"

// These buttons return the keyboard focus to the window. So the tests need a window.
struct OlderButtons : ButtonTest {
    void SetUp() override
    {
        ButtonTest::SetUp();
        // The last argument 0 keeps a driver that is already set in the environment. The variable
        // must be set before the window is made.
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        window = make<SdlWindow>("Test", 400, 300);
        Window::install(window);
    }
    void TearDown() override
    {
        Window::install(nullptr);
        window->close();
        ButtonTest::TearDown();
    }
    // Returns the log and then the label, so "on up" means that the handler ran with `true` and
    // the clip shows "up".
    std::string tell(const char* event)
    {
        clip->dispatchEvent(make<MouseEvent>(event));
        return written() + clip->currentLabel().str();
    }
    Ref<SdlWindow> window;
};

TEST_F(OlderButtons, AToggleShowsWhetherItIsPressed)
{
    addLooks("Toggle", {"up", "down", "downOver"});
    clip = show("Toggle");
    auto toggle = ButtonWrapper::wrapButton(clip, true);
    toggle->addClickHandler({self, [this](bool pressed) { log += pressed ? "on " : "off "; }});
    toggle->addRollOutHandler({self, [this] { log += "left "; }});
    EXPECT_EQ(tell("rollOver"), "up");
    EXPECT_EQ(tell("mouseDown"), "downOver");
    EXPECT_EQ(tell("mouseUp"), "up");
    // The toggle is pressed now, but under the pointer it still shows "up". The "down" look
    // appears when the pointer leaves.
    EXPECT_EQ(tell("click"), "on up");
    EXPECT_EQ(tell("rollOut"), "left down");
    EXPECT_EQ(tell("click"), "off up");

    toggle->setInteractive(false);
    // Switching the button off also calls the roll out handler.
    EXPECT_EQ(written(), "left ");
    EXPECT_EQ(tell("click"), "up");
    toggle->setInteractive(true);
    written();
    // The new handler takes the place of the first one, as no "on" is logged any more. The context
    // "five" is passed as its first argument.
    toggle->addClickHandler({self,
                                [this](Text context, bool pressed, Ref<Event> event) {
                                    log += context.str() + (pressed ? "+" : "-") + event->type().str() + " ";
                                }},
        "five");
    EXPECT_EQ(tell("click"), "five+click up");
    toggle->reset();
    EXPECT_FALSE(toggle->pressed());
    toggle->addClickHandler({self, [&] { toggle->destroy(); }});
    tell("click");
    EXPECT_EQ(tell("mouseDown"), "up") << "destroyed by its own click";
}

TEST_F(OlderButtons, AFrameControllerPressesTheChildOfEachLook)
{
    auto record = make<SimpleButtonDefinition>();
    record->up->push(placeObject(0, square(100)));
    int child = writer.add(record);
    // Each look holds a child named "button", which receives the taps. "Bare" has no such child,
    // so the constructor throws for it.
    addLooks("Spin", {"#Enabled", "#Disabled", "#SelectedEnabled"}, {called("button", placeObject(3, child))});
    addLooks("Bare", {"#Enabled"});
    clip = show("Spin");
    auto spin = make<SuperButton>(clip);
    spin->clicked()->add(self, [this] { log += "clicked "; });
    EXPECT_EQ(tap(20), "clicked #Enabled");
    EXPECT_EQ(spin->lastClickEvent->type(), "click");
    spin->setSelected(true);
    EXPECT_EQ(tap(20), "clicked #SelectedEnabled");
    spin->clearFrame(false);
    EXPECT_EQ(tap(20), "#Disabled");
    // Spaces around the label are ignored, and the button can be clicked again.
    spin->gotoAndStop(" #Enabled ", true);
    EXPECT_EQ(tap(20), "clicked #Enabled");
    EXPECT_THROW(spin->gotoAndStop("Lost"), Error);
    spin->destroy();
    // A second call must do no harm.
    spin->destroy();
    EXPECT_EQ(tap(20), "#Enabled");
    EXPECT_THROW(make<SuperButton>(show("Bare")), Error) << "there is nothing to press";
}
