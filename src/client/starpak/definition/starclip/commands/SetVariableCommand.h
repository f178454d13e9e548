#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// Sets a value in a map, a member of an object, or a client property of a clip.
class SetVariableCommand : public RecordedCommand {
    CLASS()
public:
    // Creates the command from a label such as "@set path.to.key = expression". The expression is a number, true,
    // false, "text" or a path.
    static Ref<OrvixCommand> fromSetDirective(Text text);
    // Creates the command from a label such as "@XClipName=name", which lets other clips of the package find this one
    // by name.
    static Ref<OrvixCommand> fromSetClipNameDirective(Text label);

    // The path to the value that is set. Its last part is the name of the value, and the others lead to the object that
    // has it.
    Ref<List<Text>> path;
    Value value;
    // If true, errors are only reported to testers, and the clip continues.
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

// Sets a client property, unless the clip already has it.
class InitVariableCommand : public RecordedCommand {
    CLASS()
public:
    Text variable = "";
    Value value;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
