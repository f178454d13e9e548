#pragma once

#include "starpak/definition/starscript/expressions/Expression.h"

struct ScriptRun;

// One instruction of a function. It finds its values in the registers of the call: first the variables, then temporary
// values, and then the constants of the code.
struct Instruction {
    static constexpr int NOWHERE = std::numeric_limits<int>::min();

    // Runs the instruction, and returns the next one. Interpreter.h lists all of these functions.
    using Step = const Instruction*(ScriptRun& run, const Instruction* at);

    Step* step = nullptr;
    Operator operation = Operator::None;
    // The value of the condition, true or false, with which a conditional jump is taken.
    bool when = true;
    int to = NOWHERE, a = NOWHERE, b = NOWHERE;
    // An additional number. For a call, it is the index of its arguments in FunctionCode::arguments; for a jump, its
    // distance; for a statement, its line in the source.
    int more = 0;
    // The statement or expression that this instruction belongs to. It caches what the instruction has looked up.
    Object* node = nullptr;
};
