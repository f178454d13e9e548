#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// Plays a sound of the clip's package or, if it has no such sound, of any other package. If the sound is playing
// already, it starts again.
class PlaySoundCommand : public RecordedCommand {
    CLASS()
public:
    Text linkageName = "";
    double volume = 1;
    int loops = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Stops a sound that was started by a PlaySoundCommand of the same package.
class StopSoundCommand : public RecordedCommand {
    CLASS()
public:
    Text linkageName = "";
    // How long the sound fades out, in seconds.
    double fadeOut = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class UploadTextureAtlasCommand : public RecordedCommand {
    CLASS()
public:
    Text atlasName = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class DisposeTextureAtlasCommand : public RecordedCommand {
    CLASS()
public:
    Text atlasName = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class VibrationCommand : public RecordedCommand {
    CLASS()
public:
    int milliseconds = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
