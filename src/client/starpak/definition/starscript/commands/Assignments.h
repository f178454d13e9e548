#pragma once

#include "starpak/definition/starscript/clazz/ClassType.h"
#include "starpak/definition/starscript/commands/Command.h"
#include "starpak/definition/starscript/expressions/Expression.h"

class EvaluateExpressionCommand : public Command {
    CLASS()
public:
    Ref<Expression> expression;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// var name:type = value;
class VarInitCommand : public Command {
    CLASS()
public:
    Text name;
    Ref<ClassType> type = ClassType::Type_Object();
    Ref<Expression> value;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// target = value; or with an operator, target += value;
class AssignmentCommand : public Command {
    CLASS()
public:
    Ref<Expression> target;
    Operator operation = Operator::None;
    Ref<Expression> value;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// The same in old packages, which declare no variables.
class SetCommand : public Command {
    CLASS()
public:
    Ref<Expression> target, value;
    // Null when the target is more than a name.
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

// delete target;
class DeleteCommand : public Command {
    CLASS()
public:
    Ref<Expression> target;
    UNLISTED void code(Coder& coder) override;
    Text toString() const override;
};

// super(arguments);
class SuperConstructorCommand : public Command {
    CLASS()
public:
    Ref<Expressions> arguments = make<Expressions>();
    UNLISTED void code(Coder& coder) override;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override;
};
