#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

class Event;

// "@AttachToComponent stage.topBar Add" moves the clip into this part of the screen whenever the clip is added to the
// stage. "AddBelow" puts it below the other children, and "Replace" replaces the part by the clip. The client
// properties "OffsetX" and "OffsetY", which can differ by edition and platform, shift the clip.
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

// "@LayoutComponent" lets the room position the clip according to its client property "json_layoutConfiguration". The
// child "bounds" determines the clip's size.
class LayoutComponentCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};
