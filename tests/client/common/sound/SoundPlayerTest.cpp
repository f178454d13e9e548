/*
 * Checks the sound player, which keeps sound definitions by role, and the mixer, which tells
 * listeners when game sounds pause or resume. The player tests run on a manual output and read
 * passes and loudness from its last channel. Volumes come from a dictionary keyed by linkage name.
 * The mixer tests need neither output nor package, as SoundEars simply writes down each request it
 * hears.
 */
#include "tests/client/starpak/ui/ClipFixture.h"

#include "OrvixEnvironment.h"
#include "common/ApplicationRestartSignal.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/SoundDefinition.h"
#include "common/sound/SoundPlayer.h"
#include "platform/sound/manual/ManualSound.h"
#include "starpak/RaraPakLibrary.h"

struct SoundPlayers : ClipTest {
    void SetUp() override
    {
        SoundOutput::install(output);
        RaraPakLibrary::init();
    }
    void TearDown() override
    {
        // Library and output are global and would otherwise reach into the next test.
        RaraPakLibrary::clearLibrary();
        SoundOutput::install(nullptr);
    }
    Ref<ManualSoundOutput> output = make<ManualSoundOutput>();
    Ref<SoundPlayer> player = make<SoundPlayer>();
};

TEST_F(SoundPlayers, KnowTheirSoundsByRole)
{
    // Before init() there are no sounds, and neither asking for one nor setting the factor may
    // fail.
    EXPECT_FALSE(player->getSound("reel"));
    player->setFactor(0);
    player->init();
    for (const char* role : {"reel0", "win", "reel1", "reel3"})
        player->putSound(role, "lib." + Text(role));
    // Numbered roles are counted from 0 up to the first gap: reel0 and reel1 count, reel3 does not
    // because reel2 is missing.
    EXPECT_EQ(player->getSoundCount("reel"), 2);
    player->putSound("reel0", "lib.Other", 0.5);
    EXPECT_EQ(player->getSounds()->first()->linkageName(), "lib.Other") << "the new sound has the place of the old one";
    // An unknown role is passed over quietly unless the second argument asks for an error.
    EXPECT_FALSE(player->playSound("lost"));
    EXPECT_THROW(player->playSound("lost", true), Error);

    auto win = player->getSound("win");
    win->setSound(output->load(nullptr));
    EXPECT_EQ(player->playSoundInfinitely("win"), win);
    EXPECT_EQ(output->channels->last()->passes, 1000000);
    player->setFactor(0);
    EXPECT_EQ(output->channels->last()->loudness, 0);
    player->destroy();
    // Destroying twice must do no harm.
    player->destroy();
    EXPECT_TRUE(output->channels->last()->over);
}

TEST_F(SoundPlayers, TakeTheVolumesThatArtistsGave)
{
    player->init();
    player->putSound("win", "lib.Win");
    player->putSound("lose", "lib.Lose");
    add("SoundDictionary", emptyFrames(1));
    add("Bare", emptyFrames(1));
    definition("SoundDictionary");
    RaraPakLibrary::registerLibrary(pak);
    auto volumes = make<Dictionary>();
    // Only "lib.Win" takes effect. "loud" is not a number, so that sound stays at 1, and "lose" is
    // a role, not a linkage name.
    volumes->set("lib.Win", 0.3);
    volumes->set("lib.Lose", "loud");
    volumes->set("lose", 0.1);
    for (auto definition : player->getSounds())
        SoundPlayer::updateSoundProperties(definition, volumes);
    EXPECT_EQ(player->getSound("win")->volume(), 0.3);
    EXPECT_EQ(player->getSound("lose")->volume(), 1);
    // A name the library does not know is ignored, whereas the clip found under "Bare" throws.
    player->updateFromSoundDictionary("Missing");
    EXPECT_THROW(player->updateFromSoundDictionary("Bare"), Error);
}

class SoundEars : public Object, public virtual IGameSoundMixerListener {
    CLASS()
public:
    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override
    {
        heard += request->mode->name().str() + " for " + request->source->name().str() + "; ";
        // The request is written down before the error, so a failing listener has still heard it.
        if (fails)
            throw Error("no sound manager");
    }
    std::string heard;
    bool fails = false;
};

TEST(GameSoundMixer, TellsOfEachChangeOnce)
{
    OrvixEnvironment::current = OrvixEnvironment::Production;
    auto mixer = make<GameSoundMixer>();
    auto ears = make<SoundEars>(), others = make<SoundEars>();
    // One listener is added twice and removed once, which leaves it registered a single time.
    for (auto listener : {ears, ears, others})
        mixer->addListener(listener);
    mixer->removeListener(ears);
    // Sounds already play, so this changes nothing and nobody is told; the same goes for the
    // second pause. The request to go idle ends the pause although another source had asked for
    // it.
    mixer->requestIdle(GameSoundMixerSource::LevelUp);
    mixer->requestPause(GameSoundMixerSource::VideoAd);
    mixer->requestPause(GameSoundMixerSource::Matches);
    mixer->requestIdle(GameSoundMixerSource::Matches);
    EXPECT_EQ(ears->heard, "Pause for VideoAd; Play for matches; ");

    ears->fails = true;
    // The error does not reach the caller and the state still changes, but the listener after the
    // failing one is not told.
    mixer->requestPause(GameSoundMixerSource::DoubleUp);
    EXPECT_EQ(others->heard, "Pause for VideoAd; Play for matches; ");
    EXPECT_EQ(mixer->currentState(), GameSoundsState::Pause);
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_EQ(mixer->currentState(), GameSoundsState::Play) << "the object that would end the pause is gone";
}

#include "tests/client/common/sound/SoundPlayerTest.classes.h"
