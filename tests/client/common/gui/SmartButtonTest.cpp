/*
 * Checks how a clip becomes a button that reacts to touches, the mouse, scripts and its own art. A
 * test creates a clip whose frame labels are the button's looks, wraps it in a SmartButton and
 * sends touches; touch() and tap() return the words logged by the listeners, followed by the label
 * the clip shows. One clip has at most one button, and once that is destroyed the clip can be
 * given another. Some tests change static state such as the platform or the script hooks, which
 * the button consults.
 */
#include "tests/client/common/gui/ButtonFixture.h"

#include "common/gui/ButtonsDisabler.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/tasks/ITask.h"
#include "common/utils/ScriptingUtils.h"
#include "platform/sound/manual/ManualSound.h"
#include "tests/platform/display/WindowTest.h"

TEST_F(ButtonTest, IsClickedWhereItWasPressed)
{
    use(make<SmartButton>(show("Button")));
    EXPECT_EQ(clip->currentLabel(), "#Up");
    EXPECT_FALSE(clip->isPlaying());
    auto [began, moved, ended] = std::tie(TouchPhase::Began, TouchPhase::Moved, TouchPhase::Ended);
    // The steps are one long sequence, and each starts from the state the one before it has left.
    // Places 50 and 60 are on the button and 150 is beside it. A touch belongs to the button if it
    // began there: it may slide off and return, but one that began outside doesn't press or click
    // it.
    struct {
        const char* what;
        Constant<TouchPhase>& phase;
        double x;
        int finger;
        const char* expected;
    } steps[] = {
        {"pressed", began, 50, 1, "down #Down"},
        {"slid off", moved, 150, 1, "out #Up"},
        {"came back", moved, 60, 1, "down #Down"},
        {"released", ended, 60, 1, "clicked #Up"},

        {"pressed", began, 50, 1, "down #Down"},
        {"slid off", moved, 150, 1, "out #Up"},
        {"released beside it", ended, 150, 1, "#Up"},

        {"pressed beside it", began, 150, 1, "#Up"},
        {"slid onto it", moved, 50, 1, "#Up"},
        {"released on it", ended, 50, 1, "#Up"},

        {"pressed", began, 50, 1, "down #Down"},
        {"a second finger", began, 60, 2, "#Down"},
        {"which is lifted", ended, 60, 2, "#Down"},
        {"released", ended, 50, 1, "clicked #Up"},
    };
    for (auto& [what, phase, x, finger, expected] : steps)
        EXPECT_EQ(touch(phase, x, finger), expected) << what;
}

TEST_F(ButtonTest, LooksAtTheMouseWhereThereIsOne)
{
    // Without a mouse, hovering doesn't change the look, although leaving is still reported. After
    // a click the mouse is still over the button, so it returns to #Over on Windows and to #Up on
    // iOS.
    for (auto [platform, over, away, clicked] :
        {std::tuple{Platform::WINDOWS.ref(), "over #Over", "out #Up", "clicked #Over"},
            {Platform::IOS.ref(), "#Up", "out #Up", "clicked #Up"}}) {
        Platform::current = platform;
        use(make<SmartButton>(show("Button")));
        EXPECT_EQ(touch(TouchPhase::Hover, 50, Stage::MOUSE), over);
        // Moving on within the button isn't reported again.
        EXPECT_EQ(touch(TouchPhase::Hover, 55, Stage::MOUSE), platform == Platform::WINDOWS ? "#Over" : "#Up");
        EXPECT_EQ(touch(TouchPhase::Hover, 150, Stage::MOUSE), away);
        touch(TouchPhase::Began, 50, Stage::MOUSE);
        EXPECT_EQ(touch(TouchPhase::Ended, 50, Stage::MOUSE), clicked);
        touch(TouchPhase::Hover, 150, Stage::MOUSE);
        // Otherwise this clip would still be on the stage together with the one for the next
        // platform.
        clip->removeFromParent();
    }
}

TEST_F(ButtonTest, IsNotClickedWhenItLeavesTheStageUnderTheFinger)
{
    use(make<SmartButton>(show("Button")));
    touch(TouchPhase::Began);
    // The release that follows may still be delivered, but it must not count as a click.
    clip->removeFromParent();
    EXPECT_EQ(touch(TouchPhase::Ended).find("clicked"), std::string::npos);
}

