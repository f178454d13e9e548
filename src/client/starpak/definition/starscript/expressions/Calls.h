/*
 * Declares the nodes for calls, for new objects and for functions inside functions. Most of the
 * work at run time is done in apply(), which the inherited Expression::code() supplies with the
 * computed operands. A call overrides code() instead, since its function expression decides how
 * the call is compiled.
 */
#pragma once

#include "starpak/definition/starscript/clazz/SvmFunction.h"

// Calls a function: function(arguments)
class InvocationExpression : public Expression {
    CLASS()
public:
    Ref<Expression> function;
    Ref<Expressions> arguments = make<Expressions>();
    UNLISTED void code(Coder& coder, int to) override;
    Text toString() const override { return function->toString() + "(" + joined(arguments) + ")"; }
};

// Creates an object of a class: new className(arguments)
class InstantiationExpression : public Expression {
    CLASS()
public:
    Text className;
    Ref<Expressions> arguments = make<Expressions>();
    // apply() gets the values in this order, so operands[0] is the first argument.
    UNLISTED std::vector<Ref<Expression>> operands() const override { return arguments->items(); }
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return "new " + className + "(" + joined(arguments) + ")"; }
};

// A function without a name: function (parameters) { commands }
class InnerFunctionExpression : public Expression {
    CLASS()
public:
    // The same SvmFunction goes into each closure that apply() makes.
    Ref<SvmFunction> function;
    UNLISTED void code(Coder& coder, int to) override;
    // There are no operands, because the closure takes what it needs from the context.
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return "function " + blockText(function->commands()); }
};

// Defines a function inside another one: function name(parameters) { commands }
class DefineFunctionCommand : public Command {
    CLASS()
public:
    Ref<SvmFunction> function;
    UNLISTED void code(Coder& coder) override;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return "function " + function->name + blockText(function->commands()); }
};
