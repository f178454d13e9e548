/*
 * Builds small clips in memory, shows them on a stage and runs the commands that artwork can
 * carry: jumps between frames, assignments, functions, pauses and sequences. Commands are made
 * from label texts or directly, and then invoked on a clip, whose frame, properties or log show
 * the effect. Several tests make artwork refer to itself and expect an error in place of an
 * endless loop. The last one runs a particle emitter by hand.
 */
#include "tests/client/starpak/ui/ClipFixture.h"

#include "common/CommonSignals.h"
#include "common/utils/HashMap.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"
#include "starpak/definition/starclip/commands/EmitterCommands.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/definition/starclip/commands/GotoFrameCommand.h"
#include "starpak/definition/starclip/commands/SetVariableCommand.h"
#include "starpak/definition/starclip/commands/TimelineCommands.h"
#include "starpak/ui/ParticleEmitter.h"

struct ClipCommands : ClipTest {
    ClipCommands()
    {
        CommonSignals::init();
        // Four frames, counted from 0: "a" is frame 0, "b" is frame 1, and "b_End" is frame 3. The
        // tests below rely on these numbers.
        add("Inner",
            {frameLabel("a"), showFrame(), frameLabel("b"), showFrame(), showFrame(), frameLabel("b_End"),
                showFrame()});
    }
    // Shows a clip that has these functions, and that contains another clip called "inner".
    Ref<RaraClip> outer(std::vector<Ref<CodeBlockFunction>> functions = {})
    {
        auto clip = clipOf({called("inner", placeObject(1, 1)), showFrame(), showFrame()}, "Outer");
        clip->orvixFunctions = make<List<Ref<OrvixFunction>>>();
        for (auto& function : functions)
            clip->orvixFunctions->push(function);
        writer.add(clip);
        return show("Outer");
    }
    static Ref<CodeBlockFunction> function(Text name, std::vector<Ref<OrvixCommand>> commands)
    {
        auto function = make<CodeBlockFunction>();
        function->functionName = name;
        function->commands = make<List<Ref<OrvixCommand>>>(std::move(commands));
        return function;
    }
};

TEST_F(ClipCommands, LabelsSendClipsToTheirFrames)
{
    auto clip = outer();
    auto inner = clip->getRaraClip("inner");
    struct Case {
        Text label;
        int frame;
        bool plays;
    };
    // The cases run in turn on the same clip, so their order matters. Spaces around ">" are
    // optional, and an unknown name in the middle of a path is passed over. The last three change
    // nothing in inner, so they expect the state that the third one left: frame 1, stopped.
    for (auto& [label, frame, plays] : std::vector<Case>{{"@stop > inner > b", 1, false}, {"@play>inner>a", 0, true},
             {"@stop > inner > none > b", 1, false}, {"@play > inner > none", 1, false}, {"@played", 1, false},
             {"@play > inner", 1, false}}) {
        GotoFrameCommand::fromLabel(label)->invoke(clip);
        EXPECT_EQ(inner->currentFrame(), frame) << label.view();
        EXPECT_EQ(inner->isPlaying(), plays) << label.view();
    }
    EXPECT_EQ(GotoFrameCommand::fromLabel("@stop "), StopCommand::shared());
    // Here the first name of the path is unknown, which is an error, unlike the unknown name after
    // inner above.
    EXPECT_THROW(GotoFrameCommand::fromLabel("@stop > nobody > b")->invoke(clip), Error);
}

TEST_F(ClipCommands, ValuesAreSetWhereThePathLeads)
{
    auto clip = outer();
    auto inner = clip->getRaraClip("inner");
    // The right side may be a number, a quoted text, a boolean or the name of a clip. alpha is a
    // property of the clip itself; names that it doesn't know are kept as client properties.
    for (Text label : {"@set inner.alpha = 0.5", "@set title = \"Big Win\"", "@set won=true", "@set other = inner"})
        SetVariableCommand::fromSetDirective(label)->invoke(clip);
    EXPECT_EQ(inner->alpha(), 0.5);
    EXPECT_EQ(clip->getClientProperty("title"), Value("Big Win"));
    EXPECT_EQ(clip->getClientProperty("won"), Value(true));
    EXPECT_EQ(clip->getClientProperty("other"), Value(inner));
    SetVariableCommand::fromSetClipNameDirective("@XClipName=my clip")->invoke(clip);
    EXPECT_EQ(pak->sharedMap()->getValue("my clip"), Value(clip));
    // Without "=" there is nothing to assign, so the directive becomes a command that does
    // nothing.
    EXPECT_TRUE(is<NoOpCommand>(SetVariableCommand::fromSetDirective("@set nothing")));

    CommonSignals::notifyError->add(self, [this](Text text) { log += text.str(); });
    SetVariableCommand::fromSetDirective("@set nobody.there.x = 1")->invoke(clip);
    EXPECT_NE(written(), "") << "testers hear of it, and the clip goes on";
}