TEST_F(ButtonTest, MayBeDestroyedByItsOwnClick)
{
    addLooks("Closing", {"#Up", "#Down", "#Clicked"});
    use(make<SmartButton>(show("Button")));
    // This signal is sent before the plain click signal. Destroying the button here suppresses the
    // second one, so "clicked" is missing from the log.
    button->clickedWithButton()->add(self, [this](Ref<SmartButton> clicked) {
        log += "with ";
        clicked->destroy();
    });
    EXPECT_EQ(tap(), "with #Up");
    EXPECT_EQ(tap(), "#Up") << "the destroyed object ignores touches";
    // Destroying it twice is allowed, and no setter brings it back to life.
    button->destroy();
    button->setResponsive(true);
    button->setEnabled(true);
    EXPECT_FALSE(button->responsive());

    use(SmartButton::fromClip(clip));
    EXPECT_EQ(tap(), "clicked #Up") << "the clip can be another button";
    clip->removeFromParent();

    // Frame 2 is #Clicked. It is shown before the listeners are notified, so the button is gone by
    // then and nothing is logged, but the clip keeps this look.
    at("Closing", 2, [this](Ref<RaraClip>) { button->destroy(); });
    use(make<SmartButton>(show("Closing")));
    EXPECT_EQ(tap(), "#Clicked") << "by a command of the art";
}

TEST_F(ButtonTest, IgnoresTouchesWhileItIsDisabledOrNotResponsive)
{
    use(make<SmartButton>(show("Button")));
    touch(TouchPhase::Began);
    // The press is dropped at once, so the release shows #Disabled and isn't a click.
    button->setEnabled(false);
    EXPECT_EQ(touch(TouchPhase::Ended), "#Disabled") << "also when it is pressed";
    EXPECT_EQ(tap(), "#Disabled");
    EXPECT_FALSE(clip->useHandCursor());
    // A disabled button can't be made responsive; it has to be enabled, which does both.
    button->setResponsive(true);
    EXPECT_FALSE(button->responsive());

    button->setEnabled(true);
    EXPECT_EQ(tap(), "clicked #Up");
    // The next click still counts, and the button stops responding after it. So the first tap is
    // logged and the second is not.
    button->unResponsiveNextClick();
    EXPECT_EQ(tap(), "clicked #Up");
    EXPECT_EQ(tap(), "#Up");
    button->setEnabled(true);
    EXPECT_EQ(tap(), "clicked #Up") << "enabling it makes it responsive";

    // These functions return a function that does the work when it is called, hence the second
    // pair of brackets.
    SmartButton::toResponsive(button, false)();
    EXPECT_EQ(tap(), "#Up");
    GuiUtils::setResponsiveFunction(button, true)();
    EXPECT_EQ(tap(), "clicked #Up");
}

TEST_F(ButtonTest, ShowsWhatTheArtHas)
{
    // A prefix is put in front of the state, as in #Pressed_Up. Several combinations are left out
    // on purpose, to see what the button falls back to.
    addLooks("Chip", {"#Up", "#Down", "#Pressed_Up", "#Pressed_Disabled", "#Gold_Up", "#Down_Animation", "#Clicked"});
    use(SmartButton::fromClip(show("Chip"), "Pressed"));
    // The clip already has a button, so this returns it and ignores the new prefix. The label is
    // still #Pressed_Up below.
    EXPECT_EQ(SmartButton::fromClip(clip, "Gold"), button) << "a clip has one button";
    EXPECT_EQ(GuiUtils::getViewManager(clip), Value(button));
    // The clip isn't free to become a button, because it is one already.
    EXPECT_FALSE(SmartButton::isSmartButtonReady(clip));

    EXPECT_EQ(clip->currentLabel(), "#Pressed_Up");
    button->setEnabled(false);
    EXPECT_EQ(clip->currentLabel(), "#Pressed_Disabled");
    button->setEnabled(true);
    button->setPrefix("Gold");
    EXPECT_EQ(clip->currentLabel(), "#Gold_Up");
    EXPECT_FALSE(button->pressed());
    // This removes the prefix, Gold included, so the plain #Up is shown. There is no #Over to go
    // to next, and the clip stays where it is.
    button->setPressed(false);
    button->setButtonState(ButtonState::Over);
    EXPECT_EQ(clip->currentLabel(), "#Up") << "what it lacks changes nothing";

    // The animated look is preferred to the plain #Down, and the clip plays instead of standing
    // still.
    EXPECT_EQ(touch(TouchPhase::Began), "down #Down_Animation");
    EXPECT_TRUE(clip->isPlaying());
    EXPECT_EQ(touch(TouchPhase::Ended), "clicked #Clicked");
}

