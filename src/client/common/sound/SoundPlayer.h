#pragma once

#include "common/gui/Destroyable.h"
#include "common/utils/HashMap.h"

class SoundDefinition;

// The sounds of one part of the game, such as the lobby or a slot room. Each sound has a role, such as "Reel0", by
// which it is played.
class SoundPlayer : public Object, public virtual Destroyable {
    CLASS()
public:
    virtual void init();
    // Adds a sound. It replaces the sound that had this role before.
    virtual void putSound(Text role, Text className, double volume = 1);
    // Returns the sound with this role, or null if there is none.
    virtual Ref<SoundDefinition> getSound(Text role);
    bool containsSound(Text name) { return bool(getSound(name)); }
    // Returns the sounds in the order in which their roles were added.
    Ref<List<Ref<SoundDefinition>>> getSounds();
    // Returns how many sounds there are with the names "Reel0", "Reel1" and so on, if `role` is "Reel".
    int getSoundCount(Text role);

    // Plays the sound with this role. If there is none, throws an error or returns null, depending on `failIfMissing`.
    // Times are in milliseconds.
    virtual Ref<SoundDefinition> playSound(Text role, bool failIfMissing = false, double startTime = 0, int loops = 0,
        Value sndTransform = nullptr, double length = 0);
    virtual Ref<SoundDefinition> playSoundInfinitely(Text role, bool failIfMissing = false);
    // Stops the sound with this role. The functions below stop, fade or silence all sounds. Durations are in seconds.
    virtual void stopSound(Text role, double fadeOutSeconds = 0);
    virtual void stopAllSounds();
    virtual void fadeIn(double durationSeconds);
    virtual void mute(double durationSeconds);
    virtual void setFactor(double factor);

    // Sets the volumes of the sounds to those that artists have specified. They are in the client property
    // "soundVolume" of the clip that is named `dictionaryFqdn`: a map from the names of the sounds in their packages to
    // volumes.
    void updateFromSoundDictionary(Text dictionaryFqdn);
    static void updateDefinitionsByDictionary(Ref<List<Ref<SoundDefinition>>> definitions, Text dictionaryFqdn);
    // Returns the volumes that the clip with this name specifies for sounds, or null if there is no such clip. Throws
    // an error if the clip lacks the client property "soundVolume".
    static Ref<MapBase> findDictionary(Text dictionaryFqdn);
    static void updateSoundProperties(Ref<SoundDefinition> definition, Ref<MapBase> dictionary);

    void destroy() override;

protected:
    // The sounds by their roles; null before init().
    Ref<HashMap> sounds;
};
