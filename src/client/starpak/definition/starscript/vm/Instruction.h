#pragma once

#include "starpak/definition/starscript/expressions/Expression.h"

struct ScriptRun;

// A step of a function. It finds its values at places: the variables of the call come first, then what has been
// computed on the way, and then the constants of the code.
struct Instruction {
    static constexpr int NOWHERE = std::numeric_limits<int>::min();

    // Does it, and answers what comes next. Those that there are stand in Interpreter.h.
    using Step = const Instruction*(ScriptRun& run, const Instruction* at);

    Step* step = nullptr;
    Operator operation = Operator::None;
    // Of a jump: whether it is taken when the condition holds, or when not.
    bool when = true;
    int to = NOWHERE, a = NOWHERE, b = NOWHERE;
    // Of a call, where its arguments stand in the code's list; of a jump, how far it goes; of a statement, its line.
    int more = 0;
    // What it comes from. It remembers there what it has found.
    Object* node = nullptr;
};
