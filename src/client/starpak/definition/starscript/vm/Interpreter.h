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
    // Variables, and names that can refer to anything. readVariable returns the unknown member if the name isn't a
    // variable. writeItem assigns the next item of a loop to a variable that was declared before the loop.
    UNLISTED static Instruction::Step declare, set, increment, readThis, readName, writeName, readVariable, writeItem;
    // Members. Those with "Own" in their name access members of "this".
    UNLISTED static Instruction::Step getOwn, setOwn, getMember, setMember, setSuper, getAt, setAt, removeAt;
    // Operators. combine can compute all of them.
    UNLISTED static Instruction::Step add, subtract, multiply, toNumber, combine;
    // Calls. callFound calls the function that readVariable has found before the arguments were computed.
    UNLISTED static Instruction::Step callName, callFound, callOwn, callMember, callSuper, callAt, callValue;
    // Calls apply() of the statement or expression.
    UNLISTED static Instruction::Step apply;
    // Errors. fail throws one with a message, failMissing one for an expression of an unknown kind.
    UNLISTED static Instruction::Step fail, failMissing;
    UNLISTED static Instruction::Step jump, jumpIf, jumpIfLess, jumpIfCombined, nextItem;
    // The statements in a try run in a separate loop of the interpreter. leave ends this loop, and giveBack returns
    // from the function.
    UNLISTED static Instruction::Step tryAndCatch, tryAndFinish, leave, giveBack;

private:
    // Runs instructions, including those of called functions, until the call returns or a jump leads out of the range
    // before `end`. Returns the target of that jump, or null if the call has returned.
    static const Instruction* runFrom(
        FunctionInvocationContext& base, const Instruction* first, const Instruction* end);
};
