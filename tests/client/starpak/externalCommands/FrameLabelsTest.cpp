/*
 * Checks how the labels of frames turn into commands, and what clips do when they play such
 * frames. The first tests hand single labels to the injection manager and compare the names of the
 * resulting commands. The others describe a small package as text, show its clips, and then step
 * the stage frame by frame or send signals, clicks and aspects. Callbacks add words to the log,
 * and written() yields what was added since it was last asked, so the order of words proves the
 * order of events. Aspects, signals and listeners are shared by the whole program, so they are
 * registered before the clips that need them play.
 */
#include "tests/client/starpak/externalCommands/LabelFixture.h"

#include "OrvantaCommons.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ClipPlayTask.h"
#include "runtime/Turn.h"
#include "services/TimedFeatureStats.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/ITextField.h"
#include "tests/client/StartFixture.h"
#include "tests/platform/log/LineKeeper.h"

// Returns the commands that a frame label creates.
static std::string commandsOf(Text label, Ref<RaraClipDefinition> definition = make<RaraClipDefinition>())
{
    // The frame is new in each call, so the result holds the commands of this label alone. A
    // definition that the caller passes is kept, so several calls can gather their properties in
    // it.
    auto frame = make<RaraClipFrame>();
    RaraClipCommandInjectionManager::instance()->injectCommandByFrameLabel(definition, frame, label);
    std::string names;
    // The list of commands may be null, and then the result is an empty string, the same as for a
    // label that no command fits. Each name ends with a space, so two commands read like
    // "StopCommand DispatchEventCommand ".
    if (frame->commands)
        for (auto command : frame->commands)
            names += command.object()->classOf().simpleName().str() + " ";
    return names;
}

TEST_F(LabelTest, EachLabelIsTheFirstCommandThatItFits)
{
    // Several entries differ only by an ending, because that decides the command:
    // "@wait_for_signal" without a name falls through to WaitForCommand, "@show " with a space
    // gives a NoOpCommand while "@show" gives nothing, and "@SmartButton" is the other way round.
    for (auto [label, commands] : {
             // The type of the list is deduced from this entry alone, so it has to spell out
             // std::pair. The entries in plain braces are converted to it.
             std::pair{"@play", "PlayCommand "},
             {"@stop", "StopCommand "},
             {"@stop > door > #Closed", "GotoFrameCommand "},
             {"@playSound", "NoOpCommand "},
             {"@wait_for_signal bigWin", "WaitForSignalCommand "},
             {"@wait_for_signal", "WaitForCommand "},
             {"@wait_for_button close", "WaitForButton "},
             {"@wait_forever", "WaitForCommand "},
             {"@xWait=Lobby.Banner", "GlobalGotoCommand "},
             {"@event x=y", "DispatchEventCommand "},
             {"@Showcase", "ShowRaraClipCommand "},
             {"@show", ""},
             {"@show ", "NoOpCommand "},
             {"@hide door", "ShowHideCommand "},
             {"@hide_once", "HideRaraClipCommand "},
             {"@hide_all_behind_popup", "FullScreenPopupCommand "},
             {"@sdc", "StopCommand DispatchEventCommand "},
             {"@done", "RemoveAllCommand DispatchEventCommand "},
             {"@InitialText > coins > {!}", "TemplateTextCommand "},
             {"@AttachToComponent stage.bar", "NoOpCommand "},
             {"@BuddyAccessory hat", "SwitchByCommand "},
             {"@replace_content", ""},
             {"@replace_content ", "NoOpCommand "},
             {"@Init DailyBonusDays", "ViewInitRequestCommand "},
             {"@Init", ""},
             {"@SmartButton", "InitSmartButtonCommand2 "},
             {"@SmartButton ", ""},
             {"@VolumeMuteToggleButton", ""},
             {"@CoinsLauncherTarget", "NoOpCommand "},
             {"::Lobby.Banner::", ""},
             {"::Lobby", ""},
             {"#Open", ""},
             {"", ""},
         })
        EXPECT_EQ(commandsOf(label), commands) << label;
}

