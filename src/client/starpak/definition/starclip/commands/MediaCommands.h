#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// Plays a sound of the clip's package, else of any other. One that is playing begins again.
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

// Ends what a PlaySoundCommand of the same package began.
class StopSoundCommand : public RecordedCommand {
    CLASS()
public:
    Text linkageName = "";
    // Duration in seconds.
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
