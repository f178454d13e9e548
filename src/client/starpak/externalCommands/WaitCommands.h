#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// Frame labels that stop the clip until something has happened. Then the clip plays, even if it didn't before.

// "@wait_for > path.to.clip > #Label" plays another clip from its label "#Label". The clip with the command stops until
// the other one has reached the end, and then plays.
class WaitForCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _path, _frameLabel;
};

// "@wait_for_signal name" stops the clip until the shared signal with this name is dispatched, and then plays it.
class WaitForSignalCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForSignalCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _signalName;
};

// "@wait_for_button name" stops the clip until the player clicks the button with this name in it, and then plays it.
class WaitForButton : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForButton(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _buttonName;
};
