/*
 * Drives the global volume on a clock that the test advances, with a sound output that records the
 * master volume. The first change takes effect at once, later ones fade, and the last volume ends
 * up in the application cookie, which here lives in a temporary folder of this process.
 */
#include "gameBase/GameGlobalVolume.h"

#include "common/persistent/HostCookieManager.h"
#include "platform/files/Directories.h"
#include "platform/sound/manual/ManualSound.h"
#include "tests/client/Launched.h"

#include <filesystem>

struct GlobalVolume : Launched {};

TEST_F(GlobalVolume, FadesAndIsKeptForTheNextStart)
{
    std::string folder = testing::TempDir() + "volume" + std::to_string(::getpid());
    auto directories = make<Directories>();
    directories->storage = folder;
    Directories::install(directories);
    HostCookieManager::getAppCookie()->close();
    auto output = make<ManualSoundOutput>();
    SoundOutput::install(output);

    // The flag is static and may be left over from earlier tests. Clearing it makes the next call
    // the first one of a run.
    GameGlobalVolume::isInitialized = false;
    GameGlobalVolume::setGlobalSoundVolume(0);
    EXPECT_EQ(output->master, 0) << "the sound is off during the start if the player has muted the game";
    GameGlobalVolume::setGlobalSoundVolume(1);
    clock->advance(200);
    EXPECT_GT(output->master, 0);
    EXPECT_LT(output->master, 1);
    GameGlobalVolume::setGlobalSoundVolume(0);
    clock->advance(200);
    // Has to be taken in the middle of the fade: after 200 ms the master must still be above 0,
    // and after 600 ms it must have reached 0.
    double fading = output->master;
    clock->advance(400);
    EXPECT_LT(output->master, fading);
    EXPECT_EQ(output->master, 0) << "the first fade doesn't turn the sound on again";
    EXPECT_EQ(HostCookieManager::getAppCookie()->read("Volume", 1), Value(0.));

    HostCookieManager::getAppCookie()->close();
    SoundOutput::install(nullptr);
    Directories::install(nullptr);
    std::filesystem::remove_all(folder);
}
