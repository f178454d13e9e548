#pragma once

#include "starpak/definition/starscript/vm/FunctionInvocationContext.h"

// Runs the instructions of scripts' functions.
class Interpreter : public Object {
    CLASS()
public:
    UNLISTED static Value run(const Ref<SvmFunction>& function, const Ref<SvmClassInstance>& classInstance,
        const Ref<FunctionInvocationContext>& sourceContext, Values arguments);
    // Code that is no function's own, as of a field's first value. That of a parameter stands in its function.
    UNLISTED static Value evaluate(
        const Ref<FunctionCode>& code, const Ref<SvmClassInstance>& classInstance, SvmFunction* function);

    // ---- What an instruction can be ----

    UNLISTED static Instruction::Step beginStatement, move;
    // Variables, and names that may be anything. readVariable gives the unknown member for what is no variable;
    // writeItem is for a loop over a collection whose variable was declared before.
    UNLISTED static Instruction::Step declare, set, increment, readThis, readName, writeName, readVariable, writeItem;
    // Members; "own" are those of "this".
    UNLISTED static Instruction::Step getOwn, setOwn, getMember, setMember, setSuper, getAt, setAt, removeAt;
    // Operators. The last one does them all.
    UNLISTED static Instruction::Step add, subtract, multiply, toNumber, combine;
    // callFound: as readVariable found it before the arguments.
    UNLISTED static Instruction::Step callName, callFound, callOwn, callMember, callSuper, callAt, callValue;
    // Has the node do it.
    UNLISTED static Instruction::Step apply;
    // Errors: with a text, and for a node that this program does not know.
    UNLISTED static Instruction::Step fail, failMissing;
    UNLISTED static Instruction::Step jump, jumpIf, jumpIfLess, jumpIfCombined, nextItem;
    // A try runs what is in it by itself, up to an instruction that leaves it.
    UNLISTED static Instruction::Step tryAndCatch, tryAndFinish, leave, giveBack;

private:
    // Up to the return of that call, which gives null, or to a jump out of the instructions up to the end, which gives
    // its aim. Functions that are called on the way run in the same loop.
    static const Instruction* runFrom(
        FunctionInvocationContext& base, const Instruction* first, const Instruction* end);
};