TEST_F(ButtonTest, IsTouchedInItsHitAreaOnly)
{
    int small = add("small", {placeObject(0, square(20)), showFrame()});
    int large = add("large", {placeObject(0, square(60)), showFrame()});
    // The art has two hit areas, 20 pixels wide in general and 60 for mobile platforms. The place
    // 40 tells them apart: it is a hit on Android and a miss on the web.
    addLooks("Button2", {"#Up", "#Down"},
        {called("buttonHitArea", placeObject(5, small)), called("buttonHitArea_Mobile", placeObject(6, large))});
    for (auto [platform, reach] : {std::pair{Platform::ANDROID.ref(), 60}, {Platform::WEB.ref(), 20}}) {
        Platform::current = platform;
        clip = show("Button2");
        clip->setX(100);
        use(make<SmartButton>(clip));
        for (int x : {10, 40, 80}) {
            // The clip stands at 100, so the hit area has to be compared in the clip's own
            // coordinates.
            stage->reportTouch(1, TouchPhase::Began, {100. + x, 10});
            stage->deliverInput();
            EXPECT_EQ(written(), x < reach ? "down " : "") << x;
            // Ends the touch without a click, so that the next place starts with a new press. What
            // this logs is thrown away.
            stage->cancelTouches();
            stage->deliverInput();
            written();
        }
        clip->setVisible(false);
        EXPECT_FALSE(clip->hitTest({5, 5}));
        clip->removeFromParent();
    }
}

TEST_F(ButtonTest, TellsLongTouchesFromClicks)
{
    use(make<SmartButton>(show("Button")));
    // The result of the press itself is dropped. What is logged during the wait comes before what
    // the release logs, so a long touch and a click can be told apart by their order too.
    auto hold = [this](double milliseconds) {
        touch(TouchPhase::Began);
        clock->advance(milliseconds);
        std::string meanwhile = written();
        return meanwhile + touch(TouchPhase::Ended);
    };
    auto helper = button->longTouchHelper();
    EXPECT_EQ(hold(600), "clicked #Up") << "nobody asked for long touches";
    // Long touches are recognised once somebody listens for them. A touch of 600 milliseconds then
    // is a long touch instead of a click, and one of 300 is still a click.
    helper->longTouched()->add(self, [this] { log += "long "; });
    EXPECT_EQ(hold(600), "long #Up");
    EXPECT_EQ(hold(300), "clicked #Up");

    helper->destroy();
    // A separate limit: a press that lasts longer than this is no click, even without a listener
    // for long touches.
    button->setMaxDownTimeForClick(1000);
    EXPECT_EQ(hold(1200), "#Up");
    EXPECT_EQ(hold(300), "clicked #Up");
    touch(TouchPhase::Began);
    touch(TouchPhase::Moved, 150);
    touch(TouchPhase::Ended, 150);
    // The time of the earlier press must not be added to the next one, which would exceed the
    // limit of 1000 by far.
    clock->advance(5000);
    EXPECT_EQ(hold(300), "clicked #Up") << "a press that slid off the button no longer counts";
}

