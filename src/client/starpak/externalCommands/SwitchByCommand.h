#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@switch_by room.kind": the clip stands at the label that the value there names. "@BuddyAccessory hat" goes by the
// "accessory_hat" of the screen's root.
class SwitchByCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<OrvixCommand> fromFrameLabel(Text label);
    static Ref<OrvixCommand> byBuddyAccessory(Text label);
    explicit SwitchByCommand(Text path) : _path(std::move(path)) {}

    // The values have changed: the clip and those below it switch again.
    static void refresh(Ref<RaraClip> clip);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    static void switchAgain(const Ref<RaraClip>& clip);
    void switchClip(const Ref<RaraClip>& clip) const;

    Text _path;
};
