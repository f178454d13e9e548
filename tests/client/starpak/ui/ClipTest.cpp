/*
 * Checks how a clip moves through its timeline: which frame it reaches, which children it builds,
 * keeps or removes, and in what order its signals, commands and scripts run. A test writes a
 * timeline into the package, shows the clip, then lets stage frames pass or sends it to a frame,
 * and compares frame indexes, child names and the log. Commands are attached to the definition, so
 * they also act on clips that are already shown. Several tests let a command or listener change a
 * clip while a frame change is still under way, which is where the order of steps matters most.
 */
#include "tests/client/starpak/ui/ClipFixture.h"

#include "common/tasks/ClipPlayTask.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/ui/RaraClipCommandInvoker.h"

TEST_F(ClipTest, GoesToTheRequestedFrame)
{
    // A label belongs to the frame closed by the next showFrame(). Counted from 0, #Idle is on
    // frame 0, #Win and loud on 2, #Win_End on 4, and the last frame is 5.
    add("Clip",
        {frameLabel("#Idle"), showFrame(), showFrame(), frameLabel("#Win"), frameLabel("loud"), showFrame(),
            showFrame(), frameLabel("#Win_End"), showFrame(), showFrame()});
    auto clip = show("Clip");
    // The rows share one clip, and each starts where the one before it ended. For example, "back"
    // goes to 4 and then to 3, which lies between #Win and #Win_End, so playing #Win once is
    // refused. The last row first steps to 5, past the end label, and is then sent to 2.
    struct {
        const char* what;
        void (*go)(RaraClip&);
        int frame;
        bool plays;
    } cases[] = {
        {"a new clip plays", [](RaraClip&) {}, 0, true},
        {"beyond the end is the last frame", [](RaraClip& clip) { clip.gotoAndStopFrame(1000); }, 5, false},
        {"after the last frame comes none", [](RaraClip& clip) { clip.nextFrame(); }, 5, false},
        {"before the first is the first", [](RaraClip& clip) { clip.gotoAndPlayFrame(-5); }, 0, true},
        {"a missing label changes nothing", [](RaraClip& clip) { clip.gotoAndStop("#Lost"); }, 0, true},
        {"a label", [](RaraClip& clip) { clip.gotoAndStop("#Win"); }, 2, false},
        {"the label it shows already", [](RaraClip& clip) { clip.gotoAndPlay("#Win"); }, 2, true},
        {"the default", [](RaraClip& clip) { EXPECT_FALSE(clip.gotoAndStopIfExists("#Lost", "#Idle")); }, 0, false},
        {"back", [](RaraClip& clip) { (clip.gotoFrame("#Win_End"), clip.prevFrame()); }, 3, false},
        {"once, while it does already", [](RaraClip& clip) { EXPECT_FALSE(clip.gotoAndPlayOnce("#Win")); }, 3, false},
        {"once, from elsewhere",
            [](RaraClip& clip) { (clip.nextFrame(), clip.nextFrame(), clip.gotoAndPlayOnce("#Win")); }, 2, true},
    };
    for (auto& [what, go, frame, plays] : cases) {
        go(*clip);
        EXPECT_EQ(clip->currentFrame(), frame) << what;
        EXPECT_EQ(clip->isPlaying(), plays) << what;
    }
    // Playing once needs a matching label that ends in "_End", and there is no #Idle_End.
    EXPECT_THROW(clip->gotoAndPlayOnce("#Idle"), Error) << "it has no end";

    // Frame 3 has no label of its own, so the label of the frame is null, while the current label
    // is still the one passed last. #Win_End on frame 4 is not reached yet and is missing from the
    // current labels.
    clip->gotoFrameNumber(3);
    EXPECT_EQ(clip->currentLabel(), "#Win");
    EXPECT_EQ(clip->currentFrameLabel(), nullptr);
    EXPECT_EQ(clip->currentHashFrameLabel(), "#Win");
    EXPECT_EQ(clip->currentLabels()->toString(), "#Idle,#Win,loud");
    EXPECT_TRUE(clip->isAfterLabel("#Idle") && clip->isAfterLabel("loud") && !clip->isAfterLabel("#Win_End"));
    EXPECT_EQ(clip->getFrameDistance("#Idle", "#Win_End"), 4);
}

