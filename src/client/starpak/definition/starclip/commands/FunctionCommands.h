#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

// A named block of commands.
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

// A named value, with which every clip of a definition begins.
class OrvixGetterFunction : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text name = "";
    Value value;

    // Null for no list. Of two with one name the later wins.
    static Ref<Record> toDictionary(Ref<List<Ref<OrvixGetterFunction>>> list);

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// Runs the blocks of that name: "shake", or "path.to.clip.shake".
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

// Ends the block or the frame's commands.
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

// Compares what a path leads to with a value.
class IfCommandCondition : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text path = "";
    Ref<ConditionOperator> comparison = ConditionOperator::Equal;
    // "${path}" compares with what that leads to.
    Value value;

    bool isMet(Ref<RaraClip> clip) const;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// Runs one list of commands when all conditions are met, else the other.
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

// Calls a function of the program that a path leads to.
class RunNativeFunctionCommand : public RecordedCommand {
    CLASS()
public:
    Text path = "";
    Ref<Array> arguments = make<Array>();

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Makes an object of a script class, and hands the clip to a function of it.
class RunScriptCommand : public RecordedCommand {
    CLASS()
public:
    Text className = "";
    Text function = "run";

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
