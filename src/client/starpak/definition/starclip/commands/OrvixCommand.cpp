/*
 * Maps the record id of a command to its name by position, so the table and the list of constants
 * must change together. For example, id 45 is at index 1, which is Stop.
 */
#include "starpak/definition/starclip/commands/OrvixCommand.h"

#include "starpak/definition/RaraPakTagId.h"

// The record ids of the commands, in the order of the names.
static constexpr int kRecords[] = {10, 45, 19, 7, 38, 23, 11, 39, 17, 16, 2, 5, 4, 43, 44, 18, 22, 20, 54, 48, 47, 50,
    51, 52, 53, 55, 56, -1, 61, 62, 63, 68, 74};

Ref<OrvixCommandName> OrvixCommandName::ofRecord(Ref<RaraPakTagId> tag)
{
    auto at = std::find(std::begin(kRecords), std::end(kRecords), tag->id());
    // An id that isn't in the table gives the index after the last name, for which there is no
    // constant, so the result is null.
    return constantAt<OrvixCommandName>(int(at - std::begin(kRecords)));
}

Text OrvixCommandName::name() const
{
    return this == RunNativeFunctionCommand.ref() ? "RunNativeCommand" : Enum::name();
}
