/*
 * Writes small clips into a package, reads them back and checks the frames, labels and commands
 * that come of their steps. The tests go through compile, so a step passes the writer and the
 * reader before anything is checked. A step belongs to the frame that the next showFrame ends.
 * Injectors and language labels outlive a test, so the tests that set them also clear them.
 */
#include "tests/Test.h"
#include "tests/client/starpak/SamplePackage.h"

#include "common/ApplicationRestartSignal.h"
#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"
#include "starpak/definition/text/RaraPakLanguage.h"

// The rectangles get ids 1 and 2 and the clip gets 3, which are the numbers that the steps place.
static Ref<RaraClipDefinition> compile(ClipSteps timeline)
{
    PackageWriter writer;
    writer.add(make<RectangleDefinition>());
    writer.add(make<RectangleDefinition>());
    writer.add(clipOf(std::move(timeline), "Clip"));
    auto pak = readWhole(writer);
    return as<RaraClipDefinition>(pak->getLinkageItem("Clip"));
}

static std::vector<int> depthsOf(Ref<RaraClipFrame> frame)
{
    std::vector<int> depths;
    for (auto layer : frame->layers)
        depths.push_back(layer->depth);
    return depths;
}

TEST(ClipTimeline, FramesShowWhatStandsThereFromTheLowestUp)
{
    // Depth 5 is filled before depth 2, yet the layers come back as 2, 5. Nothing stands at depth
    // 9, and removing it must do no harm.
    auto clip = compile({showFrame(), placeObject(5, 1), placeObject(2, 2), showFrame(), showFrame(), removeObject(5),
        removeObject(9), showFrame()});
    auto frames = clip->frames;
    ASSERT_EQ(frames->size(), 4);
    EXPECT_EQ(depthsOf(frames[0]), std::vector<int>());
    EXPECT_EQ(depthsOf(frames[1]), (std::vector{2, 5}));
    EXPECT_EQ(frames[2]->layers, frames[1]->layers) << "a frame in which nothing moves shares the layers";
    EXPECT_EQ(depthsOf(frames[3]), std::vector{2});
    EXPECT_EQ(frames[3]->instanceIds->first(), frames[1]->instanceIds->first());
}

TEST(ClipTimeline, AChangeLeavesEarlierFramesAsTheyWere)
{
    auto placed = placeObject(1, 1);
    placed->instanceName = "icon";
    placed->alpha = 0.5;
    // With -1 instead of a definition, the step changes the object that already stands at depth 1.
    auto moved = placeObject(1, -1);
    moved->matrix = Matrix{1, 0, 0, 1, 30, 0};
    moved->instanceName = "other";
    // Definition 2 takes over an occupied depth. The object keeps its instance id and its alpha of
    // 0.5.
    auto replaced = placeObject(1, 2);
    auto clip = compile({placed, showFrame(), moved, showFrame(), replaced, showFrame(), removeObject(1),
        placeObject(1, 2), showFrame()});
    auto layer = [&](int frame) { return clip->frames[frame]->layers->first(); };
    EXPECT_EQ(layer(0)->matrix, Matrix());
    EXPECT_EQ(layer(1)->matrix.tx, 30);
    EXPECT_EQ(layer(1)->lastUpdateFrameMatrix, 1);
    EXPECT_EQ(layer(1)->instanceName, "icon") << "the object keeps its first name";
    EXPECT_EQ(layer(2)->alpha, 0.5);
    EXPECT_EQ(layer(2)->instanceId, layer(0)->instanceId);
    EXPECT_EQ(layer(2)->objectDefinition->definitionId(), 2);
    EXPECT_NE(layer(3)->instanceId, layer(0)->instanceId) << "removed and placed again is another object";
}

TEST(ClipTimeline, ALabelIsKnownByItsFirstFrame)
{
    // Frame 0 has "a" and "b", frame 1 has "a" again. "end" follows the last showFrame, so it gets
    // number 2 although the clip only has frames 0 and 1.
    auto clip =
        compile({frameLabel("a"), frameLabel("b"), showFrame(), frameLabel("a"), showFrame(), frameLabel("end")});
    EXPECT_EQ(clip->getFrameNumberByLabel("a"), 0);
    EXPECT_EQ(clip->getFrameNumberByLabel("end"), 2) << "the label is after the last frame";
    EXPECT_EQ(clip->getFrameNumberByLabel("none"), -1);
    EXPECT_TRUE(clip->frames[1]->hasLabel("a"));
    EXPECT_EQ(clip->frameLabelNames->size(), 3);
}

