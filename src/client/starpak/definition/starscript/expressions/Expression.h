#pragma once

#include "starpak/definition/starscript/ScriptNode.h"

class Expression;
class FunctionInvocationContext;

using Expressions = List<Ref<Expression>>;

enum class Operator : uint8_t {
    None,
    Add,
    Subtract,
    Multiply,
    Divide,
    Modulo,
    Less,
    LessOrEqual,
    Greater,
    GreaterOrEqual,
    Equal,
    NotEqual,
    Same,
    NotSame,
    And,
    Or,
    BitAnd,
    BitOr,
    BitXor,
    ShiftLeft,
    ShiftRight,
    ShiftRightUnsigned,
    In,
    Not,
    BitNot,
    Plus,
    Negate,
    TypeOf,
    Void,
    Increment,
    Decrement,
    Last = Decrement
};
// "+"
Text signOf(Operator operation);

// A piece of a script that has a value.
class Expression : public ScriptNode {
    CLASS()
public:
    // What Operand.h can look at without asking for the value.
    enum class Shape : uint8_t { Other, Name, Literal };
    explicit Expression(Shape shape = Shape::Other) : shape(shape) {}
    const Shape shape;

    UNLISTED virtual Value evaluate(FunctionInvocationContext& context) = 0;
    // Calls the function that the value is.
    UNLISTED virtual Value call(FunctionInvocationContext& context, const Ref<Expressions>& arguments);

    // Of what can stand left of "=". The operand replaces the value, or is combined with it. Without one it is 1; only
    // then the result counts: what is stored now, or what was there before.
    UNLISTED virtual Value store(
        FunctionInvocationContext& context, Operator operation, Expression* operand, bool answerOld);
    // The statement "delete".
    UNLISTED virtual void remove(FunctionInvocationContext& context);

    // As it would stand in the source.
    Text toString() const override = 0;
};

// "a, b"
Text joined(const Ref<Expressions>& expressions);
