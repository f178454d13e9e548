/*
 * Declares a command that carries a single duration from the frame label to its invocation. The
 * duration is fixed at creation, and the clip doesn't influence it.
 */
#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@vibrate=200" makes the device vibrate for 200 milliseconds.
class VibrationOnceCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<VibrationOnceCommand> fromFrameLabel(Text label);
    explicit VibrationOnceCommand(int durationMillis) : _durationMillis(durationMillis) {}

    PROPERTY int durationMillis() const { return _durationMillis; }

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    int _durationMillis;
};