TEST_F(ClipTest, PlaysInALoopWhileItIsOnTheStage)
{
    add("Clip", emptyFrames(3));
    add("Still", emptyFrames(1));
    logs("Clip", 0, "first");
    logs("Still", 0, "still");
    auto clip = show("Clip");
    for (int frame : {1, 2, 0}) {
        stage->enterFrame();
        EXPECT_EQ(clip->currentFrame(), frame);
    }
    // Once for being shown and once for coming round to frame 0 again.
    EXPECT_EQ(written(), "first first ");

    stage->removeChild(clip);
    stage->enterFrame();
    EXPECT_EQ(clip->currentFrame(), 0);
    // Returning to the stage does not run the commands of frame 0 a second time: the log read at
    // the end of the test has no further "first".
    stage->addChild(clip);
    stage->enterFrame();
    EXPECT_EQ(clip->currentFrame(), 1) << "it plays on from where it was";
    stage->removeChild(clip);
    clip->stop();
    stage->addChild(clip);
    stage->enterFrame();
    EXPECT_EQ(clip->currentFrame(), 1) << "it was stopped meanwhile";
    stage->removeChild(clip);
    // Asked for while the clip is off the stage, this undoes the earlier stop as soon as the clip
    // is added again, so it moves from 1 to 2.
    clip->requestToPlayWhenAddedToStage();
    stage->addChild(clip);
    stage->enterFrame();
    EXPECT_EQ(clip->currentFrame(), 2);

    auto still = show("Still");
    still->play();
    EXPECT_FALSE(still->isPlaying()) << "it has one frame";
    EXPECT_EQ(written(), "still ");
}

TEST_F(ClipTest, TellsOfAChangeInOrder)
{
    int child = add("Child", emptyFrames(1));
    add("Clip", {showFrame(), placeObject(1, child), showFrame(), showFrame()});
    // The child's command runs while its parent is still building the new frame. The parent
    // therefore reports the old frame, 0, although the child belongs to frame 1.
    at("Child", 0, [this](Ref<RaraClip> child) {
        log += "child in " + std::to_string(as<RaraClip>(child->parent())->currentFrame()) + ", ";
    });
    logs("Clip", 1, "first");
    // This ends the remaining commands of the frame, so "never" is not logged. It does not reach
    // the caller, and the frame script still runs.
    at("Clip", 1, [](Ref<RaraClip>) { throw TerminateCodeExecutionRequest(); });
    logs("Clip", 1, "never");
    auto clip = show("Clip");
    clip->frameChanged()->add(self, [this, &clip] { log += "shows " + std::to_string(clip->currentFrame()) + ", "; });
    clip->addFrameScript(1, {self, [this] { log += "script "; }});
    clip->addFrameScript(2, {self, [this] { log += "other script "; }});
    // The counter is shared by all clips, so only its difference is compared.
    int changed = RaraClip::STATS()->framesChanged;
    clip->gotoAndStopFrame(1);
    EXPECT_EQ(written(), "child in 0, shows 1, first script ");
    EXPECT_EQ(RaraClip::STATS()->framesChanged, changed + 2) << "the clip's own frame, and that of its child";

    // The command moves the clip on from inside the change to frame 0. The inner call shows frame
    // 2 and runs its script, then the command goes on. The outer call then looks up the script by
    // the frame the clip is on now, which is 2, so "other script" appears twice.
    at("Clip", 0, [this](Ref<RaraClip> clip) {
        clip->gotoAndStopFrame(2);
        log += "goes on ";
    });
    clip->gotoAndStopFrame(0);
    EXPECT_EQ(written(), "shows 0, child in 0, shows 2, other script goes on other script ");
}

