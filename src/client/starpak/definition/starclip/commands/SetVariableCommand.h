#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// Writes a value somewhere: into a map, a member of an object, or else a client property of a clip.
class SetVariableCommand : public RecordedCommand {
    CLASS()
public:
    // From "@set path.to.key = expression"; the expression is a number, true, false, "text" or a path.
    static Ref<OrvixCommand> fromSetDirective(Text text);
    // From "@XClipName=name": makes the clip known in its package under that name.
    static Ref<OrvixCommand> fromSetClipNameDirective(Text label);

    // The last one is the key, the others lead to what has it.
    Ref<List<Text>> path;
    Value value;
    // Errors are told to the testers, and the clip goes on.
    bool failSafe = false;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override;

private:
    void set(Ref<RaraClip> clip) const;
    Value computeValue(Ref<RaraClip> clip) const;
    static Value evaluate(Ref<RaraClip> clip, Text expression);
};

// Gives a client property its first value; one that the clip has already stays.
class InitVariableCommand : public RecordedCommand {
    CLASS()
public:
    Text variable = "";
    Value value;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
