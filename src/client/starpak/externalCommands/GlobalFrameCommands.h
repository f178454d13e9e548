#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// A frame label such as "::Lobby.Banner::" is global: any other clip can send the clip to the frame with this label,
// with the command "@xPlay=Lobby.Banner". It works while the clip is on the stage, and no other clip there has the same
// label.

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

// Lets other clips find a clip on the stage by its global label, such as "::Lobby.Banner::".
class GlobalFrameRegistrationHelper : public Object {
    CLASS()
public:
    // The client property in which a clip that looks for a global label collects the clips that have it.
    static constexpr const char* TheList = "$rara_clips_with_global_frame_labels";

    static Ref<List<Ref<RaraClip>>> collectRaraClipsWithLabel(Ref<RaraClip> requestingClip, Text label);
    static Text computeEventName(Text label) { return "GlobalFramesLookupRequest__" + label; }

    GlobalFrameRegistrationHelper(Ref<RaraClip> clip, Text label);

private:
    void onLookup(Ref<RaraClip> requestingClip);

    // The clip that has the label. The reference is weak, because the clip owns this object.
    Weak<RaraClip> _clip;
};

// "@xPlay=Lobby.Banner" sends another clip to its frame with the global label "::Lobby.Banner::", wherever that clip is
// on the stage. "@xStop" and "@xWait" do the same.
class GlobalGotoCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // What the command does: PLAY plays the other clip from its label, and STOP stops it there. WAIT also plays it, but
    // pauses the clip with the command until the other one has reached its end.
    static constexpr int PLAY = 0, STOP = 1, WAIT = 2;

    GlobalGotoCommand(Text label, int command);
    // Returns the global label that the command refers to, such as "::Lobby.Banner::" for "@xPlay=Lobby.Banner".
    static Text findLabelName(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _label;
    int _command;
};