TEST_F(ClipCommands, FunctionsRunUntilTheyEnd)
{
    auto says = [this](std::string word) {
        return make<Doing>(Function<void(Ref<RaraClip>)>(self, [this, word](Ref<RaraClip>) { log += word + " "; }));
    };
    // Says "dim" and ends its block while alpha is below 1, and otherwise says "bright" and lets
    // the block go on.
    auto branch = make<IfCommand>();
    auto condition = make<IfCommandCondition>();
    condition->path = "alpha";
    condition->comparison = ConditionOperator::Less;
    condition->value = 1;
    branch->conditions->push(condition);
    branch->commands =
        make<List<Ref<OrvixCommand>>>(std::vector<Ref<OrvixCommand>>{says("dim"), make<TerminateCodeBlockCommand>()});
    branch->otherwise->push(says("bright"));
    auto endless = make<CallFunctionCommand>();
    endless->path = "again";
    auto clip = outer({});
    auto functions = clip->definition()->orvixFunctions;
    // Two functions share the name "tell", and a call runs both in order. "again" calls itself.
    functions->append(List<Ref<OrvixFunction>>{
        function("tell", {branch, says("end")}), function("tell", {says("twice")}), function("again", {endless})});
    clip->runFunction("tell");
    EXPECT_EQ(written(), "bright end twice ");
    clip->setAlpha(0.5);
    clip->runFunction("tell");
    // With alpha at 0.5 the first "tell" ends before it says "end", but the second one still runs.
    EXPECT_EQ(written(), "dim twice ") << "only the block that contains the command ends";
    EXPECT_THROW(clip->runFunction("again"), Error);
}

TEST_F(ClipCommands, FramesThatSendToEachOtherEndInAnError)
{
    auto to = [](int frame) {
        auto command = make<GotoFrameCommand>();
        command->frameNumber = frame;
        return frameCommand(command);
    };
    // The command in frame 1 leads to frame 2, and the one there leads back to 1, so the jump
    // could never settle.
    add("Restless", {showFrame(), to(2), showFrame(), to(1), showFrame()});
    auto clip = show("Restless");
    EXPECT_THROW(clip->gotoAndStopFrame(1), Error);
}

TEST_F(ClipCommands, ArtworkThatShowsItselfEndsInAnError)
{
    add("Mirror", {placeObject(1, 1), showFrame(), showFrame()});
    auto definition = this->definition("Mirror");
    // The external definition knows Mirror only by its name, so the package has to be registered
    // for it.
    RaraPakLibrary::registerLibrary(pak);
    auto placeOf = [](Ref<IRaraPakMediaDefinition> shown) {
        auto place = make<RaraClipPlaceObject>();
        place->objectDefinition = shown;
        return place;
    };
    auto button = make<SimpleButtonDefinition>();
    button->up->push(placeOf(definition));
    auto ownButton = make<SimpleButtonDefinition>();
    ownButton->up->push(placeOf(ownButton));
    auto external = make<ExternalRaraClipDefinition>();
    external->resourcePath = "*";
    external->externalLinkageName = "Mirror";
    for (Ref<IRaraPakMediaDefinition> shown :
        std::initializer_list<Ref<IRaraPakMediaDefinition>>{button, ownButton, external}) {
        // Each round replaces what the first frame shows, so each loop is tested alone: through a
        // button that shows Mirror, through a button that shows itself, and through a reference by
        // name.
        definition->frames[0]->layers->first()->objectDefinition = shown;
        EXPECT_THROW(pak->createRaraClipInstance("Mirror"), Error);
    }
    RaraPakLibrary::clearLibrary();
}

TEST_F(ClipCommands, CommandsRunInTheirOrder)
{
    auto inner = show("Inner");
    inner->play();
    auto sleep = make<TimelineSleepCommand>();
    sleep->milliseconds = 500;
    sleep->invoke(inner);
    // 400 of the 500 milliseconds have passed, so the clip still sleeps. The next 200 bring it to
    // 600, and it plays again by itself.
    clock->advance(400);
    EXPECT_FALSE(inner->isPlaying());
    clock->advance(200);
    EXPECT_TRUE(inner->isPlaying());

    auto sequence = make<PlaybackSequenceCommand>();
    sequence->frameLabels = make<List<Text>>(std::vector<Text>{"b", "b"});
    sequence->invoke(inner);
    std::string frames;
    for (int i = 0; i < 8; ++i) {
        frames += std::to_string(inner->currentFrame());
        stage->enterFrame();
    }
    // The first "b" plays frames 1 and 2, and on reaching "b_End" at frame 3 the second one starts
    // at 1 again. With nothing left to follow, the clip then stays on frame 3. Each frame is noted
    // before the stage moves on, so the first 1 comes from invoke itself.
    EXPECT_EQ(frames, "12123333");
}

TEST_F(ClipCommands, AnEmitterEmitsItsPicture)
{
    auto emitter = make<ParticleEmitter>(Texture::fromColor(0xffffff));
    emitter->particlesPerSecond = 10;
    emitter->lifetime = 0.5;
    emitter->start();
    for (int i = 0; i < 20; ++i)
        emitter->advance(0.1);
    // 10 particles a second that live for 0.5 seconds make about 5 at a time. The 20 steps of 0.1
    // cover 2 seconds, long enough for old ones to have gone; the tolerance of 1 allows for births
    // and deaths at the edge of a step.
    EXPECT_NEAR(emitter->particleCount(), 5, 1);
    emitter->pause();
    emitter->advance(10);
    // A paused emitter neither emits nor ages its particles, even over 10 seconds.
    EXPECT_NEAR(emitter->particleCount(), 5, 1);
    emitter->resume();
    emitter->stop();
    emitter->advance(1);
    // Stopping ends the supply but lets living particles run out, and 1 second is longer than
    // their 0.5.
    EXPECT_EQ(emitter->particleCount(), 0);
}
