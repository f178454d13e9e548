/*
 * Turns the loops of a script into instructions and back into text. Each loop opens a
 * Coder::Breakable, which collects the jumps of the break and continue commands in its body until
 * the place they lead to is reached. While and for loops share codeLoop(), a do loop needs no test
 * before its first round, and a for-each loop walks through a list that apply() makes before the
 * first round.
 */
#include "starpak/definition/starscript/commands/Loops.h"

#include "starpak/definition/starscript/vm/Coder.h"

// Adds the instructions in this order: the condition, the body, the step after each round, and the condition again,
// which jumps back to the body.
template <class Step>
static void codeLoop(
    Coder& coder, bool isEndless, const Ref<Expression>& condition, const Ref<Statements>& commands, Step step)
{
    Coder::Breakable loop(coder, true);
    // For while (i < 3) with i counting up from 0, this test runs once and the one at the end
    // three times. So each round needs one jump, not two.
    if (!isEndless)
        coder.jumpIf(false, condition, loop.breaks);
    const size_t start = coder.here();
    coder.block(commands);
    // A continue lands before the step, so the i++ of a for loop still runs.
    coder.aim(loop.continues);
    step();
    if (isEndless)
        coder.jumpBack(start);
    else
        coder.jumpBackIf(condition, start);
    coder.aim(loop.breaks);
}

void WhileLoopCommand::code(Coder& coder)
{
    codeLoop(coder, false, condition, commands, [] {});
}
Text WhileLoopCommand::toString() const { return "while (" + condition->toString() + ") " + blockText(commands); }

void DoWhileCommand::code(Coder& coder)
{
    Coder::Breakable loop(coder, true);
    const size_t start = coder.here();
    coder.block(commands);
    coder.aim(loop.continues);
    coder.jumpBackIf(condition, start);
    coder.aim(loop.breaks);
}
Text DoWhileCommand::toString() const
{
    return "do " + blockText(commands) + " while (" + condition->toString() + ");";
}

void ForLoopCommand::code(Coder& coder)
{
    coder.statements(start);
    codeLoop(coder, !condition, condition, commands, [&] { coder.block(step); });
}
Text ForLoopCommand::toString() const
{
    return "for (" + blockText(start) + " " + (condition ? condition->toString() : Text("")) + "; " + blockText(step)
        + ") " + blockText(commands);
}

void ForEachCommand::code(Coder& coder)
{
    // The list of values, the number of finished rounds, and the current value.
    const int all = coder.temporaries(3), item = all + 2;
    coder.put(collection, item);
    // apply() gets the collection from `item`, which is free afterwards for the current value.
    coder.add({.step = Interpreter::apply, .to = all, .a = item, .b = 1, .node = this});
    coder.move(all + 1, coder.constant(0));
    Coder::Breakable loop(coder, true);
    const size_t start = coder.here();
    // The instruction is told only where the list is, so the counter must stay in the register
    // right after it.
    coder.jump(loop.breaks, {.step = Interpreter::nextItem, .to = item, .a = all});
    coder.block([&] {
        // A variable from outside the loop is set in its register if it has one. Otherwise, it is
        // written by name.
        if (type)
            coder.declare(name, type, item);
        else if (int place = coder.variable(name); place != Coder::NOWHERE)
            coder.add({.step = Interpreter::set, .to = place, .a = item});
        else
            coder.add({.step = Interpreter::writeItem, .a = item, .node = this});
        coder.statements(commands);
    });
    coder.aim(loop.continues);
    coder.jumpBack(start);
    coder.aim(loop.breaks);
}
Value ForEachCommand::apply(FunctionInvocationContext&, Values operands)
{
    return overKeys ? keysIn(operands[0]) : valuesIn(operands[0]);
}
Text ForEachCommand::toString() const
{
    return Text(overKeys ? "for (" : "for each (") + (type ? "var " : "") + name + " in " + collection->toString()
        + ") " + blockText(commands);
}

void BreakCommand::code(Coder& coder) { coder.breakOrContinue(true); }
void ContinueCommand::code(Coder& coder) { coder.breakOrContinue(false); }