TEST_F(ButtonTest, PlaysItsSoundUnlessAScriptTakesTheClick)
{
    auto output = make<ManualSoundOutput>();
    SoundOutput::install(output);
    auto sound = exported<RaraPakSoundDefinition>("Tick");
    sound->binaryDefinitionId = writer.addBytes(make<Bytes>("mp3"));
    writer.add(sound);
    clip = show("Button");
    pak->getSoundByLinkage("Tick")->loadFromBytes(true);
    // The property names the sound by its linkage and is set before the button is created.
    clip->putClientProperty("clickSound", "Tick");
    use(make<SmartButton>(clip));
    EXPECT_EQ(tap(), "clicked #Up");
    EXPECT_EQ(output->channels->size(), 1);

    ScriptingUtils::subscribeOnce("SmartButton.clicked", {self, [this](Value point) {
                                                              auto joinPoint = point.as<AspectJoinPoint>();
                                                              EXPECT_EQ(joinPoint->data(), Value(button));
                                                              // Halting keeps the click from the listeners. The
                                                              // sound is played all the same, so there are two
                                                              // channels afterwards.
                                                              joinPoint->setHaltExecution(true);
                                                          }});
    EXPECT_EQ(tap(), "#Up");
    EXPECT_EQ(output->channels->size(), 2);
    // Script hooks are registered through static calls, so they are cleared before the next test.
    ScriptingUtils::restart();
}

TEST_F(ButtonTest, IsClickedEvenIfItsArtAScriptAndAListenerFail)
{
    addLooks("Faulty", {"#Up", "#Down", "#Clicked"});
    for (int frame : {0, 1, 2})
        at("Faulty", frame, [this](Ref<RaraClip>) {
            // The commands also run while the button is being created. They must not fail until it
            // exists, as the test is about clicks and not about the constructor.
            if (button)
                throw Error("a command's");
        });
    use(make<SmartButton>(show("Faulty")));
    button->clickedWithButton()->add(self, [] { throw Error("a listener's"); });
    // Art, listener and script each throw during the same click. The remaining listener must still
    // be notified, and the clip must still reach its last look.
    ScriptingUtils::subscribe("SmartButton.clicked", {self, [] { throw Error("a script's"); }});
    touch(TouchPhase::Began);
    EXPECT_EQ(touch(TouchPhase::Ended), "clicked #Clicked");
    ScriptingUtils::restart();
}

TEST_F(ButtonTest, IsFoundByItsNameAndWaitedFor)
{
    int inner = addLooks("Inner", {"#Up", "#Down"});
    add("Panel", {called("go", placeObject(0, inner)), showFrame()});
    auto panel = show("Panel");
    // The first search creates the button for the clip, and the second finds the same one.
    use(panel->fishSmartButton("go"));
    EXPECT_EQ(panel->fishSmartButton("go"), button);
    // Waiting for a missing button ends at once, so that a sequence of tasks can't get stuck. The
    // task for "go" stays pending until the tap below.
    for (const char* name : {"go", "missing"}) {
        auto task = GuiUtils::fishButtonAndWait(panel, name);
        task->getCompleteSignal()->add(self, [this] { log += "ended "; });
        task->execute();
        EXPECT_EQ(written(), button->name() == name ? "" : "ended ");
    }
    EXPECT_EQ(tap(), "clicked ended #Up");
    // The task waited for one click, and a second one doesn't end it again.
    EXPECT_EQ(tap(), "clicked #Up");
}

TEST_F(ButtonTest, SeveralButtonsCanBeDisabledAndRestored)
{
    auto list = make<Container>(), row = make<Container>();
    stage->addChild(list);
    list->addChild(row);
    std::vector<Ref<SmartButton>> buttons;
    for (int i = 0; i < 4; ++i) {
        buttons.push_back(make<SmartButton>(show("Button")));
        // The last button is inside of the one before it.
        (i < 3 ? row : Ref<Container>(buttons[2]->raraClip()))->addChild(buttons[size_t(i)]->raraClip());
    }
    // One digit per button, in the order they were created.
    auto responsive = [&] {
        std::string all;
        for (auto& button : buttons)
            all += button->responsive() ? "1" : "0";
        return all;
    };
    buttons[1]->setResponsive(false);
    buttons[3]->setButtonState(ButtonState::Down);
    // A missing button may be excluded, so callers needn't check for null.
    auto disabler = ButtonsDisabler::create(list)->excludeButton(buttons[0])->excludeButton(nullptr);
    disabler->makeButtonsUnresponsive();
    EXPECT_EQ(responsive(), "1000");
    EXPECT_EQ(buttons[3]->raraClip()->currentLabel(), "#Down");
    // With true the look is reset as well: the button that was held down goes back to #Up. The
    // second call finds every button unresponsive already, but must not take this for the state to
    // restore.
    disabler->makeButtonsUnresponsive(true);
    EXPECT_EQ(buttons[3]->raraClip()->currentLabel(), "#Up");
    buttons[2]->destroy();
    // Button 1 was unresponsive from the start and stays so, button 2 is destroyed, and button 3
    // responds again: "1001". The second call has nothing more to restore.
    disabler->destroy();
    disabler->destroy();
    EXPECT_EQ(responsive(), "1001");
}

