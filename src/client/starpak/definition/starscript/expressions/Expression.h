#pragma once

#include "starpak/definition/starscript/ScriptNode.h"

class Coder;
class Expression;
class FunctionCode;
class FunctionInvocationContext;
class SvmClassInstance;
class SvmFunction;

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
    // What stands ready without an instruction of its own.
    enum class Shape : uint8_t { Other, Name, Literal };
    explicit Expression(Shape shape = Shape::Other) : shape(shape) {}
    const Shape shape;

    // ---- Writes the instructions that ... (vm/Coder.h) ----

    // ... leave the value at that place. Most expressions compute it from the values of others, with apply().
    UNLISTED virtual void code(Coder& coder, int to);
    // ... evaluate it for what it does.
    UNLISTED virtual void codeUnused(Coder& coder);
    // ... call the function that the value is.
    UNLISTED virtual void codeCall(Coder& coder, const Ref<List<Ref<Expression>>>& arguments, int to);
    // ... assign. The operand replaces the value, or is combined with it. Without one it is 1; only then the result
    // counts: what is stored now, or what was there before.
    UNLISTED virtual void codeStore(
        Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld);
    // ... do what the statement "delete" says.
    UNLISTED virtual void codeRemove(Coder& coder);

    // ---- When it runs ----

    // Those whose values apply() needs.
    UNLISTED virtual std::vector<Ref<Expression>> operands() const { return {}; }
    // The value by itself: the first one of an object's field, or of a function's parameter.
    UNLISTED Value evaluateFor(const Ref<SvmClassInstance>& object, SvmFunction* function = nullptr);

    // As it would stand in the source.
    Text toString() const override = 0;

private:
    // Of evaluateFor().
    Ref<FunctionCode> _alone;
};

// "a, b"
Text joined(const Ref<Expressions>& expressions);
