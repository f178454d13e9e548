/*
 * Checks the helpers that play clips by label, show and hide them, and read settings from their
 * frame labels. Small timelines are built in code and moved on frame by frame with enterFrame(). A
 * clip tells of its end by dispatching "complete", which the tests also send by hand to see who
 * still listens. Callbacks write into a log that written() reads.
 */
#include "tests/client/common/gui/ScreenFixture.h"

#include "CommonApplicationInformation.h"
#include "common/gui/ClipPlayable.h"
#include "common/gui/ClipVisibilityTask.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/RaraClipTaggingHelper.h"

struct ClipHelpers : ScreenTest {
    // Creates a clip that dispatches "complete" in its third and in its last frame.
    Ref<RaraClip> popup()
    {
        // Frames count from 0: "#Hidden" is frame 0, "#Show" covers 1 and 2, "#Hide" covers 3 and
        // 4. One enterFrame() after a jump to "#Show" or "#Hide" thus reaches the frame that
        // reports the end.
        add("Popup",
            {frameLabel("#Hidden"), showFrame(), frameLabel("#Show"), showFrame(), showFrame(), frameLabel("#Hide"),
                showFrame(), showFrame()});
        for (int frame : {2, 4})
            at("Popup", frame, [](Ref<RaraClip> clip) { clip->dispatchEventWith("complete"); });
        auto popup = clip("popup", screen, "Popup");
        popup->gotoAndStop("#Hidden");
        return popup;
    }
    FunctionOrSignal logged(std::string word)
    {
        return {self, [this, word] { log += word + " "; }};
    }
    // Puts all the labels on a single frame, since one showFrame() follows them.
    Ref<RaraClip> labelled(std::initializer_list<Text> labels)
    {
        ClipSteps timeline;
        for (auto& label : labels)
            timeline.push_back(frameLabel(label));
        timeline.push_back(showFrame());
        add("Labelled", timeline);
        return clip("labelled", screen, "Labelled");
    }
};

TEST_F(ClipHelpers, WhoPlaysAClipIsToldWhenItIsDone)
{
    auto popup = this->popup();
    auto done = make<Signal<>>();
    done->add(self, [this] { log += "signal "; });

    ClipUtils::gotoAndPlay(popup, "#Show", logged("first"));
    // Playing the same label again doesn't displace the first callback. A signal that is passed in
    // serves as the task's own complete signal.
    EXPECT_EQ(ClipUtils::gotoAndPlay(popup, "#Show", done)->getCompleteSignal(), done);
    EXPECT_EQ(written(), "");
    stage->enterFrame();
    EXPECT_EQ(written(), "first signal ") << "both callbacks are notified of the same end";
    stage->enterFrame();
    stage->enterFrame();
    EXPECT_EQ(written(), "") << "they were told once";

    ClipUtils::gotoAndPlay(popup, "#Hide", logged("cancelled"))->cancel();
    EXPECT_FALSE(popup->isPlaying());
    // Nobody may hear this: the cancel has stopped the clip and removed the listener.
    popup->dispatchEventWith("complete");
    // A missing label or a missing clip counts as an animation that is over, so a caller isn't
    // left waiting.
    ClipUtils::gotoAndPlay(popup, "#Lost", logged("lacks"));
    ClipUtils::gotoAndPlay(nullptr, "#Lost", done);
    EXPECT_FALSE(ClipUtils::gotoAndPlayIfExists(popup, "#Lost", logged("default")));
    EXPECT_EQ(written(), "lacks signal default ") << "before the call returns";

    // The listener is called with the given arguments, 6 * 7 = 42, and is gone before the second
    // event.
    ClipUtils::registerOnce(
        popup, "x", FunctionOrSignal(self, [this](int a, int b) { log += std::to_string(a * b); }), {6, 7});
    popup->dispatchEventWith("x");
    popup->dispatchEventWith("x");
    EXPECT_EQ(written(), "42");
    EXPECT_THROW(Value("text").to<FunctionOrSignal>(), Error);
}