TEST_F(LabelTest, ValuesInBracketsAreClientProperties)
{
    // All labels share this definition, so "[a=2]" meets the value that "[a=1]" left behind and
    // replaces it.
    auto definition = make<RaraClipDefinition>();
    for (auto* label : {"[count=3]", "[ flag = true ]", "[id=0x10]", "[title=\"Hello = world\"]", "[empty=]", "[x]",
             "[a=1]", "[a=2]", "[name=Big Win]", "[quote=\"]"})
        commandsOf(label, definition);
    // Text values are put in quotes to make the type of each value visible: 16 is a number that
    // came from 0x10, while 'Big Win' is text.
    std::string properties;
    for (auto [key, value] : definition->properties)
        properties +=
            key.str() + ":" + (value.isText() ? "'" + value.toText().str() + "'" : value.toText().str()) + " ";
    // The label is split at its first equals sign, so the title keeps its second one. "[empty=]"
    // gives 0, "[x]" gives no property at all, and a single quotation mark stays text.
    EXPECT_EQ(properties, "count:3 flag:true id:16 title:'Hello = world' empty:0 a:2 name:'Big Win' quote:'\"' ");
}

TEST_F(LabelTest, ModulesAddPatternsInEveryRun)
{
    // Creates a callback that adds its word to the log, so the log shows which patterns fitted and
    // in which order.
    auto add = [this](std::string word) {
        return DynamicRaraClipCommandInjector::Callback(self, [this, word] { log += word + " "; });
    };
    auto addAll = [&] {
        auto patterns = DynamicRaraClipCommandInjector::instance();
        patterns->addStartsWith("@st", add("start"));
        patterns->addStartsAndEndsWith("@", "p", add("both"));
        patterns->addContains("to", add("inside"));
        // The inner callback runs after addAll has returned, so it captures its variables by
        // value. It adds a pattern for "@stop" while the search for "@stop" is still going on, and
        // "late" must not appear in the log.
        patterns->addStartsWith(
            "@st", {self, [patterns, add] { patterns->addPattern("@stop", nullptr, nullptr, add("late")); }});
    };
    addAll();
    EXPECT_EQ(commandsOf("@stop"), "StopCommand ");
    EXPECT_EQ(written(), "start both inside ") << "a pattern that is added during the search isn't used";
    // Upper and lower case differ: "@Stop" doesn't start with "@st", but it still starts with "@",
    // ends with "p" and contains "to".
    commandsOf("@Stop");
    EXPECT_EQ(written(), "both inside ");
    // The restart drops the injectors, so the next label creates no command. After they are
    // installed again, each word appears once, which shows that the patterns of the first run are
    // gone too.
    restart();
    EXPECT_EQ(commandsOf("@stop"), "");
    installCommands();
    addAll();
    EXPECT_EQ(commandsOf("@stop"), "StopCommand ");
    EXPECT_EQ(written(), "start both inside ");
}

TEST_F(LabelTest, TheCostOfLabelsCanBeMeasured)
{
    // Measuring is on while this static field is set. The clock moves only inside the aspect, by 5
    // for each call, which makes the sum predictable.
    ByOstrevo::stats = make<TimedFeatureStats>("labels");
    ScriptingUtils::registerAspect(
        "ByOstrevo.inject", {self, [this](Value point) {
                                 // The data of the join point is an array whose first element is
                                 // the label.
                                 clock->advance(5);
                                 log += point.as<AspectJoinPoint>()->data().to<Ref<Array>>()[0].toText().str() + " ";
                             }});
    for (auto* label : {"@play", "#Open", "[a=1]"})
        commandsOf(label);
    // Takes the statistics out and leaves null behind, so that labels of later tests aren't
    // measured.
    auto stats = std::exchange(ByOstrevo::stats, nullptr);
    EXPECT_EQ(written(), "@play [a=1] ");
    EXPECT_EQ(stats->count, 3);
    // Three labels are counted, but the aspect isn't called for "#Open", so the sum is 2 * 5 = 10.
    EXPECT_EQ(stats->sum, 10);
}

TEST_F(LabelTest, AScriptCanHaltACommand)
{
    RaraClipSharedSignal::getSignal("opened")->add(self, [this] { log += "opened "; });
    // This aspect is called before the command does its work, and the flag on the join point tells
    // the command not to go on.
    ScriptingUtils::registerAspect("ExternalOrvixCommand.invoke", {self, [this](Value point) {
                                                                       log += "halted ";
                                                                       point.as<AspectJoinPoint>()->setHaltExecution(
                                                                           true);
                                                                   }});
    ScriptingUtils::registerAspect("ExternalOrvixCommand.invoke.after", {self, [this] { log += "after "; }});
    describe("clip Screen as=Screen\n    frame \"@Init View\" \"@signal opened\"\n    frame\n");
    ViewInitRequestCommand::register_("View", {self, [this] { log += "view "; }});
    show("Screen");
    // Neither "view" nor "after" is in the log, so halting skips the registered function and the
    // second aspect. The other label of the same frame still sends its signal.
    EXPECT_EQ(written(), "halted opened ");
}

