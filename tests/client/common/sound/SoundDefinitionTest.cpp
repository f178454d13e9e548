/*
 * Drives SoundDefinition through playing, stopping, fading, script hooks and package loading. Most
 * tests use a manual output and a manual clock: a channel ends when a test calls end(), and fades
 * move when it advances the clock. Listeners append words to the fixture's log, and written()
 * takes them out, so each check sees just what happened since the last one. The package test near
 * the end decodes a real file and plays it through OpenAL instead.
 */
#include "tests/Test.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/ScriptingUtils.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/files/File.h"
#include "platform/sound/manual/ManualSound.h"
#include "platform/sound/openal/OpenAlOutput.h"
#include "starpak/definition/sound/RaraPakSoundDefinition.h"
#include "tests/client/starpak/SamplePackage.h"
#include "tests/platform/Await.h"

// A test with a sound of one second, which only ends when the test says so.
struct GameSounds : testing::Test {
    void SetUp() override
    {
        // The output is installed first, since sounds are played through whichever output is
        // current.
        SoundOutput::install(output);
        definition = SoundDefinition::fromSound(output->load(nullptr));
        definition->playingCompleted()->add(self, [this] { log += "completed "; });
    }
    void TearDown() override
    {
        // Hooks are global, so those a test leaves behind must go before the next one plays a
        // sound.
        ScriptingUtils::restart();
        SoundOutput::install(nullptr);
    }
    ManualSoundOutput::Channel& channel(int fromLast = 0)
    {
        // Counts back from the newest channel: 0 is the latest and 1 the one before. At least that
        // many channels must have been opened.
        return *output->channels[output->channels->size() - 1 - fromLast];
    }
    std::string written() { return std::exchange(log, {}); }
    // Returns where the sound started, how often it plays, and its volume.
    std::string played()
    {
        return (Text::of(channel().start) + " x" + channel().passes + " @" + channel().loudness).str();
    }

    Ref<ManualClock> clock = ManualClock::install();
    Ref<ManualSoundOutput> output = make<ManualSoundOutput>();
    Ref<SoundDefinition> definition;
    Ref<Object> self = make<Array>();
    std::string log;
};

TEST_F(GameSounds, BeginWhereTheyAreToldAndRepeatFromTheirBeginning)
{
    // The sound lasts 1000 milliseconds, so a start of -5 becomes 0 and 2500 wraps round to 500.
    // With a start of 300 and 3 loops the first channel gets a single pass, because repeating it
    // would go back to 300 and not to the beginning.
    for (auto& [start, loops, expected] : {std::tuple{-5., 0, "0 x0 @1"}, {2500., 0, "500 x0 @1"},
             {0., 9999999, "0 x9999999 @1"}, {300., 1, "300 x1 @1"}, {300., 3, "300 x0 @1"}}) {
        definition->play(start, loops);
        EXPECT_EQ(played(), expected);
    }
    EXPECT_TRUE(channel(1).over) << "the one before was stopped";
    // The end of that first pass opens a second channel from 0 for the 2 passes left. Completion
    // is reported after this one, not in between.
    channel().end();
    EXPECT_EQ(played(), "0 x2 @1") << "the sound repeats the two remaining times";
    EXPECT_EQ(written(), "");
    channel().end();
    EXPECT_EQ(written(), "completed ");
    EXPECT_FALSE(definition->isPlaying());
}

TEST_F(GameSounds, GoOnWhereTheyWereStopped)
{
    definition->playInfinitely();
    // The manual channel does not move by itself, so its position is set by hand. stop() has to
    // remember these 400 milliseconds.
    channel().at = 400;
    definition->playOrContinueInfinitelyFromLastStoppedPosition();
    EXPECT_EQ(output->channels->size(), 1) << "it plays already";
    definition->stop();
    EXPECT_EQ(written(), "");
    // A fade-in of 0.4 seconds starts silent and is over after the 500 milliseconds below. The
    // first pass runs from 400 to the end, hence x0, so that later ones can start from 0.
    definition->playOrContinueInfinitelyFromLastStoppedPosition(0.4);
    EXPECT_EQ(played(), "400 x0 @0");
    clock->advance(500);
    EXPECT_EQ(channel().loudness, 1);

    // After 300 of 500 milliseconds the fade-out is still running. Continuing now must keep the
    // channel and drop the pending stop, or the 1000 milliseconds that follow would end it.
    definition->stop(0.5);
    clock->advance(300);
    definition->playOrContinueInfinitelyFromLastStoppedPosition(0.2);
    clock->advance(1000);
    EXPECT_FALSE(channel().over) << "it was still fading out";
    EXPECT_EQ(channel().loudness, 1);

    // A sound that reached its own end leaves no position to continue from, so the next playback
    // starts at 0.
    definition->play();
    channel().end();
    definition->playOrContinueInfinitelyFromLastStoppedPosition();
    EXPECT_EQ(played(), "0 x9999999 @1");
}