TEST_F(ClipHelpers, PopupsShowAndHideAsTheirArtDoesIt)
{
    auto popup = this->popup();
    popup->setVisible(false);
    ClipUtils::getVisibilityTask(popup, true, true)->execute();
    EXPECT_EQ(popup->currentFrame(), 1);
    EXPECT_TRUE(popup->visible());
    stage->enterFrame();

    auto hide = ClipUtils::getVisibilityTask(popup, false, true);
    // Reads the visibility at the moment of the signal, to show that the clip is hidden before
    // completion is told.
    hide->getCompleteSignal()->add(self, [&] { log += popup->visible() ? "visible" : "hidden"; });
    hide->execute();
    EXPECT_TRUE(popup->visible()) << "while it is going";
    stage->enterFrame();
    EXPECT_EQ(written(), "hidden");

    // Without an animation the task jumps to the "#Hidden" frame and leaves the visible flag
    // alone.
    make<ClipVisibilityTask>(popup, false, false, "", false)->execute();
    EXPECT_EQ(popup->currentFrame(), 0);
    EXPECT_TRUE(popup->visible()) << "the art hides it";
    // The clip has no labels beginning with "Panel", so the flag is all that can hide it.
    make<ClipVisibilityTask>(popup, false, true, "Panel")->execute();
    EXPECT_FALSE(popup->visible()) << "without such a label at once";

    EXPECT_NE(ClipUtils::getVisibilityTaskIfNeeded(popup, true, true), nullptr);
    // A task handed in is returned as it is, instead of a new one being made.
    EXPECT_EQ(ClipUtils::getVisibilityTaskIfNeeded(popup, true, true, hide), hide) << "it was asked for already";
    ClipUtils::gotoVisible(popup, false, false);
    EXPECT_FALSE(popup->visible());
    ClipUtils::createVisibilityTask(make<List<Ref<RaraClip>>>(std::vector{popup}), true, false)->execute();
    EXPECT_TRUE(popup->visible());
}

TEST_F(ClipHelpers, LabelsHoldValues)
{
    auto clip = labelled({"$int=0x1F", "$px=12px", "$real= 3.9 ", "$word=abc", "$none=", "$color=#FF0000",
        "$white=#FFFFFFFF", "$bare=FF0000", "$yes= true ", "$no=True", "$MobileOffsetX=5", "$list=a, ,b,"});
    // The defaults are "default", -5 and true. A missing label yields the default in every reader,
    // but a value that can't be read does so in the number reader alone: "abc" is -5 as a number,
    // yet 0 as an int or a color and false as a boolean.
    struct {
        const char *name, *text;
        double number;
        int whole, color;
        bool boolean;
    } cases[] = {
        {"$int", "0x1F", 0, 31, 31, false},
        {" $px ", "12px", 12, 12, 12, false},
        {"$real", "3.9", 3.9, 3, 3, false},
        {"$word", "abc", -5, 0, 0, false},
        {"$none", "", -5, 0, 0, false},
        {"$color", "#FF0000", -5, 0, 0xff0000, false},
        {"$white", "#FFFFFFFF", -5, 0, -1, false},
        {"$bare", "FF0000", -5, 0, 0, false},
        {"$yes", "true", -5, 0, 0, true},
        {"$no", "True", -5, 0, 0, false},
        {"$lost", "default", -5, -5, -5, true},
        {"${Platform}OffsetX", "5", 5, 5, 5, false},
    };
    for (auto& [name, text, number, whole, color, boolean] : cases) {
        EXPECT_EQ(ClipUtils::readLabelPropertyString(clip, name, "default"), text) << name;
        EXPECT_EQ(ClipUtils::readLabelPropertyNumber(clip, name, -5), number) << name;
        EXPECT_EQ(ClipUtils::readLabelPropertyInt(clip, name, -5), whole) << name;
        EXPECT_EQ(ClipUtils::readLabelPropertyColor(clip, name, -5), color) << name;
        EXPECT_EQ(ClipUtils::readLabelPropertyBoolean(clip, name, true), boolean) << name;
    }
    // Entries that are empty or blank are dropped: "a, ,b," has two left.
    EXPECT_EQ(ClipUtils::readLabelPropertyStrings(clip, "$list")->toString(), "a,b");
    auto unused = make<List<Text>>(std::vector<Text>{"a"});
    // The list passed in is not returned when the label is missing.
    EXPECT_TRUE(ClipUtils::readLabelPropertyStrings(clip, "$lost", unused)->isEmpty());
    EXPECT_EQ(ClipUtils::readLabelPropertyString(nullptr, "$int", "default"), "default");
    ClipUtils::addOffsetLocation(clip);
    EXPECT_EQ(clip->x(), 5);

    EXPECT_EQ(ClipUtils::getPropertyInt(clip, "px"), 12);
    EXPECT_FALSE(ClipUtils::getPropertyBoolean(clip, "no", true));
    // A property set on the clip wins over the label "$no=True", which was read as false just
    // before.
    clip->putClientProperty("no", 1);
    EXPECT_TRUE(ClipUtils::getPropertyBoolean(clip, "no"));
    EXPECT_EQ(ClipUtils::getPropertyString(clip, "no"), "1");
    EXPECT_EQ(ClipUtils::getPropertyNumber(clip, "lost", 0.5), 0.5);
}

