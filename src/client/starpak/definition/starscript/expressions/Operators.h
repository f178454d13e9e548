#pragma once

#include "starpak/definition/starscript/expressions/Expression.h"

// An operator between two values, such as left + right
class BinaryExpression : public Expression {
    CLASS()
public:
    Ref<Expression> left;
    Operator operation = Operator::Add;
    Ref<Expression> right;
    UNLISTED void code(Coder& coder, int to) override;
    Text toString() const override;
};

// An operator between two values, such as left + right, in scripts of old packages.
class ComputationalExpression : public BinaryExpression {
    CLASS()
};

// An operator before a value: -value, !value, ++value
class UnaryExpression : public Expression {
    CLASS()
public:
    Operator operation = Operator::Not;
    Ref<Expression> operand;
    UNLISTED void code(Coder& coder, int to) override;
    UNLISTED std::vector<Ref<Expression>> operands() const override { return {operand}; }
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return signOf(operation) + operand->toString(); }
};

// An operator after a value: value++, value--
class PostfixExpression : public Expression {
    CLASS()
public:
    Ref<Expression> operand;
    Operator operation = Operator::Increment;
    UNLISTED void code(Coder& coder, int to) override;
    UNLISTED void codeUnused(Coder& coder) override;
    Text toString() const override { return operand->toString() + signOf(operation); }
};

// Chooses one of two values: condition ? value : otherwise
class ConditionalExpression : public Expression {
    CLASS()
public:
    Ref<Expression> condition, value, otherwise;
    UNLISTED void code(Coder& coder, int to) override;
    Text toString() const override;
};

// The value if it has the given type, otherwise null: value as type
class CastExpression : public Expression {
    CLASS()
public:
    Ref<Expression> value;
    Text type;
    UNLISTED std::vector<Ref<Expression>> operands() const override { return {value}; }
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return value->toString() + " as " + type; }
};

// Checks whether a value has the given type: value is type
class InstanceOfExpression : public Expression {
    CLASS()
public:
    Ref<Expression> value;
    Text type;
    UNLISTED std::vector<Ref<Expression>> operands() const override { return {value}; }
    UNLISTED Value apply(FunctionInvocationContext& context, Values operands) override;
    Text toString() const override { return value->toString() + " is " + type; }
};

// Returns the result of an operator between two values.
Value combined(Operator operation, const Value& a, const Value& b);
