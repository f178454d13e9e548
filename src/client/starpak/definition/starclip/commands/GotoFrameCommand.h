#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

class GotoFrameParameter : public Enum {
    CLASS()
public:
    static Constant<GotoFrameParameter> FrameLabel, FrameNumber, VarName;
};

// Sends a clip to a frame, and plays or stops there.
class GotoFrameCommand : public RecordedCommand {
    CLASS()
public:
    // From "@play", "@stop", or "@play > path.to.clip > #Label > #OtherwiseLabel".
    static Ref<OrvixCommand> fromLabel(Text text);

    // From 0.
    int frameNumber = 0;
    Text frameLabel;
    // Carried only.
    Text varName;
    // From the running clip to the one that goes.
    Ref<List<Text>> callersPath;
    // After the jump; else it stops.
    bool play = false;
    Ref<GotoFrameParameter> parameterType = GotoFrameParameter::FrameNumber;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override;

private:
    [[noreturn]] void raiseNoTarget(Ref<RaraClip> source) const;

    // For clips that lack the label.
    Text _defaultLabel;
};

class PlayCommand : public RecordedCommand {
    CLASS()
public:
    // Acts on the clip that runs it.
    PROPERTY static Ref<PlayCommand> shared();

    // From the running clip to the one that plays.
    Ref<List<Text>> callersPath;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override { callersPath = nullptr; }
};

class StopCommand : public RecordedCommand {
    CLASS()
public:
    PROPERTY static Ref<StopCommand> shared();

    Ref<List<Text>> callersPath;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override { callersPath = nullptr; }
};
