/*
 * Checks tasks that play a clip to a label, jump to one, or move a clip between two objects. The
 * clips are built in code, with nothing but frames and labels, and stand on a stage that a manual
 * clock takes from frame to frame. Tasks end when the clip dispatches an event, which a test sends
 * itself or leaves to a frame script. The log shows the order in which a task runs its additional
 * function and completes.
 */
#include "common/tasks/ClipEventTask.h"
#include "common/tasks/ClipGotoTask.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/ObjectMovingTask.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Stage.h"
#include "platform/loop/Loop.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"
#include "tests/Test.h"

struct ClipTasks : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<Stage> stage = make<Stage>();
    Ref<RaraPak> pak = make<RaraPak>();
    std::string log;

    void SetUp() override
    {
        Loop::the().setFrameRate(48);
        // The stage enters a frame only when the loop does, so clips move by exactly the frames
        // that a test advances.
        Loop::the().add(Loop::Frame, {stage, &Stage::enterFrame});
        pak->setMediaState(RaraPakMediaState::InRAM);
    }
    // Adds a clip to the stage. The clip is stopped at its first frame.
    Ref<RaraClip> clip(int frames, std::initializer_list<std::pair<const char*, int>> labels)
    {
        auto definition = make<RaraClipDefinition>();
        definition->frames = make<List<Ref<RaraClipFrame>>>();
        definition->frameLabels = make<Map<Text, int>>();
        for (int i = 0; i < frames; ++i) {
            auto frame = make<RaraClipFrame>();
            frame->layers = make<List<Ref<DepthState>>>();
            frame->instanceIds = make<List<int>>();
            frame->labels = make<List<Text>>();
            frame->frameNumber = i;
            definition->frames->push(frame);
        }
        // A label is kept twice, in the definition for looking up its frame and in the frame
        // itself. Frames count from 0, so a label must lie below the number of frames.
        for (auto [label, frame] : labels) {
            definition->frameLabels->set(label, frame);
            definition->frames[frame]->labels->push(label);
        }
        auto clip = make<RaraClip>();
        clip->constructRaraClip(pak, definition, true);
        clip->stop();
        stage->addChild(clip);
        return clip;
    }
    template <class T> Ref<T> executed(Ref<T> task)
    {
        // The listener is added before the task runs, because some tasks complete within
        // execute().
        task->getCompleteSignal()->add(stage, [this] { log += "complete "; });
        task->setAdditionalFunction({stage, [this] { log += "also "; }});
        task->execute();
        return task;
    }
    std::string written() { return std::exchange(log, ""); }
};

TEST_F(ClipTasks, PlayAClipUntilItTellsOfItsEnd)
{
    auto button = clip(10, {{"#Win", 2}, {"#Win_End", 5}, {"#Stop", 7}});
    // The clip has no such label, so the task completes at once and leaves the clip stopped.
    executed(make<ClipPlayTask>(button, "#Nothing"));
    EXPECT_EQ(written(), "also complete ");
    EXPECT_FALSE(button->isPlaying());

    executed(make<ClipPlayTask>(button, "#Win"));
    EXPECT_EQ(button->currentFrame(), 2);
    clock->advanceFrames(2);
    EXPECT_EQ(button->currentFrame(), 4);
    // Frame 4 lies between #Win at 2 and #Win_End at 5, so this task completes without moving the
    // clip. The task before it is still waiting for its event.
    executed(make<ClipPlayOnceTask>(button, "#Win"));
    EXPECT_EQ(written(), "also complete ") << "it shows that segment already";
    EXPECT_EQ(button->currentFrame(), 4);
    // The first event ends the waiting task. The second finds nobody listening, so completion is
    // written once.
    button->dispatchEventWith("complete");
    button->dispatchEventWith("complete");
    EXPECT_EQ(written(), "also complete ");
    EXPECT_TRUE(button->isPlaying());

    // A cancelled task no longer hears its event, which is why nothing is written. Its third
    // argument decides whether the clip is left stopped.
    for (bool stops : {false, true}) {
        executed(make<ClipPlayTask>(button, nullptr, stops, "landed"))->cancel();
        button->dispatchEventWith("landed");
        EXPECT_EQ(button->isPlaying(), !stops);
    }
    EXPECT_THROW(executed(make<ClipPlayOnceTask>(button, "#Stop")), Error) << "its end is not marked";
    EXPECT_EQ(written(), "");

    // The frame with the label may also be the last one.
    button->addFrameScript(7, {button, [&] { button->dispatchEventWith("complete"); }});
    // The script on frame 7 sends its event as soon as the clip arrives, so the task has to listen
    // before it goes there.
    executed(make<ClipPlayTask>(button, "#Stop"));
    EXPECT_EQ(written(), "also complete ");
    executed(make<ClipGotoTask>(button, "#Win"));
    EXPECT_EQ(written(), "also complete ");
    EXPECT_EQ(button->currentFrame(), 2);
    EXPECT_FALSE(button->isPlaying());
}

TEST_F(ClipTasks, FlyAClipFromOneObjectToAnother)
{
    // Runs once with a #Show label and once without. With it the clip appears at frame 5 and
    // starts to travel at #Move, frame 10; without it the travel starts at once.
    for (bool appears : {false, true}) {
        auto coin =
            clip(40, {{"#Init", 0}, {"#Move", 10}, {"#Hide", 33}, {"#Hidden", 34}, {appears ? "#Show" : "#Else", 5}});
        auto source = make<Container>(), target = make<Container>(), layer = make<Container>();
        for (auto& object : {source, target, layer})
            stage->addChild(object);
        // Positions are converted to the layer, which is itself at 20: the flight goes from 100 -
        // 20 = 80 to 340 - 20 = 320.
        source->setX(100);
        target->setX(340);
        layer->setX(20);
        coin->addFrameScript(33, {coin, [&] { coin->dispatchEventWith("complete"); }});

        auto task = make<ObjectMovingTask>(coin, source, target, layer);
        task->getCompleteSignal()->add(stage, [this] { log += "complete "; });
        task->execute();
        EXPECT_EQ(coin->parent(), layer);
        EXPECT_EQ(coin->x(), 80);
        if (appears) {
            clock->advanceFrames(5);
            EXPECT_EQ(coin->x(), 80) << "it waits until it travels";
        }
        // The flight lasts from frame 10 to #Hide at 33, so 12 of 23 frames bring the clip near
        // the middle, 200. The 11 after that reach frame 33, whose script completes the task.
        clock->advanceFrames(12);
        EXPECT_NEAR(coin->x(), 200, 15);
        clock->advanceFrames(11);
        EXPECT_EQ(written(), "complete ");
        EXPECT_NEAR(coin->x(), 320, 25);
        EXPECT_TRUE(coin->parent());
        // The clip stays on the layer while it hides. Once it is past #Hidden at 34 it is taken
        // off, and the task lets go of it.
        clock->advanceFrames(2);
        EXPECT_FALSE(coin->parent());
        EXPECT_FALSE(task->clip());
    }
}
