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
    // The loop runs while this is true. If it is null, only a break or return ends the loop.
    Ref<Expression> condition;
    Ref<Statements> step = make<Statements>();
    Ref<Statements> commands = make<Statements>();
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Visits all values or all keys of a list or map. Items that are added during the loop are not visited.
class ForEachCommand : public Command {
    CLASS()
public:
    Text name;
    // The type of the loop's variable. Null if the variable was declared before the loop.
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
