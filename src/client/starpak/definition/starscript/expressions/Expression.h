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
// Returns the operator as it is written in a script, such as "+".
Text signOf(Operator operation);

// A part of a script that has a value.
class Expression : public ScriptNode {
    CLASS()
public:
    // Whether the expression is a name, a literal, or anything else. The values of names and literals can often be used
    // directly, without an instruction that computes them.
    enum class Shape : uint8_t { Other, Name, Literal };
    explicit Expression(Shape shape = Shape::Other) : shape(shape) {}
    const Shape shape;

    // ---- Compiling, with the help of vm/Coder.h ----

    // Adds the instructions that compute the value and store it in the register `to`. By default, they compute the
    // operands and call apply().
    UNLISTED virtual void code(Coder& coder, int to);
    // Adds the instructions that evaluate the expression when its value isn't needed.
    UNLISTED virtual void codeUnused(Coder& coder);
    // Adds the instructions that call the function which is the value of the expression.
    UNLISTED virtual void codeCall(Coder& coder, const Ref<List<Ref<Expression>>>& arguments, int to);
    // Adds the instructions that assign to the expression. The operand replaces the old value or, with an operation
    // such as in a += b, is combined with it. Without an operand, as in ++a, the value changes by 1. The register `to`
    // then gets the new value or, if `answerOld` is true, the old one.
    UNLISTED virtual void codeStore(
        Coder& coder, Operator operation, const Ref<Expression>& operand, int to, bool answerOld);
    // Adds the instructions that delete the member or item to which the expression refers.
    UNLISTED virtual void codeRemove(Coder& coder);

    // ---- Running ----

    // Returns the expressions whose values apply() needs.
    UNLISTED virtual std::vector<Ref<Expression>> operands() const { return {}; }
    // Evaluates the expression on its own. Used for the initial values of fields and the default values of parameters.
    UNLISTED Value evaluateFor(const Ref<SvmClassInstance>& object, SvmFunction* function = nullptr);

    // Returns the expression as it is written in a script.
    Text toString() const override = 0;

private:
    // The compiled code that evaluateFor() runs.
    Ref<FunctionCode> _alone;
};

// Returns the expressions as they are written in a script, with commas between them.
Text joined(const Ref<Expressions>& expressions);