TEST_F(GameSounds, FadeAndAreSilencedByTheFactor)
{
    definition->setVolume(0.8);
    definition->play();
    // The fade-out would be over at 500 milliseconds. At 400 the fade-in takes over and brings the
    // volume back to the 0.8 that was set, not to 1.
    definition->stop(0.5);
    clock->advance(400);
    EXPECT_TRUE(definition->isPlaying());
    definition->tweenOrPlay(0.2, true);
    clock->advance(1000);
    EXPECT_TRUE(definition->isPlaying()) << "the fade-in takes the place of the fade-out";
    EXPECT_NEAR(channel().loudness, 0.8, 1e-9);
    definition->mute(0.2);
    clock->advance(300);
    EXPECT_EQ(channel().loudness, 0);
    // Setting the factor ends the muting, and the loudness is volume times factor: 0.8 * 0.5 =
    // 0.4.
    definition->setFactor(0.5);
    EXPECT_NEAR(channel().loudness, 0.4, 1e-9);
    definition->stop(0.5);
    clock->advance(600);
    EXPECT_FALSE(definition->isPlaying());
    EXPECT_TRUE(channel().over);
}

TEST_F(GameSounds, AnEarlierPlayNeverStopsALaterOne)
{
    // The last argument ends the playback after 300 milliseconds. The second play() comes at 100,
    // so the pending end of the first falls into its time and must not touch it.
    definition->play(0, 0, 0, 300);
    clock->advance(100);
    definition->play();
    clock->advance(1000);
    EXPECT_FALSE(channel().over);
    definition->play(0, 0, 0, 300);
    clock->advance(301);
    EXPECT_TRUE(channel().over);

    // The listener plays the sound again while its end is still being reported. The old channel
    // must be let go before listeners are called, or clearing up afterwards would lose the new
    // one.
    definition->playingCompleted()->addOnce(self, [this] { definition->play(100); });
    definition->play();
    channel().end();
    EXPECT_EQ(played(), "100 x0 @1");
    EXPECT_TRUE(definition->isPlaying()) << "a listener for the end has started the sound again";
    definition->stop();
    EXPECT_TRUE(channel().over);
}

TEST_F(GameSounds, TheirEndIsAlwaysReported)
{
    // Plays the sound through a task. Whatever waits for such a task would hang if it did not
    // complete, so it has to do so after a natural end, a stop, a destroy, without a sound and
    // when the output refuses a channel. Only the natural end also reports "completed".
    auto wait = [this] {
        auto task = definition->getTask(true);
        task->getCompleteSignal()->add(self, [this] { log += "task "; });
        task->execute();
    };
    wait();
    EXPECT_EQ(written(), "");
    channel().end();
    EXPECT_EQ(written(), "completed task ");
    wait();
    definition->stop();
    EXPECT_EQ(written(), "task ");
    wait();
    definition->destroy();
    EXPECT_EQ(written(), "task ");
    wait();
    EXPECT_EQ(written(), "task ") << "there is no sound";
    definition->setSound(output->load(nullptr));
    output->refuses = true;
    wait();
    EXPECT_EQ(written(), "task ");
    EXPECT_FALSE(definition->isPlaying());
}

TEST_F(GameSounds, ScriptsChangeHowTheyArePlayed)
{
    // Makes a script answer the hook once with a record, whose fields take the place of the values
    // play() was called with.
    auto replace = [this](Text hook, Ref<Record> with) {
        ScriptingUtils::subscribeOnce(
            hook, {self, [with](Value point) { point.as<AspectJoinPoint>()->setReplacedData(with); }});
    };
    auto record = make<Record>();
    record->set("startTime", 250);
    record->set("soundTransform", Ref(make<Record>(std::initializer_list<Record::Entry>{{"volume", 0.25}})));
    replace("SoundDefinition.play.perform", record);
    definition->play();
    EXPECT_EQ(played(), "250 x0 @0.25");
    // With halt set, play() returns nothing and leaves the earlier playback running.
    record->set("halt", true);
    replace("SoundDefinition.play.perform", record);
    EXPECT_FALSE(definition->play());
    EXPECT_TRUE(definition->isPlaying());

    // Calls play the way a script does, by its name in the class record and with a pointer to the
    // arguments and their number. The hook carries the name of the sound, so it fires for "Coin".
    const Value name = "Coin";
    ScriptingUtils::subscribeOnce("SoundDefinition.play_Coin", {self, [this] { log += "coin "; }});
    SoundDefinition::record().getStatic("play").as<Callable>()->call({&name, 1});
    EXPECT_EQ(written(), "coin ");
}