TEST_F(ClipTest, CanBeSentToAnotherFrameWhileItBuildsOne)
{
    int box = this->box(), sender = add("Sender", emptyFrames(1));
    add("Clip",
        {called("old", placeObject(1, box)), showFrame(), removeObject(1), called("a", placeObject(2, box)),
            called("sender", placeObject(3, sender)), called("b", placeObject(4, box)), showFrame(), removeObject(2),
            removeObject(4), called("c", placeObject(5, box)), showFrame()});
    // Captured by reference below, so a new value redirects the command that is already attached.
    int target = 2;
    at("Sender", 0, [&](Ref<RaraClip> sender) { as<RaraClip>(sender->parent())->gotoAndStopFrame(target); });
    logs("Clip", 1, "passed");
    logs("Clip", 2, "there");
    auto clip = show("Clip");
    // The sender is created halfway through frame 1 and sends the clip to 2. The commands of frame
    // 1 are skipped, so "passed" is not logged, and "b", if placed at all, must be gone at the
    // end.
    clip->gotoAndStopFrame(1);
    EXPECT_EQ(clip->currentFrame(), 2);
    EXPECT_EQ(namesOf(clip), "sender c ");
    EXPECT_EQ(written(), "there ");

    clip->gotoAndStopFrame(0);
    // A request for the frame that is already being built must not interrupt it: "b" is still
    // placed after the sender, and the commands run once.
    target = 1;
    clip->gotoAndStopFrame(1);
    EXPECT_EQ(namesOf(clip), "a sender b ") << "the clip was already going to this frame";
    EXPECT_EQ(written(), "passed ");

    clip->gotoAndStopFrame(0);
    target = 0;
    clip->gotoAndStopFrame(1);
    EXPECT_EQ(clip->currentFrame(), 0) << "it was sent back";
    EXPECT_EQ(namesOf(clip), "old ");
    target = 1;
    clip->gotoAndStopFrame(1);
    written();

    // The clip is emptied while it removes "a" on its way to frame 2. The outer change must then
    // give up instead of adding "c" to an empty clip. Frame -1 means that no frame is shown.
    clip->getChildByName("a")->addEventListener("removedFromStage", {self, [&] { clip->gotoEmpty(); }});
    clip->gotoAndStopFrame(2);
    EXPECT_EQ(clip->currentFrame(), -1);
    EXPECT_EQ(clip->numChildren(), 0);
    // Building from empty creates a new sender, whose command runs again. With 2 as its target it
    // asks for the frame already under way.
    target = 2;
    clip->gotoAndStopFrame(2);
    EXPECT_EQ(namesOf(clip), "sender c ") << "an emptied clip is built anew";
}

TEST_F(ClipTest, KeepsItsLayersInOrderWhenAReplacementSendsItElsewhere)
{
    int box = this->box(), sender = add("Sender", emptyFrames(1));
    add("Clip",
        {called("low", placeObject(1, box)), called("top", placeObject(3, box)), showFrame(), placeObject(1, sender),
            showFrame(), called("new", placeObject(4, box)), showFrame()});
    // The sender takes the place of "low" at depth 1 and inherits its name. Its command sends the
    // clip to frame 2 before the replacement is finished, yet the children must still end up by
    // depth: 1, 3, 4.
    at("Sender", 0, [](Ref<RaraClip> sender) { as<RaraClip>(sender->parent())->gotoAndStopFrame(2); });
    auto clip = show("Clip");
    clip->gotoAndStopFrame(1);
    EXPECT_EQ(namesOf(clip), "low top new ");
}

TEST_F(ClipTest, AnotherClipMayChangeWhileChildrenLeave)
{
    int box = this->box();
    add("Clip",
        {called("a", placeObject(1, box)), called("b", placeObject(2, box)), called("c", placeObject(3, box)),
            showFrame(), removeObject(1), removeObject(2), removeObject(3), called("d", placeObject(4, box)),
            showFrame()});
    auto clip = show("Clip"), other = show("Clip");
    // The other clip goes through a whole frame change while this one is still removing its
    // children. Working data of a removal must therefore not be shared between clips, or one of
    // them would keep or lose the wrong children.
    clip->getChildByName("a")->addEventListener("removedFromStage", {self, [&] { other->gotoAndStopFrame(1); }});
    clip->gotoAndStopFrame(1);
    EXPECT_EQ(namesOf(clip), "d ");
    EXPECT_EQ(namesOf(other), "d ");
}