// ---- Waiting ----

static constexpr const char* kDoor = R"(
clip Door
    frame #Closed @stop
    frame #Open
    frame
    frame @sdc
)";

TEST_F(LabelTest, AClipWaitsForAnother)
{
    describe(std::string(kDoor) + R"(
clip Screen as=Screen
    frame
        place Door name=door
    frame "@wait_for > door > ${wanted}"
    frame @stop
)");
    // Each pair is the frame of the screen and the frame of the door. With "#Open" the screen
    // stays at frame 1 while the door plays from 1 to 3, where @sdc stops it. With "#Missing"
    // there is no such frame, so the door stays at 0 and the screen plays on at once.
    for (auto [wanted, frames] : {std::pair{"#Open", "0/0 1/1 1/2 1/3 2/3 "}, {"#Missing", "0/0 1/0 2/0 2/0 2/0 "}}) {
        auto screen = show("Screen");
        // The label in frame 1 contains ${wanted}, so the property has to be set before the clip
        // gets there. Frame 0 gives the time for that.
        screen->putClientProperty("wanted", wanted);
        for (int i = 0; i < 5; ++i) {
            log += std::to_string(screen->currentFrame()) + "/"
                + std::to_string(screen->getRaraClip("door")->currentFrame()) + " ";
            pass(1);
        }
        EXPECT_EQ(written(), frames) << wanted;
    }
}

TEST_F(LabelTest, ClipsWaitForSignalsAndButtons)
{
    describe(R"(
clip Button
    frame #Up
    frame #Over
    frame #Down
clip Screen as=Screen
    frame #Idle @stop
        place Button name=close
    frame #Signal "@wait_for_signal bigWin"
    frame #Won @stop
    frame #Button "@wait_for_button close"
    frame #Closed @stop
    frame #NoButton "@wait_for_button none"
    frame #Passed @stop
)");
    auto screen = show("Screen"), other = show("Screen");
    // Nobody waits yet, so this signal must have no effect later.
    tell("bigWin");
    for (auto& clip : {screen, other})
        clip->gotoAndStop("#Signal");
    pass(2);
    EXPECT_EQ(stateOf(screen), "1 stands") << "the clip misses a signal that comes before it waits";
    // The signal names one clip as its sender, yet both clips go on. They only start to play here,
    // and their frame changes with the next pass, from 1 to 2.
    tell("bigWin", other);
    EXPECT_EQ(stateOf(screen) + ", " + stateOf(other), "1 plays, 1 plays");
    pass(1);
    EXPECT_EQ(stateOf(screen), "2 stands");

    auto button = screen->fishSmartButton("close");
    button->clicked()->dispatch();
    // The clip is set to play, so it is the label that makes it stand at frame 3. The click before
    // this line came too early to count.
    screen->gotoAndPlay("#Button");
    pass(2);
    EXPECT_EQ(stateOf(screen), "3 stands");
    button->clicked()->dispatch();
    pass(1);
    EXPECT_EQ(stateOf(screen), "4 stands");

    screen->gotoAndPlay("#NoButton");
    EXPECT_EQ(stateOf(screen), "5 plays") << "without the button there is nothing to wait for";
}

// ---- Reacting to events ----

