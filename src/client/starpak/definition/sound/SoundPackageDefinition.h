#pragma once

#include "starpak/definition/ExportedDefinition.h"
#include "starpak/definition/sound/IRaraPakSound.h"

class RaraPak;
class RaraPakSoundDefinition2;
class SoundPackageDefinition;

// How a sound with several recordings chooses the next one.
class SoundPlaybackMethod : public Enum {
    CLASS()
public:
    static Constant<SoundPlaybackMethod> Cyclic, Random, RandomNoRepeat;

    // Returns the method with this code, or null if the code is unknown. The sound then always plays its first
    // recording.
    static Ref<SoundPlaybackMethod> fromCode(int code) { return constantAt<SoundPlaybackMethod>(code); }
};

// One recording of a sound.
class SoundPlaybackData : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    int binaryDefinitionId = 0;
    // The volume relative to that of the sound.
    double volume = 1;
    Ref<Sound> sound;

    Ref<SoundDefinition> play(Ref<SoundPlayConfiguration> configuration = nullptr);

    PROPERTY Ref<RaraPakSoundDefinition2> soundDefinition() const { return _soundDefinition.get(); }
    PROPERTY void setSoundDefinition(Ref<RaraPakSoundDefinition2> definition) { _soundDefinition = definition; }

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

private:
    Weak<RaraPakSoundDefinition2> _soundDefinition;
};

// A sound with one or more recordings. It chooses one of them each time it is played.
class RaraPakSoundDefinition2 : public ExportedDefinition, public virtual IRaraPakSound {
    CLASS()
public:
    Ref<SoundPlaybackMethod> playbackMethod = SoundPlaybackMethod::Cyclic;
    Ref<List<Ref<SoundPlaybackData>>> playbacks = make<List<Ref<SoundPlaybackData>>>();

    void postReadFromStream(Ref<SoundPackageDefinition> package) { _soundPackage = package; }
    PROPERTY Ref<SoundPackageDefinition> soundPackage() const { return _soundPackage.get(); }

    Ref<Sound> getSound() override { return choosePlayback()->sound; }
    double getStartTime() override { return 0; }
    // Releases all sounds of the sound package to which this sound belongs, because they are loaded together.
    void disposeSound() override;
    void loadFromBytes(bool clearSourceByteArrayOnSuccess) override;
    Ref<SoundDefinition> play(Ref<SoundPlayConfiguration> configuration = nullptr) override;
    Ref<SoundDefinition> createSoundDefinition() override;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

private:
    Ref<SoundPlaybackData> choosePlayback();
    int randomIndex() const;

    Weak<SoundPackageDefinition> _soundPackage;
    int _lastIndex = -1;
};

// Sounds that are loaded and released together. Sounds with the same recording share it.
class SoundPackageDefinition : public MediaDefinition {
    CLASS()
public:
    // The name in the package file. The sound package can't be found by it, because it isn't exported.
    Text linkageName;
    Ref<List<Ref<RaraPakSoundDefinition2>>> soundDefinitions = make<List<Ref<RaraPakSoundDefinition2>>>();

    void initModel(Ref<RaraPak> pak) { _pak = pak; }
    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }

    void loadFromBytes(bool clearSourceByteArrayOnSuccess);
    Ref<Sound> getSoundByBinaryDataId(int id) const { return _sounds ? _sounds->get(id) : nullptr; }
    void disposeSounds();

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

private:
    // Loads a recording. Returns null if that isn't possible.
    Ref<Sound> load(int recording, bool clearSourceByteArrayOnSuccess) const;

    Weak<RaraPak> _pak;
    // The recordings by their id, or null if they are not loaded.
    Ref<Map<int, Ref<Sound>>> _sounds;
};
