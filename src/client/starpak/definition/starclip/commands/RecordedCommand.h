#pragma once

#include "starpak/definition/starclip/commands/OrvixCommand.h"

// The base of the commands that packages carry.
class RecordedCommand : public Object, public virtual OrvixCommand {
    CLASS()
public:
    PROPERTY Ref<OrvixCommandName> name() override { return OrvixCommandName::ofRecord(getPakTagId()); }
    void destroy() override {}
};
