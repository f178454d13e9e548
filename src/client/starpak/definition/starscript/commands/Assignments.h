#pragma once

#include "starpak/definition/starscript/clazz/ClassType.h"
#include "starpak/definition/starscript/commands/Command.h"
#include "starpak/definition/starscript/expressions/Expression.h"

// An expression that is used as a statement.
class EvaluateExpressionCommand : public Command {
    CLASS()
public:
    Ref<Expression> expression;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Declares a variable: var name:type = value;
class VarInitCommand : public Command {
    CLASS()
public:
    Text name;
    Ref<ClassType> type = ClassType::Type_Object();
    Ref<Expression> value;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Assigns a value: target = value; or, with an operator, target += value;
class AssignmentCommand : public Command {
    CLASS()
public:
    Ref<Expression> target;
    Operator operation = Operator::None;
    Ref<Expression> value;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Assigns a value in scripts of old packages: target = value; Such scripts don't declare their variables.
class SetCommand : public Command {
    CLASS()
public:
    Ref<Expression> target, value;
    // Returns the name of the variable, or null if the target is not just a name.
    Text variableName() const;
    UNLISTED void code(Coder& coder) override;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override;
};
class AddCommand : public Command {
    CLASS()
public:
    Ref<Expression> target, value;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Removes a member or an item: delete target;
class DeleteCommand : public Command {
    CLASS()
public:
    Ref<Expression> target;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// Calls the constructor of the superclass: super(arguments);
class SuperConstructorCommand : public Command {
    CLASS()
public:
    Ref<Expressions> arguments = make<Expressions>();
    UNLISTED void code(Coder& coder) override;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override;
};
