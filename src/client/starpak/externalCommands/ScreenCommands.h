#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

class Event;

// "@AttachToComponent stage.topBar Add": whenever the clip comes to the stage, it goes into that part of the screen.
// "AddBelow" puts it under all that is there, "Replace" in the place of that part. Its client properties "OffsetX" and
// "OffsetY", also those for one edition or platform, move it there.
class AttachToComponentCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static constexpr int ADD_ABOVE = 0, ADD_BELOW = 1, REPLACE = 2;

    static Ref<OrvixCommand> fromFrameLabel(Text label);
    AttachToComponentCommand(Ref<List<Text>> path, int attachType) : _path(std::move(path)), _attachType(attachType) {}

    static bool isInstalled(Ref<RaraClip> clip);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    void onAddedToStage(Ref<Event> event);

    Ref<List<Text>> _path;
    int _attachType;
};

// "@LayoutComponent": the room lays the clip out, as its client property "json_layoutConfiguration" says. A child
// "bounds" stands for its size.
class LayoutComponentCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};
