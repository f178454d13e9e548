#pragma once

#include "starpak/definition/starclip/commands/OrvixCommand.h"

// The base of all commands that are stored in packages.
class RecordedCommand : public Object, public virtual OrvixCommand {
    CLASS()
public:
    PROPERTY Ref<OrvixCommandName> name() override { return OrvixCommandName::ofRecord(getPakTagId()); }
    void destroy() override {}
};
