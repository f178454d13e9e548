#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// Commands in the frames of a clip that help artists to debug it.

class TraceCommand : public RecordedCommand {
    CLASS()
public:
    Text text = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class LogCommand : public RecordedCommand {
    CLASS()
public:
    Text text = "";
    // The level of the message: "debug", "info", "warn" or "error".
    Text level = "info";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Logs the value to which a path leads from the clip.
class LogVarCommand : public RecordedCommand {
    CLASS()
public:
    Text path = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
