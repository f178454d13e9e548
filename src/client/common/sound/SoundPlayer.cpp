/*
 * Keeps a map from roles to SoundDefinitions and passes requests to play, stop, fade or scale
 * sounds on to them. Requests for one role go through getSound(), those for the whole set through
 * getSounds(). init() has to run before putSound(), which uses the map without a check; lookups
 * accept a null map and then find nothing, as after destroy(). The volumes can also be overwritten
 * from a dictionary in a clip, whose keys are linkage names instead of roles.
 */
#include "common/sound/SoundPlayer.h"

#include "common/gui/GuiUtils.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"

// Enough repetitions to play until the sound is stopped.
static constexpr int kInfinitely = 1000000;

void SoundPlayer::init() { sounds = make<HashMap>(); }

void SoundPlayer::putSound(Text role, Text className, double volume)
{
    sounds->put(role, make<SoundDefinition>(role, className, volume));
}

Ref<SoundDefinition> SoundPlayer::getSound(Text role)
{
    return sounds ? sounds->getValue(role).to<Ref<SoundDefinition>>() : nullptr;
}

Ref<List<Ref<SoundDefinition>>> SoundPlayer::getSounds()
{
    // The list is a new one, so a sound that is added while a caller walks through it doesn't
    // change that walk.
    auto all = make<List<Ref<SoundDefinition>>>();
    if (sounds)
        for (Value sound : sounds->values())
            all->push(sound.to<Ref<SoundDefinition>>());
    return all;
}

int SoundPlayer::getSoundCount(Text role)
{
    int count = 0;
    // Counting ends at the first gap: with "Reel0", "Reel1" and "Reel3", the result for "Reel" is
    // 2.
    while (containsSound(role + count))
        ++count;
    return count;
}

Ref<SoundDefinition> SoundPlayer::playSound(
    Text role, bool failIfMissing, double startTime, int loops, Value, double length)
{
    auto sound = getSound(role);
    if (sound)
        sound->play(startTime, loops, 0, length);
    else if (failIfMissing)
        throw Error("Unknown Sound: " + role);
    // The definition is returned even if play() gave no channel, so a result that isn't null only
    // shows that the role exists.
    return sound;
}

Ref<SoundDefinition> SoundPlayer::playSoundInfinitely(Text role, bool failIfMissing)
{
    return playSound(role, failIfMissing, 0, kInfinitely);
}

void SoundPlayer::stopSound(Text role, double fadeOutSeconds)
{
    if (auto sound = getSound(role))
        sound->stop(fadeOutSeconds);
}

void SoundPlayer::stopAllSounds()
{
    for (auto sound : getSounds())
        sound->stop();
}

void SoundPlayer::fadeIn(double durationSeconds)
{
    for (auto sound : getSounds())
        sound->fadeIn(durationSeconds);
}

// Leaves the volume() of each definition unchanged, which is how fadeIn() finds its target again:
// a sound of volume 0.5 fades to 0, and later back to 0.5.
void SoundPlayer::mute(double durationSeconds)
{
    for (auto sound : getSounds())
        sound->mute(durationSeconds);
}

void SoundPlayer::setFactor(double factor)
{
    for (auto sound : getSounds())
        sound->setFactor(factor);
}

void SoundPlayer::destroy()
{
    if (!sounds)
        return;
    DestroyUtils::destroyAll(sounds->values());
    sounds->clear();
    sounds = nullptr;
}

// ---- Volumes that the art defines ----

void SoundPlayer::updateFromSoundDictionary(Text dictionaryFqdn)
{
    updateDefinitionsByDictionary(getSounds(), dictionaryFqdn);
}

void SoundPlayer::updateDefinitionsByDictionary(Ref<List<Ref<SoundDefinition>>> definitions, Text dictionaryFqdn)
{
    auto dictionary = findDictionary(dictionaryFqdn);
    if (!dictionary)
        return;
    for (auto definition : definitions)
        updateSoundProperties(definition, dictionary);
}

Ref<MapBase> SoundPlayer::findDictionary(Text dictionaryFqdn)
{
    auto clip = GuiUtils::createClipIfExists(dictionaryFqdn);
    if (!clip)
        return nullptr;
    if (!clip->containsClientProperty("soundVolume"))
        throw Error("soundVolume not found in " + dictionaryFqdn);
    auto dictionary = clip->getClientProperty("soundVolume").as<MapBase>();
    if (!dictionary)
        throw Error("soundVolume is not a Dictionary in " + dictionaryFqdn);
    return dictionary;
}

void SoundPlayer::updateSoundProperties(Ref<SoundDefinition> definition, Ref<MapBase> dictionary)
{
    // An entry that isn't a number leaves the volume as it was.
    Value volume = dictionary->valueOf(definition->linkageName());
    if (volume.isNumber())
        definition->setVolume(volume.toNumber());
}