TEST_F(LabelTest, AClipCanReactToAnEventWithAFrame)
{
    GpuFonts::putFont("Title Bold", make<List<Text>>(std::vector<Text>{"Title"}), 0);
    describe(R"(
font title name=Title
text level text=1 font=title
clip Button
    frame #Up
    frame #Over
    frame #Down
clip Screen as=Screen
    frame "@listen_to signal win" "@listen_to aspect spin always" "@listen_to close always" "@listen_to level" @stop
        place Button name=close
        place level name=level
    frame #OnSignal_win @stop
    frame #OnAspect_spin @stop
    frame close_Clicked @stop
    frame level_7 @stop
    frame level_OtherText @stop
)");
    auto screen = show("Screen"), winner = show("Screen");
    auto button = screen->fishSmartButton("close");
    auto level = as<ITextField>(screen->getChildByName("level"));
    // Returns the frame to which an event leads. The clip goes back to frame 0 first, which also
    // runs the labels there again, so a result of 0 would mean that nothing reacted.
    auto after = [&](auto happens) {
        screen->gotoAndStopFrame(0);
        happens();
        return screen->currentFrame();
    };
    auto spin = [] { notifyAspect<"spin">(7); };
    auto win = [&] { tell("win", winner); };
    auto click = [&] { button->clicked()->dispatch(); };
    EXPECT_EQ(after(win), 1);
    // The clip that sent the signal is left in a property, where other commands can find it.
    EXPECT_EQ(screen->getClientProperty("$_sourceClip"), Value(winner));
    // Frame 0 is entered again for each event. The counts below would grow with each round if its
    // labels added a new listener every time.
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(after(spin), 2);
        EXPECT_EQ(after(click), 3);
        // A text with a frame of its own leads there, "7" to level_7. Other texts, like "8", lead
        // to level_OtherText.
        EXPECT_EQ(after([&] { level->setText("7"); }), 4);
        EXPECT_EQ(after([&] { level->setText("8"); }), 5);
    }
    EXPECT_EQ(screen->getClientProperty("$AspectJoinPoint").as<AspectJoinPoint>()->data(), Value(7));
    EXPECT_EQ(ScriptingUtils::getAspectSignal("spin")->listenerCount(), 2) << "one for each clip";
    EXPECT_EQ(button->clicked()->listenerCount(), 1);

    screen->stop();
    // The listener for "win" has been waiting since the last visit to frame 0. The first win uses
    // it up, and leaves the clip at frame 1. The second comes while the clip is at frame 2 and
    // finds no listener, so the clip stays there.
    screen->gotoAndStopFrame(1);
    win();
    screen->gotoAndStopFrame(2);
    win();
    EXPECT_EQ(screen->currentFrame(), 2) << "without 'always' only the first time";
}

TEST_F(LabelTest, AListeningClipCanBeFreed)
{
    describe(
        "clip Screen as=Screen\n    frame \"@listen_to signal win always\" @stop\n    frame #OnSignal_win @stop\n");
    // A weak reference doesn't keep the clip alive, so it shows whether the signal does, even with
    // "always".
    Weak<RaraClip> screen;
    turn([&] { screen = show("Screen"); });
    turn([&] { stage->removeChildren(); });
    EXPECT_FALSE(screen.get());
    tell("win");
    EXPECT_EQ(RaraClipSharedSignal::getSignal("win")->listenerCount(), 0);
}

// ---- Clips that code controls ----

TEST_F(LabelTest, CodeIsAskedOnceToControlAClip)
{
    describe(R"(
clip Screen as=Screen
    frame "@Init CurrencyView coins 5 big red" "@TimeProgressiveJackpot=grand" "@TimeProgressiveJackpot= mini"
    frame
)");
    // Hides the tell() of the fixture in this test. It reads three arguments, so "red", the fourth
    // in the label, doesn't appear in the log.
    auto tell = [this](Ref<RaraClip> clip) {
        for (auto* key : {ViewInitRequestCommand::ARG_0, ViewInitRequestCommand::ARG_1, ViewInitRequestCommand::ARG_2})
            log += clip->getClientProperty(key).toText().str() + " ";
    };
    // The function is kept in a variable because unRegister() needs the same one that was
    // registered.
    Function<void(Ref<RaraClip>)> view(self, tell);
    ViewInitRequestCommand::register_("CurrencyView", view);
    ViewInitRequestCommand::register_("TimeProgressiveJackpot",
        {self, [this](Ref<RaraClip> clip) { log += clip->getClientProperty("programName").toText().str() + " "; }});
    show("Screen");
    // Four more frames take the clip past its two frames, but each label still asks only once.
    // Both jackpot labels use the property "programName", and each call sees its own value,
    // without the space before "mini".
    pass(4);
    EXPECT_EQ(written(), "coins 5 big grand mini ");
    ViewInitRequestCommand::unRegister("CurrencyView", view);
    show("Screen");
    EXPECT_EQ(written(), "grand mini ");
}

// ---- Global frames ----

