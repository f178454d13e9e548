#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@SmartButton" turns the clip into a button.
class InitSmartButtonCommand2 : public ExternalOrvixCommand {
    CLASS()
public:
    PROPERTY static Ref<InitSmartButtonCommand2> shared();

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@enable path.to.clip" and "@disable path.to.clip" turn that clip into a button, and enable or disable it.
class EnableDisableCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static Ref<OrvixCommand> fromFrameLabel(Text label);
    EnableDisableCommand(Text path, bool enabled) : _path(std::move(path)), _enabled(enabled) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _path;
    bool _enabled;
};
