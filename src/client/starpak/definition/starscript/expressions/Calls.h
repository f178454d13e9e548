#pragma once

#include "starpak/definition/starscript/clazz/SvmFunction.h"

// function(arguments)
class InvocationExpression : public Expression {
    CLASS()
public:
    Ref<Expression> function;
    Ref<Expressions> arguments = make<Expressions>();
    Value evaluate(FunctionInvocationContext& context) override { return function->call(context, arguments); }
    Text toString() const override { return function->toString() + "(" + joined(arguments) + ")"; }
};

// new className(arguments)
class InstantiationExpression : public Expression {
    CLASS()
public:
    Text className;
    Ref<Expressions> arguments = make<Expressions>();
    Value evaluate(FunctionInvocationContext& context) override;
    Text toString() const override { return "new " + className + "(" + joined(arguments) + ")"; }
};

// function (parameters) { commands }
class InnerFunctionExpression : public Expression {
    CLASS()
public:
    Ref<SvmFunction> function;
    Value evaluate(FunctionInvocationContext& context) override;
    Text toString() const override { return "function " + blockText(function->commands()); }
};

// function name(parameters) { commands } among statements
class DefineFunctionCommand : public Command {
    CLASS()
public:
    Ref<SvmFunction> function;
    Completion execute(FunctionInvocationContext& context) override;
    Text toString() const override { return "function " + function->name + blockText(function->commands()); }
};
