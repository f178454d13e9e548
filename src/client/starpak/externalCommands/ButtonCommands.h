#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@SmartButton": the clip is a button.
class InitSmartButtonCommand2 : public ExternalOrvixCommand {
    CLASS()
public:
    PROPERTY static Ref<InitSmartButtonCommand2> shared();

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@enable path.to.clip" and "@disable path.to.clip": the clip there is a button, and can be clicked or not.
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