TEST_F(ClipTest, KeepsItsChildrenFromFrameToFrame)
{
    int box = this->box(), other = this->box();
    // With -1 in place of a definition, the step changes the object that is already at depth 2
    // instead of creating one.
    auto moved = placeObject(2, -1);
    moved->matrix = Matrix{1, 0, 0, 1, 30, 0};
    add("Clip",
        {called("low", placeObject(1, box)), called("high", placeObject(5, box)), showFrame(), showFrame(),
            called("middle", placeObject(2, box)), showFrame(), moved, placeObject(5, other), showFrame()});
    auto clip = show("Clip");
    auto low = clip->getChildByName("low"), high = clip->getChildByName("high");
    // A position set by code lasts as long as the timeline gives no new one, but the alpha is set
    // again at each frame. Going back to frame 0 also keeps the same object, so its x is still 7
    // at the end.
    low->setX(7);
    low->setAlpha(0.5);
    clip->gotoAndStopFrame(1);
    EXPECT_EQ(low->x(), 7) << "the timeline has not moved it";
    EXPECT_EQ(low->alpha(), 1) << "the timeline holds the alpha of each frame";
    clip->gotoAndStopFrame(2);
    EXPECT_EQ(namesOf(clip), "low middle high ");
    clip->gotoAndStopFrame(3);
    EXPECT_EQ(clip->getChildByName("middle")->x(), 30);
    EXPECT_EQ(clip->getChildAt(0), low);
    // The step names no instance, so the new object takes over the name "high" from the one it
    // replaces.
    EXPECT_NE(clip->getChildAt(2), high) << "another definition is another object";
    EXPECT_EQ(namesOf(clip), "low middle high ");
    clip->gotoAndStopFrame(0);
    EXPECT_EQ(low->x(), 7);
}

TEST_F(ClipTest, MasksWhatLiesAboveUpToADepth)
{
    int box = this->box();
    auto mask = called("mask", placeObject(2, box));
    // The mask lies at depth 2 and reaches up to 4, so it covers the object at 3 but not those at
    // 1 and 5.
    mask->clipDepth = 4;
    add("Clip",
        {called("below", placeObject(1, box)), mask, called("masked", placeObject(3, box)),
            called("above", placeObject(5, box)), showFrame()});
    auto clip = show("Clip");
    auto shape = clip->getChildByName("mask");
    EXPECT_EQ(clip->getChildByName("masked")->mask(), shape);
    EXPECT_FALSE(clip->getChildByName("below")->mask() || clip->getChildByName("above")->mask());
    // The shape is hidden by its alpha, while its visible flag stays set.
    EXPECT_TRUE(shape->visible());
    EXPECT_EQ(shape->alpha(), 0);
}

TEST_F(ClipTest, StopsWhileItsPicturesAreNotThere)
{
    add("Clip", emptyFrames(3));
    auto clip = show("Clip");
    // The fixture marks the package as loaded when it reads it. Taking that back makes the clip
    // stop at the next frame instead of advancing.
    pak->setMediaState(RaraPakMediaState::AvailableToRAM);
    stage->enterFrame();
    EXPECT_EQ(clip->currentFrame(), 0);
    EXPECT_FALSE(clip->isPlaying());
}

