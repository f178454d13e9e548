#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@switch_by room.kind" reads the value at this path, and sends the clip to the label of that name. "@BuddyAccessory
// hat" reads "accessory_hat" of the clip's root.
class SwitchByCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<OrvixCommand> fromFrameLabel(Text label);
    static Ref<OrvixCommand> byBuddyAccessory(Text label);
    explicit SwitchByCommand(Text path) : _path(std::move(path)) {}

    // Runs the "@switch_by" commands of the clip and of all clips in it again if the values that they read have
    // changed. Other clips stay on the frame to which the game has sent them.
    static void refresh(Ref<RaraClip> clip);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    static void switchIfChanged(const Ref<RaraClip>& clip);

    Text _path;
};