TEST_F(LabelTest, ClipsFindAFrameWhereverItIs)
{
    CommonSignals::notifyError->add(self, [this](Text text) { log += text.str(); });
    describe(R"(
clip Banner as=Banner
    frame #Idle @stop
    frame ::Lobby.Banner::
    frame
    frame @complete @stop
clip Screen as=Screen
    frame #Idle @stop
    frame #Play "@xPlay=Lobby.Banner" @stop
    frame #Stop "@xStop= ::Lobby.Banner:: " @stop
    frame #Wait "@xWait=Lobby.Banner"
    frame #Waited @stop
clip Wrong
    frame ::Banner::
)");
    // The global label of the clip "Wrong" is reported as soon as the package is read, although
    // that clip is never shown.
    EXPECT_EQ(written(), "Global Frame Label '::Banner::' must contain at least one '.' or '_'");
    auto screen = show("Screen");
    // The banner is added to a container first, which is then added to the stage.
    auto banner = pak->createRaraClipInstance("Banner");
    auto holder = make<Container>();
    // Both clips go back to #Idle first, so the state of the banner can only come from the label
    // that is asked.
    auto ask = [&](Text label) {
        banner->gotoAndStop("#Idle");
        screen->gotoAndStop("#Idle");
        screen->gotoAndStop(label);
        return stateOf(banner);
    };
    EXPECT_EQ(ask("#Play"), "0 stands") << "it is not on the stage";
    holder->addChild(banner);
    stage->addChild(holder);
    EXPECT_EQ(ask("#Play"), "1 plays");
    EXPECT_EQ(ask("#Stop"), "1 stands");
    EXPECT_EQ(ask("#Wait"), "1 plays");
    EXPECT_EQ(stateOf(screen), "3 stands");
    // Three frames are enough for the banner to play from 1 to its @complete at 3, and for the
    // screen to go on from 3 to 4.
    pass(3);
    EXPECT_EQ(stateOf(screen), "4 stands") << "the banner has played to its end";

    // With two banners on the stage the name is ambiguous and neither is played. Once the second
    // is removed, the first is found again.
    auto second = show("Banner");
    EXPECT_EQ(ask("#Play"), "0 stands") << "there are two";
    second->removeFromParent();
    EXPECT_EQ(ask("#Play"), "1 plays");
}

TEST_F(LabelTest, AClosedPopupDoesNotPlayOnAfterTheClipThatItWaitedFor)
{
    describe(R"(
clip Banner as=Banner
    frame #Idle @stop
    frame ::Lobby.Banner::
    frame @complete @stop
clip Popup as=Popup
    frame @stop
    frame #Wait "@xWait=Lobby.Banner"
    frame @stop
    frame #Closed @stop
    frame @stop
)");
    show("Banner");
    auto popup = show("Popup");
    popup->gotoAndStop("#Wait");
    // The popup leaves the waiting frame while the banner still plays. When the banner ends, it
    // must not set the popup playing, or the popup would go from 3 to 4.
    popup->gotoAndStop("#Closed");
    pass(3);
    EXPECT_EQ(stateOf(popup), "3 stands");
}

TEST_F(LabelTest, AClipPlaysOnIfACommandOfTheClipThatItWaitsForFails)
{
    // The failing "@stop > nobody > #Open" is part of the test, so its error is swallowed here.
    uncaughtErrors()->add(self, [](Error) {});
    describe(R"(
clip Banner as=Banner
    frame #Idle @stop
    frame ::Lobby.Banner:: "@stop > nobody > #Open"
    frame @complete @stop
clip Popup as=Popup
    frame @stop
        place Banner name=banner
    frame "@xWait=Lobby.Banner"
    frame @stop
    frame "@wait_for > banner > ::Lobby.Banner::"
    frame @stop
)");
    auto popup = show("Popup");
    // The first round goes through @xWait to frame 2, the second from there through @wait_for to
    // frame 4. Both wait for the banner frame whose own command fails.
    for (auto* end : {"2 stands", "4 stands"}) {
        popup->play();
        pass(4);
        EXPECT_EQ(stateOf(popup), end);
    }
    uncaughtErrors()->removeAll();
}

TEST_F(LabelTest, AClipThatComesLaterHasItsGlobalFrameToo)
{
    describe(R"(
clip Banner
    frame @stop
    frame ::Lobby.Banner:: @stop
clip Screen as=Screen
    frame
    frame
        place Banner name=banner
    frame @xPlay=Lobby.Banner @stop
)");
    auto screen = show("Screen");
    pass(2);
    // The banner is placed only in frame 1 of the screen, so it doesn't exist when the screen is
    // shown. Its global frame is found nevertheless from frame 2.
    EXPECT_EQ(screen->getRaraClip("banner")->currentFrame(), 1);
}

// ---- Mistakes ----

