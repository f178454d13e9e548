#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// Runs the instructions of scripts.
class Interpreter : public Object {
    CLASS()
public:
    UNLISTED static Value run(const Ref<SvmFunction>& function, const Ref<SvmClassInstance>& classInstance,
        const Ref<FunctionInvocationContext>& sourceContext, Values arguments);
    // Runs the code of an expression on its own, such as the initial value of a field. For the default value of a
    // parameter, `function` is the function with the parameter.
    UNLISTED static Value evaluate(
        const Ref<FunctionCode>& code, const Ref<SvmClassInstance>& classInstance, SvmFunction* function);

    // ---- All kinds of instructions ----

    UNLISTED static Instruction::Step beginStatement, move;
    // Instructions for variables, and for names that can refer to anything. readVariable returns Value::unknownMember()
    // if the name isn't a variable. writeItem assigns the next item of a loop to a variable that was declared before
    // the loop.
    UNLISTED static Instruction::Step declare, set, increment, readThis, readName, writeName, readVariable, writeItem;
    // Instructions that read, set and remove the members of an object. Those with "Own" in their name access members of
    // "this".
    UNLISTED static Instruction::Step getOwn, setOwn, getMember, setMember, setSuper, getAt, setAt, removeAt;
    // Instructions that compute operators, such as a + b. `combine` can compute all operators.
    UNLISTED static Instruction::Step add, subtract, multiply, toNumber, combine;
    // Instructions that call functions. callFound calls the function that readVariable has found before the arguments
    // were computed.
    UNLISTED static Instruction::Step callName, callFound, callOwn, callMember, callSuper, callAt, callValue;
    // The instruction that calls ScriptNode::apply() of a statement or expression.
    UNLISTED static Instruction::Step apply;
    // Instructions that throw errors: fail throws one with a message, failMissing one for an expression of an unknown
    // kind.
    UNLISTED static Instruction::Step fail, failMissing;
    UNLISTED static Instruction::Step jump, jumpIf, jumpIfLess, jumpIfCombined, nextItem;
    // Instructions for try and return. The statements in a try run in a separate loop of the interpreter. `leave` ends
    // this loop, and `giveBack` returns from the function.
    UNLISTED static Instruction::Step tryAndCatch, tryAndFinish, leave, giveBack;

private:
    // Runs instructions, including those of called functions, until the call returns or a jump leads out of the range
    // before `end`. Returns the target of that jump, or null if the call has returned.
    static const Instruction* runFrom(
        FunctionInvocationContext& base, const Instruction* first, const Instruction* end);
};
