#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// These commands help artists to debug a clip.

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

// Logs the value at a path.
class LogVarCommand : public RecordedCommand {
    CLASS()
public:
    Text path = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
