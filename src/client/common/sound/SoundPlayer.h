#pragma once

#include "common/gui/Destroyable.h"
#include "common/utils/HashMap.h"

class SoundDefinition;

// The sounds of a part of the game, each under the role that it has there. The lobby, the slot rooms and others have
// their own.
class SoundPlayer : public Object, public virtual Destroyable {
    CLASS()
public:
    virtual void init();
    // A role keeps its place when it gets another sound.
    virtual void putSound(Text role, Text className, double volume = 1);
    // Null when there is none.
    virtual Ref<SoundDefinition> getSound(Text role);
    bool containsSound(Text name) { return bool(getSound(name)); }
    // In the order in which they were registered.
    Ref<List<Ref<SoundDefinition>>> getSounds();
    // How many of the role there are, numbered from 0: "Reel0", "Reel1".
    int getSoundCount(Text role);

    // A missing sound is an error or null. Times in milliseconds.
    virtual Ref<SoundDefinition> playSound(Text role, bool failIfMissing = false, double startTime = 0, int loops = 0,
        Value sndTransform = nullptr, double length = 0);
    virtual Ref<SoundDefinition> playSoundInfinitely(Text role, bool failIfMissing = false);
    virtual void stopSound(Text role, double fadeOutSeconds = 0);
    virtual void stopAllSounds();
    virtual void fadeIn(double durationSeconds);
    virtual void mute(double durationSeconds);
    virtual void setFactor(double factor);

    // The volumes that artists gave the sounds, by their linkage names, in the property "soundVolume" of a clip.
    void updateFromSoundDictionary(Text dictionaryFqdn);
    static void updateDefinitionsByDictionary(Ref<List<Ref<SoundDefinition>>> definitions, Text dictionaryFqdn);
    // Null when there is no such clip; one without the volumes is an error.
    static Ref<MapBase> findDictionary(Text dictionaryFqdn);
    static void updateSoundProperties(Ref<SoundDefinition> definition, Ref<MapBase> dictionary);

    void destroy() override;

protected:
    // By role; null before init().
    Ref<HashMap> sounds;
};
