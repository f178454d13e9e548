#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// A clip gives one of its frames to all others by a label such as "::Lobby.Banner::". They send it there with
// "@xPlay=Lobby.Banner", as long as it is on the stage and no other clip there has the same label.

class GlobalFrameRegistrationCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit GlobalFrameRegistrationCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _label;
    Text _markerKey;
};

// Answers for a clip with such a label.
class GlobalFrameRegistrationHelper : public Object {
    CLASS()
public:
    // The client property of the clip that asks, where the others put themselves.
    static constexpr const char* TheList = "$rara_clips_with_global_frame_labels";

    static Ref<List<Ref<RaraClip>>> collectRaraClipsWithLabel(Ref<RaraClip> requestingClip, Text label);
    static Text computeEventName(Text label) { return "GlobalFramesLookupRequest__" + label; }

    GlobalFrameRegistrationHelper(Ref<RaraClip> clip, Text label);

private:
    void onLookup(Ref<RaraClip> requestingClip);

    // Which holds this object.
    Weak<RaraClip> _clip;
};

class GlobalGotoCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // WAIT holds the clip that asks until the other one has played to its end.
    static constexpr int PLAY = 0, STOP = 1, WAIT = 2;

    GlobalGotoCommand(Text label, int command);
    // "@xPlay=Lobby.Banner" asks for "::Lobby.Banner::".
    static Text findLabelName(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _label;
    int _command;
};
