#pragma once

#include "starpak/definition/starscript/clazz/ClassType.h"
#include "starpak/definition/starscript/commands/Command.h"
#include "starpak/definition/starscript/expressions/Expression.h"

class WhileLoopCommand : public Command {
    CLASS()
public:
    Ref<Expression> condition;
    Ref<Statements> commands = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

class DoWhileCommand : public Command {
    CLASS()
public:
    Ref<Statements> commands = make<Statements>();
    Ref<Expression> condition;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

class ForLoopCommand : public Command {
    CLASS()
public:
    Ref<Statements> start = make<Statements>();
    // Null goes on for ever.
    Ref<Expression> condition;
    Ref<Statements> step = make<Statements>();
    Ref<Statements> commands = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Goes through the values of a list or map, or through its keys. What the loop adds is not visited.
class ForEachCommand : public Command {
    CLASS()
public:
    Text name;
    // Null for a variable that was declared before.
    Ref<ClassType> type;
    bool overKeys = false;
    Ref<Expression> collection;
    Ref<Statements> commands = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override;
};

class BreakCommand : public Command {
    CLASS()
public:
    UNLISTED void code(Coder& coder) override;
    Text toString() const override { return "break;"; }
};

class ContinueCommand : public Command {
    CLASS()
public:
    UNLISTED void code(Coder& coder) override;
    Text toString() const override { return "continue;"; }
};