TEST_F(ClipTest, KeepsItsAtlasWhenAnotherClipNeedsItNoLonger)
{
    writer.add(atlasOf("glow", {"image-1"}, writer.addBytes(make<Bytes>("png"))));
    // Both kinds of clip name the same atlas. A clip gives up its use of it on reaching frame 1 or
    // on leaving the stage.
    for (Text name : {"Glow", "Shine"}) {
        auto record = clipOf(emptyFrames(2), name);
        record->managedAtlas = make<ManagedAtlas>();
        record->managedAtlas->atlasName = "glow";
        record->managedAtlas->disposeFrameNumber = 1;
        record->managedAtlas->disposeOffStage = true;
        writer.add(record);
    }
    definition("Glow");
    RaraPakLibrary::registerLibrary(pak);
    auto atlas = pak->texturesAtlasDefinitions()->first();
    atlas->textureAtlasDatas[0]->setBitmapData(make<Bitmap>(8, 8));

    auto first = show("Glow"), second = show("Glow"), other = show("Shine");
    // Stopping the clips on frame 0 keeps them from reaching the frame that releases the atlas by
    // themselves.
    for (auto& clip : {first, second, other})
        clip->gotoAndStopFrame(0);
    first->removeFromParent();
    EXPECT_TRUE(atlas->isUploadedInGpu()) << "two others show it";
    second->gotoAndStopFrame(1);
    EXPECT_TRUE(atlas->isUploadedInGpu()) << "a clip of another kind shows it";
    // This was the last use: the first clip is off the stage and the second stands on frame 1.
    // When the first clip returns, still on frame 0, the atlas is uploaded again.
    other->removeFromParent();
    EXPECT_FALSE(atlas->isUploadedInGpu());
    stage->addChild(first);
    EXPECT_TRUE(atlas->isUploadedInGpu());
    // The library is global and this fixture has no TearDown(), so the test clears it itself.
    RaraPakLibrary::clearLibrary();
}

TEST_F(ClipTest, AFailingFrameAddsNoChildrenTwice)
{
    auto sound = make<BinaryDataDefinition>();
    int box = this->box();
    writer.add(sound);
    // The second object is binary data, which cannot be shown, so building frame 1 fails after the
    // box has been placed. The clip stays on frame 0 and keeps the box, and the next attempt must
    // find it there instead of adding another.
    add("Clip", {showFrame(), placeObject(1, box), placeObject(2, sound->definitionId()), showFrame()});
    auto clip = show("Clip");
    for (int i = 0; i < 3; ++i) {
        EXPECT_THROW(clip->gotoAndStopFrame(1), Error);
        EXPECT_EQ(clip->numChildren(), 1);
        EXPECT_EQ(clip->currentFrame(), 0);
    }
}

TEST_F(ClipTest, HoldsWhatArtAndCodePutOnIt)
{
    auto getter = make<OrvixGetterFunction>();
    getter->name = "sound";
    getter->value = "click";
    auto record = clipOf(emptyFrames(1), "Clip");
    record->getters = make<List<Ref<OrvixGetterFunction>>>(std::vector{getter});
    writer.add(record);
    auto clip = show("Clip");
    // A stored null counts as a value, so the default of 5 is used only for a name that is not
    // there.
    clip->putClientProperty("level", nullptr);
    EXPECT_TRUE(clip->getClientProperty("level", 5).isNull()) << "a stored null is found";
    EXPECT_EQ(clip->getClientProperty("other", 5), 5);
    // This property comes from the definition. Removing it affects this clip alone, as a second
    // clip from the same definition still has it.
    clip->removeClientProperty("sound");
    EXPECT_FALSE(clip->containsClientProperty("sound"));
    EXPECT_EQ(show("Clip")->getClientProperty("sound"), "click") << "each clip has its own";
}

TEST_F(ClipTest, ShowsTheFrameOfTheLanguage)
{
    auto record = clipOf(
        {frameLabel("#English"), showFrame(), frameLabel("#Other"), showFrame(), frameLabel("#German"), showFrame()},
        "Clip");
    record->isLocalized = true;
    writer.add(record);
    auto set = [](const char* language) {
        RaraPakLanguage::CURRENT_LANGUAGE = language;
        RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL = Text("#") + language;
    };
    set("German");
    // The language is set before the clip is shown, because the clip picks its frame at that
    // point. It then stays there although it has three frames. A language without a label, such as
    // Klingon, gets the frame #Other.
    auto clip = show("Clip");
    EXPECT_EQ(clip->currentFrame(), 2);
    EXPECT_FALSE(clip->isPlaying());
    set("Klingon");
    clip->localizationChanged();
    EXPECT_EQ(clip->currentFrame(), 1);
    set("English");
    clip->localizationChanged();
    EXPECT_EQ(clip->currentFrame(), 0);
}

