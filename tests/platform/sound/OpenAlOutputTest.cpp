/*
 * Plays a short sample and checks what is heard, where the channel stands and when it reports its
 * end. Most tests use an output worked by hand: pitch() renders a stretch of sound, steps the loop
 * and measures the samples, so time passes only as far as a test asks. The last two tests make an
 * ordinary output and wait for it in real time.
 */
#include "platform/sound/openal/OpenAlOutput.h"

#include "platform/clock/manual/ManualClock.h"
#include "platform/files/File.h"
#include "tests/Test.h"
#include "tests/platform/Await.h"

#include <filesystem>
#include <unistd.h>

// A test with a sound of half a second, which consists of a tone of 441 Hz and one of 1764 Hz.
struct Sounds : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<OpenAlOutput> output = OpenAlOutput::byHand();
    Ref<Bytes> file = make<File>("tests/data/two-tones.mp3")->read();
    Ref<Sound> sound = output->load(file);

    struct Ends : Object {
        void end() { ++count; }
        int count = 0;
    };
    Ref<Ends> ends = make<Ends>();

    Ref<SoundChannel> play(double start = 0, int passes = 0, double volume = 1)
    {
        auto channel = sound->play(start, passes, volume);
        channel->completed->add(ends, &Ends::end);
        return channel;
    }
    // Plays for this time. Returns the pitch of the sound in Hz, or 0 for silence.
    int pitch(double milliseconds = 50)
    {
        auto samples = output->render(milliseconds);
        Loop::the().step();
        loudest = 0;
        int rises = 0;
        // A step of 2 follows one channel of interleaved stereo. Each change from negative to not
        // negative is one wave: 50 ms of 441 Hz have about 22, and 22 * 1000 / 50 / 441 rounds to
        // 1, thus 441. Rounding to multiples of 441 absorbs waves cut off at the edges.
        for (size_t i = 2; i < samples.size(); i += 2) {
            rises += samples[i - 2] < 0 && samples[i] >= 0;
            loudest = std::max(loudest, int(samples[i]));
        }
        return loudest < 100 ? 0 : toInt32(std::round(rises * 1000 / milliseconds / 441)) * 441;
    }
    int loudest = 0;
};

TEST_F(Sounds, AreUnpackedAndPlayedToTheirEnd)
{
    // The sound is already loaded and must not depend on the bytes it came from.
    file->clear();
    EXPECT_EQ(sound->length(), 500);
    auto channel = play();
    EXPECT_EQ(pitch(100), 441);
    EXPECT_NEAR(channel->position(), 100, 1);
    // This moves from 100 to 300 ms, past the change of tone. The later 150 ms go from 400 to 550,
    // beyond the end at 500.
    pitch(200);
    EXPECT_EQ(pitch(100), 1764);
    EXPECT_EQ(ends->count, 0);
    pitch(150);
    EXPECT_EQ(ends->count, 1);
    EXPECT_EQ(pitch(), 0);
}

TEST_F(Sounds, RepeatFromWhereTheyBegan)
{
    // Each pass lasts 200 ms, from 300 to 500. A repeat from 0 would give 441 Hz in the second
    // pass. The end is reported once, after the third.
    auto channel = play(300, 3);
    for (int pass = 0; pass < 3; ++pass) {
        EXPECT_EQ(pitch(100), 1764) << "pass " << pass;
        EXPECT_NEAR(channel->position(), 400, 5);
        EXPECT_EQ(pitch(100), 1764);
        EXPECT_EQ(ends->count, pass == 2 ? 1 : 0);
    }
    play(900, 9'999'999);
    pitch();
    EXPECT_EQ(ends->count, 2) << "starting after the end ends the sound at once";
}

