#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// A block of commands that a clip can run by its name.
class CodeBlockFunction : public Object, public virtual OrvixFunction {
    CLASS()
public:
    Text functionName = "";
    Ref<List<Ref<OrvixCommand>>> commands = make<List<Ref<OrvixCommand>>>();

    PROPERTY Text name() override { return functionName; }
    PROPERTY Ref<OrvixFunctionType> functionType() override { return OrvixFunctionType::CodeBlock; }
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override { commands = nullptr; }
};

// A client property (a named value that is stored in a clip) that every new clip with the same definition starts with.
class OrvixGetterFunction : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text name = "";
    Value value;

    // Returns the values of the properties in the list by their names, or null if the list is null. If two values have
    // the same name, the later one is used.
    static Ref<Record> toDictionary(Ref<List<Ref<OrvixGetterFunction>>> list);

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// Runs the block of commands with this name, such as "shake" or "path.to.clip.shake".
class CallFunctionCommand : public RecordedCommand {
    CLASS()
public:
    static void invokeFunction(Ref<RaraClip> clip, Text path);

    Text path = "";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override { invokeFunction(clip, path); }
    void destroy() override { path = nullptr; }
};

// A command that skips the commands after it in the same block or frame.
class TerminateCodeBlockCommand : public RecordedCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream>) override {}
    void invoke(Ref<RaraClip> clip) override;
};

class NoOpCommand : public RecordedCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream>) override {}
    void invoke(Ref<RaraClip>) override {}
};

class ConditionOperator : public Enum {
    CLASS()
public:
    static Constant<ConditionOperator> Equal, NotEqual, Less, LessOrEqual, Greater, GreaterOrEqual;
    static Ref<ConditionOperator> fromCode(int code);
};

// Compares the value to which a path leads, such as "SharedMap().level", with another value.
class IfCommandCondition : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text path = "";
    Ref<ConditionOperator> comparison = ConditionOperator::Equal;
    // The value to compare with. A text such as "${path}" stands for the value to which that path leads.
    Value value;

    bool isMet(Ref<RaraClip> clip) const;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// Runs one list of commands if all conditions are met, and the other one if not.
class IfCommand : public RecordedCommand {
    CLASS()
public:
    Ref<List<Ref<IfCommandCondition>>> conditions = make<List<Ref<IfCommandCondition>>>();
    Ref<List<Ref<OrvixCommand>>> commands = make<List<Ref<OrvixCommand>>>();
    Ref<List<Ref<OrvixCommand>>> otherwise = make<List<Ref<OrvixCommand>>>();

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
    void destroy() override;
};

// Calls the function to which a path leads from the clip.
class RunNativeFunctionCommand : public RecordedCommand {
    CLASS()
public:
    Text path = "";
    Ref<Array> arguments = make<Array>();

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Creates an object of a script class, and calls one of its functions with the clip as argument.
class RunScriptCommand : public RecordedCommand {
    CLASS()
public:
    Text className = "";
    Text function = "run";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
