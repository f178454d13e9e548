#pragma once

#include "starpak/definition/starscript/expressions/Expression.h"

class BooleanExpression : public Expression {
    CLASS()
public:
    bool value = false;
    Value evaluate(FunctionInvocationContext&) override { return value; }
    Text toString() const override { return Text::of(value); }
};

class IntegerExpression : public Expression {
    CLASS()
public:
    int value = 0;
    Value evaluate(FunctionInvocationContext&) override { return value; }
    Text toString() const override { return Text::of(value); }
};

class DoubleExpression : public Expression {
    CLASS()
public:
    double value = 0;
    Value evaluate(FunctionInvocationContext&) override { return value; }
    Text toString() const override { return Text::of(value); }
};

class NaNExpression : public Expression {
    CLASS()
public:
    Value evaluate(FunctionInvocationContext&) override { return NaN; }
    Text toString() const override { return "NaN"; }
};

class StringExpression : public Expression {
    CLASS()
public:
    Text value = "";
    Value evaluate(FunctionInvocationContext&) override { return value; }
    Text toString() const override { return "\"" + value + "\""; }
};

class NullExpression : public Expression {
    CLASS()
public:
    Value evaluate(FunctionInvocationContext&) override { return nullptr; }
    Text toString() const override { return "null"; }
};

// {name: value}
class DynamicObjectExpression : public Expression {
    CLASS()
public:
    Ref<List<Text>> names = make<List<Text>>();
    Ref<Expressions> values = make<Expressions>();
    Value evaluate(FunctionInvocationContext& context) override;
    Text toString() const override;
};

// [a, b]
class ArrayExpression : public Expression {
    CLASS()
public:
    Ref<Expressions> items = make<Expressions>();
    Value evaluate(FunctionInvocationContext& context) override;
    Text toString() const override { return "[" + joined(items) + "]"; }
};

// new <int>[a, b]
class VectorInitExpression : public Expression {
    CLASS()
public:
    Text elementType;
    Ref<Expressions> items = make<Expressions>();
    Value evaluate(FunctionInvocationContext& context) override;
    Text toString() const override { return "new <" + elementType + ">[" + joined(items) + "]"; }
};
