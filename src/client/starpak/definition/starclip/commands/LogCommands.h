#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// For artists at work on a clip.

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
    // "debug", "info", "warn" or "error".
    Text level = "info";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Logs what a path leads to.
class LogVarCommand : public RecordedCommand {
    CLASS()
public:
    Text path = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