TEST_F(ClipTest, TasksPlayItToTheEventThatEndsThem)
{
    add("Clip",
        {showFrame(), frameLabel("#Win"), showFrame(), showFrame(), frameLabel("#Win_End"), showFrame(), showFrame()});
    // #Win is on frame 1 and #Win_End on 3, where the clip itself sends the event that the tasks
    // wait for. A task started at #Win therefore completes two frames later.
    at("Clip", 3, [](Ref<RaraClip> clip) { clip->dispatchEventWith("complete"); });
    auto clip = show("Clip");
    clip->stop();
    auto run = [&](Ref<AbstractTask> task) {
        task->getCompleteSignal()->add(self, [this] { log += "complete "; });
        task->execute();
    };
    run(make<ClipPlayTask>(clip, "#Win"));
    stage->enterFrame();
    EXPECT_EQ(written(), "");
    stage->enterFrame();
    EXPECT_EQ(written(), "complete ");
    EXPECT_TRUE(clip->isPlaying()) << "it plays on";

    // The clip stands on #Win_End, so this task completes during execute(), without another frame.
    run(make<ClipPlayOnceTask>(clip, "#Win"));
    EXPECT_EQ(written(), "complete ") << "it is there already";
    // Moves the clip to frame 4, past the end label, so that the same kind of task now starts
    // again from #Win.
    stage->enterFrame();
    run(make<ClipPlayOnceTask>(clip, "#Win"));
    stage->enterFrame();
    EXPECT_EQ(written(), "");
    stage->enterFrame();
    EXPECT_EQ(written(), "complete ");

    run(make<ClipPlayTask>(clip, "#Lost"));
    EXPECT_EQ(written(), "complete ") << "there is nothing to wait for";
    auto task = make<ClipPlayTask>(clip, "#Win");
    run(task);
    // Cancelling a task also stops the clip that it set in motion.
    task->cancel();
    EXPECT_FALSE(clip->isPlaying());
}

TEST_F(ClipTest, IsFreedWhenNobodyRefersToIt)
{
    int child = add("Child", emptyFrames(2));
    add("Clip", {placeObject(1, child), showFrame(), removeObject(1), showFrame()});
    show("Clip");
    int before = 0;
    for (int i = 0; i < 20; ++i) {
        turn([&] { stage->enterFrame(); });
        // The first four frames let one-time objects come into being before the count is taken.
        // The clip has two frames, so after 4 and after 20 steps it is on frame 0 again, and both
        // counts include the child.
        if (i == 3)
            before = Lives::count();
    }
    EXPECT_EQ(Lives::count(), before) << "its child comes and goes";
}

TEST_F(ClipTest, ShowsAChildAfterItsPredecessorChangedTheFrame)
{
    int door = add("Door", emptyFrames(1)), room = add("Room", emptyFrames(1));
    add("House", {showFrame(), placeObject(1, door), showFrame(), placeObject(1, room), showFrame()});
    // The door sends the house on while it is itself being placed at depth 1. Frame 2 puts the
    // room at the same depth, so the door must be replaced and not left behind as a second child.
    at("Door", 0, [](Ref<RaraClip> clip) { as<RaraClip>(clip->parent())->gotoAndStopFrame(2); });
    auto house = show("House");
    house->gotoAndStopFrame(1);
    EXPECT_EQ(house->currentFrame(), 2);
    ASSERT_EQ(house->numChildren(), 1);
    EXPECT_EQ(house->getRaraClipAt(0)->definition()->linkageName(), "Room");
}