struct LabelInjector : Object, virtual IRaraClipCommandInjector {
    Object* object() const override { return Object::object(); }
    void injectIfApplicable(Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> clip) override
    {
        // Noted before the throw, so the list also shows labels whose injection failed.
        labels.push_back(label);
        if (label == "@mistyped")
            throw Error("no such thing");
        if (label == "@first")
            clip->addCommandToFirstFrame(make<DispatchEventCommand>("first"));
        else
            frame->addCommand(make<DispatchEventCommand>(label));
    }
    std::vector<Text> labels;
};

TEST(ClipTimeline, LabelsBecomeCommandsBehindTheFramesOwn)
{
    auto injector = make<LabelInjector>();
    RaraClipCommandInjectionManager::instance()->addRaraClipCommandInjector(injector);
    // The label "x" stands before the frame's own command, but its command goes behind it. The
    // failure of "@mistyped" doesn't stop the read, and "@first" in frame 1 still reaches frame 0.
    auto clip = compile({frameLabel("@mistyped"), frameLabel("x"), frameCommand(make<DispatchEventCommand>("own")),
        showFrame(), frameLabel("@first"), frameLabel("y"), showFrame()});
    EXPECT_EQ(injector->labels, (std::vector<Text>{"@mistyped", "x", "@first", "y"}));
    std::vector<Text> events;
    for (auto command : clip->frames[0]->commands)
        events.push_back(as<DispatchEventCommand>(command)->eventName);
    EXPECT_EQ(events, (std::vector<Text>{"own", "x", "first"}));
    EXPECT_TRUE(clip->properties->isEmpty());

    ApplicationRestartSignal::signal()->dispatch();
    compile({frameLabel("z"), showFrame()});
    EXPECT_EQ(injector->labels.size(), 4u) << "a new run begins without injectors";
}

TEST(ClipTimeline, ALocalizedClipBeginsInThePlayersLanguage)
{
    struct Case {
        std::vector<Text> labels;
        int initial, frame;
    };
    RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL = "#German";
    RaraPakLanguage::DEFAULT_LANGUAGE_FRAME_LABEL = "#English";
    // Each label has a frame of its own, so the expected number is an index into the labels. An
    // initial frame of 0 beats "#German" in frame 1. With -1, the current language comes first,
    // then "#Other", then the default: "#English", "#Other" gives 1, not 0. If none is there, the
    // clip begins at 0.
    for (auto& [labels, initial, frame] :
        std::vector<Case>{{{"#English", "#Other", "#German"}, -1, 2}, {{"#English", "#Other"}, -1, 1},
            {{"#French", "#English"}, -1, 1}, {{"#French"}, -1, 0}, {{"#French", "#German"}, 0, 0}}) {
        ClipSteps timeline;
        for (auto& label : labels)
            timeline.insert(timeline.end(), {frameLabel(label), showFrame()});
        auto clip = compile(timeline);
        clip->isLocalized = true;
        clip->initialFrame = initial;
        EXPECT_EQ(clip->getInitialFrame(), frame);
        clip->isLocalized = false;
        EXPECT_EQ(clip->getInitialFrame(), 0);
    }
    // These are static, so the next test would still find German here.
    RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL = RaraPakLanguage::DEFAULT_LANGUAGE_FRAME_LABEL = nullptr;
}

TEST(ClipTimeline, AClipThatPlacesItselfShowsNothingThere)
{
    // The clip itself has id 3. Its layer remains, but without a definition.
    EXPECT_FALSE(compile({placeObject(1, 3), showFrame()})->frames[0]->layers->first()->objectDefinition);
}

TEST(ClipTimeline, TimelinesBeyondTheFormatAreRefused)
{
    // These steps only take half a megabyte, but describe ten thousand frames with a thousand objects each.
    ClipSteps crowded;
    for (int depth = 0; depth < 1000; ++depth)
        crowded.push_back(placeObject(depth, 1));
    // Placing depth 0 anew in each frame keeps the frames from sharing one list of layers. Depths
    // and frames both stay below the numbers refused on their own, so what is too much here is
    // their product of about ten million layers.
    for (int frame = 0; frame < 9999; ++frame)
        crowded.insert(crowded.end(), {placeObject(0, 1), showFrame()});
    EXPECT_THROW(compile({placeObject(10000, 1), showFrame()}), Error);
    EXPECT_THROW(compile({placeObject(-1, 1), showFrame()}), Error);
    EXPECT_THROW(compile(ClipSteps(10001, showFrame())), Error);
    EXPECT_THROW(compile(crowded), Error);
    EXPECT_EQ(compile({})->frames->size(), 0);
}
