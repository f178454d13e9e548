#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// These commands stop the clip at their frame until something has happened. Then the clip plays, even if it didn't
// before.

// "@wait_for > path.to.clip > #Label" plays the other clip from the label, and waits until it has reached the end.
class WaitForCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _path, _frameLabel;
};

// "@wait_for_signal name" waits until the shared signal is dispatched.
class WaitForSignalCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForSignalCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _signalName;
};

// "@wait_for_button name" waits until the player clicks this button in the clip.
class WaitForButton : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForButton(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _buttonName;
};