// Tests how buttons are drawn. Each state leaves a different part of the button empty.
struct DrawnButton : WindowTest {};

TEST_F(DrawnButton, ShowsEachState)
{
    Platform::current = Platform::WINDOWS;
    PackageWriter writer;
    auto square = make<RectangleDefinition>();
    square->width = square->height = 40;
    int box = writer.add(square);
    ClipSteps looks;
    const char* labels[] = {"#Up", "#Over", "#Down", "#Disabled"};
    for (int i = 0; i < 4; ++i) {
        // The first state places the square and the later ones move it, so each state has it in a
        // different column, 50 pixels from the last.
        auto place = placeObject(1, i == 0 ? box : -1);
        place->matrix = Matrix{1, 0, 0, 1, i * 50., 0};
        for (Ref<IRaraPakSerializationObject> step : ClipSteps{place, frameLabel(labels[i]), showFrame()})
            looks.push_back(step);
    }
    writer.add(clipOf(looks, "Lamp"));
    auto pak = readWhole(writer);
    pak->setMediaState(RaraPakMediaState::InRAM);
    auto button = make<SmartButton>(pak->createRaraClipInstance("Lamp"));
    root->addChild(button->displayObject());
    // Compares the middle of each column with a pixel of the empty background. The one X tells
    // where the square is and so which state is drawn.
    auto shown = [&] {
        auto seen = picture();
        std::string lit;
        for (int i = 0; i < 4; ++i)
            lit += pixelAt(seen, i * 50 + 20, 20) == pixelAt(seen, 300, 200) ? "." : "X";
        return lit;
    };
    auto touch = [&](Constant<TouchPhase>& phase, double x) {
        stage->reportTouch(Stage::MOUSE, phase, {x, 20});
        stage->deliverInput();
        return shown();
    };
    EXPECT_EQ(shown(), "X...");
    EXPECT_EQ(touch(TouchPhase::Hover, 20), ".X..");
    // The square moves with the state, so the mouse has to follow it: #Over is drawn around 70,
    // and #Down around 120, where it is released.
    EXPECT_EQ(touch(TouchPhase::Began, 70), "..X.");
    EXPECT_EQ(touch(TouchPhase::Ended, 120), ".X..");
    button->setEnabled(false);
    EXPECT_EQ(shown(), "...X");
    // The platform is static and must not leak into other tests.
    Platform::current = nullptr;
}

TEST_F(ButtonTest, LeavesItsClipUsableIfItCannotBeCreated)
{
    addLooks("Spoiled", {"#Up", "#Over", "#Down"}, {called("buttonHitArea", placeObject(1, square(50)))});
    auto spoiled = show("Spoiled");
    // The constructor fails after the clip has been prepared, so the clip may or may not still
    // refer to a button. Both are accepted below.
    turn([&] { EXPECT_THROW(SmartButton::fromClip(spoiled), Error); });
    // If the clip has kept the button, the button must still work.
    if (auto half = SmartButton::getSmartButton(spoiled)) {
        EXPECT_EQ(half->raraClip(), spoiled);
        half->destroy();
    }
    // A touch on the clip must not reach anything left over from the failed button.
    stage->reportTouch(1, TouchPhase::Began, {50, 50});
    stage->deliverInput();
    EXPECT_FALSE(SmartButton::getSmartButton(spoiled));
}