TEST_F(ClipHelpers, LabelsAreFoundByTheirBeginning)
{
    add("Reel", {frameLabel("win1"), showFrame(), frameLabel("lose"), showFrame(), frameLabel("win2"), showFrame()});
    auto reel = clip("reel", screen, "Reel");
    EXPECT_EQ(ClipUtils::collectFrames(reel, "win")->toString(), "win1,win2");
    EXPECT_EQ(ClipUtils::indexOf(reel, "win"), 0);
    // The search begins at the given frame, so "win1" on frame 0 is passed over and "win2" on
    // frame 2 is found.
    EXPECT_EQ(ClipUtils::indexOf(reel, "win", 1), 2);
    EXPECT_EQ(ClipUtils::indexOf(reel, "lose", 2), -1);
    EXPECT_EQ(ClipUtils::findFrameNumber(reel, "win2"), 2);
    // Here the whole label has to match, and a missing one throws instead of giving -1.
    EXPECT_THROW(ClipUtils::findFrameNumber(reel, "win"), Error);
    ClipUtils::configure(reel, "win2", true);
    EXPECT_TRUE(reel->currentFrame() == 2 && !reel->isPlaying());
    // Without a label the clip stays on its frame, and just the playing state changes.
    ClipUtils::configure(reel, nullptr, false);
    EXPECT_TRUE(reel->currentFrame() == 2 && reel->isPlaying());
    ClipUtils::stopClipRecursively(screen);
    EXPECT_FALSE(reel->isPlaying());
}

TEST_F(ClipHelpers, LabelsScaleAClipForItsPlatformAndEdition)
{
    CommonApplicationInformation::applicationProgramName = "Fish";
    auto clip = labelled({"$WebScale=0.5", "$WebScale_fish=0", "$MobileScale=2", "$MobileScale_fish=3"});
    // The value for the edition goes before the general one, so 3 is taken and not 2. The label
    // holds the program name in lower case.
    EXPECT_EQ(ClipUtils::parseScaleByFrame(clip), 3);
    play(Platform::WINDOWS);
    ClipUtils::setScaleByFrame(clip);
    // Windows reads the "Web" labels. A scale of 0 is refused, and the general value of 0.5 takes
    // its place.
    EXPECT_EQ(clip->scaleY(), 0.5) << "the edition's value is invalid";
    EXPECT_EQ(ClipUtils::parseScaleByFrame(this->clip("plain", screen)), 1);
}

TEST_F(ClipHelpers, ATagStaysUntilTheClipLeavesTheStage)
{
    auto clip = this->clip("bonus", screen);
    auto isRunning = [&] { return RaraClipTaggingHelper::isRunningOrTagUntilRemovedFromStage(clip, "$_Bonus"); };
    // The first question sets the tag and the second finds it. The second round shows that leaving
    // the stage has cleared it, so that it can be set anew.
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_FALSE(isRunning());
        EXPECT_TRUE(isRunning());
        clip->removeFromParent();
        screen->addChild(clip);
    }
}

TEST_F(ClipHelpers, APlayableTellsOfEveryEnd)
{
    auto popup = this->popup();
    auto playable = make<ClipPlayable>(popup);
    // Two playables share one clip and must not disturb each other, whether by ending or by being
    // destroyed.
    auto second = PlayableUtils::determinePlayable(popup);
    playable->animationComplete()->add(self, [this] { log += "first "; });
    second->animationComplete()->add(self, [this] { log += "second "; });
    playable->removeOnComplete();
    playable->gotoAndPlay("#Show", "#Hide");
    stage->enterFrame();
    EXPECT_EQ(written(), "first second ");
    EXPECT_EQ(popup->parent(), nullptr);
    screen->addChild(popup);
    // A second destroy() has to be harmless, and the other playable keeps its listener.
    playable->destroy();
    playable->destroy();
    popup->dispatchEventWith("complete");
    EXPECT_EQ(written(), "second ");
    EXPECT_EQ(popup->parent(), screen) << "the clip is only removed the first time";
    auto third = PlayableUtils::determinePlayable(popup);
    // Destroys a playable in the middle of the event that it listens to as well. The dispatch has
    // to get through this.
    second->animationComplete()->add(self, [&] { third->destroy(); });
    popup->dispatchEventWith("complete");
    EXPECT_EQ(written(), "second ") << "the third was destroyed just now";
    // The screen offers nothing to play, which is answered with null.
    EXPECT_EQ(PlayableUtils::determinePlayable(screen), nullptr);
}
