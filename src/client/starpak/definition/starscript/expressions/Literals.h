#pragma once

#include "starpak/definition/starscript/expressions/Expression.h"

// A value that is written in the script.
class Literal : public Expression {
    CLASS()
public:
    explicit Literal(Value value = nullptr) : Expression(Shape::Literal), value(std::move(value)) {}
    Value value;
    UNLISTED void code(Coder& coder, int to) override;
    Text toString() const override { return value.toText(); }
};

class BooleanExpression : public Literal {
    CLASS()
public:
    explicit BooleanExpression(bool value = false) : Literal(value) {}
};

class IntegerExpression : public Literal {
    CLASS()
public:
    explicit IntegerExpression(int value = 0) : Literal(value) {}
};

class DoubleExpression : public Literal {
    CLASS()
public:
    explicit DoubleExpression(double value = 0) : Literal(value) {}
};

class NaNExpression : public Literal {
    CLASS()
public:
    NaNExpression() : Literal(NaN) {}
};

class StringExpression : public Literal {
    CLASS()
public:
    explicit StringExpression(Text value = "") : Literal(std::move(value)) {}
    Text toString() const override { return "\"" + value.toText() + "\""; }
};

class NullExpression : public Literal {
    CLASS()
};

// Creates an object with the given members: {name: value}
class DynamicObjectExpression : public Expression {
    CLASS()
public:
    Ref<List<Text>> names = make<List<Text>>();
    Ref<Expressions> values = make<Expressions>();
    UNLISTED std::vector<Ref<Expression>> operands() const override;
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override;
};

// Creates a list: [a, b]
class ArrayExpression : public Expression {
    CLASS()
public:
    Ref<Expressions> items = make<Expressions>();
    UNLISTED std::vector<Ref<Expression>> operands() const override { return items->items(); }
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return "[" + joined(items) + "]"; }
};

// Creates a list whose elements have a certain type: new <int>[a, b]
class VectorInitExpression : public Expression {
    CLASS()
public:
    Text elementType;
    Ref<Expressions> items = make<Expressions>();
    UNLISTED std::vector<Ref<Expression>> operands() const override { return items->items(); }
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return "new <" + elementType + ">[" + joined(items) + "]"; }
};

// Creates an empty list for the elements that a script names: "int", "Number", "String" or a class.
Ref<ListBase> newVector(const Text& elementType);
