#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// These hold the clip on their frame until something has happened. Then it plays, even if it did not before.

// "@wait_for > path.to.clip > #Label": until that clip has played from the label to its end.
class WaitForCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _path, _frameLabel;
};

// "@wait_for_signal name": until somebody dispatches the shared signal.
class WaitForSignalCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForSignalCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _signalName;
};

// "@wait_for_button name": until the button somewhere in the clip is clicked.
class WaitForButton : public ExternalOrvixCommand {
    CLASS()
public:
    explicit WaitForButton(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _buttonName;
};