TEST_F(Sounds, PlayBesideEachOtherAndAreStoppedAlone)
{
    auto low = play(), high = play(250);
    pitch(30);
    int both = loudest;
    low->stop();
    // Plays a little without measuring, so that the change doesn't disturb the next result. The
    // bare pitch() calls after changes of volume do the same.
    pitch(10);
    EXPECT_EQ(pitch(), 1764);
    EXPECT_LT(loudest, both);
    int alone = loudest;
    high->setVolume(0.5);
    pitch();
    // loudest is set by pitch(), so the call must come first; the condition guarantees this order.
    EXPECT_NEAR(pitch() ? loudest : 0, alone / 2, alone / 10);
    output->setVolume(0);
    pitch();
    EXPECT_EQ(pitch(), 0);
    output->setVolume(1);
    pitch(500);
    EXPECT_EQ(ends->count, 1) << "a stopped sound doesn't report its end";
}

TEST_F(Sounds, ContinueOnAnotherDevice)
{
    // Two passes last 1000 ms. The test has played 850 ms when no end may have come, and 1100 ms
    // when it must have. The position gets a tolerance of 50 ms because of the change of device.
    auto channel = play(0, 2);
    pitch(300);
    output->changeDevice();
    EXPECT_EQ(pitch(100), 1764);
    EXPECT_NEAR(channel->position(), 400, 50);
    pitch(450);
    EXPECT_EQ(ends->count, 0);
    pitch(250);
    EXPECT_EQ(ends->count, 1);
}

TEST_F(Sounds, RubbishAndClosedSoundsGiveNoChannel)
{
    for (auto bytes : {make<Bytes>(), make<Bytes>("no music"), make<Bytes>(std::vector<uint8_t>(5000, 0xff))}) {
        auto rubbish = output->load(bytes);
        EXPECT_EQ(rubbish->length(), 0);
        EXPECT_FALSE(rubbish->play());
    }
    auto channel = play();
    // Closing twice must do no harm. The channel started before goes on playing, but the closed
    // sound starts no new one.
    sound->close();
    sound->close();
    EXPECT_FALSE(sound->play());
    EXPECT_EQ(pitch(), 441) << "other sounds continue";
}

TEST_F(Sounds, TakeTheirTimeWithoutAnAudioDevice)
{
    auto device = make<OpenAlOutput>();
    device->setVolume(0);
    sound = device->load(file);
    // Two passes from 400 to 500 ms take about 200 ms of real time, even at volume 0.
    auto channel = play(400, 2, 0);
    EXPECT_EQ(ends->count, 0);
    EXPECT_TRUE(waitUntil([&] { return channel->position() > 420; }));
    EXPECT_TRUE(waitUntil([&] { return ends->count == 1; }));
}

TEST(SoundDevice, IsHeardAsSoonAsItIsConnected)
{
    // This device writes what it plays to a file. While the folder of the file doesn't exist, the device is missing.
    auto folder = std::filesystem::temp_directory_path() / ("loudspeakers-" + std::to_string(getpid()));
    make<File>(folder.string() + ".conf")
        ->writeText("drivers = wave\n[wave]\nfile = " + folder.string() + "/heard.wav\n");
    // Must be set before the output is made, since OpenAL Soft takes the settings of its devices
    // from this file.
    setenv("ALSOFT_CONF", (folder.string() + ".conf").c_str(), 1);
    ManualClock::install();
    auto output = make<OpenAlOutput>();
    // With 1000 passes the music lasts over eight minutes and can't end while the test waits. Its
    // position must advance even while the device is missing.
    auto music = output->load(make<File>("tests/data/two-tones.mp3")->read())->play(0, 1000);
    EXPECT_TRUE(waitUntil([&] { return music->position() > 100; }));

    std::filesystem::create_directory(folder);
    auto heard = folder / "heard.wav";
    EXPECT_TRUE(
        waitUntil([&] { return std::filesystem::exists(heard) && std::filesystem::file_size(heard) > 20'000; }));
    music->stop();
    // Gives up the output before the folder it writes to is deleted.
    output = nullptr;
    std::filesystem::remove_all(folder);
    std::filesystem::remove(folder.string() + ".conf");
}