TEST_F(GameSounds, PlayAndEndThoughAScriptOrAListenerFails)
{
    // Failing hooks and listeners are reported as uncaught errors and do not interrupt playback.
    // The first play adds 2, its end 2 with the listener, the second play 2 and the stop 1, which
    // makes 7.
    int errors = 0;
    uncaughtErrors()->add(self, [&](Error) { ++errors; });
    for (const char* hook : {"play.perform", "play", "onSoundChannelComplete.before", "stop"})
        ScriptingUtils::subscribe("SoundDefinition." + Text(hook), {self, [] { throw Error("a script's"); }});
    definition->playingCompleted()->add(self, [] { throw Error("a listener's"); });
    auto task = definition->getTask(true);
    task->getCompleteSignal()->add(self, [this] { log += "task "; });
    task->execute();
    EXPECT_EQ(played(), "0 x0 @1");
    channel().end();
    EXPECT_EQ(written(), "completed task ");
    EXPECT_FALSE(definition->isPlaying());
    definition->play();
    definition->stop();
    EXPECT_TRUE(channel().over);
    EXPECT_EQ(errors, 7);
    // The listener refers to the local counter, so it must not outlive this test.
    uncaughtErrors()->removeAll();
}

TEST_F(GameSounds, CanBeStoppedThoughAScriptPreventedItOnce)
{
    definition->playInfinitely();
    ScriptingUtils::subscribeOnce(
        "SoundDefinition.stop", {self, [](Value point) { point.as<AspectJoinPoint>()->setHaltExecution(true); }});
    // Starting anew stops the current playback first, and that stop uses up the script's single
    // veto. The old channel has to close all the same, as nothing would hold it any more; the
    // stop() further down then meets no veto.
    definition->play();
    EXPECT_TRUE(channel(1).over) << "the next playback replaces it";
    definition->stop();
    EXPECT_TRUE(channel().over);
    EXPECT_FALSE(definition->isPlaying());
}

TEST_F(GameSounds, AreHeardAtOnceWhenTheirPackageWasLoadedAgain)
{
    PackageWriter writer;
    auto record = exported<RaraPakSoundDefinition>("Tick");
    record->binaryDefinitionId = writer.addBytes(make<Bytes>("mp3"));
    writer.add(record);
    auto pak = readWhole(writer);
    auto exportedSound = pak->getSoundByLinkage("Tick");
    auto tick = make<SoundDefinition>("tick", "Tick", 1, pak);
    // Each visit loads the sound and disposes of it again. The definition must look it up in the
    // package every time, because the one from the first visit is gone by the second.
    for (int visit = 0; visit < 2; ++visit) {
        exportedSound->loadFromBytes(false);
        EXPECT_TRUE(tick->play()) << visit;
        exportedSound->disposeSound();
    }
    EXPECT_FALSE(tick->play());
    EXPECT_FALSE(tick->isPlaying());
}

// Follows a sound from the bytes in a package to the samples that the device plays.
TEST_F(GameSounds, ArePlayedFromTheirPackage)
{
    PackageWriter writer;
    auto record = exported<RaraPakSoundDefinition>("Tones");
    record->binaryDefinitionId = writer.addBytes(make<File>("tests/data/two-tones.mp3")->read());
    writer.add(record);
    // Renders the given time, lets the loop run once so that an end can be noticed, and returns
    // the highest sample.
    auto loudest = [](Ref<OpenAlOutput> output, double milliseconds) {
        auto samples = output->render(milliseconds);
        Loop::the().step();
        return *std::max_element(samples.begin(), samples.end());
    };
    auto heard = OpenAlOutput::byHand();
    auto device = make<OpenAlOutput>();
    // The first output renders on request and can be measured; the second plays in real time and
    // is muted.
    for (Ref<OpenAlOutput> output : {heard, device}) {
        SoundOutput::install(output);
        output->setVolume(output == heard ? 1 : 0);
        auto pak = readWhole(writer);
        pak->getSoundByLinkage("Tones")->loadFromBytes(true);
        auto sound = make<SoundDefinition>("tones", "Tones", 1, pak);
        auto task = sound->getTask(true);
        task->getCompleteSignal()->add(self, [this] { log += "ended "; });
        task->execute();
        EXPECT_EQ(sound->sound()->length(), 500);
        if (output == heard) {
            EXPECT_GT(loudest(output, 100), 1000);
            EXPECT_NEAR(sound->position(), 100, 1);
            // Of the 500 milliseconds 400 are left, so this runs past the end.
            loudest(output, 500);
        }
        EXPECT_TRUE(waitUntil([&] { return log == "ended "; }));
        // Without emptying the log here, the second round would find the "ended" of the first and
        // not wait.
        written();
        EXPECT_FALSE(sound->isPlaying());
    }
}

TEST_F(GameSounds, LeaveNoChannelOpenAfterARestart)
{
    auto task = definition->getTask(true);
    // Playing again ends the task, whose listener then starts an endless playback in the middle of
    // that play(). Both channels have to be closed by the stop, or one would sound on with nothing
    // to stop it.
    task->getCompleteSignal()->addOnce(self, [this] { definition->playInfinitely(); });
    task->execute();
    definition->play();
    definition->stop();
    for (auto channel : output->channels)
        EXPECT_TRUE(channel->over);
}
