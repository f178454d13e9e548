/*
 * Plays sounds that have several recordings, and loads the recordings for a whole sound package at
 * once. Reading links each recording to its sound and each sound to its package. Loading a sound
 * makes the package load everything, after which the sound fetches its own recordings by id. Each
 * play then chooses a recording and remembers its index for the next choice.
 */
#include "starpak/definition/sound/SoundPackageDefinition.h"

#include "common/sound/SoundDefinition.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "starpak/definition/BinaryDataDefinition.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/RecordLayouts.h"

static constinit Log logger(SoundPackageDefinition::record);

Ref<SoundDefinition> SoundPlaybackData::play(Ref<SoundPlayConfiguration> configuration)
{
    if (!sound)
        return nullptr;
    if (!configuration)
        configuration = SoundPlayConfiguration::createDefault();
    auto playing = SoundDefinition::fromSound(sound);
    // The volumes are multiplied: 0.5 for the sound and 0.8 for the recording give 0.4.
    playing->setVolume(configuration->volume * volume);
    playing->play(configuration->startTime, configuration->loops, configuration->fadInDuration);
    return playing;
}

void RaraPakSoundDefinition2::readFromStream(Ref<RaraPakInputStream> stream)
{
    readLayout(stream, *this);
    for (auto playback : playbacks)
        playback->setSoundDefinition(this);
}

// With 3 recordings, a random value of 0.7 gives 2.1, which is cut to index 2. The value must be
// below 1 for the index to stay in the list.
int RaraPakSoundDefinition2::randomIndex() const { return toInt32(Clock::the().random() * playbacks->size()); }

// Needs at least one recording. With a single one, or without a known method, the index stays 0.
Ref<SoundPlaybackData> RaraPakSoundDefinition2::choosePlayback()
{
    int count = playbacks->size();
    int index = 0;
    // The last index starts at -1, so three recordings are played in the order 0, 1, 2, 0.
    if (count > 1 && playbackMethod == SoundPlaybackMethod::Cyclic)
        index = (_lastIndex + 1) % count;
    else if (count > 1 && playbackMethod == SoundPlaybackMethod::Random)
        index = randomIndex();
    else if (count > 1 && playbackMethod == SoundPlaybackMethod::RandomNoRepeat)
        for (int draws = 0; draws < 100 && (index = randomIndex()) == _lastIndex;)
            ++draws;
    _lastIndex = index;
    return playbacks[index];
}

void RaraPakSoundDefinition2::loadFromBytes(bool clearSourceByteArrayOnSuccess)
{
    auto package = soundPackage();
    package->loadFromBytes(clearSourceByteArrayOnSuccess);
    // Only the recordings of this sound are assigned. Other sounds of the package need their own
    // call, which then finds the package already loaded.
    for (auto playback : playbacks)
        playback->sound = package->getSoundByBinaryDataId(playback->binaryDefinitionId);
}

void RaraPakSoundDefinition2::disposeSound() { soundPackage()->disposeSounds(); }

Ref<SoundDefinition> RaraPakSoundDefinition2::play(Ref<SoundPlayConfiguration> configuration)
{
    return choosePlayback()->play(configuration);
}

// getSound() chooses a recording, so this advances the sequence just as play() does.
Ref<SoundDefinition> RaraPakSoundDefinition2::createSoundDefinition() { return SoundDefinition::fromSound(getSound()); }

void SoundPackageDefinition::readFromStream(Ref<RaraPakInputStream> stream)
{
    readLayout(stream, *this);
    for (auto sound : soundDefinitions)
        sound->postReadFromStream(this);
}

void SoundPackageDefinition::loadFromBytes(bool clearSourceByteArrayOnSuccess)
{
    // The map is kept even if some recordings failed, so those are only tried again after
    // disposeSounds().
    if (_sounds)
        return;
    _sounds = make<Map<int, Ref<Sound>>>();
    for (auto sound : soundDefinitions)
        for (auto playback : sound->playbacks)
            if (int id = playback->binaryDefinitionId; !_sounds->has(id))
                _sounds->set(id, load(id, clearSourceByteArrayOnSuccess));
}

Ref<Sound> SoundPackageDefinition::load(int recording, bool clearSourceByteArrayOnSuccess) const
{
    try {
        return RaraPakSoundDefinition::loadSoundFromBinaryDataDefinition(
            as<BinaryDataDefinition>(pak()->getDefinition(recording)), clearSourceByteArrayOnSuccess);
    } catch (const std::exception& error) {
        // The other recordings must still be loaded now, because their bytes are deleted afterwards.
        logger.error("Recording {0} of {1}: {2}", recording, pak()->name(), Error::from(error).stackText());
        return nullptr;
    }
}

void SoundPackageDefinition::disposeSounds()
{
    if (!_sounds)
        return;
    for (auto [id, sound] : _sounds)
        RaraPakSoundDefinition::disposeSoundImpl(sound);
    _sounds = nullptr;
}
