#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

class GotoFrameParameter : public Enum {
    CLASS()
public:
    static Constant<GotoFrameParameter> FrameLabel, FrameNumber, VarName;
};

// Sends a clip to a frame, where it plays on or stops.
class GotoFrameCommand : public RecordedCommand {
    CLASS()
public:
    // Creates the command from a label such as "@play", "@stop", or "@play > path.to.clip > #Label > #OtherwiseLabel".
    static Ref<OrvixCommand> fromLabel(Text text);

    // The index of the frame, starting with 0.
    int frameNumber = 0;
    Text frameLabel;
    // The name of a variable. It is stored in packages, but never used.
    Text varName;
    // The path from the clip with this command to the clip that changes its frame.
    Ref<List<Text>> callersPath;
    // Whether the clip plays on from the frame. Otherwise it stops there.
    bool play = false;
    Ref<GotoFrameParameter> parameterType = GotoFrameParameter::FrameNumber;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override;

private:
    [[noreturn]] void raiseNoTarget(Ref<RaraClip> source) const;

    // The label to use if the clip doesn't have the frameLabel.
    Text _defaultLabel;
};

// Plays a clip.
class PlayCommand : public RecordedCommand {
    CLASS()
public:
    // Returns a command that plays the clip which runs it.
    PROPERTY static Ref<PlayCommand> shared();

    // The path from the clip with this command to the clip that plays.
    Ref<List<Text>> callersPath;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override { callersPath = nullptr; }
};

// Stops a clip.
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
