/*
 * Plays and stops sounds, loads and disposes texture atlases, and vibrates the device on behalf of
 * a clip. Playing sounds are kept in the shared map of the package, so a sound started by one clip
 * can be stopped by another clip of that package.
 */
#include "starpak/definition/starclip/commands/MediaCommands.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/HashMap.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/sound/IRaraPakSound.h"
#include "starpak/vibration/VibrationService.h"

// Returns the key under which the package's shared map stores the playing sound.
static Text keyOf(const Text& linkageName) { return "PlaySoundCommand." + linkageName; }

static void stopPlaying(Ref<RaraPak> pak, const Text& linkageName, double fadeOut)
{
    // Removing the entry also hands over the sound, so a second stop finds nothing and does
    // nothing.
    if (auto playing = pak->sharedMap()->remove(keyOf(linkageName)).as<SoundDefinition>())
        playing->stop(fadeOut);
}

void PlaySoundCommand::invoke(Ref<RaraClip> clip)
{
    auto pak = clip->pak();
    // This must come before the new sound is stored: the key is the same, and replacing the entry
    // would leave the old sound playing with no way to stop it.
    stopPlaying(pak, linkageName, 0);
    auto sound = pak->containsLinkageItem(linkageName) ? pak->getSoundByLinkage(linkageName)
                                                       : RaraPakLibrary::getRaraPakSound(linkageName);
    if (auto playing = sound ? sound->play(make<SoundPlayConfiguration>(volume, 0, loops)) : nullptr)
        pak->sharedMap()->put(keyOf(linkageName), playing);
}

void StopSoundCommand::invoke(Ref<RaraClip> clip) { stopPlaying(clip->pak(), linkageName, fadeOut); }

void UploadTextureAtlasCommand::invoke(Ref<RaraClip> clip) { clip->pak()->synchedUploadTextureAtlas(atlasName); }

void DisposeTextureAtlasCommand::invoke(Ref<RaraClip> clip) { clip->pak()->disposeTextureAtlas(atlasName); }

void VibrationCommand::invoke(Ref<RaraClip>) { VibrationService::instance()->vibrateOnce(milliseconds); }
