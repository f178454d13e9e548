/*
 * Loads, plays and releases a sound that has one recording. loadFromBytes() turns the binary data
 * into a Sound, which play() needs, and disposeSound() closes it again. The two static methods do
 * the actual loading and closing, and sound packages use them too.
 */
#include "starpak/definition/sound/RaraPakSoundDefinition.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "starpak/definition/BinaryDataDefinition.h"

Ref<Sound> RaraPakSoundDefinition::loadSoundFromBinaryDataDefinition(
    Ref<BinaryDataDefinition> data, bool clearSourceByteArrayOnSuccess)
{
    // Once the bytes are gone, a second user of the same data gets the sound that was loaded from
    // them earlier, if it still exists.
    if (auto shared = data && !data->bytes() ? data->sound.get() : nullptr)
        return shared;
    if (!data || !data->bytes())
        throw Error("The recording of the sound is not in memory");
    auto sound = SoundOutput::the().load(data->bytes());
    data->sound = sound;
    // If loading throws, this isn't reached and the bytes remain for another attempt.
    if (clearSourceByteArrayOnSuccess)
        data->clearBytes();
    return sound;
}

void RaraPakSoundDefinition::disposeSoundImpl(Ref<Sound> sound)
{
    if (!sound)
        return;
    try {
        sound->close();
    } catch (const std::exception&) {
        // This doesn't matter, because the sound is not used any more.
    }
}

void RaraPakSoundDefinition::loadFromBytes(bool clearSourceByteArrayOnSuccess)
{
    sound = loadSoundFromBinaryDataDefinition(binaryDefinition, clearSourceByteArrayOnSuccess);
}

void RaraPakSoundDefinition::disposeSound()
{
    disposeSoundImpl(sound);
    sound = nullptr;
}

Ref<SoundDefinition> RaraPakSoundDefinition::play(Ref<SoundPlayConfiguration> configuration)
{
    if (!sound)
        return nullptr;
    if (!configuration)
        configuration = SoundPlayConfiguration::createDefault();
    // A hook that returns a value replaces the playback: nothing is played here, and the second
    // hook isn't called. The default configuration is filled in before, so hooks don't receive
    // null.
    if (auto replaced = notifyAspect<"RaraPakSoundDefinition.play.before", Ref<SoundDefinition>>(
            named("definition", this, "configuration", configuration)))
        return *replaced;
    auto playing = createSoundDefinition();
    playing->setVolume(configuration->volume);
    // The start comes from the configuration, so a caller who wants the start of this definition
    // has to pass getStartTime() in it.
    playing->play(configuration->startTime, configuration->loops, configuration->fadInDuration);
    return notifyAspect<"RaraPakSoundDefinition.play.after", Ref<SoundDefinition>>(
        named("definition", this, "configuration", configuration, "soundDefinition", playing))
        .value_or(playing);
}

Ref<SoundDefinition> RaraPakSoundDefinition::createSoundDefinition() { return SoundDefinition::fromSound(sound); }

void RaraPakSoundDefinition::destroy()
{
    setLinkageName(nullptr);
    sound = nullptr;
    binaryDefinition = nullptr;
}
