/*
 * Describes an exported sound that holds its own recording, in contrast to sounds that choose
 * among several. The binary definition supplies the bytes, and the loaded Sound is kept beside it,
 * so the bytes can be deleted while the sound stays playable.
 */
#pragma once

#include "starpak/definition/ExportedDefinition.h"
#include "starpak/definition/sound/IRaraPakSound.h"

class BinaryDataDefinition;

// A sound with one recording.
class RaraPakSoundDefinition : public ExportedDefinition, public virtual IRaraPakSound {
    CLASS()
public:
    // The position at which the sound should begin, in milliseconds.
    int startTime = 0;
    int binaryDefinitionId = 0;
    // Must be set before loadFromBytes(), which throws an error if it is null.
    Ref<BinaryDataDefinition> binaryDefinition;
    // Null before loading and after disposeSound(). play() then returns null.
    Ref<Sound> sound;

    Ref<Sound> getSound() override { return sound; }
    double getStartTime() override { return startTime; }
    void disposeSound() override;
    void loadFromBytes(bool clearSourceByteArrayOnSuccess) override;
    Ref<SoundDefinition> play(Ref<SoundPlayConfiguration> configuration = nullptr) override;
    Ref<SoundDefinition> createSoundDefinition() override;

    Text getFileName() const { return getSoundName(definitionId()); }
    // The id 12 gives "sound-12.mp3".
    static Text getSoundName(int definitionId) { return "sound-" + Text::of(definitionId) + ".mp3"; }

    // Throws an error if there are neither bytes nor a sound that was loaded from them before.
    static Ref<Sound> loadSoundFromBinaryDataDefinition(
        Ref<BinaryDataDefinition> data, bool clearSourceByteArrayOnSuccess);
    static void disposeSoundImpl(Ref<Sound> sound);

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;
};