TEST_F(LabelTest, AWrongLabelHarmsNothingElse)
{
    // Keeps the lines of the log, because some mistakes are only logged, while others arrive as
    // uncaught errors and are gathered in the test's own log.
    auto lines = make<LineKeeper>();
    uncaughtErrors()->add(self, [this](Error error) { log += error.message().str(); });
    LogSetup::replace(LogLevel::Error, {lines});
    describe(std::string(kDoor) + R"(
clip Wrong
    frame "@wait_for > nobody.there > #Open" @stop
        place Door name=door
    frame "@stop > nobody > #Open"
    frame
clip Screen as=Screen
    frame
        place Wrong name=wrong
        place Door name=door
    frame "@wait_for > this > #Open" "@play > door > #Open"
    frame @stop
)");
    auto screen = show("Screen");
    // Both children must exist although a label of the first one failed. The test ends here
    // otherwise, because the lines below use them.
    ASSERT_EQ(screen->numChildren(), 2);
    EXPECT_NE(written().find("Path   : nobody, there"), std::string::npos);
    pass(3);
    EXPECT_EQ(stateOf(screen), "2 stands");
    EXPECT_EQ(screen->getRaraClip("wrong")->getRaraClip("door")->currentFrame(), 0);
    // The refused @wait_for doesn't keep the second label of the same frame from playing the door.
    EXPECT_GT(screen->getRaraClip("door")->currentFrame(), 0);
    EXPECT_NE(written().find("RaraClip not found : nobody"), std::string::npos);
    EXPECT_NE(lines->lines.find("@wait_for cannot run on same clip"), std::string::npos);
    LogSetup::replace(LogLevel::Off, {});
    uncaughtErrors()->removeAll();
}

// If the end of an animation weren't announced, other code would wait for it forever.
TEST_F(LabelTest, AnAnimationReportsItsEndEvenIfScriptsFail)
{
    uncaughtErrors()->add(self, [](Error) {});
    auto fail = [this] {
        log += "failed ";
        throw Error("no luck");
    };
    for (auto* hook : {"ByOstrevo.inject", "ExternalOrvixCommand.invoke", "ExternalOrvixCommand.invoke.after"})
        ScriptingUtils::registerAspect(hook, {self, fail});
    DynamicRaraClipCommandInjector::instance()->addStartsWith("@done", {self, fail});
    describe("clip Screen as=Screen\n    frame @stop\n    frame #Show\n    frame \"@signal shown\" @done\n");
    // Three of the four labels call the aspect, "#Show" doesn't, and the pattern for "@done" fails
    // as well: 3 + 1 = 4.
    EXPECT_EQ(written(), "failed failed failed failed ");

    auto screen = show("Screen");
    RaraClipSharedSignal::getSignal("shown")->add(self, fail);
    // Added after the failing listener, to show that a failure doesn't keep the signal from those
    // behind it.
    RaraClipSharedSignal::getSignal("shown")->add(self, [this] { log += "shown "; });
    screen->addEventListener("complete", {self, fail});
    auto task = make<ClipPlayTask>(screen, "#Show");
    task->getCompleteSignal()->addOnce(self, [this] { log += "complete "; });
    task->execute();
    pass(1);
    // However many callbacks fail on the way, the task still reports its end, and does so last.
    EXPECT_EQ(written(), "failed shown failed failed failed complete ");
    uncaughtErrors()->removeAll();
}

TEST_F(StartTest, FrameLabelsAreCommandsInEveryRun)
{
    start();
    // The second round follows the restart that the first one requests, so the labels work there
    // only if the application registers its commands again.
    for (int run = 0; run < 2; ++run) {
        // The comma operator moves the clock by 20 before each check, since the start needs time
        // to pass.
        ASSERT_TRUE(waitUntil([&] { return clock->advance(20), OrvantaCommons::mainApplicationContext != nullptr; }));
        write("art/package.txt", R"(clip Screen as=Screen
    frame "@wait_for_signal go"
    frame "@Init Screen" @stop
)");
        auto pak = RaraPak::readPak(describePackage(path + "/art").write(), PakReadLevel::Full);
        pak->init();
        pak->setMediaState(RaraPakMediaState::InRAM);
        int taken = 0;
        ViewInitRequestCommand::register_("Screen", {application, [&] { ++taken; }});
        turn([&] {
            auto screen = pak->createRaraClipInstance("Screen");
            window->gpu->addChild(screen);
            window->gpu->enterFrame();
            // A frame has passed, but the clip still waits for the signal. Only after "go" does it
            // reach frame 1, whose label calls the registered function.
            EXPECT_EQ(screen->currentFrame(), 0);
            RaraClipSharedSignal::dispatch("go", nullptr);
            window->gpu->enterFrame();
        });
        EXPECT_EQ(taken, 1);
        turn([] { ApplicationRestartHelper::requestRestart("test"); });
    }
}
